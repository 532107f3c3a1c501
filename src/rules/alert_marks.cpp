#include "rules/alert_marks.h"

#include "app/holdings.h"
#include "app/remembered.h"
#include "app/server_times.h"
#include "core/notification_extension.h"
#include "core/time_manager.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "rules/stamp_rules.h"

namespace {

constexpr auto newDecorations = "LOOBY_DECOREATE_NOTIFY_{account}";  // above the mark of each

struct Source {
  bool (*isLit)();
  bool isOnlyNew;
};

std::multimap<Mark, Source>& sources() {
  static std::multimap<Mark, Source> all;
  return all;
}

bool isLit(Mark mark, bool newsCount) {
  const auto [first, last] = sources().equal_range(mark);
  return std::any_of(first, last, [newsCount](const auto& entry) {
    return (newsCount || !entry.second.isOnlyNew) && entry.second.isLit();
  });
}

struct Marks {
  engine::Event<> changed;
};

const MarkSource own[] = {{Mark::stamp, util::CanReceiveStamp},
                          {Mark::dailyCharge, util::IsDailyAlertOn},
                          {Mark::decoration, util::IsDecorateNotify}};

}  // namespace

MarkSource::MarkSource(Mark mark, bool (*isLit)(), bool isOnlyNew) {
  sources().emplace(mark, Source{isLit, isOnlyNew});
}

bool isMarked(Mark mark) { return isLit(mark, true); }
bool canBeTaken(Mark mark) { return isLit(mark, false); }

engine::Event<>& marksChanged() { return gameState<Marks>().changed; }

namespace util {

bool CanReceiveStamp() {
  return ExtensionDefine::CanReceive(stamps().userMonthStampAttendRewardInfo) ||
         ExtensionDefine::CanReceive(stamps().userWeekStampInfo);
}

bool IsDailyAlertOn() { return holdings().userChargeInfo.limitchargetime_daily <= now(); }

int32_t GetRemainedGpRewardDrawCount() {
  const int64_t last = remembered::giftMallUsedAt;
  const bool stillCounts = !TimeManager::IsDayPassed(last, -1) &&
                           !TimeManager::IsDayPassed(gameState<ServerTimes>().ResetTime_Gift, last);
  return tables().GetGiftPointMallLimitCount() - (stillCounts ? holdings().userChargeInfo.usecount_gift : 0);
}

bool UpdateDecorateNotify(int32_t itemId, bool isRegistered) {
  if (!tables().DecorationItems.find(itemId)) return false;
  const std::string key = withAccount(newDecorations) + "/DECORATE/" + std::to_string(itemId);
  if (NotificationExtension::Exist(key) == isRegistered) return true;
  if (isRegistered)
    NotificationExtension::Set(key);
  else
    NotificationExtension::Reset(key);
  marksChanged()();
  return true;
}

bool IsDecorateNotify() { return NotificationExtension::Exist(withAccount(newDecorations)); }

}  // namespace util
