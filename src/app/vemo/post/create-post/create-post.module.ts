import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { HelpComponent } from '@app/ui/help.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MediaComponent } from '@app/ui/media.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { TileComponent } from '@app/ui/tile.component';
import { CreatePostPage } from './create-post.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CreatePostPage }])], exports: [RouterModule] })
export class CreatePostPageRoutingModule {}

@NgModule({
  declarations: [CreatePostPage],
  imports: [
    BaseModule,
    ChoicesComponent,
    CreatePostPageRoutingModule,
    DraftNoteComponent,
    FieldComponent,
    HelpComponent,
    LongTextComponent,
    MediaComponent,
    OutcomeComponent,
    PickFieldComponent,
    PicturesComponent,
    ReactiveFormsModule,
    TileComponent,
  ],
})
export class CreatePostPageModule {}
