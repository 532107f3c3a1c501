#include "collection/dice/hole_panel.h"

#include "collection/dice/gui_dice.h"
#include "collection/dice/list_panel.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using Panel = GUIDiceHole;
using namespace ExtensionDefine;

namespace {

const TemplateClass<Panel> registered{"GUIDiceHole", "DICE_UI_TRANSCEND"};

const GUIDiceSo& so() { return util::LoadSo<GUIDiceSo>(); }

void showPrice(const PriceButton& button, int64_t price, int64_t held) {
  button.amount->setText(StringManager::GetStringThousandMarking(price));
  button.amount->setColor(held < price ? so().redColor : so().normalColor);
}

}  // namespace

void Panel::Show(GUIdice& owner) {
  const bool isFirstVisit = !owner_;
  owner_ = owner;
  if (isFirstVisit)
    for (int32_t hole = 0; ITEM_dice_hole_list* slot = itemDiceHole().slot(hole); ++hole)
      slot->OnClickHole.listen(*this, [this](const auto& clicked) { OnClickHole(*clicked); });
  items::onTap(*holeGuideBtnGo_, *this,
               [this] { owner_->open({.popupType = PopupType::DICE_POPUP_TRANSCEND_GUIDE}); });
  items::onTap(*holeInfoGo_, *this, [this] {
    owner_->open({.popupType = PopupType::DICE_POPUP_CARVE_INFO, .arg = itemDiceInfo_});
  });
  open_.onTap([this] { OnClick_Workmanship(); });
  carve_.onTap([this] { OnClick_Hole(); });
  for (engine::Object* release : {&*diceReleaseBtnGo_, &*hostPicture_})
    items::onTap(*release, *this, [this] { Show(*owner_); });

  userItemDice_.reset();
  itemDiceInfo_ = nullptr;
  holeCenterGo_->setActive(true);
  diceInfo_->setActive(false);
  open_.dim(true);
  open_.icon->setEnabled(false);
  showPrice(open_, 0, 0);
  choose(DICE_HOLE::HOLE_NA);
}

// Selects a socket. The list then offers the dice that fit into it; without a selected socket it offers the
// hosts.
void Panel::choose(int32_t hole) {
  itemDiceHole().SelectedDiceHole = hole;
  UnEquipWillHole();
  owner_->_guiDiceRight().showControlsOf(DICE_STATE::HOLE, isHoleChosen());
  owner_->UpdateSortState();
  owner_->RefreshDice();
}

void Panel::SelectDice(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  if (!owned) return;
  if (isHoleChosen()) {
    if (IsOverlap_DiceAbility(kind)) return PopupManager::ShowToastID("cannot_carve_alert_desc");
    willHoleUserItemDice_ = *owned;
    return EquipWillHole(kind);
  }
  userItemDice_ = *owned;
  itemDiceInfo_ = &kind;
  Refresh_Left_SelectedDice();
  owner_->RefreshDice();
}

void Panel::Refresh_Left_SelectedDice() {
  const USER_ITEM_DICE& host = *userItemDice_;
  holeCenterGo_->setActive(false);
  diceInfo_->setActive(true);
  grade_.show(host.enchant_value, &host);
  diceNameML_->setText(dice::nameOf(*itemDiceInfo_));
  diceTexture_->setPath(items::pictureOf(*itemDiceInfo_));
  for (const Picture* dust : {&diceDustTexture_, &open_.icon})
    (*dust)->setPath(dice::dustPictureOf(*itemDiceInfo_));
  itemDiceHole().Initialize(&host, itemDiceInfo_);
  showAbility(nullptr, GetHoleCount(host) > 0 ? "select_socket_guie" : "non_open_socket_guide");
  open_.dim(GetLockDiceHole(host, *itemDiceInfo_) == DICE_HOLE::HOLE_NA);
  showDust();
}

void Panel::showDust() {
  if (!userItemDice_) return;
  const int32_t next = GetLockDiceHole(*userItemDice_, *itemDiceInfo_);
  const int64_t held = inventory().GetOwnDiceDustCount(itemDiceInfo_->itemInfoID);
  diceDustCountML_->setText(std::to_string(held));
  showPrice(open_, next == DICE_HOLE::HOLE_NA ? 0 : GUIDiceSo::GetWorkmanshipPrice(next, *itemDiceInfo_),
            held);
}

void Panel::showAbility(const ITEM_DICE* carved, std::string_view otherwise) {
  holeAbilityBottomML_->setText(
      carved ? text::of("dice_carve_ability", dice::carveAbilityOf(*carved), carved->holeAbilityValue)
             : text::of(otherwise));
}

void Panel::OnClickHole(ITEM_dice_hole_list& slot) {
  if (!userItemDice_) return;
  if (!slot.isSelected()) {
    Refresh_Left_SelectedDice();
    return choose(DICE_HOLE::HOLE_NA);
  }
  choose(slot._eDiceHole());
  open_.dim(true);
  showAbility(slot._itemDiceInfo(), "select_carve_ability_guide");
}

void Panel::EquipWillHole(const ITEM_DICE& candidate) {
  const bool replaces = itemDiceHole().GetSelectedHoleState() == HOLE_STATE::EQUIPPED_DICE;
  carve_.label->setText(text::of(replaces ? so()._btnHoleName_1 : so()._btnHoleName_0));
  itemDiceHole().Play_Blind(selectedHole());
  itemDiceHole().SelectRightDice(&candidate);
  carve_.dim(false);
  showPrice(carve_, GUIDiceSo::GetHolePrice(), util::GetWalletCount(so().EItemType));
  showAbility(&candidate, {});
  owner_->RefreshSelectDice(&candidate);
}

void Panel::UnEquipWillHole() {
  willHoleUserItemDice_.reset();
  itemDiceHole().StopAll_Blind();
  carve_.label->setText(text::of(so()._btnHoleName_0));
  carve_.dim(true);
  showPrice(carve_, 0, 0);
}

// --- the screen's list

bool Panel::IsRefresh(const ITEM_DICE& kind) {
  if (!dice::takesPartInCarving(kind)) return true;
  if (isHoleChosen())
    return &kind == itemDiceInfo_ || std::ranges::count(userItemDice_->dice_id, kind.itemInfoID) != 0;
  return owner_->IsAbleHole() && !dice::canOpenHole(kind);
}

bool Panel::IsOverlap_DiceAbility(const ITEM_DICE& candidate) {
  return userItemDice_ && dice::overlaps(*userItemDice_, selectedHole(), candidate);
}

void Panel::RefreshItemDiceLarge(ITEM_dice_large& row) {
  const ITEM_DICE& kind = *row.item();
  const auto& marked = isHoleChosen() ? willHoleUserItemDice_ : userItemDice_;
  row.SetSelect(marked && marked->iteminfo_dice_ID == kind.itemInfoID);
  row.SetNameObj(!isHoleChosen());
  row.SetEnableHoleAbility(isHoleChosen());
  if (IsOverlap_DiceAbility(kind))
    row.SetColorHoleAbilityLabel(so()._holeAbilityOverlapColor, so()._holeAbilityOverlapColor);
  else
    row.SetColorHoleAbilityLabel(so()._holeAbilityNameNormalColor, so()._holeAbilityValueNormalColor);
}

// --- requests and their results

void Panel::OnClick_Workmanship() {
  if (!userItemDice_ || isHoleChosen() || GetLockHoleCount(*userItemDice_) == 0) return;
  if (!dice::canOpenHole(*itemDiceInfo_)) return PopupManager::ShowToastID("non_dice_fragment_alert");
  owner_->open({.popupType = PopupType::DICE_HOLE_BUY,
                .arg = DiceHoleBuyArg{.userItemDice = *userItemDice_,
                                      .itemDiceInfo = itemDiceInfo_,
                                      .diceHole = GetLockDiceHole(*userItemDice_, *itemDiceInfo_),
                                      .eState = DiceHoleBuyArg::WorkmanShip}});
}

void Panel::OnClick_Hole() {
  if (!willHoleUserItemDice_ || !util::CheckWallet(so().EItemType, GUIDiceSo::GetHolePrice())) return;
  owner_->open({.popupType = PopupType::DICE_HOLE_BUY,
                .arg = DiceHoleBuyArg{.userItemDice = *userItemDice_,
                                      .itemDiceInfo = itemDiceInfo_,
                                      .willHoleUserItemDice = *willHoleUserItemDice_,
                                      .diceHole = selectedHole(),
                                      .eState = DiceHoleBuyArg::Hole}});
}

void Panel::ShowResult_Workmanship(const USER_ITEM_DICE& host) {
  if (!userItemDice_ || userItemDice_->seq != host.seq) return;
  showResult(
      {host, itemDiceInfo_, {}, GetLockDiceHole(*userItemDice_, *itemDiceInfo_), DiceHoleBuyArg::WorkmanShip},
      "Effect/Prefab/ui_effect/dice/LockEffect");
}

void Panel::ShowResult_Hole(const USER_ITEM_DICE& host) {
  if (!willHoleUserItemDice_ || userItemDice_->seq != host.seq) return;
  showResult({host, itemDiceInfo_, *willHoleUserItemDice_, selectedHole(), DiceHoleBuyArg::Hole},
             "Effect/Prefab/ui_effect/dice/ImprintEffect");
}

// The panel is up to date at once, in case the popup is taken away; the socket is chosen when it closes.
void Panel::showResult(const DiceHoleResultArg& result, std::string effect) {
  userItemDice_ = result.userItemDice;
  Refresh_Left_SelectedDice();
  choose(DICE_HOLE::HOLE_NA);
  owner_->open({.popupType = PopupType::DICE_HOLE_RESULT,
                .arg = result,
                .okAction = [this, hole = result.diceHole, effect = std::move(effect)] {
                  itemDiceHole().OnClick_Hole(hole);
                  itemDiceHole().PlayEffect(effect, hole, {});
                }});
}
