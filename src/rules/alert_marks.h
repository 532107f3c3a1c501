// The red dots and "new" marks of the lobby's buttons. A feature says when its own is lit, and a button asks
// without knowing the feature:
//
//   const MarkSource requests{Mark::friends, [] { return !friends()._lstRequestedFriend.empty(); }};
//   marksChanged()();                                  // after a reply has changed it
//
//   dot->setActive(isMarked(Mark::friends));           // lit when any of its sources is; dark without one
//   listen(marksChanged(), &Menu::refreshMarks);
//
// A mark is a red dot while something can be taken, and a yellow flag while all of its lit sources are only new.
#pragma once

#include <cstdint>

#include "engine/event.h"

// clang-format off
enum class Mark {
  friends, stamp, schedule, badge, worldRun, dailyCharge, oddRanking, decoration, mail, mission, shop, guild,
  character, dice, skillCard, goods, crafting, collection, research, mastery, pet, miniGame, story, ranking,
  tournament, duelistPass, membership, playBox, boost, advert, event, mapTuning, guideMission,
  levelUp, skillEdition
};
// clang-format on

struct MarkSource {
  MarkSource(Mark mark, bool (*isLit)(), bool isOnlyNew = false);
};

bool isMarked(Mark mark);
bool canBeTaken(Mark mark);
engine::Event<>& marksChanged();  // not told when a mark changes only because time passes

namespace util {

inline bool IsFriendAlertOn() { return isMarked(Mark::friends); }
inline bool IsScheduleNew() { return isMarked(Mark::schedule); }
inline bool IsBadgeNew() { return isMarked(Mark::badge); }
inline bool IsWorldRunNew() { return isMarked(Mark::worldRun); }
bool CanReceiveStamp();
bool IsDailyAlertOn();
int32_t GetRemainedGpRewardDrawCount();  // draws for gift points that are left today

// --- the lobby's decorations
bool UpdateDecorateNotify(int32_t itemId, bool isRegistered);  // false for an unknown one
bool IsDecorateNotify();

}  // namespace util
