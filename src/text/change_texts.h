// How much something adds to a value, in green, or takes from it, in red.
#pragma once

#include "text/format.h"

namespace text {

// "+5" or "-5", and a red "0" for no change; `form` may put something around it, in the same colour.
inline std::string changeText(int64_t change, std::string_view form = "{0}") {
  const std::string number = (change > 0 ? "+" : "") + std::to_string(change);
  return (change > 0 ? "[93F824]" : "[DB1E20]") + format(form, number) + "[-]";
}

}  // namespace text
