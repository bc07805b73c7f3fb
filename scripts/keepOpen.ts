import { type ServerOptions, startServer } from '../server/main';
import { refusal } from './refusal';

/** What a machine says of a HOST that isn't its own, also when it can't ask others who that is. */
const noAddress = new Set(['EADDRNOTAVAIL', 'ENOTFOUND', 'EAI_AGAIN', 'EINVAL']);

/** Opens a server until whoever has started it ends it: at the first of the ports that is free. Answers its address. */
export async function keepOpen([port, ...others]: number[], options: ServerOptions): Promise<string> {
  try {
    const server = await startServer({ ...options, port });
    for (const signal of ['SIGINT', 'SIGTERM'] as const) {
      process.once(signal, () => void server.close().then(() => process.exit(0)));
    }
    return server.address;
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException;
    if (code === 'EADDRINUSE' && others.length > 0) return keepOpen(others, options);
    if (code === 'EADDRINUSE') throw refusal(`Port ${port} is taken; choose another with PORT.`);
    if (code === 'EACCES') throw refusal(`Port ${port} is for administrators only; choose a higher one with PORT.`);
    if (noAddress.has(String(code))) {
      throw refusal(`HOST=${options.host} is no address of this machine; 0.0.0.0 stands for all that it has.`);
    }
    throw error;
  }
}
