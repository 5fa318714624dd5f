import { existsSync } from 'node:fs';
import { join } from 'node:path';
import multipart from '@fastify/multipart';
import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { MAX_FILE_SIZE } from '@app/core/file-size';
import { areas } from './areas';
import { callerOf, isAppItself, requireSignIn } from './callers';
import { Dev } from './dev';
import {
  RawResponse,
  type Call,
  fullPath,
  type Handler,
  acceptsAppCredential,
  isOpenToGuests,
  languageOf,
  type SentFile,
} from './endpoint';
import { APP } from './files';
import { live, type LiveEvents } from './live';
import { readObject } from './read-input';
import { Refusal, world } from './world';

export interface Platform {
  /** The URL of the app and all its services. */
  origin: string;
  /** The controls for tests: sign in without a code, manipulate the next response, set a field, move the clock. */
  dev: Dev;
  /** Requests that have no route or whose handler crashed, since the start or the last reset, as "GET /path". */
  unhandledRequests: string[];
  close(): Promise<void>;
}

interface Options {
  /** 0 picks a free port. */
  port?: number;
  /** Logs neither requests without a route nor crashed handlers. */
  quiet?: boolean;
  /** The time at which this world begins, for screenshots that must not change. */
  now?: number;
  /** The delay of every response in milliseconds, as on a slow connection. */
  delay?: number;
}

/** Starts a new platform that only this machine can reach. */
export async function startPlatform({ port = 0, quiet = false, now, delay = 0 }: Options = {}): Promise<Platform> {
  const server = fastify({ bodyLimit: 64 * 2 ** 20, forceCloseConnections: true, routerOptions: { maxParamLength: 500 } });
  const platform = { origin: '', unhandledRequests: [] as string[] } as Platform;
  await server.register(multipart, { limits: { fileSize: MAX_FILE_SIZE } });
  server.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_req, body, done) =>
    done(null, Object.fromEntries(new URLSearchParams(body as string))),
  );
  allowOtherOrigins(server);

  world.begin(now);
  const routes: string[] = [];
  platform.dev = new Dev(platform, server, routes, now, delay);
  for (const area of areas)
    for (const [route, handler] of Object.entries(area.default)) {
      routes.push(route);
      serve(server, platform, route, handler, quiet);
    }
  platform.dev.serve();

  await server.register(fastifyStatic, { root: APP, serve: false, preCompressed: true });
  server.setNotFoundHandler((req, reply) => {
    if (req.method === 'GET' || req.method === 'HEAD') {
      const file = decodeURI(req.url.split('?')[0]);
      if (file !== '/' && existsSync(join(APP, file))) return reply.sendFile(file);
      if ((file === '/' || req.headers.accept?.includes('text/html')) && existsSync(join(APP, 'index.html')))
        return reply.sendFile('index.html');
    }
    const call = `${req.method} ${req.url}`;
    platform.unhandledRequests.push(call);
    if (!quiet) console.error(`\x1b[31mNobody serves ${call}\x1b[0m`);
    return reply.code(404).send(new Refusal(404, 'Not Found').body());
  });

  live.open(server.server, platform, Object.assign({}, ...areas.map(a => a.events ?? {})) as LiveEvents);
  platform.close = async () => {
    const closing = live.close();
    // Browsers open spare connections in advance; an unused one would delay closing by a minute.
    setImmediate(() => server.server.closeAllConnections());
    await closing;
    await server.close();
  };
  const address = await server.listen({ port, host: 'localhost' });
  platform.origin = `http://localhost:${new URL(address).port}`;
  return platform;
}

/** Allows cross-origin requests, which framed pages send. */
function allowOtherOrigins(server: FastifyInstance): void {
  server.addHook('onRequest', async (req, reply) => {
    if (!req.headers.origin) return;
    reply.headers({ 'access-control-allow-origin': '*', 'access-control-expose-headers': 'Location, Content-Disposition' });
    if (req.method !== 'OPTIONS') return;
    reply.headers({
      'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
      'access-control-allow-headers': req.headers['access-control-request-headers'] ?? '*',
    });
    await reply.code(204).send();
  });
}

function serve(server: FastifyInstance, platform: Platform, route: string, handler: Handler, quiet: boolean): void {
  const { method, url } = fullPath(route);
  server.route({
    method,
    url,
    handler: async (req, reply) => {
      world.tick();
      try {
        const call = await toCall(platform, req, acceptsAppCredential(handler));
        if (!isOpenToGuests(handler)) requireSignIn(call.caller);
        if (call.caller?.organizationId) world.languages.set(call.caller.organizationId, languageOf(call));
        const response = await platform.dev.respond(route, req, () => runOnce(call, handler));
        return send(reply, response);
      } catch (error) {
        if (error instanceof Refusal) return reply.code(error.status).send(error.body());
        platform.unhandledRequests.push(`${req.method} ${req.url} (${String(error)})`);
        if (!quiet) console.error(route, error);
        return reply.code(500).send(new Refusal(500, 'Something went wrong').body());
      }
    },
  });
}

/** The app retries a request whose response was lost. Its idempotency key makes it run only once and return the same response. */
function runOnce(call: Call, handler: Handler): unknown {
  const { 'idempotency-key': id, authorization } = call.headers;
  if (!id) return handler(call);
  const { responsesByKey } = world;
  const request = `${authorization} ${String(id)}`;
  if (!responsesByKey.has(request)) responsesByKey.set(request, new Promise(resolve => resolve(handler(call))));
  return responsesByKey.get(request);
}

function send(reply: FastifyReply, response: unknown): unknown {
  if (response instanceof RawResponse) return reply.code(response.status).headers(response.headers).send(response.body);
  const text = JSON.stringify(response ?? {});
  // The handler had nothing to return.
  if (text === '{}' && reply.request.method !== 'GET') return reply.code(204).send();
  return reply.type('application/json').send(text);
}

async function toCall(platform: Platform, req: FastifyRequest, allowsAppCredential: boolean): Promise<Call> {
  const files: SentFile[] = [];
  let body = (req.body ?? {}) as Record<string, unknown>;
  if (req.isMultipart()) {
    if (Number(req.headers['content-length']) > MAX_FILE_SIZE) throw new Refusal(413, 'File size is too large');
    body = {};
    for await (const part of req.parts()) {
      if (part.type === 'file') files.push({ name: part.filename, mime: part.mimetype, bytes: await part.toBuffer() });
      else body[part.fieldname] = part.value;
    }
  }
  // Workflow requests wrap their fields in `input`, sometimes with other fields beside it.
  const { input, ...beside } = body;
  const params = req.params as Record<string, string>;
  const caller = allowsAppCredential || !isAppItself(req.headers) ? callerOf(req.headers, params) : undefined;
  return {
    params,
    query: req.query as Call['query'],
    body: { ...beside, ...readObject(input ?? {}) },
    files,
    headers: req.headers,
    origin: platform.origin,
    caller: caller as Call['caller'],
  };
}
