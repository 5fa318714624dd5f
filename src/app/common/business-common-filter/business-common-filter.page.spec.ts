import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { OrganizationService } from '@app/vemo/organization/organization.service';
import { BusinessCommonFilterPage } from './business-common-filter.page';

const INDIA = { _id: 'in', country_name: 'India', country_code: 'IN' };
const SPICES = { _id: 'sp', category_name: 'Spices' };

describe('business filter', () => {
  const overlays = { close: vi.fn() };

  function open(inputs: Record<string, unknown>): BusinessCommonFilterPage {
    const never = () => NEVER;
    TestBed.configureTestingModule({
      providers: [
        { provide: Overlays, useValue: overlays },
        { provide: AwsEventService, useValue: { triggerTraderEvent: vi.fn() } },
        { provide: UtilService, useValue: {} },
        { provide: WebService, useValue: { getCountry: never, getTraderType: never } },
        {
          provide: OrganizationService,
          useValue: { getParentCategoryList: never, getAllChildCategory: never, getCategoryByParent: never },
        },
      ],
    });
    const { componentRef } = TestBed.createComponent(BusinessCommonFilterPage);
    for (const [name, value] of Object.entries(inputs)) componentRef.setInput(name, value);
    return componentRef.instance;
  }

  it('does not modify the lists that the caller passed', () => {
    const inputs = { prev_selected_country: [INDIA], prev_selected_category: [SPICES] };
    const filter = open(inputs);
    filter.choose(INDIA);
    filter.selectedCategory(SPICES);
    filter.clearAll();
    expect(inputs).toEqual({ prev_selected_country: [INDIA], prev_selected_category: [SPICES] });
    filter.applySelection();
    const none = { country: [], category: [], sub_category: [], business_type: [], requirement_type: [] };
    expect(overlays.close).toHaveBeenCalledWith(none);
  });
});
