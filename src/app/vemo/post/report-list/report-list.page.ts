import { Component, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { WholeList } from '@app/core/whole-list';
import type { ReportedKind, ReportReason } from '@app/records/network';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

/**
 * Reports or blocks another business, or one of its posts, comments, products, requirements or orders:
 *
 *   overlays.modal('ReportListPage', {
 *     type: 'Post', source_type: 'sn-post', source_id: post._id, owner_organization_id, blockOrReport: 'Report',
 *   });
 */
@Component({
  selector: 'app-report-list',
  imports: [BaseModule, SheetComponent],
  templateUrl: './report-list.page.html',
  styleUrl: './report-list.page.scss',
})
export class ReportListPage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  readonly type = input<ReportedKind>('Post');
  readonly blockOrReport = input<'Report' | 'Block'>('Report');
  readonly source_id = input<string | number>('');
  readonly source_type = input('');
  readonly owner_organization_id = input('');

  /** The current step: the list of reasons, then the confirmation. */
  readonly tabs = signal<'firsttab' | 'secondtab'>('firsttab');
  readonly reportList = new WholeList<ReportReason>(() => this.web.getReportList(this.type(), this.blockOrReport()));
  /** The reason that is being sent. */
  readonly sending = signal<ReportReason | undefined>(undefined);

  async createReport(report: ReportReason): Promise<void> {
    await this.util.once('report', async () => {
      this.sending.set(report);
      const { _id: report_id, report_title } = report;
      const body = {
        report_id,
        report_title,
        report_description: report_title,
        source_id: String(this.source_id()),
        source_type: this.source_type(),
        owner_organization_id: this.owner_organization_id(),
        action_type: this.blockOrReport(),
      };
      try {
        await new PendingRequest().send(this.web.createUserReport(body));
      } finally {
        this.sending.set(undefined);
      }
      this.tabswitch('secondtab');
    });
  }
  tabswitch(type: 'firsttab' | 'secondtab'): void {
    this.tabs.set(type);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
