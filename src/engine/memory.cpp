#include "engine/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <cstdint>
#include <cstdlib>
#include <thread>

namespace engine {

void reserveMemory(int megabytes) {
#ifdef __GLIBC__
  // Larger blocks come from the system one by one. The allocator raises the limit to this by itself, but only
  // after such blocks have been freed.
  constexpr int largestOfHeap = 32 << 20;
  mallopt(M_MMAP_THRESHOLD, largestOfHeap);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_ARENA_MAX, 1);  // otherwise each thread would keep the memory that it frees for itself
  mallopt(M_TOP_PAD, megabytes << 20);
  // This block does not fit into the heap, which then grows by the whole reserve. Asked for here, the system
  // hands that out in large pages.
  constexpr uintptr_t page = 2 << 20;
  void* const block = std::malloc(1 << 20);
  const uintptr_t from = (uintptr_t(block) + page) / page * page, end = uintptr_t(sbrk(0)) / page * page;
  std::free(block);
  madvise(reinterpret_cast<void*>(from), end - from, MADV_HUGEPAGE);
  // Done on another thread, so that the first picture does not wait. Done page by page, because a thread that
  // maps a file has to wait for the page in hand.
  static std::jthread beside;
  beside = std::jthread([=](const std::stop_token& stop) {
    for (uintptr_t at = from; at < end && !stop.stop_requested(); at += page)
      madvise(reinterpret_cast<void*>(at), page, MADV_POPULATE_WRITE);
  });
#endif
}

void returnMemory() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

}  // namespace engine
