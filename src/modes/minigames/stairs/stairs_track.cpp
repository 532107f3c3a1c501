#include "modes/minigames/stairs/stairs_track.h"

#include <algorithm>
#include <cmath>

#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/random.h"

namespace stairs {

namespace {

constexpr int32_t turn = 2;
const DataManager& tables() { return DataManager::get(); }

}  // namespace

ENVIROMENT GetEnviroment(float distance) {
  const float time = std::fmod(distance, dayLength);
  if (time < 0) return ENVIROMENT::NONE;
  return ENVIROMENT(1 + std::min(int(time / (dayLength / 4)), 3));
}

void Track::Clear() { _blockTree.clear(); }

const MinigamePreset* Track::GetPreset(int32_t step) {
  std::vector<const MinigamePreset*> usable;
  int32_t sum = 0;
  for (const MinigamePreset& preset : tables()._minigamePresetInfo)
    if (preset.step_limit <= step && !preset.blockList.empty())
      usable.push_back(&preset), sum += std::max(preset.ratio, 0);
  if (usable.empty()) return nullptr;
  if (usable.size() == 1) return _prevPreset = usable.front();
  constexpr int tries = 1000;  // the weights may leave only the last one
  for (int i = 0; i < tries; ++i) {
    int32_t drawn = engine::random::range(0, sum + 1);
    const auto found = std::ranges::find_if(
        usable, [&](const MinigamePreset* preset) { return (drawn -= preset->ratio) <= 0; });
    if (found != usable.end() && *found != _prevPreset) return _prevPreset = *found;
  }
  return _prevPreset = usable.front();
}

void Track::CreateBlockTree() {
  const int32_t start = BlockIndex();
  while (BlockIndex() - start < MAX_BLOCK_TREE) {
    const MinigamePreset* preset = GetPreset(BlockIndex());
    if (!preset) {
      engine::logErrorOnce("minigame_block_preset: no row for step " + std::to_string(BlockIndex()));
      _blockTree.resize(start + MAX_BLOCK_TREE);  // straight on
      return;
    }
    _blockTree.insert(_blockTree.end(), preset->blockList.begin(), preset->blockList.end());
  }
}

void Track::CreateItemTree() {
  _itemTree.clear();
  for (const MinigameItem& item : tables()._minigameItemInfo) {
    std::vector<int32_t> free;
    for (int32_t step = item.minStep; step <= item.maxStep; ++step)
      if (!_itemTree.contains(step)) free.push_back(step);
    for (int64_t left = item.count; left > 0 && !free.empty(); --left) {
      const auto drawn = free.begin() + engine::random::range(0, int(free.size()));
      _itemTree.emplace(*drawn, item.id);
      free.erase(drawn);
    }
  }
}

bool Track::isTurn(int32_t step) const {
  return step >= 0 && step < BlockIndex() && _blockTree[step] == turn;
}

int32_t Track::itemAt(int32_t step) const {
  const auto found = _itemTree.find(step);
  return found == _itemTree.end() ? 0 : found->second;
}

}  // namespace stairs
