/*
 * Holds the player's Firebase session and answers questions about it. Starting loads the Firebase
 * code, opens the session and subscribes to its changes; the `user` field kept up to date that way
 * feeds the state, the current user and the id token. Google sign-in relies on the same start,
 * asks the phone for a credential when running natively, and then signs in or links within the
 * page. Unlike `initialize`, it lets failures reach the caller.
 */
import type { FirebaseAuthenticationPlugin } from '@capacitor-firebase/authentication';
import type { FirebaseOptions } from 'firebase/app';
import type { Auth, OAuthCredential, User } from 'firebase/auth';
import { loadOnce } from '../../core/LoadOnce.ts';
import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import type { GameSignIn, SignInState } from '../GameServices.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { isConfiguredValue } from '../RuntimeConfig.ts';

type FirebaseAuthConfig = RuntimeConfig['integrations']['firebaseAuth'];

const phoneAuth = phoneBridge.registerPlugin<FirebaseAuthenticationPlugin>('FirebaseAuthentication');
/**
 * Firebase is imported above for its types only, so its code is not fetched until this first runs.
 * Later calls get the same module again.
 */
const loadFirebase = () => import('./FirebaseWebAuth.ts');

/**
 * Identifies the player through Firebase: anonymously from the first start on, and by a Google account if they want.
 */
export class FirebaseAuthService implements GameSignIn {
  private auth: Auth | null = null;
  private user: User | null = null;
  /**
   * Does nothing until `start` has subscribed, so `dispose` can be called without a session.
   */
  private stopListening = (): void => {};
  private hasToldWhyOff = false;

  constructor(
    private readonly config: FirebaseAuthConfig,
    private readonly logger: Logger,
  ) {}

  getState(): SignInState {
    const { auth, user } = this;
    // Before a successful start the uid is null and `isAnonymous` is false, so false alone does
    // not mean that the player has an account.
    return {
      enabled: this.canRun(),
      initialized: auth !== null,
      uid: user?.uid ?? null,
      isAnonymous: user?.isAnonymous ?? false,
    };
  }

  getCurrentUser(): User | null {
    return this.user;
  }

  /** Returns the token that proves to a server who the player is. */
  async getIdToken(forceRefresh = false): Promise<string | null> {
    // With `forceRefresh`, Firebase fetches a new token even if the current one has not expired.
    return this.user ? this.user.getIdToken(forceRefresh) : null;
  }

  /** Stops following the sign-in state. */
  dispose(): void {
    this.stopListening();
  }

  /** Never rejects: a player who cannot be signed in plays on. After a failed start, the next call tries again. */
  async initialize(): Promise<User | null> {
    if (!this.canRun()) {
      this.tellWhyOff();
      return null;
    }
    try {
      await this.start();
      return this.user;
    } catch (error) {
      this.logger.warn('Failed to initialize Firebase authentication.', error);
      return null;
    }
  }

  async signInOrLinkWithGoogle(): Promise<{ user: User; linked: boolean } | null> {
    if (!this.canRun()) return null;
    // The module is needed for `signInOrLink` too; both are awaited together because neither needs
    // the other's result here.
    const [auth, { signInOrLink }] = await Promise.all([this.start(), loadFirebase()]);
    // In a browser the credential stays undefined, which leaves obtaining one to `signInOrLink`.
    const credential = phoneBridge.isNative ? await askPhoneForGoogle() : undefined;
    const result = await signInOrLink(auth, { credential, logger: this.logger });
    // Stored directly, because linking keeps the same Firebase user and does not trigger the
    // sign-in listener.
    this.user = result.user;
    return result;
  }

  private readonly start = loadOnce(async () => {
    const { openFirebaseAuth } = await loadFirebase();
    const auth = await openFirebaseAuth(toFirebaseOptions(this.config), this.logger);
    this.auth = auth;
    // The listener is first called some time later, so the user is read here to be available as
    // soon as the start resolves.
    this.user = auth.currentUser;
    this.stopListening = auth.onAuthStateChanged((user) => {
      this.user = user;
    });
    return auth;
  });

  private canRun(): boolean {
    const { enabled, mode } = this.config;
    return enabled && mode !== 'disabled' && hasFirebaseWebConfig(this.config);
  }

  private tellWhyOff(): void {
    const { enabled, mode } = this.config;
    // Says nothing if sign-in was turned off by configuration; the message is meant for missing
    // Firebase values.
    if (this.hasToldWhyOff || !enabled || mode === 'disabled') return;
    this.hasToldWhyOff = true;
    this.logger.info(
      'Firebase auth is disabled until FIREBASE_* runtime config contains real Firebase web app values.',
    );
  }
}

export function hasFirebaseWebConfig({ apiKey, authDomain, projectId, appId }: FirebaseAuthConfig): boolean {
  // All four values are required; a single unconfigured one keeps Firebase off.
  return [apiKey, authDomain, projectId, appId].every(isConfiguredValue);
}

/** Leaves out settings that are empty. */
export function toFirebaseOptions({ enabled, mode, ...settings }: FirebaseAuthConfig): FirebaseOptions {
  // `enabled` and `mode` belong to the game, not to Firebase, and are already taken out above. Of
  // the rest, `{ apiKey: 'k', projectId: '' }` becomes `{ apiKey: 'k' }`.
  return Object.fromEntries(Object.entries(settings).filter(([, value]) => value !== ''));
}

/**
 * The phone only returns the Google credential. The page signs in with it, because it holds the player's Firebase
 * session.
 */
async function askPhoneForGoogle(): Promise<OAuthCredential> {
  const { toGoogleCredential } = await loadFirebase();
  const { credential } = await phoneAuth.signInWithGoogle({ skipNativeAuth: true });
  // Also catches a missing credential, whose provider id reads as `undefined`.
  if (credential?.providerId !== 'google.com') {
    throw new Error('Firebase native Google sign-in did not return a Google credential.');
  }
  const { idToken, accessToken } = credential;
  // Either token is enough to build the credential; only the lack of both is an error.
  if (!idToken && !accessToken) throw new Error('Firebase native Google sign-in did not return an OAuth token.');
  return toGoogleCredential({ idToken, accessToken });
}
