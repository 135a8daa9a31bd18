/** Ends the process with a hint if another one already uses the port, or the system does not allow it. */
import { createServer } from 'node:net';

const reasons: Record<string, string | undefined> = { EADDRINUSE: 'is in use', EACCES: 'is not allowed' };

export async function checkPort(port: number, host = 'localhost', command = 'npm start') {
  const reason = await new Promise<string | undefined>(resolve => {
    const server = createServer();
    server.once('error', (error: NodeJS.ErrnoException) => resolve(reasons[error.code ?? '']));
    server.listen(port, host, () => server.close(() => resolve(undefined)));
  });
  if (!reason) return;
  console.error(`Port ${port} ${reason}. Choose another one: PORT=${port === 5000 ? 5001 : 5000} ${command}`);
  process.exit(1);
}
