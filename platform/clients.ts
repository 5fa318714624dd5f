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

/** The clients through which the app calls. */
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
/** What their method of that name sends. */
type SentBy<Name extends string, One = Client> = One extends { [name in Name]: (...told: infer Told) => unknown }
  ? Extract<Told[number], object>
  : never;
/** What a workflow is told lies under `input`. */
type NamesIn<Body> = Body extends { input?: infer Input } ? Exclude<keyof Body, 'input'> | keyof NonNullable<Input> : keyof Body;

/**
 * A body: `BodyOf<'createReview'>` is what that method of the app sends, `BodyOf<{ status: string }>` what comes from elsewhere. Only the
 * names are sure. Anything may stand under them, so each handler checks what it relies on.
 */
export type BodyOf<By> = { [name in NamesIn<By extends string ? SentBy<By> : By>]?: unknown };
