#include "pets/training/gui_pet_training.h"

#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "pets/pet_lists.h"
#include "pets/shared/pet_requests.h"
#include "pets/training/learn_popup.h"
#include "pets/training/training_rules.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "widgets/panel.h"

namespace {

using PetTabs = Define::PET_TAB_TYPES;
const PetTab<GUIPet_Training> training{PetTabs::Training, "Anchor/contents/training"};
const engine::ComponentClass<UIPetTrainingInfo> info{"UIPetTrainingInfo"};

const DataManager& tables() { return DataManager::get(); }

}  // namespace

// --- the chosen pet

void UIPetTrainingInfo::Initialize(const Context&) {
  items::onTap(*status_, *this, [this] { OnTrainingClick(PetTrainingState::Status); });
  items::onTap(*skill_, *this, [this] { OnTrainingClick(PetTrainingState::Skill); });
  items::onTap(*close_, *this, [this] { DetachPetSubject(); });
  items::onTap(*cancel_, *this, [this] { CancelTrainingSubject(); });
  items::onTap(*guide_, *this,
               [] { PopupManager::ShowPopupEx({.popupType = PopupType::PET_TRAINING_GUIDE}); });
  SetSkillSelectedVisible(false);
  SetEmpty(true);
}

void UIPetTrainingInfo::SetEmpty(bool isEmpty) {
  for (const Part* part : {&_emptyObj, &_emptySlotObj, &_statusButtonLock, &_skillButtonLock})
    (*part)->setActive(isEmpty);
  _slotObj->setActive(!isEmpty);
  if (isEmpty_ == isEmpty) return;
  isEmpty_ = isEmpty;
  if (EmptyPanel) EmptyPanel(isEmpty);
}

void UIPetTrainingInfo::UpdateContent() {
  _currentTrainingState = PetTrainingState::None;
  const USER_PET_INFO* pet = SelectedPet();
  const PET_DATA* kind = pet ? tables().PetDatas.find(pet->id) : nullptr;
  SetEmpty(!kind);
  if (!kind) return;
  _icon->setPath("Sprite" + kind->smallPortrait.str());
  _petName->setText(petNameOf(*pet));
}

void UIPetTrainingInfo::OnTrainingClick(PetTrainingState state) {
  if (!SelectedPet()) return PopupManager::ShowToastID("equip_pet_select");
  if (state == PetTrainingState::Status && SelectedPet()->currentStatPoint <= 0)
    return PopupManager::ShowToastID("toast_sp_0");
  if (std::exchange(_currentTrainingState, state) != state) TrainingState(state);
}

// --- the tab

void GUIPet_Training::created() {
  engine::Broker& broker = engine::Broker::common();
  broker.listen<EVENT_TRAINING_PET_SKILL>(
      *this, [this](const EVENT_TRAINING_PET_SKILL& event) { OnSelectedSkill(event.State); });
  broker.listen<EVENT_TRAINING_PET_STATUS>(*this,
                                           [this](const EVENT_TRAINING_PET_STATUS&) { OnTrainingStarted(); });
  broker.listen<EVENT_PET_EDUCATION>(*this, [this](const EVENT_PET_EDUCATION&) { OnTrainingStarted(); });
  broker.listen<EVENT_SKILL_TRAINING_CANCEL>(
      *this, [this](const EVENT_SKILL_TRAINING_CANCEL&) { ResetTrainingSkill(); });
  broker.listen<EVENT_PET_HATCHING>(*this, [this](const EVENT_PET_HATCHING& event) {
    if (_petInventory) _petInventory->AddInventory(event.Seq);
  });
  broker.listen<EVENT_UPDATE_PET_INVENTORY>(
      *this, [this](const EVENT_UPDATE_PET_INVENTORY& event) { OnUpdateInventory(event); });
  broker.listen<EVENT_SEND_CG_PET_EDUCATION>(*this, [this](const EVENT_SEND_CG_PET_EDUCATION& event) {
    pet_training::teach(event.PetSeq, event.ItemSeq, _abilityAdditional->SelectedSlot, event.IsCash);
  });
}

void GUIPet_Training::Initialize(const Context&) {
  _petInventory = pets_->getOrAdd<UIPetHouseInventory>();
  _petInventory->ItemState = ItemState::Education;
  _itemInventory = books_->getOrAdd<UIPetTraining_ItemInventory>();
  _itemInventory->OnItemClickCallback = [this] {
    UpdateSkillState(PetItemState::None);
    _abilityAdditional->State = PetItemState::None;
    _abilityAdditional->ResetItem();
  };
  _educationStatus = statusPanel_->getOrAdd<UIPetTraining_Status>();
  _abilityAdditional = abilities_->getOrAdd<UIPetAbilityListAdditional>();
  _statusAdditional = condition_->getOrAdd<UIPetStatusAdditional>();
  _info = object().getOrAdd<UIPetTrainingInfo>();

  _sortedState.clear(), _sortedItemState.clear();
  _sortedState.sort = [this](SortOptions option, bool detail) {
    option == SortOptions::Status ? _petInventory->OrderByStatus(detail)
                                 : _petInventory->OrderByLevel(detail, PetTabs::Training);
  };
  _sortedItemState.sort = [this](SortOptions option, bool detail) {
    option == SortOptions::Value ? _itemInventory->OrderByValue(detail) : _itemInventory->OrderById(detail);
  };
  _sortedItemState.mayFlip = [this] {
    const bool isFree = _skillState == PetItemState::None;
    if (!isFree) ResetTrainingSkill();
    return isFree;
  };
  _sortedState.add(*byLevel_, *this, SortOptions::Level, true);
  _sortedState.add(*byPoints_, *this, SortOptions::Status, false);
  _sortedItemState.add(*byId_, *this, SortOptions::Latest, true);
  _sortedItemState.add(*byValue_, *this, SortOptions::Value, false);

  _info->TrainingState = [this](PetTrainingState state) { UpdateTraining(state); };
  _info->EmptyPanel = [this](bool isEmpty) { UpdateEmptyPanel(isEmpty); };
  _info->CancelTrainingSubject = [this] { ResetTrainingSkill(); };
  _info->DetachPetSubject = [this] {
    UpdateTraining(PetTrainingState::None);
    ResetTrainingSkill();
    SelectPet(0);
  };

  on<P_GC_PET_ITEM_SELL>(*this, [this](const P_GC_PET_ITEM_SELL&) { RefreshBooks(); });

  _petInventory->Initialize(hatchedPets(pets().AllPet()));
  _petInventory->SetNotify(true);
  for (GUIPetChildPanel* panel : std::initializer_list<GUIPetChildPanel*>{
           _itemInventory.get(), _educationStatus.get(), _abilityAdditional.get(), _statusAdditional.get(),
           _info.get()})
    panel->Initialize(Context());
  UpdateTraining(PetTrainingState::None);
  ResetTrainingSkill();
  _sortedState.apply(SortOptions::Level);
  _sortedItemState.apply(SortOptions::Latest);
}

void GUIPet_Training::Release() {
  UpdateTraining(PetTrainingState::None);
  ResetTrainingSkill();
  SelectPet(0);
}

void GUIPet_Training::OnHide() {
  UpdateTraining(PetTrainingState::None);
  ResetTrainingSkill();
  SelectPet(0);
}

void GUIPet_Training::SelectPet(int64_t seq) {
  if (!CheckTrainingTime(pets().GetPet(seq))) return;
  GUIPetChildPanel::SelectPet(seq);
  UpdateContent();
}

// A pet that learns can be chosen again once its result was looked at, in the pet house.
bool GUIPet_Training::CheckTrainingTime(const USER_PET_INFO& pet) const {
  if (pet.seq < 1) return true;
  const int64_t now = TimeManager::GetCurrentUTCTime();
  const bool isTraining = now < pet.trainingTime, isTaught = now < pet.skillEducationTime;
  if (!isTraining && !isTaught) {
    if (pet.trainingTime < 1 && pet.skillEducationTime < 1) return true;
    PopupManager::ShowToastID("pet_training_completed");
    return false;
  }
  const int64_t left = (isTraining ? pet.trainingTime : pet.skillEducationTime) - now;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::PET_EDUCATION_START,
       .message = isTraining ? "popup_petedu_stat" : "popup_petedu_skill",
       .arg = PetLearnArg{.TrainingState = isTraining ? PetTrainingState::Status : PetTrainingState::Skill,
                          .RemainTime = left,
                          .PriceType = tables().PetConfig->EducationJustCompleteReqItemType,
                          .PriceValue = pet_training::priceToFinishNow(left),
                          .ImmediatelyStatus = true},
       .okActionContext =
           [seq = pet.seq, isTraining](Context&) {
             isTraining ? NetworkProcess::Send_CG_PET_TRAINING_RESULT(seq, true)
                        : NetworkProcess::Send_CG_PET_EDUCATION_RESULT(seq, true);
           },
       .isImmediately = isTraining});
  return false;
}

void GUIPet_Training::UpdateContent() {
  if (!_info) return;
  count_->setText(std::to_string(pets().PetCount()));
  countMax_->setText(std::to_string(tables().PetConfig->inventoryCnt));
  const int64_t seq = SelectedPet() ? SelectedPet()->seq : 0;
  for (GUIPetChildPanel* panel : std::initializer_list<GUIPetChildPanel*>{
           _petInventory.get(), _educationStatus.get(), _abilityAdditional.get(), _statusAdditional.get(),
           _info.get()})
    panel->SelectPet(seq), panel->UpdateContent();
}

void GUIPet_Training::UpdateTraining(PetTrainingState state) {
  if (!_info) return;
  _inventoryPetCount->setActive(state == PetTrainingState::None);
  _sortedState.setActive(state == PetTrainingState::None);
  _sortedItemState.setActive(state == PetTrainingState::Skill);
  _petInventory->SetVisible(state == PetTrainingState::None);
  _itemInventory->SetVisible(state == PetTrainingState::Skill);
  _educationStatus->SetVisible(state == PetTrainingState::Status);
  const int64_t seq = SelectedPet() ? SelectedPet()->seq : 0;
  if (state == PetTrainingState::Status) _educationStatus->SelectPet(seq), _educationStatus->UpdateContent();
  if (state == PetTrainingState::Skill) _itemInventory->SelectPet(seq), _sortedItemState.applyCurrent();
}

void GUIPet_Training::UpdateEmptyPanel(bool isEmpty) {
  _statusAdditional->SetVisible(!isEmpty);
  _abilityAdditional->SetVisible(!isEmpty);
}

// --- a skill book

const PET_ITEM_DATA* GUIPet_Training::book() const {
  return tables().PetItems.find(_itemInventory->SelectedItemId);
}

void GUIPet_Training::OnSelectedSkill(PetItemState state) {
  if (!_info) return;
  _abilityAdditional->State = state;
  if (state == PetItemState::Apply) return OnSlotChosen();
  if (state == PetItemState::Selected) _abilityAdditional->ResetItem();
  UpdateSkillState(state);
}

void GUIPet_Training::OnSlotChosen() {
  const int32_t slot = _abilityAdditional->SelectedSlot;
  const PET_ITEM_DATA* chosen = book();
  const auto refuse = [this](const char* reason) {
    PopupManager::ShowToastID(reason);
    _abilityAdditional->ResetItem();
    _itemInventory->UpdatePrevStateButton();
  };
  if (!chosen || !SelectedPet() || _abilityAdditional->SelectedAbilityId() < 0)
    return refuse("ERROR_USE_ITEM");
  const char* reason = pets().IsAbilityOverlap(*SelectedPet(), chosen) ? "toast_skillbook_ability"
                       : slot >= 1 && chosen->baseAbilityType >= 1     ? "skillbook_basic_toast"
                       : slot == 0 && chosen->extendAbilityType >= 1   ? "skillbook_extend_toast"
                                                                       : nullptr;
  if (reason) {
    refuse(reason);
    return UpdateSkillState(PetItemState::Selected);
  }
  _itemInventory->UpdateApplyButton();
  UpdateSkillState(PetItemState::Apply);
}

// The slots that the book can't go into lie below the dimmed layer.
void GUIPet_Training::UpdateSkillState(PetItemState state) {
  _skillState = state;
  _info->SetSkillSelectedVisible(state != PetItemState::None);
  const PET_ITEM_DATA* chosen = state == PetItemState::None ? nullptr : book();
  const bool isBasic = chosen && chosen->baseAbilityType > 0,
             isFurther = chosen && chosen->extendAbilityType > 0;
  _info->SetBaseSkillGuideVisible(isBasic);
  _info->SetAddedSkillGuideVisible(isFurther);
  if (state == PetItemState::None) _abilityAdditional->ResetPanelDepth();
  if (isBasic) _abilityAdditional->UpdateAdditionalAbilityPanel(_info->PanelDepth() - 1);
  if (isFurther) _abilityAdditional->UpdateBaseAbilityPanel(_info->PanelDepth() - 1);
}

void GUIPet_Training::ResetTrainingSkill() {
  if (!_info) return;
  UpdateSkillState(PetItemState::None);
  _abilityAdditional->State = PetItemState::None;
  _abilityAdditional->ResetItem();
  _itemInventory->ResetItem();
}

// --- what the servers answered

void GUIPet_Training::OnTrainingStarted() {
  if (!_info) return;
  UpdateTraining(PetTrainingState::None);
  SelectPet(0);
  RefreshInventory();
  RefreshBooks();
}

void GUIPet_Training::OnUpdateInventory(const EVENT_UPDATE_PET_INVENTORY& event) {
  if (!_info || (event.TabIndex != PetTabs::Training && event.TabIndex != PetTabs::Max)) return;
  _petInventory->UpdateContent(hatchedPets(event.PetList));
  _sortedState.applyCurrent();
  RefreshBooks();
}

void GUIPet_Training::RefreshInventory() {
  if (_info) _petInventory->UpdateContent(hatchedPets(pets().AllPet()));
}

// One was used, bought or sold, so the choice begins anew.
void GUIPet_Training::RefreshBooks() {
  ResetTrainingSkill();
  _sortedItemState.applyCurrent();
}
