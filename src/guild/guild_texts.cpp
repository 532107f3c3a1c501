#include "guild/guild_texts.h"

#include "app/guild_manager.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define_types.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/shared/held_buffs.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/time_left.h"

std::string GetGuildRankPointStr(const GuildUserInfo& info, bool isOwnerGuild) {
  const GuildManager& guild = GuildManager::instance();
  const bool joined =
      isOwnerGuild ? guild.IsJoinThisWeekRank(info) : guild.IsJoinThisWeekRankOtherGuild(info);
  return joined ? MoneyTexts::GetStringFromMoney(info.week_rankpoint)
                : strings().GetString("GUILD_RANK_NO_JOIN");
}

std::string GetGuildHistoryMessage(const GuildHistoryInfo& event) {
  using Type = GuildHistoryInfo::GUILD_HISTORY_TYPE;
  const auto emblem = [&] {
    const auto* row = data::firstWhere(tables()._guildEmblemList, [&](const GUILD_EMBLEM_INFO& one) {
      return one.emblemID == event.emblemID;
    });
    return row ? text::of(row->nameStringIndex) : std::string();
  };
  const auto skin = [&] {
    const auto* row = tables()._dicGuildSkinInfo.find(event.skinID);
    return row ? text::of(row->skinName) : std::string();
  };
  switch (event.type) {
    case Type::GUILD_HISTORY_CREATE:
      return text::of("GUILD_HISTORY_GUILD_CREATE", event.nickname, event.guildname);
    case Type::GUILD_HISTORY_JOIN:
      return text::of("GUILD_HISTORY_MEMBER_JOIN", event.nickname);
    case Type::GUILD_HISTORY_LEAVE:
      return text::of("GUILD_HISTORY_MEMBER_LEAVE", event.nickname);
    case Type::GUILD_HISTORY_BANISH:
      return text::of("GUILD_HISTORY_MEMBER_BANISH", event.kickerNickName, event.nickname);
    case Type::GUILD_HISTORY_ADMIN_UP:
      return text::of("GUILD_HISTORY_MEMBER_GRADE_ADMIN_UP", event.nickname);
    case Type::GUILD_HISTORY_ADMIN_DOWN:
      return text::of("GUILD_HISTORY_MEMBER_GRADE_ADMIN_DOWN", event.nickname);
    case Type::GUILD_HISTORY_MASTER_CHANGE:
      return text::of("GUILD_HISTORY_MEMBER_MASTER_CHANGE", event.nickname);
    case Type::GUILD_HISTORY_CHANGE_ABOUT:
      return text::of("GUILD_HISTORY_CHANGE_ABOUT", event.nickname);
    case Type::GUILD_HISTORY_CHANGE_NOTICE:
      return text::of("GUILD_HISTORY_CHANGE_NOTICE", event.nickname);
    case Type::GUILD_HISTORY_CHANGE_FLAG:
      return text::of("GUILD_HISTORY_CHANGE_FLAG", event.nickname);
    case Type::GUILD_HISTORY_GUILD_BATTLE_WIN:
      return text::of("GUILD_HISTORY_GUILD_BATTLE_WIN2", event.nickname,
                      MoneyTexts::GetStringFromMoney(event.vey));
    case Type::GUILD_HISTORY_SHOP_LEVEL_UP:
      return text::of("GUILD_HISTORY_SHOP_LEVEL_UP", event.shopLevel);
    case Type::GUILD_HISTORY_EMBLEM_LEVEL_UP:
      return emblem().empty() ? "" : text::of("GUILD_HISTORY_EMBLEM_LEVEL_UP", emblem(), event.emblemLevel);
    case Type::GUILD_HISTORY_EMBLEM_ACTIVE:
      return emblem().empty() ? "" : text::of("GUILD_HISTORY_EMBLEM_ACTIVE", emblem());
    case Type::GUILD_HISTORY_MASTER_DELEGATION:
      return text::of("GUILD_HISTORY_MASTER_DELEGATION", event.nickname);
    case Type::GUILD_HISTORY_STAMP_LEVEL_UP:
      return {};
    case Type::GUILD_HISTORY_GUILD_LEVEL_UP:
      return text::of("GUILD_HISTORY_GUILD_LEVEL_UP", event.guildLevel);
    case Type::GUILD_HISTORY_MERCENARY_IN:
      return text::of("GUILD_HISTORY_MERCENARY_JOIN", event.mercenaryName);
    case Type::GUILD_HISTORY_MERCENARY_OUT:
      return text::of("GUILD_HISTORY_MERCENARY_OUT", event.mercenaryName);
    case Type::GUILD_HISTORY_CHANGE_GUILDNAME:
      return text::of("GUILD_HISTORY_CHANGE_GUILDNAME", event.guildname);
    case Type::GUILD_HISTORY_CHANGE_GUILD_SKIN:
      return text::of("GUILD_HISTORY_CHANGE_GUILD_SKIN", event.nickname, skin());
    case Type::GUILD_HISTORY_FIXED_GUILD_SKIN:
      return text::of("GUILD_HISTORY_FIXED_GUILD_SKIN", skin());
    case Type::GUILD_HISTORY_GUILD_DONATION:
      return text::of("GUILD_HISTORY_GUILD_DONATION", event.nickname,
                      MoneyTexts::GetStringFromMoney(event.vey));
    case Type::GUILD_HISTORY_DISPATCH_SEND: {  // its `emblemID` names the dispatch's schedule
      const auto* row = tables().GetDispatchScheduleInfo(event.emblemID);
      if (!row) return {};
      return text::of("GUILD_HISTORY_DISPATCH_SEND", dispatchClock(row->startTime),
                      dispatchClock(row->endTime));
    }
    default:
      MLog::LogCritical("invalid guild history type: " + std::to_string(event.type));
      return {};
  }
}

std::string memberCountText(int64_t members, int64_t places) {
  return text::format("[6F4FD0]{0}[-] / {1}", members, places);
}

std::string guildPlaceText(int64_t rank) {
  return rank < 1 ? "-" : text::of("r_RankStringIndex3", StringManager::GetOrdinalNumber(rank));
}

std::string dispatchClock(int64_t secondOfDay) {
  return text::localClock(TimeManager::NowDayTime() + secondOfDay);
}

std::string GetGuildRemainTime(bool useColor) {
  const GuildManager& guild = GuildManager::instance();
  if (!guild._guildSchedule) return {};
  const int64_t now = ::now();
  const bool isWeekPlayed = now >= guild.GetLastRoundEndTime() && now < guild._guildSchedule->thisWeekEndTime;
  std::string_view key = "Guild_Timecount_NextRound";
  if (isWeekPlayed) key = "Guild_Timecount_ToGetReward";
  if (guild.IsGuildMatchTime()) key = "Guild_Timecount_RoundRemain";
  if (!guild.IsGuildMatchDay()) key = "Guild_Timecount_NextStart";
  return strings().GetSpecialString2(key,
                                     {strings().TimeToStr(guild.GetRemainingMatchGuildTime(), useColor)});
}

std::string GetGuildBuffDesc(const GUILD_SHOP_INFO_BUFF& item) {
  const USER_GUILD_SHOP* held = heldGuildBuff(item.id);
  const int32_t level = held && held->level > 0 ? held->level : GuildManager::instance().GetGuildLevel();
  const auto levels = tables()._guildShopBuffIndexMap.find(item.buffIndex);
  const auto* buff = data::firstWhere(levels, [=](const auto& row) { return row.level == level; });
  if (!buff) return text::of(item.nameStringIndex);
  if (buff->sys_Buff_ID != -1) return text::of(item.descStringIndex, buff->sys_Value);
  using enum Define::ABILITY_TYPE::Type;
  static const std::map<int32_t, double> pointsPerPercent{
      {ABILITY_START_MONEY_BONUS, 2}, {ABILITY_DEAL_TOLL_INCREASE, 5}, {ABILITY_TOLL_DISCOUNT, 10}};
  const auto points = pointsPerPercent.find(buff->ability_Type);
  if (points == pointsPerPercent.end()) return text::of(item.descStringIndex, buff->ability_Value);
  return text::of(item.descStringIndex, text::format("{0}%", buff->ability_Value / points->second));
}

std::string emblemBuffText(const GUILD_EMBLEM_BUFF_INFO* buff) {
  if (!buff) return {};
  if (buff->abilityType == -1) return text::of(buff->buffNameIndex, buff->sysbuffValue);
  return buff->sysbuffID == -1 ? text::of(buff->buffNameIndex, buff->abilityValue) : "";
}
