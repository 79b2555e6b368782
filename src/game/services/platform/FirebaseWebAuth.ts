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
import type { Logger } from '../../core/Logger.ts';

// Everything that needs the Firebase SDK. Imported only if sign-in is configured.

/** Restores the player's last session; a new player is signed in anonymously. */
export async function openFirebaseAuth(options: FirebaseOptions, logger: Logger): Promise<Auth> {
  const persistence = [indexedDBLocalPersistence, browserLocalPersistence];
  const auth = initializeAuth(initializeApp(options), { persistence });
  await auth.authStateReady();
  if (auth.currentUser) return auth;
  const { user } = await signInAnonymously(auth);
  logger.info('Firebase anonymous auth initialized.', { uid: user.uid });
  return auth;
}

export function toGoogleCredential({ idToken, accessToken }: Pick<OAuthCredential, 'idToken' | 'accessToken'>) {
  return GoogleAuthProvider.credential(idToken, accessToken);
}

/**
 * Links an anonymous player to their Google account, so that they stay the same player. If the account already belongs to
 * another player, they are signed in as that player. Without a credential, the page asks for the account.
 */
export async function signInOrLink(
  auth: Auth,
  { credential, logger }: { credential?: OAuthCredential; logger: Logger },
): Promise<{ user: User; linked: boolean }> {
  const { currentUser } = auth;
  if (!currentUser?.isAnonymous) return { user: (await signIn(auth, credential)).user, linked: false };
  try {
    return { user: (await link(currentUser, credential)).user, linked: true };
  } catch (error) {
    if (!isCredentialInUseError(error)) {
      logger.warn('Failed to link Firebase anonymous user to Google.', error);
      throw error;
    }
    logger.info('Firebase Google account is already linked; signing in instead.');
    const known = credential ?? GoogleAuthProvider.credentialFromError(error) ?? undefined;
    return { user: (await signIn(auth, known)).user, linked: false };
  }
}

export function isCredentialInUseError(error: unknown): error is FirebaseError {
  return error instanceof FirebaseError && error.code === 'auth/credential-already-in-use';
}

function signIn(auth: Auth, credential?: OAuthCredential): Promise<UserCredential> {
  if (credential) return signInWithCredential(auth, credential);
  return signInWithPopup(auth, new GoogleAuthProvider(), browserPopupRedirectResolver);
}

function link(user: User, credential?: OAuthCredential): Promise<UserCredential> {
  if (credential) return linkWithCredential(user, credential);
  return linkWithPopup(user, new GoogleAuthProvider(), browserPopupRedirectResolver);
}
