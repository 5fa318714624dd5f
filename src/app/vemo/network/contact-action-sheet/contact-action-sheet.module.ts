import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RetryComponent } from '@app/ui/retry.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { ContactActionSheetPage } from './contact-action-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ContactActionSheetPage }])], exports: [RouterModule] })
export class ContactActionSheetPageRoutingModule {}

@NgModule({
  declarations: [ContactActionSheetPage],
  imports: [BaseModule, RetryComponent, SheetComponent, ContactActionSheetPageRoutingModule],
})
export class ContactActionSheetPageModule {}
