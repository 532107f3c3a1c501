// A value that changes over time: keys with slopes, smooth in between.
#pragma once

#include <limits>
#include <string_view>
#include <vector>

namespace engine {

class Curve {
 public:
  static constexpr float step = std::numeric_limits<float>::infinity();  // as a slope: hold, then jump
  struct Key {
    float time = 0, value = 0;
    float in = 0, out = 0;  // slopes on both sides, in value per second
  };
  enum class Shape { smooth, linear, step };

  Curve() = default;
  explicit Curve(std::vector<Key> keys) : keys_(std::move(keys)) {}  // by time
  // "0:0 0.2:1.1 0.3:1": time and value of each key. It runs smoothly without overshooting unless it begins
  // with the word "linear" or "step"; "0.3:1/2/0" gives a key its own slopes before and after. Throws
  // std::invalid_argument with the reason.
  static Curve parse(std::string_view text);
  // As `parse`, for values of several parts: "0:10,20 1:0,0" or "0:#ff8000 1:#ffffff00" give a curve for each
  // part.
  static std::vector<Curve> parseParts(std::string_view text);
  static Curve through(std::vector<Key> keys, Shape shape);  // with the slopes that the shape asks for

  float at(float time) const;  // before the first and after the last key: theirs
  bool empty() const { return keys_.empty(); }
  float end() const { return keys_.empty() ? 0 : keys_.back().time; }

 private:
  std::vector<Key> keys_;
};

}  // namespace engine
