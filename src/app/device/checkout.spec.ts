import { TestBed } from '@angular/core/testing';
import { environment } from '@env';
import { AppLife } from './app-life';
import { Checkout, type CheckoutError, type CheckoutOutcome } from './checkout';

interface Options {
  retry: object;
  handler(paid: object): void;
  modal: { ondismiss(): void };
}
type Tell = (gateway: { options: Options; fail: (failure: { error: CheckoutError }) => void }) => void;

describe('the checkout', () => {
  const receipt = { razorpay_payment_id: 'pay_1' };
  const error = { code: 'DECLINED' };
  const back: { press?: () => void } = {};
  let open: () => Promise<CheckoutOutcome>;

  /** A mock gateway that reports results like the real one, once its script has loaded. */
  function gateway(tell: Tell): void {
    class Razorpay {
      private fail!: (failure: { error: CheckoutError }) => void;
      constructor(readonly options: Options) {}
      on(_event: string, fail: (failure: { error: CheckoutError }) => void): void {
        this.fail = fail;
      }
      open(): void {
        setTimeout(() => tell({ options: this.options, fail: this.fail }));
      }
      close(): void {
        this.options.modal.ondismiss();
      }
    }
    vi.stubGlobal('Razorpay', Razorpay);
  }

  beforeEach(() => {
    vi.spyOn(document.head, 'append').mockImplementation(script => {
      expect((script as HTMLScriptElement).src).toContain(new URL(environment.razorpay_checkout_script_url).pathname);
      (script as HTMLScriptElement).onload!(new Event('load'));
    });
    const onBack = (_priority: number, press: () => void) => {
      back.press = press;
      return () => (back.press = undefined);
    };
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { onBack } }] });
    open = () => TestBed.inject(Checkout).open({ order_id: 'order_1' });
  });

  it.each<[string, Tell, CheckoutOutcome]>([
    ['was paid and then closed', ({ options }) => (options.handler(receipt), options.modal.ondismiss()), { paid: receipt }],
    ['failed and was closed', ({ options, fail }) => (fail({ error }), options.modal.ondismiss()), { failed: error }],
    ['was closed twice', ({ options }) => (options.modal.ondismiss(), options.modal.ondismiss()), { closed: true }],
    ['was left with the phone’s back button', () => back.press?.(), { closed: true }],
  ])('that %s has one outcome', async (_, tell, outcome) => {
    gateway(tell);
    expect(await open()).toEqual(outcome);
    expect(back.press).toBeUndefined();
  });

  it('offers no second try after a failure, because the app would not learn its result', async () => {
    let retry: object | undefined;
    gateway(({ options, fail }) => ((retry = options.retry), fail({ error })));
    await open();
    expect(retry).toEqual({ enabled: false });
  });
});
