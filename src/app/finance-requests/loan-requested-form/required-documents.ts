import { inject, Injector, runInInjectionContext } from '@angular/core';
import { Uploads } from '@app/core/uploads';
import type { FinanceRequestDocument } from '@app/records/credit';
import type { Choice } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { documentOf, type TradeType } from '../finance-request';

interface RequiredDocument {
  category: Choice;
  uploads: Uploads;
}

/** The required documents of each trade type. Uploads are kept when the user switches the type back and forth. */
export class RequiredDocuments {
  private readonly web = inject(WebService);
  private readonly injector = inject(Injector);
  private readonly sets: Partial<Record<TradeType, RequiredDocument[]>> = {};
  /** The files that the request had when it was loaded. */
  private loadedFiles = '';

  constructor(private readonly onChange: () => void) {}

  /** The first list that was set for a trade type stays. */
  set(type: TradeType, categories: readonly Choice[]): void {
    this.sets[type] ??= categories.map(choice => {
      const uploads = runInInjectionContext(this.injector, () => new Uploads(form => this.web.fileUpload(form)));
      uploads.changed.subscribe(this.onChange);
      return { category: choice, uploads };
    });
  }
  of(type?: TradeType): RequiredDocument[] {
    return (type && this.sets[type]) ?? [];
  }
  restore(type: TradeType, documents: readonly FinanceRequestDocument[]): void {
    for (const { category, uploads } of this.of(type)) {
      const sent = documents.find(({ documentType }) => documentType === category.category_name);
      if (sent) uploads.restore([{ name: sent.fileName, media_id: sent.mediaId, mediaURL: sent.mediaUrl, size: sent.size }]);
    }
    this.loadedFiles = this.files;
  }
  uploaded(type?: TradeType): FinanceRequestDocument[] {
    return this.of(type).flatMap(({ category, uploads }) => uploads.sent.slice(0, 1).map(file => documentOf(category, file)));
  }
  async settled(type?: TradeType): Promise<void> {
    await Promise.all(this.of(type).map(({ uploads }) => uploads.settled()));
  }
  get isTouched(): boolean {
    return this.files !== this.loadedFiles;
  }
  private get files(): string {
    const uploads = Object.values(this.sets).flatMap(papers => papers.flatMap(paper => paper.uploads.all()));
    return uploads.map(({ sent }) => sent?.media_id ?? 'new').join();
  }
}
