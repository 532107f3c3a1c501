#include "maps/phantom/phantom_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/match_rules.h"
#include "match/core/theme_trait.h"
#include "match/core/told_buff.h"
#include "net/messages/map_phantom.h"

using engine::Routine;

namespace {

int32_t seasonOf(const ingame_main& main) { return std::max(1, mapSeason(main)); }

// Haunts one block in each frame, so that the change runs around the board.
Routine Deferred_GC_PHANTOM_START(ingame_main& main, P_GC_PHANTOM_START p) {
  BUFF_INFO buff = buffOfType(p.buffType);
  buff.isImmortal = true;
  buff.remainTurnCount = -1;
  buff.causeType = p.causeType;
  for (size_t i = 0; i < main._blocks.size(); ++i) {
    BoardBlock& block = *main._blocks[i];
    if (block.BlockType() == BoardBlock::BT_DEAL) {
      const bool isTold = i < p.phantomGrades.size();
      if (p.buffType == BUFF_TYPE::BFT_INCREASE_TOLL_PHANTOM) {
        if (block.Owner() != -1) block.ClearOwner();
        block.SetGrade(isTold ? std::max(p.phantomGrades[i], 0) : 0, false);
        buff.additionalData = block.Grade();  // as a snapshot has it
      }
      buff.value = isTold ? p.phantomMultiply[i] : 0;
      block.GetBuffControl().AddBuff(buff);
      main.moment(CityHaunted{block.Id()});
    }
    co_await engine::nextFrame();
  }
}
const MatchHandler phantomStart{Deferred_GC_PHANTOM_START};

Routine Deferred_GC_UPDATE_PHANTOM(ingame_main& main, P_GC_UPDATE_PHANTOM p) {
  PhantomModel& model = main.state<PhantomModel>();
  if (!main.IsWatcher() && p.usedAbililtyId != -1 && main.IsOnMySide(p.playerID)) model.IsUsedPhantom = true;
  for (const PHANTOM_ABILITY_DATA* ability : PhantomModel::Abilities(main))
    if (ability->abilityId == p.usedAbililtyId)
      co_await main.moment(PhantomAbilityUsed{p.playerID, *ability});
  for (size_t i = 0; i < p.playerGroups.size(); ++i) {
    PhantomModel::Side& side = model.sides[p.playerGroups[i]];
    if (p.IreCounts[i] != side.anger) {
      side.anger = std::max(p.IreCounts[i], 0);
      side.causeType = p.causeType;
    }
    side.Restrictions.clear();
    for (size_t k = 0; k < p.abilities.size(); ++k)
      side.Restrictions.emplace(p.abilities[k], p.restrictionList[k]);
  }
}
const MatchHandler updatePhantom{Deferred_GC_UPDATE_PHANTOM};

void follow(ingame_main& main) {
  main.at<TurnBegan>(main, [&main](const TurnBegan& turn) {
    if (main.IsLocalPlayer(turn.playerID)) main.state<PhantomModel>().IsUsedPhantom = false;
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_PHANTOM, MAP_ABILITY_TYPE::MAT_PHANTOM_EX}, {follow}};

}  // namespace

int32_t PhantomModel::sideOf(const ingame_main& main, int64_t playerId) {
  using enum Define::TEAM_TYPE::Type;
  constexpr int32_t most = 3;
  for (int32_t place = 1; const auto& player : main._players) {
    if (player->PlayerID() == playerId) {
      if (player->TeamType != TEAM_NONE) return player->TeamType;
      return place <= most ? place : TEAM_NONE;
    }
    ++place;
  }
  return TEAM_NONE;
}

int32_t PhantomModel::levelOn(const BoardBlock& block) {
  return block.Owner() == -1 && !block.IsGhost ? block.Grade() : 0;
}

std::vector<const PHANTOM_ABILITY_DATA*> PhantomModel::Abilities(const ingame_main& main) {
  return tables().GetPhantomAbilityDatas(seasonOf(main));
}

int32_t PhantomModel::SeasonOffset(const ingame_main& main) {
  int32_t last = 0;
  if (const int32_t season = seasonOf(main); season > 1)
    for (const auto* row : tables().GetPhantomAbilityDatas(season - 1)) last = std::max(last, row->abilityId);
  return last;
}
