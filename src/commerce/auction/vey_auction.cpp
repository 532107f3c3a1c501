/*
 * Asks the middleware service about the auctions and keeps its answers in the one state that
 * veyAuctions() returns. Each Send function wraps its message in a Request and hands web::send a
 * callback that stores the answer before others use it from there; a failed request leaves the
 * former data in place. The phase of an auction is not stored but worked out from the product's
 * times and the clock at each call, so it moves on without a new answer.
 */
#include "commerce/auction/vey_auction.h"

#include "core/dates.h"
#include "core/time_manager.h"
#include "engine/flag_text.h"
#include "items/owned/item_lists.h"
#include "text/format.h"

namespace {

struct req_nothing {
  void fields(auto&&) {}
};
// The requests are filled by position, as in {accountSeq, auctionId}, so the order of the members
// must match the calls below.
struct req_rizoduv_auction_my_bid_info {
  int64_t user_seq = 0;
  int32_t auction_id = 0;
  void fields(auto&& f) { FIELDS(user_seq, auction_id); }
};
struct req_rizoduv_auction_bidding {
  int64_t user_seq = 0;
  int32_t auction_id = 0;
  int64_t point = 0;
  void fields(auto&& f) { FIELDS(user_seq, auction_id, point); }
};
struct req_rizoduv_auction_winner {
  int32_t auction_id = 0;
  void fields(auto&& f) { FIELDS(auction_id); }
};

// Ties a message to the type of its answer through Reply. The prefix turns "bidding" into
// "rizoduv/bidding".
template <class Message, class Answer>
struct Request : BaseMiddleWareSendPacket<Message> {
  using Reply = BaseMiddleWareReceivePacket<Answer>;
  Request(SendType::Type name, const char* path, Message message = {})
      : BaseMiddleWareSendPacket<Message>(name, std::string("rizoduv/") + path) {
    // The base class depends on a template parameter, so req is found only through this->.
    this->req = message;
  }
};

}  // namespace

// Phases are tested in their order, and the first that holds the present second wins. A phase that
// ends when it starts is never reported.
auction_state::Type rizoduv_auction_product::curr_state() const {
  using State = auction_state;
  // The local name hides the function, hence the "::". Reading the clock once keeps all
  // comparisons on the same second.
  const int64_t now = ::now();
  const auto lies = [now](int64_t from, int64_t end) { return from <= now && now < end; };
  if (lies(auction_ready.seconds, auction_start.seconds)) return State::auction_ready;
  if (lies(auction_start.seconds, auction_end.seconds)) return State::auction_start;
  if (lies(auction_end.seconds, auction_result_open.seconds)) return State::auction_end;
  const int64_t gone = endOf(State::auction_result_open);
  if (lies(auction_result_open.seconds, gone)) return State::auction_result_open;
  // na covers the time before the first phase and also the very second in which the result closes:
  // with an end of 450, 450 gives na and 451 auction_expired.
  return now > gone ? State::auction_expired : State::na;
}

// A phase lasts until the next one starts. Only the open result has a length instead: opened at
// 400 for 50 seconds, it ends at 450.
int64_t rizoduv_auction_product::endOf(auction_state::Type state) const {
  switch (state) {
    case auction_state::auction_ready:
      return auction_start.seconds;
    case auction_state::auction_start:
      return auction_end.seconds;
    case auction_state::auction_end:
      return auction_result_open.seconds;
    case auction_state::auction_result_open:
      return auction_result_open.seconds + auction_result_open_period.seconds;
    default:
      return 0;
  }
}

std::string rizoduv_auction_product::to_string() const {
  const auto date = [](middleware::DateTime time) { return data::dateText(time.seconds); };
  // The period is printed as plain seconds because it is a length and not a date. The state is the
  // one at the moment of the call.
  return text::format(
      "id[{0}] is_open[{1}] ready[{2}] start[{3}] end[{4}] result_open[{5}] period[{6}]item_type[{7}] "
      "item_id[{8}] item_value[{9}] vip_limit[{10}] lp_limit[{11}] curr_state[{12}]",
      id, engine::flagText(is_open), date(auction_ready), date(auction_start), date(auction_end),
      date(auction_result_open), auction_result_open_period.seconds, item_type, item_id, item_value,
      vip_limit, lp_limit, constantName(curr_state()));
}

bool VeyAuctions::takesBids() const {
  // An empty list, as before the first answer, gives false.
  return std::ranges::any_of(_rizoduvAuctionProducts, [](const rizoduv_auction_product& product) {
    return product.curr_state() == auction_state::auction_start;
  });
}

namespace WebNetworkMgr {

AuctionReply<rep_rizoduv_auction_products> SendRizOduvAuctionProducts() {
  return web::send(Request<req_nothing, rep_rizoduv_auction_products>(SendType::rizoduv_auction_products,
                                                                      "get_rizoduv_auction_products"),
                   web::unlocked, [](const auto& reply) {
                     if (reply) veyAuctions()._rizoduvAuctionProducts = reply->rep.products;
                   });
}

AuctionReply<rep_rizoduv_auction_config> SendRizOduvAuctionGetConfig() {
  return web::send(
      Request<req_nothing, rep_rizoduv_auction_config>(SendType::rizoduv_auction_config, "get_config"),
      web::unlocked, [](const auto& reply) {
        // The whole map is replaced, so a limit that is absent from the new answer is gone
        // afterwards.
        if (reply) veyAuctions().limits = reply->rep.config;
      });
}

AuctionReply<rep_rizoduv_auction_my_bid_info> SendRizOduvAuctionMyBidInfo(int64_t accountSeq,
                                                                          int32_t auctionId, bool isLock) {
  return web::send(Request<req_rizoduv_auction_my_bid_info, rep_rizoduv_auction_my_bid_info>(
                       SendType::rizoduv_auction_my_bid_info, "get_my_bid_info", {accountSeq, auctionId}),
                   isLock, [](const auto& reply) {
                     // Bid and total are replaced together. An answer without a bid also clears
                     // the former one, so a bid in an earlier auction doesn't linger.
                     if (reply) veyAuctions().own = reply->rep;
                   });
}

AuctionReply<rep_rizoduv_auction_bidding> SendRizOduvAuctionBidding(int64_t accountSeq, int32_t auctionId,
                                                                    int64_t bidValue) {
  return web::send(Request<req_rizoduv_auction_bidding, rep_rizoduv_auction_bidding>(
                       SendType::rizoduv_auction_bidding, "bidding", {accountSeq, auctionId, bidValue}),
                   web::locked, [](const auto& reply) {
                     // Only the bid is renewed here; total_bid_count keeps its old value until the
                     // player's bid is asked for again.
                     if (reply) veyAuctions().own.bid_info = reply->rep.bidding_result;
                     // The purse is asked for even after a failure, because a bid whose answer was
                     // lost may already have been paid.
                     NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
                   });
}

AuctionReply<rep_rizoduv_auction_winner> SendRizOduvAuctionGetWinner(int32_t auction_id) {
  return web::send(Request<req_rizoduv_auction_winner, rep_rizoduv_auction_winner>(
                       SendType::rizoduv_auction_get_winner, "get_winner", {auction_id}),
                   web::unlocked, [](const auto& reply) {
                     // A successful answer may hold no winner yet, and then it empties the stored
                     // one. Callers must test the winner itself, not just the success.
                     if (reply) veyAuctions().winner = reply->rep.auction_winner;
                   });
}

}  // namespace WebNetworkMgr
