import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { IonicRouteStrategy } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { provideIonicAngular } from '@ionic/angular/provide';

/** An empty page with the same frameworks. The app's start time is compared with it. */
@Component({ selector: 'app-page', imports: [IonContent], template: `<ion-content><button type="button">Go on</button></ion-content>` })
class EmptyPage {}

@Component({ selector: 'app-root', imports: [IonApp, IonRouterOutlet], template: `<ion-app><ion-router-outlet /></ion-app>` })
class EmptyApp {}

void bootstrapApplication(EmptyApp, {
  providers: [
    provideIonicAngular({ mode: 'md' }),
    provideRouter([{ path: '**', component: EmptyPage }]),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
  ],
});
