import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { Loaded } from './loaded';
import { Failure } from './server-message';

interface Booking {
  id: string;
  status?: string;
}
/** Every question, the newest last. */
const asked: Subject<Booking | null>[] = [];
const ask = () => {
  const answer = new Subject<Booking | null>();
  asked.push(answer);
  return answer;
};
const resumed = new Subject<void>();

@Component({
  imports: [AwaitedComponent],
  template: `
    @if (booking.value(); as it) {
      <p>{{ it.id }} {{ it.status }}</p>
    } @else {
      <app-awaited gone="No such booking" [of]="booking" />
    }
  `,
})
class PageComponent {
  readonly order = signal({ id: '1', total: 0 });
  readonly booking = new Loaded<Booking>(ask, { params: () => this.order().id });
}
@Component({ template: '' })
class FormComponent {
  readonly booking = new Loaded<Booking>(ask, { once: true });
}

describe('a record that a page shows', () => {
  let page: ComponentFixture<PageComponent>;
  beforeEach(() => {
    asked.length = 0;
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { resumed } }] });
    page = TestBed.createComponent(PageComponent);
    page.detectChanges();
  });
  const says = () => {
    page.detectChanges();
    const element = page.nativeElement as HTMLElement;
    return element.querySelector('p:not(.late)')?.textContent?.trim() ?? (element.querySelector('app-skeleton') ? 'skeleton' : '');
  };
  const tryAgain = () => (page.nativeElement as HTMLElement).querySelector<HTMLElement>('app-error .btn')?.click();

  it('is asked for once, and shows', () => {
    expect([says(), asked.length]).toEqual(['skeleton', 1]);
    asked[0].next({ id: 'A' });
    expect([says(), asked.length]).toEqual(['A', 1]);
  });

  it('stays while it is read again, which is tried once more when it fails', () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    asked[0].next({ id: 'A' });
    resumed.next();
    expect(says()).toBe('A');
    asked[1].error(new Failure(0));
    expect(says()).toBe('A');
    vi.runAllTimers();
    asked[2].next({ id: 'A', status: 'paid' });
    expect(says()).toBe('A paid');
  });

  it('is asked for again by whoever comes back to a question that hangs, and only the newest answer counts', () => {
    resumed.next();
    asked[1].next({ id: 'new' });
    asked[0].next({ id: 'old' });
    expect(says()).toBe('new');
  });

  it('keeps what a deed has made of it, whatever an earlier question answers', async () => {
    const { booking } = page.componentInstance;
    asked[0].next({ id: 'A', status: 'open' });
    const renewed = booking.renewed().then(() => 'renewed');
    booking.value.update(it => it && { ...it, status: 'paid' });
    asked[1].next({ id: 'A', status: 'open' });
    expect(says()).toBe('A paid');
    expect(await Promise.race([renewed, Promise.resolve('busy')])).toBe('busy');
    asked[2].next({ id: 'A', status: 'paid' });
    asked[2].complete();
    expect([await renewed, says(), asked.length]).toEqual(['renewed', 'A paid', 3]);
  });

  it('can be tried again after a failure, which stands there until then, while what stands below it stays', () => {
    const { isSettled } = page.componentInstance.booking;
    expect(isSettled()).toBe(false);
    asked[0].error(new Failure(0));
    resumed.next();
    expect(says()).toContain('The connection dropped');
    asked[1].error(new Failure(0));
    says();
    expect(isSettled()).toBe(true);
    tryAgain();
    expect([says(), isSettled()]).toEqual(['skeleton', true]);
    asked[2].next({ id: 'A' });
    expect(says()).toBe('A');
  });

  it('is gone when there is nothing in its answer, or no such record any more', () => {
    asked[0].next(null);
    expect(says()).toContain('No such booking');
    page.componentInstance.booking.renew();
    asked[1].next({ id: 'A' });
    resumed.next();
    asked[2].error(new Failure(404));
    expect(says()).toContain('No such booking');
  });

  it('gives way to another one at once', () => {
    asked[0].next({ id: 'A' });
    // The same one, read again.
    page.componentInstance.order.set({ id: '1', total: 5 });
    expect([says(), asked.length]).toEqual(['A', 1]);
    page.componentInstance.order.set({ id: '2', total: 5 });
    expect([says(), asked.length]).toEqual(['skeleton', 2]);
  });

  it('leaves a form alone once it has filled it', () => {
    asked.length = 0;
    TestBed.createComponent(FormComponent).detectChanges();
    resumed.next();
    asked.at(-1)!.next({ id: 'A' });
    const { length } = asked;
    resumed.next();
    // The page above is read again, and the form isn't.
    expect(asked.length).toBe(length + 1);
  });
});
