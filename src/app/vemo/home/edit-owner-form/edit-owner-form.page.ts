import { Component, input, type OnInit } from '@angular/core';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { OwnerRecord } from '@app/records/people';
import { BaseModule } from '@app/ui/base.module';
import { validateForm } from '@app/ui/first-error';
import { OwnerFieldsComponent } from '../owner-fields.component';
import { OwnerForm, ownerFields, ownerOf } from '../owner-form';

/** The form for one owner of a business, currently unused: `overlays.modal<OwnerRecord>('EditOwnerFormPage', { editOwnerDetail })`. */
@Component({ selector: 'app-edit-owner-form', imports: [BaseModule, OwnerFieldsComponent], templateUrl: './edit-owner-form.page.html' })
export class EditOwnerFormPage extends OwnerForm implements OnInit {
  readonly editOwnerDetail = input<OwnerRecord>();

  fields = ownerFields();
  private readonly exit = new PageExit({ isUnsaved: () => this.fields.dirty });

  ngOnInit(): void {
    this.fields = ownerFields(this.editOwnerDetail());
  }

  async pickImage(): Promise<void> {
    await this.pickPhoto(this.fields);
  }
  updateOwnerDetail(): void {
    if (this.sending.isBusy()) return;
    this.submitted = true;
    const { owner_name, media, owner_phone_number } = this.fields.controls;
    const fault =
      (!owner_name.value && 'Enter Owner Name') ||
      (!media.value && 'Select Media') ||
      (owner_phone_number.invalid && 'Enter valid phone number');
    if (!fault) return void this.exit.done(ownerOf(this.fields));
    validateForm(this.fields, this.host);
    void this.util.presentToast(translate(fault));
  }
  dismiss(): void {
    void this.exit.leave(this.editOwnerDetail());
  }
}
