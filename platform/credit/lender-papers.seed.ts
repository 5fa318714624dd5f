import { accountOf } from '../people/people';
import { creditLineOf, creditLoanId } from './credit-lines';
import { lenderPapers, loanActions } from './lender-papers';

lenderPapers.seed(() => {
  const line = creditLineOf(accountOf('docs').organizations[0])!;
  return (['USER_IMAGE', 'BANK_STATEMENT'] as const).map((name, i) => ({
    _id: String(4001 + i),
    loan: creditLoanId(line),
    name,
    status: 'PENDING',
    isMandatory: true,
  }));
});

loanActions.seed(() =>
  [...new Set(lenderPapers.all().map(p => p.loan))].map((loan, i) => ({
    _id: String(4101 + i),
    loan,
    action: 'DOC_UPLOAD' as const,
    actionStatus: 'PENDING' as const,
  })),
);
