import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { RfqSuccesfullyPage } from './rfq-succesfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RfqSuccesfullyPage }])], exports: [RouterModule] })
export class RfqSuccesfullyPageRoutingModule {}

@NgModule({ declarations: [RfqSuccesfullyPage], imports: [PipeModule, SuccessComponent, RfqSuccesfullyPageRoutingModule] })
export class RfqSuccesfullyPageModule {}
