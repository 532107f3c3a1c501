// The book of characters, with a card for each line of evolution, and the popup in which the player chooses a
// character from the same pages.
#include "app/mission_link.h"
#include "app/remembered.h"
#include "collection/books/book_character.h"
#include "collection/books/book_pages.h"
#include "collection/characters/character_popups.h"
#include "collection/shared/character_cell.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/info/character_book_arg.h"
#include "items/owned/book_rules.h"
#include "rules/alert_marks.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Cell = ITEM_character_small_list;
using Infos = std::vector<const CharacterBookInfo*>;
// Forty characters, for example, take three pages: 18, 18 and 4.
constexpr size_t cellsAPage = 18;
constexpr int32_t highestGrade = Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_12;

// Returns pointers into the table, in table order, so they are good only while the table stays as
// it is.
Infos openInfos() {
  Infos open;
  for (const CharacterBookInfo& info : tables()._characterBookInfoList)
    if (util::isPageOut(info.openTime)) open.push_back(&info);
  return open;
}

// The base of both popups: a derived class picks the entries, hands them to begin once, and
// decides in OnClickItem what a tap does.
class CharacterPages : public POPUP_Base {
 protected:
  // Ownership is gathered from all open entries, not just the given ones, since the book passes a
  // single entry for each line. If a line has characters 101 and 102, the player owns 102 and only
  // 101 is shown, its cell still counts as owned.
  void begin(const Infos& infos) {
    for (const CharacterBookInfo* info : openInfos())
      if (isOwned(info->iteminfo_id)) ownedLines_.insert(info->group);
    for (const CharacterBookInfo* info : infos) {
      if (info->max_grade <= highestGrade)
        characterBookInfoList_.push_back(info);
      else
        engine::logError("abilityInfo is null. index : " + std::to_string(info->max_grade));
    }
    pages_.begin(cellsAPage, Cell::templatePath);
    // The place is an index into characterBookInfoList_, so that list must be complete before show
    // and must not change afterwards. The fill function is set before show for the same reason:
    // cells get their content through it.
    pages_.fill = [this](Cell& cell, size_t place) {
      const CharacterBookInfo& info = *characterBookInfoList_[place];
      const CharacterPtr character = bookCharacter(info.iteminfo_id, info.max_grade);
      showStill(cell, character).SetOnlyBlind(!ownedLines_.contains(info.group));
      cell.SetClickCb([this, character](Cell&) { OnClickItem(character); });
    };
    pages_.show(characterBookInfoList_.size());
  }
  void leave() {
    Close();
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_CHARACTER_BOOK);
  }
  virtual void OnClickItem(const CharacterPtr& character) = 0;

  BookPages<Cell> pages_{this};

 private:
  static bool isOwned(int32_t characterId) {
    return std::ranges::any_of(inventory()._characterList, [&](const auto& owned) {
      return owned.second->iteminfo_char_ID() == characterId;
    });
  }

  Infos characterBookInfoList_;
  std::set<int32_t> ownedLines_;
};

class POPUP_character_popup_book : public CharacterPages {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); });
    Infos lines;
    // Keeps the first open entry of each group in table order; later ones of the same group are
    // reached through the card that a tap opens.
    for (const CharacterBookInfo* info : openInfos())
      if (std::ranges::count(lines, info->group, &CharacterBookInfo::group) == 0) lines.push_back(info);
    begin(lines);
    forgetHiddenCardAlert();
  }

 private:
  void OnClickItem(const CharacterPtr& character) override {
    // Dragging stays off while the card is open. The card calls okAction when it is left, also
    // when it finds nothing to show, and that turns dragging on again.
    pages_.canDrag = false;
    openChild({.popupType = PopupType::CHARACTER_BOOK_INFO,
               .arg = CharacterBookCardArg{.character = character, .isPartOfBook = true},
               .okAction = [this] { pages_.canDrag = true; }});
  }

  static void forgetHiddenCardAlert() {
    // Marks are announced only when the flag really changes, so opening the book again causes no
    // further update.
    if (!remembered::hasNewHiddenCard) return;
    remembered::hasNewHiddenCard.set(false);
    marksChanged()();
  }
};
const Popup<POPUP_character_popup_book> book{"POPUP_character_popup_book"};

class POPUP_character_conditions_popup_book : public CharacterPages {
 public:
  // The popup may be opened with no argument at all, but an argument of another type is turned
  // down.
  bool takes(const std::any& given) const override {
    return !given.has_value() || given.type() == typeid(CharacterChoiceArg);
  }
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); });
    // The pointer form of any_cast gives null for an empty argument instead of throwing, and
    // choice_ then keeps its default.
    if (const auto* choice = std::any_cast<CharacterChoiceArg>(&_PopupInfo.arg)) choice_ = *choice;
    // The map orders the characters by falling id and holds each id once: for 3, 9, 3 the result
    // is 9, 3, with the first row found for 3.
    std::map<int32_t, const CharacterBookInfo*, std::greater<>> named;
    for (const CharacterBookInfo* info : openInfos())
      if (std::ranges::count(choice_.characterIds, info->iteminfo_id) > 0)
        named.try_emplace(info->iteminfo_id, info);
    Infos infos;
    for (const auto& [id, info] : named) infos.push_back(info);
    begin(infos);
  }

 private:
  // The popup closes after a tap whether or not the callback was called.
  void OnClickItem(const CharacterPtr& character) override {
    if (choice_.OnItemClick && _PopupInfo.isWanted()) choice_.OnItemClick(character->iteminfo_char_ID());
    Close();
  }
  CharacterChoiceArg choice_;
};
const Popup<POPUP_character_conditions_popup_book> choice{"POPUP_character_conditions_popup_book"};

}  // namespace
