import { FormControl, FormGroup, Validators } from '@angular/forms';
import { INDIA, MALAYSIA } from '@app/core/ids';
import type { Organization, User } from '@app/records/people';
import { dataURItoBlob } from './data-url';
import { firstFormError } from './form-error';
import { debounce, getRunning, nFormatter } from './formats';
import { upgradeStep } from './tier-upgrade';

describe('formats', () => {
  it.each([
    [undefined, '0'],
    [999, '999'],
    [1000, '1k'],
    [1250, '1.3k'],
    [999_999, '1000k'],
    [2_000_000, '2M'],
    [3e18, '3E'],
    [-5000, '-5000'],
  ])('shortens %s to %s', (number, text) => expect(nFormatter(number)).toBe(text));

  it.each([
    [((24 + 1) * 60 + 1) * 60 + 1, '25 h 01 m 01 s', '1:01:01:01'],
    [0, '0 h 00 m 00 s', '0:00:00:00'],
    [-1, '00 h 00 m 00 s', '00:00:00:00'],
  ])('counts down %s seconds', (ahead, long, short) => {
    vi.useFakeTimers();
    const date = new Date(Date.now() + ahead * 1000).toISOString();
    expect([getRunning(date, 'D'), getRunning(date, 'T')]).toEqual([long, short]);
  });
  it('has no time left until a missing or unreadable date', () =>
    expect([getRunning(undefined, 'D'), getRunning('soon', 'D')]).toEqual(['00 h 00 m 00 s', '00 h 00 m 00 s']));

  it('runs a debounced function once, with the last value', () => {
    vi.useFakeTimers();
    const search = vi.fn();
    const type = debounce(search, 500);
    ['i', 'in', 'ind'].forEach(text => {
      type(text);
      vi.advanceTimersByTime(499);
    });
    expect(search).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(search.mock.calls).toEqual([['ind']]);
  });
});

describe('the first error of a form', () => {
  const form = (email: string) =>
    new FormGroup({
      name: new FormControl('Asha'),
      email: new FormControl(email, [Validators.required, Validators.pattern(/@/)]),
      business_start_year: new FormControl('', Validators.required),
    });
  const texts = [{ form_control_name: 'email', validator_name: 'required', message: 'Email is required' }];

  it.each([
    ['', 'Email is required'],
    ['asha', 'Kindly check email'],
    ['asha@example.test', 'Kindly check business start_year'],
  ])('with the e-mail "%s" is "%s"', (email, error) => expect(firstFormError(form(email), texts)).toBe(error));
  it('is none in a valid form', () => expect(firstFormError(new FormGroup({ name: new FormControl('') }), texts)).toBeUndefined());
});

describe('the bytes of a data URL', () => {
  it.each([
    ['data:image/png;base64,iVBORw==', 'image/png', [0x89, 0x50, 0x4e, 0x47]],
    ['data:text/plain,a%C3%A9', 'text/plain', [0x61, 0xc3, 0xa9]],
  ])('of %s', async (url, type, bytes) => {
    const blob = dataURItoBlob(url);
    expect(blob.type).toBe(type);
    expect([...new Uint8Array(await blob.arrayBuffer())]).toEqual(bytes);
  });
  it.each(['', 'image.png', 'data:image/png;base64'])('refuses "%s"', url => expect(() => dataURItoBlob(url)).toThrow());
});

describe('the next step to a higher tier', () => {
  const legalType = { _id: 'l1', legal_type_key: 'private-limited' };
  it.each<[string, string, boolean, Partial<User>, string]>([
    ['India', INDIA, true, { user_kyc_status: 'Not Required' }, 'directors'],
    ['India', INDIA, true, { user_kyc_status: 'Approved' }, 'benefits'],
    ['India', INDIA, true, {}, 'benefits'],
    ['India', INDIA, true, { user_kyc_status: null }, 'KYC form'],
    ['India', INDIA, true, { user_kyc_status: 'Rejected' }, 'KYC form'],
    ['India', INDIA, false, { user_kyc_status: 'Approved' }, 'business type'],
    ['Malaysia', MALAYSIA, true, { onfido_kyc_status: 'Approved' }, 'benefits'],
    ['Malaysia', MALAYSIA, true, { onfido_kyc_status: 'Pending' }, 'directors'],
    ['Malaysia', MALAYSIA, false, { onfido_kyc_status: 'Approved' }, 'business type'],
  ])('in %s (%s), directors %s, %o: %s', (_, country, hasDirectors, user, step) => {
    const organization = { organization_country: { _id: country } } as Organization;
    expect(upgradeStep(organization, user as User, hasDirectors, legalType)).toBe(step);
    expect(upgradeStep(organization, user as User, hasDirectors, undefined)).toBe('business type');
  });
});
