import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Outside } from '@app/device/outside';
import { FrameComponent } from './frame.component';

const MODULE = 'https://module.test';

function open(reach: () => Promise<void>) {
  TestBed.configureTestingModule({ providers: [{ provide: Outside, useValue: { reach } }] });
  const page = TestBed.createComponent(FrameComponent);
  page.componentRef.setInput('address', `${MODULE}/orders?of=me`);
  page.detectChanges();
  const frame = () => (page.nativeElement as HTMLElement).querySelector('iframe');
  return { page, frame };
}

async function settle(page: ComponentFixture<unknown>): Promise<void> {
  await new Promise(done => setTimeout(done));
  page.detectChanges();
}

it('emits only messages of its own page, and none after it was destroyed', () => {
  const { page, frame } = open(() => new Promise(() => undefined));
  const heard: unknown[] = [];
  page.componentInstance.messageReceived.subscribe(message => heard.push(message));
  const source = frame()!.contentWindow;
  const say = (data: unknown, from: MessageEventInit) => window.dispatchEvent(new MessageEvent('message', { data, ...from }));
  say({ close: 1 }, { source, origin: 'https://elsewhere.test' });
  say({ close: 2 }, { source: window, origin: MODULE });
  say('close', { source, origin: MODULE });
  say(null, { source, origin: MODULE });
  say({ close: 3 }, { source, origin: MODULE });
  page.destroy();
  say({ close: 4 }, { source, origin: MODULE });
  expect(heard).toEqual([{ close: 3 }]);
});

it('shows an error instead of the browser’s own page about a lost connection', async () => {
  const reach = vi.fn<() => Promise<void>>().mockRejectedValueOnce({ status: 0 }).mockResolvedValue(undefined);
  const { page, frame } = open(reach);
  const loaded = vi.fn();
  page.componentInstance.loaded.subscribe(loaded);
  page.componentInstance.onFrameLoad(frame()!);
  await settle(page);
  expect(frame()).toBeNull();
  expect(loaded).not.toHaveBeenCalled();

  (page.nativeElement as HTMLElement).querySelector('button')!.click();
  await settle(page);
  Object.defineProperty(frame()!, 'contentDocument', { value: null });
  page.componentInstance.onFrameLoad(frame()!);
  await settle(page);
  expect(loaded).toHaveBeenCalledOnce();
  expect(page.componentInstance.isLoading()).toBe(false);
});
