/** The folder for a build's generated static files. Each build has its own, so that several can run at once. */
export const staticDir = () => `.cache/static/${(process.env.DIST_DIR ?? 'dist').replaceAll(/\W+/g, '-')}`;
