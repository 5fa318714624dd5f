import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { map } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { Latest } from '@app/core/latest';
import { Loaded } from '@app/core/loaded';
import { currencyName } from '@app/core/names';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Currency } from '@app/records/lists';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FlagComponent } from '@app/ui/flag.component';
import { FormsModule } from '@angular/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';

/** More rows than any phone shows at once. */
const SCREENFUL = 16;

/** What an amount of the business's own currency is worth in all others. The ones that matter can be pinned. */
@Component({
  selector: 'app-currency-convert-list',
  imports: [AmountFieldComponent, BaseModule, FieldComponent, FlagComponent, FormsModule, MoneyComponent, SearchFieldComponent],
  templateUrl: './currency-convert-list.page.html',
  styleUrl: './currency-convert-list.page.scss',
})
export class CurrencyConvertListPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly sheets = inject(ActionSheetController);

  readonly menu = routingURL.MenuPage;
  readonly own = storage.record('defaultCurrency')?.currency_code;

  readonly price = signal(1);
  readonly search = signal('');
  readonly name = currencyName;
  readonly forexCurrencyList = signal<Currency[]>([]);
  readonly pinnedCurrencyList = signal<Currency[]>([]);
  readonly CurrencyConvert = () => this.web.getCurrencyConvert().pipe(map(({ data }) => entriesOf(data)));
  /** What one unit of each is worth in the own currency. The list is complete without it. */
  readonly currencyConvertList = new Loaded(this.CurrencyConvert);
  /** No answer yet, or none to the present search. */
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);
  /** The amount that the shown values belong to. */
  readonly converted = signal(1);

  /** How many rows there are yet: all at once would hold up the opening. */
  readonly drawn = signal(SCREENFUL);

  private readonly conversion = new Latest();
  private drawing?: ReturnType<typeof setTimeout>;
  private readonly pinning = new Sending({ say: tapMessage, waiting: new Patience() });

  ngOnInit(): void {
    this.forexConvertList(this.price());
  }
  ngOnDestroy(): void {
    clearTimeout(this.drawing);
  }

  get isAmount(): boolean {
    return this.price() > 0;
  }

  /** A currency begins with its country, those of several countries with an X. */
  flagOf({ currency_code: code }: Currency): string | null {
    return !code || code.startsWith('X') ? null : code.slice(0, 2);
  }
  worth(id: string): number | undefined {
    return this.currencyConvertList.value()?.find(currency => currency._id === id)?.conversion_factor;
  }

  forexConvertList(price: number): void {
    // Only the answer to what was typed last counts.
    this.conversion.stop();
    this.error.set(undefined);
    this.conversion.run = this.web.getForexConvert(price, { search: this.search() }).subscribe({
      next: answer => {
        this.showLoader.set(false);
        this.converted.set(price);
        this.forexCurrencyList.set(entriesOf(answer.counter_currency_list));
        this.pinnedCurrencyList.set(entriesOf(answer.pinned_currency));
        this.drawOn();
      },
      error: (error: unknown) => {
        this.showLoader.set(false);
        this.error.set(error);
      },
    });
  }
  /** With what is typed now; an amount that can't be converted leaves the last one in place. */
  convertAgain(): void {
    this.forexConvertList(this.isAmount ? this.price() : this.converted());
  }

  amount(typed: number | null): void {
    this.price.set(typed ?? 0);
    if (this.isAmount) this.forexConvertList(this.price());
  }
  applyFilter(filterValue: string): void {
    this.search.set(filterValue);
    this.forexCurrencyList.set([]);
    this.pinnedCurrencyList.set([]);
    this.showLoader.set(true);
    this.drawn.set(SCREENFUL);
    this.convertAgain();
  }
  private drawOn(): void {
    clearTimeout(this.drawing);
    if (this.drawn() >= this.forexCurrencyList().length) return;
    this.drawing = setTimeout(() => {
      this.drawn.update(now => now + SCREENFUL);
      this.drawOn();
    }, 20);
  }

  currencyActionSheet(id: string): void {
    void this.openSheet('Pin', id);
  }
  pinnedActionSheet(id: string): void {
    void this.openSheet('Unpin', id);
  }
  private async openSheet(action: 'Pin' | 'Unpin', id: string): Promise<void> {
    const sheet = await this.sheets.create({
      header: this.name([...this.forexCurrencyList(), ...this.pinnedCurrencyList()].find(currency => currency._id === id)),
      buttons: [
        { text: translate(action), icon: 'pin-outline', handler: () => void this.createCurrency(id) },
        { text: translate('cancel'), icon: 'close-outline', cssClass: 'delete', role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  /** Pins a currency, or unpins it when it is pinned. */
  async createCurrency(id: string): Promise<void> {
    if ((await this.pinning.send(this.web.forexCurrencyCreate(id))) === undefined) return;
    this.convertAgain();
    void this.util.presentToast(translate('Currency Pin'));
  }
}
