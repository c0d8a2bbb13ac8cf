/*
 * Lays the web's switches first, so that deployment values can override them.
 */
import { overlay } from './overlay';
import values from './stand-in';

overlay({ isMobileApp: false, showComponentFooter: true }, values.both, values.web);
