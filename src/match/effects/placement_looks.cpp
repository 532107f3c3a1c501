/*
 * Turns the cause of a placement into what is seen of it: a table maps codes to lists of small
 * steps, which are played one after another. A caller hands a Placing to one of the four entries
 * at the end; lookOf finds the row and play awaits its steps. Factories such as onPiece or vanish
 * build the steps together with the table, and a step learns of the piece and its blocks when it
 * runs. CurrentBlock isn't changed here: the caller puts the piece on its goal between the leaving
 * and the arrival steps.
 */
#include "match/effects/placement_looks.h"

#include <ranges>

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/character_buff_effects.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/tames.h"
#include "match/camera_control.h"
#include "match/core/causes.h"
#include "match/core/code_range.h"
#include "match/core/match_rules.h"
#include "match/effects/cause_effects.h"
#include "match/effects/move_effects.h"
#include "match/effects/player_marks.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Ref;
using engine::Routine;

// Faces the piece along the board from its goal, not along the way it was moved: the goal's x is
// compared with that of the next block. With the goal at x 2 and the next block at x 5, Face gets
// true; at equal x it gets false.
void faceAhead(const Placing& move) {
  const auto here = move.stage.GetRegion(move.to);
  const auto next = move.stage.GetRegion(move.stage.main().ExpectBlock(move.to).Next()->Id());
  move.piece.Face(next->worldPosition().x > here->worldPosition().x);
}

namespace {

// A row is made of steps. Each begins when the one before it is over.
using Step = std::function<Routine(Placing)>;
using Steps = std::vector<Step>;

// Takes a pointer to the steps, so the list must outlive the routine; the entries below pass lists
// that are held in statics. The Placing is taken by value and lives in the coroutine's frame,
// while the steps get it by reference. An empty list is over at once.
Routine play(const Steps* steps, Placing move) {
  for (const Step& step : *steps) co_await step(move);
}

// Starts the step without waiting for its end.
Step meanwhile(Step step) {
  // The stage runs the step on its own, and the empty Routine gives play nothing to wait for. In
  // {meanwhile(onPiece(...)), pause(1), warpOut} the warp therefore begins one second after the
  // effect does, however long the effect lasts.
  return [step = std::move(step)](const Placing& move) {
    move.stage.start(step(move));
    return Routine();
  };
}

Routine wait(double seconds) { co_await engine::seconds(seconds); }
// The lambda itself is no coroutine; it calls one that takes the seconds as a parameter. The
// factories below keep to this, because a coroutine lambda would read its captures from the
// closure, which may be gone when it resumes.
Step pause(double seconds) {
  return [=](const Placing&) { return wait(seconds); };
}

// --- effects

Routine playEffect(Ref<buffEffect_control> place, std::string effect, int slot) {
  // Without an effect control the step is skipped and the row goes on. The rows mix short names
  // such as eff_skill_Change with paths from Effect/Prefab on, and isWholePath tells the two
  // apart.
  if (!place) co_return;
  co_await place->StartBuffEffect(effect, slot, {.useFullPath = isWholePath(effect)});
}

// The control is looked up when the step runs, not when the table is built, so one row serves
// whichever piece is moved.
Step onPiece(std::string effect, int slot = 0) {
  return
      [=](const Placing& move) { return playEffect(move.stage.GetCharEffect(move.playerID), effect, slot); };
}
Step onStart(std::string effect, int slot = 0) {
  return [=](const Placing& move) { return playEffect(move.stage.GetBlockEffect(move.from), effect, slot); };
}
// May also stand among the leaving steps: the Placing knows the goal before the piece gets there,
// so the block can be marked in advance, as several rows do with eff_skill_target_block.
Step onGoal(std::string effect, int slot = 0) {
  return [=](const Placing& move) { return playEffect(move.stage.GetBlockEffect(move.to), effect, slot); };
}

// Goes through playOnBlock, unlike playEffect, and takes the block as a parameter so that start
// and goal can share it. The name is held by value for as long as the effect is awaited.
Routine playKept(Placing move, int32_t blockId, std::string effect) {
  co_await playOnBlock(move.stage, blockId, effect);
}
// The block keeps these effects for the next time.
Step keptOnStart(std::string effect) {
  return [=](const Placing& move) { return playKept(move, move.from, effect); };
}
Step keptOnGoal(std::string effect) {
  return [=](const Placing& move) { return playKept(move, move.to, effect); };
}

Routine lightPanel(Placing move) { co_await lightUpPanel(move.stage, move.playerID); }

// Takes the mark of the naval base, or of the navy's patrol, off the block that the piece leaves.
Routine clearStart(Placing move) {
  // As an arrival step this still means the old block, because `from` was read before the piece
  // changed blocks. The rows of both buffs clear the slot of BFT_MOVE_RANDOM_AT_ARRIVE, so their
  // two looks have to share it.
  if (const auto effects = move.stage.GetBlockEffect(move.from))
    effects->ClearBuffEffect(lookOfBuff(BUFF_TYPE::BFT_MOVE_RANDOM_AT_ARRIVE)->slot);
  co_return;
}

// The portal hangs under the block's block_ani part by the name rpg_warp. If there is none to
// show, the step ends at once and the piece warps without it. Otherwise the step lasts as long as
// the clip, so warpOut and warpIn follow their portals.
Routine openPortal(Placing move, int32_t blockId) {
  const auto place = partOfBlock(move.stage, blockId, "block_ani");
  const auto portal = place ? childFrom(*place, "rpg_warp", "Effect/Prefab/map/eff_portal") : nullptr;
  if (portal) co_await util::DelayDeactiveByAnimation(portal, "eff_portal");
}
Routine portalAtStart(Placing move) { return openPortal(move, move.from); }
Routine portalAtGoal(Placing move) { return openPortal(move, move.to); }

// --- the piece

void setShown(const Placing& move, bool on) {
  if (move.piece.RenderObject()) move.piece.RenderObject()->setActive(on);
}
// A row that hides the piece while it leaves needs show or appear among its arrivals; no other
// step of the row would bring the piece back into sight.
Routine hide(Placing move) {
  setShown(move, false);
  co_return;
}
Routine show(Placing move) {
  setShown(move, true);
  co_return;
}

// The row with jump_out turns the idling off, since the clip runs beside the slide and
// fallFromAbove plays the next one.
Step act(std::string animation, bool idlesAfterwards = true) {
  return [=](const Placing& move) {
    return move.stage.PlayCharAnimation(move.playerID, animation, idlesAfterwards);
  };
}

// The usual way to leave. The clip is asked not to go over to idling, and the half second after it
// still belongs to the step, so the piece is put on its goal after that. warpIn then plays the
// counterpart and does end in idling.
Routine warpOut(Placing move) {
  co_await move.stage.PlayCharAnimation(move.playerID, "warp_open", false);
  co_await engine::seconds(0.5);
}
Routine warpIn(Placing move) { return move.stage.PlayCharAnimation(move.playerID, "warp_close", true); }

// The piece goes or comes so many seconds after the effect has begun.
Routine turnWith(Placing move, int32_t blockId, std::string effect, double seconds, bool appears) {
  const auto effects = move.stage.GetBlockEffect(blockId);
  const Pending over = effects ? effects->StartBuffEffect(effect) : Pending();
  co_await engine::seconds(seconds);
  setShown(move, appears);
  co_await over;
}
// turnWith passes no useFullPath, so vanish and appear take short names. A row that uses vanish
// has appear among its arrivals, which shows the piece again on the goal.
Step vanish(std::string effect, double seconds) {
  return [=](const Placing& move) { return turnWith(move, move.from, effect, seconds, false); };
}
Step appear(std::string effect, double seconds) {
  return [=](const Placing& move) { return turnWith(move, move.to, effect, seconds, true); };
}

// The blow is started and not awaited; the step takes a fixed 0.8 seconds, and then the piece may
// be put on the goal. The rows with push have no warpOut, but end with the usual warpIn unless
// they set their own arrivals.
Step push(std::string effect) {
  return [=](const Placing& move) {
    ShowPushEffect(move.stage, move.playerID, move.to, effect);
    return wait(0.8);
  };
}

Routine slide(Placing move) {
  faceAhead(move);
  if (const auto effects = move.stage.GetCharEffect(move.playerID))
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_character_trail_smoke", 0,
                             {.bAttachParent = true, .useFullPath = true});
  // The piece really travels to the goal's mount in 0.8 seconds, so that putting it there
  // afterwards makes no jump. The smoke was started without waiting and is attached, so it goes
  // along.
  co_await util::MovePosition(move.piece.object(), move.stage.GetMount(move.to)->worldPosition(), 0.8f);
}

// The camera's clip runs beside the landing, and the landing decides when the step is over. It
// ends in idling, so the rows need no warpIn after it.
Routine fallFromAbove(Placing move) {
  move.stage._cameraControl->PlayAnim("anim_camera_monster2");
  co_await move.stage.PlayCharAnimation(move.playerID, "spend_landing", true);
}

// --- steps of a single cause

bool isOwnGoal(const Placing& move) {
  return move.stage.main().ExpectBlock(move.to).Owner() == move.playerID;
}
// The owner is asked for when the step runs, once for leaving and once for arriving. On an own
// block the step is empty: in the row of cause 221 both WorldTour effects are then left out, and
// the piece merely warps out and in.
Step unlessOwnGoal(Step step) {
  return [step = std::move(step)](const Placing& move) { return isOwnGoal(move) ? Routine() : step(move); };
}

// The type of the goal block chooses between the two effects. The Step made here is a temporary
// that ends with the return; this works because playEffect has the name as a parameter of its own.
Routine invite(Placing move) {
  const ingame_main& main = move.stage.main();
  const bool isGood = main.IsGoodBlock(main.ExpectBlock(move.to).BlockType());
  return onPiece(isGood ? "eff_skill_WeirdInvitation1" : "eff_skill_WeirdInvitation2")(move);
}

// Nothing is awaited, so the statue stirs while the start block is being marked. It stands on the
// goal, and restOnGoal(BFT_STATUES) among the arrivals brings it back to its idle clip; the two
// steps belong together.
Routine wakeStatue(Placing move) {
  move.stage.GetRegion(move.to)->get<BlockBuffAlert>()->Active_ST_STATUES();
  stir(move.stage, move.to, BUFF_TYPE::BFT_STATUES, "eff_skill_Statues_trigger");
  co_return;
}
// The routine of the alert is handed on to play, so the effect on the piece begins when the alert
// is over. isMine tells the alert whether it is the local player who is moved.
Routine callToTraining(Placing move) {
  const bool isMine = move.stage.main().IsLocalPlayer(move.playerID);
  return move.stage.GetRegion(move.to)->get<BlockBuffAlert>()->Active_ST_SPARTA_TRAINING(isMine);
}
// What the buff has put on the new block rests again.
Step restOnGoal(int32_t buffType) {
  // The idle clip is started without waiting, so the piece warps in at the same time.
  return [=](const Placing& move) {
    playClips(standingOn(move.stage, move.to, buffType), lookOfBuff(buffType)->idle);
    return Routine();
  };
}

// Slot 0 is cleared just when the curse is what it shows; another effect there is left alone. The
// step comes before the row's own effect, which goes into the same slot.
Routine riseFromTheDead(Placing move) {
  if (const auto effects = move.stage.GetCharEffect(move.playerID);
      effects && effects->IsShown(0, curseOfTheDead))
    effects->ClearBuffEffect(0);
  co_return;
}

// The number that the trick star has given this player leaves the block.
Routine takeNumber(Placing move) {
  // Going backwards and overwriting makes the player's first entry win: with (7, 2), (8, 1), (7,
  // 3) player 7 gets 3 and then 2, so the order is 2 and the clip eff_number_order_02_gone. A
  // player without an entry keeps 0, and if the block has no such mark the step ends.
  std::string order = "0";
  for (const auto& [player, number] :
       move.stage.main().notes<TrickStarOrder>()._trickStartEffectOrder | std::views::reverse)
    if (player == move.playerID) order = std::to_string(number);
  const auto mark = partOfBlock(move.stage, move.from, "block_ani/" + std::string(orderMark) + order);
  if (!mark) co_return;
  // Just the depth is changed; with x and y kept, the number stays in its place for the half
  // second before its clip.
  mark->setPosition({mark->position().x, mark->position().y, -5});
  co_await engine::realSeconds(0.5);
  co_await util::DelayDeactiveByAnimation(mark, "eff_number_order_0" + order + "_gone");
}

// The tame is that of the player who caused the move, not of the one who is moved. Subtracting
// buff(0) turns the cause back into the number of the buff, so one step serves both buffs of the
// hunter's eye.
Routine letTheHunterFire(Placing move) {
  Tames::of(move.stage).act(move.causePlayerId, move.cause - cause::buff(0));
  co_return;
}

// If no hat stands on the start block, the piece just warps. The same hat is looked for under both
// causes of the row. After its trigger it plays its `in` clip and then idles, while the piece is
// already on its way.
Routine goIntoTheHat(Placing move) {
  const int32_t magicCap = BUFF_TYPE::BFT_MAGIC_CAP;
  if (const auto hat = standingOn(move.stage, move.from, magicCap)) {
    co_await util::WaitAnimation(hat, "magicianhat_trigger");
    playClips(hat, lookOfBuff(magicCap)->in, {lookOfBuff(magicCap)->idle});
  }
  co_await move.stage.PlayCharAnimation(move.playerID, "warp_open", true);
}

// The toast isn't awaited, so the slide begins at the same time. tellOfBubble below hands on the
// toast's routine instead, and its row goes on when that is over.
Routine tellOfBlackHole(Placing move) {
  MatchToasts::of(move.stage.main())
      .ShowCommonToastPopup("AdventureMap_ability1_name", "AdventureMap_ability1_desc", 2);
  co_return;
}
Routine tellOfBubble(Placing move) {
  return MatchToasts::of(move.stage.main())
      .ShowCommonToast("bubble_map_special_name_2", "bubble_map_ability_desc_2", 2);
}
Routine tellOfCharm(Placing move) {
  MatchToasts::of(move.stage.main()).showCharmOf(move.cause);
  co_return;
}

// The text follows from the cause, so one row can cover the whole range from firstAbility to
// lastAbility. The warp begins when the alert is over.
Routine tellOfAbility(Placing move) {
  return tellOnPiece(move.stage, move.playerID, alertOfAbility(move.cause));
}

// ActivePlayAni is turned off here and on again at the end of landByBalloon, and the piece is
// hidden here and shown there, so the two steps have to be used in one row.
Routine climbIntoBalloon(Placing move) {
  move.piece.ActivePlayAni(false);
  co_await move.piece.ForcePlayAni("walk_ready");
  setShown(move, false);
}
// The balloon has a second to itself before the piece appears. ActivePlayAni stays off while the
// clips are forced, and may be turned on again only when walk_landing is over.
Routine landByBalloon(Placing move) {
  playOnBlock(move.stage, move.to, "eff_Adventure_Balloon");
  co_await engine::seconds(1);
  setShown(move, true);
  move.piece.ActivePlayAni(false);
  move.piece.ForcePlayAni("walk");
  co_await move.piece.ForcePlayAni("walk_landing");
  move.piece.ActivePlayAni(true);
}

Routine beginConcert(Placing move) {
  move.stage.main().moment(ConcertIs{ConcertIs::live});
  co_return;
}

// --- tarot cards; on some maps certain ones strike as a laser

constexpr int32_t tarot(int32_t id) { return Define::START_FOUR_TAROT_IDX_FOR_CAUSE + id; }

// A map without an ability has no lasers. Otherwise one of the ability's rows must have the laser
// condition and name the card among the arguments of its first script. The ids are compared as
// whole texts: for tarot(12) the text is "12", and an argument "1" doesn't match. Rows without a
// script are skipped before their first one is read.
bool isLaser(const Placing& move) {
  constexpr int32_t laserCondition = 58;
  const int32_t theme = move.stage.main().MapLogicInfo().mapAbilityID;
  if (theme == 0) return false;
  const std::string card = std::to_string(move.cause - tarot(0));
  return std::ranges::any_of(tables().GetMapAbilityInfoList(theme), [&](const MAP_ABILITY_INFO& row) {
    return row.conditionType == laserCondition && !row.scriptList.empty() &&
           std::ranges::count(row.scriptList[0].args, card) > 0;
  });
}
// The question is asked anew for each wrapped step. For an ordinary card the laser, the pause of
// 2.5 seconds and the mark on the goal fall away, and warpOut and warpIn are left.
Step ifLaser(Step step) {
  return [step = std::move(step)](const Placing& move) { return isLaser(move) ? step(move) : Routine(); };
}

// --- the rows

struct Look {
  // Single codes and ranges may be mixed: {14, 43} are two separate codes, while {{charm(100),
  // charm(105)}, charm(107)} is a range and one more, so charm(103) fits and charm(106) does not.
  std::vector<CodeRange> causes;
  // A list that a row sets replaces the default and is not added to it, so a row with its own
  // leaves has to name warpOut if the piece is to warp. The same goes for arrives: the empty list
  // of BFT_FIX_POSITION shows nothing on the goal.
  Steps leaves = {warpOut};
  Steps arrives = {warpIn};
  // Seen when the stage has already been told that the piece arrived.
  Steps settles = {};
  // Seen in place of the other three lists when the move is stopped and the piece stays.
  Steps isHeldBack = {};
};

using enum BUFF_TYPE::Type;
using enum SKILL_TYPE::Type;
using cause::buff;
using cause::charm;

// The first row that fits decides. Plain numbers stand for causes of which only the effect is known.
const std::vector<Look>& looks() {
  // Built at the first call and kept from then on, which the pointers given to play rely on. As
  // the first fit wins, a narrow row has to stand above a range that holds its code: paper(1002)
  // and paper(2001) come before the open range from START_PAPER_IDX_FOR_CAUSE. Below the range,
  // they would get its look instead of their own.
  static const std::vector<Look> all{
      // --- skills
      {.causes = {3}, .leaves = {onPiece("eff_skill_CollectingSupport"), warpOut}},
      {.causes = {7}, .leaves = {onPiece("eff_skill_Pro_Gambler"), warpOut}},
      {.causes = {14, 43}, .leaves = {onPiece("eff_skill_LetsTravel"), warpOut}},
      {.causes = {16, 17, ST_EVENT_HORIZON},
       .leaves = {onPiece("eff_skill_Capture"), hide},
       .arrives = {show, warpIn}},
      {.causes = {ST_PUSH, 204, 215, 266}, .leaves = {push("Push")}, .arrives = {act("push_back")}},
      {.causes = {27}, .leaves = {onPiece("eff_skill_Illegal_Invention"), warpOut}},
      {.causes = {28, 111, cause::goods(58)},
       .leaves = {vanish("eff_skill_Dimension_Travel", 0.7)},
       .arrives = {appear("eff_skill_Dimension_Travel", 0.7)}},
      {.causes = {ST_TAX_SUBMISSION}, .leaves = {onPiece("eff_skill_TaxSubmission"), warpOut}},
      {.causes = {37, 178},
       .leaves = {vanish("eff_skill_City_Visit", 0.9)},
       .arrives = {appear("eff_skill_City_Visit", 0.9)}},
      {.causes = {50},
       .leaves = {meanwhile(onGoal("eff_skill_BigMatch")), onPiece("eff_skill_Pro_Gambler"), warpOut}},
      {.causes = {53}, .leaves = {onPiece("eff_skill_Scourge"), warpOut}},
      {.causes = {56, 150, 216},
       .leaves = {onPiece("eff_skill_WorldTour1"), warpOut},
       .arrives = {onGoal("eff_skill_WorldTour2"), warpIn}},
      {.causes = {62, 143, cause::raidMap(1011)},
       .leaves = {meanwhile(onPiece("eff_skill_Jump1")), warpOut},
       .arrives = {meanwhile(onGoal("eff_skill_Jump2")), warpIn}},
      {.causes = {73}, .leaves = {onPiece("eff_skill_Ghostcitymove"), warpOut}},
      {.causes = {ST_GO_OR_COME},
       .leaves = {onPiece("eff_skill_GoOrCome"), onGoal("eff_skill_GoOrCome_2"), warpOut}},
      {.causes = {83},
       .leaves = {vanish("eff_skill_PirateShipInvasion_1", 0.9)},
       .arrives = {appear("eff_skill_PirateShipInvasion_2", 0.9)}},
      {.causes = {ST_TREASURE_MAP_FOUND}, .leaves = {onPiece("eff_skill_TreasureMapFound"), warpOut}},
      {.causes = {100, cause::goods(62)},
       .leaves = {onPiece("eff_skill_Capture2"), hide},
       .arrives = {show, warpIn}},
      {.causes = {101}, .leaves = {push("MoveOfVeruzivuzavi")}},
      {.causes = {104},
       .leaves = {onPiece("eff_skill_VisitOfDuvev"), warpOut},
       .arrives = {onGoal("eff_skill_VisitOfDuvev2"), warpIn}},
      {.causes = {118}, .leaves = {invite, warpOut}},
      {.causes = {ST_CRAZY_TORNADO}, .leaves = {onPiece("eff_skill_CrazyTornado2"), warpOut}},
      {.causes = {136}, .leaves = {onPiece("eff_skill_AngryCow"), warpOut}},
      {.causes = {140}, .leaves = {meanwhile(onPiece("eff_skill_Change")), pause(1), warpOut}},
      {.causes = {144},
       .leaves = {onPiece("eff_skill_Teleport_1"), hide},
       .arrives = {onGoal("eff_skill_Teleport_2"), show}},
      {.causes = {170}, .leaves = {onPiece("eff_skill_rainbow_of_charm_1"), warpOut}},
      {.causes = {171}, .leaves = {onPiece("eff_skill_BubbleBubble"), warpOut}},
      {.causes = {ST_REVERSAL, buff(BFT_INTO_THE_MIRROR), buff(BFT_DAGGER_OF_DARKNESS)},
       .leaves = {onPiece("eff_skill_IntoTheMirror"), warpOut}},
      {.causes = {179}, .leaves = {onPiece("eff_skill_WeirdInvitation1"), warpOut}},
      {.causes = {191}, .arrives = {onGoal("eff_skill_WorldTour2"), warpIn}},
      {.causes = {207, cause::mapRule(2)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_target_character"), warpOut}},
      {.causes = {214}, .leaves = {meanwhile(onPiece("eff_skill_Change2")), pause(1), warpOut}},
      {.causes = {ST_COLOR_FINALE},
       .leaves = {meanwhile(onPiece("eff_skill_Colorfinale_ticket")), onGoal("eff_skill_Colorfinale"),
                  warpOut}},
      {.causes = {221},
       .leaves = {unlessOwnGoal(onPiece("eff_skill_WorldTour1")), warpOut},
       .arrives = {unlessOwnGoal(onGoal("eff_skill_WorldTour2")), warpIn}},
      {.causes = {228, buff(BFT_SMALL_TORNADO), buff(BFT_BAN_PASS_BY_2), buff(BFT_SECRET_DOOR),
                  buff(BFT_SMALL_TORNADO_CITY), cause::goods(65)},
       .leaves = {onPiece("eff_skill_SmallTornado_2"), meanwhile(onGoal("eff_skill_SmallTornado_2")),
                  warpOut}},
      {.causes = {234}, .leaves = {meanwhile(act("bad")), onPiece("eff_skill_legaldefense", 3), warpOut}},
      {.causes = {237}, .leaves = {meanwhile(onPiece("eff_skill_mermaid_summon", 1)), warpOut}},
      {.causes = {ST_GO_SEA}, .leaves = {lightPanel, meanwhile(onStart("eff_skill_GoSea")), warpOut}},
      {.causes = {ST_SPECIAL_GIFT, cause::magicGirl(580)},
       .leaves = {meanwhile(onStart("Effect/Prefab/map/eff_heart_portal")), pause(0.5), warpOut},
       .arrives = {meanwhile(onGoal("Effect/Prefab/map/eff_heart_portal_arrival")), warpIn}},
      {.causes = {ST_NEED_HOUSE}, .leaves = {onPiece("eff_skill_StealNumbers_03"), warpOut}},
      {.causes = {249}, .leaves = {lightPanel, meanwhile(onGoal("eff_skill_target_block")), warpOut}},
      {.causes = {ST_ORCHESTRA_FALL}, .settles = {onPiece("eff_Skill_TheSecondMovement_2", 1)}},
      {.causes = {ST_DONT_STAND_FRONT_OF_ME},
       .leaves = {onPiece("eff_skill_Capture2", 1), hide},
       .arrives = {show, warpIn}},
      {.causes = {ST_STATUES},
       .leaves = {wakeStatue, onStart("eff_skill_target_block"), warpOut},
       .arrives = {restOnGoal(BFT_STATUES), warpIn}},
      {.causes = {ST_FEVER_STAGE}, .leaves = {onPiece("eff_skill_Discharge_2"), warpOut}},
      {.causes = {264, cause::rpg(68)},
       .leaves = {portalAtStart, warpOut},
       .arrives = {portalAtGoal, warpIn}},
      {.causes = {269}, .leaves = {onStart("eff_skill_target_block"), warpOut}},
      {.causes = {ST_SPARTA_TRAINING},
       .leaves = {callToTraining, onPiece("eff_skill_target_character"), warpOut},
       .arrives = {restOnGoal(BFT_SPARTA_TRAINOR), warpIn}},
      {.causes = {276}, .leaves = {push("Push")}},
      {.causes = {282, 301, cause::ofTempleArtifact}, .leaves = {onGoal("eff_skill_target_block"), warpOut}},

      // --- buffs
      {.causes = {buff(BFT_MOVE_RANDOM_AT_ARRIVE)},
       .leaves = {clearStart, onPiece("eff_skill_NavalBase_2"), warpOut},
       .arrives = {clearStart, warpIn}},
      {.causes = {buff(BFT_MOVE_PRISON_AT_ARRIVE)},
       .leaves = {clearStart, onPiece("eff_skill_NavyEnforcement_2"), warpOut},
       .arrives = {clearStart, warpIn}},
      {.causes = {buff(BFT_ICE_BARRIER)},
       .leaves = {meanwhile(onStart("eff_skill_IceBarrier_2", 1))},
       .arrives = {warpIn, pause(1)}},
      {.causes = {buff(BFT_DICEUPCHAR), buff(BFT_DICE_ODD_MOVE_ENEMY), buff(BFT_PSYCHOKINESIS),
                  buff(BFT_PSYCHOKINESIS_INFI), buff(BFT_PSYCHOKINESIS_EDITION)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_Diceupchar_2"), warpOut}},
      {.causes = {buff(BFT_MOVE_RANDOM_ON_CLEAR), buff(BFT_MOVE_RANDOM_ON_LESS_DICE)},
       .leaves = {onPiece("eff_skill_RevengeOfRedizi_3"), warpOut}},
      {.causes = {buff(BFT_FIX_POSITION)},
       .leaves = {onPiece("eff_skill_MischiefOfRuzadavad_3"), act("spend_final_open"), act("spend_final"),
                  act("spend_final_landing")},
       .arrives = {}},
      {.causes = {buff(BFT_RUBBER_PULL)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_Rubber3"), warpOut},
       .isHeldBack = {onPiece("eff_skill_Rubber2")}},
      {.causes = {buff(BFT_NO_ENTRY)}, .leaves = {onPiece("eff_skill_NoEntry2"), warpOut}},
      {.causes = {buff(BFT_SEA_FISHING)}, .leaves = {onPiece("eff_skill_SeaFishing_2"), warpOut}},
      {.causes = {buff(BFT_APPLY_TOLL_INCREASE_N_SUMMON_ENEMY)},
       .leaves = {riseFromTheDead, onPiece("eff_skill_already_dead_2"), warpOut}},
      {.causes = {buff(BFT_RUBBER_PULL_REVERSE)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_rubber_reverse_3"), warpOut},
       .isHeldBack = {onPiece("eff_skill_rubber_reverse_2")}},
      {.causes = {buff(BFT_AVOID_ENEMY_BLOCK_MYBLOCK_SUMMON_ENEMY)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_IntoTheMirror"), warpOut}},
      {.causes = {buff(BFT_TRINITY_FORCE)}, .leaves = {onPiece("eff_skill_trinity_force_2", 1), warpOut}},
      {.causes = {buff(BFT_ENEMY_TURN_MYBLOCK_SUMMON_ENEMY), buff(251)},
       .leaves = {onPiece("eff_skill_Abracadabra_open"), warpOut}},
      {.causes = {buff(BFT_WHAT_A_LUCKY)},
       .leaves = {meanwhile(lightPanel), onPiece("eff_skill_Discharge_2"), warpOut},
       .arrives = {onGoal("eff_skill_target_block"), warpIn}},
      {.causes = {buff(BFT_TRICKSTAR)}, .leaves = {onStart("eff_skill_target_block"), takeNumber, warpOut}},
      {.causes = {buff(BFT_HUNTERS_EYE), buff(BFT_HUNTERS_EYE_FORCE)},
       .leaves = {letTheHunterFire, onPiece("eff_skill_target_character"), onGoal("eff_skill_target_block"),
                  warpOut}},
      {.causes = {buff(BFT_DRUMSTICK), buff(BFT_DRUMSTICK_FORCE)},
       .leaves = {onPiece("eff_skill_target_character"), onGoal("eff_skill_target_block"), warpOut}},
      {.causes = {buff(BFT_MOVE_START_BLOCK_AT_ARRIVE)},
       .leaves = {onStart("eff_skill_ExitOfPrison_3"), warpOut},
       .arrives = {onGoal("eff_skill_ExitOfPrison_3"), warpIn}},
      {.causes = {buff(BFT_BLACK_HOLE), buff(BFT_ENEMY_BLACK_HOLE)},
       .leaves = {tellOfBlackHole, slide},
       .arrives = {fallFromAbove}},
      {.causes = {buff(BFT_PAPER_BLACK_HOLE_OTHER)},
       .leaves = {onGoal("eff_skill_SweetTrap_end", 3), onGoal("eff_skill_target_block"), warpOut}},
      {.causes = {buff(BFT_MAGIC_CAP), buff(BFT_MAGIC_CAP_MAX_TOLL)}, .leaves = {goIntoTheHat}},

      // --- abilities, charms and tarot cards
      {.causes = {{cause::firstAbility, cause::lastAbility}}, .leaves = {tellOfAbility, warpOut}},
      {.causes = {{charm(100), charm(105)}, charm(107)},
       .leaves = {tellOfCharm, onGoal("eff_skill_target_block"), meanwhile(lightPanel),
                  onStart("eff_skill_target_block"), warpOut}},
      {.causes = {CodeRange::after(tarot(0))},
       .leaves = {ifLaser(meanwhile(onPiece("Effect/Prefab/map/eff_laser"))), ifLaser(pause(2.5)), warpOut},
       .arrives = {ifLaser(meanwhile(onGoal("eff_skill_target_block"))), warpIn}},

      // --- goods
      {.causes = {cause::pieceShield, cause::secondPieceShield},
       .isHeldBack = {onPiece("eff_goods_CharShield")}},
      {.causes = {cause::goods(5), cause::goods(49), cause::goods(52), cause::goods(55)},
       .leaves = {onPiece("eff_goods_CharWhirlwind"), warpOut}},
      {.causes = {cause::goods(40)}, .leaves = {onPiece("eff_goods_Cursemove"), warpOut}},

      // --- what the maps do
      {.causes = {cause::mapRule(10)},
       .leaves = {onStart("eff_skill_Dimension_Teleport"), warpOut},
       .arrives = {onGoal("eff_skill_Dimension_Teleport"), warpIn}},
      {.causes = {cause::mapRule(14)},
       .leaves = {keptOnStart("eff_summer_water_1"), warpOut},
       .arrives = {keptOnGoal("eff_summer_water_2"), warpIn}},
      {.causes = {cause::mapRule(15)},
       .arrives = {meanwhile(keptOnGoal("eff_champion_superplay_selected")), warpIn}},
      {.causes = {cause::mapRule(23)}, .leaves = {climbIntoBalloon}, .arrives = {landByBalloon}},
      {.causes = {cause::mapRule(516)}, .leaves = {tellOfBlackHole, slide}},
      {.causes = {cause::mapRule(520)}, .leaves = {beginConcert, warpOut}},
      {.causes = {cause::oldTarot(3)}, .leaves = {onGoal("eff_skill_target_block")}},
      {.causes = {cause::oldTarot(103), cause::oldTarot(104)},
       .leaves = {lightPanel, onGoal("eff_skill_target_block")}},
      {.causes = {CodeRange::after(Define::START_QUEST_IDX_FOR_CAUSE)},
       .leaves = {meanwhile(onStart("Effect/Prefab/ingame/eff_spa_water_1")), warpOut},
       .arrives = {meanwhile(onGoal("Effect/Prefab/ingame/eff_spa_water_2")), warpIn}},
      {.causes = {cause::surf(65)},
       .leaves = {meanwhile(onStart("Effect/Prefab/ingame/eff_spa_water_1")), warpOut},
       .arrives = {onGoal("Effect/Prefab/ingame/eff_spa_water_2"), warpIn}},
      {.causes = {cause::paper(1002)},
       .leaves = {onGoal("eff_skill_target_block"), warpOut},
       .arrives = {meanwhile(onGoal("Effect/Prefab/ingame/eff_paper_2")), warpIn}},
      {.causes = {cause::paper(2001)},
       .leaves = {meanwhile(lightPanel), warpOut},
       .arrives = {meanwhile(onGoal("Effect/Prefab/ingame/eff_paper_2")), warpIn}},
      {.causes = {CodeRange::after(Define::START_PAPER_IDX_FOR_CAUSE)},
       .leaves = {meanwhile(onStart("Effect/Prefab/ingame/eff_paper_1")), warpOut},
       .arrives = {meanwhile(onGoal("Effect/Prefab/ingame/eff_paper_2")), warpIn}},
      {.causes = {cause::aqua(48)}, .leaves = {tellOfBubble, onGoal("eff_skill_target_block")}},
      {.causes = {cause::aqua(551)},
       .leaves = {meanwhile(act("jump_out", false)), slide},
       .arrives = {fallFromAbove}},
  };
  return all;
}

// A cause that no row names gets the defaults: it warps out and in, and shows nothing when it
// settles or is held back. Both results live in statics, so the lists may be used after the call.
const Look& lookOf(int32_t cause) {
  static const Look plain;
  const auto found = std::ranges::find_if(looks(), [cause](const Look& look) {
    return std::ranges::any_of(look.causes, [cause](const CodeRange& one) { return one.contains(cause); });
  });
  return found == looks().end() ? plain : *found;
}

}  // namespace

// Each of the four entries looks the row up again by move.cause, so the cause must stay the same
// from leaving to settling, or the parts would come from different rows.
Routine showLeaving(Placing move) { return play(&lookOf(move.cause).leaves, move); }
Routine showArrival(Placing move) { return play(&lookOf(move.cause).arrives, move); }
Routine showSettling(Placing move) { return play(&lookOf(move.cause).settles, move); }
Routine showHeldBack(Placing move) { return play(&lookOf(move.cause).isHeldBack, move); }

// Gives one code for each row, in the order of the table: the row with 16, 17 and ST_EVENT_HORIZON
// gives 16, and a range gives its `first`. A row must name at least one cause, since front() needs
// an element.
std::vector<int32_t> causesOfPlacements() {
  std::vector<int32_t> causes;
  for (const Look& look : looks()) causes.push_back(look.causes.front().first);
  return causes;
}
