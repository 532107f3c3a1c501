// The tournament of the stand-ins: sixteen players, of whom those without a client play by chance. One match
// of each round is really played, so that it can be watched.
#include "servers/tournament.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "data/records/define.h"
#include "servers/betting.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/strict.h"
#include "servers/tournament_loadout.h"

namespace servers {

namespace {

using enum Define::ITEM_TYPE::Type;

std::map<int32_t, ContestMatches::Rules>& contests() {
  static std::map<int32_t, ContestMatches::Rules> all;
  return all;
}

}  // namespace

// --- what every contest has

ContestMatches::ContestMatches(int32_t type, Rules rules) { contests()[type] = rules; }

const ContestMatches::Rules* ContestMatches::of(int32_t type) {
  const auto found = contests().find(type);
  return found == contests().end() ? nullptr : &found->second;
}

std::shared_ptr<HostedMatch> matchOf(Player& player, int32_t type) {
  auto match = HostedMatch::of(player);
  return match && match->room().playType == type ? match : nullptr;
}

Player* whoIsMissing(Player& one, Player& other, int32_t type) {
  const auto match = matchOf(one, type);
  if (match && match == HostedMatch::of(other)) return nullptr;
  const auto isMissing = [type](Player& player) {
    return player.kind != AccountKind::other && !isSearching(player, type);
  };
  if (isMissing(one) && isMissing(other)) return one.servers.chance.between(0, 1) == 0 ? &one : &other;
  if (isMissing(one)) return &one;
  return isMissing(other) ? &other : nullptr;
}

const Player* endMatchOf(Player& one, Player& other, int32_t type) {
  const auto match = matchOf(one, type);
  if (!match || match != HostedMatch::of(other)) return nullptr;
  match->endByTime();
  return match->onOneSide(one.id, match->Winner()) ? &one : &other;
}

namespace {

struct Turn {
  ContestTurn::Step begin = nullptr, end = nullptr;
};
std::map<Contest, Turn>& turns() {
  static std::map<Contest, Turn> all;
  return all;
}

}  // namespace

ContestTurn::ContestTurn(Contest contest, Step begin, Step end) { turns()[contest] = {begin, end}; }

void ContestTurn::give(Servers& servers, Contest contest) {
  for (const auto& [other, turn] : turns())
    if (other != contest && !isStrict(servers)) turn.end(servers);
  turns().at(contest).begin(servers);
}

void ContestTurn::passOn(Servers& servers, Contest over) {
  if (isStrict(servers)) return give(servers, over);
  const auto next = turns().upper_bound(over);
  give(servers, next == turns().end() ? turns().begin()->first : next->first);
}

USER_TOURNAMENT_PLAYER_INFO Knockout::Seat::told(int32_t playType) const {
  const USER_INFO& user = who->userInfo;
  USER_TOURNAMENT_PLAYER_INFO told;
  told.accountSeq = who->id;
  told.nickName = user.nickName;
  told.guildName = user.guildName;
  told.exp = user.exp;
  told.guildSeq = user.guildSeq;
  told.mcc = user.mcc;
  told.pin = pinOf(*who);
  told.stage = stage;
  told.gameserverID = Servers::gameServerId;
  if (const auto match = matchOf(*who, playType)) {
    told.playingGame = true;
    told.gameroomID = match->room().roomID;
    told.roomStartTime = match->room().roomStartTime;
  }
  return told;
}

int32_t Knockout::stages() const { return std::bit_width(seats.size()) - 1; }

void Knockout::draw(std::vector<Player*> players) {
  seats.clear();
  for (Player* player : players) seats.push_back({.who = player});
  for (Seat& seat : seats) seat.stage = stages();
  opened_ = ended_ = stages() + 1;
}

void Knockout::go(Servers& servers, const Course& course) {
  const int64_t now = servers.clock.now();
  for (int32_t stage = stages(); stage >= 1; --stage) {
    if (opened_ > stage && now >= course.begins[stage - 1] + course.joining) {
      opened_ = stage;
      missJoining(stage, course);
      openMatch(servers, stage, course);
    }
    if (ended_ > stage && now >= course.ends[stage - 1]) {
      ended_ = stage;
      decide(stage, course.playType, servers.chance);
    }
  }
}

Knockout::Seat* Knockout::find(const Player& player) {
  const auto found = std::ranges::find(seats, &player, &Seat::who);
  return found == seats.end() ? nullptr : &*found;
}

const Knockout::Seat* Knockout::winner() const {
  const auto found = std::ranges::find(seats, 0, &Seat::stage);
  return found == seats.end() ? nullptr : &*found;
}

// In each stage the seats are divided into blocks, and the one who is left of a block's first half meets the
// one who is left of its second half.
Knockout::Seat* Knockout::rivalOf(const Seat& seat) {
  if (seat.stage < 1 || seat.stage > stages()) return nullptr;
  const size_t half = size_t(1) << (stages() - seat.stage), place = &seat - seats.data();
  const size_t block = place / half, other = (block % 2 == 0 ? block + 1 : block - 1) * half;
  for (size_t i = other; i < other + half; ++i)
    if (seats[i].stage <= seat.stage) return &seats[i];
  return nullptr;
}

Player* Knockout::rivalOf(const Player& player, int32_t presentStage) {
  const Seat* seat = find(player);
  if (!seat) return nullptr;
  if (seat->stage < presentStage) return seat->beaten;  // the next rival is known when the next stage begins
  const Seat* rival = rivalOf(*seat);
  return rival ? rival->who : nullptr;
}

Player* Knockout::rivalToMeet(const Player& player, int32_t presentStage) {
  const Seat* seat = find(player);
  if (!seat || seat->isOut || seat->stage != presentStage) return nullptr;
  const Seat* rival = rivalOf(*seat);
  return rival && rival->stage == presentStage ? rival->who : nullptr;
}

Define::TOURNAMENT_MATCH_RESULT::Type Knockout::resultOf(const Seat& seat) const {
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  if (seat.isOut) return Result::TMR_LOSE;
  return seat.stage < stages() ? Result::TMR_WIN : Result::TMR_NONE;
}

// Both players' ends come here, and the first one decides.
void Knockout::finish(const Player& player, bool isWon, int32_t presentStage) {
  Seat* seat = find(player);
  if (!seat || seat->isOut || seat->stage != presentStage) return;
  if (isWon) return win(*seat);
  if (Seat* rival = rivalOf(*seat)) win(*rival);
}

void Knockout::win(Seat& seat) {
  Seat* rival = rivalOf(seat);
  if (seat.isOut || !rival || rival->stage != seat.stage || rival->isOut) return;
  rival->isOut = true;
  seat.beaten = rival->who;
  --seat.stage;
}

bool Knockout::isPlayed(int32_t playType) const {
  return std::ranges::any_of(seats,
                             [=](const Seat& seat) { return matchOf(*seat.who, playType) != nullptr; });
}

// Matches that nobody plays are decided by chance.
void Knockout::decide(int32_t stage, int32_t type, Chance& chance) {
  for (Seat& seat : seats) {
    if (seat.stage != stage || seat.isOut) continue;
    Seat* const rival = rivalOf(seat);
    if (!rival || rival->stage != stage) continue;
    const Player* const winner = endMatchOf(*seat.who, *rival->who, type);
    if (seat.stage != stage || seat.isOut) continue;  // ending the match has decided it
    const bool isWon = winner ? winner == seat.who : chance.between(0, 1) == 0;
    win(isWon ? seat : *rival);
  }
}

void Knockout::missJoining(int32_t stage, const Course& course) {
  for (Seat& seat : seats) {
    Seat* const rival = rivalOf(seat);
    if (seat.stage != stage || seat.isOut || !rival) continue;
    const Player* const missing = whoIsMissing(*seat.who, *rival->who, course.playType);
    if (!missing) continue;
    win(missing == seat.who ? *rival : seat);
    for (const Seat* one : {&seat, rival}) course.tellDefaultWin(*one->who, stage, one->who != missing);
  }
}

void Knockout::openMatch(Servers& servers, int32_t stage, const Course& course) {
  for (Seat& seat : seats) {
    Seat* rival = rivalOf(seat);
    if (seat.stage != stage || seat.isOut || !rival || rival->stage != stage ||
        seat.who->kind != AccountKind::other || rival->who->kind != AccountKind::other)
      continue;
    HostedMatch::open(servers, course.playType, course.mapID, {seat.who, rival->who});
    return;
  }
}

// --- the tournament

Cup::Cup(Servers& servers) : servers_(servers) {
  info.tournamentID = 2 * servers.clock.minutes();  // the first cup is an odd one, whose winner is bet on
  renew(60);
  servers.clock.every(1, [this] { go(); });
}

void Cup::begin(int64_t running) {
  renew(running);
  go();
  announce();
}

void Cup::renew(int64_t running) {
  isOn_ = true;
  applied.clear();
  bracket = {};
  isRewarded_ = false;
  ++info.tournamentID;
  info.maxPlayerCount = players;
  info.maxStageCount = stages;
  info.mapID = firstMap;
  info.sName = "cup_park";
  info.sDescription = "cup_park_desc";
  info.sRule = "cup_park_rule";
  for (int32_t wins = 0; wins <= stages; ++wins) {
    auto& rewards = info.rewards[wins];
    rewards[0] = {ITEM_TYPE_GOLD, 0, 100'000 * (wins + 1)};
    if (wins >= 1) rewards[1] = {ITEM_TYPE_CASH, 0, 50 * wins};
    if (wins >= 3) rewards[2] = {ITEM_TYPE_VEY, 0, 10'000'000 * wins};
  }
  plan(servers_.clock.now() - running);
}

void Cup::plan(int64_t start) {
  info.timestampForRegistrationBegin = start;
  info.timestampForRegistrationEnd = start + registration;
  info.timestampForDoingMatchBegin = info.timestampForRegistrationEnd + pause;
  int64_t at = info.timestampForDoingMatchBegin;
  for (int32_t index = stages - 1; index >= 0; --index) {
    const bool hasOtherLoadouts = index < 2;
    info.stageGroups[index] = hasOtherLoadouts ? 2 : 1;
    if (index == 1) at += changing - pause;
    info.timestampForStageBegin[index] = at;
    info.timeForWaiting[index] = joining;
    at += stageLength;
    info.timestampForStageEnd[index] = at;
    if (index > 0) at += pause;
  }
  info.timestampForDoingMatchEnd = at + pause / 2;
  info.timestampForShowResultBegin = at + pause;
  info.timestampForShowResultEnd = info.timestampForShowResultBegin + showing;
  servers_.state<Bets>().plan(info);
}

void Cup::moveOn(int64_t seconds) {
  plan(info.timestampForRegistrationBegin - seconds);
  go();
  announce();
}

void Cup::announce() {
  info.stage = stage();
  for (const Player* player : servers_.accounts()) player->send(info);
}

void Cup::cancel() {
  P_GC_TOURNAMENT_CANCEL message;
  message.tournamentID = info.tournamentID;
  for (const Player* player : servers_.accounts()) player->send(message);
}

bool Cup::apply(Player& player) {
  const int64_t now = servers_.clock.now();
  if (now < info.timestampForRegistrationBegin || now >= info.timestampForRegistrationEnd) return false;
  return applied.size() < players && applied.insert(&player).second;
}

int32_t Cup::stage() const {
  const int64_t now = servers_.clock.now();
  for (int32_t index = 0; index < stages; ++index)
    if (now >= info.timestampForStageBegin[index]) return index + 1;
  return stages;
}

void Cup::end() {
  if (std::exchange(isOn_, false)) {
    servers_.state<Bets>().close();
    if (servers_.clock.now() <= info.timestampForShowResultEnd) cancel();
  }
  plan(0);  // all its times have passed
}

void Cup::go() {
  if (!isOn_) return;
  const int64_t now = servers_.clock.now();
  if (bracket.seats.empty() && now >= info.timestampForRegistrationEnd) {
    std::vector<Player*> drawn(applied.begin(), applied.end());
    std::ranges::sort(drawn, {}, &Player::id);
    for (int number = 20; std::ssize(drawn) < players; ++number) drawn.push_back(&servers_.person(number));
    bracket.draw(std::move(drawn));
  }
  bracket.go(servers_, {.playType = playType,
                        .mapID = info.mapID,
                        .begins = info.timestampForStageBegin,
                        .ends = info.timestampForStageEnd,
                        .joining = joining,
                        .tellDefaultWin = tellDefaultWin<P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN>});
  if (now >= info.timestampForShowResultBegin && !std::exchange(isRewarded_, true)) reward();
  if (now > info.timestampForShowResultEnd) ContestTurn::passOn(servers_, Contest::cup);
}

void Cup::reward() {
  for (const Knockout::Seat& seat : bracket.seats) {
    USER_INFO& user = seat.who->userInfo;
    int32_t* const places[] = {&user.tournament1stCount, &user.tournament2ndCount, &user.tournament4thCount,
                               &user.tournament8thCount};
    if (seat.stage < std::ssize(places)) ++*places[seat.stage];
    for (const ITEM_BASE& item : info.rewards[stages - seat.stage])
      if (seat.who->kind != AccountKind::other && item.itemType > 0)
        mail(*seat.who, {item.itemType, item.itemInfoID, item.itemValue, {}, {}}, "mail_contest");
  }
}

Player* Cup::rivalOf(Player& player) { return bracket.rivalOf(player, stage()); }
void Cup::finish(Player& player, bool isWon) { bracket.finish(player, isWon, stage()); }

// --- as the clients hear it

P_GC_TOURNAMENT_PLAYER_INFO Cup::entryOf(const Player& player) {
  P_GC_TOURNAMENT_PLAYER_INFO entry;
  entry.isApplyed = std::ranges::count(applied, &player) > 0;
  const Knockout::Seat* seat = bracket.find(player);
  if (!seat) return entry;
  entry.tindex = static_cast<int32_t>(seat - bracket.seats.data());
  entry.group = stage() == 1 ? 1 : entry.tindex / playersInGroup + 1;
  entry.stage = seat->stage;
  entry.matchResult = bracket.resultOf(*seat);
  return entry;
}

P_GC_TOURNAMENT_MATCHTABLE_INFO Cup::table() {
  P_GC_TOURNAMENT_MATCHTABLE_INFO table;
  table.groupCount = stage() == 1 ? 1 : players / playersInGroup;
  table.playernumInGroup = stage() == 1 ? 2 : playersInGroup;
  table.isPlayingGame = bracket.isPlayed(playType);
  return table;
}

P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP Cup::group(int32_t number) {
  const P_GC_TOURNAMENT_MATCHTABLE_INFO all = table();
  P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP group;
  group.group = std::clamp(number, 1, all.groupCount);
  group.playernumInGroup = all.playernumInGroup;
  group.beginStage = stage() == 1 ? 1 : stages;
  size_t filled = 0;
  for (size_t i = 0; i < bracket.seats.size() && filled < size_t(all.playernumInGroup); ++i) {
    const Knockout::Seat& seat = bracket.seats[i];
    if (stage() == 1 ? seat.stage > 1 : i / playersInGroup + 1 != size_t(group.group)) continue;
    group.players[filled++] = seat.told(playType);
  }
  return group;
}

namespace {

Cup& cupOf(const Player& player) { return player.servers.state<Cup>(); }

const OnLogin tell{[](Player& player) {
  if (cupOf(player).isOn()) player.send(cupOf(player).info);
}};

const Answer announced{[](Player& player, const P_CG_TOURNAMENT_INFO&) { player.send(cupOf(player).info); }};
const Answer entry{
    [](Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) { player.send(cupOf(player).entryOf(player)); }};
const Answer table{
    [](Player& player, const P_CG_TOURNAMENT_MATCHTABLE_INFO&) { player.send(cupOf(player).table()); }};
const Answer group{[](Player& player, const P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
  player.send(cupOf(player).group(request.group));
}};

const Answer apply{[](Player& player, const P_CG_TOURNAMENT_APPLY&) {
  P_GC_TOURNAMENT_APPLY reply;
  reply.result = cupOf(player).apply(player);
  player.send(reply);
}};

const Answer opponent{[](Player& player, const P_CG_TOURNAMENT_GET_OPPONENT&) {
  const Player* rival = cupOf(player).rivalOf(player);
  if (!rival) return player.refuse(PACKET_ERROR_CODE::ERROR_TOURNAMENT_GET_OPPONENT);
  P_GC_TOURNAMENT_GET_OPPONENT reply;
  reply.opponentSeq = rival->id;
  reply.characterID = rival->equip.character.iteminfo_char_ID;
  reply.characterGrade = rival->equip.character.grade;
  reply.characterExp = static_cast<int32_t>(rival->equip.character.exp);
  reply.stage = cupOf(player).stage();
  player.send(reply);
}};

const Answer winner{[](Player& player, const P_CG_TOURNAMENT_WINNER&) {
  const Knockout::Seat* seat = cupOf(player).bracket.winner();
  if (!seat) return player.refuse(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  const USER_INFO& user = seat->who->userInfo;
  P_GC_TOURNAMENT_WINNER reply;
  reply.accountSeq = seat->who->id;
  reply.nickName = user.nickName;
  reply.guildName = user.guildName;
  reply.guildSeq = user.guildSeq;
  reply.mcc = user.mcc;
  reply.pin = pinOf(*seat->who);
  reply.equiped_char_ID = seat->who->equip.character.iteminfo_char_ID;
  player.send(reply);
}};

const Answer finalists{[](Player& player, const P_CG_TOURNAMENT_GETCHARACTER_INFO&) {
  P_GC_TOURNAMENT_GET_CHARACTER_INFO reply;
  for (const Knockout::Seat& seat : cupOf(player).bracket.seats) {
    if (seat.stage > 1) continue;
    const USER_ITEM_CHARACTER& character = seat.who->equip.character;
    const bool isLeft = reply.leftAccountSeq == 0;
    (isLeft ? reply.leftAccountSeq : reply.rightAccountSeq) = seat.who->id;
    (isLeft ? reply.leftCharacterID : reply.rightCharacterID) = character.iteminfo_char_ID;
    (isLeft ? reply.leftCharacterGrade : reply.rightCharacterGrade) = character.grade;
  }
  player.send(reply);
}};

const ContestMatches matches{
    Cup::playType,
    {.rivalOf =
         [](Player& player) { return cupOf(player).bracket.rivalToMeet(player, cupOf(player).stage()); },
     .isOver = [](Player& player, bool isWon) { cupOf(player).finish(player, isWon); },
     .loadoutOf = [](Player& player) -> const USER_TOURNAMENT_EQUIP_INFO* {
       const Knockout::Seat* seat = cupOf(player).bracket.find(player);
       const auto& saved = player.state<TournamentLoadouts>().cup;
       const auto found = saved.find(seat ? seat->stage : 0);
       return found == saved.end() ? nullptr : &found->second;
     }}};

const ContestTurn turn{Contest::cup, [](Servers& servers) { servers.state<Cup>().begin(); },
                       [](Servers& servers) { servers.state<Cup>().end(); }};

}  // namespace
}  // namespace servers
