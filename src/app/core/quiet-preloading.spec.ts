import { concat, NEVER, Observable, of, throwError } from 'rxjs';
import { QuietPreloading } from './quiet-preloading';

it('loads the other pages after the first one, one at a time, the likeliest first', async () => {
  const loaded: string[] = [];
  const quiet = new QuietPreloading();
  const add = (page: string, answer: Observable<unknown> = of(null)) => {
    const load = () => new Observable(out => (loaded.push(page), answer.subscribe(out)));
    quiet.preload({ data: { page }, loadChildren: async () => [] }, load).subscribe();
  };
  /** A busy machine is rarely idle, so this waits long. */
  const haveLoaded = (...pages: string[]) => vi.waitFor(() => expect(loaded).toEqual(pages), 4000);
  add(
    'PostDetailPage',
    throwError(() => new Error('offline')),
  );
  add('ChatListPage');
  add('LoginPage', NEVER);
  add('TabsPage', concat(of(null), new Observable(() => add('FeedPage')))); // Completes only after its child routes have loaded.
  await new Promise(done => setTimeout(done, 400));
  expect(loaded).toEqual([]);

  quiet.start();
  const first = ['TabsPage', 'FeedPage', 'LoginPage'];
  await haveLoaded(...first);
  quiet.preload({ data: { page: 'MenuPage' } }, () => NEVER);
  add('MenuPage');
  await haveLoaded(...first, 'MenuPage', 'PostDetailPage', 'ChatListPage');
  // Waits for the other file that `start` loads, which would otherwise arrive after the end of the test.
  await import('./modals');
});
