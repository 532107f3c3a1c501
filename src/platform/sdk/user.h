// The signed-in user of the maker's platform, and that user's friends there.
#pragma once

#include "platform/sdk/result.h"
#include "platform/sdk/user_records.h"

namespace Tessly::User {

enum class FriendStatus : int32_t { FRIEND, DELETE, BLOCK };
using Friends = std::vector<Friend>;

std::optional<TLocalUser> LocalUser();  // asked for anew each time; an unreadable one is logged and is none

void RequestProfile(Callback<> callback);
void RequestUpdateGameCharacter(const CharacterInfo& characterInfo, Callback<> callback);
void RequestDeleteGameCharacter(const std::string& characterId, Callback<> callback);

void RequestFriends(Callback<const std::optional<Friends>&> callback);
void RequestRecommendFriends(Callback<const std::optional<Friends>&> callback);
void RequestAddFriend(int32_t userKey, Callback<> callback);
void RequestUpdateFriendStatus(int32_t userKey, FriendStatus status, Callback<> callback);
void RequestSearchUsers(const std::string& nickname, Callback<const Friends&> callback);

}  // namespace Tessly::User
