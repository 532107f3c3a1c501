/*
 * Gathers pieces in `lstSellList_` and then sells them or decomposes them into fragments. A tap in
 * the screen's list moves a piece over here, a tap on the left moves it back, and `Refresh`
 * redraws the left side from `lstSellList_`. Both ways of giving pieces away are routines that
 * send one batch at a time and wait for each reply before the next. They end in `OnFinishSell`,
 * which brings the screen's state and list in line with what is left.
 */
#include "collection/goods/sell_panel.h"

#include "collection/goods/gui_goods.h"
#include "collection/shared/sale.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "net/messages/equipment.h"
#include "net/messages/mastery.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

using enum GOODS_STATE;
using Sell = GUIGoodsSell;

static const TemplateClass<Sell> registered{"GUIGoodsSell", "GOODS_UI_SELL"};

// The other states of this tab are DECOMPOSITION and DECOMPOSITION_DETAIL, so anything but SELL
// counts.
bool Sell::isDecomposition() const { return owner()._State() != SELL; }

SaleTotal Sell::worth() const {
  return collection::worthOf(lstSellList_, &Goods::_sellPriceType, &Goods::_sellPrice);
}

void Sell::Show(GOODS_STATE state) {
  items::onTap(*choices_[0], *this, [this] { ProcessSellItemSort(SellItemSortType::Goods_5Star); });
  items::onTap(*choices_[1], *this, [this] { ProcessSellItemSort(SellItemSortType::EvolveMaterial); });
  items::onTap(*choices_[2], *this, [this] { OnButton_btn_Decomposition(); });
  items::onTap(*choices_[3], *this, [this] { OnButton_btn_ImprintMaterial(); });
  items::onTap(*goBtnEnchantKit_, *this, [this] {
    isEnchantCheck_ = !isEnchantCheck_;
    Refresh();
  });
  // The running routine is kept in `givingAway_` so that `Hide` can end it.
  sell.onTap([this] { givingAway_ = start(OnButton_btn_sell()); });
  decompose_.onTap([this] { givingAway_ = start(Decompose()); });
  rows_.tapped = [this](const GoodsPtr& goods) { DeleteList(goods); };
  if (state == SELL)
    leadToGuide(*guide_, *this, GoodsGuidePage::SELL);
  else
    items::onTap(*guide_, *this,
                 [this] { owner().open({.popupType = PopupType::GOODS_DECOMPOSITION_GUIDE}); });
  // Runs at each change of step, so choices never carry over from selling to decomposing or back.
  lstSellList_.clear();
  Refresh();
}

void Sell::Hide() {
  // Ended before the list is cleared, because the routine goes on reading `lstSellList_` after
  // each reply.
  givingAway_.end();
  guiGoodsSellImprint_->Hide();
  lstSellList_.clear();
}

// The imprint sale doesn't change the state, which stays SELL, so `SetState` wouldn't notice the
// tap and the way back is here.
void Sell::OnTabTapped() {
  if (guiGoodsSellImprint_->IsShow()) leaveImprintSale();
}

void Sell::leaveImprintSale() {
  guiGoodsSellImprint_->Hide();
  owner()._guiGoodsRight().SetGridPrefab_ItemGoodslarge();
  owner().RefreshGoods();
  Refresh();
}

void Sell::Refresh() {
  const bool decomposes = isDecomposition(), isEmpty = lstSellList_.empty();
  // The quick choices show only while a sale is still empty; decomposition always shows the list,
  // even an empty one.
  goAutoSelect_->setActive(isEmpty && !decomposes);
  goSellList_->setActive(!goAutoSelect_->active());
  goCheckMark_->setActive(isEnchantCheck_);
  guide_->setActive(true);
  heading_->setText(
      text::of(decomposes ? "goods_decompose_count" : "goods_sell_count", int64_t(lstSellList_.size())));
  rows_.update(lstSellList_);
  sell.setActive(!decomposes);
  decompose_.setActive(decomposes);
  sell.dim(isEmpty);
  decompose_.dim(isEmpty);
  if (!decomposes) return sell.show(worth().currency, worth().price);
  int64_t fragments = 0;
  for (const GoodsPtr& goods : lstSellList_) fragments += fragmentsOf(*goods);
  decompose_.amount->setText(text::format("{0:N0}", fragments));
}

// --- choosing

void Sell::OnLargeItemClick(const GoodsPtr& goods) {
  GUIgoods& screen = owner();
  // The first tap fixes the type, which is set before `SetState` builds the list for it. The piece
  // is added only afterwards, because `SetState` calls `Show`, and that clears `lstSellList_`.
  if (screen._State() == DECOMPOSITION) {
    screen.step._selectGoodsType = goods->_type();
    screen.SetState(DECOMPOSITION_DETAIL);
  }
  lstSellList_.push_back(goods);
  // The first piece fixes the currency of the sale, so the list is built again from the top. From
  // the second piece on, the tapped one is just taken out and the list keeps its place.
  if (screen._State() == SELL && lstSellList_.size() == 1) {
    screen.step.sellCurrency = goods->_sellPriceType();
    screen.RefreshGoods();
    screen.scrollToTop();
  } else {
    screen.takeFromList(goods);
  }
  Refresh();
  rows_.scrollTo(rows_.size() - 1, UIGridReuse::BOTTOM);
}

void Sell::ProcessSellItemSort(SellItemSortType type) {
  GUIgoods& screen = owner();
  // Picks from what the screen lists now, not from the whole inventory, so it has to run before
  // the currency changes and the list is rebuilt.
  std::ranges::copy_if(screen._lstGoods(), std::back_inserter(lstSellList_),
                       [&](const GoodsPtr& goods) { return isPickedBy(type, *goods, isEnchantCheck_); });
  if (lstSellList_.empty()) return PopupManager::ShowToastID("s_no_sell_goods");
  screen.step.sellCurrency = currencyOf(type);
  screen.RefreshGoods();
  screen.scrollToTop();
  Refresh();
}

void Sell::DeleteList(const GoodsPtr& goods) {
  std::erase(lstSellList_, goods);
  // Removing the last piece ends the choice. `OnFinishSell` rebuilds the list from the inventory,
  // so the piece isn't added by hand.
  if (lstSellList_.empty()) return OnFinishSell();
  owner().AddGoods_RemovedGoods(goods);
  Refresh();
}

void Sell::OnButton_btn_Decomposition() {
  // A trial step asks what decomposition would offer, so the screen doesn't move to an empty one.
  const GoodsStep next{DECOMPOSITION};
  if (std::ranges::none_of(inventory()._lstGoods, [&](const GoodsPtr& goods) { return next.offers(*goods); }))
    return PopupManager::ShowToastID("Goods_not_decom");
  owner().SetState(DECOMPOSITION);
}

void Sell::OnButton_btn_ImprintMaterial() {
  if (imprint::ofGoods.ownedMaterials().empty()) return PopupManager::ShowToastID("s_no_exist_goods_imprint");
  // `leaveImprintSale` brings these parts back through `Refresh`.
  goAutoSelect_->setActive(false);
  sell.setActive(false);
  guide_->setActive(false);
  guiGoodsSellImprint_->Show({&imprint::ofGoods, "s_no_sell_goods_imprint", [this] { leaveImprintSale(); }},
                             owner()._guiGoodsRight().SetGridPrefab_ImprintMaterial());
}

// --- giving them away. After a refusal, what is left stays chosen.

engine::Routine Sell::OnButton_btn_sell() {
  // Taken before the loop, which empties the list; the currency is still needed for the final
  // toast.
  const SaleTotal offered = worth();
  if (!util::CanReceiveItem(offered.currency, offered.price)) co_return;
  if (lstSellList_.empty()) co_return PopupManager::ShowToastID("s_no_sell_goods");
  if (!co_await owner().confirm(util::askToGiveUp(text::of("s_goods_check_5star"),
                                                  anyImproved(lstSellList_, &Goods::_userItemGoods))))
    co_return;
  const InputHold hold;
  // Emptied first, so that the sum read after the loop belongs to this sale alone.
  sales().goods = {};
  while (!lstSellList_.empty()) {
    const auto sold = co_await reply<P_GC_RESELL_GOODS>(
        NetworkProcess::Send_CG_RESELL_GOODS(collection::nextBatch(lstSellList_, &Goods::_seq)));
    // Without a reply the loop stops, and pieces not yet dropped stay in the list.
    if (!sold) break;
    if (!collection::dropSold(lstSellList_, sold->userItemSeq, &Goods::_seq)) {
      PopupManager::ShowToastID("goods_went_wrong");
      break;
    }
  }
  const int64_t earned = std::exchange(sales().goods, {}).price;
  // If the first batch is sold and the second refused, the toast shows what the first one earned.
  // If nothing was earned and pieces are left, there is no toast.
  if (earned > 0 || lstSellList_.empty()) PopupManager::ShowToastResellResult(earned, offered.currency, -1);
  OnFinishSell();
}

engine::Routine Sell::Decompose() {
  // Depends on the type fixed by the first tap; a type without a mastery entry ends in the toast
  // below.
  const MASTERY_INFO* mastery =
      tables().GetMasteryInfoByType(Define::MASTERY_TYPE::GOODS, owner().step._selectGoodsType);
  if (lstSellList_.empty() || !mastery) co_return PopupManager::ShowToastID("Goods_not_decom");
  const std::string question = util::askToGiveUp(text::of("mastery_decomposition_ask"),
                                                 anyImproved(lstSellList_, &Goods::_userItemGoods));
  if (!co_await owner().confirm(
          PopupInfo{.popupType = PopupType::MASTERY_POPUP_DECOMPOSITION_OKCANCEL, .message = question}))
    co_return;
  const InputHold hold;
  const WaitLock sign;
  // Batches hold up to 16 pieces, so 40 go out as 16, 16 and 8.
  while (!lstSellList_.empty()) {
    const auto done = co_await reply<P_GC_MASTERY_FRAGMENT>(NetworkProcess::Send_CG_MASTERY_FRAGMENT(
        mastery->_masteryId, collection::nextBatch<16>(lstSellList_, &Goods::_seq)));
    if (!done) break;
    if (!collection::dropSold(lstSellList_, done->itemSeqs, &Goods::_seq)) {
      PopupManager::ShowToastID("goods_went_wrong");
      break;
    }
    // One after the other, or the last answer would hide what the others have brought.
    if (done->resultCount >= 1)
      PopupManager::ShowToastQueue("", text::of("mastery_goods_alert_result", done->resultCount), 1);
  }
  OnFinishSell();
}

void Sell::OnFinishSell() {
  GUIgoods& screen = owner();
  // With nothing left, decomposition returns to SELL, where `SetState` rebuilds everything, and a
  // sale drops its currency so that the next first piece can set a new one. With pieces left,
  // state and currency stay.
  if (lstSellList_.empty()) {
    if (isDecomposition()) return screen.SetState(SELL);
    screen.step.sellCurrency = {};
  }
  screen.RefreshGoods();
  Refresh();
}
