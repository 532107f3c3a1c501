#include "engine/random.h"

#include <random>

namespace engine::random {

namespace {
uint64_t state = std::random_device()();

// SplitMix64: every start gives a sequence of full length.
uint64_t next() {
  uint64_t z = state += 0x9e3779b97f4a7c15;
  z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
  z = (z ^ z >> 27) * 0x94d049bb133111eb;
  return z ^ z >> 31;
}
}  // namespace

void seed(uint64_t value) { state = value; }

int range(int from, int to) {
  if (to <= from) return from;
  const uint64_t count = uint64_t(int64_t(to) - from);
  return int(from + int64_t((next() >> 32) * count >> 32));
}

float range(float from, float to) {
  const float part = float(next() >> 40) / float((1 << 24) - 1);
  return part == 1 ? to : from + (to - from) * part;
}

}  // namespace engine::random
