// For tests of equipment at work.
#pragma once

#include "match/goods/goods_items.h"
#include "match/goods/player_goods.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "text/format.h"
#include "ui/find.h"

// Writes match scripts in which the seats wear the same five pieces, and reads back what a
// player's panel and figure then show. A test calls open first, plays lines made by run, and then
// asks the readers. Most panel readers go through onPanel, which takes a part under a hidden
// parent as hidden too. The slot readers need a panel for the player, since PlayerGoods::of gives
// none without one.
struct Equipment : ScriptedMatch {
  // Goods that are shown in different ways.
  static constexpr int32_t coin = 1, watch = 13, bell = 16, map = 21, horseshoe = 5;

  // Everybody wears the same: a plain piece, one that charges, one that shines, one without a limit, a
  // reserve.
  void open(const std::string& room = "seats=4", const std::string& more = "", int seats = 4) {
    std::string text = "room " + room + "\n";
    for (int seat = 1; seat <= seats; ++seat) {
      // The counts stand by slot, so slot 3 holds -1 and slot 4, which gets no piece, holds 0.
      text += text::format("seat {0} _curGoodsActiveCount._curGoodsActiveCount=3,1,2,-1,0,4", seat);
      for (const auto& [slot, id] : {std::pair{0, coin}, {1, watch}, {2, bell}, {3, map}, {5, horseshoe}})
        text += text::format(" goodsList.goodsList[{0}].iteminfo_ID={1}", slot, id);
      text += "\n";
    }
    begin(text + more);
  }
  // Gives a whole line with its line break. The defence piece is set to -1 unless more names one,
  // so the key is written once.
  static std::string run(int who, int32_t goods, int slot, int left, const std::string& more = "") {
    return text::format(
        "RUN_GOODS playerID={0} targetPlayerID={0} goodsID={1} slotIdx={2} remainCount={3} {4}\n", who, goods,
        slot, left, more.find("activeDefeceGoodsId") == more.npos ? "activeDefeceGoodsId=-1 " + more : more);
  }
  // Gives a fragment, not a line: it belongs in the more of run, with at counting up from 0.
  static std::string recount(int at, int32_t goods, int slot, int left, bool isSaved = false) {
    return text::format(
        " infos[{0}]._goodsID={1} infos[{0}]._slotIdx={2} infos[{0}]._activeCount={3} "
        "infos[{0}]._isMasteryProtection={4}",
        at, goods, slot, left, int(isSaved));
  }

  engine::Ref<engine::Object> onPanel(int64_t id, std::string_view path) const {
    const auto part = stage().GetHUD(id)->find(path);
    return part && part->activeInHierarchy() ? part : nullptr;
  }
  std::string says(int64_t id, std::string_view path) const {
    const auto part = onPanel(id, path);
    return part ? part->get<widget::Label>()->text() : "(hidden)";
  }
  bool hasCard(int64_t id, const std::string& part = "Hexa") const {
    return onPanel(id, "GOODS_BONUS/goods_ani/" + part).alive();
  }
  int32_t count(int64_t id, int slot) const { return player(id).PlayInfo()._curGoodsActiveCount[slot]; }
  ITEM_GoodsHud& slot(int64_t id, int position) const {
    return *PlayerGoods::of(stage(), id)->HUDGoods().GetHUDItem(position);
  }
  std::string shownCount(int64_t id, int position) const {
    const auto label = util::GetComponent<widget::Label>(slot(id, position).object(), "goods/count/Label");
    return label->object().activeInHierarchy() ? label->text() : "(hidden)";
  }
  bool isCovered(int64_t id, int position) const {
    return slot(id, position).object().find("goods_blind")->active();
  }
  static bool has(const engine::Ref<engine::Object>& root, std::string_view name) {
    const auto part = root ? root->findDeep(name) : nullptr;
    return part && part->activeInHierarchy();
  }
  bool onPiece(int64_t id, std::string_view name) const {
    return has(stage().GetIngameCharacter(id)->object(), name);
  }
};

// The parameter is pasted behind "me=" as text.
struct EquipmentSeenBy : Equipment, testing::WithParamInterface<const char*> {
  void openAsViewer() { open(std::string("seats=4 me=") + GetParam()); }
};
