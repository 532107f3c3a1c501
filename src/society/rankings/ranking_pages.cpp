/*
 * Draws each ranking from the loaded model and the player's shared records into view parts that
 * the popup owns. An UpdateContent call turns users into list entries, switches the parts for
 * empty and failed lists, and fills in the player's own standing and the rewards. It returns the
 * title, the description and the end time for the popup's head. The pages of the normal ladder
 * share one view and mostly switch parts on, so the popup hides the others before it calls them.
 */
#include "society/rankings/ranking_pages.h"

#include "app/content_records.h"
#include "app/event_states.h"
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/schedules.h"
#include "data/records/rows_map.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "items/player_display.h"
#include "rules/board/season_map.h"
#include "rules/ladder_grades.h"
#include "text/string_manager.h"

namespace {

using Users = PopupRankingModel::Users;
using Type = RankingEntry::Type;

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }
std::string thousands(int64_t number) { return StringManager::GetStringThousandMarking(number); }
std::string money(int64_t vey) { return StringManager::GetStringFromMoney(vey); }

// The reward tables count the parts of a season: its rounds, and then the season as a whole.
constexpr int32_t afterRounds(int32_t rounds) { return rounds + 1; }

// The season ends with its last round. The 0 for a season without rounds makes the popup hide its
// countdown.
int64_t endOfSeason() {
  const auto rounds = schedules()._currentSchedule();
  return rounds.empty() ? 0 : rounds.back().endTime;
}

std::vector<RankingEntry> entries(const Users& users, Type type) {
  std::vector<RankingEntry> all;
  all.reserve(users.size());
  for (const UserInfo& user : users) all.push_back({user, type});
  return all;
}

// The span points into the table's row and copies nothing. A missing row and a banned player both
// give an empty span, which leaves the prize slots empty.
template <class Row>
std::span<const REWARD_ITEM_INFO> rewardsOf(const Row* row) {
  if (!row || ladder::isBanned()) return {};
  return row->rewardItemInfo;
}

std::string ladderTitle() {
  const auto* round = schedules().GetCurrentScheduleInfo();
  // This check comes before the one for the round, so beginners get their title even between
  // rounds.
  if (!PopupRankingModel::IsNormal()) return text::of("newbi_ranking_title");
  if (!round) return text::of("ranking_tab_top");
  const std::string name = round->desc.view().empty() ? "" : text::of(round->desc.view());
  return text::of("s2691", name, round->season);
}

}  // namespace

std::string seasonMapName() {
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(util::GetSeasonMapId());
  return map ? text::of(map->name.view()) : "";
}

// --- beginners and players who are being placed

void RankingNewbie::Reset() {
  // The two flags are independent. A beginner who is still being placed gets the tabs as well as
  // the explanation, while GoRank and GoBatch always exclude each other.
  const bool isNewbie = ladder::IsLadderNewbie();
  const bool isBatch = record().isBeingPlaced();
  view_.GoTab->setActive(isNewbie);
  view_.GoRank->setActive(!isBatch);
  view_.GoBatch->setActive(isBatch);
  view_.batchCount->object().setActive(isBatch);
  view_.GoNetworkError->setActive(false);
  view_.list.set({});
}

// Gives the rank as a number, as a share of all players, or as a dash. The number comes first and
// needs a rank from 1 up to the last numbered one. The default rank of -1 therefore falls through
// to the dash or the share.
std::string RankingNewbie::rankText() const {
  if (model_.MyRank >= 1 && model_.MyRank <= ladder::lastNumberedRank(record().ladderType))
    return text::of("s2687", model_.MyRank);
  // The share needs at least one player to compare with, and PeopleCount is -1 until a reply has
  // set it.
  if (PopupRankingModel::IsBatchPlayer() || ladder::isBanned() || model_.PeopleCount < 1) return "-";
  return ladder::shareText(model_.MyRank, model_.PeopleCount, record().ladder_point);
}

RankingHead RankingNewbie::UpdateContent(Tab tab) {
  using GRADE = Define::RANK_LADDER_GROUP_GRADE;
  // Other players see this page only while they are being placed. They have no list here, so they
  // get no message about a failed one either.
  if (ladder::IsLadderNewbie()) {
    const Users& users = tab == Tab::LADDER_NEW_MY ? model_.UserNewbie : model_.User;
    view_.list.update(entries(users, Type::LADDER));
    view_.GoNetworkError->setActive(model_.isMissing(users));
  }
  // The ban is tested first, so it also hides the placement badge.
  view_.LadderGrade.show(ladder::isBanned()                   ? GRADE::RANK_LADDER_GROUP_NONE
                         : PopupRankingModel::IsBatchPlayer() ? GRADE::RANK_LADDER_GROUP_BATCH
                                                              : record().ladder_grade);
  view_.batchCount->setText(
      text::of("Time_Capsule27", record().ladderPlayCount, USER_GAME_RECORD::placementMatches));
  const std::string rank = rankText();
  view_.rank->setText(rank);
  // The extra percent part follows the finished text: it shows for a share and stays hidden for a
  // numbered rank or a dash.
  view_.GoRankPercent->setActive(rank.ends_with('%'));
  view_.LblLadderPoint->setText(thousands(record().ladder_point));
  view_.rewards.show(rewardsOf(tables().GetLadderRewardInfo(model_.Season, afterRounds(3), 1, true, true)));
  return {ladderTitle(), text::of("s1854"), endOfSeason()};
}

// --- the four rankings of the normal ladder

const Users& RankingGenius::users() const {
  // TOP100 takes the default branch and shows the list across all grades.
  switch (tab) {
    case GENIUS:
      return model_.UserGenius;
    case CHALLENGER:
      return model_.UserChallenger;
    case MASTER:
      return model_.UserMaster;
    default:
      return model_.User;
  }
}

std::optional<size_t> RankingGenius::GetMyIndex() const { return ownPlaceIn(users()); }

RankingHead RankingGenius::UpdateContent() {
  std::vector<RankingEntry> ranked = entries(users(), Type::LADDER);
  int32_t rank = 0;
  // Numbers the entries by their place in the chosen list. The first master gets rank 1 here even
  // if 80 players stand above them. Only the entries change; the users in the model keep the rank
  // that was sent.
  for (RankingEntry& entry : ranked) entry.user.rank = ++rank;
  view_.list.update(std::move(ranked));

  // An empty grade is a normal result and gets its own message, but only if the ladder has
  // arrived. A ladder that failed shows the network error instead, and the top 100 have no message
  // for being empty.
  const bool isEmpty = model_.hasLadder && users().empty() && tab != TOP100;
  view_.GoNetworkError->setActive(model_.isLoaded && !model_.hasLadder);
  view_.NoneRanking->setActive(isEmpty);
  view_.NoneRankingGenius->setActive(isEmpty && tab == GENIUS);
  view_.NoneRankingChallenger->setActive(isEmpty && tab == CHALLENGER);
  view_.NoneRankingMaster->setActive(isEmpty && tab == MASTER);
  for (const auto* part : {&view_.GoInfo, &view_.GradeInfo, &view_.GuideButton, &view_.IconLp,
                           &view_.GoMyRankGroup, &view_.GoMyRankButton})
    (*part)->setActive(true);

  if (ladder::isBanned())
    view_.LadderGrade.show(Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_NONE);
  else
    view_.LadderGrade.show(record().ladder_grade, ladder::CurrentLadderSubGrade());
  view_.LblLadderPoint->setText(thousands(record().ladder_point));
  showProgress();
  return {ladderTitle(), text::of("s1854"), endOfSeason()};
}

// Shows the way to the next step of ladder points. The gauge and its label follow the current
// points, while the prizes follow the points up to which rewards were counted.
void RankingGenius::showProgress() {
  const int64_t points = record().ladder_point;
  const auto steps = tables().CurrentSeasonLadderPointRewardInfos(model_.Season);
  // At or beyond the last step there is nothing left to reach. The gauge is full, and the reward
  // of rank 1 for the season as a whole is shown, which is part 5 after four rounds.
  if (!steps.empty() && points >= steps.back().LP) {
    view_.NextGradeRewardLabel->setText(text::of("top_ranking_reward_title"));
    view_.NextGradeGaugeSprite.show(1);
    view_.NextGradeGaugeLabel->setText("-");
    view_.rewards.show(
        rewardsOf(tables().GetLadderRewardInfo(model_.Season, afterRounds(4), 1, true, false)));
    return;
  }
  const auto* step = ladder::GetLadderPointRewardInfo(model_.Season, points);
  const auto* next = ladder::NextLadderPointRewardInfo(model_.Season, points);
  // Starts from ladderPointReward and not from the current points, so the prize shown can belong
  // to another step than the gauge.
  const auto* paid = ladder::NextLadderPointRewardInfo(model_.Season, record().ladderPointReward);
  // With steps at 1000 and 1500 and 1200 points, the length is 500, the gauge stands at 0.4 and
  // the label names the missing 300. If either step is absent the length is 0, which keeps the
  // gauge empty and avoids a division by zero.
  const int64_t length = step && next ? next->LP - step->LP : 0;
  view_.NextGradeGaugeSprite.show(length > 0 ? float(points - step->LP) / float(length) : 0);
  view_.NextGradeGaugeLabel->setText(next ? text::of("next_rank_lp", thousands(next->LP - points)) : "-");
  const std::string grade = paid ? strings().GetLadderGradeString(paid->ladderGrade) : "";
  // Grades without active steps pass an empty text for the step, so that the same format serves
  // both.
  view_.NextGradeRewardLabel->setText(paid && ladder::IsSubGradeActive(paid->ladderGrade)
                                          ? text::of("next_rank_reward", grade, paid->ladderSubGrade)
                                          : text::of("next_rank_reward", grade, ""));
  view_.rewards.show(rewardsOf(paid));
}

RankingHead RankingBestDamage::UpdateContent() {
  // Without any damage of their own the player sees a hint instead of the list, even if the list
  // was loaded. The network error is held back as well, so the two messages never overlap.
  const bool hasDamage = eventStates().UserDamageLadderInfo.maxDamage >= 1;
  view_.list.update(hasDamage ? ranked() : std::vector<RankingEntry>());
  view_.NoneRanking->setActive(!hasDamage);
  view_.NoneRankingDamage->object().setActive(!hasDamage);
  view_.GoNetworkError->setActive(hasDamage && model_.isMissing(model_.UserDamage));
  if (const std::string map = seasonMapName(); !map.empty())
    view_.NoneRankingDamage->setText(text::of("ranking_no_damage", map));
  for (const auto* part :
       {&view_.GoInfo, &view_.GradeInfo, &view_.GuideButton, &view_.IconDamage, &view_.GoBestDamageGroup})
    (*part)->setActive(true);
  showOwn();
  const auto* last = schedules().GetLastBestDamageSchedule();
  return {text::of("raid_rank_2"), text::of("l_dmrank_desc"), last ? last->endTime : 0};
}

// Joins the two rounds by user key. Someone who was not listed in the round before keeps the
// entry's default previousRank. If a key came twice, emplace would keep the first rank.
std::vector<RankingEntry> RankingBestDamage::ranked() const {
  std::map<int64_t, int32_t> before;
  for (const UserInfo& user : model_.PrevUserDamage) before.emplace(user.userkey(), user.rank);
  std::vector<RankingEntry> all = entries(model_.UserDamage, Type::DAMAGE);
  for (RankingEntry& entry : all)
    if (const auto found = before.find(entry.user.userkey()); found != before.end())
      entry.previousRank = found->second;
  return all;
}

void RankingBestDamage::showOwn() {
  const USER_DAMAGE_LADDER_INFO& own = eventStates().UserDamageLadderInfo;
  const UserInfo* me = model_.MyDamageUserInfo();
  const bool isFirst = me && me->rank == 1;
  // A listed player beyond the ranks with a reward of their own sees a dash, as does one who is
  // not listed.
  const bool isRanked = me && PopupRankingModel::isPaidByDamageRank(me->rank);
  view_.BestDamageRankFirst->setActive(isFirst);
  view_.BestDamageRankLabel->setText(isRanked ? std::to_string(me->rank) : "-");
  view_.LblLadderPoint->setText(money(own.maxDamage));
  view_.NextGradeRewardLabel->setText(text::of(isFirst ? "top_ranking_reward_title" : "l_dmrank_reward"));
  const int64_t next = isFirst ? 0 : GetNextRankDamagePoint();
  // The gauge is the share of the damage already done: 800 with 200 missing gives 0.8. For the
  // first player next is 0, which fills it. The test for less than 1 also prevents dividing 0 by
  // 0.
  view_.NextBestDamageGaugeSprite.show(
      own.maxDamage < 1 ? 0 : float(double(own.maxDamage) / double(own.maxDamage + next)));
  view_.NextGradeGaugeLabel->setText(next < 1 || own.maxDamage < 1 ? "-"
                                                                   : text::of("l_dmrank_gauge", money(next)));
  const auto* first = tables().GetDamageLadderRewardByRank(own.season, 1);
  view_.rewards.show(first ? std::span<const REWARD_ITEM_INFO>(first->rewardItemInfo)
                           : std::span<const REWARD_ITEM_INFO>());
}

// Measures the damage missing for the next better reward. Players in the paid ranks compare
// themselves with a player above, the others with the score steps of the table. Results are kept
// from going below 0, and 0 also stands for an unknown distance.
int64_t RankingBestDamage::GetNextRankDamagePoint() const {
  const USER_DAMAGE_LADDER_INFO& own = eventStates().UserDamageLadderInfo;
  const UserInfo* me = model_.MyDamageUserInfo();
  if (me && PopupRankingModel::isPaidByDamageRank(me->rank)) {
    const auto* row = tables().GetDamageLadderRewardByRank(own.season, me->rank);
    if (!row) return 0;
    // The goal is the last rank of the group above, not the next player. At rank 15 in a row that
    // starts at 11, this looks for rank 10. With 5000 points there and 4200 of one's own, 800 are
    // missing. In the group that starts at 1 it looks for rank 0, finds nobody and returns 0.
    const auto above = std::ranges::find(model_.UserDamage, row->minRank - 1, &UserInfo::rank);
    return above == model_.UserDamage.end() ? 0 : std::max<int64_t>(0, above->rankpoint - me->rankpoint);
  }
  const auto* top = tables().GetMaxDamageLadderRewardByScore(own.season);
  const auto* next = tables().GetNextDamageLadderRewardByScore(own.season, own.maxDamage);
  if (!top || !next) return 0;
  // Below the top score row the table sets the goal, scaled by the ratio to the unit of maxDamage.
  // Once the top row is next, the goal is the last player in the list, since beyond it ranks
  // count.
  if (next->score != top->score)
    return std::max<int64_t>(0, next->score * Define::RATIO_DAMAGE_LADDER_SCORE - own.maxDamage);
  return model_.UserDamage.empty() ? 0
                                   : std::max<int64_t>(0, model_.UserDamage.back().rankpoint - own.maxDamage);
}

RankingHead RankingBestAsset::UpdateContent() {
  const Users& users = PopupRankingModel::UserAsset();
  view_.list.update(entries(users, Type::ASSET));
  view_.GoInfo->setActive(true);
  view_.GroupMyVey->setActive(true);
  view_.GoNetworkError->setActive(model_.isMissing(users));
  view_.LblMyVey->setText(money(global().WalletInfo.vey_value));
  const std::optional<size_t> place = ownPlaceIn(users);
  const int32_t rate = FriendManager::instance()._RankInfoAsset.rate;
  // The place counts from 0, so index 4 reads as rank 5. Players outside the list see their rate,
  // or a dash while it is below 1.
  view_.LblMyRankPoint->setText(place      ? text::of("s2687", *place + 1)
                                : rate < 1 ? "-"
                                           : text::of("l_myvey", rate));
  // This ranking has no season, and the end time of 0 hides the countdown.
  return {text::of("s2670"), text::of("s1854"), 0};
}

RankingHead RankingHardcore::UpdateContent() {
  constexpr int32_t withoutRewards = 131;
  // One flag picks the list, the standing and the number of wins, so the three always describe the
  // same streak.
  const Users& users = showsCurrent ? model_.UserHardCoreCurrent : model_.UserHardCoreBest;
  view_.list.update(entries(users, Type::HARDCORE));
  view_.GoNetworkError->setActive(model_.isMissing(users));
  view_.GoInfoHardcore->setActive(true);
  view_.GoHardcoreBest->setActive(!showsCurrent);
  view_.GoHardcoreCurrent->setActive(showsCurrent);
  const LadderUsers::Standing& own =
      showsCurrent ? ladderUsers().HardcoreCurRankInfo : ladderUsers().HardcoreMaxRankInfo;
  const USER_HARDCORE_INFO& wins = hardcore().UserHardcoreInfo;
  view_.LblHardcorePoint->setText(thousands(std::max<int64_t>(0, own.score)));
  view_.hardcoreWins->setText(
      text::of("ranking_hardcore_wins", showsCurrent ? wins.hardcoreWinCount : wins.hardcoreMaxWinCount));
  util::SetHardcoreRank(*view_.HardcoreRank, own.rank,
                        ladder::hardcoreRankLimit(wins.hardcoreSeason, withoutRewards));
  return {text::of("hardecore_mode"), text::of("s1854"), endOfSeason()};
}
