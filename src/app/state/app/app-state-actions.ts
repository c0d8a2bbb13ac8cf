import { Injectable } from '@angular/core';
import { AccountActions } from '../flows/account-actions';

/**
 * The one service through which screens change the state. Its operations stand by flow in the files below
 * `flows/`, each building on the one before.
 */
@Injectable({ providedIn: 'root' })
export class AppStateActions extends AccountActions {}
