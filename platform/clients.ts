import type { AuthService } from '@app/auth/auth.service';
import type { LoansService } from '@app/services/loans.service';
import type { MalaysiaService } from '@app/services/malaysia.service';
import type { NotificationService } from '@app/services/notification.service';
import type { OrdersService } from '@app/services/orders.service';
import type { OtpService } from '@app/services/otp.service';
import type { PaymentService } from '@app/services/payment.service';
import type { PgService } from '@app/services/pg.service';
import type { PostService } from '@app/services/post.service';
import type { RequirementsService } from '@app/services/requirements.service';
import type { WebService } from '@app/services/web.service';
import type { ZoltraPayService } from '@app/services/zoltra-pay.service';

/** Services of the app that send requests. */
type Client =
  | AuthService
  | LoansService
  | MalaysiaService
  | NotificationService
  | OrdersService
  | OtpService
  | PaymentService
  | PgService
  | PostService
  | RequirementsService
  | WebService
  | ZoltraPayService;
/** The body that the app's method of that name sends. */
type BodySentBy<Name extends string, Service = Client> = Service extends { [name in Name]: (...args: infer Args) => unknown }
  ? Extract<Args[number], object>
  : never;
/** Workflow requests wrap their fields in `input`. */
type FieldNamesOf<Body> = Body extends { input?: infer Input } ? Exclude<keyof Body, 'input'> | keyof NonNullable<Input> : keyof Body;

/**
 * The type of a request body: `BodyOf<'createReview'>` is what that method of the app sends, `BodyOf<{ status: string }>` is for other
 * senders. Only the field names are known. Every value is `unknown`, so each handler checks what it relies on.
 */
export type BodyOf<Sender> = { [name in FieldNamesOf<Sender extends string ? BodySentBy<Sender> : Sender>]?: unknown };
