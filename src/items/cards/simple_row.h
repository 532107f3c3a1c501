// An owned card in little room: its icon, its name and its marks. It is told them as the large card is.
#pragma once

#include "items/icons/alltype_icon.h"
#include "items/owned/skill_card.h"
#include "ui/parts/drag_items.h"

void showCardIcon(ITEM_alltype_icon& icon, const SkillCard& card);  // with what it has been improved by

class ITEM_skillcard_simple_list : public GUIRuvDragDropItem {
 public:
  using Callback = std::function<void(ITEM_skillcard_simple_list&)>;
  static constexpr const char* templatePath = "Prefab/GUI/Skill/SKILLCARD_SIMPLE_LIST";

  Callback _clickCb, _clickLockPlusCb, _clickLockMinusCb;

  void SetInfo(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex);  // clears the screen's marks
  const std::shared_ptr<SkillCard>& _skillCard() const { return card_; }
  void SetName(std::string_view name) { _ui_label_item_name->setText(name); }
  void SetIconBoxcollider(bool flag) { items::setTouchable(_icon().object(), flag); }

  // --- the screen's marks
  void SetEquip(bool flag) { _goEquip->setActive(flag); }
  void SetSelected(bool flag) { _goSelectEff->setActive(flag); }
  void SetSelectCheck(bool isActive) { _goSelectCheck->setActive(isActive); }
  void SetBlind(bool flag) { _goBlind->setActive(flag); }
  void SetNew(bool flag) { new_->setActive(flag); }

  // --- locks
  bool IsLock() const { return card_ && card_->isLock(); }
  void SetLockInfo() { _goLockIcon->setActive(IsLock()); }
  void SetLockBtns(bool flag);
  void PlayLockAni(bool isLock);
  void SetBanLock(bool isActive);
  void SetRaidBanLock(bool isActive);

  void InitComponent() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  ITEM_alltype_icon& _icon() const { return ITEM_alltype_icon::at(*iconPlace_); }
  void SetSeasonAndImprint();
  engine::Routine CoPlayLockAni(bool isLock);

  using Part = items::Part;
  Bound<widget::Label> _ui_label_item_name{this, "info_name/Label"}, seasonText_{this, "season/label_season"};
  Part iconPlace_{this, "PI_ALLTYPE"}, _goSeason{this, "season"},
      _goTransform{this, "transform", mayBeMissing};
  Part _goEquip{this, "frame_equip"}, _goSelectEff{this, "eff_select"}, _goSelectCheck{this, "select_check"},
      _goBlind{this, "black_cover"}, new_{this, "new"};
  Part _goLockIcon{this, "lock/lock_on"}, _goBtnLock{this, "lock/grid/btn_lock_on"},
      _goBtnUnLock{this, "lock/grid/btn_lock_off"};
  Part _goExpeditionLock{this, "lock_expedition"}, _goBanLock{this, "lock_tournament"},
      _goRaidBanLock{this, "lock_guildraid"};

  std::shared_ptr<SkillCard> card_;
};
