import { Injectable, inject } from '@angular/core';
import { build, partnerId } from '../../model/build-settings';
import type { LoginReply } from '../../model/user';
import { Platform } from '../../native/platform';
import { truecaller } from '../../native/truecaller';
import { DataService } from '../../services/data/data.service';
import { AlertService } from '../../services/ui/alert.service';

/** Signs in with the identity that the Truecaller app vouches for. */
@Injectable({ providedIn: 'root' })
export class TrueCallerOauthService {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);

  /**
   * Rejects with Truecaller's own words, such as "Not installed", or with the failed request. An answer that comes when
   * it isn't wanted any more leads nowhere.
   */
  async handleTrueCallerOauth(isWanted: () => boolean): Promise<LoginReply | undefined> {
    const proof = await (this.platform.isIos ? this.askOnIos(isWanted) : this.askOnAndroid());
    if (!isWanted()) return undefined;
    return new Promise((ok, err) =>
      this.data.verifyTrueCallerUser({ ...proof, partner: partnerId() }, ok, err),
    );
  }

  private async askOnIos(isWanted: () => boolean) {
    const { app_key = null, app_link = null } = build.AppIdentityTable.prod.meta?.truecaller ?? {};
    try {
      await truecaller.setUp({ app_key, app_link });
      const { user, verify_payload } = await truecaller.requestProfile({});
      return { user, verify_payload, version: 2 };
    } catch (error) {
      if (isWanted()) void this.alerts.tell({ text: 'Unable to Proceed' }, { text: String(wordsOf(error)) });
      throw wordsOf(error);
    }
  }

  private async askOnAndroid() {
    try {
      await truecaller.isUsable();
      const { authCode, codeVerifier } = await truecaller.verify({
        buttonColor: '#1180FF',
        buttonTextColor: '#FFFFFF',
      });
      return { code: authCode, code_verifier: codeVerifier, version: 3 };
    } catch (error) {
      throw wordsOf(error);
    }
  }
}

const wordsOf = (error: unknown) => (error instanceof Error ? error.message : error);
