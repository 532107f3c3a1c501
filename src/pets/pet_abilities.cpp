/*
 * Fills the lines that tell a pet's abilities, for two panels that share one row class. Both show
 * the basic ability in a fixed object and the further slots as a list numbered from 1, and both
 * work out title and value through `PetAbility`. One panel only displays, and explains closed or
 * empty slots. The other lists open slots and keeps the chosen one in `SelectedSlot`, which its
 * rows, its taps and `SelectedAbilityId` share.
 */
#include "pets/pet_abilities.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "rules/pet_rules.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/panel.h"

namespace {

const TemplateClass<UIAbilityItem> row{"UIAbilityItem", "ITEM_PET_ABILITY_SELECT_ITEM"};
const TemplateUseOf<UIAbilityItem> smallRow{"ITEM_PET_ABILITY_ITEM"};
const TemplateClass<ITEM_pet_addtional_ability> line{"ITEM_pet_addtional_ability",
                                                     "ITEM_PET_ADDTIONAL_ABILITY"};
const engine::ComponentClass<UIPetAbilityList> list{"UIPetAbilityList"};
const engine::ComponentClass<UIPetAbilityListAdditional> choice{"UIPetAbilityListAdditional"};

// Slot numbers start here, so further slot n lies at index n - 1 of the pet's arrays and of the
// intelligence table.
constexpr int32_t basic = 0;

// The intelligence that opens each further slot; null when no table tells it.
const std::array<int32_t, 6>* neededForSlots() {
  const PET_STATUS_DATA* wits = tables().PetStatus.find(Define::PET_STATUS_TYPES::Inteligence);
  return wits ? &wits->increaseExtendAbilitySlot : nullptr;
}

// A count of 3 gives 1, 2, 3. A negative count gives an empty list, and one above the maximum is
// cut to it.
std::vector<int32_t> furtherSlots(int32_t count) {
  std::vector<int32_t> slots(std::clamp(count, 0, Define::MAX_PET_EXTEND_ABILITY_SLOT));
  std::iota(slots.begin(), slots.end(), 1);
  return slots;
}

}  // namespace

// The table is keyed by ability and pet level together. Slot 2 takes the second further ability
// and adds its own bonus plus the pet's additional reward; the basic slot adds only its own bonus.
// Without a table row, `row` stays null and `value` 0.
PetAbility::PetAbility(const USER_PET_INFO& pet, int32_t slot) {
  const int32_t id = slot == basic ? pet.baseAbility : pet.extendAbility.at(slot - 1);
  row = tables().PetAbilities.find({id, pet.level});
  if (!row) return;
  value = row->abilityValue + (slot == basic ? pet.baseAbilityAddStatValue
                                             : pet.extendAbilityAddStatValue.at(slot - 1) +
                                                   ExtensionDefine::AdditionalRewardAbilityValue(pet));
}

// --- a row

void UIAbilityItem::Show(const int32_t& slot) {
  basic_->setActive(slot == basic);
  further_->setActive(slot != basic);
  const std::string type = text::of(slot == basic ? "pet_basic_slot" : "pet_add_slot");
  type_->setText(type);
  typeBox_->setActive(!type.empty());
  // Clears what the row told before, because `describe` may leave it without a text.
  tell("");
}

void UIAbilityItem::tell(const std::string& title, const std::string& value) const {
  title_->setText(title);
  value_->setText(value);
}

void UIAbilityItem::tell(const PetAbility& ability) const {
  if (ability.row) tell(text::of(ability.row->abilityName.view()), std::to_string(ability.value));
}

// --- to look at

void UIPetAbilityList::Initialize() {
  // `Prefab` is read only here, so changing it after the first call has no effect.
  if (rows_) return;
  rows_.emplace(this, "ScrollView_add_skill", Prefab);
  rows_->decorate = [this](const UIAbilityItem& row) { describe(row); };
}

// A pet without a table row counts as an egg too, which lets `UpdateContent` use the pet and its
// row unchecked after this test.
bool UIPetAbilityList::isEgg() const {
  const USER_PET_INFO* pet = SelectedPet();
  return !pet || ExtensionDefine::isEgg(*pet) || !tables().PetDatas.find(pet->id);
}

void UIPetAbilityList::UpdateContent() {
  if (!rows_) return;
  auto& base = baseAbilityObj_->getOrAdd<UIAbilityItem>();
  base.Show(basic);
  if (isEgg()) {
    base.tell(text::of("pet_egg_basic"));
    return rows_->set(furtherSlots(util::LoadSo<GlobalSo>().DefaultPetAdditionalCount));
  }
  base.tell(PetAbility(*SelectedPet(), basic));
  rows_->set(furtherSlots(tables().PetDatas.find(SelectedPet()->id)->abilitySlot));
}

void UIPetAbilityList::describe(const UIAbilityItem& row) const {
  const auto* needed = neededForSlots();
  if (!needed) return;
  if (isEgg()) return row.tell(text::of("pet_egg_added"));
  const USER_PET_INFO& pet = *SelectedPet();
  const int32_t slot = row.item(), wits = needed->at(slot - 1);
  // The order matters: a closed slot names the intelligence it needs, even if it is empty. With 30
  // needed, a pet with 29 sees it closed and one with 30 sees it open. A need of 0 never closes a
  // slot.
  if (wits > 0 && pet.inteligence < wits)
    row.tell(text::of("pet_skillslot_close", wits));
  else if (pet.extendAbility.at(slot - 1) < 1)
    row.tell(text::of("pet_skillslot_open"));
  else
    row.tell(PetAbility(pet, slot));
}

// --- to choose from

void UIPetAbilityListAdditional::Initialize() {
  // Kept from the first call only; a later one could find the panels already moved to another
  // depth.
  if (!defaultDepth_) defaultDepth_ = {basePanel_->depth(), listPanel_->depth()};
  rows_.decorate = [this](const UIAbilityItem& row) { describe(row); };
  rows_.tapped = [this](int32_t slot) { OnItemClick(slot); };
  items::onTap(*baseAbilityObj_, *this, [this] { OnItemClick(basic); });
}

void UIPetAbilityListAdditional::ResetPanelDepth() const {
  if (!defaultDepth_) return;
  basePanel_->setDepth(defaultDepth_->first);
  listPanel_->setDepth(defaultDepth_->second);
}

int32_t UIPetAbilityListAdditional::EnableSlotCount() const {
  const USER_PET_INFO* pet = SelectedPet();
  const PET_DATA* kind = pet ? tables().PetDatas.find(pet->id) : nullptr;
  const auto* needed = neededForSlots();
  if (!kind || !needed) return 0;
  // If three needs are met but the kind has only 2 slots, the result is 2. `UpdateContent` turns
  // the number into slots 1 and 2.
  const auto open =
      std::ranges::count_if(*needed, [&](int32_t wits) { return wits >= 1 && wits <= pet->inteligence; });
  return std::min(static_cast<int32_t>(open), kind->abilitySlot);
}

void UIPetAbilityListAdditional::UpdateContent() {
  if (!SelectedPet() || !tables().PetDatas.find(SelectedPet()->id)) return;
  refresh();
  rows_.set(furtherSlots(EnableSlotCount()));
}

void UIPetAbilityListAdditional::refresh() {
  auto& base = baseAbilityObj_->getOrAdd<UIAbilityItem>();
  base.Show(basic);
  if (SelectedPet()) base.tell(PetAbility(*SelectedPet(), basic));
  base.SetSelected(SelectedSlot == basic);
  rows_.refresh();
}

void UIPetAbilityListAdditional::describe(const UIAbilityItem& row) const {
  row.SetSelected(row.item() == SelectedSlot);
  if (!SelectedPet()) return;
  if (SelectedPet()->extendAbility.at(row.item() - 1) < 1)
    row.tell(text::of("pet_skillslot_open"));
  else
    row.tell(PetAbility(*SelectedPet(), row.item()));
}

int32_t UIPetAbilityListAdditional::SelectedAbilityId() const {
  const USER_PET_INFO* pet = SelectedPet();
  if (!pet || SelectedSlot < basic) return -1;
  // A negative id in a further slot is reported as 0, so that -1 keeps meaning that nothing is
  // chosen.
  return SelectedSlot == basic ? pet->baseAbility : std::max(pet->extendAbility.at(SelectedSlot - 1), 0);
}

void UIPetAbilityListAdditional::OnItemClick(int32_t slot) {
  if (State == PetItemState::None) return;
  // Set before the event goes out, so that a listener asking for `SelectedAbilityId` gets the new
  // choice.
  SelectedSlot = slot;
  refresh();
  publish(EVENT_TRAINING_PET_SKILL{PetItemState::Apply});
}

void UIPetAbilityListAdditional::ResetItem() {
  SelectedSlot = -1;
  // The stored depths also tell that `Initialize` has run; before that only the choice is reset.
  if (defaultDepth_) refresh();
}
