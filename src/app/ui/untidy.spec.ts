import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BrokenParts } from '@app/core/broken';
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

describe('with records that are not whole', () => {
  const shown = () => {
    const page = TestBed.createComponent(PageComponent);
    page.detectChanges();
    return page.nativeElement as HTMLElement;
  };
  it('shows a guide without steps, and a status only with its words', () => {
    const page = shown();
    expect(page.querySelector('app-guide')?.textContent).toContain('In a word');
    expect(page.querySelector<HTMLElement>('app-status')?.hidden).toBe(true);
  });
  it.each([
    ['This product was deleted', false],
    ['Not Found', true],
    ['Cannot GET /orders', true],
    [undefined, true],
  ])('offers to look again for what is gone only where no platform has said so (%s)', (message, isOffered) => {
    const page = TestBed.createComponent(PageComponent);
    page.componentInstance.error = { status: 404, error: { message } };
    page.detectChanges();
    expect(!!(page.nativeElement as HTMLElement).querySelector('app-error .btn')).toBe(isOffered);
  });
  it('blames the connection for nothing that the app itself could not read', () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const page = shown();
    expect(page.querySelector('app-error')?.textContent).not.toContain('connection');
    expect(page.querySelector('app-skeleton')?.textContent).toContain('connection');
    new BrokenParts().handleError(new TypeError('cannot read'));
    expect(page.querySelector('app-skeleton')?.textContent).not.toContain('connection');
  });
});
