#include "pets/match/pet_equip_list.h"

#include "app/input_hold.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/popup_args.h"
#include "ui/awaited_motions.h"
#include "ui/empty_mark.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {
const engine::ComponentClass<UIPetEquipList> registered{"UIPetEquipList"};
}

void UIPetEquipList::Initialize(std::vector<USER_PET_INFO> ready, int64_t equippedSeq) {
  items::onTap(*close_, *this, [this] { SetVisible(false); });
  close_->setActive(isVisible_);
  EmptyMark::of(*empty_).isKnown = [] { return pets().isKnown; };
  rows_.decorate = [this](ITEM_pet_icon& row) {
    const USER_PET_INFO pet = row.item();
    row.SetState(PetScreenTypes::ItemState::Equip);
    row.SetEquipLabel(pet.seq == equippedPetSeq_);
    row.SetSelected(pet.seq == selected_);
    row.OnEquipCallback = [this, pet] {
      if (OnPetEquip) OnPetEquip(pet.seq);
    };
    row.OnInfoCallback = [this, pet] { OnClickInfo(pet); };
  };
  rows_.tapped = [this](const USER_PET_INFO& pet) {
    selected_ = pet.seq;
    rows_.refresh();
  };
  equippedPetSeq_ = equippedSeq;
  rows_.set(std::move(ready));
}

void UIPetEquipList::UpdateContent(int64_t equippedSeq) {
  equippedPetSeq_ = equippedSeq;
  std::vector<USER_PET_INFO> now = rows_.all();
  for (USER_PET_INFO& pet : now)
    if (pets().holds(pet.seq)) pet = pets().GetPet(pet.seq);  // a pet may have eaten since the list was made
  rows_.update(std::move(now));
}

void UIPetEquipList::SetVisible(bool isVisible) {
  if (isVisible != isVisible_) start(TogglePetInfoPopup(isVisible), "TogglePetInfoPopup");
}

engine::Routine UIPetEquipList::TogglePetInfoPopup(bool isVisible) {
  isVisible_ = isVisible;
  close_->setActive(isVisible);
  {
    const InputHold hold;
    co_await util::MoveLocalPosition(object(), isVisible ? to : from, duration);
  }
  selected_ = -1;
  rows_.refresh();
}

// Shows the equipped pet by itself, and any other pet beside the equipped one, if there is one.
void UIPetEquipList::OnClickInfo(const USER_PET_INFO& pet) {
  PopupInfo info{.popupType = PopupType::PET_INFO_EQUIP,
                 .arg = PetInfoArg{pet, pet.seq == equippedPetSeq_},
                 .okAction = [list = engine::Ref<UIPetEquipList>(this), seq = pet.seq] {
                   if (list && list->OnPetEquip) list->OnPetEquip(seq);
                 }};
  if (equippedPetSeq_ > 0 && pet.seq != equippedPetSeq_) {
    info.popupType = PopupType::PET_COMPAREINFO_EQUIP;
    info.arg = TwoPetsArg{pets().GetPet(equippedPetSeq_), pet};
  }
  PopupManager::ShowPopupEx(std::move(info));
}
