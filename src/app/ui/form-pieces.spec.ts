import { Component, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { of, throwError } from 'rxjs';
import { WholeList } from '@app/core/whole-list';
import { UtilService } from '@app/services/util.service';
import { AmountFieldComponent } from './amount-field.component';
import { DateFieldComponent } from './date-field.component';
import { FieldComponent } from './field.component';
import { SelectComponent } from './select.component';
import { SuggestComponent } from './suggest.component';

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
  imports: [AmountFieldComponent, FieldComponent, ReactiveFormsModule],
  template: `<app-field label="Price"><app-amount-field [formControl]="price" currency="USD" unit="MT" /></app-field>`,
})
class AmountPage {
  price = new FormControl<number | null>(1720);
}

/** What a field shows after it was left. */
function left(input: HTMLInputElement, fixture: ComponentFixture<unknown>): string {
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
])('an amount typed as "%s" shows what will be sent', (typed, shown, value) => {
  const fixture = open(AmountPage);
  const input = enter(fixture, typed);
  expect(fixture.componentInstance.price.value).toBe(value);
  expect(left(input, fixture)).toBe(shown);
});

/** Types at the caret, key by key; "<" takes back what stands before it. */
function press(input: HTMLInputElement, fixture: ComponentFixture<unknown>, keys: string): void {
  for (const key of keys) {
    const at = input.selectionEnd!;
    input.setRangeText(key === '<' ? '' : key, key === '<' ? at - 1 : at, at, 'end');
    const event = key === '<' ? { inputType: 'deleteContentBackward' } : { inputType: 'insertText', data: key };
    input.dispatchEvent(new InputEvent('input', event));
    fixture.detectChanges();
  }
}

it('writes its own decimal sign for the comma of a keypad that has no other, and reads it again when the field is changed', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('de-DE');
  const fixture = open(AmountPage);
  const { price } = fixture.componentInstance;
  const input = enter(fixture, '');
  press(input, fixture, '1.234,5');
  expect([input.value, price.value, left(input, fixture)]).toEqual(['1234.5', 1234.5, '1,234.5']);
  enter(fixture, '');
  press(input, fixture, '12,37');
  left(input, fixture);
  press(input, fixture, '5');
  expect([input.value, price.value]).toEqual(['12.375', 12.375]);
  enter(fixture, '12.375');
  expect([price.value, left(input, fixture)]).toEqual([12375, '12,375']);
});

it('takes a price that is typed over another one as people write it on this phone', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('vi-VN');
  const fixture = open(AmountPage);
  const { price } = fixture.componentInstance;
  const input = enter(fixture, '7240,5');
  left(input, fixture);
  press(input, fixture, '<<<<<.150');
  expect([price.value, left(input, fixture)]).toEqual([7150, '7,150']);
});

it('changes a grouped amount anywhere', () => {
  const fixture = open(AmountPage);
  const { price } = fixture.componentInstance;
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(input.value).toBe('1,720');
  input.setSelectionRange(3, 3);
  press(input, fixture, '<8');
  expect([input.value, input.selectionEnd, price.value, left(input, fixture)]).toEqual(['1820', 2, 1820, '1,820']);
  input.setSelectionRange(5, 5);
  press(input, fixture, '0,5');
  expect([price.value, left(input, fixture)]).toEqual([18200.5, '18,200.5']);
});

@Component({
  imports: [DateFieldComponent, FieldComponent, ReactiveFormsModule],
  template: `<app-field label="Day"><app-date-field [formControl]="day" [min]="today" /></app-field>`,
})
class DatePage {
  today = new Date(2027, 0, 15, 18, 30);
  day = new FormControl<string | null>(null);
}

it('takes today, however late it is, and no day before it', () => {
  const fixture = open(DatePage);
  const { day } = fixture.componentInstance;
  enter(fixture, '2027-01-15', 'change');
  expect([day.value, day.valid]).toEqual(['2027-01-15T12:00:00.000Z', true]);
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('Jan 15, 2027');
  day.setValue('2027-01-14T12:00:00.000Z');
  expect(day.errors).toHaveProperty('tooEarly');
});

@Component({
  imports: [FieldComponent, ReactiveFormsModule, SelectComponent],
  template: `<app-field label="Incoterm"><app-select [formControl]="chosen" [list]="list" /></app-field>`,
})
class SelectPage {
  isDown = true;
  chosen = new FormControl('i2');
  list = new WholeList(() => (this.isDown ? throwError(() => new Error()) : of(['i1', 'i2'].map(_id => ({ _id, category_name: _id })))));
  constructor() {
    this.list.restart();
  }
}

it('asks again for a list that did not load, and then shows what was chosen before', () => {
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
  imports: [FieldComponent, ReactiveFormsModule, SuggestComponent],
  template: `<app-field label="Goods"><app-suggest [formControl]="goods" [look]="look" [name]="name" /></app-field>`,
})
class SuggestPage {
  goods = new FormControl<unknown>('');
  look = vi.fn((text: string) => of([{ _id: 'p1', title: text + ' finger' }]));
  name = ({ title }: { title: string }) => title;
}

it('asks once for what was typed, and gives the suggestion whole until somebody types on', () => {
  vi.useFakeTimers();
  try {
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
  } finally {
    vi.useRealTimers();
  }
});
