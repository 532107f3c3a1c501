// Asks which of four cards is to go, or which of those on offer is to be kept. Made anew for each question.
#pragma once

#include "match/cards/skill_card_view.h"
#include "match/popups/match_popup.h"

class popup_skillcard_dump : public popup_base {
 public:
  void Show(const std::vector<HeldCard>& hand);
  void ShowList(const std::vector<HeldCard>& offered, int32_t causeType);
  bool isDiscard() const { return !isShowList_; }
  void withdraw();  // closes without an answer, also when it is closing already
  void UpdateSkillCardReinforceLevel(int32_t skillType, int32_t updateReinforceLevel);

  void disabled() override;

 private:
  void addCard(const engine::Ref<engine::Object>& cell, std::string_view mark, HeldCard card);
  void open();
  void SelectRemoveSkill(int32_t index);
  void SetToolTip(int32_t step);
  engine::Pending OnClosing() override;
  engine::Routine leave();
  void OnClosed(bool bOk) override;
  int32_t answer() const;

  bool isShowList_ = false, showToolTip_ = false;
  bool isSettled_ = false;  // answered or withdrawn
  int32_t selectRemoveSkillIdx_ = -1;
  std::vector<engine::Ref<UIMessageSkillCard>> cards_;
  std::vector<engine::Ref<engine::Object>> selectMarks_;
  Bound<widget::Label> question_{this, "main/txt_info_01/txt_info_02"};
  Bound<engine::Object> confirm_{this, "main/btn_ok"};
  Bound<engine::Object> goToolTipRoot_{this, "main/guide_tutorial"};
  BoundList<engine::Object> goToolTip_{this, "main/guide_tutorial/0{1..2}"};
};
