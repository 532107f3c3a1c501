#include "servers/team_tag.h"

#include <algorithm>

#include "data/records/define.h"
#include "data/records/first_map.h"
#include "data/records/rows_lobby_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_snapshot.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/tournament.h"
#include "servers/tournament_loadout.h"

namespace servers {

namespace {

using Error = PACKET_ERROR_CODE;
constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_TEAM_TAG_INDIVIDUAL;

TeamTag::Entry& entryOf(Player& player) { return player.state<TeamTag::Entry>(); }
bool isPerson(const Player& player) { return player.kind != AccountKind::other; }
TeamTag& teamTagOf(const Player& player) { return player.servers.state<TeamTag>(); }

// The game that the player's group plays now.
std::shared_ptr<HostedMatch> matchOf(Player& player) {
  const TeamTag::Group* own = teamTagOf(player).groupOf(player);
  const auto& all = player.servers.state<Recordings>().byRoom;
  const auto found = own ? all.find(own->room) : all.end();
  return found == all.end() ? nullptr : found->second->match.lock();
}

}  // namespace

int32_t TeamTag::Group::current(int32_t team) const {
  for (int32_t i = team * teamSize; i < (team + 1) * teamSize; ++i)
    if (!defeated[i]) return i;
  return -1;
}

TeamTag::TeamTag(Servers& servers) : servers_(servers) {
  TEAM_TAG_TOURNAMENT& tournament = info._teamTagTournament;
  tournament._playerCount = 2 * teamSize;
  tournament._maxStageCount = 5;
  tournament._mapID = firstMap;
  tournament._matchingWaitTime = waiting;
  tournament._roundBreakTIme = 1;
  plan(servers.clock.now() - 60);
  servers.clock.every(1, [this] { go(); });
}

void TeamTag::plan(int64_t start) {
  TEAM_TAG_TOURNAMENT& tournament = info._teamTagTournament;
  tournament._teamTagStartTime = start;
  for (TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& times : info._matchTimeInfos) {
    times._registStartTime = start;
    times._registEndTime = start + registration;
    times._matchStartTime = times._registEndTime + matching;
    times._matchEndTime = times._resultGuideStartTime = times._matchStartTime + playing;
    times._resultGuideEndTime = times._matchEndTime + guide;
    start += dayLength;
  }
  tournament._teamTagEndTime = tournament._rewardStartTime = start;
  tournament._rewardEndTime = start + rewarding;
}

const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& TeamTag::day() const {
  const int64_t passed = servers_.clock.now() - info._teamTagTournament._teamTagStartTime;
  return info
      ._matchTimeInfos[std::clamp<int64_t>(passed / dayLength, 0, std::ssize(info._matchTimeInfos) - 1)];
}

void TeamTag::moveTo(int64_t time) {
  const int64_t moved = time - servers_.clock.now();
  plan(info._teamTagTournament._teamTagStartTime - moved);
  go();
  P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT told;
  told._teamTagInfo = info;
  for (const Player* player : servers_.accounts()) player->send(told);
}

bool TeamTag::apply(Player& player) {
  const int64_t now = servers_.clock.now();
  TEAM_TAG_USER_INFO& entry = entryOf(player).info;
  if (now < day()._registStartTime || now > day()._registEndTime || entry._applyed) return false;
  entry._applyed = true;
  return true;
}

void TeamTag::go() {
  const int64_t now = servers_.clock.now();
  if (now >= info._teamTagTournament._rewardEndTime) {  // the next one begins
    for (Player* player : servers_.accounts()) entryOf(*player) = {.equip = entryOf(*player).equip};
    return moveTo(info._teamTagTournament._teamTagStartTime);
  }
  const auto today = static_cast<int32_t>(&day() - info._matchTimeInfos.data());
  if (std::exchange(day_, today) != today) beginDay();
  if (now >= info._teamTagTournament._rewardStartTime) return offerRewards();
  if (groups.empty() && now >= day()._matchStartTime && now < day()._matchEndTime) formGroups();
  for (Group& group : groups)
    if (!group.isOver()) goOn(group);
}

void TeamTag::beginDay() {
  groups.clear();
  for (Player* player : servers_.accounts()) {
    TEAM_TAG_USER_INFO& entry = entryOf(*player).info;
    entry._applyed = false;
    entry._groupId = -1;
  }
}

void TeamTag::offerRewards() {
  const bool isTime = servers_.clock.now() < info._teamTagTournament._rewardEndTime;
  for (Player* player : servers_.accounts()) {
    Entry& entry = entryOf(*player);
    entry.info._rewarded = isTime && entry.info._score > 0 && !entry.isRewarded;
  }
}

// The games that are missing at the end of the day are not played, so that it may end in a draw.
void TeamTag::goOn(Group& group) {
  const int64_t now = servers_.clock.now();
  if (now >= day()._matchEndTime) {
    if (group.isPlaying)
      endMatchOf(*group.players[group.current(0)], *group.players[group.current(1)], playType);
    group.isTimeUp = true;
  } else if (!group.isPlaying && now >= group.begins[group.stage - 1] + waiting) {
    beginGame(group);
  }
}

// The places are filled in an order that puts the first two players who have applied into different teams, so
// that they meet in the first game.
void TeamTag::formGroups() {
  std::vector<Player*> applied;
  for (Player* player : servers_.accounts())
    if (entryOf(*player).info._applyed) applied.push_back(player);
  constexpr std::array<int32_t, 2 * teamSize> order{0, 3, 1, 4, 2, 5};
  const size_t count = std::max<size_t>((applied.size() + order.size() - 1) / order.size(), 1);
  size_t next = 0;  // of those who have applied
  for (size_t number = 0; number < count; ++number) {
    Group& group = groups.emplace_back();
    group.id = static_cast<int32_t>(number) + 1;
    group.begins[0] = day()._matchStartTime;
    group.redBegins = servers_.chance.between(0, 1) == 1;
    for (const int32_t place : order) {
      const int stranger = 300 + static_cast<int>(number * order.size()) + place;
      group.players[place] = next < applied.size() ? applied[next++] : &servers_.person(stranger);
      if (isPerson(*group.players[place])) entryOf(*group.players[place]).info._groupId = group.id;
    }
  }
}

TeamTag::Group* TeamTag::groupOf(const Player& player) {
  for (Group& group : groups)
    if (std::ranges::count(group.players, &player) > 0) return &group;
  return nullptr;
}

void TeamTag::beginGame(Group& group) {
  const std::array<int32_t, 2> places{group.current(0), group.current(1)};
  const auto isMissing = [&group](int32_t place) {
    Player& player = *group.players[place];
    return isPerson(player) && !group.present.contains(&player);
  };
  // If neither has come, lots decide.
  const size_t spared = isMissing(places[0]) && isMissing(places[1]) ? servers_.chance.between(0, 1) : 2;
  for (size_t team = 0; team < places.size(); ++team) {
    if (!isMissing(places[team]) || team == spared) continue;
    group.players[places[1 - team]]->send(P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN());
    return defeat(group, places[team]);
  }
  const HostedMatch::Seating seating{group.players[places[0]], group.players[places[1]]};
  for (const int32_t place : places) {
    Player* const player = group.players[place];
    if (const auto last = HostedMatch::of(*player); last && !last->IsOver()) return;
    if (const auto& equip = entryOf(*player).equip; isComplete(equip))
      lendFor(*player, equipmentOf(*player, equip));
  }
  group.isPlaying = true;
  if (!HostedMatch::open(servers_, playType, info._teamTagTournament._mapID, seating))
    return defeat(group, places[servers_.chance.between(0, 1)]);
  const auto& [room, recording] = servers_.state<Recordings>().newest();
  group.room = room;
  group.roomStart = recording->roomStartTime;
  for (Player* player : group.present)
    if (std::ranges::count(seating, player) == 0)
      for (const auto& message : recording->announcement)
        if (player->connection) player->connection->sendBytes(message);
  group.present.clear();
}

void TeamTag::defeat(Group& group, int32_t place) {
  group.defeated[place] = true;
  group.isPlaying = false;
  group.room = group.roomStart = -1;
  const int32_t winner = group.current(place < teamSize ? 1 : 0);
  if (isPerson(*group.players[place])) ++entryOf(*group.players[place]).info._loseCount;
  if (winner >= 0 && isPerson(*group.players[winner])) {
    TEAM_TAG_USER_INFO& entry = entryOf(*group.players[winner]).info;
    ++entry._winCount;
    ++entry._score;
  }
  if (group.isOver()) return;
  group.begins[group.stage++] = servers_.clock.now();
  group.redBegins = servers_.chance.between(0, 1) == 1;
}

void TeamTag::finish(Player& player, bool isWon) {
  Group* group = groupOf(player);
  if (!group || !group->isPlaying) return;  // the rival's end of the game has been booked already
  const auto place =
      static_cast<int32_t>(std::ranges::find(group->players, &player) - group->players.begin());
  const int32_t team = place / teamSize;
  if (group->current(team) == place) defeat(*group, isWon ? group->current(1 - team) : place);
}

// Players who come after the game has begun are shown it at once.
void TeamTag::join(Group& group, Player& player) {
  if (!group.isPlaying) {
    group.present.insert(&player);
    return tellRoom(group);
  }
  P_GC_JOIN_TEAM_TAG_ROOM reply;
  reply._info = describe(group);
  player.send(reply);
  const auto& all = servers_.state<Recordings>().byRoom;
  if (const auto found = all.find(group.room); found != all.end())
    for (const auto& message : found->second->announcement) player.connection->sendBytes(message);
}

void TeamTag::tellRoom(const Group& group) const {
  P_GC_JOIN_TEAM_TAG_ROOM told;
  told._info = describe(group);
  for (const Player* player : group.present) player->send(told);
}

void TeamTag::leave(Player& player) {
  if (Group* const group = groupOf(player); group && group->present.erase(&player) > 0) tellRoom(*group);
  if (const auto match = matchOf(player)) match->stopWatching(player);
}

TEAM_TAG_TOURNAMENT_GROUP_INFO TeamTag::describe(const Group& group) const {
  TEAM_TAG_TOURNAMENT_GROUP_INFO told;
  told._groupId = group.id;
  told._stage = group.stage;
  told._playingGame = group.isPlaying ? 1 : 0;
  told._firstTurn = group.redBegins;
  told._timestampForStageBegin = group.begins;
  told._timeForWaiting.fill(waiting);
  told._timestampForStageEnd.fill(day()._matchEndTime);
  for (size_t i = 0; i < group.players.size(); ++i) {
    Player& player = *group.players[i];
    TEAM_TAG_TOURNAMENT_PLAYER_INFO& shown = told._players[i];
    const bool plays =
        group.isPlaying && static_cast<int32_t>(i) == group.current(static_cast<int32_t>(i) / teamSize);
    shown._accountSeq = player.id;
    shown._nickName = player.userInfo.nickName;
    shown._exp = player.userInfo.exp;
    shown._characterID = player.equip.character.iteminfo_char_ID;
    shown._winState = group.defeated[i] ? 1 : 0;
    shown._playerState = !isPerson(player) || group.present.contains(&player) ? 1 : 0;
    shown._gameserverID = plays ? Servers::gameServerId : -1;
    shown._gameroomID = plays ? group.room : -1;
    shown._roomStartTime = plays ? group.roomStart : -1;
  }
  return told;
}

namespace {

const Answer schedule{[](Player& player, const P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT&) {
  P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT reply;
  reply._teamTagInfo = teamTagOf(player).info;
  player.send(reply);
}};

const Answer entry{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_USER_INFO& request) {
  P_GC_TEAM_TAG_TOURNAMENT_USER_INFO reply;
  reply._flag = request._flag;
  reply._info = entryOf(player).info;
  player.send(reply);
}};

// Players without a group ask for -1, and are shown the first one.
const Answer group{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO& request) {
  TeamTag& teamTag = teamTagOf(player);
  P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO reply;
  reply._flag = request._flag;
  const auto asked = std::ranges::find(teamTag.groups, std::max(request._groupID, 1), &TeamTag::Group::id);
  if (asked != teamTag.groups.end()) reply._info = teamTag.describe(*asked);
  player.send(reply);
}};

const Answer apply{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_APPLY&) {
  const REWARD_ITEM_INFO& price = tables()._teamTagApplyInfo->_applyItemInfo;
  if (player.wallet.gold_value < price.reward_iteminfo_value || !teamTagOf(player).apply(player))
    return player.refuse(Error::ERROR_TEAM_TAG_TOURNAMENT_APPLY);
  player.wallet.gold_value -= price.reward_iteminfo_value;
  P_GC_TEAM_TAG_TOURNAMENT_APPLY reply;
  reply._result = true;
  reply._walletInfo = player.wallet;
  player.send(reply);
}};

const Answer equip{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_EQUIP& request) {
  if (!isComplete(request._equipInfo)) return player.refuse(Error::ERROR_USER_TEAM_TAG_TOURNAMENT_EQUIP);
  entryOf(player).equip = request._equipInfo;
  player.send(P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP());
}};

const Answer equipped{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO&) {
  P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO reply;
  reply._equipInfo = entryOf(player).equip;
  player.send(reply);
}};

const Answer joinRoom{[](Player& player, const P_CG_JOIN_TEAM_TAG_ROOM&) {
  TeamTag::Group* own = teamTagOf(player).groupOf(player);
  if (!own || own->isOver()) return player.refuse(Error::ERROR_TEAM_TAG_TOURNAMENT_JOIN);
  teamTagOf(player).join(*own, player);
}};

const Answer joinDirectly{[](Player& player, const P_CG_JOIN_DIRECT_ROOM&) {
  if (const auto match = matchOf(player)) return match->letIn(player);
  player.refuse(Error::ERROR_TEAM_TAG_TOURNAMENT_JOIN);
}};

const Answer observe{[](Player& player, const P_CG_DIRECT_OBSERVE_DATA_INFO&) {
  if (const auto match = matchOf(player))
    match->watch(player);
  else
    player.send(P_GC_EXIT_TEAM_TAG_OBSERVE());
}};

const Answer reward{[](Player& player, const P_CG_TEAM_TAG_TOURNAMENT_REWARD&) {
  TeamTag::Entry& entry = entryOf(player);
  if (!entry.info._rewarded) return player.refuse(Error::ERROR_TEAM_TAG_TOURNAMENT_REWARD);
  entry.info._rewarded = false;
  entry.isRewarded = true;
  const TEAM_TAG_REWARD_INFO* best = nullptr;
  for (const TEAM_TAG_REWARD_INFO& row : tables()._dicTeamTagRewardInfos)
    if (row._point <= entry.info._score && (!best || row._point > best->_point)) best = &row;
  P_GC_TEAM_TAG_TOURNAMENT_REWARD reply;
  for (size_t i = 0; best && i < reply._rewardInfo.size(); ++i) {
    const REWARD_ITEM_INFO& item = best->_rewardInfos[i];
    if (item.reward_ItemType <= 0) continue;
    mail(player, item);
    reply._rewardInfo[i].itemType = item.reward_ItemType;
    reply._rewardInfo[i].itemInfoID = item.reward_iteminfoID;
    reply._rewardInfo[i].itemValue = item.reward_iteminfo_value;
  }
  player.send(reply);
}};

const WebAnswer ranking("/friend/GetTeamTagRankList", [](const WebRequest& request) {
  constexpr int32_t others = 30;
  std::vector<std::pair<int32_t, const Player*>> all;
  for (int32_t number = 1; number <= others; ++number)
    all.emplace_back(34 - number, &request.servers.person(300 + number));
  for (Player* player : request.servers.accounts())
    if (const int32_t score = entryOf(*player).info._score; score > 0) all.emplace_back(score, player);
  std::ranges::stable_sort(all, std::greater(), [](const auto& one) { return one.first; });
  boost::json::array list;
  for (const auto& [score, player] : all) {
    boost::json::object one = describe(*player);
    one["rank"] = std::ssize(list) + 1;
    one["rankpoint"] = score;
    list.push_back(std::move(one));
  }
  return success({{"updateHour", 1}, {"lstUserInfo", list}});
});

const ContestMatches matches{
    playType,
    {.isOver = [](Player& player, bool isWon) { teamTagOf(player).finish(player, isWon); },
     .firstSlotOf =
         [](Player& blue) {
           const TeamTag::Group* group = teamTagOf(blue).groupOf(blue);
           return group && group->redBegins ? 1 : 0;
         }}};

}  // namespace
}  // namespace servers
