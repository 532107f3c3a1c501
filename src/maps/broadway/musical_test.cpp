#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"

namespace {

struct MusicalTest : ScriptedMatch {};

TEST_F(MusicalTest, BlocksCanBeReadAgainWhenAPopupHasClosedBehindTheCurtain) {
  begin("room seats=2 mapID=128");
  auto& popups = ingame_popup_manager::of(main());
  const auto exit = popups.Show(INGAME_POPUP_TYPE::EXIT);
  send("UPDATE_MUSICAL_MISSION missionId=2 playerId=1,2"), pass(1);
  EXPECT_FALSE(popups._bEnablePopupBlockInfo);
  exit->Cancel(), settle();
  EXPECT_TRUE(popups._bEnablePopupBlockInfo);
}

}  // namespace
