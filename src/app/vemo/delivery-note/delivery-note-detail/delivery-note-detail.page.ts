import { Component, computed, inject, input, signal } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { shortDate } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { fileName, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import type { DeliveryNoteFile, DeliveryNoteRecord } from '@app/records/orders';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import type { Fact } from '@app/ui/facts.component';
import { FactsComponent } from '@app/ui/facts.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { goodsText } from '@app/zoltra-oms/order-terms';
import { deliveryOtpRequest } from '../delivery-requests';

/** A delivery note with its documents. Closes with true once the customer has confirmed the delivery. */
@Component({
  selector: 'app-delivery-note-detail',
  imports: [BaseModule, FactsComponent, OutcomeComponent, SheetComponent],
  templateUrl: './delivery-note-detail.page.html',
})
export class DeliveryNoteDetailPage {
  private readonly web = inject(WebService);
  private readonly phone = inject(OtpPhoneNumber);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);

  readonly itemId = input.required<number | string>();

  readonly getDeliveryNoteDetail = () => this.web.getDeliveryNoteDetail(this.itemId()).pipe(map(({ data }) => data));
  readonly note = new LoadedRecord(this.getDeliveryNoteDetail);
  readonly facts = computed((): Fact[] => {
    const { createdAt, Order } = this.note.value()!;
    return [
      { label: translate('goods'), value: goodsText(Order?.products) },
      { label: translate('seller'), value: Order?.vendorOrganizationName },
      { label: translate('delivery-order'), value: Order?.docNumber },
      { label: translate('delivered-on'), value: shortDate(createdAt) },
    ];
  });
  readonly requestingCode = new Sending();
  /** Hides the note while the code dialog is open. */
  readonly isDisplayNone = signal(false);
  readonly downloading = signal<DeliveryNoteFile | undefined>(undefined);

  readonly nameOf = fileName;
  async downloadFile(file: DeliveryNoteFile): Promise<void> {
    if (this.downloading()) return;
    this.downloading.set(file);
    try {
      await this.download(await this.addressOf(file), fileName(file.media_url));
      void this.util.presentToast(translate('Download Successfully'));
    } catch {
      void this.util.presentToast(translate('Download Failed'));
    } finally {
      this.downloading.set(undefined);
    }
  }
  /** A private file needs a URL that is signed for this download. */
  private async addressOf({ media_url, media_id: mediaId, visibility }: DeliveryNoteFile): Promise<string> {
    if (visibility !== 'Private') return media_url;
    const mediaName = encodeURIComponent(storedName(media_url));
    const { data } = await firstValueFrom(this.web.getPresignedUrl({ mediaId, mediaName }));
    return data.preSignedURL;
  }
  private async download(address: string, name: string): Promise<void> {
    const safe = webAddress(address);
    if (!safe) throw new Error('Not a web address');
    await this.files.saveFrom(safe, name);
  }

  /** Sends the one-time code, and opens the dialog that confirms the delivery with it. */
  async generateOtp(): Promise<void> {
    const note = this.note.value();
    if (!note) return;
    await this.requestingCode.send(async () => {
      if (!(await this.phone.ensureKnown())) return;
      const sent = await this.requestingCode.waiting.send(this.web.otpTrigger(deliveryOtpRequest(note)));
      // The user closed the sheet meanwhile.
      if (sent === undefined) return;
      await this.openSubmitDialog(note);
    });
    this.isDisplayNone.set(false);
  }
  private async openSubmitDialog(note: DeliveryNoteRecord): Promise<void> {
    this.isDisplayNone.set(true);
    const isConfirmed = await this.overlays.dialog<boolean>('DeliveryNoteOtpPage', note, { disableClose: true });
    if (isConfirmed) await this.overlays.close(true);
  }

  closeBottomSheet(): void {
    void this.overlays.close();
  }
}

/** The name of a file in the file store: the part of its URL after the host, which ends with ".com". */
function storedName(address: string): string {
  const name = address.split('.com/').at(-1)!;
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}
