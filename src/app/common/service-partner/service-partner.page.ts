import { Component, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import type { PartnerPage } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** What one kind of partner does for traders, opened from that partner's slide. */
@Component({
  selector: 'app-service-partner',
  imports: [BaseModule, GuideComponent],
  templateUrl: './service-partner.page.html',
  styles: 'img { width: 100%; max-height: 220px; object-fit: cover; }',
})
export class ServicePartnerPage implements OnInit {
  private readonly route = inject(ActivatedRoute);
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  slide_type = '';
  readonly slideDetail = signal<PartnerPage | undefined>(undefined);
  readonly showLoader = signal(true);
  readonly failure = signal<unknown>(undefined);

  ngOnInit(): void {
    this.slide_type = this.route.snapshot.params['slide_type'];
  }
  ionViewWillEnter(): void {
    this.partnerSlide();
  }

  /** What shows already stays until a newer text is there. */
  partnerSlide(): void {
    this.showLoader.set(!this.slideDetail());
    this.voriz.getSlideDetail(this.slide_type).subscribe({
      next: slide => {
        this.showLoader.set(false);
        this.slideDetail.set(slide);
      },
      error: (failure: unknown) => {
        this.showLoader.set(false);
        this.failure.set(failure);
      },
    });
  }

  helpSupport(button: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName: button, sourcePage: 'Service Partner Page' });
    void this.overlays.modal('HelpSupportPage');
  }
}
