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
  bool IsNew() const { return _goNew->active(); }
  bool IsRedDot() const { return _goReward->active(); }
  int32_t chapterId() const { return _orderIndex; }

  std::function<void()> OnRefreshRedDot;

 private:
  void UpdateNew();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part _goNew{this, "new"}, _goSelect{this, "bg_select"}, _goUnlock{this, "btn_unlock"},
      _goLock{this, "btn_lock"}, _goComplete{this, "complete"}, _goReward{this, "ico_reward"};
  Label _mlUnlockDesc{this, "btn_unlock/unlock_desc"}, _mlLockDesc{this, "btn_lock/lock_desc"};
  int32_t _orderIndex = -1;
  const RESEARCH_NOTE* _chapterData = nullptr;
  bool _isExistReward = false;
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

  ResearchGroup _group;
  ResearchListHost host_;
  std::vector<engine::Ref<ITEM_research_list>> researchlists;
  float shownHeight_ = -1;  // of the body, while it folds
  Bound<widget::Table> _table{this, "body/Table"};
  items::Part _tweenGo{this, "body"}, _newGo{this, "new"}, _redDotGo{this, "ico_reward"};
  Bound<widget::Label> _descLabel{this, "label"};
  Bound<widget::PlayTween> _playTween{this, "."};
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
  void CreateDefaultChapter();

  int32_t _noteType = -1;
  ResearchListHost host_;
  engine::Ref<widget::Table> _table;
  std::vector<engine::Ref<ITEM_research_Group>> researchGroups;
  engine::Ref<ITEM_research_list> defaultRow_;
};

namespace research {

// Those to work on, the locked ones, and what is done; in each class the latest first.
void SortingChapters(Chapters& chapters);

// Marks the row of that chapter, and of no other one, in everything below the list.
void markSelected(engine::Object& list, int32_t chapterId);

}  // namespace research
