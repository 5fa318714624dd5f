import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import { sessionProviders } from '../../../test-session';
import { NewBusinessCreatePage } from './new-business-create.page';

it('keeps the address when the user closes a picker without a choice', async () => {
  TestBed.configureTestingModule({
    providers: [
      sessionProviders(),
      provideRouter([]),
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: Overlays, useValue: { modal: () => Promise.resolve(undefined) } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new NewBusinessCreatePage());
  const address = {
    country: { _id: 'de', country_code: 'DE', country_name: 'Germany' },
    state: { _id: 's1', state_name: 'Hamburg' },
    city: { _id: 'c1', city_name: 'Hamburg' },
    zip_code: '20457',
  };
  page.add_new_business_form.patchValue(address);
  for (const pick of [page.countrySingle, page.stateSingle, page.citySingle]) await pick.call(page);
  expect(page.add_new_business_form.value).toMatchObject(address);
});
