// What a hosted match changes on the accounts, and what the match log keeps of it.
#include "data/records/define.h"
#include "data/records/last_match.h"
#include "data/records/play_type_category.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/adverts.h"
#include "servers/duelist_pass.h"
#include "servers/gambler_season.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "servers/hardcore.h"
#include "servers/jackpot.h"
#include "servers/level_up.h"
#include "servers/lost_vey.h"
#include "servers/lp_burning.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/match_events.h"
#include "servers/match_log.h"
#include "servers/missions.h"
#include "servers/national_war.h"
#include "servers/play_boxes.h"
#include "servers/rankings.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "servers/tournament.h"
#include "servers/trade.h"

namespace servers {

namespace {

constexpr int64_t pointsForWin = 30, pointsForLoss = 10;

// After a match that has ended without the player, the lobby tells how it went.
void noteForNextLogin(USER_GAME_RECORD& record, const BATTLE_RESULT_PLAYER_INFO& result) {
  record.lastType = endedWithoutThePlayer;
  record.lastWin = result._isWin;
  record.lastVeyValue = std::abs(result._currentVey - result._originalVey);
  record.lastGainEXP = result._exp;
}

void countMatch(Player& player, const PlayTypeCategory& category, bool isWon) {
  using Log = Define::MISSION_LOG_TYPE;
  countForAdvert(player, ADVERTISING_TYPE::AD_NORMAL_MISSION_PLAY_INGAME);
  if (category.isPractice) return countMission(player, Log::MLT_PLAY_TYPE_PRACTICE);
  if (!category._isGrade && category.guildType == PlayTypeCategory::NoGuild) return;
  countMission(player, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  if (isWon) countMission(player, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN);
}

// Some ranked matches lost in a row bring a consolation.
void consoleAfterLosses(Player& player, bool hasWon) {
  struct Streak {
    int32_t losses = 0;
  };
  const CONTINUOUS_LOSE_REWARD& consolation = *tables()._continuousLoseReward;
  int32_t& losses = player.state<Streak>().losses;
  losses = hasWon ? 0 : losses + 1;
  if (losses < consolation.rewardLoseCount || consolation.rewardLoseCount < 1) return;
  losses = 0;
  for (const REWARD_ITEM_INFO& reward : consolation.rewardInfo)
    if (reward.reward_ItemType > 0) mail(player, reward);
  soon(player.servers, [&player] { player.send(P_GC_CONTINUOUS_LOSE_REWARD()); });
}

// What every kind of match brings, and then the points of some.
void bookProgress(Player& player, const PlayTypeCategory& category, int32_t fallenRivals,
                  BATTLE_RESULT_PLAYER_INFO& result) {
  gainExperience(player, result._exp);
  countMatch(player, category, result._isWin);
  if (category._isGrade) result._duelistPoint = gainPassPoints(player);
  if (category.isGuildRaid) {
    result._guildRaidPointBefore = player.state<RaidRecord>().info.todayMaxScore;
    bookRaid(player, result._guildRaidPoint);
  }
  if (category.isNationalWar || category.isMatchUpArena)
    result._nationalWarPoint = player.servers.state<NationalWar>().book(player, result._isWin, fallenRivals);
}

// Equipment on trial lasts for so many matches.
void countTrials(Player& player, const USER_EQUIP_INFO& played, BATTLE_RESULT_PLAYER_INFO& result) {
  size_t told = 0;
  for (const USER_ITEM_GOODS& piece : played.goodsList.goodsList) {
    USER_ITEM_GOODS* const own = findOwned(player.state<Belongings>().goods, piece.seq);
    if (!own || own->trialtime < 1) continue;
    result._goodsSeqs[told] = own->seq;
    result._goodsUseCount[told++] = --own->trialtime;
  }
  refreshEquipped(player);
}

// An almost empty purse is filled up. The client shows the difference to what it was told before as a gift.
void refillPurse(Player& player) {
  int64_t& vey = player.wallet.vey_value;
  const auto* help = tables()._freeChargeLevelMap.find(tables().ExpToUserLevel(player.userInfo.exp));
  if (!help || vey >= help->limit_itemValue) return;
  vey = help->charge_itemValue;
  sendWallet(player);
}

}  // namespace

int32_t HostedMatch::moreExperienceFor(const Attendee& one) {
  return experienceBonusOf(*one.account) + one.loadout.moreExperience;
}

BATTLE_RESULT_PLAYER_INFO HostedMatch::book(Attendee& one, RankShield shield) {
  const PlayTypeCategory& category = this->category();
  BATTLE_RESULT_PLAYER_INFO result = resultOf(one.id);
  result._useSecondDice = one.secondDice.timesThrown();
  if (one.isPerson) result._guildRaidPoint = wonFromBoss_;
  USER_GAME_RECORD& record = one.account->record;
  if (category._isGrade) {
    result._ladderpoint = pointsFor(one, result._isWin);
    if (result._isWin) result._lpBurningRate = static_cast<int32_t>(result._ladderpoint - pointsForWin);
    result._damageVey = one.highestToll;
  }
  // A winner gets the stakes back and the prize, and has no other loss.
  if (result._isWin && isForVey())
    result._currentVey =
        std::max(result._currentVey + result._bettingVey, result._originalVey) + room_.roomGameMoney;
  if (const auto* contest = ContestMatches::of(room_.playType); contest && !one.isBooked) {
    // Who has got another rival by then was booked when the stage ended.
    const auto rivalOf = [contest](Player& player) {
      return contest->rivalOf ? contest->rivalOf(player) : nullptr;
    };
    soon(servers_, [=, &account = *one.account, rival = rivalOf(*one.account), isWon = result._isWin] {
      if (rivalOf(account) == rival) contest->isOver(account, isWon);
    });
  }
  if (!one.isPerson) return result;
  const bool isFirst = !std::exchange(one.isBooked, true);
  if (isFirst) fillJackpotTicket(*one.account, result._isWin);
  tellJackpot(*one.account, result);
  if (!isFirst) return result;

  if (trial_ && result._isWin) clearTrial(*one.account, *trial_);
  const auto fallenRivals = std::ranges::count_if(
      seats(), [&](const Seat& seat) { return seat.info._isBankrup && !onOneSide(seat.id, one.id); });
  result._exp += result._exp * moreExperienceFor(one) / 100;
  gainSeasonExperience(*one.account, result._isWin ? channel_.gambler_win_exp : channel_.gambler_lose_exp);
  bookProgress(*one.account, category, static_cast<int32_t>(fallenRivals), result);
  if (category.isFree) return result;
  // Nobody can lose more than they had. The result tells the amounts that the lobby will show.
  const int64_t change = isForVey() ? result._currentVey - result._originalVey : 0;
  int64_t& vey = one.account->wallet.vey_value;
  result._originalVey = vey;
  result._currentVey = vey = std::max<int64_t>(vey + change, 0);
  countTrials(*one.account, one.loadout.equip, result);
  record.lastGameType = room_.playType;
  record.recovery_able_vey = recoverable(*one.account, channel_, result._originalVey - vey);
  if (!one.account->connection) noteForNextLogin(record, result);
  ++(result._isWin ? record.totalWin : record.totalLose);
  countSeasonMatch(*one.account, result._isWin, change);
  if (category.guildType != PlayTypeCategory::NoGuild)
    bookGuildMatch(*one.account, result._isWin ? change : 0);
  if (category._isGrade) bookRankedMatch(one, result, shield);
  return result;
}

// A stamp for what is out of the common: the rivals are ruined, they have left or are far behind, or the winner was
// hardly ahead.
int32_t HostedMatch::meritOf(const BATTLE_RESULT_PLAYER_INFO& result) const {
  using Merit = Define::MERIT_TYPE;
  int64_t own = 0, rivals = 0;  // the cash of the player's side, and of the richest other one
  bool hasLeft = false;
  for (const Seat& seat : seats()) {
    const bool isRival = !onOneSide(seat.id, result._playerId);
    int64_t cash = 0;
    for (const Seat& other : seats())
      if (onOneSide(seat.id, other.id)) cash += other.info._playMoney;
    int64_t& most = isRival ? rivals : own;
    most = std::max(most, cash);
    hasLeft = hasLeft || (isRival && seat.info._isExit);
  }
  if (!result._isWin) return own > rivals / 10 * 9 ? Merit::MERIT_BAD : Merit::MERIT_NONE;
  if (rivals == 0 && !hasLeft) return Merit::MERIT_VERY_GOOD;
  return own > 5 * rivals ? Merit::MERIT_EASY : Merit::MERIT_NONE;
}

void HostedMatch::bookRankedMatch(const Attendee& one, BATTLE_RESULT_PLAYER_INFO& result,
                                  RankShield shield) const {
  Player& player = *one.account;
  USER_GAME_RECORD& record = player.record;
  result._merit = meritOf(result);
  if (payForRankShield(player, -result._ladderpoint, shield)) result._ladderpoint = 0;
  player.state<LastLoss>().points = std::max<int64_t>(-result._ladderpoint, 0);
  record.ladder_point += result._ladderpoint;
  if (one.loadout.isHardcore) bookHardcore(player, result._isWin, result._ladderpoint);
  ++record.ladderPlayCount;
  countRankedMatch(player, result._isWin);
  if (result._isWin) countBlow(player, room_.mapID, result._damageVey);
  ++(result._isWin ? record.ladderWinCount : record.ladderLoseCount);
  consoleAfterLosses(player, result._isWin);
  const PlayTypeCategory& category = this->category();
  if (!category.isNationalWar && !category.isMatchUpArena) countForEvents(player, room_.mapID, result._isWin);
  fillPlayBoxes(player, result._isWin);
}

// A ticket burns only for the matches beside whose button it is used.
int64_t HostedMatch::pointsFor(const Attendee& one, bool isWon) const {
  const PlayTypeCategory& category = this->category();
  const bool canBurn = !one.loadout.isHardcore && !category.isNationalWar && !category.isMatchUpArena;
  const int rate = canBurn ? burningRate(*one.account, isWon) : 100;
  return isWon ? pointsForWin * rate / 100
               : -std::min(pointsForLoss * rate / 100, one.account->record.ladder_point);
}

bool payForRankShield(Player& player, int64_t points, RankShield shield) {
  if (points < 1 || shield == RankShield::none) return false;
  const RANK_INFO_LADDER& row = *tables()._rankInfoLadder;
  return shield == RankShield::byMembership
             ? payWithPoints(player, Define::MEMBERSHIP_BENEFITS_TYPE::LP_DEFENSE)
             : pay(player, row.shield_ItemType, shieldPrice(row, points));
}

// What the boss of a raid pays to a player. The clients count it in the same way while they show it.
void HostedMatch::countRaid(const PACKET_GAME_BASE& message) {
  int64_t from = -1, to = -1, amount = 0;
  if (message.type == P_GC_PAY_TOLL::ID) {
    const auto& toll = message.as<P_GC_PAY_TOLL>();
    from = toll.playerID;
    to = toll.toId;
    amount = toll.amount;
  } else if (message.type == P_GC_MOVE_MONEY::ID) {
    const auto& money = message.as<P_GC_MOVE_MONEY>();
    from = money.fromId;
    to = money.toId;
    amount = money.amount;
  }
  const auto payer = std::ranges::find(seats(), from, &Seat::id);
  const bool isPaidToPlayer = from != to && std::ranges::count(seats(), to, &Seat::id) > 0;
  if (payer != seats().end() && payer->info._isGuildRaidBoss && isPaidToPlayer) wonFromBoss_ += amount;
}

void HostedMatch::noteUse(const P_GC_USE_SKILLCARD& use) {
  if (use.result == P_GC_USE_SKILLCARD::Result::RC_ERROR) return;
  cardUses_.push_back(
      {.gameCycle = rounds_ - GameCycle() + 1,
       .currentPlayerId = CurrentPlayerID(),
       .triggerPlayerId = use.playerID,
       .itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
       .skillCard = SkillCardRecord{
           .skillId = use.skillId, .isCharSkill = use.isCharSkill, .enchantId = use.enchantAbilityId}});
}

// A log's match has two sides. Of a team's it has the player and the next rival.
void HostedMatch::writeLogs(const P_GC_GAME_END& end) const {
  if (!category()._isGrade) return;
  const auto recordAt = [&](size_t slot) {
    const BATTLE_RESULT_PLAYER_INFO& result = end.playResultInfoList[slot];
    PlayerRecord side = recordOf(*attendees_[slot].account, attendees_[slot].loadout.equip);
    side.slotIndex = static_cast<int32_t>(slot);
    side.isWin = int32_t{result._isWin};
    side.veyChange = result._currentVey - result._originalVey;
    return side;
  };
  for (const Attendee& own : attendees_) {
    if (!own.isPerson) continue;
    GameRecordHistory match{.room = {.mapId = room_.mapID, .roomStartTime = room_.roomStartTime}};
    bool hasRival = false;
    for (size_t turn = 0; turn < attendees_.size(); ++turn) {
      const size_t slot = (static_cast<size_t>(firstSlot_) + turn) % attendees_.size();
      const bool isRival = !onOneSide(attendees_[slot].id, own.id);
      if (&attendees_[slot] == &own || (isRival && !std::exchange(hasRival, true)))
        match.players.push_back(recordAt(slot));
    }
    match.room.firstPlayerId = match.players.front().playerId;
    std::ranges::copy_if(cardUses_, std::back_inserter(match.use_items), [&](const UserItemRecord& use) {
      return std::ranges::count(match.players, use.triggerPlayerId, &PlayerRecord::playerId) > 0;
    });
    own.account->state<MatchLog>().add(std::move(match));
  }
}

void HostedMatch::sendAccount(const Attendee& one) const {
  soon(servers_, [&player = *one.account] {
    sendWallet(player);
    refillPurse(player);
    tellGambler(player);
    P_GC_USER_GAME_RECORD standing;
    standing.usergamerecord = player.record;
    player.send(standing);
  });
}

}  // namespace servers
