// The friend service and the gift points between friends. The other people accept at once.
#include "servers/friends.h"

#include <algorithm>

#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"
#include "net/messages/friends.h"
#include "net/web/web_codes.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

constexpr int acquaintances = 3, admirers = 2, strangers = 12;

Friendships& friendships(Servers& servers) { return servers.state<Friendships>(); }

bool isFull(Player& player) {
  return std::ssize(friendships(player.servers).of(player)) >= setting(GLOBAL_DATA::MAX_FRIEND_COUNT);
}

// A friend is also told of the gifts between the two.
boost::json::object describeTo(Player& asker, const Player& user) {
  boost::json::object one = describe(user);
  const Friendships::Friends& friends = friendships(asker.servers).of(asker);
  if (const auto tie = friends.find(user.id); tie != friends.end()) {
    one["lastSendGPTime"] = tie->second.lastSendGPTime;
    one["received"] = tie->second.received;
  }
  return one;
}

WebReply users(Player& asker, const std::vector<const Player*>& found) {
  boost::json::array list;
  for (const Player* user : found)
    if (user->kind != AccountKind::noUser) list.push_back(describeTo(asker, *user));
  return success({{"lstUserInfo", list}});
}

const WebAnswer all("/friend/GetAllFriendList", [](const WebRequest& request) {
  Player& asker = request.player("userKey");
  std::vector<const Player*> found;
  for (const auto& [id, tie] : friendships(request.servers).of(asker))
    found.push_back(request.servers.find(id));
  return users(asker, found);
});

const WebAnswer waiting("/friend/GetFriendRequestList", [](const WebRequest& request) {
  Player& asker = request.player("userKey");
  std::vector<const Player*> found;
  for (const int64_t id : friendships(request.servers).whoAsk(asker))
    found.push_back(request.servers.find(id));
  return users(asker, found);
});

// The request does not tell who asks: everybody gets the same list, and the client leaves out the player's
// friends.
const WebAnswer recommended("/friend/GetFriendRecommendList", [](const WebRequest& request) {
  boost::json::array list;
  for (const Player* other : request.servers.accounts())
    if (other->kind != AccountKind::noUser) list.push_back(describe(*other));
  for (int number = 0; number < strangers; ++number)
    list.push_back(describe(request.servers.person(acquaintances + admirers + number)));
  return success({{"lstUserInfo", list}});
});

const WebAnswer byNumber("/friend/GetUsersInfo", [](const WebRequest& request) {
  Player& asker = request.player("userKey");
  std::vector<const Player*> found;
  const std::string keys = request.text("strListUserKey");
  for (const std::string_view key : engine::filledParts(keys, ","))
    if (const Player* user = request.servers.find(engine::toNumber<int64_t>(key).value_or(0)))
      found.push_back(user);
  return users(asker, found);
});

std::string lowered(std::string name) {
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return name;
}

const WebAnswer byName("/friend/GetUsersInfoByNickName", [](const WebRequest& request) {
  constexpr int alwaysThere = 200;
  for (int number = 0; number < alwaysThere; ++number) request.servers.person(number);
  const std::string name = lowered(request.text("recverUserNickName"));
  std::vector<const Player*> found;
  for (const Player* user : request.servers.met())
    if (lowered(user->userInfo.nickName.str()) == name) found.push_back(user);
  return users(request.player("userKey"), found);
});

const WebAnswer ask("/friend/RequestFriend", [](const WebRequest& request) {
  Player &asker = request.player("senderUserKey"), &other = request.player("recverUserKey");
  if (isFull(asker)) return failure(ResultType::ERROR_MAX_FRIEND_COUNT_MINE);
  if (isFull(other)) return failure(ResultType::ERROR_MAX_FRIEND_COUNT_YOURS);
  if (other.kind == AccountKind::other)
    befriend(asker, other);
  else if (&asker != &other && !friendships(request.servers).of(other).contains(asker.id))
    friendships(request.servers).whoAsk(other).insert(asker.id);
  return success();
});

const Incident asked{[](Player& player) {
  const Player& stranger = player.servers.person(int(player.chance.between(20, 90)));
  if (!friendships(player.servers).of(player).contains(stranger.id))
    friendships(player.servers).whoAsk(player).insert(stranger.id);
}};

const WebAnswer accept("/friend/AcceptFriend", [](const WebRequest& request) {
  Player &asked = request.player("userKey"), &other = request.player("acceptUserKey");
  const bool areFriends = friendships(request.servers).of(asked).contains(other.id);  // the other was quicker
  if (!areFriends) {
    if (!friendships(request.servers).whoAsk(asked).contains(other.id)) return failure(-1);
    if (isFull(asked)) return failure(ResultType::ERROR_MAX_FRIEND_COUNT_MINE);
    if (isFull(other)) return failure(ResultType::ERROR_MAX_FRIEND_COUNT_YOURS);
    befriend(asked, other);
  }
  return success({{"acceptUserKey", other.id}});
});

const WebAnswer deny("/friend/DenyFriend", [](const WebRequest& request) {
  const int64_t other = request.number("denyUserKey");
  friendships(request.servers).whoAsk(request.player("userKey")).erase(other);
  return success({{"denyUserKey", other}, {"redisResult", 0}});
});

const WebAnswer remove("/friend/DeleteFriend", [](const WebRequest& request) {
  Player &asker = request.player("userKey"), &other = request.player("deleteUserKey");
  friendships(request.servers).of(asker).erase(other.id);
  friendships(request.servers).of(other).erase(asker.id);
  return success({{"deleteUserKey", other.id}});
});

const Incident left{[](Player& player) {
  auto& friends = friendships(player.servers).of(player);
  if (friends.empty()) return;
  friendships(player.servers).of(*player.servers.find(friends.begin()->first)).erase(player.id);
  friends.erase(friends.begin());
}};

// --- gift points

// The other people do it a minute later.
void giveBack(Player& player, int64_t giver) {
  player.servers.clock.after(60, [&player, giver] {
    Friendships::Friends& friends = friendships(player.servers).of(player);
    if (const auto tie = friends.find(giver); tie != friends.end()) tie->second.received = true;
  });
}

const Answer sendPoint{[](Player& player, const P_CG_SEND_FRIEND_SPOINT& request) {
  Friendships::Friends& friends = friendships(player.servers).of(player);
  const auto tie = friends.find(request.friend_accountSeq);
  const int64_t now = player.servers.clock.now(), pause = setting(GLOBAL_DATA::LIMITTIME_SEND_MAIL_SPOINT);
  if (tie == friends.end() || now - tie->second.lastSendGPTime < pause)
    return player.refuse(PACKET_ERROR_CODE::ERROR_SEND_FRIEND_SPOINT);
  tie->second.lastSendGPTime = now;
  Player& other = *player.servers.find(tie->first);
  friendships(player.servers).of(other)[player.id].received = true;
  if (other.kind == AccountKind::other) giveBack(player, other.id);
  P_GC_SEND_FRIEND_SPOINT reply;
  reply.friend_accountSeq = tie->first;
  reply.sendTime = now;
  player.send(reply);
}};

const Answer receivePoint{[](Player& player, const P_CG_RECEIVE_FRIEND_SPOINT& request) {
  Friendships::Friends& friends = friendships(player.servers).of(player);
  const auto tie = friends.find(request.friend_accountSeq);
  if (tie == friends.end() || !tie->second.received)
    return player.refuse(PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL_SPOINT);
  tie->second.received = false;
  player.wallet.social_value += setting(GLOBAL_DATA::DEFAULT_SEND_SPOINT);
  P_GC_RECEIVE_FRIEND_SPOINT reply;
  reply.friend_accountSeq = tie->first;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- recommendations: a new player names who has brought them into the game

struct Recommendations {
  int64_t recommender = 0;         // who has brought the player
  std::vector<int64_t> brought;    // whom the player has brought
  std::array<bool, 2> achieved{};  // the rewards taken for their levels
};

void tellRecommendations(Player& player) {
  const Recommendations& held = player.state<Recommendations>();
  P_GC_USER_RECOMMEND_INFO reply;
  reply.recommendee_account_Seq = held.recommender;
  reply.achieved = held.achieved;
  const size_t count = std::min(held.brought.size(), reply.recommendInfo.size());
  for (size_t i = 0; i < count; ++i)
    reply.recommendInfo[i] = {held.brought[i], player.servers.find(held.brought[i])->userInfo.exp};
  player.send(reply);
}
const Answer recommendations{
    [](Player& player, const P_CG_USER_RECOMMEND_INFO&) { tellRecommendations(player); }};

// The sample account has brought two people.
const OnNewAccount hasBrought{[](Player& player) {
  if (player.kind == AccountKind::sample)
    player.state<Recommendations>().brought = {player.servers.person(0).id, player.servers.person(1).id};
}};

const Answer recommend{[](Player& player, const P_CG_RECOMMEND_USER& request) {
  const RECOMMEND_INFO& terms = *tables()._recommend_info;
  Recommendations& held = player.state<Recommendations>();
  Player* other = player.servers.find(request.recommend_account_Seq);
  if (!other || other == &player || held.recommender != 0)
    return player.refuse(PACKET_ERROR_CODE::ERROR_RECOMMEND_USER);
  if (std::ssize(other->state<Recommendations>().brought) >= terms.recommendMax)
    return player.refuse(PACKET_ERROR_CODE::ERROR_RECOMMEND_MAX_USER);
  held.recommender = other->id;
  other->state<Recommendations>().brought.push_back(player.id);
  P_GC_RECOMMEND_USER reply;
  reply.recommendee_account_Seq = other->id;
  reply.userMailInfo = mail(player, terms.rewardItemInfo);
  mail(*other, terms.rewardItemInfo);
  player.send(reply);
}};

const Answer achieve{[](Player& player, const P_CG_REWARD_RECOMMEND_ACHIEVE& request) {
  Recommendations& held = player.state<Recommendations>();
  for (int32_t target = 0; target < std::ssize(held.achieved); ++target) {
    const RECOMMEND_ACHIEVE_INFO* row = tables().GetRecommendAchieveInfo(target);
    if (!row || row->index != request.reward_index || held.achieved[target]) continue;
    const auto reached = std::ranges::count_if(held.brought, [&](int64_t id) {
      return tables().ExpToUserLevel(player.servers.find(id)->userInfo.exp) >= row->achieve_level;
    });
    if (reached < row->achieve_limit_value) break;
    held.achieved[target] = true;
    P_GC_REWARD_RECOMMEND_ACHIEVE reply;
    reply.achieved = held.achieved;
    reply.userMailInfo = mail(player, row->rewardItemInfo);
    return player.send(reply);
  }
  player.refuse(PACKET_ERROR_CODE::ERROR_REWARD_RECOMMEND_ACHIEVE);
}};

}  // namespace

Friendships::Friends& Friendships::of(Player& player) {
  const auto [place, isNew] = friends_.try_emplace(player.id);
  Friends& own = place->second;
  if (!isNew || player.kind == AccountKind::other || player.kind == AccountKind::noUser) return own;
  const int64_t most = setting(GLOBAL_DATA::MAX_FRIEND_COUNT);
  const int64_t count = player.kind == AccountKind::hoarder ? most : acquaintances;
  for (int64_t number = 0; number < count; ++number)
    own[player.servers.person(static_cast<int>(number)).id].received = number % 2 == 0;
  for (int number = 0; number < admirers; ++number)
    requests_[player.id].insert(player.servers.person(static_cast<int>(count) + number).id);
  return own;
}

std::set<int64_t>& Friendships::whoAsk(Player& player) {
  of(player);  // a new account gets its first requests with its first friends
  return requests_[player.id];
}

void befriend(Player& one, Player& other) {
  Friendships& all = friendships(one.servers);
  if (&one == &other) return;
  all.of(one).try_emplace(other.id);
  all.of(other).try_emplace(one.id);
  all.whoAsk(one).erase(other.id);
  all.whoAsk(other).erase(one.id);
}

int32_t pinOf(const Player& user) { return user.equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1]; }

boost::json::object describe(const Player& user) {
  // Two thirds of the made people say that they are here just now.
  const bool isHere = user.isOnline() || (user.kind == AccountKind::other && user.id % 3 != 0);
  const USER_INFO& info = user.userInfo;
  return {{"userkey", user.id},
          {"nickname", info.nickName.str()},
          {"exp", info.exp},
          {"mcc", info.mcc},
          {"sex", info.sex},
          {"vip_exp", user.privilege.vip_exp},
          {"guildseq", info.guildSeq},
          {"guildname", info.guildName.str()},
          {"picture_reject_flag", true},
          {"friend_search_flag", user.kind == AccountKind::other || info.friend_search_flag},
          {"detail_info_type", info.detail_info_type},
          {"iteminfo_char_ID", user.equip.character.iteminfo_char_ID},
          {"grade", user.equip.character.grade},
          {"login_time", isHere ? user.servers.clock.now() : info.logouttime},
          {"logout_time", info.logouttime},
          {"pin", pinOf(user)}};
}

void tellRanker(boost::json::object& row, const Player& user) {
  const USER_INFO& info = user.userInfo;
  row["userkey"] = user.id;
  row["nickname"] = info.nickName.str();
  row["mcc"] = info.mcc;
  row["guildseq"] = info.guildSeq;
  row["guildname"] = info.guildName.str();
  row["iteminfo_char_ID"] = user.equip.character.iteminfo_char_ID;
  row["grade"] = user.equip.character.grade;
}

}  // namespace servers
