import { inject, signal, type WritableSignal } from '@angular/core';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import type { VerificationDocument } from '@app/records/verification';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { ProofFlow } from './proof-flow';
import { profileReviews } from './proof-reviews';
import { normalizeDocument } from './stored-documents';

/**
 * The documents that the legal type of a business requires, for the profile editor and for applying for the next tier. The page provides
 * `CreditPull`, and sends `editBody()` when `canSubmit()`.
 */
export class ProfileProofs {
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  readonly creditPull = inject(CreditPull);
  readonly flow = new ProofFlow({
    sourcePage: 'Profile Verification Page',
    getReviews: profileReviews(inject(WebService)),
    creditPull: this.creditPull,
    onDocumentAdded: isIdentity => this.updateSubmitButton(isIdentity),
  });
  /** The documents of the draft, or else of the profile. */
  verificationsDetail: VerificationDocument[] = [];
  /** Whether a document was added but not submitted yet. */
  isUnsent = false;

  /** Whether the submit button is disabled. */
  readonly dis_submit_button: WritableSignal<boolean>;

  /** `needsAllDocuments`: whether the submit button is disabled until all documents are there. */
  constructor({ needsAllDocuments }: { needsAllDocuments: boolean }) {
    this.dis_submit_button = signal(needsAllDocuments);
  }

  /** Loads the required proofs and fills in the existing documents. `draft`: its documents take precedence over the submitted ones. */
  async load(profile: Profile, draft?: Profile['draft_detail']): Promise<void> {
    const config = this.flow.waiting.send(this.pg.getPGDocumentList(profile.legalTypeId?.legal_type_key ?? ''));
    const [answer] = await Promise.all([config, this.flow.loadReviews()]);
    if (!answer) throw new Failure(404);
    const { configValue } = answer;
    this.flow.dialogInputs = {
      userTypeActionId: configValue.action_id,
      contactNumber: profile.organization_id?.organization_phone_number?.phone_number,
      iec_document_number: profile.ie_number,
    };
    this.flow.requiredProofs.set(configValue.documents_required.config);
    this.prefillDocumentData(profile, draft);
  }
  private prefillDocumentData(profile: Profile, draft: Profile['draft_detail']): void {
    const { flow } = this;
    this.isUnsent = false;
    const unsent = (draft?.verification_document ?? []).map(normalizeDocument);
    const onRecord = (profile.verification_document ?? []).map(normalizeDocument);
    this.verificationsDetail = unsent.length ? unsent : onRecord;
    flow.tocheck = unsent.map(({ type }) => ({ type }));
    flow.documents.set(
      flow.requiredProofs().flatMap(({ documents_key, documents_sub_type }) => {
        const existing = this.verificationsDetail.find(({ type }) => type === documents_key);
        // A document that was submitted elsewhere after the draft isn't asked for again.
        const submitted = flow.getDocumentStatus(documents_sub_type) && onRecord.find(({ type }) => type === documents_key);
        const isDraftOutdated = flow.getEnableUploadBtn(documents_sub_type) || existing?.proof_verification === 'Rejected';
        // An outdated draft gives way to the submitted document.
        return (isDraftOutdated ? submitted || existing : existing || submitted) || [];
      }),
    );
    if (flow.isComplete) this.dis_submit_button.set(false);
    if (flow.documents().some(({ proof_verification }) => proof_verification === 'Rejected')) this.dis_submit_button.set(true);
  }
  private updateSubmitButton(isIdentity: boolean): void {
    this.isUnsent = true;
    // An identity document as the second one enables the button, too. If others are missing, `canSubmit` says so.
    if (this.flow.isComplete || (isIdentity && this.flow.documents().length === 2)) this.dis_submit_button.set(false);
  }

  canSubmit(): boolean {
    if (!this.flow.isComplete) void this.util.presentToast(translate('Kindly upload all mandatory documents'));
    return this.flow.isComplete;
  }
  editBody(): { profile: { verification_document: VerificationDocument[] } } {
    return { profile: { verification_document: this.flow.documents() } };
  }
}
