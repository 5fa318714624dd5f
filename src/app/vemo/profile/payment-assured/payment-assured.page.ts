import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { OrgVerification, VerificationDocument } from '@app/records/verification';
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
export class PaymentAssuredPage implements OnInit, OnDestroy, Leavable {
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
  readonly description = signal<string | undefined>(undefined);
  verificationsDetail?: OrgVerification;
  readonly dis_submit_button = signal(true);
  /** Whether there is something to submit. */
  readonly hide_submit_button = signal(false);
  readonly isLoaded = signal(false);
  readonly failure = signal<unknown>(undefined);
  /** What opens next lies over this page, which keeps its documents. */
  private isStaying = false;
  /** What was added and not submitted is kept nowhere else. */
  private readonly way = new WayOut({ isUnsaved: () => !this.isStaying && this.proofs.tocheck.length > 0 });

  ngOnInit(): void {
    void this.load();
  }
  ngOnDestroy(): void {
    this.proofs.leave();
  }
  canDeactivate(): Promise<boolean> {
    return this.way.mayLeave();
  }

  /** Without knowing what is there nothing can be sent: it would come to stand beside it. */
  async load(): Promise<void> {
    this.failure.set(undefined);
    try {
      await this.getProofTypeJson();
      if (this.proofs.asked().length) await this.getOrgVerifications();
      this.isLoaded.set(true);
    } catch (failure) {
      this.failure.set(failure);
    }
  }
  private async getProofTypeJson(): Promise<void> {
    const country_id = this.organization?.organization_country?._id;
    const answer = await this.sending.waiting.answer(this.voriz.getProofTypeJson({ type: 'payment', country_id }));
    this.proofs.asked.set(answer?.config ?? []);
    this.description.set(answer?.description);
  }
  private async getOrgVerifications(): Promise<void> {
    const request = this.web.getOrgVerifications('payment', this.organization?._id ?? '');
    const answer = await this.sending.waiting.answer(request.pipe(map(answer => answer ?? {})));
    if (!answer) return;
    this.verificationsDetail = answer;
    const documents = answer.documents ?? [];
    const asked = this.proofs.asked();
    this.proofs.documents.set(asked.flatMap(({ documents_key }) => this.getproofType(documents_key) ?? []));
    this.proofs.reviews.set(
      asked.flatMap(({ documents_key, documents_sub_type: [first] }) => {
        const stored = this.getproofType(documents_key);
        return stored ? { name: first.text, status: stored.proof_verification ?? null, reason: stored.comments } : [];
      }),
    );
    this.dis_submit_button.set(this.proofs.documents().length !== 2);
    this.hide_submit_button.set(!documents.length || documents.some(({ proof_verification }) => proof_verification === 'Rejected'));
    this.proofs.isClosed.set(!this.hide_submit_button());
  }
  getproofType(key: string): VerificationDocument | undefined {
    return this.verificationsDetail?.documents?.find(({ type }) => type === key);
  }

  async createOrgVerification(): Promise<void> {
    if (this.dis_submit_button()) return;
    const papers = { documents: this.proofs.documents(), type: 'payment' };
    const id = this.verificationsDetail?._id;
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
