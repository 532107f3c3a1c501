/*
 * Fills winner records from web replies and keeps both winner lists sorted, so that the front
 * entry is the best one. UpdateWinners replaces both lists at once; UpdateHistoryReward then marks
 * a win as taken, which IsExistHistoryReward looks for. Clear brings everything back to the start.
 */
#include "data/records/jackpot_data.h"

#include "core/dates.h"
#include "data/records/rows_event.h"

void JACKPOT_HISTORY_SEASON::ParseJson(data::JsonNode node) {
  READ(node, userInfo, rank);
  node.read("jackpot_value", jackpotValue);
  createtime = data::clockDate(node["createtime"].toText());
}

void JACKPOT_HISTORY_WINNERS::ParseJson(data::JsonNode node) {
  READ(node, userInfo);
  node.read("season_id", season);
  node.read("jackpot_value", jackpotValue);
  node.read("is_reward", isReward);
}

bool JACKPOT_DATA::IsExistHistoryReward() const {
  return std::any_of(lstHistoryWinners_.begin(), lstHistoryWinners_.end(),
                     [](const auto& winner) { return !winner.isReward; });
}

bool JACKPOT_DATA::IsCanPlayJackot(const JACKPOT_AMOUNT_INFO& amount) const {
  return info_._jackpotPoint >= amount._maxGauge;
}

void JACKPOT_DATA::UpdateUserJackpotInfo(const USER_JACKPOT_INFO& info, bool isNormalStampUser) {
  info_ = info;
  // The flag is only raised here: a later info without a popup leaves it up.
  if (info._showPopup == 1 && isNormalStampUser) IsShowWinnerPopup = true;
}

void JACKPOT_DATA::UpdateWinners(std::vector<JACKPOT_HISTORY_SEASON> season,
                                 std::vector<JACKPOT_HISTORY_WINNERS> history) {
  lstSeasonWinners_ = std::move(season);
  std::sort(lstSeasonWinners_.begin(), lstSeasonWinners_.end(), [](const auto& a, const auto& b) {
    return std::tie(a.rank, a.createtime) < std::tie(b.rank, b.createtime);
  });
  lstHistoryWinners_ = std::move(history);
  std::sort(lstHistoryWinners_.begin(), lstHistoryWinners_.end(),
            [](const auto& a, const auto& b) { return a.jackpotValue > b.jackpotValue; });
}

// Marks the first entry of the season and stops; an unknown season changes nothing.
void JACKPOT_DATA::UpdateHistoryReward(int32_t season) {
  for (auto& winner : lstHistoryWinners_) {
    if (winner.season != season) continue;
    winner.isReward = true;
    return;
  }
}

void JACKPOT_DATA::Clear() {
  *this = {};
  // The season is 0 by default and -1 after this; IsEnable is false for both.
  info_.Clear();
}
