import { overlay } from './overlay';
import { loadStandInWallet, standIn } from './stand-in';

const page = new URL(location.href);

overlay(standIn(page), { isMobileApp: false, showComponentFooter: true });
loadStandInWallet(page);
