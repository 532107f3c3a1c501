// The last matches of everybody. They are made up, always the same ones for the same player.
#include <boost/json/serialize.hpp>

#include "data/records/rows_goods.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int matches = 8, turns = 6;

// The service writes long numbers as texts.
std::string digits(int64_t number) { return std::to_string(number); }

boost::json::object sideOf(const Player& player, int slot, bool won) {
  const auto& equip = player.equip;
  return {{"playerId", digits(player.id)},
          {"slotIndex", slot},
          {"mcc", player.userInfo.mcc},
          {"pinButton", 0},
          {"exp", digits(player.userInfo.exp)},
          {"nickName", player.userInfo.nickName.str()},
          {"isWin", int(won)},
          {"veyChange", won ? "2500000" : "0"},
          {"character", {{"charId", equip.character.iteminfo_char_ID}, {"grade", equip.character.grade}}},
          {"dice",
           {{"diceId", equip.dice.iteminfo_dice_ID}, {"enchantValue", digits(equip.dice.enchant_value)}}}};
}

// A piece of equipment or a card that a player has used in the turn of `mover`.
boost::json::object use(Chance& chance, int turn, int64_t mover, int64_t user) {
  boost::json::object item{
      {"gameCycle", turn}, {"currentPlayerId", digits(mover)}, {"triggerPlayerId", digits(user)}};
  if (chance.between(0, 2) == 0) {
    item["itemType"] = int(Define::ITEM_TYPE::ITEM_TYPE_GOODS);
    item["trialTime"] = -1;
    item["goodsId"] = chance.among(tables()._itemGoodsMap).itemInfoID;
  } else {
    item["itemType"] = int(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD);
    item["skillId"] = chance.among(tables()._itemSkillCardMap).id;
  }
  return item;
}

boost::json::object matchOf(const Player& player, int number) {
  Servers& servers = player.servers;
  Chance chance(uint64_t(player.id) * matches + uint64_t(number));
  const Player& other = servers.person(chance.between(0, 99));
  const bool isFirst = chance.between(0, 1) == 0, won = chance.between(0, 1) == 0;
  boost::json::array uses;
  for (int turn = 1; turn <= turns; ++turn)
    for (const bool own : {isFirst, !isFirst})
      for (int count = chance.between(0, 2); count > 0; --count)
        uses.push_back(use(chance, turn, own ? player.id : other.id, count == 2 ? other.id : player.id));
  return {{"room",
           {{"mapId", chance.among(tables()._mapBaseInfoList).id},
            {"roomStartTime", digits(servers.clock.now() - 5400 * (number + 1))},
            {"firstPlayerId", digits(isFirst ? player.id : other.id)}}},
          {"players", boost::json::array{sideOf(player, 0, won), sideOf(other, 1, !won)}},
          {"use_items", uses}};
}

const WebAnswer log("/friend/GetGameRecordList", [](const WebRequest& request) {
  boost::json::array list;
  const Player& player = request.player("userKey");
  const int count = player.kind == AccountKind::newPlayer ? 0 : matches;
  for (int number = 0; number < count; ++number)
    list.push_back({{"timeStamp", player.servers.clock.now()},
                    {"recordStr", boost::json::serialize(matchOf(player, number))}});
  return success({{"lstGameRecord", list}});
});

}  // namespace
}  // namespace servers
