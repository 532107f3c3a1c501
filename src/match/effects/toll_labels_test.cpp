/*
 * Plays short matches and reads back from the scene what stands over the blocks: tolls with their
 * owner's look, discounts, and the numbers that the dice can reach. One match is built by hand;
 * the others run on a fixture that feeds text commands to the match and then looks up active
 * objects by name. The checks thus go through the whole chain from a block or player that changes,
 * over the frames that follow, to the label's text, look and place. Time has to pass between a
 * change and its check, as labels are drawn and put away in later frames.
 */
#include "match/effects/toll_labels.h"

#include <gmock/gmock.h>

#include "core/resource_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/input.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/camera_control.h"
#include "match/hud/buff_line.h"
#include "match/local/local_match.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"
#include "rules/board/toll_multiplier.h"
#include "text/short_amount.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

namespace {

TEST(TollLabels, SayWhatEveryOwnedBlockCostsAndWhom) {
  storedLanguage.set("en");
  loadLanguage();
  engine::World world;
  beginLocalMatch();
  // Two seconds of frames, 40 times 0.05, run before the controller is looked up and used.
  for (int i = 0; i < 40; ++i) world.frame(0.05);
  ingame_main& main = *world.findComponent<ingame_main>();
  const auto& stage = *main.object().get<MatchStage>();
  const int64_t me = main.ViewerID(), other = main._players.front()->PlayerID();  // the second begins
  ASSERT_NE(me, other);
  main.ExpectBlock(1).SetOwnerAndGrade(me, 1, false, -1);
  main.ExpectBlock(2).SetOwnerAndGrade(other, 3, false, -1);
  BUFF_INFO raised;
  raised.buffType = BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL;
  // Not a whole number on purpose of the check below: 1.55 times 2'000'000 gives the expected
  // 3'100'000, and a factor cut to 1 would show.
  raised.value = 1.55;
  main.ExpectBlock(2).GetBuffControl().AddBuff(raised);

  TollLabels& labels = *main.object().get<TollLabels>();
  // Joins the alert's name, which tells safe from dangerous, with its amount. A toll that was
  // never made and one that is put away both give an empty string.
  const auto said = [&](int32_t block) {
    const auto alert = stage.GetBlockAlert(block)->CurAlert(1);
    if (!alert || !alert->active()) return std::string();
    return alert->name() + " " + util::GetComponent<widget::Label>(*alert, "text_money")->text();
  };
  labels.ToggleShowBlockTollUI();
  world.frame(0.05);
  EXPECT_EQ(said(1), "INGAME_ALERT_MOVABLE_TOLLS_SAFETY " + text::shortAmount(500'000));
  EXPECT_EQ(said(2), "INGAME_ALERT_MOVABLE_TOLLS_DANGER " + text::shortAmount(3'100'000));
  // Nobody was made owner of block 4, so it must stay without a label although all tolls are asked
  // for.
  EXPECT_EQ(said(4), "");
  labels.ToggleShowBlockTollUI();
  // Showing is checked after a single frame, but hiding gets half a second, since a label isn't
  // taken away at once by default.
  for (int i = 0; i < 10; ++i) world.frame(0.05);
  EXPECT_EQ(said(1) + said(2), "");
}

// Shares its name with the private struct of TollLabels but has nothing to do with it: this one is
// the fixture.
struct Reach : ScriptedMatch {
  // Gives player 1 a throw of two dice and resumes the turn; the second of waiting lets the
  // numbers come up before a test reads them.
  static constexpr std::string_view ownTurn =
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1";

  // Sets the buff on the player directly, without a command of the script. How a buff arrives by
  // command is covered by the test with ADD_BUFF_TO_CHAR.
  void giveBuff(int64_t id, int32_t type, double value) {
    BUFF_INFO buff;
    buff.buffType = type;
    buff.value = value;
    player(id).SetBuff(buff, -1);
  }

  // Moves the match on by 0.1 seconds first, so that the button has caught up with the last
  // change. It is therefore no mere query, and two calls in a row see different moments.
  bool canOpenTolls() {
    pass(0.1);
    return shown("btn_movable_tolls")->get<widget::Button>()->isEnabled();
  }

  // The numbers of the reach that are seen, by what they say.
  std::map<int, engine::Vec3> reach() const {
    // Sorted by steps, so rbegin() is the farthest number. Two signs with the same number would
    // leave one entry; an empty map means that no reach is seen.
    std::map<int, engine::Vec3> numbers;
    stage()._uiRoot->forEach([&](engine::Object& one) {
      if (one.name() == "INGAME_ALERT_MOVABLE_DICE_NUM" && one.active())
        numbers[std::stoi(one.findDeep("text_num")->get<widget::Label>()->text())] =
            one.find("main")->worldPosition();
    });
    return numbers;
  }
};

TEST_F(Reach, TheReachFollowsThePieceAndItsBuffAndEndsWithTheTurn) {
  begin("room seats=2");
  giveBuff(1, BUFF_TYPE::BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE, -3);
  play(ownTurn);
  const auto before = reach();
  ASSERT_EQ(before.size(), 8u);
  // Two dice give 2 to 12, and the buff of -3 lowers the highest to 9. Eight different numbers
  // from 2 to 9 leave no gap.
  EXPECT_EQ(before.rbegin()->first, 9);

  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1\nwait 0.5");
  // The piece has gone 2 steps, so what is 2 ahead now was 4 ahead before: the new 2 must stand
  // where the old 4 stood.
  EXPECT_LT((reach().at(2) - before.at(4)).length(), 0.01f);
  EXPECT_TRUE(block(3).IsDark);

  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18 diceNum=2 diceId=3");
  EXPECT_TRUE(reach().empty());
  // The dark over blocks out of reach has to go together with the numbers, or the board would stay
  // dim in the opponent's turn.
  EXPECT_FALSE(block(3).IsDark);
}

TEST_F(Reach, TheReachFollowsABuffThatComesWhileItIsShown) {
  begin("room seats=2");
  play(ownTurn);
  // All sums of two dice, 2 to 12, are 11 numbers.
  ASSERT_EQ(reach().size(), 11u);
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=45 triggerPlayerID=2 turnCount=1 causeType=-1\nwait 0.5");
  std::vector<int> steps;
  for (const auto& [step, place] : reach()) steps.push_back(step);
  // Of the sums 2 to 12 just the odd ones are left. The map is sorted, so the order can be checked
  // as well.
  EXPECT_THAT(steps, testing::ElementsAre(3, 5, 7, 9, 11));
}

TEST_F(Reach, TheTollsStayClosedWhileACardMovesThePiece) {
  begin("room seats=2\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4");
  play(ownTurn);
  EXPECT_TRUE(canOpenTolls());
  play("USE_SKILLCARD playerID=1 skillIndex=0 skillId=4\nMOVE_TO_BLOCK playerID=1 blockID=6 causeType=-1");
  EXPECT_FALSE(canOpenTolls());
  // The card counts as played until the turn is resumed; this command is what frees the button
  // again.
  play("PAUSE_TURN playerID=1 bIs=false");
  EXPECT_TRUE(canOpenTolls());
}

TEST_F(Reach, TheTollsStayClosedUntilAllHaveLetGoOfTheBoard) {
  begin("room seats=2");
  play(ownTurn);
  // Stands for a choice on the board: the button stays disabled for as long as this object holds
  // the board.
  BoardHold choice(main());
  EXPECT_FALSE(canOpenTolls());
  // The walk takes a hold of its own and gives it back. The resumed turn would free the button,
  // were it not for the other hold.
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1\nPAUSE_TURN playerID=1 bIs=false\nwait 0.5");
  EXPECT_FALSE(canOpenTolls()) << "the choice still needs it";
  // Assigning an empty hold lets go of the board before the end of the scope.
  choice = {};
  EXPECT_TRUE(canOpenTolls());
}

TEST_F(Reach, ATollInReachTellsTheDiscountOfWhoWouldPayIt) {
  begin("room seats=2\nblock 5 owner=2 grade=1");
  // Begins the turn anew at each call, so that the reach is drawn with the buffs of that moment.
  // An empty text means a toll at its full price, "no toll" that no dangerous label is seen.
  const auto discount = [this] {
    play(ownTurn);
    const auto label = shown("INGAME_ALERT_MOVABLE_TOLLS_DANGER", "discount");
    return label ? label->get<widget::Label>()->text() : "no toll";
  };
  giveBuff(1, BUFF_TYPE::BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE, 2);
  EXPECT_EQ(discount(), "");
  giveBuff(1, BUFF_TYPE::BFT_APPLY_TOLL_DECREASE, 50);
  EXPECT_EQ(discount(), "-50%");
  giveBuff(1, BUFF_TYPE::BFT_APPLY_TOLL_DECREASE, 100);
  // A discount of 100 leaves nothing to pay, so the label is gone altogether instead of saying
  // "-100%".
  EXPECT_EQ(discount(), "no toll");
  main().object().get<TollLabels>()->ShowBlockTollUI(true);
  pass(0.2);
  EXPECT_EQ(discount(), "no toll");
  BUFF_INFO doll;
  doll.buffType = BUFF_TYPE::BFT_DOLL;
  // From here on the dice of player 1 move player 2. With block 5 now owned by player 1, the one
  // who would pay is player 2, who has no discount, whatever player 1 still carries.
  doll.triggerPlayerId = 1;
  player(2).SetBuff(doll, -1);
  block(5).SetOwnerAndGrade(1, 1, false, -1);
  EXPECT_EQ(discount(), "") << "the dice move the opponent";
}

TEST_F(Reach, TollsAreReckonedAsTheBuffOfWhoPaysThemSays) {
  begin("room seats=2");
  // Each row is copied, so the table stays as it is. Both fields get 20, whichever of them the
  // description prints.
  for (BUFF_INFO buff : tables()._buffInfoMap) {
    buff.value = buff.additionalData = 20;
    const std::string said = BuffLine::describe(buff, "Bob");
    const auto says = [&](const char* what) { return said.find(what) != said.npos; };
    // The share in percent of the full toll: 100 - 20 is 80 and 100 + 20 is 120. The expectation
    // is read from the buff's own sentence, so a row with new wording counts as 100 here and needs
    // a line of its own if it changes the toll.
    double share = 100;
    if (says("pays no toll") || says("Pays nothing")) share = 0;
    if (says("Pays 20% less toll") || says("bears 20% of the toll")) share = 80;
    if (says("Pays 20% more toll") || says("Pays more toll")) share = 120;
    EXPECT_EQ(tollShareOf(buff.buffType, buff.value), share) << buff.buffType << ' ' << said;
  }
}

TEST_F(Reach, ATollThatIsMoreThanThePurseHoldsHasALookOfItsOwn) {
  begin("room seats=2\nblock 5 owner=2 grade=3");
  const int64_t toll = main().GetBlockCurrentToll(&block(5));
  const auto looks = [&](int64_t money) {
    player(1).PlayMoney = money;
    play(ownTurn);
    const auto nameOf = [](const auto& part) { return part->template get<widget::Sprite>()->name(); };
    return nameOf(shown("INGAME_ALERT_MOVABLE_TOLLS_DANGER", "bg")) + " " + nameOf(shown("img_danger_arrow"));
  };
  // A purse that holds exactly the toll is enough; ruin begins at one less.
  EXPECT_EQ(looks(toll), "toll_danger reach_pin_red");
  EXPECT_EQ(looks(toll - 1), "toll_ruin reach_pin_ruin");
  giveBuff(1, BUFF_TYPE::BFT_APPLY_TOLL_DECREASE, 50);
  // The discount is reckoned before the purse is compared: half the toll is enough at 50% less.
  EXPECT_EQ(looks(toll / 2), "toll_danger reach_pin_red");
  giveBuff(1, BUFF_TYPE::BFT_CURSE_REAPERCY, 50);
  // The second buff counts in place of the first. Joined, they would make 0.5 times 1.5, or 0.75
  // of the toll, which this purse could pay.
  EXPECT_EQ(looks(toll), "toll_ruin reach_pin_ruin");
}

TEST_F(Reach, ATollInReachFollowsItsBlock) {
  begin("room seats=2\nblock 5 owner=2 grade=1");
  play(ownTurn);
  // Compares with the toll that the match reckons at this moment, so the same check serves after
  // each change.
  const auto isTold = [this] {
    const auto label = shown("INGAME_ALERT_MOVABLE_TOLLS_DANGER", "text_money");
    return label &&
           label->get<widget::Label>()->text() == text::shortAmount(main().GetBlockCurrentToll(&block(5)));
  };
  ASSERT_TRUE(isTold());
  // The changes add up: the buff comes onto a block that already has grade 3.
  for (const char* change :
       {"CHANGE_BLOCK_GRADE blockID=5 grade=3",
        "ADD_BUFF_TO_BLOCK blockID=5 buffType=1 buffValue=4 turnCount=3 triggerPlayerID=2 causeType=-1"}) {
    const int64_t before = main().GetBlockCurrentToll(&block(5));
    play(std::string(change) + "\nwait 2");
    // Without this, a command that left the toll as it was would let an old label pass as a new
    // one.
    EXPECT_NE(main().GetBlockCurrentToll(&block(5)), before) << change;
    EXPECT_TRUE(isTold()) << change;
  }
}

TEST_F(Reach, TheBackKeyPutsTheTollsAway) {
  begin("block 1 owner=1 grade=1");
  main().object().get<TollLabels>()->ShowBlockTollUI(true);
  pass(0.5);
  ASSERT_TRUE(shown("INGAME_ALERT_MOVABLE_TOLLS_SAFETY"));
  engine::Input::get().press(engine::Key::escape);
  pass(1.5);
  EXPECT_FALSE(main().object().get<TollLabels>()->IsShowBlockTollUI() ||
               shown("INGAME_ALERT_MOVABLE_TOLLS_SAFETY"));
}

TEST_F(Reach, OpenTollsFollowTheirBlocks) {
  begin("room seats=2\nblock 5 owner=1 grade=2\nblock 8 owner=2 grade=1");
  // In the opponent's turn no reach is shown, so the labels below come from the open tolls alone.
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18");
  main().object().get<TollLabels>()->ShowBlockTollUI(true);
  pass(0.5);
  const auto said = [this](int32_t id) {
    const auto alert = stage().GetBlockAlert(id)->CurAlert(TollLabels::slot);
    if (!alert || !alert->active()) return std::string();
    return alert->name() + util::GetComponent<widget::Label>(*alert, "text_money")->text();
  };
  const auto costs = [this](int32_t id) { return text::shortAmount(main().GetBlockCurrentToll(&block(id))); };
  EXPECT_EQ(said(5), "INGAME_ALERT_MOVABLE_TOLLS_SAFETY" + costs(5));
  const std::string before = costs(5);
  // The owner changes some time after the message, hence the long wait. The label has to change
  // both its look, from safe to dangerous, and its amount.
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=5 newOwnerID=2 grade=3 causeType=-1\nwait 4");
  EXPECT_NE(costs(5), before);
  EXPECT_EQ(said(5), "INGAME_ALERT_MOVABLE_TOLLS_DANGER" + costs(5));
  // No message tells of this. TollPlates compares owner and toll with the last ones in each frame
  // and has the label refreshed when they differ.
  block(8).ClearOwner();
  pass(2);
  EXPECT_EQ(said(8), "");

  for (const auto& [buff, discount] : {std::pair{BUFF_TYPE::BFT_APPLY_TOLL_DECREASE, "-50%"},
                                       {BUFF_TYPE::BFT_CURSE_REAPERCY, "[FFE066]+50%"},
                                       {BUFF_TYPE::BFT_WALL, ""}}) {
    // Each buff takes the place of the one before; the last has no bearing on tolls and must clear
    // the text that the second left.
    giveBuff(1, buff, 50);
    EXPECT_EQ(shown("INGAME_ALERT_MOVABLE_TOLLS_DANGER", "discount")->get<widget::Label>()->text(), discount);
  }
}

TEST_F(Reach, TheCameraKeepsStillWhileTollsAreRead) {
  begin("room seats=2");
  play(ownTurn);
  for (const bool reads : {true, false}) {
    main().object().get<TollLabels>()->ShowBlockTollUI(reads);
    send("MOVE_FORWARD playerID=1 step=7 fakeStep=7 causeType=-1");
    // True as soon as the camera follows a target within 2 seconds. It has to do so just when the
    // tolls are closed.
    EXPECT_EQ(passUntil([this] { return stage()._cameraControl->_traceTarget; }, 2), !reads);
    // Lets the first walk end, so that the second isn't judged by what is left of it.
    settle();
  }
}

TEST_F(Reach, TollsAndTheMoneyBoxLeaveTheReachToBeRead) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=4\nseat 2 _currentBlockId=8 _playMoney=9000000";
  // Crowds the streets around both pieces. Blocks 7 and 14 go to player 1, the others to player 2;
  // the grade is the remainder by 3 plus 1, so block 5 gets 3.
  for (const int id : {1, 5, 7, 8, 10, 11, 13, 14, 16, 17, 22})
    head += "\nblock " + std::to_string(id) + " grade=" + std::to_string(id % 3 + 1) +
            (id % 7 == 0 ? " owner=1" : " owner=2");
  begin(head);
  play("PAY_TAX playerID=2 buildingCount=1 fromBeforeMoney=9000000 curAmount=2000000\nwait 2");
  // Factors of different widths, one with a decimal, since the room a sign takes depends on its
  // digits.
  for (const auto& [id, factor] : {std::pair{1, "12"}, {22, "120"}, {17, "2.5"}, {10, "2"}})
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 blockID=" +
         std::to_string(id) + " buffValue=" + factor);
  play(ownTurn);
  play("MOVE_FORWARD playerID=2 step=1 fakeStep=1 causeType=-1\nwait 2");  // the reach is drawn again
  picture("reach_and_tolls");
  const auto toll = stage().GetBlockAlert(10)->CurAlert(1);
  ASSERT_TRUE(toll && toll->active());
  const auto isClearOf = [&](int distance, const engine::Object& label) {
    // Turns world units into pixels of a screen 1280 wide: at 1280 by 720 one unit is 640 * 720 /
    // 1280 = 360.
    const float measure = 640.0f * static_cast<float>(engine::Screen::height()) /
                          static_cast<float>(engine::Screen::width());  // the width is always 1280
    const engine::Vec3 apart = (label.worldPosition() - reach().at(distance)) * measure;
    // Distance in one direction is enough: a label right above a number may share its column.
    return std::abs(apart.y) >= 34 || std::abs(apart.x) >= 70;
  };
  // Player 1 stands on block 4, so the toll of block 10 is the one beside the number 6.
  EXPECT_TRUE(isClearOf(6, *toll->find("bg")));
  EXPECT_TRUE(isClearOf(8, *shown("INGAME_STATUS_ALERT_REWARD", "bg")));
  main().object().get<TollLabels>()->ShowBlockTollUI(true);
  pass(0.5);
  picture("all_tolls");
}

// Below it lies the corner that the dice lead to.
TEST_F(Reach, TheHeldButtonOfAFlatScreenLeavesTheNumbersInTheirPlaces) {
  // Before the match begins, so that the stage is laid out for this shape from the start.
  engine::Screen::resize(1600, 720);
  begin("room seats=2\nseat 1 _currentBlockId=12");
  play(ownTurn);
  pass(1);
  const auto before = reach();
  engine::Input::get().press(engine::Key::space);
  engine::Input::get().hold(engine::Key::space, true);
  pass(0.75);
  picture("held_on_a_flat_screen");
  for (const auto& [steps, place] : reach()) EXPECT_LT((place - before.at(steps)).length(), 0.01f) << steps;
  // The input is shared, so a key left down could reach into the next test.
  engine::Input::get().hold(engine::Key::space, false);
}

TEST_F(Reach, APieceThatSpeaksHidesNoNumberOfTheReach) {
  begin("room seats=2\nseat 1 _currentBlockId=5\nblock 7 owner=2 grade=3");
  // Opened before the turn, so the numbers have to find their places with the bubble already
  // there.
  const auto bubble = stage().GetCharAlert(1)->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE");
  play(ownTurn);
  picture("speaks_beside_the_reach");
  ASSERT_TRUE(bubble->active());
  const engine::Object& mount = *bubble->parent();
  const auto box = widget::bounds(*bubble->find("bg"), &mount);
  const auto signs = reach();
  // Two steps from block 5 lies block 7, whose toll also wants room there.
  ASSERT_TRUE(signs.contains(2));
  for (const auto& [steps, place] : signs) {
    // The box is measured in the space of the bubble's parent, so the world places are brought
    // into that space first.
    const engine::Vec3 at = mount.toWorld().inverse().point(place);
    EXPECT_FALSE(at.x > box.min.x && at.x < box.max.x && at.y > box.min.y && at.y < box.max.y) << steps;
  }
}

TEST_F(Reach, WhatAPieceCarriesHidesNoNumberOfTheReach) {
  begin("room seats=2\nseat 1 _currentBlockId=6\nseat 2 _currentBlockId=3\nblock 15 owner=2 grade=3");
  play(
      "ADD_BUFF_TO_CHAR targetPlayerID=2 buffType=31 buffValue=50 turnCount=2 triggerPlayerID=2 "
      "causeType=-1");
  play(ownTurn);
  // From block 6 these are 4, 7, 9, 10 and 11 steps away, all within the reach of two dice.
  for (const int block : {10, 13, 15, 16, 17}) {
    const std::string place = std::to_string(block);
    play("MOVE_TO_BLOCK playerID=2 causeType=-1 blockID=" + place + "\nwait 3");
    picture("carries_a_buff_" + place);
    const auto frame = shown("INGAME_STATUS_ALERT_SKILL_BUFF", "main/bg");
    // All 11 numbers must still be there: leaving one out is no way to make room.
    ASSERT_TRUE(frame && reach().size() == 11) << block;
    const auto box = widget::worldBounds(*frame);
    for (const auto& [steps, at] : reach())
      EXPECT_FALSE(at.x > box.min.x && at.x < box.max.x && at.y > box.min.y && at.y < box.max.y)
          << steps << " while the piece is on block " << block;
  }
}

}  // namespace
