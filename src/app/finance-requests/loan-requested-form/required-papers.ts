import { inject, Injector, runInInjectionContext } from '@angular/core';
import { Uploads } from '@app/core/uploads';
import type { FinanceRequestDocument } from '@app/records/credit';
import type { Choice } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { documentOf, type TradeType } from '../finance-request';

interface Paper {
  asked: Choice;
  uploads: Uploads;
}

/** The papers that each kind of trade asks for. What was uploaded for one kind is there again when it is chosen again. */
export class RequiredPapers {
  private readonly web = inject(WebService);
  private readonly injector = inject(Injector);
  private readonly sets: Partial<Record<TradeType, Paper[]>> = {};
  /** The files that the request came with. */
  private before = '';

  constructor(private readonly changed: () => void) {}

  set(type: TradeType, asked: readonly Choice[]): void {
    this.sets[type] ??= asked.map(choice => {
      const uploads = runInInjectionContext(this.injector, () => new Uploads(form => this.web.fileUpload(form)));
      uploads.changed.subscribe(this.changed);
      return { asked: choice, uploads };
    });
  }
  of(type?: TradeType): Paper[] {
    return (type && this.sets[type]) ?? [];
  }
  /** Puts back what was sent with a request before. */
  restore(type: TradeType, documents: readonly FinanceRequestDocument[]): void {
    for (const { asked, uploads } of this.of(type)) {
      const sent = documents.find(({ documentType }) => documentType === asked.category_name);
      if (sent) uploads.restore([{ name: sent.fileName, media_id: sent.mediaId, mediaURL: sent.mediaUrl, size: sent.size }]);
    }
    this.before = this.files;
  }
  uploaded(type?: TradeType): FinanceRequestDocument[] {
    return this.of(type).flatMap(({ asked, uploads }) => uploads.sent.slice(0, 1).map(file => documentOf(asked, file)));
  }
  async settled(type?: TradeType): Promise<void> {
    await Promise.all(this.of(type).map(({ uploads }) => uploads.settled()));
  }
  get isTouched(): boolean {
    return this.files !== this.before;
  }
  private get files(): string {
    const uploads = Object.values(this.sets).flatMap(papers => papers.flatMap(paper => paper.uploads.all()));
    return uploads.map(({ sent }) => sent?.media_id ?? 'new').join();
  }
}
