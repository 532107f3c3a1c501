// A random player who is in one cup, league, final or team tag match after the other. They go to each match that they
// are called to, so they must not miss any, and they hear how each has ended.
#include "core/saved.h"
#include "match/core/room_rules.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/team_tag.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"
#include "testing/random_player.h"
#include "text/text_of.h"

namespace {

using servers::HostedMatch;
using servers::Knockout;

struct Contestant : RandomPlayer {
  void SetUp() override {
    RandomPlayer::SetUp();
    enter();
    servers().clock.every(1, [this] { watch(); });
  }

  // --- the contest
  struct Matches {
    int decided = 0;
    int64_t nextBegins = 0;  // 0: there is none
  };
  virtual void enter() = 0;  // a new one
  virtual void moveOn(int64_t seconds) = 0;
  virtual Matches own() = 0;
  virtual bool isTold() = 0;  // the player knows how the last match has ended
  virtual bool isWaiting() { return servers::isSearching(player()); }
  int32_t room = SCENE_NONE;
  std::string_view call = "Tournament_73";

  void moveTo(int64_t time) { moveOn(time - servers().clock.now()); }

  // Once a second. All matches are short and soon won.
  void watch() {
    constexpr int longEnough = 45, longestMatch = 20, longestPause = 60, mostUntold = 300;  // seconds
    const int64_t now = servers().clock.now();
    const auto match = HostedMatch::of(player());
    if (!match) matchBegan_ = now;
    if (now > matchBegan_ + longestMatch)
      for (const auto& seat : match->seats())
        if (seat.id != player().id && !match->IsOver()) match->GiveUp(seat.id);

    const auto [decided, nextBegins] = own();
    if (std::exchange(decided_, decided) < decided) {
      EXPECT_TRUE(hasPlayed_ || secondsFree_ < longEnough) << "A match was missed";
      ++matches_;
      secondsFree_ = 0;
    }
    if (nextBegins == 0) {
      secondsUntold_ += player().isOnline() && !match;
      EXPECT_LT(secondsUntold_, mostUntold) << "The player doesn't know how it has ended";
      if (isTold() || secondsUntold_ >= mostUntold) {
        enter();
        secondsFree_ = secondsUntold_ = decided_ = 0;
      }
      return;
    }
    if (now < nextBegins) {
      secondsFree_ = 0;
      hasPlayed_ = false;
    }
    hasPlayed_ |= match && !match->IsOver() && IsTournamentMatch();
    secondsFree_ += now >= nextBegins && player().isOnline() && !match && !isWaiting();
    if (!match && now < nextBegins - longestPause) moveTo(nextBegins - longestPause / 2);
  }

  // Not at once, and something else may have come meanwhile.
  bool answer(std::string_view question, const char* button) {
    if (!shows(text::of(question))) return false;
    pass(below(9));
    if (shows(text::of(question)) && canTap(button)) tap(button);
    return true;
  }

  bool doesFirst() override {
    constexpr std::string_view isAnotherMatchWorthIt = "Tournament_40";
    if (HostedMatch::of(player()) || !player().isOnline()) return false;
    if (answer(call, "btn_ok") || answer(isAnotherMatchWorthIt, "btn_cancel")) return true;
    if (scene() != room) return false;
    for (const char* button : {"btn_ok", "@cup_start"})
      if (canTap(button)) {
        tap(button);
        return true;
      }
    pass(1);
    return true;
  }

  void playEvening() {
    const int minutes = fromEnvironment("PAVLEK_MINUTES", 10);
    playAtLength(fromEnvironment("PAVLEK_SEED", 1), minutes);
    EXPECT_GT(matches_, minutes / 5);
  }

 private:
  int decided_ = 0, matches_ = 0;
  bool hasPlayed_ = false;
  int secondsFree_ = 0;  // since the match could be joined
  int secondsUntold_ = 0;
  int64_t matchBegan_ = 0;
};

bool isLastTold(const char* contest, int32_t match) {
  return Saved<std::string>(std::string("TOLD_") + contest).get().ends_with(' ' + std::to_string(match));
}

struct InABracket : Contestant {
  virtual const Knockout::Seat& seat() = 0;
  virtual int64_t beginOf(int32_t stage) = 0;
  Matches own() override {
    const auto& [who, stage, isOut, beaten] = seat();
    const int played = stages - stage + isOut;
    return {played, isOut || stage == 0 ? 0 : beginOf(stage)};
  }
  int32_t lastMatch() { return seat().isOut ? seat().stage : 1; }
  int32_t stages = 0;
};

struct CupContestant : InABracket {
  CupContestant() {
    room = SCENE_TOURNAMENT_ROOM;
    stages = servers::Cup::stages;
  }
  servers::Cup& cup() { return servers().state<servers::Cup>(); }
  void enter() override {
    cup().begin();
    cup().apply(player());
    moveTo(cup().info.timestampForRegistrationEnd);
  }
  void moveOn(int64_t seconds) override { cup().moveOn(seconds); }
  const Knockout::Seat& seat() override { return *cup().bracket.find(player()); }
  int64_t beginOf(int32_t stage) override { return cup().info.timestampForStageBegin[stage - 1]; }
  bool isTold() override { return isLastTold("CUP", lastMatch()); }
};

struct LeagueContestant : InABracket {
  LeagueContestant() {
    room = SCENE_LEAGUE_TOURNAMENT_ROOM;
    stages = servers::League::stages;
  }
  servers::League& league() { return servers().state<servers::League>(); }
  void enter() override {
    servers::ContestTurn::give(servers(), servers::Contest::league);
    league().apply(player());
    moveTo(league().times.registerEnd);
  }
  void moveOn(int64_t seconds) override { league().moveOn(seconds); }
  const Knockout::Seat& seat() override { return *league().brackets.back().find(player()); }
  int64_t beginOf(int32_t stage) override { return league().times.stageBegin[stage - 1]; }
  bool isTold() override { return isLastTold("LEAGUE", lastMatch()); }
};

struct FinalContestant : Contestant {
  FinalContestant() { room = SCENE_FINAL_TOURNAMENT_ROOM; }
  servers::Finals& finals() { return servers().state<servers::Finals>(); }
  void enter() override {
    servers::ContestTurn::give(servers(), servers::Contest::finals);
    finals().finalists = {&servers().person(70), &player()};
    moveTo(finals().times.timestampForRegistrationEnd);
  }
  void moveOn(int64_t seconds) override { finals().moveOn(seconds); }
  Matches own() override {
    const auto& winners = finals().winners;
    const auto next = std::ranges::find(winners, 0) - winners.begin();
    return {int(next), next == std::ssize(winners) ? 0 : finals().times.timestampForStageBegin[next]};
  }
  bool isTold() override { return isLastTold("FINAL", servers::Finals::games); }
};

struct TeamContestant : Contestant {
  TeamContestant() {
    room = SCENE_TEAM_TAG_MATCH;
    call = "tt_start_pop_desc";
  }
  servers::TeamTag& teamTag() { return servers().state<servers::TeamTag>(); }
  servers::TeamTag::Group* group() { return teamTag().groupOf(player()); }
  void enter() override {
    teamTag().moveTo(teamTag().info._matchTimeInfos[day_++ % 5]._registStartTime + 10);
    teamTag().apply(player());
    moveTo(teamTag().day()._matchStartTime);
  }
  void moveOn(int64_t seconds) override { teamTag().moveTo(servers().clock.now() + seconds); }
  Matches own() override {  // the player is the first of the team
    const auto* mine = group();
    if (!mine) return {.nextBegins = teamTag().day()._matchStartTime};
    const int played = mine->stage - 1 + mine->isOver();
    return {played, mine->isOver() || mine->defeated[0] ? 0 : mine->begins[mine->stage - 1]};
  }
  bool isWaiting() override { return group() && group()->present.contains(&player()); }
  bool isTold() override {
    const std::string told = Saved<std::string>("TOLD_TEAM_TAG");
    const auto today = &teamTag().day() - teamTag().info._matchTimeInfos.data();
    const bool isOver = group() && group()->isOver();
    return told.starts_with(std::to_string(today) + (isOver ? " tt_team_" : " tt_missed"));
  }

 private:
  int day_ = 1;
};

TEST_F(CupContestant, MissesNoMatch) { playEvening(); }
TEST_F(LeagueContestant, MissesNoMatch) { playEvening(); }
TEST_F(FinalContestant, MissesNoMatch) { playEvening(); }
TEST_F(TeamContestant, MissesNoMatch) { playEvening(); }

}  // namespace
