import { Directive, inject, signal } from '@angular/core';
import { WholeList } from '@app/core/whole-list';
import type { Choice } from '@app/records/lists';
import { RequirementsService } from '@app/services/requirements.service';

/** What a request stores of the chosen containers. */
export const containerValues = (type: string, count = '1') => ({
  display_containers: `${count} * ${type}`,
  type_of_containers: type,
  number_of_containers: count,
});

/** The base of the pickers for a type of container. */
@Directive()
export abstract class ContainerChoice {
  private readonly requirements = inject(RequirementsService);
  /** The platform keeps the container types in its list "unit". */
  readonly containers = new WholeList<Choice>(() => this.requirements.getIncoterm('unit'));
  readonly type = signal('');
  readonly count = signal('');
}
