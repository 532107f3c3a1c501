// What the contests decide about a player who is elsewhere: in another match, or not in the game at all. It follows from
// what the servers tell of the player, so no notice has to reach them.
#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "net/game/handler_order.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "rules/play_type_helper.h"
#include "text/text_of.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/tournament_watch.h"
#include "ui/news.h"

namespace {

using enum Define::TOURNAMENT_STATE::Type;
using Result = Define::TOURNAMENT_MATCH_RESULT;
using Latest = std::optional<LastingNews::Item>;
constexpr std::string_view lostByDefault = "tournament_missed", wonByDefault = "Tournament_36";

// The contests' match that the player has begun last. After a restart into it, its stage may be unknown.
const Saved<std::string> lastBegun{"CONTEST_MATCH"};

// --- the cup and the league

struct Cup {
  static constexpr SceneKind room = SCENE::SCENE_TOURNAMENT_ROOM;
  static TOURNAMENT_INFO& bracket() { return cup(); }
  static constexpr auto title = cupTitle;
  static std::string id() { return std::to_string(cup().info->tournamentID); }
  static int64_t matchesBegin() { return cup().info->timestampForDoingMatchBegin; }
  static int32_t firstStage() { return cup().info->maxStageCount; }
};
struct League {
  static constexpr SceneKind room = SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM;
  static LEAGUE_TOURNAMENT_INFO& bracket() { return league(); }
  static constexpr auto title = leagueTitle;
  static std::string id() { return league().info->tournamentID.str(); }
  static int64_t matchesBegin() { return league().timeInfo->matchStartTime; }
  static int32_t firstStage() { return league().GetMaxStage(); }
};

template <class Kind>
std::string matchOf(int32_t stage) {
  return Kind::id() + ' ' + std::to_string(stage);
}

// The match of which a notice has told that somebody didn't come. Else the player may have seen its end elsewhere.
template <class Kind>
struct Default {
  std::string match;
};

template <class Kind>
Latest latest() {
  const auto& bracket = Kind::bracket();
  const auto& own = bracket._tournamentPlayInfo;
  if (!own || bracket.state() < TST_DOING_TOURNAMENT) return {};
  const auto tell = [](std::string id, std::string_view text) -> Latest {
    if (isBeforeNextMatch(id)) return {};
    return {{.id = std::move(id), .popup = {.message = toldOf(Kind::title(), text)}}};
  };
  const bool hasLost = own->matchResult == Result::TMR_LOSE;
  const int32_t decided = hasLost ? own->stage : own->stage + 1;  // they count down
  if (hasLost || (bracket.takesPart() && decided <= Kind::firstStage())) {
    const std::string match = matchOf<Kind>(decided);
    if (gameState<Default<Kind>>().match == match) return tell(match, hasLost ? lostByDefault : wonByDefault);
    return tell(match, hasLost ? "tournament_lost" : "tournament_won");
  }
  if (bracket.takesPart()) return {};
  const bool isRefused = own->isApplyed && bracket.enteredAt > Kind::matchesBegin();
  return isRefused ? tell(Kind::id() + " refused", "Tournament_91") : Latest();
}
const LastingNews cupNews{"CUP", latest<Cup>}, leagueNews{"LEAGUE", latest<League>};

// The waiting room tells by itself that it is too late.
template <class Kind>
void hearDefault(int32_t stage, bool isWon, const LastingNews& news) {
  auto& bracket = Kind::bracket();
  auto& own = bracket._tournamentPlayInfo;
  if (!bracket.info) return;
  gameState<Default<Kind>>().match = matchOf<Kind>(stage);
  if (!own) return;
  if (isWon && bracket.hasMatch()) --own->stage;
  own->matchResult = isWon ? Result::TMR_WIN : Result::TMR_LOSE;
  if (!isWon && global().isIn(Kind::room)) news.markTold(matchOf<Kind>(own->stage));
  news.look();
}
const net::OnMessage cupDefault{[](const P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN& notice) {
  hearDefault<Cup>(notice.stage, notice.haveDefaultWin, cupNews);
  NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
}};
const net::OnMessage leagueDefault{[](const P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN& notice) {
  hearDefault<League>(notice.stage, notice.haveDefaultWin, leagueNews);
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
}};

// --- the final. The server doesn't say that a game was decided because somebody didn't come.

int32_t ownScore() {
  for (const FINAL_TOURNAMENT_PLAYER_INFO& player : *finals()._listPlayerInfo)
    if (global().IsOwner(player._accountId)) return player._score;
  return 0;
}

std::string gameOfFinal(int32_t game) {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  const int64_t date = times ? times->timestampForDoingMatchBegin / TimeManager::DAY_SEC : 0;
  return std::to_string(date) + ' ' + std::to_string(game);
}

// For who wasn't there. Known when its end was told during this visit.
struct LastGame {
  std::optional<bool> isWon;
};

Latest latestOfFinal() {
  const int32_t games = finals().ClientScore();
  if (!finals().IsApplicantPlayer() || games == 0) return {};
  const int32_t wins = ownScore();
  std::string id = gameOfFinal(games);
  if (isBeforeNextMatch(id)) return {};
  const auto isWon = lastBegun.get() == id ? std::nullopt : gameState<LastGame>().isWon;
  return {
      {.id = std::move(id),
       .popup = {.message = isWon ? toldOf(finalTitle(), *isWon ? wonByDefault : lostByDefault)
                                  : finalTitle() + '\n' + text::of("final_stands_at", wins, games - wins)}}};
}
const LastingNews finalNews{"FINAL", latestOfFinal};

// Another one may be played on the same day.
const net::OnMessage finalCancelled{[](const P_GC_FINAL_TOURNAMENT_CANCEL&) { finalNews.markTold(""); }};

const net::OnMessage finalistsTold{[](const P_GC_FINAL_TOURNAMENT_PLAYER_INFO& players) {
  const bool wasKnown = finals().IsApplicantPlayer();
  const int32_t games = finals().ClientScore(), wins = wasKnown ? ownScore() : 0;
  finals().UpdatePlayerInfo(players);
  if (wasKnown && finals().IsApplicantPlayer() && finals().ClientScore() > games)
    gameState<LastGame>().isWon = ownScore() > wins;
  finalNews.look();
}};

// --- whoever plays sees how it ends, or the lobby tells them: the line or the program may end before

template <class Kind>
void noteBegun() {
  const auto& own = Kind::bracket()._tournamentPlayInfo;
  if (Kind::bracket().info && own) lastBegun.set(matchOf<Kind>(own->stage));
}

const net::OnMessage begun{
    [](const P_GC_GAME_START&) {
      if (IsWatchedMatch()) return;
      const int32_t type = global().RoomInfo.playType;
      if (PlayTypeHelper::IsPlayTournamentMode(type)) noteBegun<Cup>();
      if (PlayTypeHelper::IsPlayLeagueTournamentMode(type)) noteBegun<League>();
      if (PlayTypeHelper::IsPlayFinalTournamentMode(type) && finals().IsApplicantPlayer())
        lastBegun.set(gameOfFinal(finals().ClientScore() + 1));
    },
    net::afterOthers};

// Such a match is still to be played.
const net::OnMessage couldNotBeStarted{[](const P_GC_GAME_END& end) {
  if (!end.roomInitPlaySuccess) lastBegun.forget();
}};

class ContestResults : public engine::Component {
  void created() override {
    if (IsWatchedMatch()) return;
    ingame_main::of(*this)->at<ResultShown>(*this, [](ResultShown) {
      const int32_t type = global().RoomInfo.playType;
      if (PlayTypeHelper::IsPlayTournamentMode(type)) cupNews.markTold(lastBegun);
      if (PlayTypeHelper::IsPlayLeagueTournamentMode(type)) leagueNews.markTold(lastBegun);
      if (PlayTypeHelper::IsPlayFinalTournamentMode(type)) finalNews.markTold(lastBegun);
    });
  }
};
const MatchView<ContestResults> contestResults{ViewOrder::contestResults};

}  // namespace
