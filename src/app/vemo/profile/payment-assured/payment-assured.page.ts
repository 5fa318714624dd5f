import { Component, computed, effect, inject, type OnDestroy, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { LoadedRecord } from '@app/core/loaded-record';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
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

/** The form for the documents that prove that a business can pay. */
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
    isFilesOnly: true,
    onDocumentAdded: () => this.updateSubmitButton(),
  });
  readonly sending = new Sending();
  /** The stored documents have to load first, or new ones would be stored beside them instead of replacing them. */
  readonly verificationsDetail = new LoadedRecord(
    () => {
      const { _id = '', organization_country } = this.organization ?? {};
      const asked = this.voriz.getProofTypeJson({ type: 'payment', country_id: organization_country?._id });
      return forkJoin([asked, this.web.getOrgVerifications('payment', _id)]).pipe(
        map(([hosted, stored]) => ({ config: [], ...hosted, _id: stored?._id, documents: stored?.documents ?? [] })),
      );
    },
    { once: true },
  );
  /** True disables the button. */
  readonly dis_submit_button = signal(true);
  /** True shows the button, despite the name: no documents have been submitted yet, or one was rejected. */
  readonly hide_submit_button = computed(() => {
    const { config = [], documents = [] } = this.verificationsDetail.value() ?? {};
    return !!config.length && (!documents.length || documents.some(({ proof_verification }) => proof_verification === 'Rejected'));
  });
  /** Set while the guide opens on top of this page, which then keeps its documents. */
  private isStaying = false;
  /** Added documents are stored nowhere until they are submitted. */
  private readonly exit = new PageExit({ isUnsaved: () => !this.isStaying && this.proofs.tocheck.length > 0 });

  constructor() {
    effect(() => this.verificationsDetail.value() && untracked(() => this.fillProofs()));
  }
  ngOnDestroy(): void {
    this.proofs.leave();
  }
  canDeactivate(): Promise<boolean> {
    return this.exit.canLeave();
  }

  private fillProofs(): void {
    const asked = this.verificationsDetail.value()!.config;
    this.proofs.requiredProofs.set(asked);
    this.proofs.documents.set(asked.flatMap(({ documents_key }) => this.getproofType(documents_key) ?? []));
    this.proofs.reviews.set(
      asked.flatMap(({ documents_key, documents_sub_type: [first] }) => {
        const stored = this.getproofType(documents_key);
        return stored ? { name: first.text, status: stored.proof_verification ?? null, reason: stored.comments } : [];
      }),
    );
    this.updateSubmitButton();
    this.proofs.isClosed.set(!this.hide_submit_button());
  }
  /** A rejected document has to be replaced before the form can be sent. */
  private updateSubmitButton(): void {
    this.dis_submit_button.set(!this.proofs.isComplete || !!this.proofs.fieldRejectedReason().length);
  }
  /** The document that was submitted for a proof. */
  getproofType(key: string): VerificationDocument | undefined {
    return this.verificationsDetail.value()?.documents.find(({ type }) => type === key);
  }

  async createOrgVerification(): Promise<void> {
    if (this.dis_submit_button()) return;
    const papers = { documents: this.proofs.documents(), type: 'payment' };
    const id = this.verificationsDetail.value()?._id;
    const sent = id ? this.web.updateVerification(id, papers) : this.web.createOrgVerification(papers);
    // The button stays busy until the business page shows.
    await this.sending.send(async () => {
      if (!(await this.sending.waiting.send(sent))) return;
      this.dis_submit_button.set(true);
      this.proofs.tocheck = [];
      this._aws.triggerTraderEvent(TraderEventType.Profile_PA_submit, { sourcePage: PAGE });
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
}
