import { NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { ServiceSuccessfullyPage } from './service-successfully.page';

@NgModule({ declarations: [ServiceSuccessfullyPage], imports: [PipeModule, SuccessComponent] })
export class ServiceSuccessfullyPageModule {}
