// The roll button in front of a game server.
#include "match/pieces/dice_control.h"

#include "match/aiming/card_use.h"
#include "match/core/held_cards.h"
#include "match/pieces/test_turn.h"
#include "match/popups/ingame_popup_manager.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using Rolling = OwnTurn;

// The pause names player 1 while the turn goes to player 2, and then the other way round. Both
// times the button follows toId of GIVE_TURN, not the playerID of PAUSE_TURN.
TEST_F(Rolling, IsForWhoHasTheTurnWhoeverThePauseNames) {
  begin("GIVE_TURN toId=2 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false");
  EXPECT_FALSE(shown("btn_roll"));
  play("GIVE_TURN playerID=2 toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=2 bIs=false");
  EXPECT_TRUE(shown("double", "btn_roll"));
}

// A limit of 0 means none rather than a time that is over at once: after 20 seconds nothing has
// been sent.
TEST_F(Rolling, HasAllTheTimeWhereTheMapSetsNoLimit) {
  beginWith(std::string("map playerTurnLimiTime=0\n") + myTurn);
  pass(20);
  EXPECT_THAT(requests(), IsEmpty());
}

// Six seconds go past the limit of 5 in two turns running. The first time a throw is sent for the
// player, the second time AUTO_PLAY is sent in its place.
TEST_F(Rolling, HappensByItselfWhenTheTimeIsOverAndIsLeftToTheServerTheSecondTime) {
  beginWith(std::string("map playerTurnLimiTime=5\n") + myTurn);
  pass(6);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("THROW_DICE")));
  play(std::string("THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1\n") + myTurn);
  // Takes away what was sent so far, so that the last check sees only what the second turn sends.
  requests();
  pass(6);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("AUTO_PLAY")));
}

// The move comes after the turn was given with diceNum=1, and must not bring the button for two
// dice back.
TEST_F(Rolling, KeepsToOneDieOnAFairysTurn) {
  begin(
      "map mapAbilityID=41\nGIVE_TURN toId=1 remainedCycle=20 diceNum=1 isFairyTurn=true\nPAUSE_TURN "
      "playerID=1 bIs=false");
  play("MOVE_FORWARD playerID=1 step=1 fakeStep=1 causeType=-1");
  EXPECT_TRUE(shown("single", "btn_roll"));
}

TEST_F(Rolling, ShowsItsNumberBehindAPopup) {
  begin(myTurn);
  const auto exit = ingame_popup_manager::of(main()).Show(INGAME_POPUP_TYPE::EXIT);
  EXPECT_LT(stage()._uiRoot->find("INGAME_DICE_NUM")->get<widget::Panel>()->depth(),
            exit->object().get<widget::Panel>()->depth());
}

// The turn passes on before the 5 seconds are over, so the time that ran for player 1 must end
// with it.
TEST_F(Rolling, IsNotForcedInSomebodyElsesTurn) {
  beginWith(std::string("map playerTurnLimiTime=5\n") + myTurn);
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=2 bIs=false");
  pass(7);
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Rolling, IsForcedAfterACardOnlyOnceTheServerGivesTheTurnBack) {
  beginWith(std::string("map playerTurnLimiTime=5\n") + myTurn);
  main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
  pass(7);
  EXPECT_THAT(requests(), IsEmpty()) << "the card may have moved the piece";
  play("PAUSE_TURN playerID=1 bIs=false");
  // One second is enough here, because the limit of 5 already ran out during the card's phase and
  // does not start anew.
  pass(1);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("THROW_DICE")));
}

TEST_F(Rolling, IsForcedAlsoWhenTheServerDoesNotAnswerACard) {
  beginWith(std::string("map playerTurnLimiTime=5\n") + myTurn);
  // A noted card that is still in use is what differs from the test above: with it the throw is
  // sent during the card's phase, without waiting for the turn to be given back.
  main().notes<CardInUse>().card = std::make_shared<HeldCard>();
  main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
  pass(6);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("THROW_DICE")));
}

TEST_F(Rolling, IsOfferedAgainAfterAPauseInWhichTheServerHasNotTakenIt) {
  beginWith(myTurn);
  const auto resume = [this] { play("PAUSE_TURN playerID=1 bIs=true\nPAUSE_TURN playerID=1 bIs=false"); };
  tap("btn_roll");
  EXPECT_FALSE(shown("btn_roll"));
  resume();
  EXPECT_TRUE(shown("btn_roll"));
  tap("btn_roll");
  play("THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1");
  // The server has answered with THROW_DICE now, so the button stays away, and a second pause must
  // not bring it back either.
  for (int twice = 0; twice < 2; ++twice) resume();
  EXPECT_FALSE(shown("btn_roll"));
}

// AUTO_PLAY with on=false starts the count of missed turns afresh, so the second time-out sends a
// throw again and not AUTO_PLAY.
TEST_F(Rolling, IsForcedOnceMoreAfterTheServerHasGivenThePlayBack) {
  beginWith(std::string("map playerTurnLimiTime=5\n") + myTurn);
  pass(6);
  play(std::string("THROW_DICE playerID=1 dice1=1 dice2=2 throwDiceId=1\nAUTO_PLAY playerID=1 on=false\n") +
       myTurn);
  requests();
  pass(6);
  EXPECT_THAT(requests(), ElementsAre(HasSubstr("THROW_DICE")));
}

}  // namespace
