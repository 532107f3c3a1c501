/*
 * Checks which blocks BlockHighlight lifts, frames and darkens, and that switching it off brings
 * the board back. The tests on Highlights call the component directly on a drawn match and read
 * heights, frame lines and sprite colours from the stage. Those on LightAndDark start a scripted
 * match, where a turn or a direct call makes blocks dark. Heights and colours are changed relative
 * to what they were, so the tests take them down before the first call and compare again after the
 * last.
 */
#include "match/effects/block_highlight.h"

#include "data/records/effect_types.h"
#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/local/test_match.h"
#include "match/script/test_script.h"

namespace {

struct Highlights : DrawnMatch {
  Highlights() : main(match()), highlight(main->object().get<BlockHighlight>()) {}

  float height(int32_t block) const { return stage->GetRegion(block)->position().y; }
  // Red stands for the whole colour here, since darkening multiplies the colour by one factor.
  // Only one sprite of the block is read.
  float light(int32_t block) const {
    return stage->GetRegion(block)->inChildren<engine::SpriteRenderer>(true)->color.r;
  }

  engine::Ref<ingame_main> main;
  engine::Ref<BlockHighlight> highlight;
};

TEST_F(Highlights, LiftWhatCanBePickedOnceAndDarkenTheRest) {
  main->ExpectBlock(1).SetOwnerAndGrade(main->CurrentMyPlayerID, 1, false, -1);
  main->ExpectBlock(2).SetOwnerAndGrade(main->_players.back()->PlayerID(), 1, false, -1);
  const float mine = height(1), others = height(2), bright = light(2);
  // The second round asks for what is already shown. A lift that added up would leave block 1 at
  // 0.4 above its old height, and a second darkening would leave block 2 at a quarter of its
  // brightness instead of half.
  for (int i = 0; i < 2; ++i) highlight->VisibleBlockLine({.ownerType = 1}, true);
  EXPECT_FLOAT_EQ(height(1), mine + 0.2f);
  EXPECT_TRUE(stage->GetRegionLine(1)->active());
  EXPECT_FALSE(main->ExpectBlock(1).IsDark);
  EXPECT_FLOAT_EQ(height(2), others);
  EXPECT_FLOAT_EQ(light(2), bright / 2);
  EXPECT_TRUE(main->ExpectBlock(0).IsDark);

  // The filter is empty although the blocks were picked by owner, so switching off must not depend
  // on getting the same filter again.
  highlight->VisibleBlockLine({}, false);
  EXPECT_FLOAT_EQ(height(1), mine);
  EXPECT_FALSE(stage->GetRegionLine(1)->active());
  EXPECT_FLOAT_EQ(light(2), bright);
}

TEST_F(Highlights, TellWhatTheyHaveDarkenedToWhoLightsItAgain) {
  std::vector<const BoardBlock*> dark;
  highlight->VisibleBlockLineWithEffectWithDark({.blockType = BoardBlock::BT_RESORT}, true, dark);
  const auto resorts =
      main->GetBlockCount([](const auto& b) { return b.BlockType() == BoardBlock::BT_RESORT; });
  EXPECT_EQ(std::ssize(dark) + resorts, std::ssize(main->_blocks));
  highlight->ChangeAllBlockDark(false);
  // Everything has been lit by now, and the call that switches off must still leave the list at
  // all blocks but the resorts, neither emptied nor filled twice.
  highlight->VisibleBlockLineWithEffectWithDark({.blockType = BoardBlock::BT_RESORT}, false, dark);
  EXPECT_EQ(std::ssize(dark) + resorts, std::ssize(main->_blocks));
}

TEST_F(Highlights, ReachSoManyBlocksAndOnlyNearPlayers) {
  const BoardBlock& start = *main->GetBlock(0);
  highlight->frame(blocksIn(*main, {start, 3}, {}), true);
  const auto framed = [&] {
    return main->GetBlockCount([&](const auto& b) { return stage->GetRegionLine(b.Id())->active(); });
  };
  EXPECT_EQ(framed(), 3);
  highlight->frame(blocksIn(*main, {start, 3}, {}), false);
  // Everybody stands on the start.
  highlight->frame(blocksIn(*main, {start, 6}, {.playerRange = 2}), true);
  // Of the six blocks only those near a player stay, so the range of players narrows the list
  // after the count has been applied.
  EXPECT_EQ(framed(), 2);
  EXPECT_TRUE(stage->GetRegionLine(2)->active());
}

TEST_F(Highlights, FlashTheTargetsOfABuffSlotForAMoment) {
  const float before = height(3), bright = light(4);
  // The -1 names no block and must do no harm. The heights are read with no time passed, so the
  // routine has to lift and darken in its first step.
  highlight->start(highlight->ShowBuffSlotTargetBlock({3, -1}));
  EXPECT_FLOAT_EQ(height(3), before + 0.2f);
  EXPECT_FLOAT_EQ(light(4), bright / 2);
  pass(3);
  EXPECT_FLOAT_EQ(height(3), before);
  EXPECT_FLOAT_EQ(light(4), bright);
}

using LightAndDark = ScriptedMatch;

TEST_F(LightAndDark, WhatComesOntoADarkBlockHasItsOwnColoursInTheLight) {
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
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  ASSERT_TRUE(block(22).IsDark);
  // The figure arrives while the block is dark and must be darkened with it. Otherwise the light
  // would double colours that were never halved: 1 would become 2, where 0.5 comes back to 1.
  addPanda(22);
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18 diceNum=2 diceId=3");
  ASSERT_FALSE(block(22).IsDark);
  addPanda(20);
  EXPECT_EQ(colorsOn(22), colorsOn(20));
}

TEST_F(LightAndDark, LightsStandOnWhatMayBePicked) {
  begin(
      "room seats=2\nblock 1 owner=1 grade=1\nblock 2 owner=1 grade=2\nblock 8 owner=2 grade=1\nmap "
      "mapAbilityID=" +
      std::to_string(MAP_ABILITY_TYPE::MAT_CHAMPION));
  std::vector<const BoardBlock*> dark;
  main().object().get<BlockHighlight>()->VisibleBlockLineWithEffectWithDark({.ownerType = 1}, true, dark);
  pass(0.5);
  picture("pick_a_block");
  for (const auto& [id, isMine] : {std::pair{1, true}, {2, true}, {8, false}}) {
    const auto light = stage().GetRegion(id)->findDeep("eff_champion_superplay_selection");
    EXPECT_EQ(light && light->activeInHierarchy(), isMine) << id;
  }
  main().object().get<BlockHighlight>()->VisibleBlockLineWithEffectWithDark({.ownerType = 1}, false, dark);
  main().object().get<BlockHighlight>()->ChangeAllBlockDark(false);
  EXPECT_FALSE(shown("eff_champion_superplay_selection"));
}

}  // namespace
