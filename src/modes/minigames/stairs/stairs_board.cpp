#include "modes/minigames/stairs/stairs_board.h"

#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/random.h"

namespace stairs {

namespace {

constexpr int32_t pieces = 30, eachFrame = 5;

// 1 or 2, or 0 for none. No two blocks in a row have fog.
int32_t drawFog(int32_t before, int32_t below, int32_t most) {
  if (before != 0) return 0;
  for (const int32_t fog : {1, 2})
    if (engine::random::range(0, most + 1) < below) return fog;
  return 0;
}

}  // namespace

void Board::Clear() {
  track.Clear();
  LastIndex = 0;
  passed.clear();
}

engine::Routine Board::fillPools() {
  for (int32_t i = 0; i < pieces; ++i) {
    if (const auto cloud = engine::assets::instantiate("Prefab/minigame/MINIGAME_CLOUD", GoBlockPivot.get()))
      clouds_.emplace_back(*cloud);
    if (i % eachFrame == 0) co_await engine::nextFrame();
  }
  for (const MinigameItem& item : tables()._minigameItemInfo) {
    items_[item.id].fill(countOf(item), "Prefab/minigame/MINIGAME_ITEM_INGAME", *poolRoot_);
    co_await engine::nextFrame();
  }
  for (int32_t i = 0; i < pieces; i += eachFrame) {
    decorations_.fill(eachFrame, "Prefab/minigame/MINIGAME_RANDOM_BLOCK", *GoBlockPivot);
    co_await engine::nextFrame();
  }
}

engine::Routine Board::Load() {
  if (!isMade_) co_await fillPools();
  isMade_ = true;
  for (const auto& [id, pool] : items_) pool.hide();
  track.CreateItemTree();
  track.CreateBlockTree();
  int32_t fog = 0;
  for (int32_t i = 0; i < MAX_BLOCK; ++i) {
    if (i >= std::ssize(Blocks)) {
      const auto made = engine::assets::instantiate("Prefab/minigame/MINIGAME_BLOCK", GoBlockPivot.get());
      if (!made) co_return;
      Blocks.emplace_back(*made);
    }
    fog = drawFog(fog, 30, 100);
    place(Blocks[i], fog, i == 0);
    if (i % eachFrame == 0) co_await engine::nextFrame();
  }
}

void Board::place(MinigameBlock& block, int32_t fog, bool isFirst) {
  MinigameBlock::Place next;
  next.index = LastIndex;
  next.fog = fog;
  if (!isFirst) {
    const engine::Vec3 below = LastBlock->object().position();
    next.position = engine::Vec2(below + offset(LastBlock->Direction()));
    next.isTurn = track.isTurn(LastIndex);
    next.direction = next.isTurn ? opposite(LastBlock->Direction()) : LastBlock->Direction();
    LastBlock->Next = &block;
  }
  if (const auto item = track.itemAt(LastIndex)) next.item = items_[*item].pop("lack item object");
  if (engine::random::range(0, 10) <= 3) next.decoration = decorations_.pop("lack random block object");
  block.SetBlock(next);
  block.Next = nullptr;
  LastBlock = &block;
  ++LastIndex;
}

void Board::RecycleBlock(bool isFever) {
  constexpr size_t kept = 9;
  if (passed.size() <= kept) return;
  int32_t fog = 0;
  const auto end = passed.end() - kept;
  for (auto block = passed.begin(); block != end; ++block) {
    fog = drawFog(fog, 3, 10);
    place(**block, fog);
    if (isFever) (*block)->SetFever(true);
  }
  passed.erase(passed.begin(), end);
}

void Board::RecycleCloud(const MinigameBlock* current) {
  for (const MinigameCloud& cloud : clouds_) cloud.SetCloud(GoBlockPivot->position().y, current);
}

void Board::SetFever(bool flag) {
  for (MinigameBlock& block : Blocks) block.SetFever(flag);
}

}  // namespace stairs
