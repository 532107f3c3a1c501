/*
 * Checks the drawn board against the model. One test lets computers play a match and compares
 * pieces and buildings with the model in its calm moments; another measures on the screen how far
 * block lines lie from their blocks at several window widths; the last shows a match anew and
 * expects the same background.
 */
#include "match/board/match_stage.h"

#include <gmock/gmock.h>

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/core/calm.h"
#include "match/effects/block_highlight.h"
#include "match/local/chance_player.h"
#include "match/local/dummy_server.h"
#include "match/local/test_match.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "ui/find.h"

namespace {

using engine::Vec3;

struct PlayedMatch : DrawnMatch {
  PlayedMatch() {
    auto& player = match()->object().add<ChancePlayer>();
    player.Init(*match(), 5);
    // Longer than the 0.4 of calm that the test below waits for, so that a calm spell can get that
    // far before the next move.
    player.thinkingTime = 0.6F;
  }
};

TEST_F(PlayedMatch, PiecesAndBuildingsStandWhereTheModelHasThem) {
  const auto server = world.findComponent<dummy_server>();
  int compared = 0;
  float quiet = 0;
  // Ends after 60 comparisons, at the end of the match, or after 20,000 frames of 0.05, which are
  // 1,000 seconds of play.
  for (int frame = 0; frame < 20'000 && compared < 60 && !server->IsOver(); ++frame) {
    world.frame(0.05);
    const bool isQuiet = isCalm(*match());
    quiet = isQuiet ? quiet + 0.05f : 0;
    // Calm grows by 0.05 a frame, so only the eighth calm frame in a row, at 0.40, falls in the
    // window; 0.35 and 0.45 lie outside. Each calm spell is thus compared once, and the margin
    // absorbs rounding.
    if (quiet < 0.38f || quiet > 0.42f) continue;
    ++compared;
    for (const auto& player : match()->_players) {
      // Who is bankrupt is out of the match, so their piece is not compared.
      if (player->Bankruptcy) continue;
      const auto piece = stage->GetIngameCharacter(player->PlayerID());
      const Vec3 away =
          piece->object().worldPosition() - stage->GetMount(player->CurrentBlockId())->worldPosition();
      EXPECT_EQ(piece->CurrentBlock, player->CurrentBlockId());
      EXPECT_LT(away.length(), 0.01f) << "turn " << compared << " block " << player->CurrentBlockId();
    }
    for (const auto& block : match()->_blocks) {
      if (block->Owner() == -1) continue;
      const auto region = stage->GetRegion(block->Id());
      const auto building = util::FindChildRecursive(*region, "INGAME_OBJECT_BUILDING");
      EXPECT_TRUE(building && region->find("block_ani/ground/pad")->active())
          << "turn " << compared << " block " << block->Id();
    }
  }
  // Keeps the test from passing because the match ended, or never came to rest, before enough was
  // compared.
  EXPECT_GE(compared, 20);
}

using BlockLines = ScriptedMatch;

TEST_F(BlockLines, LieOverTheirBlocksAlsoInAWindowOfAnotherShape) {
  begin("room seats=2");
  main().object().get<BlockHighlight>()->frame({1, 13}, true);
  // Each object is measured through the camera of its own layer; world positions of a widget and a
  // block could not be compared directly, but pixels can.
  const auto onScreen = [](const engine::Object& one, Vec3 place) {
    return engine::Camera::ofLayer(one.layer())->worldToScreen(place);
  };
  for (const int width : {1280, 960, 1600}) {
    engine::Screen::resize(width, 720);
    // Gives the lines time to follow their blocks in the new window, which they do in their
    // updates.
    pass(0.2);
    picture("block_lines_" + std::to_string(width));
    for (const int32_t id : {1, 13}) {
      const auto line = stage().GetRegionLine(id), mount = stage().GetMount(id);
      const Vec3 away = onScreen(*line, line->worldPosition()) - onScreen(*mount, mount->worldPosition());
      EXPECT_LT(std::hypot(away.x, away.y), 2) << "block " << id << " at " << width;
    }
  }
}

using Backgrounds = ScriptedMatch;

TEST_F(Backgrounds, AMatchThatIsShownAnewKeepsTheBackgroundThatWasDrawnForIt) {
  begin("room seats=2");
  const std::string drawn = stage().MapSkin().mapBGImageName.str();
  const int32_t map = global().RoomInfo.mapID;
  // Changes the table under the running match: a skin that was drawn again would now be called
  // "another".
  edit(*tables().GetMapSkinBGMInfo(map)).mapBGImageName = "another";
  play("anew");
  EXPECT_EQ(stage().MapSkin().mapBGImageName.str(), drawn);
}

}  // namespace
