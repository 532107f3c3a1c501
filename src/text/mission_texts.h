// What a mission asks for.
#pragma once

#include <string>

struct MissionInfo;

struct MissionInfoHelper {
  // "" for a mission that cannot be described.
  static std::string Description(const MissionInfo& missionInfo);
  static std::string withAchievement(const MissionInfo& missionInfo);  // and what completing it achieves
};
