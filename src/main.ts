import { enableProdMode } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { environment } from '@env';
import { AppComponent } from '@app/app.component';
import { appConfig } from '@app/app.config';
import '@app/core/icons';
import { passDetours } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { allWords } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

if (environment.production) enableProdMode();

async function start(): Promise<void> {
  await passDetours();
  // Whoever is signed in begins at the home: its parts come while the frameworks start. What can't be loaded is said by the router.
  if (storage.has('accessToken') && ['/', `/${routingURL.HomePage}`].includes(location.pathname))
    Promise.all([import('@app/vemo/tabs/tabs.routes'), import('@app/vemo/home-v1/home-v1.page'), allWords()]).catch(() => undefined);
  await bootstrapApplication(AppComponent, appConfig);
}
start().catch(err => console.error(err));
// A browser may keep the page as it was left.
addEventListener('pageshow', ({ persisted }) => persisted && void passDetours());
