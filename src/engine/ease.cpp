#include "engine/ease.h"

namespace engine {

namespace {

constexpr float pi = 3.14159265f;

float bounceOut(float x) {
  constexpr float tall = 7.5625f, wide = 2.75f;
  for (const auto [until, middle, floor] :
       {std::array{1.f, 0.f, 0.f}, std::array{2.f, 1.5f, 0.75f}, std::array{2.5f, 2.25f, 0.9375f}})
    if (x < until / wide) return tall * (x - middle / wide) * (x - middle / wide) + floor;
  return tall * (x - 2.625f / wide) * (x - 2.625f / wide) + 0.984375f;
}

// The "in" form of each family; the others are its mirror images.
float in(int family, float x) {
  switch (family) {
    case 0:
      return 1 - std::cos(x * pi / 2);
    case 1:
    case 2:
    case 3:
    case 4:
      return std::pow(x, static_cast<float>(family + 1));
    case 5:
      return x <= 0 ? 0 : std::pow(2.f, 10 * x - 10);
    case 6:
      return 1 - std::sqrt(std::max(1 - x * x, 0.f));
    case 7:
      return x * x * (2.70158f * x - 1.70158f);
    case 8:
      return x <= 0 || x >= 1 ? x : -std::pow(2.f, 10 * x - 10) * std::sin((x * 10 - 10.75f) * 2 * pi / 3);
    default:
      return 1 - bounceOut(1 - x);
  }
}

}  // namespace

float eased(Ease ease, float x) {
  if (ease == Ease::linear) return x;
  const int number = static_cast<int>(ease) - 1, family = number / 3;
  switch (number % 3) {
    case 0:
      return in(family, x);
    case 1:
      return 1 - in(family, 1 - x);
    default:
      return x < 0.5f ? in(family, 2 * x) / 2 : 1 - in(family, 2 - 2 * x) / 2;
  }
}

}  // namespace engine
