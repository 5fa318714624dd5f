import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { LanguagesComponent } from '@app/auth/select-language/languages.component';
import { BaseModule } from '@app/ui/base.module';
import { ChooseLanguagePage } from './choose-language.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChooseLanguagePage }])], exports: [RouterModule] })
export class ChooseLanguagePageRoutingModule {}

@NgModule({ declarations: [ChooseLanguagePage], imports: [BaseModule, LanguagesComponent, ChooseLanguagePageRoutingModule] })
export class ChooseLanguagePageModule {}
