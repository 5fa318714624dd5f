import { guide, PARTNER_URL, questions, terms } from './text';

/** The app sends these values with each repayment at the gateway. */
export const GATEWAY_REPAYMENT = { provider: 'RAZORPAY', flow: 'REPAYMENT' };
/** Names this app to the payment gateway. */
export const GATEWAY_APP_ID = 'zoltra-checkout';

/** Entries of the document "zoltraservices" around the wallet, orders and repayments. */
export const paymentTexts: Record<string, unknown> = {
  Payments_onboarding_page: guide(
    'A wallet for your trade',
    'Your business gets an account number of its own. Buyers pay into it, and you pay from it.',
    [
      ['Get paid', 'Share the account number, and remind your buyer from the order.'],
      ['Pay', 'One request or several, with one code.'],
      ['Withdraw', 'To your bank account, whenever you like.'],
    ],
    'The account is held at a partner bank. There is no monthly fee.',
  ),
  KYC_Verification_pending_page: guide(
    'One check before money moves',
    'The bank has to know who owns the account.',
    [
      ['Choose your kind of business', 'It decides which documents are needed.'],
      ['Add the documents', 'Photos from your phone are enough.'],
      ['Wait one working day', 'We write to you when it is done.'],
    ],
    'You can look around first and do this later.',
  ),
  Payment_Guarantee_document_verification_steps: guide('What you need at hand', 'It takes about five minutes.', [
    ['Identity of the owner', 'Aadhaar and PAN, or the passport.'],
    ['Documents of the business', 'Registration or import and export code.'],
    ['A phone that receives codes', 'The number registered with your ID.'],
  ]),
  Payments_add_money_steps: guide('Add money by bank transfer', 'Works with every bank, at any time.', [
    ['Open your bank’s app', 'Choose to add a new payee.'],
    ['Enter the account above', 'Copy the number, the name and the bank code.'],
    ['Send the amount', 'It is here within a few minutes, at most two hours.'],
  ]),
  Payments_upi_waiting_page: guide('Approve the request in your UPI app', 'We have sent it there.', [
    ['Open the app', 'The request is under pending payments.'],
    ['Enter your PIN', 'Only there, never here.'],
    ['Come back', 'This page continues by itself.'],
  ]),
  OMS_Withdrawn: guide('When an order is withdrawn', 'The other side is told at once.', [
    ['Nothing is due any more', 'Its open payment requests are gone.'],
    ['The documents stay', 'You find the order under "Withdrawn".'],
  ]),
  // The most that one repayment of a loan may be, in rupees.
  'tran-max-limit': { limit: 200000 },
  Repayment_terms_and_conditions: terms('Repayment terms', [
    'A repayment first covers interest and fees, then the amount borrowed, and last the overdue penalty.',
    'It counts from the day on which the money arrives at the lender.',
    'You may repay a part or everything at any time. There is no fee for repaying early.',
    'After the due date the lender adds the overdue penalty that your key fact statement names.',
  ]),
  Payment_Guarantee_Loan_popup: guide('How to repay', 'From the wallet or straight from your bank.', [
    ['Open the loan', 'The amount due today is at the top.'],
    ['Choose all or a part', 'The rest stays due on the same day.'],
    ['Confirm with a code', 'We send it to your phone.'],
  ]),
  // What the app passes on to payment partners with its requests.
  Api_static_content: {
    razorpayCallBackURL: { appId: GATEWAY_APP_ID },
    uploadBankStatement: { loanId: 0, processingType: 'STATEMENT', sourceSystem: 'ZOLTRA_GLOBAL' },
    fetchDocumentFromNetBanking: { loanId: 0, processingType: 'NETBANKING_FETCH', sourceSystem: 'ZOLTRA_GLOBAL' },
    getPaymentTransactionList: { transactionRefType: 'LOAN', pageSize: 100, pageNo: 1, transactionType: 'DEBIT' },
    initiateRepaymentLoan: GATEWAY_REPAYMENT,
  },
};

export const paymentQuestions = questions([
  [
    'How long does a payment take?',
    'Between two wallets it is immediate. To a bank account it takes up to two hours, on holidays until the next working day.',
  ],
  ['What does it cost?', 'Payments between businesses on the platform are free, and so are withdrawals.'],
  [
    'What does the payment guarantee cost?',
    'Nothing until the lender has paid your seller, and no interest until your due date. You pay extra only if you are late.',
  ],
  ['I paid the wrong business. What now?', 'Ask for the money back in the chat, and open a dispute if nobody answers within two days.'],
]);

export const paymentAssured = {
  value: guide(
    'Payment assured',
    'This mark tells others that your payments are backed by documents that we have checked.',
    [
      ['Add the documents', 'Each one that is asked for in your country.'],
      ['We check them', 'It takes two working days.'],
      ['The mark appears', 'On your page and beside every requirement that you post.'],
    ],
    'The mark is no guarantee by us. The contract is between you and the other side.',
  ),
};

export const FUNDING_FORM = `${PARTNER_URL}/funding`;
