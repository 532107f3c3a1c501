// Calls the player to each game of the own team, and leads to the group.
#include "app/game_global.h"
#include "app/lead_to.h"
#include "core/mlog.h"
#include "core/pauses.h"
#include "core/time_manager.h"
#include "match/core/match_views.h"
#include "net/messages/team_tag.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "tournament/shared/tournament_watch.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

using Request = Define::TEAM_TAG_REQUEST_TYPE;
using enum Define::TEAM_TAG_LOBBY_STATE::Type;

namespace {

bool canPlay() {
  return teamTagState()._state == TT_MATCH && util::placeInTeamTag() >= 0 && !teamTag::isObserver();
}

// Who has applied plays in a group. It may have been formed, or told, after the match began.
bool isGroupMissing() {
  const auto state = teamTagState()._state;
  return global()._teamTagUserInfo._applyed && util::placeInTeamTag() < 0 &&
         (state == TT_MATCH || state == TT_NONE);
}

// The next game begins when the last one has ended, which nobody tells unasked.
engine::Routine callToGames() {
  constexpr int64_t pause = 20;  // seconds
  engine::setCause(engine::Cause::again);
  Pauses pauses(pause, 300);
  for (int64_t askedAt = now(), askAt = askedAt + pause;; co_await engine::seconds(1)) {
    if (isGroupMissing() && now() >= askAt) {
      askedAt = now();
      askAt = askedAt + std::lround(now() < teamTag::firstJoinsEnd() ? pause : pauses.next());
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::GET_INFO);
    }
    if (!canPlay()) continue;
    if (now() >= std::max(askedAt, teamTag::stageStart()) + pause) {
      askedAt = now();
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(global()._teamTagGroupInfo._groupId,
                                                             Request::NONE);
    }
    const int64_t begins = teamTag::stageStart();
    callToMatch("team tag", begins,
                {.text = "tt_start_pop_desc",
                 .isOpen = canPlay,
                 .room = SCENE::SCENE_TEAM_TAG_MATCH,
                 .enter = [] { engine::startFree(teamTag::enterGroup(Request::MATCH), "enterGroup"); },
                 .joinsEnd = begins > now() ? begins : 0});
  }
}

const SceneWatch everywhere{[](SceneMessageEx& scene) {
  if (!global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME,
                     SCENE::SCENE_TEAM_TAG_MATCH))
    scene.restart(callToGames(), "callToGames");
}};

class FromMatches : public CallsFromMatches {
  void begin() override {
    if (!global().isTeamTagObserver) start(callToGames(), "callToGames");
  }
};
const MatchView<FromMatches> fromMatches{ViewOrder::callsToTheTeam};

// After a restart into a game nothing is known of the group, whose score and time it shows.
engine::Routine askForGroup() {
  if (co_await reply<P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT>(
          NetworkProcess::Send_CG_SCHEDULE_TEAM_TAG_TOURNAMENT()))
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::GET_INFO);
}
const net::OnMessage begun{[](const P_GC_TEAM_TAG_GAME_START&) {
  if (schedules()._teamTagInfo._teamTagTournament._teamTagStartTime <= 0)
    engine::startFree(askForGroup(), "askForGroup");
}};

engine::Routine hearGroup(net::Sent sent,
                          std::shared_ptr<std::optional<P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO>> told) {
  *told = co_await reply<P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO>(sent);
}

}  // namespace

engine::Routine teamTag::enterGroup(int32_t flag) {
  const auto own = co_await reply<P_GC_TEAM_TAG_TOURNAMENT_USER_INFO>(
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(flag));
  if (!own) co_return;
  if (flag == Request::MATCH && own->_info._groupId == -1) {
    MLog::LogWarning("the player has no group");
    co_return PopupManager::ShowToastID("cannot_apply_tt_alert_desc");
  }
  const auto told = std::make_shared<std::optional<P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO>>();
  const engine::RoutineHandle asking = engine::startFree(
      hearGroup(
          NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(std::max(own->_info._groupId, 0), flag),
          told),
      "hearGroup");
  // The game waits for nobody, and its room tells the group anew.
  const bool isKnown = flag == Request::MATCH && global()._teamTagGroupInfo._groupId == own->_info._groupId;
  constexpr double patience = 5;
  co_await engine::until([=, begun = engine::realTime()] {
    return asking.done() || (isKnown && engine::realTime() > begun + patience);
  });
  if (!asking.done() && canPlay()) co_return leadTo(SCENE::SCENE_TEAM_TAG_MATCH);
  const auto& group = *told;
  const auto state = teamTagState()._state;
  if (!group || (state != TT_MATCH && state != TT_RESULT_GUIDE)) co_return;
  if (group->_info._groupId == -1) {
    MLog::LogWarning("there is no such group");
    co_return PopupManager::ShowToastID("tag_disable_observe");
  }
  if (flag == Request::RESULT || group->_info.IsMatchEnd())
    co_return global().ChangeScene(SCENE::SCENE_TEAM_TAG_RESULT);
  if (flag == Request::OBSEVER || isObserver())
    co_return global().ChangeScene(SCENE::SCENE_TEAM_TAG_MATCH_OBSERVE);
  leadTo(SCENE::SCENE_TEAM_TAG_MATCH);
}
