import { Component } from '@angular/core';
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { HistoryNav } from './history-nav';

@Component({ template: '' })
class PageComponent {}

describe('a late response that opens a page while the user is going back', () => {
  let load: (isThere: boolean) => void;
  let isAsked: boolean;
  let decide: (leaves: boolean) => void;

  /** The user is on "form" and has just tapped Back; the previous page is still loading. */
  async function startGoingBack(): Promise<{ nav: NavController; router: Router }> {
    isAsked = false;
    const before = new Promise<boolean>(done => (load = done));
    TestBed.configureTestingModule({
      providers: [
        provideRouter(
          [
            {
              path: 'list',
              loadComponent: () => PageComponent,
              loadChildren: async () => ((await before) ? [] : Promise.reject(new Error('lost'))),
            },
            {
              path: 'form',
              component: PageComponent,
              canDeactivate: [() => !isAsked || new Promise<boolean>(done => (decide = done))],
            },
            { path: 'code', component: PageComponent },
          ],
          withRouterConfig({ resolveNavigationPromiseOnError: true }),
        ),
        { provide: NavController, useClass: HistoryNav },
      ],
    });
    const router = TestBed.inject(Router);
    const location = TestBed.inject(Location);
    const nav = TestBed.inject(NavController);
    router.setUpLocationChangeListener();
    location.go('/list');
    await router.navigateByUrl('/form');
    location.back();
    await vi.waitFor(() => expect(router.currentNavigation()).toBeTruthy());
    return { nav, router };
  }

  it.each([
    ['is ignored if the user has left', true, '/list'],
    ['opens it if the previous page can’t load', false, '/code'],
  ])('%s', async (_, isThere, shown) => {
    const { nav, router } = await startGoingBack();
    const led = nav.navigateForward('/code');
    load(isThere);
    expect(await led).toBe(!isThere);
    expect(router.url).toBe(shown);
  });

  it('opens it while the user is asked whether to leave', async () => {
    const { nav, router } = await startGoingBack();
    isAsked = true;
    load(true);
    await vi.waitFor(() => expect(decide).toBeDefined());
    isAsked = false;
    expect(await nav.navigateForward('/code')).toBe(true);
    expect(router.url).toBe('/code');
  });

  it('doesn’t keep a tap from opening a page', async () => {
    const { nav, router } = await startGoingBack();
    const tapped = () => void nav.navigateForward('/code');
    document.body.addEventListener('click', tapped, { once: true });
    document.body.click();
    await vi.waitFor(() => expect(router.url).toBe('/code'));
  });
});
