/*
 * Starts the web app, with its overlay loaded ahead of everything else.
 */
import './app/core/settings/overlay.web';
import { start } from './app/start';

void start();
