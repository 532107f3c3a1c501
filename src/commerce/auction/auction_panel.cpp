#include "commerce/auction/auction_panel.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "core/mlog.h"
#include "data/records/rows_mall.h"
#include "data/tables/vip_rules.h"
#include "items/item_info.h"
#include "items/owned/item_lists.h"
#include "net/messages/owned_items.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

using Panel = GUILobbyRizOduvAuction;
using State = auction_state;

namespace {

const TemplateClass<Panel> registered{"GUILobbyRizOduvAuction", "auction_panel"};

int64_t ownPoints() { return global().gameRecordInfo.ladder_point; }

}  // namespace

std::string pointsNeededText(int32_t ladderPoints) {
  return text::of("vey_mall_lp_limit", text::format("{0:N0}", ladderPoints));
}

int64_t spendableVey(int64_t reserve) {
  return std::max<int64_t>(0, global().WalletInfo.vey_value - reserve);
}

void Panel::Show(const std::vector<rizoduv_auction_product>& list, rizoduv::Limits config) {
  for (const rizoduv_auction_product& product : list)
    if (product.on_going_auction()) curProduct_ = product;
  config_ = std::move(config);
  _isShow = curProduct_.has_value();
  object().setActive(_isShow);
  if (!_isShow) return;
  MLog::Log("Vey auction " + curProduct_->to_string());
  bind();
  start(fold(true));
}

void Panel::Close() {
  _isShow = false;
  object().setActive(false);
}

void Panel::bind() {
  items::onTap(*goBtnClose_, *this, [this] { start(fold(false)); });
  items::onTap(*goBlackBg_, *this, [this] { start(fold(false)); });
  items::onTap(*goBtnOpen_, *this, [this] { start(fold(true)); });
  items::onTap(*goBtnView_, *this, [this] { util::OnPackageOrItemGetInfo(prize()); });
  items::onTap(*goBtnBid_, *this, [this] { start(OnButton_btn_Bid()); });
}

REWARD_ITEM_INFO Panel::prize() const {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = curProduct_->item_type;
  reward.reward_iteminfoID = curProduct_->item_id;
  reward.reward_iteminfo_value = curProduct_->item_value;
  return reward;
}

void Panel::SetInfo() {
  if (!curProduct_) return Close();
  restart(followBids(), "followBids");
  const rizoduv_auction_product& product = *curProduct_;
  const State::Type state = product.curr_state();
  if (state < State::auction_ready || state > State::auction_result_open) return Close();
  lblItemName_->setText(strings().GetItemCountString(prize(), false));
  vip_->setActive(util::isForVips(product.vip_limit));
  if (vip_->active()) textureVip_->setPath(StringManager::GetTextureNameVIP(product.vip_limit));
  ITEM_alltype_icon::at(*alltypeIcon_).Initialize(prize());

  const bool isReady = state == State::auction_ready, takesBids = state == State::auction_start;
  const bool lacksPoints = ownPoints() < product.lp_limit;
  const std::string limit = pointsNeededText(product.lp_limit);
  mlLpLimit_->setText(limit);
  mlReadyLpLimit_->setText(limit);
  goLock_->setActive(takesBids && lacksPoints);
  goReadyLP_->setActive(isReady && lacksPoints);
  goBtnReady_->setActive(isReady);
  goBid_->setActive(takesBids || state == State::auction_end);
  goBtnBid_->setActive(takesBids);
  goBtnBid_disable_->setActive(!takesBids);
  goTimeObj_->setActive(true);
  goBtnSuccessBid_->setActive(false);
  showTime();
  asking_.end();
  if (state == State::auction_result_open) asking_ = start(showWinner());
}

void Panel::showTime() {
  const auto text = [](int64_t left) { return strings().TimeToStr(std::max<int64_t>(0, left), true); };
  // Refreshes by itself as well, because the server's notice may come a second before the phase ends here.
  lblRemainTime_.until(curProduct_->endOf(curProduct_->curr_state()), text, [this] {
    if (_isShow) SetInfo();
  });
}

// Nobody tells that a player is outbid and gets the money back.
engine::Routine Panel::followBids() {
  engine::setCause(engine::Cause::again);
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  while (curProduct_->curr_state() == State::auction_start) {
    co_await loadOwnBid(web::unlocked);
    co_await engine::seconds(10);
    NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  }
}

engine::Task<bool> Panel::loadOwnBid(bool isLock) {
  const int32_t id = curProduct_->id;
  const int64_t before = veyAuctions().ownBid(id);
  const auto told = co_await WebNetworkMgr::SendRizOduvAuctionMyBidInfo(global().account_Seq, id, isLock);
  if (!told && isLock)
    MLog::LogError("SendRizOduvAuctionMyBidInfo Fail : " + constantName(told._wwwErrorCode));
  if (veyAuctions().ownBid(id) < before) PopupManager::ShowToastID("vey_bid_beaten");
  co_return bool(told);
}

engine::Routine Panel::showWinner() {
  engine::setCause(engine::Cause::program);  // who unfolds the panel hasn't asked for it
  veyAuctions().winner.reset();              // there may still be that of another auction
  WebNetworkMgr::SendRizOduvAuctionGetWinner(curProduct_->id);
  co_await engine::until([] { return veyAuctions().winner.has_value(); });
  const auto& winner = veyAuctions().winner;
  goTimeObj_->setActive(false);
  goBid_->setActive(false);
  goBtnReady_->setActive(false);
  goBtnSuccessBid_->setActive(true);
  winner_->setText(winner->nickname);
  winningBid_->setText(StringManager::GetStringFromMoney(winner->bid_point));
}

engine::Routine Panel::fold(bool open) {
  _isShow = open;
  goBlackBg_->setActive(open);
  if (open) SetInfo();  // its phase may have changed
  goBtnOpen_->setActive(!open);
  goBtnClose_->setActive(open);
  co_await util::WaitAnimation(list_, open ? "vey_bid_open" : "vey_bid_close");
}

bool Panel::ProcessCanBuy() const {
  if (ownPoints() < curProduct_->lp_limit)
    PopupManager::ShowToastID("s_veymallbid_error_lp");
  else if (util::vipGrade() < curProduct_->vip_limit)
    PopupManager::ShowToastID("s_veymallbid_error_vip");
  else
    return true;
  return false;
}

engine::Routine Panel::OnButton_btn_Bid() {
  if (isBidding_ || !ProcessCanBuy()) co_return;
  isBidding_ = true;
  const int32_t id = curProduct_->id;
  // Who was outbid has got the money back.
  co_await reply<P_GC_UPDATE_WALLET_INFO>(NetworkProcess::Send_CG_UPDATE_WALLET_INFO());
  const bool isKnown = co_await loadOwnBid(web::locked);
  isBidding_ = false;
  if (!isKnown) co_return;
  const auto& own = veyAuctions().own;
  PopupManager::ShowPopupEx({.popupType = PopupType::RIZODUV_POPUP_BID,
                             .arg = AuctionBidArg{own.bid_info, config_, id, own.total_bid_count}});
}
