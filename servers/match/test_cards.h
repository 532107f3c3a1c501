// For tests: two players with the same cards on a board, without servers.
#pragma once

#include <gmock/gmock.h>

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "net/messages/match_cards.h"
#include "servers/match/card_rules.h"

namespace servers {

enum Card : int32_t {
  gift = 1,
  walk,
  backstep,
  push,
  paint,
  storm,
  shield,
  steadyHand,
  marketDay,
  magpie = 14,
  raincoat = 16,
  portal = 42,
  goldRain = 45
};

// 1 against 2, on the first map: cities 1, 2, 4 and 5 are of one colour.
struct PlayingCards : testing::Test, CardRules {
  void begin(const std::vector<int32_t>& deck) {
    DataManager::get().LoadData();
    const auto board = engine::assets::bytes("Map_Data/world_map", "json");
    LoadMap(std::string(board->begin(), board->end()));
    sitDown(
        {{.id = 1, .vey = 1'000'000'000, .money = purse}, {.id = 2, .vey = 1'000'000'000, .money = purse}},
        {.map = tables().GetMapLogicInfo(1)});
    USER_EQUIP_ITEM_SKILL_LIST equipped;
    for (size_t slot = 0; slot < deck.size(); ++slot)
      equipped.skillList.at(slot).iteminfo_skill_ID = deck[slot];
    deal(1, equipped);
    deal(2, equipped);
    giveFirstTurn();
  }
  void own(int64_t owner, int32_t blockId) {
    blockAt(blockId).SetOwner(owner);
    blockAt(blockId).SetGrade(1);
  }
  bool use(int64_t sender, int32_t index, int32_t card, Aim aim = {}) {
    P_CG_USE_SKILLCARD request;
    request.skillIndex = index;
    request.skillID = card;
    request.targetBlockID = aim.blockId;
    request.targetPlayerID = aim.playerId;
    return useCard(sender, request);
  }
  void passTurns(int count) {
    for (int turn = 0; turn < count; ++turn) {
      skipTurn();
      NextTurn();
    }
  }
  std::vector<int32_t> hand(int64_t id) const {
    std::vector<int32_t> ids;
    for (const auto& card : handOf(id)) ids.push_back(card.iteminfo_skill_ID);
    return ids;
  }
  int64_t bettingFee(const Block&, int32_t) const override { return fee; }
  void tell(std::shared_ptr<PACKET_GAME_BASE> message) override {
    if (message->type == P_GC_USE_SKILLCARD::ID) results.push_back(message->as<P_GC_USE_SKILLCARD>().result);
    if (message->type == P_GC_SKILL_STATE::ID) states = message->as<P_GC_SKILL_STATE>().useRestriction;
  }
  int32_t draw(int32_t count) override {
    return static_cast<int32_t>((chance = chance * 48271 % 2147483647) % count);
  }

  static constexpr int64_t purse = 10'000'000;
  int64_t fee = INT64_MAX / 100;  // of a bet: more than anybody has
  int64_t chance = 1;
  std::vector<int32_t> results;
  std::array<int32_t, 4> states{};
};

}  // namespace servers
