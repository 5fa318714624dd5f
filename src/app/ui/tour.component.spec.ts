import { TestBed } from '@angular/core/testing';
import { TourComponent } from './tour.component';

it('the tour skips stops that the page does not have, and ends with the page', async () => {
  document.body.insertAdjacentHTML('beforeend', '<i data-tour="feed"></i><i data-tour="profile"></i>');
  const page = TestBed.createComponent(TourComponent);
  const shown = () => document.querySelector('.driver-popover')?.textContent;
  await page.componentInstance.start(['nowhere', 'a"]b']);
  expect(shown()).toBeUndefined();
  const tour = page.componentInstance.start(['feed', 'nowhere', 'profile']);
  await vi.waitFor(() => expect(shown()).toContain('1 / 2'));
  page.destroy();
  expect(shown()).toBeUndefined();
  await tour;
});
