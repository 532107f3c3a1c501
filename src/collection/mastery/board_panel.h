// One tab of the mastery screen: the boards of a kind at the left, the chosen one's nodes in the middle, and
// what it gives at the right.
#pragma once

#include "collection/mastery/board_widgets.h"
#include "ui/countdown.h"

class UIRootEx;
struct P_GC_MASTERY_REWARD;
struct P_GC_MASTERY_RUN;

// The pace of the light that wanders over the board before it stops at a node. Its values are in the
// template.
struct MasteryProductionData : engine::Component {
  float Time = 1;        // seconds in all
  float Delay = 0.3f;    // the longest pause between two nodes
  float DelaySpeed = 1;  // how fast a pause runs out
  void fields(engine::FieldVisitor& f) override {
    f("Time", Time);
    f("Delay", Delay);
    f("DelaySpeed", DelaySpeed);
  }
};

class GUIMasteryChildPanel : public engine::Component {
 public:
  bool isInitialized() const { return kind_ != nullptr; }
  void Initialize(UIRootEx& screen, const mastery::Kind& kind);  // for one visit of the screen
  void Release();
  void OnVisible();
  void UpdateContent();
  void reselect() { OnItemSelected(current_); }

  bool shows(int32_t masteryId) const;
  void Recieve_GC_MASTERY_RUN(const P_GC_MASTERY_RUN& run, const EVENT_MASTERY_INFO& outcome);
  void OnRecive_GC_MASTERY_REWARD(const P_GC_MASTERY_REWARD& reward);
  static void announceMission();

  bool TouchBlock() const { return touchBlock_->active(); }  // a run is shown; a tap ends that
  // Ends a run: the light stops at its node. Called when its time is over, for a tap, and after a refusal.
  void OnEffectSkip();

  void disabled() override;

 private:
  using Currency = mastery::MASTERY_CURRENCY_TYPE;
  const USER_MASTERY_INFO& board() const;

  // --- what is shown
  void OnItemSelected(const MASTERY_INFO* row);
  void UpdateNodes();
  void UpdateSlotProbConfirm(bool isEnable);
  void UpdateText();
  void UpdateRewardProgress();
  void UpdateAbilityText();
  void EffectClear();

  // --- a run
  void OnMasteryClick(Currency currencyType);
  engine::Routine Send_CG_MASTERY_RUN(Currency currencyType);
  engine::Routine UpdateRandomFx();
  engine::Routine UpdateSelectFx(int32_t slotIndex);
  engine::Routine UpdateMissionFx();

  using Label = Bound<widget::Label>;
  using Part = items::Part;
  Rows<ITEM_goods_mastery_list> chapters_{this, "chapter_list/ScrollView",
                                          "Prefab/GUI/Mastery/MASTERY_LIST_ITEM"};
  Part guide_{this, "chapter_list/btn_guide"};

  BoundList<MasteryNode> nodeList_{this, "chapter_content/slot/slot_img/slot_{1..25}"};
  // Light beams from each node to the middle.
  BoundList<engine::Object> beams_{this, "chapter_content/slot/beams/beam_{1..24}"};
  Part complete_{this, "chapter_content/slot/FX_complete"},
      toggleProb_{this, "chapter_content/btn_mastery_reward"};
  Label litNodes_{this, "chapter_content/slot/label_count"},
      lblSlotProbConfirm_{this, "chapter_content/btn_mastery_reward/label_mastery_reward"};

  Part runWithFragment_{this, "chapter_content/btn_mastery_fragment"},
      runWithMasterFragment_{this, "chapter_content/btn_mastery_master_fragment"};
  Bound<widget::Texture> fragmentPicture_{this, "chapter_content/btn_mastery_fragment/price/ico"};
  Part noFragments_{this, "chapter_content/btn_mastery_fragment/disable"};
  Label lblMasteryPrice_{this, "chapter_content/btn_mastery_fragment/price/label"},
      lblMasteryMasterPrice_{this, "chapter_content/btn_mastery_master_fragment/price/label"},
      lblMasteryBuff_{this, "chapter_content/Label_mastery_buff"};

  Label lblMissionDesc_{this, "chapter_content/mission/label_mastery_mission"},
      lblMissionProgress_{this, "chapter_content/mission/label_mission"},
      lbl_mission_reward_{this, "chapter_content/mission/label_mission_reward"},
      lblPeriodBuff_{this, "chapter_content/buff/label_mastery_period_buff"},
      lblMaxPeriodBuff_{this, "chapter_content/buff/label_mastery_buff_max"};
  Part buffTime_{this, "chapter_content/buff/time"};
  Countdown lblMissionBuffTime_{this, "chapter_content/buff/time/label_time"};

  Bound<MasteryRewardProgress> masteryProgressbar_{this, "chapter_content/mileage"};
  Part openRewards_{this, "chapter_content/mileage/btn_reward"};
  Part abilityLockObj_{this, "chapter_content/mission/ability_lock"},
      changeAbility_{this, "chapter_content/mission/btn_ability_change"};
  Label abilityText_{this, "chapter_content/mission/label_ability"},
      changeAbilityText_{this, "chapter_content/mission/btn_ability_change/label"};

  Part fxPercentage_{this, "chapter_content/FX_Percentage"}, fxMission_{this, "chapter_content/FX_mission"};
  Part touchBlock_{this, "cover/TouchBlock"};
  Bound<MasteryProductionData> pace_{this, "chapter_content/slot"};

  engine::Ref<UIRootEx> screen_;
  const mastery::Kind* kind_ = nullptr;
  const MASTERY_INFO* current_ = nullptr;
  int currentRewardIndex_ = 0;
  bool isIgnorePopup_ = false;  // the player has agreed to pay for runs on this tab, and is not asked again
  bool isSlotProbConfirm_ = false;

  engine::RoutineHandle awaitedRun_;  // a tap that ends the show also comes while the answer is on its way
  // The node at which the wandering light will stop.
  std::optional<int32_t> currentSlotIndex_;
  bool isMissionClear_ = false;
  bool isMasteryComplete_ = false;  // the run has lit a node that was dark
};
