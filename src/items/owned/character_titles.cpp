#include "items/owned/character_titles.h"

#include "app/account_saved.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"
#include "items/owned/book_rules.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "rules/alert_marks.h"
#include "text/format.h"

namespace {

const MarkSource newTitles{Mark::character, titles::IsNewCharacterIcon, true};

const AccountSaved<std::string> unseenTitles{"{account}_NEW_CHARACTER_TITLE_LIST"};

// Reads the stored numbers. The first piece that is no number ends the list, and empties what is stored.
template <class Number>
std::vector<Number> numbersOf(const Saved<std::string>& stored) {
  std::vector<Number> numbers;
  const std::string all = stored;
  for (const std::string_view piece : engine::filledParts(all, ",")) {
    const auto number = engine::toNumber<Number>(piece);
    if (!number) {
      stored.set("");
      return numbers;
    }
    numbers.push_back(*number);
  }
  return numbers;
}

void AddNewCharacterTitle(int32_t id) {
  std::string list;
  for (const int32_t stored : titles::GetNewCharacterTitleList()) {
    if (stored == id) return;
    list += std::to_string(stored) + ',';
  }
  unseenTitles.set(list + std::to_string(id));
}

}  // namespace

namespace titles {

bool HasUserCharacter(const CHARACTER_TITLE_DETAIL_INFO& title, size_t index) {
  const CHARACTER_TITLE_INFO& wanted = title.characterInfo.at(index);
  std::vector<int32_t> higher;
  for (const CHARACTER_TITLE_DETAIL_INFO& other : tables()._characterTitleInfoMap)
    if (other.type == title.type && other.characterInfo[index].itemInfoID > wanted.itemInfoID)
      higher.push_back(other.characterInfo[index].itemInfoID);
  const auto isEnough = [&](const Character& owned) {
    if (owned.iteminfo_char_ID() != wanted.itemInfoID)
      return std::ranges::count(higher, owned.iteminfo_char_ID()) > 0;
    if (owned.grade() != wanted.grade) return owned.grade() > wanted.grade;
    return owned._level() >= wanted.level;
  };
  return std::ranges::any_of(inventory()._characterList, [&](const auto& entry) {
    return entry.first < firstLentSeq && isEnough(*entry.second);
  });
}

bool HasCharacterTitle(const CHARACTER_TITLE_DETAIL_INFO& title) {
  for (size_t i = 0; i < title.characterInfo.size(); ++i) {
    const CHARACTER_TITLE_INFO& wanted = title.characterInfo[i];
    if (wanted.itemInfoID <= 0) continue;
    if (!util::IsOpenCharInBook(wanted.itemInfoID, wanted.grade) || !HasUserCharacter(title, i)) return false;
  }
  return true;
}

bool isUnlocked(int32_t titleId) {
  return std::ranges::count(inventory()._titleList, titleId, &USER_TITLE::titleID) > 0;
}

void RefreshCharacterTitle() {
  std::set<int32_t> earned;
  for (const CHARACTER_TITLE_DETAIL_INFO& title : tables()._characterTitleInfoMap)
    if (HasCharacterTitle(title)) earned.insert(title.index);
  for (const USER_TITLE& confirmed : inventory()._titleList) earned.insert(confirmed.titleID);
  inventory().setEarnedTitles(std::move(earned));
}

void RefreshNewCharacterTitle() {
  const std::set<int32_t> before = inventory()._hsCharacterTitle;
  RefreshCharacterTitle();
  for (const int32_t id : inventory()._hsCharacterTitle) {
    if (before.contains(id) || isUnlocked(id)) continue;
    NetworkProcess::Send_CG_UNLOCK_CHARACTER_TITLE(id);
    AddNewCharacterTitle(id);
    marksChanged()();
  }
}

std::vector<int32_t> GetNewCharacterTitleList() { return numbersOf<int32_t>(unseenTitles); }

void ClearNewCharacterTitle() {
  unseenTitles.set("");
  RefreshCharacterTitle();
}

}  // namespace titles

std::vector<int64_t> GetSkillCardTrialList() {
  return numbersOf<int64_t>(AccountSaved<std::string>("{account}_TRIAL_SKILLCARD_LIST"));
}
