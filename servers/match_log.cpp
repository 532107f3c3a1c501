// The last matches of everybody. Those before an account's own ones are made up, always the same for the same
// player.
#include "servers/match_log.h"

#include <boost/json/serialize.hpp>

#include "data/records/rows_goods.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "servers/friends.h"
#include "servers/servers.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

constexpr size_t matches = 8;

// --- made up

// A piece of equipment or a card that a player has used in the turn of `mover`.
UserItemRecord use(Chance& chance, int turn, int64_t mover, int64_t user) {
  UserItemRecord item{.gameCycle = turn, .currentPlayerId = mover, .triggerPlayerId = user};
  if (chance.between(0, 2) == 0) {
    item.itemType = ITEM_TYPE_GOODS;
    item.goods = {.goodsId = chance.among(tables()._itemGoodsMap).itemInfoID, .trialTime = -1};
  } else {
    item.itemType = ITEM_TYPE_SKILLCARD;
    item.skillCard = {.skillId = chance.among(tables()._itemSkillCardMap).id};
  }
  return item;
}

// The newest has the number 1, and has begun some time before `later`.
GameRecordHistory madeUp(const Player& player, int number, int64_t later) {
  constexpr int turns = 6;
  constexpr int64_t prize = 2'500'000, gap = 5400;
  Servers& servers = player.servers;
  Chance chance(uint64_t(player.id) * matches + uint64_t(number) - 1);
  const Player& other = servers.person(chance.between(0, 99));
  const bool isFirst = chance.between(0, 1) == 0, won = chance.between(0, 1) == 0;
  GameRecordHistory match;
  for (int turn = 1; turn <= turns; ++turn)
    for (const bool own : {isFirst, !isFirst})
      for (int count = chance.between(0, 2); count > 0; --count)
        match.use_items.push_back(
            use(chance, turn, own ? player.id : other.id, count == 2 ? other.id : player.id));
  match.room = {.mapId = chance.among(tables()._mapBaseInfoList).id,
                .roomStartTime = later - gap * number,
                .firstPlayerId = isFirst ? player.id : other.id};
  for (const Player* one : {&player, &other}) {
    PlayerRecord& side = match.players.emplace_back(recordOf(*one, one->equip));
    const bool isWinner = won == (one == &player);
    side.slotIndex = one == &player ? 0 : 1;
    side.isWin = int32_t{isWinner};
    side.veyChange = isWinner ? prize : 0;
  }
  return match;
}

// --- as the service writes them

std::string digits(int64_t number) { return std::to_string(number); }  // it writes long numbers as texts

boost::json::object written(const PlayerRecord& side) {
  return {{"playerId", digits(side.playerId)},
          {"slotIndex", side.slotIndex},
          {"mcc", side.mcc},
          {"pinButton", side.pinButton},
          {"exp", digits(side.exp)},
          {"nickName", side.nickName},
          {"isWin", side.isWin},
          {"veyChange", digits(side.veyChange)},
          {"character", {{"charId", side.character.charId}, {"grade", side.character.grade}}},
          {"dice", {{"diceId", side.dice.diceId}, {"enchantValue", digits(side.dice.enchantValue)}}}};
}

boost::json::object written(const UserItemRecord& use) {
  boost::json::object item{{"gameCycle", use.gameCycle},
                           {"currentPlayerId", digits(use.currentPlayerId)},
                           {"triggerPlayerId", digits(use.triggerPlayerId)},
                           {"itemType", use.itemType}};
  if (use.goods) {
    item["goodsId"] = use.goods->goodsId;
    item["trialTime"] = use.goods->trialTime;
  }
  if (use.skillCard) {
    item["skillId"] = use.skillCard->skillId;
    item["enchantId"] = use.skillCard->enchantId;
  }
  return item;
}

boost::json::object written(const GameRecordHistory& match) {
  boost::json::array players, uses;
  for (const PlayerRecord& side : match.players) players.push_back(written(side));
  for (const UserItemRecord& use : match.use_items) uses.push_back(written(use));
  return {{"room",
           {{"mapId", match.room.mapId},
            {"roomStartTime", digits(match.room.roomStartTime)},
            {"firstPlayerId", digits(match.room.firstPlayerId)}}},
          {"players", players},
          {"use_items", uses}};
}

const WebAnswer log("/friend/GetGameRecordList", [](const WebRequest& request) {
  Player& player = request.player("userKey");
  std::vector<GameRecordHistory> all = player.state<MatchLog>().played;
  const int64_t later = all.empty() ? player.servers.clock.now() : all.back().room.roomStartTime;
  for (int number = 1; all.size() < matches && player.kind != AccountKind::newPlayer; ++number)
    all.push_back(madeUp(player, number, later));
  boost::json::array list;
  for (const GameRecordHistory& match : all)
    list.push_back(
        {{"timeStamp", match.room.roomStartTime}, {"recordStr", boost::json::serialize(written(match))}});
  return success({{"lstGameRecord", list}});
});

}  // namespace

void MatchLog::add(GameRecordHistory match) {
  played.insert(played.begin(), std::move(match));
  if (played.size() > matches) played.pop_back();
}

PlayerRecord recordOf(const Player& player, const USER_EQUIP_INFO& equip) {
  return {.playerId = player.id,
          .mcc = player.userInfo.mcc,
          .pinButton = pinOf(player),
          .exp = player.userInfo.exp,
          .nickName = player.userInfo.nickName.str(),
          .character = {.charId = equip.character.iteminfo_char_ID, .grade = equip.character.grade},
          .dice = {.diceId = equip.dice.iteminfo_dice_ID, .enchantValue = equip.dice.enchant_value}};
}

}  // namespace servers
