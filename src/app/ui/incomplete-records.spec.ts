import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AnnouncingErrorHandler } from '@app/core/announcing-error-handler';
import type { Guide } from '@app/records/hosted';
import { ErrorComponent } from './error.component';
import { GuideComponent } from './guide.component';
import { SkeletonComponent } from './skeleton.component';
import { StatusComponent } from './status.component';

@Component({
  imports: [ErrorComponent, GuideComponent, SkeletonComponent, StatusComponent],
  template: `<app-guide [guide]="guide" /><app-error [error]="error" /><app-skeleton /><app-status> {{ status }} </app-status>`,
})
class PageComponent {
  guide = { title: 'How it works', text: 'In a word' } as Guide;
  error: unknown = new TypeError('cannot read');
  status?: string;
}

describe('with incomplete records', () => {
  const shown = () => {
    const page = TestBed.createComponent(PageComponent);
    page.detectChanges();
    return page.nativeElement as HTMLElement;
  };
  it('shows a guide without steps, and hides a status without text', () => {
    const page = shown();
    expect(page.querySelector('app-guide')?.textContent).toContain('In a word');
    expect(page.querySelector<HTMLElement>('app-status')?.hidden).toBe(true);
  });
  it.each([
    ['This product was deleted', false],
    ['Not Found', true],
    ['Cannot GET /orders', true],
    [undefined, true],
  ])('offers a retry after a 404 only if its message is a generic one (%s)', (message, isOffered) => {
    const page = TestBed.createComponent(PageComponent);
    page.componentInstance.error = { status: 404, error: { message } };
    page.detectChanges();
    expect(!!(page.nativeElement as HTMLElement).querySelector('app-error .btn')).toBe(isOffered);
  });
  it('does not blame the connection for an error in the app itself', () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const page = shown();
    expect(page.querySelector('app-error')?.textContent).not.toContain('connection');
    expect(page.querySelector('app-skeleton')?.textContent).toContain('connection');
    new AnnouncingErrorHandler().handleError(new TypeError('cannot read'));
    expect(page.querySelector('app-skeleton')?.textContent).not.toContain('connection');
  });
});
