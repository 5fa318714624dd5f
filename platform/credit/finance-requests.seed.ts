import { organizations } from '../businesses/organizations';
import { SAMPLE_PDF } from '../files';
import { currencyOf } from '../lists/currencies';
import { choices } from '../lists/master-lists';
import { accountOf, fullName } from '../people/people';
import { world } from '../world';
import { type FinanceRequestRow, financeRequests } from './finance-requests';

const ASKED: [goods: string, quantity: number, unit: string, amount: number, currency: string, from: string, status: FinanceRequestRow['status'], days: number][] = [
  ['Cashew kernels W320', 16, 'MT', 109600, 'USD', 'ha', 'Requested', 1],
  ['Black pepper 550 g/l', 4, 'MT', 25920, 'USD', 'meena', 'Requested', 3],
  ['Turmeric finger, double polished', 12, 'MT', 20640, 'USD', 'meena', 'Requested', 6],
  ['Jasmine rice 5%', 20, 'MT', 54000, 'MYR', 'ha', 'Requested', 9],
  ['Cashew kernels W240', 8, 'MT', 58400, 'USD', 'ha', 'Approved', 21],
  ['Black pepper 550 g/l', 6, 'MT', 38880, 'USD', 'meena', 'Approved', 34],
  ['Cumin seed 99%', 5, 'MT', 17500, 'USD', 'meena', 'Approved', 48],
  ['Jasmine rice 5%', 40, 'MT', 108000, 'MYR', 'ha', 'Rejected', 55],
  ['Cashew kernels W320', 24, 'MT', 164400, 'USD', 'ha', 'Rejected', 70],
]; // prettier-ignore

financeRequests.seed(() => {
  const buyer = accountOf('nurul');
  const [organization] = buyer.organizations;
  const papers = choices.filter(c => c.list === 'finance-request-international');
  return ASKED.map(([goods, quantity, unit, amount, code, from, status, days]) => {
    const seller = organizations.need(accountOf(from).organizations[0]);
    const currency = currencyOf(code);
    const asked = { action: 'Requested', userName: fullName(buyer), createdAt: world.at(-days, 'd') };
    return {
      organization,
      customerDetails: { customerOrganizationId: organization },
      vendorDetails: { vendorOrganizationId: seller._id, vendorOrganizationName: seller.organization_name },
      productsDetails: [
        {
          isNewProduct: false as const,
          itemSourceId: '',
          itemSourceType: 'Product' as const,
          itemMediaUrl: '',
          itemName: goods,
          quantity,
          unitName: unit,
          unitCode: unit,
          rate: (amount / quantity).toFixed(2),
          amount,
          amountWithTax: amount,
        },
      ],
      documents: papers.map(({ _id, category_name }) => ({
        documentTypeId: _id,
        documentType: category_name,
        mediaUrl: '',
        mediaId: SAMPLE_PDF,
        fileName: `${category_name.toLowerCase().replaceAll(' ', '-')}.pdf`,
        size: 48200,
        visibility: 'Public',
      })),
      systemUserId: buyer.registry_user_id,
      sellerOrganizationId: seller._id,
      organizationId: organization,
      tradeType: 'International',
      currencyCode: code,
      currency: currency._id,
      remarks: '',
      requestedAmount: amount,
      status,
      audit: status === 'Requested' ? [asked] : [asked, { action: status, userName: 'Tarvex', createdAt: world.at(-days + 2, 'd') }],
    };
  });
});
