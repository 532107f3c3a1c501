// The panel above the Vey mall with the piece that is being auctioned. It folds away.
#pragma once

#include "commerce/auction/vey_auction.h"
#include "items/icons/alltype_icon.h"
#include "ui/countdown.h"

class GUILobbyRizOduvAuction : public engine::Component {
 public:
  // Shows one product: the last in `list` whose auction was announced.
  void Show(const std::vector<rizoduv_auction_product>& list, rizoduv::Limits config);
  void SetInfo();  // shows what belongs to the auction's present phase
  void Close();

  bool _isShow = false;  // unfolded

 private:
  REWARD_ITEM_INFO prize() const;
  void bind();
  void showTime();
  engine::Routine followBids();
  engine::Task<bool> loadOwnBid(bool isLock);
  engine::Routine showWinner();
  engine::Routine fold(bool open);
  engine::Routine OnButton_btn_Bid();
  bool ProcessCanBuy() const;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goBid_{this, "auction_list/info/bidding"}, goBtnBid_{this, "auction_list/info/bidding/btn_bidding"},
      goBtnBid_disable_{this, "auction_list/info/bidding/btn_bidding_disable"},
      goBtnReady_{this, "auction_list/info/ready"}, goReadyLP_{this, "auction_list/info/ready/lp"},
      goBtnSuccessBid_{this, "auction_list/info/successful_bid"}, goTimeObj_{this, "auction_list/info/time"},
      goBtnView_{this, "auction_list/item/btn_view"}, goBtnClose_{this, "auction_list/btn_close"},
      goBtnOpen_{this, "btn_open"}, goBlackBg_{this, "bg_black"}, goLock_{this, "auction_list/item/Lock"},
      alltypeIcon_{this, "auction_list/item/PI_ICON"}, vip_{this, "auction_list/item/ico_vip"},
      list_{this, "auction_list"};
  Label mlLpLimit_{this, "auction_list/item/Lock/lblLPLimit"},
      mlReadyLpLimit_{this, "auction_list/info/ready/lp/lblLPLimit"},
      lblItemName_{this, "auction_list/item/name"},
      winner_{this, "auction_list/info/successful_bid/lb_nickname"},
      winningBid_{this, "auction_list/info/successful_bid/lb_price"};
  Bound<widget::Texture> textureVip_{this, "auction_list/item/ico_vip"};
  Countdown lblRemainTime_{this, "auction_list/info/time/lb_time"};

  std::optional<rizoduv_auction_product> curProduct_;
  rizoduv::Limits config_;
  engine::RoutineHandle asking_;
  bool isBidding_ = false;
};

// --- what the mall and its auction write alike
std::string pointsNeededText(int32_t ladderPoints);
int64_t spendableVey(int64_t reserve);  // what the player can pay while so much stays in the purse

struct AuctionBidArg {  // RIZODUV_POPUP_BID
  std::optional<rizoduv_auction_bidding> _auctionBidInfo = {};
  rizoduv::Limits _config = {};
  int32_t _productId = 0;
  int64_t _totalBidCount = 0;
};
