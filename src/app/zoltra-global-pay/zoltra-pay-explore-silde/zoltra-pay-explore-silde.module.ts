import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';
import { ZoltraPayExploreSildePage } from './zoltra-pay-explore-silde.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraPayExploreSildePage }])], exports: [RouterModule] })
export class ZoltraPayExploreSildePageRoutingModule {}

@NgModule({ declarations: [ZoltraPayExploreSildePage], imports: [BaseModule, SlidesComponent, ZoltraPayExploreSildePageRoutingModule] })
export class ZoltraPayExploreSildePageModule {}
