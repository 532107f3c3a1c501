// The rewards for the guild's week and for a season of raids. They can be had for some hours only, so they are
// claimed wherever the player is.
#include "app/claimed_in_time.h"
#include "app/guild_loss.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/time_manager.h"
#include "guild/shared/guild_requests.h"
#include "net/messages/guild.h"
#include "net/messages/guild_raid.h"
#include "net/web/web_network_mgr.h"
#include "rules/alert_marks.h"
#include "ui/popup_types.h"
#include "ui/told_once.h"

namespace {

// --- what they depend on

// A member who has played after the last look still counts as one without points.
struct OwnGuild {
  int64_t knownUntil = TimedRecord::missing;
};

const TimedRecord guildRecords[] = {
    {{.ask = [] { guild().SendGuildSchedule(web::unlocked); },
      .end =
          [] {
            return guild()._guildSchedule ? guild()._guildSchedule->nextWeekStartTime : TimedRecord::missing;
          },
      .isWanted = GuildManager::IsGuildJoin}},
    {{.ask = [] { engine::startFree(loadOwnGuild(), "loadOwnGuild"); },
      .end = [] { return isMembershipInDoubt() ? TimedRecord::missing : gameState<OwnGuild>().knownUntil; },
      .isWanted = GuildManager::IsGuildJoin,
      .forget = [] { gameState<OwnGuild>() = {}; }}},
    // The guild is lost if its service still refuses after a minute. A question that is repeated by itself tells only of
    // its first refusal, so that takes a second one.
    {{.ask = [] { guild().SendOwnerInfo(web::unlocked); },
      .end = [] { return gameState<MembershipDoubt>().since + TimeManager::MIN_SEC; },
      .isWanted = isMembershipInDoubt}}};

// --- the claims

struct Claims {
  std::string paidWeek;
  int32_t paidRaid = 0;
};
Claims& claims() { return gameState<Claims>(); }

bool isWeekRewardDue() {
  const auto& own = guild()._ownerGuildInfo;
  const auto& player = guild()._ownerInfo;
  if (!own || !player || !guild().IsGuildRewardTime()) return false;
  const std::string& week = own->week_rankname;
  return !week.empty() && week == guild()._guildSchedule->curRankName && week == player->week_rankname &&
         week != player->reward_rankname && week != claims().paidWeek;
}

bool isRaidRewardDue() {
  const GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  return guild()._ownerGuildInfo && guild()._ownerInfo && raid.season > 0 && raid.IsEnableReward(now()) &&
         tickets().UserGuildRaidInfo.rewardSeason < raid.season && claims().paidRaid < raid.season;
}

void claimWeek() { NetworkProcess::Send_CG_USE_RANK_REWARD_GUILD(guild()._ownerGuildInfo->week_rankname); }
void claimRaid() { NetworkProcess::Send_CG_GUILD_RAID_REWARD(); }
const TimedRecord rewards[] = {claimedInTime<isWeekRewardDue, claimWeek>(),
                               claimedInTime<isRaidRewardDue, claimRaid>()};

// Some servers answer also who has earned nothing.
bool holdsAny(std::span<const USER_MAIL_INFO> mails) {
  return std::ranges::any_of(mails, [](const USER_MAIL_INFO& one) { return one.seq > 0; });
}

// The game server answers during matches, too; the news wait for their end.
const net::OnMessage weekRewarded{[](const P_GC_USE_RANK_REWARD_GUILD& reply) {
  if (const auto& own = guild()._ownerGuildInfo) {
    claims().paidWeek = own->week_rankname;
    if (guild()._ownerInfo) guild()._ownerInfo->reward_rankname = own->week_rankname;
  }
}};
const ToldOnce week{[](const P_GC_USE_RANK_REWARD_GUILD& reply) -> std::optional<PopupInfo> {
  const bool isPaid =
      holdsAny(reply.userMailInfo_rank) || reply.userMailInfo_mvp.seq > 0 || reply.commonCoin > 0;
  if (!isPaid) return {};
  return PopupInfo{.popupType = PopupType::GUILD_RANKING_REWARD_RESULT, .arg = reply};
}};

const net::OnMessage raidRewarded{
    [](const P_GC_GUILD_RAID_REWARD&) { claims().paidRaid = schedules().UserGuildRaidSchedule.season; }};
const ToldOnce raid{[](const P_GC_GUILD_RAID_REWARD& reply) -> std::optional<PopupInfo> {
  if (reply.success != 0 ||
      (!holdsAny(reply.userMailInfoGuildRank) && !holdsAny(reply.userMailInfoDamageRank)))
    return {};
  return PopupInfo{.popupType = PopupType::GUILD_RAID_RANKING_REWARD_RESULT, .arg = reply};
}};

}  // namespace

engine::Routine loadOwnGuild() {
  const int64_t asked = now();
  const auto guildTold = guild().SendOwnerGuildInfo(web::unlocked);
  const bool isPlayerTold = co_await guild().SendOwnerInfo(web::unlocked);
  const bool isGuildTold = co_await guildTold;
  const auto& week = guild()._guildSchedule;
  gameState<OwnGuild>().knownUntil = !isPlayerTold || !isGuildTold || !week ? TimedRecord::missing
                                     : asked < week->thisWeekEndTime        ? week->thisWeekEndTime
                                                                            : week->nextWeekStartTime;
  planDispatchReminder();
  marksChanged()();
}
