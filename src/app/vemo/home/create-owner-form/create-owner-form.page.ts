import { Component, input, type OnInit, signal, viewChild } from '@angular/core';
import { FormArray } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { onStepBack } from '@app/core/step-back';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { OwnerRecord } from '@app/records/people';
import { BaseModule } from '@app/ui/base.module';
import { showFirstError } from '@app/ui/first-error';
import { OwnerFieldsComponent } from '../owner-fields.component';
import { OwnerForm, type OwnerFields, ownerFields, ownerOf } from '../owner-form';

/** The form for all owners of a business, currently unused: `overlays.modal<OwnerRecord[]>('CreateOwnerFormPage', { editOwnerDetail })`. */
@Component({ selector: 'app-create-owner-form', imports: [BaseModule, OwnerFieldsComponent], templateUrl: './create-owner-form.page.html' })
export class CreateOwnerFormPage extends OwnerForm implements OnInit {
  readonly editOwnerDetail = input<OwnerRecord[]>();
  private readonly content = viewChild(IonContent);

  readonly owners = new FormArray<OwnerFields>([]);
  /** The owner whose photo is being uploaded. */
  readonly picking = signal<OwnerFields | undefined>(undefined);
  private readonly exit = new PageExit({ isUnsaved: () => this.owners.dirty });

  constructor() {
    super();
    // Disables the phone's back button, which would discard the whole list.
    onStepBack(
      () => true,
      () => undefined,
    );
  }
  ngOnInit(): void {
    for (const owner of this.editOwnerDetail() ?? []) this.owners.push(ownerFields(owner));
    this.addNewOwners();
  }

  addNewOwners(): void {
    this.owners.push(ownerFields());
    setTimeout(() => void this.content()?.scrollToBottom(100), 100);
  }
  deleteOwner(index: number): void {
    this.owners.removeAt(index);
    this.owners.markAsDirty();
  }
  async pickImage(index: number): Promise<void> {
    const fields = this.owners.at(index);
    this.picking.set(fields);
    await this.pickPhoto(fields);
    this.picking.set(undefined);
  }

  createOwnerDetail(): void {
    if (this.sending.isBusy()) return;
    this.submitted = true;
    const faults = this.owners.controls.flatMap(fields => this.faultOf(fields) ?? []);
    if (!faults.length) return void this.sending.send(() => this.exit.done(this.owners.controls.map(ownerOf)));
    this.owners.markAllAsTouched();
    showFirstError(this.host);
    for (const fault of faults) void this.util.presentToast(fault);
  }
  private faultOf({ controls }: OwnerFields): string | undefined {
    if (controls.owner_name.value === '') return translate('Please enter owner name');
    if (controls.owner_phone_number.invalid) return translate('please enter valid phone number');
    return controls.media.value === '' ? translate('Please upload image') : undefined;
  }

  dismiss(): void {
    const owners = this.editOwnerDetail();
    void this.exit.leave(owners?.length ? owners : undefined);
  }
}
