// What a mission asks for.
#pragma once

#include <string>

struct MissionInfo;

struct MissionInfoHelper {
  static std::string Description(
      const MissionInfo& missionInfo);  // "" for a mission that cannot be described
};
