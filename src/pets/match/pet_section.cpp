// Who comes along: the drawer of the popups before a match, with the pet's stamina and its meals.
#include "core/context.h"
#include "data/records/define.h"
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
  Part _goPetPresetBtn{this, "pet/btn_open"}, _goPetPresetOn{this, "pet/btn_open/equip"},
      _goPetPresetOff{this, "pet/btn_open/not_equip"}, _goPetPresetNew{this, "pet/btn_open/new"},
      _petBgBlack{this, "bg_black"}, _petButtonAni{this, "pet"}, slot_{this, "pet/pet_slot"},
      _petEmptyIcon{this, "pet/pet_slot/empty_icon"}, _petItem{this, "pet/pet_slot/PET_INVENTORY_ITEM"},
      _feed_button{this, "pet/pet_slot/btn_feeding"}, _feed_lock{this, "pet/pet_slot/btn_feeding/dim"};
  Label _petStamina{this, "pet/btn_open/equip/stamina/label_stamina"},
      _petStaminaWarning{this, "pet/btn_open/equip/stamina/label_shortage"},
      _feed_value{this, "pet/pet_slot/btn_feeding/price/value"},
      _feed_max{this, "pet/pet_slot/btn_feeding/price/max"};
  Bound<widget::ProgressBar> _petStaminaGauge{this, "pet/btn_open/equip/stamina/gauge"};
  engine::Ref<UIPetEquipList> _petEquipList;
  bool _isShowPetInfo = false;
};
const SectionAt<PetSection> section{SectionOrder::pet, "AnchorLeft/popup_pet"};

void PetSection::Initialize() {
  const auto popup = object().inParents<POPUP_Base>();
  if (const auto list = popup ? popup->object().find("AnchorRight/list_right_pet") : nullptr)
    _petEquipList = list->getOrAdd<UIPetEquipList>();
  items::onTap(*_goPetPresetBtn, *this, [this] { OnTogglePetInfo(!_isShowPetInfo); });
  items::onTap(*_petBgBlack, *this, [this] { closeDrawer(); });
  for (const Part* place : {&slot_, &_petItem})
    items::onTap(**place, *this, [this] {
      if (_petEquipList) _petEquipList->SetVisible(true);
    });
  items::onTap(*_feed_button, *this, [this] {
    pets().OnFeed(pets().GetEquipPet(), [self = engine::Ref<PetSection>(this)] {
      if (self) self->UpdatePet();
    });
  });
  fillList();
  on<P_GC_PET_EQUIP>(*this, [this](const P_GC_PET_EQUIP&) { watchTheDay(), UpdatePet(); });
  on<P_GC_PET_FOOD>(*this, [this](const P_GC_PET_FOOD&) { watchTheDay(), UpdatePet(); });
  watchTheDay();
}

// The one that comes along now, then the strongest. Who is learning stays at home.
void PetSection::fillList() {
  if (!_petEquipList) return;
  std::vector<USER_PET_INFO> ready = pets().AllPet();
  std::erase_if(ready, [](const USER_PET_INFO& pet) {
    return pet.state == Define::PET_STATE::Egg || ExtensionDefine::IsTraining(pet);
  });
  const int64_t equipped = pets().GetEquipPet().seq;
  std::ranges::stable_sort(ready, {}, [=](const USER_PET_INFO& pet) {
    return std::tuple(equipped < 1 || pet.seq != equipped, -pet.level, -pet.stamina);
  });
  Context context;
  if (!ready.empty()) context.AddContextData("PetList", ready);
  if (pets().IsEquipped()) context.AddContextData("EquipSeq", equipped);
  _petEquipList->Initialize(context);
  _petEquipList->OnPetEquip = [this](int64_t petSeq) {
    NetworkProcess::Send_CG_PET_EQUIP(petSeq);
    _petEquipList->SetVisible(false);
  };
}

void PetSection::UpdatePet() {
  const USER_PET_INFO& pet = pets().GetEquipPet();
  const bool isEquipped = pets().IsEquipped();
  _goPetPresetOn->setActive(isEquipped), _goPetPresetOff->setActive(!isEquipped);
  _petStaminaGauge->object().setActive(isEquipped);
  _goPetPresetNew->setActive(pets().PetCount() > 0 && (!isEquipped || pet.stamina < 1));
  _petStaminaWarning->object().setActive(pet.stamina < 1), _petStamina->object().setActive(pet.stamina > 0);
  _petStamina->setText(std::to_string(pet.stamina));
  _petStaminaGauge->setValue(static_cast<float>(pet.stamina) /
                             static_cast<float>(std::max(ExtensionDefine::MaxStamina(pet), 1)));
  _petEmptyIcon->setActive(!isEquipped), _petItem->setActive(isEquipped);
  auto& icon = _petItem->getOrAdd<ITEM_pet_icon>();
  icon.Initialize(pet), icon.SetState(PetScreenTypes::ItemState::House), icon.SetSelected(false);
  if (const PET_DATA* row = DataManager::get().PetDatas.find(pet.id)) {
    _feed_value->setText(std::to_string(ExtensionDefine::EnableEatCount(pet)));
    _feed_max->setText(std::to_string(row->eatCnt));
  }
  _feed_lock->setActive(ExtensionDefine::IsFoodLock(pet));
  if (pet.seq < 1 || !_petEquipList) return;
  Context context;
  context.AddContextData("EquipSeq", pet.seq);
  _petEquipList->UpdateContent(context);
}

bool PetSection::closeDrawer() {
  const bool wasOpen = _isShowPetInfo;
  if (_petEquipList) _petEquipList->SetVisible(false);
  OnTogglePetInfo(false);
  return wasOpen;
}

void PetSection::OnTogglePetInfo(bool isShow) {
  if (isShow == _isShowPetInfo) return;
  if (isShow && drawerOpens) drawerOpens();
  if (!isShow && _petEquipList) _petEquipList->SetVisible(false);
  _petBgBlack->setActive(isShow);
  start(TogglePetInfo(isShow), "TogglePetInfo");
}

engine::Routine PetSection::TogglePetInfo(bool isShow) {
  _isShowPetInfo = isShow;
  slot_->setActive(true);
  co_await playHeld(_petButtonAni, isShow ? "instance_pet_open" : "instance_pet_close");
  slot_->setActive(isShow);
}

void PetSection::watchTheDay() {
  stop("UpdateEquipPetEatCountResetTime");
  start(UpdateEquipPetEatCountResetTime(), "UpdateEquipPetEatCountResetTime");
}

// Its meals of the day are before it again, without a word from the server.
engine::Routine PetSection::UpdateEquipPetEatCountResetTime() {
  const int64_t seq = pets().GetEquipPet().seq;
  const PET_DATA* row = DataManager::get().PetDatas.find(pets().GetEquipPet().id);
  if (seq < 1 || !row || ExtensionDefine::EnableEatCount(pets().GetEquipPet()) >= row->eatCnt) co_return;
  while (pets().holds(seq) && !pets().beginDay(seq)) co_await engine::seconds(1);
  UpdatePet();
}

}  // namespace
