#pragma once

#include <cstdint>

// Whose profile the popup USER_INFO shows.
struct UserInfoArg {
  int64_t _userKey = 0;
};
