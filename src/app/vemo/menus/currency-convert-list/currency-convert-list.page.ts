import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { map } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { LatestRequest } from '@app/core/latest-request';
import { LoadedRecord } from '@app/core/loaded-record';
import { currencyName } from '@app/core/names';
import { PendingRequest } from '@app/core/pending-request';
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

/** Converts an amount in the business's own currency to all others. The user can pin currencies. */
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
  readonly ownCurrency = storage.record('defaultCurrency')?.currency_code;

  readonly price = signal(1);
  readonly search = signal('');
  readonly name = currencyName;
  readonly forexCurrencyList = signal<Currency[]>([]);
  readonly pinnedCurrencyList = signal<Currency[]>([]);
  readonly CurrencyConvert = () => this.web.getCurrencyConvert().pipe(map(({ data }) => entriesOf(data)));
  /** The value of one unit of each currency in the business's own. Optional: the list works without it. */
  readonly currencyConvertList = new LoadedRecord(this.CurrencyConvert);
  /** Whether the response to the current search is still missing. */
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);
  /** The amount from which the shown values were converted. */
  readonly convertedFrom = signal(1);

  /** How many rows are rendered so far. Rendering all at once would delay the opening of the page. */
  readonly renderedRows = signal(SCREENFUL);

  private readonly conversion = new LatestRequest();
  private renderTimer?: ReturnType<typeof setTimeout>;
  private readonly pinning = new Sending({ messageFor: tapMessage, waiting: new PendingRequest() });

  ngOnInit(): void {
    this.forexConvertList(this.price());
  }
  ngOnDestroy(): void {
    clearTimeout(this.renderTimer);
  }

  get isValidAmount(): boolean {
    return this.price() > 0;
  }

  /** A currency code begins with its country code, or with an X for currencies of several countries. */
  flagOf({ currency_code: code }: Currency): string | null {
    return !code || code.startsWith('X') ? null : code.slice(0, 2);
  }
  conversionFactor(id: string): number | undefined {
    return this.currencyConvertList.value()?.find(currency => currency._id === id)?.conversion_factor;
  }

  forexConvertList(price: number): void {
    // Cancels the previous request, so only the response to the latest input counts.
    this.conversion.stop();
    this.error.set(undefined);
    this.conversion.latest = this.web.getForexConvert(price, { search: this.search() }).subscribe({
      next: answer => {
        this.showLoader.set(false);
        this.convertedFrom.set(price);
        this.forexCurrencyList.set(entriesOf(answer.counter_currency_list));
        this.pinnedCurrencyList.set(entriesOf(answer.pinned_currency));
        this.renderMore();
      },
      error: (error: unknown) => {
        this.showLoader.set(false);
        this.error.set(error);
      },
    });
  }
  /** Converts the current input, or the last valid amount if the input is invalid. */
  convertAgain(): void {
    this.forexConvertList(this.isValidAmount ? this.price() : this.convertedFrom());
  }

  amount(typed: number | null): void {
    this.price.set(typed ?? 0);
    if (this.isValidAmount) this.forexConvertList(this.price());
  }
  applyFilter(filterValue: string): void {
    this.search.set(filterValue);
    this.forexCurrencyList.set([]);
    this.pinnedCurrencyList.set([]);
    this.showLoader.set(true);
    this.renderedRows.set(SCREENFUL);
    this.convertAgain();
  }
  private renderMore(): void {
    clearTimeout(this.renderTimer);
    if (this.renderedRows() >= this.forexCurrencyList().length) return;
    this.renderTimer = setTimeout(() => {
      this.renderedRows.update(now => now + SCREENFUL);
      this.renderMore();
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
