/*
 * Shows a needed part with the amount owned against the amount required, and can raise that count
 * with sparks after a delay. `Show` fills the cell and keeps the part, which the later counts and
 * the tap refer to. `ownedNow_` holds the new count from `PlayEffect` until the sparks end or
 * `StopEffect` cuts them short.
 */
#include "items/small_rows/material_cell.h"

#include "core/effect_sounds.h"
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

}  // namespace

void COMPLETE_complete_item::Show(const CraftMaterial& material) {
  // A cell can be filled again while its effect is under way. The old routine would then write the
  // previous part's count into the new one, and so would a later `StopEffect`.
  stop("StartRewardEffect");
  ownedNow_.reset();
  // The level goes off here and comes back only for the types that have one.
  items::hide(go_select_, go_water_mark_, go_item_level_, ui_effect_reward_);
  items::onTap(*go_btn_view_, *this, [this] { OnButton_btn_view(); });
  // This has to be set before `SetCount`, which picks the format of the numbers by the part's
  // type.
  part_info_ = material.part;
  const int32_t type = part_info_.itemType;
  ITEM_alltype_icon::at(*icon_).Initialize(
      {.itemType = type, .itemInfoID = part_info_.itemInfoID, .grade = part_info_.grade});
  const std::string name =
      strings().GetItemTypeOriginalName(type, StringManager::IsAmount(type) ? -1 : part_info_.itemInfoID);
  if (name.empty()) engine::logError("[GUIcomplete]item type: " + std::to_string(type));
  SetName(name);
  if (type == ITEM_TYPE_CHARACTER || type == ITEM_TYPE_GOODS) SetLevel(part_info_.enchantValue);
  SetCount(material.owned, part_info_.itemValue);
}

void COMPLETE_complete_item::SetLevel(int32_t level) {
  go_item_level_->setActive(true);
  ui_label_item_level_->setText(std::to_string(level));
}

void COMPLETE_complete_item::SetCount(int64_t current_count, int64_t max_count) {
  // The cover lies over the cell while too little is owned: with 3 of 5 it is on, with 5 of 5 it
  // is off.
  go_item_deactive_->setActive(current_count < max_count);
  const auto shown = [&](int64_t count) {
    return StringManager::IsAmount(part_info_.itemType)
               ? strings().GetCountStringFromItemType(part_info_.itemType, count)
               : std::to_string(count);
  };
  ui_label_item_count_->setText(text::of("Craft_MinMax_Count", shown(current_count), shown(max_count)));
}

void COMPLETE_complete_item::PlayEffect(double delay, int64_t owned) {
  ownedNow_ = owned;
  restart(StartRewardEffect(delay), "StartRewardEffect");
}

engine::Routine COMPLETE_complete_item::StartRewardEffect(double delay) {
  co_await engine::seconds(delay);
  ui_effect_reward_->setActive(true);
  SetCount(ownedNow_.value_or(0), part_info_.itemValue);
  SoundManager::PlayEffect(countingSound);
  co_await util::WaitParticleEffectAlive(ui_effect_reward_);
  ui_effect_reward_->setActive(false);
  ownedNow_.reset();
}

void COMPLETE_complete_item::StopEffect() {
  // An empty value means that no effect is waiting or running, so the count already stands. During
  // the delay it is set, and the new count appears without sparks.
  if (!ownedNow_) return;
  stop("StartRewardEffect");
  SetCount(*std::exchange(ownedNow_, {}), part_info_.itemValue);
  stopEffect(countingSound);
  ui_effect_reward_->setActive(false);
}

void COMPLETE_complete_item::OnButton_btn_view() const {
  if (part_info_.itemType == ITEM_TYPE_PET_LANGUAGE)  // this kind has a popup of its own
    return util::OnPackageOrItemGetInfo(
        {.reward_ItemType = part_info_.itemType, .reward_iteminfoID = part_info_.itemInfoID});
  util::ShowPopupItemGetInfo(part_info_.itemType, part_info_.itemInfoID, part_info_.grade,
                             part_info_.enchantValue);
}
