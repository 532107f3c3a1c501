#include "rules/board/toll_multiplier.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"

namespace {

double addedPercent(const BUFF_INFO& buff) {
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL:
    case BUFF_TYPE::BFT_BETTING_RESORT:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_MAP_ABILITY:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_MOON:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_GOODS:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_SUMMER:
    case BUFF_TYPE::BFT_SANDCASTLE:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_BOOST:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TELEPORT:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_POWER_UP:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_PASS_START:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_BUFF_BLOCK:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_PERSEVERANCE:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_CHARM_BLOCK:
    case BUFF_TYPE::BFT_CHARM_BLOCK_GROUP:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_DICE_NUM:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_TAROT_BLOCK:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_BANKRUP:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_WIN_MINIBATTLE:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_WELCOME:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_TRAVLER:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_BT_BUFF_SLOT:
    case BUFF_TYPE::BFT_CONCERT:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_ARRIVE_BFT_CONCERT:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN:
    case BUFF_TYPE::BFT_STACK_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TWO_SPA:
    case BUFF_TYPE::BFT_INCREASE_TOLL_FIX_DOUBLE_DICE_BUFF:
    case BUFF_TYPE::BFT_INCREASE_TOLL_GTT_DOUBLE_TRAP:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BT_SPA_ABILITY:
    case BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL_SKILL_TRANSCEND:
    case BUFF_TYPE::BFT_INCREASE_TOLL_AQUA_BUBBLE:
    case BUFF_TYPE::BFT_INCREASE_TOLL_SIGN:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TRINITY_FORCE:
    case BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL_BT_CANON:
    case BUFF_TYPE::BFT_BROADWAY_MAIN_ACTOR_BLOCK:
    case BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL_ICE:
    case BUFF_TYPE::BFT_INCREASE_TOLL_DONT_REMOVE:
    case BUFF_TYPE::BFT_GUILD_RAID_INCREASE_TOLL_23CITY:
    case BUFF_TYPE::BFT_INCREASE_TOLL_PHANTOM:
    case BUFF_TYPE::BFT_CHANGE_TOLL_BY_DIVE_MAP:
    case BUFF_TYPE::BFT_LM_INCREASE_BLOCK_TOLL:
      return buff.value;
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
    case BUFF_TYPE::BFT_PAPER_BLACK_HOLE_OTHER:
      return buff.additionalData;
    default:
      return 0;
  }
}

struct Factor {
  double value = 1;
  double limit = 999;  // of the result
  std::optional<double> lowLimit;
  double monopoly = -1;     // the largest of several
  double percentLeft = -1;  // of the result; the last of several
  bool free = false, freeIsRefused = false;

  void raiseLimit(double to) { limit = std::max(limit, to); }
  void apply(const BUFF_INFO& buff);
  double result() const;
};

void Factor::apply(const BUFF_INFO& buff) {
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_GOLD_COW:
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TODAY_EFFECT:
    case BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL:
    case BUFF_TYPE::BFT_GROWTH_PANDA:
    case BUFF_TYPE::BFT_INCRESE_TOLL_BY_LOSE_MINIBATTLE:
    case BUFF_TYPE::BFT_STACK_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_CANDYTIME_BUFF:
    case BUFF_TYPE::BFT_COW_KING:
    case BUFF_TYPE::BFT_INCREASE_TOLL_MAX_SIGN:
    case BUFF_TYPE::BFT_GROWTH_PANDA_UPDATE:
      value *= buff.value;
      break;
    case BUFF_TYPE::BFT_INCREASE_TOLL_UNLIMIT:
    case BUFF_TYPE::BFT_INCREASE_TOLL_UNLIMIT_COLOR_FUL:
    case BUFF_TYPE::BFT_MA_INCREASE_TOLL_UNLIMIT:
    case BUFF_TYPE::BFT_INCREASE_TOLL_UNLIMIT_WESTERN:
    case BUFF_TYPE::BFT_INCREASE_TOLL_UNLIMIT_UPPER:
    case BUFF_TYPE::BFT_INCREASE_TOLL_UNLIMIT_BY_DIVE_TUBE:
      value *= buff.value;
      raiseLimit(buff.additionalData);
      break;
    case BUFF_TYPE::BFT_MONOPOLY_COLORFUL:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
      if (buff.value > 0) value *= buff.value;
      break;
    case BUFF_TYPE::BFT_MECHANIC_PANDA:
    case BUFF_TYPE::BFT_MECHANIC_PANDA_FORCE:
      free = true;
      break;
    case BUFF_TYPE::BFT_LM_DEFENSE_BLOCK_TOLL_TARGET:
    case BUFF_TYPE::BFT_LM_DEFENSE_BLOCK_TOLL_STEAL:
      freeIsRefused = true;
      break;
    case BUFF_TYPE::BFT_MYSTERIOUS_SPROUT:
    case BUFF_TYPE::BFT_MYSTERIOUS_SPROUT_FORCE:
      raiseLimit(buff.additionalData);
      break;
    case BUFF_TYPE::BFT_LM_INCREASE_TOLL_UNLIMIT:
      raiseLimit(buff.value);
      break;
    case BUFF_TYPE::BFT_COLOR_MONOPOLY:
    case BUFF_TYPE::BFT_LM_COLOR_MONOPOLY:
      monopoly = std::max(monopoly, buff.value);
      break;
    case BUFF_TYPE::BFT_BLOCK_TOLL_MULTIPLY_DECREASE:
      percentLeft = buff.value;
      break;
    case BUFF_TYPE::BFT_GR4_TOLL_100_LIMIT:
      value *= buff.value;
      lowLimit = buff.additionalData;
      break;
    default:
      break;
  }
}

double Factor::result() const {
  const double all = free && !freeIsRefused ? 0 : value * (monopoly > 0 ? monopoly : 1);
  double limited = std::min<double>(std::max(static_cast<float>(all), 0.0F), lowLimit.value_or(limit));
  if (percentLeft > -1) limited *= percentLeft * 0.01;
  return std::nearbyint(limited * 1000) / 1000;
}

}  // namespace

double tollMultiplier(std::span<const BUFF_INFO> buffs, double percent, int64_t most) {
  Factor factor;
  factor.raiseLimit(static_cast<double>(most));
  for (const BUFF_INFO& buff : buffs) factor.value += addedPercent(buff) * onePercent;
  factor.value += percent * onePercent;
  for (const BUFF_INFO& buff : buffs) factor.apply(buff);
  return factor.result();
}

double tollShareOf(int32_t buffType, double value) {
  switch (buffType) {
    case BUFF_TYPE::BFT_UNBEATABLE:
    case BUFF_TYPE::BFT_TRICKSTAR_FORCE_TOLL_ZERO:
      return 0;
    case BUFF_TYPE::BFT_APPLY_TOLL_DECREASE:
    case BUFF_TYPE::BFT_WOODEN_DUMMY:
    case BUFF_TYPE::BFT_FEVER_STAGE:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_BLUE:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_BLUE_FORCE:
      return std::max(100 - value, 0.0);
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE:
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_BY_TURN:
    case BUFF_TYPE::BFT_CURSE_REAPERCY:
    case BUFF_TYPE::BFT_CURSE_REAPERCY_PLUS:
    case BUFF_TYPE::BFT_GIRL_CRUSH:
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_N_SUMMON_ENEMY:
    case BUFF_TYPE::BFT_CURSE_REAPERCY_6G_PLUS:
    case BUFF_TYPE::BFT_CURSE_OF_BEING_A_2ND:
    case BUFF_TYPE::BFT_SOLITUDE:
    case BUFF_TYPE::BFT_TOLL_INCREASE_AND_GOODS_DECREASE:
    case BUFF_TYPE::BFT_TOLL_INCREASE_AND_GOODS_DECREASE_BY_CHAR_SKILL:
    case BUFF_TYPE::BFT_PENALTY:
      return 100 + value;
    default:
      return 100;
  }
}
