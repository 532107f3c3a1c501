#include "pets/pet_icon.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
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

std::string petNameOf(const USER_PET_INFO& pet) {
  const DataManager& tables = DataManager::get();
  if (pet.state == Define::PET_STATE::Egg) {
    const PET_EGG_DATA* egg = tables.PetEggDatas.find(pet.id);
    return egg ? text::of(egg->name.view()) : std::string();
  }
  const std::string name = pet.petName.str();
  if (name.find_first_not_of(" \t\r\n") != name.npos) return name;
  const PET_DATA* kind = tables.PetDatas.find(pet.id);
  return kind ? text::of(kind->baseName.view()) : std::string();
}

void ITEM_pet_icon::Initialize(const USER_PET_INFO& petInfo) {
  _data = petInfo;
  for (Countdown* time : {&_hatchTime, &_skillEducationTime, &_statusEducationTime}) time->stop();
  items::hide(_levelObj, _houseItem.Root, _educationItem.Root, _langItem, _infoButtonObj, _equipLabelObj,
              _hatchTimeObj, _skillEducationTimeObj, _statusEducationTimeObj, _newObj);
  const auto buttons = {std::pair(&equip_, &OnEquipCallback), std::pair(&info_, &OnInfoCallback)};
  for (const auto& [button, action] : buttons)
    items::onTap(**button, *this, [action = action] {
      if (*action) (*action)();
    });
  UpdateContent();
}

void ITEM_pet_icon::UpdateContent() {
  const DataManager& tables = DataManager::get();
  const bool isEgg = _data.state == Define::PET_STATE::Egg;
  const PET_DATA* kind = isEgg ? nullptr : tables.PetDatas.find(_data.id);
  const PET_EGG_DATA* egg = isEgg ? tables.PetEggDatas.find(_data.id) : nullptr;
  _icon->object().setActive(true);
  _levelObj->setActive(!isEgg && ExtensionDefine::IsVaild(_data));
  _level->setText(std::to_string(_data.level));
  _houseItem.Stamina->setText(std::to_string(_data.stamina));
  _houseItem.StatusOrHeart->setText(std::to_string(ExtensionDefine::HeartExpToStep(_data)));
  _educationItem.Stamina->setText(std::to_string(_data.stamina));
  _educationItem.StatusOrHeart->setText(std::to_string(_data.currentStatPoint));
  languages_.show(_data);
  _icon->setPath(kind ? "Sprite" + kind->smallPortrait.str() : egg ? "Sprite" + egg->image.str() : "");
  _name->setText(petNameOf(_data));

  _remainCompletedObj->setActive(false);
  if (isEgg) return countTo(_hatchTimeObj, _hatchTime, _data.lifeTime, "pet_egg_hatch");
  countTo(_statusEducationTimeObj, _statusEducationTime, _data.trainingTime, "pet_edu_end");
  countTo(_skillEducationTimeObj, _skillEducationTime, _data.skillEducationTime, "pet_edu_end");
}

void ITEM_pet_icon::countTo(const Part& block, Countdown& time, int64_t end, const char* finished) {
  const bool isRunning = end > 0 && TimeManager::GetCurrentUTCTime() < end;
  block->setActive(isRunning);
  if (isRunning)
    return time.until(
        end, [](int64_t left) { return StringManager::Instance().TimeToStr(left, true); },
        [this] { UpdateContent(); });
  if (end < 1) return;
  _remainCompletedObj->setActive(true);
  _remainCompletedLabel->setText(text::of(finished));
}

void ITEM_pet_icon::SetState(ItemState state) {
  _state = state;
  _houseItem.Root->setActive(state == ItemState::House || state == ItemState::Equip);
  _educationItem.Root->setActive(state == ItemState::Education);
  _langItem->setActive(state == ItemState::Lang);
}

void ITEM_pet_icon::SetSelected(bool isSelected) {
  const bool hasButtons = _state == ItemState::Equip;
  _bg->setActive(!hasButtons || !isSelected);
  _selectedObj->setActive(!hasButtons && isSelected);
  _infoButtonObj->setActive(hasButtons && isSelected);
  _equipSelectedObj->setActive(hasButtons && isSelected);
}
