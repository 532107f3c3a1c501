// The last failure that the player may have to report: shown behind texts like "The connection was lost."
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace util {

inline constexpr int32_t clientErrors = 10000;  // is added to each code, as players see it

void SetLastError(int32_t code, std::string_view message = {});
int32_t GetLastErrorValue();  // the code plus `clientErrors`; -1 before the first failure
std::string GetLastError();   // "(CF:10028)"

}  // namespace util
