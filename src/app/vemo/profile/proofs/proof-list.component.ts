import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';
import type { Proof } from '@app/records/verification';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { StatusComponent, type Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import type { ProofFlow, ProofStatus } from './proof-flow';

const ICONS: Record<Exclude<ProofStatus, ''> | 'held' | 'missing', string> = {
  Approved: 'checkmark-circle-outline',
  Pending: 'time-outline',
  Rejected: 'alert-circle-outline',
  Uploaded: 'checkmark-circle-outline',
  held: 'checkmark-circle-outline',
  missing: 'ellipse-outline',
};

/** The proofs of a form: which are there, which are missing, and which were rejected and why. */
@Component({
  selector: 'app-proof-list',
  imports: [BusyComponent, IonIcon, NotTranslatePipe, StatusComponent],
  styles: `
    li {
      align-items: flex-start;
      padding: 14px 0;
    }
    ion-icon {
      color: var(--zg-ink-3);
      &.good {
        color: var(--zg-good);
      }
      &.info {
        color: var(--zg-info);
      }
      &.wait {
        color: var(--zg-wait);
      }
      &.bad {
        color: var(--zg-bad);
      }
    }
    app-status {
      margin-top: 4px;
    }
    .hint {
      margin-top: 2px;
    }
    .link {
      margin-bottom: -10px;
    }
  `,
  template: `
    @let flow = this.flow();
    <div class="sec-h">
      <h2>{{ 'documents' | notTranslate }}</h2>
      <span class="small dim" role="status">{{ count() }}</span>
    </div>
    <ul class="list">
      @for (proof of flow.requiredProofs(); track proof.documents_key) {
        @let state = stateOf(proof);
        @let key = proof.documents_key;
        @let held = flow.getDocProofType(key);
        <li>
          <ion-icon [name]="state.icon" [class]="state.tone" aria-hidden="true" />
          <span class="grow">
            <b>{{ proof.documents_type | notTranslate }}</b>
            <small>{{ documentTypes(proof) }}</small>
            <app-status [tone]="state.tone">{{ state.word | notTranslate }}</app-status>
            @if (state.tone === 'bad') {
              @for (reason of reasons(proof); track $index) {
                <p class="hint bad">{{ reason | notTranslate }}</p>
              }
            }
            @if (held && !isLocked(proof) && proof.documents_sub_type.length > 1) {
              <button class="link" type="button" [disabled]="flow.documentUploadBtnDisabled" (click)="flow.uploadProof(key, page())">
                {{ 'use-another-paper' | notTranslate }}
              </button>
            }
          </span>
          @if (!isLocked(proof)) {
            <button
              class="btn soft slim auto"
              type="button"
              [appBusy]="flow.openingKey() === key"
              [disabled]="flow.documentUploadBtnDisabled"
              [attr.aria-label]="actionName(proof)"
              (click)="act(proof)"
            >
              {{ action(proof) | notTranslate }}
            </button>
          }
        </li>
      }
    </ul>
    @if (flow.isSettled) {
      <p class="dim">{{ (isWaiting() ? 'documents-sent-text' : 'nothing-to-do-now') | notTranslate }}</p>
    }
  `,
})
export class ProofListComponent {
  readonly flow = input.required<ProofFlow>();
  /** Passed on to the dialog for a document. */
  readonly page = input<string>();

  readonly count = computed(() => {
    const flow = this.flow();
    const refused = flow.fieldRejectedReason().length;
    return translate('count-of-documents', { count: Math.max(0, flow.documents().length - refused), all: flow.requiredProofs().length });
  });
  stateOf({ documents_key, documents_sub_type }: Proof): { tone: Tone; icon: string; word: string } {
    const flow = this.flow();
    const state = flow.getDocumentStatus(documents_sub_type) || (flow.getDocProofType(documents_key) ? 'held' : 'missing');
    return { tone: toneOf(state), icon: ICONS[state], word: state === 'held' ? 'ready-to-send' : state };
  }
  readonly isWaiting = computed(() => {
    const flow = this.flow();
    return flow.requiredProofs().some(({ documents_sub_type }) => flow.getDocumentStatus(documents_sub_type) === 'Pending');
  });
  isLocked({ documents_sub_type }: Proof): boolean {
    return this.flow().getEnableUploadBtn(documents_sub_type);
  }
  /** The type of the existing document, else all accepted types. */
  documentTypes({ documents_key, documents_sub_type }: Proof): string {
    const held = this.flow().getDocProofType(documents_key)?.proof_type;
    return held ? translate(held) : documents_sub_type.map(({ text }) => translate(text)).join(` ${translate('or')} `);
  }
  reasons({ documents_key, documents_sub_type: [first] }: Proof): string[] {
    const flow = this.flow();
    const said = flow.fieldRejectedReason().flatMap(({ name, reason }) => (name === first?.text && reason) || []);
    return said.length ? said : [flow.getDocProofType(documents_key)?.comments ?? ''].filter(Boolean);
  }

  action(proof: Proof): string {
    if (!this.flow().getDocProofType(proof.documents_key)) return 'add';
    return this.stateOf(proof).tone === 'bad' ? 'replace' : 'change';
  }
  actionName(proof: Proof): string {
    return `${translate(this.action(proof))}: ${translate(proof.documents_type)}`;
  }
  act({ documents_key }: Proof): void {
    const [flow, page] = [this.flow(), this.page()];
    const held = flow.getDocProofType(documents_key);
    if (held) void flow.editDocument(documents_key, page, held.proof_type);
    else void flow.uploadProof(documents_key, page);
  }
}
