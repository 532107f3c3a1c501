// What both kinds of recipes show: their parts, what they bring, and the sparks once it has been made.
#pragma once

#include "items/small_rows/material_cell.h"
#include "rules/refusal.h"
#include "tuning/craft/complete_items.h"
#include "tuning/craft/crafting_requests.h"
#include "ui/popup_info.h"

class GUIcomplete;

class RecipeRow {
 public:
  // Counts the parts down and lets the reward sparkle. `SkipEffect` brings it to its end.
  void PlayReward();
  void SkipEffect();
  bool isPlaying() const { return isPlaying_; }

 protected:
  explicit RecipeRow(engine::Component* row);
  ~RecipeRow() = default;

  virtual OwnedParts* parts() = 0;
  virtual const REWARD_ITEM_INFO* reward() = 0;
  virtual bool usesUpParts() = 0;  // or only asks to see them

  void fillMaterials();  // with what the player owns by now
  void showReward(bool canBeClaimed, std::string_view messageIndex);
  void showTimes(Bound<widget::Label>& times, const items::Part& endless, int32_t made, int32_t limit) const;
  Refusal whyPartsAreLacking();  // those that are in use can't be handed in
  virtual bool losesImproved(const HandedIn& given) { return hasImproved(given); }
  std::string question(const HandedIn& given);
  GUIcomplete* screen() const;

  Bound<widget::Label> title_, subtitle_;
  items::Part canClaim_, cantClaim_;

 private:
  engine::Routine play();
  void endEffect();

  engine::Component* row_;
  Bound<widget::Label> rewardText_;
  items::Part rewardIcon_, contents_, sparks_;
  Rows<COMPLETE_complete_item> materials_;
  bool isPlaying_ = false;
};

// The popup that announces what a recipe has brought.
PopupInfo rewardAlert(const REWARD_ITEM_INFO& reward, std::string_view messageIndex, bool isBonus = false);

// A recipe that stands alone. Template "Prefab/GUI/Complete/COMPLETE_MAIN_LIST".
class COMPLETE_complete_item_main : public ListRow<std::shared_ptr<CompleteInfo>>, public RecipeRow {
 public:
  COMPLETE_complete_item_main() : RecipeRow(this) {}
  void Show(const std::shared_ptr<CompleteInfo>& recipe) override;

 private:
  OwnedParts* parts() override { return item().get(); }
  const REWARD_ITEM_INFO* reward() override { return &item()->_complete_item_info->rewardInfo; }
  bool usesUpParts() override { return item()->_complete_item_info->isConsumed > 0; }
  engine::Routine OnButton_btn_reward();
  bool losesImproved(const HandedIn& given) override;

  Bound<widget::Label> count_{this, "num/Label"};
  items::Part endless_{this, "num/back/Label_repetition"}, clear_{this, "clear"};
};

// A chain: one of its steps, with arrows to the others. Template ".../COMPLETE_MAIN_LIST_CONTINUE".
class COMPLETE_complete_item_main_continue : public ListRow<std::shared_ptr<MakeItemGroup>>,
                                             public RecipeRow {
 public:
  COMPLETE_complete_item_main_continue() : RecipeRow(this) {}
  void Show(const std::shared_ptr<MakeItemGroup>& chain) override;
  // Moves the progress bar to that many steps, and ends when it is there.
  engine::Routine advance(size_t stepsMade);

 private:
  MakeItemData* shown() { return item()->step(item()->_detailInfoViewIndex); }
  OwnedParts* parts() override { return shown(); }
  const REWARD_ITEM_INFO* reward() override {
    return shown() ? &shown()->_makeItemDetailInfo->rewardInfo : nullptr;
  }
  bool usesUpParts() override { return item()->_makeItemInfo->isConsumed > 0; }
  void SetItem();
  void page(int by);
  void showProgress(size_t made);
  engine::Routine OnButton_btn_reward();

  Bound<widget::Label> count_{this, "reward_info/num/Label"}, remainTime_{this, "remain_time/label"},
      progressText_{this, "reward_bonus/progress/lblMileage"};
  Bound<widget::ProgressBar> progress_{this, "reward_bonus/progress"};
  items::Part endless_{this, "reward_info/num/back/Label_repetition"}, goRemainTime_{this, "remain_time"},
      goLeftArrow_{this, "btn_L"}, goRightArrow_{this, "btn_R"}, goClear_{this, "clear"},
      goNext_{this, "next"}, goClose_{this, "off"}, bonus_{this, "reward_bonus/btn_on"};
};
