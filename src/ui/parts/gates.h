// Parts of templates that lead out of the game, or that are locked or hidden by who the player is:
//
//   <component class="ShowToastComp" ToastKey="level_lock_goods" lock="level_lock"
//              type="LEVEL_LIMIT" max="9"/>
#pragma once

#include "engine/object.h"
#include "widgets/events.h"

struct CONDITION_INFO {
  enum class CONDITION_TYPE { ALWAYS, LEVEL_LIMIT, LP_LIMIT, VEY_LIMIT, VIP_LIMIT, MAP_LIMIT };

  bool IsLock() const;
  void fields(engine::FieldVisitor& f) {
    f("type", _type);
    f("min", _minVal);
    f("max", _maxVal);
    f("maps", _listValue);
  }

  CONDITION_TYPE _type = CONDITION_TYPE::ALWAYS;
  int _minVal = 0, _maxVal = 0;  // the values that are locked, both included; Vey in hundreds of millions
  std::vector<int> _listValue;   // for MAP_LIMIT: the map abilities that are locked
};
constexpr const char* valueNames(CONDITION_INFO::CONDITION_TYPE) {
  return "ALWAYS LEVEL_LIMIT LP_LIMIT VEY_LIMIT VIP_LIMIT MAP_LIMIT";
}

// Shows a lock when its condition holds as it appears, and only with a lock the other objects too. A control
// of the template calls "ShowToast" to explain it.
class ShowToastComp : public engine::Component {
 public:
  bool IsLock() const { return _info.IsLock(); }
  void ShowToast();

  std::string ToastKey = "ShowToastCompDefaultKEY";
  engine::Ref<engine::Object> _goLock;
  CONDITION_INFO _info;
  std::vector<engine::Ref<engine::Object>> _enableWhenLocked, _disableWhenLocked;

  void enabled() override;
  void fields(engine::FieldVisitor& f) override;
};

// Hides its target when its condition holds as it appears.
class ActiveObjectByLimit : public engine::Component {
 public:
  bool IsLock() const { return _conditionInfo.IsLock(); }

  engine::Ref<engine::Object> _target;
  CONDITION_INFO _conditionInfo;

  void enabled() override;
  void fields(engine::FieldVisitor& f) override {
    f("target", _target);
    _conditionInfo.fields(f);
  }
};

// Shows or hides its object when the build talks to one of some kinds of version server.
class SetActiveByServerType : public engine::Component {
 public:
  enum class EState { created, enabled, started };
  void Excute();

  EState eState = EState::started;
  std::vector<int> serverTypeList;  // VERSION_SERVER_TYPE
  bool isActive = false;

  void created() override { at(EState::created); }
  void enabled() override { at(EState::enabled); }
  void started() override { at(EState::started); }
  void fields(engine::FieldVisitor& f) override;

 private:
  void at(EState moment);
};
constexpr const char* valueNames(SetActiveByServerType::EState) { return "created enabled started"; }

// A tap opens a page in the player's language.
class LinkURLComp : public widget::Receiver {
 public:
  void ShowURL() const;

  std::string LinkURL_KR_AOS, LinkURL_JP_AOS, LinkURL_CS_AOS, LinkURL_CT_AOS, LinkURL_EN_AOS;

  void onClick() override { ShowURL(); }
  void fields(engine::FieldVisitor& f) override;
};
