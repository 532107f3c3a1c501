// Kinds of a map ability's buff that differ only in which arguments of the script their text quotes.
#pragma once

#include <cstdint>

struct MAP_BUFF_TEXT {
  enum Type : int32_t { VALUE = 0, VALUE_AND_TURNS = 1, NOTHING = 2, OTHER_VALUE = 39 };
};
