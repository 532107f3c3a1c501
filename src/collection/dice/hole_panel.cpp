#include "collection/dice/hole_panel.h"

#include "app/game_global.h"
#include "collection/dice/gui_dice.h"
#include "collection/dice/list_panel.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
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
  if (!std::exchange(_owner, &owner))
    for (int32_t hole = 0; ITEM_dice_hole_list* slot = _itemDiceHole().slot(hole); ++hole)
      slot->OnClickHole.listen(*this, [this](const auto& clicked) { OnClickHole(*clicked); });
  items::onTap(*_holeGuideBtnGo, *this,
               [this] { _owner->open({.popupType = PopupType::DICE_POPUP_TRANSCEND_GUIDE}); });
  items::onTap(*_holeInfoGo, *this, [this] {
    _owner->open({.popupType = PopupType::DICE_POPUP_CARVE_INFO, .arg = _itemDiceInfo});
  });
  open_.onTap([this] { OnClick_Workmanship(); });
  carve_.onTap([this] { OnClick_Hole(); });
  for (engine::Object* release : {&*_diceReleaseBtnGo, &*hostPicture_})
    items::onTap(*release, *this, [this] { Show(*_owner); });

  _userItemDice.reset(), _itemDiceInfo = nullptr;
  _holeCenterGo->setActive(true), _diceInfo->setActive(false);
  open_.dim(true);
  open_.icon->setEnabled(false);
  showPrice(open_, 0, 0);
  choose(DICE_HOLE::HOLE_NA);
}

// With a socket the list offers the candidates for it, without one the hosts.
void Panel::choose(int32_t hole) {
  _itemDiceHole().SelectedDiceHole = hole;
  UnEquipWillHole();
  _owner->_guiDiceRight().showControlsOf(DICE_STATE::HOLE, isHoleChosen());
  _owner->UpdateSortState();
  _owner->RefreshDice();
}

void Panel::SelectDice(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  if (!owned) return;
  if (isHoleChosen()) {
    if (IsOverlap_DiceAbility(kind)) return PopupManager::ShowToastID("cannot_carve_alert_desc");
    _willHoleUserItemDice = *owned;
    return EquipWillHole(kind);
  }
  _userItemDice = *owned, _itemDiceInfo = &kind;
  Refresh_Left_SelectedDice();
  _owner->RefreshDice();
}

void Panel::Refresh_Left_SelectedDice() {
  const USER_ITEM_DICE& host = *_userItemDice;
  _holeCenterGo->setActive(false), _diceInfo->setActive(true);
  grade_.show(host.enchant_value, &host);
  _diceNameML->setText(dice::nameOf(*_itemDiceInfo));
  _diceTexture->setPath(items::pictureOf(*_itemDiceInfo));
  for (const Picture* dust : {&_diceDustTexture, &open_.icon})
    (*dust)->setPath(dice::dustPictureOf(*_itemDiceInfo));
  _diceDustCountML->setText(std::to_string(inventory().GetOwnDiceDustCount(host.iteminfo_dice_ID)));
  _itemDiceHole().Initialize(&host, _itemDiceInfo);
  showAbility(nullptr, GetHoleCount(host) > 0 ? "select_socket_guie" : "non_open_socket_guide");
  Refresh_WorkmanShip();
}

void Panel::Refresh_WorkmanShip() {
  const int32_t next = GetLockDiceHole(*_userItemDice, *_itemDiceInfo);
  const bool areAllOpen = next == DICE_HOLE::HOLE_NA;
  open_.dim(areAllOpen);
  showPrice(open_, areAllOpen ? 0 : GUIDiceSo::GetWorkmanshipPrice(next, *_itemDiceInfo),
            inventory().GetOwnDiceDustCount(_itemDiceInfo->itemInfoID));
}

void Panel::showAbility(const ITEM_DICE* carved, std::string_view otherwise) {
  _holeAbilityBottomML->setText(
      carved ? text::of("dice_carve_ability", dice::carveAbilityOf(*carved), carved->holeAbilityValue)
             : text::of(otherwise));
}

void Panel::OnClickHole(ITEM_dice_hole_list& slot) {
  if (!_userItemDice) return;
  if (!slot.isSelected()) return Refresh_Left_SelectedDice(), choose(DICE_HOLE::HOLE_NA);
  choose(slot._eDiceHole());
  open_.dim(true);
  showAbility(slot._itemDiceInfo(), "select_carve_ability_guide");
}

void Panel::EquipWillHole(const ITEM_DICE& candidate) {
  const bool replaces = _itemDiceHole().GetSelectedHoleState() == HOLE_STATE::EQUIPPED_DICE;
  carve_.label->setText(text::of(replaces ? so()._btnHoleName_1 : so()._btnHoleName_0));
  _itemDiceHole().Play_Blind(selectedHole());
  _itemDiceHole().SelectRightDice(&candidate);
  carve_.dim(false);
  showPrice(carve_, GUIDiceSo::GetHolePrice(), GameGlobal::Instance().WalletInfo.gold_value);
  showAbility(&candidate, {});
  _owner->RefreshSelectDice(&candidate);
}

void Panel::UnEquipWillHole() {
  _willHoleUserItemDice.reset();
  _itemDiceHole().StopAll_Blind();
  carve_.label->setText(text::of(so()._btnHoleName_0));
  carve_.dim(true);
  showPrice(carve_, 0, 0);
}

// --- the screen's list -------------------------------------------------------------------------------------

bool Panel::IsRefresh(const ITEM_DICE& kind) {
  if (!dice::takesPartInCarving(kind)) return true;
  if (isHoleChosen())
    return &kind == _itemDiceInfo || std::ranges::count(_userItemDice->dice_id, kind.itemInfoID) != 0;
  return _owner->IsAbleHole() && !dice::canOpenHole(kind);
}

bool Panel::IsOverlap_DiceAbility(const ITEM_DICE& candidate) {
  return _userItemDice && dice::overlaps(*_userItemDice, selectedHole(), candidate);
}

void Panel::RefreshItemDiceLarge(ITEM_dice_large& row) {
  const ITEM_DICE& kind = *row.item();
  const auto& marked = isHoleChosen() ? _willHoleUserItemDice : _userItemDice;
  row.SetSelect(marked && marked->iteminfo_dice_ID == kind.itemInfoID);
  row.SetNameObj(!isHoleChosen());
  row.SetEnableHoleAbility(isHoleChosen());
  if (IsOverlap_DiceAbility(kind))
    row.SetColorHoleAbilityLabel(so()._holeAbilityOverlapColor, so()._holeAbilityOverlapColor);
  else
    row.SetColorHoleAbilityLabel(so()._holeAbilityNameNormalColor, so()._holeAbilityValueNormalColor);
}

// --- requests and their results ----------------------------------------------------------------------------

void Panel::OnClick_Workmanship() {
  if (!_userItemDice || isHoleChosen() || GetLockHoleCount(*_userItemDice) == 0) return;
  if (!dice::canOpenHole(*_itemDiceInfo)) return PopupManager::ShowToastID("non_dice_fragment_alert");
  _owner->open({.popupType = PopupType::DICE_HOLE_BUY,
                .arg = DiceHoleBuyArg{.userItemDice = *_userItemDice,
                                      .itemDiceInfo = _itemDiceInfo,
                                      .diceHole = GetLockDiceHole(*_userItemDice, *_itemDiceInfo),
                                      .eState = DiceHoleBuyArg::WorkmanShip}});
}

void Panel::OnClick_Hole() {
  if (!_willHoleUserItemDice || !util::CheckWallet(so().EItemType, GUIDiceSo::GetHolePrice())) return;
  _owner->open({.popupType = PopupType::DICE_HOLE_BUY,
                .arg = DiceHoleBuyArg{.userItemDice = *_userItemDice,
                                      .itemDiceInfo = _itemDiceInfo,
                                      .willHoleUserItemDice = *_willHoleUserItemDice,
                                      .diceHole = selectedHole(),
                                      .eState = DiceHoleBuyArg::Hole}});
}

void Panel::ShowResult_Workmanship(const USER_ITEM_DICE& host) {
  if (!_userItemDice || _userItemDice->seq != host.seq) return;
  showResult(
      {host, _itemDiceInfo, {}, GetLockDiceHole(*_userItemDice, *_itemDiceInfo), DiceHoleBuyArg::WorkmanShip},
      "Effect/Prefab/ui_effect/dice/LockEffect");
}

void Panel::ShowResult_Hole(const USER_ITEM_DICE& host) {
  if (!_willHoleUserItemDice || _userItemDice->seq != host.seq) return;
  showResult({host, _itemDiceInfo, *_willHoleUserItemDice, selectedHole(), DiceHoleBuyArg::Hole},
             "Effect/Prefab/ui_effect/dice/ImprintEffect");
}

// The panel is up to date at once, in case the popup is taken away; the socket is chosen when it closes.
void Panel::showResult(const DiceHoleResultArg& result, std::string effect) {
  _userItemDice = result.userItemDice;
  Refresh_Left_SelectedDice();
  choose(DICE_HOLE::HOLE_NA);
  _owner->open({.popupType = PopupType::DICE_HOLE_RESULT,
                .arg = result,
                .okAction = [this, hole = result.diceHole, effect = std::move(effect)] {
                  _itemDiceHole().OnClick_Hole(hole);
                  _itemDiceHole().PlayEffect(effect, hole, {});
                }});
}
