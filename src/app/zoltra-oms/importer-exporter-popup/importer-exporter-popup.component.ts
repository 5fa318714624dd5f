import { Component, inject, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OrganizationService } from '@app/vemo/organization/organization.service';

/** Asks a business that both imports and exports to choose one, because the app shows buyers and sellers different things. */
@Component({
  selector: 'app-importer-exporter-popup',
  imports: [BusyComponent, DialogComponent, PipeModule],
  templateUrl: './importer-exporter-popup.component.html',
  styleUrl: './importer-exporter-popup.component.scss',
})
export class ImporterExporterPopupComponent {
  private readonly organizations = inject(OrganizationService);
  private readonly util = inject(UtilService);
  private readonly dialog = new Dialog();

  readonly roles = ['Importer', 'Exporter'];
  readonly traderType = signal('');
  readonly saving = new Sending();

  constructor() {
    this.dialog.disableClose = true;
  }

  changeTraderType(value: string): void {
    this.traderType.set(value);
  }

  /** Saves the choice, then closes the dialog. */
  async importerpopupClose(): Promise<void> {
    const profile = storage.record('sn-org-profile');
    const trader_type = this.traderType();
    if (!trader_type) return void this.util.presentToast(translate('Kindly select importer or exporter'));
    if (!profile) return;
    const saved = await this.saving.send(this.organizations.updateProfile(profile._id, { ...unchangedFields(profile), trader_type }));
    if (!saved) return;
    const stored = storage.record('sn-org-profile');
    storage.setRecord('sn-org-profile', stored && { ...stored, trader_type });
    this.dialog.close(true);
  }
}

/** The service accepts these fields only together, so the unchanged ones are sent as well. */
const unchangedFields = ({ business_categories, business_sub_categories, business_name, business_type }: Profile) => ({
  business_categories: business_categories?.map(category => category._id),
  business_sub_categories: business_sub_categories?.map(category => category._id),
  business_name,
  business_type,
});
