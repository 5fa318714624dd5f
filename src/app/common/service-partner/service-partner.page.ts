import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** Describes what one kind of partner does for traders. */
@Component({
  selector: 'app-service-partner',
  imports: [BaseModule, GuideComponent],
  templateUrl: './service-partner.page.html',
  styles: 'img { width: 100%; max-height: 220px; object-fit: cover; }',
})
export class ServicePartnerPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly slide_type = inject(ActivatedRoute).snapshot.paramMap.get('slide_type') ?? '';
  readonly partnerSlide = () => this.voriz.getSlideDetail(this.slide_type);
  readonly slideDetail = new LoadedRecord(this.partnerSlide);

  helpSupport(button: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName: button, sourcePage: 'Service Partner Page' });
    void this.overlays.modal('HelpSupportPage');
  }
}
