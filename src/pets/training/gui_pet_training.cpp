#include "pets/training/gui_pet_training.h"

#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "net/messages/pets.h"
#include "pets/pet_lists.h"
#include "pets/shared/pet_requests.h"
#include "pets/training/learn_popup.h"
#include "pets/training/training_rules.h"
#include "rules/pet_names.h"
#include "rules/pet_rules.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/while_allowed.h"
#include "widgets/panel.h"

namespace {

using PetTabs = Define::PET_TAB_TYPES;
const PetTab<GUIPet_Training> training{PetTabs::Training, "Anchor/contents/training"};
const engine::ComponentClass<UIPetTrainingInfo> info{"UIPetTrainingInfo"};

void offerToFinishNow(const USER_PET_INFO& pet) {
  using State = PetScreenTypes::PetTrainingState;
  const bool isTraining = now() < pet.trainingTime;
  const int64_t left = (isTraining ? pet.trainingTime : pet.skillEducationTime) - now();
  showWhileAllowed(
      [seq = pet.seq] {
        return ExtensionDefine::isLearning(pets().GetPet(seq)) ? Refusal()
                                                               : Refusal::toast("pet_training_completed");
      },
      {.popupType = PopupType::PET_EDUCATION_START,
       .message = isTraining ? "popup_petedu_stat" : "popup_petedu_skill",
       .arg = PetLearnArg{.TrainingState = isTraining ? State::Status : State::Skill,
                          .RemainTime = left,
                          .PriceType = tables().PetConfig->EducationJustCompleteReqItemType,
                          .PriceValue = pet_training::priceToFinishNow(left),
                          .ImmediatelyStatus = true,
                          .confirmed =
                              [seq = pet.seq, isTraining](bool) {
                                if (isTraining)
                                  NetworkProcess::Send_CG_PET_TRAINING_RESULT(seq, true);
                                else
                                  NetworkProcess::Send_CG_PET_EDUCATION_RESULT(seq, true);
                              }},
       .isImmediately = isTraining});
}

}  // namespace

// --- the chosen pet

void UIPetTrainingInfo::Initialize() {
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
  for (const Part* part : {&emptyObj_, &emptySlotObj_, &statusButtonLock_, &skillButtonLock_})
    (*part)->setActive(isEmpty);
  slotObj_->setActive(!isEmpty);
  if (isEmpty_ == isEmpty) return;
  isEmpty_ = isEmpty;
  if (EmptyPanel) EmptyPanel(isEmpty);
}

void UIPetTrainingInfo::UpdateContent() {
  currentTrainingState_ = PetTrainingState::None;
  const USER_PET_INFO* pet = SelectedPet();
  const bool isKnown = pet && tables().PetDatas.contains(pet->id);
  SetEmpty(!isKnown);
  if (!isKnown) return;
  icon_->setPath(petPictureOf(*pet));
  petName_->setText(petNameOf(*pet));
}

void UIPetTrainingInfo::OnTrainingClick(PetTrainingState state) {
  if (!SelectedPet()) return PopupManager::ShowToastID("equip_pet_select");
  if (state == PetTrainingState::Status && SelectedPet()->currentStatPoint <= 0)
    return PopupManager::ShowToastID("toast_sp_0");
  if (state == currentTrainingState_) return;
  currentTrainingState_ = state;
  TrainingState(state);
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
    if (petInventory_) petInventory_->AddInventory(event.Seq);
  });
  broker.listen<EVENT_UPDATE_PET_INVENTORY>(
      *this, [this](const EVENT_UPDATE_PET_INVENTORY& event) { OnUpdateInventory(event); });
  broker.listen<EVENT_SEND_CG_PET_EDUCATION>(*this, [this](const EVENT_SEND_CG_PET_EDUCATION& event) {
    pet_training::teach(event.PetSeq, event.ItemSeq, abilityAdditional_->SelectedSlot, event.IsCash);
  });
}

void GUIPet_Training::Initialize() {
  petInventory_ = pets_->getOrAdd<UIPetHouseInventory>();
  petInventory_->ItemState = ItemState::Education;
  itemInventory_ = books_->getOrAdd<UIPetTraining_ItemInventory>();
  itemInventory_->OnItemClickCallback = [this] {
    UpdateSkillState(PetItemState::None);
    abilityAdditional_->State = PetItemState::None;
    abilityAdditional_->ResetItem();
  };
  itemInventory_->forgotten = [this] {
    const USER_PET_INFO* pet = SelectedPet();
    const int32_t slot = abilityAdditional_->SelectedSlot;
    const PET_ABILITY_DATA* known = pet && slot >= 0 ? PetAbility(*pet, slot).row : nullptr;
    return known ? text::of(known->abilityName.view()) : "";
  };
  educationStatus_ = statusPanel_->getOrAdd<UIPetTraining_Status>();
  abilityAdditional_ = abilities_->getOrAdd<UIPetAbilityListAdditional>();
  statusAdditional_ = condition_->getOrAdd<UIPetStatusAdditional>();
  info_ = object().getOrAdd<UIPetTrainingInfo>();

  sortedState_.clear();
  sortedItemState_.clear();
  sortedState_.sort = [this](SortOptions option, bool detail) {
    if (option == SortOptions::Status)
      petInventory_->OrderByStatus(detail);
    else
      petInventory_->OrderByLevel(detail, PetTabs::Training);
  };
  sortedItemState_.sort = [this](SortOptions option, bool detail) {
    if (option == SortOptions::Value)
      itemInventory_->OrderByValue(detail);
    else
      itemInventory_->OrderById(detail);
  };
  sortedItemState_.mayFlip = [this] {
    const bool isFree = skillState_ == PetItemState::None;
    if (!isFree) ResetTrainingSkill();
    return isFree;
  };
  sortedState_.add(*byLevel_, *this, SortOptions::Level, true);
  sortedState_.add(*byPoints_, *this, SortOptions::Status, false);
  sortedItemState_.add(*byId_, *this, SortOptions::Latest, true);
  sortedItemState_.add(*byValue_, *this, SortOptions::Value, false);

  info_->TrainingState = [this](PetTrainingState state) { UpdateTraining(state); };
  info_->EmptyPanel = [this](bool isEmpty) { UpdateEmptyPanel(isEmpty); };
  info_->CancelTrainingSubject = [this] { ResetTrainingSkill(); };
  info_->DetachPetSubject = [this] { Release(); };

  on<P_GC_PET_ITEM_SELL>(*this, [this](const P_GC_PET_ITEM_SELL&) { RefreshBooks(); });

  petInventory_->Initialize();
  petInventory_->show(hatchedPets(pets().AllPet()));
  petInventory_->SetNotify(true);
  for (GUIPetChildPanel* panel : std::initializer_list<GUIPetChildPanel*>{
           &*itemInventory_, &*educationStatus_, &*abilityAdditional_, &*statusAdditional_, &*info_})
    panel->Initialize();
  UpdateTraining(PetTrainingState::None);
  ResetTrainingSkill();
  sortedState_.apply(SortOptions::Level);
  sortedItemState_.apply(SortOptions::Latest);
}

void GUIPet_Training::Release() {
  UpdateTraining(PetTrainingState::None);
  ResetTrainingSkill();
  SelectPet(0);
}

void GUIPet_Training::OnHide() { Release(); }

void GUIPet_Training::SelectPet(int64_t seq) {
  const USER_PET_INFO& pet = pets().GetPet(seq);
  if (ExtensionDefine::isLearning(pet)) return offerToFinishNow(pet);
  // It has finished, and the pet house shows the result first.
  if (pet.isTraining()) return PopupManager::ShowToastID("pet_training_completed");
  GUIPetChildPanel::SelectPet(seq);
  UpdateContent();
}

void GUIPet_Training::UpdateContent() {
  if (!info_) return;
  count_->setText(std::to_string(pets().PetCount()));
  countMax_->setText(std::to_string(tables().PetConfig->inventoryCnt));
  const int64_t seq = SelectedPet() ? SelectedPet()->seq : 0;
  for (GUIPetChildPanel* panel : std::initializer_list<GUIPetChildPanel*>{
           &*petInventory_, &*educationStatus_, &*abilityAdditional_, &*statusAdditional_, &*info_}) {
    panel->SelectPet(seq);
    panel->UpdateContent();
  }
}

void GUIPet_Training::UpdateTraining(PetTrainingState state) {
  if (!info_) return;
  inventoryPetCount_->setActive(state == PetTrainingState::None);
  sortedState_.setActive(state == PetTrainingState::None);
  sortedItemState_.setActive(state == PetTrainingState::Skill);
  petInventory_->SetVisible(state == PetTrainingState::None);
  itemInventory_->SetVisible(state == PetTrainingState::Skill);
  educationStatus_->SetVisible(state == PetTrainingState::Status);
  const int64_t seq = SelectedPet() ? SelectedPet()->seq : 0;
  if (state == PetTrainingState::Status) {
    educationStatus_->SelectPet(seq);
    educationStatus_->UpdateContent();
  }
  if (state == PetTrainingState::Skill) {
    itemInventory_->SelectPet(seq);
    sortedItemState_.applyCurrent();
  }
}

void GUIPet_Training::UpdateEmptyPanel(bool isEmpty) {
  statusAdditional_->SetVisible(!isEmpty);
  abilityAdditional_->SetVisible(!isEmpty);
}

// --- a skill book

const PET_ITEM_DATA* GUIPet_Training::book() const {
  return tables().PetItems.find(itemInventory_->SelectedItemId);
}

void GUIPet_Training::OnSelectedSkill(PetItemState state) {
  if (!info_) return;
  abilityAdditional_->State = state;
  if (state == PetItemState::Apply) return OnSlotChosen();
  if (state == PetItemState::Selected) abilityAdditional_->ResetItem();
  UpdateSkillState(state);
}

void GUIPet_Training::OnSlotChosen() {
  const int32_t slot = abilityAdditional_->SelectedSlot;
  const PET_ITEM_DATA* chosen = book();
  const auto refuse = [this](const char* reason) {
    PopupManager::ShowToastID(reason);
    abilityAdditional_->ResetItem();
    itemInventory_->UpdatePrevStateButton();
  };
  if (!chosen || !SelectedPet() || abilityAdditional_->SelectedAbilityId() < 0)
    return refuse("ERROR_USE_ITEM");
  const char* reason = nullptr;
  if (slot >= 1 && chosen->baseAbilityType >= 1) reason = "skillbook_basic_toast";
  if (slot == 0 && chosen->extendAbilityType >= 1) reason = "skillbook_extend_toast";
  if (pets().IsAbilityOverlap(*SelectedPet(), chosen)) reason = "toast_skillbook_ability";
  if (reason) {
    refuse(reason);
    return UpdateSkillState(PetItemState::Selected);
  }
  itemInventory_->UpdateApplyButton();
  UpdateSkillState(PetItemState::Apply);
}

// The slots that the book can't go into lie below the dimmed layer.
void GUIPet_Training::UpdateSkillState(PetItemState state) {
  skillState_ = state;
  info_->SetSkillSelectedVisible(state != PetItemState::None);
  const PET_ITEM_DATA* chosen = state == PetItemState::None ? nullptr : book();
  const bool isBasic = chosen && chosen->baseAbilityType > 0,
             isFurther = chosen && chosen->extendAbilityType > 0;
  info_->SetBaseSkillGuideVisible(isBasic);
  info_->SetAddedSkillGuideVisible(isFurther);
  if (state == PetItemState::None) abilityAdditional_->ResetPanelDepth();
  if (isBasic) abilityAdditional_->UpdateAdditionalAbilityPanel(info_->PanelDepth() - 1);
  if (isFurther) abilityAdditional_->UpdateBaseAbilityPanel(info_->PanelDepth() - 1);
}

void GUIPet_Training::ResetTrainingSkill() {
  if (!info_) return;
  UpdateSkillState(PetItemState::None);
  abilityAdditional_->State = PetItemState::None;
  abilityAdditional_->ResetItem();
  itemInventory_->ResetItem();
}

// --- what the servers answered

void GUIPet_Training::OnTrainingStarted() {
  if (!info_) return;
  UpdateTraining(PetTrainingState::None);
  SelectPet(0);
  petInventory_->show(hatchedPets(pets().AllPet()));
  RefreshBooks();
}

void GUIPet_Training::OnUpdateInventory(const EVENT_UPDATE_PET_INVENTORY& event) {
  if (!info_ || (event.TabIndex != PetTabs::Training && event.TabIndex != PetTabs::Max)) return;
  petInventory_->show(hatchedPets(event.PetList));
  sortedState_.applyCurrent();
  RefreshBooks();
}

// A book was used, bought or sold, so the choice begins anew.
void GUIPet_Training::RefreshBooks() {
  ResetTrainingSkill();
  sortedItemState_.applyCurrent();
}
