#include "data/records/ai_ingame_info.h"

#include <boost/json.hpp>

namespace {

using boost::json::value;

value toJson(const AI_INGAME_MAP_BLOCK_BUFF_INFO& buff) {
  return {{"type", buff.type}, {"turn", buff.turn}, {"value", buff.value}};
}

value toJson(const AI_INGAME_PLAYER_SKILL& skill) { return {{"id", skill.id}}; }

value toJson(const AI_INGAME_MAP_BLOCK_INFO& block);
value toJson(const AI_PLAYER_INFO& player);

template <class T>
value toJson(const std::vector<T>& list) {
  boost::json::array values;
  for (const T& item : list) values.push_back(toJson(item));
  return values;
}

value toJson(const AI_INGAME_MAP_BLOCK_INFO& block) {
  return {{"id", block.id},       {"type", block.type}, {"owner", block.owner},
          {"grade", block.grade}, {"toll", block.toll}, {"buffs", toJson(block.buffs)}};
}

value toJson(const AI_PLAYER_INFO& player) {
  return {{"bankruptcy", player.bankruptcy},   {"buff", player.buff},
          {"buyoutCount", player.buyoutCount}, {"currentBlockId", player.currentBlockId},
          {"loanCount", player.loanCount},     {"playMoney", player.playMoney},
          {"skills", toJson(player.skills)},   {"teamType", player.teamType}};
}

}  // namespace

void AI_INGAME_INFO::SetBaseData(int32_t map, int32_t remainTurn, int32_t doubleCount, int64_t money) {
  mapID = map;
  remainedTurns = remainTurn;
  doubles = doubleCount;
  startMoney = money;
}

void AI_INGAME_INFO::SetMapBlockData(AI_INGAME_MAP_BLOCK_INFO blockInfo) {
  const auto same =
      std::find_if(map.begin(), map.end(), [&](const auto& block) { return block.id == blockInfo.id; });
  if (same == map.end())
    map.push_back(std::move(blockInfo));
  else
    *same = std::move(blockInfo);
}

std::string AI_INGAME_INFO::json() const {
  return boost::json::serialize(value{
      {"mapID", mapID},
      {"remainedTurns", remainedTurns},
      {"doubles", doubles},
      {"startMoney", startMoney},
      {"goldCow", {{"OwnerIndex", goldCow.OwnerIndex}, {"Step", goldCow.Step}}},
      {"map", toJson(map)},
      {"players", toJson(players)},
  });
}
