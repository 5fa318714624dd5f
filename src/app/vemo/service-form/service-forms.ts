import { type ValidatorFn, Validators } from '@angular/forms';
import { emailRules } from '@app/core/email';
import { BUSINESS_VERIFICATION } from '@app/core/ids';
import { notBlank } from '@app/core/not-blank';
import type { Uploaded } from '@app/core/uploads';
import type { Country, Port } from '@app/records/lists';
import type { Organization, Profile } from '@app/records/people';
import { phoneValue } from '@app/ui/phone-value';
import { INCOTERMS, INSPECTIONS, NONE, PACKINGS, PAPERWORK, STUFFING, YES_NO } from './choices';

/** The records from which a form fills in who asks. */
export interface Own {
  profile?: Profile;
  organization?: Organization;
}

/** One value of a request. */
export interface Control {
  /** What it begins with, an empty text unless given. */
  start?: (own: Own) => unknown;
  rules?: ValidatorFn[];
  /** Its rules count only while that other control says "Yes". */
  while?: string;
  /** What travels, where that isn't the value as it stands. */
  sends?: (value: unknown, documents: readonly Uploaded[]) => unknown;
  /** Only the form itself and its draft know it. */
  stays?: boolean;
}

/** What shows at one place of a form: a field for the control of that name, or one of the blocks of several controls. */
export interface Piece {
  look:
    | 'own'
    | 'importer'
    | 'goods'
    | 'quantity'
    | 'amount'
    | 'lane'
    | 'containers'
    | 'place'
    | 'documents'
    | 'text'
    | 'email'
    | 'phone'
    | 'long'
    | 'number'
    | 'date'
    | 'port'
    | 'country'
    | 'choices'
    | 'select'
    | 'ticks';
  name: string;
  options?: readonly string[];
  optional?: boolean;
  /** The place and the like show only while that control says "Yes". */
  while?: string;
}

export interface Step {
  /** Its stop on the way through the form. */
  stop: string;
  /** In the order in which they travel. */
  controls: Record<string, Control>;
  /** In the order in which whoever fills them in knows the answers. */
  pieces: readonly Piece[];
}

export interface ServiceForm {
  page:
    | 'CustomisedEscrowFormPage'
    | 'PostShipmentFinanceFormPage'
    | 'FrieghtForwardingFormPage'
    | 'QualityInspectionFormPage'
    | 'TransactionInsuranceFormPage'
    | 'BusinessVerificationFormPage';
  title: string;
  /** The button that sends it. */
  send: string;
  steps: readonly Step[];
  /** Says that it was sent before the page that says so, too. */
  toast?: string;
  /** Says what a higher tier brings. */
  offersTier?: boolean;
  /** The service that it asks for, whatever its opener says. */
  service?: string;
  /** Its names in reports: the page, what was sent, and the way to the next step. */
  report: { page: string; form: string; next?: string };
}

const required: Control = { rules: [notBlank] };
const orEmpty = (value: unknown): unknown => value || '';
const nothing: Control = { sends: () => null };
const hidden = (start: unknown): Control => ({ start: () => start });
/** Not only sellers want the service. */
const eitherSide: Record<string, Control> = { is_buying: { start: () => false, stays: true } };

const ownPhone = ({ profile }: Own) => phoneValue(profile?.organization_id?.organization_phone_number) ?? '';
const asked = (name: (own: Own) => string | undefined): Record<string, Control> => ({
  exporter_company_name: { start: name, rules: [notBlank] },
  exporter_company_email: { start: ({ profile }) => profile?.organization_id?.organization_email?.email, rules: emailRules },
  exporter_phone_number: { start: ownPhone, rules: [Validators.required] },
  exporter_iec_code: { start: ({ profile }) => profile?.ie_number, sends: orEmpty },
});
const exporter = (name?: (own: Own) => string | undefined): Record<string, Control> => ({
  ...asked(name ?? (({ profile }) => profile?.organization_id?.organization_name)),
  exporter_country: { start: ({ organization }) => organization?.organization_country, rules: [Validators.required] },
});

/** `when`: whether there is a buyer yet. */
const importer = (email: ValidatorFn[] = [notBlank], when?: string): Record<string, Control> => ({
  importer_company_name: { rules: [notBlank], while: when },
  importer_company_name_readonly: hidden(false),
  importer_registration_number: { sends: orEmpty },
  importer_country: { rules: [Validators.required], while: when },
  importer_phone_number: { rules: [Validators.required], while: when },
  importer_email: { rules: email, while: when },
});
const goods: Record<string, Control> = {
  product_name: { rules: [Validators.required], sends: list => (Array.isArray(list) ? (list[0] as unknown) : list) },
  product_name_readonly: hidden(false),
};
const amount = [Validators.required, Validators.min(1)];

/** Three services want to know the same of a deal. */
const deal: Step = {
  stop: '',
  controls: {
    ...exporter(),
    ...importer(),
    ...goods,
    invoice_amount: { rules: amount },
    payment_term: { rules: [notBlank, Validators.maxLength(2400)] },
    sales_agreement: {
      sends: (_, documents) => documents.map(({ name, mediaURL, media_id }) => ({ name, mediaURL, media_id, type: 'documents' })),
    },
    quantity: nothing,
    unit: nothing,
    currency: {},
  },
  pieces: [
    { look: 'importer', name: 'importer_company_name' },
    { look: 'goods', name: 'product_name' },
    { look: 'amount', name: 'invoice_amount' },
    { look: 'long', name: 'payment_term' },
    { look: 'documents', name: 'sales_agreement', optional: true },
    { look: 'own', name: 'exporter_company_name' },
  ],
};

const city = (port: unknown): unknown => (port && (port as Port).city) || port;

/**
 * The request forms, by the service that they ask for. What the platform gets are the values of all controls, step after
 * step, each under its name; so another service takes another entry here, and its line in `core/modals.ts`.
 */
export const SERVICE_FORMS: Record<string, ServiceForm> = {
  freight_forwarding: {
    page: 'FrieghtForwardingFormPage',
    title: 'ask-for-freight',
    send: 'ask-for-quotes',
    offersTier: true,
    report: { page: 'Freight Forwarding Form Page', form: 'Frieght Forwarding Form', next: 'Freight Forwarding Form' },
    steps: [
      {
        stop: 'step-businesses',
        controls: {
          ...exporter(({ profile }) => profile?.business_name),
          importer_optional: hidden('Yes'),
          ...importer(emailRules, 'importer_optional'),
          ...eitherSide,
        },
        pieces: [
          { look: 'choices', name: 'importer_optional', options: YES_NO },
          { look: 'importer', name: 'importer_company_name', while: 'importer_optional' },
          { look: 'own', name: 'exporter_company_name' },
        ],
      },
      {
        stop: 'step-goods',
        controls: {
          // The country for which each port was filled in.
          ports_are_for: { start: () => ({}), stays: true },
          port_of_loading: { ...required, sends: city },
          port_of_destination: { ...required, sends: city },
          expexted_date_of_depature: required,
          incoterms: { start: () => INCOTERMS[1], rules: [notBlank] },
          display_containers: required,
          type_of_containers: required,
          number_of_containers: required,
          stuffing_details: required,
          packing_details: required,
          palletized: { start: () => 'Yes', rules: [notBlank] },
          ...goods,
          quantity: { rules: amount },
          unit: {},
        },
        pieces: [
          { look: 'goods', name: 'product_name' },
          { look: 'quantity', name: 'quantity' },
          { look: 'lane', name: 'port_of_loading' },
          { look: 'date', name: 'expexted_date_of_depature' },
          { look: 'containers', name: 'display_containers' },
          { look: 'select', name: 'packing_details', options: PACKINGS },
          { look: 'choices', name: 'palletized', options: YES_NO },
          { look: 'choices', name: 'stuffing_details', options: STUFFING },
          { look: 'select', name: 'incoterms', options: INCOTERMS },
        ],
      },
      {
        stop: 'step-extras',
        controls: {
          local_transportation: hidden('Yes'),
          country: { start: own => own.organization?.organization_country, rules: [Validators.required], while: 'local_transportation' },
          state: { start: own => own.organization?.organization_state, rules: [Validators.required], while: 'local_transportation' },
          city: { start: own => own.organization?.organization_city, rules: [Validators.required], while: 'local_transportation' },
          process_and_documentation: { sends: list => ((list || []) as string[]).filter(option => option !== NONE) },
          invoice_amount: nothing,
          currency: nothing,
        },
        pieces: [
          { look: 'choices', name: 'local_transportation', options: YES_NO },
          { look: 'place', name: 'country', while: 'local_transportation' },
          { look: 'ticks', name: 'process_and_documentation', options: PAPERWORK, optional: true },
        ],
      },
    ],
  },
  customised_escrow: {
    page: 'CustomisedEscrowFormPage',
    title: 'ask-for-escrow',
    send: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    report: { page: 'Customised Escrow Form Page', form: 'Customised Escrow Form' },
    steps: [{ ...deal, controls: { ...deal.controls, ...eitherSide } }],
  },
  post_shipment_financing: {
    page: 'PostShipmentFinanceFormPage',
    title: 'ask-for-finance',
    send: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    report: { page: 'Post Shipment Finance Form Page', form: 'Post Shipment Finance Form' },
    steps: [deal],
  },
  transaction_level_credit_insurance: {
    page: 'TransactionInsuranceFormPage',
    title: 'ask-for-insurance',
    send: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    report: { page: 'Transaction Insurance Form Page', form: 'Transaction Insurance Form' },
    steps: [deal],
  },
  quality_inspection: {
    page: 'QualityInspectionFormPage',
    title: 'ask-for-inspection',
    send: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    report: { page: 'Quality Inspection Form Page', form: 'Quality Inspection Form' },
    steps: [
      {
        stop: '',
        controls: {
          ...exporter(),
          ...importer(),
          ...eitherSide,
          ...goods,
          quantity: { rules: amount },
          unit: {},
          number_of_containers: { rules: [...amount, Validators.pattern(/^\d+$/)] },
          port_of_loading: { ...required, sends: city },
          inspection_services: { rules: [Validators.required] },
          inspection_location: required,
          invoice_amount: nothing,
          currency: nothing,
        },
        pieces: [
          { look: 'goods', name: 'product_name' },
          { look: 'quantity', name: 'quantity' },
          { look: 'number', name: 'number_of_containers' },
          { look: 'ticks', name: 'inspection_services', options: INSPECTIONS },
          { look: 'text', name: 'inspection_location' },
          { look: 'port', name: 'port_of_loading' },
          { look: 'importer', name: 'importer_company_name' },
          { look: 'own', name: 'exporter_company_name' },
        ],
      },
    ],
  },
  business_verification: {
    page: 'BusinessVerificationFormPage',
    title: 'verify-a-business',
    send: 'send-the-request',
    toast: 'Service Created Successfully',
    offersTier: true,
    service: BUSINESS_VERIFICATION,
    report: { page: 'Business Verification Page', form: 'Business Verification Form', next: 'Business Verification Create Form' },
    steps: [
      {
        stop: '',
        controls: {
          ...asked(({ profile }) => profile?.business_name),
          exporter_iec_code: { start: ({ profile }) => profile?.ie_number },
          organization_name: required,
          business_country: { ...required, sends: country => (country as Country | null)?.country_name ?? country },
          owner_name: {},
          business_email: { rules: emailRules },
          business_phone_number: { rules: [Validators.required] },
        },
        pieces: [
          { look: 'text', name: 'organization_name' },
          { look: 'country', name: 'business_country' },
          { look: 'text', name: 'owner_name', optional: true },
          { look: 'email', name: 'business_email' },
          { look: 'phone', name: 'business_phone_number' },
          { look: 'own', name: 'exporter_company_name' },
        ],
      },
    ],
  },
};
