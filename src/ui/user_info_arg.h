#pragma once

#include <cstdint>

// Whose profile the popup USER_INFO shows.
struct UserInfoArg {
  enum class InfoType { NORMAL, RAID };  // RAID: with what they took into the guild's raid

  int64_t _userKey = 0;
  InfoType _infoType = InfoType::NORMAL;
};
