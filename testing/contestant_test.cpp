// A random player who is in one cup, or league, after the other. They go to each match that they are called to, so they
// must not miss any, and they hear how it has ended.
#include "core/saved.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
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
  virtual int64_t
  begin() = 0;  // a new one, in which the player takes part; answers when the places are drawn
  virtual void moveOn(int64_t seconds) = 0;
  virtual const Knockout::Seat& seat() = 0;
  virtual int64_t beginOf(int32_t stage) = 0;
  virtual std::string told() = 0;  // the last match of which the player knows how it has ended
  int32_t room = SCENE_NONE;

  void moveTo(int64_t time) { moveOn(time - servers().clock.now()); }
  void enter() {
    moveTo(begin());
    secondsFree_ = secondsUntold_ = 0;
  }

  // Once a second. All matches are short and soon won.
  void watch() {
    constexpr int longEnough = 45, longestMatch = 20, longestPause = 60, mostUntold = 300;  // seconds
    const int64_t now = servers().clock.now();
    const auto match = HostedMatch::of(player());
    if (!match) matchBegan_ = now;
    if (now > matchBegan_ + longestMatch)
      for (const auto& seat : match->seats())
        if (seat.id != player().id && !match->IsOver()) match->GiveUp(seat.id);

    const Knockout::Seat& own = seat();
    if (own.isOut) EXPECT_LT(secondsFree_, longEnough) << "A match was missed";
    if (own.isOut || own.stage == 0) {
      const bool isTold = told().ends_with(' ' + std::to_string(std::max(own.stage, 1)));
      secondsUntold_ += player().isOnline() && !match;
      EXPECT_LT(secondsUntold_, mostUntold) << "The player doesn't know how it has ended: " << told();
      if (isTold || secondsUntold_ >= mostUntold) enter();
      return;
    }
    const int64_t begin = beginOf(own.stage);
    if (now < begin) secondsFree_ = 0;
    secondsFree_ += now >= begin && player().isOnline() && !match && !servers::isSearching(player());
    if (!match && now < begin - longestPause) moveTo(begin - longestPause / 2);
  }

  // Not at once, and something else may have come meanwhile.
  bool answer(std::string_view question, const char* button) {
    if (!shows(text::of(question))) return false;
    pass(below(9));
    if (shows(text::of(question)) && canTap(button)) tap(button);
    return true;
  }

  bool doesFirst() override {
    constexpr std::string_view call = "Tournament_73", isAnotherMatchWorthIt = "Tournament_40";
    if (HostedMatch::of(player())) return false;
    if (answer(call, "btn_ok") || answer(isAnotherMatchWorthIt, "btn_cancel")) return true;
    if (scene() != room) return false;
    for (const char* button : {"btn_ok", "Match_Start_Button"})
      if (canTap(button)) return tap(button), true;
    pass(1);
    return true;
  }

  void playAtLength() {
    RandomPlayer::playAtLength(fromEnvironment("PAVLEK_SEED", 1), fromEnvironment("PAVLEK_MINUTES", 10));
  }

  int secondsFree_ = 0;  // since the match could be joined
  int secondsUntold_ = 0;
  int64_t matchBegan_ = 0;
};

struct CupContestant : Contestant {
  CupContestant() { room = SCENE_TOURNAMENT_ROOM; }
  servers::Cup& cup() { return servers().state<servers::Cup>(); }
  int64_t begin() override {
    cup().begin(), cup().apply(player());
    return cup().info.timestampForRegistrationEnd;
  }
  void moveOn(int64_t seconds) override { cup().moveOn(seconds); }
  const Knockout::Seat& seat() override { return *cup().bracket.find(player()); }
  int64_t beginOf(int32_t stage) override { return cup().info.timestampForStageBegin[stage - 1]; }
  std::string told() override { return Saved<std::string>("TOLD_CUP"); }
};

struct LeagueContestant : Contestant {
  LeagueContestant() { room = SCENE_LEAGUE_TOURNAMENT_ROOM; }
  servers::League& league() { return servers().state<servers::League>(); }
  int64_t begin() override {
    servers::ContestTurn::give(servers(), servers::Contest::league);
    league().apply(player());
    return league().times.registerEnd;
  }
  void moveOn(int64_t seconds) override { league().moveOn(seconds); }
  const Knockout::Seat& seat() override { return *league().brackets.back().find(player()); }
  int64_t beginOf(int32_t stage) override { return league().times.stageBegin[stage - 1]; }
  std::string told() override { return Saved<std::string>("TOLD_LEAGUE"); }
};

TEST_F(CupContestant, MissesNoMatch) { playAtLength(); }
TEST_F(LeagueContestant, MissesNoMatch) { playAtLength(); }

}  // namespace
