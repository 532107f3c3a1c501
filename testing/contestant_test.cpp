// A random player who is in one cup after the other. They go to each match that they are called to, so they must
// not miss any.
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/tournament.h"
#include "testing/random_player.h"
#include "text/text_of.h"

namespace {

using servers::Cup;
using servers::HostedMatch;

struct Contestant : RandomPlayer {
  void SetUp() override {
    RandomPlayer::SetUp();
    enterCup();
    servers().clock.every(1, [this] { watch(); });
  }

  Cup& cup() { return servers().state<Cup>(); }
  void moveTo(int64_t time) { cup().moveOn(time - servers().clock.now()); }
  void enterCup() {
    cup().begin(), cup().apply(player());
    moveTo(cup().info.timestampForRegistrationEnd);
    secondsFree_ = 0;
  }

  // Once a second. All matches are short and soon won.
  void watch() {
    constexpr int longEnough = 45, longestMatch = 20, longestPause = 60;  // seconds
    const int64_t now = servers().clock.now();
    const auto match = HostedMatch::of(player());
    if (!match) matchBegan_ = now;
    if (now > matchBegan_ + longestMatch)
      for (const auto& seat : match->seats())
        if (seat.id != player().id && !match->IsOver()) match->GiveUp(seat.id);

    const servers::Knockout::Seat& own = *cup().bracket.find(player());
    if (own.isOut) EXPECT_LT(secondsFree_, longEnough) << "A match of the cup was missed";
    if (own.isOut || own.stage == 0) return enterCup();
    const int64_t begin = cup().info.timestampForStageBegin[own.stage - 1];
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
    if (scene() != SCENE_TOURNAMENT_ROOM) return false;
    for (const char* button : {"btn_ok", "Match_Start_Button"})
      if (canTap(button)) return tap(button), true;
    pass(1);
    return true;
  }

  int secondsFree_ = 0;  // since the match could be joined
  int64_t matchBegan_ = 0;
};

TEST_F(Contestant, MissesNoMatch) {
  playAtLength(fromEnvironment("PAVLEK_SEED", 1), fromEnvironment("PAVLEK_MINUTES", 10));
}

}  // namespace
