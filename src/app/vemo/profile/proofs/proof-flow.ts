import { inject, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import type { Observable } from 'rxjs';
import type { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { Proof, ProofKind, VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { loadUserDocuments, loadBusinessDocuments } from './stored-documents';

/** Identity documents, which need the owner's consent. */
const IDENTITY = ['Aadhar', 'Pan Card', 'Business PAN'];
/** The icons that the platform may name for its document types. */
const ICONS = ['bulb-outline', 'business-outline', 'card-outline', 'document-text-outline', 'person-circle-outline'];

export type ProofStatus = '' | 'Uploaded' | 'Pending' | 'Approved' | 'Rejected';

/** The review status of a proof. `name` is that of the first document type that the proof accepts. */
export interface ProofReview {
  name: string;
  status: string | null;
  reason?: string;
}

interface ProofOptions {
  /** The page's name in analytics events. */
  sourcePage: string;
  /** Set by the KYC form, which has other inputs for the dialogs and other analytics events. */
  isKycForm?: boolean;
  /** All documents are uploaded as files, even identity documents, and none is locked on its own. */
  isFilesOnly?: boolean;
  /** Loads the current review statuses. */
  getReviews?: () => Observable<ProofReview[]>;
  /**
   * Requests a credit report after the submit. It needs the review statuses of the identity documents, and locks the form while it runs.
   */
  creditPull?: CreditPull;
  /** Called when a document was added. */
  onDocumentAdded?: (isIdentity: boolean) => void;
}

/** The inputs for the dialogs, from the business and the form. */
interface DialogInputs {
  userTypeActionId?: number;
  userTypeActionName?: string;
  contactNumber?: string;
  iec_document_number?: string;
}

/**
 * The documents that a form requires, with their review statuses and the dialogs to add them. They are kept here until the page sends them.
 * Each page creates its own instance and renders it with `app-proof-list`:
 *
 *   readonly proofs = new ProofFlow({ sourcePage: 'Profile Verification Page', getReviews: () => … });
 *   ngOnDestroy() { this.proofs.leave(); }
 */
export class ProofFlow {
  readonly requiredProofs = signal<readonly Proof[]>([]);
  /** The documents to send, one for each proof. */
  readonly documents = signal<VerificationDocument[]>([]);
  /** The documents that have yet to be submitted with this form, by the keys of their proofs. */
  tocheck: { type: string }[] = [];
  readonly reviews = signal<ProofReview[]>([]);
  dialogInputs: DialogInputs = {};
  /** Whether everything has been submitted and nothing is left to do. */
  readonly isClosed = signal(false);
  consentData?: Consent;
  /** The key of the proof whose dialog is being prepared. */
  readonly openingKey = signal('');

  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  readonly waiting = new PagePendingRequest();
  /** The names of proofs whose rejection no longer counts, because a new document was added. */
  private readonly replacedRejections = new Set<string>();

  constructor(readonly options: ProofOptions) {}

  /** To be called when the page is destroyed, so that late responses open no dialogs. */
  leave(): void {
    this.waiting.cancel();
  }

  /** Whether a dialog is being prepared or a credit report requested. Meanwhile no other document can be added. */
  get documentUploadBtnDisabled(): boolean {
    return !!this.openingKey() || !!this.options.creditPull?.isPulling();
  }
  /** Whether every proof has its document. */
  get isComplete(): boolean {
    const all = this.requiredProofs().length;
    return !!all && this.documents().length === all;
  }

  // The status of the proofs

  /** Has to succeed once before a page shows its proofs, because without the reviews a rejected document looks like any other. */
  async loadReviews(): Promise<void> {
    const { getReviews, creditPull } = this.options;
    const loaded = getReviews && (await this.waiting.send(getReviews()));
    if (!loaded) return;
    this.reviews.set(loaded);
    this.clearReplacedRejections();
    creditPull?.crifPullStatusApiCheck(this.reviews());
  }
  private clearReplacedRejections(): void {
    const isPast = ({ name, status }: ProofReview) => status === 'Rejected' && this.replacedRejections.has(name);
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
  /** Despite the name, true if no new document can be added for the proof. */
  getEnableUploadBtn(document_proof: readonly ProofKind[]): boolean {
    const review = this.review(document_proof);
    if (this.isClosed()) return true;
    return !this.options.isFilesOnly && !!review && review.status !== null && review.status !== 'Rejected';
  }
  /** Whether every document is accepted or under review. */
  get isAcceptedOrPending(): boolean {
    const states = this.requiredProofs().map(({ documents_sub_type }) => this.getDocumentStatus(documents_sub_type));
    return !!states.length && states.every(state => state === 'Approved' || state === 'Pending');
  }
  /** Whether nothing is left to do. For a KYC, accepted documents alone aren't enough: the user has to apply for it. */
  get isSettled(): boolean {
    return this.isClosed() || (!this.options.isKycForm && this.isAcceptedOrPending);
  }
  /** The rejected reviews of the required proofs. */
  fieldRejectedReason(): ProofReview[] {
    return this.requiredProofs().flatMap(({ documents_sub_type: [first] }) =>
      this.reviews().filter(({ name, status }) => status === 'Rejected' && name === first?.text),
    );
  }
  /** The document that is there for a proof. */
  getDocProofType(key: string): VerificationDocument | undefined {
    return this.documents().find(({ type }) => type === key);
  }

  // Adding a document

  /** Lets the user choose the type of document for a proof. */
  async uploadProof(key: string, pageName?: string): Promise<void> {
    const proof = this.requiredProofs().find(({ documents_key }) => documents_key === key);
    if (!proof || this.documentUploadBtnDisabled) return;
    this.openingKey.set(key);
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
    this.openingKey.set('');
    const { data } = await sheet.onDidDismiss<ProofKind>();
    if (data) await this.verificationDocument(data, key, pageName);
  }

  /** Opens an existing document, so that the user can replace it. */
  async editDocument(key: string, page: string | undefined, proof_type: string): Promise<void> {
    const proof = this.requiredProofs().find(({ documents_key }) => documents_key === key);
    const kind = proof?.documents_sub_type.find(({ text }) => text === proof_type);
    // The platform may no longer accept this type of document.
    if (kind) await this.verificationDocument(kind, key, page, this.getDocProofType(key));
    else await this.uploadProof(key, page);
  }

  /** Opens the dialog for a document of the chosen type. `document`: the existing one, which the user replaces. */
  async verificationDocument(detail: ProofKind, key: string, pageName?: string, document?: VerificationDocument): Promise<void> {
    if (this.documentUploadBtnDisabled) return;
    const { isKycForm, isFilesOnly } = this.options;
    this.report(isKycForm ? TraderEventType.Add_proof : TraderEventType.Document_selection);
    if (!isFilesOnly && IDENTITY.includes(detail.text)) return this.getConsentString(detail, key);
    const inputs = {
      detail,
      type: key,
      page: pageName,
      document,
      ...(isKycForm && { sourcePage: 'paymentGuaranteeForm' }),
      iec_document_number: this.dialogInputs.iec_document_number ?? '',
    };
    this.handleResult(await this.overlays.modal<VerificationDocument>('VerificationDocumentPage', inputs), false);
  }

  /** Identity documents need the owner's consent, so its text has to load before the dialog opens. */
  async getConsentString(documentType: ProofKind, key: string): Promise<void> {
    this.openingKey.set(key);
    let consent: Consent | undefined;
    try {
      consent = (await this.waiting.send(this.web.getKYCConsent(documentType.consentType ?? '')))?.data;
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
    }
    this.openingKey.set('');
    if (!consent) return;
    this.consentData = consent;
    if (documentType.text === 'Aadhar') await this.aadharNumberDialog(documentType, key);
    else await this.documentUploadDialog(documentType, key);
  }
  async aadharNumberDialog(documentType: ProofKind, documents_key: string): Promise<void> {
    const { userTypeActionId } = this.dialogInputs;
    const result = await this.overlays.modal<AadharResult>('KycVerificationAadharPhoneNumberPage', {
      userTypeActionId,
      consentValue: this.consentData,
      documents: documentType,
      documents_key,
    });
    if (result?.type === 'docUpload') await this.documentUploadDialog(documentType, documents_key);
    else this.handleResult(result?.docData?.documentData, true);
  }
  async documentUploadDialog(documentType: ProofKind, documents_key: string): Promise<void> {
    const { userTypeActionId, userTypeActionName, contactNumber } = this.dialogInputs;
    const result = await this.overlays.modal<DocumentResponse>('KycVerificationAadharDocuUploadPage', {
      documents: documentType,
      userTypeActionId,
      ...(this.options.isKycForm && { userTypeActionName }),
      contactNumber,
      consentValue: this.consentData,
      documents_key,
    });
    this.handleResult(result?.documentData, true);
  }

  /** Adds the document that a dialog closed with. */
  private handleResult(document: VerificationDocument | undefined, isIdentity: boolean): void {
    if (document) this.addDocument(document, isIdentity);
    // If the reviews can't be loaded again, the known ones stay.
    if (document || isIdentity) void this.refreshReviews().catch(() => undefined);
  }
  /** Adds a document, or replaces the one for the same proof. */
  private addDocument(document: VerificationDocument, isIdentity: boolean): void {
    const { type } = document;
    this.tocheck.push({ type });
    this.documents.update(all =>
      all.some(held => held.type === type) ? all.map(held => (held.type === type ? document : held)) : [...all, document],
    );
    const first = this.requiredProofs().find(({ documents_key }) => documents_key === type)?.documents_sub_type[0];
    if (first) this.replacedRejections.add(first.text);
    this.clearReplacedRejections();
    this.options.onDocumentAdded?.(isIdentity);
  }
  /**
   * Loads the reviews again. If the response to an identity document was lost, the platform may have stored that document and then accepts
   * no other one, so it is loaded and added here.
   */
  private async refreshReviews(): Promise<void> {
    await this.loadReviews();
    const isLost = ({ documents_key, documents_sub_type }: Proof): boolean =>
      !this.getDocProofType(documents_key) && this.getEnableUploadBtn(documents_sub_type);
    if (!this.requiredProofs().some(isLost)) return;
    const known = this.options.isKycForm ? loadUserDocuments(this.web, this.requiredProofs()) : loadBusinessDocuments(this.web);
    const stored = (await this.waiting.send(known)) ?? [];
    for (const { documents_key } of this.requiredProofs().filter(isLost)) {
      const document = stored.find(({ type }) => type === documents_key);
      if (document) this.addDocument(document, true);
    }
  }

  private report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type, { sourcePage: this.options.sourcePage });
  }
}

/** The platform's response to an identity document. */
export interface DocumentResponse {
  documentData?: VerificationDocument;
}

/** The result of the Aadhaar dialogs: the verified number, or the choice to upload pictures of the card instead. */
export type AadharResult = { type: true; docData: DocumentResponse } | { type: 'docUpload'; docData: null };
