// The rankings and their rewards. A ladder's round lasts a week, and the second one began on the day on which
// the servers were started: during the first one the schedule hides the league.
#include "servers/rankings.h"

#include <algorithm>
#include <map>

#include "data/records/rows_minigame.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "net/messages/mini_games.h"
#include "net/messages/rankings.h"
#include "net/messages/tournament.h"
#include "rules/board/season_map.h"
#include "servers/friends.h"
#include "servers/hardcore.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/match/recording.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int32_t normalRounds = 5, newbieRounds = 4, damageRounds = 7;  // of a season
constexpr int ranked = 140;                                              // how many other people are listed
constexpr int32_t people = 5200;                                         // in a ladder
constexpr int64_t mostPoints = 7000, pointsPerRank = 48;  // of the first, and between two of them

// --- the calendar

struct Calendar {
  explicit Calendar(Servers& servers)
      : start(servers.clock.today() - week), firstOddSeason(servers.clock.minutes()) {}
  const int64_t start;
  const int32_t firstOddSeason;
};

struct Round {
  int32_t season = 0, round = 0;
  bool operator==(const Round&) const = default;
};
Round roundNow(Servers& servers, int32_t rounds) {
  const int64_t passed = std::max<int64_t>(0, servers.clock.now() - servers.state<Calendar>().start) / week;
  return {int32_t(1 + passed / rounds), int32_t(1 + passed % rounds)};
}
Round before(Round round, int32_t rounds) {
  return round.round > 1 ? Round{round.season, round.round - 1} : Round{round.season - 1, rounds};
}

// This season's rounds, and the next one's if there is room for them.
void plan(Servers& servers, std::span<LADDER_SCHEDULE_INFO> all, int32_t rounds) {
  int32_t season = roundNow(servers, rounds).season, round = 1;
  for (LADDER_SCHEDULE_INFO& info : all) {
    info.season = season;
    info.round = round;
    info.startTime = servers.state<Calendar>().start + (int64_t(season - 1) * rounds + round - 1) * week;
    info.endTime = info.startTime + week;
    info.isFinal = round == rounds;
    info.desc = season % 2 == 1 ? "season_spring" : "season_autumn";
    if (round++ == rounds) {
      ++season;
      round = 1;
    }
  }
}

const Answer ladders{[](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
  P_GC_REFRESH_LADDER_RANK_SCHEDULE reply;
  plan(player.servers, reply.geniusSchedule, normalRounds);
  plan(player.servers, reply.newbieSchedule, newbieRounds);
  plan(player.servers, reply.damageSchedule, damageRounds);
  player.send(reply);
}};

int32_t roundsOf(const Player& player) {
  return player.record.ladderType == Define::LADDER_TYPE_NEWBIE ? newbieRounds : normalRounds;
}

// --- how somebody stands

int64_t pointsOfPerson(int number) { return std::max<int64_t>(0, mostPoints - number * pointsPerRank); }

// Behind the people who are listed, forty share each step of points.
int32_t rankOf(int64_t points) {
  const int64_t ahead = std::max<int64_t>(0, mostPoints - points + pointsPerRank - 1) / pointsPerRank;
  return int32_t(ahead < ranked ? ahead + 1 : std::min<int64_t>(people, ranked + 1 + (ahead - ranked) * 40));
}
int32_t rankOf(const Player& player) { return rankOf(player.record.ladder_point); }

int32_t gradeOf(int64_t points) {
  int32_t grade = Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BRONZE;
  for (const LADDER_POINT_REWARD& step : tables().CurrentSeasonLadderPointRewardInfos(1))
    if (step.LP <= points) grade = step.ladderGrade;
  return grade;
}

// Each step up the ladder is paid once, however often the player comes back to it.
void rankByPoints(Player& player) {
  USER_GAME_RECORD& record = player.record;
  record.ladder_grade = gradeOf(record.ladder_point);
  for (const LADDER_POINT_REWARD& step : tables().CurrentSeasonLadderPointRewardInfos(1)) {
    if (step.LP <= record.ladderPointReward || step.LP > record.ladder_point) continue;
    record.ladderPointReward = step.LP;
    for (const REWARD_ITEM_INFO& reward : step.rewardItemInfo)
      if (reward.reward_ItemType > 0) mail(player, reward, "mail_rank");
  }
}

// The end of a round. For the best it brings honours in the next one.
void keepStanding(USER_GAME_RECORD& record) {
  record.rewardLadderType = record.ladderType;
  record.rewardLadderGrade = record.ladder_grade;
  record.rewardLadderRank = rankOf(record.ladder_point);
  record.rewardLadderLp = record.ladder_point;
}

const OnNewAccount inPresentRound{[](Player& player) {
  USER_GAME_RECORD& record = player.record;
  if (player.kind == AccountKind::sample) record.ladder_point = 4850;
  if (player.kind == AccountKind::other)
    record.ladder_point = pointsOfPerson(int(player.id - player.servers.person(0).id));
  record.ladderPointReward = record.ladder_point;
  rankByPoints(player);
  const Round now = roundNow(player.servers, roundsOf(player)), paid = before(now, roundsOf(player));
  record.ladderSeason = now.season;
  record.ladderRound = now.round;
  record.rewardLadderSeason = paid.season;
  record.rewardLadderRound = paid.round;
  if (player.kind != AccountKind::other) return;
  keepStanding(record);
  // Some of the others, and the first of them, have been the best before.
  if (player.id % 40 == 1) player.equip.decoEquipInfo.topRankerCnt = 3;
}};

// --- rewards: each round is paid once, and only to who has played in it

// The ladder's rounds and the damage ladder's seasons in which the player was in a ranked match. There may be a
// match in the new one before the last one is paid.
struct Claim {
  std::vector<Round> rounds;
  std::vector<int32_t> damageSeasons;
};

void payOut(Player& player, std::span<const REWARD_ITEM_INFO> rewards, std::span<USER_MAIL_INFO> mails) {
  for (size_t i = 0; i < rewards.size() && i < mails.size(); ++i)
    if (rewards[i].reward_ItemType > 0) mails[i] = mail(player, rewards[i]);
}

// The first ranks have rewards of their own. All others' go by the step of the ladder, whose points are in
// `rankMax`, and newcomers' by how far up they are, in hundredths of a percent.
const LADDER_RANK_REWARD_INFO* rewardFor(const USER_GAME_RECORD& record, Round due, int64_t rank) {
  const bool isNewbie = record.ladderType == Define::LADDER_TYPE_NEWBIE;
  if (const auto* row = tables().GetLadderRewardInfo(due.season, due.round, double(rank), true, isNewbie))
    return row;
  for (const auto* row : tables().GetLadderRewardInfoList(due.season, due.round, false, isNewbie)) {
    const bool fits = isNewbie ? rank * 10'000 <= int64_t(row->rankMax) * people
                               : row->rankMin == record.ladder_grade && row->rankMax <= record.ladder_point;
    if (fits) return row;
  }
  return nullptr;
}

const Answer ladderReward{[](Player& player, const P_CG_USE_RANK_REWARD_LADDER&) {
  USER_GAME_RECORD& record = player.record;
  const Round now = roundNow(player.servers, roundsOf(player)), due = before(now, roundsOf(player));
  P_GC_USE_RANK_REWARD_LADDER reply;
  const bool isPaid = record.rewardLadderSeason == due.season && record.rewardLadderRound == due.round;
  reply.success = !isPaid && std::ranges::count(player.state<Claim>().rounds, due) > 0 ? 0 : 1;
  reply.ladderType = record.ladderType;
  reply.season = due.season;
  reply.round = due.round;
  reply.grade = record.ladder_grade;
  reply.score = record.ladder_point;
  reply.rank = rankOf(player);
  reply.peopleCount = people;
  if (reply.success == 0 && reply.rank == 1) ++player.equip.decoEquipInfo.topRankerCnt;
  const auto* reward = reply.success == 0 ? rewardFor(record, due, reply.rank) : nullptr;
  if (reward) payOut(player, reward->rewardItemInfo, reply.userMailInfo);
  record.ladderSeason = now.season;
  record.ladderRound = now.round;
  record.rewardLadderSeason = due.season;
  record.rewardLadderRound = due.round;
  keepStanding(record);
  reply.gameRecord = record;
  player.send(reply);
}};

struct Damage {
  explicit Damage(Player& player) {
    const int32_t season = roundNow(player.servers, damageRounds).season;
    if (player.kind == AccountKind::sample) best[season] = 26'400'000;
    paid = season - 1;
  }
  std::map<int32_t, int64_t> best;  // the highest damage of each season
  int32_t paid = 0;                 // the last season whose reward the player has taken
};

int64_t damageOfPerson(int number, int32_t round) {
  return 40'000'000 - number * 540'000 - (number * 7 + round * 5) % 9 * 900'000;
}

// The other people, and the asking player if they have a place.
std::vector<std::pair<int64_t, const Player*>> damageRanking(Player& asker, Round round) {
  std::vector<std::pair<int64_t, const Player*>> all;
  for (int number = 0; number < 60; ++number)
    all.emplace_back(damageOfPerson(number, round.round), &asker.servers.person(number));
  if (const int64_t best = asker.state<Damage>().best[round.season]; best > 0) all.emplace_back(best, &asker);
  std::ranges::stable_sort(all, std::greater(), [](const auto& one) { return one.first; });
  return all;
}

int64_t damageRank(Player& player, Round round) {
  const auto all = damageRanking(player, round);
  const auto me = std::ranges::find(all, &player, [](const auto& one) { return one.second; });
  return me == all.end() ? -1 : me - all.begin() + 1;
}

USER_DAMAGE_LADDER_INFO damageOf(Player& player) {
  Damage& held = player.state<Damage>();
  const Round now = roundNow(player.servers, damageRounds);
  USER_DAMAGE_LADDER_INFO info;
  info.season = now.season;
  info.rank = damageRank(player, now);
  info.maxDamage = held.best[now.season];
  info.resetTime = player.servers.state<Calendar>().start + int64_t(info.season) * damageRounds * week;
  info.isReward = held.best[info.season - 1] > 0 && held.paid < info.season - 1 &&
                  std::ranges::count(player.state<Claim>().damageSeasons, info.season - 1) > 0;
  return info;
}

const Answer damageInfo{[](Player& player, const P_CG_USER_DAMAGE_LADDER_INFO&) {
  P_GC_USER_DAMAGE_LADDER_INFO reply;
  reply.info = damageOf(player);
  player.send(reply);
}};

const Answer damageReward{[](Player& player, const P_CG_USER_DAMAGE_LADDER_REWARD&) {
  P_GC_USER_DAMAGE_LADDER_REWARD reply;
  Damage& held = player.state<Damage>();
  const bool isDue = damageOf(player).isReward;
  reply.success = isDue ? 0 : 1;
  reply.season = roundNow(player.servers, damageRounds).season - 1;
  reply.rank = damageRank(player, {reply.season, damageRounds});
  reply.score = held.best[reply.season];
  if (isDue) {
    held.paid = reply.season;
    std::array<USER_MAIL_INFO, 5> mails;
    if (const auto* row = tables().GetDamageLadderRewardByRank(reply.season, reply.rank))
      payOut(player, row->rewardItemInfo, mails);
  }
  reply.info = damageOf(player);
  player.send(reply);
}};

// --- the lists

boost::json::object entry(const Player& user, int64_t rank, int64_t points) {
  boost::json::object one = describe(user);
  one["rank"] = rank;
  one["rankpoint"] = points;
  one["score"] = points;
  return one;
}

WebReply ladderList(const WebRequest& request) {
  Player& asker = request.player("userKey");
  const int32_t own = asker.record.ladderPlayCount < USER_GAME_RECORD::placementMatches ? -1 : rankOf(asker);
  boost::json::array list;
  for (int64_t number = 0, rank = 1; number < ranked; ++number, ++rank) {
    const auto add = [&](const Player& user, int64_t points) {
      boost::json::object one = entry(user, rank, points);
      one["LadderGrade"] = gradeOf(points);
      list.push_back(one);
    };
    if (rank == own) {
      add(asker, asker.record.ladder_point);
      ++rank;
    }
    add(request.servers.person(int(number)), pointsOfPerson(int(number)));
  }
  return success({{"peopleCount", people},
                  {"myRank", own},
                  {"myScore", asker.record.ladder_point},
                  {"lstUserInfo", list}});
}
const WebAnswer genius("/friend/GetGeniusLadderRankList", ladderList);
const WebAnswer newbie("/friend/GetNewbieLadderRankList", ladderList);

const WebAnswer place("/friend/GetUserLadderInfo", [](const WebRequest& request) {
  Player& user = request.player("userKey");
  const auto& accounts = request.servers.accounts();
  const int64_t points = user.record.ladder_point;
  // The player who has signed in has a place among the other people, and moves those behind by one.
  const bool isBehind =
      user.kind == AccountKind::other && !accounts.empty() && accounts.front()->record.ladder_point >= points;
  return success({{"curWeekLadderGrade", gradeOf(points)},
                  {"curWeekLadderGroup", 1},
                  {"curWeekLadderRank", rankOf(points) + (isBehind ? 1 : 0)},
                  {"curWeekLadderPeopleCount", people},
                  {"curWeekLadderPoint", points > 0 ? points : -1}});
});

const WebAnswer damage("/friend/GetDamageLadderRankList", [](const WebRequest& request) {
  Player& asker = request.player("userKey");
  boost::json::array list;
  const Round round{int32_t(request.number("season")), int32_t(request.number("round"))};
  for (const auto& [best, user] : damageRanking(asker, round))
    list.push_back(entry(*user, std::ssize(list) + 1, best));
  return success({{"myScore", asker.state<Damage>().best[round.season]}, {"lstUserInfo", list}});
});

// Ten others, and the player among them from the first match on.
WebReply hardcoreList(const WebRequest& request, int64_t step, int64_t USER_HARDCORE_INFO::* points) {
  Player& asker = request.player("userKey");
  const USER_HARDCORE_INFO& own = hardcoreOf(asker).info;
  std::vector<std::pair<int64_t, const Player*>> all;
  for (int number = 0; number < hardcoreOthers; ++number)
    all.emplace_back(step * (hardcoreOthers - number), &request.servers.person(number + 41));
  const bool hasPlayed = own.hardcorePlayCount > 0;
  if (hasPlayed) all.emplace_back(own.*points, &asker);
  std::ranges::stable_sort(all, std::greater(), [](const auto& one) { return one.first; });
  int64_t ownRank = -1;
  boost::json::array list;
  for (const auto& [score, user] : all) {
    list.push_back(entry(*user, std::ssize(list) + 1, score));
    if (user == &asker) ownRank = std::ssize(list);
  }
  return success({{"myRank", ownRank},
                  {"peopleCount", std::ssize(list)},
                  {"myScore", hasPlayed ? own.*points : -1},
                  {"lstUserInfo", list}});
}
const WebAnswer hardcoreBest("/friend/GetHardcoreMaxLadderRankList", [](const WebRequest& request) {
  return hardcoreList(request, hardcorePointsPerRank, &USER_HARDCORE_INFO::hardcorePointMax);
});
const WebAnswer hardcoreNow("/friend/GetHardcoreCurLadderRankList", [](const WebRequest& request) {
  return hardcoreList(request, 60, &USER_HARDCORE_INFO::hardcorePoint);
});

int64_t veyOfPerson(int number) { return int64_t(90 - number) * 12'500'000; }

// The request does not tell who asks, so all who have signed in are listed.
const WebAnswer assets("/friend/GetAssetRankList", [](const WebRequest& request) {
  std::vector<std::pair<int64_t, const Player*>> all;
  for (int number = 0; number < 60; ++number)
    all.emplace_back(veyOfPerson(number), &request.servers.person(number));
  for (const Player* user : request.servers.accounts())
    if (user->kind != AccountKind::noUser) all.emplace_back(user->wallet.vey_value, user);
  std::ranges::stable_sort(all, std::greater(), [](const auto& one) { return one.first; });
  boost::json::array list;
  for (const auto& [vey, user] : all) list.push_back(entry(*user, std::ssize(list) + 1, vey));
  return success({{"lstUserInfo", list}, {"rate", 12}});
});

const WebAnswer lastWeek("/friend/GetLastWeekRanker", [](const WebRequest& request) {
  boost::json::array season, assets;
  for (int number = 0; number < 3; ++number) {
    const Player& user = request.servers.person(number);
    season.push_back(entry(user, number + 1, pointsOfPerson(number)));
    assets.push_back(entry(user, number + 1, veyOfPerson(number)));
  }
  return success({{"lastWeekSeasonRanker", season}, {"lastWeekAssetRanker", assets}});
});

// --- the odd ranking: five days of matches, an hour of counting, and the rest of the week for the reward

constexpr int32_t groupSize = 30, pointsForOddWin = 30;

ODD_RANK_SCHEDULE oddSchedule(Servers& servers) {
  ODD_RANK_SCHEDULE times;
  const Calendar& calendar = servers.state<Calendar>();
  const int64_t passed = std::max<int64_t>(0, servers.clock.now() - calendar.start) / week;
  times.season = int32_t(calendar.firstOddSeason + passed);
  times.runStartTime = calendar.start + passed * week;
  times.runEndTime = times.coolStartTime = times.runStartTime + 5 * day;
  times.coolEndTime = times.rewardStartTime = times.runEndTime + hour;
  times.rewardEndTime = times.runStartTime + week;
  times.cutLineCount = 10;
  return times;
}

struct OddSeason {
  int32_t season = 0;
  USER_ODD_RANK_INFO info;
};

// The player's place in the present season. There is no group before the first match.
USER_ODD_RANK_INFO& oddPlaceOf(Player& player) {
  OddSeason& held = player.state<OddSeason>();
  const int32_t season = oddSchedule(player.servers).season;
  if (held.season != season) held = {season, {.group = -1}};
  return held.info;
}

// Of the group's other people, who are numbered from 1.
int32_t oddPointsOf(int32_t other) { return 25 * (groupSize - other); }

// A player with as many points as somebody else stands before them.
int32_t oddRankOf(Player& player) {
  const int32_t points = oddPlaceOf(player).scoreTotal;
  int32_t rank = 1;
  while (rank < groupSize && oddPointsOf(rank) > points) ++rank;
  return rank;
}

const Answer oddPlace{[](Player& player, const P_CG_REFRESH_ODD_RANK_USER_INFO&) {
  P_GC_REFRESH_ODD_RANK_USER_INFO reply;
  reply.info = oddPlaceOf(player);
  player.send(reply);
}};

const Answer oddTimes{[](Player& player, const P_CG_REFRESH_ODD_RANK_SCHEDULE&) {
  P_GC_REFRESH_ODD_RANK_SCHEDULE reply;
  reply.info = oddSchedule(player.servers);
  player.send(reply);
}};

// All even ranks have the same reward.
const ODD_RANK_REWARD& oddRewardFor(int32_t rank) {
  if (rank % 2 == 1)
    for (const ODD_RANK_REWARD& row : tables()._listOddRankingReward)
      if (row.min <= rank && rank <= row.max) return row;
  return *tables()._evenRankingReward;
}

const Answer oddReward{[](Player& player, const P_CG_ODD_RANK_REWARD&) {
  USER_ODD_RANK_INFO& place = oddPlaceOf(player);
  P_GC_ODD_RANK_REWARD reply;
  reply.scheduleInfo = oddSchedule(player.servers);
  const int64_t now = player.servers.clock.now();
  if (place.group < 0 || place.rewarded > 0 || now < reply.scheduleInfo.rewardStartTime)
    return player.refuse(PACKET_ERROR_CODE::ERROR_ODD_RANK_REWARD);
  place.rewarded = 1;
  reply.rank = oddRankOf(player);
  reply.rankInfo = place;
  reply.rewardItem = oddRewardFor(reply.rank).rewardItem;
  std::array<USER_MAIL_INFO, 5> mails;
  payOut(player, reply.rewardItem, mails);
  player.send(reply);
}};

// The request does not tell who asks, so it is the first player who has signed in.
const WebAnswer oddList("/friend/GetOddRankList", [](const WebRequest& request) {
  boost::json::array list;
  if (request.number("group") < 0) return success({{"lstUserInfo", list}});
  const auto& accounts = request.servers.accounts();
  Player* const own = accounts.empty() ? nullptr : accounts.front();
  const int32_t ownRank = own ? oddRankOf(*own) : groupSize;
  int32_t other = 1;
  for (int32_t rank = 1; rank <= groupSize; ++rank) {
    if (own && rank == ownRank) {
      list.push_back(entry(*own, rank, std::max(oddPlaceOf(*own).scoreTotal, 0)));
      continue;
    }
    list.push_back(entry(request.servers.person(other + 60), rank, oddPointsOf(other)));
    ++other;
  }
  return success({{"lstUserInfo", list}});
});

// --- the hall of fame. For a final it shows the last match that was played, or else a new one.

struct Replays {
  std::vector<int32_t> paid;  // the tournaments whose reward for watching the player has taken
};

const Answer famePaid{[](Player& player, const P_CG_HALL_OF_FAME_REWARD_LIST&) {
  P_GC_HALL_OF_FAME_REWARD_LIST reply;
  reply.rewardList = player.state<Replays>().paid;
  reply.listCount = int32_t(reply.rewardList.size());
  player.send(reply);
}};

const Answer fameReplay{[](Player& player, const P_CG_TOURNAMENT_TOP_RECORD& request) {
  const Recordings& recordings = player.servers.state<Recordings>();
  if (recordings.byRoom.empty()) {
    Player &one = player.servers.person(57), &other = player.servers.person(58);
    HostedMatch::open(player.servers, Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, 1, {&one, &other});
  }
  if (recordings.byRoom.empty()) return player.refuse(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  const auto& [room, recording] = recordings.newest();
  P_GC_TOURNAMENT_TOP_RECORD reply;
  reply.record.tournamentID = request.lastTournamentID;
  reply.record.replayGameserverID = Servers::gameServerId;
  reply.record.replayRoomStartTime = recording->roomStartTime;
  reply.record.replayGameroomID = room;
  player.send(reply);
}};

const Answer fameReward{[](Player& player, const P_CG_HALL_OF_FAME_REWARD& request) {
  std::vector<int32_t>& paid = player.state<Replays>().paid;
  const auto& cups = tables()._hallofFameList;
  if (std::ranges::count(paid, request.tournamentID) > 0 ||
      std::ranges::count(cups, request.tournamentID, &HALL_OF_FAME_DATA::id) == 0)
    return player.refuse(PACKET_ERROR_CODE::ERROR_HALL_OF_FAME_REWARD);
  paid.push_back(request.tournamentID);
  P_GC_HALL_OF_FAME_REWARD reply;
  reply.tournamentID = request.tournamentID;
  reply.rewardMailInfo = mail(player, *tables()._hallofFameReward);
  player.send(reply);
}};

}  // namespace

int32_t ladderSeason(Servers& servers) { return roundNow(servers, normalRounds).season; }

int64_t ladderSeasonEnd(Servers& servers) {
  return servers.state<Calendar>().start + int64_t{ladderSeason(servers)} * normalRounds * week;
}

void changeLadderPoints(Player& player, int64_t change) {
  player.record.ladder_point += change;
  rankByPoints(player);
}

void countRankedMatch(Player& player, bool isWon) {
  rankByPoints(player);
  if (player.servers.clock.now() < oddSchedule(player.servers).runEndTime) {
    USER_ODD_RANK_INFO& place = oddPlaceOf(player);
    if (place.group < 0) place = {.group = 7, .scoreTotal = 0};
    place.scoreTotal += isWon ? pointsForOddWin : 0;
  }
  const auto note = [](auto& list, const auto& now) {
    if (std::ranges::count(list, now) == 0) list.push_back(now);
  };
  note(player.state<Claim>().rounds, roundNow(player.servers, roundsOf(player)));
  note(player.state<Claim>().damageSeasons, roundNow(player.servers, damageRounds).season);
}

void countBlow(Player& player, int32_t mapID, int64_t vey) {
  if (!util::IsSeasonMap(mapID)) return;
  int64_t& best = player.state<Damage>().best[roundNow(player.servers, damageRounds).season];
  best = std::max(best, vey);
}

LadderPlace ladderPlaceOf(const Player& player) { return {rankOf(player), people}; }

}  // namespace servers
