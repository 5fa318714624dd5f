import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/core/overlays';
import { UtilService } from '@app/services/util.service';
import { PreviewFilePage } from './preview-file.page';

it('shows a file picked on this phone without a download, and revokes its URL at the end', () => {
  const revoke = vi.fn();
  Object.assign(URL, { createObjectURL: () => 'blob:1', revokeObjectURL: revoke });
  TestBed.configureTestingModule({
    imports: [PreviewFilePage],
    providers: [
      { provide: Overlays, useValue: {} },
      { provide: UtilService, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(PreviewFilePage);
  fixture.componentRef.setInput('file', { name: 'Receipt.JPG', mediaURL: 'https://files.test/1' });
  fixture.componentRef.setInput('localFile', new Blob(['…']));
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).querySelector('img')!.getAttribute('src')).toBe('blob:1');
  expect(fixture.componentInstance.fileType).toBe('JPG');
  fixture.destroy();
  expect(revoke).toHaveBeenCalledExactlyOnceWith('blob:1');
});
