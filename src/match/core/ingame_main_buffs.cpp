// The buffs on pieces and blocks, as far as they concern the whole match.
#include "data/records/effect_types.h"
#include "match/core/ingame_main.h"

void ingame_main::CalcBuffTurnCount(int64_t previousId, int64_t currentId) {
  if (previousId == currentId) return;
  if (Player* previous = GetPlayer(previousId)) previous->DecreaseBuffRemainCount();
  for (auto& block : _blocks) block->GetBuffControl().UpdateBuff(currentId);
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
