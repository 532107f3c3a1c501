// The decoders of the system's libraries can't be watched, but they say where they gave up: each new reason
// makes libFuzzer keep the input, as a new line of code would. Some quote the file, so their number is limited.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

inline void noteReason(std::string reason) {
  [[gnu::section("__libfuzzer_extra_counters")]] static uint8_t seen[256];
  std::erase_if(reason, [](char letter) { return letter >= '0' && letter <= '9'; });
  if (!reason.empty()) seen[std::hash<std::string>()(reason) % sizeof seen] = 1;
}
