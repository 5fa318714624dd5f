import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TextComponent } from '@app/ui/text.component';
import { SafetyGuidelinesPage } from './safety-guidelines.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SafetyGuidelinesPage }])], exports: [RouterModule] })
export class SafetyGuidelinesPageRoutingModule {}

@NgModule({ declarations: [SafetyGuidelinesPage], imports: [BaseModule, TextComponent, SafetyGuidelinesPageRoutingModule] })
export class SafetyGuidelinesPageModule {}
