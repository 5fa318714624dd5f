import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { storage } from '@app/core/storage';

/** So many chats are remembered. */
const MOST = 50;

/**
 * The words with which the app suggests to begin a chat, until something was said there. A link that opens the app puts none
 * into anybody's mouth.
 */
export class FirstWords {
  private readonly words: string;
  private readonly key: string;

  constructor(room: string, suggested: string | null) {
    this.words = inject(Router).navigated ? (suggested ?? '') : '';
    this.key = `${room} ${this.words}`;
  }

  get left(): string {
    return storage.record('greetings')?.includes(this.key) ? '' : this.words;
  }
  said(): void {
    if (this.left) storage.setRecord('greetings', [...(storage.record('greetings') ?? []), this.key].slice(-MOST));
  }
}
