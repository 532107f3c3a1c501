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

// Draws one by weight, out of those whose weights add up to `sum`.
const MinigamePreset* draw(const std::vector<const MinigamePreset*>& presets, int32_t sum) {
  int32_t drawn = engine::random::range(0, sum + 1);
  for (const MinigamePreset* preset : presets) {
    drawn -= preset->ratio;
    if (drawn <= 0) return preset;
  }
  return nullptr;
}

}  // namespace

ENVIROMENT GetEnvironment(float distance) {
  const float time = std::fmod(distance, dayLength);
  if (time < 0) return ENVIROMENT::NONE;
  return ENVIROMENT(1 + std::min(int(time / (dayLength / 4)), 3));
}

void Track::Clear() { blockTree_.clear(); }

const MinigamePreset* Track::GetPreset(int32_t step) const {
  std::vector<const MinigamePreset*> usable;
  int32_t sum = 0;
  for (const MinigamePreset& preset : tables()._minigamePresetInfo)
    if (preset.step_limit <= step && !preset.blockList.empty()) {
      usable.push_back(&preset);
      sum += std::max(preset.ratio, 0);
    }
  if (usable.empty()) return nullptr;
  if (usable.size() == 1) return usable.front();
  constexpr int tries = 1000;  // the weights may leave only the last preset
  for (int i = 0; i < tries; ++i) {
    const MinigamePreset* next = draw(usable, sum);
    if (next && next != prevPreset_) return next;
  }
  return usable.front();
}

void Track::CreateBlockTree() {
  const int32_t start = BlockIndex();
  while (BlockIndex() - start < MAX_BLOCK_TREE) {
    const MinigamePreset* preset = GetPreset(BlockIndex());
    if (!preset) {
      engine::logErrorOnce("minigame_block_preset: no row for step " + std::to_string(BlockIndex()));
      blockTree_.resize(start + MAX_BLOCK_TREE);  // straight on
      return;
    }
    prevPreset_ = preset;
    blockTree_.insert(blockTree_.end(), preset->blockList.begin(), preset->blockList.end());
  }
}

int32_t countOf(const MinigameItem& item) {
  constexpr int64_t most = 100;  // each is an object, and a table may have any number
  return static_cast<int32_t>(std::min<int64_t>(item.count, most));
}

void Track::CreateItemTree() {
  itemTree_.clear();
  for (const MinigameItem& item : tables()._minigameItemInfo) {
    if (item.maxStep < item.minStep) continue;
    // Counted and not listed: an item may lie anywhere up to a step that nobody reaches.
    const auto first = [&] { return itemTree_.lower_bound(item.minStep); };
    int64_t free = int64_t{item.maxStep} - item.minStep + 1 -
                   std::distance(first(), itemTree_.upper_bound(item.maxStep));
    for (int32_t left = countOf(item); left > 0 && free > 0; --left, --free) {
      const int64_t most = std::numeric_limits<int32_t>::max();
      int64_t step = item.minStep + int64_t{engine::random::range(0, int32_t(std::min(free, most)))};
      for (auto taken = first(); taken != itemTree_.end() && taken->first <= step; ++taken) ++step;
      itemTree_.emplace(int32_t(step), item.id);
    }
  }
}

bool Track::isTurn(int32_t step) const {
  return step >= 0 && step < BlockIndex() && blockTree_[step] == turn;
}

std::optional<int32_t> Track::itemAt(int32_t step) const {
  const auto found = itemTree_.find(step);
  return found == itemTree_.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace stairs
