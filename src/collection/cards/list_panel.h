// The list of cards, large or simple, with its sort buttons and its search. Its owner says which cards it
// holds and what a tap means.
#pragma once

#include "collection/cards/card_rules.h"
#include "collection/shared/sort_buttons.h"
#include "items/cards/large_card.h"
#include "items/cards/simple_row.h"
#include "ui/countdown.h"
#include "ui/search_box.h"
#include "ui/ui_grid_reuse.h"

namespace cards {

Card cardOf(const GUIRuvDragDropItem& item);  // empty for anything else
inline bool isListRow(const GUIRuvDragDropItem& item) {
  return item.ItemType() == GUIRuvDragDropItem::Type::SKILL_LARGE ||
         item.ItemType() == GUIRuvDragDropItem::Type::SKILL_SIMPLE;
}

}  // namespace cards

struct CardListOwner {
  struct Marks {
    bool bans = false, equipped = false, lockButtons = false, enchantGauge = false, checked = false;
    bool draggable = true;
  };
  virtual Marks marksOf(const SkillCard& card) const = 0;
  virtual void OnItemClick(GUIRuvDragDropItem& row) = 0;
  virtual void OnSortChosen(int32_t order) = 0;  // a UIDefine::SORT_STATE
  virtual void OnSearchChanged() = 0;            // has to set the list's cards anew
  virtual void OnViewChanged() = 0;
  virtual Refusal whyNotSimpleView() const { return {}; }
  virtual void OnButton_btn_lock_message() {}

 protected:
  ~CardListOwner() = default;
};

class GUISkillRight : public engine::Component {
 public:
  void Initialize(CardListOwner& owner);  // `owner` must outlive this
  void Show() { object().setActive(true); }
  void Hide() { object().setActive(false); }

  // --- the cards
  void set(cards::Cards list, bool fromStart);  // shows these cards, without those that the search leaves out
  const cards::Cards& listed() const { return listed_; }
  void redraw();
  void scrollToStart();
  void ActiveScroll(bool scrolls) { grid().ScrollView()->setEnabled(scrolls); }

  // --- their rows
  void SetHighlightOrBlind(std::function<bool(const SkillCard&)> isLit);  // until the next `set`
  void SetHighlightOrBlind(const cards::Card& only);
  void SetNormal() { SetHighlightOrBlind(std::function<bool(const SkillCard&)>()); }
  void refreshMarks();
  void PlayLockAni(int64_t seq, bool isLock);

  // --- the header
  void showOrder(int32_t order) { sorts_.show(order); }
  void showLockMode(bool on);
  void SetImprintTab(bool on);
  bool isSimpleView() const { return isSimpleView_; }
  void GridSimpleView(bool isSimpleView);
  bool isSearching() const { return !search_->Input->value().empty(); }
  void closeSearch() { search_->CloseImmediately(); }  // the list stays as it is until the next `set`
  void countDownToChange();  // shows the time until a subscriber can choose from other cards

  void ShowDetailInfo(cards::Card card);

 private:
  UIGridReuse& grid() const { return *grids_[isSimpleView_]; }
  void makeGrid(bool simple);
  void bindHeader();
  void showView();
  void forEachRow(auto act);
  void listenTo(auto& row);
  void mark(auto& row) const;
  void OnGridItemActive(int index, engine::Object& cell);
  void OnGridItemActive_Simple(int index, engine::Object& cell);

  using Part = items::Part;
  Part large_{this, "ScrollView"}, simple_{this, "ScrollView_small"}, empty_{this, "empty"};
  Bound<widget::Grid> largeCells_{this, "ScrollView/ScrollView/Grid"},
      simpleCells_{this, "ScrollView_small/ScrollView/Grid_small"};
  SortButtons sorts_{this, "tab/btn_Latest", "tab/btn_Sort"};
  Part goBtnSearch_{this, "tab/btn_Search"};
  Part goBtnViewOption_{this, "tab/btn_view_option"}, toSimple_{this, "tab/btn_view_option/small"},
      toLarge_{this, "tab/btn_view_option/original"};
  Part goBtnLock_{this, "btn_lock", mayBeMissing}, goBtnBook_{this, "btn_book", mayBeMissing},
      imprintBook_{this, "add_imprint/btn_book", mayBeMissing}, objDetailInfo_{this, "DetailInfo"};
  Bound<UISearchController> search_{this, "search"};
  Countdown mlChangeTime_{this, "changeTime", mayBeMissing};

  CardListOwner* owner_ = nullptr;
  engine::Ref<UIGridReuse> grids_[2];  // large, simple
  cards::Cards listed_;
  std::function<bool(const SkillCard&)> isLit_;
  bool isSimpleView_ = false;
};

void openCardBook();
void openCardImprintBook();
