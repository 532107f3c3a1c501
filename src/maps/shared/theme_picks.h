// What the themes let a player aim at. All of it runs through the hand's TargetPicker.
//
//   const auto aim = co_await aimAt(main, row.tarotScript, picks::ofOffer(main, P_GC_ACTIVE_TAROT::ID));
//   if (aim) Send_CG_SELECT_TAROT(row.tarotID, aim->blockId, aim->playerId);
//
// The abilities of the later themes have `PickOptions::ofMapAbility`.
#pragma once

#include "match/aiming/target_picker.h"

namespace picks {

// A card that the server has offered: a block has to be chosen in time, and the pick ends as soon as the
// message `answeredBy`, the end of the turn or of the match waits in the queue.
PickOptions ofOffer(const ingame_main& main, int32_t answeredBy);
PickOptions ofItem(SkillCardHud::EType kind);  // a map's item or a magic card: until it is cancelled
PickOptions ofBadge();
PickOptions ofQuestScroll(const ingame_main& main);

}  // namespace picks

// Nothing when it was given up. However it ends, the hand and the board are free again.
engine::Task<std::optional<Aim>> aimAt(const ingame_main& main, std::vector<SKILL_SCRIPT> script,
                                       PickOptions options);

// One block, without a script and without a time limit: a freeze, a ticket, a warp.
struct BlockPick {
  SkillCardHud::EType kind = SkillCardHud::EType::Skill;
  bool onlyOwned = true;
  int32_t withoutBuff = 0;           // blocks that carry it are left out,
  std::vector<int32_t> barred = {};  // and these
  std::string status = {};           // what the others are told
  std::string prompt = {};           // the key of a text over the board
};
bool hasBlockFor(const ingame_main& main, const BlockPick& pick);
engine::Task<std::optional<int32_t>> pickOneBlock(const ingame_main& main, BlockPick pick);
