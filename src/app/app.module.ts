import { ErrorHandler, NgModule } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { provideHttpClient, withInterceptors, withInterceptorsFromDi } from '@angular/common/http';
import { RouteReuseStrategy } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { tokenInterceptorProvider } from '@app/auth/token.interceptor';
import { BrokenParts } from '@app/core/broken';
import { directionInterceptor } from '@app/core/direction.interceptor';
import { HistoryNav } from '@app/core/history-nav';
import { silenceInterceptor } from '@app/core/silence.interceptor';
import { AppComponent } from './app.component';
import { AppRoutingModule } from './app-routing.module';

@NgModule({
  declarations: [AppComponent],
  imports: [BrowserModule, AppRoutingModule, IonApp, IonRouterOutlet],
  providers: [
    // Named here, the last three can't be changed by an address that somebody was sent.
    provideIonicAngular({
      mode: 'md',
      focusManagerPriority: ['heading'],
      // In a browser, too, where Back closes what lies over a page.
      hardwareBackButton: true,
      innerHTMLTemplatesEnabled: false,
      sanitizerEnabled: true,
      persistConfig: false,
    }),
    { provide: ErrorHandler, useClass: BrokenParts },
    { provide: NavController, useClass: HistoryNav },
    // Another business, product or chat is a page of its own, so that Back leads to the one before.
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideHttpClient(withInterceptors([directionInterceptor, silenceInterceptor]), withInterceptorsFromDi()),
    tokenInterceptorProvider,
  ],
  bootstrap: [AppComponent],
})
export class AppModule {}
