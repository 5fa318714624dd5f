import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import type { SalesLine } from '@app/records/market';
import { AcceptAnswerComponent } from './accept-answer.component';

const kilo = { _id: 'kg', unit_code: 'KG' };

it.each<[Partial<SalesLine>, string]>([
  [{ rate: 1.7 }, 'Accept USD\u00a081,600.00'],
  // Its currency and unit alone would read like a price.
  [{ rate: undefined }, 'Accept'],
])('names on its button what is accepted, as far as the offer says it: %o', (more, button) => {
  const items = [{ quantity: 48000, unit_id: kilo, rate_unit_id: kilo, ...more }];
  const answer = { _id: '1', items, currency: { _id: 'usd', currency_code: 'USD' } };
  TestBed.configureTestingModule({
    providers: [{ provide: IonModalToken, useValue: { componentProps: { dialogData: { answer, title: 'Accept?' } } } }],
  });
  const fixture = TestBed.createComponent(AcceptAnswerComponent);
  fixture.detectChanges();
  const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  expect([...buttons].at(-1)?.textContent).toBe(button);
});
