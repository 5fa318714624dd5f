import { Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { EMPTY, type Observable, of, Subject, throwError } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { storeMember } from '../../test-session';
import { CodeDialogComponent } from './code-dialog.component';

const send = vi.fn((): Observable<unknown> => of({}));
const confirm = vi.fn((_: string): Observable<string> => EMPTY);
const find = vi.fn((): Observable<string | undefined> => of(undefined));

@Component({
  imports: [CodeDialogComponent],
  template: `<app-code-dialog
    look="dialog"
    title="Pay"
    yes="Pay"
    [sendCode]="send"
    [confirm]="confirm"
    [findLostResult]="find"
    [sendsFirstCode]="sendsFirst"
    (done)="results.push($event)"
    (closed)="results.push($event ? 'unknown' : 'nothing')"
  />`,
})
class PaymentPage {
  readonly send = send;
  readonly confirm = confirm;
  readonly find = find;
  readonly results: string[] = [];
  sendsFirst = false;
}

let fixture: ComponentFixture<PaymentPage>;
const page = () => fixture.nativeElement as HTMLElement;
const button = (text: string) => [...page().querySelectorAll('button')].find(b => b.textContent.trim().toLowerCase() === text)!;
async function settle(): Promise<void> {
  for (let i = 0; i < 3; i++) await new Promise(done => setTimeout(done));
  fixture.detectChanges();
}
async function type(code: string): Promise<void> {
  const input = page().querySelector('input')!;
  input.value = code;
  input.dispatchEvent(new Event('input'));
  await settle();
}
async function tap(text: string): Promise<void> {
  button(text).click();
  await settle();
}

async function open(sendsFirst = false): Promise<void> {
  fixture = TestBed.createComponent(PaymentPage);
  fixture.componentInstance.sendsFirst = sendsFirst;
  fixture.detectChanges();
  await settle();
}

beforeEach(async () => {
  storeMember();
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { presentToast: vi.fn() } }] });
  await open();
});

it('submits only a complete code, and lets the user correct a wrong one', async () => {
  await tap('pay');
  expect(page().querySelector('[role=alert]')).toBeNull();
  await type('407');
  await tap('pay');
  expect(page().querySelector('[role=alert]')?.textContent).toContain('Enter Valid OTP');
  expect(confirm).not.toHaveBeenCalled();

  const answer = new Subject<string>();
  confirm.mockReturnValue(answer);
  await type('4071');
  await tap('pay');
  expect(confirm).toHaveBeenCalledExactlyOnceWith('4071');
  answer.error({ status: 400, error: { message: 'Wrong code' } });
  await settle();
  expect(page().querySelector('[role=alert]')?.textContent).toContain('Wrong code');

  confirm.mockReturnValue(of('paid'));
  await type('4072');
  expect(fixture.componentInstance.results).toEqual(['paid']);
});

it('finds the result of a payment whose response was lost, and does not pay twice', async () => {
  confirm.mockReturnValue(throwError(() => ({ status: 0 })));
  find.mockReturnValueOnce(throwError(() => ({ status: 0 })));
  await type('4072');
  expect(fixture.componentInstance.results).toEqual([]);

  find.mockReturnValueOnce(of('paid before'));
  await tap('pay');
  expect(confirm).toHaveBeenCalledOnce();
  expect(fixture.componentInstance.results).toEqual(['paid before']);
});

it('tells the page on closing if the result is still unknown', async () => {
  confirm.mockReturnValue(throwError(() => ({ status: 0 })));
  await type('4072');
  await tap('cancel');
  expect(fixture.componentInstance.results).toEqual(['unknown']);
});

it('says that a code was sent only after one was sent', async () => {
  fixture.destroy();
  send.mockReturnValueOnce(throwError(() => ({ status: 400, error: { message: 'This phone gets no messages' } })));
  await open(true);
  expect(page().textContent).toContain('No code has been sent yet.');
  expect(page().querySelector('[role=alert]')?.textContent).toBe('This phone gets no messages');
  await tap('send a new code');
  expect(page().textContent).toContain('We sent a code to the phone');
  expect(page().querySelector('[role=alert]')).toBeNull();
});
