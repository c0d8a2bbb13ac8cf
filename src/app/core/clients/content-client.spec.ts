/*
 * Checks which request each content call sends, and how state records get their display names,
 * with Angular's testing backend in place of the network. Both tests start a call without awaiting
 * it, take the single open request, and then inspect or answer it. The settings object outlives a
 * test, so its base address is swapped before each one and put back afterwards.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '../settings/environment';
import { ZenmurCMSService } from './content-client';

describe('ZenmurCMSService', () => {
  const { apiBaseUrl } = environment;
  let content: ZenmurCMSService;
  let backend: HttpTestingController;

  beforeEach(() => {
    environment.apiBaseUrl = '/api';
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    content = TestBed.inject(ZenmurCMSService);
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    environment.apiBaseUrl = apiBaseUrl;
  });

  // Throws unless exactly one request is open, so a call that sends none or two fails its test.
  const only = () => backend.expectOne(() => true);

  it.each<
    [url: string, call: (content: ZenmurCMSService) => Promise<unknown>, ttl?: string, converter?: string]
  >([
    ['/content/type/nullContentPage/ref/a%2Fb', (to) => to.getCMSContent('a/b'), '600', 'cmsData'],
    ['/content/type/nullContentCard/ref/card', (to) => to.getCMSContentCard('card'), '600', 'cmsData'],
    ['/content/type/nullContentModal/ref/modal', (to) => to.getCMSModal('modal'), '600', 'cmsData'],
    [
      '/content/type/nullContentBanner/ref/Homepage-banner',
      (to) => to.getHomepageBannerCMS(),
      '600',
      'cmsData',
    ],
    ['/content/type/nullContentModalPopup/list', (to) => to.getModalPopupCMS()],
    ['/content/type/nullContentImage/list?showAll=true', (to) => to.getContentImageCMS()],
    ['/tipping-options/default', (to) => to.getCMSDefaultTips(), '600'],
    ['/7/tipping-options', (to) => to.getCMSVendorTips(7), '600'],
    ['/countries', (to) => to.getCountries()],
    ['/extras/restaurant/summary/state', (to) => to.getStates()],
    ['/extras/restaurant/summary/state/cities/TX', (to) => to.getCities('TX')],
    ['/extras/city/dallas', (to) => to.getCityInfo('/extras/city/dallas'), '600', 'locationExtra'],
  ])('reads %s', (url, call, ttl, converter) => {
    // Nothing answers this request, so the promise isn't awaited; the catch keeps a rejection from
    // surfacing as unhandled.
    call(content).catch(() => undefined);
    const { method, urlWithParams, headers } = only().request;
    expect([method, urlWithParams]).toEqual(['GET', `/api${url}`]);
    // An absent header reads as null, so a row without ttl and converter, such as /countries,
    // expects [null, null].
    expect([headers.get('ui-cache-ttl'), headers.get('ui-transformer')]).toEqual([
      ttl ?? null,
      converter ?? null,
    ]);
  });

  it('names states and provinces as the settings do, and leaves others without a name', async () => {
    // Awaiting here would hang, as the answer comes only with the flush below.
    const states = content.getStates();
    only().flush({ data: [{ name: 'TX', total: 3 }, { name: 'ON' }, { name: 'XX' }] });
    expect((await states).map(({ displayName }) => displayName)).toEqual(['Texas', 'Ontario', undefined]);
  });
});
