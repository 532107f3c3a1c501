// What the player's account and the build are, as the servers have told.
#pragma once

#include <cstdint>

namespace util {

bool IsMembershipNewbie();  // newbies and those who return have a membership for some time
bool HasMembership();
bool CheckedMembershipPoint(int32_t benefitsType);  // it has that benefit, and the points for it

// Who is new or has come back is that only while their period of stamps runs.
bool IsNewbieStampUser();
bool IsNewbieAdUser();  // in the first two weeks
bool IsComebackStampUser();
bool IsCashierComebackStampUser();
bool IsNoneCashierComebackStampUser();
bool IsNormalStampUser();

int32_t vipGrade();  // 0 until the login has told it

bool IsReview();       // a store is reviewing this build
bool IsAppleReview();  // and some things are to be hidden from it

}  // namespace util
