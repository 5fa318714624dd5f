import { FormControl } from '@angular/forms';
import { PortsByMode } from './ports-by-mode';

it('ports go with their mode of shipment, and are there again with it', () => {
  const [one, many] = [new FormControl<unknown>('Mundra'), new FormControl<unknown>(['Jebel Ali'])];
  const ports = new PortsByMode([one, many]);
  const after = (before: string | undefined, now: string) => [ports.change(before, now), one.value, many.value];
  expect(after('Sea', 'Road')).toEqual([false, 'Mundra', ['Jebel Ali']]);
  expect(after('Road', 'Air')).toEqual([true, null, []]);
  expect(after('Air', 'Sea')).toEqual([false, 'Mundra', ['Jebel Ali']]);

  // Others were chosen meanwhile, for one of the places.
  ports.change('Sea', 'Air');
  one.setValue('BOM');
  expect(after('Air', 'Sea')).toEqual([true, null, []]);
  expect(after('Sea', 'Air')).toEqual([false, 'BOM', []]);

  // A form that begins anew knows nothing of them.
  ports.change('Air', 'Sea');
  ports.forget();
  expect(after('Sea', 'Air')).toEqual([false, null, []]);
});
