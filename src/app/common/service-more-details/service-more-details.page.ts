import { Component, inject, type OnInit, signal } from '@angular/core';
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

  private page_id = '';
  readonly worksDetail = signal<Hosted<Guide> | undefined>(undefined);
  readonly showLoader = signal(true);
  readonly failure = signal<unknown>(undefined);

  ngOnInit(): void {
    this.page_id = this.route.snapshot.params['page_id'];
  }
  ionViewWillEnter(): void {
    this.howItWorksDetail();
  }

  /** What shows already stays until a newer text is there. */
  howItWorksDetail(): void {
    this.showLoader.set(!this.worksDetail());
    this.voriz.getHowitWorksDetail(this.page_id).subscribe({
      next: works => {
        this.showLoader.set(false);
        this.worksDetail.set(works);
      },
      error: (failure: unknown) => {
        this.showLoader.set(false);
        this.failure.set(failure);
      },
    });
  }
}
