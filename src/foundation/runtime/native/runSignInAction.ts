/** Passes the sign-in parameters of a link to the sign-in page, which is loaded if necessary. */
export async function runSignInAction(parameters: Record<string, string>) {
  const { loadSignIn } = await import('~/signin/loadSignIn');
  (await loadSignIn()).handleURLAction(parameters);
}
