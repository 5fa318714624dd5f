import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of } from 'rxjs';
import { WebService } from '@app/services/web.service';
import { OmsOrderCreateProductInfoDialogComponent } from './oms-order-create-product-info-dialog.component';

const units = ['MT', 'KG', 'BAG'].map(unit_code => ({ _id: unit_code, unit_code, unit_description: unit_code }));

it('converts the suggested price to the chosen unit, but keeps a price that the user has typed', () => {
  const data = { _id: '1', item_name: 'Turmeric', item_sales_info: { selling_price: 1700, unit: { unit_code: 'MT' } } };
  TestBed.configureTestingModule({
    providers: [
      { provide: WebService, useValue: { getUnit: () => of({ data: units }) } },
      { provide: IonModalToken, useValue: { dialogData: { data, currencyConvertList: { currency_code: 'USD' } } } },
    ],
  });
  const dialog = TestBed.runInInjectionContext(() => new OmsOrderCreateProductInfoDialogComponent());
  TestBed.tick();
  const rateFor = (unit: string) => {
    dialog.unitId.setValue(unit);
    return dialog.rate();
  };
  expect(['KG', 'BAG', 'MT'].map(rateFor)).toEqual([1.7, null, 1700]);
  dialog.rate.set(2);
  expect(rateFor('KG')).toBe(2);
});
