// The vault's drop in the middle of the board, which counts how badly the player bleeds.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "maps/shared/map_digits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/effect_script.h"
#include "match/core/theme.h"
#include "net/messages/match_talk.h"
#include "ui/awaited_motions.h"

namespace {

struct Bleeding {
  int32_t count = 1;
};

class GuildRaidMapRedVeyLand : public MatchTheme {
 public:
  void created() override {
    const std::string name = "World_raid_event_7th_01_object";
    counter_ = childFrom(*stage()._goMapBG, name, "Prefab/Map_Block/" + name);
    UpdateBleedingCount(count());
    main().after<P_GC_EFFECT_SCRIPT>(*this, &GuildRaidMapRedVeyLand::playCommand);
  }

 private:
  int32_t& count() const { return main().notes<Bleeding>().count; }

  engine::Routine playCommand(P_GC_EFFECT_SCRIPT p) {
    if (p._effectType != Define::EFFECT_SCRIPT_TYPE::GUILD_RAID_MAP_BLEEDING) co_return;
    if (p.addValues[1] > 0) co_return UpdateBleedingCount(numberOf(p, 0));
    co_await PlayBleedingFx(numberOf(p, 0));
  }

  void UpdateBleedingCount(int32_t told) const {
    count() = told;
    showPart(counter_, "num", told <= 9);
    showPart(counter_, "num_long", told > 9);
    showDigit(*counter_->find("num_ani/num"), told);
    showDigit(*counter_->find("num_ani/num_long/tens"), told / 10);
    showDigit(*counter_->find("num_ani/num_long/ones"), std::min(told, 99) % 10);
    playClips(counter_, "World_raid_object_Lvidle");
  }

  engine::Routine PlayBleedingFx(int32_t told) const {
    if (told == count()) co_return;
    const bool isMore = told > count();
    for (const char* effect : {"FX_Lvup", "FX_down"}) showPart(counter_, effect, false);
    co_await util::WaitAnimation(counter_, isMore ? "World_raid_object_Lvup" : "World_raid_object_Lvdown");
    showPart(counter_, isMore ? "FX_Lvup" : "FX_down", true);
    SoundManager::PlayEffect(isMore ? "FX_Ingame_Collapse" : "FX_Ingame_GiftGet");
    UpdateBleedingCount(told);
  }

  MatchStage::Place counter_;
};
const Theme<GuildRaidMapRedVeyLand> registered{MAP_ABILITY_TYPE::MAT_GUILD_RAID_RED_VEY_LAND};

}  // namespace
