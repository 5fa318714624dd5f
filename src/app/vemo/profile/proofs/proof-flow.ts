import { inject, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { Observable } from 'rxjs';
import type { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { Proof, ProofKind, VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { ownDocuments, storedDocuments } from './stored-documents';

/** Papers that say who somebody is: they need a consent, and go to the office that gave them out. */
const IDENTITY = ['Aadhar', 'Pan Card', 'Business PAN'];
/** The platform names the icons of its papers. */
const ICONS = ['bulb-outline', 'business-outline', 'card-outline', 'document-text-outline', 'person-circle-outline'];

export type ProofStatus = '' | 'Uploaded' | 'Pending' | 'Approved' | 'Rejected';

/** How the check of a proof stands. It goes by the name of the first paper that proves the same. */
export interface ProofReview {
  name: string;
  status: string | null;
  reason?: string;
}

interface ProofHost {
  /** The page's name in reports. */
  sourcePage: string;
  /** The KYC form tells the dialogs so, and reports a paper in its own way. */
  isKycForm?: boolean;
  /** Every paper is handed in as files, identity papers too, and none is locked alone. */
  isPlain?: boolean;
  /** How the checks stand now. */
  reviews?: () => Observable<ProofReview[]>;
  /** Has to know how the checks of the identity papers stand, and keeps everything locked while it asks. */
  pull?: CreditPull;
  /** A document was taken in. */
  merged?: (isIdentity: boolean) => void;
}

/** What the dialogs have to know of the business and of the form. */
interface ProofDetails {
  userTypeActionId?: number;
  userTypeActionName?: string;
  contactNumber?: string;
  iec_document_number?: string;
}

/**
 * The documents with which a business proves something: which are asked for, how the check of each stands, and the way to
 * hand one in. It keeps them until its page sends them. A page makes one for itself and shows it with `app-proof-list`:
 *
 *   readonly proofs = new ProofFlow({ sourcePage: 'Profile Verification Page', reviews: () => … });
 *   ngOnDestroy() { this.proofs.leave(); }
 */
export class ProofFlow {
  /** What has to be proved. */
  readonly asked = signal<readonly Proof[]>([]);
  /** What there is to send, one for each proof. */
  readonly documents = signal<VerificationDocument[]>([]);
  /** The keys of what is there from before, or came during this visit. */
  tocheck: { type: string }[] = [];
  readonly reviews = signal<ProofReview[]>([]);
  details: ProofDetails = {};
  /** All of it is with the platform, and there is nothing to do. */
  readonly isClosed = signal(false);
  consentData?: Consent;
  /** The proof whose way is being prepared. */
  readonly opening = signal('');

  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  readonly waiting = new PagePatience();
  /** Whose refusal no longer counts, since something new was handed in. */
  private readonly renewed = new Set<string>();

  constructor(readonly host: ProofHost) {}

  /** The page is gone: late answers open nothing any more. */
  leave(): void {
    this.waiting.leave();
  }

  get documentUploadBtnDisabled(): boolean {
    return !!this.opening() || !!this.host.pull?.isPulling();
  }
  /** Every proof has its document. */
  get isComplete(): boolean {
    const all = this.asked().length;
    return !!all && this.documents().length === all;
  }

  // How each proof stands

  /** Has to work once before a page shows its proofs: without it a refused document looks like any other. */
  async loadReviews(): Promise<void> {
    const { reviews, pull } = this.host;
    const loaded = reviews && (await this.waiting.answer(reviews()));
    if (!loaded) return;
    this.reviews.set(loaded);
    this.forgetRefusals();
    pull?.crifPullStatusApiCheck(this.reviews());
  }
  private forgetRefusals(): void {
    const isPast = ({ name, status }: ProofReview) => status === 'Rejected' && this.renewed.has(name);
    this.reviews.update(reviews => reviews.map(review => (isPast(review) ? { ...review, status: null } : review)));
  }
  private review([first]: readonly ProofKind[]): ProofReview | undefined {
    return this.reviews().find(review => review.name === first?.text);
  }

  getDocumentStatus(document_proof: readonly ProofKind[]): ProofStatus {
    const review = this.review(document_proof);
    switch (review?.status) {
      case 'NA':
      case null:
        return 'Uploaded';
      case 'Accepted':
        return 'Approved';
      case 'Pending':
      case 'Rejected':
        return review.status;
      default:
        return '';
    }
  }
  /** Whether nothing new can be handed in for the proof. */
  getEnableUploadBtn(document_proof: readonly ProofKind[]): boolean {
    const review = this.review(document_proof);
    if (this.isClosed()) return true;
    return !this.host.isPlain && !!review && review.status !== null && review.status !== 'Rejected';
  }
  /** Every document is accepted or being checked. */
  get isInHand(): boolean {
    const states = this.asked().map(({ documents_sub_type }) => this.getDocumentStatus(documents_sub_type));
    return !!states.length && states.every(state => state === 'Approved' || state === 'Pending');
  }
  /** There is nothing to do. Good documents alone are no KYC: it has to be applied for. */
  get isSettled(): boolean {
    return this.isClosed() || (!this.host.isKycForm && this.isInHand);
  }
  /** The refused ones among what is asked for. */
  fieldRejectedReason(): ProofReview[] {
    return this.asked().flatMap(({ documents_sub_type: [first] }) =>
      this.reviews().filter(({ name, status }) => status === 'Rejected' && name === first?.text),
    );
  }
  getDocProofType(key: string): VerificationDocument | undefined {
    return this.documents().find(({ type }) => type === key);
  }

  // Handing one in

  /** Lets the user choose the paper with which to prove it. */
  async uploadProof(key: string, Page?: string): Promise<void> {
    const proof = this.asked().find(({ documents_key }) => documents_key === key);
    if (!proof || this.documentUploadBtnDisabled) return;
    this.opening.set(key);
    this.report(TraderEventType.Add_proof);
    const sheet = await this.sheets.create({
      header: translate('Upload {proof}', { proof: translate(proof.documents_type) }),
      buttons: [
        ...proof.documents_sub_type.map(kind => ({
          text: translate(kind.text),
          icon: ICONS.includes(kind.icon ?? '') ? kind.icon : 'document-text-outline',
          data: kind,
        })),
        { text: translate('cancel'), icon: 'close-outline', role: 'cancel' },
      ],
    });
    await sheet.present();
    this.opening.set('');
    const { data } = await sheet.onDidDismiss<ProofKind>();
    if (data) await this.verificationDocument(data, key, Page);
  }

  /** Opens what is there once more, to put something else in its place. */
  async editDocument(key: string, page: string | undefined, proof_type: string): Promise<void> {
    const proof = this.asked().find(({ documents_key }) => documents_key === key);
    const kind = proof?.documents_sub_type.find(({ text }) => text === proof_type);
    // The platform may no longer take this paper.
    if (kind) await this.verificationDocument(kind, key, page, this.getDocProofType(key));
    else await this.uploadProof(key, page);
  }

  async verificationDocument(detail: ProofKind, key: string, Page?: string, document?: VerificationDocument): Promise<void> {
    if (this.documentUploadBtnDisabled) return;
    const { isKycForm, isPlain } = this.host;
    this.report(isKycForm ? TraderEventType.Add_proof : TraderEventType.Document_selection);
    if (!isPlain && IDENTITY.includes(detail.text)) return this.getConsentString(detail, key);
    const inputs = {
      detail,
      type: key,
      page: Page,
      document,
      ...(isKycForm && { sourcePage: 'paymentGuaranteeForm' }),
      iec_document_number: this.details.iec_document_number ?? '',
    };
    this.merge(await this.overlays.modal<VerificationDocument>('VerificationDocumentPage', inputs), false);
  }

  /** Identity papers are looked at only with the owner's consent, so its text has to be there first. */
  async getConsentString(documents: ProofKind, key: string): Promise<void> {
    this.opening.set(key);
    let consent: Consent | undefined;
    try {
      consent = (await this.waiting.answer(this.web.getKYCConsent(documents.consentType ?? '')))?.data;
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
    }
    this.opening.set('');
    if (!consent) return;
    this.consentData = consent;
    if (documents.text === 'Aadhar') await this.aadharNumberDialog(documents, key);
    else await this.documentUploadDialog(documents, key);
  }
  async aadharNumberDialog(documents: ProofKind, documents_key: string): Promise<void> {
    const { userTypeActionId } = this.details;
    const result = await this.overlays.modal<AadharResult>('KycVerificationAadharPhoneNumberPage', {
      userTypeActionId,
      consentValue: this.consentData,
      documents,
      documents_key,
    });
    if (result?.type === 'docUpload') await this.documentUploadDialog(documents, documents_key);
    else this.merge(result?.docData?.documentData, true);
  }
  async documentUploadDialog(documents: ProofKind, documents_key: string): Promise<void> {
    const { userTypeActionId, userTypeActionName, contactNumber } = this.details;
    const result = await this.overlays.modal<DocumentAnswer>('KycVerificationAadharDocuUploadPage', {
      documents,
      userTypeActionId,
      ...(this.host.isKycForm && { userTypeActionName }),
      contactNumber,
      consentValue: this.consentData,
      documents_key,
    });
    this.merge(result?.documentData, true);
  }

  /** Takes in what a dialog has handed back. */
  private merge(document: VerificationDocument | undefined, isIdentity: boolean): void {
    if (document) this.take(document, isIdentity);
    // Without an answer what was known stays.
    if (document || isIdentity) void this.recall().catch(() => undefined);
  }
  /** A newer document takes the place of the one for the same proof. */
  private take(document: VerificationDocument, isIdentity: boolean): void {
    const { type } = document;
    this.tocheck.push({ type });
    this.documents.update(all =>
      all.some(held => held.type === type) ? all.map(held => (held.type === type ? document : held)) : [...all, document],
    );
    const first = this.asked().find(({ documents_key }) => documents_key === type)?.documents_sub_type[0];
    if (first) this.renewed.add(first.text);
    this.forgetRefusals();
    this.host.merged?.(isIdentity);
  }
  /**
   * Learns how the checks stand now. An identity paper can have arrived although its answer was lost: then the platform takes
   * no other one, so that one has to count.
   */
  private async recall(): Promise<void> {
    await this.loadReviews();
    const isLost = ({ documents_key, documents_sub_type }: Proof): boolean =>
      !this.getDocProofType(documents_key) && this.getEnableUploadBtn(documents_sub_type);
    if (!this.asked().some(isLost)) return;
    const known = this.host.isKycForm ? ownDocuments(this.web, this.asked()) : storedDocuments(this.web);
    const stored = (await this.waiting.answer(known)) ?? [];
    for (const { documents_key } of this.asked().filter(isLost)) {
      const document = stored.find(({ type }) => type === documents_key);
      if (document) this.take(document, true);
    }
  }

  private report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type, { sourcePage: this.host.sourcePage });
  }
}

/** What the platform made of an identity paper. */
export interface DocumentAnswer {
  documentData?: VerificationDocument;
}

/** How the Aadhaar dialogs close: with the checked number, or with the wish to upload pictures of the card instead. */
export type AadharResult = { type: true; docData: DocumentAnswer } | { type: 'docUpload'; docData: null };
