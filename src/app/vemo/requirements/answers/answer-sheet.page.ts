import { Component, inject, Input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { firstPicture } from '@app/core/pictures';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import type { ProfileRef } from '@app/records/people';
import { DateAgoPipe } from '@app/services/date-ago.pipe';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { AnswerTermsComponent } from './answer-terms.component';
import type { Standing } from './standing';

/** What can be done with an answer: the words of the button, and the deed. */
export interface AnswerAction {
  label: string;
  run: () => unknown;
  /** It takes something back, and is never the strongest button. */
  isWayBack?: boolean;
}

/** One proposal, enquiry or quotation in full. Closes with what its reader chose to do, which the page below then does. */
@Component({
  selector: 'app-answer-sheet',
  imports: [AnswerTermsComponent, BaseModule, DateAgoPipe, SheetComponent, StatusComponent, TierComponent, TileComponent],
  styles: `
    .from {
      position: relative;
      display: flex;
      align-items: center;
      gap: 12px;
      margin-bottom: 16px;
      small {
        display: flex;
        flex-wrap: wrap;
        gap: 0 10px;
        font: var(--zg-t-s);
        color: var(--zg-ink-2);
      }
    }
  `,
  template: `<app-sheet [title]="answer.organization_id?.organization_name" (closed)="choose()">
    @let state = now();
    <div class="from">
      @if (picture; as show) {
        <button type="button" [attr.aria-label]="'see-picture' | notTranslate" (click)="choose(show)">
          <app-tile [name]="answer.organization_id?.organization_name" [picture]="pictureAddress" />
        </button>
      } @else {
        <app-tile [name]="answer.organization_id?.organization_name" />
      }
      <span class="grow">
        <app-status [tone]="state.standing.tone">{{ state.standing.text }}</app-status>
        <small>
          <app-tier [name]="profile?.bucket?.bucket_name" />
          <span>{{ answer.created_at | dateAgo }}</span>
        </small>
      </span>
    </div>
    <app-answer-terms [answer]="answer" [requirement]="requirement" [pays]="pays" />
    <div class="list ways">
      @if (chat; as ask) {
        <button type="button" (click)="choose(ask)">
          <b class="grow">{{ 'chat' | notTranslate }}</b>
          <ion-icon name="chatbubble-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
      <button type="button" (click)="choose(business)">
        <b class="grow">{{ 'see-business-page' | notTranslate }}</b>
        <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
      </button>
      @if (call; as dial) {
        <button type="button" (click)="choose(dial)">
          <b class="grow">{{ 'call-business' | notTranslate }}</b>
          <ion-icon name="call-outline" class="s go-i" aria-hidden="true" />
        </button>
      }
    </div>
    @if (state.actions.length) {
      <app-act>
        @for (action of state.actions; track action.label) {
          <button class="btn" type="button" [class.line]="!$last || action.isWayBack" (click)="choose(action.run)">
            {{ action.label }}
          </button>
        }
      </app-act>
    }
  </app-sheet>`,
})
export class AnswerSheetPage {
  private readonly overlays = inject(Overlays);

  @Input({ required: true }) answer!: SalesDocumentRecord;
  @Input() requirement?: RequirementRecord;
  /** How it stands may change while it is read, and what can be done with that. */
  @Input({ required: true }) now!: () => { standing: Standing; actions: AnswerAction[] };
  @Input() pays = false;
  @Input({ required: true }) business!: () => unknown;
  @Input() picture?: () => unknown;
  @Input() call?: () => unknown;
  /** Asks the other side before anything is decided. */
  @Input() chat?: () => unknown;

  get profile(): ProfileRef | undefined {
    return this.answer.org_detail ?? this.answer.organization_id?.org_detail;
  }
  get pictureAddress(): string | undefined {
    return firstPicture(this.profile?.media, 'display_picture');
  }

  choose(deed?: () => unknown): void {
    void this.overlays.close(deed);
  }
}
