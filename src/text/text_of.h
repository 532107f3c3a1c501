// The text of a string key in the player's language: text::of("POWDERMALL_BUY", name).
// It spares its users the whole of StringManager. It takes up to five values. A placeholder without a value
// stays, and a text that cannot be filled is empty.
#pragma once

#include "text/format.h"

namespace text {

std::string filled(std::string_view key, Values values);

std::string of(std::string_view key, const auto&... values) { return filled(key, {Value(values)...}); }

}  // namespace text
