package com.orvane.app;

import android.content.Intent;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.PluginHandle;
import ee.forgr.capacitor.social.login.GoogleProvider;
import ee.forgr.capacitor.social.login.SocialLoginPlugin;

public class MainActivity extends BridgeActivity {

    /** Google's question for consent answers here, and the sign-in waits for that answer without limit. */
    @Override
    protected void onActivityResult(int requestCode, int resultCode, Intent data) {
        super.onActivityResult(requestCode, resultCode, data);
        boolean fromGoogle =
            requestCode >= GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MIN && requestCode < GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MAX;
        PluginHandle socialLogin = fromGoogle && getBridge() != null ? getBridge().getPlugin("SocialLogin") : null;
        if (socialLogin != null) {
            ((SocialLoginPlugin) socialLogin.getInstance()).handleGoogleLoginIntent(requestCode, data);
        }
    }
}
