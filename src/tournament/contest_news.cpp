// What the contests decide about a player who is elsewhere: in another match, or not in the game at all. It follows from
// what the servers tell of the player, so no notice has to reach them.
#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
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
constexpr std::string_view lost = "tournament_missed", won = "Tournament_36", noPlace = "Tournament_91";

// --- the cup and the league

struct Cup {
  static constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL;
  static constexpr SceneKind room = SCENE::SCENE_TOURNAMENT_ROOM;
  static TOURNAMENT_INFO& bracket() { return cup(); }
  static constexpr auto title = cupTitle;
  static std::string id() { return std::to_string(cup().info->tournamentID); }
  static int64_t matchesBegin() { return cup().info->timestampForDoingMatchBegin; }
  static int32_t firstStage() { return cup().info->maxStageCount; }
};
struct League {
  static constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL;
  static constexpr SceneKind room = SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM;
  static LEAGUE_TOURNAMENT_INFO& bracket() { return league(); }
  static constexpr auto title = leagueTitle;
  static std::string id() { return league().info->tournamentID.str(); }
  static int64_t matchesBegin() { return league().timeInfo->matchStartTime; }
  static int32_t firstStage() { return league().GetMaxStage(); }
};

template <class Kind>
std::string idOf(bool isWon, int32_t stage) {
  return Kind::id() + (isWon ? " reached " + std::to_string(stage) : " lost");
}

template <class Kind>
Latest latest() {
  const auto& bracket = Kind::bracket();
  const auto& own = bracket._tournamentPlayInfo;
  if (!own || bracket.state() < TST_DOING_TOURNAMENT) return {};
  const auto tell = [](std::string id, std::string_view text) -> Latest {
    if (isBeforeNextMatch(id)) return {};
    return {{.id = std::move(id),
             .popup = {.message = toldOf(Kind::title(), text)},
             .isKnown = text != noPlace && isToldAsLastMatch(Kind::playType)}};
  };
  if (own->matchResult == Result::TMR_LOSE) return tell(idOf<Kind>(false, 0), lost);
  if (!bracket.takesPart())
    return own->isApplyed && bracket.enteredAt > Kind::matchesBegin() ? tell(Kind::id() + " refused", noPlace)
                                                                      : Latest();
  return own->stage < Kind::firstStage() ? tell(idOf<Kind>(true, own->stage), won) : Latest();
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
  if (!isWon && global().isIn(Kind::room)) news.markTold(idOf<Kind>(false, 0));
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

std::string scoreId(int32_t wins, int32_t games) {
  return (finals()._info ? finals()._info->sName.str() : "") + text::format(" {0}/{1}", wins, games);
}

// Known when its end was told during this visit.
struct LastGame {
  std::optional<bool> isWon;
};

Latest latestOfFinal() {
  const int32_t games = finals().ClientScore();
  if (!finals().IsApplicantPlayer() || games == 0) return {};
  const int32_t wins = ownScore();
  std::string id = scoreId(wins, games);
  if (isBeforeNextMatch(id)) return {};
  const auto isWon = gameState<LastGame>().isWon;
  return {
      {.id = std::move(id),
       .popup = {.message = isWon ? toldOf(finalTitle(), *isWon ? won : lost)
                                  : toldOf(finalTitle(), text::of("final_stands_at", wins, games - wins))},
       .isKnown = isToldAsLastMatch(Define::PLAY_TYPE::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL)}};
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

// --- whoever plays sees how it ends

template <class Kind>
void markSeen(bool isWon, const LastingNews& news) {
  const auto& bracket = Kind::bracket();
  if (!bracket.info) return;
  const auto& own = bracket._tournamentPlayInfo;
  news.markTold(idOf<Kind>(isWon, own ? own->stage : bracket.stage() - 1));
}

const net::OnMessage ended{
    [](const P_GC_GAME_END& end) {
      const std::optional<bool> isWon = hasWon(end);
      if (!isWon) return;
      const int32_t type = global().RoomInfo.playType;
      if (PlayTypeHelper::IsPlayTournamentMode(type)) markSeen<Cup>(*isWon, cupNews);
      if (PlayTypeHelper::IsPlayLeagueTournamentMode(type)) markSeen<League>(*isWon, leagueNews);
      if (PlayTypeHelper::IsPlayFinalTournamentMode(type) && finals().IsApplicantPlayer())
        finalNews.markTold(scoreId(ownScore() + *isWon, finals().ClientScore() + 1));
    },
    net::afterOthers};

}  // namespace
