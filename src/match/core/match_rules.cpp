#include "match/core/match_rules.h"

#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "match/core/causes.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"
#include "net/messages/match_money.h"

using Block = BoardBlock;

bool isMap(const ingame_main& main, std::initializer_list<int32_t> mapAbilities) {
  return std::ranges::find(mapAbilities, mapAbilityOf(main)) != mapAbilities.end();
}

bool isDrawnSkill(const ingame_main& main, int32_t causeType) {
  return main.CurTurnPhase.get() == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE && cause::isSkill(causeType);
}

const Block* startBlockOf(const ingame_main& main, int64_t playerID) {
  return main.GetBlock(static_cast<Block::Type>(main.ExpectPlayer(playerID).PlayInfo()._startBlockType));
}

int32_t loansLeft(const ingame_main& main, const Player& borrower) {
  return main.MapLogicInfo().maxLoanCount - borrower.PlayInfo()._loanCount;
}

// --- money

bool isTaxExempt(const ingame_main& main, const P_GC_PAY_TAX& tax) {
  return tax.buildingCount < 1 && !themeTrait<MapRules>(main).taxesWithoutBuildings;
}

// --- resorts

bool sharesResortGrade(const ingame_main& main) { return main.MapLogicInfo().useKeepGradeResort < 1; }

engine::Pending RecvGetResort(ingame_main& main, int64_t playerID, Block& resort, int32_t grade) {
  if (!sharesResortGrade(main)) return resort.SetOwnerAndGrade(playerID, grade, false, cause::none);
  main.moment(ResortReceived{grade});
  const engine::Pending shown = resort.SetOwnerAndGrade(playerID, grade, false, cause::none);
  for (auto& other : main._blocks)
    if (other.get() != &resort && other->BlockType() == Block::BT_RESORT && !other->IsEmpty() &&
        main.IsSameTeam(other->Owner(), playerID))
      other->SetOwnerAndGrade(other->Owner(), grade, false, cause::none);
  return shown;
}

void CalcResortGrade(ingame_main& main, int64_t playerID) {
  const Player* player = main.GetPlayer(playerID);
  if (!player || !sharesResortGrade(main)) return;
  const auto counts = [&](const Block& block) {
    if (block.BlockType() != Block::BT_RESORT) return false;
    return block.Owner() == playerID ||
           (!player->Bankruptcy && !block.IsEmpty() && main.IsSameTeam(block.Owner(), playerID));
  };
  const int32_t count = main.GetBlockCount(counts);
  for (auto& block : main._blocks)
    if (counts(*block)) block->SetOwnerAndGrade(block->Owner(), count, false, cause::none);
}
