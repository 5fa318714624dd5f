import { type ValidatorFn, Validators } from '@angular/forms';
import { emailValidators } from '@app/core/email';
import { BUSINESS_VERIFICATION } from '@app/core/ids';
import { notBlank } from '@app/core/not-blank';
import type { Uploaded } from '@app/core/uploads';
import type { Country, Port } from '@app/records/lists';
import type { Organization, Profile } from '@app/records/people';
import { toPhoneValue } from '@app/ui/phone-value';
import { INCOTERMS, INSPECTIONS, NONE, PACKINGS, PAPERWORK, STUFFING, YES_NO } from './choices';

/** The user's own records, from which a form fills in the requesting business. */
export interface OwnRecords {
  profile?: Profile;
  organization?: Organization;
}

/** One value of a request. */
interface ControlDefinition {
  /** The initial value; by default an empty text. */
  initialValue?: (own: OwnRecords) => unknown;
  validators?: ValidatorFn[];
  /** The name of another control. The rules apply only while its value is "Yes". */
  condition?: string;
  /** Converts the value for the request, if it isn't sent as it is. */
  convert?: (value: unknown, documents: readonly Uploaded[]) => unknown;
  /** The value is kept in the form and its draft, but isn't sent. */
  isLocal?: boolean;
}

/** A piece of a form: the field for the control called `name`, or a block for several controls. */
export interface Piece {
  type:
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
  /** The name of a control. The piece is shown only while its value is "Yes". */
  condition?: string;
}

export interface Step {
  /** The translation key of the step's name. Empty if the form has only one step. */
  nameKey: string;
  /** The controls, in the order in which they are sent. */
  controls: Record<string, ControlDefinition>;
  /** The fields, starting with those that are easiest to answer. */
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
  /** The label of the submit button. */
  submitLabel: string;
  steps: readonly Step[];
  /** A toast after sending, in addition to the success page. */
  toast?: string;
  /** Whether the form shows the benefits of a higher tier. */
  offersTier?: boolean;
  /** A fixed id of the requested service, which replaces the one from the opening page. */
  serviceId?: string;
  /** The names in analytics events: of the page, of the sent form, and of the button to the next step. */
  eventNames: { page: string; form: string; next?: string };
}

const required: ControlDefinition = { validators: [notBlank] };
const orEmpty = (value: unknown): unknown => value || '';
const sentAsNull: ControlDefinition = { convert: () => null };
const withInitialValue = (value: unknown): ControlDefinition => ({ initialValue: () => value });
/** For services that buyers can request too. */
const eitherSide: Record<string, ControlDefinition> = { is_buying: { initialValue: () => false, isLocal: true } };

const ownPhone = ({ profile }: OwnRecords) => toPhoneValue(profile?.organization_id?.organization_phone_number) ?? '';
const exporterContact = (name: (own: OwnRecords) => string | undefined): Record<string, ControlDefinition> => ({
  exporter_company_name: { initialValue: name, validators: [notBlank] },
  exporter_company_email: {
    initialValue: ({ profile }) => profile?.organization_id?.organization_email?.email,
    validators: emailValidators,
  },
  exporter_phone_number: { initialValue: ownPhone, validators: [Validators.required] },
  exporter_iec_code: { initialValue: ({ profile }) => profile?.ie_number, convert: orEmpty },
});
const exporter = (name?: (own: OwnRecords) => string | undefined): Record<string, ControlDefinition> => ({
  ...exporterContact(name ?? (({ profile }) => profile?.organization_id?.organization_name)),
  exporter_country: { initialValue: ({ organization }) => organization?.organization_country, validators: [Validators.required] },
});

/** `condition`: the control that says whether there is a buyer yet. */
const importer = (emailRules: ValidatorFn[] = [notBlank], condition?: string): Record<string, ControlDefinition> => ({
  importer_company_name: { validators: [notBlank], condition },
  importer_company_name_readonly: withInitialValue(false),
  importer_registration_number: { convert: orEmpty },
  importer_country: { validators: [Validators.required], condition },
  importer_phone_number: { validators: [Validators.required], condition },
  importer_email: { validators: emailRules, condition },
});
const goods: Record<string, ControlDefinition> = {
  product_name: { validators: [Validators.required], convert: list => (Array.isArray(list) ? (list[0] as unknown) : list) },
  product_name_readonly: withInitialValue(false),
};
const amountValidators = [Validators.required, Validators.min(1)];

/** The step that three services share. */
const deal: Step = {
  nameKey: '',
  controls: {
    ...exporter(),
    ...importer(),
    ...goods,
    invoice_amount: { validators: amountValidators },
    payment_term: { validators: [notBlank, Validators.maxLength(2400)] },
    sales_agreement: {
      convert: (_, documents) => documents.map(({ name, mediaURL, media_id }) => ({ name, mediaURL, media_id, type: 'documents' })),
    },
    quantity: sentAsNull,
    unit: sentAsNull,
    currency: {},
  },
  pieces: [
    { type: 'importer', name: 'importer_company_name' },
    { type: 'goods', name: 'product_name' },
    { type: 'amount', name: 'invoice_amount' },
    { type: 'long', name: 'payment_term' },
    { type: 'documents', name: 'sales_agreement', optional: true },
    { type: 'own', name: 'exporter_company_name' },
  ],
};

const toCity = (port: unknown): string => (port as Port).city || (port as Port).name;

/**
 * The request forms by service. The values of all controls are sent step by step, each under its name. A new form also needs a line in
 * `core/modals.ts`, and new fields need a label in `labels.ts` and a line in `request-facts.ts`.
 */
export const SERVICE_FORMS: Record<string, ServiceForm> = {
  freight_forwarding: {
    page: 'FrieghtForwardingFormPage',
    title: 'ask-for-freight',
    submitLabel: 'ask-for-quotes',
    offersTier: true,
    eventNames: { page: 'Freight Forwarding Form Page', form: 'Frieght Forwarding Form', next: 'Freight Forwarding Form' },
    steps: [
      {
        nameKey: 'step-businesses',
        controls: {
          ...exporter(({ profile }) => profile?.business_name),
          importer_optional: withInitialValue('Yes'),
          ...importer(emailValidators, 'importer_optional'),
          ...eitherSide,
        },
        pieces: [
          { type: 'choices', name: 'importer_optional', options: YES_NO },
          { type: 'importer', name: 'importer_company_name', condition: 'importer_optional' },
          { type: 'own', name: 'exporter_company_name' },
        ],
      },
      {
        nameKey: 'step-goods',
        controls: {
          // The country for which each port was preselected.
          ports_are_for: { initialValue: () => ({}), isLocal: true },
          port_of_loading: { ...required, convert: toCity },
          port_of_destination: { ...required, convert: toCity },
          expexted_date_of_depature: required,
          incoterms: { initialValue: () => INCOTERMS[1], validators: [notBlank] },
          display_containers: required,
          type_of_containers: required,
          number_of_containers: required,
          stuffing_details: required,
          packing_details: required,
          palletized: { initialValue: () => 'Yes', validators: [notBlank] },
          ...goods,
          quantity: { validators: amountValidators },
          unit: {},
        },
        pieces: [
          { type: 'goods', name: 'product_name' },
          { type: 'quantity', name: 'quantity' },
          { type: 'lane', name: 'port_of_loading' },
          { type: 'date', name: 'expexted_date_of_depature' },
          { type: 'containers', name: 'display_containers' },
          { type: 'select', name: 'packing_details', options: PACKINGS },
          { type: 'choices', name: 'palletized', options: YES_NO },
          { type: 'choices', name: 'stuffing_details', options: STUFFING },
          { type: 'select', name: 'incoterms', options: INCOTERMS },
        ],
      },
      {
        nameKey: 'step-extras',
        controls: {
          local_transportation: withInitialValue('Yes'),
          country: {
            initialValue: own => own.organization?.organization_country,
            validators: [Validators.required],
            condition: 'local_transportation',
          },
          state: {
            initialValue: own => own.organization?.organization_state,
            validators: [Validators.required],
            condition: 'local_transportation',
          },
          city: {
            initialValue: own => own.organization?.organization_city,
            validators: [Validators.required],
            condition: 'local_transportation',
          },
          process_and_documentation: { convert: list => ((list || []) as string[]).filter(option => option !== NONE) },
          invoice_amount: sentAsNull,
          currency: sentAsNull,
        },
        pieces: [
          { type: 'choices', name: 'local_transportation', options: YES_NO },
          { type: 'place', name: 'country', condition: 'local_transportation' },
          { type: 'ticks', name: 'process_and_documentation', options: PAPERWORK, optional: true },
        ],
      },
    ],
  },
  customised_escrow: {
    page: 'CustomisedEscrowFormPage',
    title: 'ask-for-escrow',
    submitLabel: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    eventNames: { page: 'Customised Escrow Form Page', form: 'Customised Escrow Form' },
    steps: [{ ...deal, controls: { ...deal.controls, ...eitherSide } }],
  },
  post_shipment_financing: {
    page: 'PostShipmentFinanceFormPage',
    title: 'ask-for-finance',
    submitLabel: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    eventNames: { page: 'Post Shipment Finance Form Page', form: 'Post Shipment Finance Form' },
    steps: [deal],
  },
  transaction_level_credit_insurance: {
    page: 'TransactionInsuranceFormPage',
    title: 'ask-for-insurance',
    submitLabel: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    eventNames: { page: 'Transaction Insurance Form Page', form: 'Transaction Insurance Form' },
    steps: [deal],
  },
  quality_inspection: {
    page: 'QualityInspectionFormPage',
    title: 'ask-for-inspection',
    submitLabel: 'ask-for-quotes',
    toast: 'Service Created Successfully',
    eventNames: { page: 'Quality Inspection Form Page', form: 'Quality Inspection Form' },
    steps: [
      {
        nameKey: '',
        controls: {
          ...exporter(),
          ...importer(),
          ...eitherSide,
          ...goods,
          quantity: { validators: amountValidators },
          unit: {},
          number_of_containers: { validators: [...amountValidators, Validators.pattern(/^\d+$/)] },
          port_of_loading: { ...required, convert: toCity },
          inspection_services: { validators: [Validators.required] },
          inspection_location: required,
          invoice_amount: sentAsNull,
          currency: sentAsNull,
        },
        pieces: [
          { type: 'goods', name: 'product_name' },
          { type: 'quantity', name: 'quantity' },
          { type: 'number', name: 'number_of_containers' },
          { type: 'ticks', name: 'inspection_services', options: INSPECTIONS },
          { type: 'text', name: 'inspection_location' },
          { type: 'port', name: 'port_of_loading' },
          { type: 'importer', name: 'importer_company_name' },
          { type: 'own', name: 'exporter_company_name' },
        ],
      },
    ],
  },
  business_verification: {
    page: 'BusinessVerificationFormPage',
    title: 'verify-a-business',
    submitLabel: 'send-the-request',
    toast: 'Service Created Successfully',
    offersTier: true,
    serviceId: BUSINESS_VERIFICATION,
    eventNames: { page: 'Business Verification Page', form: 'Business Verification Form', next: 'Business Verification Create Form' },
    steps: [
      {
        nameKey: '',
        controls: {
          ...exporterContact(({ profile }) => profile?.business_name),
          exporter_iec_code: { initialValue: ({ profile }) => profile?.ie_number },
          organization_name: required,
          business_country: { ...required, convert: country => (country as Country | null)?.country_name ?? country },
          owner_name: {},
          business_email: { validators: emailValidators },
          business_phone_number: { validators: [Validators.required] },
        },
        pieces: [
          { type: 'text', name: 'organization_name' },
          { type: 'country', name: 'business_country' },
          { type: 'text', name: 'owner_name', optional: true },
          { type: 'email', name: 'business_email' },
          { type: 'phone', name: 'business_phone_number' },
          { type: 'own', name: 'exporter_company_name' },
        ],
      },
    ],
  },
};
