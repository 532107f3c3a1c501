// Asks the deployment's advice service which card to play. The card it names is marked when the server next
// sends the state of the cards; without an answer the server's own advice is marked. The match goes on once
// the service has answered, or after three seconds: there is never a second request beside it.
#include "app/game_global.h"
#include "core/deployment.h"
#include "data/records/ai_ingame_info.h"
#include "data/records/converted.h"
#include "data/records/json_node.h"
#include "data/records/received_json.h"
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

// A coming P_GC_SKILL_STATE of the local player starts one round: the old advice is dropped, the
// match is written into info_, the service is asked, and its answer is left in the hand's
// recommendSkill. Each round gives the match a Pending to wait for.
class CardAdvice : public engine::Component {
 public:
  void created() override;
  void destroyed() override {
    // A question still under way has nobody left to read its answer once this component goes.
    if (!request_.done()) request_.cancel();
  }

 private:
  engine::Routine ProcessSkillCardRecommend(int64_t playerID, float timeOutTime);
  void describeMatch(const Player& me);

  engine::Ref<const ingame_main> main_;
  engine::Transfer request_;
  AI_INGAME_INFO info_;  // kept between requests: while nobody has the gold cow, its last holder is sent
};
const engine::ComponentClass<CardAdvice> registered{"CardAdvice"};
const MatchView<CardAdvice> matchView{ViewOrder::cardAdvice};

void CardAdvice::created() {
  main_ = ingame_main::of(*this);
  main_->after<P_GC_SKILL_STATE>(*this, [this](const P_GC_SKILL_STATE& p) -> engine::Pending {
    // An empty Pending holds nothing up, so the states of other players pass at once.
    if (!main_->IsLocalPlayer(p.playerID)) return {};
    return start(ProcessSkillCardRecommend(p.playerID, 3));
  });
}

// `owner` is a place in the list of players, or -1, and not a player id. For an empty block it is
// dropped, and owner, grade and toll keep the defaults of the record.
AI_INGAME_MAP_BLOCK_INFO infoOf(const BoardBlock& block, int64_t owner) {
  AI_INGAME_MAP_BLOCK_INFO info{.id = block.Id(), .type = static_cast<int32_t>(block.BlockType())};
  if (!block.IsEmpty()) {
    info.owner = owner;
    info.grade = block.Grade();
    info.toll = block.GetToll(block.Grade());
  }
  // Buffs are told for empty blocks too, so this stands outside the condition above.
  for (const BUFF_INFO& buff : block.GetBuffControl()._attachedBuffInfoList)
    info.buffs.push_back({buff.buffType, buff.remainTurnCount, buff.value});
  return info;
}

AI_PLAYER_INFO infoOf(const Player& player) {
  return {.bankruptcy = player.Bankruptcy,
          .buff = player.GetBuffInfo().buffType,
          .buyoutCount = player.GetBuyoutCount(),
          .currentBlockId = player.CurrentBlockId(),
          .loanCount = player.PlayInfo()._loanCount,
          .playMoney = player.PlayMoney,
          .teamType = player.TeamType};
}

// Players are named by their places in the list, from 1; who asks comes first.
void CardAdvice::describeMatch(const Player& me) {
  info_.SetBaseData(main_->MapLogicInfo().mapID, main_->RoundsLeft(), main_->DiceDoubleCount,
                    global().RoomInfo.roomGameStart);
  // info_ outlives the request, so the players of the last one must go first: the places below are
  // read from the length of this list.
  info_.ClearPlayerInfoData();
  AI_PLAYER_INFO own = infoOf(me);
  // The hand is told for the asking player alone; the others are entered without skills.
  for (const auto& card : handOf(*main_, me.PlayerID()).cards) own.skills.push_back({card->skillId});
  info_.SetPlayerInfoData(std::move(own));
  // Maps a player id to the place in the list. If player 5 asks and _players holds 7, 5 and 9,
  // then 5 gets place 1, 7 gets 2 and 9 gets 3, because each place is the list's length right
  // after the player was added.
  std::map<int64_t, int64_t> places{{me.PlayerID(), 1}};
  for (const auto& player : main_->_players) {
    if (player.get() == &me) continue;
    info_.SetPlayerInfoData(infoOf(*player));
    places[player->PlayerID()] = std::ssize(info_.players);
  }

  // An owner who is not among the players becomes -1.
  for (const auto& block : main_->_blocks)
    info_.SetMapBlockData(infoOf(*block, places.contains(block->Owner()) ? places[block->Owner()] : -1));
  if (const GoldCow& cow = main_->state<GoldCow>(); places.contains(cow.GoldCowPlayerID))
    info_.SetGoldCowData(places[cow.GoldCowPlayerID], cow.CurGoldCowStep);
}

engine::Routine CardAdvice::ProcessSkillCardRecommend(int64_t playerID, float timeOutTime) {
  std::optional<int32_t>& advice = handOf(*main_, playerID).recommendSkill;
  // Comes before the first early return, so that no way out leaves the advice for an older state
  // of the cards behind.
  advice.reset();
  const std::string service = deployment().text("card_advice");
  // Without an address, or with the switch at 0, the routine ends here and the match does not
  // wait.
  if (service.empty() || tables().GetUiDefineValue(UIDefine::USE_AI_SKILL_CARD_RECOMMEND) == 0) co_return;

  engine::Request request{.address = service + "/predict/skill",
                          .budget = engine::webReply.within(timeOutTime)};
  request.headers.emplace_back("Content-Type", "application/json");
  describeMatch(main_->ExpectPlayer(playerID));
  request.body = info_.json();
  request.isQuestion = true;
  // Kept in a member and not in the routine, so that destroyed() can reach it.
  request_ = engine::Transfer::start(std::move(request));
  co_await request_;
  // Has to be asked before error(): a service that stays silent is no error to log, and the advice
  // stays empty.
  if (request_.ending() == engine::Ending::nothingCame) co_return;
  if (!request_.error().empty()) co_return engine::logError(request_.error());

  const json::value reply = data::readJson(request_.text(), data::smallJson);
  if (!reply.is_object()) co_return;
  const data::JsonNode skill = data::JsonNode(reply)["skill"];
  // There are three outcomes. A skill of 6 gives 6; a missing or null skill gives -1, which is an
  // answer as well; a text that is no whole number gives no value, and the advice stays empty.
  const auto id = !skill.exists() || skill.isNull() ? -1 : data::integer(skill.toText());
  if (!id) co_return;
  advice = static_cast<int32_t>(*id);
  engine::log(request_.text());
}

}  // namespace
