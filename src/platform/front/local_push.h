// Reminders that the device shows while the game is closed. Each kind has its own id, and is planned anew
// from what its feature last told:
//
//   reminderFacts().expeditionEndTime = info.endTime;
//   LocalPushController::SetPushOnExpedition();
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/game_state.h"

// Times are seconds on the server's clock.
struct ReminderFacts {
  struct Tournament {
    int64_t tid = 0;
    int32_t state = 0;  // a Define::TOURNAMENT_STATE
    int32_t stage = 0;
    int64_t stageBegin = 0;
    int32_t playerStage = 0, playerIndex = -1;
  };
  std::optional<Tournament> tournament;  // while the player is in it

  int64_t expeditionEndTime = 0;
  // Called each time, because every change of the items can change the answer.
  std::function<bool()> expeditionCanGoButWaits;

  struct Dispatch {
    int64_t startTime = 0, join_time = 0;  // of the dispatch, and of the player into the guild
  };
  std::optional<Dispatch> guildDispatch;

  // The first daily newbie mission of the player's that has a definition.
  struct NewbieMission {
    int32_t mission_group = 0;
    int64_t begin_time = 0, start_second = 0;
  };
  std::optional<NewbieMission> newbieMission;
};
inline ReminderFacts& reminderFacts() { return gameState<ReminderFacts>(); }

namespace LocalPushController {

inline constexpr int32_t DAILY_PUSH_INDEX = 100, PUSH_START_INDEX = 10000, HOTTIME_PUSH_START_INDEX = 20000,
                         TIMEBOX_PUSH_START_INDEX = 30000, TOURNAMENT_PUSH_INDEX = 40000,
                         STAMP_PUSH_INDEX = 50000, NATIONAL_WAR_PUSH_INDEX = 60000,
                         EXPEDITION_PUSH_INDEX = 70000, NEWBIE_MISSION_PUSH_INDEX = 80000,
                         CANGOBUTWAIT_EXPEDITION_PUSH_INDEX = 90000, GUILD_DISPATCH_PUSH_INDEX = 100000;
inline constexpr int32_t HOTTIME_PUSH_COUNT = 3, HOTTIME_DAY_COUNT = 5,
                         MAX_HOTTIME = HOTTIME_PUSH_COUNT * HOTTIME_DAY_COUNT;

void SetPushOnTournament();
void SetPushOnExpedition();
void SetPushOnCanGoButWaitExpedition();
void SetPushGuildDispatch();
void SetPushNewbieMission();

// These plan and call off all reminders but those of the newbie missions.
void PushContentsOn();
void PushContentsOff();

bool IsUsePushCommon();  // whether the player wants reminders
void CancelLocalPush(int32_t id);
// Plans nothing for a time that is less than 65 seconds ahead.
void LocalPushUTC(int32_t id, const std::string& title, const std::string& message, int64_t utcTime);

// --- by the device's calendar, to the minute
void LocalPush(int32_t id, const std::string& title, const std::string& message, int year, int month, int day,
               int hour, int minute);
void SetLocalPush_AddMinute(int32_t id, const std::string& title, const std::string& message, int minute);
void SetLocalPush_AddDay(int32_t id, const std::string& title, const std::string& message, int day);

}  // namespace LocalPushController

namespace util {
void PushSetting(bool isOn);  // the platform's pushes and the reminders together
}
