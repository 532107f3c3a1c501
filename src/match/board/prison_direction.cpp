// The prison: locks behind who comes in, and opens for who leaves. Some maps have one of their own.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/clip.h"
#include "match/board/block_control.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::ClipPlayer;
using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

struct Look {
  const char* object;  // below the block; none: a front and a back, or the plain one
  const char* prefix;  // of its clips
  const char* lock;
  const char* lockAgain;     // for those who stay when somebody leaves
  bool scalesPiece = false;  // to the block's mount
};

Look lookOf(int32_t mapAbility) {
  switch (mapAbility) {
    case MAP_ABILITY_TYPE::MAT_MYSTERY_MANSION:
      return {"block_ani/ingame_object_prison_mystery", "ingame_object_prison_mystery_", "lock_supermoon",
              "lock", true};
    case MAP_ABILITY_TYPE::MAT_CHAMPION:
    case MAP_ABILITY_TYPE::MAT_IDOL:
      return {"block_ani/ingame_object_prison_champion", "ingame_object_prison_champion_", "lock", "lock"};
    case MAP_ABILITY_TYPE::MAT_LOST_CITY:
      return {"block_ani/INGAME_OBJECT_PRISON_LOSTCITY", "ingame_object_prison_lostcity_", "lock", "lock_up",
              true};
    case MAP_ABILITY_TYPE::MAT_GHOST_CITY:
      return {"block_ani/INGAME_OBJECT_PRISON_GHOSTCITY", "ingame_object_prison_ghostcity_", "lock",
              "lock_up"};
    case MAP_ABILITY_TYPE::MAT_CASTLE:
      return {"block_ani/INGAME_OBJECT_PRISON_GHOSTCITY", "ingame_object_prison_monster2_", "lock",
              "lock_up"};
    case MAP_ABILITY_TYPE::MAT_COLORFUL:
      return {"block_ani/INGAME_OBJECT_PRISON_COLORFUL/main", "ingame_object_prison_", "lock", "lock_up"};
    default:
      return {nullptr, "ingame_object_prison_", "lock", "lock_up"};
  }
}

// The block and its bars, which all move at once.
class Prison {
 public:
  Prison(Object& region, int32_t mapAbility) : look(lookOf(mapAbility)), block_(region.get<ClipPlayer>()) {
    const auto add = [this](const Ref<Object>& object) {
      if (const auto player = object ? object->get<ClipPlayer>() : nullptr) bars_.push_back(player);
    };
    if (mapAbility != MAP_ABILITY_TYPE::MAT_DESERT)
      add(region.find(look.object ? look.object : "block_ani/INGAME_OBJECT_PRISON/ani"));
    if (!bars_.empty()) return;
    // The desert has several cages, of which one is shown.
    region.forEach([&](Object& part) {
      const bool isBar = part.name().find("INGAME_OBJECT_PRISON_FRONT") != std::string::npos ||
                         part.name().find("INGAME_OBJECT_PRISON_BACK") != std::string::npos;
      if (isBar && (mapAbility != MAP_ABILITY_TYPE::MAT_DESERT || part.activeInHierarchy())) add(part);
    });
  }

  Routine play(std::string block, std::string bars) const {
    util::Animations all{{block_, "ingame_block_prison_bounce_" + block}};
    for (const auto& bar : bars_) all.emplace_back(bar, look.prefix + bars);
    return util::WaitAnimations(std::move(all), false);
  }
  void stand(std::string_view bars, bool afterOthers) const {
    for (const auto& bar : bars_) {
      const std::string clip = look.prefix + std::string(bars);
      if (afterOthers)
        bar->queue(clip);
      else
        bar->play(clip);
    }
  }

  const Look look;

 private:
  Ref<ClipPlayer> block_;
  std::vector<Ref<ClipPlayer>> bars_;
};

// While nobody sits there a fish swims about, else a shark.
void changeFish(const Object& region, bool isPrisonerThere) {
  const auto fish = region.find("fish");
  const auto player = fish ? fish->get<ClipPlayer>() : nullptr;
  if (!player) return;
  const std::string clip = "ingame_object_prison_fish_";
  if (isPrisonerThere) {
    player->play(clip + (player->playing(clip + "1_idle") ? "1_out" : "2_out"));
    player->queue(clip + "shark_in");
    player->queue(clip + "shark_idle");
  } else {
    player->play(clip + "shark_out");
    player->queue(clip + "1_in");
    player->queue(clip + "1_idle");
  }
}

void showTurnsLeft(const Ref<Object>& hud, int32_t turns) {
  const auto counter = hud ? hud->find("JAILBREAK_REMAINING_TURN") : nullptr;
  if (counter && !counter->findDeep("remaining_turn")) engine::logError("goRemainingTurn null");
  writePart(counter, "remaining_turn", StringManager::Instance().GetString("r_jailbreak", turns));
}

}  // namespace

void block_control::showPrisoner(const Player& player) {
  const auto region = _stage->GetRegion(player.CurrentBlockId());
  if (!region || _stage->main().ExpectBlock(player.CurrentBlockId()).BlockType() != BoardBlock::BT_PRISON)
    return;
  Prison(*region, _stage->main().MapLogicInfo().mapAbilityID).stand("lock_stand", false);
  playClips(region->find("fish"), "ingame_object_prison_fish_shark_idle");
  const Ref<Object> hud = _stage->GetHUD(player.PlayerID());
  showPart(hud, "JAILBREAK_REMAINING_TURN", true);
  showTurnsLeft(hud, player.PrisonRemainedCount());
}

Routine block_control::DirectionPrison(Player& player) {
  const int64_t id = player.PlayerID();
  const ingame_main& main = _stage->main();
  const BoardBlock* block = &main.ExpectBlock(player.CurrentBlockId());
  const auto region = _stage->GetRegion(player.CurrentBlockId());
  if (!region || block->BlockType() != BoardBlock::BT_PRISON) {
    engine::logError("[DirectionPrison] BlockType is not prision : " + std::to_string(block->BlockType()) +
                     " : " + std::to_string(block->Id()));
    co_return;
  }
  const auto isThere = [&](const auto& other) {
    return !other->Bankruptcy && other->CurrentBlockId() == block->Id();
  };
  const auto count = std::ranges::count_if(main._players, isThere);
  const Prison prison(*region, main.MapLogicInfo().mapAbilityID);
  const Ref<Object> hud = _stage->GetHUD(id);
  const auto alerts = _stage->GetCharAlert(id);
  const StringManager& strings = StringManager::Instance();
  const int32_t turns = player.PrisonRemainedCount();
  const bool hasSatItOut = player.PrisonCheckCount == 0;  // or has only just come

  // In summer somebody fishes there, and makes way for the bars.
  const int32_t theme = main.MapLogicInfo().mapAbilityID;
  const bool isSummer = theme == MAP_ABILITY_TYPE::MAT_SUMMER_SPORTS;
  const auto fishing = isSummer ? partOfBlock(*_stage, block->Id(), "block_ani/FISHING") : nullptr;
  const auto fishingOut = [&] { return util::WaitAnimation(fishing, "ingame_summer_prison_fishing_out"); };
  const auto fishingIn = [&] {
    playClips(fishing, "ingame_summer_prison_fishing_in", {"ingame_summer_prison_fishing_idle"});
  };

  if (turns == 0) {
    if (isSummer) {
      co_await fishingOut();
      co_await prison.play("unlock", "unlock");
      if (count >= 2) co_await prison.play("lock_up", prison.look.lockAgain);
      fishingIn();
    } else if (count < 2) {
      start(prison.play("unlock", "unlock"));
      prison.stand("stand", true);
    } else {
      co_await prison.play("unlock", "unlock");
      start(prison.play("lock_up", prison.look.lockAgain));
      prison.stand("lock_stand", true);
    }
    if (count < 2) changeFish(*region, false);
    if (theme == MAP_ABILITY_TYPE::MAT_CHAMPION || theme == MAP_ABILITY_TYPE::MAT_IDOL)
      util::DelayDeactiveByEffectAlive(
          partOfBlock(*_stage, block->Id(), "block_ani/eff_champion_prison_unlock"));
    util::WaitAnimation(hud, "ingame_hud_jailbreak_remaining_turn_out");
    if (alerts && hasSatItOut) alerts->OnShowAlert("INGAME_STATUS_ALERT_JAILBREAK_3TURN", 2.0f);
    co_return;
  }

  const auto counter = hud ? hud->find("JAILBREAK_REMAINING_TURN") : nullptr;
  if (hasSatItOut || (counter && !counter->active())) {
    if (count == 1) changeFish(*region, true);
    if (const auto piece = _stage->GetIngameCharacter(id); piece && prison.look.scalesPiece) {
      const auto holder = piece->object().parent();
      const engine::Vec3 scale = _stage->GetMount(block->Id())->worldScale(),
                         held = holder ? holder->worldScale() : engine::Vec3(1, 1, 1);
      piece->object().setScale({scale.x / held.x, scale.y / held.y, piece->object().scale().z});
    }
    co_await fishingOut();
    co_await prison.play("lock", prison.look.lock);
    fishingIn();
    if (player.PrisonRemainedCount() == 0) co_return;  // let out meanwhile: no message waits for the bars
    prison.stand("lock_stand", false);
    const Player* turnPlayer = main.GetPlayer(main._currentTurnUserId);
    if (alerts && turnPlayer && turnPlayer->PrisonRemainedCount() <= 0)
      writePart(alerts->OnShowAlert("INGAME_STATUS_ALERT_JAILBREAK_IN", 2.0f), "Desc_Label",
                strings.GetString("ALERT_JAILBREAK_IN", turns));
    showTurnsLeft(hud, turns);  // it would come in with the number of the last stay
    co_await util::WaitAnimation(hud, "ingame_hud_jailbreak_remaining_turn_in");
  }
  showTurnsLeft(hud, player.PrisonRemainedCount());
}
