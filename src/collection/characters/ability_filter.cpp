/*
 * Shows up to 18 rows of abilities found on character titles and hands back which ones are ticked.
 * OnInitialized collects the ability types into ids_ and sets the ticks from the caller's stored
 * marks. Taps then change only the tick objects, which hold the state until OnConfirm reads them.
 * Cancel and back close the popup without calling the caller.
 */
#include "collection/characters/ability_filter.h"

#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"

namespace {

// Leaves out what stands in brackets; an empty pair stays.
std::string withoutBrackets(std::string name) {
  // "Fire[x] up[]" becomes "Fire up[]": the first pair is erased and the search goes on from the
  // same place; the empty pair is stepped over, or the loop would find it forever. An opening
  // bracket without a closing one ends the search.
  size_t open = name.find('[');
  while (open != name.npos) {
    const size_t close = name.find(']', open);
    if (close == name.npos) break;
    const bool isEmpty = close == open + 1;
    if (!isEmpty) name.erase(open, close - open + 1);
    open = name.find('[', isEmpty ? close : open);
  }
  return name;
}

class POPUP_ability_conditions_popup_book : public PopupWith<AbilityFilterArg> {
 public:
  void OnInitialized() override;

 private:
  void OnItemClick(size_t index);
  void OnConfirm();

  // Row, tick, label and ids_ entry with the same index belong together.
  BoundList<engine::Object> rows_{this, "center/conditionList/list_{1..18}"},
      ticks_{this, "center/conditionList/list_{1..18}/checkicon"};
  BoundList<widget::Label> labels_{this, "center/conditionList/list_{1..18}/Label"};
  items::Part ok_{this, "button/btn_ok"}, cancel_{this, "button/btn_cancel"};
  std::vector<int32_t> ids_;  // of the rows that are shown
};
using Filter = POPUP_ability_conditions_popup_book;
const Popup<Filter> filter{"POPUP_ability_conditions_popup_book"};

void Filter::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  items::onTap(*cancel_, *this, [this] { Close(); });
  items::onTap(*ok_, *this, [this] { OnConfirm(); });

  ids_ = {AbilityFilterArg::all};
  // An ability can occur on many titles, so duplicates are dropped. Collecting stops once the rows
  // are full; the first is taken by `all`.
  for (const CHARACTER_TITLE_DETAIL_INFO& title : tables()._characterTitleInfoMap)
    for (const TITLE_ABILILTY_INFO& ability : title.titleAbilityInfo)
      if (ability.abilityType >= 0 && ids_.size() < rows_.size() &&
          std::ranges::count(ids_, ability.abilityType) == 0)
        ids_.push_back(ability.abilityType);

  const auto& marks = arg().AbilityToggleState;
  for (size_t i = 0; i < rows_.size(); ++i) {
    rows_[i]->setActive(i < ids_.size());
    if (i >= ids_.size()) continue;
    // A stored mark wins. Without one, the first row is ticked, and the others only if nothing at
    // all is stored. With marks {all: false, 5: true}, ability 5 is ticked and ability 7 is not.
    const auto mark = marks.find(ids_[i]);
    const bool isUsual = i == 0 || marks.empty();
    ticks_[i]->setActive(mark != marks.end() ? mark->second : isUsual);
    labels_[i]->setText(i == 0 ? text::of("text_all_1") : withoutBrackets(strings().GetAbilityName(ids_[i])));
    items::onTap(*rows_[i], *this, [this, i] { OnItemClick(i); });
  }
}

// The first row stands for all others. Those without an ability are hidden and don't count for it.
void Filter::OnItemClick(size_t index) {
  const bool on = !ticks_[index]->active();
  ticks_[index]->setActive(on);
  if (index == 0)
    for (const auto& tick : ticks_) tick->setActive(on);
  else
    ticks_[0]->setActive(std::all_of(ticks_.begin() + 1, ticks_.begin() + std::ssize(ids_),
                                     [](const auto& tick) { return tick->active(); }));
}

void Filter::OnConfirm() {
  AbilityFilterArg::Marks marks;
  // Hidden rows are handed back too, under `spareRow`, so the result has one entry for each row
  // and that key can repeat.
  for (size_t i = 0; i < ticks_.size(); ++i)
    marks.emplace_back(i < ids_.size() ? ids_[i] : AbilityFilterArg::spareRow, ticks_[i]->active());
  if (arg().OnConfirmCallback && _PopupInfo.isWanted()) arg().OnConfirmCallback(marks);
  Close();
}

}  // namespace
