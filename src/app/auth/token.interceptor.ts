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
import { isPlatform } from '@app/core/back-end';
import { realmInUse } from '@app/core/session';
import { SESSION_END_WIPE, storage, workedElsewhere } from '@app/core/storage';
import { language, translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';

/** What a page was made for must not go out for another business. It hasn't reached the platform, which has refused nothing. */
const notSent = (url: string, before = ''): HttpErrorResponse =>
  new HttpErrorResponse({ status: 408, url, error: { message: translate('other-window-refusal', { before }) } });

/**
 * Puts the session on the requests to the platform, and ends it when the platform no longer knows it.
 * It must not use any service that sends requests: those are made with it.
 */
@Injectable()
export class TokenInterceptor implements HttpInterceptor {
  private readonly nav = inject(NavController);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const token = storage.text('accessToken');
    if (!token || !isPlatform(request.url)) return next.handle(request);
    const other = workedElsewhere();
    if (other) return throwError(() => notSent(request.url, other.here.name));

    const organization = realmInUse();
    // What the platform writes itself, such as notifications, comes in the language of the app, not of the phone.
    const setHeaders: Record<string, string> = { 'accept-language': language() };
    if (organization) setHeaders['x-realm-identifier'] = organization;
    if (request.headers.has('Authorization')) return next.handle(request.clone({ setHeaders }));

    setHeaders['Authorization'] = `Bearer ${token}`;
    return next.handle(request.clone({ setHeaders })).pipe(
      tap({
        error: (failure: unknown) => {
          // A late refusal of an older session, or a second one of this session, ends nothing.
          const refused = failure instanceof HttpErrorResponse && failure.status === 401;
          if (refused && storage.text('accessToken') === token) this.clearCookie();
        },
      }),
    );
  }

  private clearCookie(): void {
    const business = storage.record('organization')?._id ?? '';
    storage.remove(...SESSION_END_WIPE);
    // Whoever logs in again goes on where they were.
    const here = location.pathname + location.search;
    if (here !== `/${routingURL.HomePage}`) storage.setText('pageLeft', business + here);
    void this.nav.navigateForward(`/${routingURL.LandingPagePage}`);
  }
}

export const tokenInterceptorProvider: Provider = { provide: HTTP_INTERCEPTORS, useClass: TokenInterceptor, multi: true };
