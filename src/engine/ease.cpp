#include "engine/ease.h"

#include <numbers>

namespace engine {

namespace {

static_assert(std::ranges::count(std::string_view(valueNames(Ease())), ' ') ==
              static_cast<int>(Ease::inOutBounce));

constexpr float pi = std::numbers::pi_v<float>;

float bounceOut(float x) {
  constexpr float tall = 7.5625f, wide = 2.75f;
  for (const auto [until, middle, floor] :
       {std::array{1.f, 0.f, 0.f}, std::array{2.f, 1.5f, 0.75f}, std::array{2.5f, 2.25f, 0.9375f}})
    if (x < until / wide) return tall * (x - middle / wide) * (x - middle / wide) + floor;
  return tall * (x - 2.625f / wide) * (x - 2.625f / wide) + 0.984375f;
}

// `Ease` lists each family's "in", "out" and "inOut" form, and the families in this order.
enum class Family { sine, quad, cubic, quart, quint, expo, circ, back, elastic, bounce };

// The "in" form; the others are its mirror images.
float in(Family family, float x) {
  switch (family) {
    case Family::sine:
      return 1 - std::cos(x * pi / 2);
    case Family::quad:
      return std::pow(x, 2.f);
    case Family::cubic:
      return std::pow(x, 3.f);
    case Family::quart:
      return std::pow(x, 4.f);
    case Family::quint:
      return std::pow(x, 5.f);
    case Family::expo:
      return x <= 0 ? 0 : std::pow(2.f, 10 * x - 10);
    case Family::circ:
      return 1 - std::sqrt(std::max(1 - x * x, 0.f));
    case Family::back:
      return x * x * (2.70158f * x - 1.70158f);
    case Family::elastic:
      return x <= 0 || x >= 1 ? x : -std::pow(2.f, 10 * x - 10) * std::sin((x * 10 - 10.75f) * 2 * pi / 3);
    case Family::bounce:
      return 1 - bounceOut(1 - x);
  }
  return x;
}

}  // namespace

float eased(Ease ease, float x) {
  if (ease == Ease::linear) return x;
  const int number = static_cast<int>(ease) - static_cast<int>(Ease::inSine);
  const auto family = static_cast<Family>(number / 3);
  const bool isIn = number % 3 == 0, isOut = number % 3 == 1;
  if (isIn) return in(family, x);
  if (isOut) return 1 - in(family, 1 - x);
  return x < 0.5f ? in(family, 2 * x) / 2 : 1 - in(family, 2 - 2 * x) / 2;
}

}  // namespace engine
