/*
 * Sells the dust of dice, or exchanges it for mastery fragments, in one tab with two modes. Taps
 * on the list add dust to the sale or choose the dice to exchange, depending on the mode, and the
 * same flag decides which dice the list offers. Changes to the sale end in Refresh, which redraws
 * the panel and has the owner rebuild its list. Selling goes out in batches and waits for each
 * answer, whereas an exchange is only sent here and its outcome comes in through
 * OnDiceDustExchangeFinish.
 */
#include "collection/dice/sell_panel.h"

#include "app/input_hold.h"
#include "collection/dice/dice_requests.h"
#include "collection/dice/gui_dice.h"
#include "collection/shared/sale.h"
#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/inventory.h"
#include "net/messages/dice.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/template_class.h"

using Panel = GUIDiceSell;
using Exchange = GUIDiceDustExchange;
using ITEM = Define::ITEM_TYPE;

namespace {

const TemplateClass<Panel> panel{"GUIDiceSell", "DICE_UI_SELL"};
const TemplateClass<ITEM_dice_sell> row{"ITEM_dice_sell", "ITEM_DICE_SELL"};
const TemplateClass<Exchange> exchange{"GUIDiceDustExchange", "DICE_UI_EXCHANGE"};

struct POPUP_dice_popup_shard_exchange_guide : POPUP_GuideBase {};
const Popup<POPUP_dice_popup_shard_exchange_guide> guide{"POPUP_dice_popup_shard_exchange_guide"};

int64_t dustCountOf(const ITEM_DICE& kind) { return inventory().GetOwnDiceDustCount(kind.itemInfoID); }

}  // namespace

void ITEM_dice_sell::Show(const Item& entry) {
  lblName_->setText(dice::nameOf(*entry.itemDice));
  lblDiceDustCount_->setText(std::to_string(entry.dustCount));
  textureDice_->setPath(items::pictureOf(*entry.itemDice));
  goVip_->setActive(entry.itemDice->isVip == 1);
}

// --- selling

Exchange& Panel::diceDustExchange() {
  return items::placed<Exchange>(*exchange_, "Prefab/GUI/Dice/DICE_UI_EXCHANGE");
}

void Panel::Show(GUIdice& owner) {
  owner_ = owner;
  sell_.onTap([this] { start(SellDice()); });
  items::onTap(*allForGold_, *this, [this] { ProcessSortItemType(ITEM::ITEM_TYPE_GOLD); });
  items::onTap(*allForPowder_, *this, [this] { ProcessSortItemType(ITEM::ITEM_TYPE_MYSTIC_POWDER); });
  items::onTap(*goBtnSelectDustMastery_, *this, [this] { OnButton_btn_dustExChange(); });
  items::onTap(*goBtnOnly6Star_, *this, [this] {
    isOnly6Star_ = !isOnly6Star_;
    goCheckMark_->setActive(isOnly6Star_);
  });
  rows_.tapped = [this](const ITEM_SELL_DICE_INFO& entry) {
    sale.remove(entry.dustSeq);
    Refresh();
  };
  sale.clear();
  Refresh();
}

// Also leaves the exchange, since it shows the selling mode.
void Panel::Refresh() { show(false); }

void Panel::show(bool isDustExChange) {
  // Set first, because the owner's refresh at the end asks IsRefresh, which reads it.
  isDustExChange_ = isDustExChange;
  exchange_->setActive(isDustExChange);
  sell_.setActive(!isDustExChange);
  goAutoSelect_->setActive(!isDustExChange && sale.empty());
  goSellList_->setActive(!sale.empty());
  goCheckMark_->setActive(isOnly6Star_);
  sell_.show(sale.worth().currency, sale.worth().price);
  sell_.dim(sale.empty());
  rows_.set(sale.entries());
  if (owner_) owner_->RefreshDice();
}

// True leaves the dice out. For an exchange it needs a mastery and dust for at least one fragment,
// and for a sale the sale itself decides.
bool Panel::IsRefresh(const ITEM_DICE& kind) const {
  if (dustCountOf(kind) < 1) return true;
  if (isDustExChange_)
    return !dice::masteryOf(kind.itemInfoID) || dustCountOf(kind) < dice::dustForFragment();
  return !sale.admits(kind);
}

void Panel::SelectDice(const ITEM_DICE& kind) {
  if (isDustExChange_) return diceDustExchange().UpdateContents(kind);
  // The callback runs when the popup is answered and holds the kind by reference, so the record
  // must outlive the popup.
  owner_->open({.popupType = PopupType::DICE_DUST_SELL_POPUP,
                .arg = DustSellArg{tables().GetDiceDustItemInfoID(kind.itemInfoID),
                                   sale.unlisted(kind.itemInfoID), [this, &kind](int64_t dustCount) {
                                     sale.add(kind, dustCount);
                                     Refresh();
                                   }}});
}

// Adds the whole dust of each listed dice that sells for this currency, and with the check mark
// on, only of fully grown ones.
void Panel::ProcessSortItemType(int32_t currency) {
  for (const ITEM_DICE* kind : owner_->lstDice())
    if (dice::dustKindOf(kind->itemInfoID)->resell_ItemType == currency &&
        (!isOnly6Star_ || dice::isFullyGrown(*kind)))
      sale.add(*kind, dustCountOf(*kind));
  if (sale.empty()) return PopupManager::ShowToastID("s_no_sell_dice");
  Refresh();
}

// Ten entries at a time. What a refusal leaves unsold stays in the list.
engine::Routine Panel::SellDice() {
  if (sale.empty()) {
    PopupManager::ShowToastID("s_dice_sellEmpty");
    co_return;
  }
  // Kept from before the first batch, because the entries disappear as they are sold. The gain is
  // worked out from it at the end.
  const SaleTotal offered = sale.worth();
  if (!co_await owner_->confirm(text::of("dice_sell_ask", amountInWords(offered.currency, offered.price))))
    co_return;
  // Lasts until the coroutine ends, and so covers the waits between the batches.
  const InputHold hold;
  bool isStuck = false;
  while (!sale.empty() && !isStuck) {
    // Both lists are cut from the same entries, so equal positions belong together. The sale must
    // not change between these two lines.
    const auto seqs = collection::nextBatch(sale.entries(), &ITEM_SELL_DICE_INFO::dustSeq);
    const auto counts = collection::nextBatch(sale.entries(), &ITEM_SELL_DICE_INFO::dustCount);
    const auto sold =
        co_await reply<P_GC_RESELL_DICE_DUST>(NetworkProcess::Send_CG_RESELL_DICE_DUST(seqs, counts));
    // No reply ends the loop, and what was sold in earlier batches is still reported below.
    if (!sold) break;
    // Assumes the worst until an entry is removed. An answer that removes none would otherwise
    // have the same batch sent again without end.
    isStuck = true;
    for (const USER_ITEM_OTHER& dust : sold->userItemInfo)
      if (sale.remove(dust.seq)) isStuck = false;
  }
  if (isStuck) engine::logError("the sale of dust was answered without any of its entries");
  // If 900 was offered and 300 is left, the toast reports 600. A partial gain takes precedence
  // over the error message.
  if (const int64_t gained = offered.price - sale.worth().price; gained > 0)
    PopupManager::ShowToastResellResult(gained, offered.currency, -1);
  else if (isStuck)
    PopupManager::ShowToastID("ERROR_RESELL_DICE_DUST");
  Refresh();
}

void Panel::OnButton_btn_dustExChange() {
  // One dice with dust for a single fragment is enough to enter, but some dice mastery must be
  // open too.
  if (std::ranges::none_of(owner_->lstDice(), [](const ITEM_DICE* kind) {
        return dustCountOf(*kind) >= dice::dustForFragment();
      }))
    return PopupManager::ShowToastID("s_no_sell_dice");
  if (tables().GetOpenMasteryTable(Define::MASTERY_TYPE::DICE).empty())
    return PopupManager::ShowToastID("mastery_wait");
  // The selection is cleared first, then the mode changes, and only then is the exchange set up
  // with no dice chosen.
  owner_->RefreshSelectDice(nullptr);
  show(true);
  diceDustExchange().Initialize([this] { Refresh(); });
}

void Panel::OnDiceDustExchangeFinish() {
  if (!owner_) return;
  diceDustExchange().Clear();
  owner_->RefreshSelectDice(nullptr);
  Refresh();
}

// Outside the exchange nothing is redrawn here.
void Panel::showNewDust() {
  if (isDustExChange_) diceDustExchange().Refresh();
}

// --- exchanging

void Exchange::Initialize(std::function<void()> OnCancel) {
  items::onTap(*picture_, *this, OnCancel);
  items::onTap(*cancel_, *this, OnCancel);
  items::onTap(*exchange_, *this, [this] { OnExchange(); });
  items::onTap(*guide_, *this,
               [] { PopupManager::ShowPopupEx({.popupType = PopupType::DICE_EXCHANGE_GUIDE}); });
  sellCount_.changed = [this](int64_t dust) {
    // Whole fragments only: 250 dust at 100 each shows 2. A rate of 0 shows 0 instead of dividing
    // by it.
    exchangeLabel_->setText(std::to_string(dice::dustForFragment() > 0 ? dust / dice::dustForFragment() : 0));
  };
  kind_ = nullptr;
  emptyObj_->setActive(true);
  diceInfoObj_->setActive(false);
}

void Exchange::UpdateContents(const ITEM_DICE& kind) {
  // Stores the new kind and compares it with the former one in a single step. The amount goes back
  // to 0 only for another dice, so a redraw of the same one doesn't reset it.
  if (std::exchange(kind_, &kind) != &kind) sellCount_.set(0);
  emptyObj_->setActive(false);
  diceInfoObj_->setActive(true);
  icon_->setPath(items::pictureOf(kind));
  dustIcon_->setPath(dice::dustPictureOf(kind));
  if (const MASTERY_INFO* mastery = dice::masteryOf(kind.itemInfoID))
    fragment_->setPath(
        StringManager::GetTextureNameFromItemType(ITEM::ITEM_TYPE_FRAGMENT, mastery->_masteryId));
  nameLabel_->setText(dice::nameOf(kind));
  hasDustLabel_->setText(std::to_string(dustCountOf(kind)));
  mlNeedDiceDust_->setText(text::of("dice_exchange_rate", dice::dustForFragment()));
  // Offered again at each call, since the dust held may have changed.
  sellCount_.offer(dustCountOf(kind), dice::dustForFragment());
}

void Exchange::Refresh() {
  if (kind_) UpdateContents(*kind_);
}

void Exchange::Clear() {
  kind_ = nullptr;
  sellCount_.set(0);
}

// The toast tells the two cases apart: no dice chosen yet, or a dice with no amount or no mastery.
void Exchange::OnExchange() {
  const MASTERY_INFO* mastery = kind_ ? dice::masteryOf(kind_->itemInfoID) : nullptr;
  if (!mastery || sellCount_.amount() < 1)
    return PopupManager::ShowToastID(kind_ ? "dice_exchange_none" : "dice_choose_to_exchange");
  // The amount is sent in dust, not in fragments.
  NetworkProcess::Send_CG_MASTERY_DICE_DUST_EXCHANGE(mastery->_masteryId,
                                                     static_cast<int32_t>(sellCount_.amount()));
}
