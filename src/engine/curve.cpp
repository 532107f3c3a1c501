/*
 * Reads keys from text, gives them slopes and works out values between them. parseParts splits the
 * text into one list of keys for each part, and through sets the slopes by shape; slopes written
 * in the text replace those afterwards. at then blends the two keys around a time. It searches by
 * halves, so the keys have to be in the order of time.
 */
#include "engine/curve.h"

#include "engine/expect_number.h"
#include "engine/markup.h"

namespace engine {

namespace {

// Takes the front off the text together with the one separator behind it: "0.3:1/2" cut at ":"
// gives "0.3" and leaves "1/2". Without a separator it takes everything and leaves the text empty,
// which ends the callers' loops.
std::string_view cut(std::string_view& text, std::string_view separators) {
  const size_t end = std::min(text.find_first_of(separators), text.size());
  const std::string_view front = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return front;
}

std::vector<float> parts(std::string_view text) {
  if (text.starts_with('#')) {
    const auto color = hexColor(text.substr(1));
    if (!color) throw std::invalid_argument("\"" + std::string(text) + "\" is no colour");
    return {color->r, color->g, color->b, color->a};
  }
  std::vector<float> values;
  // Runs at least once, so the list is never empty and parseParts can rely on there being a
  // keys[0].
  do values.push_back(expectNumber<float>(cut(text, ",")));
  while (!text.empty());
  return values;
}

}  // namespace

Curve Curve::through(std::vector<Key> keys, Shape shape) {
  const auto slope = [&](size_t from) {
    const float span = keys[from + 1].time - keys[from].time;
    // Two keys may share a time to make a jump; their slope counts as 0 instead of dividing by
    // zero.
    return span > 0 ? (keys[from + 1].value - keys[from].value) / span : 0;
  };
  for (size_t i = 0; i < keys.size(); ++i) {
    Key& key = keys[i];
    const bool first = i == 0, last = i + 1 == keys.size();
    if (shape == Shape::step) {
      key.in = key.out = step;
    } else if (shape == Shape::linear) {
      key.in = first ? 0 : slope(i - 1);
      key.out = last ? 0 : slope(i);
    } else if (first || last) {
      key.in = key.out = 0;
    } else {
      // Slopes of 1 and 9 give 2 * 1 * 9 / 10 = 1.8, much nearer to the flatter side than their
      // plain mean of 5.
      const float before = slope(i - 1), after = slope(i);
      // Flat at a turning point; elsewhere the harmonic mean, which never overshoots.
      key.in = key.out = before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
  }
  return Curve(std::move(keys));
}

std::vector<Curve> Curve::parseParts(std::string_view text) {
  Shape shape = Shape::smooth;
  std::vector<std::vector<Key>> keys;
  std::vector<std::pair<size_t, Key>> given;  // keys that bring their own slopes
  while (!text.empty()) {
    std::string_view word = cut(text, " \t\r\n");
    if (word.empty()) continue;
    if (keys.empty() && word == "linear") {
      shape = Shape::linear;
      continue;
    }
    if (keys.empty() && word == "step") {
      shape = Shape::step;
      continue;
    }
    if (word.find(':') == word.npos)
      throw std::invalid_argument("\"" + std::string(word) + "\" is no key: \"time:value\"");
    const float time = expectNumber<float>(cut(word, ":"));
    const std::vector<float> values = parts(cut(word, "/"));
    if (keys.empty()) keys.resize(values.size());
    if (values.size() != keys.size()) throw std::invalid_argument("its keys have different numbers of parts");
    if (!keys[0].empty() && time < keys[0].back().time)
      throw std::invalid_argument("its keys are not in the order of time");
    if (!word.empty()) {
      const float in = expectNumber<float>(cut(word, "/"));
      // This key is not in the lists yet, so their present size is its index. A single slope, as
      // in "0.3:1/2", serves for both sides.
      given.push_back({keys[0].size(), {0, 0, in, word.empty() ? in : expectNumber<float>(word)}});
    }
    for (size_t i = 0; i < values.size(); ++i) keys[i].push_back({time, values[i]});
  }
  if (keys.empty()) throw std::invalid_argument("it has no keys");
  std::vector<Curve> curves;
  for (auto& own : keys) {
    curves.push_back(through(std::move(own), shape));
    // Has to come after through, which overwrites the slopes of all keys. The same given slopes go
    // to each part.
    for (const auto& [index, slopes] : given) {
      curves.back().keys_[index].in = slopes.in;
      curves.back().keys_[index].out = slopes.out;
    }
  }
  return curves;
}

Curve Curve::parse(std::string_view text) {
  std::vector<Curve> curves = parseParts(text);
  if (curves.size() != 1) throw std::invalid_argument("it takes one number a key");
  return std::move(curves.front());
}

float Curve::at(float time) const {
  if (keys_.empty()) return 0;
  // Finds the first key later than the time. Of several keys at the same time the last one counts,
  // and the span below can't be zero.
  const auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                                     [](float time, const Key& key) { return time < key.time; });
  if (next == keys_.begin()) return keys_.front().value;
  if (next == keys_.end()) return keys_.back().value;
  const Key &a = *(next - 1), &b = *next;
  // An infinite slope would spoil the sum below. The old value holds until the time of b, from
  // where b is itself the earlier key.
  if (std::isinf(a.out) || std::isinf(b.in)) return a.value;
  const float span = b.time - a.time, t = (time - a.time) / span, u = 1 - t;
  // A cubic Hermite curve. Between "0:0/0/4" and "1:0/-4" at 0.5 the values add nothing and the
  // slopes add 0.25 * (0.5 * 4 + 0.5 * 4) = 1.
  return a.value + (b.value - a.value) * t * t * (3 - 2 * t) + u * t * span * (u * a.out - t * b.in);
}

}  // namespace engine
