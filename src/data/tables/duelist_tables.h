// The duelist pass with its levels, and the duelist guide: missions by kind of player, season and category.
#pragma once

#include "data/tables/table.h"

struct CONTENTS_IMAGE_GUIDE_INFO;
struct DUELIST_FREE_ENCHANT_INFO;
struct DUELIST_GUIDE_MISSION_INFO;
struct DUELIST_GUIDE_MISSION_KEY_INFO;
struct DUELIST_PASS_ID_MATCH_INFO;
struct DUELIST_PASS_INFO;
struct DUELIST_PASS_REWARD_INFO;

class DuelistTables {
 public:
  const DUELIST_GUIDE_MISSION_INFO* GetDuelistGuideMission(int64_t missionId) const;
  std::span<const DUELIST_GUIDE_MISSION_INFO> GetDuelistGuideMissions(
      const DUELIST_GUIDE_MISSION_KEY_INFO& key) const;
  // The missions of all categories.
  std::vector<const DUELIST_GUIDE_MISSION_INFO*> GetDuelistGuideMissions(int32_t userType,
                                                                         int32_t group) const;
  // The first group in the file that had started on that date, -1 for none.
  int32_t GetDuelistGuideGroupId(std::string_view startDate) const;
  std::span<const CONTENTS_IMAGE_GUIDE_INFO> GetDuelistGuideImageInfoList(int64_t missionId) const;

  const DUELIST_FREE_ENCHANT_INFO* GetDuelistFreeTicket(int32_t ticketId) const;
  const DUELIST_FREE_ENCHANT_INFO* GetDuelistFreeTicket(int32_t freeType, int32_t ticketId) const;
  std::span<const DUELIST_FREE_ENCHANT_INFO> GetDuelistFreeTicketList(int32_t freeType) const;

  data::TableList<DUELIST_PASS_ID_MATCH_INFO> DuelistPassIDMatchInfos;
  data::TableList<DUELIST_PASS_INFO> DuelistPassInfos;
  data::TableList<DUELIST_PASS_REWARD_INFO> DuelistPassRewardInfos;

  data::TableMap<DUELIST_GUIDE_MISSION_INFO, int64_t> _dicDuelistGuide;
  data::TableGroups<DUELIST_GUIDE_MISSION_INFO, DUELIST_GUIDE_MISSION_KEY_INFO> _dicDuelistGuideGroup;
  data::TableGroups<CONTENTS_IMAGE_GUIDE_INFO, int64_t> _dicDuelistGuideContentsImage;  // by mission
  data::TableMap<DUELIST_FREE_ENCHANT_INFO> _dicFreeEnchantItemInfo;                    // by ticket
  data::TableGroups<DUELIST_FREE_ENCHANT_INFO> _dicFreeEnchantItemGroup;                // by type

 protected:
  DuelistTables();
  ~DuelistTables();
};
