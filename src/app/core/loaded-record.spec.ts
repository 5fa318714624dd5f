import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { LoadedRecord } from './loaded-record';
import { Failure } from './server-message';

interface Booking {
  id: string;
  status?: string;
}
/** All requests, the newest last. */
const requests: Subject<Booking | null>[] = [];
const load = () => {
  const answer = new Subject<Booking | null>();
  requests.push(answer);
  return answer;
};
const resumed = new Subject<void>();

@Component({
  imports: [AwaitedComponent],
  template: `
    @if (booking.value(); as it) {
      <p>{{ it.id }} {{ it.status }}</p>
    } @else {
      <app-awaited notFoundText="No such booking" [record]="booking" />
    }
  `,
})
class PageComponent {
  readonly order = signal({ id: '1', total: 0 });
  readonly booking = new LoadedRecord<Booking>(load, { params: () => this.order().id });
}
@Component({ template: '' })
class FormComponent {
  readonly booking = new LoadedRecord<Booking>(load, { once: true });
}

describe('a record that a page shows', () => {
  let page: ComponentFixture<PageComponent>;
  beforeEach(() => {
    requests.length = 0;
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { resumed } }] });
    page = TestBed.createComponent(PageComponent);
    page.detectChanges();
  });
  const shownText = () => {
    page.detectChanges();
    const element = page.nativeElement as HTMLElement;
    return element.querySelector('p:not(.late)')?.textContent?.trim() ?? (element.querySelector('app-skeleton') ? 'skeleton' : '');
  };
  const tryAgain = () => (page.nativeElement as HTMLElement).querySelector<HTMLElement>('app-error .btn')?.click();

  it('loads once and shows', () => {
    expect([shownText(), requests.length]).toEqual(['skeleton', 1]);
    requests[0].next({ id: 'A' });
    expect([shownText(), requests.length]).toEqual(['A', 1]);
  });

  it('stays visible during a reload, which is retried after a failure', () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    requests[0].next({ id: 'A' });
    resumed.next();
    expect(shownText()).toBe('A');
    requests[1].error(new Failure(0));
    expect(shownText()).toBe('A');
    vi.runAllTimers();
    requests[2].next({ id: 'A', status: 'paid' });
    expect(shownText()).toBe('A paid');
  });

  it('reloads when the user comes back to a pending request, and only the newest response counts', () => {
    resumed.next();
    requests[1].next({ id: 'new' });
    requests[0].next({ id: 'old' });
    expect(shownText()).toBe('new');
  });

  it('keeps the change of an action when an earlier request responds after it', async () => {
    const { booking } = page.componentInstance;
    requests[0].next({ id: 'A', status: 'open' });
    const renewed = booking.reloadAndWait().then(() => 'renewed');
    booking.value.update(it => it && { ...it, status: 'paid' });
    requests[1].next({ id: 'A', status: 'open' });
    expect(shownText()).toBe('A paid');
    expect(await Promise.race([renewed, Promise.resolve('busy')])).toBe('busy');
    requests[2].next({ id: 'A', status: 'paid' });
    requests[2].complete();
    expect([await renewed, shownText(), requests.length]).toEqual(['renewed', 'A paid', 3]);
  });

  it('shows a failure until the user tries again, and keeps what is below it', () => {
    const { isSettled } = page.componentInstance.booking;
    expect(isSettled()).toBe(false);
    requests[0].error(new Failure(0));
    resumed.next();
    expect(shownText()).toContain('The connection dropped');
    requests[1].error(new Failure(0));
    shownText();
    expect(isSettled()).toBe(true);
    tryAgain();
    expect([shownText(), isSettled()]).toEqual(['skeleton', true]);
    requests[2].next({ id: 'A' });
    expect(shownText()).toBe('A');
  });

  it('shows as missing after an empty response or a 404', () => {
    requests[0].next(null);
    expect(shownText()).toContain('No such booking');
    page.componentInstance.booking.reload();
    requests[1].next({ id: 'A' });
    resumed.next();
    requests[2].error(new Failure(404));
    expect(shownText()).toContain('No such booking');
  });

  it('is cleared at once when another record loads', () => {
    requests[0].next({ id: 'A' });
    // The same order, loaded again.
    page.componentInstance.order.set({ id: '1', total: 5 });
    expect([shownText(), requests.length]).toEqual(['A', 1]);
    page.componentInstance.order.set({ id: '2', total: 5 });
    expect([shownText(), requests.length]).toEqual(['skeleton', 2]);
  });

  it('doesn’t reload once it has filled a form', () => {
    requests.length = 0;
    TestBed.createComponent(FormComponent).detectChanges();
    resumed.next();
    requests.at(-1)!.next({ id: 'A' });
    const { length } = requests;
    resumed.next();
    // Only the page from `beforeEach` reloads, not the form.
    expect(requests.length).toBe(length + 1);
  });
});
