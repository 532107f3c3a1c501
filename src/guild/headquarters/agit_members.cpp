#include "guild/headquarters/agit_members.h"

#include <algorithm>
#include <tuple>

#include "app/guild_manager.h"
#include "guild/headquarters/agit_map.h"

int AgitMembers::GetRank(int64_t accountSeq) const {
  const auto found = std::ranges::find(_lstRanker, accountSeq, &GuildUserInfo::account_seq);
  return found == _lstRanker.end() ? 0 : static_cast<int>(found - _lstRanker.begin()) + 1;
}

void AgitMembers::arrange() {
  const GuildManager& guild = GuildManager::instance();
  _lstGuildUserInfo = guild._lstGuildUserInfo;
  std::ranges::sort(_lstGuildUserInfo, {}, [&](const GuildUserInfo& one) {
    return std::tuple(!guild.IsJoinThisWeekRank(one), -one.week_rankpoint, one.join_time, one.seq);
  });
  _lstRanker.clear();
  _lstUnRanker.clear();
  for (const GuildUserInfo& one : _lstGuildUserInfo) {
    const bool isRanker = _lstRanker.size() < AgitMap::MAX_RANK && guild.IsJoinThisWeekRank(one);
    (isRanker ? _lstRanker : _lstUnRanker).push_back(one);
  }
}

void AgitMembers::arrangeRaid(const std::vector<GuildRaidContributionInfo>& contributions) {
  _lstRaidRanker.clear();
  _lstRaidOther.clear();
  for (const GuildRaidContributionInfo& row : contributions) {
    const auto member = std::ranges::find(_lstGuildUserInfo, row.userKey, &GuildUserInfo::account_seq);
    if (member == _lstGuildUserInfo.end()) continue;
    member->raidRank = row.rank;
    member->raidPoint = row.rankpoint;
    (row.rank <= AgitMap::MAX_RANK ? _lstRaidRanker : _lstRaidOther).push_back(*member);
  }
  std::ranges::stable_sort(_lstRaidRanker, {}, &GuildUserInfo::raidRank);
  // Equal ranks may be more than there are places for.
  while (_lstRaidRanker.size() > AgitMap::MAX_RANK) {
    _lstRaidOther.push_back(_lstRaidRanker.back());
    _lstRaidRanker.pop_back();
  }
  std::ranges::stable_sort(_lstRaidOther, std::greater(), &GuildUserInfo::raidPoint);
}
