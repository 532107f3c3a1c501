// What the match asks of the players' equipment.
#include "data/records/match_player.h"
#include "data/records/user_equip.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"

int64_t ingame_main::GetTermTimeLimit(int64_t playerID, int32_t skillID) const {
  const Player* player = GetPlayer(playerID);
  const USER_ITEM_SKILL* card = player ? equippedCard(*player, skillID) : nullptr;
  return card ? card->limittime : -1;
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
