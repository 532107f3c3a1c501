#include "app/game_global.h"
#include "app/player_status.h"
#include "data/tables/player_facts.h"
#include "rules/skill_card_rules.h"

namespace {

// What tables and texts may know of the player, as the servers have told it.
class ToldPlayerFacts final : public PlayerFacts {
  int64_t accountSeq() const override { return global().OwnerInfo.accountSeq; }
  const WALLET_INFO& wallet() const override { return global().WalletInfo; }
  const VIP_INFO* vip() const override { return global().curUserVipInfo; }
  const USER_MEMBERSHIP_INFO& membership() const override { return global().UserMembershipInfo; }
  bool hasMembership() const override { return util::HasMembership(); }
  const USER_ADVERTISING_INFO* advertising(int32_t type) const override {
    return global()._ads.GetUserAdvertisingInfoOrNull(type);
  }
  bool isReview() const override { return util::IsReview(); }

  int64_t startMoney() const override { return global().RoomInfo.roomGameStart; }
  int64_t hologramLimitTime() const override { return util::GetHologramLimitTime(); }
  bool skillCardsExpire() const override { return util::IsCheckSkillCardTimeLimit(); }
};
const ToldPlayerFacts told;

}  // namespace
