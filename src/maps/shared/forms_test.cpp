/*
 * Drives the timed choice, the theme panel with its button, and the picks of blocks on a board for
 * two, with taps for the player and script lines for the server. Whatever the forms answer is
 * appended to one list, sent, which the tests compare in full, so an answer too many fails as
 * surely as a missing one. In that list -1 stands for no option or no block, and -2 for an aim
 * that gave no result. Time passes only through the script and calls such as pass(), so their
 * lengths are chosen around the three seconds that a sample choice lasts.
 */
#include "app/test_room.h"
#include "data/records/effect_types.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "match/core/match_holds.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using AtTimeOut = Choice::AtTimeOut;

namespace {

// Takes a count from 1 to 6: the first option is written to without a check, and icons.at() throws
// beyond the sixth. Values start at 10 and the first option is locked, so of two options only
// option_2 can be chosen, and it answers 11.
std::vector<ThemeOption> sampleOptions(int count) {
  constexpr std::array icons{"theme/potion", "theme/gear", "theme/bell",
                             "theme/rocket", "theme/mask", "theme/cake"};
  std::vector<ThemeOption> options;
  for (int i = 0; i < count; ++i)
    options.push_back({.value = 10 + i,
                       .title = "Thing " + std::to_string(i + 1),
                       .text = "Raises the toll of all your cities by half for two turns.",
                       .icon = icons.at(i),
                       .note = "x3"});
  options[0].refusal = "You have none left.";
  return options;
}

struct ThemeForms : ScriptedMatch {
  void SetUp() override {
    // Each player owns one city, block 2 for the first and block 8 for the second, and PAUSE_TURN
    // with bIs=false opens the first player's turn.
    begin(
        "room seats=2\nblock 2 owner=1 grade=1\nblock 8 owner=2 grade=1\n"
        "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 2");
    requests();
  }
  TimedChoice& popup() const { return TimedChoice::of(main()); }
  Choice choiceOf(int count) {
    return {.title = "Choose", .options = sampleOptions(count), .seconds = 3, .send = [this](int32_t value) {
              sent.push_back(value);
            }};
  }
  // Waits before it taps, so that what the last tap set going can settle. A plain tap() right
  // after it therefore stands for a hasty second tap.
  void press(std::string_view name, std::string_view path = "") {
    pass(0.4);
    tap(name, path);
  }
  // Gives "?" when nothing is shown there, so that a comparison fails with a readable text and
  // does not reach through a null object.
  std::string textOf(std::string_view name, std::string_view path) const {
    return shown(name, path) ? shown(name, path)->get<widget::Label>()->text() : "?";
  }
  engine::Ref<ThemePanel> panelOf(PanelContents contents, int count) {
    contents.title = "Things";
    contents.items = [count] { return sampleOptions(count); };
    // One use appends two numbers, the value and the block: option_4 used without an aim gives 13,
    // -1.
    contents.use.send = [this](int32_t value, Aim aim) {
      sent.push_back(value);
      sent.push_back(aim.blockId);
    };
    const auto button = ThemeButton::add(stage(), 1, "theme/potion");
    button->setCount(3);
    return ThemePanel::add(stage(), button, contents);
  }
  engine::Routine pick(BlockPick what) { sent.push_back((co_await pickOneBlock(main(), what)).value_or(-1)); }
  // Aims with a script that asks for a city of one's own. An aim without a result becomes -2,
  // which keeps it apart from a result that names no block.
  engine::Routine aim(PickOptions options) {
    std::vector<SKILL_SCRIPT> script(1);
    script[0].args = {"my", "city", "pick"};
    const auto aimed = co_await aimAt(main(), script, options);
    sent.push_back(aimed ? aimed->blockId : -2);
  }

  std::vector<int32_t> sent;
};

TEST_F(ThemeForms, AChoiceIsAnsweredOnceAndNeverWithALockedOption) {
  Choice choice = choiceOf(4);
  choice.staysUntilAnnounced = true;
  ASSERT_TRUE(popup().offer(1, choice));
  // The locked option answers nothing and puts its refusal into the hint; the choice stays open
  // for another.
  press("option_1");
  pass(0.4);
  picture("theme_choice");
  EXPECT_EQ(textOf("THEME_CHOICE", "main/hint"), "You have none left.");
  press("option_3");
  // The choice is still on the screen because it waits for the announcement, but 12 has been sent
  // and this press must add nothing. The three seconds after it show that the time-out adds
  // nothing either.
  press("option_2");
  pass(3);
  EXPECT_THAT(sent, ElementsAre(12));
  ASSERT_TRUE(shown("THEME_CHOICE"));

  // Opens the same choice for one more answer, which is why option_2 counts now.
  popup().askAgain();
  press("option_2");
  EXPECT_THAT(sent, ElementsAre(12, 11));
  main().start(popup().announce(11));
  pass(1.5);
  EXPECT_FALSE(shown("THEME_CHOICE"));

  // Without an answer or an announcement the choice must still close by itself, or it would block
  // the match for good.
  popup().offer(1, choice);
  EXPECT_TRUE(passUntil([this] { return !shown("THEME_CHOICE"); }, 15)) << "although nothing is announced";
}

TEST_F(ThemeForms, TheTimeOutAnswersByItsRuleAndNotAsLastTime) {
  // Preselected is an index and answer a value: index 1 is the option with value 11. The random
  // rule has a certain result here, since the first of the two options is locked and only 11 is
  // left. The last case shows that the rule called nothing disregards a preselected option.
  const struct {
    AtTimeOut rule;
    int preselected;
    int32_t answer;
  } cases[] = {{AtTimeOut::random, -1, 11},
               {AtTimeOut::selected, -1, -1},
               {AtTimeOut::selected, 1, 11},
               {AtTimeOut::nothing, 1, -1}};
  for (const auto& [rule, preselected, answer] : cases) {
    Choice choice = choiceOf(2);
    choice.atTimeOut = rule;
    choice.preselected = preselected;
    popup().offer(1, choice);
    pass(4.5);
    // Empties the list while reading it, so that each case is judged alone although all of them
    // share one popup.
    EXPECT_THAT(std::exchange(sent, {}), ElementsAre(answer));
    EXPECT_FALSE(shown("THEME_CHOICE"));
  }
}

TEST_F(ThemeForms, AChoiceCanBeConfirmedInTwoStepsOrDeclined) {
  TimedChoice& many = TimedChoice::of(main(), "THEME_CHOICE_MANY");
  Choice second = choiceOf(2), first = choiceOf(6);
  first.popupType = INGAME_POPUP_TYPE::YELLOW_DRAGON_SELECT;
  first.needsConfirming = first.mayDecline = true;
  first.seconds = 10;
  first.hint = "Take one of them.";
  first.extraText = "Others";
  first.extra = [this] { sent.push_back(0); };
  // Returning true means that the pick is not sent but leads to the next page: option_5 would
  // answer 14, and 14 never appears in sent. The lambda holds many and second by reference, so
  // both must outlive the offers.
  first.leadsOn = [&](int32_t) {
    many.turnPage(second);
    return true;
  };
  many.offer(1, first);
  // Nothing is picked yet, so confirming must do nothing. Were it to lead on, the page of two
  // would be up and option_5 could not be pressed.
  press("btn_confirm");
  press("option_5");
  picture("theme_choice_of_six");
  EXPECT_FALSE(areHandsFree(main()));
  press("btn_extra");
  press("btn_confirm");
  // The second page does not ask for confirming, so this one press is the answer.
  press("option_2");
  pass(1.5);
  EXPECT_THAT(sent, ElementsAre(0, 11));
  EXPECT_TRUE(areHandsFree(main()));
  many.offer(1, first);
  // Declining is an answer too and sends -1.
  press("btn_close");
  pass(1);
  EXPECT_THAT(sent, ElementsAre(0, 11, -1));
}

TEST_F(ThemeForms, WhoHasLeftIsAskedNoMore) {
  testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_NATIONAL_WAR_TEAM;  // its result is shown at once
  popup().offer(1, choiceOf(2));
  pass(0.5);
  play("EXIT_PLAY userId=1 playResult._playerId=1");
  pass(0.5);
  EXPECT_FALSE(shown("THEME_CHOICE"));
  EXPECT_FALSE(popup().offer(1, choiceOf(2)));
  // Twice the time of the choice, so a countdown that had outlived the player would have answered
  // by now.
  pass(6);
  EXPECT_THAT(sent, testing::IsEmpty());
}

TEST_F(ThemeForms, AnAnsweredChoiceLetsTheNextOfferIn) {
  Choice choice = choiceOf(2);
  choice.popupType = INGAME_POPUP_TYPE::DICE_FUNK_SELECT;  // nothing else opens until it is decided
  popup().offer(1, choice);
  press("option_2");
  ASSERT_THAT(sent, ElementsAre(11));
  // Comes right after the answer, while the choice may still be closing; the popup of the purchase
  // must wait its turn and not get lost.
  send("BUYOUT playerID=1 blockId=8");
  pass(2);
  EXPECT_FALSE(shown("THEME_CHOICE"));
  EXPECT_TRUE(shown("INGAME_POPUP_ACQUIRING"));
  EXPECT_TRUE(shown("img_blackbox"));
}

TEST_F(ThemeForms, TheBoardStaysDarkBehindAChoiceWhenTheQuestionWhetherToLeaveCloses) {
  popup().offer(1, choiceOf(2));
  const auto question = ingame_popup_manager::of(main()).Show(INGAME_POPUP_TYPE::EXIT);
  pass(0.5);
  // The question and the choice both need the dark background. Closing the one on top must leave
  // it to the other, and only the answer to the choice may take it away.
  question->Cancel();
  pass(0.5);
  EXPECT_TRUE(shown("THEME_CHOICE") && shown("img_blackbox"));
  press("option_2");
  pass(1.5);
  EXPECT_FALSE(shown("THEME_CHOICE") || shown("img_blackbox"));
}

TEST_F(ThemeForms, TheOthersWatchAndCannotAnswer) {
  Choice choice = choiceOf(2);
  choice.isWatched = true;
  choice.waiting = "Bo is choosing";
  choice.alert = "INGAME_STATUS_ALERT_SKILL_WAITING";
  // False because player 2 does not play at this device; the choice is shown all the same, since
  // isWatched is set.
  EXPECT_FALSE(popup().offer(2, choice));
  press("option_2");
  EXPECT_EQ(textOf("THEME_CHOICE", "main/hint"), "Bo is choosing");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_SKILL_WAITING"));
  pass(4);
  EXPECT_FALSE(shown("THEME_CHOICE"));
  EXPECT_THAT(sent, IsEmpty());
  // The alert outlasts the choice itself and goes with the next turn.
  play("GIVE_TURN playerID=2 toId=1 remainedCycle=19 diceNum=2 diceId=1\nwait 1");
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_SKILL_WAITING"));

  // Unwatched, the others get only a sign. It is bound to the turn and not to the player: offered
  // just before player 2's turn, it lasts into that turn and ends with the next GIVE_TURN,
  // although that names player 2 again.
  choice.isWatched = false;
  popup().offer(2, choice);
  pass(0.5);
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=19 diceNum=2 diceId=1\nwait 1");
  EXPECT_TRUE(shown("THEME_WAITING")) << "the offer lasts into the turn of who chooses";
  play("GIVE_TURN playerID=2 toId=2 remainedCycle=18 diceNum=2 diceId=1\nwait 1");
  EXPECT_FALSE(shown("THEME_WAITING")) << "another turn of the same player";
}

TEST_F(ThemeForms, APanelIsUsedOnceATurn) {
  const auto panel = panelOf({.status = panelStatuses("USING", "CLOSE"), .use = {.isOncePerTurn = true}}, 4);
  pass(0.1);
  EXPECT_TRUE(shown("THEME_BUTTON", "face/on"));
  press("btn_theme");
  pass(0.5);
  picture("theme_panel");
  EXPECT_TRUE(shown("lock_roll"));
  press("option_1");
  press("THEME_PANEL", "window/main/btn_use");
  EXPECT_EQ(textOf("THEME_PANEL", "window/main/refusal"), "You have none left.");
  press("option_4");
  press("THEME_PANEL", "window/main/btn_use");
  // The second tap of a double tap, without a wait between them; the use must still be sent once.
  tap("THEME_PANEL", "window/main/btn_use");
  pass(1);
  EXPECT_THAT(sent, ElementsAre(13, -1));
  // The first status goes out when the panel opens and the second when it closes, so the others'
  // view of it ends as well.
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("USING"), HasSubstr("CLOSE")));
  EXPECT_TRUE(!shown("lock_roll") && shown("THEME_BUTTON", "face/off"));
  picture("theme_button");
  play("GIVE_TURN playerID=1 toId=1 remainedCycle=19 diceNum=2 diceId=1\nwait 0.1");
  EXPECT_FALSE(panel->hasUsableItem()) << "the server has not opened the turn yet";
  play("PAUSE_TURN playerID=1 bIs=false\nwait 0.1");
  EXPECT_TRUE(panel->hasUsableItem());
}

TEST_F(ThemeForms, APanelAndItsAimEndWhenTheServerGoesOn) {
  // Using an item of this panel starts an aim at a city of one's own, so the test can end the turn
  // at both stages: while the panel is open, and while the aim is.
  const auto panel = panelOf(
      {.look = "THEME_PANEL_MANY",
       .use = {
           .script = [](int32_t) { return std::vector<SKILL_SCRIPT>{{"select", {"my", "city", "pick"}}}; },
           .pick = [] { return picks::ofItem(SkillCardHud::EType::MagicCard); }}},
      6);
  press("btn_theme");
  pass(0.5);
  picture("theme_panel_of_six");
  play("THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1");
  EXPECT_FALSE(panel->isOpen());

  play(
      "GIVE_TURN playerID=1 toId=1 remainedCycle=19 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 "
      "bIs=false\nwait 2");
  press("btn_theme");
  press("THEME_PANEL_MANY", "window/main/btn_use");
  pass(1);
  ASSERT_TRUE(shown("btn_SkillCancel"));
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=19 diceNum=2 diceId=1\nwait 0.2");
  // Block 2 is the first player's city and would have been a valid aim a moment ago. The tap must
  // send nothing now that the turn has passed on.
  tapBlock(2);
  EXPECT_THAT(sent, IsEmpty());
  EXPECT_TRUE(areHandsFree(main()));
  EXPECT_TRUE(std::ranges::none_of(main()._blocks, [](const auto& one) { return one->IsDark; }));
}

TEST_F(ThemeForms, NothingStaysLockedWhenTheMatchIsShownAnew) {
  panelOf({}, 2);
  press("btn_theme");
  // Shows the match anew while the panel is open. The panel's holds on the roll and the map must
  // go with it, or the player could not act again.
  play("anew\nPAUSE_TURN playerID=1 bIs=false\nwait 0.5");
  EXPECT_FALSE(shown("lock_roll") || main().notes<MatchHolds>().isMapPanelOpen);
  popup().offer(1, choiceOf(2));
  // Longer than the three seconds of the choice, so a time-out that survived the restart would
  // show up in sent.
  play("anew\nwait 4");
  EXPECT_TRUE(sent.empty() && areHandsFree(main()));
  EXPECT_TRUE(popup().offer(1, choiceOf(2)));
  panelOf({}, 2)->open();  // both are still open when the match is left
}

TEST_F(ThemeForms, OneBlockIsPickedAmongThoseWithoutTheBuff) {
  const BlockPick freeze{.kind = SkillCardHud::EType::IceBlock,
                         .withoutBuff = BUFF_TYPE::BFT_ICE,
                         .status = "SELECT_ICE_TARGET_CITY",
                         .prompt = "aim_choose_block"};
  // Gives the first player's city the buff that the pick rules out. Of the three taps below, block
  // 2 is passed over for it and block 5 has no owner, which leaves 8; that it belongs to the
  // opponent is no hindrance.
  play("ADD_BUFF_TO_BLOCK playerID=1 blockID=2 buffType=573 causeType=930001 turnCount=2");
  main().start(pick(freeze));
  pass(0.3);
  EXPECT_TRUE(shown("select_target_alert") && shown("lock_roll"));
  tapBlock(2);
  tapBlock(5);
  tapBlock(8);
  pass(0.2);
  EXPECT_THAT(sent, ElementsAre(8));
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("SELECT_ICE_TARGET_CITY")));
  EXPECT_FALSE(shown("select_target_alert") || shown("lock_roll"));
  // Now both cities on the board carry the buff, so there is nothing left to pick.
  play("ADD_BUFF_TO_BLOCK playerID=1 blockID=8 buffType=573 causeType=930001 turnCount=2");
  EXPECT_FALSE(hasBlockFor(main(), freeze));
}

TEST_F(ThemeForms, AScrollIsPutAwayByItsOwnButtonAndABadgeRunsOut) {
  main().start(aim(picks::ofQuestScroll(main())));
  press("btn_ScrollCancel");
  pass(0.2);
  EXPECT_FALSE(shown("btn_ScrollCancel") || shown("lock_roll"));
  main().start(aim(picks::ofBadge()));
  pass(1);
  // The scroll that was put away gives no result, hence -2; the badge ends by itself with a result
  // that names no block, hence -1.
  EXPECT_THAT(sent, ElementsAre(-2, -1));  // this map gives no time for a block
}

struct CityTokensInPlay : ScriptedMatch {};

TEST_F(CityTokensInPlay, CanBeUsedWhileACardStillActs) {
  // The order matters: the stock is told before the card is used, and the button must stay lit
  // after it.
  begin(
      "room seats=2 mapID=130\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4\n"
      "block 8 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\n"
      "PAUSE_TURN playerID=1 bIs=false\nUSE_ICE playerID=1 enableUse=1 enableCount=2\n"
      "USE_SKILLCARD playerID=1 skillIndex=0 skillId=4\nwait 3");
  EXPECT_TRUE(shown("THEME_BUTTON", "face/on"));
}

}  // namespace
