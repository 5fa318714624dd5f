import { createEnvironmentInjector, type EnvironmentInjector, type Provider } from '@angular/core';
import { Dialog } from '@angular/cdk/dialog';
import { OVERLAY_DEFAULT_CONFIG, OverlayContainer } from '@angular/cdk/overlay';
import { MatDialog } from '@angular/material/dialog';
import { AppOverlayContainer } from './app-overlay-container';

let container: AppOverlayContainer | undefined;

/**
 * For every page module and modal that uses a date picker, an option list or the like of the component kit. Its overlays
 * are heavy, so nothing of them stands among the providers of the start.
 */
export const kitProviders: Provider[] = [
  { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
  { provide: OverlayContainer, useFactory: () => (container ??= new AppOverlayContainer()) },
];

/** Who opens the dialogs, in an injector of its own. */
export const matDialog = (root: EnvironmentInjector): MatDialog =>
  createEnvironmentInjector([...kitProviders, Dialog, MatDialog], root).get(MatDialog);
