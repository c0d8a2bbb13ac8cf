import { NgTemplateOutlet } from '@angular/common';
import { Component, type ElementRef, afterRenderEffect, computed, viewChildren } from '@angular/core';
import { metadataEntry } from '../../core/models/menu/metadata';
import { IconComponent } from '../../widgets/icon.component';
import { CustomCheckboxCardImageComponent } from '../option-cards/custom-checkbox-card-image.component';
import type { GroupNode } from '../product-form/form-nodes';
import { PdpFormBase } from '../product-page/pdp-form-base';

/** The accordion form: a section of picture tiles for each group, under a header that stays in view. */
@Component({
  selector: 'app-custom-pdp-form',
  imports: [NgTemplateOutlet, IconComponent, CustomCheckboxCardImageComponent],
  templateUrl: './custom-pdp-form.component.html',
  styleUrl: './custom-pdp-form.component.css',
})
export class CustomPdpFormComponent extends PdpFormBase {
  private readonly observedElements = viewChildren<ElementRef<HTMLElement>>('header');
  /** A header sticks one pixel above the edge, so it is pinned exactly while a part of it is out of sight. */
  private readonly headerObserver = new IntersectionObserver(
    (headers) => {
      for (const { target, intersectionRatio } of headers)
        target.classList.toggle('is-pinned', intersectionRatio < 1);
    },
    { threshold: 1 },
  );

  /** The product's groups, and after a single one those of its chosen option. */
  protected readonly sections = computed(() => {
    const form = this.productForm();
    form.revision();
    const chosen = this.topTierSelected();
    const nested = chosen && this.canNestItems(chosen) ? chosen.groups : [];
    return [...form.productFormGroup.groups.filter((group) => !form.isHidden(group)), ...nested];
  });

  constructor() {
    super();
    afterRenderEffect((release) => {
      for (const { nativeElement } of this.observedElements()) this.headerObserver.observe(nativeElement);
      release(() => this.headerObserver.disconnect());
    });
  }

  /** Gives the recursive template its type. */
  protected asGroup(group: GroupNode): GroupNode {
    return group;
  }

  /** The groups that are shown inside a section, below its tiles. */
  protected listSiblings(group: GroupNode): GroupNode[] {
    if (!metadataEntry(group.value.metadata, 'render-nested-options-as-sibling')) return [];
    return group.options.filter(({ value }) => value.selected).flatMap(({ groups }) => groups);
  }
}
