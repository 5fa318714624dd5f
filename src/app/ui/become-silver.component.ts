import { Component, inject, input, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { rememberView } from '@app/core/remember-page';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey, nextTierName } from '@app/core/usage-limit';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from './busy.component';

/**
 * The "Become Silver" button, or that of whichever tier comes next, with everything that a tap starts. Hidden if there
 * is no next tier:
 *
 *   <app-become-silver buttonClass="line" sourcePage="Business List Page" />
 */
@Component({
  selector: 'app-become-silver',
  imports: [BusyComponent, NotTranslatePipe],
  host: { '[hidden]': '!title' },
  styles: `
    :host:not([hidden]) {
      display: block;
    }
    /* A button without a background is aligned with the text above it. */
    .auto {
      margin-inline-start: -12px;
    }
  `,
  template: `<button type="button" [class]="'btn ' + buttonClass()" [appBusy]="isUpgrading()" (click)="upgradeSilverBenefits()">
    {{ hasApplied() ? ('application-in-check' | notTranslate) : title }}
  </button>`,
})
export class BecomeSilverComponent {
  /** The look of the button: "line", "soft slim". */
  readonly buttonClass = input('');
  /** The user's own business, if the page has already loaded it; otherwise the button fetches it. */
  readonly profile = input<Profile>();
  /** The page's name in analytics events. Without it the tap isn't reported. */
  readonly sourcePage = input<string>();
  /** The user has already applied, and the button says so. */
  readonly hasApplied = input(false);

  readonly isUpgrading = signal(false);

  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);

  get title(): string | undefined {
    return nextTierLabel();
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
