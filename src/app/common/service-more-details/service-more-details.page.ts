import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** A hosted page that explains how something on the platform works. */
@Component({ selector: 'app-service-more-details', imports: [BaseModule, GuideComponent], templateUrl: './service-more-details.page.html' })
export class ServiceMoreDetailsPage {
  private readonly voriz = inject(VorizApiService);
  private readonly page_id = inject(ActivatedRoute).snapshot.paramMap.get('page_id') ?? '';

  readonly howItWorksDetail = () => this.voriz.getHowitWorksDetail(this.page_id).pipe(map(({ value }) => value));
  readonly worksDetail = new LoadedRecord(this.howItWorksDetail);
}
