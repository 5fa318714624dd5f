import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { expect, it } from 'vitest';
import { storage } from '@app/core/storage';
import type { Currency } from '@app/records/lists';
import { Rates } from './rates.service';
import { WebService } from './web.service';

it.each([
  ['gives the rates of the own currency', 1, 2],
  // Else EUR 10,000 would read as "about INR 11,500".
  ['gives none that are meant for another one', 0.012, 0],
])('%s', async (_, ownFactor, count) => {
  storage.setRecord('defaultCurrency', { currency_code: 'INR' } as Currency);
  const data = [
    { currency_code: 'INR', conversion_factor: ownFactor },
    { currency_code: 'EUR', conversion_factor: 1.15 },
  ];
  TestBed.configureTestingModule({ providers: [{ provide: WebService, useValue: { getCurrencyConvert: () => of({ data }) } }] });
  expect(await firstValueFrom(TestBed.inject(Rates).today)).toHaveLength(count);
});
