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

it.each([
  ['1,720.50', '1720.50', 1720.5],
  ['12 kg', '12', 12],
  ['.5', '.5', 0.5],
  ['1.2.3', '1.23', 1.23],
  ['.', '.', null],
  ['', '', null],
])('an amount typed as "%s" shows what will be sent', (typed, shown, value) => {
  const fixture = open(AmountPage);
  expect(enter(fixture, typed).value).toBe(shown);
  expect(fixture.componentInstance.price.value).toBe(value);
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
  expect([day.value, day.valid]).toEqual([new Date(2027, 0, 15).toISOString(), true]);
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('Jan 15, 2027');
  day.setValue(new Date(2027, 0, 14, 23).toISOString());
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
