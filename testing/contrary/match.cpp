// Does a match go on when the server says what the stand-in never says? Each field of its messages is 0, -1 or empty for
// once, and the player, who acts by touch, must still come to the end:
//
//   tools/contrary match GC_LOAN
//
// An error in the log alone is no fault: the game says there what is wrong, and goes on.
#include "data/records/define.h"
#include "match/core/calm.h"
#include "match/entry/match_making.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "testing/contrary/changed_messages.h"
#include "testing/sign_in.h"
#include "ui/popup_types.h"
#include "widgets/button.h"

const std::map<std::string_view, Walk> longReplies = WALKS_OF(P_GC_AUTO_MATCH, P_GC_GAME_START);

// What is said in a match builds on what was said before, so none of it may be missing or late.
bool isMeant(const MessageKind&) { return false; }
bool isMeant(const MessageKind& kind, std::string_view field) {
  static const std::regex others(
      "^(equipInfo|gameRecordInfo|recordingSeq|elapsedTimeSinceGameStart|playerID$|toId$)|accountSeq$");
  return (isMatchMessage(kind.id) || longReplies.contains(kind.name) ||
          kind.id == P_GC_CONTINUE_DATA_INFO::ID) &&
         !std::regex_search(field.begin(), field.end(), others);
}

namespace {

using servers::HostedMatch;
using Type = Define::PLAY_TYPE;

struct Contestant : Playing {
  Contestant() { logsIn = startsByItself = false, allowFlaw(""); }
  void TestBody() override {}

  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }

  void begin(int32_t playType) {
    start(), signInToTheLobby(*this), pass(2);
    for (int tries = 0; tries < 25 && popups() > 0; ++tries) back(), pass(1);
    go(SCENE_CHANNEL);
    NetworkProcess::Send_CG_AUTO_MATCH(playType, 1);
    open(PopupType::COMMON_MATCH), awaitMatch();
  }
  void awaitMatch() {
    waitUntil([this] { return main() && main()->_currentTurnUserId != -1; }, 90);
    match_ = HostedMatch::of(player());
  }

  double now() { return servers().clock.running(); }
  auto state() {
    return std::tuple(match_->GameCycle(), match_->CurrentPlayerID(), match_->waiting(), match_->isMeeting_,
                      taps_);
  }

  // Until the match is over, or has taken so many throws.
  void play(int throws = INT_MAX) {
    constexpr double longest = 25;  // seconds
    auto before = state();
    for (double since = now(); !match_->IsOver() && throws_ < throws; pass(0.25)) {
      if (!main() || scene() != SCENE_GAME)
        giveUp("The player is out while the match goes on", Where::current());
      if (std::exchange(before, state()) != before) since = now();
      const bool isAsked = !match_->isMeeting_ && match_->CurrentPlayerID() == player().id;
      if (now() - since > longest)
        giveUp(isAsked ? "The match stands still: the server waits for the player"
                       : "The match stands still: the server waits for the turn to be shown",
               Where::current());
      if (isAsked && isCalm(*main())) act();
    }
  }
  void leave() {
    const auto isOut = [this] { return scene() != SCENE_GAME && global()._nextScene == 0; };
    waitUntil([&] { return isOut() || sees("btn_lobby") || shows("@match_tap_to_close"); }, 90);
    for (int tries = 0; tries < 8 && !isOut(); ++tries) pass(3), back();
    waitUntil(isOut, 30);
  }

 private:
  // Answers a question with each of its buttons in turn, or throws.
  void act() {
    const auto question = ingame_popup_manager::of(*main()).CurPopupObject();
    sight::Objects buttons;
    if (question && question->IsShow())
      question->object().forEach([&](engine::Object& part) {
        if (part.activeInHierarchy() && part.get<widget::Button>() && sight::whyOutOfReach(part).empty())
          buttons.emplace_back(part);
      });
    else if (match_->waiting() == HostedMatch::Waiting::roll && canTap("btn_roll"))
      buttons.emplace_back(the("btn_roll")), ++throws_;
    if (buttons.empty()) return;
    const engine::Vec2 place = sight::middleOf(*buttons[++taps_ % buttons.size()]);
    swipe(place, place, 0.1);
  }

  std::shared_ptr<HostedMatch> match_;
  int throws_ = 0, taps_ = 0;
};

TEST(Contrary, Match) {
  size_t changes = playEachChange("match", [] {
    Contestant contestant;
    contestant.begin(Type::PLAY_TYPE_GRADE_TEAM_4), contestant.play(), contestant.leave();
  });
  changes += playEachChange("back in the match", [] {
    Contestant contestant;
    const Lines later = std::exchange(changed, {"nothing yet"});
    contestant.begin(Type::PLAY_TYPE_GRADE_TEAM_4), contestant.play(2);
    changed = later;
    contestant.restart(), signIn(contestant), contestant.awaitMatch();
    const Lines heard = possible;  // the rest is as in any match
    contestant.play(5), possible = heard;
  });
  EXPECT_GT(changes, 0u);
}

}  // namespace
