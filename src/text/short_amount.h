// An amount for small signs in a bitmap font, rounded: 1.8M.
#pragma once

#include <cstdint>
#include <string>

namespace text {
std::string shortAmount(int64_t money);
}
