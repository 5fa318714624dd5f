import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { PortListPage } from './port-list.page';

const INDIA = { _id: 'in', country_name: 'India', country_code: 'IN' };
const OMAN = { _id: 'om', country_name: 'Oman', country_code: 'OM' };

describe('port picker', () => {
  it.each([
    ['all seaports', {}, { tag: 'SEA', country: [] }],
    ['the airports of two countries', { modeOfShip: 'Air', country: [OMAN, INDIA] }, { tag: 'AIR', country: ['om', 'in'] }],
    ['all seaports while no country is selected', { country: [undefined, ''] }, { tag: 'SEA', country: [] }],
  ])('requests %s', async (_, inputs, filter) => {
    const getPort = vi.fn(() => NEVER);
    const providers = [Overlays, AwsEventService, UtilService].map(provide => ({ provide, useValue: {} }));
    TestBed.configureTestingModule({ providers: [...providers, { provide: OrdersService, useValue: { getPort } }] });
    TestBed.overrideTemplate(PortListPage, '');
    const fixture = TestBed.createComponent(PortListPage);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    expect(getPort).toHaveBeenCalledWith({ search: '', skip: 0, limit: 500, ...filter });
  });
});
