import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { build } from '../../../model/build-settings';
import { anyCamera, catalogueOf, modelsIn, searchModels } from '../../../model/catalogue';
import type { CatalogueModel } from '../../../model/catalogue';
import { DeviceCategories } from '../../../model/tables/device-categories';
import { getMiscThemeOption, getPageTheme } from '../../../model/theme';
import { isPermitted } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';
import { onBackButton } from '../../../shared/back-button';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import { setupSteps } from '../setup-steps';

const ALL = { _id: 'ALL', name: 'All', icon: '' };

/** The first step of adding a device: the user picks its model. The build chooses one of four looks. */
@Component({
  selector: 'page-device-catalog',
  templateUrl: './device-catalog.page.html',
  styleUrl: './device-catalog.page.css',
  imports: [
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    ReadStateComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class DeviceCatalogPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);
  readonly screen = thisScreen();

  @Input() homeId?: string;
  @Input() roomData?: unknown[];
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly layout = getPageTheme('DEVICE_CATALOG');
  protected readonly isPartner = !!build.partner;
  /** Looks 2 and 4 begin with the categories; the others show everything at first. */
  protected readonly beginsWithCategories = this.layout === 2 || this.layout === 4;
  protected readonly categories = [
    ...(this.beginsWithCategories ? [] : [ALL]),
    ...Object.entries(DeviceCategories).map(([_id, { display_name: name }]) => ({
      _id,
      name,
      icon: `url("assets/icon/devicetypes/${name.replaceAll(' ', '_')}.svg")`,
    })),
  ];
  protected readonly hidesCategories = getMiscThemeOption('dont_show_device_cat');

  protected models: CatalogueModel[] = [];
  protected category = ALL._id;
  protected searched = '';
  protected selected?: CatalogueModel;

  protected readonly all = reading<CatalogueModel[]>((ok, err) =>
    this.data.getAllDevTypes((records) => {
      const all = [...catalogueOf(records), anyCamera()];
      this.models = this.isSearching ? searchModels(all, this.searched) : modelsIn(all, this.category);
      ok(all);
    }, err),
  );

  constructor() {
    onBackButton(() => this.goBack());
  }

  protected get isSearching() {
    return !!this.searched.trim();
  }

  protected get showsCategories() {
    return this.beginsWithCategories && !this.isSearching && this.category === ALL._id;
  }

  protected get canGoOn() {
    return !!this.selected && setupSteps(this.selected).length > 0;
  }

  /** Looks through all models, whatever shelf the user came from. */
  protected search(text: string) {
    this.searched = text;
    this.category = ALL._id;
    this.models = searchModels(this.all.value ?? [], text);
  }

  protected choose(category: string) {
    this.category = category;
    // What was searched for shows on every shelf.
    if (!this.isSearching) this.models = modelsIn(this.all.value ?? [], category);
    // The tabs only turn to another shelf.
    if (this.layout !== 3) this.selected = undefined;
  }

  protected select(model: CatalogueModel, tile: EventTarget | null) {
    this.selected = model;
    // What can be chosen for the model appears beneath its tile, perhaps out of sight.
    if (model.dimmers?.length)
      setTimeout(() => (tile as Element).nextElementSibling?.scrollIntoView({ block: 'nearest' }));
  }

  protected goBack() {
    if (this.beginsWithCategories && !this.showsCategories) this.search('');
    else void this.screen.close();
  }

  protected async goNext() {
    const model = this.selected!;
    const [step] = setupSteps(model);
    if (step === 'ConfigureQRPage' && !(await this.mayUseCamera())) return;
    const { homeId, roomData } = this;
    void this.PROCESS_MODALS.open(step, { step_no: 2, homeId, roomData, type_details: model });
  }

  /** Asks again as often as the user wants. */
  private async mayUseCamera(): Promise<boolean> {
    if (!this.platform.isAndroid || (await isPermitted('android.permission.CAMERA'))) return true;
    const isAskedAgain = await this.alerts.confirm({
      title: 'DeviceCatalogPage.permissionsNotGranted',
      message: 'DeviceCatalogPage.permissionsNotGrantedDesc1',
      ok: 'common.retry',
    });
    return isAskedAgain && this.mayUseCamera();
  }

  protected ordinal = (index: number) => ['st', 'nd', 'rd'][index] ?? 'th';

  protected picture = ({ product_img, base_device_type, img_src }: CatalogueModel) =>
    product_img || base_device_type?.product_img || img_src;

  protected replace(image: EventTarget | null) {
    const picture = image as HTMLImageElement;
    if (!picture.src.endsWith('NONE.png')) picture.src = 'assets/img/NONE.png';
  }
}
