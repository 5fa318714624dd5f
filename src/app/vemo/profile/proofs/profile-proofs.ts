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
import { fieldReviews } from './proof-reviews';
import { storedDocument } from './stored-documents';

/**
 * The documents that a business has on its profile, as its legal type asks for them: for the editor of the profile and for
 * the way to the next tier. The page provides `CreditPull`, and sends `change()` when `maySubmit()`.
 */
export class ProfileProofs {
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  readonly pull = inject(CreditPull);
  readonly flow = new ProofFlow({
    sourcePage: 'Profile Verification Page',
    reviews: fieldReviews(inject(WebService)),
    pull: this.pull,
    merged: isIdentity => this.unlock(isIdentity),
  });
  /** What the draft or the profile holds. */
  verificationsDetail: VerificationDocument[] = [];
  /** A document has come that isn't submitted yet. */
  isUnsent = false;

  readonly dis_submit_button: WritableSignal<boolean>;

  /** `isLocked`: whether a submit has to wait until all documents are there. */
  constructor(isLocked: boolean) {
    this.dis_submit_button = signal(isLocked);
  }

  /** Loads what is asked for and takes over what is there. `draft`: what was saved and not sent goes before it. */
  async load(profile: Profile, draft?: Profile['draft_detail']): Promise<void> {
    const config = this.flow.waiting.answer(this.pg.getPGDocumentList(profile.legalTypeId?.legal_type_key ?? ''));
    const [answer] = await Promise.all([config, this.flow.loadReviews()]);
    if (!answer) throw new Failure(404);
    const { configValue } = answer;
    this.flow.details = {
      userTypeActionId: configValue.action_id,
      contactNumber: profile.organization_id?.organization_phone_number?.phone_number,
      iec_document_number: profile.ie_number,
    };
    this.flow.asked.set(configValue.documents_required.config);
    this.prefillDocumentData(profile, draft);
  }
  private prefillDocumentData(profile: Profile, draft: Profile['draft_detail']): void {
    const { flow } = this;
    this.isUnsent = false;
    const unsent = (draft?.verification_document ?? []).map(storedDocument);
    const onRecord = (profile.verification_document ?? []).map(storedDocument);
    this.verificationsDetail = unsent.length ? unsent : onRecord;
    flow.tocheck = unsent.map(({ type }) => ({ type }));
    flow.documents.set(
      flow.asked().flatMap(({ documents_key, documents_sub_type }) => {
        const held = this.verificationsDetail.find(({ type }) => type === documents_key);
        // What came after the draft and was handed in elsewhere isn't asked for again.
        const later = flow.getDocumentStatus(documents_sub_type) && onRecord.find(({ type }) => type === documents_key);
        const isPast = flow.getEnableUploadBtn(documents_sub_type) || held?.proof_verification === 'Rejected';
        return (isPast ? later || held : held || later) || [];
      }),
    );
    if (flow.isComplete) this.dis_submit_button.set(false);
    if (flow.documents().some(({ proof_verification }) => proof_verification === 'Rejected')) this.dis_submit_button.set(true);
  }
  private unlock(isIdentity: boolean): void {
    this.isUnsent = true;
    if (this.flow.isComplete || (isIdentity && this.flow.documents().length === 2)) this.dis_submit_button.set(false);
  }

  maySubmit(): boolean {
    if (!this.flow.isComplete) void this.util.presentToast(translate('Kindly upload all mandatory documents'));
    return this.flow.isComplete;
  }
  change(): { profile: { verification_document: VerificationDocument[] } } {
    return { profile: { verification_document: this.flow.documents() } };
  }
}
