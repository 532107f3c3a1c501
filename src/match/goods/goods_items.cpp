#include "match/goods/goods_items.h"

#include "data/records/match_player.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<UIIngameGoodsHud> slots{"UIIngameGoodsHud"};
const engine::ComponentClass<GoodsCountItem> counter{"GoodsCountItem"};
const engine::ComponentClass<MasteryGoodsDirectionItem> direction{"MasteryGoodsDirectionItem"};

}  // namespace

std::shared_ptr<Goods> goodsOf(const Player& player, WornGoods worn) {
  const auto goods = worn && goodsRow(worn.record->iteminfo_ID) ? Goods::Create(*worn.record) : nullptr;
  if (goods) goods->ImprintLevelControl = player.PlayInfo()._imprintControlLevelGoods;
  return goods;
}

ITEM_goods_small_list& showGoods(Object& place, std::shared_ptr<Goods> goods, bool isBlind, bool checkTime) {
  auto& square = ITEM_goods_small_list::at(place);
  if (goods) {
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
  const auto shield = on ? childFrom(square, name, "Effect/Prefab/ingame/" + name) : square.find(name);
  if (shield) shield->setActive(on);
}

// --- the slots ---------------------------------------------------------------------------------------------

void UIIngameGoodsHud::Initialize(ingame_main& main, Player& player) {
  _main = main;
  _player = player;
  for (int32_t position = 0; position < shownGoodsSlots; ++position) {
    auto& item = items::placed<ITEM_GoodsHud>(*places_[position], "Prefab/GUI/Goods/ITEM_GOODS_HUD");
    item.Initialize(&player.ResearchNoteInfo(), {});
    item.SetGoods(-1, -1);
    items::setTouchable(*item.object().find("goods"), false);  // a tap is for the panel below
    _items.emplace_back(item);
  }
  UpdateGoodsActiveCount();
}

Ref<ITEM_GoodsHud> UIIngameGoodsHud::GetHUDItem(size_t index) const {
  return index < _items.size() ? _items[index] : nullptr;
}

Ref<Object> UIIngameGoodsHud::GetInfoItem(size_t index) const {
  return index < _items.size() ? Ref<Object>(*_infoItems[index]) : nullptr;
}

void UIIngameGoodsHud::UpdateGoodsActiveCount(bool bShow) {
  object().setActive(bShow);
  if (bShow) return UpdateGoodsActiveCount();
  for (size_t position = 0; position < _items.size(); ++position) GetInfoItem(position)->setActive(false);
}

void UIIngameGoodsHud::UpdateGoodsActiveCount() {
  for (int32_t position = 0; position < std::ssize(_items); ++position) {
    ITEM_GoodsHud& item = *_items[position];
    const WornGoods worn = wornInSlot(*_player, ConvertGoodsSlot(*_player, position));
    if (!worn || !goodsRow(worn.record->iteminfo_ID)) {
      item.SetGoods(-1, -1);
      continue;
    }
    const int32_t id = worn.record->iteminfo_ID, count = activeCountOf(*_player, worn);
    item.SetGoods(id, count);
    item.UpdateGoodsCount(id, count, _main->IsMasteryAbilityGoodsCoverUpCount(worn.slot, *_player));
    item.SetBlind(_main->IsMasteryAbilityGoodsCoverUp(worn.slot, *_player));
  }
}

void UIIngameGoodsHud::OnClickGoodsInfo(const ITEM_GoodsHud& goodsHud) {
  const ITEM_GOODS* row = goodsRow(goodsHud.GoodsId());
  for (int32_t position = 0; row && position < std::ssize(_items); ++position) {
    if (_items[position]->GoodsId() != row->itemInfoID ||
        _main->IsMasteryAbilityGoodsCoverUp(ConvertGoodsSlot(*_player, position), *_player))
      continue;
    const auto info = GetInfoItem(position);
    writePart(info, "text", text::of(row->shortDesc.view()));
    info->setActive(!info->active());
  }
}

// --- the counter -------------------------------------------------------------------------------------------

void GoodsCountItem::Initialize(std::shared_ptr<Goods> goods, int32_t prevActiveCount, int32_t activeCount,
                                bool isBlindCount) {
  if (!goods) return;
  _isBlindCount = isBlindCount;
  _nextCount = activeCount < 0 ? goods->_activeCount() : activeCount;
  _currentCountText->setText(textOf(prevActiveCount < 0 ? _nextCount : prevActiveCount));
  _nextCountText->setText(textOf(_nextCount));
  showGoods(*_icon, std::move(goods), false);
}

engine::Routine GoodsCountItem::CoPlayAnimation() {
  object().setActive(true);
  co_await util::WaitAnimation(object(), "ingame_goods_counter_in");
  co_await util::DelayDeactiveByAnimation(object(), "ingame_goods_counter_out");
  _currentCountText->setText(textOf(_nextCount));
}

// --- what a mastery does -----------------------------------------------------------------------------------

engine::Pending MasteryGoodsDirectionItem::play(std::string clip, bool isDefended) {
  stop("play");
  showDefence(*_icon, isDefended);
  object().setActive(true);
  return start(util::DelayDeactiveByAnimation(object(), std::move(clip)), "play");
}

engine::Pending MasteryGoodsDirectionItem::Play_UpdateACtiveCountInOut(bool isDefended) {
  return play("ingame_UPDATE_GOODS_LIST_ACTIVE_COUNT_INOUT", isDefended);
}

engine::Pending MasteryGoodsDirectionItem::Play_DecreaseRateInOut() {
  return play("ingame_UPDATE_GOODS_LIST_Decrease_Probability_INOUT", false);
}
