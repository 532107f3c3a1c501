#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "match/board/shared_places.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "widgets/measure.h"

namespace {

using MatchMarks = ScriptedMatch;

TEST_F(MatchMarks, OnlyWhoHasTheTurnIsMarked) {
  begin("room seats=2\nseat 2 decoEquipInfo.ids=0,1");
  for (const auto& [turn, marked, other] : {std::tuple{"GIVE_TURN toId=1 remainedCycle=9\nwait 1",
                                                       "INGAME_CURSOR_TURN", "INGAME_CURSOR_TURN_STAR"},
                                            {"GIVE_TURN playerID=1 toId=2 remainedCycle=9\nwait 1",
                                             "INGAME_CURSOR_TURN_STAR", "INGAME_CURSOR_TURN"},
                                            {"anew", "INGAME_CURSOR_TURN_STAR", "INGAME_CURSOR_TURN"}}) {
    play(turn);
    EXPECT_TRUE(shown(marked)) << turn;
    EXPECT_FALSE(shown(other)) << turn;
  }
}

TEST_F(MatchMarks, EveryTurnMarkerThatCanBeOwnedIsDrawn) {
  begin("room seats=2");
  int markers = 0;
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems) {
    if (row.type != Define::DECO_TYPE::CURSOR_SKIN) continue;
    ++markers;
    for (const int place : {0, 1})
      EXPECT_TRUE(engine::assets::hasTemplate(row.resourcePaths[place].str())) << row.id;
  }
  EXPECT_GT(markers, 0);
}

TEST_F(MatchMarks, OnALateBoardTheTurnMarkStaysOnTheScreen) {
  std::string head =
      "room seats=4\nseat 1 _currentBlockId=12\nseat 2 _currentBlockId=5\nseat 3 _currentBlockId=16\nseat 4 "
      "_currentBlockId=6";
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
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  pass(1);
  picture("late_board");
  EXPECT_LT(stage().GetMarkerItem(1).turn->worldPosition().y,
            stage()._cameraControl->MainCamera()->size - 0.3f);
}

// Beside the prison the toll of the block behind stands where the mark usually is.
TEST_F(MatchMarks, TheTurnMarkKeepsOffATollAndItsTail) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=5\nseat 2 _currentBlockId=13\nblock 7 owner=2 grade=1\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  for (const int width : {960, 1280, 1600}) {
    engine::Screen::resize(width, 720);
    pass(1);
    picture("turn_mark_" + std::to_string(width));
    const engine::Object& mark = *stage().GetMarkerItem(1).turn;
    for (const auto& sign :
         {shown("INGAME_ALERT_MOVABLE_TOLLS_DANGER", "bg"), shown("INGAME_BLOCK_TOLL_PLATE", "tail")}) {
      const widget::Bounds box = widget::worldBounds(*sign);
      for (const float up : {0.0f, 0.2f, 0.4f, 0.6f}) {
        const engine::Vec3 spot =
            widget::seenFrom(mark.worldPosition() + engine::Vec3{0, up, 0}, mark, *sign);
        EXPECT_FALSE(spot.x > box.min.x && spot.x < box.max.x && spot.y > box.min.y && spot.y < box.max.y)
            << sign->name() << ", " << up << " over the tip, at " << width;
      }
    }
  }
}

TEST_F(MatchMarks, TheTurnMarkIsNeverOverAPieceOnTheNextBlock) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=18\nseat 2 _currentBlockId=19\nblock 17 owner=2 grade=3\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  for (const int width : {960, 1280, 1600}) {
    engine::Screen::resize(width, 720);
    pass(1);
    picture("turn_mark_beside_another_" + std::to_string(width));
    const float mark = stage().GetMarkerItem(1).turn->worldPosition().x;
    const auto away = [&](int64_t id) {
      return std::abs(placeOfFigure(*stage().GetIngameCharacter(id)).x - mark);
    };
    EXPECT_LT(away(1), away(2)) << width;
  }
}

}  // namespace
