// The ladder of an expedition's opponents, and the one button that fits its state.
#pragma once

#include "data/records/expedition_records.h"
#include "items/icons/item_parts.h"
#include "ui/ui_root_ex.h"

class Expedition_Enemy : public engine::Component {
 public:
  std::function<void(const USER_EXPEDITION_VS_INFO&)> OnClickItem;

  void Initialize(const USER_EXPEDITION_VS_INFO& vsInfo, int32_t round);
  void RefreshInfo();        // hides the present opponent for as long as the expedition is away
  void SetForceCharacter();  // shows that one all the same, once the fight begins
  void SetEffectLoading(bool on) {
    goEffectMatching_->setActive(false);
    goEffectLoading_->setActive(on);
  }
  void SetSelect(bool on) { goSelect_->setActive(on); }

 private:
  void draw(bool isKnown);

  items::Part goPICharacter_{this, "PI_ITEM/PI_Character"}, goNoneCharacter_{this, "PI_ITEM/none_character"},
      goClear_{this, "clear"}, goLose_{this, "fail"}, goSelect_{this, "eff_select_character"},
      goEffectLoading_{this, "eff_loding"}, goEffectMatching_{this, "eff_match"};
  Bound<widget::Label> lblName_{this, "PI_ITEM/lb_name"};
  USER_EXPEDITION_VS_INFO vsInfo_;
  int32_t round_ = 0;
};

class GUIExpeditionSelectMatch : public engine::Component {
 public:
  void Initialize(UIRootEx& owner);  // asks for the opponents; the two below follow with the answer
  void RefreshEnemyInfo(const std::array<USER_EXPEDITION_VS_INFO, 5>& vsInfo);
  void RefreshMyInfo();
  void SetBestEffect(bool on) { goBestEffect04_->setActive(on); }

 private:
  Expedition_Enemy& enemy(int32_t round) const {
    return expeditionEnemyHistory_[round]->getOrAdd<Expedition_Enemy>();
  }
  engine::Routine countDown();
  engine::Routine askForResult();
  engine::Routine OnButton_Start();
  engine::Routine showLoadoutOf(int64_t accountSeq);

  using Part = items::Part;
  BoundList<engine::Object> expeditionEnemyHistory_{this, "info/history/Grid/{1..5}"};
  Part goBtnStart_{this, "btn_start"}, goBtnContinue_{this, "btn_continue"},
      goBtnMatching_{this, "btn_matching"}, goBtnSkip_{this, "btn_skip"}, goBtnEnd_{this, "btn_end"},
      goBestEffect04_{this, "best/best_effect1"};
  Bound<widget::Label> lblWinStreak_{this, "best/num"}, lblBestName_{this, "best/best"},
      lblMatchingTime_{this, "btn_skip/time/Label"};
  engine::Ref<UIRootEx> owner_;
  engine::RoutineHandle asking_;
};

// The player's character and the opponent's, face to face.
class GUIExpeditionMatching : public engine::Component {
 public:
  void Initialize();
  void Refresh();
  void EnemyInfoSet();

 private:
  engine::Routine WaitTime();
  engine::Routine RemainTime();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goEnemyNoneCharacter_{this, "info/character/PI_ITEM/wait"},
      goEnemyCharacter_{this, "info/character/PI_ITEM/PI_Character"},
      goMyCharacter_{this, "info/my_character/PI_ITEM/PI_Character"}, goVs_{this, "info/vs"},
      goTime_{this, "info/time"};
  Label lblEnemyName_{this, "info/character/lb_name"},
      lblMatchWait_{this, "info/character/PI_ITEM/wait/wait/time"},
      lblMyName_{this, "info/my_character/lb_name"}, lblTime_{this, "info/time/max/time"};
  bool isEnemyDrawn_ = false;  // not when no table knows the character
};

void openExpeditionLoadout(UIRootEx& owner);  // the player's own
