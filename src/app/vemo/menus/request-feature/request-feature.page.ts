import { Component, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { Draft } from '@app/core/draft';
import { notBlank } from '@app/core/not-blank';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { validateForm } from '@app/ui/first-error';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RichTextComponent } from '@app/ui/rich-text.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';

interface FeatureRequest {
  email_id: string;
  title: string;
  description: string;
}

/** The form for feature requests. */
@Component({
  selector: 'app-request-feature',
  imports: [BaseModule, FieldComponent, OutcomeComponent, FORM_DIRECTIVES, RichTextComponent],
  templateUrl: './request-feature.page.html',
  styleUrl: './request-feature.page.scss',
})
export class RequestFeaturePage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly menu = routingURL.MenuPage;
  readonly editor_modules = ['bold', 'italic', 'underline'] as const;
  readonly organization = this.util.getSnOrgProfile();
  readonly request_form = inject(FormBuilder).nonNullable.group({
    email_id: [this.organization?.organization_id?.organization_email?.email ?? '', [Validators.required, Validators.email]],
    title: ['', notBlank],
    description: ['', Validators.required],
  });
  private readonly draft = new Draft<FeatureRequest>('RequestFeaturePage');
  private readonly formSubscription = this.request_form.valueChanges.subscribe(() => {
    if (this.request_form.dirty) this.draft.save(this.request_form.getRawValue());
  });
  /** First the form, then the confirmation that the request was sent. */
  readonly tabs = signal<'first_tab' | 'second_tab'>('first_tab');
  readonly sending = new Sending({ waiting: new PendingRequest() });

  constructor() {
    const written = this.draft.read();
    if (!written) return;
    this.request_form.patchValue(written);
    this.request_form.markAsDirty();
  }
  ngOnDestroy(): void {
    this.formSubscription.unsubscribe();
  }

  async createRequest(valid: boolean, value: FeatureRequest): Promise<void> {
    if (!valid) {
      validateForm(this.request_form, this.page);
      return this.util.presentToast(translate('Kindly fill all mandatory fields with *'));
    }
    if ((await this.sending.send(this.web.createReqFeature(value))) === undefined) return;
    this._aws.triggerTraderEvent(TraderEventType.Request_feature_CTA_submit);
    this.request_form.markAsPristine();
    this.draft.remove();
    this.tabswitch('second_tab');
  }

  tabswitch(type: 'first_tab' | 'second_tab'): void {
    this.tabs.set(type);
  }
  goToMenu(): void {
    void this.nav.navigateBack('/' + this.menu);
    this.request_form.setValue({ email_id: '', title: '', description: '' });
    this.tabswitch('first_tab');
  }
}
