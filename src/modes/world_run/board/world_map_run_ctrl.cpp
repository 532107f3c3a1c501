/*
 * Builds the ring of blocks and keeps what each of them shows in step with the run. Initialize
 * supplies the places from which Create makes the blocks, so it has to come first; ReCreate and
 * ReCreateByHalfHalf then change only what existing blocks show. Clips of the steps reach a block
 * through GetBlock, which answers an index outside the ring with null. A second component plays
 * one clip on its own object and destroys that object afterwards.
 */
#include "modes/world_run/board/world_map_run_ctrl.h"

#include "engine/assets.h"
#include "match/board/board_place.h"
#include "match/pieces/ingame_character.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/run_event_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/format.h"
#include "ui/awaited_motions.h"

using engine::Ref;

namespace {

const engine::ComponentClass<WorldMapRunCtrl> registered{"WorldMapRunCtrl"};
const engine::ComponentClass<WaitAnimationAsync> waitRegistered{"WaitAnimationAsync"};

constexpr std::string_view mainSpriteName = "ingame_sprite_block_worldrun";

engine::SpritePtr GetSprite(std::string_view name) {
  return name.empty() ? nullptr : engine::assets::sprite(mainSpriteName, name);
}

}  // namespace

void WorldMapRunCtrl::Initialize(RunEventCtrl& runEventCtrl, std::vector<engine::Vec3> blockRunPositions) {
  blockRunPositions_ = std::move(blockRunPositions);
  const auto play = [this](int32_t index, const std::string& clip) {
    if (const auto block = GetBlock(index)) block->Play(clip);
  };
  runEventCtrl.OnCurrentRegionAnimation.listen(
      *this, [play](const std::string& clip, const Ref<ingame_character>& character) {
        if (character) play(character->CurrentBlock, clip);
      });
  runEventCtrl.OnNextRegionAnimation.listen(
      *this, [play](const std::string& clip, const Ref<ingame_character>& character) {
        if (character) play(character->NextBlock, clip);
      });
}

void WorldMapRunCtrl::Create(const MAP_RUN_INFO& map) {
  // Only the address is kept, so the row has to live until another map replaces it.
  _mapRunInfo = &map;
  for (const engine::Vec3& place : blockRunPositions_) {
    const auto made = engine::assets::instantiate("Prefab/Run/Map/Block_Run", &object());
    // Leaves early with the blocks made so far, which then have not been linked into a ring.
    if (!made) return;
    const auto index = static_cast<int32_t>(_blockRuns.size());
    made->setWorldPosition({place.x, place.y, place.y * depthByHeight});
    made->setName(text::format("{0}_{1:D2}", made->name(), index));
    auto& block = made->getOrAdd<BlockRun>();
    block.Initialize(index, GetSprite);
    // show looks the block up by its _index, so Initialize has to have set that.
    show(block);
    _blockRuns.emplace_back(block);
  }
  const size_t count = _blockRuns.size();
  // Closes the ring at both ends: of 24 blocks, 23 gets (23 + 1) % 24 = 0 as its next and 0 gets
  // (0 + 24 - 1) % 24 = 23 as its previous. Adding count first keeps the unsigned value from
  // wrapping below zero.
  for (size_t i = 0; i < count; ++i) {
    _blockRuns[i]->_next = _blockRuns[(i + 1) % count];
    _blockRuns[i]->_prev = _blockRuns[(i + count - 1) % count];
  }
  // The blocks were placed in world coordinates before this move and shift along with their
  // parent.
  object().setWorldPosition(boardPlace);
}

void WorldMapRunCtrl::ReCreate(const MAP_RUN_INFO& map) {
  _mapRunInfo = &map;
  for (const auto& block : _blockRuns) show(*block);
}

Ref<BlockRun> WorldMapRunCtrl::ReCreateByHalfHalf(int32_t blockIndex, int32_t changedBlockId) {
  const auto block = GetBlock(blockIndex);
  if (block)
    block->SetBlockRunInfo(run::blockInfo(changedBlockId),
                           worldRun().userWorldRunInfo.halfHalfBlocks.at(blockIndex) > 0);
  return block;
}

void WorldMapRunCtrl::show(BlockRun& block) const {
  const USER_WORLD_RUN_INFO_RX& run = worldRun().userWorldRunInfo;
  block.SetBlockRunInfo(run.GetBlockInfo(_mapRunInfo, block._index), run.halfHalfBlocks.at(block._index) > 0);
}

Ref<BlockRun> WorldMapRunCtrl::GetBlock(int32_t index) const {
  return index >= 0 && index < std::ssize(_blockRuns) ? _blockRuns[index] : nullptr;
}

// --- a clip that takes its object away

engine::Pending WaitAnimationAsync::PlayAnimationAsync(std::string_view clip) const {
  return util::WaitAnimation(object(), clip);
}

engine::Routine WaitAnimationAsync::PlayAnimationAsync() {
  // Without a clip player, or with a name that is empty or only spaces, the object stays instead
  // of being destroyed.
  if (!object().get<engine::ClipPlayer>() || _aniName.find_first_not_of(' ') == std::string::npos) co_return;
  co_await PlayAnimationAsync(_aniName);
  object().destroy();
}
