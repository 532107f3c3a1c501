// Gifts of an event fall onto the board.
#include "match/core/drop_items.h"

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/sprite_renderer.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/block_filters.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/texture.h"

namespace {

class DropItems : public engine::Component {
 public:
  void created() override;

 private:
  using Item = DroppedItems::DropItemData;
  std::map<int32_t, Item>& onBoard() const { return stage_->main().notes<DroppedItems>().byBlock; }
  engine::Routine drop(P_GC_DROP_ITEM p);
  void StartDropItemSpawnEffect(int32_t blockId);
  void AttachDropItem(int32_t blockId);
  void removeBox(int32_t blockId);
  void CheckDropItemAtArriveBlock(const GiftWithinReach& reach);
  engine::Routine tell(Item item);

  engine::Ref<MatchStage> stage_;
  std::map<int32_t, engine::Ref<engine::Object>> boxes_;  // by block
  engine::Ref<engine::Object> goGetDropItemToastPopup_;
};
const MatchView<DropItems> view{ViewOrder::dropItems};

const std::string effects = "Effect/Prefab/ingame/";

void DropItems::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.after<P_GC_DROP_ITEM>(*this, &DropItems::drop);
  main.at<GiftWithinReach>(*this, &DropItems::CheckDropItemAtArriveBlock);
  main.showState.listen(*this, [this] {
    for (const auto& [blockId, item] : onBoard()) AttachDropItem(blockId);
  });
}

engine::Routine DropItems::drop(P_GC_DROP_ITEM p) {
  constexpr double flight = 1.5;  // in seconds, up and down again
  const std::string name = stage_->main()._mapBaseInfo->dropEffectMainPath.str();
  const auto sender = name.empty() ? nullptr : childFrom(*stage_->_particleEffectRoot, name, effects + name);
  if (sender) sender->setActive(true);
  SoundManager::PlayEffect(themeTrait<BoardHabits>(stage_->main()).dropSound);
  co_await engine::seconds(flight);
  for (const auto& item : p.itemList)
    if (stage_->GetRegion(item.blockID) &&
        stage_->main().notes<DroppedItems>().drop(item.blockID, item.itemID))
      StartDropItemSpawnEffect(item.blockID);
  co_await engine::seconds(flight);
  if (sender) sender->setActive(false);
}

void DropItems::StartDropItemSpawnEffect(int32_t blockId) {
  if (const std::string name = stage_->main()._mapBaseInfo->dropEffectTrailPath.str(); !name.empty())
    playOnBlock(*stage_, blockId, name);
  AttachDropItem(blockId);
}

void DropItems::AttachDropItem(int32_t blockId) {
  removeBox(blockId);
  const Item& item = onBoard().at(blockId);
  const std::string grade = std::to_string(item.grade);
  const auto region = stage_->GetRegion(blockId);
  const auto box =
      region ? childFrom(*region, "gift_box_" + grade, effects + "eff_object_gift_box_" + grade) : nullptr;
  boxes_[blockId] = box;
  if (const auto icon = box ? util::GetComponent<engine::SpriteRenderer>(*box, "gift_box") : nullptr)
    icon->setPicture(StringManager::GetTextureNameFromItemType(item.dropItemType, item.dropItemID));
}

void DropItems::removeBox(int32_t blockId) {
  if (const auto box = std::exchange(boxes_[blockId], nullptr)) {
    box->setParent(nullptr);
    box->destroy();
  }
}

// A gift that lies under ice stays there.
void DropItems::CheckDropItemAtArriveBlock(const GiftWithinReach& reach) {
  const auto found = onBoard().find(reach.blockId);
  if (found == onBoard().end()) return;
  const BoardBlock& block = stage_->main().ExpectBlock(reach.blockId);
  if (holds(block, BUFF_TYPE::BFT_ICE_BARRIER) || holds(block, BUFF_TYPE::BFT_ICE)) return;
  SoundManager::PlayEffect("FX_Ingame_GiftGet");
  playOnBlock(*stage_, reach.blockId, "eff_pirate_gift_box_get");
  removeBox(reach.blockId);
  if (stage_->main().IsLocalPlayer(reach.playerID)) {
    restart(tell(found->second), "tell");
  }
  onBoard().erase(found);
}

engine::Routine DropItems::tell(Item item) {
  auto& toast = goGetDropItemToastPopup_;
  if (!toast) toast = ingame_popup_manager::of(stage_->main()).AddToPanel("Prefab/INGAME_POPUP_EVENT_TOAST");
  if (!toast) co_return;
  if (const auto icon = util::GetComponent<widget::Texture>(*toast, "icons/icon_01"))
    icon->setPath(strings().GetTextureNameFromItemType(item.dropItemType, item.dropItemID));
  writePart(toast, "text_title",
            strings().GetString(strings().GetItemTypeNameIndex(item.dropItemType, false, item.dropItemID)));
  toast->setActive(false);  // so that it begins anew
  toast->setActive(true);
  playClips(toast, "ingame_toast_alert");
  co_await engine::seconds(2);
  if (toast) toast->setActive(false);
}

}  // namespace
