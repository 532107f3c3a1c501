// What the player's account and the build are, as the servers have told.
#pragma once

namespace util {

bool IsMembershipNewbie();  // newbies and those who return have a membership for some time
bool HasMembership();
bool IsReview();       // a store is reviewing this build
bool IsAppleReview();  // and some things are to be hidden from it

}  // namespace util
