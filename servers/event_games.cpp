// The games of the event guide: lucky badges, matching cards, the gift machine and the hidden number.
// Midnight brings new tries.
#include "data/records/rows_gacha.h"
#include "data/records/rows_lobby_event.h"
#include "data/records/rows_minigame.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mini_games.h"
#include "servers/adverts.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {
namespace {

using Slot = Define::MATCHING_CARD_SLOT_STATE;

constexpr int32_t season = 1;

int64_t now(const Player& player) { return player.servers.clock.now(); }
int64_t nextMidnight(const Player& player) { return player.servers.clock.tomorrow(); }

void shuffle(Player& player, auto& items) {
  for (size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[player.chance.between(0, i - 1)]);
}

// On any day each game has run for a week, and has three more to go.
template <class Reply, class Schedule>
Reply fourWeeks(const Player& player, Schedule Reply::* schedule, auto start, auto end) {
  Reply reply;
  reply.*schedule.*start = player.servers.clock.today() - week;
  reply.*schedule.*end = eventEnd(player.servers, player.servers.clock.today() + 3 * week);
  return reply;
}

// --- lucky badges

struct LuckyDraw {
  explicit LuckyDraw(Player& player) {
    deal(player);
    if (player.kind != AccountKind::sample) return;
    // The sample account has picked three badges yesterday, and can ask for the result.
    std::copy_n(info._ids.begin(), info._selected.size(), info._selected.begin());
    info._runCount = 3;
    info._remainCount = 0;
    info._dailyReward = false;
  }
  void deal(Player& player) {
    std::vector<int32_t> ids;
    for (const LuckyDrawBadgeRow& row : tables()._dicLuckyDrawId) ids.push_back(row.luckyDrawId);
    shuffle(player, ids);
    info = {._season = season, ._resetTime = nextMidnight(player), ._remainCount = 3, ._runCount = 0};
    std::copy_n(ids.begin(), std::min(ids.size(), info._ids.size()), info._ids.begin());
  }
  // On a new day a board that nobody has picked from is dealt anew. Any other one waits until the player has
  // asked for its result.
  void update(Player& player) {
    if (info._resetTime > now(player)) return;
    if (info._dailyReward && info._runCount == 0) return deal(player);
    info._dailyReward = false;
    info._resetTime = nextMidnight(player);
  }
  USER_LUCKY_DRAW_INFO info;  // _dailyReward: today's badges can still be picked
};

const Answer drawTimes{[](Player& player, const P_CG_LUCKY_DRAW_SCHEDULE&) {
  player.send(fourWeeks(player, &P_GC_LUCKY_DRAW_SCHEDULE::scheduleInfo, &LUCKY_DRAW_SCHEDULE::_startTime,
                        &LUCKY_DRAW_SCHEDULE::_endTime));
}};

const Answer drawState{[](Player& player, const P_CG_REFRESH_LUCKY_DRAW_INFO&) {
  LuckyDraw& draw = player.state<LuckyDraw>();
  draw.update(player);
  P_GC_REFRESH_LUCKY_DRAW_INFO reply;
  reply._info = draw.info;
  player.send(reply);
}};

const Answer pick{[](Player& player, const P_CG_LUCKY_DRAW_RUN& request) {
  LuckyDraw& draw = player.state<LuckyDraw>();
  draw.update(player);
  USER_LUCKY_DRAW_INFO& info = draw.info;
  const int32_t id = request._badgeId;
  if (!info._dailyReward || info._remainCount < 1 || id <= 0 || info.IsSelected(id) ||
      std::ranges::count(info._ids, id) == 0)
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_LUCKY_DRAW);
  info._selected[info._runCount++] = id;
  --info._remainCount;
  P_GC_LUCKY_DRAW_RUN reply;
  reply._remainCount = info._remainCount;
  reply._runCount = info._runCount;
  reply._selected = info._selected;
  player.send(reply);
}};

const Answer drawResult{[](Player& player, const P_CG_LUCKY_DRAW_REWARD&) {
  using enum LUCKY_DRAW_REWARD_INFO::Kind;
  LuckyDraw& draw = player.state<LuckyDraw>();
  draw.update(player);
  if (draw.info._dailyReward) return player.refuse(PACKET_ERROR_CODE::ERROR_USER_LUCKY_DRAW);
  P_GC_LUCKY_DRAW_REWARD reply;
  reply._selected = draw.info._selected;
  reply._luckyId = player.chance.among(draw.info._ids);
  const int64_t picks = std::ranges::count_if(reply._selected, [](int32_t id) { return id > 0; });
  const bool isLucky = std::ranges::count(reply._selected, reply._luckyId) > 0;
  for (const LUCKY_DRAW_REWARD_INFO& row : tables()._listLuckyDrawRewardInfo) {
    if (row._type == forLuckyBadge && !isLucky) continue;
    REWARD_ITEM_INFO prize = row._rewardInfo;
    if (row._type == forEachPick) prize.reward_iteminfo_value = picks;
    mail(player, prize);
  }
  draw.deal(player);
  reply._info = draw.info;
  player.send(reply);
}};

// --- matching cards

struct MatchingCards {
  explicit MatchingCards(Player& player) { deal(player); }
  void deal(Player& player) {
    info = {.season = season, .id = 1, .resetTime = nextMidnight(player), .remainCount = 12};
    lay(player);
  }
  void lay(Player& player) {
    info.cardIds = info.state = {};
    std::vector<int32_t> cards;
    for (const MATCHING_CARD_REWARD_INFO& row : tables()._dicMatchCardRewardInfo) cards.push_back(row.id);
    for (size_t slot = 0; slot < below.size(); ++slot)
      below[slot] = cards.empty() ? 0 : cards[slot / 2 % cards.size()];
    shuffle(player, below);
    first = -1;
  }
  bool areAllFound() const {
    return std::ranges::count(info.state, int32_t{Slot::MATCHING_CARD_SLOT_CLOSE}) == 0;
  }
  void update(Player& player) {
    if (info.resetTime <= now(player)) deal(player);
  }
  USER_MATCHING_CARD_INFO info;     // what the client knows: only the cards that were turned
  std::array<int32_t, 16> below{};  // what lies on each slot
  int32_t first = -1;               // the open card of this try
};

const Answer cardTimes{[](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) {
  player.send(fourWeeks(player, &P_GC_MATCHING_CARD_SCHEDULE::scheduleInfo,
                        &MATCHING_CARD_SCHEDULE::startTime, &MATCHING_CARD_SCHEDULE::endTime));
}};

void tellCards(Player& player) {
  MatchingCards& cards = player.state<MatchingCards>();
  cards.update(player);
  P_GC_REFRESH_MATCHING_CARD_INFO reply;
  reply.info = cards.info;
  player.send(reply);
}
const Answer cardState{[](Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) { tellCards(player); }};

const Answer turnCard{[](Player& player, const P_CG_MATCHING_CARD_RUN& request) {
  MatchingCards& cards = player.state<MatchingCards>();
  cards.update(player);
  USER_MATCHING_CARD_INFO& info = cards.info;
  const int32_t slot = request.slotId;
  if (slot < 0 || slot >= std::ssize(info.state) || info.remainCount < 1 ||
      info.state[slot] != Slot::MATCHING_CARD_SLOT_CLOSE)
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_MATCHING_CARD);

  P_GC_MATCHING_CARD_RUN reply;
  reply.slot = slot;
  reply.id = info.cardIds[slot] = cards.below[slot];
  info.state[slot] = Slot::MATCHING_CARD_SLOT_OPEN;
  if (info.openCount == 0) {
    info.openCount = 1;
    cards.first = slot;
    return player.send(reply);
  }
  info.openCount = 0;
  --info.remainCount;
  ++info.runCount;
  reply.reward = cards.below[cards.first] == cards.below[slot];
  for (const int32_t turned : {cards.first, slot})
    info.state[turned] = reply.reward ? Slot::MATCHING_CARD_SLOT_REWARDED : Slot::MATCHING_CARD_SLOT_CLOSE;
  if (reply.reward) {
    if (const auto* row = tables().GetMatchCardRewardInfo(reply.id)) mail(player, row->rewardInfo);
    reply.firstReward = !std::exchange(info.firstReward, true);
    if (const auto* prize = tables().GetMatchCardFirstRewardInfo(); prize && reply.firstReward)
      mail(player, *prize);
  }
  player.send(reply);
  if (info.remainCount > 0 && cards.areAllFound()) {
    constexpr double secondsToSeeThePrize = 3;
    cards.lay(player);
    player.servers.clock.after(secondsToSeeThePrize, [&player] { tellCards(player); });
  }
}};

// Where all pairs are found, new cards come with it.
const OnAdvertWatched anotherTry{[](Player& player, AdvertClaim& claim) {
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_MATCHING_CARD) return;
  MatchingCards& cards = player.state<MatchingCards>();
  cards.update(player);
  if (cards.areAllFound()) cards.lay(player);
  ++cards.info.remainCount;
  if (hearsUnasked(player)) tellCards(player);
}};

// --- the gift machine

struct GiftMachine {
  explicit GiftMachine(Player& player) {
    if (player.kind == AccountKind::sample) info._cnt = {4, 3, 2};
    update(player);
  }
  void update(Player& player) {
    if (info._resetTime > now(player)) return;
    info._season = season;
    info._resetTime = nextMidnight(player);
    info._runCount = 0;
  }
  USER_GPGACHA_INFO info;
};

const Answer machineState{[](Player& player, const P_CG_REFRESH_GP_GACHA_INFO&) {
  GiftMachine& machine = player.state<GiftMachine>();
  machine.update(player);
  P_GC_REFRESH_GP_GACHA_INFO reply;
  reply._info = machine.info;
  player.send(reply);
}};

const Answer drawToken{[](Player& player, const P_CG_GP_GACHA_RUN&) {
  GiftMachine& machine = player.state<GiftMachine>();
  machine.update(player);
  const auto& rows = tables()._listGPGachaInfo;
  if (rows.empty() || machine.info._runCount >= rows[0]._limitBuyCount ||
      !pay(player, Define::ITEM_TYPE::ITEM_TYPE_SOCIAL, rows[0]._sellValue))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_GPGACHA);
  const GPGACHA_INFO* drawn = player.chance.weighted(rows, &GPGACHA_INFO::_prob);
  const int64_t kind = drawn ? drawn - &rows[0] : 0;
  ++machine.info._cnt.at(kind);
  ++machine.info._runCount;
  P_GC_GP_GACHA_RUN reply;
  reply._resultTokenIndex = int32_t(kind) + 1;
  reply._info = machine.info;
  reply._walletInfo = player.wallet;
  player.send(reply);
}};

const Answer claimTokens{[](Player& player, const P_CG_GP_GACHA_TOKEN_REWARD& request) {
  USER_GPGACHA_INFO& info = player.state<GiftMachine>().info;
  const auto& rows = tables()._listGPGachaInfo;
  std::vector<size_t> asked;
  for (size_t kind = 0; kind < std::min(request._tokenIds.size(), info._cnt.size()); ++kind)
    if (request._tokenIds[kind] > 0) asked.push_back(kind);
  if (asked.empty() || std::ranges::any_of(asked, [&](size_t kind) {
        const GPGACHA_INFO* row = rows.at(int64_t(kind));
        return !row || row->_id != request._tokenIds[kind] || info._cnt[kind] < row->_collectCount;
      }))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_GPGACHA);
  for (const size_t kind : asked) {
    info._cnt[kind] -= rows[kind]._collectCount;
    ++info._rewarded[kind];
    mail(player, rows[kind]._rewardInfo);
  }
  P_GC_GP_GACHA_TOKEN_REWARD reply;
  reply._info = info;
  player.send(reply);
}};

// --- the hidden number

struct HiddenNumber {
  static constexpr int32_t lowest = 1, highest = 30;
  explicit HiddenNumber(Player& player) { deal(player); }
  void deal(Player& player) {
    const int32_t wins = info._winCount;
    info = {._season = season,
            ._remainCount = 10,
            ._winCount = wins,
            ._resetTime = nextMidnight(player),
            ._rangeMin = lowest,
            ._rangeMax = highest};
    info._targetValue = int32_t(player.chance.between(info._rangeMin, info._rangeMax));
  }
  void update(Player& player) {
    if (info._resetTime <= now(player)) deal(player);
  }
  USER_UP_DOWN_INFO info;
};

const Answer numberState{[](Player& player, const P_CG_REFRESH_UP_DOWN_INFO&) {
  player.state<HiddenNumber>().update(player);
  P_GC_REFRESH_UP_DOWN_INFO reply;
  reply._info = player.state<HiddenNumber>().info;
  player.send(reply);
}};

const Answer throwNumbers{[](Player& player, const P_CG_UP_DOWN_THROW&) {
  player.state<HiddenNumber>().update(player);
  USER_UP_DOWN_INFO& info = player.state<HiddenNumber>().info;
  if (info._isReward || info._remainCount < 1 || info._diceValue[0] > 0)
    return player.refuse(PACKET_ERROR_CODE::ERROR_UP_DOWN);
  // The dice show numbers that are still possible, filled up with the next ones.
  std::vector<int32_t> left;
  for (int32_t number = info._rangeMin; number <= info._rangeMax; ++number) left.push_back(number);
  for (int32_t next = info._rangeMax + 1; left.size() < info._diceValue.size(); ++next)
    left.push_back(next <= HiddenNumber::highest ? next : info._rangeMin + HiddenNumber::highest - next);
  shuffle(player, left);
  std::copy_n(left.begin(), info._diceValue.size(), info._diceValue.begin());
  --info._remainCount;
  P_GC_UP_DOWN_THROW reply;
  reply._info = info;
  player.send(reply);
}};

using enum UPDOWN_REWARD_INFO::Kind;

// The row for the fewest attempts that are still as many as these; for more than any row has, the last one.
const UPDOWN_REWARD_INFO* bonusFor(int32_t attempts) {
  constexpr auto most = &UPDOWN_REWARD_INFO::_successTimes;
  const auto rows = tables().UpdownRewards.find(forFewAttempts);
  if (rows.empty()) return nullptr;
  const auto covering =
      data::allWhere(rows, [=](const UPDOWN_REWARD_INFO& row) { return attempts <= row._successTimes; });
  if (covering.empty()) return &*std::ranges::max_element(rows, {}, most);
  return *std::ranges::min_element(covering, {}, most);
}

// A prize for this number of wins, if there is one, and a bonus for few attempts.
std::array<const UPDOWN_REWARD_INFO*, 2> prizesFor(const USER_UP_DOWN_INFO& won) {
  const auto* forWin =
      data::firstWhere(tables().UpdownRewards.find(forWins),
                       [&](const UPDOWN_REWARD_INFO& row) { return row._successTimes == won._winCount; });
  return {forWin, bonusFor(won._playCount)};
}

const Answer pickNumber{[](Player& player, const P_CG_UP_DOWN_SELECT& request) {
  player.state<HiddenNumber>().update(player);
  USER_UP_DOWN_INFO& info = player.state<HiddenNumber>().info;
  if (info._isReward || info._diceValue[0] < 1 || request._slot < 0 ||
      request._slot >= std::ssize(info._diceValue))
    return player.refuse(PACKET_ERROR_CODE::ERROR_UP_DOWN);
  const int32_t picked = info._diceValue[request._slot];
  info._beforeValue = picked;
  info._diceValue = {};
  ++info._playCount;
  if (picked < info._targetValue) info._rangeMin = std::max(info._rangeMin, picked + 1);
  if (picked > info._targetValue) info._rangeMax = std::min(info._rangeMax, picked - 1);
  info._isReward = picked == info._targetValue;
  P_GC_UP_DOWN_SELECT reply;
  reply._isSuccess = info._isReward;
  if (reply._isSuccess) {
    ++info._winCount;
    const auto prizes = prizesFor(info);
    for (size_t i = 0; i < prizes.size(); ++i) {
      if (!prizes[i]) continue;
      const REWARD_ITEM_INFO& prize = prizes[i]->_rewardItemInfo;
      reply._reward[i].itemType = prize.reward_ItemType;
      reply._reward[i].itemInfoID = prize.reward_iteminfoID;
      reply._reward[i].itemValue = prize.reward_iteminfo_value;
      mail(player, prize);
    }
  }
  reply._info = info;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
