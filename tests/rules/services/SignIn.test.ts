import { FirebaseError } from 'firebase/app';
import * as firebase from 'firebase/auth';
import { afterEach, expect, it, vi } from 'vitest';
import { createAppServices, offerGameServices } from '../../../src/game/services/AppServices.ts';
import { openPhone } from '../engine/PhoneStandIn.ts';
import { Page } from './Page.ts';

vi.mock('firebase/auth', async (importActual) => ({
  ...(await importActual<typeof firebase>()),
  initializeAuth: vi.fn(),
  linkWithCredential: vi.fn(),
  linkWithPopup: vi.fn(),
  signInAnonymously: vi.fn(),
  signInWithCredential: vi.fn(),
  signInWithPopup: vi.fn(),
}));
vi.spyOn(console, 'info').mockImplementation(() => {});
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});

const NAMELESS = { uid: 'nameless', isAnonymous: true };
const GOOGLE = { uid: 'google', isAnonymous: false };
const SETTINGS = ['API_KEY', 'AUTH_DOMAIN', 'PROJECT_ID', 'APP_ID'].map((name) => [`FIREBASE_${name}`, 'real']);

/** Opens a page on which this user is still signed in from the last visit. */
function openPage(currentUser: object | null, settings = Object.fromEntries(SETTINGS)) {
  new Page().open(settings);
  const auth = { currentUser, authStateReady: async () => {} };
  vi.mocked(firebase.initializeAuth).mockReturnValue(
    Object.assign(auth as firebase.Auth, { onAuthStateChanged: () => () => {} }),
  );
  vi.mocked(firebase.signInAnonymously).mockImplementation(async () => {
    auth.currentUser = NAMELESS;
    return { user: NAMELESS } as firebase.UserCredential;
  });
  return offerGameServices(createAppServices()).signIn;
}

const answer = (user: object) => ({ user }) as firebase.UserCredential;

afterEach(() => {
  vi.clearAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

it('knows a player again, and gives a new one a number', async () => {
  const known = openPage(GOOGLE);
  expect(known.getState()).toEqual({ enabled: true, initialized: false, uid: null, isAnonymous: false });
  await known.initialize();
  expect(known.getState()).toEqual({ enabled: true, initialized: true, uid: 'google', isAnonymous: false });
  expect(firebase.signInAnonymously).not.toHaveBeenCalled();

  const fresh = openPage(null);
  await Promise.all([fresh.initialize(), fresh.initialize()]);
  expect(fresh.getState()).toMatchObject({ uid: 'nameless', isAnonymous: true });
  expect(firebase.signInAnonymously).toHaveBeenCalledOnce();
});

it('stays off without its settings, and starts later when there is no network', async () => {
  const off = openPage(null, { FIREBASE_API_KEY: 'FAKE_FIREBASE_API_KEY_REPLACE_ME' });
  expect([await off.initialize(), await off.signInOrLinkWithGoogle(), off.getState().enabled]).toEqual([
    null,
    null,
    false,
  ]);

  const signIn = openPage(null);
  vi.mocked(firebase.signInAnonymously).mockRejectedValueOnce(new Error('no network'));
  expect([await signIn.initialize(), warn.mock.calls.length]).toEqual([null, 1]);
  expect(await signIn.initialize()).toMatchObject(NAMELESS);
});

it('keeps the player when they take a Google account, unless that has one already', async () => {
  const signIn = openPage(NAMELESS);
  vi.mocked(firebase.linkWithPopup).mockResolvedValueOnce(answer(GOOGLE));
  expect(await signIn.signInOrLinkWithGoogle()).toEqual({ user: GOOGLE, linked: true });

  const credential = {} as firebase.OAuthCredential;
  vi.spyOn(firebase.GoogleAuthProvider, 'credentialFromError').mockReturnValue(credential);
  vi.mocked(firebase.linkWithPopup).mockRejectedValueOnce(new FirebaseError('auth/credential-already-in-use', ''));
  vi.mocked(firebase.signInWithCredential).mockResolvedValueOnce(answer(GOOGLE));
  expect(await signIn.signInOrLinkWithGoogle()).toEqual({ user: GOOGLE, linked: false });
  expect(firebase.signInWithPopup).not.toHaveBeenCalled();

  vi.mocked(firebase.linkWithPopup).mockRejectedValueOnce(new FirebaseError('auth/popup-closed-by-user', ''));
  await expect(signIn.signInOrLinkWithGoogle()).rejects.toThrow();

  // No window can open in a phone app, which asks for the account itself.
  const tokens = { idToken: 'who', accessToken: 'may' };
  const signInWithGoogle = async () => ({ credential: { providerId: 'google.com', ...tokens } });
  openPhone('android', { FirebaseAuthentication: { signInWithGoogle } });
  vi.mocked(firebase.linkWithCredential).mockResolvedValueOnce(answer(GOOGLE));
  expect(await signIn.signInOrLinkWithGoogle()).toEqual({ user: GOOGLE, linked: true });
  expect(firebase.linkWithCredential).toHaveBeenCalledWith(NAMELESS, expect.objectContaining(tokens));
});
