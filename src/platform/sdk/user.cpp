#include "platform/sdk/user.h"

#include "engine/log.h"
#include "platform/sdk/plugin.h"

namespace Tessly::User {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"UserPlugin"};

auto asListFriends(const char* key) {
  return [key](const Json& data) { return data[key].list<Friend>(); };
}

}  // namespace

std::optional<TLocalUser> LocalUser() {
  const std::string info = plugin.text("GetTesslyLocalUser");
  if (info.empty()) return std::nullopt;
  if (TLocalUser user(info); user.UserKey > 0) return user;
  engine::logError("the platform's local user has no key");
  return std::nullopt;
}

void RequestProfile(Callback<> callback) { plugin.ask("RequestProfile", plain(callback)); }

void RequestUpdateGameCharacter(const CharacterInfo& characterInfo, Callback<> callback) {
  plugin.ask("RequestUpdateGameCharacter", plain(callback), characterInfo.ToJsonString());
}

void RequestDeleteGameCharacter(const std::string& characterId, Callback<> callback) {
  plugin.ask("RequestDeleteGameCharacter", plain(callback), characterId);
}

void RequestFriends(Callback<const std::optional<Friends>&> callback) {
  plugin.ask("RequestFriends", reading(callback, asListFriends("friends_game")));
}

void RequestRecommendFriends(Callback<const std::optional<Friends>&> callback) {
  plugin.ask("RequestRecommendFriends", reading(callback, asListFriends("friends_recommend")));
}

void RequestAddFriend(int32_t userKey, Callback<> callback) {
  plugin.ask("RequestAddFriend", plain(callback), userKey);
}

void RequestUpdateFriendStatus(int32_t userKey, FriendStatus status, Callback<> callback) {
  plugin.ask("RequestUpdateFriendStatus", plain(callback), userKey, status);
}

void RequestSearchUsers(const std::string& nickname, Callback<const Friends&> callback) {
  plugin.ask("RequestSearchUsers", reading(callback, asListFriends("user_list")), nickname);
}

}  // namespace Tessly::User
