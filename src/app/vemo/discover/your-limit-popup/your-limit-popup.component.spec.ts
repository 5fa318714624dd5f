import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of, throwError } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { bucketDetail } from '@app/auth/bucket-detail';
import { storage } from '@app/core/storage';
import type { LimitedAction } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { member, storeMember } from '../../../../test-session';
import { YourLimitPopupComponent } from './your-limit-popup.component';

describe('the dialog about a used-up allowance', () => {
  const dismiss = vi.fn();
  const util = { upgradeToSilver: vi.fn() };
  const texts = [0, 1, 2, 3, 4].map(n => ({ tittle: `Title ${n}`, main_text: 'Why', sub_text: 'Again in', button_name: 'Go up' }));

  function open(type: LimitedAction, tier: 'Basic' | 'Gold', daysAhead?: number, hosted = of({ value: { silver_popup_details: texts } })) {
    storeMember();
    const { buckets } = bucketDetail();
    const refresh_after = daysAhead === undefined ? undefined : new Date(Date.now() + daysAhead * 864e5).toISOString();
    const addon_details = { [type]: { total_count: 5, remaining_count: 0, refresh_after } };
    storage.setRecord('BucketDetails', { buckets, current_bucket: buckets.find(b => b.bucket_name === tier), addon_details });
    TestBed.configureTestingModule({
      imports: [YourLimitPopupComponent],
      providers: [
        { provide: IonModalToken, useValue: { dialogData: { type }, dismiss } },
        { provide: AuthService, useValue: { getYourLimitPopUpContent: () => hosted } },
        { provide: WebService, useValue: { getProfileDetail: () => of({ data: member.snOrgProfile }) } },
        { provide: UtilService, useValue: util },
      ],
    });
    const fixture = TestBed.createComponent(YourLimitPopupComponent);
    fixture.detectChanges();
    return fixture.nativeElement as HTMLElement;
  }

  it.each<[number | undefined, string | undefined]>([
    [2.3, 'Again in 3 days'],
    [1.5, 'Again in 2 days'],
    [0.4, 'Again in 1 day'],
    [-0.4, 'Again in 1 day'],
    [-3, undefined],
    [undefined, undefined],
  ])('with a renewal in %s days shows: %s', (days, text) => {
    const page = open('create_rfq', 'Basic', days);
    expect(page.querySelector('h2')!.textContent).toBe('Title 1');
    expect(page.querySelector('.renewal')?.textContent).toBe(text);
  });

  it('opens the steps to the next tier', () => {
    open('profile_connect', 'Basic').querySelector<HTMLElement>('.btn')!.click();
    expect(dismiss).toHaveBeenCalled();
    expect(util.upgradeToSilver).toHaveBeenCalledWith('silver', member.snOrgProfile);
  });

  it('shows its own texts and can be closed if the texts of the platform fail to load', () => {
    const page = open('init_chat', 'Gold', 1.5, throwError(() => new Error()) as never);
    expect(page.querySelector('h2')!.textContent).toBe('Limit reached');
    dismiss.mockClear();
    page.querySelector<HTMLElement>('header button')!.click();
    expect(dismiss).toHaveBeenCalledOnce();
  });
});
