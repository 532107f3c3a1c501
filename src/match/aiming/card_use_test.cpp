/*
 * Plays used cards through a whole match on the screen: the tests tap buttons, blocks and panels,
 * feed in the server's messages as text, and compare what is framed, shown and sent. CardInPlay
 * sets up four seats with three known cards in the hand of seat 1, and OwnSkill leaves the
 * equipment to each test. Most tests follow one path: open a card, press its button, aim, look at
 * the decision sent, then let the server answer. The waits between the steps matter, since aiming
 * opens some time after the tap on the button.
 */
#include "app/test_room.h"
#include "data/records/rows_character.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/records/skill_type.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "match/aiming/card_use_effects.h"
#include "match/aiming/target_picker.h"
#include "match/aiming/test_cards.h"
#include "match/board/shared_places.h"
#include "match/cards/card_director.h"
#include "match/core/match_pots.h"
#include "match/history/used_history.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "net/messages/match_cards.h"
#include "ui/find.h"
#include "widgets/measure.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Phase = MatchTurn::TURN_PHASE;

// The first player's turn, on which every card may be used.
std::string ownTurn(int32_t remainedCycle = 20) {
  // Gives seat 1 the turn, lifts the pause and opens the cards for use but not for transforming.
  // The wait at the end gives the turn time to begin.
  return text::format(
      "GIVE_TURN toId=1 diceNum=2 remainedCycle={0}\nPAUSE_TURN playerID=1 bIs=false\n"
      "SKILL_STATE playerID=1 useRestriction=0,0,0,0 useRestrictionTransform=1,1,1,1 "
      "reinforceRestrictionTransform=1,1,1,1 useRestrictionTransformIgnoreSpecialState=1,1,1,1\nwait 1.2",
      remainedCycle);
}

// Places in the hand count from 0, so use(0) plays card 4, use(1) card 6 and use(2) card 1. Block
// 2 belongs to seat 2, block 14 to seat 3 and block 7 to seat 1 itself, which makes 2 and 14 the
// cities a storm can hit.
struct CardInPlay : ScriptedCards {
  // Seat 1 holds a push for a player, a storm for a city and a gift for nobody.
  CardInPlay() {
    begin(
        "room seats=4\nmap charmBlockSelectTime=3\nseat 1 _skillCount=3 "
        "skillList.skillList[0].iteminfo_skill_ID=4 "
        "skillList.skillList[1].iteminfo_skill_ID=6 skillList.skillList[2].iteminfo_skill_ID=1\n"
        "seat 2 _skillCount=3 _currentBlockId=4\nseat 3 _currentBlockId=10\n"
        "block 2 owner=2 grade=2\nblock 14 owner=3 grade=3\nblock 7 owner=1 grade=1\n" +
        ownTurn());
    requests();
  }
  // Stops right after the tap, for tests that act before aiming has opened.
  void pressUse(size_t place) {
    hand().cards().at(place)->VisibleSkillCard();
    pass(0.8);
    tap("btn_use");
  }
  // Waits until aiming is open or, for a card without a target, until it has been sent.
  void use(size_t place) {
    pressUse(place);
    pass(1.5);
  }
  // Counts the cards that are visible, so a card that is being aimed or has been sent is missing
  // from the list although the hand still holds it.
  std::vector<int32_t> seen() const {
    std::vector<int32_t> ids;
    for (const auto& card : hand().cards())
      if (card->object().activeInHierarchy()) ids.push_back(card->SkillID());
    return ids;
  }
  // The panels share the name "HUD", and tap() goes by a name. So the wanted one gets a name of
  // its own for the tap and its old name back afterwards.
  void tapPanel(int64_t playerID) {
    stage().GetHUD(playerID)->setName("panel");
    tap("panel");
    stage().GetHUD(playerID)->setName("HUD");
    pass(0.4);
  }
  // Finds the spot on the screen through the camera of the figure's own layer, a little above its
  // foot. The frame that follows lets this phase be handled before the next one comes.
  void touchFigure(int64_t playerID, engine::TouchPhase phase) {
    const ingame_character& piece = *stage().GetIngameCharacter(playerID);
    const engine::Vec3 belly = placeOfFigure(piece) + engine::Vec3{0, 0.4f, 0};
    const engine::Vec2 spot(engine::Camera::ofLayer(piece.object().layer())->worldToScreen(belly));
    engine::Input::get().touch(0, spot, phase);
    frame();
  }
  bool isCandidate(int64_t playerID) const {
    return stage().GetHUD(playerID)->find("select_target")->active();
  }

  // Counts each answer, also an empty one. That tells a cancelled choice (empty aim, one answer
  // more) from one that is still open. The script is taken by value, as the routine outlives the
  // call.
  engine::Routine ask(std::string script, PickOptions options) {
    aim = co_await main().object().get<TargetPicker>()->pick(parseScripts(script), options);
    ++answers;
  }
  void pick(std::string script, PickOptions options = {}) {
    main().start(ask(script, options));
    pass(0.4);
  }
  std::optional<Aim> aim;
  int answers = 0;
};

// Follows a card from the aim to the answer. The hand and the count change with the answer of the
// server, not with the tap that sends the card.
TEST_F(CardInPlay, IsAimedAtABlockAndLeavesTheHandWithTheAnswer) {
  use(1);
  // Pausing the turn and going on again must not end the aiming.
  play("PAUSE_TURN playerID=1 bIs=true\nPAUSE_TURN playerID=1 bIs=false");
  EXPECT_THAT(framed(), ElementsAre(2, 14));
  EXPECT_FALSE(block(14).IsDark || shown("INGAME_ALERT_MOVABLE_DICE_NUM"));
  picture("aims_at_a_city");
  // The player's own city is not framed, so a tap on it decides nothing and the choice stays open.
  tapBlock(7);
  EXPECT_THAT(decisions(), IsEmpty());
  tapBlock(14);
  EXPECT_THAT(decisions(), ElementsAre(AllOf(HasSubstr("USE_SKILLCARD skillIndex=1"), HasSubstr("skillID=6"),
                                             HasSubstr("targetBlockID=14"))));
  EXPECT_THAT(framed(), IsEmpty());
  EXPECT_EQ(darkBlocks(), 0);
  EXPECT_FALSE(hand().isCancelBarShown());
  EXPECT_FALSE(shown("INGAME_POPUP_BLOCK_INFO"));
  // Still 3, since the card has been sent but not answered.
  EXPECT_EQ(player(1).SkillCount(), 3);

  send("USE_SKILLCARD playerID=1 skillIndex=1 skillId=6 targetBlockID=14 enchantAbilityId=1");
  pass(0.5);
  // Outside auto play the enchantment is told beside the player's own panel, not on a flying card.
  EXPECT_TRUE(shown("INGAME_ALERT_ITEM_STATUS_SKILL_ABILITYBUFF_HUD"));
  picture("enchanted");
  settle();
  EXPECT_THAT(seen(), ElementsAre(4, 1));
  EXPECT_EQ(player(1).SkillCount(), 2);
  EXPECT_FALSE(hand().VisibleSkillCard() || hand().CurUseSkillCard);
}

TEST_F(CardInPlay, ATapOnThePromptPicksNoBlockBelowIt) {
  use(1);
  engine::Object& prompt = *shown("select_target_alert");
  // Lays the prompt right over a block that may be picked, so one tap meets both.
  util::TransToUIWorldPoint(prompt, *stage().GetRegion(14)->findDeep("touch"));
  tapBlock(14);
  EXPECT_THAT(decisions(), IsEmpty());
  // The same tap counts once the prompt is hidden, which shows that it was the prompt that held it
  // off.
  prompt.setActive(false);
  tapBlock(14);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("targetBlockID=14")));
}

// Somebody who taps the button several times in a hurry must not pick the block that lies below
// it.
TEST_F(CardInPlay, FurtherTapsOnItsButtonPickNoBlockBelowIt) {
  hand().cards().at(1)->VisibleSkillCard();
  pass(0.8);
  util::TransToUIWorldPoint(*shown("btn_use"), *stage().GetRegion(2)->findDeep("touch"));
  // The first tap presses the button. The other four follow at steps of 0.2 seconds, while aiming
  // opens, and none of them may count as a choice.
  for (int taps = 0; taps < 5; ++taps) {
    tapBlock(2);
    pass(0.2);
  }
  EXPECT_THAT(framed(), ElementsAre(2, 14));
  EXPECT_THAT(decisions(), IsEmpty());
  // After a short rest a tap on the very same spot picks the block.
  pass(0.2);
  tapBlock(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("targetBlockID=2")));
}

// Goes through cards of different kinds and compares the prompt and the text of the effect with
// what each script asks for.
TEST_F(ScriptedCards, EachSaysWhatIsChosenAndWhatThatDoes) {
  begin(
      "room seats=2\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=9\nseat 2 "
      "nickName=Bo _currentBlockId=4\n"
      "block 1 owner=1 grade=1\nblock 3 owner=1 grade=1\nblock 7 owner=2 grade=3");
  const struct {
    int32_t card;
    const char *prompt, *effect;
  } cases[] = {{9, "Tap a colour", "toll +20%"},
               {5, "Tap a city", "Raise one of your cities by 1 grade"},
               {13, "Tap a resort", "toll +50%"},
               {8, "Tap a block", "next 3 blocks"},
               {4, "Tap Bo", "2 blocks back"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.card);
    // Replaces the whole hand by one card. The "anew" that follows makes the screen show the new
    // hand.
    handOf(main(), 1).cards = {bringIntoPlay(main(), {.skillId = one.card})};
    play("anew\n" + ownTurn());
    hand().cards().at(0)->VisibleSkillCard();
    pass(0.5);
    tap("btn_use");
    pass(1.5);
    EXPECT_EQ(textOf("select_target_alert", "Label"), one.prompt);
    EXPECT_THAT(textOf("select_target_alert", "effect/txt_effect"), HasSubstr(one.effect));
    picture(text::format("card_{0}", one.card));
    // Each round ends by cancelling, so that the next card begins without a choice left open.
    tap("btn_SkillCancel");
    pass(1);
    EXPECT_FALSE(shown("select_target_alert"));
  }
}

// The refused skill is not of the hand, so refuse() leaves the phase alone. Were it put back to
// BEFORE_SKILL_PHASE, the turn would allow a second card.
TEST_F(CardInPlay, EndsTheTurnsCardsAlsoWhenTheCharactersSkillIsRefusedAfterIt) {
  play("USE_SKILLCARD playerID=1 skillIndex=2 skillId=1\nPAUSE_TURN playerID=1 bIs=false");
  ASSERT_EQ(main().CurTurnPhase.get(), Phase::BEFORE_DICE_PHASE);
  play("USE_SKILLCARD playerID=1 skillIndex=-1 skillId=4 isCharSkill=true result=2");
  EXPECT_EQ(main().CurTurnPhase.get(), Phase::BEFORE_DICE_PHASE);
}

TEST_F(CardInPlay, IsPutBackOnceTheMatchIsOver) {
  // The choice is still open as the end of the match arrives, so block frames, darkness, prompt
  // and buttons have to go without a tap.
  use(1);
  // What was still to be shown before the end changes nothing.
  send(
      "PAUSE_TURN playerID=1 bIs=false\nGAME_END roomInitPlaySuccess=true "
      "playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[1]._playerId=2");
  pass(1);
  picture("aiming_at_the_end");
  EXPECT_THAT(framed(), IsEmpty());
  EXPECT_EQ(darkBlocks(), 0);
  for (const char* part :
       {"btn_SkillCancel", "select_target_alert", "INGAME_ALERT_MOVABLE_DICE_NUM", "btn_roll"})
    EXPECT_FALSE(shown(part)) << part;
}

// A block is left out if the script would change nothing on it. As soon as the script does
// something else as well, the block counts again.
TEST_F(CardInPlay, IsAimedAtCitiesThatCantChangeWhenItDoesMoreThanChangeThem) {
  // Brings the city of seat 2 down to grade 1, below which the storm can't take it.
  play("CHANGE_BLOCK_GRADE playerID=2 blockID=2 grade=1 causeType=-1\nwait 1");
  use(1);
  EXPECT_THAT(framed(), ElementsAre(14)) << "the other one can't become lower";
  tap("btn_SkillCancel");
  pass(1);
  // Adds a second effect to the card's row, after which block 2 is a target again.
  edit(*HeldCard{6}.row()->scriptListWhenUseSkill).push_back(parseScripts("changeOwner(1)").front());
  use(1);
  EXPECT_THAT(framed(), ElementsAre(2, 14));
}

TEST_F(CardInPlay, IsAimedAtAPlayer) {
  // Set before the card is used: who is out at that time never becomes a candidate.
  player(4).Bankruptcy = true;
  use(0);
  EXPECT_TRUE(isCandidate(2) && isCandidate(3) && !isCandidate(1) && !isCandidate(4));
  picture("aims_at_a_player");
  // A tap on a panel that is no candidate is ignored. The one decision that follows names seat 3.
  tapPanel(4);
  tapPanel(3);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("targetPlayerID=3")));
  EXPECT_FALSE(isCandidate(2) || shown("select_target_alert"));
}

// The candidates are kept up to date while the choice is open, and the choice closes when nobody
// is left.
TEST_F(CardInPlay, IsNoLongerAimedAtWhoIsOutMeanwhile) {
  use(0);
  ASSERT_TRUE(isCandidate(2) && isCandidate(3) && isCandidate(4));
  play("BANKRUPT playerID=3\nwait 4");
  picture("aims_at_who_is_left");
  EXPECT_TRUE(isCandidate(2) && !isCandidate(3) && isCandidate(4));
  // With the last two gone there is nothing to choose, so the prompt goes as well.
  play("BANKRUPT playerID=2\nBANKRUPT playerID=4\nwait 4");
  EXPECT_FALSE(isCandidate(2) || isCandidate(4) || shown("select_target_alert"));
}

TEST_F(CardInPlay, IsAimedAtAPlayersFigureAsWellAsAtTheirPanel) {
  play("MOVE_TO_BLOCK playerID=3 causeType=-1 blockID=9\nwait 3");
  use(0);
  pass(0.5);
  picture("aims_at_a_figure");
  const auto tapFigure = [this](int64_t id) {
    // A tap on a figure takes both phases, each in a frame of its own.
    for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) touchFigure(id, phase);
  };
  // The own figure stands on the board too but is no candidate, so the choice stays open.
  tapFigure(1);
  EXPECT_TRUE(isCandidate(3)) << "nobody aims at oneself";
  tapFigure(3);
  settle();
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("targetPlayerID=3")));
}

TEST_F(CardInPlay, AFingerThatIsDownAsAChoiceOpensChoosesNobody) {
  // The finger goes down before the choice exists. Its release comes afterwards and must not pass
  // for a tap.
  touchFigure(3, engine::TouchPhase::began);
  pick("select(enemy,char,pick)");
  pass(1);
  ASSERT_TRUE(isCandidate(3));
  touchFigure(3, engine::TouchPhase::ended);
  pass(0.5);
  EXPECT_EQ(answers, 0);
  // A tap that begins and ends while the choice is open does count.
  touchFigure(3, engine::TouchPhase::began);
  touchFigure(3, engine::TouchPhase::ended);
  pass(0.5);
  // A choice of a player has no block, hence -1.
  EXPECT_EQ(aim, (Aim{-1, 3}));
  EXPECT_FALSE(shown("INGAME_POPUP_BLOCK_INFO"));
}

// On a wide screen the heads of the pieces in front are right below the button.
TEST_F(CardInPlay, ShowsTheNamesOfWhoMayBeChosenBesideTheButton) {
  // The width of the screen decides what lies below the button, so the test sets it itself.
  engine::Screen::resize(1600, 720);
  for (const int block : {1, 2, 22, 23}) {
    // Moves seat 2 to one of the places in question, and gives seat 1 its turn again for each
    // round.
    play(text::format("MOVE_TO_BLOCK playerID=2 causeType=-1 blockID={0}\nwait 2\n", block) + ownTurn());
    use(0);
    pass(0.5);
    const widget::Bounds button = widget::worldBounds(*shown("btn_SkillCancel"));
    const auto name = stage().GetCharAlert(2)->CurAlert(1);
    ASSERT_TRUE(name && name->active()) << block;
    const widget::Bounds text = widget::worldBounds(*name->find("txt_name"));
    // Two rectangles overlap only if they do so in both directions, so one gap, beside or above,
    // is enough.
    EXPECT_FALSE(text.min.x < button.max.x && text.max.x > button.min.x && text.min.y < button.max.y &&
                 text.max.y > button.min.y)
        << block;
    tap("btn_SkillCancel");
    pass(1);
  }
}

// Three ways back into the hand: cancelled right after the button, cancelled while aiming, and
// refused by the server.
TEST_F(CardInPlay, ComesBackWhenItIsCancelledOrRefused) {
  // No wait here: the cancel arrives before aiming has opened.
  pressUse(2);
  hand().OnClick_Cancel();
  pass(2);
  for (const size_t place : {0, 1}) {
    use(place);
    tap("btn_SkillCancel");
    pass(0.5);
    EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
    EXPECT_THAT(framed(), IsEmpty());
    EXPECT_FALSE(isCandidate(2));
  }
  EXPECT_THAT(decisions(), IsEmpty());

  use(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("skillIndex=2")));
  // Sending the card has already moved the phase on, which is why a refusal has to put it back.
  EXPECT_EQ(main().CurTurnPhase.get(), Phase::SKILL_PHASE);
  // The refusal leaves no entry in the history, gives the card back and tells the reason.
  play("USE_SKILLCARD playerID=1 result=2 skillIndex=2 skillId=1\nwait 0.5");
  EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
  EXPECT_THAT(main().notes<UsedHistory>().entries, IsEmpty());
  EXPECT_TRUE(reads(strings().GetString("card_refused_why")));
  // The card can be sent once more, so neither the phase nor the note of the card in use has
  // stayed behind.
  use(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("skillIndex=2")));
}

TEST_F(CardInPlay, IsAimedNoLongerWhenTheMatchEnds) {
  use(1);
  ASSERT_THAT(framed(), ElementsAre(2, 14));
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(1);
  EXPECT_THAT(framed(), IsEmpty());
  EXPECT_EQ(darkBlocks(), 0);
  EXPECT_FALSE(hand().isCancelBarShown());
}

// Once the own card is answered, opening another one is mere reading and must not lock the button
// for the roll.
TEST_F(CardInPlay, AnotherOneIsReadAfterwardsWithoutHoldingTheRoll) {
  use(2);
  play("USE_SKILLCARD playerID=1 skillIndex=2 skillId=1 targetBlockID=-1");
  hand().cards().at(0)->VisibleSkillCard();
  play("PAUSE_TURN playerID=1 bIs=false\nwait 0.3");
  picture("reads_another");
  EXPECT_TRUE(hand().VisibleSkillCard() && !stage()._diceControl->IsRollBtnLock);
}

// An avoided card is counted by returnCards() and not by spend() too: the count goes from 3 to 2
// and not to 1. The same holds for a player whose hand isn't shown here.
TEST_F(CardInPlay, GoesBackToTheDeckAndIsCountedOnceWhenItIsAvoided) {
  use(2);
  play(
      "USE_SKILLCARD playerID=1 result=1 skillIndex=2 skillId=1 targetBlockID=-1\n"
      "GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=20\nwait 0.5");
  play("USE_SKILLCARD playerID=2 result=1 skillIndex=0 skillId=4 targetPlayerID=1\nwait 0.5");
  EXPECT_THAT(seen(), ElementsAre(4, 6));
  EXPECT_EQ(player(1).SkillCount(), 2);
  EXPECT_EQ(player(2).SkillCount(), 2);
}

// Another player's card flies over the board while an own card is open for reading; the open one
// must stay.
TEST_F(CardInPlay, OfAnotherPlayerDisturbsNobodyWhoReadsACard) {
  play("GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=20\nwait 0.5");
  hand().cards().at(0)->VisibleSkillCard();
  play("USE_SKILLCARD playerID=2 skillIndex=0 skillId=4 targetPlayerID=1\nwait 0.5");
  EXPECT_TRUE(hand().VisibleSkillCard());
}

TEST_F(CardInPlay, IsPutBackWhenTheTimeRunsOutWhileAiming) {
  use(1);
  // Nothing is tapped, so the time of the turn runs out. The dice are thrown, and the card that
  // was aimed is not sent.
  ASSERT_TRUE(passUntil([&] { return main().CurTurnPhase.get() == Phase::DICE_PHASE; }));
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("THROW_DICE")));
  pass(0.5);
  EXPECT_THAT(framed(), IsEmpty());
  EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
  EXPECT_FALSE(hand().isCancelBarShown());
}

// Takes each event that ends the aiming from outside and tries it with a card for a player and
// with one for a block, because the two kinds of choice are cleaned up on different things.
TEST_F(CardInPlay, IsNoLongerAimedOnceSomebodyElseDecides) {
  const struct {
    const char* by;
    std::function<void()> happens;
  } ends[] = {
      {"another card, played by the server",
       [&] {
         play("USE_SKILLCARD playerID=1 skillIndex=2 skillId=1 targetBlockID=-1\nwait 0.5");
         EXPECT_THAT(seen(), ElementsAre(4, 6));
         // Deals the used card again, so that the next round begins with three cards.
         play("TAKE_SKILLCARD playerID=1 skillID=1");
       }},
      {"auto play", [&] { play("AUTO_PLAY playerID=1 on=true\nAUTO_PLAY playerID=1 on=false"); }},
      {"the back key", [&] { engine::Input::get().press(engine::Key::escape); }},
      {"a throw", [&] { play("THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1"); }},
      {"a lost connection", [&] { play("snapshot\nAUTO_PLAY playerID=1 on=false"); }},
  };
  for (const auto& end : ends)
    for (const size_t place : {0, 1}) {
      SCOPED_TRACE(testing::Message() << end.by << ", card " << place);
      play(ownTurn());
      use(place);
      // Makes sure that the choice is really open, or the checks after the event would prove
      // nothing.
      ASSERT_TRUE(hand().busy && (place == 0 ? isCandidate(2) : framed().size() == 2));
      end.happens();
      pass(0.5);
      EXPECT_FALSE(hand().busy || isCandidate(2) || hand().isCancelBarShown() ||
                   shown("select_target_alert"));
      EXPECT_THAT(framed(), IsEmpty());
      // Ending the aim must not send the card by the way.
      EXPECT_THAT(decisions(), testing::Not(testing::Contains(HasSubstr("USE_SKILLCARD"))));
    }
}

TEST_F(CardInPlay, IsPutBackWhenTheServerGoesOnWithoutIt) {
  use(0);
  // The turn passes on while a choice is open and nothing has been sent.
  play("GIVE_TURN toId=2 diceNum=2 remainedCycle=20\nwait 0.5");
  EXPECT_FALSE(isCandidate(2) || hand().busy);
  EXPECT_EQ(darkBlocks(), 0);
  EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
  EXPECT_THAT(decisions(), IsEmpty());

  // A card that is sent too late is never answered. It can be used again on the next turn.
  play(ownTurn(19));
  use(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("skillIndex=2")));
  // The card was sent, but the turn passes on without an answer. The card then shows in the hand
  // again, and the roll is free on the next turn.
  play("GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=19\nwait 0.5\n" + ownTurn(19));
  EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
  EXPECT_FALSE(stage()._diceControl->IsRollBtnLock.get());
  // Works only if the unanswered card at place 2 is forgotten as the card in use. Otherwise
  // takeFromHand() would find another card at place 0 and turn the answer down.
  play("USE_SKILLCARD playerID=1 skillIndex=0 skillId=4 targetPlayerID=2\nwait 0.5");
  EXPECT_THAT(seen(), ElementsAre(6, 1)) << "the server has played another one";
}

// The answer arrives while auto play is on, which is switched off again afterwards. The button for
// the dice must not stay locked by a card that was sent before.
TEST_F(CardInPlay, LeavesTheDiceFreeThoughTheServerPlaysBeforeItsAnswer) {
  use(2);
  play(
      "AUTO_PLAY playerID=1 on=true\nUSE_SKILLCARD playerID=1 skillIndex=2 skillId=1 targetBlockID=-1\n"
      "PAUSE_TURN playerID=1 bIs=false\nAUTO_PLAY playerID=1 on=false");
  pass(2);
  EXPECT_TRUE(stage()._diceControl->IsActive());
  EXPECT_FALSE(stage()._diceControl->IsRollBtnLock.get());
}

// Place 2 holds card 1 while the answer says 4. Going by the id would take the first card instead
// and leave 6 and 1.
TEST_F(CardInPlay, GoesByItsPlaceWhateverIdTheAnswerGivesIt) {
  use(2);
  play("USE_SKILLCARD playerID=1 skillIndex=2 skillId=4 targetBlockID=-1\nwait 0.5");
  EXPECT_THAT(seen(), ElementsAre(4, 6));
}

// The first answer names place 0 although the card at place 2 is in use. The second names place 7
// in a hand of three. Both are logged, and neither changes hand or count.
TEST_F(CardInPlay, AnAnswerThatFitsNoCardOfTheHandLeavesItAlone) {
  use(2);
  play(
      "USE_SKILLCARD playerID=1 skillIndex=0 skillId=6\nUSE_SKILLCARD playerID=1 skillIndex=7 skillId=4\n"
      "THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1\nwait 0.5");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("skillid 6"), HasSubstr("skillid 4")));
  EXPECT_THAT(seen(), ElementsAre(4, 6, 1));
  EXPECT_EQ(player(1).SkillCount(), 3);
}

TEST_F(CardInPlay, AScriptGivesAPlayerAndABlockAroundThemOrABlockAlone) {
  int rows = 0;
  PickOptions options;
  // Four of the five rows below hold a `pick`. The row b(1) doesn't, so the count must end at 4.
  options.OnPickEnter = [&] { ++rows; };
  pick("a(back,2,pick,enemy),b(1),c(forward,10,pick),d(side,1,pick,block,select_char),e(any,char,pick)",
       options);
  tapPanel(3);
  // Seat 3 stands on block 10, so one block to each side gives 9 and 11.
  EXPECT_THAT(framed(), ElementsAre(9, 11));
  picture("in_range");
  tapBlock(9);
  // One script fills both parts of the aim: the player from the panel, the block from the frames.
  EXPECT_EQ(aim, (Aim{9, 3}));
  EXPECT_EQ(rows, 4);

  pick("select(enemy,group,pick)");
  EXPECT_EQ(framed().size(), 8u);
  picture("colours");
  tapBlock(16);
  // A choice of blocks alone leaves the player at -1.
  EXPECT_EQ(aim, (Aim{16, -1}));
}

TEST_F(CardInPlay, AMapsScriptHasItsOwnCancelBarAndMayBeTimed) {
  using EType = SkillCardHud::EType;
  pick("select(forward,2,pick,block)", PickOptions::ofMapAbility(EType::Phantom));
  EXPECT_FALSE(hand().isCancelBarShown());
  // Starts while the choice before it is still open, which ends that one: hence one answer before
  // anything has been tapped.
  pick("select(forward,3,pick,block)", PickOptions::ofMapAbility(EType::Camp));
  EXPECT_EQ(answers, 1);
  EXPECT_THAT(framed(), ElementsAre(1, 2, 3));
  tap("btn_SkillCancel");
  frame();
  EXPECT_EQ(answers, 2);
  // A cancelled choice answers without an aim.
  EXPECT_FALSE(aim);
  pick("select(forward,3,pick,block)", PickOptions::ofMapAbility(EType::Camp));
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_EQ(answers, 3) << "by the back key";

  main()._isPausedTurn = true;
  pick("select(any,resort,pick)", {.withoutCancelBar = {Targets::Kind::blocksByOwner}, .isTimed = true});
  EXPECT_THAT(framed(), ElementsAre(3, 9, 15));
  picture("timed");
  // Nobody taps here, so the choice ends by its time. It answers Aim(), which differs from the
  // missing aim of a cancel.
  ASSERT_TRUE(passUntil([&] { return answers == 4; }));
  EXPECT_EQ(aim, Aim());
  EXPECT_THAT(framed(), IsEmpty());
}

// A range that is no number makes the script unreadable. The question is answered at once, so the
// hand does not stay busy waiting for a choice that can't open.
TEST_F(CardInPlay, AScriptThatCannotBeReadGivesNoAim) {
  pick("select(forward,far,pick)");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("\"far\"")));
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(aim || hand().busy);
}

TEST_F(CardInPlay, AnotherPlayersCardAndSkillAreSeen) {
  // One message asks for several things at once: the popup for the infinity state, the mark on
  // seat 3 and the text of the enchantment.
  send("USE_SKILLCARD playerID=2 skillId=4 targetPlayerID=3 enchantAbilityId=1 isActiveInfinityState=1");
  pass(1.2);
  EXPECT_TRUE(shown("INGAME_POPUP_SKILLCARD_Infinity"));
  EXPECT_TRUE(stage().GetHUD(3)->findDeep("eff_Target_hud")->active());
  EXPECT_THAT(textOf("INGAME_ALERT_ITEM_STATUS_SKILL_ABILITYBUFF", "text_02"), HasSubstr("5%"));
  picture("of_another");
  settle();
  pass(2);
  EXPECT_EQ(player(2).SkillCount(), 2);

  // With and without the transformation, as the panel plays another animation for each. It must be
  // gone after both.
  for (const std::string transforms : {"false", "true"}) {
    send(
        "USE_SKILLCARD playerID=2 skillIndex=-1 skillId=7 targetBlockID=-1 isCharSkill=true isUseTransform=" +
        transforms);
    pass(1);
    EXPECT_TRUE(shown("skill_card"));
    picture("character_skill");
    settle();
    EXPECT_FALSE(shown("INGAME_ALERT_CHARACTER_SKILL"));
  }
  EXPECT_TRUE(player(2).PlayInfo()._usedCharSkill);
  // A character's skill sets its own flag and takes nothing from the count, which has been 2 since
  // the card above.
  EXPECT_EQ(player(2).SkillCount(), 2);
}

TEST_F(CardInPlay, OneThatIsDrawnIsSeenThoughTheLastWasStillShown) {
  // The drawn card comes while the used one is still shown, and both use the same object on the
  // table.
  send(
      "USE_SKILLCARD playerID=2 skillId=1 targetBlockID=-1 enchantAbilityId=1 isUseTransform=true\n"
      "TAKE_SKILLCARD playerID=1 skillID=24");
  const UIMessageSkillCard& card = *main().object().get<CardTable>()->_drawedSkillCard;
  ASSERT_TRUE(passUntil([&] { return card.SkillID() == 24; }, 3));
  pass(0.3);
  // The end of the first card's flight must take down its enchantment but not the card that has
  // taken its place.
  EXPECT_TRUE(card.object().active());
  EXPECT_FALSE(shown("INGAME_ALERT_ITEM_STATUS_SKILL_ABILITYBUFF"));
  picture("next_card");
  settle();
}

// The imprint belongs to the moment before the card counts as used, so the history is still empty
// while the imprint is seen.
TEST_F(CardInPlay, AnImprintIsToldBeforeItsCard) {
  send("USE_SKILLCARD playerID=2 skillId=1 targetBlockID=-1 imprintId=1 imprintLevel=1");
  pass(0.4);
  const engine::Object& card = main().object().get<CardTable>()->_drawedSkillCard->object();
  EXPECT_TRUE(shown("IMPRINT_ALERT_HUD") && !card.active());
  EXPECT_THAT(main().notes<UsedHistory>().entries, IsEmpty());
  EXPECT_TRUE(passUntil([&] { return card.active(); }, 8));
  settle();
  EXPECT_EQ(main().notes<UsedHistory>().entries.size(), 1u);
}

TEST_F(CardInPlay, SomeKindsHaveEffectsOfTheirOwn) {
  // Each row holds the type of the skill, an effect that it must play, and the place where to look
  // for it. Type 88 stands twice because it plays one effect on a single block and then another on
  // the cities of the user.
  const struct {
    int32_t type;
    const char* effect;
    engine::Ref<buffEffect_control> on;
  } kinds[] = {{34, "eff_skill_Leaveittofate_2", stage().GetBlockEffect(2)},
               {60, "eff_skill_Leaveittofate_2", stage().GetBlockEffect(7)},
               {88, "eff_skill_TreasureShipFound_1", stage().GetBlockEffect(12)},
               {88, "eff_skill_TreasureShipFound_2", stage().GetBlockEffect(2)},
               {95, "eff_skill_OpenFire", stage().GetBlockEffect(23)},
               {122, "eff_skill_CrazyTornado", stage()._particleEffectRoot->get<buffEffect_control>()},
               {124, "eff_skill_MysteryCommission", stage().GetCharEffect(2)},
               {128, "eff_skill_WeirdSpuit_1", stage().GetBlockEffect(14)},
               {153, "eff_skill_Homerun_1", stage().GetBlockEffect(14)},
               {250, "eff_Skill_TheFirstMovement", stage().GetCharEffect(2)},
               {252, "eff_Skill_TheSecondMovement_1", stage().GetCharEffect(2)},
               {901, "eff_skill_target_block", stage().GetBlockEffect(14)}};
  main()._isPausedTurn = true;
  P_GC_USE_SKILLCARD p;
  // The user is seat 2, whose city is block 2. Type 60 is looked for on block 7, which belongs to
  // seat 1, because that kind also reaches the blocks of others. Type 901 has no effect of its
  // own, which leaves the mark on the target block 14.
  p.playerID = 2;
  p.targetBlockID = 14;
  for (const auto& kind : kinds) {
    // Calls the routine directly, without a message or a card in a hand.
    const engine::Pending shown = stage().start(playCardEffects(stage(), p, kind.type));
    EXPECT_TRUE(passUntil([&] { return kind.on->IsShown(0, kind.effect); }, 8)) << kind.effect;
    // The routine must also come to its end, or it would hold the match up.
    EXPECT_TRUE(passUntil([&] { return shown.done(); }, 8)) << kind.effect;
  }
}

TEST_F(CardInPlay, ATreasureShipTakesTheChargedTaxes) {
  // Turns a card that needs no target into the kind that empties the pot, so that no other card is
  // needed in the table.
  edit(*HeldCard{.skillId = 1}.row()).type = SKILL_TYPE::ST_TREASURE_SHIP_FOUND;
  main().state<MatchPots>().ChargedTax = 500;
  send("USE_SKILLCARD playerID=2 skillId=1 targetBlockID=-1");
  settle();
  EXPECT_EQ(main().state<MatchPots>().ChargedTax, 0);
}

TEST_F(CardInPlay, AnImprintMayPutACardIntoTheDeckFirst) {
  auto& tables = DataManager::get();
  auto& imprint = edit(*tables.ImprintMaterialInfos.begin());
  imprint.rare = 3;
  imprint.abilityType = Define::ABILITY_TYPE::ABILITY_IMPRINT_CHANGE_SKILLCARD_LIST;
  // Names the card that the imprint draws. 24 is in nobody's hand here, so finding it on the
  // screen proves the draw.
  edit(tables._globalDataList[GLOBAL_DATA::SKILL_IMPRINT_DRAW_CARD_ID]).value = 24;
  const auto isDrawn = [&] {
    const auto cards = stage()._uiRoot->allInChildren<UIMessageSkillCard>(false);
    return std::ranges::any_of(cards, [](const auto& card) { return card->SkillID() == 24; });
  };
  send("USE_SKILLCARD playerID=2 skillId=1 targetBlockID=-1 imprintId=1 imprintLevel=1");
  EXPECT_TRUE(passUntil(isDrawn, 8));
  // The card is seen on its way to the deck before the used one is recorded.
  EXPECT_THAT(main().notes<UsedHistory>().entries, IsEmpty());
  settle();
}

// For skills that come with the equipment. There is no constructor that begins a match, because
// some tests edit the tables before they sit down. Block 2 is a city of the other seat, block 7
// one of the own.
struct OwnSkill : ScriptedCards {
  void sitDown(const std::string& equipment) {
    begin("room seats=2\nseat 1 _skillCount=1 " + equipment +
          "\nblock 7 owner=1 grade=1\nblock 2 owner=2 grade=2");
  }
  void myTurn() {
    play(ownTurn());
    requests();
  }
  // Opens the skill by its own button on the screen and then presses the same button for use as a
  // card does.
  void use(std::string_view button) {
    tap(button, "ani_main/on/btn_character_skill");
    pass(0.5);
    tap("btn_use");
    pass(1.5);
  }
  void useCard() {
    hand().cards().at(0)->VisibleSkillCard();
    pass(0.5);
    tap("btn_use");
    pass(1.5);
  }
  // A lock that outlives a skill would keep the player from rolling, so the tests ask for it after
  // each way out.
  bool isRollLocked() const { return stage()._diceControl->IsRollBtnLock; }
};

// Takes the character's skill through all its ends in one turn: cancelled, refused, waiting for an
// answer, and used.
TEST_F(OwnSkill, OfTheCharacterIsAimedCancelledRefusedAndUsed) {
  // Done before the match begins, so that the match is set up with a skill that aims at a city.
  edit(*tables().GetCharacterSkillInfo(4)).skillID = 6;
  sitDown("character.iteminfo_char_ID=4 character.grade=6 skillList.skillList[0].iteminfo_skill_ID=1");
  myTurn();
  const char* const button = "INGAME_BTN_CHARACTER_SKILL";
  use(button);
  EXPECT_THAT(framed(), ElementsAre(2));
  picture("aims");
  tap("btn_SkillCancel");
  pass(0.6);
  picture("cancelled");
  EXPECT_FALSE(isRollLocked() || shown("btn_use"));

  const auto asked =
      ElementsAre(AllOf(HasSubstr("skillID=6"), HasSubstr("targetBlockID=2"), HasSubstr("isCharSkill=")));
  const std::string answer =
      "USE_SKILLCARD playerID=1 skillIndex=-1 skillId=6 targetBlockID=2 isCharSkill=true";
  use(button);
  tapBlock(2);
  EXPECT_THAT(decisions(), asked);
  play(answer + " result=2\nwait 0.6");
  // After the refusal the skill can be aimed and sent again in the same turn.
  use(button);
  tapBlock(2);
  EXPECT_THAT(decisions(), asked);
  // While the answer is awaited, the button opens nothing and the roll stays locked.
  tap(button, "ani_main/on/btn_character_skill");
  pass(0.5);
  EXPECT_TRUE(isRollLocked() && !shown("btn_use")) << "it has not been answered yet";
  send(answer);
  pass(0.7);
  EXPECT_TRUE(shown("INGAME_ALERT_CHARACTER_SKILL"));
  picture("panel");
  settle();
  play("PAUSE_TURN playerID=1 bIs=false\nwait 1");
  picture("used");
  EXPECT_FALSE(isRollLocked() || hand().VisibleSkillCard() || hand().CurUseSkillCard);
  // The one card in the hand is untouched and can still be used in this turn.
  EXPECT_EQ(player(1).SkillCount(), 1);
  useCard();  // the character's skill does not count as the turn's card
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("skillID=1")));
}

TEST_F(OwnSkill, ThatIsLentIsUsedOnce) {
  sitDown("skillList.skillList[0].iteminfo_skill_ID=4");
  // The lent skill is put beside the hand directly. The "anew" lets its button appear, and the
  // restriction is lifted by hand because the messages of ownTurn() speak of the cards.
  handOf(main(), 1).supportSkill = bringIntoPlay(main(), {.skillId = 1, .kind = HeldCard::Kind::support});
  play("anew");
  handOf(main(), 1).supportSkill->useRestriction = SKILL_USE_RESTRICTIONS_TYPE::SUT_ENABLE_USE;
  myTurn();
  const char* const button = "INGAME_BTN_TREASURE_ASSISTANCE";
  use(button);
  EXPECT_THAT(decisions(), ElementsAre(AllOf(HasSubstr("skillID=1"), HasSubstr("isSupportSkill="))));
  play(
      "USE_SKILLCARD playerID=1 skillIndex=-1 skillId=1 targetBlockID=-1 isSupportSkill=true\nPAUSE_TURN "
      "playerID=1 bIs=false\nwait 1");
  picture("lent_skill_used");
  EXPECT_FALSE(isRollLocked());
  // The card in the hand is still there: using the lent skill takes none.
  EXPECT_EQ(hand().GetSkillCount(), 1);
  // A second tap in the same match opens nothing, as the skill is spent.
  tap(button, "ani_main/on/btn_character_skill");
  pass(0.3);
  EXPECT_FALSE(hand().VisibleSkillCard());
}

TEST_F(OwnSkill, ThatHasExpiredAimsByItsWeakerScript) {
  const auto& weaker = *tables().GetItemSkillCardTimeLimit(9);
  // Narrows the weaker script to cities, so that the number of framed blocks tells which of the
  // two scripts was used.
  edit(weaker.scriptListWhenTimeLimit->front().args.at(1)) = "city";
  sitDown("skillList.skillList[0].iteminfo_skill_ID=9");
  myTurn();
  constexpr int64_t endless = -1;
  // The start of the room is compared with the limit. A limit of 100 still holds for a start at
  // 100 and is over at 101, where one block is framed instead of 4. A limit of -1 never ends.
  for (const auto& [limit, start, cities] :
       {std::tuple(int64_t{100}, 100, 4u), {100, 101, 1u}, {endless, 101, 4u}}) {
    player(1).EquipInfo().skillList.skillList[0].limittime = limit;
    testRoom().roomStartTime = start;
    useCard();
    EXPECT_EQ(framed().size(), cities);
    tap("btn_SkillCancel");
    pass(0.5);
  }
}

TEST_F(OwnSkill, ThatCostsTheDiceControlAsksFirst) {
  sitDown("skillList.skillList[0].iteminfo_skill_ID=8");
  myTurn();
  // With one dice control left the card has something to cost, so a question comes before the
  // aiming and nothing is framed yet.
  player(1).MicroCtrlValue = 1;
  useCard();
  EXPECT_THAT(framed(), IsEmpty());
  picture("asks");
  tap("INGAME_POPUP_DICE_USE", "btn_ok");
  pass(1.5);
  // Agreeing pays with the control, and the aiming begins only then.
  EXPECT_EQ(player(1).MicroCtrlValue, 0);
  tapBlock(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("targetBlockID=2")));
}

TEST_F(CardInPlay, IsForgottenWithTheConnection) {
  use(2);
  // The snapshot drops the card in use. The server then plays place 0, which takeFromHand() would
  // turn down if card 1 were still noted as the one in use.
  play("snapshot\nUSE_SKILLCARD playerID=1 skillIndex=0 skillId=4 targetPlayerID=2\nwait 1");
  std::vector<int32_t> left;
  for (const auto& card : handOf(main(), 1).cards) left.push_back(card->skillId);
  EXPECT_THAT(left, ElementsAre(6, 1));
}

}  // namespace
