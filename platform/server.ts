import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest, type HTTPMethods } from 'fastify';
import multipart from '@fastify/multipart';
import fastifyStatic from '@fastify/static';
import { Answer, type Area, BASES, type Call, type Handler, isOpen, type SentFile } from './area';
import { Refusal, World } from './world';

const here = dirname(fileURLToPath(import.meta.url));

export interface Platform {
  /** Where the app and all its services answer. */
  origin: string;
  world: World;
  /** Calls that nobody served since the start or the last reset, as "GET /path". */
  unserved: string[];
  close(): Promise<void>;
}

/** All area files of the folder, so that a new area is a new file and nothing else. */
async function loadAreas(): Promise<Area[]> {
  const folder = join(here, 'areas');
  const files = readdirSync(folder)
    .filter(f => f.endsWith('.ts') && !f.endsWith('.test.ts'))
    .sort();
  return Promise.all(files.map(async f => ((await import(pathToFileURL(join(folder, f)).href)) as { default: Area }).default));
}

function fullPath(route: string): { method: HTTPMethods; url: string } {
  const [method, path] = route.split(' ');
  const [base, ...rest] = path.split('/');
  if (!(base in BASES)) throw new Error(`No base ${base} in "${route}"`);
  return { method: method as HTTPMethods, url: [BASES[base as keyof typeof BASES], ...rest].join('/') };
}

/** Starts a platform of its own on a free port (port 0) or the given one, on this machine only. */
export async function startPlatform({ port = 0, app = join(here, '../dist/app'), quiet = false } = {}): Promise<Platform> {
  const server = fastify({ bodyLimit: 64 * 2 ** 20 });
  const platform: Platform = { origin: '', world: new World(), unserved: [], close: () => server.close() };
  await server.register(multipart, { limits: { fileSize: 64 * 2 ** 20 } });
  server.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_req, body, done) =>
    done(null, Object.fromEntries(new URLSearchParams(body as string))),
  );

  for (const area of await loadAreas()) for (const [route, handler] of Object.entries(area)) serve(server, platform, route, handler);

  if (existsSync(app)) await server.register(fastifyStatic, { root: app, wildcard: false });
  server.setNotFoundHandler((req, reply) => {
    if (req.method === 'GET' && req.headers.accept?.includes('text/html') && existsSync(app)) return reply.sendFile('index.html');
    const call = `${req.method} ${req.url}`;
    platform.unserved.push(call);
    if (!quiet) console.error(`\x1b[31mNobody serves ${call}\x1b[0m`);
    return reply.code(404).send(new Refusal(404, 'Not Found').body());
  });

  const address = await server.listen({ port, host: 'localhost' });
  platform.origin = `http://localhost:${new URL(address).port}`;
  return platform;
}

function serve(server: FastifyInstance, platform: Platform, route: string, handler: Handler): void {
  const { method, url } = fullPath(route);
  server.route({
    method,
    url,
    handler: async (req, reply) => {
      platform.world.tick();
      try {
        return send(reply, await handler(await toCall(platform, req, isOpen(handler))));
      } catch (error) {
        if (error instanceof Refusal) return reply.code(error.status).send(error.body());
        console.error(route, error);
        return reply.code(500).send(new Refusal(500, 'Something went wrong').body());
      }
    },
  });
}

function send(reply: FastifyReply, answer: unknown): unknown {
  if (answer instanceof Answer) return reply.code(answer.status).headers(answer.headers).send(answer.body);
  return reply.type('application/json').send(JSON.stringify(answer ?? {}));
}

async function toCall(platform: Platform, req: FastifyRequest, _open: boolean): Promise<Call> {
  const files: SentFile[] = [];
  let body = (req.body ?? {}) as Record<string, unknown>;
  if (req.isMultipart()) {
    body = {};
    for await (const part of req.parts()) {
      if (part.type === 'file')
        files.push({ field: part.fieldname, name: part.filename, mime: part.mimetype, bytes: await part.toBuffer() });
      else body[part.fieldname] = part.value;
    }
  }
  return {
    world: platform.world,
    params: req.params as Record<string, string>,
    query: req.query as Call['query'],
    body,
    files,
    headers: req.headers,
    origin: platform.origin,
    caller: undefined as never,
  };
}
