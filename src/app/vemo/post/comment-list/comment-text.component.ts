import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { commentPieces } from '../mentions';

/** The text of a comment, with mentions as links to their businesses. */
@Component({
  selector: 'app-comment-text',
  styles: `
    :host {
      display: block;
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
    .mention {
      font-weight: 600;
      color: var(--zg-accent);
    }
  `,
  template: `@for (piece of pieces(); track $index) {
    @if (piece.link) {
      <a class="text-primary not-text-weight-600 mention" [href]="piece.link.join('/')" (click)="follow($event, piece.link)">{{
        piece.text
      }}</a>
    } @else {
      <span>{{ piece.text }}</span>
    }
  }`,
})
export class CommentTextComponent {
  private readonly nav = inject(NavController);

  readonly text = input<string | null>();
  readonly pieces = computed(() => commentPieces(this.text()));

  follow(tap: Event, link: string[]): void {
    tap.preventDefault();
    void this.nav.navigateForward(link);
  }
}
