import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { query } from '@app/core/address';
import { type FrameBridgeMessage, cacheBuster } from '@app/core/frame-bridge';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';

/** The loan ID from the URL, which other pages compose. The session never comes from there, only from storage. */
function loanIdOf(iframeData: string | null): unknown {
  try {
    return (JSON.parse(iframeData ?? '{}') as { loanId?: unknown } | null)?.loanId;
  } catch (error) {
    console.debug('No loan in the address', error);
    return undefined;
  }
}

/** The platform's embedded module for submitting documents to a lender. It gets the session through its URL. */
@Component({
  selector: 'app-loan-sdk-viewer',
  imports: [BaseModule, FrameComponent],
  template: `
    <app-head [title]="'papers-for-your-lender' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content [scrollY]="false">
      <app-frame
        [address]="address"
        [title]="'papers-for-your-lender' | notTranslate"
        hasDeviceAccess
        (messageReceived)="onFrameMessage($event)"
      />
    </ion-content>
  `,
})
export class LoanSdkViewerPage {
  private readonly nav = inject(NavController);
  private readonly queryParams = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly fallbackPage = routingURL.LoanDocumentCompleteList;
  readonly currDateTime = cacheBuster();
  readonly address =
    `${environment.loan_sdk_wrapper_url}/` +
    query({
      localStorageData: JSON.stringify({
        systemUserId: storage.text('systemUserId'),
        loanId: loanIdOf(this.queryParams.get('iframeData')),
        realm: storage.text('realmIdentifier'),
        accessToken: storage.text('accessToken'),
        basicToken: environment.service_credential,
        permissions: { 'camera-permission-granted': true },
      }),
      random: this.currDateTime,
    });

  onFrameMessage(message: FrameBridgeMessage & { type?: unknown }): void {
    if (message.type !== 'CHAT_SDK_BACK_BUTTON_CLICKED') return;
    void this.nav.navigateBack(`/${routingURL.LoanDocumentCompleteList}`, { queryParams: { refresh: Date.now() } });
  }
}
