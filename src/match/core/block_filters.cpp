/*
 * Decides which blocks a card, a table or a code from the server is about. Two ways lead through
 * it: passes judges a single block by exclusion, type, owner and the needs of some cards, while
 * blocksIn walks from a pivot and keeps the IDs that fit a range filter. Both read owner codes
 * through isOwnedAs, which picks the code list for the use at hand and lets belongsTo judge the
 * owner from the viewer's side.
 */
#include "match/core/block_filters.h"

#include "data/records/effect_types.h"
#include "data/records/skill_type.h"
#include "match/core/ingame_main.h"

using Block = BoardBlock;

namespace {

// What an owner code can mean once it has been looked up. The value anybody has to stay first, as
// 0: lists with fewer than ten entries are filled up with zeros, so code 7 for an effect lets
// every block pass.
enum Owner {
  anybody,
  mine,
  enemy,
  other,
  nobody,
  somebody,
  team,
  notEnemy,
  notTeam,
  nobodyOrTeam,
  nobodyOrMine,
  groupHasRoom
};
// Which owners each code means, from code 1.
constexpr std::array<Owner, 10> forLine{mine, enemy,    other,   nobody,  somebody,
                                        team, notEnemy, notTeam, notTeam, groupHasRoom},
    forEffect{mine, enemy, other, nobody, somebody, nobodyOrTeam},
    forDark{mine, enemy, other, nobody, somebody, nobodyOrTeam, team, notEnemy, notTeam},
    forRange{mine, enemy, other, nobody, somebody, nobodyOrMine, team, notEnemy, notTeam};

bool belongsTo(const ingame_main& main, const Block& block, Owner owner) {
  // The viewer counts here, not the player whose turn it is.
  const int64_t me = main.ViewerID();
  const bool isMine = block.Owner() == me, isEmpty = block.IsEmpty(),
             isTeam = main.IsSameTeam(block.Owner(), me);
  switch (owner) {
    case mine:
      return isMine;
    case enemy:
      return block.IsEnemyBlock(me);
    case other:
      return !isEmpty && !isMine;
    case nobody:
      return isEmpty;
    case somebody:
      return !isEmpty;
    case team:
      return isTeam;
    case notEnemy:
      return !block.IsEnemyBlock(me);
    case notTeam:
      return !isTeam;
    case nobodyOrTeam:
      return isEmpty || isTeam;
    case nobodyOrMine:
      return isEmpty || isMine;
    case groupHasRoom:
      // Looks at the whole board: the block passes if any block of its group is empty, itself
      // included.
      return main.IsExistBlock([&](const Block& b) { return b.Group() == block.Group() && b.IsEmpty(); });
    default:
      return true;
  }
}

// Some cards take no block that has nothing to lose, or that has already what they give.
bool suits(const Block& block, int32_t skillType) {
  if (skillType == SKILL_TYPE::ST_HOMERUN) return block.GetMultiplyValue() > 1;
  // This card is refused by a block with the large bet, or with both sweets; one sweet alone does
  // not matter.
  return skillType != SKILL_TYPE::ST_SHADOW_VISIT ||
         !(holds(block, BUFF_TYPE::BFT_BETTING_TYPE_2) ||
           (holds(block, BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO) && holds(block, BUFF_TYPE::BFT_SUGAR_HIGH_CANDY)));
}

bool isOfType(const Block& block, const BlockFilter& filter) {
  // A given type decides alone. Only without one does an owner code narrow the choice to cities
  // and resorts.
  if (filter.blockType != Block::BT_NONE) return block.BlockType() == filter.blockType;
  return filter.ownerType < 1 || isProperty(block);
}

bool isPlayerNear(const ingame_main& main, const Block& block, int32_t steps) {
  // The steps are taken both ways, and the block itself is not among them. With 2 steps, the two
  // blocks before it and the two behind it count.
  std::vector<const Block*> around = blocksIn({block, steps, true});
  std::ranges::copy(blocksIn({block, steps, false}), std::back_inserter(around));
  return std::ranges::any_of(main._players, [&](const auto& player) {
    return !player->Bankruptcy &&
           std::ranges::find(around, player->CurrentBlockId(), &Block::Id) != around.end();
  });
}

}  // namespace

bool isCity(const Block& block) { return block.BlockType() == Block::BT_DEAL; }
bool isProperty(const Block& block) { return isCity(block) || block.BlockType() == Block::BT_RESORT; }
bool isOwnedCity(const Block& block) { return isCity(block) && !block.IsEmpty(); }
bool isCityOf(const Block& block, int64_t playerID) { return isCity(block) && block.Owner() == playerID; }
bool isOpponentsCity(const Block& block, int64_t playerID) {
  return isCity(block) && block.IsEnemyBlock(playerID);
}

bool isCanon(const Block& block) {
  return block.BlockType() == Block::BT_CANON_ODD || block.BlockType() == Block::BT_CANON;
}

bool isThemePlace(const Block& block) {
  const int32_t type = block.BlockType();
  return type == Block::BT_CENTRAL || type == Block::BT_CAMP || isCanon(block) || type == Block::BT_MAT ||
         type == Block::BT_MAT_TOWER;
}

bool holds(const Block& block, int32_t buffType) {
  return block.GetBuffControl().GetBuffByType(buffType) != nullptr;
}

bool answersArrivals(const Block& block) {
  return !holds(block, BUFF_TYPE::BFT_CONCERT) && !holds(block, BUFF_TYPE::BFT_ICE_BARRIER);
}

bool isOwnedAs(const ingame_main& main, const Block& block, int32_t ownerType, OwnerCodes codes) {
  // In the order of OwnerCodes, whose value is the index. Code 6 means the team for a line, nobody
  // or the team for an effect or in the dark, and nobody or the viewer for a range.
  constexpr std::array all{forLine, forEffect, forDark, forRange};
  const auto& owners = all.at(static_cast<size_t>(codes));
  // Codes below 1 or above 10 leave the owner open. The check has to come first, since the code
  // less one is used as an index.
  return ownerType < 1 || ownerType > std::ssize(owners) || belongsTo(main, block, owners[ownerType - 1]);
}

bool passes(const ingame_main& main, const Block& block, const BlockFilter& filter, OwnerCodes codes) {
  if (std::ranges::count(filter.exclude, block.Id()) > 0) return false;
  if (!isOfType(block, filter) || !isOwnedAs(main, block, filter.ownerType, codes)) return false;

  // These two cards are decided here for every use of the codes, while the needs checked by suits
  // count only for a line.
  if (filter.skillType == SKILL_TYPE::ST_POOR_CONSTRUCTION) return block.Grade() != 1;
  if (filter.skillType == SKILL_TYPE::ST_WEIRD_SPUIT) return block.GetMultiplyValue() > 1;
  return codes != OwnerCodes::line || suits(block, filter.skillType);
}

std::vector<const Block*> blocksIn(BlockRange range) {
  std::vector<const Block*> blocks;
  for (int32_t i = 0; i < range.step; ++i) {
    // Each step starts from the block reached last, the first one from the pivot. This refers to
    // the block and not to the vector's entry, so it stays valid when the vector grows. A step
    // count of 0 or less gives an empty list.
    const Block& last = i == 0 ? range.pivot : *blocks.back();
    // Only the first step forward uses NextAtFirst; all later ones use Next.
    if (!range.isForward)
      blocks.push_back(last.Prev());
    else
      blocks.push_back(i == 0 ? last.NextAtFirst() : last.Next());
  }
  return blocks;
}

std::vector<int32_t> blocksIn(const ingame_main& main, BlockRange range, const RangeFilter& filter) {
  std::vector<int32_t> ids;
  for (const Block* block : blocksIn(range)) {
    // A barred block is left out but does not stop the walk and still uses up a step. With 3 steps
    // and the second block barred, the first and the third remain.
    const bool isBarred =
        (filter.isCheckDefenceStealCity && block->IsDefenseStealCity()) ||
        std::ranges::any_of(filter.exceptBuffTypes, [&](int32_t buff) { return holds(*block, buff); });
    // Unlike in passes, an owner code without a block type does not restrict the range to cities
    // and resorts.
    if (!isBarred && (filter.blockType == Block::BT_NONE || block->BlockType() == filter.blockType) &&
        isOwnedAs(main, *block, filter.ownerType, OwnerCodes::range) &&
        (!filter.playerRange || isPlayerNear(main, *block, *filter.playerRange)))
      ids.push_back(block->Id());
  }
  return ids;
}
