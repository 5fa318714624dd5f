import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { storage } from '@app/core/storage';
import type { Organization } from '@app/records/people';
import { LoanInfoCardComponent } from './loan-info-card.component';
it('shows the orders that wait for a loan, each with a link to its chat, or nothing if there are none', () => {
  const navigateForward = vi.fn();
  storage.setRecord('organization', { _id: 'o1' } as Organization);
  TestBed.configureTestingModule({
    imports: [LoanInfoCardComponent],
    providers: [provideHttpClient(), provideHttpClientTesting(), { provide: NavController, useValue: { navigateForward } }],
  });
  const shown = (answer: object) => {
    const card = TestBed.createComponent(LoanInfoCardComponent);
    card.detectChanges();
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('/order/seller-loans'))
      .flush(answer);
    card.detectChanges();
    return card.nativeElement as HTMLElement;
  };
  expect(shown({}).textContent.trim()).toBe('');
  const card = shown({ loans: [{ id: 1, buyerName: 'Palar', roomId: '!a' }, { id: 2, roomId: '!b', loanStatus: 'NEW' }, { id: 3 }] });
  const chats = card.querySelectorAll('button');
  expect([...chats].map(({ disabled }) => disabled)).toEqual([false, false, true]);
  chats[1].click();
  const queryParams = { roomId: '!b', type: 'loan', isLoanOrderApproval: 'true' };
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/zg-trades', { queryParams });
});
