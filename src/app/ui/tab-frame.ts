import { Directive, ViewChild } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

interface Tab {
  ionViewWillEnter?(): void;
  ionViewDidEnter?(): void;
  ionViewWillLeave?(): void;
}

/** The frame of some pages with a bar at its foot. Only the frame hears that the user comes or goes, so it tells the one that shows. */
@Directive()
export abstract class TabFrame<T = object> {
  @ViewChild(IonRouterOutlet) outlet?: IonRouterOutlet;
  protected left = false;
  private isBack = false;

  ionViewWillEnter(): void {
    if (this.left) this.tab()?.ionViewWillEnter?.();
    this.isBack = this.left;
    this.left = false;
  }
  ionViewDidEnter(): void {
    if (this.isBack) this.tab()?.ionViewDidEnter?.();
  }
  ionViewWillLeave(): void {
    this.left = true;
    this.tab()?.ionViewWillLeave?.();
  }
  protected tab(): (Tab & T) | undefined {
    return this.outlet?.getLastRouteView(this.outlet.getActiveStackId())?.ref.instance as (Tab & T) | undefined;
  }
}
