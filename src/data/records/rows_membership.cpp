#include "data/records/rows_membership.h"

#include "data/records/row_registry.h"

TABLE_ROWS(MEMBERSHIP_INFO, MEMBERSHIP_BENEFITS_ROW, MEMBERSHIP_STAMP_INFO, MEMBERSHIP_EMOTION,
           BADGE_CONFIG_INFO, BADGE_INFO, BADGE_GACHA_INFO, BADGE_REWARD_INFO)

const std::vector<MEMBERSHIP_BENEFITS>& MEMBERSHIP_BENEFITS_GROUP::operator[](int classType) const {
  static const std::vector<MEMBERSHIP_BENEFITS> none;
  const auto found = classes_.find(classType);
  return found == classes_.end() ? none : found->second;
}

void MEMBERSHIP_BENEFITS_GROUP::AddRow(const MEMBERSHIP_BENEFITS_ROW& row) {
  for (size_t classType = 0; classType < row.classValue.size(); ++classType) {
    if (row.classValue[classType] < 0) continue;
    AddItem(static_cast<int>(classType), {row.groupId, row.contentsType, row.classValue[classType],
                                          row.nameIndex, row.descIndex, row.benefitsIconPath});
  }
}

std::string BADGE_INFO::Name() const { return "badge_" + std::to_string(id); }
std::string BADGE_INFO::Desc() const { return Name() + "_desc"; }
