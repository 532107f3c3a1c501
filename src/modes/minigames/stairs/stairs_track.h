// What lies ahead on the stairs, as far as it is known: where they turn, and where items lie. No widgets
// here.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/math.h"

struct MinigameItem;
struct MinigamePreset;

namespace stairs {

enum class DIRECTION { RIGHT = 1, LEFT = 2 };
enum class ENVIROMENT { NONE, DAY, EVENING, NIGHT, DAWN };

inline constexpr float MAX_INPUT_TIME = 0.08f;  // seconds in which the board follows a step
inline constexpr int32_t MAX_BLOCK = 60;
inline constexpr float WIDTH = 0.677f, HEIGHT = 0.46f;  // from one step to the next

constexpr DIRECTION opposite(DIRECTION way) {
  return way == DIRECTION::RIGHT ? DIRECTION::LEFT : DIRECTION::RIGHT;
}
constexpr engine::Vec3 offset(DIRECTION way) { return {way == DIRECTION::RIGHT ? WIDTH : -WIDTH, HEIGHT, 0}; }

inline constexpr float dayLength = 23.88f;  // in height; a quarter for each part of the day
ENVIROMENT GetEnvironment(float distance);

int32_t countOf(const MinigameItem& item);  // so many lie on the way

class Track {
 public:
  static constexpr int32_t MAX_BLOCK_TREE = 500;  // steps that are added at least

  void Clear();  // for a new game; it doesn't begin with the preset that ended the last one
  void CreateBlockTree();
  void CreateItemTree();

  int32_t BlockIndex() const { return int32_t(blockTree_.size()); }  // so many steps are known
  bool isTurn(int32_t step) const;
  std::optional<int32_t> itemAt(int32_t step) const;
  const std::map<int32_t, int32_t>& ItemTree() const { return itemTree_; }

 private:
  const MinigamePreset* GetPreset(int32_t step) const;  // by weight; not the one before if there is another

  std::vector<int32_t> blockTree_;
  std::map<int32_t, int32_t> itemTree_;
  const MinigamePreset* prevPreset_ = nullptr;
};

}  // namespace stairs
