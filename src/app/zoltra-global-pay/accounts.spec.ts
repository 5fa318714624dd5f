import { inGroups } from '@app/ui/copy-list.component';
import { masked } from './withdrawn/masked';

it('shows the number of an account also where a service sends it as a number, or not at all', () => {
  expect([masked(222333004471), masked('VA22004471'), masked(undefined)]).toEqual(['********4471', 'VA****4471', '']);
  expect([inGroups(222333004471), inGroups(null)]).toEqual(['2223 3300 4471', '']);
});
