import { enableProdMode } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { environment } from '@env';
import { AppComponent } from '@app/app.component';
import { appConfig } from '@app/app.config';
import '@app/core/icons';
import { skipDetours } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { loadAllWords } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

if (environment.production) enableProdMode();

async function start(): Promise<void> {
  // After a visit to a partner's page, Back would otherwise show the same page twice.
  await skipDetours();
  // Signed-in users start on the home page, so its files load in parallel with the frameworks. If that fails, the router reports it.
  if (storage.has('accessToken') && ['/', `/${routingURL.HomePage}`].includes(location.pathname))
    Promise.all([import('@app/vemo/tabs/tabs.routes'), import('@app/vemo/home-v1/home-v1.page'), loadAllWords()]).catch(() => undefined);
  await bootstrapApplication(AppComponent, appConfig);
}
start().catch(err => console.error(err));
// A browser may also restore the page from its back/forward cache, without starting the app again.
addEventListener('pageshow', ({ persisted }) => persisted && void skipDetours());
