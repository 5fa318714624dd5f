import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LanguagesComponent } from './languages.component';
import { SelectLanguagePage } from './select-language.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SelectLanguagePage }])], exports: [RouterModule] })
export class SelectLanguagePageRoutingModule {}

@NgModule({ declarations: [SelectLanguagePage], imports: [BaseModule, LanguagesComponent, SelectLanguagePageRoutingModule] })
export class SelectLanguagePageModule {}
