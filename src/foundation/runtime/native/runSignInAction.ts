/** Passes what a link asks of the sign-in to the sign-in page, which is loaded for it. */
export async function runSignInAction(parameters: Record<string, string>) {
  const { loadSignIn } = await import('~/signin/loadSignIn');
  (await loadSignIn()).handleURLAction(parameters);
}
