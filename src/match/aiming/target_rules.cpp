/*
 * Turns one row of a script into the players or blocks that the viewer may aim at, without
 * changing the match. targetsOf wraps its arguments in a short-lived Row, whose targets() reads
 * the first words and sends the row to the readers by distance or by owner. Both end in playersWho
 * or blocksWhere, which walk the match's own lists, so results come in that order and without
 * repeats. The type of skill and the restrictions narrow the choice on the way. An earlier row
 * reaches a later one only through the chosen Aim.
 */
#include "match/aiming/target_rules.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/skill_restriction_type.h"
#include "data/records/skill_type.h"
#include "engine/numbers.h"
#include "match/board_markers.h"
#include "match/core/block_filters.h"
#include "match/core/buff_kinds.h"
#include "match/core/crossing_ways.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "rules/play_rules.h"

using namespace aiming;
using enum SKILL_TYPE::Type;
using enum SKILL_USE_RESTRICTIONS_TYPE::Type;
using enum OwnerCode::Type;
using Block = BoardBlock;
using Kind = Targets::Kind;
using Words = TargetRules::Words;

namespace {

// The value of Words is the index into byWords, so the three columns must keep the order of that
// enum. "our", for instance, is 0 for a card, 6 for a map's ability and 7 for a map's item. A word
// outside the table counts as anybody.
int32_t ownerCodeOf(std::string_view word, Words words) {
  struct Codes {
    std::string_view word;
    std::array<int32_t, 3> byWords;  // for a card, a map's ability and a map's item
  };
  static constexpr Codes table[] = {
      {"my", {1, 1, 1}},       {"enemy", {2, 2, 2}},         {"other", {3, 3, 3}}, {"empty", {4, 4, 4}},
      {"owned", {5, 5, 5}},    {"team", {7, 0, 0}},          {"our", {0, 6, 7}},   {"none_enemy", {0, 7, 8}},
      {"none_our", {0, 8, 0}}, {"anyemptycolor", {0, 0, 10}}};
  const auto found = std::ranges::find(table, word, &Codes::word);
  return found == std::end(table) ? anybody : found->byWords.at(static_cast<size_t>(words));
}

// BT_NONE comes back for "block" as well as for a word that names no block at all; isBlockWord
// tells the two apart.
int32_t blockTypeOf(std::string_view word) {
  if (word == "city") return Block::BT_DEAL;
  return word == "resort" ? Block::BT_RESORT : Block::BT_NONE;
}

bool isBlockWord(std::string_view word) { return word == "block" || blockTypeOf(word) != Block::BT_NONE; }

// One row of a script, read against the board as it stands.
class Row {
 public:
  // Keeps references to the match, the row's words and the rules, so all three must outlive the
  // Row. Sides and distances are judged from the viewer's seat, not from whoever has the turn.
  Row(const ingame_main& main, const SKILL_SCRIPT& row, const TargetRules& rules)
      : main_(main), args_(row.args), rules_(rules), me_(main.ExpectPlayer(main.ViewerID())) {}
  Targets targets(Aim chosen) const;

 private:
  // A missing word reads as an empty one, so optional words such as the fourth and fifth can be
  // compared without checking the length of the row first.
  std::string_view word(size_t at) const { return at < args_.size() ? args_[at] : std::string_view(); }
  int32_t number(size_t at) const;
  // The cap bounds the walks along the board, however large a number the script has.
  int32_t distance() const { return std::min(number(1), longestWay); }
  bool isType(std::initializer_list<int32_t> types) const {
    return std::ranges::count(types, rules_.skillType) > 0;
  }
  // The first entry of either type, or null when there is none. The pointer leads into the rules'
  // own list.
  const SKILL_USE_RESTRICTION* restriction(int32_t type, int32_t orType = -1) const;
  const Block& myBlock() const { return main_.ExpectBlock(me_.CurrentBlockId()); }
  int32_t citiesOf(int64_t playerId) const;
  std::vector<int64_t> playersWho(const std::function<bool(const Player&)>& test) const;
  std::vector<int32_t> blocksWhere(const std::function<bool(const Block&)>& test) const;

  std::vector<int64_t> playersInRange() const;
  std::vector<int32_t> blocksOutside() const;
  std::vector<int64_t> playersByOwner(int32_t owner) const;
  bool isEnemyInReach(const Player& player) const;
  bool passesRestrictions(const Player& player) const;
  bool hasCitiesOnTheWayTo(const Player& player, const SKILL_USE_RESTRICTION& rule) const;
  bool isSideRichEnough(const Player& player, int32_t cities) const;

  std::vector<int32_t> blocksInRange(Aim chosen) const;
  RangeFilter rangeFilter() const;
  std::vector<int32_t> blocksByOwner(int32_t owner) const;
  bool isCityBarred(const Block& city) const;
  bool canChange(const Block& city) const;
  std::vector<int32_t> colorsOf(int32_t owner) const;

  const ingame_main& main_;
  const std::vector<std::string>& args_;
  const TargetRules& rules_;
  const Player& me_;
};

int32_t Row::number(size_t at) const {
  const auto value = engine::toNumber<int32_t>(word(at));
  if (!value)
    throw std::invalid_argument("a script has \"" + std::string(word(at)) + "\" in place of a number");
  return *value;
}

const SKILL_USE_RESTRICTION* Row::restriction(int32_t type, int32_t orType) const {
  const auto found = std::ranges::find_if(
      rules_.restrictions, [&](const auto& one) { return one.type == type || one.type == orType; });
  return found == rules_.restrictions.end() ? nullptr : &*found;
}

int32_t Row::citiesOf(int64_t playerId) const {
  return main_.GetOwnedBlockCount(playerId, ingame_main::OWNED::CITIES, false);
}

// Bankrupt players are dropped here, before the test, so the readers of players needn't look for
// them.
std::vector<int64_t> Row::playersWho(const std::function<bool(const Player&)>& test) const {
  std::vector<int64_t> ids;
  for (const auto& player : main_._players)
    if (!player->Bankruptcy && test(*player)) ids.push_back(player->PlayerID());
  return ids;
}

std::vector<int32_t> Row::blocksWhere(const std::function<bool(const Block&)>& test) const {
  std::vector<int32_t> ids;
  for (const auto& block : main_._blocks)
    if (test(*block)) ids.push_back(block->Id());
  return ids;
}

// The fourth word decides between blocks and players once the first is a direction:
// select(side,4,pick,city,enemy) asks for cities, select(side,4,pick,enemy) for players. "outside"
// is a direction for cards only. In the other tables it falls through to the owner words, and with
// a number as its second word ends as an empty list of blocks.
Targets Row::targets(Aim chosen) const {
  const bool isCard = rules_.words == Words::card;
  if (word(0) == "forward" || word(0) == "back" || word(0) == "side" || (isCard && word(0) == "outside")) {
    if (isBlockWord(word(3))) return {Kind::blocksInRange, {}, blocksInRange(chosen), blockTypeOf(word(3))};
    return {.kind = Kind::playersInRange, .players = playersInRange()};
  }
  const int32_t owner = ownerCodeOf(word(0), rules_.words);
  if (word(1) == "char") return {.kind = Kind::playersByOwner, .players = playersByOwner(owner)};
  if (word(1) == "group" && isCard) return {.kind = Kind::colors, .blocks = colorsOf(owner)};
  return {Kind::blocksByOwner, {}, blocksByOwner(owner), blockTypeOf(word(1))};
}

// --- players

std::vector<int64_t> Row::playersInRange() const {
  using Select = ingame_main::ESelectUser;
  int32_t who = Select::All;
  if (word(3) == "enemy") who = Select::Enemy;
  if (word(3) == "team") who = Select::Team;
  // Both calls add to the same list, so "side" gathers the players ahead and those behind.
  std::vector<int64_t> reached;
  if (word(0) == "forward" || word(0) == "side")
    main_.GetTargetListForwardOrBack(distance(), true, reached, who, rules_.restrictions);
  if (word(0) == "back" || word(0) == "side")
    main_.GetTargetListForwardOrBack(distance(), false, reached, who, rules_.restrictions);
  const std::vector<int32_t> outside = word(0) == "outside" ? blocksOutside() : std::vector<int32_t>();
  // These skills also take whoever shares the viewer's block, the viewer included, whatever the
  // fourth word and the restrictions say.
  const bool takesOwnBlock = isType({ST_PUSH, ST_PUSH_REVERSE, ST_MICRO_WARP_MACHINE});
  return playersWho([&](const Player& player) {
    const int32_t place = player.CurrentBlockId();
    // Players outside come from a plain list of blocks, so their side has to be checked here; for
    // those in `reached` the search was already given `who`.
    return (takesOwnBlock && place == me_.CurrentBlockId()) ||
           std::ranges::count(reached, player.PlayerID()) > 0 ||
           (std::ranges::count(outside, place) > 0 && !main_.IsNotSelectTeamOrEenemy(who, player));
  });
}

// From the first block out of reach ahead to the last one behind, by the branch that leads there.
std::vector<int32_t> Row::blocksOutside() const {
  // The end is the farthest block still in reach behind, and the walk stops before it. From 0 on a
  // ring of 24 with a distance of 3 that is 21; the walk starts at 1, goes three further to 4 and
  // so collects 4 to 20.
  const Block* end = &myBlock();
  for (int32_t step = 0; step < distance(); ++step) end = end->Prev();
  const auto after = [&](const Block& block) {
    return block.By() && areOnOneWay(main_, *end, block) ? block.By() : block.Next();
  };
  const Block* at = blocksIn({myBlock(), 1}).front();
  for (int32_t step = 0; step < distance(); ++step) at = after(*at);
  std::vector<int32_t> ids;
  // The count ends the loop where `end` lies on another branch and is never reached.
  while (at != end && ids.size() < main_._blocks.size()) {
    ids.push_back(at->Id());
    at = after(*at);
  }
  return ids;
}

// Handles anybody, other and enemy; with any other owner code nobody is offered. The limit on
// cards and the count of cities to steal apply to all three, before the owner is looked at.
std::vector<int64_t> Row::playersByOwner(int32_t owner) const {
  // As in select(other,char,pick,skill_count,2): a player with exactly two cards stays, one with
  // three is dropped.
  const bool countsCards = args_.size() > 4 && word(3) == "skill_count";
  // The restriction's value is the least number of cities without a defence against stealing that
  // the player must own.
  const SKILL_USE_RESTRICTION* const stealing = restriction(SUT_CHECK_EXCLUDE_DEFENCE_STEAL_CITY_ENEMY);
  return playersWho([&](const Player& player) {
    const auto isLoot = [&](const Block& block) {
      return isCityOf(block, player.PlayerID()) && !block.IsDefenseStealCity();
    };
    if (countsCards && player.SkillCount() > number(4)) return false;
    if (stealing && main_.GetBlockCount(isLoot) < stealing->value) return false;
    if (owner == other)
      return &player != &me_ && !(isType({ST_CHASE}) && player.CurrentBlockId() == me_.CurrentBlockId());
    return owner == anybody ||
           (owner == enemy && !main_.IsOnMySide(player.PlayerID()) && isEnemyInReach(player));
  });
}

// A type of skill named in the switch has a test of its own in place of passesRestrictions. A new
// case therefore has to read for itself the restrictions it needs, as the one with two city counts
// does.
bool Row::isEnemyInReach(const Player& player) const {
  const int64_t id = player.PlayerID();
  switch (rules_.skillType) {
    // A block of any type will do here, so an owner of a single resort is a target, while the
    // skills that ask citiesOf need a city.
    case ST_STEAL_WEALTH:
      return main_.IsExistBlock([&](const Block& block) { return block.Owner() == id; });
    case ST_TAX_SUBMISSION:
      return main_.ExpectBlock(player.CurrentBlockId()).BlockType() != Block::BT_TAX;
    case ST_DANGEROUS_DEAL:
    case ST_SECRET_DOOR:
      return citiesOf(id) > 0;
    case ST_VIP_INVITATION:
      return player.GetBuffInfo().buffEffectType == BUFF_EFFECT_TYPE::BET_BUFF;
    // One restriction counts the cities of the player's whole side, the other those of the player
    // alone. With both present both must hold; with neither nobody is a target.
    case ST_NAUGHTY_CAT: {
      const auto* together = restriction(SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET);
      const auto* alone = restriction(SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY);
      return (together || alone) && (!together || isSideRichEnough(player, together->value)) &&
             (!alone || citiesOf(id) >= alone->value);
    }
    // A player is left out while a statue's buff aimed at them lies on any block, whoever owns
    // that block.
    case ST_STATUES:
      return !main_.IsExistBlock([&](const Block& block) {
        return std::ranges::any_of(block.GetBuffControl()._attachedBuffInfoList, [&](const BUFF_INFO& buff) {
          return buff.targetPlayerId == id && std::ranges::count(statueBuffs, buff.buffType) > 0;
        });
      });
    default:
      return passesRestrictions(player);
  }
}

// Only the first of these restrictions that the card has is read.
bool Row::passesRestrictions(const Player& player) const {
  // The order of these tests decides which restriction counts, not their order in the card's list.
  // Against the viewer's money the comparison is strict: with 50 on both sides the player is no
  // target.
  if (restriction(SUT_ALL_ENEMY_EMPTY_OUTSIDE_VEY)) return player.VeyMoney >= 1;
  if (restriction(SUT_NOT_EXIST_ENEMY_UP_MY_OUTSIDE_VEY)) return player.VeyMoney > me_.VeyMoney;
  if (const auto* rule = restriction(SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET))
    return isSideRichEnough(player, rule->value);
  if (const auto* rule = restriction(SUT_NOT_EXIST_IN_FRONT_OF_ME_BETWEEN_CITY_COUNT))
    return hasCitiesOnTheWayTo(player, *rule);
  return true;
}

// Moves before it looks, so it visits one block more than rule.value: from 0 a value of 3 reaches
// block 4, a value of 2 ends at 3. The player's own block is counted before the comparison with
// value2, so a city they stand on helps.
bool Row::hasCitiesOnTheWayTo(const Player& player, const SKILL_USE_RESTRICTION& rule) const {
  // Without this a long enough walk would come round the ring to the shared block and accept the
  // player.
  if (player.CurrentBlockId() == me_.CurrentBlockId()) return false;
  const Block* at = &myBlock();
  int32_t cities = 0;
  for (int32_t steps = 0; steps <= std::min(rule.value, longestWay); ++steps) {
    at = at->Next();
    if (isOpponentsCity(*at, me_.PlayerID())) ++cities;
    if (at->Id() == player.CurrentBlockId()) return cities >= rule.value2;
  }
  return false;
}

// The last argument makes partners' cities count too, unlike in citiesOf.
bool Row::isSideRichEnough(const Player& player, int32_t cities) const {
  return main_.GetOwnedBlockCount(player.PlayerID(), ingame_main::OWNED::CITIES, true) >= cities;
}

// --- blocks

std::vector<int32_t> Row::blocksInRange(Aim chosen) const {
  // With select_char the distance is measured from the player an earlier row chose. If none was
  // chosen, it is measured from the viewer's block.
  const Player* const target = word(4) == "select_char" ? main_.GetPlayer(chosen.playerId) : nullptr;
  const Block& pivot = target ? main_.ExpectBlock(target->CurrentBlockId()) : myBlock();
  const RangeFilter filter = rangeFilter();
  std::vector<int32_t> ids = blocksIn(main_, {pivot, distance(), word(0) != "back"}, filter);
  if (word(0) == "side")
    std::ranges::copy(blocksIn(main_, {pivot, distance(), false}, filter), std::back_inserter(ids));
  // Going through the board once more drops the repeats that arise where the ways ahead and behind
  // meet, and puts the ids in board order.
  return blocksWhere(
      [&](const Block& block) { return std::ranges::count(ids, block.Id()) > 0 && canChange(block); });
}

// The first restriction that matches settles the filter, and several of them override the row's
// own words. "my", "enemy" and "owned" are the only owners read; anything else in the fifth place,
// select_char among them, means anybody.
RangeFilter Row::rangeFilter() const {
  constexpr int32_t firstTrainer = 90049;
  const int32_t kind = blockTypeOf(word(3));
  const bool namesOwner = word(4) == "my" || word(4) == "enemy" || word(4) == "owned";
  const int32_t owner = namesOwner ? ownerCodeOf(word(4), rules_.words) : anybody;
  const bool skipsConcerts = restriction(SUT_EXIST_BLOCK_BUFF_CONCERT);
  // Away from "side" the concert restriction leaves out type and owner altogether:
  // select(forward,3,pick,city,my) then offers a resort or an opponent's city as well.
  if (word(0) != "side")
    return skipsConcerts ? RangeFilter{.exceptBuffTypes = {BUFF_TYPE::BFT_CONCERT}}
                         : RangeFilter{kind, owner};

  // Asks for the viewer's own cities with a player within value2 blocks, even if the row says
  // "block".
  if (const auto* rule = restriction(SUT_NOT_EXIST_CITY_SIDE_N_PLAYER))
    return {.blockType = Block::BT_DEAL, .ownerType = mine, .playerRange = rule->value2};
  if (skipsConcerts) return {kind, anybody, {BUFF_TYPE::BFT_CONCERT}};
  // The restriction's value is itself the type of buff that rules a block out.
  if (const auto* rule = restriction(SUT_DISABLE_BLOCK_BY_BUFF)) return {kind, owner, {rule->value}};
  if (restriction(SUT_CHECK_EXCLUDE_DEFENCE_STEAL_CITY_ENEMY)) return {kind, owner, {}, true};
  if (isType({firstTrainer, firstTrainer + 1, firstTrainer + 2, ST_CLOWN_CURSE}))
    return {kind, anybody, {BUFF_TYPE::BFT_SPARTA_TRAINOR_FORCE}};
  return {kind, owner};
}

// An unknown second word offers nothing, where BT_NONE in the filter would have let blocks of
// several types through.
std::vector<int32_t> Row::blocksByOwner(int32_t owner) const {
  const bool isMat = word(1) == "mat_city" && rules_.words == Words::mapAbility;
  if (!isMat && !isBlockWord(word(1))) return {};
  const BlockFilter filter{blockTypeOf(word(1)), owner, rules_.skillType};
  // A block without a region passes as a main one; a region without a mat doesn't.
  const auto isMainMat = [&](const Block& block) {
    const auto region = block.Id() < std::ssize(main_._regionMap) ? main_._regionMap[block.Id()] : nullptr;
    const auto mat = region ? region->get<block_mat>() : nullptr;
    return !region || (mat && mat->IsMainBlock);
  };
  return blocksWhere([&](const Block& block) {
    // barredCities and the restrictions on cities count only when the row says "city": "block"
    // still offers a barred city, unless barredBlocks has it too.
    return passes(main_, block, filter, OwnerCodes::line) && canChange(block) &&
           !(word(1) == "city" && isCityBarred(block)) && (!isMat || isMainMat(block)) &&
           std::ranges::count(rules_.barredBlocks, block.Id()) == 0;
  });
}

// Only the first of these restrictions that the card has is read.
bool Row::isCityBarred(const Block& city) const {
  if (std::ranges::count(rules_.barredCities, city.Id()) > 0) return true;
  const bool isMine = city.Owner() == me_.PlayerID();
  // Applies to whoever's city it is, while the later tests on monopoly, bets and grade bar only
  // the viewer's own.
  if (const auto* rule = restriction(SUT_NOT_EXIST_BLOCKCOUNT_MY_CITY_TOLL_MULTIPLE,
                                     SUT_NOT_EXIST_BLOCKCOUNT_TEAM_CITY_TOLL_MULTIPLE))
    return city.GetMultiplyValue() < rule->value;
  if (restriction(SUT_NOT_EXIST_ENEMY_MONOPOLY_CITY_SAME_MY_CITY))
    return isMine && !main_.IsExistBlock([&](const Block& block) {
      return isOpponentsCity(block, me_.PlayerID()) && block.Group() == city.Group();
    });
  if (restriction(SUT_EXIST_BLOCK_BUFF_CONCERT)) return holds(city, BUFF_TYPE::BFT_CONCERT);
  if (restriction(SUT_EXIST_MY_BETTING_COUNT))
    return isMine && std::ranges::none_of(city.GetBuffControl()._attachedBuffInfoList,
                                          util::IsBettingBuffType, &BUFF_INFO::buffType);
  const auto* rule = restriction(SUT_NOT_EXIST_OWN_GRADE_CITY);
  return rule && isMine && city.Grade() < rule->value;
}

bool Row::canChange(const Block& city) const {
  constexpr int32_t lowest = 1;
  // Only the sign of gradeSteps matters: a city one grade below its top still passes for two
  // steps.
  if (rules_.gradeSteps == 0) return true;
  return rules_.gradeSteps > 0 ? city.Grade() < city.MaxGrade() : city.Grade() > lowest;
}

// One city that fits brings in all cities of its colour, even those of other owners or of none.
std::vector<int32_t> Row::colorsOf(int32_t owner) const {
  return blocksWhere([&](const Block& city) {
    return isCity(city) && main_.IsExistBlock([&](const Block& one) {
      return isCity(one) && one.Group() == city.Group() && canChange(one) &&
             isOwnedAs(main_, one, owner, OwnerCodes::range);
    });
  });
}

}  // namespace

// The length is checked first, so a shorter row is simply no pick.
bool IsPickRow(const SKILL_SCRIPT& row) { return row.args.size() >= 3 && row.args[2] == "pick"; }

// The lists returned are copies and stay valid after the board changes, but they aren't brought up
// to date.
Targets targetsOf(const ingame_main& main, const SKILL_SCRIPT& row, const TargetRules& rules, Aim chosen) {
  return Row(main, row, rules).targets(chosen);
}
