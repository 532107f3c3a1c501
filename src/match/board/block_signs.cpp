#include "match/board/block_signs.h"

#include "engine/assets.h"
#include "engine/sprite_renderer.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "ui/find.h"

using Block = BoardBlock;

namespace {

engine::Ref<engine::SpriteRenderer> pictureOn(const MatchStage& stage, int32_t blockId,
                                              std::string_view path) {
  const auto part = partOfBlock(stage, blockId, path);
  return part ? part->get<engine::SpriteRenderer>() : nullptr;
}

void showOnAllBlocks(const MatchStage& stage, std::string_view name, bool isOn) {
  for (const auto& block : stage.main()._blocks)
    if (const auto mount = partOfBlock(stage, block->Id(), "block_ani/building_mount"))
      if (const auto part = util::FindChildRecursive(*mount, name)) part->setActive(isOn);
}

}  // namespace

BlockMood moodOfChangeTo(int32_t blockType) {
  switch (blockType) {
    case Block::BT_GET_ACQUIRING:
    case Block::BT_ROBBERY:
    case Block::BT_SELECT_TELEPORT:
    case Block::BT_GET_BLOCK_BY_COUNT:
      return BlockMood::good;
    case Block::BT_DONATE_BLOCK:
    case Block::BT_TORNADO:
      return BlockMood::bad;
    default:
      return BlockMood::other;
  }
}

std::string signOfBlockType(int32_t blockType) {
  const std::string sign = "Sprite/block_sign/tile00_" + std::to_string(blockType);
  return engine::assets::exists(sign, "webp") ? sign : "";
}

void showSignOfType(const MatchStage& stage, const Block& block) {
  constexpr const char* grounds[] = {"board/blocks_good", "board/blocks_gray",
                                     "board/blocks_bad"};  // by BlockMood
  if (const auto sign = pictureOn(stage, block.Id(), "block_ani/tile00_d_01_03"))
    sign->setPicture(signOfBlockType(block.BlockType()));
  if (const auto ground = pictureOn(stage, block.Id(), "block_ani/block_good")) {
    const float light = block.IsDark ? 0.5f : 1;
    ground->setPicture(grounds[static_cast<size_t>(moodOfChangeTo(block.BlockType()))]);
    ground->color = {light, light, light};
  }
}

engine::Routine ChangeBlockPictogram(const MatchStage& stage, int32_t blockId) {
  constexpr const char* flashes[] = {"eff_block_1", "eff_block_2", "eff_block_3"};  // by BlockMood
  const Block& block = stage.main().ExpectBlock(blockId);
  const auto mood = static_cast<size_t>(moodOfChangeTo(block.BlockType()));
  const auto flash = keptOnBlock(stage, blockId, flashes[mood], "Effect/Prefab/ingame/");
  if (flash) flash->setActive(false);
  co_await engine::seconds(0.7);
  if (flash) flash->setActive(true);
  co_await engine::seconds(2);
  if (flash) flash->setActive(false);
  showSignOfType(stage, block);
}

void AllBuildingControl(const MatchStage& stage, bool isOn) {
  showOnAllBlocks(stage, "INGAME_OBJECT_BUILDING", isOn);
}

void AllBuildingEffControl(const MatchStage& stage, bool isOn) {
  showOnAllBlocks(stage, "eff_ghost_start_looping", isOn);
}

void AllBlockNameControl(const MatchStage& stage, bool isOn) {
  for (const auto& sprite : stage._goMapBlock->allInChildren<engine::SpriteRenderer>(true))
    if (sprite->picture().find("tile00") != std::string::npos) sprite->object().setActive(isOn);
}
