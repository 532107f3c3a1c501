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
  void SetOpen(bool isOpen) { goOpen_->setActive(isOpen); }
  void ShowTooltip(bool isShow) { goTooltip_->setActive(isShow); }
  bool IsShowTooltip() const { return goTooltip_->active(); }
  void ToggleTooltip() { ShowTooltip(!IsShowTooltip()); }
  void PlayEquipEffect();

 private:
  using Part = items::Part;
  Part goLock_{this, "lock"}, goOpen_{this, "open"}, goLang_{this, "icon"}, goTooltip_{this, "lang_tooltip"},
      goEquipEffect_{this, "icon/eff_PET_skill_Mounting"}, frame_{this, "bg/frame"};
  Bound<widget::Label> lockLevel_{this, "lock/lbl_desc", mayBeMissing},
      name_{this, "icon/ItemName/lblItemName"}, tipTitle_{this, "lang_tooltip/left_bg/bg/Label_title"},
      tipText_{this, "lang_tooltip/left_bg/bg/Label_title/Label_desc"};
  Bound<widget::Sprite> picture_{this, "icon/lang"};
  int32_t langType_ = 0;
  const PET_LANG_INFO* langInfo_ = nullptr;
  std::function<void(int32_t)> cbClick_;
};
