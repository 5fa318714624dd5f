import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { storage } from '@app/core/storage';

const MAX_REMEMBERED = 50;

/**
 * The suggested first message of a chat, until the user has sent something there. Ignored when a link opens the app, so that a link can't
 * put words into the user's message box.
 */
export class SuggestedMessage {
  private readonly text: string;
  private readonly key: string;

  constructor(room: string, suggested: string | null) {
    this.text = inject(Router).navigated ? (suggested ?? '') : '';
    this.key = `${room} ${this.text}`;
  }

  get unusedText(): string {
    return storage.record('greetings')?.includes(this.key) ? '' : this.text;
  }
  markUsed(): void {
    if (this.unusedText) storage.setRecord('greetings', [...(storage.record('greetings') ?? []), this.key].slice(-MAX_REMEMBERED));
  }
}
