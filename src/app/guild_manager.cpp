#include "app/guild_manager.h"

#include "app/game_global.h"
#include "app/guild_loss.h"
#include "app/own_keys.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/records/web_user.h"
#include "data/tables/data_manager.h"
#include "rules/event_times.h"
#include "rules/guild_dispatch.h"
#include "rules/guild_rewards.h"
#include "rules/refusal.h"

namespace {

template <class Item>
const Item* entryOf(int64_t accountSeq, const std::map<int64_t, Item>& items) {
  const auto found = items.find(accountSeq);
  return found == items.end() ? nullptr : &found->second;
}

// What the guild's skin adds to an ability, in percent.
int32_t skinAbility(const std::optional<GuildInfo>& guild, int32_t abilityType) {
  return guild ? std::max(tables().GetGuildSkinAbilityValue(guild->equip_skin_id, abilityType), 0) : 0;
}

// The table begins with rewards for ranks. From the first row without a rank on, they are for points. Without such a
// row all are.
const RANK_REWARD_GUILD_INFO* rewardOf(int64_t rank, int64_t points) {
  const auto& rows = tables()._rankRewardGuildInfoList;
  const auto forPoints = std::ranges::find(rows, -1, &RANK_REWARD_GUILD_INFO::rank_min);
  const bool hasRowsForPoints = forPoints != rows.end();
  for (auto row = rows.begin(); hasRowsForPoints && row != forPoints; ++row)
    if (holdsRank(*row, rank)) return &*row;
  for (auto row = hasRowsForPoints ? forPoints : rows.begin(); row != rows.end(); ++row)
    if (row->scoreMin <= points && points <= row->scoreMax) return &*row;
  return nullptr;
}

}  // namespace

GuildManager& GuildManager::instance() { return gameState<GuildManager>(); }

void GuildManager::Clear() {
  GuildManager kept;
  kept._guildSchedule = std::move(_guildSchedule);
  kept._lstLastWeekRanker = std::move(_lstLastWeekRanker);
  kept._guildUserDonateInfo = std::move(_guildUserDonateInfo);
  kept._lstGuildSkinMissionReward = std::move(_lstGuildSkinMissionReward);
  kept._arrGuildDispatchRewardInfo = _arrGuildDispatchRewardInfo;
  kept._lstGuildRaidRankInfo = std::move(_lstGuildRaidRankInfo);
  kept._lstGuildRaidRankUserInfo = std::move(_lstGuildRaidRankUserInfo);
  *this = std::move(kept);
  gameState<MembershipDoubt>() = {};
}

const GuildUserInfo* GuildManager::GetGuildUserInfo(int64_t accountSeq) const {
  const auto found = std::ranges::find(_lstGuildUserInfo, accountSeq, &GuildUserInfo::account_seq);
  return found == _lstGuildUserInfo.end() ? nullptr : &*found;
}

int64_t GuildManager::emblemEnd(int32_t emblemID) const {
  if (!_guildEmblemInfo) return 0;
  const auto found = _guildEmblemInfo->DicEmblemInfo.find(emblemID);
  return found == _guildEmblemInfo->DicEmblemInfo.end() ? 0 : found->second;
}

bool GuildManager::IsEmblemActive(int32_t emblemID) const { return now() < emblemEnd(emblemID); }

const GUILD_EMBLEM_BUFF_INFO* GuildManager::emblemBuff(int32_t emblemID) const {
  return data::firstWhere(
      tables()._guildEmblemBuffMap.find(emblemID),
      [level = GetGuildLevel()](const GUILD_EMBLEM_BUFF_INFO& row) { return row.level == level; });
}

bool GuildManager::IsRaidSupportItemRegistered() const {
  return entryOf(ownKey(), _dicGuildRaidSkillItem) || entryOf(ownKey(), _dicGuildRaidGoodsItem);
}

std::pair<USER_ITEM_GOODS, USER_ITEM_SKILL> GuildManager::GetGuildRaidSupportItems() const {
  const auto* goods = entryOf(ownKey(), _dicGuildRaidGoodsItem);
  const auto* skill = entryOf(ownKey(), _dicGuildRaidSkillItem);
  return {goods ? goods->goods : USER_ITEM_GOODS(), skill ? skill->skill : USER_ITEM_SKILL()};
}

// --- the week

bool GuildManager::IsGuildJoin() { return global().OwnerInfo.guildSeq > 0; }

const GuildWeekRankInfo* GuildManager::schedule() const {
  return IsGuildJoin() && _guildSchedule ? &*_guildSchedule : nullptr;
}

bool GuildManager::IsGuildMatchDay() const { return IsGuildJoin() && IsEnableMercenaryRegisterTime(); }

bool GuildManager::IsEnableMercenaryRegisterTime() const {
  return _guildSchedule &&
         TimeWindow{_guildSchedule->thisWeekStartTime, _guildSchedule->thisWeekEndTime}.isOpen(
             TimeWindow::withoutEnd);
}

bool GuildManager::IsGuildRewardTime() const {
  return _guildSchedule &&
         TimeWindow{_guildSchedule->thisWeekEndTime, _guildSchedule->nextWeekStartTime}.isOpen(
             TimeWindow::withoutEnd);
}

bool GuildManager::IsGuildMatchTime() const {
  if (!IsGuildMatchDay()) return false;
  const std::vector<TimeWindow> times = util::guildMatchTimes(*_guildSchedule);
  return times.empty() ||
         std::ranges::any_of(times, [](const TimeWindow& one) { return one.isOpen(TimeWindow::withoutEnd); });
}

int64_t GuildManager::GetLastRoundEndTime() const {
  const GuildWeekRankInfo* week = schedule();
  const std::vector<TimeWindow> times = week ? util::guildMatchTimes(*week) : std::vector<TimeWindow>();
  return times.empty() ? 0 : times.back().end;
}

int64_t GuildManager::GetRemainingMatchGuildTime() const {
  const GuildWeekRankInfo* week = schedule();
  if (!week) return 0;
  const std::vector<TimeWindow> times = util::guildMatchTimes(*week);
  if (!IsGuildMatchDay()) {
    const int64_t firstMatch = times.empty() ? 0 : times.front().start - week->thisWeekStartTime;
    return week->nextWeekStartTime + firstMatch - now();
  }
  for (const TimeWindow& one : times)
    for (const int64_t change : {one.start, one.end})
      if (now() < change) return change - now();
  return week->thisWeekEndTime - now();
}

bool GuildManager::IsGuildRaidTime() {
  const GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  return TimeWindow{raid.startTime, raid.runTime}.isOpen(TimeWindow::withoutEnd);
}

// --- the level and the skin

int32_t GuildManager::levelOf(const GuildInfo& guild) { return tables().GetGuildLevel(guild.guild_exp); }

bool GuildManager::takeGuildLevelUp() const {
  const int32_t before = remembered::guildLevelSeen, level = GetGuildLevel();
  if (before != 0 && before >= level) return false;
  remembered::guildLevelSeen.set(level);
  return before != 0;
}

int64_t GuildManager::GetGuildShopPrice(const GUILD_SHOP_INFO_BUFF& item) const {
  constexpr auto discount = Define::ABILITY_TYPE::ABILITY_GUILD_SKIN_DISCOUNT_GUILD_SHOP_ITEM;
  return item.useItemValue * (100 - skinAbility(_ownerGuildInfo, discount)) / 100;
}

int64_t GuildManager::GetDonateItemValue() const {
  constexpr auto discount = Define::ABILITY_TYPE::ABILITY_GUILD_SKIN_DISCOUNT_GUILD_COIN_DONATE;
  const auto* row = guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::GUILD_COIN_DONATE);
  if (!row) return 0;
  return row->donate_ItemValue - row->donate_ItemValue * skinAbility(_ownerGuildInfo, discount) / 100;
}

const GUILD_STAMP_LEVEL_INFO* GuildManager::GetGuildStampLevelInfo(int32_t level) {
  const auto& rows = tables()._guildStampLevelInfoList;
  const auto count = static_cast<int32_t>(std::ssize(rows));
  return count == 0 ? nullptr : &rows[std::clamp(level - 1, 0, count - 1)];
}

// --- the player's part

int64_t GuildManager::GetCurrentCoopPoint() const {
  const bool isOfThisRound =
      _ownerGuildInfo && _guildSchedule && _ownerGuildInfo->op_rankname == _guildSchedule->curOpRankName;
  return isOfThisRound ? _ownerGuildInfo->op_rankpoint : 0;
}

static const AccountSaved<int64_t> boardSeenAt{"{account}_LAST_GUILD_BOARD_SEEN_TIME"};

bool GuildManager::HasNewBoard() const {
  if (_lstGuildBoardInfo.empty() || _lstGuildBoardInfo.front().userKey == ownKey()) return false;
  return boardSeenAt < _lstGuildBoardInfo.front().dateTime;
}

void GuildManager::markBoardSeen() const { boardSeenAt.set(now()); }

Refusal GuildManager::whyNoActivity() const {
  if (!_ownerInfo) return isMembershipInDoubt() ? Refusal::toast("NONE_GUILD") : Refusal::silent();
  const int64_t minutes = setting(GLOBAL_DATA::LIMITTIME_GUILD_CONTENTS);
  return now() - _ownerInfo->join_time < minutes * TimeManager::MIN_SEC ? Refusal::toast("non_donate_1day")
                                                                        : Refusal();
}

Refusal GuildManager::whyNoDispatch() const {
  if (!_ownerInfo) return Refusal::silent();
  return mayDispatch(_ownerInfo->join_time) ? Refusal() : Refusal::toast("str_dispatch_7day");
}

// --- ranks

bool GuildManager::IsJoinThisWeekRank(const GuildInfo& guild) const {
  return _guildSchedule && !guild.week_rankname.empty() && _guildSchedule->curRankName == guild.week_rankname;
}

bool GuildManager::IsJoinThisWeekRank(const GuildUserInfo& member) const {
  return IsJoinThisWeekRankOtherGuild(member) && _ownerGuildInfo &&
         _ownerGuildInfo->week_rankname == member.week_rankname;
}

bool GuildManager::IsJoinThisWeekRankOtherGuild(const GuildUserInfo& member) const {
  return _guildSchedule && !member.week_rankname.empty() &&
         _guildSchedule->curRankName == member.week_rankname;
}

const RANK_REWARD_GUILD_INFO* GuildManager::GetRankRewardGuildInfo(const GuildInfo& guild) const {
  const bool isRanked = _guildSchedule && _guildSchedule->totalRankerCount > 0 && guild.rank > 0;
  return isRanked ? rewardOf(guild.rank, guild.week_rankpoint) : nullptr;
}

int32_t GuildManager::GetPreWeekGuildRankGrade(const GuildInfo& guild) {
  const auto* row = rewardOf(guild.prevRank, guild.prevRankScore);
  return row ? row->id : 0;
}

UserInfo util::MakeUserPicInfo(const GuildUserInfo& member) {
  UserInfo user;
  user._userkey64 = member.account_seq;
  user.picture_url = member.picture_url;
  user.picture_reject_flag = member.picture_reject_flag;
  user.iteminfo_char_ID = member.iteminfo_char_ID;
  user.sex = member.sex;
  user.vip_exp = member.vip_exp;
  user.guildseq = member.guild_seq;
  user.nickname = member.nickname;
  return user;
}
