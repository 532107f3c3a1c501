/*
 * Looks up duelist guide missions, their images and the free enchant tickets. Missions and tickets
 * are each held twice, once by their own ID for single rows and once grouped for lists, so the
 * choice of map decides what a look-up can find.
 */
#include "data/tables/duelist_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_duelist.h"
#include "data/tables/table_reading.h"

using data::by;

DuelistTables::DuelistTables()
    : _dicDuelistGuide(by<&DUELIST_GUIDE_MISSION_INFO::missionId>),
      _dicDuelistGuideGroup(by<&DUELIST_GUIDE_MISSION_INFO::key>),
      _dicDuelistGuideContentsImage(by<&CONTENTS_IMAGE_GUIDE_INFO::missionId>),
      _dicFreeEnchantItemInfo(
          [](const DUELIST_FREE_ENCHANT_INFO& row) { return row.rewardItem.reward_iteminfoID; },
          data::Repeated::keepsFirst),
      _dicFreeEnchantItemGroup(by<&DUELIST_FREE_ENCHANT_INFO::type>) {}

DuelistTables::~DuelistTables() = default;

const DUELIST_GUIDE_MISSION_INFO* DuelistTables::GetDuelistGuideMission(int64_t missionId) const {
  return _dicDuelistGuide.find(missionId);
}

std::span<const DUELIST_GUIDE_MISSION_INFO> DuelistTables::GetDuelistGuideMissions(
    const DUELIST_GUIDE_MISSION_KEY_INFO& key) const {
  return _dicDuelistGuideGroup.find(key);
}

// Matches on userType and group alone, so it scans all missions instead of asking the grouped map,
// which needs the whole key.
std::vector<const DUELIST_GUIDE_MISSION_INFO*> DuelistTables::GetDuelistGuideMissions(int32_t userType,
                                                                                      int32_t group) const {
  return data::allWhere(_dicDuelistGuide, [&](const DUELIST_GUIDE_MISSION_INFO& row) {
    return row.key.userType == userType && row.key.group == group;
  });
}

int32_t DuelistTables::GetDuelistGuideGroupId(std::string_view startDate) const {
  const int64_t start = TimeManager::ToUTCTime(startDate);
  // The first group that has started by `start` wins, so the order of the groups matters. If they
  // begin on day 20 and day 10, in that order, day 15 passes over the first and takes the second;
  // in the opposite order, day 25 would stop at the one from day 10. Only the first mission of a
  // group is asked for its date.
  const auto* group = data::firstWhere(_dicDuelistGuideGroup.groups(), [&](const auto& missions) {
    return start >= TimeManager::ToUTCTime(missions.rows.front().startDate);
  });
  return group ? group->key.group : -1;
}

std::span<const CONTENTS_IMAGE_GUIDE_INFO> DuelistTables::GetDuelistGuideImageInfoList(
    int64_t missionId) const {
  return _dicDuelistGuideContentsImage.find(missionId);
}

const DUELIST_FREE_ENCHANT_INFO* DuelistTables::GetDuelistFreeTicket(int32_t ticketId) const {
  return _dicFreeEnchantItemInfo.find(ticketId);
}

const DUELIST_FREE_ENCHANT_INFO* DuelistTables::GetDuelistFreeTicket(int32_t freeType,
                                                                     int32_t ticketId) const {
  // Searches within one type, so a ticket that exists only under another type gives null here,
  // though the overload without freeType finds it.
  return data::firstWhere(GetDuelistFreeTicketList(freeType), [&](const DUELIST_FREE_ENCHANT_INFO& row) {
    return row.rewardItem.reward_iteminfoID == ticketId;
  });
}

std::span<const DUELIST_FREE_ENCHANT_INFO> DuelistTables::GetDuelistFreeTicketList(int32_t freeType) const {
  return _dicFreeEnchantItemGroup.find(freeType);
}
