// All abilities that research can give, and the items that each of them strengthens.
#include "data/records/define.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/book_rules.h"
#include "items/owned/research_holdings.h"
#include "text/text_of.h"
#include "tuning/research/chapter_groups.h"
#include "ui/popup_base.h"
#include "ui/tabs.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

namespace {

using research::ChapterPtr;
using Kind = Define::NOTE_TYPE;

struct ApplyData {
  int32_t type = 0, _id = 0, _grade = 0;
};

class ResearchApplyIcon : public ListRow<ApplyData> {
 public:
  void Show(const ApplyData& item) override {
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(
        ITEM_alltype_icon::Item{.itemType = item.type, .itemInfoID = item._id, .grade = item._grade});
    icon.OffBtnView();
  }

 private:
  items::Part icon_{this, "ITEM_ALLTYPE_ICON"};
};

std::vector<ApplyData> appliedItems(const RESEARCH_NOTE& note) {
  const bool hasOneGrade = note.m_note_type == Kind::GOODS || note.m_note_type == Kind::SKILLCARD;
  constexpr int32_t mostGrades = 20;  // of any item
  const int32_t first = std::clamp(note.m_apply_min, 0, mostGrades);
  const int32_t last = hasOneGrade ? first : std::min(note.m_apply_max, mostGrades);
  std::vector<ApplyData> items;
  for (const int32_t id : *note.m_apply_ids)
    for (int32_t grade = first; grade <= last; ++grade)
      if (note.m_note_type != Kind::CHARACTER || util::IsOpenCharInBook(id, grade))
        items.push_back({note.m_apply_type, id, grade});
  return items;
}

class POPUP_common_popup_research_ability : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    dicResearchNote_ = research::notesWithAbility();
    rows_.tapped = [this](const ChapterRow& row) { SelectChapter(row.chapter->_chapterId); };
    tabs_.opened = [this](int32_t) { RefreshChapter(); };
    tabs_.open(Kind::CHARACTER);
  }

 private:
  const research::Chapters& notes() { return dicResearchNote_[tabs_.current()]; }
  bool isGrouped() const { return research::isGrouped(tabs_.current()); }

  void RefreshChapter() {
    const research::Chapters& shown = notes();
    const bool showsGroups = isGrouped() && !shown.empty();
    list_->setActive(!showsGroups);
    groups_->setActive(showsGroups);
    std::vector<ChapterRow> rows;
    if (!isGrouped())
      for (const ChapterPtr& note : shown) rows.push_back({note});
    rows_.set(std::move(rows));
    currentChapter_ = shown.empty() ? 0 : shown.front()->_chapterId;
    if (showsGroups) {
      auto& groups = object().getOrAdd<ResearchGroupController>();
      groups.Initialize(tabs_.current(), *table_, shown);
      currentChapter_ = groups.GetCurrentChapterId();
      groups.CreateChapter({.select = [this](int32_t id) { SelectChapter(id); },
                            .current = [this] { return currentChapter_; }});
    }
    SelectChapter(currentChapter_);
  }

  void SelectChapter(int32_t chapterId) {
    currentChapter_ = chapterId;
    if (isGrouped())
      research::markSelected(*groups_, chapterId);
    else
      research::markSelected(rows_, chapterId);
    const ChapterPtr shown = research::chapterOf(notes(), chapterId);
    goEmpty_->setActive(!shown);
    about_->setActive(shown != nullptr);
    if (!shown) return goLock_->setActive(false);

    const RESEARCH_NOTE& note = *shown->_info;
    lblAbilityName_->setText(text::of(note.m_title.view()));
    lblAbilityDesc_->setText(research::abilityText(note));
    applied_.set(appliedItems(note));
    const auto* own = researchHoldings().GetUserResearchNote(note.m_chapter_id, note.m_idx);
    goLock_->setActive(!own || !own->m_got_reward);
  }

  using Part = items::Part;
  Tabs<int32_t> tabs_{this,
                      {{Kind::CHARACTER, "btn_tab/btn_char"},
                       {Kind::DICE, "btn_tab/btn_dice"},
                       {Kind::GOODS, "btn_tab/btn_goods"},
                       {Kind::SKILLCARD, "btn_tab/btn_skill"}}};
  Rows<ITEM_research_list> rows_{this, "ability_list/ScrollView", "Prefab/GUI/Research/RESEARCH_LIST_ITEM"};
  Rows<ResearchApplyIcon> applied_{this, "ability/ability_info/03/info_list", "ability/ability_info/03/cell"};
  Part list_{this, "ability_list/ScrollView"}, groups_{this, "ability_list/groups"},
      about_{this, "ability/ability_info"}, goEmpty_{this, "empty"}, goLock_{this, "ability/lock"};
  Bound<widget::Table> table_{this, "ability_list/groups/Table"};
  Bound<widget::Label> lblAbilityName_{this, "ability/ability_info/01/desc"},
      lblAbilityDesc_{this, "ability/ability_info/02/desc"};
  research::ResearchNotes dicResearchNote_;
  int32_t currentChapter_ = -1;
};
const Popup<POPUP_common_popup_research_ability> registered{"POPUP_common_popup_research_ability"};

}  // namespace
