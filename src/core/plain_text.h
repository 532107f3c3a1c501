// Texts as the bytes that they arrive in.
#pragma once

#include <string>
#include <string_view>

#include "engine/letter_case.h"

namespace data {

// UTF-8 with each malformed sequence replaced by U+FFFD.
std::string repairedUtf8(std::string_view bytes);
// Shortened to `most` bytes, but never within a character.
std::string_view firstBytes(std::string_view text, size_t most);
using engine::lowerCase;

}  // namespace data
