#pragma once

#include <cstdint>
#include <functional>

// What the popup NATIONAL_FLAG_SETTING chooses a country for. Countries are told by their mobile country
// code.
struct NationalFlagArg {
  enum class TYPE { LOBBY, GUILD, CHARACTER_CREATE };

  TYPE type = TYPE::LOBBY;
  std::function<void(int32_t mcc)> selected = {};  // of a guild
};
