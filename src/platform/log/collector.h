// The log SDK's collector for desktops. It posts one record for each event, at once and without a retry, to
// the host that the deployment names; without one it posts nothing. Events before `Initialize` are dropped.
#pragma once

#include "platform/log/brevant_common_log.h"

namespace Brevant::CommonLog {

enum class OS_ID : int32_t { WINDOW = 3, WEBGL, MAC, PS, XBOX };
enum class LOG_ID : int32_t { DW = 1, TESSLY, GAME };
enum class LOG_SUB_ID : int32_t { FUNNEL = 1, ACCESS };

namespace BrevantCommonLogEtcHelper {

inline constexpr OS_ID OS = OS_ID::WINDOW;
inline constexpr PLATFORM_DEVICE_TYPES PLATFORM_DEVICE_TYPE = PLATFORM_DEVICE_TYPES::PC;

struct User {
  int32_t WORLD_ID = 0;
  std::string GAME_SERVER_ID;
  std::optional<int32_t> GAME_USER_LEVEL;
  std::string AUTH_USER_KEY, GAME_USER_KEY, GAME_SUB_USER_KEY;
};

void Initialize(int32_t gameID, int32_t marketID, int32_t authTypeID, int32_t gCode, LOG_SERVER targetServer);
void SetTracker(int32_t mmpType, std::string mmpID);  // the first id stays
void SetSecondTracker(int32_t mmpType, std::string mmpID);
void SetGameBuildVersion(std::string gameBuildVersion);
std::string GetTrackerID();
std::optional<int32_t> GetMMPType();
std::string GetDeviceUDID();

void TrackerEventFunnelKpi(int32_t eventID, const std::string& eventName);
void TrackerEventChangeUserInfo(User user);
void TrackerEventGamePlayStart();
void TrackerEventGamePlayEnd();
void TrackerEventLogout();

}  // namespace BrevantCommonLogEtcHelper

// A file that holds one text.
namespace WindowLocalSaveUtil {
std::string Load(std::string_view key);  // deletes a file that cannot be read
void Save(std::string_view key, std::string_view value);
}  // namespace WindowLocalSaveUtil

}  // namespace Brevant::CommonLog
