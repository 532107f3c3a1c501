// Scratch: follows whole contests as a player does, while something goes wrong at a chosen moment.
#include <cstdio>

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "servers/betting.h"
#include "servers/line_faults.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/strict.h"
#include "servers/team_tag.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"
#include "servers/tournament_loadout.h"
#include "session/disconnect.h"
#include "testing/hold_ups.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "testing/shown_popups.h"
#include "testing/whole_start.h"
#include "tournament/betting/betting_state.h"
#include "ui/popup_types.h"

namespace servers {
extern double stallUntil, webStallUntil;
extern bool stallDrops;
extern std::vector<std::string> stalled, heardNames;
extern double stallSlow;
}  // namespace servers

namespace {

using servers::Cup;
using servers::Finals;
using servers::HostedMatch;
using servers::League;
using servers::TeamTag;

std::string env(const char* name, const char* usual) {
  const char* const given = std::getenv(name);
  return given ? given : usual;
}
int number(const char* name, int usual) {
  return std::atoi(env(name, std::to_string(usual).c_str()).c_str());
}

// Measured on the running clock of servers::Line, as in strike(), and not on the servers' time
// that the contests' plans use.
double refuseUntil = 0;
// Until that moment, refuses requests of logged-in players whose names speak of tournaments,
// schedules or matches. Each gets an error that suits its name: P_CG_TOURNAMENT_APPLY is answered
// with ERROR_TOURNAMENT_APPLY, and names without an entry of their own with the error for the
// match table.
const servers::OnRequest refuseAll{[](servers::Connection& connection, const PACKET_BASE& request) {
  if (!connection.player || connection.servers.state<servers::Line>().clock.running() > refuseUntil) return;
  const std::string name(messageKind(request).name);
  if (name.find("TOURNAMENT") != name.npos || name.find("SCHEDULE") != name.npos ||
      name.find("MATCH") != name.npos)
    connection.refuse(
        name.find("AUTO_MATCH") != name.npos     ? PACKET_ERROR_CODE::ERROR_AUTO_MATCH
        : name == "P_CG_TOURNAMENT_GET_OPPONENT" ? PACKET_ERROR_CODE::ERROR_TOURNAMENT_GET_OPPONENT
        : name == "P_CG_TOURNAMENT_APPLY"        ? PACKET_ERROR_CODE::ERROR_TOURNAMENT_APPLY
                                                 : PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP,
        request.type);
}};

struct HangCourse : Playing, testing::WithParamInterface<int> {
  // The contests must be planned before the program starts, so the test calls start() itself.
  HangCourse() { startsAsAWhole = true, startsByItself = false; }
  // COURSE is searched for parts, so "cup+league" runs both contests at once.
  const std::string course = env("COURSE", "cup"), hazard = env("HAZARD", "none"),
                    habit = env("HABIT", "lobby");
  const int lasts = number("LASTS", 10);

  Cup& cup() { return servers().state<Cup>(); }
  League& league() { return servers().state<League>(); }
  Finals& finals() { return servers().state<Finals>(); }
  TeamTag& team() { return servers().state<TeamTag>(); }
  int64_t time() { return servers().clock.now(); }
  // All plans count from `zero`. Each plan may push `end` further back, so that the test lasts
  // until the slowest contest is over.
  int64_t zero = 0, end = 0;
  std::vector<std::string> log;
  void note(const std::string& what) {
    char line[400];
    // Seconds before `zero` come out negative. The buffer cuts long texts, so a line has at most
    // 399 characters.
    std::snprintf(line, sizeof line, "%5d  scene %2d  %s", int(time() - zero), scene(), what.c_str());
    log.push_back(line);
    if (env("TALK", "") == "1") std::fprintf(stderr, "%s\n", line);
  }
  bool has(std::string_view part) { return course.find(part) != course.npos; }

  // --- the plan: seconds after `zero`. The contests' matches begin `shift` seconds apart.
  void planCup() {
    cup().begin();
    // "final" is left to planFinal(). Of the rest, "winner" offers bets on the winner and any
    // other word bets on rounds.
    if (!bets.empty() && bets != "final")
      servers().state<servers::Bets>().offer(bets == "winner" ? servers::Bets::Mode::Winner
                                                              : servers::Bets::Mode::Round);
    P_GC_TOURNAMENT_INFO& info = cup().info;
    info.timestampForRegistrationBegin = zero - 10, info.timestampForRegistrationEnd = zero + 80;
    info.timestampForDoingMatchBegin = zero + 110;
    int64_t at = zero + 110;
    // Stages count down to the last one, 0. They begin at 110, 225, 400 and 515 seconds, as stage
    // 1 waits 60 seconds longer; each lasts 100. The matches thus end at 615, results follow at
    // 630, and the test may stop at 655.
    for (int i = 3; i >= 0; --i) {
      if (i == 1) at += 60;
      info.timestampForStageBegin[i] = at, info.timestampForStageEnd[i] = at + 100, at += 115;
    }
    info.timestampForDoingMatchEnd = at - 15, info.timestampForShowResultBegin = at;
    info.timestampForShowResultEnd = at + 900;
    servers().state<servers::Bets>().plan(info);
    end = std::max(end, at + 25);
  }
  void planLeague(int64_t shift) {
    league().begin();
    League::Times& times = league().times;
    // Registration opens at the same time whatever the shift; only its end and all that follows
    // move.
    times.registerBegin = zero - 10, times.registerEnd = zero + 80 + shift;
    int64_t at = times.matchBegin = zero + 110 + shift;
    // Without a shift the three stages begin at 110, 225 and 340 seconds, and the last ends at
    // 440.
    for (int i = 2; i >= 0; --i) times.stageBegin[i] = at, times.stageEnd[i] = at + 100, at += 115;
    times.matchEnd = times.stageEnd[0], times.resultBegin = at, times.resultEnd = at + 900;
    end = std::max(end, at + 25);
  }
  void planFinal(int64_t shift) {
    finals().begin();
    finals().finalists = {&servers().person(70), &servers().person(71)};
    auto& times = finals().times;
    times.timestampForRegistrationBegin = zero - 10, times.timestampForRegistrationEnd = zero + 80 + shift;
    int64_t at = times.timestampForDoingMatchBegin = zero + 110 + shift;
    // Here the index counts up with time, unlike in the cup and the league.
    for (int i = 0; i < 3; ++i)
      times.timestampForStageBegin[i] = at, times.timestampForStageEnd[i] = at + 100,
      times.timeForWaiting[i] = 90, at += 115;
    times.timestampForDoingMatchEnd = at - 15, times.timestampForShowResultBegin = at;
    times.timestampForShowResultEnd = at + 900;
    servers::Bets::plan(times);
    end = std::max(end, at + 25);
  }
  void planTeam(int64_t shift) {
    auto& info = team().info;
    info._teamTagTournament._teamTagStartTime = zero - 10;
    int64_t at = zero - 10;
    auto& day = info._matchTimeInfos[0];
    day._registStartTime = at, day._registEndTime = zero + 80 + shift,
    day._matchStartTime = zero + 110 + shift;
    // Without a shift: matches from 110 to 710 seconds, the result until 770, rewards from 830,
    // and the end of the test at 855.
    day._matchEndTime = day._resultGuideStartTime = day._matchStartTime + 600;
    day._resultGuideEndTime = day._matchEndTime + 60;
    at = day._resultGuideEndTime + 60;
    // Only the first day is played. The others are moved 100000 seconds past the end, so that none
    // of them opens during the test.
    for (size_t i = 1; i < info._matchTimeInfos.size(); ++i) {
      auto& later = info._matchTimeInfos[i];
      later = {};
      later._registStartTime = later._registEndTime = later._matchStartTime = later._matchEndTime =
          at + 100000;
      later._resultGuideStartTime = later._resultGuideEndTime = at + 100000;
    }
    info._teamTagTournament._teamTagEndTime = info._teamTagTournament._rewardStartTime = at;
    info._teamTagTournament._rewardEndTime = at + 300;
    end = std::max(end, at + 25);
  }

  // --- what the player does
  bool touch(std::initializer_list<const char*> ways) {
    // The order of `ways` is a ranking: a later name is tried only if nothing under the earlier
    // ones can be reached.
    for (const char* way : ways)
      for (const auto& one : sight::find({way})) {
        if (!sight::whyOutOfReach(*one).empty()) continue;
        note(std::string("tap ") + way);
        tapAt(sight::middleOf(*one));
        return true;
      }
    return false;
  }
  bool shown(const char* text) {
    for (const auto& label : sight::labels())
      if (sight::textOf(*label).find(text) != std::string::npos) return true;
    return false;
  }
  std::string dialog() {
    std::string all = sight::allTexts();
    return all.substr(0, 700);
  }
  const bool loses = number("LOSE", 0) > 0;
  bool hasLost = false;
  std::string wrong;
  int inMatch = 0, idle = 0, tries = 0, roamed = 0;

  void playMatch() {
    const auto match = HostedMatch::of(player());
    if (match && !global().isObserverMode && !global().isTeamTagObserver) {
      // Leaves the match alone for its first 11 calls, about as many seconds, so that it is under
      // way when someone gives up. act() sets the count back outside of matches.
      if (++inMatch < 12) return;
      if (match->IsOver()) {
        if (!touch({"btn_ok", "Tap to close", "btn_lobby", "touch"})) idle++;
        return;
      }
      // With LOSE the player gives up and remembers it, as act() then watches for calls to further
      // matches.
      if (loses) {
        note("gives up"), hasLost = true, match->GiveUp(player().id);
        return;
      }
      // Otherwise everyone else gives up, which makes the player the winner.
      for (const auto& seat : match->seats())
        if (seat.id != player().id && !match->IsOver()) note("the other gives up"), match->GiveUp(seat.id);
      return;
    }
    // Reached when the player only watches or has no match here: the call to their own match goes
    // first.
    if (shown("begins!") && touch({"btn_ok"})) return;
    touch({"btn_ok", "Tap to close", "btn_lobby"});
  }

  bool wantsToApply(bool isOpen, bool hasApplied) { return isOpen && !hasApplied; }

  const std::string bets = env("BET", "");
  int64_t pointsBefore = 0;
  int betStep = 0;
  void placeBets() {
    using namespace NetworkProcess;
    const int64_t from =
        bets == "final" ? finals().times.timestampForRegistrationEnd : cup().info.timestampForRegistrationEnd;
    // Waits until 6 seconds after registration has ended, and for the lobby. `betStep` goes from
    // 0, buying the stake, over 1, placing it, to 2, done; each step takes a call of its own, and
    // none is counted before the game has been told about the betting.
    if (bets.empty() || time() < from + 6 || betStep > 1 || scene() != SCENE_LOBBY) return;
    auto& told = tournamentBetting();
    if (bets == "winner" && told.WinnerBettingInfo) {
      // The points are read before the charge, so lostBets() asks for more than the player had
      // before betting. The bet goes to the player's own seat.
      if (betStep == 0)
        pointsBefore = player().record.ladder_point, Send_CG_TOURNAMENT_WINNER_BETTING_CHARGE(100);
      else
        for (size_t i = 0; i < cup().bracket.seats.size(); ++i)
          if (cup().bracket.seats[i].who == &player()) Send_CG_TOURNAMENT_WINNER_BET(int(i), 100);
      note("bets"), ++betStep;
    } else if (bets == "round" && told.RoundBettingInfo) {
      if (betStep == 0)
        Send_CG_TOURNAMENT_ROUND_BETTING_CHARGE(20);
      else
        Send_CG_TOURNAMENT_ROUND_BET(0, 10), Send_CG_TOURNAMENT_ROUND_BET(1, 10);
      note("bets"), ++betStep;
    } else if (bets == "final" && told.WinloseBettingInfo) {
      if (betStep == 0)
        Send_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE(40);
      else
        for (int i = 0; i < 8; ++i) Send_CG_TOURNAMENT_WINLOSE_BET(i, 5);
      note("bets"), ++betStep;
    }
  }
  std::string lostBets() {
    // Winnings can only be judged when the whole plan has run, not after an early STOP.
    if (bets.empty() || !isWhole()) return "";
    if (betStep < 2) return "no bets placed; ";
    if (bets == "winner") return player().record.ladder_point > pointsBefore ? "" : "no points for the bet; ";
    // Other bets are paid by mail, so a letter that mentions a bet is the proof.
    for (const auto& mail : player().state<servers::Mailbox>().mails)
      if ((mail.nickName.str() + mail.message.str()).find("bet") != std::string::npos) return "";
    return "no chips for the bet; ";
  }

  void applyFor() {
    // Goes first from the lobby to a contest's own hall and there to its button, one tap for each
    // call. It asks the servers whether the application has arrived, not the screen, so one that
    // got lost on the way is simply repeated. The attempts stop some seconds before registration
    // ends.
    placeBets();
    if (has("cup") && time() > zero && time() < cup().info.timestampForRegistrationEnd - 5 &&
        !cup().applied.contains(&player())) {
      if (scene() == SCENE_LOBBY) {
        touch({"Anchor/tournament/Root"});
        return;
      }
      if (scene() == SCENE_TOURNAMENT_LOBBY) {
        touch({"Receipt_Button"});
        return;
      }
    }
    if (has("league") && time() > zero && time() < league().times.registerEnd - 15 &&
        !league().applied.contains(&player())) {
      if (scene() == SCENE_LOBBY) {
        touch({"Anchor/leagueTournament/Root"});
        return;
      }
      if (scene() == SCENE_LEAGUE_TOURNAMENT_LOBBY) {
        touch({"Receipt_Button"});
        return;
      }
    }
    // The team contest's reward is fetched by a visit, so the player goes back there until the
    // servers have marked it as given.
    if (has("team") && time() > team().info._teamTagTournament._rewardStartTime + 5 &&
        scene() == SCENE_LOBBY && !player().state<TeamTag::Entry>().isRewarded) {
      touch({"AnchorTopLeft_Wide/teamtag"});
      return;
    }
    if (has("team") && time() < team().info._matchTimeInfos[0]._registEndTime - 5 &&
        !player().state<TeamTag::Entry>().info._applyed) {
      if (scene() == SCENE_LOBBY) {
        touch({"AnchorTopLeft_Wide/teamtag"});
        return;
      }
      if (scene() == SCENE_TEAM_TAG_READY) {
        touch({"btn_apply"});
        return;
      }
    }
  }

  void fillLoadouts() {
    // At most four pages; the last is known by its missing btn_next.
    for (int i = 0; i < 4; ++i) {
      touch({"btn_auto"});
      if (!touch({"btn_next"})) break;
    }
    touch({"btn_ok"});
    pass(1);
  }

  int lastScene = -1;
  void act() {
    // Notes the texts only when the scene has changed since the last call.
    if (std::exchange(lastScene, scene()) != scene()) note("is there: " + dialog());
    if (scene() != SCENE_GAME) inMatch = 0;
    // The order of the following cases matters: login and a lost connection come before all else,
    // then a running match, then popups. Only a player whom nothing holds applies for contests or
    // follows a habit.
    if (scene() == SCENE_NONE || scene() == SCENE_LOGIN || scene() == SCENE_CHARCREATE) {
      touch({"OK", "Download", "Play", "btn_ok"});
      return;
    }
    if (connection()._showDisconnectPopup) {
      touch({"OK", "btn_ok"});
      return;
    }
    if (scene() == SCENE_GAME) return playMatch();
    if (popups() > 0) {
      if (isPopupShown(PopupType::TOURNAMENT_EQUIP) || isPopupShown(PopupType::TEAM_TAG_EQUIP)) {
        // The call to a match can lie above the loadouts and must be answered first.
        if (shown("begins!")) {
          touch({"btn_ok"});
          return;
        }
        return fillLoadouts();
      }
      note("reads " + dialog());
      // Whoever is out of the cup or the league must not be called again. The team contest and the
      // final are not judged by this.
      if (hasLost && !has("team") && !has("final") && (shown("begins!") || shown("aren't complete")))
        wrong += "called after a defeat; ";
      pass(2);
      // In the two seconds before, the popup may have closed or a match begun; going back would
      // then leave the wrong place.
      if (!touch({"btn_ok", "Tap to close", "btn_close"}) && popups() > 0 && scene() != SCENE_GAME) back();
      return;
    }
    if (touch({"Ready!"})) return;
    const std::set<int> rooms{SCENE_TOURNAMENT_ROOM, SCENE_LEAGUE_TOURNAMENT_ROOM,
                              SCENE_FINAL_TOURNAMENT_ROOM, SCENE_TEAM_TAG_MATCH};
    // In these rooms the player waits for the match, so no habit may lead them away.
    if (rooms.contains(scene())) {
      touch({"OK"});
      return;
    }
    applyFor();
    // Moves on at every 12th idle call, once the first 75 seconds are over. Every second place is
    // the lobby, where calls to matches and applications are handled.
    if (habit == "roam" && time() > zero + 75 && ++idle % 12 == 0) {
      static constexpr int places[] = {SCENE_SHOP, SCENE_LOBBY, SCENE_CHANNEL,          SCENE_LOBBY,
                                       SCENE_DICE, SCENE_LOBBY, SCENE_TOURNAMENT_MATCH, SCENE_LOBBY};
      const int to = places[roamed++ % std::size(places)];
      // The match table needs the cup's data in the game itself. Without it this turn is dropped,
      // and the next goes on to the following place.
      if (to == SCENE_TOURNAMENT_MATCH && !::cup().info) return;
      note("goes to " + std::to_string(to));
      global().ChangeScene(to);
    } else if (habit == "lobby" && scene() != SCENE_LOBBY && ++idle % 12 == 0) {
      note("back"), back();
    } else if (habit == "bracket" && scene() == SCENE_LOBBY && ++idle % 8 == 0) {
      touch({has("cup")      ? "Anchor/tournament/Root"
             : has("league") ? "Anchor/leagueTournament/Root"
                             : "Anchor/finaltournament/Root"});
    }
  }

  void strike() {
    note("HAZARD " + hazard);
    // A cut and a restart happen at once; the other hazards last for LASTS seconds from now.
    const double now = servers().state<servers::Line>().clock.running();
    if (hazard == "cut") servers().cut();
    if (hazard == "restart") restart();
    if (hazard == "stall") servers::stallUntil = now + lasts;
    if (hazard == "webstall") servers::webStallUntil = now + lasts;
    if (hazard == "refuse") refuseUntil = now + lasts;
  }

  // STOP ends the test early, so many seconds after `zero`. isWhole() is then false, and only the
  // standing so far is judged.
  bool isDone() { return time() >= std::min<int64_t>(end, zero + number("STOP", 100000)); }
  bool isWhole() { return time() >= end; }
};

TEST_P(HangCourse, IsWon) {
  // These globals outlive a test case, so the remains of the one before must go.
  servers::stallUntil = servers::webStallUntil = refuseUntil = 0;
  servers::stallDrops = number("DROPS", 0) > 0;
  servers::stalled.clear(), servers::stallSlow = number("SLOW", 0);
  std::stringstream kinds(env("KINDS", ""));
  for (std::string kind; std::getline(kinds, kind, ',');) servers::stalled.push_back(kind);
  cup().end(), league().end(), finals().end();
  // Leaves a minute for the start and the way to the lobby before the plan begins.
  zero = time() + 60;
  if (has("cup")) planCup();
  // Without a hazard the test's parameter is the shift between contests; with one it is the second
  // at which the hazard strikes, and SHIFT sets the distance.
  const int shift = hazard == "none" ? GetParam() : number("SHIFT", 0);
  if (has("league")) planLeague(has("cup") ? shift : 0);
  if (has("final")) planFinal(shift);
  if (has("team")) planTeam(shift);
  allowFlaw("");
  start(), downloadAndPlay(*this), reachTheLobby(*this);
  note("in the lobby");
  const int at = GetParam();
  // "none" counts as already struck, so strike() is not called.
  bool isStruck = hazard == "none";
  while (!isDone()) {
    if (!isStruck && time() >= zero + at) isStruck = true, strike();
    act();
    pass(1);
  }
  if (number("ALL", 0))
    for (const auto& name : servers::heardNames) std::fprintf(stderr, "HEARD %s\n", name.c_str());
  std::string why = wrong;
  // A player who gives up can't pass the checks for a victory, so the test ends here unless act()
  // found something wrong.
  if (loses) {
    for (const auto& line : log) std::fprintf(stderr, "%s\n", line.c_str());
    if (why.empty()) return;
  }
  if (has("cup")) {
    // During the contest it is enough to be still in; after the whole plan the seat must have come
    // to stage 0. The message shows -1 when the player has no seat.
    const auto* seat = cup().bracket.find(player());
    if (!seat || seat->isOut || (isWhole() && seat->stage != 0))
      why += "cup: " + std::to_string(seat ? seat->stage : -1) + "; ";
  }
  if (has("league")) {
    const auto* seat = league().brackets.back().find(player());
    if (!seat || seat->isOut || (isWhole() && seat->stage != 0))
      why += "league: " + std::to_string(seat ? seat->stage : -1) + "; ";
  }
  if (has("final"))
    for (const int32_t winner : finals().winners)
      if ((isWhole() && winner == 0) || (winner != 0 && finals().finalists[winner - 1] != &player()))
        why += "final; ";
  if (has("team")) {
    const auto& own = player().state<TeamTag::Entry>();
    if (own.info._loseCount > 0 || own.info._winCount < 1 || (isWhole() && !own.isRewarded))
      why += "team: " + std::to_string(own.info._winCount) + " won, " + std::to_string(own.info._loseCount) +
             " lost, rewarded " + std::to_string(own.isRewarded) + "; ";
  }
  why += lostBets();
  if (scene() != SCENE_GAME && popups() == 0) {
    // Gives late messages time to arrive before the game's state is compared with the servers'.
    // Two fields are expected to differ and don't count.
    pass(10);
    for (const std::string& difference : differencesFrom(player()))
      if (difference.find("stCount") == difference.npos && difference.find("logintime") == difference.npos)
        why += difference + "; ";
  }
  if (!why.empty()) {
    std::string all;
    for (const auto& line : log) all += line + "\n";
    ADD_FAILURE() << "LOST " << course << " " << hazard << " at " << at << ": " << why << "\n" << all;
  }
}
// Both ends belong to the range: FROM=0, TO=20 and STEP=7 give 0, 7 and 14. With nothing set there
// is one case, 0.
std::vector<int> moments() {
  std::vector<int> all;
  for (int at = number("FROM", 0); at <= number("TO", 0); at += number("STEP", 7)) all.push_back(at);
  return all;
}
INSTANTIATE_TEST_SUITE_P(At, HangCourse, testing::ValuesIn(moments()));

}  // namespace
