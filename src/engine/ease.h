// How a tween spends its time.
#pragma once

namespace engine {

enum class Ease {
  linear,
  inSine,
  outSine,
  inOutSine,
  inQuad,
  outQuad,
  inOutQuad,
  inCubic,
  outCubic,
  inOutCubic,
  inQuart,
  outQuart,
  inOutQuart,
  inQuint,
  outQuint,
  inOutQuint,
  inExpo,
  outExpo,
  inOutExpo,
  inCirc,
  outCirc,
  inOutCirc,
  inBack,
  outBack,
  inOutBack,
  inElastic,
  outElastic,
  inOutElastic,
  inBounce,
  outBounce,
  inOutBounce
};

constexpr const char* valueNames(Ease) {
  return "linear inSine outSine inOutSine inQuad outQuad inOutQuad inCubic outCubic "
         "inOutCubic inQuart outQuart inOutQuart inQuint outQuint inOutQuint inExpo "
         "outExpo inOutExpo inCirc outCirc inOutCirc inBack outBack inOutBack inElastic "
         "outElastic inOutElastic inBounce outBounce inOutBounce";
}

// The eased progress: 0 at 0 and 1 at 1. The forms of "back" and "elastic" go beyond these.
float eased(Ease ease, float part);

}  // namespace engine
