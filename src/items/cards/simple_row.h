// A small row for an owned card: icon, name and marks. The marks are set with the same functions as those of
// the large card.
#pragma once

#include "items/icons/alltype_icon.h"
#include "items/owned/skill_card.h"
#include "ui/parts/drag_items.h"

void showCardIcon(ITEM_alltype_icon& icon, const SkillCard& card);  // with the marks of its improvements

class ITEM_skillcard_simple_list : public GUIRuvDragDropItem {
 public:
  using Callback = std::function<void(ITEM_skillcard_simple_list&)>;
  static constexpr const char* templatePath = "Prefab/GUI/Skill/SKILLCARD_SIMPLE_LIST";

  Callback _clickCb, _clickLockPlusCb, _clickLockMinusCb;

  void SetInfo(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex);  // also removes the marks
  const std::shared_ptr<SkillCard>& _skillCard() const { return card_; }
  void SetName(std::string_view name) { ui_label_item_name_->setText(name); }
  void SetIconBoxcollider(bool flag) { items::setTouchable(icon_().object(), flag); }

  // --- the screen's marks
  void SetEquip(bool flag) { goEquip_->setActive(flag); }
  void SetSelected(bool flag) { goSelectEff_->setActive(flag); }
  void SetSelectCheck(bool isActive) { goSelectCheck_->setActive(isActive); }
  void SetBlind(bool flag) { goBlind_->setActive(flag); }
  void SetNew(bool flag) { new_->setActive(flag); }

  // --- locks
  bool IsLock() const { return card_ && card_->isLock(); }
  void SetLockInfo() { goLockIcon_->setActive(IsLock()); }
  void SetLockBtns(bool flag);
  void PlayLockAni(bool isLock);
  void SetBanLock(bool isActive);
  void SetRaidBanLock(bool isActive);

  void InitComponent() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  ITEM_alltype_icon& icon_() const { return ITEM_alltype_icon::at(*iconPlace_); }
  void SetSeasonAndImprint();
  engine::Routine CoPlayLockAni(bool isLock);

  using Part = items::Part;
  Bound<widget::Label> ui_label_item_name_{this, "info_name/Label"}, seasonText_{this, "season/label_season"};
  Part iconPlace_{this, "PI_ALLTYPE"}, goSeason_{this, "season"},
      goTransform_{this, "transform", mayBeMissing};
  Part goEquip_{this, "frame_equip"}, goSelectEff_{this, "eff_select"}, goSelectCheck_{this, "select_check"},
      goBlind_{this, "black_cover"}, new_{this, "new"};
  Part goLockIcon_{this, "lock/lock_on"}, goBtnLock_{this, "lock/grid/btn_lock_on"},
      goBtnUnLock_{this, "lock/grid/btn_lock_off"};
  Part goExpeditionLock_{this, "lock_expedition"}, goBanLock_{this, "lock_tournament"},
      goRaidBanLock_{this, "lock_guildraid"};

  std::shared_ptr<SkillCard> card_;
};
