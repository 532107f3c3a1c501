#include "items/owned/badges.h"

#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "items/owned/mailbox.h"
#include "net/messages/badges.h"
#include "rules/alert_marks.h"

namespace {

const Saved<int64_t> openedSeason{"IsNewBadge"};  // when the season began whose book was opened last

int64_t seasonStart() {
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  return season ? TimeManager::ToUTCTime(season->open_date) : 0;
}

template <class List>
auto* byKey(List& list, auto key, auto value) {
  const auto found = std::ranges::find(list, value, key);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

// --- what the player has

void Badge::Load(const P_GC_USER_BADGE_DATA& recvPacket) {
  userBadgeTicket_ = recvPacket.badge_ticket;
  userBadgeList_.clear();
  for (const BADGE::USER_BADGE& badge : recvPacket.userBadgeList) SetUserBadge(badge);
  userRewardList_.clear();
  for (const BADGE::USER_REWARD& reward : recvPacket.userRewardList) SetUserReward(reward.reward_index);
  badge_gift_approve_cval_ = recvPacket.badge_gift_approve_cval;
}

void Badge::SetUserBadge(const BADGE::USER_BADGE& userBadge) { userBadgeList_[userBadge.id] = userBadge; }
void Badge::SetUserGiftCount(const BADGE::USER_GIFT_COUNT& userGiftCount) {
  userGiftCountList_[userGiftCount.account_seq] = userGiftCount.count;
}
void Badge::SetUserReward(int32_t reward_index) { userRewardList_.insert(reward_index); }

const BADGE::USER_BADGE* Badge::GetUserBadge(int32_t badgeID) const {
  return userBadgeList_.contains(badgeID) ? &userBadgeList_.at(badgeID) : nullptr;
}

int32_t Badge::quantityOf(int32_t badgeId) const {
  const BADGE::USER_BADGE* held = GetUserBadge(badgeId);
  return held ? held->quantity : 0;
}

// --- what it earns

std::vector<Badge::Group> Badge::groups() const {
  std::vector<Group> all;
  for (const BADGE_INFO& row : tables()._badgeInfoList) {
    Group* its = byKey(all, &Group::number, row.Group());
    if (!its) its = &all.emplace_back(Group{row.Group()});
    ++its->size;
    if (IsExistBadge(row.id)) ++its->owned;
  }
  return all;
}

bool Badge::IsCompleteReward(int32_t reward_index) const { return userRewardList_.contains(reward_index); }

bool Badge::CanReceive(int32_t reward_index) const {
  if (IsCompleteReward(reward_index)) return false;
  const std::vector<Group> all = groups();
  if (std::ranges::all_of(all, &Group::isComplete)) return true;
  const Group* its = byKey(all, &Group::number, reward_index);
  return its && its->isComplete();
}

bool Badge::isRewardDue() const {
  return std::ranges::any_of(tables()._badgeRewardInfoList,
                             [this](const BADGE_REWARD_INFO& row) { return CanReceive(row.reward_index); });
}

float Badge::GetPercent() const {
  int32_t size = 0, owned = 0;
  for (const Group& group : groups()) {
    size += group.size;
    owned += group.owned;
  }
  return size < 1 ? 0 : float(owned) / float(size);
}

bool Badge::CanGive() const {
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  return season && badge_gift_approve_cval_ >= season->gift_unlock_value;
}

// --- marks

bool Badge::IsNew_BadgeTicket() const {
  return userBadgeTicket_.quantity > 0 && !std::ranges::all_of(groups(), &Group::isComplete);
}

bool Badge::IsNew() const {
  if (!tables().IsOpenBadge()) return false;
  const int64_t start = seasonStart();
  return (openedSeason < start && start < now()) || isRewardDue() || !mailbox()._lstMailBadge.empty() ||
         IsNew_BadgeTicket();
}

bool Badge::CanTutorial() const { return tables().IsOpenBadge() && openedSeason < seasonStart(); }
void Badge::SaveNew() const {
  if (tables().GetBadgeConfigInfo()) openedSeason.set(seasonStart());
}

namespace {

const MarkSource mark{Mark::badge, [] { return badges().IsNew(); }};

// --- what the server tells

const net::OnMessage told{[](const P_GC_USER_BADGE_DATA& message) {
  badges().Load(message);
  marksChanged()();
}};

const net::OnMessage drawn{[](const P_GC_USE_BADGE_TICKET& reply) {
  if (reply.use_currency == Define::ITEM_TYPE::ITEM_TYPE_BADGE_GACHA_TICKET)
    badges().SetUserBadgeTicket(reply.user_ticket.quantity);
  badges().SetUserBadge(reply.user_badge);
  marksChanged()();
}};

const net::OnMessage rewarded{[](const P_GC_BADGE_REWARD& reply) {
  badges().SetUserReward(reply.reward_index);
  NetworkProcess::ReceiveMail();
  marksChanged()();
}};

const net::OnMessage given{[](const P_GC_BADGE_GIFT& reply) {
  for (const BADGE::USER_BADGE& badge : reply.userBadgeList) badges().SetUserBadge(badge);
}};

const net::OnMessage gifts{[](const P_GC_BADGE_GIFT_LIST& reply) {
  for (const BADGE::USER_GIFT_COUNT& count : reply.userGiftCountList) badges().SetUserGiftCount(count);
}};

const net::OnMessage approved{[](const P_GC_BADGE_GIFT_APPROVE& told) {
  badges().SetGiftApproveCval(told.cval);
  marksChanged()();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_USE_BADGE_TICKET(int32_t use_currency, int64_t use_quantity) {
  return net::send(
      P_CG_USE_BADGE_TICKET{.use_currency = use_currency, .use_quantity = int32_t(use_quantity)});
}

net::Sent Send_CG_BADGE_REWARD(int32_t reward_index) {
  return net::send(P_CG_BADGE_REWARD{.reward_index = reward_index});
}

net::Sent Send_CG_BADGE_GIFT(int64_t to_account_seq, const std::vector<int32_t>& badge_idList) {
  P_CG_BADGE_GIFT request;
  request.to_account_seq = to_account_seq;
  std::copy_n(badge_idList.begin(), std::min(badge_idList.size(), request.badge_id.size()),
              request.badge_id.begin());
  return net::send(request);
}

net::Sent Send_CG_BADGE_GIFT_LIST() {
  return tables().IsOpenBadge() ? net::send(P_CG_BADGE_GIFT_LIST()) : net::Sent();
}

}  // namespace NetworkProcess
