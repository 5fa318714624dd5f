import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { INDIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import { Outside } from '@app/device/outside';
import type { DirectorInvitation } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MalaysiaService } from '@app/services/malaysia.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { invitationError } from '../director-form';
import { canAdd, type DirectorStatus, directorStatus } from '../director-status';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import {
  StartKycVerificationDialogComponent,
  KycRejectedDialogComponent,
  KycVerifiedSuccessfullyDialogComponent,
} from '../kyc-dialogs/kyc-status.components';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';

interface Entry {
  director: DirectorInvitation;
  name: string;
  status: DirectorStatus;
}

/** The directors with the state of their identity checks, and what is left to do. */
@Component({
  selector: 'app-directors-kyc-verification',
  imports: [
    BaseModule,
    FaqComponent,
    KycRejectedDialogComponent,
    KycVerifiedSuccessfullyDialogComponent,
    OutcomeComponent,
    RefreshComponent,
    RouterLink,
    StartKycVerificationDialogComponent,
    StatusComponent,
    TileComponent,
  ],
  templateUrl: './directors-kyc-verification.page.html',
  styles: `
    .deep {
      margin-bottom: 24px;
      .btn {
        margin-top: 16px;
      }
    }
    /* Below the name, which needs the full width. */
    .state {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 16px;
      margin-top: 4px;
      /* Keeps the line as low as the status, although the link is as high as a touch target. */
      .link {
        margin-block: -12px;
      }
    }
  `,
})
export class DirectorsKycVerificationPage {
  private readonly malaysia = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly sheets = inject(ActionSheetController);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly organization = storage.record('organization');
  readonly userCred = storage.record('user_cred');
  /** The business is outside India, in whatever country. */
  readonly isMalaysianUser = this.organization?.organization_country?._id !== INDIA;
  readonly list = new WholeList<DirectorInvitation>(() =>
    this.malaysia.getPartnersList(this.organization?._id ?? '').pipe(
      tap(({ totalDirectorCount }) => this.declared.set(this.isMalaysianUser ? totalDirectorCount : this.snOrgProfile?.totalDirectorCount)),
      map(({ invitationDataList }) => invitationDataList ?? []),
    ),
  );
  readonly translate = translate;
  readonly entries = computed(() => this.list.rows().map(director => this.toEntry(director)));
  /** The user's own entry, if they still have to prove their identity. */
  readonly ownEntry = computed(() => this.entries().find(({ status }) => status.ownStep));
  /** The number of directors that the business has declared. */
  readonly declared = signal<number | undefined>(undefined);
  readonly isAddDirector = computed(() => canAdd(this.entries().length, this.isMalaysianUser, this.declared()));
  /** All directors are named, and all have passed their identity check. */
  readonly isDone = computed(
    () => !!this.entries().length && !this.isAddDirector() && this.entries().every(({ status }) => status.kycStatus === 'Approved'),
  );
  /** The next membership tier. Offered in India to users who need no check of their own, abroad once all directors have passed. */
  readonly nextTier = computed(() => {
    const isReady = this.isMalaysianUser ? this.isDone() : this.userCred?.user_kyc_status === 'Not Required';
    return isReady ? nextTierLabel() : undefined;
  });
  readonly tierSteps = [`/${routingURL.UpgradeBenefitsPage}`, nextTierKey()];
  /** The IDs of the directors with a request in progress. */
  readonly busyIds = signal<readonly string[]>([]);
  readonly waiting = new PagePendingRequest();

  constructor() {
    inject(AppLife)
      .resumed.pipe(takeUntilDestroyed())
      .subscribe(() => this.returnFromCheck());
  }
  doRefresh(): void {
    this.list.restart();
  }

  get missingCount(): number {
    return (this.declared() ?? 0) - this.entries().length;
  }
  private toEntry(director: DirectorInvitation): Entry {
    const { isMalaysianUser: isAbroad, organization, snOrgProfile, userCred } = this;
    const irremovableIds = [organization?.created_by, snOrgProfile?.kycRequestedBy?._id];
    return { director, name: nameOf(director), status: directorStatus(director, { isAbroad, userId: userCred?._id, irremovableIds }) };
  }

  async addDirector(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Add_director_CTA, { buttonName: 'Tap on Add Director', sourcePage: 'directors kyc ' });
    const entries = this.entries();
    if (!entries.length) return void this.nav.navigateForward(`/${routingURL.MpBusinessTypePage}`);
    const known = entries.flatMap(({ director }) => director.invitedUserDetails?.email?.email || []);
    await this.overlays.modal<true>('EditDirectorInfoPage', { known });
    this.list.restart();
  }

  async sendKycReminder(director: DirectorInvitation): Promise<void> {
    this.report('Remind Now');
    const { additionDetails, invitedUserDetails: person } = director;
    const owner = {
      firstName: additionDetails?.firstName ?? '',
      lastName: additionDetails?.lastName ?? '',
      email: person?.email?.email ?? '',
      country: person?.phone?.country ?? '',
      phone: person?.phone?.phone_number ?? '',
      ext: person?.phone?.ext ?? '',
      isPrimaryUser: false,
    };
    await this.change(director, async () => {
      const answer = await this.waiting.send(this.malaysia.inviteDirectors({ ownerData: [owner], sendInvite: true }));
      if (answer) void this.util.presentToast(invitationError(answer) || translate('Reminder mail sent'));
    });
  }

  async more(director: DirectorInvitation): Promise<void> {
    const sheet = await this.sheets.create({
      header: nameOf(director),
      buttons: [
        { text: translate('remove'), icon: 'trash-outline', role: 'destructive', handler: () => void this.removePartnerAlert(director) },
        { text: translate('cancel'), icon: 'close-outline', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  private async removePartnerAlert(director: DirectorInvitation): Promise<void> {
    this.report('Remove Director');
    const isSure = await this.overlays.ask({
      title: translate('remove-somebody', { name: nameOf(director) }),
      text: translate('Are you sure you want to remove this Director?'),
      yes: translate('remove'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (isSure) await this.change(director, () => this.removeDirector(director));
  }
  private async removeDirector({ _id }: DirectorInvitation): Promise<void> {
    if (!(await this.waiting.send(this.malaysia.removePartner(_id)))) return;
    this.list.restart();
    void this.util.presentToast(translate('Partner removed from the list'));
  }
  private async change({ _id }: DirectorInvitation, work: () => Promise<void>): Promise<void> {
    if (this.busyIds().includes(_id)) return;
    this.busyIds.update(ids => [...ids, _id]);
    try {
      await work();
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
    } finally {
      this.busyIds.update(ids => ids.filter(id => id !== _id));
    }
  }

  /** Abroad, the identity check is a web page in the phone's browser. When the user comes back from it, the home page opens. */
  applyKyc({ onfidoKycUrl }: DirectorInvitation): void {
    this.report('Complete Your KYC');
    if (this.outside.open(onfidoKycUrl)) storage.setText('isOnfidoBrowserActive', 'true');
    else void this.util.presentToast(translate('check-link-missing'));
  }
  private returnFromCheck(): void {
    if (!storage.has('isOnfidoBrowserActive')) return;
    storage.remove('isOnfidoBrowserActive');
    this.util.isKycFormResume.next(true);
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }

  navigateFAQ(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }

  private report(action: string): void {
    this._aws.triggerTraderEvent(TraderEventType.KYC_user_actions, {
      buttonName: `Tap on ${action}`,
      sourcePage: 'Kyc Verification Success Page',
    });
  }
}

const nameOf = ({ additionDetails: names }: DirectorInvitation): string => `${names?.firstName ?? ''} ${names?.lastName ?? ''}`.trim();
