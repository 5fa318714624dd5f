import { INDIA } from '@app/core/ids';
import { amountText } from '@app/core/money';
import type { CreditProgram, Guide, Slide } from '@app/records/hosted';
import { MONTHLY_LATE_CHARGE, LOAN_TERMS } from '../credit/lender';
import { FUNDING_FORM, paymentQuestions } from './payments';
import { guide, picture, questions, pageUrl } from './text';

const banner = (slide_tittle: string, slide_text: string, pictureName: string): Slide => ({
  slide_tittle,
  slide_text,
  slide: picture(pictureName),
  slide_url: pageUrl('PgSimpleStepsPage'),
  link_type: 'Internal',
});

/** A slide about the payment guarantee. It opens the explanation, even if the business already uses a credit line. */
const benefit = (title: string, text: string, pictureName: string): Slide => ({
  ...banner(title, text, pictureName),
  slide_url: pageUrl('PaymentGuaranteeLandingPage', '?fromPage=Order'),
});

/** Entries of the document "zoltraservices" around the credit line. */
export const credit: Record<string, unknown> = {
  Payment_Guarantee: [
    banner('A limit for your trade', 'Sellers ship without an advance, because a lender stands behind you.', 'lane-my-in-sea-cashew'),
    banner('Pay after 30, 60 or 90 days', 'Sell the goods first.', 'sign-card-outline'),
  ],
  Payment_Guarantee_Importer: [
    benefit('Buy more with the same money', 'The lender pays your supplier, you pay the lender later.', 'lane-ae-in-sea-rice'),
    benefit('One application', 'Use the limit for any order that the seller accepts.', 'sign-document-text-outline'),
  ],
  Payment_Guarantee_Exporter: [
    benefit('Be sure of your money', 'Orders with a guarantee are paid even when the buyer is late.', 'lane-in-ae-sea-pepper'),
    benefit('Offer better terms', 'Buyers choose sellers who let them pay later.', 'sign-people-outline'),
  ],
  Payment_Guarantee_loan_type_page: guide('How the guarantee works', 'You can use it for several orders until it is used up.', [
    ['Choose it when you place an order', 'The seller knows that the money comes.'],
    ['Pay by the due date', 'If you do not, the lender pays the seller, and you repay the lender.'],
  ]),
  Payment_Guarantee_Rejection_Page: guide(
    'Your application was not approved',
    'This is about the numbers in your documents, not about your business as a partner.',
    [
      ['You can apply again', 'With newer bank statements the answer may be different.'],
      ['Keep trading', 'Everything else in the app works as before.'],
    ],
    'Write to us if you think that a document was read wrongly.',
  ),
  Steps_After_Credit_Application: {
    ...guide('What happens next', 'You don’t have to do anything now.', [
      ['The lender reads your documents', 'Two working days at most.'],
      ['We call you if something is missing', 'From the number below.'],
      ['You see your limit', 'Then you sign the agreement and the direct debit in the app.'],
    ]),
    phone_no: '+91 90000 00902',
    mail: 'credit@zoltraglobal.test',
    cc_recipients: 'desk@zoltraglobal.test,lending@zoltraglobal.test',
  },
};

const repaymentQuestions = questions([
  ['Who lends the money?', 'A licensed lender. You see its name in the agreement before you sign.'],
  ['What does it cost?', 'Interest on the amount, however early you repay, and a processing charge. You see both before you borrow.'],
  ['Do I need collateral?', 'No. The lender looks at your bank statements and your orders.'],
  ['What if my buyer pays late?', 'The due date stays. Talk to us early, often a later date is possible.'],
]);
const guaranteeQuestions = questions([
  ['What is a payment guarantee?', 'A lender makes sure that the seller is paid, even when the buyer is late.'],
  ['Who can apply?', 'Businesses that are older than one year, with KYC done and a bank statement of six months.'],
  ['How long does it take?', 'Three to five working days after the last document.'],
  ['What happens when I don’t use it?', 'Nothing. You pay interest only on the amount you use.'],
]);

const programs: Record<string, Guide | Record<string, unknown>> = {
  Financial_Proof: {
    ...guide(
      'Show how your business is doing',
      'Only for credit: the lender needs the statement of your main account for the last six months.',
      [],
    ),
    acceptancePolicy: 'atLeastOneTransactionInEachMonth',
  },
  Process_Completed_Page: guide('Your application is with the lender', 'The lender answers within two working days of the last document.', [
    ['Keep your phone at hand', 'A short call may follow.'],
    ['See where it stands', 'On your credit page, at any time.'],
  ]),
  Payment_Guarantee_Document_Verification_Steps: guide('Verify your business', 'Four steps, about ten minutes.', [
    ['Kind of business', 'Company, partnership or single owner.'],
    ['Documents', 'Identity, tax number and registration.'],
    ['Owners or directors', 'Each of them confirms on their own phone.'],
    ['Bank statement', 'The last six months.'],
  ]),
  Credit_Application_Steps: guide('Get a credit line', 'From here to the first order in about a week.', [
    ['Verify your business', 'If you have not done it yet.'],
    ['Apply', 'Choose the type of credit. Nothing is binding yet.'],
    ['Sign', 'With a code, in the app.'],
    ['Use it', 'Choose the guarantee when you place an order.'],
  ]),
  Zoltra_credit_user_info: guide(
    'Who should do this',
    'The person who signs for the business. The lender ties the credit line to this person.',
    [
      ['You sign for the business', 'Continue with your own identity and phone number.'],
      ['Somebody else does', 'Ask this person to log in with their own e-mail address and to apply there.'],
    ],
    'It can’t be changed after the application.',
  ),
};

const isAbroad = (country: string): boolean => !!country && country !== INDIA;

function charges(country: string) {
  const currency = isAbroad(country) ? 'USD' : 'INR';
  const { interest, fee } = LOAN_TERMS[currency];
  return {
    charges: [
      { name: 'Interest', amount: `${interest} % of the amount, in all` },
      { name: 'Processing charge', amount: `${currency} ${amountText(fee, currency, { short: true })} a loan` },
      { name: 'Overdue penalty', amount: `${MONTHLY_LATE_CHARGE} % a month` },
      { name: 'Repaying early', amount: 'Free' },
    ],
  };
}

function creditProgram(country: string): CreditProgram {
  return {
    ...guide(
      'Credit for your trade',
      isAbroad(country) ? 'With a licensed funding partner.' : 'With licensed lenders, on your accepted orders.',
      [
        ['A limit that stays', 'Use it, repay it, use it again.'],
        ['No paper', 'Everything is signed on the phone.'],
        ['Clear cost', 'You see the whole amount before you sign.'],
      ],
    ),
    button_name: 'Apply now',
    button_type: 'Internal',
    button_mobile_url: isAbroad(country) ? pageUrl('ZgIframeLoaderPage') : pageUrl('PgSimpleStepsPage'),
    ...(isAbroad(country) ? { iframe_url: FUNDING_FORM } : {}),
  };
}

const QUESTIONS: Record<string, unknown> = {
  Payment_Guarantee_faq: guaranteeQuestions,
  Trade_Finance_faq: repaymentQuestions,
  Payments_faqs: paymentQuestions,
};

/** The document "paymentGuaranteePrograms"; undefined for an unknown type. */
export function creditDocument(type: string, country: string): unknown {
  if (type === 'Zoltra_Global_One') return creditProgram(country);
  if (type === 'Zoltra_credit_charges') return charges(country);
  return programs[type] ?? QUESTIONS[type];
}

const WAITING_TEXT = 'Two working days at most. You don’t have to do anything.';
const STATUS_TEXTS: Record<string, [title: string, text: string]> = {
  PENDING: ['We are looking at it', WAITING_TEXT],
  IN_PROGRESS: ['We are looking at it', WAITING_TEXT],
  APPROVED: ['Done', 'Everything is in order.'],
  COMPLETED: ['Done', 'Everything is in order.'],
  REJECTED: ['Something is missing', 'Look at the remarks beside the documents and send them again.'],
};
/** The texts about the two documents that a borrower signs, by status. */
const SIGNING_TEXTS: Record<string, string> = {
  PENDING: 'You can sign once the lender has approved. We tell you.',
  APPROVED: 'Both are signed in a few minutes, each with a code.',
  VERIFICATION_COMPLETE: 'Both are signed in a few minutes, each with a code.',
};
const SUBJECTS: Record<string, string> = {
  KYC_Verification: 'Identity check',
  KYB_Document_Collection: 'Business documents',
  Esign_Enach: 'Agreement and repayment',
};

/** The document "payment_guarantee_documents": the status of one part of the application. */
export function statusDocument(type: string, status: string): unknown {
  const state = status.toUpperCase();
  const [title, text] = STATUS_TEXTS[state] ?? ['Not begun', 'Start it when you have your documents at hand.'];
  return {
    value: {
      title: SUBJECTS[type] ?? type,
      status: title,
      text: type === 'Esign_Enach' ? (SIGNING_TEXTS[state] ?? '') : text,
      kyc_verfication_steps: [
        { title: 'Documents received', text: 'All of them can be read.' },
        { title: 'We compare them with official records', text: 'A person looks at what a computer can’t decide.' },
        { title: 'You hear from us', text: 'In the app and by e-mail.' },
      ],
    },
  };
}

export const guaranteePopup = {
  value: {
    tittle: 'Payment guarantee',
    popup:
      '<p>We have checked that this business can pay: by its accounts and its bank, or because a lender stands behind it.</p><p>A lender pays you only for an order that has the payment guarantee. Ask for it when you agree on one.</p>',
  },
};
