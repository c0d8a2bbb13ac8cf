/*
 * Lays the shared values, then the phone's, which win, over the settings.
 */
import { overlay } from './overlay';
import values from './stand-in';

overlay(values.both, values.phone);
