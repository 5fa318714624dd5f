import { enableProdMode, provideZoneChangeDetection } from '@angular/core';
import { platformBrowser } from '@angular/platform-browser';
import { environment } from '@env';
import { AppModule } from '@app/app.module';
import { passDetours } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { allWords } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

if (environment.production) enableProdMode();

async function start(): Promise<void> {
  await passDetours();
  // Whoever is signed in begins at the home: its parts come while the frameworks start. What can't be loaded is said by the router.
  if (storage.has('accessToken') && ['/', `/${routingURL.HomePage}`].includes(location.pathname))
    Promise.all([import('@app/vemo/tabs/tabs.module'), import('@app/vemo/home-v1/home-v1.module'), allWords()]).catch(() => undefined);
  await platformBrowser().bootstrapModule(AppModule, { applicationProviders: [provideZoneChangeDetection({ eventCoalescing: true })] });
}
start().catch(err => console.error(err));
// A browser may keep the page as it was left.
addEventListener('pageshow', ({ persisted }) => persisted && void passDetours());
