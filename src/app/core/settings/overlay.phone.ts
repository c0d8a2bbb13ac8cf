import { overlay } from './overlay';
import { standIn } from './stand-in';

overlay(standIn(new URL(location.href)));
