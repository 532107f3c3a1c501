// The player's guild and all that its service tells of guilds, with the rules that follow from it.
//
//   if (!co_await guild().SendOwnerGuildInfo()) co_return;  // the player has been told why
//   show(*guild()._ownerGuildInfo);
//
// A request stores what it brings before those who wait for it go on. Some first empty the list they ask for.
// Ask for the manager and its records again after a wait instead of keeping references: a logout drops them.
#pragma once

#include <algorithm>
#include <map>
#include <optional>

#include "app/guild_support_items.h"
#include "data/records/guild_records.h"
#include "data/records/web_guild.h"
#include "engine/task.h"

struct GUILD_EMBLEM_BUFF_INFO;
struct GUILD_SHOP_INFO_BUFF;
struct GUILD_STAMP_LEVEL_INFO;
struct RANK_REWARD_GUILD_INFO;
struct Refusal;
struct UserInfo;

// When the effect of each emblem ends, and how many points are left for activating emblems.
struct GuildEmblemInfo {
  std::map<int32_t, int64_t> DicEmblemInfo;  // by emblem
  int64_t emblemChargePoint = 0;
};

// What the player has donated to the guild.
struct GuildUserDonateInfo {
  struct EmblemCountInfo {
    int64_t donateCount = 0, chargeCount = 0;
  };
  int64_t donate_time = 0;
  int32_t shopCount = 0;
  std::map<int32_t, EmblemCountInfo> DicEmblemInfo;  // by emblem
};

class GuildManager {
 public:
  using Answer = engine::Answer<bool>;  // whether it succeeded
  using Grade = GuildUserInfo::GUILD_USER_GRADE;

  static GuildManager& instance();
  // The player has no guild any more. What belongs to the week and to the player stays.
  void Clear();

  // --- the player's guild
  std::optional<GuildInfo> _ownerGuildInfo;      // none without a guild, and until it was received
  std::optional<GuildUserInfo> _ownerInfo;       // the player as its member
  std::vector<GuildUserInfo> _lstGuildUserInfo;  // the master first, then the admins
  std::vector<GuildBoardInfo> _lstGuildBoardInfo;
  std::vector<GuildHistoryInfo> _lstGuildHistoryInfo;
  std::optional<GuildStampInfo> _guildStampInfo;    // yesterday's
  std::optional<GuildEmblemInfo> _guildEmblemInfo;  // none until it was received
  GuildUserDonateInfo _guildUserDonateInfo;
  std::vector<int32_t> _lstShownDirectionSkin;      // skins whose arrival the player has seen
  std::vector<int64_t> _lstGuildSkinMissionReward;  // missions for a skin whose reward was taken
  bool isSkinRewardTaken(int64_t missionSeq) const {
    return std::ranges::count(_lstGuildSkinMissionReward, missionSeq) > 0;
  }

  const GuildUserInfo* GetGuildUserInfo(int64_t accountSeq) const;
  int32_t GetOwnerGrade() const { return _ownerInfo ? _ownerInfo->grade : Grade::GUILD_USER_USER; }

  int64_t emblemEnd(int32_t emblemID) const;  // of its effect; 0 when it never had one
  bool IsEmblemActive(int32_t emblemID) const;
  const GUILD_EMBLEM_BUFF_INFO* emblemBuff(int32_t emblemID) const;  // at the guild's level

  // --- its dispatches; setGuildDispatch of guild/shared/guild_requests.h changes the first
  std::optional<GUILD_DISPATCH_INFO> GuildDispatchInfo;
  std::vector<GUILD_DISPATCH_USER_INFO> _lstGuildDispatchUserInfo;
  // The reward of dispatch index i stands at i - 1.
  std::array<GUILD_DISPATCH_REWARD_INFO, 5> _arrGuildDispatchRewardInfo;

  // --- other guilds
  std::vector<GuildInfo> _lstGuildRecommend;  // guilds that take new members
  std::optional<GuildInfo> _searchResultGuildInfo;
  std::optional<GuildUserInfo> _searchResultInviteGuildUserInfo;
  std::map<int64_t, GuildUserInfo> _dicCachedGuildUserInfo;  // members of the guild that is looked at

  // --- rankings
  std::optional<GuildWeekRankInfo> _guildSchedule;  // none until it was received
  std::vector<GuildInfo> _lstLastWeekRanker;        // the best first
  GuildRankInfo _guildRankInfo;
  std::vector<GuildInfo> _lstGuildRaidRankInfo;
  std::vector<GuildUserInfo> _lstGuildRaidRankUserInfo;

  // --- what members lend to this season's raid, by the lender's account
  std::map<int64_t, GuildRaidSupportSkill> _dicGuildRaidSkillItem;
  std::map<int64_t, GuildRaidSupportGoods> _dicGuildRaidGoodsItem;
  bool IsRaidSupportItemRegistered() const;  // the player lends an item for the guild's raid
  // The items that the player lends; empty ones when there are none.
  std::pair<USER_ITEM_GOODS, USER_ITEM_SKILL> GetGuildRaidSupportItems() const;

  // --- the week. Without a schedule nothing of it is on.
  static bool IsGuildJoin();                   // the player is in a guild
  bool IsGuildMatchDay() const;                // the week's matches have begun and not ended
  bool IsGuildMatchTime() const;               // a guild match can be played right now
  bool IsEnableMercenaryRegisterTime() const;  // as IsGuildMatchDay, but also for players without a guild
  bool IsGuildRewardTime() const;       // between the end of this week's matches and the next week's start
  int64_t GetLastRoundEndTime() const;  // when the last window of this week's matches ends; 0 without windows
  int64_t GetRemainingMatchGuildTime() const;  // seconds until the next window or match week begins or ends
  static bool IsGuildRaidTime();

  // --- the guild's level and what its skin gives
  static int32_t levelOf(const GuildInfo& guild);
  int32_t GetGuildLevel() const { return _ownerGuildInfo ? levelOf(*_ownerGuildInfo) : 1; }
  bool takeGuildLevelUp() const;  // whether the level has risen since this account's last call
  int64_t GetGuildShopPrice(const GUILD_SHOP_INFO_BUFF& item) const;
  int64_t GetDonateItemValue() const;  // what a donation costs
  static const GUILD_STAMP_LEVEL_INFO* GetGuildStampLevelInfo(int32_t level);

  // --- the player's part
  int64_t GetCurrentCoopPoint() const;
  bool HasNewBoard() const;  // somebody else has written since the player read the board
  void markBoardSeen() const;
  // A new member has to wait before taking part: donations, the check-in, missions, raids, items, emblems and
  // looks. Who has no guild is told so only while the guild service no longer names the player as a member.
  Refusal whyNoActivity() const;
  Refusal whyNoDispatch() const;  // a new member has to wait a week before dispatching

  // --- ranks. The first three tell who has won points in this week's ranking: a guild, a member of the
  // player's guild, or a member of any guild.
  bool IsJoinThisWeekRank(const GuildInfo& guild) const;
  bool IsJoinThisWeekRank(const GuildUserInfo& member) const;
  bool IsJoinThisWeekRankOtherGuild(const GuildUserInfo& member) const;
  const RANK_REWARD_GUILD_INFO* GetRankRewardGuildInfo(const GuildInfo& guild) const;  // none when not ranked
  static int32_t GetPreWeekGuildRankGrade(const GuildInfo& guild);                     // 0 for none
  static bool IsOn(const GuildUserInfo& member) { return member.logout_time < member.login_time; }

  // --- requests about guilds and members
  engine::Answer<std::optional<GuildInfo>> SendGuildInfo(int64_t seq, bool isLock = true);
  Answer SendOwnerGuildInfo(bool isLock = true);
  Answer SendOwnerInfo(bool isLock = true);
  // True when that player is a member of that guild.
  Answer SendGuildUserInfo(int64_t userKey, int64_t guildSeq, bool isLock);
  Answer SendGuildUserInfoList(bool isLock = true);
  Answer SendGuildUserRankList(bool isLock = true);  // the members' points of this week
  Answer SendGuildRecommendList(bool isLock = true);
  // A search that succeeds may still find nobody.
  Answer SendGuildSearchByMasterName(const std::string& nick, bool isLock = true);
  Answer SendGuildSearchByGuildName(const std::string& name, bool isLock = true);
  Answer SendGuildUserSearchInfo(const std::string& seq);
  Answer SendGuildUserSearchInfoByNick(const std::string& nick);
  Answer SendGuildBoardList(bool isLock = true);
  Answer SendGuildBoardWrite(const std::string& msg, bool isLock = true);  // then loads the board anew
  Answer SendGuildHistory(bool isLock = true);

  // --- changes; load the guild anew after one
  Answer SendGuildNoticeWrite(const std::string& msg, bool isLock = true);
  Answer SendGuildAboutWrite(const std::string& msg, bool isLock = true);
  Answer SendGuildUpdateJoinFlag(bool flag, bool isLock = true);
  Answer SendGuildInvite(int64_t seq, bool isLock = true);
  Answer SendGuildBanish(int64_t seq, bool isLock = true);
  Answer SendGuildUpdateUserGrade(const GuildUserInfo& targetInfo, Grade::Type targetGrade);
  Answer SendGuildChangeMaster(const GuildUserInfo& targetInfo);
  Answer SendGuildChangeFlag(int32_t mcc);
  Answer SendGuildMasterDelegation();  // asks for another master when the present one stays away

  // --- activity
  Answer SendGuildStampInfo();
  Answer SendGuildStamp();
  Answer SendGuildStampReward();
  Answer SendGuildSchedule(bool isLock = true);
  Answer SendGuildRankInfo();
  Answer SendGuildLastWeekRanker();
  engine::Answer<int64_t> SendOwnerGuildCoopInfo(bool isLock = true);  // -1 when it failed
  Answer SendGuildEmblem(bool isLock = true);
  Answer SendGuildUserDonate(bool isLock = true);
  Answer SendGetGuildSkinMissionReward(bool isLock = true);
  Answer SendInsertSkinDirect(int32_t skinID);
  Answer SendGetSkinDirectList();

  // --- the raid
  Answer SendGetGuildRaidSupportItemList(int64_t userKey, int64_t guildSeq, int32_t season,
                                         bool isLock = true);
  Answer SendGuildRaidGuildRankList(int64_t guildSeq, int32_t season, bool isLock = true);
  Answer SendGuildRaidDamageRankList(int64_t userKey, int32_t season, bool isLock = true);
  // Both answer nothing when the request failed. The second also does for a player without a stored loadout.
  engine::Answer<std::optional<std::vector<GuildRaidContributionInfo>>> SendGuildRaidContributionRankList(
      int64_t guildSeq, int32_t season, bool isLock = true);
  engine::Answer<std::optional<GuildRaidRankerUseEquipInfo>> SendGuildRaidUsePreset(int64_t accountSeq,
                                                                                    int32_t season,
                                                                                    bool isLock = true);

 private:
  const GuildWeekRankInfo* schedule() const;  // none without a guild
};

inline GuildManager& guild() { return GuildManager::instance(); }

namespace util {
UserInfo MakeUserPicInfo(const GuildUserInfo& member);  // what is needed to draw the member's picture
}
