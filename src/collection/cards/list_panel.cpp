/*
 * Shows the cards that an owner supplies, as large or simple rows in two grids that reuse their
 * cells. `set` filters the cards by the search word and refreshes the grid in view, which calls
 * back for each cell; the cell's row then gets its card, its listeners and the owner's marks.
 * Taps, sorting and searching go to the owner, which answers with a new `set`. `Initialize` has to
 * come first, because it makes the grids and connects the header.
 */
#include "collection/cards/list_panel.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_imprint.h"
#include "data/tables/data_manager.h"
#include "items/cards/small_card.h"
#include "items/info/skill_info.h"
#include "items/owned/equipping.h"
#include "rules/event_times.h"
#include "text/string_manager.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/template_class.h"
#include "widgets/make.h"

using engine::Object;
using LargeRow = ITEM_skillcard_large_list_new;
using SimpleRow = ITEM_skillcard_simple_list;

namespace {

const TemplateClass<GUISkillRight> registered{"GUISkillRight", "SKILL_UI_RIGHT"};
const TemplateUseOf<GUISkillRight> inThePopup{"SKILL_UI_RIGHT_TODAY_CHANGE"};

// Matches the translated name of the card, not its id.
void keepFound(cards::Cards& list, const std::string& word) {
  const auto matches = UISearchController::matcher(word);
  // The result for each row, since thousands of cards share few rows.
  std::map<const ITEM_SKILLCARD*, bool> found;
  std::erase_if(list, [&](const cards::Card& card) {
    // `try_emplace` is new only for the first card of a row. With three cards of one row the name
    // is matched once, and the other two reuse the result.
    const auto [known, isNew] = found.try_emplace(card->skillCardInfo());
    if (isNew) known->second = matches(text::of(card->skillCardInfo()->nameStrID.view()));
    return !known->second;
  });
}

}  // namespace

// Tries both kinds of list row, then the small slot.
cards::Card cards::cardOf(const GUIRuvDragDropItem& item) {
  if (const auto* large = dynamic_cast<const LargeRow*>(&item)) return large->_skillCard();
  if (const auto* simple = dynamic_cast<const SimpleRow*>(&item)) return simple->_skillCard();
  const auto* slot = dynamic_cast<const ITEM_skillcard_small_list*>(&item);
  return slot ? slot->skillCard() : nullptr;
}

void openCardBook() { showAskedPopup({.popupType = PopupType::SKILL_BOOK}); }

void openCardImprintBook() {
  showAskedPopup({.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::SkillCard});
}

void GUISkillRight::Initialize(CardListOwner& owner) {
  // A second call only changes the owner. Grids and handlers are made once, and the handlers read
  // `owner_` at the tap, so they reach the new one.
  const bool isMade = owner_ != nullptr;
  owner_ = &owner;
  if (isMade) return;
  makeGrid(false);
  makeGrid(true);
  bindHeader();
  showView();
}

void GUISkillRight::makeGrid(bool simple) {
  Object& cells = (simple ? simpleCells_ : largeCells_)->object();
  // Below the list, whose content keeps its size when the panel grows.
  const auto sample =
      widget::addTemplate(*cells.parent(), simple ? SimpleRow::templatePath : LargeRow::templatePath);
  // The sample is only there to be copied and must not show up as a row.
  sample->setActive(false);
  UIGridReuse& rows = cells.getOrAdd<UIGridReuse>();
  rows.RowTemplate = sample;
  rows.Initialize(
      [this, simple](int index, Object& cell) {
        // The grid can ask for a cell beyond the end of the list, for which `listed_` has no card.
        if (index >= std::ssize(listed_)) return;
        if (simple)
          OnGridItemActive_Simple(index, cell);
        else
          OnGridItemActive(index, cell);
      },
      true);
  // `false` is index 0, the large grid, and `true` is index 1, the simple one, as `grid()`
  // expects.
  grids_[simple] = rows;
}

void GUISkillRight::bindHeader() {
  sorts_.onTap([this](int32_t order) { owner_->OnSortChosen(order); });
  items::onTap(*goBtnViewOption_, *this, [this] {
    // The owner is asked at each tap, on the way to either view.
    if (!refused(owner_->whyNotSimpleView())) GridSimpleView(!isSimpleView_);
  });
  // The word is not passed on, since `set` reads it from the search box itself.
  search_->OnSearch = [this](const std::string&) { owner_->OnSearchChanged(); };
  search_->Initialize();
  items::onTap(*goBtnSearch_, *this, [this] { search_->Show(); });
  if (goBtnLock_) items::onTap(*goBtnLock_, *this, [this] { owner_->OnButton_btn_lock_message(); });
  if (goBtnBook_) items::onTap(*goBtnBook_, *this, openCardBook);
  if (imprintBook_) items::onTap(*imprintBook_, *this, openCardImprintBook);
}

// --- the cards

void GUISkillRight::set(cards::Cards list, bool fromStart) {
  listed_ = std::move(list);
  // Dropped before the redraw, or the new rows would be drawn with the old highlight.
  isLit_ = {};
  const std::string word = search_->Input->value();
  if (!word.empty()) keepFound(listed_, word);
  // Only a search without results shows the label. A list that is empty without a search word does
  // not.
  empty_->setActive(!word.empty() && listed_.empty());
  if (fromStart) scrollToStart();
  redraw();
}

void GUISkillRight::redraw() { grid().Refresh(static_cast<int>(listed_.size())); }

void GUISkillRight::scrollToStart() {
  // Motion is stopped before the jump, or what is left of a swipe could carry the list away from
  // the top.
  grid().ScrollView()->momentum = {};
  grid().ScrollView()->stopSpring();
  grid().MoveToLineImmediately(0, UIGridReuse::TOP);
}

// --- their rows

void GUISkillRight::forEachRow(auto act) {
  for (const auto& cell : grid().LstItem()) {
    if (!cell || !cell->IsActive()) continue;
    if (const auto large = cell->object().get<LargeRow>()) act(*large);
    if (const auto simple = cell->object().get<SimpleRow>()) act(*simple);
  }
}

void GUISkillRight::listenTo(auto& row) {
  // Cells are reused, so the lock handler asks the row for its card at the tap instead of keeping
  // a number from now.
  const auto locks = [](bool isLock) {
    return [isLock](auto& row) {
      NetworkProcess::Send_CG_LOCK_USER_ITEM_SKILL(row._skillCard()->seq(), isLock);
    };
  };
  row.UsePressToDrag = true;
  row._clickCb = [this](auto& row) { owner_->OnItemClick(row); };
  row._clickLockPlusCb = locks(true);
  row._clickLockMinusCb = locks(false);
}

// Sets every mark, also those that are off, because a reused row still bears the marks of its
// former card.
void GUISkillRight::mark(auto& row) const {
  const SkillCard& card = *row._skillCard();
  const CardListOwner::Marks marks = owner_->marksOf(card);
  row.SetBanLock(marks.bans);
  row.SetRaidBanLock(marks.bans);
  row.SetEquip(marks.equipped);
  row.SetLockBtns(marks.lockButtons);
  row.SetSelectCheck(marks.checked);
  row.interactable = marks.draggable;
  // Without a highlight a row is neither selected nor dimmed. With one, it is exactly one of the
  // two.
  row.SetSelected(isLit_ && isLit_(card));
  row.SetBlind(isLit_ && !isLit_(card));
  // Decided at compile time: row types without `SetMultiBanLock` leave this part out.
  if constexpr (requires { row.SetMultiBanLock(); }) {
    row.SetMultiBanLock();
    row.ShowEnchantGauge(marks.enchantGauge);
  }
}

void GUISkillRight::OnGridItemActive(int index, Object& cell) {
  LargeRow& row = cell.getOrAdd<LargeRow>();
  // The row gets its card first, because `mark` reads the card from the row.
  row.Initialize(listed_[index], index, false);
  row.DeltaWeightX = UIDefine::ScrollViewDragDeltaWeightX;
  listenTo(row);
  mark(row);
}

void GUISkillRight::OnGridItemActive_Simple(int index, Object& cell) {
  SimpleRow& row = cell.getOrAdd<SimpleRow>();
  row.SetInfo(listed_[index], index);
  row.SetIconBoxcollider(false);
  listenTo(row);
  mark(row);
}

void GUISkillRight::refreshMarks() {
  forEachRow([this](auto& row) { mark(row); });
}

void GUISkillRight::SetHighlightOrBlind(std::function<bool(const SkillCard&)> isLit) {
  isLit_ = std::move(isLit);
  refreshMarks();
}

void GUISkillRight::SetHighlightOrBlind(const cards::Card& only) {
  // The card is captured by value, since the condition outlives this call. It is compared by
  // address, so an equal card in another object is dimmed, and an empty `only` dims all rows.
  SetHighlightOrBlind([only](const SkillCard& card) { return &card == only.get(); });
}

void GUISkillRight::PlayLockAni(int64_t seq, bool isLock) {
  forEachRow([&](auto& row) {
    if (row._skillCard()->seq() == seq && row.object().activeInHierarchy()) row.PlayLockAni(isLock);
  });
}

// --- the header

void GUISkillRight::showLockMode(bool on) { TabButton(goBtnLock_.get()).SetOn(on); }

void GUISkillRight::SetImprintTab(bool on) {
  items::show(goBtnLock_, !on);
  items::show(goBtnBook_, !on);
  items::show(imprintBook_, on);
}

void GUISkillRight::showView() {
  large_->setActive(!isSimpleView_);
  simple_->setActive(isSimpleView_);
  toSimple_->setActive(!isSimpleView_);
  toLarge_->setActive(isSimpleView_);
}

void GUISkillRight::GridSimpleView(bool isSimpleView) {
  if (isSimpleView == isSimpleView_) return;
  // Has to come before the switch, as `grid()` still means the grid being left. After the switch,
  // `scrollToStart` acts on the new one.
  ActiveScroll(true);
  isSimpleView_ = isSimpleView;
  showView();
  scrollToStart();
  // Nothing here fills the grid that has just come into view; that is left to the owner.
  owner_->OnViewChanged();
}

void GUISkillRight::countDownToChange() {
  mlChangeTime_.until(tables().GetEndTime(Define::ENDTIME_TYPE::CHANGE_SKILL_TIME),
                      [](int64_t left) { return util::GetRemainTime(left); });
}

void GUISkillRight::ShowDetailInfo(cards::Card card) {
  const auto popup = POPUP_common_popup_skill_large::Show(
      std::move(card), {.goPivot = objDetailInfo_, .nickName = global().OwnerInfo.nickName.str()});
  if (!popup) return;
  // The popup can outlive this panel, so the reference is tested before the redraw.
  popup->_cb = [self = engine::Ref<GUISkillRight>(this)] {
    if (self) self->redraw();
  };
}
