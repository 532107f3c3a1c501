// The ladder of an expedition's opponents, and the one button that fits its state.
#pragma once

#include "data/records/expedition_records.h"
#include "items/icons/item_parts.h"
#include "ui/ui_root_ex.h"

class Expedition_Enemy : public engine::Component {
 public:
  std::function<void(const USER_EXPEDITION_VS_INFO&)> OnClickItem;

  void Initialize(const USER_EXPEDITION_VS_INFO& vsInfo, int32_t round);
  void RefreshInfo();        // whoever is being fought stays hidden
  void SetForceCharacter();  // until now, when the fight itself begins
  void SetEffectLoading(bool on) { _goEffectMatching->setActive(false), _goEffectLoading->setActive(on); }
  void SetSelect(bool on) { _goSelect->setActive(on); }

 private:
  void draw(bool isKnown);

  items::Part _goPICharacter{this, "PI_ITEM/PI_Character"}, _goNoneCharacter{this, "PI_ITEM/none_character"},
      _goClear{this, "clear"}, _goLose{this, "fail"}, _goSelect{this, "eff_select_character"},
      _goEffectLoading{this, "eff_loding"}, _goEffectMatching{this, "eff_match"};
  Bound<widget::Label> _lblName{this, "PI_ITEM/lb_name"};
  USER_EXPEDITION_VS_INFO _vsInfo;
  int32_t _round = 0;
};

class GUIExpeditionSelectMatch : public engine::Component {
 public:
  void Initialize(UIRootEx& owner);  // asks for the opponents; the two below follow with the answer
  void RefreshEnemyInfo(const std::array<USER_EXPEDITION_VS_INFO, 5>& vsInfo);
  void RefreshMyInfo();
  void SetBestEffect(bool on) { _goBestEffect04->setActive(on); }

 private:
  Expedition_Enemy& enemy(int32_t round) const {
    return _expeditionEnemyHistory[round]->getOrAdd<Expedition_Enemy>();
  }
  engine::Routine countDown();
  engine::Routine askForResult();
  engine::Routine OnButton_Start();
  engine::Routine showLoadoutOf(int64_t accountSeq);

  using Part = items::Part;
  BoundList<engine::Object> _expeditionEnemyHistory{this, "info/history/Grid/{1..5}"};
  Part _goBtnStart{this, "btn_start"}, _goBtnContinue{this, "btn_continue"},
      _goBtnMatching{this, "btn_matching"}, _goBtnSkip{this, "btn_skip"}, _goBtnEnd{this, "btn_end"},
      _goBestEffect04{this, "best/best_effect1"};
  Bound<widget::Label> _lblWinStreak{this, "best/num"}, _lblBestName{this, "best/best"},
      _lblMatchingTime{this, "btn_skip/time/Label"};
  engine::Ref<UIRootEx> _owner;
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
  Part _goEnemyNoneCharacter{this, "info/character/PI_ITEM/wait"},
      _goEnemyCharacter{this, "info/character/PI_ITEM/PI_Character"},
      _goMyCharacter{this, "info/my_character/PI_ITEM/PI_Character"}, _goVs{this, "info/vs"},
      _goTime{this, "info/time"};
  Label _lblEnemyName{this, "info/character/lb_name"},
      _lblMatchWait{this, "info/character/PI_ITEM/wait/wait/time"},
      _lblMyName{this, "info/my_character/lb_name"}, _lblTime{this, "info/time/max/time"};
};

void openExpeditionLoadout(UIRootEx& owner);  // the player's own
