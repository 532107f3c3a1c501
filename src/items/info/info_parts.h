// What the popups that describe an item have in common.
#pragma once

#include <any>

#include "app/scene_kind.h"
#include "data/records/mastery_records.h"
#include "items/icons/item_parts.h"
#include "items/owned/goods.h"

namespace items {

using Mastery = std::optional<USER_MASTERY_EQUIP_INFO>;

std::shared_ptr<Goods> goodsToShow(int32_t id, int64_t exp = 0);  // that nobody owns; none for an unknown id
void leaveFor(SceneKind scene);                                   // closes all popups

// Another popup's contents at a place of this one, without its window:
//   items::embed<POPUP_common_popup_dice_info>(*place, "Prefab/COMMON_POPUP_DICE_INFO", OwnedDiceArg{dice});
engine::Ref<engine::Object> contentsAt(engine::Object& place, const char* path);
template <class Card>
void embed(engine::Object& place, const char* path, std::any arg) {
  const auto made = contentsAt(place, path);
  if (!made) return;
  Card& card = made->template add<Card>();
  card._PopupInfo.arg = std::move(arg);
  card.Refresh();
}

}  // namespace items
