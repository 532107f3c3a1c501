#include "match/board/match_stage.h"

#include <gmock/gmock.h>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/mesh.h"
#include "match/board/toll_markers.h"
#include "match/local/chance_player.h"
#include "match/local/dummy_server.h"
#include "match/local/test_match.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_manager.h"
#include "match/pieces/ingame_character.h"
#include "ui/find.h"

namespace {

using engine::Object;
using engine::Ref;
using engine::Vec3;

struct PlayedMatch : DrawnMatch {
  PlayedMatch() {
    auto& player = match()->object().add<ChancePlayer>();
    player.Init(*match(), 5);
    player.thinkingTime = 0.6F;
  }
};

TEST_F(PlayedMatch, PiecesAndBuildingsStandWhereTheModelHasThem) {
  const auto server = world.findComponent<dummy_server>();
  int compared = 0;
  float quiet = 0;
  for (int frame = 0; frame < 20'000 && compared < 60 && !server->IsOver(); ++frame) {
    world.frame(0.05);
    const bool isQuiet = match()->isIdle() && match()->_curDirectionPlayCount == 0;
    quiet = isQuiet ? quiet + 0.05f : 0;
    if (quiet < 0.38f || quiet > 0.42f) continue;
    ++compared;
    for (const auto& player : match()->_players) {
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
  EXPECT_GE(compared, 20);
}

struct MatchStageTest : DrawnMatch {};

TEST_F(MatchStageTest, AGhostBecomesSomebodysHouseAgain) {
  BoardBlock& city = *match()->GetBlock(1);
  const auto shows = [&](std::string_view part) {
    const auto building = util::FindChildRecursive(*stage->GetRegion(1), "INGAME_OBJECT_BUILDING");
    const auto found = building ? building->find(part) : nullptr;
    return found && found->activeInHierarchy();
  };
  city.SetOwnerAndGrade(match()->_players[0]->PlayerID(), 2, false, -1);
  pass(3);
  city.Abandon();
  pass(1);
  EXPECT_TRUE(shows("level_2/ghost"));
  EXPECT_TRUE(shows("eff_ghost_start_looping"));
  city.SetOwnerAndGrade(match()->_players[1]->PlayerID(), 1, false, -1);
  pass(0.1);
  EXPECT_TRUE(shows("level_2/ghost")) << "it wakes before it changes";
  pass(0.5);
  EXPECT_TRUE(shows("level_1"));
  EXPECT_FALSE(shows("level_1/ghost"));
  EXPECT_FALSE(shows("eff_ghost_start_looping"));
}

TEST_F(MatchStageTest, DiceEndWithTheirFaceToTheViewer) {
  const auto dice = match()->object().get<DiceManager>();
  const Player& player = *match()->_players.front();
  const int32_t id = player.EquipInfo().dice.iteminfo_dice_ID;
  // Where the faces with 1 to 6 eyes are on the unturned cube.
  constexpr Vec3 middles[] = {{0, 1, 0}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, -1, 0}};
  for (int32_t face = 1; face <= 6; ++face) {
    dice->HideDice(0);
    dice->ThrowDice(player, 0, id, {face, 0, 0});
    pass(1.6);
    const auto shown = world.find("DiceRoot")->inChildren<engine::MeshRenderer>();
    ASSERT_TRUE(shown);
    std::array<float, 6> depth;  // the face with the lowest value looks to the viewer
    for (int i = 0; i < 6; ++i) depth[i] = shown->object().toWorld().direction(middles[i]).z;
    EXPECT_EQ(std::ranges::min_element(depth) - depth.begin() + 1, face);
  }
}

TEST_F(MatchStageTest, AnAlertTakesTheSlotOfTheLastOneAndGoesWhenItsTimeIsOver) {
  const auto alerts = stage->GetCharAlert(match()->_players.front()->PlayerID());
  const auto first = alerts->OnShowAlert("INGAME_STATUS_ALERT_BETTING");
  ASSERT_TRUE(first);
  const auto second = alerts->OnShowAlert("INGAME_STATUS_ALERT_LOAN", 1.0f);
  EXPECT_FALSE(first->active());
  EXPECT_TRUE(second->active());
  pass(1.5);
  EXPECT_FALSE(second->active());
  EXPECT_EQ(alerts->OnShowAlert("INGAME_STATUS_ALERT_BETTING"), first);
  EXPECT_FALSE(alerts->OnShowAlert("INGAME_STATUS_ALERT_THAT_NOBODY_DREW"));
}

TEST_F(MatchStageTest, AMultipliedTollIsWrittenOverItsBlock) {
  BoardBlock& block = *match()->GetBlock(BoardBlock::BT_DEAL);
  const auto marker = stage->GetBlockMultiplyTollAlert(block.Id());
  ASSERT_TRUE(marker);
  const auto written = [&] {
    std::string text;
    for (const char* place : {"number_position", "number_position_0", "number_position_1",
                              "number_position_2", "number_dot", "number_position_3"}) {
      const auto found = marker->object().findDeep(place);
      if (std::string_view(place) == "number_dot" && found->active()) text += '.';
      for (int digit = 0; digit < 10; ++digit)
        if (const auto one = found->find("number_" + std::to_string(digit)); one && one->active())
          text += std::to_string(digit);
    }
    return text;
  };
  BUFF_INFO buff;
  buff.buffType = BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL;
  buff.isImmortal = true;
  buff.remainTurnCount = -1;
  for (const auto& [value, text] :
       {std::pair{2.5, "2.5"}, {2.0, "2"}, {12.25, "12.2"}, {120.5, "120"}, {1.0, "1"}}) {
    buff.value = value;
    if (block.GetBuffControl().GetBuffByType(buff.buffType))
      block.GetBuffControl().ModifyBuff(buff);
    else
      block.GetBuffControl().AddBuff(buff);
    pass(0.6);
    EXPECT_TRUE(marker->object().active());
    EXPECT_EQ(written(), text);
  }
  block.GetBuffControl().RemoveBuff(buff.buffType);
  pass(0.6);
  EXPECT_FALSE(marker->object().active());
}

}  // namespace
