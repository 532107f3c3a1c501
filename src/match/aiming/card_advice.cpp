// Asks the deployment's advice service which card to play. Its answer marks the cards from the server's next
// word on them; without one, the server's own advice does.
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "app/game_global.h"
#include "core/deployment.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "engine/transfer.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_views.h"
#include "net/messages/match_cards.h"

namespace json = boost::json;

namespace {

class CardAdvice : public engine::Component {
 public:
  void created() override;
  void destroyed() override {
    if (!request_.done()) request_.cancel();
  }

 private:
  engine::Routine ProcessSkillCardRecommend(int64_t playerID, float timeOutTime);
  json::object snapshot(const Player& me);

  engine::Ref<ingame_main> _main;
  engine::Transfer request_;
  json::object goldCow_{{"OwnerIndex", 0}, {"Step", 0}};  // as it was when somebody last had it
};
const engine::ComponentClass<CardAdvice> registered{"CardAdvice"};
const MatchView<CardAdvice> matchView{1248};

void CardAdvice::created() {
  _main = object().get<ingame_main>();
  _main->after<P_GC_SKILL_STATE>(*this, [this](const P_GC_SKILL_STATE& p) -> engine::Pending {
    if (!_main->IsLocalPlayer(p.playerID)) return {};
    return start(ProcessSkillCardRecommend(p.playerID, 3));
  });
}

json::object toJson(const BoardBlock& block, int64_t owner) {
  json::array buffs;
  for (const BUFF_INFO& buff : block.GetBuffControl()._attachedBuffInfoList)
    buffs.push_back(
        json::object{{"type", buff.buffType}, {"turn", buff.remainTurnCount}, {"value", buff.value}});
  const bool isOwned = !block.IsEmpty();
  return {{"id", block.Id()},
          {"type", static_cast<int32_t>(block.BlockType())},
          {"owner", isOwned ? owner : -1},
          {"grade", isOwned ? block.Grade() : 0},
          {"toll", isOwned ? block.GetToll(block.Grade()) : 0},
          {"buffs", buffs}};
}

json::object toJson(const Player& player, const json::array& skills) {
  return {{"bankruptcy", player.Bankruptcy},
          {"buff", player.GetBuffInfo().buffType},
          {"buyoutCount", player.GetBuyoutCount()},
          {"currentBlockId", player.CurrentBlockId()},
          {"loanCount", player.PlayInfo()._loanCount},
          {"playMoney", player.PlayMoney},
          {"skills", skills},
          {"teamType", player.TeamType}};
}

// Players are named by their places in the list, from 1; who asks comes first.
json::object CardAdvice::snapshot(const Player& me) {
  json::array cards, players, map;
  for (const auto& card : handOf(*_main, me.PlayerID()).cards)
    cards.push_back(json::object{{"id", card->skillId}});
  std::map<int64_t, int64_t> places{{me.PlayerID(), 1}};
  players.push_back(toJson(me, cards));
  for (const auto& player : _main->_players)
    if (places.emplace(player->PlayerID(), std::ssize(players) + 1).second)
      players.push_back(toJson(*player, {}));

  for (const auto& block : _main->_blocks)
    map.push_back(toJson(*block, places.contains(block->Owner()) ? places[block->Owner()] : -1));
  if (const GoldCow& cow = _main->state<GoldCow>(); places.contains(cow.GoldCowPlyerID))
    goldCow_ = {{"OwnerIndex", places[cow.GoldCowPlyerID]}, {"Step", cow.CurGoldCowStep}};
  return {{"mapID", _main->MapLogicInfo().mapID},
          {"remainedTurns", _main->_remainedCycle},
          {"doubles", _main->DiceDoubleCount},
          {"startMoney", GameGlobal::Instance().RoomInfo.roomGameStart},
          {"goldCow", goldCow_},
          {"map", map},
          {"players", players}};
}

engine::Routine CardAdvice::ProcessSkillCardRecommend(int64_t playerID, float timeOutTime) {
  std::optional<int32_t>& advice = handOf(*_main, playerID).recommendSkill;
  advice.reset();
  const std::string service = deployment().text("card_advice");
  if (service.empty() || DataManager::get().GetUiDefineValue(UIDefine::USE_AI_SKILL_CARD_RECOMMEND) == 0)
    co_return;

  engine::Request request{.address = service + "/predict/skill", .timeOut = timeOutTime};
  request.headers.emplace_back("Content-Type", "application/json");
  request.body = json::serialize(snapshot(_main->ExpectPlayer(playerID)));
  request_ = engine::Transfer::start(std::move(request));
  co_await request_;
  if (request_.progress() == 0) co_return;
  if (!request_.error().empty()) co_return engine::logError(request_.error());

  boost::system::error_code error;
  const json::value reply = json::parse(request_.text(), error);
  if (!reply.is_object()) co_return;
  const json::value* const skill = reply.get_object().if_contains("skill");
  const int32_t id = skill && !skill->is_null() ? skill->to_number<int32_t>(error) : -1;
  if (error) co_return;
  advice = id;
  engine::log(request_.text());
}

}  // namespace
