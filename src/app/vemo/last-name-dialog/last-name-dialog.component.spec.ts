import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of, throwError } from 'rxjs';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { storeMember } from '../../../test-session';
import { LastNameDialogComponent } from './last-name-dialog.component';

it('saves names of at least two letters, reports that once, and closes only then or on a tap on the cross', async () => {
  storeMember();
  const modal = { dismiss: vi.fn() };
  const events = { triggerTraderEvent: vi.fn() };
  const util = { presentToast: vi.fn() };
  const web = { updateUserDetails: vi.fn() };
  TestBed.configureTestingModule({
    imports: [LastNameDialogComponent],
    providers: [
      { provide: IonModalToken, useValue: modal },
      { provide: AwsEventService, useValue: events },
      { provide: UtilService, useValue: util },
      { provide: WebService, useValue: web },
    ],
  });
  const fixture = TestBed.createComponent(LastNameDialogComponent);
  const page = fixture.nativeElement as HTMLElement;
  const proceed = (firstName: string, lastName: string) => {
    fixture.componentInstance.name_form.setValue({ firstName, lastName });
    fixture.detectChanges();
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    fixture.detectChanges();
  };

  proceed('A', '  ');
  expect(web.updateUserDetails).not.toHaveBeenCalled();
  expect(page.querySelectorAll('[role=alert]')).toHaveLength(1);

  web.updateUserDetails.mockReturnValue(throwError(() => ({ error: { message: 'Try later' } })));
  proceed('Anand', 'Kamath');
  await vi.waitFor(() => expect(util.presentToast).toHaveBeenCalledWith('Try later'));
  expect(modal.dismiss).not.toHaveBeenCalled();

  const user = { _id: 'u1', last_login_at: '2026-12-23' };
  web.updateUserDetails.mockReturnValue(of({ user }));
  proceed('Anand', 'Kamath');
  await vi.waitFor(() => expect(modal.dismiss).toHaveBeenCalledExactlyOnceWith(true));
  expect(web.updateUserDetails).toHaveBeenLastCalledWith({ first_name: 'Anand', last_name: 'Kamath' }, 'u1');
  expect(storage.record('user_cred')).toEqual(user);
  expect(events.triggerTraderEvent).toHaveBeenCalledOnce();

  page.querySelector<HTMLButtonElement>('button[aria-label]')!.click();
  expect(modal.dismiss).toHaveBeenLastCalledWith(false);
});
