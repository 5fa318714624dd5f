import { existsSync } from 'node:fs';
import { join } from 'node:path';
import multipart from '@fastify/multipart';
import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { LARGEST_FILE } from '@app/core/file-size';
import { Answer, type Call, fullPath, type Handler, isByApp, isOpen, languageOf, type SentFile } from './area';
import { areas } from './areas';
import { callerOf, isAppItself, signedIn } from './callers';
import { Dev } from './dev';
import { APP } from './files';
import { live, type LiveEvents } from './live';
import { recordSent } from './sent';
import { Refusal, world } from './world';

export interface Platform {
  /** Where the app and all its services answer. */
  origin: string;
  /** What tests may do: sign in without a code, spoil the next answer, set a field, move the clock. */
  dev: Dev;
  /** Calls that nobody served, or that broke while being served, since the start or the last reset, as "GET /path". */
  unserved: string[];
  close(): Promise<void>;
}

export interface Options {
  /** 0 takes a free port. */
  port?: number;
  /** Says nothing about calls that nobody serves. */
  quiet?: boolean;
  /** The moment at which this world begins, for pictures that must not change. */
  now?: number;
  /** Milliseconds by which every answer is late, as on a poor line. */
  late?: number;
}

/** Starts a platform of its own, on this machine only. */
export async function startPlatform({ port = 0, quiet = false, now, late = 0 }: Options = {}): Promise<Platform> {
  const server = fastify({ bodyLimit: 64 * 2 ** 20, forceCloseConnections: true, routerOptions: { maxParamLength: 500 } });
  const platform = { origin: '', unserved: [] as string[] } as Platform;
  await server.register(multipart, { limits: { fileSize: LARGEST_FILE } });
  server.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_req, body, done) =>
    done(null, Object.fromEntries(new URLSearchParams(body as string))),
  );
  allowOtherOrigins(server);

  world.begin(now);
  const routes: string[] = [];
  platform.dev = new Dev(platform, server, routes, now, late);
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
    platform.unserved.push(call);
    if (!quiet) console.error(`\x1b[31mNobody serves ${call}\x1b[0m`);
    return reply.code(404).send(new Refusal(404, 'Not Found').body());
  });

  live.open(server.server, platform, Object.assign({}, ...areas.map(a => a.events ?? {})) as LiveEvents);
  platform.close = async () => {
    const closing = live.close();
    // Browsers open connections ahead; an unused one would delay the end by a minute.
    setImmediate(() => server.server.closeAllConnections());
    await closing;
    await server.close();
  };
  const address = await server.listen({ port, host: 'localhost' });
  platform.origin = `http://localhost:${new URL(address).port}`;
  return platform;
}

/** Framed pages and stored files live on another origin than the app. */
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
        const call = await toCall(platform, req, isByApp(handler));
        if (!isOpen(handler)) signedIn(call.caller);
        if (call.caller?.organizationId) world.languages.set(call.caller.organizationId, languageOf(call));
        const answer = await platform.dev.answer(route, req, () => answerOnce(call, handler));
        return send(reply, answer);
      } catch (error) {
        if (error instanceof Refusal) return reply.code(error.status).send(error.body());
        platform.unserved.push(`${req.method} ${req.url} (${String(error)})`);
        if (!quiet) console.error(route, error);
        return reply.code(500).send(new Refusal(500, 'Something went wrong').body());
      }
    },
  });
}

/** The app sends a request again when its answer was lost. It counts once, and gets the same answer. */
function answerOnce(call: Call, handler: Handler): unknown {
  const { 'idempotency-key': id, authorization } = call.headers;
  if (!id) return handler(call);
  const { answered } = world;
  const request = `${authorization} ${String(id)}`;
  if (!answered.has(request)) answered.set(request, new Promise(resolve => resolve(handler(call))));
  return answered.get(request);
}

function send(reply: FastifyReply, answer: unknown): unknown {
  if (answer instanceof Answer) return reply.code(answer.status).headers(answer.headers).send(answer.body);
  const text = JSON.stringify(answer ?? {});
  // A deed of which there is nothing to say.
  if (text === '{}' && reply.request.method !== 'GET') return reply.code(204).send();
  return reply.type('application/json').send(text);
}

async function toCall(platform: Platform, req: FastifyRequest, isByApp: boolean): Promise<Call> {
  const files: SentFile[] = [];
  let body = (req.body ?? {}) as Record<string, unknown>;
  if (req.isMultipart()) {
    if (Number(req.headers['content-length']) > LARGEST_FILE) throw new Refusal(413, 'File size is too large');
    body = {};
    for await (const part of req.parts()) {
      if (part.type === 'file')
        files.push({ field: part.fieldname, name: part.filename, mime: part.mimetype, bytes: await part.toBuffer() });
      else body[part.fieldname] = part.value;
    }
  }
  // What a workflow is told lies under `input`, at times with something beside it.
  const { input, ...beside } = body;
  const params = req.params as Record<string, string>;
  const caller = isByApp || !isAppItself(req.headers) ? callerOf(req.headers, params) : undefined;
  return {
    params,
    query: req.query as Call['query'],
    body: { ...beside, ...recordSent(input ?? {}) },
    files,
    headers: req.headers,
    origin: platform.origin,
    caller: caller as Call['caller'],
  };
}
