import { Component, signal, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { CodeFieldComponent } from './code-field.component';
import { FieldComponent } from './field.component';
import { PhoneFieldComponent } from './phone-field.component';
import { PhoneNumbers } from './phone-numbers';
import { FORM_DIRECTIVES } from './forms';

const overlays = { modal: vi.fn() };

async function open<T>(page: Type<T>): Promise<ComponentFixture<T>> {
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: overlays }] });
  const fixture = TestBed.createComponent(page);
  fixture.detectChanges();
  await PhoneNumbers.load();
  await settle(fixture);
  return fixture;
}
async function settle(fixture: ComponentFixture<unknown>): Promise<void> {
  await new Promise(done => setTimeout(done));
  fixture.detectChanges();
}
function type(fixture: ComponentFixture<unknown>, text: string): HTMLInputElement {
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  input.value = text;
  input.dispatchEvent(new Event('input'));
  fixture.detectChanges();
  return input;
}

@Component({
  imports: [FieldComponent, PhoneFieldComponent, FORM_DIRECTIVES],
  template: `<app-field label="Phone"><app-phone-field [formControl]="phone" [country]="country" [locked]="locked" /></app-field>`,
})
class PhonePage {
  phone = new FormControl<unknown>('984 302 2145');
  country = 'IN';
  locked = false;
}

describe('phone field', () => {
  const indian = { number: '9843022145', countryCode: 'IN', dialCode: '+91' };

  it('replaces a number set as text with a whole `PhoneValue`, without marking the control as changed', async () => {
    const { componentInstance: page, nativeElement } = await open(PhonePage);
    expect(page.phone.value).toEqual(indian);
    expect([page.phone.valid, page.phone.dirty]).toEqual([true, false]);
    expect((nativeElement as HTMLElement).querySelector('input')!.value).toBe('98430 22145');
  });

  it('does not reformat the number while the field has the focus', async () => {
    const fixture = TestBed.createComponent(PhonePage);
    fixture.detectChanges();
    const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    input.focus();
    await PhoneNumbers.load();
    await settle(fixture);
    expect(input.value).toBe('984 302 2145');
    input.blur();
    fixture.detectChanges();
    expect(input.value).toBe('98430 22145');
  });

  it.each([
    ['98430-22145', indian],
    ['098430 22145', indian],
    ['९८४३० २२१४५', indian],
    ['+60 12-345 6789', { number: '123456789', countryCode: 'MY', dialCode: '+60' }],
    ['  ', null],
  ])('reads "%s"', async (text, value) => {
    const fixture = await open(PhonePage);
    type(fixture, text);
    expect(fixture.componentInstance.phone.value).toEqual(value);
    expect(fixture.componentInstance.phone.valid).toBe(true);
  });

  it('shows an error with an example on blur if a digit is missing', async () => {
    const fixture = await open(PhonePage);
    const input = type(fixture, '98430 2214');
    expect(fixture.componentInstance.phone.errors).toMatchObject({ validatePhoneNumber: { valid: false } });
    expect(fixture.nativeElement.querySelector('.hint')).toBeNull();
    input.dispatchEvent(new Event('blur'));
    fixture.detectChanges();
    expect(fixture.nativeElement.querySelector('.hint').textContent).toContain('81234\u00a056789');
  });

  it('rejects numbers of other countries if its country is locked', async () => {
    const fixture = await open(PhonePage);
    const { phone } = fixture.componentInstance;
    fixture.componentInstance.locked = true;
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    type(fixture, '+60 12-345 6789');
    expect(phone.valid).toBe(false);
    type(fixture, '98430 22145');
    expect([phone.valid, phone.value]).toEqual([true, indian]);
  });

  it('keeps the number when another country is chosen, and validates it again', async () => {
    const fixture = await open(PhonePage);
    const { phone } = fixture.componentInstance;
    overlays.modal.mockResolvedValueOnce(undefined);
    fixture.nativeElement.querySelector('button').click();
    await settle(fixture);
    expect(phone.value).toEqual(indian);
    overlays.modal.mockResolvedValueOnce({ _id: 'SG', name: 'Singapore', dialCode: '+65' });
    fixture.nativeElement.querySelector('button').click();
    await settle(fixture);
    expect(phone.value).toEqual({ number: '9843022145', countryCode: 'SG', dialCode: '+65' });
    expect(phone.valid).toBe(false);
  });
});

@Component({
  imports: [CodeFieldComponent, FORM_DIRECTIVES],
  template: `<app-code-field [length]="4" [formControl]="code" [wrong]="wrong()" (complete)="sent.push($event)" />`,
})
class CodePage {
  code = new FormControl('');
  wrong = signal('');
  sent: string[] = [];
}

describe('code field', () => {
  it('accepts only digits, and emits a complete code once', async () => {
    const fixture = await open(CodePage);
    const { sent, code } = fixture.componentInstance;
    type(fixture, '4');
    type(fixture, '40x');
    expect([code.value, sent]).toEqual(['40', []]);
    // Keyboards may send the digits of the user's language.
    type(fixture, '४०');
    type(fixture, '٤٠');
    expect(code.value).toBe('40');
    type(fixture, 'Your code: 40 72');
    type(fixture, '40721');
    expect([code.value, sent]).toEqual(['4072', ['4072']]);
  });

  it('selects a wrong code, so that the next digit begins a new one', async () => {
    const fixture = await open(CodePage);
    document.body.append(fixture.nativeElement as HTMLElement);
    const input = type(fixture, '1111');
    fixture.componentInstance.wrong.set('This code is not right');
    fixture.detectChanges();
    await settle(fixture);
    expect(fixture.nativeElement.querySelector('[role=alert]').textContent).toBe('This code is not right');
    expect([document.activeElement === input, input.selectionStart, input.selectionEnd]).toEqual([true, 0, 4]);
    type(fixture, '2');
    expect(fixture.nativeElement.querySelector('[role=alert]')).toBeNull();
  });
});
