// The few rules that the client applies by itself, and the moments between a message's changes that those who
// show the match can make last: main.at<GradeChanges>(*this, &Effects::showGrowth).
#pragma once

#include <deque>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/routine.h"

class BoardBlock;
class Player;
class ingame_main;
struct BUFF_INFO;
struct P_GC_PAY_TAX;

bool isMap(const ingame_main& main, std::initializer_list<int32_t> mapAbilities);
// Whether the cause is a card that has acted as it was drawn, before the turn's own card. It is shown
// plainly, and nothing waits for it.
bool isDrawnSkill(const ingame_main& main, int32_t causeType);
const BoardBlock* startBlockOf(const ingame_main& main, int64_t playerID);  // none on a board without it
int32_t loansLeft(const ingame_main& main,
                  const Player& borrower);  // without them no Vey helps against bankruptcy

// --- the start and the turns

struct MatchOpens {};  // the first turn is near: the start money is shown and counted in
struct StartItemApplies {
  enum Kind : int32_t { moneyBonus, supportInvestment, instancesIncrease, instancesFactor, cityConquered };
  int64_t playerID;
  int32_t itemIdx;  // Kind
  int32_t value;
};
struct TurnBegan {  // no buff has been counted down yet
  int64_t playerID;
};
// The server has ignored the request for two rounds. After this the connection is made anew.
struct AutoPlayStopIgnored {};

// Whom the trick star has picked in this turn, by player, and their numbers from 1.
struct TrickStarOrder {
  std::vector<std::pair<int64_t, int32_t>> _trickStartEffectOrder;
};

// --- walks

constexpr int32_t longestWay = 500;  // in steps: far beyond all that dice and cards can add up to

// The blocks that lie before the piece that walks.
struct WayAhead {
  std::deque<int32_t> blocks;
  bool isForward = true;
  // The piece has come to the first of them: what waited there happens now. Whoever shows the walk says so at
  // each step; the steps that nobody has shown are taken at its end.
  std::function<void()> takeStep = {};
};

struct PiecePasses {  // or stops there; what waited for it on the block has happened
  int64_t playerID;
  int32_t blockId;
};
struct BlockBlessed {  // by a piece on its way; it grows next
  int32_t blockId;
};
struct BountyEnded {  // at the start block
  int64_t playerID;
};

// --- money

bool isTaxExempt(const ingame_main& main, const P_GC_PAY_TAX& tax);  // most maps tax buildings only

struct MoneyAnnounced {  // why money will move; not told when the transfer waits for a piece
  int64_t fromId, toId;
  int32_t causeType, causeValue;
};
struct MoneyMoves {  // now; nobody waits for this
  int64_t fromId, toId;
  int32_t causeType;
};

// --- blocks

// On most maps all resorts of a side stand at one grade.
bool sharesResortGrade(const ingame_main& main);
engine::Pending RecvGetResort(ingame_main& main, int64_t playerID, BoardBlock& resort, int32_t grade);
struct LastPurchase {  // a resort that is being bought, or grows, has to stand before it is taken over
  engine::Pending _recvGetResortSync;
};
void CalcResortGrade(ingame_main& main, int64_t playerID);  // after a resort has left the player

struct AutoGetBlock {
  bool _isFinishAutoGetBlockByCharmBlock = true;  // no block that a charm has given is still in the air
};

struct BloodSucking {
  int32_t _bloodSuckingSkillTargetID = -1;  // the block that this skill has taken last
};

struct ResortReceived {
  int32_t grade;
};
struct GradeChanges {
  int32_t blockId, grade, causeType;
};

struct OwnerChange {
  int64_t playerID;  // who acts
  int32_t blockId;
  int64_t previous, owner;  // -1: nobody
  int32_t causeType;
  bool useTransform;
};
struct ImprintTakesBlock : OwnerChange {};  // the change follows the imprint's alert
struct OwnerChanges : OwnerChange {};       // a free block has its new owner already, others their old one
struct OwnerStays : OwnerChange {};
struct TakeOverBegins : OwnerChange {};  // the old building still stands
struct TakenOver : OwnerChange {};
struct OwnerChanged : OwnerChange {};

// --- buffs on blocks

struct BubbleRises {
  int32_t blockId;
  int64_t triggerPlayerId;
};
struct BlockBuffAdded {  // it is in the block's list, and no alert tells of it yet
  int32_t blockId, buffType, buffEffectType, causeType;
  double value, additionalData;
  int64_t triggerPlayerId;
  const BUFF_INFO* info;  // all of it, for as long as the moment lasts
};
struct BlockBuffSettled : BlockBuffAdded {};  // a bet has been paid
struct BlockBuffRemoved {  // by the server; it is out of the block's list, if it was still there
  int32_t blockId, buffType, causeType;
  int32_t targetBlock;  // where a bubble sends the pieces; -1: nowhere
  bool refreshesNumber;
};

struct HouseCardLands {  // on a block whose bet it changes
  int32_t blockId;
};
struct HouseCardEnds {  // on the last block, whose bet is the highest
  int32_t blockId;
};
struct TrainerWorks {};  // over when the trainer's card has been shown

// --- buffs on pieces

struct CharmWorks {
  int32_t charmId;
};
struct BlizzardBlows {
  int64_t playerID;
};
struct BlizzardNears : BlizzardBlows {};  // told before the blizzard blows
struct BlizzardEnds : BlizzardBlows {};
