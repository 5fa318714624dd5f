import { type ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideHttpClient, withInterceptors, withInterceptorsFromDi, withXhr } from '@angular/common/http';
import { provideRouter, RouteReuseStrategy, withDisabledInitialNavigation, withPreloading, withRouterConfig } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { tokenInterceptorProvider } from '@app/auth/token.interceptor';
import { AnnouncingErrorHandler } from '@app/core/announcing-error-handler';
import { directionInterceptor } from '@app/core/direction.interceptor';
import { HistoryNav } from '@app/core/history-nav';
import { responseTimeInterceptor } from '@app/core/response-time.interceptor';
import { QuietPreloading } from '@app/core/quiet-preloading';
import { retryInterceptor } from '@app/core/retry.interceptor';
import { timeoutInterceptor } from '@app/core/timeout.interceptor';
import { slide } from '@app/core/slide';
import { isIphone } from '@app/device/phone';
import { routes } from './app.routes';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(
      routes,
      withPreloading(QuietPreloading),
      // `AppComponent` opens the first page itself.
      withDisabledInitialNavigation(),
      withRouterConfig({
        // Keeps the browser's history correct when the user decides to stay on a form.
        canceledNavigationResolution: 'computed',
        // A link to a page that doesn't exist leaves the user where they are.
        resolveNavigationPromiseOnError: true,
      }),
    ),
    // Ionic also reads options from the address. Those set here can't be changed by a link that somebody sends to the user.
    provideIonicAngular({
      mode: 'md',
      ...(isIphone() && { navAnimation: slide }),
      focusManagerPriority: ['heading'],
      // Also needed in browsers, where Back closes whatever lies over a page.
      hardwareBackButton: true,
      innerHTMLTemplatesEnabled: false,
      sanitizerEnabled: true,
      persistConfig: false,
      useSetInputAPI: true,
    }),
    { provide: ErrorHandler, useClass: AnnouncingErrorHandler },
    { provide: NavController, useClass: HistoryNav },
    // Every business, product or chat is a page of its own, so that Back leads to the previous one.
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideHttpClient(
      // With fetch, a response that is lost midway wouldn't be recognised as such.
      withXhr(),
      // The first is the outermost: the timeout covers both attempts of the retry.
      withInterceptors([responseTimeInterceptor, directionInterceptor, timeoutInterceptor, retryInterceptor]),
      withInterceptorsFromDi(),
    ),
    tokenInterceptorProvider,
  ],
};
