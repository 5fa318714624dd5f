import {
  HTTP_INTERCEPTORS,
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { inject, Injectable, type Provider } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type Observable, tap, throwError } from 'rxjs';
import { isPlatformUrl } from '@app/core/back-end';
import { realmInUse } from '@app/core/session';
import { SESSION_END_WIPE, storage, switchedElsewhere } from '@app/core/storage';
import { language, translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

/**
 * The error for a request of a page that was opened for another business. Because of the status 408, pages show its
 * message with a button to try again.
 */
const otherBusinessError = (url: string, pageBusiness = ''): HttpErrorResponse =>
  new HttpErrorResponse({ status: 408, url, error: { message: translate('other-window-refusal', { before: pageBusiness }) } });

/**
 * Adds the session to the requests to the platform, and ends the session when the platform no longer accepts it. This class
 * must not inject services that send requests, because those depend on it.
 */
@Injectable()
export class TokenInterceptor implements HttpInterceptor {
  private readonly nav = inject(NavController);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const token = storage.text('accessToken');
    if (!token || !isPlatformUrl(request.url)) return next.handle(request);
    // The user has switched to another business in another window, so this request would be sent for the wrong one.
    const owners = switchedElsewhere();
    if (owners) return throwError(() => otherBusinessError(request.url, owners.here.name));

    const organization = realmInUse();
    // The platform writes its own texts, such as notifications, in the language of the app, not of the phone.
    const setHeaders: Record<string, string> = { 'accept-language': language() };
    if (organization) setHeaders['x-realm-identifier'] = organization;
    if (request.headers.has('Authorization')) return next.handle(request.clone({ setHeaders }));

    setHeaders['Authorization'] = `Bearer ${token}`;
    return next.handle(request.clone({ setHeaders })).pipe(
      tap({
        error: (failure: unknown) => {
          // A late 401 for an older session, or a second 401 for this session, must not end anything.
          const refused = failure instanceof HttpErrorResponse && failure.status === 401;
          if (refused && storage.text('accessToken') === token) this.endSession();
        },
      }),
    );
  }

  private endSession(): void {
    const business = storage.record('organization')?._id ?? '';
    storage.remove(...SESSION_END_WIPE);
    // "<id of the business>/path": `openRememberedPage` returns there after the next login.
    const here = location.pathname + location.search;
    if (here !== `/${routingURL.HomePage}`) storage.setText('pageLeft', business + here);
    void this.nav.navigateForward(`/${routingURL.LandingPagePage}`);
  }
}

export const tokenInterceptorProvider: Provider = { provide: HTTP_INTERCEPTORS, useClass: TokenInterceptor, multi: true };
