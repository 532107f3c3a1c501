#include "engine/clip.h"
#include "match/board/stage_parts.h"
#include "match/core/causes.h"
#include "match/effects/placement_looks.h"
#include "match/local/test_match.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "net/messages/match_board.h"

namespace {

using Placements = DrawnMatch;

TEST_F(Placements, PutThePieceOnTheBlockUnlessTheMoveWasStopped) {
  const Player& player = *match()->_players.front();
  int arrived = 0;
  stage->arrived.listen(*stage, [&](int64_t) { ++arrived; });

  struct Case {
    int32_t cause, block, ends;
  };
  constexpr int32_t shield = cause::pieceShield, push = 18, teleport = 144, dimension = 28, portal = 264,
                    rubber = 1077;
  int moves = 0;
  for (const auto& [cause, block, ends] : {Case{-1, 5, 5},
                                           {shield, 7, 5},
                                           {rubber, -1, 5},
                                           {push, 8, 8},
                                           {teleport, 2, 2},
                                           {dimension, 9, 9},
                                           {portal, 4, 4}}) {
    P_GC_MOVE_TO_BLOCK message;
    message.causeType = cause;
    message.blockID = block;
    receive(message, player.PlayerID());
    if (ends == block) ++moves;
    pass(5);
    const auto piece = stage->GetIngameCharacter(player.PlayerID());
    EXPECT_EQ(player.CurrentBlockId(), ends) << "cause " << cause;
    EXPECT_EQ(piece->CurrentBlock, ends) << "cause " << cause;
    EXPECT_TRUE(piece->IsShown()) << "cause " << cause;
    EXPECT_EQ(arrived, moves) << "cause " << cause;
    EXPECT_LT((piece->object().worldPosition() - stage->GetMount(ends)->worldPosition()).length(), 0.01f);
  }
}

using PlacementLooks = ScriptedMatch;

TEST_F(PlacementLooks, EachBringsThePieceToItsBlockAndLeavesItSeen) {
  begin("room seats=2\nblock 4 owner=2 grade=1");
  for (int32_t to = 1; const int32_t cause : causesOfPlacements()) {
    if (cause == cause::pieceShield) continue;  // only keeps the piece where it is
    play("MOVE_TO_BLOCK playerID=1 causePlayerId=2 blockID=" + std::to_string(to) +
         " causeType=" + std::to_string(cause));
    EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, to) << cause;
    EXPECT_TRUE(stage().GetIngameCharacter(1)->IsShown()) << cause;
    to = 5 - to;
  }
}

TEST_F(PlacementLooks, SomeShowTheEffectOfTheirCause) {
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
    for (int i = 0; i < 40 && !isSeen; ++i) {
      pass(0.2);
      isSeen = shown(effect).alive();
    }
    EXPECT_TRUE(isSeen) << effect;
    settle();
    pass(1);
    EXPECT_TRUE(stage().GetIngameCharacter(1)->IsShown());
    EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, to++);
  }
}

TEST_F(PlacementLooks, WhatStandsOnABlockStirsWhenItMovesAPiece) {
  begin("room seats=2");
  struct Case {
    int32_t cause;
    bool isAtStart;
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

TEST_F(PlacementLooks, APieceThatIsThrownAboutComesToRestAsItWas) {
  begin("room seats=2");
  const auto body = stage().GetIngameCharacter(1)->RenderObject()->find("main/body");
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

}  // namespace
