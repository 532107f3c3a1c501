/*
 * Finds what a season pays: for a rank or a share, for points, and on the damage ladder for a rank
 * or a score. Reward lookups first settle whose rows count, since a season may have to borrow
 * those of an earlier one, and then search them. The damage ladder also derives score ranges from
 * its rows. A range's Id is an index into the rows of one season, so ranges and rows have to be
 * fetched for the same resolved season.
 */
#include "data/tables/ladder_tables.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_rank.h"
#include "data/tables/season_groups.h"
#include "data/tables/table_reading.h"

using data::allWhere;
using data::by;
using data::firstWhere;

namespace {

// Kept in 64 bits so that a row's score times the unit doesn't overflow: 300,000 units are already
// 3,000,000,000 points.
constexpr int64_t scoreUnit = Define::RATIO_DAMAGE_LADDER_SCORE;

// The rows of this season, or of the latest one before it that has any. A season below 0 counts as 0.
template <class Row>
std::span<const Row> ofSeason(const data::TableGroups<Row>& seasons, int32_t season) {
  // With seasons 1, 3 and 7 in the table, 5 reads the rows of 3 and 9 those of 7. Season 0 has
  // nothing to fall back on, so key 0 is looked up and gives no rows.
  return seasons.find(std::max(data::latestSeason(seasons, season), 0));
}

// One table holds both kinds of row. Those that pay for a score leave both ranks at 0 or below,
// and this test is what keeps the two searches apart.
bool isForScores(const LADDER_RANK_SCORE_REWARD& row) { return row.minRank <= 0 && row.maxRank <= 0; }

// Turns the score rows of one season into ranges. A range ends where the row before it in the
// table starts, so scores have to fall from row to row. Scores 30, 20 and 10 at places 2, 3 and 4
// become 10 to 20 with Id 4, 20 to 30 with Id 3, and 30 to -1 with Id 2.
std::vector<LADDER_RANKING_SCORE_RANGE_DATA> scoreRanges(std::span<const LADDER_RANK_SCORE_REWARD> rows) {
  std::vector<LADDER_RANKING_SCORE_RANGE_DATA> ranges;
  // The test comes before the decrement, so the unsigned index reaches 0 without wrapping and an
  // empty season makes no pass.
  for (size_t i = rows.size(); i-- > 0;)
    if (isForScores(rows[i]))
      ranges.push_back({static_cast<int32_t>(i), rows[i].score,
                        i > 0 && isForScores(rows[i - 1]) ? rows[i - 1].score : -1});
  // Lookups by score search these ranges in halves and need them rising. Among equal starts the
  // greater Id comes first, so stepping back from the next higher start lands on the row that
  // stands earliest in the table.
  std::ranges::sort(ranges, {}, [](const LADDER_RANKING_SCORE_RANGE_DATA& range) {
    return std::pair(range.StartRange, -range.Id);
  });
  return ranges;
}

}  // namespace

LadderTables::LadderTables()
    : _groupRankInfoMap(by<&RANK_LADDER_GROUP_INFO::grade>),
      _groupRankRewardInfoMap(by<&RANK_REWARD_INFO_LADDER_GROUP::grade>),
      _dicListLadderPointReward(by<&LADDER_POINT_REWARD::season>),
      _dicListLadderRankRewardInfo("reward_100", by<&LADDER_RANK_REWARD_INFO::rewardSeason>),
      _dicListLadderPercentRewardInfo("reward_normal", by<&LADDER_RANK_REWARD_INFO::rewardSeason>),
      _dicListNewbieLadderRankRewardInfo("reward_30_newbie", by<&LADDER_RANK_REWARD_INFO::rewardSeason>),
      _dicListNewbieLadderPercentRewardInfo("reward_newbie", by<&LADDER_RANK_REWARD_INFO::rewardSeason>),
      LadderRankScoreReward(by<&LADDER_RANK_SCORE_REWARD::rewardSeason>),
      ladderRankingScoreRangeDatas_("damage ladder ranges", [this] {
        ScoreRanges ranges;
        // Ranges are stored under the season of their own rows, without any fallback; whoever
        // reads them resolves the season first.
        for (const auto& season : LadderRankScoreReward.groups())
          ranges.emplace(season.key, scoreRanges(season.rows));
        return ranges;
      }) {}

// The header only declares the row types, so the destructor is defined here, after the records are
// included.
LadderTables::~LadderTables() = default;

std::span<const LADDER_RANK_REWARD_INFO> LadderTables::rewards(int32_t season, bool isRank,
                                                               bool isNewbie) const {
  // The season is resolved after the table is chosen, so the four tables fall back independently:
  // a season can have rows for ranks of its own and still borrow its shares from an earlier one.
  const auto& byRank = isNewbie ? _dicListNewbieLadderRankRewardInfo : _dicListLadderRankRewardInfo;
  const auto& byShare = isNewbie ? _dicListNewbieLadderPercentRewardInfo : _dicListLadderPercentRewardInfo;
  return ofSeason(isRank ? byRank : byShare, season);
}

const LADDER_RANK_REWARD_INFO* LadderTables::GetLadderRewardInfo(int32_t season, int32_t part,
                                                                 double pivotValue, bool isRank,
                                                                 bool isNewbie) const {
  return firstWhere(rewards(season, isRank, isNewbie), [&](const LADDER_RANK_REWARD_INFO& row) {
    // Ranks are whole numbers, so both ends of a row count. Shares of neighbouring rows meet at a
    // border, which belongs to the row that ends there: with 0 to 50 and 50 to 100, 50 takes the
    // first row and 50.5 the second. A share of exactly 0 matches neither.
    const bool isAbove = isRank ? row.rankMin <= pivotValue : row.rankMin < pivotValue;
    return row.part == part && isAbove && pivotValue <= row.rankMax;
  });
}

std::vector<const LADDER_RANK_REWARD_INFO*> LadderTables::GetLadderRewardInfoList(int32_t season,
                                                                                  int32_t part, bool isRank,
                                                                                  bool isNewbie) const {
  // The fallback goes by season, not by part: if the chosen season has rows but none of this part,
  // the list is empty and no earlier season is tried.
  return allWhere(rewards(season, isRank, isNewbie),
                  [&](const LADDER_RANK_REWARD_INFO& row) { return row.part == part; });
}

std::span<const LADDER_POINT_REWARD> LadderTables::CurrentSeasonLadderPointRewardInfos(int32_t season) const {
  return ofSeason(_dicListLadderPointReward, season);
}

const RankSeasonTitleInfo* LadderTables::GetCurrentLadderTitleInfo() const {
  const int64_t now = ::now();
  const int64_t count = std::ssize(_rankSeasonTitleInfoList);
  // Going back from the end finds the latest title that has begun, provided the rows rise by start
  // day. The comparison is strict, so at the very second a season starts the title before it still
  // holds.
  for (int64_t i = count; i-- > 0;)
    if (*_rankSeasonTitleInfoList[i].start_day < now) return _rankSeasonTitleInfoList.at(i);
  // When no title has begun, the last row stands in. For an empty table the place is -1, which is
  // why the count is signed.
  return _rankSeasonTitleInfoList.at(count - 1);
}

void LadderTables::LoadGroupRankRewardInfo(int64_t thisWeekTime) {
  // The week's file takes the place of the common one and isn't merged with it. Rows are still
  // grouped by grade, and a later call with 0 goes back to the common file.
  _groupRankRewardInfoMap.readFrom(
      {data::fileOfWeek("Group_rank_reward", "Group_rank_reward{0}", thisWeekTime)});
}

int32_t LadderTables::GetDamageLadderRewardSeason(int32_t season) const {
  const int32_t latest = data::latestSeason(LadderRankScoreReward, season);
  // With no earlier season to borrow from, the season comes back unchanged, and looking up its
  // rows then finds none.
  return latest < 0 ? season : latest;
}

std::span<const LADDER_RANK_SCORE_REWARD> LadderTables::GetDamageLadderRewardInfo(int32_t season) const {
  return LadderRankScoreReward.find(GetDamageLadderRewardSeason(season));
}

const LADDER_RANK_SCORE_REWARD* LadderTables::GetDamageLadderRewardByRank(int32_t season,
                                                                          int64_t rank) const {
  const auto rows = GetDamageLadderRewardInfo(season);
  // A search in halves, which needs the rank rows first and their ranks rising. With rows 1 to 1
  // and 2 to 9, rank 5 skips the first and stops at the second; rank 10 skips both and stops at
  // the first score row or the end.
  const auto found = std::ranges::partition_point(
      rows, [&](const LADDER_RANK_SCORE_REWARD& row) { return !isForScores(row) && row.maxRank < rank; });
  // The last check catches ranks that fall into a gap before the found row, or that lie below the
  // first one.
  return found != rows.end() && !isForScores(*found) && found->minRank <= rank ? &*found : nullptr;
}

const LADDER_RANK_SCORE_REWARD* LadderTables::GetNextDamageLadderRewardByScore(int32_t season,
                                                                               int64_t score) const {
  const auto rows = GetDamageLadderRewardInfo(season);
  // From the end upwards the scores rise, so the first one above `score` is the nearest goal. Rank
  // rows are passed over by their negative score. At exactly 100,000 points a row of 10 units
  // counts as reached and the one of 20 is next.
  for (size_t i = rows.size(); i-- > 0;)
    if (rows[i].score >= 0 && rows[i].score * scoreUnit > score) return &rows[i];
  return nullptr;
}

std::span<const LADDER_RANKING_SCORE_RANGE_DATA> LadderTables::GetLadderDamageScoreRangeData(
    int32_t season) const {
  const auto& seasons = *ladderRankingScoreRangeDatas_;
  const auto ranges = seasons.find(GetDamageLadderRewardSeason(season));
  // A season missing from the map looks the same to callers as one whose rows are all for ranks:
  // no ranges.
  if (ranges == seasons.end()) return {};
  return ranges->second;
}

const LADDER_RANK_SCORE_REWARD* LadderTables::GetMaxDamageLadderRewardByScore(int32_t season) const {
  const auto ranges = GetLadderDamageScoreRangeData(season);
  return ranges.empty() ? nullptr : &GetDamageLadderRewardInfo(season)[ranges.back().Id];
}

int32_t LadderTables::GetDamageLadderSearchRangeIndex(int32_t season, int64_t score) const {
  const auto ranges = GetLadderDamageScoreRangeData(season);
  if (ranges.size() == 1) return ranges[0].Id;  // whatever the score, the player aims at the only reward
  // Finds the first range that starts above the score and steps one back. With starts at 10, 20
  // and 30 units, 199,999 points stop at 20 and give the Id of 10, while 99,999 stop at the very
  // first range and give -1.
  const auto above = std::ranges::upper_bound(
      ranges, score, {},
      [](const LADDER_RANKING_SCORE_RANGE_DATA& range) { return range.StartRange * scoreUnit; });
  return above == ranges.begin() ? -1 : above[-1].Id;
}

int64_t LadderTables::GetDamageLadderSearchRangeByScore(int32_t season, int64_t score) const {
  const int32_t index = GetDamageLadderSearchRangeIndex(season, score);
  // The score goes in as points but the result is in the table's units: 199,999 gives 10. With a
  // single range its start comes back even for a lower score.
  return index < 0 ? -1 : GetDamageLadderRewardInfo(season)[index].score;
}
