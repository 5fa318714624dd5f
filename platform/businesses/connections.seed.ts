import { world } from '../world';
import { GENERATED_COMPANIES, organizationOf } from './companies';
import { type ConnectionRow, connections } from './connections';

const KAVERI = 'Kaveri Agro Exports';
const CONNECTED: [string, string][] = [
  [KAVERI, 'Qasr Al Barakah Foodstuff Trading LLC'],
  [KAVERI, 'Selat Maju Trading Sdn Bhd'],
  [KAVERI, 'Najd Provisions Est.'],
  [KAVERI, 'Deccan Harvest Exports'],
  ['Palar Dry Fruit Imports', 'Malabar Crest Spices'],
  ['Palar Dry Fruit Imports', 'Deccan Harvest Exports'],
  ['Palar Dry Fruit Imports', 'Thirumalai Agro Mills'],
  ['Qasr Al Barakah Foodstuff Trading LLC', 'Malabar Crest Spices'],
  ['Deccan Harvest Exports', 'Qasr Al Barakah Foodstuff Trading LLC'],
  ['Deccan Harvest Exports', 'Najd Provisions Est.'],
];

connections.seed(() => {
  const row = ([from, to]: [string, string], i: number, status: ConnectionRow['status'], days: number) => ({
    from: organizationOf(from)._id,
    to: organizationOf(to)._id,
    status,
    created_at: world.at(-days - i, 'd'),
  });
  return [
    ...CONNECTED.map((pair, i) => row(pair, i, 'Connected', 30)),
    ...GENERATED_COMPANIES.slice(0, 22).map(({ name }, i) => row([KAVERI, name], i, 'Connected', 40)),
    ...['Wayanad Hill Produce', 'Trà Lĩnh Kernel Co., Ltd', 'Morgensiel Handelskontor GmbH'].map((name, i) =>
      row([name, KAVERI], i, 'Pending', 1),
    ),
    ...GENERATED_COMPANIES.slice(-12).map(({ name }, i) => row([KAVERI, name], i, 'Pending', 2)),
  ];
});
