// The platform's interface: nothing in this app uses what follows.

import { Component } from '@angular/core';
import { PunchhRewardDetailsBase } from './punchh-reward-details-base';

/** What `PunchhService` opens when its caller names no dialog. A caller that wants content passes its own. */
@Component({ selector: 'app-punchh-reward-details', template: '' })
export class PunchhRewardDetailsComponent extends PunchhRewardDetailsBase {}
