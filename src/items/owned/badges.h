// The season's badge collection: what the player has of it, and what that earns. A group of badges is
// complete when there is one of each; copies can be given to friends.
#pragma once

#include <memory>
#include <set>

#include "core/game_state.h"
#include "core/owned_items.h"
#include "data/records/badge_records.h"
#include "engine/event.h"
#include "net/game/wire.h"

struct P_GC_USER_BADGE_DATA;

class Badge {
 public:
  struct Group {
    int32_t number = 0, size = 0;
    int32_t owned = 0;  // how many of its badges the player has, or has given away
    bool isComplete() const { return owned == size; }
  };

  void Load(const P_GC_USER_BADGE_DATA& recvPacket);  // keeps the count of friends' gifts

  void SetUserBadgeTicket(int32_t quantity) { userBadgeTicket_.quantity = quantity; }
  void SetUserBadge(const BADGE::USER_BADGE& userBadge);
  void SetUserGiftCount(const BADGE::USER_GIFT_COUNT& userGiftCount);
  void SetUserReward(int32_t reward_index);
  void SetGiftApproveCval(int32_t cval) { badge_gift_approve_cval_ = cval; }

  const BADGE::USER_BADGE* GetUserBadge(int32_t badgeID) const;
  bool IsExistBadge(int32_t badgeId) const { return GetUserBadge(badgeId) != nullptr; }
  int32_t quantityOf(int32_t badgeId) const;
  bool IsCompleteReward(int32_t reward_index) const;  // whether the reward was taken
  std::vector<Group> groups() const;                  // in the order of the table
  // A group's reward has the group's number, any other needs the whole collection.
  bool CanReceive(int32_t reward_index) const;
  bool isRewardDue() const;
  float GetPercent() const;  // 0 to 1
  bool CanGive() const;

  // --- marks
  bool IsNew() const;
  bool IsNew_BadgeTicket() const;
  bool CanTutorial() const;  // this account has not opened the season's book yet
  void SaveNew() const;      // notes that it was opened

  const CustomDictionary<int32_t, BADGE::USER_BADGE>& all() const { return userBadgeList_; }  // by id
  int32_t ticketCount() const { return userBadgeTicket_.quantity; }
  int32_t giftApproval() const { return badge_gift_approve_cval_; }

 private:
  BADGE::USER_BADGE_TICKET userBadgeTicket_;
  CustomDictionary<int32_t, BADGE::USER_BADGE> userBadgeList_;
  std::set<int32_t> userRewardList_;
  std::map<int64_t, int32_t> userGiftCountList_;  // by the friend who gave
  int32_t badge_gift_approve_cval_ = 0;
};
inline Badge& badges() { return gameState<Badge>(); }

namespace NetworkProcess {

net::Sent Send_CG_USE_BADGE_TICKET(int32_t use_currency, int64_t use_quantity);
net::Sent Send_CG_BADGE_REWARD(int32_t reward_index);
net::Sent Send_CG_BADGE_GIFT(int64_t to_account_seq, const std::vector<int32_t>& badge_idList);  // 24 at most
net::Sent Send_CG_BADGE_GIFT_LIST();  // only during a season

}  // namespace NetworkProcess
