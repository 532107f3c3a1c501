/*
 * Shows one pet or egg and keeps its remaining times current. `Initialize` copies the record,
 * clears the state of the row and fills it through `UpdateContent`, which also runs again when a
 * countdown ends. `SetState` then picks the block of values below the name, and `SetSelected`
 * picks the background that fits this state.
 */
#include "pets/pet_icon.h"

#include "core/time_manager.h"
#include "rules/pet_names.h"
#include "rules/pet_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<ITEM_pet_icon> registered{"ITEM_pet_icon", "PET_INVENTORY_ITEM"};
}

void PetLangMarks::show(const USER_PET_INFO& pet) const {
  for (size_t slot = 0; slot < pet.onTriggerAbilityIds.size(); ++slot) {
    items::show(on_[slot], pet.onTriggerAbilityIds[slot] > 0);
    items::show(off_[slot], pet.onTriggerAbilityIds[slot] < 1);
  }
}

void ITEM_pet_icon::Initialize(const USER_PET_INFO& petInfo) {
  data_ = petInfo;
  // The row may have shown another pet, whose countdowns must not run on.
  for (Countdown* time : {&hatchTime_, &skillEducationTime_, &statusEducationTime_}) time->stop();
  items::hide(levelObj_, houseItem_.block, educationItem_.block, langItem_, infoButtonObj_, equipLabelObj_,
              hatchTimeObj_, skillEducationTimeObj_, statusEducationTimeObj_, newObj_);
  // The handlers keep pointers to the callbacks, not copies, so a callback may be set or replaced
  // after `Initialize`; an empty one is skipped at the tap.
  const auto buttons = {std::pair(&equip_, &OnEquipCallback), std::pair(&info_, &OnInfoCallback)};
  for (const auto& [button, action] : buttons)
    items::onTap(**button, *this, [action = action] {
      if (*action) (*action)();
    });
  UpdateContent();
}

void ITEM_pet_icon::showAlone(const USER_PET_INFO& pet) {
  Initialize(pet);
  // The state comes first, since `SetSelected` reads it.
  SetState(ItemState::Equip);
  SetSelected(false);
}

void ITEM_pet_icon::UpdateContent() {
  const bool isEgg = ExtensionDefine::isEgg(data_);
  icon_->object().setActive(true);
  levelObj_->setActive(!isEgg && ExtensionDefine::IsVaild(data_));
  level_->setText(std::to_string(data_.level));
  houseItem_.stamina->setText(std::to_string(data_.stamina));
  houseItem_.points->setText(std::to_string(ExtensionDefine::HeartExpToStep(data_)));
  educationItem_.stamina->setText(std::to_string(data_.stamina));
  educationItem_.points->setText(std::to_string(data_.currentStatPoint));
  languages_.show(data_);
  icon_->setPath(petPictureOf(data_));
  name_->setText(petNameOf(data_));

  // `countTo` only ever shows this mark, so it has to be hidden before the times are looked at.
  remainCompletedObj_->setActive(false);
  if (isEgg) return countTo(hatchTimeObj_, hatchTime_, data_.lifeTime, "pet_egg_hatch");
  countTo(statusEducationTimeObj_, statusEducationTime_, data_.trainingTime, "pet_edu_end");
  countTo(skillEducationTimeObj_, skillEducationTime_, data_.skillEducationTime, "pet_edu_end");
}

// With an end of 1000, the block counts 10 down at 990; from 1000 on it is hidden and the finished
// text shows. An end below 1 means nothing was started, and neither shows.
void ITEM_pet_icon::countTo(const Part& block, Countdown& time, int64_t end, const char* finished) {
  const bool isRunning = end > 0 && now() < end;
  block->setActive(isRunning);
  if (isRunning)
    return time.until(
        end, [](int64_t left) { return strings().TimeToStr(left, true); }, [this] { UpdateContent(); });
  if (end < 1) return;
  remainCompletedObj_->setActive(true);
  remainCompletedLabel_->setText(text::of(finished));
}

void ITEM_pet_icon::SetState(ItemState state) {
  state_ = state;
  houseItem_.block->setActive(state == ItemState::House || state == ItemState::Equip);
  educationItem_.block->setActive(state == ItemState::Education);
  langItem_->setActive(state == ItemState::Lang);
}

void ITEM_pet_icon::SetSelected(bool isSelected) {
  // Only `Equip` swaps the plain background for the one with buttons. In the other states the
  // background stays and the selection mark is added.
  const bool hasButtons = state_ == ItemState::Equip;
  bg_->setActive(!hasButtons || !isSelected);
  selectedObj_->setActive(!hasButtons && isSelected);
  infoButtonObj_->setActive(hasButtons && isSelected);
  equipSelectedObj_->setActive(hasButtons && isSelected);
}
