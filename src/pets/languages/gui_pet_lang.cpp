#include "pets/languages/gui_pet_lang.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "items/icons/pet_language_icon.h"
#include "items/owned/inventory.h"
#include "items/pet_language_arg.h"
#include "missions/board/mission_manager.h"
#include "net/messages/pets.h"
#include "pets/pet_item_row.h"
#include "pets/pet_lists.h"
#include "pets/shared/pet_events.h"
#include "pets/shared/pet_requests.h"
#include "rules/pet_names.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/template_class.h"

namespace {

using PetTabs = Define::PET_TAB_TYPES;
const PetTab<GUIPet_Lang> languages{PetTabs::Lang, "Anchor/contents/lang"};
const engine::ComponentClass<UIPetLangInfo> info{"UIPetLangInfo"};
const TemplateClass<ITEM_pet_inventory_lang> row{"ITEM_pet_inventory_lang", "PET_INVENTORY_LANG"};

int32_t typeOf(const USER_ITEM_OTHER& item) {
  const PET_LANG_INFO* language = tables().PetLangInfo.find(item.iteminfo_ID);
  return language ? language->langType : -1;
}

}  // namespace

void ITEM_pet_inventory_lang::Show(const USER_ITEM_OTHER& item) {
  name_->setText(petItemNameOf(item));
  icon_->setName(util::GetPetLangSpriteName(typeOf(item)));
  count_->setText(std::to_string(item.value));
}

// --- the chosen pet

void UIPetLangInfo::Initialize() {
  for (int32_t slot = 0; slot < std::ssize(slots_); ++slot)
    slots_[slot]->getOrAdd<PetSlots>().Init(slot + 1, [this](int32_t langType) { OnClickSlot(langType); });
  items::onTap(*close_, *this, [this] { DetachPetSubject(); });
  items::onTap(*guide_, *this, [] { PopupManager::ShowPopupEx({.popupType = PopupType::PET_LANG_GUIDE}); });
  petRootObj_->setScale(util::LoadSo<GlobalSo>().Pet.PetHouseDefaultScale);
  UpdateContent();
}

void UIPetLangInfo::SetEmpty(bool isEmpty) {
  emptyObj_->setActive(isEmpty);
  for (const Part* part : {&slotObj_, &goPetInfo_, &petRootObj_}) (*part)->setActive(!isEmpty);
  if (!isEmpty) return;
  for (const auto& object : slots_) {
    auto& slot = object->getOrAdd<PetSlots>();
    slot.SetLang(nullptr);
    slot.SetLock(false, -1);
    slot.SetOpen(true);
    slot.ShowTooltip(false);
  }
  figures_.hideAllBut(0);
}

void UIPetLangInfo::UpdateContent() {
  const USER_PET_INFO* pet = SelectedPet();
  const PET_DATA* kind = pet ? tables().PetDatas.find(pet->id) : nullptr;
  SetEmpty(!kind);
  lblInfoDesc_->setText(text::of(kind ? "pet_language_select_desc" : "pet_select_desc"));
  if (!kind) return;
  showFigure(*kind);
  petName_->setText(petNameOf(*pet));
  petLevel_->setText(std::to_string(pet->level));
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(pet->dispositionID);
  petPropensity_->setText(disposition ? text::of(disposition->name.view()) : "");
  SetLangSlot(*pet);
}

void UIPetLangInfo::showFigure(const PET_DATA& kind) {
  figures_.hideAllBut(kind.id);
  const auto figure = figures_.of(kind, *petRootObj_);
  if (!figure) return;
  figure->object().setActive(true);
  figure->ChangeState(PetState::Idle);
}

void UIPetLangInfo::SetLangSlot(const USER_PET_INFO& pet) const {
  for (int32_t index = 0; index < std::ssize(slots_); ++index) {
    auto& slot = slots_[index]->getOrAdd<PetSlots>();
    const int32_t langType = index + 1;
    const PET_LANG_INFO* language = tables().PetLangInfo.find(pet.onTriggerAbilityIds.at(index));
    const PET_LANG_OPEN_INFO* open = tables().PetLangOpenInfo.find(langType);
    const int32_t needed = open ? open->openLevel : 0;
    slot.SetLang(language);
    slot.SetLock(pet.level < needed, needed);
    slot.SetOpen(pet.level >= needed && !language);
    slot.ShowTooltip(false);
  }
}

void UIPetLangInfo::OnEquipLang(int32_t equipSlotIdx) {
  if (SelectedPet()) SetLangSlot(*SelectedPet());
  if (equipSlotIdx >= 0 && equipSlotIdx < std::ssize(slots_))
    slots_[equipSlotIdx]->getOrAdd<PetSlots>().PlayEquipEffect();
}

void UIPetLangInfo::OnClickSlot(int32_t langType) const {
  for (int32_t index = 0; index < std::ssize(slots_); ++index) {
    auto& slot = slots_[index]->getOrAdd<PetSlots>();
    if (index + 1 == langType)
      slot.ToggleTooltip();
    else
      slot.ShowTooltip(false);
  }
}

// --- the tab

void GUIPet_Lang::created() {
  engine::Broker& broker = engine::Broker::common();
  broker.listen<EVENT_EQUIP_PET_LANG>(
      *this, [this](const EVENT_EQUIP_PET_LANG& event) { OnEquipLang(event.equipSlotIdx); });
  broker.listen<EVENT_PET_HATCHING>(*this, [this](const EVENT_PET_HATCHING& event) {
    if (petInventory_) petInventory_->AddInventory(event.Seq);
  });
  broker.listen<EVENT_UPDATE_PET_INVENTORY>(*this, [this](const EVENT_UPDATE_PET_INVENTORY& event) {
    if (petInventory_ && (event.TabIndex == PetTabs::Lang || event.TabIndex == PetTabs::Max))
      petInventory_->show(hatchedPets(event.PetList));
  });
}

void GUIPet_Lang::Initialize() {
  petInventory_ = pets_->getOrAdd<UIPetHouseInventory>();
  petInventory_->ItemState = ItemState::Lang;
  info_ = object().getOrAdd<UIPetLangInfo>();
  info_->DetachPetSubject = [this] { SelectPet(0); };

  sortedPet_.clear();
  sortedLang_.clear();
  sortedPet_.sort = [this](SortOptions option, bool isDescending) {
    if (option == SortOptions::Level)
      petInventory_->OrderByLevel(isDescending, PetTabs::Lang);
    else
      petInventory_->OrderByLatest(isDescending);
  };
  sortedLang_.sort = [this](SortOptions option, bool isDescending) {
    orderLanguages(isDescending, option == SortOptions::Value);
  };
  sortedPet_.add(*byLevel_, *this, SortOptions::Level, true);
  sortedPet_.add(*byKind_, *this, SortOptions::Latest, true);
  sortedLang_.add(*byType_, *this, SortOptions::Value, false);
  sortedLang_.add(*byId_, *this, SortOptions::Latest, true);
  rows_.decorate = [this](const ITEM_pet_inventory_lang& row) {
    row.SetSelected(row.item().seq == selected_);
  };
  rows_.tapped = [this](const USER_ITEM_OTHER& item) { OnItemSelected(item); };

  on<P_GC_PET_ITEM_SELL>(*this, [this](const P_GC_PET_ITEM_SELL&) { showLists(); });

  petInventory_->Initialize();
  petInventory_->show(hatchedPets(pets().AllPet()));
  petInventory_->SetNotify(true);
  info_->Initialize();
  SelectPet(0);
}

void GUIPet_Lang::Release() { SelectPet(0); }

void GUIPet_Lang::OnShow() {
  missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_PET_LANG_NOTICE);
  UpdateContent();
}

void GUIPet_Lang::SelectPet(int64_t seq) {
  GUIPetChildPanel::SelectPet(seq);
  UpdateContent();
}

void GUIPet_Lang::UpdateContent() {
  if (!info_) return;
  info_->SelectPet(SelectedPet() ? SelectedPet()->seq : 0);
  info_->UpdateContent();
  showLists();
}

// The list that is shown always begins in its usual order.
void GUIPet_Lang::showLists() {
  const bool hasPet = SelectedPet();
  count_->setText(std::to_string(pets().PetCount()));
  countMax_->setText(std::to_string(tables().PetConfig->inventoryCnt));
  inventoryPetCount_->setActive(!hasPet);
  petInventory_->SelectPet(hasPet ? SelectedPet()->seq : 0);
  petInventory_->SetVisible(!hasPet);
  languages_->setActive(hasPet);
  selected_ = 0;
  if (hasPet)
    sortedLang_.apply(SortOptions::Value);
  else
    sortedPet_.apply(SortOptions::Level);
}

void GUIPet_Lang::OnEquipLang(int32_t equipSlotIdx) {
  if (!info_) return;
  info_->OnEquipLang(equipSlotIdx);
  showLists();
}

void GUIPet_Lang::orderLanguages(bool isDescending, bool byType) {
  std::vector<USER_ITEM_OTHER> owned;
  for (const OtherItem* item : inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_PET_LANGUAGE))
    owned.push_back(*item);
  std::ranges::stable_sort(owned, {}, [=](const USER_ITEM_OTHER& item) {
    const int32_t key = byType ? typeOf(item) : item.iteminfo_ID;
    return isDescending ? -key : key;
  });
  selected_ = 0;
  rows_.update(std::move(owned));
}

void GUIPet_Lang::OnItemSelected(const USER_ITEM_OTHER& item) {
  selected_ = item.seq;
  rows_.refresh();
  const USER_PET_INFO* pet = SelectedPet();
  const PET_LANG_INFO* language = tables().PetLangInfo.find(item.iteminfo_ID);
  if (!pet || !language || language->langType < 1 ||
      language->langType > std::ssize(pet->onTriggerAbilityIds))
    return;
  const int32_t slot = language->langType - 1, spoken = pet->onTriggerAbilityIds[slot];
  const PET_LANG_INFO* now = spoken > 0 ? tables().PetLangInfo.find(spoken) : nullptr;
  if (spoken > 0 && !now) return;

  PopupManager::ShowPopupEx(
      {.popupType = now ? PopupType::PET_LANG_COMPARE_EQUIP : PopupType::PET_LANG_INFO_EQUIP,
       .arg = PetLanguageArg{language, now, pet->level},
       .okAction = [petSeq = pet->seq, seq = item.seq, slot] {
         NetworkProcess::Send_CG_EQUIP_PET_LANG(petSeq, seq, slot);
       }});
}
