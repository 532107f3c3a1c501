// Plays wild messages into a logged-in client. An input's first byte chooses the lobby or a match; each eight
// bytes after it are the seed of one message.
#include <cstdio>

#include "match/entry/test_wild.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  WildClient client(data[0] % 4 != 0);
  for (size_t at = 1; at + sizeof(uint64_t) <= size; at += sizeof(uint64_t)) {
    uint64_t seed = 0;
    std::memcpy(&seed, data + at, sizeof seed);
    client.feed(seed);
  }
  if (const std::string message = client.stuckAt(); !message.empty()) {
    std::fprintf(stderr, "The match stands still: %s\n", message.c_str());
    std::abort();
  }
  if (client.staysLocked()) {
    std::fputs("The input stays locked\n", stderr);
    std::abort();
  }
  return 0;
}
