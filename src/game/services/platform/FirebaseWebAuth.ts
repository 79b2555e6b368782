import type { FirebaseOptions } from 'firebase/app';
import { FirebaseError, initializeApp } from 'firebase/app';
import type { Auth, OAuthCredential, User, UserCredential } from 'firebase/auth';
import {
  browserLocalPersistence,
  browserPopupRedirectResolver,
  GoogleAuthProvider,
  indexedDBLocalPersistence,
  initializeAuth,
  linkWithCredential,
  linkWithPopup,
  signInAnonymously,
  signInWithCredential,
  signInWithPopup,
} from 'firebase/auth';

// All that needs Firebase's own scripts. It is fetched with the first sign-in that is configured.

/** Finds the player as he was signed in last time; a new one begins without a name. */
export async function openFirebaseAuth(options: FirebaseOptions): Promise<Auth> {
  const persistence = [indexedDBLocalPersistence, browserLocalPersistence];
  const auth = initializeAuth(initializeApp(options), { persistence });
  await auth.authStateReady();
  if (!auth.currentUser) await signInAnonymously(auth);
  return auth;
}

/** What the phone's own Google dialog gave. */
export function toGoogleCredential({ idToken, accessToken }: Pick<OAuthCredential, 'idToken' | 'accessToken'>) {
  return GoogleAuthProvider.credential(idToken, accessToken);
}

/**
 * Puts a player without a name under his Google account, so that he stays the same player. An account that already
 * has a player is that player's: he is signed in instead. Without a credential the page asks for the account.
 */
export async function signInOrLink(auth: Auth, credential?: OAuthCredential): Promise<{ user: User; linked: boolean }> {
  const { currentUser } = auth;
  if (!currentUser?.isAnonymous) return { user: (await signIn(auth, credential)).user, linked: false };
  try {
    return { user: (await link(currentUser, credential)).user, linked: true };
  } catch (error) {
    if (!(error instanceof FirebaseError) || error.code !== 'auth/credential-already-in-use') throw error;
    const known = credential ?? GoogleAuthProvider.credentialFromError(error) ?? undefined;
    return { user: (await signIn(auth, known)).user, linked: false };
  }
}

function signIn(auth: Auth, credential?: OAuthCredential): Promise<UserCredential> {
  if (credential) return signInWithCredential(auth, credential);
  return signInWithPopup(auth, new GoogleAuthProvider(), browserPopupRedirectResolver);
}

function link(user: User, credential?: OAuthCredential): Promise<UserCredential> {
  if (credential) return linkWithCredential(user, credential);
  return linkWithPopup(user, new GoogleAuthProvider(), browserPopupRedirectResolver);
}
