#include "items/cards/simple_row.h"

#include "data/records/define.h"
#include "engine/log.h"
#include "items/cards/card_drops.h"
#include "items/cards/card_features.h"
#include "rules/item_locks.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Row = ITEM_skillcard_simple_list;

namespace {
const TemplateClass<Row> registered{"ITEM_skillcard_simple_list", "SKILLCARD_SIMPLE_LIST"};
}

void showCardIcon(ITEM_alltype_icon& icon, const SkillCard& card) {
  icon.Initialize({.itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                   .itemInfoID = card.iteminfo_skill_ID(),
                   .transcendLevel = card.GetTranscendLevel(true),
                   .nameTagID = card.nameTagID(),
                   .enchantAbilityId = card.enchant_ability_id(),
                   .imprintID = card.UserItemSkill().imprintID,
                   .imprintLevel = card.UserItemSkill().imprintLevel});
}

void Row::InitComponent() {
  items::hide(goEquip_, goSelectCheck_, goBtnLock_, goBtnUnLock_, goBlind_);
  const auto tell = [this](engine::Object& button, Callback Row::* which) {
    items::onTap(button, *this, [this, which] {
      if (const Callback click = this->*which) click(*this);
    });
  };
  tell(object(), &Row::_clickCb);
  tell(*goBtnLock_, &Row::_clickLockPlusCb);
  tell(*goBtnUnLock_, &Row::_clickLockMinusCb);
}

void Row::SetInfo(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex) {
  if (!skillCard) return engine::logError("A simple row was given no skill card");
  card_ = std::move(skillCard);
  Initialize(Type::SKILL_SIMPLE, slotIndex);
  ClearDropPossibleType();
  RegisterDropPossibleType(Type::SKILL_SMALL_EQUIP);
  RegisterDropPossibleType(Type::SKILL_SMALL_MIX);
  InitComponent();
  showCardIcon(icon_(), *card_);
  SetName(text::of(card_->skillCardInfo()->nameStrID.view()));
  SetLockInfo();
  SetSelected(false);
  SetNew(false);
  SetSeasonAndImprint();
  goExpeditionLock_->setActive(card_->UserItemSkill().expeditionLock);
  SetBanLock(true);
  SetRaidBanLock(true);
  items::show(goTransform_, card_->skillTransform() != nullptr);
}

void Row::SetSeasonAndImprint() { showSeason(*goSeason_, *seasonText_, *card_); }

void Row::SetLockBtns(bool flag) {
  goBtnLock_->setActive(flag && !IsLock());
  goBtnUnLock_->setActive(flag && IsLock());
}

void Row::PlayLockAni(bool isLock) { restart(CoPlayLockAni(isLock), "CoPlayLockAni"); }

engine::Routine Row::CoPlayLockAni(bool isLock) {
  SetLockBtns(true);
  co_await items::playLock(goLockIcon_, isLock);
  SetLockInfo();
}

void Row::SetBanLock(bool isActive) {
  goBanLock_->setActive(isActive && card_ && ExtensionDefine::IsBanLock(card_->UserItemSkill()));
}

void Row::SetRaidBanLock(bool isActive) {
  goRaidBanLock_->setActive(isActive && card_ && ExtensionDefine::IsRaidBan(card_->UserItemSkill()));
}

void Row::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  items::setAlpha(object(), 0.5f);
  const auto origin = original.get<Row>();
  if (!origin) return;
  card_ = origin->card_;
  if (auto* host = items::hostOf<SkillCardDropHost>(*origin)) host->OnSkillCardDragStart(*origin);
}

void Row::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  const auto origin = OriginItem() ? OriginItem()->object().get<Row>() : nullptr;
  GUIRuvDragDropItem::ProcessOnDragDropRelease(targetItem);
  items::setAlpha(object(), 1);
  auto* host = origin ? items::hostOf<SkillCardDropHost>(*origin) : nullptr;
  if (!host) return;
  host->OnSkillCardRelease(*origin);
  if (targetItem) host->OnSkillCardDrop(*this, targetItem);  // the row may show another card by now
}
