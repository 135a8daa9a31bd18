/** A placeholder for the administration, which a real server provides below "/admin" as a separate front end. */
const PAGE = `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Administration - K-VOR</title><link rel="icon" href="data:,">
<style>
body { margin: 0; padding: 15vh 16px; background: #f3f5f8; color: #16202c; font: 17px/28px system-ui, sans-serif }
main { max-width: 480px; margin: auto; padding: 12px 28px; border-radius: 12px; background: #fff }
h1 { font-size: 22px }
a { color: #0b6b61; font-weight: 600 }
</style>
<main>
<h1>Administration</h1>
<p>The administration is a separate application, which the demo does not include. Posts and pages are written in the app.</p>
<p><a href="/">Back to the app</a></p>
</main></html>`;

/**
 * After "/admin", the path must end or go on with a slash. So "/admin" and "/admin/users" match,
 * but "/administration" does not and stays a path of the app.
 */
export const isAdminPath = (path: string) => /^\/admin(\/|$)/.test(path);

/**
 * Creates a new response for each request, because the body of a response can only be read once.
 */
export const adminPage = () =>
  new Response(PAGE, { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
