#include "engine/memory.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include "engine/device.h"

namespace {

TEST(Memory, WhatIsFreeCanGoBackToTheSystem) {
  constexpr size_t megabytes = 64;
  std::vector<std::unique_ptr<std::array<char, 1 << 14>>> blocks;
  for (size_t i = 0; i < megabytes * 64; ++i) blocks.push_back(std::make_unique<std::array<char, 1 << 14>>());
  if (mallinfo2().uordblks < megabytes << 20) GTEST_SKIP() << "a sanitizer's allocator keeps its own books";
  const auto last = std::move(blocks.back());  // the heap can't end before it
  blocks.clear();
  const int64_t taken = engine::device::memory().used;
  engine::returnMemory();
  EXPECT_LT(engine::device::memory().used, taken - int64_t(megabytes << 19));
}

}  // namespace
