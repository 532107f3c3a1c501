// Which entries the event guide lists for this player, in which order, and which of them have news.
#pragma once

#include <optional>

#include "data/records/banners.h"

namespace guide {

struct Entry : USER_GUIDE_POPUP {
  std::optional<std::string> picture;  // of the game's own banners, below the language's folder
};

struct Entries {
  std::vector<Entry> list;
  std::optional<int64_t> nextChange;  // when one of those listed ends; what begins later is not awaited
};
Entries entries();

std::string_view urlOf(const USER_GUIDE_POPUP& entry);  // for the player's language; may be empty

bool isUnseen(const USER_GUIDE_POPUP& entry);  // never opened on this device
void markSeen(const USER_GUIDE_POPUP& entry);
bool hasSomethingToTake(const USER_GUIDE_POPUP& entry);
bool isUserGuidePopupNew();  // whether the lobby's button has a mark

// The entry of a kind that runs now, whether or not it is for this player. Past ones may still be told.
const USER_GUIDE_POPUP* openEntry(int32_t naviType);

// --- missions that an entry stands for
bool IsBundleMission(const USER_GUIDE_POPUP& entry);    // one for this player
bool HasBundleMission(const USER_GUIDE_POPUP& entry);   // with a reward to be collected
bool isItemMissionOpen(const USER_GUIDE_POPUP& entry);  // the player has its item
int64_t itemMissionEnd(const USER_GUIDE_POPUP& entry);  // 0 without the mission, -1 without an end

}  // namespace guide
