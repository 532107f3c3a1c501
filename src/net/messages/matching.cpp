/*
 * Enters the matching messages into the registry and converts the AI users of a story mode start.
 * In memory they are a map by account, on the wire one number for each of the four seats. Both
 * conversions go through the accounts in userInfo, so these have to be filled in first.
 */
#include "net/messages/matching.h"

#include "data/records/define.h"
#include "engine/log.h"
#include "net/messages/message_registry.h"

// A seat whose account is not in the map gets 0. With accounts 7, 0, -1, -1 and the map {7: 1, 0:
// 2, -1: 3} the result is 1, 2, 3, 3.
std::array<int32_t, 4> P_GC_STORYMODE_GAME_START::aiUsersBySlot() const {
  std::array<int32_t, 4> users{};
  for (size_t slot = 0; slot < users.size(); ++slot) {
    // Uses find because operator[] would add the missing account, which a const method cannot do.
    const auto found = mapStoryModeAiUserSeq.find(userInfo[slot].accountSeq);
    if (found != mapStoryModeAiUserSeq.end()) users[slot] = found->second;
  }
  return users;
}

void P_GC_STORYMODE_GAME_START::assignAiUsers(const std::array<int32_t, 4>& bySlot) {
  // A message object may be decoded more than once. Without this, emplace would keep the entries
  // of the last reading.
  mapStoryModeAiUserSeq.clear();
  for (size_t slot = 0; slot < bySlot.size(); ++slot) {
    // Seats are taken in order and emplace keeps what is there, so the lowest seat of an account
    // wins.
    const int64_t account = userInfo[slot].accountSeq;
    if (account == 0) continue;  // an empty seat
    // Several seats may be without an account.
    if (!mapStoryModeAiUserSeq.emplace(account, bySlot[slot]).second && account != Define::NULL_VALUE)
      engine::logWarning("the account " + std::to_string(account) + " has two seats; the first one counts");
  }
}

namespace {
REGISTER_MESSAGES(P_CG_USE_VEY_SHIELD, P_CG_UPDATE_GAME_RECORD_INFO, P_CG_INVITE_GUEST, P_CG_JOIN_HOST,
                  P_CG_LEAVE_MATCH, P_CG_AUTO_MATCH, P_CG_SINGLE_MATCH, P_CG_GUILD_RAID_MATCH,
                  P_CG_AUTOPLAY_OPTION, P_CG_TESTMODE_MATCH, P_CG_MATCH_CHANNEL_STATS,
                  P_CG_CLEAR_LAST_GAME_RECORD, P_CG_MAP_PRESET_EQUIP, P_CG_MINIGAME_START,
                  P_GC_MATCH_CHANNEL_STATS, P_GC_MAP_PRESET_EQUIP, P_GC_USE_VEY_SHIELD,
                  P_GC_UPDATE_GAME_RECORD_INFO, P_GC_MATCHING_NOTICE, P_GC_SUGGEST_GUEST, P_GC_AUTO_MATCH,
                  P_GC_GAME_START, P_GC_GUILD_RAID_GAME_START, P_GC_CONTINUOUS_LOSE_REWARD,
                  P_GC_USER_GAME_RECORD, P_GC_MINIGAME_START, P_GC_STORYMODE_GAME_START, P_GC_WAIT_MATCH_TIME)
}
