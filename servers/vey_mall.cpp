// The Vey mall and its auction, which sells one piece of equipment. Half a minute after a player's bid
// somebody else bids more, up to 300 million, and players who are outbid get their Vey back.
#include "data/records/auction_state.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/shop.h"
#include "net/web/middleware.h"
#include "servers/malls.h"
#include "servers/servers.h"
#include "servers/trade.h"
#include "servers/world_chat.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using enum Define::MALL_TYPE::Type;

// --- the mall. Its tabs are 0 for VIPs, 1 for everybody, and 2 with the best pieces.

const OnListing terms{[](Servers& servers, MALL_INFO& entry) {
  if (entry.mallType != MALL_TYPE_RIZODUV) return;
  constexpr int32_t flagship = 2;
  if (entry.mallIndex != flagship) entry.userType = Define::LADDER_TYPE_NORMAL;
  entry.buyLimit = entry.productID % 2 == 0 ? 3 : -1;
  entry.endDate = servers.clock.today() + 3 * day;
}};

const Answer bought{[](Player& player, const P_CG_BUY_VEY_MALL& request) {
  const auto refuse = [&] { player.refuse(PACKET_ERROR_CODE::ERROR_BUY_VEY_MALL); };
  const MALL_INFO* entry = onSale(player, MALL_TYPE_RIZODUV, request.mallSeq, request.productID);
  const auto* row =
      entry ? data::firstWhere(tables()._rizoduvMap.find(entry->mallIndex),
                               [&](const auto& one) { return one.productID == request.productID; })
            : nullptr;
  if (!row || isSoldOut(player, *entry) || vipOf(player).grade < row->vipGrade) return refuse();
  const size_t step = priceStep(player, *entry);
  if (player.record.ladder_point < row->lp_limit[step] || !pay(player, ITEM_TYPE_VEY, row->sell_value[step]))
    return refuse();
  P_GC_BUY_VEY_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  reply.userMailInfo[0] = mail(player, row->rewardItemInfo);
  reply.userMallInfo = countPurchase(player, *entry);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- the auction

constexpr int64_t unit = Define::ONE_HUNDRED_MILLION, least = unit, most = 500 * unit,
                  mostOfOthers = 3 * unit;
constexpr int32_t bidsEach = 5;

struct Auction {
  explicit Auction(Servers& all) : servers(all), start(all.clock.now() - 600) {
    const int64_t now = all.clock.now();
    for (int32_t state = ended; state <= resultOpen; ++state)
      all.clock.after(double(begins(state) - now), [this, state] { enter(state); });
  }
  static constexpr int32_t ready = auction_state::auction_ready, running = auction_state::auction_start,
                           ended = auction_state::auction_end,
                           resultOpen = auction_state::auction_result_open;
  static constexpr int64_t stateLength = 2400;  // seconds
  int64_t begins(int32_t state) const { return start + (state - running) * stateLength; }

  struct Bid {
    int64_t point = 0, time = 0;
    int32_t count = 0;
  };

  void enter(int32_t state) {
    if (state == resultOpen) {
      if (best > 0 && bids.contains(leader))
        mail(*servers.find(leader), {ITEM_TYPE_GOODS, itemId, 1, {}, {}}, "mail_auction");
      const auto& [who, price] = winner();
      const std::string prize = std::to_string(ITEM_TYPE_GOODS) + "^^^" + std::to_string(itemId) + "^^^1";
      announce(servers, middleware::MEGAPHONE_TYPE::RIZODUV_AUCTION_WINNER,
               {who.userInfo.nickName.str(),
                prize + "^^^" + std::to_string(price) + "^^^auction_toast_winner^^^auction_toast_reward"});
    }
    P_GC_NTF_RIZODUV_AUCTION_STATE notice;
    notice.auction_id = id;
    notice.auction_state = state;
    for (const auto& player : servers.accounts()) player->send(notice);
  }

  // Without a bid it goes to somebody else.
  std::pair<const Player&, int64_t> winner() const {
    if (best > 0) return {*servers.find(leader), best};
    return {servers.person(3), mostOfOthers};
  }

  // Whoever led gets the bid back.
  void lead(int64_t account, int64_t point) {
    if (const auto beaten = bids.find(leader); beaten != bids.end() && leader != account) {
      Player& player = *servers.find(leader);
      player.wallet.vey_value += std::exchange(beaten->second.point, 0);
      tellWallet(player);
    }
    leader = account;
    best = point;
  }

  Servers& servers;
  const int64_t start;
  const int32_t id = 1, itemId = 24;
  std::map<int64_t, Bid> bids;  // of the players, by account
  int64_t leader = 0, best = 0, total = 7;
};

int32_t stateOf(const Auction& auction) {
  const int64_t now = auction.servers.clock.now();
  int32_t state = Auction::ready;
  while (state < Auction::resultOpen && now >= auction.begins(state + 1)) ++state;
  return state;
}

boost::json::value bidOf(const Auction& auction, int64_t account) {
  const auto found = auction.bids.find(account);
  if (found == auction.bids.end()) return nullptr;
  return boost::json::object{{"auction_id", auction.id},
                             {"user_seq", account},
                             {"point", found->second.point},
                             {"bid_time", isoText(found->second.time)},
                             {"bid_count", found->second.count}};
}

const WebAnswer products("/middleware/rizoduv/get_rizoduv_auction_products", [](const WebRequest& request) {
  const Auction& auction = request.servers.state<Auction>();
  boost::json::object product{{"id", auction.id},
                              {"is_open", true},
                              {"auction_ready", isoText(auction.begins(Auction::ready))},
                              {"auction_start", isoText(auction.begins(Auction::running))},
                              {"auction_end", isoText(auction.begins(Auction::ended))},
                              {"auction_result_open", isoText(auction.begins(Auction::resultOpen))},
                              {"auction_result_open_period", "1.00:00:00"},
                              {"item_type", int32_t{ITEM_TYPE_GOODS}},
                              {"item_id", auction.itemId},
                              {"item_value", 1},
                              {"mail_title", "mail_auction"},
                              {"mail_contents", "mail_auction_desc"},
                              {"vip_limit", 1},
                              {"lp_limit", 0}};
  return success({{"products", boost::json::array{product}}});
});

const WebAnswer config("/middleware/rizoduv/get_config", [](const WebRequest&) {
  return success({{"config",
                   {{"currency", int32_t{ITEM_TYPE_VEY}},
                    {"min_bid_value", least},
                    {"max_bid_value", most},
                    {"refund_bid_rate", 100},
                    {"max_bid_count", bidsEach}}}});
});

const WebAnswer own("/middleware/rizoduv/get_my_bid_info", [](const WebRequest& request) {
  const Auction& auction = request.servers.state<Auction>();
  return success(
      {{"bid_info", bidOf(auction, request.number("user_seq"))}, {"total_bid_count", auction.total}});
});

const WebAnswer bidding("/middleware/rizoduv/bidding", [](const WebRequest& request) {
  using Refusal = middleware::code;
  constexpr double untilSomebodyBidsMore = 30;
  Auction& auction = request.servers.state<Auction>();
  Player& player = request.player("user_seq");
  const int64_t point = request.number("point");
  if (stateOf(auction) != Auction::running || request.number("auction_id") != auction.id)
    return failure(Refusal::rizoduv_auction_not_time_to_bid);
  if (point < least || point > most || point <= auction.best)
    return failure(Refusal::rizoduv_auction_bid_amount_is_invalid);
  Auction::Bid& bid = auction.bids[player.id];
  if (bid.count >= bidsEach) return failure(Refusal::rizoduv_auction_exceeded_max_bid_count);
  if (!pay(player, ITEM_TYPE_VEY, point - bid.point))
    return failure(Refusal::rizoduv_auction_not_enough_point);
  bid = {point, request.servers.clock.now(), bid.count + 1};
  ++auction.total;
  auction.lead(player.id, point);
  tellWallet(player);
  request.servers.clock.after(untilSomebodyBidsMore, [&auction, point] {
    if (auction.best != point || point + unit > mostOfOthers || stateOf(auction) != Auction::running) return;
    auction.lead(auction.servers.person(3).id, point + unit);
    ++auction.total;
  });
  return success({{"bidding_result", bidOf(auction, player.id)}});
});

const WebAnswer winner("/middleware/rizoduv/get_winner", [](const WebRequest& request) {
  const Auction& auction = request.servers.state<Auction>();
  const auto& [best, price] = auction.winner();
  return success({{"auction_winner",
                   {{"auction_id", auction.id},
                    {"winner_seq", best.id},
                    {"bid_point", price},
                    {"nickname", best.userInfo.nickName.str()}}}});
});

}  // namespace
}  // namespace servers
