import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { VideoComponent } from '@app/ui/video.component';
import { VideoPlayerPage } from './video-player.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VideoPlayerPage }])], exports: [RouterModule] })
export class VideoPlayerPageRoutingModule {}

@NgModule({ declarations: [VideoPlayerPage], imports: [BaseModule, VideoComponent, VideoPlayerPageRoutingModule] })
export class VideoPlayerPageModule {}
