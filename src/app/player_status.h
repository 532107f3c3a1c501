// What the player's account and the build are, as the servers have told.
#pragma once

#include <cstdint>

namespace util {

bool IsMembershipNewbie();  // newcomers and returning players have a membership for some time
bool HasMembership();
// The membership has that benefit, and the player has the points for it.
bool CheckedMembershipPoint(int32_t benefitsType);

// A player counts as new or as returning only while their period of stamps runs.
bool IsNewbieStampUser();
bool IsNewbieAdUser();  // registered less than two weeks ago
bool IsComebackStampUser();
bool IsNormalStampUser();

int32_t vipGrade();         // 0 until the login has told it
int32_t vipGradeOrFirst();  // 1 until then

bool IsReview();       // a store is reviewing this build
bool IsAppleReview();  // and the version server wants some things to be hidden meanwhile

}  // namespace util
