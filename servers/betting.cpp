#include "servers/betting.h"

#include <algorithm>
#include <numeric>

#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "net/messages/final_tournament.h"
#include "net/messages/matching.h"
#include "net/messages/tournament_betting.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/rankings.h"
#include "servers/strict.h"
#include "servers/tournament.h"
#include "servers/tournament_final.h"
#include "servers/trade.h"

namespace servers {

namespace {

using Mode = Bets::Mode;
using Type = Define::ETournamentBettingType;
using Error = PACKET_ERROR_CODE;
using enum Define::ITEM_TYPE::Type;

constexpr int32_t firstRound = Cup::stages;
constexpr size_t courses = 8;  // the ways in which a final can go; in the first half of them blue wins

Cup& cupOf(Servers& servers) { return servers.state<Cup>(); }

// What an account has bet in the present tournament.
template <class User>
struct Stakes {
  int32_t tournamentID = 0;
  User user = {};
  bool isSettled = false;
  // Points that were only set aside have to come back, too.
  bool areOpen() const { return !isSettled && (user.reserveLP > 0 || user.betChipValue > 0); }
};
using RoundStakes = Stakes<TOURNAMENT_ROUND_BETTING_USER_INFO>;
using WinnerStakes = Stakes<TOURNAMENT_WINNER_BETTING_USER_INFO>;
using CourseStakes = Stakes<TOURNAMENT_WINLOSE_BETTING_USER_INFO>;

template <class Own>
Own& stakesOf(Player& player) {
  Own& own = player.state<Own>();
  const int32_t present = cupOf(player.servers).info.tournamentID;
  if (own.tournamentID != present) own = {.tournamentID = present};
  return own;
}

TOURNAMENT_BETTING_CONFIG config() {
  TOURNAMENT_BETTING_CONFIG limits;
  limits._LP_UsePercent = 30;
  limits._LP_BettingLimit = 100;
  limits._LP_UsedUnit = 10;
  limits._Chip_Buylimit = 50;
  limits._Chip_Uselimit = 100;
  limits._Chip_UseUnit = 5;
  limits._BuyReqItem.itemType = ITEM_TYPE_GOLD;
  limits._BuyReqItem.itemValue = 1000;
  return limits;
}

USER_ITEM_OTHER& chipsOf(Player& player) {
  const auto& chip = tables().BettingChipInfo;
  auto& others = player.state<Keepsakes>().others;
  const auto found = std::ranges::find_if(others, [&](const USER_ITEM_OTHER& item) {
    return item.itemtype == chip->reward_ItemType && item.iteminfo_ID == chip->reward_iteminfoID;
  });
  if (found != others.end()) return *found;
  return others.emplace_back(
      USER_ITEM_OTHER{player.nextSeq(), chip->reward_ItemType, chip->reward_iteminfoID, 0, -1});
}

// --- a match of the first round

// The match that is bet on. Its two players have no client, so they can't bet on themselves.
struct Match {
  const Knockout::Seat* blue = nullptr;
  const Knockout::Seat* red = nullptr;
};
Match matchOf(Cup& cup) {
  const auto& seats = cup.bracket.seats;
  for (size_t i = 0; i + 1 < seats.size(); i += 2)
    if (seats[i].who->kind == AccountKind::other && seats[i + 1].who->kind == AccountKind::other)
      return {&seats[i], &seats[i + 1]};
  return {};
}

int32_t typeOf(Mode::Type mode) { return mode == Mode::Winner ? Type::LadderPoint : Type::BettingChip; }

}  // namespace

void Bets::offer(Mode::Type mode) {
  offered_ = mode;
  cupOf(servers_).moveOn(0);
}

void Bets::plan(P_GC_TOURNAMENT_INFO& info) const {
  const Mode::Type usual = info.tournamentID % 2 == 1 ? Mode::Winner : Mode::Round;
  const Mode::Type mode = offered_ == Mode::None ? usual : offered_;
  const int64_t begin = info.timestampForRegistrationEnd;
  const int64_t end = info.timestampForStageBegin[firstRound - 1] + Cup::joining;
  info.winnerBettingType = info.roundBettingType = Type::None;
  if (mode == Mode::Winner) {
    info.winnerBettingType = typeOf(mode);
    info.timestampWinnerBettingStartRound = firstRound;
    info.timestampWinnerBettingStartBegin = begin;
    info.timestampWinnerBettingStartEnd = end;
    info.timestampWinnerBettingResultBegin = info.timestampForShowResultBegin;
    info.timestampWinnerBettingResultEnd = info.timestampForShowResultEnd;
  } else if (mode == Mode::Round) {
    info.roundBettingType = typeOf(mode);
    info.timestampRoundBettingRound = firstRound;
    info.timestampRoundBettingStartBegin = begin;
    info.timestampRoundBettingStartEnd = end;
    info.timestampRoundBettingResultBegin = info.timestampForStageEnd[firstRound - 1];
    info.timestampRoundBettingResultEnd = info.timestampForShowResultEnd;
  }
}

void Bets::plan(SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times) {
  times.winloseBettingType = typeOf(Mode::Winlose);
  times.timestampWinloseBettingStartBegin = times.timestampForRegistrationEnd;
  times.timestampWinloseBettingStartEnd = times.timestampForStageBegin[0] + Finals::joining;
  times.timestampWinloseBettingResultBegin = times.timestampForShowResultBegin;
  times.timestampWinloseBettingResultEnd = times.timestampForShowResultEnd;
}

std::vector<int64_t>& Bets::pool(Mode::Type mode) {
  std::vector<int64_t>& pool = pools_[{cupOf(servers_).info.tournamentID, mode}];
  if (!pool.empty()) return pool;
  if (mode == Mode::Winner)
    pool.resize(Cup::players);
  else if (mode == Mode::Winlose)
    pool.resize(courses);
  else
    pool.resize(2);  // the two sides of a match
  // What the other people have bet.
  for (int64_t& value : pool) value = servers_.chance.between(20, 200) * 10;
  return pool;
}

int64_t Bets::rate(Mode::Type mode, size_t slot) {
  const std::vector<int64_t>& all = pool(mode);
  return std::accumulate(all.begin(), all.end(), int64_t{0}) * 10 / std::max<int64_t>(all.at(slot), 1);
}

namespace {

Bets& betsOf(const Player& player) { return player.servers.state<Bets>(); }

// Before anything can be bet, ladder points are set aside or chips are bought.
template <class Reply, class Own>
void charge(Player& player, Mode::Type mode, int64_t value) {
  const TOURNAMENT_BETTING_CONFIG limits = config();
  auto& user = stakesOf<Own>(player).user;
  const auto refuse = [&] { player.refuse(Error::ERROR_TOURNAMENT_BETTING_CHARGE); };
  if (typeOf(mode) == Type::LadderPoint) {
    const int64_t points = player.record.ladder_point;
    if (value < 1 || user.reserveLP > 0 || points < limits._LP_BettingLimit ||
        value > points * limits._LP_UsePercent / 100)
      return refuse();
    changeLadderPoints(player, -value);
    user.reserveLP = value;
  } else {
    const int64_t price = value * limits._BuyReqItem.itemValue;
    if (value < 1 || user.buyChipValue + value > limits._Chip_Buylimit || !pay(player, ITEM_TYPE_GOLD, price))
      return refuse();
    user.buyChipValue += value;
    chipsOf(player).value += value;
  }
  Reply reply;
  reply.bettingUserInfo = user;
  reply.userWalletInfo = player.wallet;
  reply.userItemInfo = chipsOf(player);
  reply.ladderPoint = player.record.ladder_point;
  player.send(reply);
}

template <class Reply, class Own>
void bet(Player& player, Mode::Type mode, size_t slot, int64_t value, bool isOpen) {
  auto& user = stakesOf<Own>(player).user;
  const bool usesPoints = typeOf(mode) == Type::LadderPoint;
  const int64_t available =
      usesPoints ? user.reserveLP - user.betLP
                 : std::min(config()._Chip_Uselimit - user.betChipValue, chipsOf(player).value);
  if (!isOpen || slot >= user.betValue.size() || value < 1 || value > available)
    return player.refuse(Error::ERROR_TOURNAMENT_BET);
  if (usesPoints) {
    user.betLP += value;
  } else {
    user.betChipValue += value;
    chipsOf(player).value -= value;
  }
  user.betValue[slot] += value;
  betsOf(player).pool(mode).at(slot) += value;
  Reply reply;
  reply.bettingUserInfo = user;
  reply.userItemInfo = chipsOf(player);
  player.send(reply);
}

// Pays the bets on `won`, the place that has come about. None: the bets are void, and all stakes come back.
// Ladder points that were set aside and not bet come back in any case; chips come by mail.
template <class Reply, class Own>
void settle(Player& player, Mode::Type mode, std::optional<size_t> won) {
  enum Result { lost, isRight, isVoid };
  Own& own = stakesOf<Own>(player);
  if (!own.areOpen()) return player.refuse(Error::ERROR_TOURNAMENT_BETTING_REWARD);
  own.isSettled = true;
  const auto& user = own.user;
  const int64_t staked = std::accumulate(user.betValue.begin(), user.betValue.end(), int64_t{0});
  const int64_t unused = user.reserveLP - user.betLP;
  const int64_t rate = won ? betsOf(player).rate(mode, *won) : 10;
  const int64_t gain = won ? user.betValue[*won] * rate / 10 : staked;
  const bool isWon = won && gain > 0;
  const bool paysPoints = typeOf(mode) == Type::LadderPoint;
  Reply reply;
  reply.bettingUserInfo = user;
  reply.resultRate = rate;
  reply.rewardType = typeOf(mode);
  // The client shows the unused points of a won bet beside its gain.
  reply.rewardValue = paysPoints && !isWon ? gain + unused : gain;
  if constexpr (requires { reply.rewardSlot; }) {
    reply.resultState = isWon;
    reply.rewardSlot = static_cast<int64_t>(won.value_or(0));
  } else if (won) {
    reply.resultState = isWon ? isRight : lost;
  } else {
    reply.resultState = isVoid;
  }
  if (paysPoints) {
    changeLadderPoints(player, gain + unused);
  } else if (gain > 0) {
    const REWARD_ITEM_INFO& chip = *tables().BettingChipInfo;
    mail(player, {chip.reward_ItemType, chip.reward_iteminfoID, gain, {}, {}}, "mail_bet");
  }
  player.send(reply);
}

// Tells of a place in the bracket who sits there, and which match can be watched.
void tellSeat(auto& shown, const Cup& cup, const Knockout::Seat& seat) {
  const USER_TOURNAMENT_PLAYER_INFO told = seat.told(Cup::playType);
  shown.accountSeq = told.accountSeq;
  shown.nickName = told.nickName;
  shown.tindex = static_cast<int32_t>(&seat - cup.bracket.seats.data());
  shown.stage = told.stage;
  shown.playingGame = told.playingGame;
  shown.roomStartTime = told.roomStartTime;
  shown.gameserverID = told.gameserverID;
  shown.gameroomID = told.gameroomID;
}

// --- answers about a match of the first round

std::array<int32_t, 4> prizesOf(const USER_INFO& user) {
  return {user.tournament1stCount, user.tournament2ndCount, user.tournament4thCount, user.tournament8thCount};
}

const Answer roundInfo{[](Player& player, const P_CG_TOURNAMENT_ROUND_BETTING_INFO&) {
  Cup& cup = cupOf(player.servers);
  const Match match = matchOf(cup);
  P_GC_TOURNAMENT_ROUND_BETTING_INFO reply;
  reply.config = config();
  for (size_t side = 0; match.blue && side < 2; ++side) {
    const Knockout::Seat& seat = side == 0 ? *match.blue : *match.red;
    const USER_INFO& user = seat.who->userInfo;
    TOURNAMENT_BETTING_ROUND_PLAYER_INFO& shown = reply.playerInfo[side];
    tellSeat(shown, cup, seat);
    shown.exp = user.exp;
    shown.guildSeq = user.guildSeq;
    shown.guildName = user.guildName;
    shown.tournamentPrize = prizesOf(user);
    shown.characterID = seat.who->equip.character.iteminfo_char_ID;
    shown.characterGrade = seat.who->equip.character.grade;
    shown.diceID = seat.who->equip.dice.iteminfo_dice_ID;
    shown.betRate = betsOf(player).rate(Mode::Round, side);
    reply.betValues[side] = betsOf(player).pool(Mode::Round)[side];
    reply.group = shown.tindex / Cup::playersInGroup + 1;
  }
  RoundStakes& own = stakesOf<RoundStakes>(player);
  own.user.isReward =
      own.areOpen() && player.servers.clock.now() >= cup.info.timestampRoundBettingResultBegin;
  reply.userInfo = own.user;
  player.send(reply);
}};

const Answer roundCharge{[](Player& player, const P_CG_TOURNAMENT_ROUND_BETTING_CHARGE& request) {
  charge<P_GC_TOURNAMENT_ROUND_BETTING_CHARGE, RoundStakes>(player, Mode::Round, request.value);
}};

const Answer roundBet{[](Player& player, const P_CG_TOURNAMENT_ROUND_BET& request) {
  const P_GC_TOURNAMENT_INFO& times = cupOf(player.servers).info;
  const int64_t now = player.servers.clock.now();
  bet<P_GC_TOURNAMENT_ROUND_BET, RoundStakes>(
      player, Mode::Round, request.slot, request.value,
      times.timestampRoundBettingStartBegin <= now && now < times.timestampRoundBettingStartEnd);
}};

void settleRound(Player& player) {
  const Match match = matchOf(cupOf(player.servers));
  std::optional<size_t> won;
  if (match.blue && match.blue->stage < firstRound) won = 0;
  if (match.red && match.red->stage < firstRound) won = 1;
  settle<P_GC_TOURNAMENT_ROUND_BETTING_REWARD, RoundStakes>(player, Mode::Round, won);
}
const Answer roundReward{[](Player& player, const P_CG_TOURNAMENT_ROUND_REWARD&) { settleRound(player); }};

// --- answers about the tournament's winner

const Answer winnerInfo{[](Player& player, const P_CG_TOURNAMENT_WINNER_BETTING_INFO&) {
  Cup& cup = cupOf(player.servers);
  P_GC_TOURNAMENT_WINNER_BETTING_INFO reply;
  reply.config = config();
  for (size_t place = 0; place < cup.bracket.seats.size(); ++place) {
    const Knockout::Seat& seat = cup.bracket.seats[place];
    TOURNAMENT_BETTING_WINNER_PLAYER_INFO& shown = reply.playerInfo.at(place);
    tellSeat(shown, cup, seat);
    shown.mcc = seat.who->userInfo.mcc;
    shown.pin = pinOf(*seat.who);
    shown.betRate = betsOf(player).rate(Mode::Winner, place);
  }
  WinnerStakes& own = stakesOf<WinnerStakes>(player);
  own.user.canRecieveReward =
      own.areOpen() && player.servers.clock.now() >= cup.info.timestampWinnerBettingResultBegin;
  reply.userInfo = own.user;
  player.send(reply);
}};

const Answer winnerCharge{[](Player& player, const P_CG_TOURNAMENT_WINNER_BETTING_CHARGE& request) {
  charge<P_GC_TOURNAMENT_WINNER_BETTING_CHARGE, WinnerStakes>(player, Mode::Winner, request.value);
}};

const Answer winnerBet{[](Player& player, const P_CG_TOURNAMENT_WINNER_BET& request) {
  const P_GC_TOURNAMENT_INFO& times = cupOf(player.servers).info;
  const int64_t now = player.servers.clock.now();
  bet<P_GC_TOURNAMENT_WINNER_BET, WinnerStakes>(
      player, Mode::Winner, request.slot, request.value,
      times.timestampWinnerBettingStartBegin <= now && now < times.timestampWinnerBettingStartEnd);
}};

void settleWinner(Player& player) {
  const Knockout& bracket = cupOf(player.servers).bracket;
  const Knockout::Seat* winner = bracket.winner();
  settle<P_GC_TOURNAMENT_WINNER_BETTING_REWARD, WinnerStakes>(
      player, Mode::Winner, winner ? std::optional<size_t>(winner - bracket.seats.data()) : std::nullopt);
}
const Answer winnerReward{[](Player& player, const P_CG_TOURNAMENT_WINNER_REWARD&) { settleWinner(player); }};

// --- answers about the course of the final

// A final can go in four ways for each side: it wins all games, all but the last, all but the second or all
// but the first. None if it was not played to its end.
std::optional<size_t> courseOf(const Finals& finals) {
  const auto won = [&](int32_t finalist) { return std::ranges::count(finals.winners, finalist); };
  constexpr int32_t undecided = 0;
  if (won(undecided) > 0) return {};
  const int32_t winner = won(1) > won(2) ? 1 : 2;
  const auto lost = std::ranges::find(finals.winners, 3 - winner) - finals.winners.begin();
  const auto course = static_cast<size_t>(Finals::games - lost);
  return (winner - 1) * courses / 2 + course;
}

void settleCourse(Player& player) {
  settle<P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD, CourseStakes>(player, Mode::Winlose,
                                                               courseOf(player.servers.state<Finals>()));
}

// The client has no request for the result of these bets, so it is sent with the news of them.
const Answer courseInfo{[](Player& player, const P_CG_TOURNAMENT_WINLOSE_BETTING_INFO&) {
  const Finals& finals = player.servers.state<Finals>();
  P_GC_TOURNAMENT_WINLOSE_BETTING_INFO reply;
  reply.config = config();
  const P_GC_FINAL_TOURNAMENT_PLAYER_INFO players = finals.players();
  for (size_t side = 0; finals.isOn() && side < reply.playerInfo.size(); ++side) {
    Player& finalist = *finals.finalists[side];
    TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO& shown = reply.playerInfo[side];
    static_cast<FINAL_TOURNAMENT_PLAYER_INFO&>(shown) = players.players[side];
    shown.tournamentPrize = prizesOf(finalist.userInfo);
    shown.diceID.fill(finalist.equip.dice.iteminfo_dice_ID);
    shown.playingGame = players.gameroomID >= 0;
    shown.gameserverID = players.gameserverID;
    shown.gameroomID = players.gameroomID;
    shown.roomStartTime = players.roomStartTime;
    for (size_t i = 0; i < shown.betRate.size(); ++i)
      shown.betRate[i] = betsOf(player).rate(Mode::Winlose, side * shown.betRate.size() + i);
  }
  const CourseStakes& own = stakesOf<CourseStakes>(player);
  const bool isDue =
      own.areOpen() && player.servers.clock.now() >= finals.times.timestampWinloseBettingResultBegin;
  reply.userInfo = own.user;
  player.send(reply);
  if (isDue) settleCourse(player);
}};

const Answer courseCharge{[](Player& player, const P_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE& request) {
  charge<P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE, CourseStakes>(player, Mode::Winlose, request.value);
}};

const Answer courseBet{[](Player& player, const P_CG_TOURNAMENT_WINLOSE_BET& request) {
  const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times = player.servers.state<Finals>().times;
  const int64_t now = player.servers.clock.now();
  bet<P_GC_TOURNAMENT_WINLOSE_BET, CourseStakes>(
      player, Mode::Winlose, request.slot, request.value,
      times.timestampWinloseBettingStartBegin <= now && now < times.timestampWinloseBettingStartEnd);
}};

template <class Own>
void settleUnasked(Player& player, void (*settle)(Player&)) {
  if (!hearsUnasked(player) || !stakesOf<Own>(player).areOpen()) return;
  settle(player);
  // Only in the lobby does the client add the points that come back.
  P_GC_UPDATE_GAME_RECORD_INFO notice;
  notice.gameRecord = player.record;
  player.send(notice);
}

}  // namespace

void Bets::close() {
  for (Player* player : servers_.accounts()) {
    settleUnasked<RoundStakes>(*player, settleRound);
    settleUnasked<WinnerStakes>(*player, settleWinner);
    settleUnasked<CourseStakes>(*player, settleCourse);
  }
}

}  // namespace servers
