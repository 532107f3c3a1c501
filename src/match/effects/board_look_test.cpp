/*
 * Plays scripted matches and checks what a player sees on the board: the numbers of the reach,
 * bubbles and tolls, the camera, and the effects of moves and buffs. A test begins with a line of
 * setup, plays or sends commands, lets time pass and then reads objects from the stage by name.
 * The fixture's reach() gathers the visible numbers with their places, so tests can compare them
 * with each other or with the boxes of other signs. Pictures are taken on the way, but the verdict
 * comes from the expectations.
 */
#include "data/records/effect_types.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/buffs/block_attacher.h"
#include "match/camera_control.h"
#include "match/effects/block_highlight.h"
#include "match/effects/player_marks.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "widgets/label.h"
#include "widgets/measure.h"

namespace {

struct BoardLook : ScriptedMatch {
  // Gives the turn to player 1 and then ends the pause, with time for the board to follow. Tests
  // that read the reach play this first, and whatever should shape the reach from the start has to
  // be set up before it.
  static constexpr std::string_view ownTurn =
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1";

  template <class View>
  View& view() const {
    return *main().object().get<View>();
  }

  // Puts the buff straight on the player's data, without a command of the script. Fields other
  // than type and value keep what BUFF_INFO gives them.
  void giveBuff(int64_t id, int32_t type, double value) {
    BUFF_INFO buff;
    buff.buffType = type;
    buff.value = value;
    player(id).SetBuff(buff, -1);
  }

  // The numbers of the reach that are seen, by what they say.
  std::map<int, engine::Vec3> reach() const {
    // Keyed by the number that is written on the sign, so the entries come in rising order and two
    // signs with the same number would count once. Signs that are switched off are left out, which
    // is why an ended reach gives an empty map.
    std::map<int, engine::Vec3> numbers;
    stage()._uiRoot->forEach([&](engine::Object& one) {
      if (one.name() == "INGAME_ALERT_MOVABLE_DICE_NUM" && one.active())
        numbers[std::stoi(one.findDeep("text_num")->get<widget::Label>()->text())] =
            one.find("main")->worldPosition();
    });
    return numbers;
  }
};

TEST_F(BoardLook, TheReachFollowsThePieceAndItsBuffAndEndsWithTheTurn) {
  begin("room seats=2");
  giveBuff(1, BUFF_TYPE::BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE, -3);
  play(ownTurn);
  const auto before = reach();
  // Two dice reach 2 to 12, which is eleven numbers. The buff of -3 takes the upper end down to 9,
  // and 2 to 9 are eight.
  ASSERT_EQ(before.size(), 8u);
  EXPECT_EQ(before.rbegin()->first, 9);

  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1\nwait 0.5");
  // The piece has gone two steps, so the block that was four away is now two away. The sign with 2
  // must stand where the one with 4 stood, up to a small error of the drawing.
  EXPECT_LT((reach().at(2) - before.at(4)).length(), 0.01f);
  EXPECT_TRUE(block(3).IsDark);

  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18 diceNum=2 diceId=3");
  EXPECT_TRUE(reach().empty());
  EXPECT_FALSE(block(3).IsDark);
}

TEST_F(BoardLook, TheReachFollowsABuffThatComesWhileItIsShown) {
  begin("room seats=2");
  play(ownTurn);
  ASSERT_EQ(reach().size(), 11u);
  // The buff comes when all eleven numbers are already on the board, so they have to be drawn
  // again without a new turn. Of 2 to 12 only the odd ones remain.
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=45 triggerPlayerID=2 turnCount=1 causeType=-1\nwait 0.5");
  std::vector<int> steps;
  for (const auto& [step, place] : reach()) steps.push_back(step);
  EXPECT_THAT(steps, testing::ElementsAre(3, 5, 7, 9, 11));
}

TEST_F(BoardLook, WhatComesOntoADarkBlockHasItsOwnColoursInTheLight) {
  begin("room seats=2");
  const auto addPanda = [this](int blockId) {
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=612 causeType=281 turnCount=3 triggerPlayerID=2 blockID=" +
         std::to_string(blockId) + "\nwait 1");
  };
  const auto colorsOn = [this](int blockId) {
    std::vector<engine::Color> colors;
    for (const auto& sprite : partOfBlock(stage(), blockId, "block_ani/eff_skill_mecha_panda")
                                  ->allInChildren<engine::SpriteRenderer>(true))
      colors.push_back(sprite->color);
    return colors;
  };
  play(ownTurn);
  ASSERT_TRUE(block(22).IsDark);
  // Block 22 gets its figure in the dark and block 20 gets the same one in the light. Once the
  // turn has passed on, both must show equal colours, so the first has to be darkened on arrival
  // for the later lighting to cancel out.
  addPanda(22);
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18 diceNum=2 diceId=3");
  ASSERT_FALSE(block(22).IsDark);
  addPanda(20);
  EXPECT_EQ(colorsOn(22), colorsOn(20));
}

TEST_F(BoardLook, AMatchThatIsShownAnewKeepsTheBackgroundThatWasDrawnForIt) {
  begin("room seats=2");
  // Kept as a string of its own before the table is changed, so the comparison at the end is with
  // the name that was drawn and not with whatever the table holds by then.
  const std::string drawn = stage().MapSkin().mapBGImageName.str();
  const int32_t map = global().RoomInfo.mapID;
  const_cast<MAP_SKIN_INFO*>(tables().GetMapSkinBGMInfo(map))->mapBGImageName = "another";
  play("anew");
  EXPECT_EQ(stage().MapSkin().mapBGImageName.str(), drawn);
}

TEST_F(BoardLook, TheCameraKeepsStillWhileTollsAreRead) {
  begin("room seats=2");
  play(ownTurn);
  // The order matters: first the tolls are shown and the camera must find no target for the whole
  // 2 seconds, then they are hidden and the same kind of move must give it one. The second round
  // proves that the first did not pass merely because such moves are never followed.
  for (const bool reads : {true, false}) {
    view<TollLabels>().ShowBlockTollUI(reads);
    send("MOVE_FORWARD playerID=1 step=7 fakeStep=7 causeType=-1");
    EXPECT_EQ(passUntil([this] { return stage()._cameraControl->_traceTarget; }, 2), !reads);
    // The move is still under way when the target has been seen, so it is brought to its end
    // before the next one is sent.
    settle();
  }
}

TEST_F(BoardLook, OnALateBoardTheTurnMarkStaysOnTheScreen) {
  std::string head =
      "room seats=4\nseat 1 _currentBlockId=12\nseat 2 _currentBlockId=5\nseat 3 _currentBlockId=16\nseat 4 "
      "_currentBlockId=6";
  // Fills the board with buildings of all four players: block 1 goes to player 2, block 4 to
  // player 1, block 7 to player 4. The buffs below add more signs, to make the top of the screen
  // as crowded as late in a match.
  for (const int id : {1, 2, 4, 5, 7, 8, 10, 11, 13, 14, 16, 17, 19, 20, 22, 23})
    head += "\nblock " + std::to_string(id) + " grade=3 owner=" + std::to_string(id % 4 + 1);
  begin(head);
  for (const int id : {2, 8, 17, 20})
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=1 buffValue=2 blockID=" +
         std::to_string(id));
  for (const int id : {19, 20, 22, 23})
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=7 turnCount=-1 triggerPlayerID=1 buffValue=2 blockID=" +
         std::to_string(id));
  play("ON_PRISON playerID=4 blockId=6 remainedCount=3\nwait 3");
  EXPECT_TRUE(partOfBlock(stage(), 19, "block_ani/eff_color_monopoly")->active());
  play(ownTurn);
  pass(1);
  picture("late_board");
  // The camera's size serves as the height of the upper edge, and the mark has to stay more than
  // 0.3 below it.
  EXPECT_LT(stage().GetMarkerItem(1).turn->worldPosition().y,
            stage()._cameraControl->MainCamera()->size - 0.3f);
}

TEST_F(BoardLook, TollsAndTheMoneyBoxLeaveTheReachToBeRead) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=4\nseat 2 _currentBlockId=8 _playMoney=9000000";
  // Grades and owners are spread by number: block 7 gets grade 2 and player 1, block 10 grade 2
  // and player 2. Only 7 and 14 belong to player 1.
  for (const int id : {1, 5, 7, 8, 10, 11, 13, 14, 16, 17, 22})
    head += "\nblock " + std::to_string(id) + " grade=" + std::to_string(id % 3 + 1) +
            (id % 7 == 0 ? " owner=1" : " owner=2");
  begin(head);
  play("PAY_TAX playerID=2 buildingCount=1 fromBeforeMoney=9000000 curAmount=2000000\nwait 2");
  // The factors differ in length, from "2" to "120", so the toll signs have to cope with short and
  // long texts.
  for (const auto& [id, factor] : {std::pair{1, "12"}, {22, "120"}, {17, "2.5"}, {10, "2"}})
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 blockID=" +
         std::to_string(id) + " buffValue=" + factor);
  play(ownTurn);
  play("MOVE_FORWARD playerID=2 step=1 fakeStep=1 causeType=-1\nwait 2");  // the reach is drawn again
  picture("reach_and_tolls");
  const auto toll = stage().GetBlockAlert(10)->CurAlert(1);
  ASSERT_TRUE(toll && toll->active());
  // Turns the distance between a label and a number of the reach into pixels. On a screen of 1280
  // by 720 the measure is 640 * 720 / 1280 = 360 to a unit, so 0.1 apart in height gives 36 and is
  // enough. One direction suffices: 34 up or down, or 70 to the side.
  const auto isClearOf = [&](int distance, const engine::Object& label) {
    const float measure = 640.0f * static_cast<float>(engine::Screen::height()) /
                          static_cast<float>(engine::Screen::width());  // the width is always 1280
    const engine::Vec3 apart = (label.worldPosition() - reach().at(distance)) * measure;
    return std::abs(apart.y) >= 34 || std::abs(apart.x) >= 70;
  };
  // Player 1 stands on block 4, so the number 6 belongs to block 10, whose toll is looked at here.
  EXPECT_TRUE(isClearOf(6, *toll->find("bg")));
  EXPECT_TRUE(isClearOf(8, *shown("INGAME_STATUS_ALERT_REWARD", "bg")));
  view<TollLabels>().ShowBlockTollUI(true);
  pass(0.5);
  picture("all_tolls");
}

TEST_F(BoardLook, APieceThatSpeaksHidesNoNumberOfTheReach) {
  begin("room seats=2\nseat 1 _currentBlockId=5\nblock 7 owner=2 grade=3");
  // The bubble is up before the turn begins, so the numbers have to be placed with it already in
  // the way.
  const auto bubble = stage().GetCharAlert(1)->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE");
  play(ownTurn);
  picture("speaks_beside_the_reach");
  ASSERT_TRUE(bubble->active());
  const engine::Object& mount = *bubble->parent();
  const auto box = widget::bounds(*bubble->find("bg"), &mount);
  const auto signs = reach();
  // The nearest number must be there at all. Without this a reach that drops the covered number,
  // or shows none, would pass the loop below.
  ASSERT_TRUE(signs.contains(2));
  for (const auto& [steps, place] : signs) {
    // The box is measured in the space of the bubble's parent while the numbers come in world
    // places, so each place is brought into that space first. A number exactly on the edge is not
    // counted as hidden.
    const engine::Vec3 at = mount.toWorld().inverse().point(place);
    EXPECT_FALSE(at.x > box.min.x && at.x < box.max.x && at.y > box.min.y && at.y < box.max.y) << steps;
  }
}

TEST_F(BoardLook, WhatAPieceCarriesHidesNoNumberOfTheReach) {
  begin("room seats=2\nseat 1 _currentBlockId=6\nseat 2 _currentBlockId=3\nblock 15 owner=2 grade=3");
  play(
      "ADD_BUFF_TO_CHAR targetPlayerID=2 buffType=31 buffValue=50 turnCount=2 triggerPlayerID=2 "
      "causeType=-1");
  play(ownTurn);
  // Player 1 stands on block 6 and reaches blocks 8 to 18, so each of these stops puts the other
  // piece among the numbers. On block 10 it stands by the 4, on block 17 by the 11.
  for (const int block : {10, 13, 15, 16, 17}) {
    const std::string place = std::to_string(block);
    play("MOVE_TO_BLOCK playerID=2 causeType=-1 blockID=" + place + "\nwait 3");
    picture("carries_a_buff_" + place);
    const auto frame = shown("INGAME_STATUS_ALERT_SKILL_BUFF", "main/bg");
    // All eleven numbers have to be there for every stop, so a number may move aside for the
    // buff's frame but not vanish.
    ASSERT_TRUE(frame && reach().size() == 11) << block;
    const auto box = widget::worldBounds(*frame);
    for (const auto& [steps, at] : reach())
      EXPECT_FALSE(at.x > box.min.x && at.x < box.max.x && at.y > box.min.y && at.y < box.max.y)
          << steps << " while the piece is on block " << block;
  }
}

TEST_F(BoardLook, AResortGrowsWithAVisitOnlyWhenThePieceIsThere) {
  begin("room seats=2\nmap useKeepGradeResort=1\nblock 3 owner=2 grade=1");
  send("MOVE_TO_BLOCK playerID=1 blockID=3 causeType=-1");
  // Waits for the moment the grade changes and looks at the piece right then. If the resort grew
  // as soon as the command came, the piece would still be on its way and the next line would fail.
  ASSERT_TRUE(passUntil([this] { return block(3).Grade() == 2; }));
  EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, 3);
}

TEST_F(BoardLook, ATeamWithAllResortsOfThePiratesSeesTheLastTreasure) {
  begin("room seats=4 mapID=101 playType=" +
        std::to_string(int{Define::PLAY_TYPE::PLAY_TYPE_GRADE_TEAM_4_PRO}));
  // The four resorts are taken with grades 1, 2, 3 and 4 in turn. With the last one the whole set
  // is the team's, and even block 3, taken at grade 1, must then show grade 4.
  for (int32_t grade = 1; const int32_t id : {3, 9, 15, 21})
    play("GET_BLOCK playerID=1 blockID=" + std::to_string(id) + " grade=" + std::to_string(grade++) +
         "\nwait 1");
  pass(2), picture("pirates_last_treasure");
  for (const int32_t id : {3, 9, 15, 21}) {
    EXPECT_EQ(block(id).Grade(), 4);
    const auto resort = stage().GetRegion(id);
    EXPECT_TRUE(resort->findDeep("level_4")->activeInHierarchy());
    EXPECT_TRUE(resort->findDeep("eff_treasure_2")->activeInHierarchy());
  }
}

TEST_F(BoardLook, WhatStandsOnABlockStirsWhenItMovesAPiece) {
  begin("room seats=2");
  struct Case {
    int32_t cause;
    // Tells whether the figure stands on the block the piece leaves or on the one it goes to. In
    // the third round the piece goes from 2 to 3, so the hat is put on block 2.
    bool isAtStart;
    // With an empty clip the figure is expected to disappear, and no animation is looked for.
    std::string name, figure, clip;
  };
  const Case cases[] = {
      {255, false, "eff_skill_statues", "skill/eff_skill_statues", "eff_skill_Statues_trigger"},
      {270, false, "eff_skill_coach", "skill/eff_skill_coach", "eff_skill_coach_idle"},
      {1576, true, "eff_skill_magicianhat", "skill/eff_skill_magicianhat_01", "magicianhat_trigger"},
      {1276, true, "eff_number_order_0", "ingame/eff_number_order", ""},
      {264, true, "rpg_warp", "map/eff_portal", "eff_portal"}};
  for (int32_t to = 1; const Case& one : cases) {
    SCOPED_TRACE(one.cause);
    const auto figure = childFrom(*partOfBlock(stage(), one.isAtStart ? to - 1 : to, "block_ani"), one.name,
                                  "Effect/Prefab/" + one.figure);
    pass(1.5);
    send("MOVE_TO_BLOCK playerID=1 blockID=" + std::to_string(to++) +
         " causeType=" + std::to_string(one.cause));
    EXPECT_TRUE(passUntil(
        [&] {
          return one.clip.empty() ? !figure->active() : figure->get<engine::ClipPlayer>()->playing(one.clip);
        },
        6));
    settle();
  }
}

TEST_F(BoardLook, APieceThatIsThrownAboutComesToRestAsItWas) {
  begin("room seats=2");
  const auto body = stage().GetIngameCharacter(1)->RenderObject()->find("main/body");
  // The target goes up by one each round, so every cause moves the piece to a new block, and a
  // piece left in a wrong state by one cause would disturb the next.
  for (int32_t to = 1; const int32_t cause : {18, 234, 1074, 1514, 2026, 4023, 180551}) {
    SCOPED_TRACE(cause);
    send("MOVE_TO_BLOCK playerID=1 blockID=" + std::to_string(to++) + " causeType=" + std::to_string(cause));
    if (cause == 2026)
      EXPECT_TRUE(passUntil([this] { return shown("INGAME_ALERT_ITEM_STATUS_Ability_26").alive(); }, 1));
    else
      EXPECT_TRUE(passUntil([&] { return body->position().y > 0.3f || body->scale().x < 0.1f; }, 5));
    settle();
    EXPECT_TRUE(passUntil([&] { return body->position().y == 0 && body->scale().x > 0.95f; }, 1));
  }
}

TEST_F(BoardLook, APrisonKeepsThePiecesSizeAndNoCounterOfWhoWasLetOutAtOnce) {
  begin("room seats=2\nmap mapAbilityID=" + std::to_string(MAP_ABILITY_TYPE::MAT_LOST_CITY));
  const engine::Object& piece = stage().GetIngameCharacter(1)->object();
  const float size = piece.worldScale().y;
  const std::string in = "ON_PRISON playerID=1 blockId=6 remainedCount=3\n",
                    out = "ON_PRISON playerID=1 blockId=6 remainedCount=0\n";
  play("MOVE_FORWARD playerID=1 step=6 fakeStep=6 causeType=-1\n" + in + "wait 1");
  EXPECT_NEAR(piece.worldScale().y, size, 0.01);
  EXPECT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  play(out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
  // Here the piece goes in and out with no time in between. The counter of the first command must
  // not turn up after the second has already ended the stay.
  play(in + out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
}

TEST_F(BoardLook, BubblesAndTheTurnMarkMakeWayAtTheTop) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=10\nseat 2 _currentBlockId=12\nseat 3 _currentBlockId=12\nseat 4 "
      "_currentBlockId=13");
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nwait 2");
  std::vector<engine::Ref<engine::Object>> bubbles;
  for (const auto& [id, name] : {std::pair{2, "BETTING"}, {3, "LOAN"}, {4, "BLIZZARD"}})
    bubbles.push_back(stage().GetCharAlert(id)->OnShowAlert(std::string("INGAME_STATUS_ALERT_") + name));
  pass(0.5);
  picture("top_corner");
  // The step (i + 1) % 3 pairs 0 with 1, 1 with 2 and 2 with 0, so every two of the three bubbles
  // are compared. Two of the pieces share block 12, where bubbles would most easily overlap.
  for (size_t i = 0; i < bubbles.size(); ++i)
    EXPECT_GT(std::abs(bubbles[i]->position().y - bubbles[(i + 1) % 3]->position().y), 70) << i;
}

TEST_F(BoardLook, LightsStandOnWhatMayBePicked) {
  begin(
      "room seats=2\nblock 1 owner=1 grade=1\nblock 2 owner=1 grade=2\nblock 8 owner=2 grade=1\nmap "
      "mapAbilityID=" +
      std::to_string(MAP_ABILITY_TYPE::MAT_CHAMPION));
  std::vector<BoardBlock*> dark;
  view<BlockHighlight>().VisibleBlockLineWithEffectWithDark({.ownerType = 1}, true, dark);
  pass(0.5);
  picture("pick_a_block");
  EXPECT_TRUE(shown("eff_champion_superplay_selection"));
  view<BlockHighlight>().VisibleBlockLineWithEffectWithDark({.ownerType = 1}, false, dark);
  view<BlockHighlight>().ChangeAllBlockDark(false);
  EXPECT_FALSE(shown("eff_champion_superplay_selection"));
}

TEST_F(BoardLook, EveryWayToBePutElsewhereShowsItsEffectAndLeavesThePieceSeen) {
  begin("room seats=2");
  const std::pair<int32_t, std::string> cases[] = {{252, "eff_Skill_TheSecondMovement_2"},
                                                   {255, "eff_skill_target_block"},
                                                   {270, "eff_skill_target_character"},
                                                   {1301, "eff_skill_target_character"},
                                                   {1577, ""},
                                                   {4014, "eff_summer_water_2"},
                                                   {4015, "eff_champion_superplay_selected"},
                                                   {4023, "eff_Adventure_Balloon"},
                                                   {150002, "Effect/Prefab/ingame/eff_spa_water_1"},
                                                   {161002, "Effect/Prefab/ingame/eff_paper_2"},
                                                   {169999, "Effect/Prefab/ingame/eff_paper_1"},
                                                   {180048, "eff_skill_target_block"},
                                                   {180551, "Effect/Prefab/ingame/eff_character_trail_smoke"},
                                                   {200001, ""},
                                                   {930065, "Effect/Prefab/ingame/eff_spa_water_2"}};
  for (int32_t to = 1; const auto& [cause, effect] : cases) {
    SCOPED_TRACE(cause);
    send("MOVE_TO_BLOCK playerID=1 blockID=" + std::to_string(to) + " causeType=" + std::to_string(cause));
    bool isSeen = effect.empty();
    // Looks every 0.2 seconds for up to 8 seconds, because an effect may be gone again before the
    // move is over. A case without a name counts as seen from the start and skips the wait.
    for (int i = 0; i < 40 && !isSeen; ++i) {
      pass(0.2);
      isSeen = shown(effect).alive();
    }
    EXPECT_TRUE(isSeen) << effect;
    settle();
    pass(1);
    EXPECT_TRUE(stage().GetIngameCharacter(1)->IsShown());
    // The target is raised only here, after it has served both the command and this check.
    EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, to++);
  }
}

TEST_F(BoardLook, MarksOfSkillsAndMapsComeAndGo) {
  begin(
      "room seats=2\nblock 1 owner=2 grade=1\nblock 3 owner=2\nblock 15 type=29\nblock 16 owner=1 "
      "grade=1\nanew\nwait 1");
  const auto sleeps = [&](int32_t id) {
    return BlockBuffEffectAttacher::on(stage(), id).GetBuffEffectObject(BUFF_TYPE::BFT_SLEEP_WALKING).alive();
  };
  play("ADD_BUFF_TO_CHAR targetPlayerID=2 triggerPlayerID=1 buffType=286 turnCount=2 causeType=1001");
  EXPECT_TRUE(sleeps(1));
  EXPECT_FALSE(sleeps(2) || sleeps(3));  // nobody's city, and a resort

  view<PlayerMarks>().SetTrickStarTargets(1, {5, 8});
  play("MOVE_FORWARD playerID=1 step=15 fakeStep=15 causeType=-1");
  EXPECT_TRUE(shown("eff_lostcity_burf_start"));
  EXPECT_TRUE(shown("eff_number_order_2"));
  pass(3);

  const auto number = stage().GetRegion(15)->inChildren<BuffBlockMultiple>(true);
  // The number on the block's sign is set first and drawn by the second call.
  number->SetMultiplyValue(12);
  number->UpdateMultiplyValue();
  ITEM_GOODS goods;
  goods.type = 2001;
  goods.name = "lostcity_map_ability_name_1";
  goods.shortDesc = "lostcity_map_ability_desc_1";
  // Started without waiting, so that the alert can be watched in between: after 1.2 seconds it is
  // still up, and a second later it has given way to the effect on the piece.
  stage().start(view<PlayerMarks>().ShowCharSpecialAbility(1, goods));
  view<BlockHighlight>().frame({20, 21}, true);
  pass(1.2);
  picture("marks");
  EXPECT_TRUE(shown("CharacterSpecialAbilityAlert"));
  pass(1);
  EXPECT_FALSE(shown("CharacterSpecialAbilityAlert"));
  EXPECT_TRUE(shown("eff_char_ability_takeover_fail"));

  giveBuff(2, 0, 0);
  pass(0.1);
  EXPECT_FALSE(sleeps(1));
}

}  // namespace
