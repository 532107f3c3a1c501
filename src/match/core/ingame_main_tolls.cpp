// What a block costs, what somebody owns, and the buffs that change with the turns.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "rules/play_rules.h"

using Enhance = Define::BLOCK_ENHANCE_ABILITY_TYPE;

double ingame_main::GetBlockEnhanceAbilityValue(int64_t playerID, int32_t blockId, int32_t kind) const {
  const Player* player = GetPlayer(playerID);
  const USER_BLOCK_ENHANCE_INFO* enhance = player ? player->BlockEnhance(blockId) : nullptr;
  if (enhance && enhance->level >= 1 && enhance->blockAbilityId == kind)
    return tables().GetBlockEnhanceAbilityValue(kind, enhance->level);
  return 0;
}

double ingame_main::GetBaseTollBlockEnhanceAbilityValue(int64_t playerID, int32_t blockId) const {
  if (!GetBlock(blockId) || ExpectBlock(blockId).IsEmpty()) return 1;
  const Block& block = ExpectBlock(blockId);
  constexpr double onePercent = 0.01F;  // as the server reckons
  double percent = 0;
  for (const auto& player : _players) {
    const int64_t id = player->PlayerID();
    if (id == playerID)
      percent +=
          GetBlockEnhanceAbilityValue(id, block.Id(), Enhance::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE);
    else if (!IsSameTeam(id, playerID))
      percent -= GetBlockEnhanceAbilityValue(id, block.Id(),
                                             Enhance::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE);
  }
  for (const int32_t type : {BUFF_TYPE::BFT_LM_BASE_TOLL_INCREASE, BUFF_TYPE::BFT_BASE_TOLL_INCREASE})
    if (const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(type)) percent += buff->value;
  return 1 + percent * onePercent + block.BaseTollAdditiolValue * 0.01;
}

int64_t ingame_main::GetBlockToll(const Block& block, int32_t grade) const {
  const auto baseToll =
      util::wholeMoney(GetBaseTollBlockEnhanceAbilityValue(block.Owner(), block.Id()) *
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
    const bool isCity = block.BlockType() == Block::BT_DEAL, isResort = block.BlockType() == Block::BT_RESORT;
    const bool fits = kind == OWNED::ALL || (kind == OWNED::CITIES && isCity) ||
                      (kind == OWNED::RESORTS && isResort) || (kind == OWNED::BOTH && (isCity || isResort));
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

void ingame_main::CalcBuffTurnCount(int64_t previousId, int64_t currentId) {
  if (previousId == currentId) return;
  if (Player* previous = GetPlayer(previousId)) previous->DecreaseBuffRemainCount();
  for (const auto& block : _blocks) block->GetBuffControl().UpdateBuff(currentId);
}

std::optional<int64_t> ingame_main::GetTermTimeLimit(int64_t playerID, int32_t skillID) const {
  const Player* player = GetPlayer(playerID);
  if (!player) return {};
  const auto& cards = player->EquipInfo().skillList.skillList;
  const auto card = std::ranges::find(cards, skillID, &USER_ITEM_SKILL::iteminfo_skill_ID);
  return card == cards.end() ? std::nullopt : std::optional<int64_t>(card->limittime);
}

int32_t ingame_main::GetLandMarkItemIdFromBlockEnhanceInfo(int64_t playerID, int32_t blockId) const {
  const Player* player = GetPlayer(playerID);
  const USER_BLOCK_ENHANCE_INFO* enhance = player ? player->BlockEnhance(blockId) : nullptr;
  return enhance && enhance->landmarkId != 0 ? enhance->landmarkId : -1;
}

namespace {

bool hasMastery(const Player& player, int32_t slot, int32_t ability) {
  const auto& goods = player.EquipInfo().masteryGoods;
  return slot >= 0 && slot < std::ssize(goods) && goods[slot].masteryAbilityId == ability;
}

}  // namespace

bool ingame_main::IsMasteryAbilityGoodsCoverUpCount(int32_t slot, const Player& player) const {
  return !IsOnMySide(player.PlayerID()) &&
         hasMastery(player, slot, Define::MASTERY_ABILITY_TYPE::MASTERY_ABILITY_GOODS_COVER_UP);
}

bool ingame_main::IsMasteryAbilityGoodsCoverUp(int32_t slot, const Player& player) const {
  const auto& haveRun = player.PlayInfo()._curGoodsHaveRun;
  const bool isKnown = slot >= 0 && slot < std::ssize(haveRun) && haveRun[slot];
  return !isKnown && IsMasteryAbilityGoodsCoverUpCount(slot, player);
}

bool ingame_main::IsMasteryAbilityGoodsProtection(int64_t playerID) const {
  const Player* player = GetPlayer(playerID);
  if (!player) return false;
  const auto& goods = player->EquipInfo().masteryGoods;
  const auto first = std::ranges::find(goods, Define::MASTERY_ABILITY_TYPE::MASTERY_ABILITY_GOODS_PROTECTION,
                                       &USER_MASTERY_EQUIP_INFO::masteryAbilityId);
  return first != goods.end() && first->masteryAbilityValue > 0;
}

bool ingame_main::IsIgnoreCameraZoomByBuff(int32_t buffType) {
  static constexpr int32_t types[] = {BUFF_TYPE::BFT_GET_MONEY_BY_DICE,
                                      BUFF_TYPE::BFT_LOSE_MONEY_BY_DICE,
                                      BUFF_TYPE::BFT_GET_MONEY_FROM_PASSED_CHAR,
                                      BUFF_TYPE::BFT_SPEEDING,
                                      BUFF_TYPE::BFT_LUCKY_SEVEN,
                                      BUFF_TYPE::BFT_MOVE_THE_BLESSING,
                                      BUFF_TYPE::BFT_TOUR,
                                      BUFF_TYPE::BFT_PUSH_MAN,
                                      BUFF_TYPE::BFT_BAN_PASS_BY,
                                      BUFF_TYPE::BFT_CONFUSION,
                                      BUFF_TYPE::BFT_ROZIVAR_PUSH,
                                      BUFF_TYPE::BFT_GET_DROP_ITEM_ON_MOVE_ROUTE,
                                      BUFF_TYPE::BFT_RUN_AND_HEAT,
                                      BUFF_TYPE::BFT_DAGGER_OF_DARKNESS,
                                      BUFF_TYPE::BFT_SMASHING,
                                      BUFF_TYPE::BFT_THIEF_AREA,
                                      BUFF_TYPE::BFT_STRANGE_THIEF_AREA,
                                      BUFF_TYPE::BFT_DAMAGE_AMPLIFIER};
  return std::ranges::find(types, buffType) != std::end(types);
}
