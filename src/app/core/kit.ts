import { createEnvironmentInjector, type EnvironmentInjector } from '@angular/core';
import { Dialog } from '@angular/cdk/dialog';
import { OVERLAY_DEFAULT_CONFIG, OverlayContainer } from '@angular/cdk/overlay';
import { MatDialog } from '@angular/material/dialog';
import { AppOverlayContainer } from './app-overlay-container';

/** Who opens the dialogs. They are heavy, so they have an injector of their own, made with the first of them. */
export const matDialog = (root: EnvironmentInjector): MatDialog =>
  createEnvironmentInjector(
    [
      { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
      { provide: OverlayContainer, useClass: AppOverlayContainer },
      Dialog,
      MatDialog,
    ],
    root,
  ).get(MatDialog);
