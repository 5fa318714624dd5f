import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, freshNumber } from '@app/core/framed';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';

/** The loan of an address that other pages write out. Whose session it is says only the phone itself. */
function loanOf(iframeData: string | null): unknown {
  try {
    return (JSON.parse(iframeData ?? '{}') as { loanId?: unknown } | null)?.loanId;
  } catch (error) {
    console.debug('No loan in the address', error);
    return undefined;
  }
}

/** The platform's own module in which papers are handed in to a lender. It learns from its address who is there. */
@Component({
  selector: 'app-loan-sdk-viewer',
  imports: [BaseModule, FrameComponent],
  template: `
    <app-head [title]="'papers-for-your-lender' | notTranslate" [home]="home" />
    <ion-content [scrollY]="false">
      <app-frame [address]="address" [title]="'papers-for-your-lender' | notTranslate" records (told)="heard($event)" />
    </ion-content>
  `,
})
export class LoanSdkViewerPage {
  private readonly nav = inject(NavController);
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly home = routingURL.LoanDocumentCompleteList;
  readonly currDateTime = freshNumber();
  readonly address =
    `${environment.loan_sdk_wrapper_url}/` +
    query({
      localStorageData: JSON.stringify({
        systemUserId: storage.text('systemUserId'),
        loanId: loanOf(this.asked.get('iframeData')),
        realm: storage.text('realmIdentifier'),
        accessToken: storage.text('accessToken'),
        basicToken: environment.service_credential,
        permissions: { 'camera-permission-granted': true },
      }),
      random: this.currDateTime,
    });

  heard(message: FrameBridgeMessage & { type?: unknown }): void {
    if (message.type !== 'CHAT_SDK_BACK_BUTTON_CLICKED') return;
    void this.nav.navigateBack(`/${routingURL.LoanDocumentCompleteList}`, { queryParams: { refresh: Date.now() } });
  }
}
