// What a block costs, and what somebody owns.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"
#include "rules/board/rounding.h"
#include "rules/board/toll_multiplier.h"

using Enhance = Define::BLOCK_ENHANCE_ABILITY_TYPE;

double ingame_main::GetBlockEnhanceAbilityValue(int64_t playerID, int32_t blockId, int32_t kind) const {
  const Player* player = GetPlayer(playerID);
  const USER_BLOCK_ENHANCE_INFO* enhance = player ? player->BlockEnhance(blockId) : nullptr;
  if (enhance && enhance->blockAbilityId == kind)
    return tables().GetBlockEnhanceAbilityValue(kind, enhance->level);
  return 0;
}

bool ingame_main::isEnhancementAtWork(const Block& block, int64_t playerID, int32_t kind) const {
  if (block.IsEmpty()) return false;
  switch (kind) {
    case Enhance::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE:
    case Enhance::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE:
      return playerID == block.Owner();
    case Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE:
    case Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_TOLL_DISCOUNT:
      return !IsSameTeam(playerID, block.Owner());
    default:
      return false;
  }
}

double ingame_main::GetBaseTollBlockEnhanceAbilityValue(const Block& block) const {
  if (block.IsEmpty()) return 1;
  double percent = 0;
  for (const auto& player : _players) {
    const auto valueOf = [&, id = player->PlayerID()](int32_t kind) {
      return isEnhancementAtWork(block, id, kind) ? GetBlockEnhanceAbilityValue(id, block.Id(), kind) : 0;
    };
    percent += valueOf(Enhance::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE) -
               valueOf(Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE);
  }
  for (const int32_t type : {BUFF_TYPE::BFT_LM_BASE_TOLL_INCREASE, BUFF_TYPE::BFT_BASE_TOLL_INCREASE})
    if (const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(type)) percent += buff->value;
  return 1 + percent * onePercent + block.BaseTollAdditiolValue * 0.01;
}

int64_t ingame_main::GetBlockToll(const Block& block, int32_t grade) const {
  const auto baseToll =
      util::wholeMoney(GetBaseTollBlockEnhanceAbilityValue(block) *
                       static_cast<double>(block.GetToll(grade)) * _multiplyBlockDefaultToll * 0.01);
  const double multiplied = block.GetMultiplyValue() * static_cast<double>(baseToll);
  return util::GetMoneyFromDoubleType(multiplied * global().RoomInfo.multiplyValue * 0.01);
}

int64_t ingame_main::GetBlockCurrentToll(const Block* block) const {
  if (!block || block->IsGhost || block->Grade() == 0 || block->Grade() > block->MaxGrade()) return 0;
  return GetBlockToll(*block, block->Grade());
}

int64_t ingame_main::GetBettingFee(const Block& block, int32_t step) const {
  if (const auto flat = server().flatBettingFee()) return *flat;
  const double toll =
      static_cast<double>(block.GetToll(block.MaxGrade())) * global().RoomInfo.multiplyValue * 0.01;
  return util::GetMoneyFromDoubleType(toll * _channelGradeInfo->bettingPrice.at(step - 1) * 0.01);
}

int32_t ingame_main::GetOwnedBlockCount(int64_t playerID, int32_t kind, bool team) const {
  const Player* player = GetPlayer(playerID);
  if (!player || player->Bankruptcy) return 0;
  return GetBlockCount([&](const Block& block) {
    const bool fits = kind == OWNED::ALL || (kind == OWNED::CITIES && isCity(block)) ||
                      (kind == OWNED::RESORTS && block.BlockType() == Block::BT_RESORT) ||
                      (kind == OWNED::BOTH && isProperty(block));
    return fits && (team ? IsSameTeam(block.Owner(), playerID) : block.Owner() == playerID);
  });
}

int64_t ingame_main::GetCurMyBattleLoseMoney() const {
  const Player* player = GetPlayer(CurrentMyPlayerID);
  if (!player) return 0;
  int64_t total = global().WalletInfo.vey_value;
  if (const auto* ticket = tables().GetChannelTicketItem(player->EquipInfo().channelTicket.iteminfo_ID))
    total += ticket->veyValue;
  const int64_t lost = total - player->VeyMoney;
  return _channelGradeInfo->lossVeyMax < 1 ? lost : std::min(lost, _channelGradeInfo->lossVeyMax);
}
