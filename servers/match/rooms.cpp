#include "servers/match/rooms.h"

#include "data/records/define.h"
#include "data/records/first_map.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "net/messages/friends.h"
#include "net/messages/matching.h"
#include "net/messages/packet_ids.h"
#include "servers/arena.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "servers/hardcore.h"
#include "servers/match/hosted_match.h"
#include "servers/match/loadouts.h"
#include "servers/owned_loadout.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/team_tag.h"
#include "servers/tournament.h"
#include "servers/tournament_loadout.h"

namespace servers {

namespace {

using Cause = Define::MatchingNoticeCause;
using Category = PlayTypeCategory;

struct Room {
  int32_t playType = 0, mapID = 0, size = 0;
  Player* host = nullptr;  // none: strangers who search
  HostedMatch::Seating seats{};
  std::map<int64_t, P_GC_SUGGEST_GUEST> invited{};  // by account
  std::vector<const Player*> guests{};              // by invitation
  bool isSearching = false;
  std::vector<int32_t> liked{};  // the maps that all who sit here like

  bool holds(const Player& player) const { return std::ranges::count(seats, &player) != 0; }
  int32_t freeSeat() const {  // -1: none
    const auto found = std::find(seats.begin(), seats.begin() + size, nullptr) - seats.begin();
    return found < size ? static_cast<int32_t>(found) : -1;
  }
};

struct Rooms {
  std::vector<std::shared_ptr<Room>> all;
};

auto& roomsOf(Servers& servers) { return servers.state<Rooms>().all; }

std::shared_ptr<Room> findRoom(Servers& servers, const std::function<bool(const Room&)>& test) {
  for (const auto& room : roomsOf(servers))
    if (test(*room)) return room;
  return {};
}

std::shared_ptr<Room> roomOf(Player& player) {
  return findRoom(player.servers, [&](const Room& room) { return room.holds(player); });
}

// None for what is no kind of match.
const Category* categoryOf(int32_t playType) {
  const Category* category = PlayTypeCategory::of(playType);
  return category && category->maxUserCount >= 2 ? category : nullptr;
}

// Friends meet for these. For all others the servers choose who meets.
bool takesGuests(const Category& category) {
  return category.isStandAlone || (category.isTeam && !category.isNationalWar && !category.isAI);
}

std::shared_ptr<Room> openRoom(Player& player, int32_t playType, int32_t mapID) {
  return roomsOf(player.servers)
      .emplace_back(new Room{playType, mapID, categoryOf(playType)->maxUserCount, nullptr, {&player}});
}

void notify(const Player& player, int32_t cause) {
  P_GC_MATCHING_NOTICE notice;
  notice.cause = cause;
  player.send(notice);
}

// What was ordered for the match is not paid, nor taken into another one.
void giveUp(Player& player, int32_t cause) {
  forgetOrder(player);
  notify(player, cause);
}

void tellSeats(const Room& room) {
  P_GC_FRIENDS_INFO info;
  std::ranges::transform(room.seats, info.friends.begin(), [](Player* one) { return one ? one->id : -1; });
  for (const Player* one : room.seats)
    if (one) one->send(info);
}

void start(Servers& servers, const std::shared_ptr<Room>& room) {
  const auto* contest = ContestMatches::of(room->playType);
  Player* const rival = contest && room->seats[0] ? contest->rivalOf(*room->seats[0]) : nullptr;
  // In a contest the rival is certain. If it is a player who has not come yet, the match waits.
  const bool isExpected = rival && rival->kind != AccountKind::other && !room->holds(*rival);
  if (isExpected && std::ranges::count(roomsOf(servers), room) > 0) {
    servers.clock.after(searchTime, [&servers, room] { start(servers, room); });
    return;
  }
  if (std::erase(roomsOf(servers), room) == 0) return;
  if (contest && !rival) return giveUp(*room->seats[0], Cause::MNC_START_FAILED);  // it is decided already
  if (isLively(servers) && room->isSearching && servers.chance.between(1, 5) == 1) {
    for (Player* one : room->seats)
      if (one) giveUp(*one, Cause::MNC_MATCHING_BREAKED);
    return;
  }
  if (!room->liked.empty()) room->mapID = servers.chance.among(room->liked);
  if (contest) {
    if (!room->seats[1]) room->seats[1] = rival;
    // An item may have been sold since it was chosen.
    for (Player* one : room->seats)
      if (const auto* loadout = one && contest->loadoutOf ? contest->loadoutOf(*one) : nullptr;
          loadout && ownsAll(*one, *loadout))
        lendFor(*one, equipmentOf(*one, *loadout));
  }
  if (HostedMatch::open(servers, room->playType, room->mapID, room->seats)) return;
  for (Player* one : room->seats)
    if (one) giveUp(*one, Cause::MNC_START_FAILED);
}

void leaveRoom(Player& player) {
  forgetOrder(player);
  const auto room = roomOf(player);
  if (!room) return;
  *std::ranges::find(room->seats, &player) = nullptr;
  const bool isHost = room->host == &player;
  const bool isFriend = std::erase(room->guests, &player) > 0 || isHost;
  // Friends search together or not at all.
  const bool ends =
      isHost || (isFriend && room->isSearching) || std::ranges::none_of(room->seats, std::identity());
  if (ends) std::erase(roomsOf(player.servers), room);
  if (!isFriend) return;
  for (Player* one : room->seats) {
    if (one && !isHost && (!ends || one == room->host)) notify(*one, Cause::MNC_GUEST_GONE);
    if (one && ends) giveUp(*one, isHost ? Cause::MNC_HOST_GONE : Cause::MNC_MATCHING_BREAKED);
  }
  if (!ends) tellSeats(*room);
}

bool canAfford(const Player& player, int32_t playType) {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(playType);
  const int64_t vey = player.wallet.vey_value;
  return !channel ||
         (vey >= channel->limitVeyMin && (channel->limitVeyMax <= 0 || vey <= channel->limitVeyMax));
}

bool takesStrangers(const Category& category) {
  return !category.isPractice && !category.isAI && !category.isStandAlone && !category.isGuildRaid;
}

// A seat beside others who search for the same match. None if nobody does.
std::shared_ptr<Room> joinStrangers(Player& player, int32_t playType, int32_t mapID) {
  const auto* contest = ContestMatches::of(playType);
  auto room = findRoom(player.servers, [&](const Room& other) {
    return other.isSearching && other.playType == playType && other.mapID == mapID &&
           (!contest || contest->rivalOf(player) == other.seats[0]);
  });
  if (room) room->seats[room->freeSeat()] = &player;
  return room;
}

// Who comes later leaves of the liked maps only those that they like, too.
void narrowLikes(Room& room, std::vector<int32_t> liked) {
  std::erase_if(liked, [&](int32_t map) {
    return !tables().GetMapLogicInfo(map) || (room.isSearching && !std::ranges::count(room.liked, map));
  });
  room.liked = std::move(liked);
}

}  // namespace

bool isSearching(Player& player, std::optional<int32_t> playType) {
  const auto room = roomOf(player);
  return room && room->isSearching && room->playType == playType.value_or(room->playType);
}

void searchMatch(Player& player, int32_t playType, int32_t mapID, std::vector<int32_t> liked) {
  Servers& servers = player.servers;
  const Category* category = categoryOf(playType);
  if (mapID <= 0) mapID = firstMap;
  auto room = roomOf(player);
  if (room && (room->isSearching || room->host != &player)) return;  // asked twice, or by a guest
  const auto* contest = ContestMatches::of(playType);
  const bool isDue =
      !contest || (contest->rivalOf && contest->rivalOf(player) && contest->mapNow(servers) == mapID);
  const bool isKnown = category && tables().GetMapLogicInfo(mapID) && isDue;
  // Who has left their room can't play by invitation, and guests play what they were invited to.
  if (!isKnown || HostedMatch::of(player) ||
      (room ? room->playType != playType || room->mapID != mapID : category->isStandAlone)) {
    leaveRoom(player);
    return player.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  }
  if (!canAfford(player, playType)) return giveUp(player, Cause::MNC_VEY_UNSUITABLE);
  if (category->guildType != Category::NoGuild && !mayPlayForGuild(player))
    return giveUp(player, Cause::MNC_GUILD_PLAY_OVER);

  if (!room && takesStrangers(*category)) room = joinStrangers(player, playType, mapID);
  if (!room) room = openRoom(player, playType, mapID);
  if (playType == Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2 ||
      playType == Define::PLAY_TYPE::PLAY_TYPE_GRADE_TEAM_4)
    narrowLikes(*room, std::move(liked));
  if (!takesStrangers(*category) || room->freeSeat() == -1) return start(servers, room);
  P_GC_WAIT_MATCH_TIME estimate;
  estimate.waitMatchTiemSec = static_cast<int32_t>(searchTime);
  player.send(estimate);
  if (!std::exchange(room->isSearching, true))
    servers.clock.after(searchTime, [&servers, room] { start(servers, room); });
}

namespace {

const Answer channelStats{[](Player& player, const P_CG_MATCH_CHANNEL_STATS&) {
  P_GC_MATCH_CHANNEL_STATS reply;
  for (const auto& room : roomsOf(player.servers)) {
    const auto waiting = std::ranges::count_if(room->seats, std::identity());
    if (room->isSearching)
      reply.matchChannelStats.push_back({room->playType, room->mapID, static_cast<int32_t>(waiting)});
  }
  reply.count = static_cast<int32_t>(reply.matchChannelStats.size());
  player.send(reply);
}};

const Answer autoMatch{[](Player& player, const P_CG_AUTO_MATCH& request) {
  const bool isForArena = request.playType == Define::PLAY_TYPE::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL;
  const auto ofArena = isForArena ? arenaEquipment(player) : std::nullopt;
  if ((request.isHardcore && !hardcoreOf(player).info.actived) || (isForArena && !ofArena) ||
      !orderStartItems(player, request.itemInfoID, request.userItemSeq_instance,
                       {request.guildItemBuyID, request.guildItemUseSeq}))
    return player.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  if (request.isHardcore) lendFor(player, hardcoreEquipment(player), true);
  if (ofArena) lendFor(player, *ofArena);
  searchMatch(player, request.playType, request.mapID,
              {request.mapPresetID.begin(), request.mapPresetID.end()});
}};

const Answer singleMatch{[](Player& player, const P_CG_SINGLE_MATCH& request) {
  if (!ContestMatches::of(request.playType) && !roomOf(player) && !HostedMatch::of(player) &&
      HostedMatch::open(player.servers, request.playType, std::max(request.mapID, firstMap), {&player}))
    return;
  player.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
}};

const Answer raid{[](Player& player, const P_CG_GUILD_RAID_MATCH& request) {
  const bool isOrdered = orderStartItems(player, request.itemInfoID, request.userItemSeq_instance,
                                         {request.guildItemBuyID, request.guildItemUseSeq});
  const auto team = isOrdered ? beginRaid(player, request) : std::nullopt;
  if (!team) {
    forgetOrder(player);
    return player.refuse(PACKET_ERROR_CODE::ERROR_GUILD_RAID_MATCH);
  }
  lendFor(player, *team);
  const GUILD_RAID_BOSS_INFO& boss = *tables().GetGuildRaidBossInfo(request.bossID);
  searchMatch(player, Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL, boss.mapId);
}};

const Answer leave{[](Player& player, const P_CG_LEAVE_MATCH&) {
  if (HostedMatch::of(player)) return notify(player, Cause::MNC_CANNOT_LEAVE_MATCH);
  leaveRoom(player);
  player.servers.state<TeamTag>().leave(player);
  notify(player, Cause::MNC_LEAVE_MATCH_SCENE);
}};

const OnLogout gone{leaveRoom};

// --- invitations

constexpr int64_t thinkingTime = 2;  // seconds until one of the made people has accepted

// None: nothing was offered, or the seat is gone.
std::optional<int32_t> takeOffer(Room& room, const Player& guest) {
  const auto offer = room.invited.extract(guest.id);
  if (!offer || room.isSearching || room.seats[offer.mapped().slot]) return {};
  return offer.mapped().slot;
}

void sit(Room& room, int32_t seat, Player& guest) {
  room.seats[seat] = &guest;
  room.guests.push_back(&guest);
  tellSeats(room);
}

// The people who are made from the seed have no client that could answer.
void acceptLater(Servers& servers, const std::shared_ptr<Room>& room, Player& guest) {
  servers.clock.after(thinkingTime, [&servers, room, &guest] {
    if (std::ranges::count(roomsOf(servers), room) == 0 || roomOf(guest)) return;
    if (const auto seat = takeOffer(*room, guest)) sit(*room, *seat, guest);
  });
}

// Who waits alone in a room of their own can still come.
bool isBusy(Player& guest) {
  const auto room = roomOf(guest);
  return HostedMatch::of(guest) ||
         (room && (room->isSearching || std::ranges::count_if(room->seats, std::identity()) > 1));
}

const Answer invite{[](Player& host, const P_CG_INVITE_GUEST& request) {
  const Category* category = categoryOf(request.pt);
  auto room = roomOf(host);
  if (!category || !takesGuests(*category) || HostedMatch::of(host) ||
      (room && (room->host != &host || room->isSearching || room->playType != request.pt ||
                room->mapID != request.mapID)))
    return host.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  if (!room) room = openRoom(host, request.pt, request.mapID);
  room->host = &host;

  Player* guest = host.servers.find(request.accountSeq);
  const bool isFree = request.slot > 0 && request.slot < room->size && !room->seats[request.slot];
  const bool isMade = guest && guest->kind == AccountKind::other;
  if (!isFree || !guest || guest == &host || !(isMade || guest->isOnline()) || isBusy(*guest))
    return notify(host, Cause::MNC_GUEST_GONE);
  // Of two who invite each other, one has to go to the other.
  if (const auto theirs = roomOf(*guest); theirs && theirs->invited.contains(host.id))
    return host.send(theirs->invited.at(host.id));
  P_GC_SUGGEST_GUEST& offer = room->invited[guest->id];
  offer.pt = request.pt;
  offer.mapID = request.mapID;
  offer.hostServerID = Servers::gameServerId;
  offer.hostID = host.id;
  offer.slot = request.slot;
  offer.mapPresetID = request.mapPresetID;
  if (isMade)
    acceptLater(host.servers, room, *guest);
  else
    guest->send(offer);
}};

// Somebody invites, and is gone before the player can come.
const Incident invited{[](Player& player) {
  P_GC_SUGGEST_GUEST offer;
  offer.pt = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  offer.mapID = firstMap;
  offer.hostServerID = Servers::gameServerId;
  offer.hostID = player.servers.person(0).id;
  offer.slot = 1;
  player.send(offer);
}};

// The seat is the one that was offered, whatever the guest asks for.
const Answer join{[](Player& guest, const P_CG_JOIN_HOST& request) {
  if (HostedMatch::of(guest)) return notify(guest, Cause::MNC_CANNOT_LEAVE_MATCH);
  leaveRoom(guest);
  const auto room = findRoom(guest.servers, [&](const Room& one) {
    return one.host && one.host->id == request.hostID && one.playType == request.pt &&
           one.mapID == request.mapID;
  });
  if (!room) return notify(guest, Cause::MNC_HOST_GONE);
  const auto seat = takeOffer(*room, guest);
  if (!seat || !canAfford(guest, room->playType) ||
      !orderStartItems(guest, request.itemInfoID, request.userItemSeq_instance,
                       {request.guildItemBuyID, request.guildItemUseSeq}))
    return notify(guest, Cause::MNC_JOIN_FAILED);
  sit(*room, *seat, guest);
}};

}  // namespace
}  // namespace servers
