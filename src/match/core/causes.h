// The server says why it changes something by one number: a skill's type, or the type of a buff, an ability,
// a charm, ... counted from where its range begins, or a number of the server's own.
#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>

#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/skill_type.h"

namespace cause {

constexpr int32_t none = -1;

constexpr int32_t buff(int32_t buffType) { return Define::START_BUFF_IDX_FOR_CAUSE + buffType; }
constexpr int32_t ability(int32_t abilityType) { return Define::START_ABILITY_IDX_FOR_CAUSE + abilityType; }
constexpr int32_t charm(int32_t charmId) { return Define::START_CHARM_IDX_FOR_CAUSE + charmId; }
constexpr int32_t mapCondition(int32_t conditionType) {
  return Define::START_WINTER_IDX_FOR_CAUSE + conditionType;
}
constexpr int32_t weddingAbility(int32_t abilityId) {
  return Define::START_WEDDING_IDX_FOR_CAUSE + abilityId;
}

constexpr bool isSkill(int32_t cause) { return cause != none && cause < buff(0); }
constexpr bool isAnyOf(int32_t cause, std::initializer_list<int32_t> causes) {
  return std::ranges::find(causes, cause) != causes.end();
}

// --- skills of which only the effect is known
constexpr int32_t luckForAll = 25;  // the building is put up anew
constexpr int32_t intercept = 35;
constexpr int32_t aimedIntercept = 162004;
constexpr int32_t areaTheft = 224;
constexpr int32_t justiceGuardian = 238;

// --- abilities of characters
constexpr int32_t taxDiscount = ability(Define::ABILITY_TYPE::ABILITY_TAX_DISCOUNT);
constexpr int32_t rescue = ability(Define::ABILITY_TYPE::ABILITY_RESCUE);
constexpr int32_t rapidGrowth = ability(Define::ABILITY_TYPE::ABILITY_RAPID_GROWTH);
constexpr int32_t doubleBuyout = ability(Define::ABILITY_TYPE::ABILITY_DOUBLE_BUYOUT);
constexpr int32_t strengthenLandmark = ability(Define::ABILITY_TYPE::ABILITY_STRENGTHEN_LANDMARK);
constexpr int32_t freeBet = ability(Define::ABILITY_TYPE::ABILITY_DOUBLE_BETTING);
constexpr int32_t firstAbility = ability(0), lastAbility = ability(999);

// --- charms
constexpr int32_t conqueringCharm = charm(5);
constexpr int32_t firstCharm = charm(1), lastCharm = charm(999);

// --- the tolls that rise when a map's ground changes
constexpr int32_t winterTollUp = mapCondition(60);
constexpr int32_t gameTollUp = Define::START_GAME_IDX_FOR_CAUSE + 66, gameTollUpToo = gameTollUp + 2;
constexpr int32_t desertTollUp = Define::START_DESERT_IDX_FOR_CAUSE + 70;
constexpr int32_t sciFiTollUp = Define::START_SF_IDX_FOR_CAUSE + 71, sciFiTollUpToo = sciFiTollUp + 1;

// --- what the winter map and raids do
constexpr int32_t winterRobbery = mapCondition(59);
constexpr int32_t startToEnemyColor = mapCondition(62);
constexpr int32_t raidSnowstorm =
    Define::START_GUILD_RAID_MAP_IDX_FOR_CAUSE + BUFF_TYPE::BFT_GR4_NIGHT;  // a firestorm ends it
constexpr int32_t afterDecision = mapCondition(63);  // the piece leaves once an open offer is answered

// --- the server's own numbers, as far as it is known what they mean
constexpr int32_t startItemCity = 3003;      // a city that comes with a start item
constexpr int32_t givenByMap = 4000;         // a block
constexpr int32_t buffAtStartBlock = 4017;   // lands when the piece comes over its start
constexpr int32_t givenAtStartBlock = 4035;  // a block, likewise
constexpr int32_t givenBy4thMap = 4039;      // a block
constexpr int32_t ofTempleArtifact = 4020;   // what an artifact of the sky temple does
constexpr int32_t tollRaisedByMap = 4028;
constexpr int32_t pieceShield = 5001, secondPieceShield = 5022;  // goods that hold the piece where it is
constexpr int32_t blockShield = 5002;                            // goods have warded a change of owner off
constexpr int32_t waitedDowngrade = 5024;  // the next message waits until the lower building stands
constexpr int32_t goodsLowerTax = 5027;
constexpr int32_t goodsMoveMoney = 5028;
constexpr int32_t immunityDeleted = 10074;
constexpr int32_t raidBounty = 10076;  // paid in Vey
constexpr int32_t imprint = 30004;
constexpr int32_t chocolateBet = 170542, candyBet = 170543;
constexpr int32_t chosenAtTurnStart = 190034, chosenAtTurnStartToo = 190035;  // a block
constexpr int32_t otherSandcastle = 500102;  // raises the toll as the buff of a sandcastle does
constexpr int32_t iceSlide = 930573;
constexpr int32_t pirateKnife = Define::START_PIRATE_ROULETTE_IDX_FOR_CAUSE;  // a block is chosen for it
constexpr int32_t betForNothing = 999203;
constexpr int32_t meteor = 999500;
constexpr int32_t bossLandmark = 1011015;  // all players build the same landmark
constexpr int32_t bossBet = 1020006, bossBetAgain = 1020007;

}  // namespace cause
