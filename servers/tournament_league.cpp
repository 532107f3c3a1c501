#include "servers/tournament_league.h"

#include <algorithm>
#include <utility>

#include "core/time_manager.h"
#include "data/records/first_map.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "net/messages/league_tournament.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/rankings.h"
#include "servers/strict.h"
#include "servers/tournament_loadout.h"
#include "servers/trade.h"

namespace servers {

namespace {

constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL;
constexpr int64_t rankers = 100;  // up to that rank the tables have rows of their own

}  // namespace

League::League(Servers& servers) : servers_(servers), number_(servers.clock.minutes()) {
  if (isStrict(servers)) begin(30);  // its matches are due half a minute after those of the cup
  servers.clock.every(1, [this] { go(); });
}

// --- its course

void League::begin(int64_t running) {
  applied.clear();
  brackets = {};
  isRewarded_ = false;
  isOn_ = true;
  ++number_;
  plan(servers_.clock.now() - running);
  go();
  announce();
}

void League::end() {
  if (std::exchange(isOn_, false) && servers_.clock.now() <= times.resultEnd) cancel();
}

void League::cancel() {
  P_GC_LEAGUE_TOURNAMENT_CANCEL message;
  message.tournamentID = info().tournamentID;
  for (const Player* player : servers_.accounts()) player->send(message);
}

void League::plan(int64_t start) {
  times.registerBegin = start;
  times.registerEnd = start + registration;
  int64_t at = times.matchBegin = times.registerEnd + pause;
  for (int32_t index = stages - 1; index >= 0; --index) {
    times.stageBegin[index] = at;
    times.stageEnd[index] = at + stageLength;
    at += stageLength + pause;
  }
  times.matchEnd = times.stageEnd[0];
  times.resultBegin = times.matchEnd + pause;
  times.resultEnd = times.resultBegin + showing;
}

void League::moveOn(int64_t seconds) {
  plan(times.registerBegin - seconds);
  go();
  announce();
}

void League::announce() const {
  for (const Player* player : servers_.accounts()) {
    if (hearsUnasked(*player)) tellSchedule(*player);
    player->send(info());
  }
}

int32_t League::stage() const {
  const int64_t now = servers_.clock.now();
  for (int32_t index = 0; index < stages; ++index)
    if (now >= times.stageBegin[index]) return index + 1;
  return stages;
}

void League::go() {
  if (!isOn_) return;
  const int64_t now = servers_.clock.now();
  if (brackets[0].seats.empty() && now >= times.registerEnd) draw();
  for (Knockout& bracket : brackets)
    bracket.go(servers_, {.playType = playType,
                          .mapID = firstMap,
                          .begins = times.stageBegin,
                          .ends = times.stageEnd,
                          .joining = joining,
                          .tellDefaultWin = tellDefaultWin<P_GC_LEAGUE_TOURNAMENT_NOTICE_DEFAULT_WIN>});
  if (now >= times.resultBegin && !std::exchange(isRewarded_, true)) reward();
  if (now > times.resultEnd) ContestTurn::passOn(servers_, Contest::league);
}

void League::draw() {
  int number = 40;
  for (Knockout& bracket : brackets) {
    std::vector<Player*> drawn;
    if (&bracket == &brackets.back())
      for (const auto& [player, rank] : applied) drawn.push_back(player);
    std::ranges::sort(drawn, {}, &Player::id);
    while (std::ssize(drawn) < players) drawn.push_back(&servers_.person(number++));
    bracket.draw(std::move(drawn));
  }
}

void League::reward() {
  for (const Knockout& bracket : brackets)
    for (const Knockout::Seat& seat : bracket.seats) {
      if (seat.stage > 1) continue;
      LeagueTrophies& trophies = seat.who->state<LeagueTrophies>();
      ++(seat.stage == 0 ? trophies.first : trophies.second);
    }
  for (const auto& [player, rank] : applied) {
    const Knockout::Seat* seat = brackets.back().find(*player);
    if (!seat) continue;
    const auto* row = tables().GetLeagueTournamentRewardInfo(seat->stage, rank, ladderPlaceOf(*player).people,
                                                             rank <= rankers, limitMode);
    if (!row) continue;
    for (const REWARD_ITEM_INFO& item : row->rewardItemInfoList)
      if (item.reward_ItemType > 0) mail(*player, item, "mail_contest");
  }
}

// Newcomers have none yet.
LeagueTrophies::LeagueTrophies(const Player& player) {
  if (player.kind == AccountKind::newPlayer) return;
  first = player.id % 3;
  second = player.id % 2;
}

// --- the players

bool League::apply(Player& player) {
  const int64_t now = servers_.clock.now();
  if (!isOn_ || now < times.registerBegin || now >= times.registerEnd || std::ssize(applied) >= players ||
      applied.contains(&player))
    return false;
  const auto [rank, people] = ladderPlaceOf(player);
  const auto* fee = tables().GetLeagueTournamentApplyInfo(rank, people, rank <= rankers);
  if (fee && !pay(player, fee->itemType, fee->itemValue, fee->itemInfo)) return false;
  applied[&player] = rank;
  return true;
}

int32_t League::bracketOf(const Player& player) {
  const auto found =
      std::ranges::find_if(brackets, [&](Knockout& one) { return one.find(player) != nullptr; });
  return found == brackets.end() ? -1 : static_cast<int32_t>(found - brackets.begin());
}

Player* League::rivalOf(Player& player) {
  const int32_t bracket = bracketOf(player);
  return bracket < 0 ? nullptr : brackets[bracket].rivalOf(player, stage());
}

void League::finish(Player& player, bool isWon) {
  for (Knockout& bracket : brackets) bracket.finish(player, isWon, stage());
}

// Each ladder grade has had tournaments before, and these have won the last ones.
Player& League::pastWinner(Servers& servers, int32_t grade, int32_t group) {
  return servers.person(grade * pastGroups + group);
}

// --- as the clients hear it. The league's times are told in seconds since midnight.

P_GC_LEAGUE_TOURNAMENT_INFO League::info() const {
  const int64_t midnight = servers_.clock.today();
  P_GC_LEAGUE_TOURNAMENT_INFO info;
  info.tournamentID = "league_" + std::to_string(number_);
  info.stage = stage();
  info.maxPlayerCount = players;
  info.maxStageCount = stages;
  info.mapID = firstMap;
  info.limitMode = limitMode;
  info.timestampForRegistrationBegin = times.registerBegin - midnight;
  info.timestampForRegistrationEnd = times.registerEnd - midnight;
  info.timestampForDoingMatchBegin = times.matchBegin - midnight;
  info.timestampForDoingMatchEnd = times.matchEnd - midnight;
  info.timestampForShowResultBegin = times.resultBegin - midnight;
  info.timestampForShowResultEnd = times.resultEnd - midnight;
  for (int32_t index = 0; index < stages; ++index) {
    info.timestampForStageBegin[index] = times.stageBegin[index] - midnight;
    info.timestampForStageEnd[index] = times.stageEnd[index] - midnight;
    info.timeForWaiting[index] = joining;
  }
  return info;
}

SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO League::schedule() const {
  SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO plan;
  if (!isOn_) return plan;
  const int64_t midnight = times.registerBegin / day * day;
  plan.userCount = players;
  plan.matchingWaitTime = joining;
  plan.startWeek = TimeManager::ToDayOfWeek(midnight);
  plan.registStartTime = times.registerBegin - midnight;
  plan.registEndTime = times.registerEnd - midnight;
  plan.matchStartTime = times.matchBegin - midnight;
  plan.matchEndTime = times.matchEnd - midnight;
  plan.round8StartTime = times.stageBegin[2] - midnight;
  plan.round8EndTime = times.stageEnd[2] - midnight;
  plan.round4StartTime = times.stageBegin[1] - midnight;
  plan.round4EndTime = times.stageEnd[1] - midnight;
  plan.finalStartTime = times.stageBegin[0] - midnight;
  plan.finalEndTime = times.stageEnd[0] - midnight;
  plan.resultGuideStartTime = times.resultBegin - midnight;
  plan.resultGuideEndTime = times.resultEnd - midnight;
  plan.isLimitmode = limitMode > 0;
  return plan;
}

P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO League::entryOf(Player& player) {
  P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO entry;
  entry.ladderGrade = player.record.ladder_grade;
  const auto found = applied.find(&player);
  if (found == applied.end()) return entry;
  entry.isApplyed = true;
  entry.tournamentGroupNumber = static_cast<int32_t>(brackets.size()) - 1;
  entry.rank = found->second;
  entry.peopleCount = ladderPlaceOf(player).people;
  Knockout& bracket = brackets.back();
  const Knockout::Seat* seat = bracket.find(player);
  if (!seat) return entry;
  entry.tindex = static_cast<int32_t>(seat - bracket.seats.data());
  entry.group = stage() < stages ? 1 : entry.tindex / playersInGroup + 1;
  entry.stage = seat->stage;
  entry.matchResult = bracket.resultOf(*seat);
  return entry;
}

// In the first stage the players are shown in two groups, later in one.
P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO League::table(int32_t bracket) const {
  P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO table;
  table.tournamentGroupNumber = bracket;
  table.groupCount = stage() < stages ? 1 : players / playersInGroup;
  table.playernumInGroup = stage() == 1 ? 2 : playersInGroup;
  table.isPlayingGame = brackets[bracket].isPlayed(playType);
  return table;
}

P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP League::group(int32_t bracket, int32_t number) const {
  bracket = std::clamp<int32_t>(bracket, 0, static_cast<int32_t>(brackets.size()) - 1);
  const P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO all = table(bracket);
  P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP group;
  group.tournamentGroupNumber = bracket;
  group.group = std::clamp(number, 1, all.groupCount);
  group.playernumInGroup = all.playernumInGroup;
  group.beginStage = stage();
  const auto& seats = brackets[bracket].seats;
  for (size_t i = 0, filled = 0; i < seats.size() && filled < size_t(all.playernumInGroup); ++i) {
    const Knockout::Seat& seat = seats[i];
    const bool isShown =
        stage() == stages ? i / playersInGroup + 1 == size_t(group.group) : seat.stage <= stage();
    if (!isShown) continue;
    USER_TOURNAMENT_PLAYER_INFO& shown = group.players[filled++] = seat.told(playType);
    shown.tournamentGroupNumber = bracket;
  }
  return group;
}

namespace {

League& leagueOf(const Player& player) { return player.servers.state<League>(); }

const OnLogin tell{[](Player& player) {
  if (leagueOf(player).isOn()) player.send(leagueOf(player).info());
}};

const ContestTurn turn{Contest::league, [](Servers& servers) { servers.state<League>().begin(); },
                       [](Servers& servers) { servers.state<League>().end(); }};

const Answer announced{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_INFO&) {
  if (leagueOf(player).isOn()) player.send(leagueOf(player).info());
}};

const Answer entry{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
  player.send(leagueOf(player).entryOf(player));
}};

const Answer table{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO&) {
  player.send(leagueOf(player).table(std::max(0, leagueOf(player).bracketOf(player))));
}};

const Answer group{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
  player.send(leagueOf(player).group(request.tournamentGroupNumber, request.group));
}};

const Answer bracketCount{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO&) {
  P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO reply;
  reply.tournamentGroupNumber = static_cast<int32_t>(leagueOf(player).brackets.size());
  player.send(reply);
}};

const Answer apply{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_APPLY&) {
  P_GC_LEAGUE_TOURNAMENT_APPLY reply;
  reply.result = leagueOf(player).apply(player);
  reply.ladderGrade = player.record.ladder_grade;
  const auto [rank, people] = ladderPlaceOf(player);
  reply.rank = rank;
  reply.peopleCount = people;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// The character that the player takes into that stage.
USER_ITEM_CHARACTER characterOf(Player& player, int32_t stage) {
  const auto& saved = player.state<TournamentLoadouts>().league;
  const auto loadout = std::ranges::find(saved, stage, &USER_TOURNAMENT_EQUIP_INFO::stage);
  return loadout == saved.end() ? player.equip.character : characterOf(player, *loadout);
}

const Answer opponent{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_GET_OPPONENT&) {
  Player* rival = leagueOf(player).rivalOf(player);
  if (!rival) return player.refuse(PACKET_ERROR_CODE::ERROR_LEAGUE_TOURNAMENT_GET_OPPONENT);
  P_GC_LEAGUE_TOURNAMENT_GET_OPPONENT reply;
  reply.accountSeq = rival->id;
  reply.stage = leagueOf(player).stage();
  const USER_ITEM_CHARACTER character = characterOf(*rival, reply.stage);
  reply.characterID = character.iteminfo_char_ID;
  reply.characterGrade = character.grade;
  reply.characterExp = static_cast<int32_t>(character.exp);
  player.send(reply);
}};

const Answer finalists{[](Player& player, const P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO& request) {
  const auto group = leagueOf(player).group(request.tournamentGroupNumber, 1);
  const auto finalist = [&](size_t place) {
    Player* one = player.servers.find(group.players[place].accountSeq);
    return one ? characterOf(*one, 1) : USER_ITEM_CHARACTER();
  };
  const USER_ITEM_CHARACTER left = finalist(0), right = finalist(1);
  P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO reply;
  reply.leftAccountSeq = group.players[0].accountSeq;
  reply.rightAccountSeq = group.players[1].accountSeq;
  reply.leftCharacterID = left.iteminfo_char_ID;
  reply.leftCharacterGrade = left.grade;
  reply.rightCharacterID = right.iteminfo_char_ID;
  reply.rightCharacterGrade = right.grade;
  player.send(reply);
}};

const Answer winners{[](Player& player, const P_CG_LEAGUE_TOURNAMENT_WINNER& request) {
  constexpr int32_t grades = 8;
  if (request.rankLadderGrade < 1 || request.rankLadderGrade > grades)
    return player.refuse(PACKET_ERROR_CODE::ERROR_LEAGUE_TOURNAMENT_WINNER);
  P_GC_LEAGUE_TOURNAMENT_WINNER reply;
  reply.rankLadderGrade = request.rankLadderGrade;
  for (int32_t group = 0; group < League::pastGroups; ++group)
    reply.accountSeq[group] = League::pastWinner(player.servers, reply.rankLadderGrade, group).id;
  player.send(reply);
}};

const ContestMatches matches{
    playType,
    {.rivalOf = [](Player& player) -> Player* {
       League& league = leagueOf(player);
       const int32_t bracket = league.bracketOf(player);
       return bracket < 0 ? nullptr : league.brackets[bracket].rivalToMeet(player, league.stage());
     },
     .isOver = [](Player& player, bool isWon) { leagueOf(player).finish(player, isWon); },
     .loadoutOf = [](Player& player) -> const USER_TOURNAMENT_EQUIP_INFO* {
       const auto& saved = player.state<TournamentLoadouts>().league;
       const int32_t stage = leagueOf(player).stage();
       const auto found = std::ranges::find(saved, stage, &USER_TOURNAMENT_EQUIP_INFO::stage);
       return found == saved.end() ? nullptr : &*found;
     }}};

}  // namespace
}  // namespace servers
