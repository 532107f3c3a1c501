#include "engine/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <cstdint>
#include <cstdlib>

namespace engine {

void reserveMemory(int megabytes) {
#ifdef __GLIBC__
  constexpr int most = 32 << 20;  // where it goes by itself once large blocks have been freed
  mallopt(M_MMAP_THRESHOLD, most);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_ARENA_MAX, 1);  // each thread would keep what it lets go for itself
  mallopt(M_TOP_PAD, megabytes << 20);
  // What does not fit lets the heap grow by all of that. The system hands it out here, in large pages.
  const uintptr_t page = sysconf(_SC_PAGESIZE);
  void* const block = std::malloc(1 << 20);
  const uintptr_t from = (uintptr_t(block) + page) / page * page;
  const size_t size = uintptr_t(sbrk(0)) - from;
  madvise(reinterpret_cast<void*>(from), size, MADV_HUGEPAGE);
  madvise(reinterpret_cast<void*>(from), size, MADV_POPULATE_WRITE);
  std::free(block);
#endif
}

}  // namespace engine
