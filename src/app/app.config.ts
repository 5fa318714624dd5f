import { type ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideHttpClient, withInterceptors, withInterceptorsFromDi, withXhr } from '@angular/common/http';
import { provideRouter, RouteReuseStrategy, withDisabledInitialNavigation, withPreloading, withRouterConfig } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { tokenInterceptorProvider } from '@app/auth/token.interceptor';
import { BrokenParts } from '@app/core/broken';
import { directionInterceptor } from '@app/core/direction.interceptor';
import { HistoryNav } from '@app/core/history-nav';
import { paceInterceptor } from '@app/core/pace.interceptor';
import { QuietPreloading } from '@app/core/quiet-preloading';
import { repeatInterceptor } from '@app/core/repeat.interceptor';
import { silenceInterceptor } from '@app/core/silence.interceptor';
import { slide } from '@app/core/slide';
import { isIphone } from '@app/device/phone';
import { routes } from './app.routes';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(
      routes,
      withPreloading(QuietPreloading),
      withDisabledInitialNavigation(),
      withRouterConfig({
        // Who stays on a form after all finds the same pages before it as ever.
        canceledNavigationResolution: 'computed',
        // A link to a page that doesn't exist leaves the user where they are.
        resolveNavigationPromiseOnError: true,
      }),
    ),
    // Named here, the last three can't be changed by an address that somebody was sent.
    provideIonicAngular({
      mode: 'md',
      ...(isIphone() && { navAnimation: slide }),
      focusManagerPriority: ['heading'],
      // In a browser, too, where Back closes what lies over a page.
      hardwareBackButton: true,
      innerHTMLTemplatesEnabled: false,
      sanitizerEnabled: true,
      persistConfig: false,
      useSetInputAPI: true,
    }),
    { provide: ErrorHandler, useClass: BrokenParts },
    { provide: NavController, useClass: HistoryNav },
    // Another business, product or chat is a page of its own, so that Back leads to the one before.
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideHttpClient(
      withXhr(),
      withInterceptors([paceInterceptor, directionInterceptor, silenceInterceptor, repeatInterceptor]),
      withInterceptorsFromDi(),
    ),
    tokenInterceptorProvider,
  ],
};
