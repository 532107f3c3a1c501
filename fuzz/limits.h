// What a reader of outside bytes may take. The memory's limit is a switch of libFuzzer: -malloc_limit_mb.
#pragma once

#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/processor_time.h"

// Ends the run when a reader was at work for longer than it may. Others on the machine don't count.
class TimeLimit {
 public:
  explicit TimeLimit(double seconds) : seconds_(seconds) {}
  TimeLimit(const TimeLimit&) = delete;
  ~TimeLimit() {
    const double took = engine::processorTime() - start_;
    if (took <= seconds_) return;
    std::fprintf(stderr, "It took %.2f s, and may take %.2f\n", took, seconds_);
    std::abort();
  }

 private:
  const double seconds_, start_ = engine::processorTime();
};

inline void need(bool condition, const std::string& what) {
  if (condition) return;
  std::fprintf(stderr, "%s\n", what.c_str());
  std::abort();
}
