import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { sessionProviders } from '../../../test-session';
import { OrganizationService } from './organization.service';

it.each<[string, (service: OrganizationService) => Observable<unknown>]>([
  ['/child-categories-by-parent?parent_ids=A&parent_ids=B', s => s.getCategoryByParent(['A', 'B'], '')],
  ['/child-categories-by-parent?search=rice&parent_ids=A', s => s.getCategoryByParent(['A'], 'rice')],
  ['/child-categories?is_product=false&search=tea%20%26%20mate', s => s.getAllChildCategory({ search: 'tea & mate' }, false)],
  ['/parent-categories?search=', s => s.getParentCategoryList({ search: '' })],
])('asks for categories by %s', (address, ask) => {
  TestBed.configureTestingModule({ providers: [sessionProviders()] });
  ask(TestBed.inject(OrganizationService)).subscribe();
  TestBed.inject(HttpTestingController).expectOne(r => r.url.endsWith(`/sn-category${address}`));
});
