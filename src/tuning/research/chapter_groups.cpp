#include "tuning/research/chapter_groups.h"

#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/research_marks.h"
#include "text/grade_texts.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/scroll_view.h"

using research::ChapterPtr;
using research::Chapters;
using Kind = Define::NOTE_TYPE;

namespace {

constexpr const char *rowTemplate = "Prefab/GUI/Research/RESEARCH_LIST_ITEM",
                     *groupTemplate = "Prefab/GUI/Research/RESEARCH_LIST_ITEM_GROUP";

const TemplateClass<ITEM_research_list> rowClass{"ITEM_research_list", "RESEARCH_LIST_ITEM"};
const TemplateClass<ITEM_research_Group> groupClass{"ITEM_research_Group", "RESEARCH_LIST_ITEM_GROUP"};

int32_t editionOf(const auto* item) { return item ? item->edition : -1; }

int32_t editionOf(int32_t noteType, const ChapterPtr& chapter) {
  const int32_t item = chapter->aboutItem();
  return noteType == Kind::GOODS ? editionOf(tables()._itemGoodsMap.find(item))
                                 : editionOf(tables()._itemSkillCardMap.find(item));
}

ITEM_research_list& addRow(widget::Table& table) {
  const auto made = widget::addTemplate(table.object(), rowTemplate);
  made->setLayer(table.object().layer(), true);
  return made->getOrAdd<ITEM_research_list>();
}

void showRow(ITEM_research_list& row, const ChapterPtr& chapter, const ResearchListHost& host) {
  row.Show({chapter, chapter->_chapterId == host.current()});
  items::onTap(row.object(), row, [&row, select = host.select] { select(row.chapterId()); });
}

}  // namespace

namespace research {

bool isGrouped(int32_t noteType) { return noteType == Kind::GOODS || noteType == Kind::SKILLCARD; }

void SortingChapters(Chapters& chapters) {
  std::ranges::stable_sort(chapters, std::greater(), [](const ChapterPtr& one) {
    return std::tuple(!one->_isLock && !one->_isComplete, one->_isLock && !one->_isComplete, one->_chapterId);
  });
}

void markSelected(engine::Object& list, int32_t chapterId) {
  for (const auto& row : list.allInChildren<ITEM_research_list>(true))
    row->Selected(row->chapterId() == chapterId);
}

void markSelected(Rows<ITEM_research_list>& rows, int32_t chapterId) {
  std::vector<ChapterRow> all = rows.all();
  for (ChapterRow& row : all) row.isSelected = row.chapter->_chapterId == chapterId;
  rows.update(std::move(all));
}

}  // namespace research

// --- a row

void ITEM_research_list::Show(const ChapterRow& row) {
  const research::ResearchChapter& chapter = *row.chapter;
  chapterId_ = chapter._chapterId;
  chapterData_ = chapter._info;
  goNew_->setActive(chapter._isNew);
  goLock_->setActive(chapter._isLock);
  goUnlock_->setActive(!chapter._isLock);
  goComplete_->setActive(chapter._isComplete);
  const std::string name = research::nameOf(chapter._chapterId);
  mlUnlockDesc_->setText(name);
  mlLockDesc_->setText(name);
  SetRewardIco(chapter._isExistReward);
  Selected(row.isSelected);
}

void ITEM_research_list::Selected(bool isSelected) {
  goSelect_->setActive(isSelected);
  if (isSelected) UpdateNew();
}

void ITEM_research_list::SetRewardIco(bool isExistReward) {
  isExistReward_ = isExistReward;
  UpdateNew();
}

void ITEM_research_list::UpdateNew() {
  goReward_->setActive(
      isExistReward_ ||
      (chapterData_ && research::IsResearchNoteRedDot(chapterData_->m_chapter_id, chapterData_->m_idx)));
  if (OnRefreshRedDot) OnRefreshRedDot();
}

// --- a group

void ITEM_research_Group::Create(int32_t noteType, const ResearchGroup& group, const ResearchListHost& host) {
  group_ = group;
  host_ = host;
  tweenGo_->setActive(false);
  items::onTap(object(), *this, [this] { OnClick_Group(); });
  using Item = Define::ITEM_TYPE;
  descLabel_->setText(util::editionText(
      noteType == Kind::GOODS ? Item::ITEM_TYPE_GOODS : Item::ITEM_TYPE_SKILLCARD, group_.Edition));
  Refresh();
}

void ITEM_research_Group::Refresh() {
  const auto any = [this](auto&& holds) { return std::ranges::any_of(group_.Chapters, holds); };
  newGo_->setActive(any([](const ChapterPtr& one) { return one->_isNew; }));
  redDotGo_->setActive(any([](const ChapterPtr& one) {
    return one->_isExistReward || research::IsResearchNoteRedDot(one->_chapterId);
  }));
}

void ITEM_research_Group::OnClick_Group() {
  if (researchLists_.empty()) CreateChapters();
}

void ITEM_research_Group::show(ITEM_research_list& row, const ChapterPtr& chapter) {
  showRow(row, chapter, host_);
  row.OnRefreshRedDot = [this] { Refresh(); };
}

void ITEM_research_Group::CreateChapters() {
  for (const ChapterPtr& chapter : group_.Chapters) {
    ITEM_research_list& row = addRow(*table_);
    show(row, chapter);
    researchLists_.emplace_back(&row);
  }
  table_->reposition();
  Refresh();
}

bool ITEM_research_Group::ShowSelectedChapter() {
  if (!research::chapterOf(group_.Chapters, host_.current())) return false;
  if (const auto list = object().inParents<widget::ScrollView>()) list->stopSpring();
  OnClick_Group();
  playTween_->play(true);
  return true;
}

void ITEM_research_Group::RefreshChapters(const ResearchGroup& group) {
  group_ = group;
  for (size_t i = 0; i < researchLists_.size() && i < group_.Chapters.size(); ++i)
    show(*researchLists_[i], group_.Chapters[i]);
  Refresh();
}

// What stands below moves along while the group opens or closes.
void ITEM_research_Group::update() {
  const float height = tweenGo_->active() ? tweenGo_->scale().y : 0;
  if (height == shownHeight_) return;
  shownHeight_ = height;
  if (const auto list = object().parent()->get<widget::Table>()) list->reposition();
}

// --- all groups

void ResearchGroupController::Initialize(int32_t noteType, widget::Table& table, const Chapters& chapters) {
  table_ = &table;
  noteType_ = noteType;
  if (!research::isGrouped(noteType)) return;
  std::map<int32_t, Chapters, std::greater<>> byEdition;
  for (const ChapterPtr& chapter : chapters) byEdition[editionOf(noteType, chapter)].push_back(chapter);
  Groups.clear();
  for (auto& [edition, members] : byEdition) {
    research::SortingChapters(members);
    Groups.push_back({edition, std::move(members)});
  }
}

ChapterPtr ResearchGroupController::GetCurrentChapter() const {
  return Groups.empty() ? nullptr : Groups.front().Chapters.front();
}
int32_t ResearchGroupController::GetCurrentChapterId() const {
  const ChapterPtr first = GetCurrentChapter();
  return first ? first->_chapterId : -1;
}

void ResearchGroupController::CreateChapter(ResearchListHost host) {
  host_ = std::move(host);
  while (table_->object().childCount() > 0) table_->object().child(0).destroyNow();
  researchGroups_.clear();
  for (const ResearchGroup& group : Groups) {
    if (group.Edition == -1) continue;
    const auto made = widget::addTemplate(table_->object(), groupTemplate);
    made->setLayer(table_->object().layer(), true);
    auto& header = made->getOrAdd<ITEM_research_Group>();
    header.Create(noteType_, group, host_);
    researchGroups_.emplace_back(&header);
  }
  for (const auto& header : researchGroups_)
    if (header->ShowSelectedChapter()) break;
  CreateDefaultChapter();
  table_->reposition();
  if (const auto list = table_->object().inParents<widget::ScrollView>()) list->resetPosition();
}

void ResearchGroupController::CreateDefaultChapter() {
  defaultRow_ = nullptr;
  const auto others = std::ranges::find(Groups, -1, &ResearchGroup::Edition);
  if (others == Groups.end()) return;
  defaultRow_ = &addRow(*table_);
  showRow(*defaultRow_, others->Chapters.front(), host_);
}

void ResearchGroupController::RefreshChapters() {
  size_t header = 0;
  for (ResearchGroup& group : Groups) {
    research::SortingChapters(group.Chapters);
    if (group.Edition != -1)
      researchGroups_[header++]->RefreshChapters(group);
    else if (defaultRow_)
      showRow(*defaultRow_, group.Chapters.front(), host_);
  }
}
