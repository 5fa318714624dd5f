import { inject, Injectable } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { BankAccount } from '@app/records/wallet';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';

/** The two action sheets of the wallet's home page. */
@Injectable()
export class WalletSheets {
  private readonly sheets = inject(ActionSheetController);
  private readonly nav = inject(NavController);
  private readonly shareService = inject(Share);
  private readonly util = inject(UtilService);

  /** Shares the account's details, so that others can pay into it. */
  async share(account: BankAccount): Promise<void> {
    const text = [
      account.accountHolderName,
      `${translate('account-number')}: ${account.accountNumber}`,
      `IFSC: ${account.bankCode}`,
      account.bankName,
    ].join('\n');
    await this.show([
      { text: translate('share-with-chat'), icon: 'chatbubble-outline', handler: () => void this.chatPage(text) },
      { text: translate('share'), icon: 'share-social-outline', handler: () => void this.shareText(text) },
    ]);
  }
  /** The chat that the user chooses opens with the text as its message. */
  private async chatPage(message: string): Promise<void> {
    if (await this.shareService.copy(message)) void this.util.presentToast(translate('copied-for-chat'));
    void this.nav.navigateForward([`/${routingURL.ChatListPage}`, { message }]);
  }
  private async shareText(text: string): Promise<void> {
    const how = await this.shareService.send({ text }).catch(() => undefined);
    if (how !== 'shared' && how !== 'cancelled') void this.util.presentToast(translate(how ? 'copied' : 'Something went wrong'));
  }

  async openMenu(): Promise<void> {
    await this.show([
      { text: translate('virtual-profile'), icon: 'person-outline', handler: () => this.go('YourWalletPage') },
      { text: translate('bank-accounts'), icon: 'business-outline', handler: () => this.go('BankAccountListPage') },
      { text: translate('payments-of-loans'), icon: 'card-outline', handler: () => this.go('TransactionLoanListPage') },
      { text: translate('how-the-wallet-works'), icon: 'information-circle-outline', handler: () => this.go('ZoltraPayWorksExplainPage') },
      { text: translate('questions-and-answers'), icon: 'document-text-outline', handler: () => this.openFaq() },
    ]);
  }
  openFaq(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payments_faqs' } });
  }

  private async show(buttons: { text: string; icon: string; handler: () => void }[]): Promise<void> {
    const sheet = await this.sheets.create({ buttons: [...buttons, { text: translate('cancel'), icon: 'close', role: 'cancel' }] });
    await sheet.present();
  }
  private go(page: RouteKey): void {
    void this.nav.navigateForward(`/${routingURL[page]}`);
  }
}
