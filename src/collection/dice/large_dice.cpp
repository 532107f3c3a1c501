#include "collection/dice/large_dice.h"

#include "app/game_global.h"
#include "items/dice_rows/small_dice.h"
#include "items/owned/inventory.h"
#include "rules/item_locks.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Row = ITEM_dice_large;

namespace {
const TemplateClass<Row> registered{"ITEM_dice_large", "ITEM_DICE_LARGE"};
}  // namespace

void Row::Show(const Item& kind) {
  DiceFacts facts = dice::factsOf(*kind);
  facts.owner = object();
  _useritem = *facts.userItemDice;
  grade_.show(_useritem.enchant_value, &_useritem);
  _lblName->setText(dice::nameOf(*kind));
  _textureDice->setPath(items::pictureOf(*kind));
  _textureDiceDust->setPath(dice::dustPictureOf(*kind));
  showDust(0);
  _goVipIcon->setActive(kind->isVip == 1);
  _goEquip->setActive(Inventory::IsEquipDice(kind->itemInfoID));
  _goEquip_main->setActive(GameGlobal::Instance().EquipInfo.dice.iteminfo_dice_ID == kind->itemInfoID);
  _goExpeditionLock->setActive(_useritem.expeditionLock);
  items::hide(_goEnchant, _goCompose, _goBlackCover, _goHologram, _goBanLock, _goRaidLock, _goMultiBanLock);
  ITEM_dice_icon::at(*badges_).Initialize(std::move(facts), *badgeButton_);

  stop("CoUpdateNewDice");
  _newDiceGo->setActive(_useritem.IsHologram());
  if (_newDiceGo->activeInHierarchy()) start(CoUpdateNewDice(), "CoUpdateNewDice");
}

engine::Routine Row::CoUpdateNewDice() {
  items::pieceAt(*_newDiceGo, "Prefab/GUI/Dice/DICE_NEW_LABEL");
  while (_useritem.IsHologram()) co_await engine::seconds(1);
  _newDiceGo->setActive(false);
}

void Row::showDust(int64_t setAside) {
  const dice::NextStep step(*item());
  _lblDiceDust->setText(text::format("{0} / {1}", step.dustHeld - setAside, dice::needText(step.dustNeeded)));
}

void Row::SetDiceDustCountByHole() {
  _lblDiceDust->setText(std::to_string(inventory().GetOwnDiceDustCount(item()->itemInfoID)));
}

void Row::showNextStep() {
  const dice::NextStep step(*item());
  _goEnchant->setActive(step.owned && step.hasDust());
  _goCompose->setActive(!step.owned && step.hasDust());
  _goBlackCover->setActive(!step.owned && !step.hasDust());
}

void Row::SetEnableHoleAbility(bool on) {
  _holeGo->setActive(on);
  if (!on) return;
  _holeAbilityNameML->setText(dice::carveAbilityOf(*item()));
  _holeAbilityValueML->setText(text::of("item_ability_rise", item()->holeAbilityValue));
}

void Row::SetColorHoleAbilityLabel(engine::Color nameColor, engine::Color valueColor) {
  _holeAbilityNameML->setColor(nameColor), _holeAbilityValueML->setColor(valueColor);
}

void Row::SetBanLock() { _goBanLock->setActive(ExtensionDefine::IsBanLock(_useritem)); }
void Row::SetRaidBanLock() { _goRaidLock->setActive(ExtensionDefine::IsRaidBan(_useritem)); }
void Row::UpdateHoloGram() { items::showDiceHologram(*this, *_goHologram, *_lblHologramTime, _useritem); }
