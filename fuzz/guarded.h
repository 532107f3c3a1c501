// The system's decoders are compiled without sanitizers. What they write behind a buffer of ours is noticed because
// the memory ends there: while `Guarded` lives, each block is followed by a page that nobody may touch.
#pragma once

#include <sys/mman.h>

#include <cstdlib>
#include <new>

struct Guarded {
  struct Block {
    void *start, *map;
    size_t size;
  };
  static inline Block blocks[256] = {};
  static inline bool isOn = false;
  Guarded() { isOn = true; }
  ~Guarded() { isOn = false; }

  static void* take(size_t size) {
    constexpr size_t page = 4096, alignment = 16;
    const size_t used = (size + alignment - 1) / alignment * alignment,
                 pages = (used + page - 1) / page * page;
    for (Block& block : blocks) {
      if (block.start != nullptr) continue;
      void* const map =
          mmap(nullptr, pages + page, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
      if (map == MAP_FAILED) return nullptr;
      mprotect(static_cast<char*>(map) + pages, page, PROT_NONE);
      block = {static_cast<char*>(map) + pages - used, map, pages + page};
      return block.start;
    }
    return nullptr;
  }
  static bool giveBack(void* start) {
    for (Block& block : blocks) {
      if (start == nullptr || block.start != start) continue;
      munmap(block.map, block.size);
      block = {};
      return true;
    }
    return false;
  }
};

void* operator new(size_t size) {
  if (Guarded::isOn)
    if (void* const block = Guarded::take(size)) return block;
  if (void* const block = std::malloc(size)) return block;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept { return std::malloc(size); }
void operator delete(void* block) noexcept {
  if (!Guarded::giveBack(block)) std::free(block);
}
void operator delete(void* block, size_t) noexcept { operator delete(block); }
