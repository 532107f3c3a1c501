// Who is where on the board, where a move leads, and who stands with whom.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/skill_restriction_type.h"
#include "data/records/skill_script.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/crossing_ways.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/players_on.h"
#include "match/core/room_rules.h"
#include "match/core/theme_trait.h"
#include "match/team_colors.h"
#include "net/messages/match_board.h"
#include "rules/play_type_helper.h"

int32_t ingame_main::GetDestinationBlockID(const Player& player, int32_t step, bool forward,
                                           int32_t causeType) const {
  const Block* const start = &ExpectBlock(player.CurrentBlockId());
  const Block* block = start;
  if (!forward) {
    for (int32_t i = 0; i < step; ++i) block = block->Prev();
    return block->Id();
  }

  const bool isPushed =
      cause::isAnyOf(causeType, {cause::buff(BUFF_TYPE::BFT_PUSH_MAN), cause::buff(BUFF_TYPE::BFT_SMASHING)});
  const bool byOthers = isPushed && player.PlayerID() != _currentTurnUserId;
  for (int32_t i = 0; i < step; ++i) {
    if (i == 0) {
      block = causeType == cause::rescue || byOthers ? block->Next() : block->NextAtFirst();
      continue;
    }
    const bool staysOnWay =
        causeType == SKILL_TYPE::ST_WIND_RUN && block->By() && areOnOneWay(*this, *start, *block);
    block = staysOnWay ? block->By() : block->Next();
  }
  return block->Id();
}

bool ingame_main::IsStopped(const P_GC_MOVE_TO_BLOCK& move) {
  return move.blockID == -1 || cause::isAnyOf(move.causeType, {cause::pieceShield, cause::secondPieceShield});
}

// --- whom a skill reaches

bool ingame_main::IsNotSelectTeamOrEenemy(int32_t eSelectUser, const Player& p) const {
  const bool isMate = IsOnMySide(p.PlayerID());
  return (eSelectUser == ESelectUser::Team && !isMate) || (eSelectUser == ESelectUser::Enemy && isMate);
}

namespace {

bool isAllowed(const ingame_main& main, const BoardBlock& block, int64_t target, int32_t restriction) {
  using enum SKILL_USE_RESTRICTIONS_TYPE::Type;
  switch (restriction) {
    case SUT_NOT_EXIST_ENEMY_SIDE_ON_BLOCK:
      return isProperty(block);
    case SUT_NOT_EXIST_ENEMY_SIDE_ON_CITY:
      return isCity(block);
    case SUT_NOT_EXIST_ENEMY_SIDE_ON_RESORT:
      return block.BlockType() == BoardBlock::BT_RESORT;
    case SUT_MULCH:
      return isCity(block) && !main.IsSameTeam(block.Owner(), target);
    default:
      return true;
  }
}

}  // namespace

int32_t ingame_main::GetTargetListForwardOrBack(int32_t step, bool isForward,
                                                std::vector<int64_t>& candidates, int32_t eSelectUser,
                                                std::span<const SKILL_USE_RESTRICTION> restrictions) const {
  const Player* const me = Viewer();
  const Block* const start = me ? GetBlock(me->CurrentBlockId()) : nullptr;
  if (!start) return static_cast<int32_t>(candidates.size());
  for (const Block* block : blocksIn({*start, step, isForward})) {
    for (const auto& player : playersOn(*this, block->Id())) {
      if (IsNotSelectTeamOrEenemy(eSelectUser, *player)) continue;
      const int64_t id = player->PlayerID();
      if (std::ranges::all_of(restrictions, [&](const SKILL_USE_RESTRICTION& one) {
            return isAllowed(*this, *block, id, one.type);
          }))
        candidates.push_back(id);
    }
  }
  return static_cast<int32_t>(candidates.size());
}

bool ingame_main::IsGoodBlock(Block::Type type) const {
  static constexpr Block::Type good[] = {
      Block::BT_GOOD_CROSS,       Block::BT_GET_ACQUIRING, Block::BT_GET_BLOCK, Block::BT_LOTTO,
      Block::BT_GO_START,         Block::BT_GUN_SALUTE,    Block::BT_ROBBERY,   Block::BT_GO_TAROT,
      Block::BT_GO_SPECIAL_BLOCK, Block::BT_SIGN};
  return std::ranges::count(good, type) != 0 && !themeTrait<MapRules>(*this).hasPlainCrossings;
}

bool ingame_main::IsBadBlock(Block::Type type) const {
  return bringsMisfortune(type) && GetBlock(Block::BT_BAD_CROSS) &&
         !themeTrait<MapRules>(*this).hasPlainCrossings;
}

int32_t ingame_main::GetBlockDist(int32_t startBlockId, int32_t endBlockId, bool isForward) const {
  const Block* block = GetBlock(startBlockId);
  if (!block || endBlockId == -1) return 0;
  for (int32_t steps = 0; steps <= std::ssize(_blocks); ++steps) {
    if (block->Id() == endBlockId) return steps;
    block = isForward ? block->Next() : block->Prev();
  }
  return -1;
}

int64_t ingame_main::GetClosestPlayer(int32_t blockId) const {
  int32_t best = INT32_MAX;
  int64_t closest = -1;
  for (const auto& player : _players) {
    if (player->Bankruptcy) continue;
    for (const bool forward : {true, false}) {
      const int32_t distance = GetBlockDist(blockId, player->CurrentBlockId(), forward);
      if (distance < 0 || distance > best) continue;
      best = distance;
      closest = player->PlayerID();
    }
  }
  return closest;
}

bool ingame_main::isTeamMatch() const { return IsTeamMatch(); }

bool ingame_main::IsSameTeam(int64_t player1, int64_t player2) const {
  if (player1 == player2) return true;
  if (!isTeamMatch()) return false;
  const Player *first = GetPlayer(player1), *second = GetPlayer(player2);
  return first && second && first->TeamType == second->TeamType;
}

int32_t ingame_main::GetIngameTeamType(int64_t playerId) const {
  const int32_t playType = global().RoomInfo.playType;
  const Player& player = ExpectPlayer(playerId);
  if (PlayTypeHelper::IsPlayNationalWar(playType)) return player.WarGroupId == 1 ? 2 : 1;
  if (PlayTypeHelper::IsPlayTeamTagMode(playType)) return teamTagSide(playerId) == TeamTagSide::blue ? 2 : 1;
  return player.SlotIndex >= (isTeamMatch() ? 2 : 1) ? 2 : 1;
}

int64_t ingame_main::GetMapPlayerGroupId(int64_t accountId) const {
  if (!isTeamMatch()) return accountId;
  const Player* player = GetPlayer(accountId);
  return player ? player->TeamType : -1;
}
