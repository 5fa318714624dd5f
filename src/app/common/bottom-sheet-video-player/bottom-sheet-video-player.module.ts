import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { VideoComponent } from '@app/ui/video.component';
import { BottomSheetVideoPlayerPage } from './bottom-sheet-video-player.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BottomSheetVideoPlayerPage }])], exports: [RouterModule] })
export class BottomSheetVideoPlayerPageRoutingModule {}

@NgModule({
  declarations: [BottomSheetVideoPlayerPage],
  imports: [PipeModule, VideoComponent, BottomSheetVideoPlayerPageRoutingModule],
})
export class BottomSheetVideoPlayerPageModule {}
