// The prison: locks behind who comes in, and opens for who leaves. Some maps have one of their own.
#include "engine/clip.h"
#include "match/board/block_control.h"
#include "match/board/match_stage.h"
#include "match/board/prison_fish.h"
#include "match/board/prison_look.h"
#include "match/board/stage_parts.h"
#include "match/core/players_on.h"
#include "match/core/theme_trait.h"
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

// The block and its bars, which all move at once.
class Prison {
 public:
  // Finds what has to move. The object named by the look is taken as the bars if it has a clip
  // player; otherwise all parts of the region are searched by name.
  Prison(Object& region, const ingame_main& main)
      : look(themeTrait<PrisonLook>(main)), block_(region.get<ClipPlayer>()) {
    if (look.hasFisher) fisher_ = region.find("block_ani/FISHING");
    const auto add = [this](const Ref<Object>& object) {
      if (const auto player = object ? object->get<ClipPlayer>() : nullptr) bars_.push_back(player);
    };
    if (!look.hasCages) add(region.find(look.object));
    if (!bars_.empty()) return;
    region.forEach([&](Object& part) {
      const bool isBar = part.name().find("INGAME_OBJECT_PRISON_FRONT") != std::string::npos ||
                         part.name().find("INGAME_OBJECT_PRISON_BACK") != std::string::npos;
      // With cages, only those that are shown count, so hidden ones get no clips.
      if (isBar && (!look.hasCages || part.activeInHierarchy())) add(part);
    });
  }

  // Plays the block's clip and those of all bars together. The two names are separate because the
  // bars' clips carry the prefix of the map's look: "lock" becomes ingame_block_prison_bounce_lock
  // for the block, but prefix plus bars for the others. The result has to be awaited or started by
  // the caller.
  Routine play(std::string block, std::string bars) const {
    util::Animations all{{block_, "ingame_block_prison_bounce_" + block}};
    for (const auto& bar : bars_) all.emplace_back(bar, look.prefix + bars);
    return util::WaitAnimations(std::move(all), false);
  }
  void stand(std::string_view bars, bool afterOthers) const {
    for (const auto& bar : bars_) {
      const std::string clip = look.prefix + std::string(bars);
      // Queued, the pose follows the clip that is playing; played, it replaces that clip at once.
      if (afterOthers)
        bar->queue(clip);
      else
        bar->play(clip);
    }
  }

  engine::Pending sendFisherAway() const {
    return util::WaitAnimation(fisher_, "ingame_summer_prison_fishing_out");
  }
  void bringFisherBack() const {
    playClips(fisher_, "ingame_summer_prison_fishing_in", {"ingame_summer_prison_fishing_idle"});
  }

  const PrisonLook& look;

 private:
  Ref<Object> fisher_;
  Ref<ClipPlayer> block_;
  std::vector<Ref<ClipPlayer>> bars_;
};

// A bankrupt player counts as outside even with turns left, so they do not keep the prison locked.
bool isInside(const Player& player) { return player.PrisonRemainedCount() > 0 && !player.Bankruptcy; }

// Looks for another prisoner on the block. The player is left out, and so are visitors, who stand
// there with no turns to sit out.
bool hasCompany(const ingame_main& main, const Player& player, int32_t prisonId) {
  return std::ranges::any_of(playersOn(main, prisonId), [&player](const auto& other) {
    return other.get() != &player && isInside(*other);
  });
}

void showTurnsLeft(const Ref<Object>& hud, int32_t turns) {
  const auto counter = hud ? hud->find("JAILBREAK_REMAINING_TURN") : nullptr;
  if (counter && !counter->findDeep("remaining_turn")) engine::logError("goRemainingTurn null");
  writePart(counter, "remaining_turn", strings().GetString("r_jailbreak", turns));
}

}  // namespace

// Puts up the finished state without the motions of locking: the bars stand locked, the shark is
// there and the counter has its number. Does nothing unless the player stands on a prison block.
void block_control::showPrisoner(const Player& player) {
  const auto region = stage_->GetRegion(player.CurrentBlockId());
  if (!region || stage_->main().ExpectBlock(player.CurrentBlockId()).BlockType() != BoardBlock::BT_PRISON)
    return;
  Prison(*region, stage_->main()).stand("lock_stand", false);
  putSharkIn(*region);
  const Ref<Object> hud = stage_->GetHUD(player.PlayerID());
  showPart(hud, "JAILBREAK_REMAINING_TURN", true);
  showTurnsLeft(hud, player.PrisonRemainedCount());
}

Routine block_control::DirectionPrison(const Player& player, PrisonNews news) {
  const BoardBlock& block = stage_->main().ExpectBlock(player.CurrentBlockId());
  const Place region = stage_->GetRegion(block.Id());
  if (!region || block.BlockType() != BoardBlock::BT_PRISON) {
    engine::logError("[DirectionPrison] BlockType is not prision : " + std::to_string(block.BlockType()) +
                     " : " + std::to_string(block.Id()));
    co_return;
  }
  // The model decides here, not the news: who is no longer inside is let out whatever was
  // announced. The news then only tells whether the alert for sitting it out is shown.
  if (!isInside(player)) co_return co_await letOut(player, region, news == PrisonNews::hasSatItOut);

  const Place hud = stage_->GetHUD(player.PlayerID());
  const Place counter = hud ? hud->find("JAILBREAK_REMAINING_TURN") : nullptr;
  // A hidden counter means that this stay has not been shown yet, so the locking is made up for. A
  // HUD without a counter does not count as hidden.
  if (news == PrisonNews::lockedUp || (counter && !counter->active())) co_await lockUp(player, region);
  // Asked again, because the player may have been let out while lockUp was waiting.
  if (isInside(player)) showTurnsLeft(hud, player.PrisonRemainedCount());
}

engine::Pending block_control::moveBars(Object& region, bool isLocked) {
  const Prison prison(region, stage_->main());
  return start(isLocked ? prison.play("lock", prison.look.lock) : prison.play("unlock", "unlock"));
}

// The bars open, and close again when somebody else still sits there.
Routine block_control::letOut(const Player& player, Place region, bool hasSatItOut) {
  const Place hud = stage_->GetHUD(player.PlayerID());
  const auto alerts = stage_->GetCharAlert(player.PlayerID());
  const int32_t prisonId = player.CurrentBlockId();
  const auto isLocked = [&] { return hasCompany(stage_->main(), player, prisonId); };
  // The answer at the start chooses how the bars move; isLocked asks the model anew after each
  // wait, as others may leave meanwhile.
  const bool staysLocked = isLocked();
  const Prison prison(*region, stage_->main());

  if (prison.look.hasFisher) {
    co_await prison.sendFisherAway();
    co_await prison.play("unlock", "unlock");
    // The fisher comes back only after the bars have closed again, if they have to.
    if (isLocked()) co_await prison.play("lock_up", prison.look.lockAgain);
    prison.bringFisherBack();
  } else if (staysLocked) {
    co_await prison.play("unlock", "unlock");
    if (isLocked()) {  // the others may have been let out meanwhile
      // Started without waiting, so the locked pose is queued behind the closing clip and the
      // routine goes on to the counter and the alert.
      start(prison.play("lock_up", prison.look.lockAgain));
      prison.stand("lock_stand", true);
    }
  } else {
    start(prison.play("unlock", "unlock"));
    prison.stand("stand", true);
  }
  // With two prisoners, the first to leave finds company and leaves the shark there; the last one
  // sends it away.
  if (!staysLocked) sendSharkAway(*region);
  if (prison.look.unlockEffect) util::DelayDeactiveByEffectAlive(region->find(prison.look.unlockEffect));
  util::WaitAnimation(hud, "ingame_hud_jailbreak_remaining_turn_out");
  if (alerts && hasSatItOut) alerts->OnShowAlert("INGAME_STATUS_ALERT_JAILBREAK_3TURN", 2.0f);
}

// Ends early when the player is let out meanwhile, as no message waits for the bars.
Routine block_control::lockUp(const Player& player, Place region) {
  const ingame_main& main = stage_->main();
  const Place hud = stage_->GetHUD(player.PlayerID());
  const auto alerts = stage_->GetCharAlert(player.PlayerID());
  // Kept from before the waits, so the counter and the alert name the turns at the time of
  // locking, even if the model has moved on.
  const int32_t turns = player.PrisonRemainedCount();
  const Prison prison(*region, main);

  // Only the first prisoner brings the shark; for a second one it is there already.
  if (!hasCompany(main, player, player.CurrentBlockId())) bringShark(*region);
  if (const auto piece = stage_->GetIngameCharacter(player.PlayerID()); piece && prison.look.scalesPiece) {
    const auto holder = piece->object().parent();
    const engine::Vec3 scale = stage_->GetMount(player.CurrentBlockId())->worldScale(),
                       held = holder ? holder->worldScale() : engine::Vec3(1, 1, 1);
    // Dividing by the holder's scale gives the piece the mount's size in the world: a mount at 0.5
    // and a holder at 2 make a local scale of 0.25. The depth scale stays as it was.
    piece->object().setScale({scale.x / held.x, scale.y / held.y, piece->object().scale().z});
  }
  co_await prison.sendFisherAway();
  co_await prison.play("lock", prison.look.lock);
  prison.bringFisherBack();
  // The model may have freed the player during the clips. Going on would put the bars back into
  // the locked pose after letOut has opened them.
  if (!isInside(player)) co_return;
  prison.stand("lock_stand", false);
  showTurnsLeft(hud, turns);  // the counter still has the number of the last stay
  co_await util::WaitAnimation(hud, "ingame_hud_jailbreak_remaining_turn_in");
  if (!isInside(player)) co_return;
  const Player* turnPlayer = main.GetPlayer(main._currentTurnUserId);
  // The alert appears only if the player who has the turn is not in prison. Someone locked up in
  // their own turn therefore gets the bars and the counter, but no alert.
  if (alerts && turnPlayer && turnPlayer->PrisonRemainedCount() <= 0)
    writePart(alerts->OnShowAlert("INGAME_STATUS_ALERT_JAILBREAK_IN", 2.0f), "Desc_Label",
              strings().GetString("ALERT_JAILBREAK_IN", turns));
}
