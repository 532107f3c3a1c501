// The speech bubbles and notices of one piece or block. Each is named after its template in "Prefab/".
//
//   stage.GetCharAlert(playerID)->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
//   if (const auto alert = stage.GetBlockAlert(blockId)->OnShowAlert("INGAME_STATUS_ALERT_REWARD", 1)) ...
#pragma once

#include <array>
#include <deque>
#include <map>

#include "engine/event.h"
#include "engine/object.h"

class MatchStage;
class alert_component;

// What both kinds of controls have in common: they make alerts once and keep them.
class AlertMaker : public engine::Component {
 public:
  using Alert = engine::Ref<engine::Object>;

  // The alerts follow the child of this object whose name contains `mountName`.
  void Init(const MatchStage& stage, std::string_view mountName);
  Alert GetAlert(std::string_view name) const;  // also a hidden one; none that was never shown

  void destroyed() override;

 protected:
  Alert make(std::string_view name) const;  // hidden; none when there is no such template
  Alert kept(std::string_view name);        // made by the first call
  static alert_component& on(const Alert& alert);
  // For an item it ends when the alert has gone.
  static engine::Pending bring(const Alert& alert, bool isItem);
  void place(const Alert& alert, float offset) const;  // `offset`: how far above this object

 private:
  engine::Ref<engine::Object> uiAlertMount_;
  std::string mountName_;
  int addDepth_ = 0;  // alerts of later players lie over those of earlier ones
  // By the name in small letters: templates are found whatever the case, and other players' clients name some.
  std::map<std::string, Alert, std::less<>> alertMap_;
};

class alert_control : public AlertMaker {
 public:
  // --- one at a time in each of three slots: 0 states, 1 names and amounts, 2 counters
  // Stays until it is taken off. None when there is no such template.
  Alert OnShowAlert(std::string_view name, int alertIdx = 0, float offset = 0);
  Alert OnShowAlert(std::string_view name, float second, int alertIdx = 0);
  Alert OnShowItemAlert(std::string_view name, int alertIdx = 0, float offset = 0);  // goes by itself
  void Off(std::string_view name);
  void OffCurrentAlert(int alertIdx = 0, bool immediately = false);
  void OffStaying();  // what stands in the first slot until it is taken off: its player is done with that
  engine::Routine OffAllAlertCo(bool immediately = false);  // one after another
  const Alert& CurAlert(int alertIdx = 0) const { return curAlerts_.at(alertIdx); }

  engine::Event<> spoke;  // something new stands in the first slot

  // --- any number beside them, by what caused each
  Alert OnAttachAlert(std::string_view name, int32_t causeType, float offset = 0);
  void OffAttachAlert(int32_t causeType);
  void OffAttachAlert(std::string_view name);

  // --- tells the others what the player at this device does, but not the same twice in a row
  void SendOnceInTurn_CG_SHARED_STATUS(std::string_view status);

  void destroyed() override;

 private:
  struct AttachAlertData {
    int32_t _causeType;
    Alert _goAlert;
  };
  Alert show(std::string_view name, int alertIdx, float offset, bool isItem);
  std::vector<AttachAlertData>::iterator attached(std::string_view name);
  static engine::Pending hide(const Alert& alert, bool immediately);

  std::array<Alert, 3> curAlerts_;
  Alert staying_;  // in the first slot
  std::vector<AttachAlertData> attachAlerts_;
  std::string prevSharedStatus_;
};

// Notices of items and abilities over a piece: one after another.
class alert_queue_control : public AlertMaker {
 public:
  Alert OnShowItemAlert(std::string_view name, int32_t abilityType, bool isUseAbilityMessage,
                        bool isBossAbility = false);
  bool isExist(int32_t abilityType) const;  // shown or waiting

 private:
  struct AlertQueueInfo {
    Alert _goAlert;
    int32_t _abilityType;
    bool tellsAbility;
  };
  engine::Routine CoPlayAlert();

  std::deque<AlertQueueInfo> curAlerts_;
};
