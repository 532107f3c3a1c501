/*
 * Fills one entry of the dice list from a dice's kind and the player's record of it. Show has to
 * come first: it stores the record that the lock and hologram methods read, and hides several
 * optional marks, so a tab adds its own marks after it. The dust and next step are worked out anew
 * at each call and not stored.
 */
#include "collection/dice/large_dice.h"

#include "app/game_global.h"
#include "items/dice_rows/small_dice.h"
#include "items/owned/inventory.h"
#include "rules/item_locks.h"
#include "text/dust_need.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Row = ITEM_dice_large;

namespace {
const TemplateClass<Row> registered{"ITEM_dice_large", "ITEM_DICE_LARGE"};
}  // namespace

void Row::Show(const Item& kind) {
  DiceFacts facts = dice::factsOf(*kind);
  facts.owner = object();
  useritem_ = *facts.userItemDice;
  grade_.show(useritem_.enchant_value, &useritem_);
  lblName_->setText(dice::nameOf(*kind));
  textureDice_->setPath(items::pictureOf(*kind));
  textureDiceDust_->setPath(dice::dustPictureOf(*kind));
  showDust(0);
  goVipIcon_->setActive(kind->isVip == 1);
  goEquip_->setActive(Inventory::IsEquipDice(kind->itemInfoID));
  goEquip_main_->setActive(global().EquipInfo.dice.iteminfo_dice_ID == kind->itemInfoID);
  goExpeditionLock_->setActive(useritem_.expeditionLock);
  items::hide(goEnchant_, goCompose_, goBlackCover_, goHologram_, goBanLock_, goRaidLock_, goMultiBanLock_);
  ITEM_dice_icon::at(*badges_).Initialize(std::move(facts), *badgeButton_);

  // Show may run again for another dice while the loop of the former one is still going. It is
  // stopped by its name, so that two loops never work on one label.
  stop("CoUpdateNewDice");
  newDiceGo_->setActive(useritem_.IsHologram());
  if (newDiceGo_->activeInHierarchy()) start(CoUpdateNewDice(), "CoUpdateNewDice");
}

// Looks at the stored record once a second and takes the label down when the hologram has ended.
engine::Routine Row::CoUpdateNewDice() {
  items::pieceAt(*newDiceGo_, "Prefab/GUI/Dice/DICE_NEW_LABEL");
  while (useritem_.IsHologram()) co_await engine::seconds(1);
  newDiceGo_->setActive(false);
}

// With 120 held and 50 set aside, the first number is 70. The need is not reduced.
void Row::showDust(int64_t setAside) {
  const dice::NextStep step(*item());
  lblDiceDust_->setText(text::format("{0} / {1}", step.dustHeld - setAside, text::dustNeed(step.dustNeeded)));
}

void Row::SetDiceDustCountByHole() {
  lblDiceDust_->setText(std::to_string(inventory().GetOwnDiceDustCount(item()->itemInfoID)));
}

// At most one mark is on. A dice that is owned but lacks dust gets none.
void Row::showNextStep() {
  const dice::NextStep step(*item());
  goEnchant_->setActive(step.owned && step.hasDust);
  goCompose_->setActive(!step.owned && step.hasDust);
  goBlackCover_->setActive(!step.owned && !step.hasDust);
}

void Row::SetEnableHoleAbility(bool on) {
  holeGo_->setActive(on);
  if (on) dice::showCarving(*holeAbilityNameML_, *holeAbilityValueML_, *item());
}

void Row::SetColorHoleAbilityLabel(engine::Color nameColor, engine::Color valueColor) {
  holeAbilityNameML_->setColor(nameColor);
  holeAbilityValueML_->setColor(valueColor);
}

void Row::SetBanLock() { goBanLock_->setActive(ExtensionDefine::IsBanLock(useritem_)); }
void Row::SetRaidBanLock() { goRaidLock_->setActive(ExtensionDefine::IsRaidBan(useritem_)); }
void Row::UpdateHoloGram() { items::showDiceHologram(*this, *goHologram_, *lblHologramTime_, useritem_); }
