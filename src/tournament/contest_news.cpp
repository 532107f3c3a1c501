// What the contests decide about a player who is elsewhere: in another match, or not in the game at all. It follows from
// what the servers tell of the player, so no notice has to reach them.
#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "match/core/room_rules.h"
#include "net/game/handler_order.h"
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
constexpr std::string_view lost = "tournament_missed", won = "Tournament_36", noPlace = "Tournament_91";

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

template <class Kind>
Latest latest() {
  const auto& bracket = Kind::bracket();
  const auto& own = bracket._tournamentPlayInfo;
  if (!own || bracket.state() < TST_DOING_TOURNAMENT) return {};
  const auto tell = [](std::string id, std::string_view text) -> Latest {
    if (isBeforeNextMatch(id)) return {};
    return {{.id = std::move(id), .popup = {.message = toldOf(Kind::title(), text)}}};
  };
  if (own->matchResult == Result::TMR_LOSE) return tell(matchOf<Kind>(own->stage), lost);
  if (bracket.takesPart()) {
    const int32_t decided = own->stage + 1;  // they count down
    return decided <= Kind::firstStage() ? tell(matchOf<Kind>(decided), won) : Latest();
  }
  const bool isRefused = own->isApplyed && bracket.enteredAt > Kind::matchesBegin();
  return isRefused ? tell(Kind::id() + " refused", noPlace) : Latest();
}
const LastingNews cupNews{"CUP", latest<Cup>}, leagueNews{"LEAGUE", latest<League>};

// The waiting room tells by itself that it is too late.
template <class Kind>
void hearDefault(bool isWon, const LastingNews& news) {
  auto& bracket = Kind::bracket();
  auto& own = bracket._tournamentPlayInfo;
  if (!bracket.info || !own) return;
  if (isWon && bracket.hasMatch()) --own->stage;
  own->matchResult = isWon ? Result::TMR_WIN : Result::TMR_LOSE;
  if (!isWon && global().isIn(Kind::room)) news.markTold(matchOf<Kind>(own->stage));
  news.look();
}
const net::OnMessage cupDefault{[](const P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN& notice) {
  hearDefault<Cup>(notice.haveDefaultWin, cupNews);
  NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
}};
const net::OnMessage leagueDefault{[](const P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN& notice) {
  hearDefault<League>(notice.haveDefaultWin, leagueNews);
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
}};

// --- the final. The server doesn't say that a game was decided because somebody didn't come.

int32_t ownScore() {
  for (const FINAL_TOURNAMENT_PLAYER_INFO& player : *finals()._listPlayerInfo)
    if (global().IsOwner(player._accountId)) return player._score;
  return 0;
}

std::string gameOfFinal(int32_t game) {
  return (finals()._info ? finals()._info->sName.str() : "") + ' ' + std::to_string(game);
}

// Known when its end was told during this visit.
struct LastGame {
  std::optional<bool> isWon;
};

Latest latestOfFinal() {
  const int32_t games = finals().ClientScore();
  if (!finals().IsApplicantPlayer() || games == 0) return {};
  const int32_t wins = ownScore();
  std::string id = gameOfFinal(games);
  if (isBeforeNextMatch(id)) return {};
  const auto isWon = gameState<LastGame>().isWon;
  return {
      {.id = std::move(id),
       .popup = {.message = isWon ? toldOf(finalTitle(), *isWon ? won : lost)
                                  : finalTitle() + '\n' + text::of("final_stands_at", wins, games - wins)}}};
}
const LastingNews finalNews{"FINAL", latestOfFinal};

const net::OnMessage finalistsTold{[](const P_GC_FINAL_TOURNAMENT_PLAYER_INFO& players) {
  const bool wasKnown = finals().IsApplicantPlayer();
  const int32_t games = finals().ClientScore(), wins = wasKnown ? ownScore() : 0;
  finals().UpdatePlayerInfo(players);
  if (wasKnown && finals().IsApplicantPlayer() && finals().ClientScore() > games)
    gameState<LastGame>().isWon = ownScore() > wins;
  finalNews.look();
}};

// --- whoever has begun to play sees how it ends, or the lobby tells them

template <class Kind>
void markBegun(const LastingNews& news) {
  const auto& own = Kind::bracket()._tournamentPlayInfo;
  if (Kind::bracket().info && own) news.markTold(matchOf<Kind>(own->stage));
}

const net::OnMessage begun{
    [](const P_GC_GAME_START&) {
      if (IsWatchedMatch()) return;
      const int32_t type = global().RoomInfo.playType;
      if (PlayTypeHelper::IsPlayTournamentMode(type)) markBegun<Cup>(cupNews);
      if (PlayTypeHelper::IsPlayLeagueTournamentMode(type)) markBegun<League>(leagueNews);
      if (PlayTypeHelper::IsPlayFinalTournamentMode(type) && finals().IsApplicantPlayer())
        finalNews.markTold(gameOfFinal(finals().ClientScore() + 1));
    },
    net::afterOthers};

}  // namespace
