/** A type of document that is accepted as a proof, and how it is uploaded. */
export interface ProofKind {
  text: string;
  icon?: string;
  consentType?: string;
  proof_id: string;
  photo: string[];
  max?: number;
  is_mandatory?: boolean;
  docType?: string;
  docId?: string;
}

/** Something that a business has to prove, and the types of documents accepted for it. */
export interface Proof {
  documents_key: string;
  documents_type: string;
  documents_sub_type: ProofKind[];
}

export interface ProofConfig {
  documents_required: { config: Proof[] };
  action_id: number;
  user_type: string;
  type: string;
  verb_name: string;
  mandatory_doc_pres_check?: boolean;
}

export interface VerificationDocument {
  _id?: string;
  type: string;
  proof_type: string;
  /** Missing where the user isn't allowed to see the document. */
  proof_id?: string;
  proof_document_number?: string | null;
  media?: ProofFile[];
  proof_verification?: string | null;
  comments?: string;
}

export interface ProofFile {
  type?: string;
  visibility?: string;
  media_id?: string | { _id: string; media_url: string };
  media_url?: string;
  mediaURL?: string;
}

export interface KycDocument {
  _id: string;
  type: string;
  documentType: string;
  documentSubType: string;
  documentTypeId: string;
  proof_document_number?: string | null;
  documentURL: { media: { type?: string; visibility?: string; _id: string; media_url: string } }[];
}

/** The review status of a document. "NA" or null means that nothing was submitted yet. */
export interface KycDocumentStatus {
  documentType: string;
  proof_name: string;
  acceptanceStatus: 'NA' | 'Pending' | 'Accepted' | 'Rejected' | null;
  field_type: string;
  reason?: string;
}

export interface FieldStatus {
  proof_name: string;
  request_status: 'NA' | 'Pending' | 'Approved' | 'Rejected' | null;
}

/** The documents with which a business proves that it can pay. */
export interface OrgVerification {
  _id?: string;
  documents?: VerificationDocument[];
}

/** A business's application for a tier, which the services call a task. */
export interface UpgradeTaskRecord {
  task_data?: { task_key: string };
  task_response_data?: { _id?: string; task_status: string };
}

/** Status "S11" means that the credit bureau first wants a question answered. */
export interface CreditReport {
  crifResponse?: {
    'crif-metadata'?: { status: string; orderId: string; reportId: string; question?: string; answers?: string[] };
  };
}

export interface CreditReportRequest {
  noop_EKycCompletionCreditScoreModel: { userId: string };
}

export interface KybStatus {
  status?: string | null;
  createdAt?: string | null;
}

export interface BankStatement {
  status: 'PENDING' | 'INITIATED' | 'ACCEPTED' | 'REJECTED';
}
