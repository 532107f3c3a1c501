// The crafting screen: recipes of events and for always, chains of recipes, and the cards' transformations.
#pragma once

#include "tuning/craft/recipe_row.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"
#include "ui/ui_root_ex.h"

class ValuationPanel;
struct SkillTransform;

// A line of the list at the left: a group of recipes, or a transformation.
struct CraftListEntry {
  std::string title;
  int64_t end = 0;  // 0 or less: none
  bool canBeHad = false, isDone = false;
  CompleteGroup::Id group{-1, -1};
  const SkillTransform* transform = nullptr;

  bool isSame(const CraftListEntry& other) const {
    return group == other.group && transform == other.transform;
  }
};

// Template "Prefab/GUI/Complete/COMPLETE_LIST_ITEM".
class COMPLETE_complete_list_item : public ListRow<CraftListEntry> {
 public:
  void Show(const CraftListEntry& entry) override;
  void SetSelect(bool on) { goSelect_->setActive(on); }

 private:
  items::Part goSelect_{this, "bg_select"}, goExistComplete_{this, "new"}, goRewarded_{this, "complete"},
      time_{this, "time"};
  Bound<widget::Label> name_{this, "btn/text_complete_name"}, timeText_{this, "time/text_session"};
};

class GUIcomplete : public UIRootEx {
 public:
  void Initialize() override;
  void update() override;
  bool OnBackKey() override;

  void OnButton_btn_tab(CompleteTab tab);

 private:
  // --- a visit
  void bindButtons();
  void bindLists();
  void hearServer();
  void openFirstTab();
  int32_t guideContent() const;

  // --- tabs
  Refusal whyNotOpen(CompleteTab tab) const;
  static CompleteTab GetCompleteTabByTabNum(int32_t num);
  void SetTab(CompleteTab tab);
  void UpdateData(bool fromStart);
  void UpdateTabMark();
  void followModel();
  void leaveEmptyTab();

  // --- what they show
  void showGroups(bool fromStart);
  void showRecipes(bool fromStart);
  void showEntries(bool fromStart);
  void showChains(bool fromStart);
  void showTransforms();
  void SelectCompleteListItem(const CraftListEntry& entry);
  void MoveScroll();
  ValuationPanel& valuation();

  // --- the server has said that it was made
  engine::Routine ReceiveReward(std::string recipe);
  engine::Routine ReceiveMakeItemReward(std::string chain);
  template <class Row>
  engine::Routine playReward(engine::Ref<Row> row);

  Tabs<CompleteTab> tabs_{this,
                          {{CompleteTab::EVENT, "Anchor/tab4/Tap_btn_event"},
                           {CompleteTab::ALWAYS, "Anchor/tab4/Tap_btn_always"},
                           {CompleteTab::CONTINUE, "Anchor/tab4/Tap_btn_continue"},
                           {CompleteTab::VALUATION, "Anchor/tab4/Tap_btn_transform"}}};
  BoundList<engine::Object> rewardDots_{this,
                                        "Anchor/tab4/Tap_btn_{event,always,continue,transform}/ico_reward"};
  items::Part leftList_{this, "Anchor/pivot_complete_list"}, recipeList_{this, "Anchor/complete_item_list"},
      chainList_{this, "Anchor/complete_item_list_continuous"},
      valuationPanel_{this, "Anchor/Transform_valuation"}, skip_{this, "Reward_effect_Input"},
      book_{this, "AnchorTopLeft/btn_book"}, guideButton_{this, "AnchorTopLeft/btn_guide"},
      corner_{this, "AnchorTopRight"};
  Rows<COMPLETE_complete_list_item> entries_{this, "Anchor/pivot_complete_list/complete_list/ScrollView",
                                             "Prefab/GUI/Complete/COMPLETE_LIST_ITEM"};
  Rows<COMPLETE_complete_item_main> recipes_{this, "Anchor/complete_item_list",
                                             "Prefab/GUI/Complete/COMPLETE_MAIN_LIST"};
  Rows<COMPLETE_complete_item_main_continue> chains_{this, "Anchor/complete_item_list_continuous",
                                                     "Prefab/GUI/Complete/COMPLETE_MAIN_LIST_CONTINUE"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide_normal"};

  std::vector<CompleteGroup> listCompleteGroup_;  // the groups of the open tab that run now
  std::optional<CraftListEntry> selected_;
  std::string lastReceivedRewardIndex_;
  std::function<void()> skipReward_;
  bool isReady_ = false;
  bool isCelebrating_ = false;  // nothing is drawn anew meanwhile
};
