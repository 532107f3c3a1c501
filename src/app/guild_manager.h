// The player's guild and its match week.
#pragma once

#include <optional>

#include "data/records/web_guild.h"

struct GUILD_SHOP_INFO_BUFF;
struct Refusal;

class GuildManager {
 public:
  static GuildManager& instance();

  std::optional<GuildInfo> _ownerGuildInfo;         // none without a guild
  std::optional<GuildWeekRankInfo> _guildSchedule;  // none until it was received
  std::vector<GuildUserInfo> _lstGuildUserInfo;     // its members
  std::vector<GuildInfo> _lstLastWeekRanker;        // the best first

  const GuildUserInfo* GetGuildUserInfo(int64_t accountSeq) const;
  void SendGuildUserInfoList(std::function<void(bool success)> finishCb, bool isLock);

  struct Emblem {
    int32_t id = 0;
    int64_t activeUntil = 0;
  };
  std::vector<Emblem> _guildEmblemInfo;  // empty until it was received

  int32_t GetGuildLevel() const;                                      // 1 without a guild
  int64_t GetGuildShopPrice(const GUILD_SHOP_INFO_BUFF& item) const;  // less what the guild's skin takes off
  Refusal whyNoActivity() const;                                      // a new member has to wait

  bool IsGuildMatchDay() const;   // the week's span runs
  bool IsGuildMatchTime() const;  // and so does one of its windows
  int64_t GetLastRoundEndTime() const;
  int64_t GetRemainingMatchGuildTime() const;  // seconds until any of this changes

  // Whether points were won in this week's ranking: by a member of the player's guild, and of any.
  bool IsJoinThisWeekRank(const GuildUserInfo& member) const;
  bool IsJoinThisWeekRankOtherGuild(const GuildUserInfo& member) const;

 private:
  const GuildWeekRankInfo* schedule() const;  // none without a guild
};
