#include "commerce/auction/auction_panel.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_mall.h"
#include "data/tables/vip_rules.h"
#include "items/item_info.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"

using Panel = GUILobbyRizOduvAuction;
using State = auction_state;

namespace {

const TemplateClass<Panel> registered{"GUILobbyRizOduvAuction", "auction_panel"};

int64_t ownPoints() { return GameGlobal::Instance().gameRecordInfo.ladder_point; }

}  // namespace

void Panel::Show(const std::vector<rizoduv_auction_product>& list, rizoduv::Limits config) {
  for (const rizoduv_auction_product& product : list)
    if (product.on_going_auction()) _curProduct = product;
  _config = std::move(config);
  _isShow = _curProduct.has_value();
  object().setActive(_isShow);
  if (!_isShow) return;
  MLog::Log("Vey auction " + _curProduct->to_string());
  bind();
  folding_ = start(fold(true));
}

void Panel::Close() {
  _isShow = false;
  object().setActive(false);
}

void Panel::bind() {
  items::onTap(*_goBtnClose, *this, [this] { folding_ = start(fold(false)); });
  items::onTap(*_goBlackBg, *this, [this] { folding_ = start(fold(false)); });
  items::onTap(*_goBtnOpen, *this, [this] { folding_ = start(fold(true)); });
  items::onTap(*_goBtnView, *this, [this] { util::OnPackageOrItemGetInfo(prize()); });
  items::onTap(*_goBtnBid, *this, [this] { start(OnButton_btn_Bid()); });
}

REWARD_ITEM_INFO Panel::prize() const {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = _curProduct->item_type, reward.reward_iteminfoID = _curProduct->item_id;
  reward.reward_iteminfo_value = _curProduct->item_value;
  return reward;
}

void Panel::SetInfo() {
  if (!_curProduct) return Close();
  const rizoduv_auction_product& product = *_curProduct;
  const State::Type state = product.curr_state();
  if (state < State::auction_ready || state > State::auction_result_open) return Close();
  _lblItemName->setText(StringManager::Instance().GetItemCountString(prize(), false));
  _vip->setActive(util::GetVipDispLevel(product.vip_limit) > 1);
  if (_vip->active()) _textureVip->setPath(StringManager::GetTextureNameVIP(product.vip_limit));
  ITEM_alltype_icon::at(*_alltypeIcon).Initialize(prize());

  const bool isReady = state == State::auction_ready, takesBids = state == State::auction_start;
  const bool lacksPoints = ownPoints() < product.lp_limit;
  const std::string limit = text::of("vey_mall_lp_limit", text::format("{0:N0}", product.lp_limit));
  _mlLpLimit->setText(limit), _mlReadyLpLimit->setText(limit);
  _goLock->setActive(takesBids && lacksPoints), _goReadyLP->setActive(isReady && lacksPoints);
  _goBtnReady->setActive(isReady);
  _goBid->setActive(takesBids || state == State::auction_end);
  _goBtnBid->setActive(takesBids), _goBtnBid_disable->setActive(!takesBids);
  _goTimeObj->setActive(true), _goBtnSuccessBid->setActive(false);
  showTime();
  asking_.end();
  if (state == State::auction_result_open) asking_ = start(showWinner());
}

void Panel::showTime() {
  const auto text = [](int64_t left) {
    return StringManager::Instance().TimeToStr(std::max<int64_t>(0, left), true);
  };
  // The server's notice may come while this clock still has a second to go.
  _lblRemainTime.until(_curProduct->endOf(_curProduct->curr_state()), text, [this] {
    if (_isShow) SetInfo();
  });
}

engine::Routine Panel::showWinner() {
  const auto reply = co_await WebNetworkMgr::SendRizOduvAuctionGetWinner(_curProduct->id);
  if (!reply || !reply->rep.auction_winner) co_return;
  _goTimeObj->setActive(false), _goBid->setActive(false), _goBtnReady->setActive(false);
  _goBtnSuccessBid->setActive(true);
  winner_->setText(reply->rep.auction_winner->nickname);
  winningBid_->setText(StringManager::GetStringFromMoney(reply->rep.auction_winner->bid_point));
}

engine::Routine Panel::fold(bool open) {
  _isShow = open;
  _goBlackBg->setActive(open);
  if (open) SetInfo();  // its phase may have changed
  _goBtnOpen->setActive(!open), _goBtnClose->setActive(open);
  co_await util::WaitAnimation(list_, open ? "vey_bid_open" : "vey_bid_close");
}

bool Panel::ProcessCanBuy() const {
  const VIP_INFO* vip = GameGlobal::Instance().curUserVipInfo;
  if (ownPoints() < _curProduct->lp_limit)
    PopupManager::ShowToastID("s_veymallbid_error_lp");
  else if ((vip ? vip->grade : 0) < _curProduct->vip_limit)
    PopupManager::ShowToastID("s_veymallbid_error_vip");
  else
    return true;
  return false;
}

engine::Routine Panel::OnButton_btn_Bid() {
  if (isBidding_ || !ProcessCanBuy()) co_return;
  isBidding_ = true;
  const int32_t id = _curProduct->id;
  const auto reply =
      co_await WebNetworkMgr::SendRizOduvAuctionMyBidInfo(GameGlobal::Instance().account_Seq, id);
  isBidding_ = false;
  if (!reply)
    co_return MLog::LogError("SendRizOduvAuctionMyBidInfo Fail : " + constantName(reply._wwwErrorCode));
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::RIZODUV_POPUP_BID,
       .arg = AuctionBidArg{reply->rep.bid_info, _config, id, reply->rep.total_bid_count}});
}
