/** Where a build keeps the static files it makes: a folder of its own, so that several builds can run at once. */
export const staticDir = () => `.cache/static/${(process.env.DIST_DIR ?? 'dist').replaceAll(/\W+/g, '-')}`;
