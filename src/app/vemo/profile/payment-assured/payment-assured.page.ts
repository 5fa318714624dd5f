import { Component, computed, effect, inject, type OnDestroy, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { Loaded } from '@app/core/loaded';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { VerificationDocument } from '@app/records/verification';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { ProofFlow } from '../proofs/proof-flow';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';

const PAGE = 'Payment Assured Page';

/** With two documents a business shows that it can pay; once they are accepted, everybody sees so on its page. */
@Component({
  selector: 'app-payment-assured',
  imports: [BaseModule, HelpComponent, OutcomeComponent, ProofListComponent],
  templateUrl: './payment-assured.page.html',
})
export class PaymentAssuredPage implements OnDestroy, Leavable {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly business = `${routingURL.ProfileDetailPage}/${this.snOrgProfile?._id}`;
  readonly proofs = new ProofFlow({
    sourcePage: PAGE,
    isPlain: true,
    merged: () => this.dis_submit_button.set(!this.proofs.isComplete),
  });
  readonly sending = new Sending();
  /** Without knowing what is there nothing can be sent: it would come to stand beside it. */
  readonly verificationsDetail = new Loaded(
    () => {
      const { _id = '', organization_country } = this.organization ?? {};
      const asked = this.voriz.getProofTypeJson({ type: 'payment', country_id: organization_country?._id });
      return forkJoin([asked, this.web.getOrgVerifications('payment', _id)]).pipe(
        map(([{ config = [], description }, stored]) => ({ config, description, _id: stored?._id, documents: stored?.documents ?? [] })),
      );
    },
    { once: true },
  );
  readonly dis_submit_button = signal(true);
  /** Whether there is something to submit. */
  readonly hide_submit_button = computed(() => {
    const { config = [], documents = [] } = this.verificationsDetail.value() ?? {};
    return !!config.length && (!documents.length || documents.some(({ proof_verification }) => proof_verification === 'Rejected'));
  });
  /** What opens next lies over this page, which keeps its documents. */
  private isStaying = false;
  /** What was added and not submitted is kept nowhere else. */
  private readonly way = new WayOut({ isUnsaved: () => !this.isStaying && this.proofs.tocheck.length > 0 });

  constructor() {
    effect(() => this.verificationsDetail.value() && untracked(() => this.begin()));
  }
  ngOnDestroy(): void {
    this.proofs.leave();
  }
  canDeactivate(): Promise<boolean> {
    return this.way.mayLeave();
  }

  private begin(): void {
    const asked = this.verificationsDetail.value()!.config;
    this.proofs.asked.set(asked);
    this.proofs.documents.set(asked.flatMap(({ documents_key }) => this.getproofType(documents_key) ?? []));
    this.proofs.reviews.set(
      asked.flatMap(({ documents_key, documents_sub_type: [first] }) => {
        const stored = this.getproofType(documents_key);
        return stored ? { name: first.text, status: stored.proof_verification ?? null, reason: stored.comments } : [];
      }),
    );
    this.dis_submit_button.set(this.proofs.documents().length !== 2);
    this.proofs.isClosed.set(!this.hide_submit_button());
  }
  getproofType(key: string): VerificationDocument | undefined {
    return this.verificationsDetail.value()?.documents.find(({ type }) => type === key);
  }

  async createOrgVerification(): Promise<void> {
    if (this.dis_submit_button()) return;
    const papers = { documents: this.proofs.documents(), type: 'payment' };
    const id = this.verificationsDetail.value()?._id;
    const sent = id ? this.web.updateVerification(id, papers) : this.web.createOrgVerification(papers);
    await this.sending.send(async () => {
      if (!(await this.sending.waiting.answer(sent))) return;
      this.dis_submit_button.set(true);
      this.proofs.tocheck = [];
      this.report(TraderEventType.Profile_PA_submit);
      void this.util.presentToast(translate('Uploaded Successfully'));
      const { _id = '', business_name } = this.snOrgProfile ?? {};
      await this.nav.navigateBack(businessPage(_id, business_name));
    });
  }

  async howItWorks(): Promise<void> {
    this.isStaying = true;
    await this.nav.navigateForward(`/${routingURL.PaymentAssuredDetailPage}`);
    this.isStaying = false;
  }
  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { ...details, sourcePage: PAGE });
  }
}
