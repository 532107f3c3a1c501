#include "app/guild_manager.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/time_window.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "rules/refusal.h"

namespace {

std::span<const GuildWeekRankInfo::Window> windowsOf(const GuildWeekRankInfo& week) {
  const auto end = std::ranges::find(week.matchableSeconds, -1, &GuildWeekRankInfo::Window::start);
  return {week.matchableSeconds.begin(), end};
}

}  // namespace

GuildManager& GuildManager::instance() { return gameState<GuildManager>(); }

const GuildWeekRankInfo* GuildManager::schedule() const {
  return _ownerGuildInfo && _guildSchedule ? &*_guildSchedule : nullptr;
}

bool GuildManager::IsGuildMatchDay() const {
  const GuildWeekRankInfo* week = schedule();
  return week && TimeWindow{week->thisWeekStartTime, week->thisWeekEndTime}.isOpen(TimeWindow::withoutEnd);
}

bool GuildManager::IsGuildMatchTime() const {
  if (!IsGuildMatchDay()) return false;
  const auto windows = windowsOf(*_guildSchedule);
  const int64_t second = TimeManager::GetCurrntUTCTime() - _guildSchedule->thisWeekStartTime;
  return windows.empty() || std::ranges::any_of(windows, [&](const auto& window) {
           return window.start <= second && second < window.end;
         });
}

int64_t GuildManager::GetLastRoundEndTime() const {
  const GuildWeekRankInfo* week = schedule();
  if (!week || windowsOf(*week).empty()) return 0;
  return week->thisWeekStartTime + windowsOf(*week).back().end;
}

int64_t GuildManager::GetRemainingMatchGuildTime() const {
  const GuildWeekRankInfo* week = schedule();
  if (!week) return 0;
  const auto windows = windowsOf(*week);
  const int64_t now = TimeManager::GetCurrntUTCTime();
  if (!IsGuildMatchDay()) return week->nextWeekStartTime + (windows.empty() ? 0 : windows[0].start) - now;
  for (const auto& window : windows)
    for (const int64_t second : {window.start, window.end})
      if (now < week->thisWeekStartTime + second) return week->thisWeekStartTime + second - now;
  return week->thisWeekEndTime - now;
}

bool GuildManager::IsJoinThisWeekRank(const GuildUserInfo& member) const {
  return IsJoinThisWeekRankOtherGuild(member) && _ownerGuildInfo &&
         _ownerGuildInfo->week_rankname == member.week_rankname;
}

bool GuildManager::IsJoinThisWeekRankOtherGuild(const GuildUserInfo& member) const {
  return _guildSchedule && !member.week_rankname.empty() &&
         _guildSchedule->curRankName == member.week_rankname;
}

const GuildUserInfo* GuildManager::GetGuildUserInfo(int64_t accountSeq) const {
  const auto found = std::ranges::find(_lstGuildUserInfo, accountSeq, &GuildUserInfo::account_seq);
  return found == _lstGuildUserInfo.end() ? nullptr : &*found;
}

void GuildManager::SendGuildUserInfoList(std::function<void(bool)> finishCb, bool) {
  engine::notBuilt("WebNetworkMgr.SendGuildUserInfoList");
  finishCb(false);
}

int32_t GuildManager::GetGuildLevel() const {
  return _ownerGuildInfo ? DataManager::get().GetGuildLevel(_ownerGuildInfo->guild_exp) : 1;
}

int64_t GuildManager::GetGuildShopPrice(const GUILD_SHOP_INFO_BUFF& item) const {
  constexpr int32_t shopDiscount = 60;  // an ability of skins, in percent
  const int32_t off = _ownerGuildInfo ? DataManager::get().GetGuildSkinAbilityValue(
                                            _ownerGuildInfo->equip_skin_id, shopDiscount)
                                      : 0;
  return item.useItemValue * (100 - std::max(off, 0)) / 100;
}

Refusal GuildManager::whyNoActivity() const {
  if (!_ownerGuildInfo) return Refusal::silent();
  const int64_t minutes = DataManager::get()._globalDataList[GLOBAL_DATA::LIMITTIME_GUILD_CONTENTS].value;
  const int64_t since = TimeManager::GetCurrntUTCTime() - GameGlobal::Instance().OwnerInfo.guildJoinTime;
  return since < minutes * TimeManager::MIN_SEC ? Refusal::toast("non_donate_1day") : Refusal();
}
