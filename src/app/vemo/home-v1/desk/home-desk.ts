import { inject, Injectable } from '@angular/core';
import { HomePrompts } from '../home-prompts';
import { HomeRecords } from '../home-records';

/** What waits for the business: tasks, contracts and loan papers, and the person who looks after it. */
@Injectable()
export class HomeDesk {
  protected readonly records = inject(HomeRecords);
  protected readonly prompts = inject(HomePrompts);
  pending_tasks = 0;
  pendingContractCount = 0;
  /** The loan's lender asks for papers again. */
  showDocExpired = false;

  /** The talks with the account manager. */
  getInitialSetup(): void {}
  getPendingTasks(): void {}
  getAcknowledgmentList(): void {}
  contractTransactionHistory(): void {}
  getMultiLOCLoanDetails(): void {}
  /** Drops what is under way; for the page that is left for good. */
  stop(): void {}
}
