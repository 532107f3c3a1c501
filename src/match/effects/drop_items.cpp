// Gifts of an event fall onto the board.
#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "net/messages/match_turn.h"

namespace {

class DropItems : public engine::Component {
 public:
  void created() override {
    _stage = object().get<MatchStage>();
    _stage->main().after<P_GC_DROP_ITEM>(*this, &DropItems::drop);
  }

 private:
  engine::Routine drop(P_GC_DROP_ITEM p);

  engine::Ref<MatchStage> _stage;
};
const MatchView<DropItems> view{360};

engine::Routine DropItems::drop(P_GC_DROP_ITEM p) {
  constexpr double flight = 1.5;  // in seconds, up and down again
  if (const std::string name = _stage->main()._mapBaseInfo->dropEffectMainPath.str(); !name.empty())
    if (const auto sender = childFrom(*_stage->_particleEffectRoot, name, "Effect/Prefab/ingame/" + name)) {
      sender->setActive(false);  // so that it begins anew
      sender->setActive(true);
    }
  SoundManager::PlayEffect(isMap(_stage->main(), {MAP_ABILITY_TYPE::MAT_LOST_CITY}) ? "FX_Lostcity_Dropitem"
                                                                                    : "FX_Ingame_GiftStart");
  co_await engine::seconds(flight);
  for (const auto& item : p.itemList)
    if (DataManager::get().GetEventDropItem(item.itemID, GameGlobal::Instance().RoomInfo.playType).drop)
      engine::notBuilt("ingame_main.StartDropItemSpawnEffect");
  co_await engine::seconds(flight);
}

}  // namespace
