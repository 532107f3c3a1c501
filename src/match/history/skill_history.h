// The strip at the edge of the screen with what was used last, and the view that tells who used it on whom.
// On the template "Prefab/INGAME_UI_ROOT/skill_history".
#pragma once

#include "match/history/used_history.h"
#include "ui/bound.h"

class MatchStage;
class SkillHistoryBlock;
class UIMessageSkillCard;

class SkillHistory : public engine::Component {
 public:
  static constexpr int32_t BLACK_SKILL_FRAME_ID = 9999;    // the look of a card that acted as it was drawn
  static constexpr int32_t TRSCND_SKILL_FRAME_ID = 99999;  // and of a card's transcendence

  void Init(MatchStage& stage);
  void ToggleSkillHistory();
  void ShowHistoryInfo(size_t slot);  // 0: the newest
  void CloseHistoryInfo();
  bool isInfoShown() const { return historyInfo_->active(); }

 private:
  const std::deque<UsedHistory::Entry>& entries() const;
  void RefreshList(bool isNew);
  void tint(size_t slot, bool isSelected);
  void showWaterMark(engine::Object& slot, const UsedSkillInfo* card) const;
  // Each fills its own part of the view, and returns false for what the tables lack.
  bool show(const UsedSkillInfo& card);
  bool show(const UsedClockWorkAbility& ability);
  bool show(const InstallToyInfo& toy);
  void showTarget(const UsedHistoryInfo& entry);
  void SetPlayerInfo(engine::Object& goPlayer, int64_t playerID) const;

  engine::Ref<MatchStage> stage_;
  std::optional<size_t> selected_;
  engine::Ref<UIMessageSkillCard> uiMessageSkillCard_;
  engine::Ref<SkillHistoryBlock> skillHistoryBlock_;
  engine::Ref<engine::Object> goPreTargetBlock_;

  using Part = Bound<engine::Object>;
  Part strip_{this, "skillcard_somenail/slide_ani"};
  Bound<widget::Toggle> toggle_{this, "skillcard_somenail/slide_ani/bg/skillcard_toggle"};
  Part goToggleArrow_{this, "skillcard_somenail/slide_ani/bg/skillcard_toggle/img_arrow"};
  BoundList<engine::Object> historyObjs_{this, "skillcard_somenail/slide_ani/skillcard/skillcard_0{1..4}"};
  Part historyInfo_{this, "info"}, backdrop_{this, "info/black_back"}, cardPlace_{this, "info/skillcard"};
  Part goTranscendName_{this, "info/transcend_title"}, goToyInfo_{this, "info/toyinfo"};
  Part uiClockWork_{this, "info/INGAME_POPUP_ABILITY_CLOCKWORK"};
  Part user_{this, "info/player_01"}, target_{this, "info/player_02"}, block_{this, "info/block"};
  Bound<widget::Label> blockName_{this, "info/block/name/text_name"};
};
