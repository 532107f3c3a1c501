// Does a match go on when the server says what the stand-in never says? Each field of its messages is 0, -1 or empty for
// once, and the player, who acts by touch, must still come to the end, in a match of two teams, a guild's raid and a stage
// of the story:
//
//   tools/contrary match GC_LOAN
//
// An error in the log alone is no fault: the game says there what is wrong, and goes on.
#include "data/records/define.h"
#include "guild/shared/guild_requests.h"
#include "match/core/calm.h"
#include "match/entry/match_making.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/guild_raid.h"
#include "servers/match/hosted_match.h"
#include "servers/owned_loadout.h"
#include "testing/contrary/changed_messages.h"
#include "testing/sign_in.h"
#include "ui/popup_types.h"
#include "widgets/button.h"

const std::map<std::string_view, Walk> longReplies =
    WALKS_OF(P_GC_AUTO_MATCH, P_GC_GAME_START, P_GC_GUILD_RAID_GAME_START, P_GC_STORYMODE_GAME_START);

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
  Contestant() {
    logsIn = startsByItself = false;
    allowFlaw("");
  }
  void TestBody() override {}

  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }

  void enterLobby() {
    start();
    signInToTheLobby(*this);
    pass(2);
    for (int tries = 0; tries < 25 && popups() > 0; ++tries) {
      back();
      pass(1);
    }
  }
  void beginTeams() {
    enterLobby();
    go(SCENE_CHANNEL);
    NetworkProcess::Send_CG_AUTO_MATCH(Type::PLAY_TYPE_GRADE_TEAM_4, 1);
    open(PopupType::COMMON_MATCH);
    awaitMatch();
  }
  void beginRaid() {
    enterLobby();
    player().state<servers::RaidRecord>().teams[0] = servers::wornTeam(player());
    NetworkProcess::Send_CG_GUILD_RAID_EQUIP_INFO();
    pass(0.5);
    open(PopupType::GUILD_RAID_SETTING);
    pass(1);
    tap("btn_start");
    tap("btn_ok");
    awaitMatch();
  }
  void beginStory() {
    enterLobby();
    go(SCENE_STORYMODE);
    tap("PI_CUR/btn_start");
    waitUntil([this] { return canTap("btn_skip"); });
    tap("btn_skip");
    awaitMatch();
  }
  void awaitMatch() {
    waitUntil([this] { return main() && main()->_currentTurnUserId != -1; }, 90);
    match_ = HostedMatch::of(player());
  }

  double now() { return servers().clock.running(); }
  auto state() {
    return std::tuple(match_->GameCycle(), match_->CurrentPlayerID(), match_->waiting(), match_->isMeeting_,
                      taps_, servers().heard<P_CG_FINISH_TURN>().size());
  }

  // Until the match is over, or has taken so many throws.
  void play(int throws = INT_MAX) {
    constexpr double longest = 25;  // seconds
    auto before = state();
    for (double since = now(); HostedMatch::of(player()) == match_ && !match_->IsOver() && throws_ < throws;
         pass(0.25)) {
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
    waitUntil([&] { return isOut() || sees("btn_lobby") || shows("@match_tap_to_close") || canTap("touch"); },
              90);
    for (int tries = 0; tries < 8 && !isOut(); ++tries) {
      pass(3);
      if (canTap("touch"))  // the result of a stage, which the rest of its script follows
        tap("touch");
      else
        back();
    }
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
    else if (match_->waiting() == HostedMatch::Waiting::roll && canTap("btn_roll")) {
      buttons.emplace_back(the("btn_roll"));
      ++throws_;
    }
    if (buttons.empty()) return;
    const engine::Vec2 place = sight::middleOf(*buttons[++taps_ % buttons.size()]);
    swipe(place, place, 0.1);
  }

  std::shared_ptr<HostedMatch> match_;
  int throws_ = 0, taps_ = 0;
};

TEST(Contrary, Match) {
  const std::pair<std::string, void (Contestant::*)()> kinds[] = {{"match", &Contestant::beginTeams},
                                                                  {"raid", &Contestant::beginRaid},
                                                                  {"story", &Contestant::beginStory}};
  size_t changes = 0;
  for (const auto& [name, begin] : kinds) {
    changes += playEachChange(name, [begin] {
      Contestant contestant;
      (contestant.*begin)();
      contestant.play();
      contestant.leave();
    });
    changes += playEachChange("back in the " + name, [begin] {
      Contestant contestant;
      const Lines later = std::exchange(changed, {"nothing yet"});
      (contestant.*begin)();
      contestant.play(2);
      changed = later;
      contestant.restart();
      signIn(contestant);
      contestant.awaitMatch();
      const Lines heard = possible;  // the rest is as in any match
      contestant.play(5);
      possible = heard;
    });
  }
  EXPECT_GT(changes, 0u);
}

}  // namespace
