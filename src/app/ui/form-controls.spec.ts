import { Component, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { of, throwError } from 'rxjs';
import { WholeList } from '@app/core/whole-list';
import { UtilService } from '@app/services/util.service';
import { AmountFieldComponent } from './amount-field.component';
import { DateFieldComponent } from './date-field.component';
import { FieldComponent } from './field.component';
import { SelectComponent } from './select.component';
import { SliderComponent } from './slider.component';
import { SuggestComponent } from './suggest.component';
import { FORM_DIRECTIVES } from './forms';

const presentToast = vi.fn();

function open<T>(page: Type<T>): ComponentFixture<T> {
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { presentToast } }] });
  const fixture = TestBed.createComponent(page);
  fixture.detectChanges();
  return fixture;
}
function enter(fixture: ComponentFixture<unknown>, value: string, event: 'input' | 'change' = 'input'): HTMLInputElement {
  const input = (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('input, select')!;
  input.value = value;
  input.dispatchEvent(new Event(event));
  fixture.detectChanges();
  return input;
}

@Component({
  imports: [AmountFieldComponent, FieldComponent, FORM_DIRECTIVES],
  template: `<app-field label="Price"><app-amount-field [formControl]="price" [currency]="currency" unit="MT" /></app-field>`,
})
class AmountPage {
  currency = 'USD';
  price = new FormControl<number | null>(1720);
}

function textAfterBlur(input: HTMLInputElement, fixture: ComponentFixture<unknown>): string {
  input.dispatchEvent(new Event('blur'));
  fixture.detectChanges();
  return input.value;
}

it.each([
  ['1,720.50', '1,720.50', 1720.5],
  ['1234,50', '1,234.50', 1234.5],
  ['१२.५ kg', '12.5', 12.5],
  ['.5', '0.5', 0.5],
  ['.', '', null],
  ['', '', null],
])('formats an amount typed as "%s" on blur', (typed, shown, value) => {
  const fixture = open(AmountPage);
  const input = enter(fixture, typed);
  expect(fixture.componentInstance.price.value).toBe(value);
  expect(textAfterBlur(input, fixture)).toBe(shown);
});

it('selects a preset number on focus, but not one that the user typed', () => {
  const fixture = open(AmountPage);
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const isSelected = () => {
    input.setSelectionRange(0, 0);
    input.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
    input.click();
    return input.selectionEnd === input.value.length;
  };
  expect(isSelected()).toBe(true);
  input.value = '500';
  input.dispatchEvent(new InputEvent('input', { bubbles: true }));
  expect(isSelected()).toBe(false);
  fixture.componentInstance.price.setValue(8400);
  fixture.detectChanges();
  expect(isSelected()).toBe(true);
});

/** Types at the caret, key by key. "<" is backspace, "{" moves the caret one to the left, "*" selects all. */
function press(input: HTMLInputElement, fixture: ComponentFixture<unknown>, keys: string): void {
  for (const key of keys) {
    const [from, to] = [input.selectionStart!, input.selectionEnd!];
    if (key === '*') input.select();
    else if (key === '{') input.setSelectionRange(to - 1, to - 1);
    else {
      input.setRangeText(key === '<' ? '' : key, key === '<' && from === to ? to - 1 : from, to, 'end');
      const event = key === '<' ? { inputType: 'deleteContentBackward' } : { inputType: 'insertText', data: key };
      input.dispatchEvent(new InputEvent('input', event));
      fixture.detectChanges();
    }
  }
}

// Columns: phone language, value before, keys, resulting number, note while typing, text after blur.
it.each<[string, number | null, string, number | null, string, string]>([
  // The app's own format, on phones with another one
  ['de-DE', null, '6,450.00', 6450, '', '6,450.00'],
  ['vi-VN', null, '12,500.50', 12500.5, '', '12,500.50'],
  ['de-DE', null, '1,234,567', 1234567, '', '1,234,567'],
  // The phone's own format
  ['de-DE', null, '1.234,5', 1234.5, '', '1,234.5'],
  ['de-DE', null, '1234,567', 1234.567, '', '1,234.567'],
  ['de-DE', null, '6,450', 6.45, '= 6.45', '6.450'],
  ['de-DE', null, '12,375', 12.375, '= 12.3750', '12.375'],
  ['vi-VN', null, '12.375', 12375, '= 12,375.00', '12,375'],
  ['en-IN', null, '12,50,000.5', 1250000.5, '', '1,250,000.5'],
  ['hi-IN', null, '१२.५', 12.5, '', '12.5'],
  ['ar-EG', null, '١٢٫٥', 12.5, '', '12.5'],
  ['ms-MY', null, '12.375', 12.375, '= 12.3750', '12.375'],
  // A keypad whose only decimal sign isn't that of the phone's language
  ['en-GB', null, '1234,5', 1234.5, '', '1,234.5'],
  ['en-GB', null, '12,5', 12.5, '= 12.50', '12.5'],
  // Replacing, extending and editing text that the app wrote
  ['vi-VN', 7240.5, '<<<<<.150', 7150, '= 7,150.00', '7,150'],
  ['de-DE', 1720.5, '*6,450.00', 6450, '', '6,450.00'],
  ['de-DE', 1720.5, '*12,5', 12.5, '', '12.5'],
  ['de-DE', 12.37, '5', 12.375, '= 12.3750', '12.375'],
  ['de-DE', 1720.25, '{{{<', 172.25, '', '172.25'],
  ['de-DE', 1720, ',5', 1720.5, '', '1,720.5'],
  ['de-DE', 1234567, '{{{{<', 123567, '', '123,567'],
  ['en-IN', 1720, '{<8', 1780, '', '1,780'],
  ['en-IN', 1720, '{{{<', 1720, '', '1,720'],
  // Deleting a digit from a number that was typed with group separators
  ['en-IN', null, '1,234,567{{{{<<', 12567, '= 12,567.00', '12,567'],
  ['en-IN', null, '12,345<', 12.34, '= 12.34', '12.34'],
  ['en-IN', 12, '*<', null, '', ''],
])('on a phone in %s with the value %s, the keys "%s" result in %s', (language, before, keys, value, said, shown) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(language);
  const fixture = open(AmountPage);
  const { price } = fixture.componentInstance;
  price.setValue(before);
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  input.setSelectionRange(99, 99);
  press(input, fixture, keys);
  const note = (fixture.nativeElement as HTMLElement).querySelector('[aria-live]')!.textContent;
  expect([price.value, note, textAfterBlur(input, fixture)]).toEqual([value, said, shown]);
});

it.each([
  ['en-GB', '1.234'],
  ['de-DE', '1,234'],
])('on a phone in %s, "%s" yen is read as a whole number', (language, keys) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(language);
  const fixture = open(AmountPage);
  Object.assign(fixture.componentInstance, { currency: 'JPY' }).price.setValue(null);
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  press(input, fixture, keys);
  expect([fixture.componentInstance.price.value, textAfterBlur(input, fixture)]).toEqual([1234, '1,234']);
});

it('shows both decimals of a preset amount, and keeps them when a digit is replaced', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('de-DE');
  @Component({
    imports: [AmountFieldComponent, FORM_DIRECTIVES],
    template: `<app-amount-field [formControl]="sum" currency="INR" />`,
  })
  class SumPage {
    sum = new FormControl<number | null>(150012.5);
  }
  const fixture = open(SumPage);
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(input.value).toBe('1,50,012.50');
  input.setSelectionRange(99, 99);
  press(input, fixture, '<7');
  expect([fixture.componentInstance.sum.value, textAfterBlur(input, fixture)]).toEqual([150012.57, '1,50,012.57']);
});

@Component({
  imports: [DateFieldComponent, FieldComponent, FORM_DIRECTIVES],
  template: `<app-field label="Day"><app-date-field [formControl]="day" [min]="today" /></app-field>`,
})
class DatePage {
  today = new Date(2027, 0, 15, 18, 30);
  day = new FormControl<string | null>(null);
}

it('accepts today at any time of the day, but no earlier day', () => {
  const fixture = open(DatePage);
  const { day } = fixture.componentInstance;
  enter(fixture, '2027-01-15', 'change');
  expect([day.value, day.valid]).toEqual(['2027-01-15T12:00:00.000Z', true]);
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('15th Jan, 2027');
  day.setValue('2027-01-14T12:00:00.000Z');
  expect(day.errors).toHaveProperty('tooEarly');
});

@Component({
  imports: [FieldComponent, FORM_DIRECTIVES, SelectComponent],
  template: `<app-field label="Incoterm"><app-select [formControl]="chosen" [list]="list" /></app-field>`,
})
class SelectPage {
  isDown = true;
  chosen = new FormControl('i2');
  list = new WholeList(() => (this.isDown ? throwError(() => new Error()) : of(['i1', 'i2'].map(_id => ({ _id, category_name: _id })))));
}

it('reloads a list that failed, and then shows the value of the control', () => {
  const fixture = open(SelectPage);
  const page = fixture.nativeElement as HTMLElement;
  fixture.componentInstance.isDown = false;
  page.querySelector('button')!.click();
  fixture.detectChanges();
  expect(page.querySelector('select')!.value).toBe('i2');
  enter(fixture, 'i1', 'change');
  expect(fixture.componentInstance.chosen.value).toBe('i1');
});

@Component({
  imports: [FieldComponent, FORM_DIRECTIVES, SuggestComponent],
  template: `<app-field label="Goods"><app-suggest [formControl]="goods" [loadSuggestions]="look" [name]="name" /></app-field>`,
})
class SuggestPage {
  goods = new FormControl<unknown>('');
  look = vi.fn((text: string) => of([{ _id: 'p1', title: text + ' finger' }]));
  name = ({ title }: { title: string }) => title;
}

it('requests suggestions once after typing, and has the chosen one as its value until the text changes', () => {
  vi.useFakeTimers();
  const fixture = open(SuggestPage);
  const { goods, look } = fixture.componentInstance;
  enter(fixture, 'tur');
  const input = enter(fixture, 'turmeric');
  vi.advanceTimersByTime(300);
  fixture.detectChanges();
  expect(look.mock.calls).toEqual([['turmeric']]);
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=option]')!.click();
  fixture.detectChanges();
  expect([goods.value, input.value]).toEqual([{ _id: 'p1', title: 'turmeric finger' }, 'turmeric finger']);
  enter(fixture, 'turmeric fingers');
  expect(goods.value).toBe('turmeric fingers');
});

@Component({
  imports: [SliderComponent],
  template: `<app-slider label="Amount" [value]="amount" [min]="10000" [max]="2019299.25" (moved)="amount = $event" />`,
})
class SliderPage {
  amount = 1615439;
}

it('an arrow key moves a slider to the next round number', () => {
  const fixture = open(SliderPage);
  // The browser itself only adds or subtracts 1.
  const press = (from: number, by: 1 | -1) => {
    enter(fixture, String(Math.trunc(from) + by));
    return fixture.componentInstance.amount;
  };
  expect(press(1615439, 1)).toBe(1630000);
  expect(press(1630000, -1)).toBe(1620000);
  expect(press(1620000, 1)).toBe(1630000);
});
