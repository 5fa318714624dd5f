import { TestBed } from '@angular/core/testing';
import { QrComponent } from './qr.component';

it('shows no code if there is none for a new text', async () => {
  const fixture = TestBed.createComponent(QrComponent);
  fixture.componentRef.setInput('label', 'A page');
  const codeOf = async (text: string) => {
    fixture.componentRef.setInput('text', text);
    fixture.detectChanges();
    await fixture.componentInstance.drawn;
    return fixture.componentInstance.code();
  };
  expect(await codeOf('https://example.com')).toBeDefined();
  expect(await codeOf('')).toBeUndefined();
});
