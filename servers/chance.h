#pragma once

#include <cstdint>
#include <functional>
#include <iterator>

namespace servers {

// Random numbers that repeat for a seed and leave the client's generator alone.
class Chance {
 public:
  explicit Chance(uint64_t seed) : state_(seed) {}

  uint64_t next() {  // SplitMix64
    uint64_t z = state_ += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
  }
  int64_t between(int64_t least, int64_t most) {
    return most <= least ? least : least + static_cast<int64_t>(next() % uint64_t(most - least + 1));
  }
  const auto& among(const auto& items) { return items[between(0, std::ssize(items) - 1)]; }

  // One of the rows, by their weights: `chance.weighted(prizes, &Prize::weight)`. None when all weigh
  // nothing.
  auto weighted(const auto& rows, auto weightOf) -> decltype(&*std::begin(rows)) {
    int64_t sum = 0;
    for (const auto& row : rows) sum += std::invoke(weightOf, row);
    int64_t lot = between(1, sum);
    for (const auto& row : rows) {
      lot -= std::invoke(weightOf, row);
      if (lot <= 0) return &row;
    }
    return nullptr;
  }

 private:
  uint64_t state_;
};

}  // namespace servers
