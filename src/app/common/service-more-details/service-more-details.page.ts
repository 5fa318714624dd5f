import { Component, inject, type OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Guide, Hosted } from '@app/records/hosted';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** How something on the platform works, as a hosted page that texts can link to. */
@Component({ selector: 'app-service-more-details', imports: [BaseModule, GuideComponent], templateUrl: './service-more-details.page.html' })
export class ServiceMoreDetailsPage implements OnInit {
  private readonly route = inject(ActivatedRoute);
  private readonly voriz = inject(VorizApiService);

  page_id = '';
  worksDetail?: Hosted<Guide>;
  showLoader = true;
  failure: unknown;

  ngOnInit(): void {
    this.page_id = this.route.snapshot.params['page_id'];
  }
  ionViewWillEnter(): void {
    this.howItWorksDetail();
  }

  /** What shows already stays until a newer text is there. */
  howItWorksDetail(): void {
    this.showLoader = !this.worksDetail;
    this.voriz.getHowitWorksDetail(this.page_id).subscribe({
      next: works => {
        this.showLoader = false;
        this.worksDetail = works;
      },
      error: (failure: unknown) => {
        this.showLoader = false;
        this.failure = failure;
      },
    });
  }
}
