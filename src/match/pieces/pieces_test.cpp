/*
 * Checks pieces, alerts and dice in a scripted match. Each test calls `begin` to set up the room
 * before it touches the stage, then sets something off, mostly lets time run with `pass`, and
 * looks at which objects are shown or how large they are. The timings matter: many checks fall in
 * the middle of a motion or just after it.
 */
#include "core/game_state.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_manager.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "match/team_colors.h"
#include "text/format.h"

namespace {

using testing::HasSubstr;

struct Pieces : ScriptedMatch {
  engine::Object& body(int64_t id) const {
    return *stage().GetIngameCharacter(id)->RenderObject()->find("main/body");
  }
  DiceManager& dice() const { return *world.findComponent<DiceManager>(); }
};

TEST_F(Pieces, EachPlayerWalksAsTheirOwnCharacter) {
  begin(
      "room seats=4\nseat 1 character.iteminfo_char_ID=11\nseat 2 character.iteminfo_char_ID=12\n"
      "seat 3 character.iteminfo_char_ID=3\nseat 4 character.iteminfo_char_ID=10");
  std::set<std::string> sheets;
  for (const int id : {1, 2, 3, 4}) {
    // Players 1 to 4 go 1, 3, 5 and 7 steps.
    play(text::format("MOVE_FORWARD playerID={0} step={1} fakeStep={1} causeType=-1", id, id * 2 - 1));
    sheets.insert(body(id).get<engine::SpriteRenderer>()->poses.at(0));
  }
  // Equal names fall together in the set, so 4 means that no two players share a sheet.
  EXPECT_EQ(sheets.size(), 4u);
  picture("four_characters");
}

TEST_F(Pieces, EveryTurnMarkerThatCanBeOwnedIsDrawn) {
  begin("room seats=2");
  // A cursor skin has templates at places 0 and 1, and both must exist; rows of other types are
  // passed over.
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems)
    if (row.type == Define::DECO_TYPE::CURSOR_SKIN)
      for (const int place : {0, 1})
        EXPECT_TRUE(engine::assets::hasTemplate(row.resourcePaths[place].str())) << row.id;
}

TEST_F(Pieces, OutsideAMatchAPieceTakesTheColourOfASinglePlayer) {
  begin("room seats=4 teams=1 views=0");
  const auto cursor = engine::assets::instantiate("Prefab/INGAME_CURSOR_TURN");
  const auto arrow = cursor->inChildren<engine::SpriteRenderer>(true);
  // The order counts: 1 sets the colour that the other two must leave in place.
  for (const int32_t index : {1, 4, -1}) {  // the last two name no colour, and change nothing
    util::SetSDCharacterColor(cursor, index);
    EXPECT_EQ(arrow->color, ModifyColor()._colors[1]);
  }
  // A missing object has to be put up with; there is nothing to compare, the call must just
  // return.
  util::SetSDCharacterColor({}, 0);
}

TEST_F(Pieces, QueuedNoticesAreSeenOneAfterAnother) {
  begin("room seats=2");
  const std::string first = "INGAME_ALERT_ITEM_STATUS_BEST_TAX",
                    second = "INGAME_ALERT_ITEM_STATUS_Ability_26";
  const auto queue = stage().GetCharAlertQueue(1);
  queue->OnShowItemAlert(first, 17, false);
  queue->OnShowItemAlert(second, 26, false);
  pass(0.5);
  EXPECT_TRUE(shown(first));
  EXPECT_FALSE(shown(second));
  // The queue knows an id while its notice still waits, not just once it is seen.
  EXPECT_TRUE(queue->isExist(26));
  // Now 2.1 seconds after queueing: the first notice has gone and the second has taken its place.
  pass(1.6);
  picture("queued_notice");
  EXPECT_FALSE(shown(first));
  EXPECT_TRUE(shown(second));
  pass(2);
  EXPECT_FALSE(shown(second));
  EXPECT_FALSE(queue->isExist(26));
}

TEST_F(Pieces, AnAlertThatIsNeededAgainOnItsWayOutStays) {
  begin("room seats=2");
  const std::string name = "INGAME_STATUS_ALERT_SKILL_WAITING";
  alert_control& alerts = *stage().GetCharAlert(2);
  const std::function<void()> ways[] = {[&] { alerts.Off(name); }, [&] { alerts.OffCurrentAlert(); }};
  for (const auto& takeOff : ways) {
    alerts.OnShowAlert(name);
    pass(0.5);
    takeOff();
    // No time passes after the alert is taken off, so its way out has just begun when it is needed
    // again. A second later it must stand at full size.
    alerts.OnShowAlert(name);
    pass(1);
    ASSERT_TRUE(shown(name));
    EXPECT_NEAR(shown(name)->scale().x, 1, 0.01);
  }
}

TEST_F(Pieces, ACounterThatComesAgainAndAgainStirsAsSeldomAsEver) {
  begin("room seats=2");
  engine::Ref<engine::Object> alert;
  // The same alert is attached four times, 0.7 seconds apart, before the counting starts.
  for (int turn = 0; turn < 4; ++turn, pass(0.7))
    alert = stage().GetCharAlert(2)->OnAttachAlert("INGAME_STATUS_ALERT_SKILL_WAITING", 1);
  const auto clips = alert->get<engine::ClipPlayer>();
  int stirs = 0;
  bool wasStirring = false;
  for (double left = 7; left > 0; left -= frameLength) {
    frame();
    const bool isStirring = clips->playing("ingame_alert_idle");
    // Counts beginnings: a stir that lasts many frames adds 1, on the first frame it is seen.
    stirs += isStirring && !wasStirring;
    wasStirring = isStirring;
  }
  EXPECT_EQ(stirs, 2);
}

TEST_F(Pieces, AStatusIsNotToldTwiceInARow) {
  begin("room seats=2");
  requests();
  for (const std::string& status : {std::string("A"), {"A"}, {"B"}, std::string(600, 'x'), {"A"}})
    SendOnceInTurn_CG_SHARED_STATUS(stage(), status);
  // Five statuses make three requests: the second A repeats the first, the 600 characters end as
  // the one error, and the last A goes out because B came in between.
  EXPECT_THAT(requests(), testing::ElementsAre(HasSubstr("\"A\""), HasSubstr("\"B\""), HasSubstr("\"A\"")));
  EXPECT_THAT(errors(), testing::SizeIs(1));
}

TEST_F(Pieces, AnAnimationThatWasCutShortDoesNotEndTheNextOne) {
  begin("room seats=2");
  // This one asks for idling afterwards, which must not happen once `warp_open` has taken over.
  stage().start(stage().PlayCharAnimation(1, "bad", true));
  pass(0.3);
  stage().start(stage().PlayCharAnimation(1, "warp_open", false));
  pass(1);
  EXPECT_NEAR(body(1).scale().x, 0, 0.01);
}

TEST_F(Pieces, EveryPanelsDiceFlyInAndOnlyThoseThrownAreSeen) {
  begin("room seats=4");
  for (int64_t id = 1; id <= 4; ++id) {
    const int32_t place = stage().GetHUDIndex(id), diceId = player(id).EquipInfo().dice.iteminfo_dice_ID;
    const std::string die = std::to_string(place) + "_Player_Dice";
    dice().ThrowDice(player(id), place, diceId, {3, 4, 0});
    pass(0.1);
    // A tenth of a second after the throw the die is still more than one unit from its origin.
    EXPECT_GT(shown(die + "1", "dice_Tr")->position().length(), 1) << place;
    pass(1.3);
    if (place % 2 == 1) picture("dice_" + die);
    // One die this time: the second one of the throw before must not stay in sight.
    dice().ThrowDice(player(id), place, diceId, {5, 0, 0});
    EXPECT_TRUE(shown(die + "1"));
    EXPECT_FALSE(shown(die + "2"));
    dice().HideDice(place);
  }
}

TEST_F(Pieces, StrongDiceFlashAndLeaveSparksBehind) {
  begin("room seats=2\nseat 1 dice.iteminfo_dice_ID=9 dice.enchant_value=5\nseat 2 dice.iteminfo_dice_ID=9");
  for (const int64_t id : {1, 2}) {
    dice().ThrowDice(player(id), stage().GetHUDIndex(id), 9, {3, 4, 0});
    pass(0.35);
    // Both players throw dice 9, but just the first has them at level 5, so the flash and the
    // sparks must come from the level.
    EXPECT_EQ(shown("dice_flash_red") != nullptr, id == 1);
    EXPECT_EQ(shown("TailEF") != nullptr, id == 1);
    picture("dice_of_level_" + std::to_string(id == 1 ? 5 : 0));
    // Put away before the next turn, or the first player's effects might be found in the second
    // one's checks.
    dice().HideDice(stage().GetHUDIndex(id));
  }
}

TEST_F(Pieces, OnlyTheStorysLessonsThrowDiceThatNobodyHas) {
  begin("room seats=2");
  dice().ThrowDice(player(1), 0, 777, {1, 2, 0});
  EXPECT_FALSE(shown("0_Player_Dice1"));
  EXPECT_THAT(errors(), testing::ElementsAre(HasSubstr("id:777")));
  gameState<StoryMatch>().isTutorial = true;
  // The same throw as before; the tutorial flag alone makes the difference.
  dice().ThrowDice(player(1), 0, 777, {1, 2, 0});
  EXPECT_TRUE(shown("0_Player_Dice1"));
}

}  // namespace
