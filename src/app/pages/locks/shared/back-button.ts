import { inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';

/** Has the phone's back button go back within this modal, which it would close otherwise. */
export function onBackButton(goBack: () => unknown) {
  inject(IonModalToken).canDismiss = async (_, role) => {
    if (role === 'backdrop') goBack();
    return role !== 'backdrop';
  };
}
