/*
 * Decides whether a VIP grade has a given reward by joining two tables: the reward's row, which
 * may name a grade from which it is granted, and the grade's row, whose counts and flags decide
 * otherwise. If either row is missing, that is logged and the reward counts as not enabled.
 */
#include "data/tables/vip_rules.h"

#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"

namespace util {

bool IsVipRewardEnabled(int32_t type, int32_t vipGrade) {
  // Grades count from 1 and rows from 0, so grade 3 is read from row 2.
  const VIP_INFO* vip = tables()._vipInfoList.at(vipGrade - 1);
  const VipRewardsInfo* reward = tables().GetVipReward(type);
  if (!vip || !reward) {
    engine::logError("no reward " + std::to_string(type) + " of VIP grade " + std::to_string(vipGrade));
    return false;
  }
  const bool hasLimit = reward->grade_limit != -1;
  // Reaching the limit is enough by itself, but falling short is not yet a refusal. With a limit
  // of 5, grade 6 returns here, while grade 4 goes on to the switch, where its own row may still
  // grant the reward.
  if (hasLimit && vipGrade >= reward->grade_limit) return true;
  using Privilege = Define::VIP_PRIVILEGE_TYPE;
  switch (type) {
    case VIP_REWARD_TYPE::FREE_CHARGE_VEY:
      return vip->freeChargeCount > 0;
    case VIP_REWARD_TYPE::SHIELD_VEY:
      return vip->veyShieldCount > 0;
    case VIP_REWARD_TYPE::TRESURE_CUBE:
      return vip->discountChargeTime_dice > 0;
    case VIP_REWARD_TYPE::CHARACTER_ENCHANT_DISCOUNT:
      return vip->discountEnchant_character > 0;
    case VIP_REWARD_TYPE::ONEDAY_FREE_GOODS:
      return vip->vipPrivilege[Privilege::VIP_PRIVILEGE_GOODS_TICKET].count > 0;
    case VIP_REWARD_TYPE::ONEDAY_FREE_CHARACTER:
      return vip->vipPrivilege[Privilege::VIP_PRIVILEGE_CHARACTER_TICKET].count > 0;
    case VIP_REWARD_TYPE::ONEDAY_FREE_SKILL:
      return vip->vipPrivilege[Privilege::VIP_PRIVILEGE_SKILLCARD_TICKET].count > 0;
    case VIP_REWARD_TYPE::HIGHLIGHT_CHATTING_NAME:
      return vip->use_vip_chatcolor;
    case VIP_REWARD_TYPE::RECOVERY_VEY:
      return vip->veyRecoveryCount > 0;
    case VIP_REWARD_TYPE::USER_FRAME:
      return vip->vip_uiframe_grade > 0;
    case VIP_REWARD_TYPE::SELECT_GACHA_COUNT_BONUS:
      return vip->addFreeSelectGachaCount > 0;
    case VIP_REWARD_TYPE::GOODS_ENCHANT_DISCOUNT:
      return vip->discountEnchant_goods > 0;
    default:
      // For types without a case above. A limit that exists was not reached, so it refuses;
      // without one the reward is open to any grade, unless its type is numbered above
      // GOODS_ENCHANT_DISCOUNT.
      return type <= VIP_REWARD_TYPE::GOODS_ENCHANT_DISCOUNT && !hasLimit;
  }
}

}  // namespace util
