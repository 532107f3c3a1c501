// The auctions of the Vey mall, as the middleware service tells of them, and what is asked of it.
//
//   if (const auto products = co_await WebNetworkMgr::SendRizOduvAuctionProducts())
//     show(products->rep.products);
#pragma once

#include "core/game_state.h"
#include "core/named_constants.h"
#include "data/records/auction_state.h"
#include "net/web/middleware.h"
#include "net/web/web_network_mgr.h"

namespace rizoduv {

struct config {
  NAMED_CONSTANTS(currency, min_bid_value, max_bid_value, refund_bid_rate, max_bid_count)
};
using Limits = std::map<config::Type, int64_t>;

}  // namespace rizoduv

struct rizoduv_auction_product {
  int32_t id = 0;
  bool is_open = false;
  middleware::DateTime auction_ready, auction_start, auction_end, auction_result_open;
  middleware::Duration auction_result_open_period;
  int32_t item_type = 0;
  int32_t item_id = 0;
  int64_t item_value = 0;
  std::string mail_title;
  std::string mail_contents;
  int32_t vip_limit = 0;
  int32_t lp_limit = 0;
  // One more reward, which no screen shows.
  int32_t item_type_extra = 0;
  int32_t item_id_extra = 0;
  int64_t item_value_extra = 0;
  std::string mail_title_extra;
  std::string mail_contents_extra;
  int32_t extra_count = 0;
  void fields(auto&& f) {
    FIELDS(id, is_open, auction_ready, auction_start, auction_end, auction_result_open,
           auction_result_open_period, item_type, item_id, item_value, mail_title, mail_contents, vip_limit,
           lp_limit, item_type_extra, item_id_extra, item_value_extra, mail_title_extra, mail_contents_extra,
           extra_count);
  }

  auction_state::Type curr_state() const;
  bool on_going_auction() const { return curr_state() != auction_state::na; }  // also when it is over
  int64_t endOf(auction_state::Type state) const;  // when this phase ends; 0 for a phase without an end
  std::string to_string() const;
};

struct rizoduv_auction_bidding {
  int32_t auction_id = 0;
  int64_t user_seq = 0;
  int64_t point = 0;
  std::string bid_time;  // as it was written: one that is no date must not make a placed bid look failed
  int32_t bid_count = 0;
  void fields(auto&& f) { FIELDS(auction_id, user_seq, point, bid_time, bid_count); }
};

struct rizoduv_auction_winner {
  int32_t auction_id = 0;
  int64_t winner_seq = 0;
  int64_t bid_point = 0;
  std::string nickname;
  void fields(auto&& f) { FIELDS(auction_id, winner_seq, bid_point, nickname); }
};

// --- replies

struct rep_rizoduv_auction_products : rep_base {
  std::vector<rizoduv_auction_product> products;
  std::optional<rizoduv_auction_bidding> my_bid_info;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(products, my_bid_info);
  }
};
struct rep_rizoduv_auction_config : rep_base {
  rizoduv::Limits config;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(config);
  }
};
struct rep_rizoduv_auction_my_bid_info : rep_base {
  std::optional<rizoduv_auction_bidding> bid_info;
  int64_t total_bid_count = 0;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(bid_info, total_bid_count);
  }
};
struct rep_rizoduv_auction_bidding : rep_base {
  std::optional<rizoduv_auction_bidding> bidding_result;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(bidding_result);
  }
};
struct rep_rizoduv_auction_winner : rep_base {
  std::optional<rizoduv_auction_winner> auction_winner;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(auction_winner);
  }
};

namespace WebNetworkMgr {
template <class Message>
using AuctionReply = web::Sent<BaseMiddleWareReceivePacket<Message>>;

// All are stored in `veyAuctions()`.
AuctionReply<rep_rizoduv_auction_products> SendRizOduvAuctionProducts();
AuctionReply<rep_rizoduv_auction_config> SendRizOduvAuctionGetConfig();
AuctionReply<rep_rizoduv_auction_my_bid_info> SendRizOduvAuctionMyBidInfo(int64_t accountSeq,
                                                                          int32_t auctionId, bool isLock);
AuctionReply<rep_rizoduv_auction_bidding> SendRizOduvAuctionBidding(int64_t accountSeq, int32_t auctionId,
                                                                    int64_t bidValue);
AuctionReply<rep_rizoduv_auction_winner> SendRizOduvAuctionGetWinner(int32_t auction_id);
}  // namespace WebNetworkMgr

struct VeyAuctions {
  bool takesBids() const;  // if so, the lobby marks the button that leads to the mall
  std::vector<rizoduv_auction_product> _rizoduvAuctionProducts;
  rizoduv::Limits limits;
  rep_rizoduv_auction_my_bid_info own;  // the player's bid at the last look
  std::optional<rizoduv_auction_winner> winner;
  int64_t ownBid(int32_t auctionId) const {
    return own.bid_info && own.bid_info->auction_id == auctionId ? own.bid_info->point : 0;
  }
};
inline VeyAuctions& veyAuctions() { return gameState<VeyAuctions>(); }
