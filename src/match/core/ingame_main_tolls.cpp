// What a block costs, and what somebody owns.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/take_over.h"
#include "rules/board/rounding.h"
#include "rules/board/toll_multiplier.h"

using Block = BoardBlock;
using Enhance = Define::BLOCK_ENHANCE_ABILITY_TYPE;

double ingame_main::GetBlockEnhanceAbilityValue(int64_t playerID, int32_t blockId, int32_t kind) const {
  const Player* player = GetPlayer(playerID);
  const USER_BLOCK_ENHANCE_INFO* enhance = player ? player->BlockEnhance(blockId) : nullptr;
  if (enhance && enhance->blockAbilityId == kind)
    return tables().GetBlockEnhanceAbilityValue(kind, enhance->level);
  return 0;
}

namespace {

// Whether what the player has built into a block changes its toll while `owner` has it.
bool worksUnder(const ingame_main& main, int64_t owner, int64_t playerID, int32_t kind) {
  switch (kind) {
    case Enhance::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE:
    case Enhance::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE:
      return playerID == owner;
    case Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE:
    case Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_TOLL_DISCOUNT:
      return !main.IsSameTeam(playerID, owner);
    default:
      return false;
  }
}

double baseFactor(const ingame_main& main, const Block& block, int64_t owner) {
  if (block.IsEmpty()) return 1;
  double percent = 0;
  for (const auto& player : main._players) {
    const auto valueOf = [&, id = player->PlayerID()](int32_t kind) {
      return worksUnder(main, owner, id, kind) ? main.GetBlockEnhanceAbilityValue(id, block.Id(), kind) : 0;
    };
    percent += valueOf(Enhance::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE) -
               valueOf(Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE);
  }
  for (const int32_t type : {BUFF_TYPE::BFT_LM_BASE_TOLL_INCREASE, BUFF_TYPE::BFT_BASE_TOLL_INCREASE})
    if (const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(type)) percent += buff->value;
  return 1 + percent * onePercent + block.BaseTollAdditiolValue * 0.01;
}

int64_t tollOf(const ingame_main& main, const Block& block, int32_t grade, double baseFactor, double factor) {
  const auto baseToll = util::wholeMoney(baseFactor * static_cast<double>(block.GetToll(grade)) *
                                         main._multiplyBlockDefaultToll * 0.01);
  return util::GetMoneyFromDoubleType(factor * static_cast<double>(baseToll) *
                                      global().RoomInfo.multiplyValue * 0.01);
}

}  // namespace

bool ingame_main::isEnhancementAtWork(const Block& block, int64_t playerID, int32_t kind) const {
  return !block.IsEmpty() && worksUnder(*this, block.Owner(), playerID, kind);
}

double ingame_main::GetBaseTollBlockEnhanceAbilityValue(const Block& block) const {
  return baseFactor(*this, block, block.Owner());
}

int64_t ingame_main::GetBlockToll(const Block& block, int32_t grade) const {
  return tollOf(*this, block, grade, GetBaseTollBlockEnhanceAbilityValue(block), block.GetMultiplyValue());
}

bool completesColour(const ingame_main& main, const Block& block) {
  return isCity(block) && std::ranges::all_of(main.GetColorGroup(block.Group()), [&](int32_t id) {
           return id == block.Id() || main.IsOnMySide(main.ExpectBlock(id).Owner());
         });
}

// The owner's full colour ends with the take-over, the new owner's may begin, and a resort joins theirs. What the
// owner has put on the city for one more turn ends when that turn begins, so the owner never pays for it.
int64_t tollAfterTakeOver(const ingame_main& main, const Block& block) {
  std::vector<BUFF_INFO> lasting = block.GetBuffControl()._attachedBuffInfoList;
  std::erase_if(lasting, [&](const BUFF_INFO& buff) {
    return buff.buffType == BUFF_TYPE::BFT_COLOR_MONOPOLY ||
           (buff.remainTurnCount == 1 && buff.triggerPlayerId == block.Owner());
  });
  if (completesColour(main, block))
    lasting.push_back({.buffType = BUFF_TYPE::BFT_COLOR_MONOPOLY, .value = fullColourFactor});
  const int64_t owner = main.ViewerID();
  const double built =
      main.GetBlockEnhanceAbilityValue(owner, block.Id(), Enhance::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE);
  int32_t grade = block.Grade();
  if (block.BlockType() == Block::BT_RESORT && sharesResortGrade(main))
    grade = std::min(main.GetOwnedBlockCount(owner, ingame_main::OWNED::RESORTS, true) + 1, block.MaxGrade());
  return tollOf(main, block, grade, baseFactor(main, block, owner),
                tollMultiplier(lasting, built, block._ingameMapAbilityMaxTollValue));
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
