/*
 * Finds membership classes, their benefits, emotions and stamps. Benefits are read row by row and
 * gathered into groups by schedule, which are then asked for the list of one class. Looking up a
 * single benefit or the current stamp board also depends on the player's own membership, taken
 * from PlayerFacts, while the other lookups depend on the tables alone.
 */
#include "data/tables/membership_tables.h"

#include "data/records/membership_records.h"
#include "data/records/rows_membership.h"
#include "data/tables/player_facts.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

MembershipTables::MembershipTables()
    : _dicMembershipInfos(data::by<&MEMBERSHIP_INFO::classType>),
      _dicMembershipBenefits("membership_benefits", [] {
        std::vector<MEMBERSHIP_BENEFITS_ROW> rows;
        data::readRows("membership_benefits", rows);
        std::map<int32_t, MEMBERSHIP_BENEFITS_GROUP> groups;
        // The map creates a group when its first row arrives, so rows of one group need not stand
        // together in the file.
        for (const auto& row : rows) groups[row.groupId].AddRow(row);
        return groups;
      }) {}

MembershipTables::~MembershipTables() = default;

const MEMBERSHIP_INFO* MembershipTables::GetMembershipInfo(int32_t classType) const {
  const MEMBERSHIP_INFO* row = _dicMembershipInfos.find(classType);
  // A missing class is logged, with a message that there is no such classType, and the null still
  // goes to the caller.
  if (!row) engine::log("해당 classType이 없습니다. " + std::to_string(classType));
  return row;
}

const std::vector<MEMBERSHIP_BENEFITS>& MembershipTables::GetMembershipBenefitsList(int32_t scheduleGroupId,
                                                                                    int32_t classType) const {
  // The method returns a reference, so an unknown group needs an object that outlives the call.
  // This one has no rows added and serves all such calls.
  static const MEMBERSHIP_BENEFITS_GROUP none;
  const auto group = _dicMembershipBenefits->find(scheduleGroupId);
  return (group == _dicMembershipBenefits->end() ? none : group->second)[classType];
}

const MEMBERSHIP_BENEFITS* MembershipTables::GetMembershipBenefits(int32_t scheduleGroupId,
                                                                   int32_t benefitsType,
                                                                   int32_t classType) const {
  // Without a membership the answer is null even if the table has the benefit.
  // GetMembershipBenefitsList has no such check and shows the benefits to anyone.
  if (!PlayerFacts::get().hasMembership()) return nullptr;
  return data::firstWhere(GetMembershipBenefitsList(scheduleGroupId, classType),
                          [&](const MEMBERSHIP_BENEFITS& row) { return row.contentsType == benefitsType; });
}

const MEMBERSHIP_EMOTION* MembershipTables::GetMembershipEmotionInfo(int32_t id) const {
  return data::firstWhere(_membershipEmotionList,
                          [&](const MEMBERSHIP_EMOTION& row) { return row.id == id; });
}

std::vector<const MEMBERSHIP_STAMP_INFO*> MembershipTables::GetMembershipStampInfoNow() const {
  const USER_MEMBERSHIP_INFO& own = PlayerFacts::get().membership();
  // Both the class and the group must match the player's, since either alone could mix in stamps
  // of another board.
  auto board = data::allWhere(_membershipStampList, [&](const MEMBERSHIP_STAMP_INFO& row) {
    return row.classType == own.classType && row.groupId == own.groupID;
  });
  // Puts the stamps in the order of their days whatever the table's order; stamps of the same day
  // stay as they stood.
  std::ranges::stable_sort(board, {}, &MEMBERSHIP_STAMP_INFO::day);
  return board;
}
