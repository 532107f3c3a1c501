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

// What the numbers of these kinds count is known by the server alone.
constexpr int32_t mapRule(int32_t id) { return Define::START_MAP_ABILITY_IDX_FOR_CAUSE + id; }
constexpr int32_t goods(int32_t id) { return Define::START_GOODS_IDX_FOR_CAUSE + id; }
constexpr int32_t square(int32_t id) { return Define::START_MAP_BLOCK_IDX_FOR_CAUSE + id; }
constexpr int32_t oldTarot(int32_t id) { return Define::START_TAROT_IDX_FOR_CAUSE + id; }
constexpr int32_t paper(int32_t id) { return Define::START_PAPER_IDX_FOR_CAUSE + id; }
constexpr int32_t candy(int32_t id) { return Define::START_CANDY_IDX_FOR_CAUSE + id; }
constexpr int32_t aqua(int32_t id) { return Define::START_AQUA_IDX_FOR_CAUSE + id; }
constexpr int32_t fourthMap(int32_t id) { return Define::START_MAP_4TH_BUFF_IDX_FOR_CAUSE + id; }
constexpr int32_t gameMap(int32_t id) { return Define::START_GAME_MAP_DATA_IDX_FOR_CAUSE + id; }
constexpr int32_t desert(int32_t id) { return Define::START_DESERT_IDX_FOR_CAUSE + id; }
constexpr int32_t broadway(int32_t id) { return Define::START_BROADWAY_IDX_FOR_CAUSE + id; }
constexpr int32_t surf(int32_t id) { return Define::START_SURF_IDX_FOR_CAUSE + id; }
constexpr int32_t rpg(int32_t id) { return Define::START_RPG_IDX_FOR_CAUSE + id; }
constexpr int32_t magicGirl(int32_t id) { return Define::START_MAGIC_GIRL_IDX_FOR_CAUSE + id; }
constexpr int32_t pirateRoulette(int32_t id) { return Define::START_PIRATE_ROULETTE_IDX_FOR_CAUSE + id; }
constexpr int32_t camp(int32_t id) { return Define::START_CAMP_IDX_FOR_CAUSE + id; }
constexpr int32_t raidMap(int32_t id) { return Define::START_GUILD_RAID_MAP_IDX_FOR_CAUSE + id; }
constexpr int32_t raidBoss(int32_t id) { return Define::START_GUILD_RAID_BOSS_IDX_FOR_CAUSE + id; }
constexpr int32_t fairyTale(int32_t id) { return Define::START_FAIRY_TALE_IDX_FOR_CAUSE + id; }

constexpr bool isSkill(int32_t cause) { return cause != none && cause < buff(0); }
constexpr bool isAnyOf(int32_t cause, std::initializer_list<int32_t> causes) {
  return std::ranges::find(causes, cause) != causes.end();
}

// --- skills, and one buff, of which only the effect is known
constexpr int32_t luckForAll = 25;  // the building is put up anew
constexpr int32_t cityConquest = 26;
constexpr int32_t intercept = 35;
constexpr int32_t allKill = 39;
constexpr int32_t letsTravel = 51;
constexpr int32_t revenge = 54;
constexpr int32_t publicExecution = 99;
constexpr int32_t markedTheft = 208;
constexpr int32_t areaTheft = 224;
constexpr int32_t justiceGuardian = 238;
constexpr int32_t robbery = 256, robberyToo = 257;
constexpr int32_t criticalHit = buff(140);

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
constexpr int32_t desertTollUp = desert(70);
constexpr int32_t sciFiTollUp = Define::START_SF_IDX_FOR_CAUSE + 71, sciFiTollUpToo = sciFiTollUp + 1;

// --- what the winter map and raids do
constexpr int32_t winterRobbery = mapCondition(59);
constexpr int32_t startToEnemyColor = mapCondition(62);
constexpr int32_t raidSnowstorm = raidMap(BUFF_TYPE::BFT_GR4_NIGHT);  // a firestorm ends it
constexpr int32_t afterDecision = mapCondition(63);  // the piece leaves once an open offer is answered

// --- what goods, squares and maps take for a player
constexpr int32_t goodsTakeBlock = goods(157);
constexpr int32_t squareTakesBlock = square(75);
constexpr int32_t paperTakesBlock = paper(1001);
constexpr int32_t aimedIntercept = paper(2004);
constexpr int32_t paperGrowth = paper(2005);  // of a building
constexpr int32_t rouletteTakesBlock = pirateRoulette(98);
constexpr int32_t bossTakesBlock = raidBoss(5);

// --- the server's own numbers, as far as it is known what they mean
constexpr int32_t startItemCity = 3003;             // a city that comes with a start item
constexpr int32_t givenByMap = mapRule(0);          // a block
constexpr int32_t buffAtStartBlock = mapRule(17);   // lands when the piece comes over its start
constexpr int32_t givenAtStartBlock = mapRule(35);  // a block, likewise
constexpr int32_t givenBy4thMap = mapRule(39);      // a block
constexpr int32_t ofTempleArtifact = mapRule(20);   // what an artifact of the sky temple does
constexpr int32_t tollRaisedByMap = mapRule(28);
constexpr int32_t pieceShield = goods(1),
                  secondPieceShield = goods(22);  // goods that hold the piece where it is
constexpr int32_t blockShield = goods(2);         // goods have warded a change of owner off
constexpr int32_t waitedDowngrade = goods(24);    // the next message waits until the lower building stands
constexpr int32_t goodsLowerTax = goods(27);
constexpr int32_t goodsMoveMoney = goods(28);
constexpr int32_t immunityDeleted = square(74);
constexpr int32_t raidBounty = square(76);  // paid in Vey
constexpr int32_t imprint = 30004;
constexpr int32_t chocolateBet = candy(542), candyBet = candy(543);
constexpr int32_t chosenAtTurnStart = fourthMap(34), chosenAtTurnStartToo = fourthMap(35);  // a block
constexpr int32_t otherSandcastle = gameMap(102);  // raises the toll as the buff of a sandcastle does
constexpr int32_t iceSlide = surf(573);
constexpr int32_t pirateKnife = pirateRoulette(0);  // a block is chosen for it
constexpr int32_t betForNothing = camp(3);
constexpr int32_t meteor = 999500;
constexpr int32_t bossLandmark = raidMap(1015);  // all players build the same landmark
constexpr int32_t bossBet = raidBoss(6), bossBetAgain = raidBoss(7);

}  // namespace cause
