// What the day has brought to a player who has applied, wherever they were.
#include "app/game_global.h"
#include "core/time_manager.h"
#include "match/core/room_rules.h"
#include "net/game/handler_order.h"
#include "net/messages/match_turn.h"
#include "net/messages/team_tag.h"
#include "rules/play_type_helper.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "tournament/shared/tournament_watch.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/news.h"

namespace {

using Latest = std::optional<LastingNews::Item>;

// Each season has the same days.
std::string ofToday(std::string_view what) {
  const auto* day = schedules().GetTeamTagMatchTime();
  const int64_t date = day ? day->_matchStartTime / TimeManager::DAY_SEC : 0;
  return text::format("{0} {1} {2}", schedules().teamTagDayIndex, what, date);
}

Latest tell(std::string_view text) {
  std::string id = ofToday(text);
  if (isBeforeNextMatch(id)) return {};
  return {{.id = std::move(id), .popup = {.message = text::of(text)}}};
}

Latest latest() {
  using enum Define::TEAM_TAG_LOBBY_STATE::Type;
  const auto state = teamTagState()._state;
  if (!global()._teamTagUserInfo._applyed || state < TT_MATCH || state > TT_CLOSE) return {};
  const int32_t place = util::placeInTeamTag();
  if (place < 0) return teamTag::hasNoPlace() ? tell("tt_no_place") : Latest();
  const TEAM_TAG_TOURNAMENT_GROUP_INFO& group = global()._teamTagGroupInfo;
  if (state == TT_MATCH) return teamTag::isObserver() ? tell("tt_missed") : Latest();
  if (!group.IsMatchEnd() && !teamTagState().isEntryKnown) return {};  // the last game may have just ended
  int32_t blue = 0, red = 0;
  group.GetMatchResult(blue, red);
  if (blue == red) return tell("tt_team_draw");
  const bool isBlue = teamTagSide(global().account_Seq) == TeamTagSide::blue;
  return tell((blue > red) == isBlue ? "tt_team_won" : "tt_team_lost");
}
const LastingNews news{"TEAM_TAG", latest};

// Whoever has begun to play sees how it ends, or the lobby tells them. Who has won plays the next game, too, and one
// that could not be started is still to be played. After a restart into the game the day isn't known, but it was marked.
const net::OnMessage begun{[](const P_GC_TEAM_TAG_GAME_START&) {
                             if (schedules().GetTeamTagMatchTime() && !IsWatchedMatch())
                               news.markTold(ofToday("tt_missed"));
                           },
                           net::afterOthers};
const net::OnMessage ended{[](const P_GC_GAME_END& end) {
  const auto hasWon = [](const BATTLE_RESULT_PLAYER_INFO& result) {
    return result._isWin && global().IsOwner(result._playerId);
  };
  if (PlayTypeHelper::IsPlayTeamTagMode(global().RoomInfo.playType) && !IsWatchedMatch() &&
      (!end.roomInitPlaySuccess || std::ranges::any_of(end.playResultInfoList, hasWon)))
    news.markTold("");
}};

}  // namespace

void teamTag::markResultSeen() {
  if (const auto result = latest()) news.markTold(result->id);
}
