// Texts by what their readers take for one character.
#pragma once

#include <string_view>

namespace widget {

// The bytes of the first character: a letter with its marks, a flag, or an emoji with all that is joined to it.
size_t characterLength(std::string_view text);

}  // namespace widget
