// One of the three places for a pet's languages, as an object of a template shows it.
#pragma once

#include "items/icons/item_parts.h"

struct PET_LANG_INFO;

class PetSlots : public engine::Component {
 public:
  // `cbClick` hears a tap on a language, with its Define::PET_LANG_TYPE.
  void Init(int32_t langType, std::function<void(int32_t)> cbClick);
  void SetLang(const PET_LANG_INFO* equipLang);  // null for an empty place
  void SetLock(bool isLock, int32_t openLevel);  // -1: no level is told
  void SetOpen(bool isOpen) { _goOpen->setActive(isOpen); }
  void ShowTooltip(bool isShow) { _goTooltip->setActive(isShow); }
  bool IsShowTooltip() const { return _goTooltip->active(); }
  void ToggleTooltip() { ShowTooltip(!IsShowTooltip()); }
  void PlayEquipEffect();

 private:
  using Part = items::Part;
  Part _goLock{this, "lock"}, _goOpen{this, "open"}, _goLang{this, "icon"}, _goTooltip{this, "lang_tooltip"},
      _goEquipEffect{this, "icon/eff_PET_skill_Mounting"}, frame_{this, "bg/frame"};
  Bound<widget::Label> lockLevel_{this, "lock/lbl_desc", mayBeMissing}, name_{this, "icon/ItemName/lblItemName"},
      tipTitle_{this, "lang_tooltip/left_bg/bg/Label_title"},
      tipText_{this, "lang_tooltip/left_bg/bg/Label_title/Label_desc"};
  Bound<widget::Sprite> picture_{this, "icon/lang"};
  int32_t _langType = 0;
  const PET_LANG_INFO* _langInfo = nullptr;
  std::function<void(int32_t)> _cbClick;
};
