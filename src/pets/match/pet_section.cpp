// Who comes along: the drawer of the popups before a match, with the pet's stamina and its meals.
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "lobby/match_setting/setting_sections.h"
#include "net/messages/pets.h"
#include "pets/match/pet_equip_list.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/pet_requests.h"
#include "rules/pet_rules.h"
#include "ui/popup_base.h"
#include "ui/presentation.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace {

class PetSection : public SettingSection {
 public:
  void Initialize() override;
  void Refresh(const MatchChoice&) override { UpdatePet(); }
  bool closeDrawer() override;

 private:
  void fillList();
  void UpdatePet();
  void OnTogglePetInfo(bool isShow);
  engine::Routine TogglePetInfo(bool isShow);
  engine::Routine UpdateEquipPetEatCountResetTime();
  void watchTheDay();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goPetPresetBtn_{this, "pet/btn_open"}, goPetPresetOn_{this, "pet/btn_open/equip"},
      goPetPresetOff_{this, "pet/btn_open/not_equip"}, goPetPresetNew_{this, "pet/btn_open/new"},
      petBgBlack_{this, "bg_black"}, petButtonAni_{this, "pet"}, slot_{this, "pet/pet_slot"},
      petEmptyIcon_{this, "pet/pet_slot/empty_icon"}, petItem_{this, "pet/pet_slot/PET_INVENTORY_ITEM"},
      feed_button_{this, "pet/pet_slot/btn_feeding"}, feed_lock_{this, "pet/pet_slot/btn_feeding/dim"};
  Label petStamina_{this, "pet/btn_open/equip/stamina/label_stamina"},
      petStaminaWarning_{this, "pet/btn_open/equip/stamina/label_shortage"},
      feed_value_{this, "pet/pet_slot/btn_feeding/price/value"},
      feed_max_{this, "pet/pet_slot/btn_feeding/price/max"};
  Bound<widget::ProgressBar> petStaminaGauge_{this, "pet/btn_open/equip/stamina/gauge"};
  engine::Ref<UIPetEquipList> petEquipList_;
  bool isShowPetInfo_ = false;
};
const SectionAt<PetSection> section{SectionOrder::pet, "AnchorLeft/popup_pet"};

void PetSection::Initialize() {
  const auto popup = object().inParents<POPUP_Base>();
  if (const auto list = popup ? popup->object().find("AnchorRight/list_right_pet") : nullptr)
    petEquipList_ = list->getOrAdd<UIPetEquipList>();
  items::onTap(*goPetPresetBtn_, *this, [this] { OnTogglePetInfo(!isShowPetInfo_); });
  items::onTap(*petBgBlack_, *this, [this] { closeDrawer(); });
  for (const Part* place : {&slot_, &petItem_})
    items::onTap(**place, *this, [this] {
      if (petEquipList_) petEquipList_->SetVisible(true);
    });
  items::onTap(*feed_button_, *this, [this] {
    pets().OnFeed(pets().GetEquipPet(), [self = engine::Ref<PetSection>(this)] {
      if (self) self->UpdatePet();
    });
  });
  fillList();
  on<P_GC_PET_LIST>(*this, [this](const P_GC_PET_LIST&) {
    fillList();
    UpdatePet();
  });
  on<P_GC_PET_EQUIP>(*this, [this](const P_GC_PET_EQUIP&) {
    watchTheDay();
    UpdatePet();
  });
  on<P_GC_PET_FOOD>(*this, [this](const P_GC_PET_FOOD&) {
    watchTheDay();
    UpdatePet();
  });
  watchTheDay();
}

// The pet that comes along now stands first, then the strongest. Eggs are left out, and pets that are
// learning.
void PetSection::fillList() {
  if (!petEquipList_) return;
  std::vector<USER_PET_INFO> ready = pets().AllPet();
  std::erase_if(ready,
                [](const USER_PET_INFO& pet) { return ExtensionDefine::isEgg(pet) || pet.isTraining(); });
  const int64_t equipped = pets().GetEquipPet().seq;
  std::ranges::stable_sort(ready, {}, [=](const USER_PET_INFO& pet) {
    return std::tuple(equipped < 1 || pet.seq != equipped, -pet.level, -pet.stamina);
  });
  petEquipList_->Initialize(std::move(ready), pets().IsEquipped() ? equipped : -1);
  petEquipList_->OnPetEquip = [this](int64_t petSeq) {
    NetworkProcess::Send_CG_PET_EQUIP(petSeq);
    petEquipList_->SetVisible(false);
  };
}

void PetSection::UpdatePet() {
  const USER_PET_INFO& pet = pets().GetEquipPet();
  const bool isEquipped = pets().IsEquipped();
  goPetPresetOn_->setActive(isEquipped);
  goPetPresetOff_->setActive(!isEquipped);
  petStaminaGauge_->object().setActive(isEquipped);
  goPetPresetNew_->setActive(pets().PetCount() > 0 && (!isEquipped || pet.stamina < 1));
  petStaminaWarning_->object().setActive(pet.stamina < 1);
  petStamina_->object().setActive(pet.stamina > 0);
  petStamina_->setText(std::to_string(pet.stamina));
  petStaminaGauge_->setValue(static_cast<float>(pet.stamina) /
                             static_cast<float>(std::max(ExtensionDefine::MaxStamina(pet), 1)));
  petEmptyIcon_->setActive(!isEquipped);
  petItem_->setActive(isEquipped);
  feed_button_->setActive(isEquipped);
  auto& icon = petItem_->getOrAdd<ITEM_pet_icon>();
  icon.Initialize(pet);
  icon.SetState(PetScreenTypes::ItemState::House);
  icon.SetSelected(false);
  if (const PET_DATA* row = tables().PetDatas.find(pet.id)) {
    feed_value_->setText(std::to_string(ExtensionDefine::EnableEatCount(pet)));
    feed_max_->setText(std::to_string(row->eatCnt));
  }
  feed_lock_->setActive(ExtensionDefine::IsFoodLock(pet));
  if (pet.seq > 0 && petEquipList_) petEquipList_->UpdateContent(pet.seq);
}

bool PetSection::closeDrawer() {
  const bool wasOpen = isShowPetInfo_;
  OnTogglePetInfo(false);
  return wasOpen;
}

void PetSection::OnTogglePetInfo(bool isShow) {
  if (isShow == isShowPetInfo_) return;
  if (isShow && drawerOpens) drawerOpens();
  if (!isShow && petEquipList_) petEquipList_->SetVisible(false);
  petBgBlack_->setActive(isShow);
  start(TogglePetInfo(isShow), "TogglePetInfo");
}

engine::Routine PetSection::TogglePetInfo(bool isShow) {
  isShowPetInfo_ = isShow;
  slot_->setActive(true);
  co_await playHeld(petButtonAni_, isShow ? "instance_pet_open" : "instance_pet_close");
  slot_->setActive(isShow);
}

void PetSection::watchTheDay() {
  restart(UpdateEquipPetEatCountResetTime(), "UpdateEquipPetEatCountResetTime");
}

// At the pet's reset time, its meals for the day begin anew. The server sends nothing then, so the client
// does it.
engine::Routine PetSection::UpdateEquipPetEatCountResetTime() {
  const int64_t seq = pets().GetEquipPet().seq;
  const PET_DATA* row = tables().PetDatas.find(pets().GetEquipPet().id);
  if (seq < 1 || !row || ExtensionDefine::EnableEatCount(pets().GetEquipPet()) >= row->eatCnt) co_return;
  while (pets().holds(seq) && !pets().beginDay(seq)) co_await engine::seconds(1);
  UpdatePet();
}

}  // namespace
