// The styles in which a match announces that a piece of equipment has taken effect.
#pragma once

#include <cstdint>

struct GOODS_ALERT_TYPE {
  enum Type : int32_t { DEFAULT = 1, HIGHLIGHT, DEFENCE_ATTACK, DEFENCE_DEF, CHARGE, MAX_GOODS_ALERT_TYPE };
};
