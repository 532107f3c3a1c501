/*
 * Builds the options for each way of aiming and runs them all through the match's TargetPicker.
 * The `picks` functions start from `ofItem` and add what differs; `aimAt` supplies the missing end
 * condition, locks the dice and tidies the hand afterwards. `pickOneBlock` turns a BlockPick into
 * a script of one row and takes the same way.
 */
#include "maps/shared/theme_picks.h"

#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/pieces/dice_control.h"
#include "net/messages/packet_ids.h"
#include "text/text_of.h"

using EType = SkillCardHud::EType;
using enum Targets::Kind;

namespace {

SKILL_SCRIPT rowOf(const BlockPick& pick) {
  return {"select", {pick.onlyOwned ? "owned" : "any", "block", "pick"}};
}

// The buffs are read once, when the rules are made. With `barred` {4} and blocks 9 and 12 carrying
// the buff, the result bars {4, 9, 12}; a `withoutBuff` of 0 adds none.
TargetRules rulesOf(const ingame_main& main, const BlockPick& pick) {
  TargetRules rules{.words = TargetRules::Words::mapItem, .barredBlocks = pick.barred};
  for (const auto& block : main._blocks)
    if (pick.withoutBuff != 0 && block->GetBuffControl().GetBuffByType(pick.withoutBuff))
      rules.barredBlocks.push_back(block->Id());
  return rules;
}

}  // namespace

PickOptions picks::ofItem(EType kind) {
  return {.kind = kind, .rules = {.words = TargetRules::Words::mapItem}};
}

PickOptions picks::ofOffer(const ingame_main& main, int32_t answeredBy) {
  PickOptions options = ofItem(EType::Skill);
  options.withoutCancelBar = {playersByOwner, blocksInRange, blocksByOwner};
  options.isTimed = true;
  // Its own condition keeps `aimAt` from setting the usual one, which would end the pick outside
  // the own turn. It holds `main` by reference, so the match has to outlive the pick.
  options.isOver = [&main, answeredBy] {
    return main.HasPacket(answeredBy) || main.HasPacket(Packet_GC::GC_TURN_END) ||
           main.HasPacket(Packet_GC::GC_GIVE_TURN) || main.HasPacket(Packet_GC::GC_GAME_END) ||
           main._isGameEnd;
  };
  return options;
}

PickOptions picks::ofBadge() {
  PickOptions options = ofItem(EType::SchoolBadge);
  options.withoutCancelBar = {blocksByOwner};
  options.isTimed = true;
  return options;
}

// A scroll has a cancel button of its own.
PickOptions picks::ofQuestScroll(const ingame_main& main) {
  PickOptions options = ofItem(EType::QuestScroll);
  options.withoutCancelBar = {playersInRange, playersByOwner, blocksInRange, blocksByOwner};
  // The button is shown on entering the pick; `aimAt` hides it after every pick, whatever its
  // kind.
  options.OnPickEnter = [&main] { SkillCardHud::of(main)->_hudMyScrollCancel->setActive(true); };
  return options;
}

engine::Task<std::optional<Aim>> aimAt(const ingame_main& main, std::vector<SKILL_SCRIPT> script,
                                       PickOptions options) {
  const auto hand = SkillCardHud::of(main);
  // Applies to options that bring no end of their own, such as those of `ofItem` and `ofBadge`.
  if (!options.isOver) options.isOver = [&main] { return !main.IsOwnerTurn() || main._isGameEnd; };
  hand->Empty_Click();
  main.object().get<MatchStage>()->_diceControl->ButtonLock(true, options.kind == EType::GameMapItem);
  const auto aim = co_await main.object().get<TargetPicker>()->pick(std::move(script), std::move(options));
  // The hand may have gone during the wait; then nothing is left to tidy and the aim counts as
  // given up.
  if (!hand) co_return std::nullopt;
  items::hide(hand->_hudMyScrollCancel);
  // If the hand is busy again by now, the roll button stays as it is.
  if (!hand->busy) hand->RollButtonLock(false);
  hand->ProcessSkillCardActive();
  co_return aim;
}

bool hasBlockFor(const ingame_main& main, const BlockPick& pick) {
  return main.Viewer() && !targetsOf(main, rowOf(pick), rulesOf(main, pick)).blocks.empty();
}

engine::Task<std::optional<int32_t>> pickOneBlock(const ingame_main& main, BlockPick pick) {
  // Uses the same row and rules as the pick, so no aim begins without a block to choose. The
  // caller gets the same empty result as for a pick that was given up.
  if (!hasBlockFor(main, pick)) co_return std::nullopt;
  PickOptions options{.kind = pick.kind, .rules = rulesOf(main, pick), .blockStatus = pick.status};
  options.isPrompted = !pick.prompt.empty();
  if (options.isPrompted) options.prompt = text::of(pick.prompt);
  std::vector<SKILL_SCRIPT> script(1, rowOf(pick));
  const auto aim = co_await aimAt(main, std::move(script), std::move(options));
  co_return aim ? std::optional(aim->blockId) : std::nullopt;
}
