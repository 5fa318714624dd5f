import { enableProdMode, provideZoneChangeDetection } from '@angular/core';
import { platformBrowser } from '@angular/platform-browser';
import { environment } from '@env';
import { AppModule } from '@app/app.module';
import { storage } from '@app/core/storage';
import { allWords } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

if (environment.production) enableProdMode();

// Whoever is signed in begins at the home: its parts come while the frameworks start. What can't be loaded is said by the router.
if (storage.has('accessToken') && ['/', `/${routingURL.HomePage}`].includes(location.pathname))
  Promise.all([import('@app/vemo/tabs/tabs.module'), import('@app/vemo/home-v1/home-v1.module'), allWords()]).catch(() => undefined);

platformBrowser()
  .bootstrapModule(AppModule, { applicationProviders: [provideZoneChangeDetection({ eventCoalescing: true })] })
  .catch(err => console.error(err));
