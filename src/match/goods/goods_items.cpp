/*
 * Turns a player's worn equipment into what the panel shows: squares with goods, a row of slots
 * with counts, a counter that turns from one number to the next, and a clip for what a mastery has
 * done. The free functions at the top look goods up and fill a square, and the classes below build
 * on them. UIIngameGoodsHud keeps references to the match and the player and reads both again at
 * each update, so it needs Initialize before anything else. GoodsCountItem also has to be
 * initialized before its animation, which uses the stored count.
 */
#include "match/goods/goods_items.h"

#include "data/records/match_player.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "text/goods_short_text.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<UIIngameGoodsHud> slots{"UIIngameGoodsHud"};
const engine::ComponentClass<GoodsCountItem> counter{"GoodsCountItem"};
const engine::ComponentClass<MasteryGoodsDirectionItem> direction{"MasteryGoodsDirectionItem"};

}  // namespace

std::shared_ptr<Goods> goodsOf(const Player& player, WornGoods worn) {
  // The table row is checked before Create, so an ID that no table knows gives null just as an
  // empty slot does.
  const auto goods = worn && goodsRow(worn.record->iteminfo_ID) ? Goods::Create(*worn.record) : nullptr;
  if (goods) goods->ImprintLevelControl = player.PlayInfo()._imprintControlLevelGoods;
  return goods;
}

std::string shortTextOf(const Player& player, const ITEM_GOODS& row) {
  const auto goods = goodsOf(player, findWorn(player, row.itemInfoID));
  // Goods that this player doesn't wear are described at level 1 with no transcend ability.
  return goodsShortText(row, goods ? goods->_level() : 1, goods ? goods->_transcendAbility() : 0);
}

ITEM_goods_small_list& showGoods(Object& place, std::shared_ptr<Goods> goods, bool isBlind, bool checkTime) {
  auto& square = ITEM_goods_small_list::at(place);
  if (goods) {
    // A square is used again for other goods, so the lock, equip and blind marks are all set each
    // time.
    square.OnInitialized(std::move(goods), checkTime);
    square.SetLock(false);
    square.SetEquip(false);
    square.SetBlind(isBlind);
  } else {
    square.OnInitialized_InGameEmpty();
  }
  items::setTouchable(square.object(), false);
  return square;
}

void showDefence(Object& place, bool on) {
  const std::string name = "eff_goods_count_defense";
  Object& square = ITEM_goods_small_list::at(place).object();
  // Switching off only searches for the shield, so a square that never had one doesn't get one.
  const auto shield = on ? childFrom(square, name, "Effect/Prefab/ingame/" + name) : square.find(name);
  if (shield) shield->setActive(on);
}

// --- the slots

void UIIngameGoodsHud::Initialize(const ingame_main& main, const Player& player) {
  main_ = main;
  player_ = player;
  // Each call adds to items_, so one call per panel keeps items and info texts in step.
  for (int32_t position = 0; position < shownGoodsSlots; ++position) {
    auto& item = items::placed<ITEM_GoodsHud>(*places_[position], "Prefab/GUI/Goods/ITEM_GOODS_HUD");
    item.Initialize(&player.ResearchNoteInfo(), {});
    item.SetGoods(-1, -1);
    items::setTouchable(*item.object().find("goods"), false);  // a tap is for the panel below
    items_.emplace_back(item);
  }
  UpdateGoodsActiveCount();
}

Ref<ITEM_GoodsHud> UIIngameGoodsHud::GetHUDItem(size_t index) const {
  return index < items_.size() ? items_[index] : nullptr;
}

// The bound is items_, so this gives null until Initialize has run.
Ref<Object> UIIngameGoodsHud::GetInfoItem(size_t index) const {
  return index < items_.size() ? Ref<Object>(*infoItems_[index]) : nullptr;
}

// They cover the player's name, so who wears nothing keeps it.
void UIIngameGoodsHud::UpdateGoodsActiveCount(bool bShow) {
  // A position is not yet a slot: ConvertGoodsSlot follows the switches made during the match.
  const auto isFilled = [this](int32_t position) {
    return static_cast<bool>(wornInSlot(*player_, ConvertGoodsSlot(*player_, position)));
  };
  object().setActive(bShow && std::ranges::any_of(std::views::iota(0, shownGoodsSlots), isFilled));
  // Hiding the row also closes the texts, so they don't come back open with the next showing.
  if (object().active()) return UpdateGoodsActiveCount();
  for (size_t position = 0; position < items_.size(); ++position) GetInfoItem(position)->setActive(false);
}

void UIIngameGoodsHud::UpdateGoodsActiveCount() {
  for (int32_t position = 0; position < std::ssize(items_); ++position) {
    ITEM_GoodsHud& item = *items_[position];
    const WornGoods worn = wornInSlot(*player_, ConvertGoodsSlot(*player_, position));
    if (!worn || !goodsRow(worn.record->iteminfo_ID)) {
      item.SetGoods(-1, -1);
      continue;
    }
    const int32_t id = worn.record->iteminfo_ID, count = activeCountOf(*player_, worn);
    item.SetGoods(id, count);
    item.UpdateGoodsCount(id, count, main_->IsMasteryAbilityGoodsCoverUpCount(worn.slot, *player_));
    item.SetBlind(main_->IsMasteryAbilityGoodsCoverUp(worn.slot, *player_));
  }
}

// Goes by the goods' ID and not by the item passed in. Positions that a mastery covers are
// skipped, which keeps their goods secret.
void UIIngameGoodsHud::OnClickGoodsInfo(const ITEM_GoodsHud& goodsHud) {
  const ITEM_GOODS* row = goodsRow(goodsHud.GoodsId());
  if (!row) return;
  for (int32_t position = 0; position < std::ssize(items_); ++position) {
    if (items_[position]->GoodsId() != row->itemInfoID ||
        main_->IsMasteryAbilityGoodsCoverUp(ConvertGoodsSlot(*player_, position), *player_))
      continue;
    const auto info = GetInfoItem(position);
    writePart(info, "text", shortTextOf(*player_, *row));
    info->setActive(!info->active());
  }
}

// --- the counter

void GoodsCountItem::Initialize(std::shared_ptr<Goods> goods, int32_t prevActiveCount, int32_t activeCount,
                                bool isBlindCount) {
  if (!goods) return;
  isBlindCount_ = isBlindCount;
  // A negative number means that none was given. With 1 and 3 the labels read "1" and "3"; with -1
  // and 3 both read "3". The blind flag must be set before, because textOf reads it.
  nextCount_ = activeCount < 0 ? goods->_activeCount() : activeCount;
  currentCountText_->setText(textOf(prevActiveCount < 0 ? nextCount_ : prevActiveCount));
  nextCountText_->setText(textOf(nextCount_));
  showGoods(*icon_, std::move(goods), false);
}

engine::Routine GoodsCountItem::CoPlayAnimation() {
  object().setActive(true);
  co_await util::WaitAnimation(object(), "ingame_goods_counter_in");
  co_await util::DelayDeactiveByAnimation(object(), "ingame_goods_counter_out");
  // The current label takes the new number only after the counter has gone, so the change isn't
  // seen.
  currentCountText_->setText(textOf(nextCount_));
}

// --- what a mastery does

engine::Pending MasteryGoodsDirectionItem::play(std::string clip, bool isDefended) {
  // Without this, an earlier run that is still waiting for its clip would hide the display in the
  // middle of the new one.
  stop("play");
  showDefence(*icon_, isDefended);
  object().setActive(true);
  return start(util::DelayDeactiveByAnimation(object(), std::move(clip)), "play");
}

engine::Pending MasteryGoodsDirectionItem::Play_UpdateACtiveCountInOut(bool isDefended) {
  return play("ingame_UPDATE_GOODS_LIST_ACTIVE_COUNT_INOUT", isDefended);
}

engine::Pending MasteryGoodsDirectionItem::Play_DecreaseRateInOut() {
  return play("ingame_UPDATE_GOODS_LIST_Decrease_Probability_INOUT", false);
}
