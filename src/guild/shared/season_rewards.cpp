// The rewards for the guild's week and for a season of raids. They can be had for some hours only, so they are
// claimed wherever the player is.
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "guild/shared/guild_requests.h"
#include "net/messages/guild.h"
#include "net/messages/guild_raid.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

// Each is claimed once, because a refusal is shown to the player.
struct Claimed {
  std::string week;
  int32_t raidSeason = 0;
};
Claimed& claimed() { return gameState<Claimed>(); }

bool isWeekRewardDue() {
  const auto& own = guild()._ownerGuildInfo;
  const auto& player = guild()._ownerInfo;
  if (!own || !player || !guild().IsGuildRewardTime()) return false;
  const std::string& week = own->week_rankname;
  return !week.empty() && week == guild()._guildSchedule->curRankName && week == player->week_rankname &&
         week != player->reward_rankname && week != claimed().week;
}

bool isRaidRewardDue() {
  const GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  return guild()._ownerGuildInfo && guild()._ownerInfo && raid.season > 0 && raid.IsEnableReward(now()) &&
         tickets().UserGuildRaidInfo.rewardSeason < raid.season && claimed().raidSeason < raid.season;
}

int64_t untilItIsClaimed() { return 0; }
const TimedRecord rewards[] = {{{.ask =
                                     [] {
                                       claimed().week = guild()._ownerGuildInfo->week_rankname;
                                       NetworkProcess::Send_CG_USE_RANK_REWARD_GUILD(claimed().week);
                                     },
                                 .end = untilItIsClaimed,
                                 .isWanted = isWeekRewardDue}},
                               {{.ask =
                                     [] {
                                       claimed().raidSeason = schedules().UserGuildRaidSchedule.season;
                                       NetworkProcess::Send_CG_GUILD_RAID_REWARD();
                                     },
                                 .end = untilItIsClaimed,
                                 .isWanted = isRaidRewardDue}}};

const net::Late weekRewarded{[](const P_GC_USE_RANK_REWARD_GUILD& reply) {
  if (guild()._ownerInfo && guild()._ownerGuildInfo)
    guild()._ownerInfo->reward_rankname = guild()._ownerGuildInfo->week_rankname;
  PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_RANKING_REWARD_RESULT, .arg = reply});
}};

const net::Late raidRewarded{[](const P_GC_GUILD_RAID_REWARD& reply) {
  if (reply.success == 0)
    PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_RAID_RANKING_REWARD_RESULT, .arg = reply});
}};

}  // namespace
