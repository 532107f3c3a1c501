// Texts in which the case of the letters A to Z does not matter.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string lowerCase(std::string_view text);
bool sameButForCase(std::string_view a, std::string_view b);

}  // namespace engine
