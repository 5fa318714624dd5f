import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { PreviewPdfComponent } from './preview-pdf.component';

describe('the zoom levels of a document', () => {
  beforeEach(() => {
    Object.assign(URL, { createObjectURL: () => 'blob:1' });
  });

  it.each([
    ['fitToPage', [0.8, 0.6, 0.4, 0.4]],
    ['fitToWidth', [1.3, 1.1, 0.9, 0.7, 0.5, 0.3, 0.3]],
  ] as const)('decrease after %s down to a minimum', (start, levels) => {
    TestBed.configureTestingModule({
      providers: [{ provide: IonModalToken, useValue: { dialogData: { file: '', fileName: '' } } }],
    });
    const preview = TestBed.runInInjectionContext(() => new PreviewPdfComponent());
    preview[start]();
    for (const level of levels) {
      preview.zoomOut();
      expect(preview.zoomLevel()).toBeCloseTo(level);
    }
  });
});
