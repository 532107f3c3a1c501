/*
 * Measures how loud a recording is heard and scales it to a wanted level. spans sends both sides
 * through the ear's curve and gathers their power in overlapping stretches; the loudness is then
 * either a mean over these, without the quiet ones, or that of the loudest. bringTo multiplies the
 * whole recording by one factor, so its inner balance stays. onPhone is separate and filters its
 * own copy.
 */
#include "synth/levels.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace synth {

namespace {

// The game plays music at 0.6 of its loudness (`musicVolume`), so its two levels are heard as -24 and -28
// LUFS.
constexpr Level levels[] = {
    {"button", -27, 0.4f, false}, {"effect", -21, 0.4f, false},  {"reward", -17, 0.4f, false},
    {"voice", -19, 0.4f, false},  {"music", -19.6f, 0.8f, true}, {"background", -23.6f, 0.8f, true},
};

struct Filter {
  // The braces below fill these in order: three weights for the input, two for earlier output,
  // already divided by the filter's first one. The last inputs and outputs start at 0.
  float b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  float next(float x) {
    const float y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1;
    x1 = x;
    y2 = y1;
    y1 = y;
    return y;
  }
};

// The ear's curve of ITU-R BS.1770: it hardly notices what is low, and hears above 1500 Hz best.
class Ear {
 public:
  float hear(float in) { return low_.next(high_.next(in)); }

 private:
  static Filter shelf() {
    // The tangent puts the turning point at the right frequency despite sampling. The lows pass at
    // 1, the highs at top, which is 4 dB more.
    const double k = std::tan(std::numbers::pi * 1681.97 / samplesPerSecond), q = 0.70718;
    const double top = std::pow(10, 4.0 / 20), middle = std::pow(top, 0.49967), a = 1 + k / q + k * k;
    return {static_cast<float>((top + middle * k / q + k * k) / a), static_cast<float>(2 * (k * k - top) / a),
            static_cast<float>((top - middle * k / q + k * k) / a), static_cast<float>(2 * (k * k - 1) / a),
            static_cast<float>((1 - k / q + k * k) / a)};
  }
  static Filter cut() {
    const double k = std::tan(std::numbers::pi * 38.1355 / samplesPerSecond), q = 0.50033;
    const double a = 1 + k / q + k * k;
    // 1, -2 and 1 add up to 0, so a constant offset is removed entirely.
    return {1, -2, 1, static_cast<float>(2 * (k * k - 1) / a), static_cast<float>((1 - k / q + k * k) / a)};
  }
  Filter high_ = shelf(), low_ = cut();
};

// The floor keeps the logarithm from 0, and from a running sum that rounding took below it;
// silence comes out near -100.7.
double loudnessOf(double power) { return -0.691 + 10 * std::log10(std::max(power, 1e-10)); }

// The power in each span of 0.4 seconds, one beginning every 10 ms.
std::vector<double> spans(const Recording& recording) {
  constexpr size_t hop = samplesPerSecond / 100, length = 40;
  // The 40 spare hops stay empty at the end, so even an empty recording yields one span and
  // max_element in bringTo has something to find. The size comes from the left side; the right is
  // taken to be as long.
  std::vector<double> hops(recording.left.size() / hop + length);
  for (const auto* side : {&recording.left, &recording.right}) {
    Ear ear;
    for (size_t i = 0; i < side->size(); ++i) {
      const double heard = ear.hear((*side)[i]);
      hops[i / hop] += heard * heard;
    }
  }
  std::vector<double> found;
  double sum = 0;
  for (size_t i = 0; i < hops.size(); ++i) {
    sum += hops[i];
    if (i >= length) sum -= hops[i - length];
    if (i + 1 >= length) found.push_back(sum / (hop * length));
  }
  return found;
}

constexpr double silence = -70;

// The mean loudness of the spans that are louder than `limit`.
double meanAbove(double limit, const std::vector<double>& spans) {
  double sum = 0, count = 0;
  for (const double power : spans)
    if (loudnessOf(power) > limit) {
      // Powers are averaged, not decibels.
      sum += power;
      ++count;
    }
  return count == 0 ? silence : loudnessOf(sum / count);
}

// Spans that are far quieter than the others do not count.
double loudnessOfAll(const std::vector<double>& spans) {
  // With as many spans at -20 as at -40 the first mean is about -23, so the limit becomes -33 and
  // only those at -20 count.
  const double mean = meanAbove(silence, spans);
  return mean == silence ? silence : meanAbove(mean - 10, spans);
}

}  // namespace

double loudnessOf(const Recording& recording) { return loudnessOfAll(spans(recording)); }

Recording onPhone(Recording recording) {
  constexpr double lowest = 500;
  const double k = std::tan(std::numbers::pi * lowest / samplesPerSecond);
  // Two halves of a filter that falls by 24 dB an octave.
  for (const double q : {0.5412, 1.3066}) {
    // Each half alone bends near 500 Hz; together they are 0.5412 * 1.3066 = 0.707 there, 3 dB
    // down.
    const double a = 1 + k / q + k * k;
    const auto share = static_cast<float>(1 / a);
    const Filter half{share, -2 * share, share, static_cast<float>(2 * (k * k - 1) / a),
                      static_cast<float>((1 - k / q + k * k) / a)};
    for (auto* side : {&recording.left, &recording.right}) {
      Filter filter = half;
      for (float& sample : *side) sample = filter.next(sample);
    }
  }
  return recording;
}

Level levelOf(std::string_view name) {
  for (const Level& level : levels)
    if (level.name == name) return level;
  throw std::invalid_argument("there is no level \"" + std::string(name) + '"');
}

float bringTo(const Level& level, Recording& recording) {
  const std::vector<double> heard = spans(recording);
  const double now =
      level.isOfWhole ? loudnessOfAll(heard) : loudnessOf(*std::max_element(heard.begin(), heard.end()));
  // Not 0, as it is divided by below.
  float peak = 1e-6f;
  for (const auto* side : {&recording.left, &recording.right})
    for (const float sample : *side) peak = std::max(peak, std::abs(sample));
  const auto louder = static_cast<float>(std::pow(10, (level.loudness - now) / 20));
  // The peak wins over the loudness: 6 dB too quiet asks for 2, but a peak of 0.3 with 0.4 allowed
  // gives 1.33.
  const float factor = std::min(louder, level.peak / peak);
  for (auto* side : {&recording.left, &recording.right})
    for (float& sample : *side) sample *= factor;
  return factor;
}

}  // namespace synth
