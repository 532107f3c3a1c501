/*
 * Works out the sum and the number of open nodes of a mastery board, and ends its mission bonus.
 */
#include "data/records/mastery_records.h"

int32_t USER_MASTERY_INFO::GetMasteryValue() const {
  int32_t sum = 0;
  // A closed node is below 0 and must not lower the sum: 10, -1 and 20 give 30.
  for (int32_t value : slot) sum += std::max(value, 0);
  return sum;
}

int32_t USER_MASTERY_INFO::EnableNodeCount() const {
  // A node at 0 is not closed, yet it does not count here either.
  return std::count_if(slot.begin(), slot.end(), [](int32_t value) { return value > 0; });
}

void USER_MASTERY_INFO::UpdateBuffTime(int64_t now) {
  // The bonus is already gone at limitTime itself. Afterwards both values are 0, so a later call
  // changes nothing.
  if (now >= limitTime) missionValue = limitTime = 0;
}
