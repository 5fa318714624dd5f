import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import { storeHostedWords } from '@app/core/words';
import { sessionProviders } from '../../../test-session';
import { OrganizationService } from './organization.service';

it.each<[string, (service: OrganizationService) => Observable<unknown>]>([
  ['/child-categories-by-parent?parent_ids=A&parent_ids=B', s => s.getCategoryByParent(['A', 'B'], '')],
  ['/child-categories-by-parent?search=rice&parent_ids=A', s => s.getCategoryByParent(['A'], 'rice')],
  ['/child-categories?is_product=false&search=tea%20%26%20mate', s => s.getAllChildCategory({ search: 'tea & mate' }, false)],
  ['/parent-categories?search=', s => s.getParentCategoryList({ search: '' })],
])('requests categories from %s', (address, ask) => {
  TestBed.configureTestingModule({ providers: [sessionProviders()] });
  ask(TestBed.inject(OrganizationService)).subscribe();
  TestBed.inject(HttpTestingController).expectOne(r => r.url.endsWith(`/sn-category${address}`));
});

it('finds categories by their names in the language of the user', () => {
  TestBed.configureTestingModule({ providers: [sessionProviders()] });
  storage.setText('languageCode', 'hi');
  storeHostedWords([{ word: 'Turmeric', variants: [{ language: 'hi', value: 'हल्दी' }] }]);
  const found: string[][] = [];
  const goods = ['Turmeric', 'Cumin'].map(category_name => ({ _id: category_name, category_name }));
  for (const typed of ['हल्', 'turm', 'zzz']) {
    TestBed.inject(OrganizationService)
      .getCategoryByParent(['A'], typed)
      .subscribe(({ sub_categories }) => found.push(sub_categories.flatMap(({ childs }) => childs.map(c => c._id))));
    TestBed.inject(HttpTestingController)
      .expectOne(r => !r.urlWithParams.includes('search'))
      .flush({ sub_categories: [{ childs: goods }] });
  }
  expect(found).toEqual([['Turmeric'], ['Turmeric'], []]);
});

it('also finds the parents of matching subcategories, unless that request fails', () => {
  TestBed.configureTestingModule({ providers: [sessionProviders()] });
  const http = TestBed.inject(HttpTestingController);
  const [spices, oils] = ['Spices', 'Edible oils'].map(category_name => ({ _id: category_name, category_name }));
  const found: string[][] = [];
  for (const isThere of [true, false]) {
    TestBed.inject(OrganizationService)
      .getParentCategoryList({ search: 'oil' })
      .subscribe(({ parent_categories }) => found.push(parent_categories.map(({ _id }) => _id)));
    http.expectOne(r => r.url.includes('/parent-categories')).flush({ parent_categories: [oils] });
    const below = http.expectOne(r => r.url.includes('/child-categories'));
    const child_categories = [oils, spices, 'c7'].map(parent_category => ({ _id: 'c', category_name: 'Oil of cloves', parent_category }));
    if (isThere) below.flush({ child_categories });
    else below.flush({}, { status: 500, statusText: 'Broken' });
  }
  expect(found).toEqual([['Edible oils', 'Spices'], ['Edible oils']]);
});
