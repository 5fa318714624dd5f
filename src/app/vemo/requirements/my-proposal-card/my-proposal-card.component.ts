import { Component, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { isPublished } from '@app/core/existing-businesses';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { isOpen, type AnswerStatus, answerStatus } from '../answers/answer-status';
import { RequirementActions } from '../requirement-actions';
import { AnswersModule } from '../answers/answers.module';

/** The proposals and enquiries that the business has sent for requirements of others, each with its status. */
@Component({
  selector: 'app-my-proposal-card',
  imports: [AnswersModule],
  templateUrl: './my-proposal-card.component.html',
  styles: `
    .sec {
      padding-top: 4px;
    }
    .list > div {
      gap: 0;
      padding: 0;
      > button:first-child {
        flex: 1;
        min-width: 0;
        padding: 10px 0;
      }
    }
    .ib {
      align-self: flex-start;
      margin: 8px -12px 0 0;
    }
  `,
})
export class MyProposalCardComponent {
  private readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);
  private readonly sheets = inject(ActionSheetController);
  private readonly actions = new RequirementActions({
    page: 'Proposal List Page',
    isOwnList: true,
    hasPublicBusinesses: true,
  });

  readonly myProposalList = new PagedList<SalesDocumentRecord>(
    ({ skip, limit }) =>
      this.requirements
        .getMyProposalAndEnquiry({ skip, limit })
        .pipe(map(({ my_proposals_inquiry, count }) => ({ data: my_proposals_inquiry, count }))),
    20,
  );

  readonly pictureOf = (requirement?: RequirementRecord): string | undefined => firstPicture(requirement?.media);
  /** The owner has deleted the requirement, which ended the answer too. */
  isDeleted({ source_id }: SalesDocumentRecord): boolean {
    return !isPublished(source_id);
  }
  statusOf(answer: SalesDocumentRecord): AnswerStatus {
    return answerStatus(answer, false, answer.source_id?.requirement_type === 'Buy', this.isDeleted(answer));
  }

  open({ source_id: requirement }: SalesDocumentRecord): void {
    if (requirement) this.go(requirement.requirement_type === 'Buy' ? 'MyProposalsViewPage' : 'MyEnquiryViewPage', requirement);
  }
  private go(page: RouteKey, { _id }: RequirementRecord, queryParams?: { delete: true }): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, _id], { queryParams });
  }

  async proposalActionSheet(answer: SalesDocumentRecord): Promise<void> {
    const { source_id: requirement, status } = answer;
    if (!requirement) return;
    const isProposal = requirement.requirement_type === 'Buy';
    const again = {
      text: translate(isProposal ? 'send-proposal' : 'send-enquiry'),
      icon: 'send-outline',
      handler: () => void this.sendProposal(requirement),
    };
    const remove = {
      text: translate('Delete Proposal'),
      icon: 'trash-outline',
      role: 'destructive',
      handler: () => this.go('MyProposalDetailPage', requirement, { delete: true }),
    };
    const sheet = await this.sheets.create({
      buttons: [
        ...(status === 'Cancelled' && requirement.status !== 'Closed' ? [again] : []),
        {
          text: translate('see-requirement'),
          icon: 'document-text-outline',
          handler: () => this.actions.requirementdetail(requirement),
        },
        { text: translate('see-business-page'), icon: 'business-outline', handler: () => this.actions.profileDetail(requirement) },
        { text: translate('report'), icon: 'alert-circle-outline', handler: () => void this.actions.presentModal(requirement, 'Report') },
        ...(isProposal && isOpen(answer) ? [remove] : []),
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  /** Opens the form for a new proposal or enquiry, after the last one was withdrawn. */
  async sendProposal(requirement: RequirementRecord): Promise<void> {
    await this.actions.answer(requirement);
    this.myProposalList.reload();
  }
}
