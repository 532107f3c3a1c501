// The rows of chapters: plain in a list, or under a header for each edition of the items that they are about.
#pragma once

#include "items/icons/item_parts.h"
#include "tuning/research/chapters.h"
#include "ui/rows.h"
#include "widgets/play_tween.h"

struct ChapterRow {
  research::ChapterPtr chapter;
  bool isSelected = false;
};

class ITEM_research_list : public ListRow<ChapterRow> {
 public:
  void Show(const ChapterRow& row) override;
  void Selected(bool isSelected);
  void SetRewardIco(bool isExistReward);
  int32_t chapterId() const { return chapterId_; }

  std::function<void()> OnRefreshRedDot;

 private:
  void UpdateNew();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goNew_{this, "new"}, goSelect_{this, "bg_select"}, goUnlock_{this, "btn_unlock"},
      goLock_{this, "btn_lock"}, goComplete_{this, "complete"}, goReward_{this, "ico_reward"};
  Label mlUnlockDesc_{this, "btn_unlock/unlock_desc"}, mlLockDesc_{this, "btn_lock/lock_desc"};
  int32_t chapterId_ = -1;
  const RESEARCH_NOTE* chapterData_ = nullptr;
  bool isExistReward_ = false;
};

struct ResearchGroup {
  int32_t Edition = -1;  // -1: unknown
  research::Chapters Chapters;
};

struct ResearchListHost {
  std::function<void(int32_t chapterId)> select;
  std::function<int32_t()> current;
};

class ITEM_research_Group : public engine::Component {
 public:
  void Create(int32_t noteType, const ResearchGroup& group, const ResearchListHost& host);
  bool ShowSelectedChapter();  // opens it if it holds the current chapter
  void RefreshChapters(const ResearchGroup& group);
  void Refresh();

  void update() override;

 private:
  void OnClick_Group();
  void CreateChapters();
  void show(ITEM_research_list& row, const research::ChapterPtr& chapter);

  ResearchGroup group_;
  ResearchListHost host_;
  std::vector<engine::Ref<ITEM_research_list>> researchLists_;
  float shownHeight_ = -1;  // of the body, while it folds
  Bound<widget::Table> table_{this, "body/Table"};
  items::Part tweenGo_{this, "body"}, newGo_{this, "new"}, redDotGo_{this, "ico_reward"};
  Bound<widget::Label> descLabel_{this, "label"};
  Bound<widget::PlayTween> playTween_{this, "."};
};

class ResearchGroupController : public engine::Component {
 public:
  void Initialize(int32_t noteType, widget::Table& table, const research::Chapters& chapters);
  research::ChapterPtr GetCurrentChapter() const;  // the first of the first group; none without any
  int32_t GetCurrentChapterId() const;
  void CreateChapter(ResearchListHost host);
  void RefreshChapters();

  std::vector<ResearchGroup> Groups;  // the latest edition first

 private:
  void CreateDefaultChapter();  // a row for the first chapter without an edition; any others have none

  int32_t noteType_ = -1;
  ResearchListHost host_;
  engine::Ref<widget::Table> table_;
  std::vector<engine::Ref<ITEM_research_Group>> researchGroups_;
  engine::Ref<ITEM_research_list> defaultRow_;
};

namespace research {

bool isGrouped(int32_t noteType);  // whether that kind's chapters stand under editions

// Sorts the chapters: first those to work on, then the locked ones, then those that are done. In each class
// the latest comes first.
void SortingChapters(Chapters& chapters);

// Marks the row of that chapter, and of no other one: in everything below the list, or in plain rows.
void markSelected(engine::Object& list, int32_t chapterId);
void markSelected(Rows<ITEM_research_list>& rows, int32_t chapterId);

}  // namespace research
