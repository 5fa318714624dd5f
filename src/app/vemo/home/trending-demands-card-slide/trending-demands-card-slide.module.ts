import { NgModule } from '@angular/core';
import { MatDialogModule } from '@angular/material/dialog';
import { PipeModule } from '@app/pipe.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RetryComponent } from '@app/ui/retry.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { TrendingDemandsCardSlideComponent } from './trending-demands-card-slide.component';

@NgModule({
  declarations: [TrendingDemandsCardSlideComponent],
  exports: [TrendingDemandsCardSlideComponent],
  imports: [ListEndComponent, MatDialogModule, PipeModule, RequirementCardComponent, RetryComponent, SkeletonComponent],
})
export class TrendingDemandsCardSlideModule {}
