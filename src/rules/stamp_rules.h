// What a player may take now for having come: the week's stamps, the month's bonuses, the membership's
// stamps.
#pragma once

#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/tables/table.h"

struct ATTEND_BONUS_INFO;
struct Refusal;
struct USER_MEMBERSHIP_INFO;
struct WEEK_STAMP_INFO;

struct Stamps {
  USER_WEEK_STAMP_INFO userWeekStampInfo;
  USER_MONTH_STAMP_ATTEND_BONUS userMonthStampAttendRewardInfo;
};
inline Stamps& stamps() { return gameState<Stamps>(); }

namespace ExtensionDefine {

bool CanReceive(const USER_WEEK_STAMP_INFO& week);
bool isOver(const USER_WEEK_STAMP_INFO& week);
// The first stamp after a card's end begins the next card.
int32_t stampsOn(const USER_WEEK_STAMP_INFO& week);
bool CanReceive(const USER_MEMBERSHIP_INFO& membership);
bool CanReceive(const USER_MONTH_STAMP_ATTEND_BONUS& month);  // any of the bonuses that hold now
bool CanReceiveByAttendBonusInfo(const USER_MONTH_STAMP_ATTEND_BONUS& month, const ATTEND_BONUS_INFO& bonus);
bool IsCompleteByAttendBonusInfo(const USER_MONTH_STAMP_ATTEND_BONUS& month, const ATTEND_BONUS_INFO& bonus);

}  // namespace ExtensionDefine

namespace util {
bool IsCheckAttendanceTime();  // the server is counting the stamps, so none can be taken now
Refusal whyNoStamps();         // for that reason
// The rows of the season that began last, by a Define::USER_STAMP_TYPE; none for a type without such a board.
std::optional<std::vector<const WEEK_STAMP_INFO*>> weekStamps(int32_t stampType);
std::optional<std::vector<const ATTEND_BONUS_INFO*>> attendBonuses(int32_t stampType);
}  // namespace util
