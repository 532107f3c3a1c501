// Titles are earned by owning a set of characters. The client finds out which, tells the server, and
// remembers on the device which of them the player has not looked at yet.
#pragma once

#include <cstdint>
#include <vector>

struct CHARACTER_TITLE_DETAIL_INFO;
struct CHARACTER_TITLE_INFO;
struct USER_ITEM_CHARACTER;

namespace titles {

int openBookEntries(const CHARACTER_TITLE_INFO& wanted);  // that show this character at this grade
// Also met by the character that another title of the family wants in this place, if its id is higher.
bool HasUserCharacter(const CHARACTER_TITLE_DETAIL_INFO& title, size_t index);
bool HasCharacterTitle(const CHARACTER_TITLE_DETAIL_INFO& title);
bool isUnlocked(int32_t titleId);  // the server has confirmed it; it stays when its characters go

void RefreshCharacterTitle();     // Inventory::_hsCharacterTitle
void RefreshNewCharacterTitle();  // after characters came or grew: reports what is new, then the same

std::vector<int32_t> GetNewCharacterTitleList();
void ClearNewCharacterTitle();
inline bool IsNewCharacterIcon() { return !GetNewCharacterTitleList().empty(); }

}  // namespace titles

std::vector<int64_t> GetSkillCardTrialList();

// Asks for the hidden card of a character that has its skill by now, unless the player has that card.
bool unlockHiddenCardOf(const USER_ITEM_CHARACTER& character);
