#include "missions/shared/reward_panel.h"

#include "data/records/item_base.h"
#include "items/icons/alltype_icon.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"

RewardPanel::RewardPanel(engine::Component* owner, const std::string& path)
    : icon_(owner, path + "/item/PI_Icon"),
      count_(owner, path + "/count/label"),
      name_(owner, path + "/name") {}

void RewardPanel::show(const REWARD_ITEM_INFO& reward) const {
  ITEM_alltype_icon::at(*icon_).Initialize(reward);
  count_->setText(StringManager::GetStringThousandMarking(text::countOf(reward)));
  name_->setText(strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
}

void playStamp(engine::Object& mark) {
  mark.setActive(true);
  if (const auto player = mark.get<engine::ClipPlayer>()) player->replay("ico_stamp_in");
}

void playClaimEffect(engine::Object& layer, engine::Vec3 worldPosition) {
  const auto effect = widget::addTemplate(layer, "Effect/Prefab/ui_effect/eff_mission_click");
  if (!effect) return;
  effect->setLayer(layer.layer(), true);
  effect->setWorldPosition(worldPosition);
  util::DelayDestroyByEffectAlive(effect);
}
