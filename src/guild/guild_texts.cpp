#include "guild/guild_texts.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "text/string_manager.h"

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild) {
  const GuildManager& guild = GuildManager::instance();
  const bool joined =
      isOwnerGuild ? guild.IsJoinThisWeekRank(info) : guild.IsJoinThisWeekRankOtherGuild(info);
  return joined ? MoneyTexts::GetStringFromMoney(info.week_rankpoint)
                : StringManager::Instance().GetString("GUILD_RANK_NO_JOIN");
}

std::string GetGuildRemainTime(bool useColor) {
  const GuildManager& guild = GuildManager::instance();
  if (!guild._guildSchedule) return {};
  const int64_t now = TimeManager::GetCurrntUTCTime();
  const std::string_view key =
      !guild.IsGuildMatchDay()   ? "Guild_Timecount_NextStart"
      : guild.IsGuildMatchTime() ? "Guild_Timecount_RoundRemain"
      : now >= guild.GetLastRoundEndTime() && now < guild._guildSchedule->thisWeekEndTime
          ? "Guild_Timecount_ToGetReward"
          : "Guild_Timecount_NextRound";
  const StringManager& strings = StringManager::Instance();
  return strings.GetSpecialString2(key, {strings.TimeToStr(guild.GetRemainingMatchGuildTime(), useColor)});
}
