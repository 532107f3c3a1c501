// Memberships: their classes, what each class has in each season, its stamps and emoticons.
#pragma once

#include "data/tables/table.h"

struct MEMBERSHIP_BENEFITS;
struct MEMBERSHIP_BENEFITS_ROW;
struct MEMBERSHIP_EMOTION;
struct MEMBERSHIP_INFO;
struct MEMBERSHIP_STAMP_INFO;
class MEMBERSHIP_BENEFITS_GROUP;

class MembershipTables {
 public:
  // Class types are those of Define::MEMBERSHIP_CLASS_TYPE, kinds of benefits those of
  // MEMBERSHIP_BENEFITS_TYPE.
  const MEMBERSHIP_INFO* GetMembershipInfo(int32_t classType) const;
  const data::TableMap<MEMBERSHIP_INFO>& GetMembershipInfoTable() const { return _dicMembershipInfos; }
  const std::vector<MEMBERSHIP_BENEFITS>& GetMembershipBenefitsList(int32_t scheduleGroupId,
                                                                    int32_t classType) const;
  // None for a player without membership.
  const MEMBERSHIP_BENEFITS* GetMembershipBenefits(int32_t scheduleGroupId, int32_t benefitsType,
                                                   int32_t classType) const;
  const data::TableList<MEMBERSHIP_EMOTION>& GetMembershipEmotionList() const {
    return _membershipEmotionList;
  }
  const MEMBERSHIP_EMOTION* GetMembershipEmotionInfo(int32_t id) const;
  std::vector<const MEMBERSHIP_STAMP_INFO*> GetMembershipStampInfoNow() const;  // the player's board, by day

  data::TableMap<MEMBERSHIP_INFO> _dicMembershipInfos;
  data::TableValue<std::map<int32_t, MEMBERSHIP_BENEFITS_GROUP>> _dicMembershipBenefits;  // by schedule group
  data::TableList<MEMBERSHIP_EMOTION> _membershipEmotionList;
  data::TableList<MEMBERSHIP_STAMP_INFO> _membershipStampList;

 protected:
  MembershipTables();
  ~MembershipTables();
};
