// The panel above the Vey mall with the piece that is being auctioned. It folds away.
#pragma once

#include "commerce/auction/vey_auction.h"
#include "items/icons/alltype_icon.h"
#include "ui/countdown.h"

class GUILobbyRizOduvAuction : public engine::Component {
 public:
  // Of the products it shows the last one whose auction was announced.
  void Show(const std::vector<rizoduv_auction_product>& list, rizoduv::Limits config);
  void SetInfo();  // by the present phase
  void Close();

  bool _isShow = false;  // unfolded

 private:
  REWARD_ITEM_INFO prize() const;
  void bind();
  void showTime();
  engine::Routine showWinner();
  engine::Routine fold(bool open);
  engine::Routine OnButton_btn_Bid();
  bool ProcessCanBuy() const;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part _goBid{this, "auction_list/info/bidding"}, _goBtnBid{this, "auction_list/info/bidding/btn_bidding"},
      _goBtnBid_disable{this, "auction_list/info/bidding/btn_bidding_disable"},
      _goBtnReady{this, "auction_list/info/ready"}, _goReadyLP{this, "auction_list/info/ready/lp"},
      _goBtnSuccessBid{this, "auction_list/info/successful_bid"}, _goTimeObj{this, "auction_list/info/time"},
      _goBtnView{this, "auction_list/item/btn_view"}, _goBtnClose{this, "auction_list/btn_close"},
      _goBtnOpen{this, "btn_open"}, _goBlackBg{this, "bg_black"}, _goLock{this, "auction_list/item/Lock"},
      _alltypeIcon{this, "auction_list/item/PI_ICON"}, _vip{this, "auction_list/item/ico_vip"},
      list_{this, "auction_list"};
  Label _mlLpLimit{this, "auction_list/item/Lock/lblLPLimit"},
      _mlReadyLpLimit{this, "auction_list/info/ready/lp/lblLPLimit"},
      _lblItemName{this, "auction_list/item/name"},
      winner_{this, "auction_list/info/successful_bid/lb_nickname"},
      winningBid_{this, "auction_list/info/successful_bid/lb_price"};
  Bound<widget::Texture> _textureVip{this, "auction_list/item/ico_vip"};
  Countdown _lblRemainTime{this, "auction_list/info/time/lb_time"};

  std::optional<rizoduv_auction_product> _curProduct;
  rizoduv::Limits _config;
  engine::RoutineHandle folding_, asking_;
  bool isBidding_ = false;
};

struct AuctionBidArg {  // RIZODUV_POPUP_BID
  std::optional<rizoduv_auction_bidding> _auctionBidInfo = {};
  rizoduv::Limits _config = {};
  int32_t _productId = 0;
  int64_t _totalBidCount = 0;
};
