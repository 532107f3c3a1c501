#include "missions/guide/entries.h"

#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "app/web_pages.h"
#include "commerce/offers/newbie_offers.h"
#include "commerce/shared/mall_rules.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_front.h"
#include "engine/text_parts.h"
#include "missions/guide/connect_reward.h"
#include "missions/shared/guide_page.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/info_settings.h"
#include "rules/alert_marks.h"
#include "rules/stamp_rules.h"

namespace guide {
namespace {

using Web = USER_GUIDE_POPUP;
using Kind = Define::USER_GUIDE_POPUP;

const GuideEvent& eventOf(const Web& entry) { return GuidePage::of(entry.naviType).event; }

// -1 leaves either side open.
bool isInTime(int64_t start, int64_t end) {
  return (start == -1 || start <= now()) && (end == -1 || now() <= end);
}

bool isForPlayer(const Web& entry) {
  const int32_t vip = global().curUserVipInfo ? global().curUserVipInfo->grade : -1;
  return entry.minLevel <= global().GetMyLevel() && global().GetMyLevel() <= entry.maxLevel &&
         entry.vip_minLevel <= vip && vip <= entry.vip_maxLevel && entry.isUse;
}

bool isForCountry(const Web& entry) {
  return std::ranges::any_of(engine::filledParts(entry.MCC, ";"), [](std::string_view code) {
    return code == "-1" || code == TesslyController::instance()._DeviceMCC;
  });
}

bool isForUserType(const Web& entry) {
  return entry.naviType == Kind::MISSION_REWARD || entry.naviType == Kind::CONNECT_REWARD ||
         util::IsUserTypeCheck(entry.userType);
}

bool fitsItsKind(const Web& entry) {
  switch (entry.naviType) {
    case Kind::CONNECT_REWARD:
      return !util::IsCheckAttendanceTime() && connectReward().isFor(entry);
    case Kind::MISSION_REWARD:
      return IsBundleMission(entry);
    case Kind::ITEM_MISSION_REWARD:
      return entry.startDate <= now() &&
             (now() < itemMissionEnd(entry) || (entry.endDate == -1 && isItemMissionOpen(entry)));
    default:
      return true;
  }
}

// An event's entry is listed while the event runs. For all others this is true.
bool IsOpenEventContent(const Web& entry) { return eventOf(entry).isOpen() && !eventOf(entry).isDone(); }

bool IsAddGuidePopUp(const Web& entry, const std::vector<Entry>& listed) {
  const auto isListed = [&](const Entry& other) { return other.bannerGroup == entry.bannerGroup; };
  return isForPlayer(entry) && isInTime(entry.startDate, entry.endDate) && isForUserType(entry) &&
         isForCountry(entry) && fitsItsKind(entry) &&
         (entry.bannerGroup < 0 || std::ranges::none_of(listed, isListed)) && IsOpenEventContent(entry);
}

void addIf(std::vector<Entry>& listed, const auto& matches) {
  for (Web entry : WebDataManager::instance()._lstUserGuidePopup) {
    if (!matches(entry) || !IsAddGuidePopUp(entry, listed)) continue;
    if (const auto runs = eventOf(entry).runs) {
      entry.startDate = runs().start;
      entry.endDate = runs().end;
    }
    listed.push_back({std::move(entry), {}});
  }
}

// Entries about offers for newcomers have ids that begin at this number times the offer's category.
constexpr int64_t idsPerCategory = 10000;

// The category of offers that newcomers are told of; 0: none.
int32_t newbieCategory() {
  return util::IsUserTypeCheck(Define::USER_STAMP_TYPE::NEWBIE_1WEEK) ? util::newbieOffer().category : 0;
}

void addWebEntries(std::vector<Entry>& listed) {
  if (const int32_t category = newbieCategory(); category > 0) {
    addIf(listed, [=](const Web& entry) { return entry.id / idsPerCategory == category; });
    if (!listed.empty()) addIf(listed, [](const Web& entry) { return entry.id < idsPerCategory; });
  }
  if (listed.empty()) addIf(listed, [](const Web&) { return true; });
  std::ranges::stable_sort(listed, {}, &Entry::displayOrder);
}

void AddGooglePlayPointData(std::vector<Entry>& listed) {
  if (Brevant::TesslyInfoSettings::TESSLY_CLIENT_SDK_MARKET != Market::GOOGLE) return;
  for (const GOOGLE_PLAY_POINT_DATA& row : tables()._listGooglePlayPointData)
    if (!urlOf(row).empty() && TimeWindow{row.startDate, row.endDate}.isOpen(TimeWindow::withoutEnd))
      listed.insert(listed.begin(), {row, row.bannerPath});
}

bool hasStamp() {
  return ExtensionDefine::CanReceive(global().UserMembershipInfo) || util::CanReceiveStamp();
}

void AddAttendanceInfo(std::vector<Entry>& listed) {
  Entry attendance;
  attendance.naviType = Kind::STAMP;
  attendance.topText = "s1791";
  attendance.bottomText = " ";  // no subtitle, not even a date
  listed.insert(hasStamp() ? listed.begin() : listed.end(), attendance);
}

bool isLit(const Web& entry, bool (*mark)()) {
  return mark != nullptr && IsOpenEventContent(entry) && mark();
}

}  // namespace

Entries entries() {
  Entries made;
  addWebEntries(made.list);
  AddGooglePlayPointData(made.list);
  AddAttendanceInfo(made.list);
  for (const Entry& entry : made.list)
    for (const int64_t date : {entry.startDate, entry.endDate, itemMissionEnd(entry)})
      if (date > now() && date < made.nextChange.value_or(TimeWindow::endless)) made.nextChange = date;
  return made;
}

std::string_view urlOf(const Web& entry) {
  return util::addressInOwnLanguage({entry.krURL, entry.enURL, entry.jpURL, entry.csURL, entry.ctURL});
}

const Saved<bool> wasSeen{"{}_LOBBY_BANNER_GUIDE_POPUP"};  // by the entry's id
bool isUnseen(const Web& entry) { return !wasSeen.of(int32_t(entry.id)); }
void markSeen(const Web& entry) { wasSeen.of(int32_t(entry.id)).set(true); }

const Web* openEntry(int32_t naviType) {
  const auto& told = WebDataManager::instance()._lstUserGuidePopup;
  const auto entry = std::ranges::find_if(told, [naviType](const Web& one) {
    const TimeWindow dates = TimeWindow{one.startDate, one.endDate}.openEnded();
    return one.naviType == naviType && dates.isOpen(TimeWindow::withoutEnd);
  });
  return entry == told.end() ? nullptr : &*entry;
}

bool hasSomethingToTake(const Web& entry) {
  switch (entry.naviType) {
    case Kind::STAMP:
      return hasStamp();
    case Kind::MISSION_REWARD:
    case Kind::ITEM_MISSION_REWARD:
      return HasBundleMission(entry);
    case Kind::CONNECT_REWARD:
      return connectReward().hasReward();
    default:
      return isLit(entry, eventOf(entry).canTake);
  }
}

namespace {

// The guide lists rewards for staying connected also when they are for everybody. The lobby's mark leaves these
// out.
bool isForSomeOnly(const Web& entry) {
  return stampType::rewardsOf(entry.userType) != stampType::Rewards::none;
}

// The lobby's mark counts every entry that the web services send, also those that the guide does not list.
bool makesLobbyMark(const Web& entry) {
  if (!isForPlayer(entry)) return false;
  if (entry.naviType == Kind::ITEM_MISSION_REWARD) {
    const int64_t end = itemMissionEnd(entry);
    if (end == 0 || !isInTime(entry.startDate, end)) return false;
    if (HasBundleMission(entry)) return true;
  } else if (!isInTime(entry.startDate, entry.endDate)) {
    return false;
  } else if (entry.naviType == Kind::MISSION_REWARD) {
    if (!IsBundleMission(entry)) return false;
    if (HasBundleMission(entry)) return true;
  } else if (!isForUserType(entry)) {
    return false;
  }
  if (!isForCountry(entry)) return false;
  if (entry.naviType == Kind::CONNECT_REWARD)
    return isForSomeOnly(entry) && connectReward().isFor(entry) &&
           (connectReward().hasReward() || isUnseen(entry));
  const GuideEvent& event = eventOf(entry);
  return event.canTake ? isLit(entry, event.marksLobby ? event.marksLobby : event.canTake) : isUnseen(entry);
}

const MarkSource toTake{Mark::event,
                        [] {
                          return std::ranges::any_of(
                              WebDataManager::instance()._lstUserGuidePopup, [](const Web& entry) {
                                return makesLobbyMark(entry) && hasSomethingToTake(entry);
                              });
                        }},
    unseen{Mark::event, isUserGuidePopupNew, true};

}  // namespace

bool isUserGuidePopupNew() {
  return std::ranges::any_of(WebDataManager::instance()._lstUserGuidePopup, makesLobbyMark);
}

}  // namespace guide
