import { inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';

/** Has the phone's back button go back within this modal, which it would close otherwise. A page has its own way. */
export function onBackButton(goBack: () => unknown) {
  const modal = inject(IonModalToken, { optional: true });
  if (!modal) return;
  modal.canDismiss = async (_, role) => {
    if (role === 'backdrop') goBack();
    return role !== 'backdrop';
  };
}
