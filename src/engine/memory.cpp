#include "engine/memory.h"

#include <malloc.h>

#include <climits>
#include <vector>

namespace engine {

void reserveMemory(int megabytes) {
#ifdef __GLIBC__
  constexpr int most = 32 << 20;  // where it goes by itself once large blocks have been freed
  mallopt(M_MMAP_THRESHOLD, most);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
#endif
  const std::vector<std::vector<char>> written(megabytes, std::vector<char>(1 << 20, 1));
}

}  // namespace engine
