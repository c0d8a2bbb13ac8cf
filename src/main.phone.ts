/*
 * Starts the phone app; the overlay is imported first because imports run in order.
 */
import './app/core/settings/overlay.phone';
import { start } from './app/start';

void start();
