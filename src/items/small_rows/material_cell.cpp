#include "items/small_rows/material_cell.h"

#include "core/sound_manager.h"
#include "data/records/define.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

using enum Define::ITEM_TYPE::Type;

namespace {

const TemplateClass<COMPLETE_complete_item> cell{"COMPLETE_complete_item", "COMPLETE_ITEM_LIST"};

constexpr const char* countingSound = "FX_Craft_Start";

bool isMoney(int32_t itemType) {
  constexpr std::array money{ITEM_TYPE_CASH,  ITEM_TYPE_CASH_P,        ITEM_TYPE_GOLD,
                             ITEM_TYPE_VEY,   ITEM_TYPE_MILEAGE_POINT, ITEM_TYPE_MYSTIC_POWDER,
                             ITEM_TYPE_TOPAZ, ITEM_TYPE_EVENT_CASH};
  return std::ranges::count(money, itemType) > 0;
}

}  // namespace

void COMPLETE_complete_item::Show(const CraftMaterial& material) {
  stop("StartRewardEffect"), countsTo_.reset();
  items::hide(_go_select, _go_water_mark, _go_item_level, _ui_effect_reward);
  items::onTap(*_go_btn_view, *this, [this] { OnButton_btn_view(); });
  _part_info = material.part;
  const int32_t type = _part_info.itemType;
  ITEM_alltype_icon::at(*icon_).Initialize(
      {.itemType = type, .itemInfoID = _part_info.itemInfoID, .grade = _part_info.grade});
  const std::string name =
      StringManager::Instance().GetItemTypeOriginalName(type, isMoney(type) ? -1 : _part_info.itemInfoID);
  if (name.empty()) engine::logError("[GUIcomplete]item type: " + std::to_string(type));
  SetName(name);
  if (type == ITEM_TYPE_CHARACTER || type == ITEM_TYPE_GOODS) SetLevel(_part_info.enchantValue);
  SetCount(material.owned, _part_info.itemValue);
}

void COMPLETE_complete_item::SetLevel(int32_t level) {
  _go_item_level->setActive(true);
  _ui_label_item_level->setText(std::to_string(level));
}

void COMPLETE_complete_item::SetCount(int64_t current_count, int64_t max_count) {
  _go_item_deactive->setActive(current_count < max_count);
  const auto shown = [&](int64_t count) {
    return isMoney(_part_info.itemType)
               ? StringManager::Instance().GetCountStringFromItemType(_part_info.itemType, count)
               : std::to_string(count);
  };
  _ui_label_item_count->setText(text::of("Craft_MinMax_Count", shown(current_count), shown(max_count)));
}

void COMPLETE_complete_item::PlayEffect(double delay, int64_t owned) {
  countsTo_ = owned;
  stop("StartRewardEffect"), start(StartRewardEffect(delay), "StartRewardEffect");
}

engine::Routine COMPLETE_complete_item::StartRewardEffect(double delay) {
  co_await engine::seconds(delay);
  _ui_effect_reward->setActive(true);
  SetCount(countsTo_.value_or(0), _part_info.itemValue);
  SoundManager::PlayEffect(countingSound);
  co_await util::WaitParticleEffectAlive(_ui_effect_reward);
  _ui_effect_reward->setActive(false);
  countsTo_.reset();
}

void COMPLETE_complete_item::StopEffect() {
  if (!countsTo_) return;
  stop("StartRewardEffect");
  SetCount(*std::exchange(countsTo_, {}), _part_info.itemValue);
  if (SoundManager::GetSound(false).LastInfo().soundName.ends_with(countingSound)) SoundManager::StopEffect();
  _ui_effect_reward->setActive(false);
}

void COMPLETE_complete_item::OnButton_btn_view() const {
  if (_part_info.itemType == ITEM_TYPE_PET_LANGUAGE)  // has a popup of its own
    return util::OnPackageOrItemGetInfo(
        {.reward_ItemType = _part_info.itemType, .reward_iteminfoID = _part_info.itemInfoID});
  util::ShowPopupItemGetInfo(_part_info.itemType, _part_info.itemInfoID, _part_info.grade,
                             _part_info.enchantValue);
}
