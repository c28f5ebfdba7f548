import type { InitializeOptions } from '@capgo/capacitor-social-login';
import { NotHere, onPhone } from './platform';

/** How the networks know this app; a phone build defines it. */
declare const ORVANE_SOCIAL_APPS: Pick<InitializeOptions, 'facebook' | 'google'> | undefined;

export type SocialNetwork = 'facebook' | 'google';

const socialApps = () => (typeof ORVANE_SOCIAL_APPS === 'undefined' ? {} : ORVANE_SOCIAL_APPS);

/** A build without the network's ids, such as a browser's, has no way to sign in there. */
export const leftOut = (network: SocialNetwork): boolean => !socialApps()[network];

/** Lets the user sign in at the network and gives the access token. */
export async function socialAccessToken(network: SocialNetwork): Promise<string> {
  const token = onPhone() && (await askNetwork(network));
  if (!token) throw new NotHere();
  return token;
}

async function askNetwork(network: SocialNetwork): Promise<string | undefined> {
  const apps = socialApps();
  if (!apps[network]) return undefined;
  const { SocialLogin } = await import('@capgo/capacitor-social-login');
  await SocialLogin.initialize({ [network]: apps[network] });
  if (network === 'facebook') {
    const { result } = await SocialLogin.login({
      provider: 'facebook',
      options: { permissions: ['public_profile', 'email'] },
    });
    // Android leaves the token out of its answer whenever the network has given an ID token as well.
    return result.accessToken?.token ?? (await SocialLogin.getAuthorizationCode({ provider: 'facebook' })).accessToken;
  }
  const { result } = await SocialLogin.login({ provider: 'google', options: {} });
  return result.responseType === 'online' ? result.accessToken?.token : undefined;
}
