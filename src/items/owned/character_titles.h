// Titles are earned by owning a set of characters. The client finds out which, tells the server, and
// remembers on the device which of them the player has not looked at yet.
#pragma once

#include <cstdint>
#include <vector>

struct CHARACTER_TITLE_DETAIL_INFO;

namespace titles {

// Tutorials lend characters with serial numbers from here on. Those earn no titles.
constexpr int64_t firstLentSeq = INT64_MAX - 100;

// Whether the player has the character that the title wants at this place. A character with a higher id,
// which another title of the family wants there, counts as well.
bool HasUserCharacter(const CHARACTER_TITLE_DETAIL_INFO& title, size_t index);
bool HasCharacterTitle(const CHARACTER_TITLE_DETAIL_INFO& title);
// The server has confirmed the title; it stays when the player loses the characters.
bool isUnlocked(int32_t titleId);

void RefreshCharacterTitle();  // updates Inventory::_hsCharacterTitle
// Does the same and reports the new titles to the server; to be called when characters came or grew.
void RefreshNewCharacterTitle();

// An entry that is no number ends the list, and empties what is stored.
std::vector<int32_t> GetNewCharacterTitleList();
void ClearNewCharacterTitle();
inline bool IsNewCharacterIcon() { return !GetNewCharacterTitleList().empty(); }

}  // namespace titles

// The cards on trial that this device remembers. A broken list is treated like that of the titles.
std::vector<int64_t> GetSkillCardTrialList();
