/*
 * Shows at the top of a match what a competition adds to it: the time its stage has left, the
 * score, a count of watchers and a sign. created() ties show() to the stage's showState, and
 * show() switches the parts on for the kind of play. Two messages run showContest() again, which
 * reads time and score anew from the global state, so it must bear being repeated. The message of
 * the game's end only records whether the deadline had passed. The parts hang below
 * stage_->_uiRoot, and without that root nothing is drawn.
 */
#include "match/hud/match_signs.h"

#include "app/game_global.h"
#include "app/server_lookups.h"
#include "app/tournament_state.h"
#include "core/item_terms.h"
#include "core/time_manager.h"
#include "engine/assets.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "net/messages/final_tournament.h"
#include "net/messages/match_turn.h"
#include "net/messages/team_tag.h"
#include "rules/play_type_helper.h"
#include "ui/countdown.h"
#include "ui/find.h"
#include "ui/replies.h"
#include "widgets/label.h"

using engine::Routine;

namespace {

const engine::ComponentClass<MatchSigns> registered{"MatchSigns"};
const MatchView<MatchSigns> view{ViewOrder::signs};

}  // namespace

void MatchSigns::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().showState.listen(*this, &MatchSigns::show);
  // By the time of the result the next stage has begun.
  stage_->main().before<P_GC_GAME_END>(
      *this, [this](const P_GC_GAME_END&) { isTimeUp_ = hasEnded(deadline().value_or(0)); });
  // Who comes into a running match by the login is told of its contest only then.
  on<P_GC_FINAL_TOURNAMENT_PLAYER_INFO>(*this, [this](const auto&) { showContest(); });
  on<P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO>(*this, [this](const auto&) { showContest(); });
}

// Gives null when there is no UI root. show() and showContest() therefore check the root first,
// because they use the result without a check of its own.
engine::Ref<engine::Object> MatchSigns::part(std::string_view path) const {
  return stage_->_uiRoot ? util::Find(*stage_->_uiRoot, "AnchorTop/" + std::string(path)) : nullptr;
}

void MatchSigns::show() {
  const auto* kind = PlayTypeHelper::GetPlayTypeCategory(playType());
  if (!kind || !stage_->_uiRoot) return;
  // The two places for watching exclude each other: a player in a staged match gets the count of
  // watchers, while a watcher of a final or a team tag gets the place that showScore() puts the
  // score in.
  const bool hasScore = kind->isFinalTournament || kind->isTeamTag;
  const bool hasStages = IsTournamentMatch();
  const bool watches = stage_->main().IsWatcher();
  part("bg_turn_new/tornament_time")->setActive(hasStages);
  part("tornament_observe_num")->setActive(hasStages && !watches);
  part("ft_observe_num")->setActive(hasScore && watches);
  showContest();
  // The count is asked for only where its label has just been switched on. The routine runs on by
  // itself until the game ends.
  if (hasStages && !watches) start(RepeatSendObserverRoomJoinCount(), "RepeatSendObserverRoomJoinCount");

  // A national war by teams gets no sign. Both signs use the place that also holds a player's
  // score.
  if (kind->isNationalWar && !kind->isTeam)
    engine::assets::instantiate("Prefab/GUI/NationalWar/INGAME_NATIONAL_WAR_SYMBOL",
                                part("national_war_symbol").get());
  if (kind->isMatchUpArena)
    engine::assets::instantiate("Prefab/GUI/MatchUpArena/INGAME_MATCH_UP_ARENA_SYMBOL",
                                part("national_war_symbol").get());
}

// --- the contest: its time and the score

void MatchSigns::showContest() {
  if (!stage_->_uiRoot) return;
  // No value means that the match has no stage, so no countdown starts. A value of 0 is still
  // passed on.
  if (const auto end = deadline())
    Countdown::on(*part("bg_turn_new/tornament_time/txt_num")->get<widget::Label>(), *this, *end);
  if (PlayTypeHelper::IsPlayFinalTournamentMode(playType())) {
    auto [one, other] = finals()._listPlayerInfo.value_or(std::array<FINAL_TOURNAMENT_PLAYER_INFO, 2>());
    // Colour index 0 is red, and showScore() takes blue first, so the finalist with index 0 is
    // moved to the second position. Until the list has come, two default entries stand in for the
    // finalists.
    if (stage_->GetColorIndex(one._accountId) == 0) std::swap(one, other);
    const Player* const near = nearPlayer(stage_->main());
    showScore(one._score, other._score, near && stage_->GetColorIndex(near->PlayerID()) == 0);
  }
  if (PlayTypeHelper::IsPlayTeamTagMode(playType())) {
    int32_t blue = 0, red = 0;
    global()._teamTagGroupInfo.GetMatchResult(blue, red);
    showScore(blue, red);
  }
}

// Who sits below has their score on the left in a final, as in its waiting room. Of two teams the blue one has it.
void MatchSigns::showScore(int64_t blue, int64_t red, bool isRedLeft) {
  const auto place = part(stage_->main().IsWatcher() ? "ft_observe_num" : "national_war_symbol");
  // The score is made once and kept, so later calls only change its texts and positions. If making
  // it failed, the next call tries again.
  if (!score_)
    score_ = engine::assets::instantiate("Prefab/GUI/Tournament/Ingame/INGAME_FINAL_TOURNAMENT_SCORE",
                                         place.get());
  if (!score_) return;
  for (const auto& [name, score, isLeft] :
       {std::tuple{"lb_Score_user1", blue, !isRedLeft}, {"lb_Score_user2", red, isRedLeft}}) {
    const auto label =
        util::GetComponent<widget::Label>(*score_, "AnchorTopRight/Score/" + std::string(name));
    if (!label) continue;
    label->setText(std::to_string(score));
    engine::Vec3 place = label->object().position();
    // Taking the absolute value first makes the step repeatable: a label at x = -120 that belongs
    // on the right goes to 120 and stays there on the next call, where a plain change of sign
    // would send it back.
    place.x = isLeft ? -std::abs(place.x) : std::abs(place.x);
    label->object().setPosition(place);
  }
}

// Who watches sees the match's end late, when the next stage is on.
std::optional<int64_t> MatchSigns::deadline() {
  // A player reads the end of the stage anew on each call. A watcher keeps the first value that is
  // neither missing nor 0, so the start of the next stage cannot replace the deadline of the match
  // in view.
  if (!stage_->main().IsWatcher() || deadline_.value_or(0) == 0) deadline_ = stageEnd();
  return deadline_;
}

// No value stands for a match without a stage, 0 for a team tag whose stage is not known yet.
// deadline() treats both as a reason for a watcher to read again.
std::optional<int64_t> MatchSigns::stageEnd() const {
  if (PlayTypeHelper::IsPlayTournamentMode(playType())) return cup().stageEnd();
  if (PlayTypeHelper::IsPlayLeagueTournamentMode(playType())) return league().stageEnd();
  if (PlayTypeHelper::IsPlayFinalTournamentMode(playType())) return FinalTournamentInfo::stageEnd();
  if (!PlayTypeHelper::IsPlayTeamTagMode(playType())) return {};
  const TEAM_TAG_TOURNAMENT_GROUP_INFO& group = global()._teamTagGroupInfo;
  // Stages count from 1 and the array from 0: stage 2 reads entry 1. Stage 0, or one past the
  // array, yields 0 instead of an exception from at().
  const bool isKnown = group._stage >= 1 && group._stage <= std::ssize(group._timestampForStageEnd);
  return isKnown ? group._timestampForStageEnd.at(group._stage - 1) : 0;
}

// --- who watches

namespace {

Routine showJoinCount(engine::Ref<widget::Label> label) {
  const ROOM_INFO& room = global().RoomInfo;
  const auto reply =
      co_await WebNetworkMgr::SendObserverRoomJoinCount(room.gameServerID, room.roomID, room.roomStartTime);
  // The label is checked after the wait because it may have gone with the screen before the answer
  // came. Without an answer the old count stays.
  if (reply && label) label->setText(std::to_string(reply->roomJoinCount));
}

}  // namespace

Routine MatchSigns::RepeatSendObserverRoomJoinCount() {
  const auto label = part("tornament_observe_num/txt_num")->get<widget::Label>();
  label->setText("0");
  // The end of the game is noticed only between two waits, so the routine can outlast it by up to
  // five seconds.
  while (!stage_->main()._isGameEnd) {
    start(showJoinCount(label));  // a slow answer does not put the next question off
    co_await engine::seconds(5);
  }
}
