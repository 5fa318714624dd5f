import { FormControl } from '@angular/forms';
import { PortsByMode } from './ports-by-mode';

it('clears ports that do not suit the new mode of shipment, and restores them with the old one', () => {
  const [one, many] = [new FormControl<unknown>('Mundra'), new FormControl<unknown>(['Jebel Ali'])];
  const ports = new PortsByMode([one, many]);
  /** Changes the mode of shipment, and returns whether ports were cleared, then both fields. */
  const after = (before: string | undefined, now: string) => [ports.change(before, now), one.value, many.value];
  expect(after('Sea', 'Road')).toEqual([false, 'Mundra', ['Jebel Ali']]);
  expect(after('Road', 'Air')).toEqual([true, null, []]);
  expect(after('Air', 'Sea')).toEqual([false, 'Mundra', ['Jebel Ali']]);

  // Meanwhile the user has chosen another port in one of the fields.
  ports.change('Sea', 'Air');
  one.setValue('BOM');
  expect(after('Air', 'Sea')).toEqual([true, null, []]);
  expect(after('Sea', 'Air')).toEqual([false, 'BOM', []]);

  // A form that was emptied restores no ports.
  ports.change('Air', 'Sea');
  ports.forget();
  expect(after('Sea', 'Air')).toEqual([false, null, []]);
});
