import { TestBed } from '@angular/core/testing';
import { NEVER, type Observable, Subject } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import type { ItemRecord, RequirementCreateBody } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { sessionProviders, storeMember } from '../../../../test-session';
import { RequirementsCreatePage, type RequirementStart } from './requirements-create.page';

const MT = { _id: 'mt', unit_code: 'MT' };
const KG = { _id: 'kg', unit_code: 'KG' };
const SPICES = { _id: 'c1', category_name: 'Spices' };
const CUMIN = { _id: 'c2', category_name: 'Cumin', parent_category: [SPICES] };
const INDIA = { _id: 'in', country_code: 'IN', country_name: 'India' };

describe('posting a requirement', () => {
  const createRequirement = vi.fn();
  const toast = vi.fn();
  const getRequirement = vi.fn((): Observable<unknown> => NEVER);

  function open(data: RequirementStart = { req_type: 'Buy' }): RequirementsCreatePage {
    TestBed.configureTestingModule({
      imports: [RequirementsCreatePage],
      providers: [
        ...sessionProviders(),
        { provide: Overlays, useValue: {} },
        { provide: AwsEventService, useValue: { triggerTraderEvent: vi.fn() } },
        {
          provide: RequirementsService,
          useValue: {
            createRequirement,
            getIncoterm: () => NEVER,
            getRequirement,
            getRequirementItemList: () => NEVER,
          },
        },
        { provide: WebService, useValue: { getOrderType: () => NEVER, getModeOfShipment: () => NEVER } },
        { provide: UtilService, useValue: { presentToast: toast } },
      ],
    });
    const fixture = TestBed.createComponent(RequirementsCreatePage);
    fixture.componentRef.setInput('data', data);
    fixture.detectChanges();
    return fixture.componentInstance;
  }
  const goods = {
    title: 'Cumin',
    category: [SPICES],
    sub_category: [CUMIN],
    quantity: 5,
    unit: MT,
    source_of_supply: [INDIA],
    order_type: 'o1',
  };

  beforeEach(storeMember);

  it.each<[string, RequirementStart | undefined, switches: ('Buy' | 'Sell')[], asks: string[]]>([
    ['Buy', undefined, [], ['mode_of_shipment']],
    ['Sell', { req_type: 'Sell' }, [], ['minimum_order_quantity']],
    ['Sell for an exporter, if no type is given', {}, [], ['minimum_order_quantity']],
    ['Buy, then Sell', undefined, ['Sell'], ['mode_of_shipment']],
    ['Sell, then Buy', { req_type: 'Sell' }, ['Buy'], ['mode_of_shipment']],
  ])('requires the fields for buying or selling: %s', (_, data, switches, asks) => {
    const page = open(data);
    page.requirements_third_form.patchValue({ expected_delivery_date: '2027-01-15T00:00:00Z' });
    for (const requirement_type of switches) {
      page.requirements_first_form.patchValue({ requirement_type });
      page.changeType();
      expect(page.requirements_third_form.value.expected_delivery_date).toBeNull();
    }
    const required = (['minimum_order_quantity', 'mode_of_shipment'] as const).filter(control => !page.isOptional(control));
    expect(required).toEqual(asks);
  });

  it.each([
    [{ category: [], sub_category: [] }, 'Kindly select category'],
    [{ source_of_supply: [] }, 'Kindly select Country of origin'],
    [{ quantity: 0.5 }, 'Kindly fill all mandatory fields'],
    [{ quantity: 1000000 }, 'Quantity is too large '],
    [{ quantity: 12345.5 }, undefined],
    [{ minimum_order_quantity: 1000000 }, 'Minimum Order Quantity is too large '],
    [{ quantity: 999999 }, undefined],
  ])('validates the first step: %o', (change, said) => {
    const page = open();
    page.requirements_first_form.patchValue({ ...goods, ...change });
    page.navigateToSecond();
    expect(toast.mock.calls[0]?.[0]).toBe(said);
    expect(page.currentStep()).toBe(said ? 'first_tab' : 'second_tab');
  });

  it('uses the unit of the quantity for the price until another one is picked', async () => {
    const { requirements_first_form: form } = open();
    form.patchValue({ unit: MT, tgt_price: 5 });
    expect(form.value.rate_unit_id).toEqual(MT);
    form.patchValue({ rate_unit_id: KG });
    form.patchValue({ tgt_price: 50 });
    expect(form.value.rate_unit_id).toEqual(KG);
    form.patchValue({ tgt_price: null });
    expect(form.value.rate_unit_id).toBeNull();
  });

  it.each([
    ['Cumin ', { title: 'Cumin', exists_in_product_line: false, product_id: [] }],
    [
      { _id: 'p1', title: 'Cumin seed' },
      { title: 'Cumin seed', exists_in_product_line: true, product_id: ['p1'] },
    ],
    // A copy of a requirement whose goods were typed as plain text.
    [{ title: 'Cumin' }, { title: 'Cumin', exists_in_product_line: false, product_id: [] }],
  ])('sends %o once', async (title, sent) => {
    const page = open({ disableTitle: true, req_type: 'Buy' });
    page.requirements_first_form.patchValue({ ...goods, title });
    createRequirement.mockReturnValue(NEVER);
    void page.createRequirement();
    await page.rfqThirdForm();
    await vi.waitFor(() => expect(createRequirement).toHaveBeenCalled());
    expect(createRequirement).toHaveBeenCalledOnce();
    expect((createRequirement.mock.calls[0] as [RequirementCreateBody])[0]).toMatchObject({ ...sent, contact_number: {}, tgt_price: null });
  });

  it('saves all fields in the draft when several change at once', () => {
    const { requirements_first_form: typed } = open();
    typed.controls.quantity.markAsDirty();
    typed.patchValue(goods);
    const drafts = localStorage.getItem('drafts')!;
    TestBed.resetTestingModule();
    localStorage.setItem('drafts', drafts);
    expect(open().requirements_first_form.value.title).toBe(goods.title);
  });

  it('takes over the values of the last requirement, but keeps the unit of the product', () => {
    const answer = new Subject();
    getRequirement.mockReturnValueOnce(answer);
    const product = { _id: 'p1', item_name: 'Saffron', item_sales_info: { unit: KG } } as ItemRecord;
    const page = open({ product, req_type: 'Buy' });
    answer.next({ data: [{ requirement_type: 'Buy', unit: MT, order_type: { _id: 'o1' } }] });
    expect(page.requirements_first_form.value).toMatchObject({ unit: KG, order_type: 'o1' });
  });

  it('fills in the category of known goods', () => {
    const page = open();
    page.requirements_first_form.patchValue({ title: { _id: 'p1', title: 'Cumin seed', sub_category: [CUMIN] } });
    expect(page.pickers.categoryName).toBe('Spices · Cumin');
  });
});
