import { Component, inject, input, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { rememberView } from '@app/core/remember-page';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey, nextTierName } from '@app/core/usage-limit';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from './busy.component';

/**
 * "Become Silver", or whatever tier comes next, with all that follows the tap. It isn't there for guests and for whoever
 * has the highest tier:
 *
 *   <app-become-silver look="line" sourcePage="Business List Page" />
 */
@Component({
  selector: 'app-become-silver',
  imports: [BusyComponent, NotTranslatePipe],
  host: { '[hidden]': '!title' },
  styles: `
    :host:not([hidden]) {
      display: block;
    }
    /* As a word below a text it begins where the text does. */
    .auto {
      margin-inline-start: -12px;
    }
  `,
  template: `<button type="button" [class]="'btn ' + look()" [appBusy]="isUpgrading()" (click)="upgradeSilverBenefits()">
    {{ isInCheck() ? ('application-in-check' | notTranslate) : title }}
  </button>`,
})
export class BecomeSilverComponent {
  /** The look of the button: "line", "soft slim". */
  readonly look = input('');
  /** The user's own business, where the page has it; else it is fetched. */
  readonly profile = input<Profile>();
  /** What reports call the page. Without it the tap isn't reported. */
  readonly sourcePage = input<string>();
  /** The user has applied already: the way leads to what is said of it. */
  readonly isInCheck = input(false);

  readonly isUpgrading = signal(false);

  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);

  get title(): string | undefined {
    return becomeNextTier();
  }

  async upgradeSilverBenefits(): Promise<void> {
    if (this.isUpgrading()) return;
    this.isUpgrading.set(true);
    this.report();
    const isHere = rememberView();
    await this.util.once('profile for upgrade', async () => {
      const profile = this.profile() ?? (await this.ownProfile());
      if (isHere()) await this.util.upgradeToSilver(nextTierKey(), profile);
    });
    this.isUpgrading.set(false);
  }
  private async ownProfile(): Promise<Profile> {
    const { data } = await firstValueFrom(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? ''));
    return data;
  }

  private report(): void {
    const sourcePage = this.sourcePage();
    if (!sourcePage) return;
    this._aws.triggerTraderEvent(TraderEventType.Business_credibility, { buttonName: `Tap on Become ${nextTierName()}`, sourcePage });
  }
}
