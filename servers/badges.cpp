#include "servers/badges.h"

#include <boost/json/serialize.hpp>

#include "data/records/define.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "net/messages/badges.h"
#include "servers/adverts.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using CODE = PACKET_ERROR_CODE;
constexpr int32_t ticket = Define::ITEM_TYPE::ITEM_TYPE_BADGE_GACHA_TICKET;

void sendSampleGifts(Player& player) {
  BadgeCollection& own = player.state<BadgeCollection>();
  if (player.kind != AccountKind::sample || !player.servers.state<DailyLife>().isOn || own.hasGifts) return;
  own.hasGifts = true;
  Player& friendOfAll = player.servers.person(0);
  giveBadge(friendOfAll, player, 20003);
  giveBadge(friendOfAll, player, 30004, 2);
}

const OnLogin tell{[](Player& player) {
  sendSampleGifts(player);
  const BadgeCollection& own = player.state<BadgeCollection>();
  P_GC_USER_BADGE_DATA data;
  data.badge_count = int32_t(own.badges.size());
  data.userBadgeList = own.badges;
  data.badge_reward_count = int32_t(own.rewards.size());
  data.userRewardList = own.rewards;
  data.badge_ticket.quantity = own.tickets;
  data.badge_gift_approve_cval = own.approval;
  player.send(data);
}};

int32_t drawBadge(Player& player, int32_t except = 0) {
  if (const int32_t fixed = std::exchange(player.state<BadgeCollection>().nextBadge, 0)) return fixed;
  const auto isOther = [=](const BADGE_INFO& row) { return row.id != except; };
  return player.chance.among(data::allWhere(tables()._badgeInfoList, isOther))->id;
}

bool payForDraw(Player& player, const BADGE_GACHA_INFO& price) {
  if (price.gacha_type != ticket) return pay(player, price.gacha_type, price.gacha_value);
  int32_t& tickets = player.state<BadgeCollection>().tickets;
  if (tickets < price.gacha_value) return false;
  tickets -= int32_t(price.gacha_value);
  return true;
}

const Answer draw{[](Player& player, const P_CG_USE_BADGE_TICKET& request) {
  BadgeCollection& own = player.state<BadgeCollection>();
  const BADGE_GACHA_INFO* price =
      data::firstWhere(tables()._badgeGachaInfoList, [&](const BADGE_GACHA_INFO& row) {
        return row.gacha_type == request.use_currency && row.gacha_value == request.use_quantity;
      });
  if (!price || !tables().IsOpenBadge() || !payForDraw(player, *price))
    return player.refuse(CODE::ERROR_USE_BADGE_TICKET);

  P_GC_USE_BADGE_TICKET reply;
  reply.use_currency = request.use_currency;
  reply.user_ticket.quantity = own.tickets;
  reply.wallet_info = player.wallet;
  reply.user_badge = own.add(drawBadge(player));
  player.send(reply);

  P_GC_BADGE_GIFT_APPROVE notice;
  notice.cval = ++own.approval;
  player.send(notice);  // there is no request for it
}};

// A reward has the number of the group that has to be complete. The one whose number no group has asks for
// all badges.
bool isEarned(const BadgeCollection& own, int32_t index) {
  const auto& all = tables()._badgeInfoList;
  auto wanted = data::allWhere(all, [=](const BADGE_INFO& row) { return row.Group() == index; });
  if (wanted.empty()) wanted = data::allWhere(all, [](const BADGE_INFO&) { return true; });
  return std::ranges::all_of(wanted, [&](const BADGE_INFO* row) {
    return std::ranges::count(own.badges, row->id, &BADGE::USER_BADGE::id) > 0;
  });
}

const Answer reward{[](Player& player, const P_CG_BADGE_REWARD& request) {
  BadgeCollection& own = player.state<BadgeCollection>();
  const auto* row = data::firstWhere(tables()._badgeRewardInfoList, [&](const BADGE_REWARD_INFO& one) {
    return one.reward_index == request.reward_index;
  });
  if (!row || !isEarned(own, row->reward_index) ||
      std::ranges::count(own.rewards, row->reward_index, &BADGE::USER_REWARD::reward_index) > 0)
    return player.refuse(CODE::ERROR_GET_BADGE_REWARD);
  own.rewards.push_back({row->reward_index});
  mail(player, row->rewardInfo);
  P_GC_BADGE_REWARD reply;
  reply.reward_index = row->reward_index;
  player.send(reply);
}};

// --- among friends

const Answer give{[](Player& player, const P_CG_BADGE_GIFT& request) {
  BadgeCollection& own = player.state<BadgeCollection>();
  Player* const other = player.servers.find(request.to_account_seq);
  std::vector<int32_t> given;
  std::ranges::copy_if(request.badge_id, std::back_inserter(given), [](int32_t id) { return id > 0; });
  const bool isFriend = other && player.servers.state<Friendships>().of(player).contains(other->id);
  const bool areSpare =
      std::ranges::all_of(given, [&](int32_t id) { return own.copies(id) > std::ranges::count(given, id); });
  if (!isFriend || given.empty() || !areSpare ||
      own.approval < tables().GetBadgeConfigInfo()->gift_unlock_value)
    return player.refuse(CODE::ERROR_SND_BADGE_GIFT);
  P_GC_BADGE_GIFT reply;
  for (const int32_t id : given) {
    reply.userBadgeList.push_back(own.add(id, -1));
    giveBadge(player, *other, id);
  }
  reply.count = int32_t(reply.userBadgeList.size());
  player.send(reply);
}};

const Answer gifts{[](Player& player, const P_CG_BADGE_GIFT_LIST&) {
  P_GC_BADGE_GIFT_LIST reply;
  for (const USER_MAIL_INFO& one : player.state<Mailbox>().mails) {
    if (one.stringType != Define::MAIL_STRING_TYPE::STRING_BADGE) continue;
    const USER_MAIL_BADGE_INFO gift(one);
    auto count = std::ranges::find(reply.userGiftCountList, gift.from_account_seq,
                                   &BADGE::USER_GIFT_COUNT::account_seq);
    if (count == reply.userGiftCountList.end())
      count = reply.userGiftCountList.insert(count, {gift.from_account_seq, gift.from_nickname, 0});
    count->count += int32_t(gift.itemValue);
  }
  reply.count = int32_t(reply.userGiftCountList.size());
  player.send(reply);
}};

// For an advert a spare badge is exchanged for a drawn one.
const OnAdvertWatched exchange{[](Player& player, AdvertClaim& claim) {
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_BADGE_CHANGE) return;
  BadgeCollection& own = player.state<BadgeCollection>();
  const int32_t spare = claim.request.advertisingValue;
  claim.isRefused = own.copies(spare) < 2;
  if (claim.isRefused) return;
  own.add(spare, -1);
  const BADGE::USER_BADGE other = own.add(drawBadge(player, spare));
  claim.reply.decreaseBadgeID = spare;
  claim.reply.createBadgeID = other.id;
  claim.reply.createBadgeQuantity = other.quantity;
}};

}  // namespace

BadgeCollection::BadgeCollection(Player& player) {
  if (player.kind == AccountKind::newPlayer) tickets = 3;
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  tickets = 5;
  approval = 12;
  badges = {{10001, 3}, {10002, 1}, {10003, 2}, {10004, 1}, {10005, 1}, {20001, 2}, {20004, 1}, {30002, 1}};
  if (player.kind == AccountKind::hoarder) {
    badges.clear();
    for (const BADGE_INFO& row : tables()._badgeInfoList) badges.push_back({row.id, 9});
  }
}

int32_t BadgeCollection::copies(int32_t badgeId) const {
  const auto held = std::ranges::find(badges, badgeId, &BADGE::USER_BADGE::id);
  return held == badges.end() ? 0 : held->quantity;
}

BADGE::USER_BADGE BadgeCollection::add(int32_t badgeId, int32_t count) {
  const auto held = std::ranges::find(badges, badgeId, &BADGE::USER_BADGE::id);
  if (held == badges.end()) return badges.emplace_back(BADGE::USER_BADGE{badgeId, count});
  held->quantity += count;
  return *held;
}

void giveBadge(Player& from, Player& to, int32_t badgeId, int32_t count) {
  const boost::json::object text{{"from_nickname", from.userInfo.nickName.view()},
                                 {"key", "badge_gift_mail"},
                                 {"from_account_seq", from.id}};
  auto& all = to.state<Mailbox>().mails;
  all.push_back({to.nextSeq(), from.userInfo.nickName.view(), boost::json::serialize(text),
                 Define::MAIL_STRING_TYPE::STRING_BADGE, to.servers.clock.now(), -1, badgeId,
                 Define::ITEM_TYPE::ITEM_TYPE_BADGE, count});
}

}  // namespace servers
