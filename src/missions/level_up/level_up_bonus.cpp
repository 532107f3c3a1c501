#include "missions/level_up/level_up_bonus.h"

#include "app/player_status.h"
#include "data/records/user_advertising.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/adverts.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "rules/alert_marks.h"

namespace {

const net::AfterLogin take{net::LoginStep::levelUpBonus, [](const P_GC_LOGIN_USER_INFO& info) {
                             levelUpBonus().Set(info.userAdLevelupInfo);
                           }};
const net::OnMessage offered{[](const P_GC_REFRESH_AD_LEVELUP_INFO& told) { levelUpBonus().Set(told.info); }};
const net::OnMessage watched{[](const P_GC_USE_ADVERTISING& reply) { levelUpBonus().Set(reply); }};

const MarkSource mark{Mark::levelUp, [] { return levelUpBonus().isRedDot(); }};

}  // namespace

void UserLevelUpBonusModel::Set(const USER_AD_LEVELUP_INFO& info) {
  BonusDatas.clear();
  for (int32_t level = std::ssize(info.levels) - 1; level >= 0; --level)
    if (info.levels[level] > 0) BonusDatas.push_back({level});
  UpdateRedDot();
  refreshed();
}

void UserLevelUpBonusModel::Set(const P_GC_USE_ADVERTISING& reply) {
  if (reply.userAdvertisingInfo.type == ADVERTISING_TYPE::AD_LEVELUP && reply.adLevelup > 0)
    Received(reply.adLevelup);
}

void UserLevelUpBonusModel::Received(int32_t level) {
  const auto bonus = std::ranges::find(BonusDatas, level, &BonusData::Level);
  if (bonus == BonusDatas.end()) return;
  bonus->IsReceived = true;
  received(BonusData(*bonus));
  UpdateRedDot();
}

void UserLevelUpBonusModel::UpdateRedDot() {
  const bool on = !util::IsAppleReview() && std::ranges::count(BonusDatas, false, &BonusData::IsReceived) > 0;
  if (std::exchange(isRedDot_, on) == on) return;
  redDotChanged(on);
  marksChanged()();
}
