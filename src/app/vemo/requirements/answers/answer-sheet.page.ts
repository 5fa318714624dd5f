import { Component, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { logoOf } from '@app/core/pictures';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import type { ProfileRef } from '@app/records/people';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { AnswerTermsComponent } from './answer-terms.component';
import type { AnswerStatus } from './answer-status';

/** A button of the sheet: its label, and what a tap on it does. */
export interface AnswerAction {
  label: string;
  run: (rejectAll?: boolean) => unknown;
  /** There are other open proposals, and the sheet offers to reject them at the same time. */
  canRejectOthers?: boolean;
  /** `run` asks for confirmation, and closes the sheet itself once the user confirms. */
  hasConfirmation?: boolean;
  /** Withdraws something, so it never looks like the primary button. */
  isWithdrawal?: boolean;
}

/** One proposal, enquiry or quotation in full. Closes with the chosen action as a function, which the page below then calls. */
@Component({
  selector: 'app-answer-sheet',
  imports: [AnswerTermsComponent, BaseModule, SheetComponent, StatusComponent, TierComponent, TileComponent],
  styles: `
    .from {
      position: relative;
      display: flex;
      align-items: center;
      gap: 12px;
      margin-bottom: 16px;
      b {
        display: block;
        font-weight: 600;
        overflow-wrap: anywhere;
      }
      span {
        display: flex;
        flex-wrap: wrap;
        gap: 0 10px;
      }
    }
  `,
  template: `
    @let answer = this.answer();
    <app-sheet [title]="answer.organization_id?.organization_name" (closed)="choose()">
      @let state = currentState()();
      <div class="from">
        @if (picture(); as show) {
          <button type="button" [attr.aria-label]="'see-picture' | notTranslate" (click)="choose(show)">
            <app-tile [name]="answer.organization_id?.organization_name" [picture]="logo" />
          </button>
        } @else {
          <app-tile [name]="answer.organization_id?.organization_name" />
        }
        <div class="grow">
          <b>{{ answer.items?.[0]?.item_name }}</b>
          <span>
            <app-status [tone]="state.status.tone">{{ state.status.text }}</app-status>
            <app-tier [name]="profile?.bucket?.bucket_name" />
          </span>
        </div>
      </div>
      <app-answer-terms [answer]="answer" [requirement]="requirement()" [isBuyer]="isBuyer()" />
      <div class="list ways">
        @if (chat(); as ask) {
          <button type="button" (click)="choose(ask)">
            <b class="grow">{{ 'chat' | notTranslate }}</b>
            <ion-icon name="chatbubble-outline" class="s go-i" aria-hidden="true" />
          </button>
        }
        <button type="button" (click)="choose(business())">
          <b class="grow">{{ 'see-business-page' | notTranslate }}</b>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
        @if (call(); as dial) {
          <button type="button" (click)="choose(dial)">
            <b class="grow">{{ 'call-business' | notTranslate }}</b>
            <ion-icon name="call-outline" class="s go-i" aria-hidden="true" />
          </button>
        }
      </div>
      @if (state.actions.length) {
        <app-act>
          @if (state.actions.at(-1)?.canRejectOthers) {
            <label class="check">
              <input type="checkbox" name="rejectAll" [checked]="rejectAll()" (change)="rejectAll.set(!rejectAll())" />
              <span>{{ 'Reject all other proposals ' | notTranslate }}</span>
            </label>
          }
          @for (action of state.actions; track action.label) {
            <button class="btn" type="button" [class.line]="!$last || action.isWithdrawal" (click)="act(action)">
              {{ action.label }}
            </button>
          }
        </app-act>
      }
    </app-sheet>
  `,
})
export class AnswerSheetPage {
  private readonly overlays = inject(Overlays);

  readonly answer = input.required<SalesDocumentRecord>();
  readonly requirement = input<RequirementRecord>();
  /** Returns the current status and actions, which may change while the sheet is open. */
  readonly currentState = input.required<() => { status: AnswerStatus; actions: AnswerAction[] }>();
  readonly isBuyer = input(false);

  // What a tap on the picture and on the rows below the terms does. A row without its action doesn't show.
  readonly business = input.required<() => unknown>();
  readonly picture = input<() => unknown>();
  readonly call = input<() => unknown>();
  readonly chat = input<() => unknown>();

  readonly rejectAll = signal(false);

  get profile(): ProfileRef | undefined {
    const answer = this.answer();
    return answer.org_detail ?? answer.organization_id?.org_detail;
  }
  get logo(): string | undefined {
    return logoOf(this.answer());
  }

  act({ run, hasConfirmation }: AnswerAction): void {
    if (hasConfirmation) run();
    else this.choose(() => run(this.rejectAll()));
  }
  choose(action?: () => unknown): void {
    void this.overlays.close(action);
  }
}
