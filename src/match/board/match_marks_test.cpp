#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "match/script/test_script.h"

namespace {

using MatchMarks = ScriptedMatch;

TEST_F(MatchMarks, OnlyWhoHasTheTurnIsMarked) {
  begin("room seats=2\nseat 2 decoEquipInfo.ids=0,1");
  for (const auto& [turn, marked, other] : {std::tuple{"GIVE_TURN toId=1 remainedCycle=9\nwait 1",
                                                       "INGAME_CURSOR_TURN", "INGAME_CURSOR_TURN_STAR"},
                                            {"GIVE_TURN playerID=1 toId=2 remainedCycle=9\nwait 1",
                                             "INGAME_CURSOR_TURN_STAR", "INGAME_CURSOR_TURN"}}) {
    play(turn);
    EXPECT_TRUE(shown(marked)) << turn;
    EXPECT_FALSE(shown(other)) << turn;
  }
}

TEST_F(MatchMarks, EveryTurnMarkerThatCanBeOwnedIsDrawn) {
  begin("room seats=2");
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems)
    if (row.type == Define::DECO_TYPE::CURSOR_SKIN)
      for (const int place : {0, 1})
        EXPECT_TRUE(engine::assets::hasTemplate(row.resourcePaths[place].str())) << row.id;
}

}  // namespace
