/*
 * Animates the circus tents and the ticket that a player puts on a city. created connects both to
 * the match: changes of a block's owner and the showing of the state lead to the tents, while the
 * end of the hand's pick and shared status messages lead to the ticket. SetCircusTicketState is
 * the one place where the ticket's state changes, and it also tells the other players.
 */
#include "maps/circus/circus_scenery.h"

#include "data/records/effect_types.h"
#include "engine/assets.h"
#include "maps/circus/circus_rules.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/ingame_main.h"
#include "match/popups/block_card_facts.h"
#include "net/messages/match_talk.h"
#include "ui/awaited_motions.h"

using Block = BoardBlock;

namespace {

const Theme<CircusScenery> registered{MAP_ABILITY_TYPE::MAT_CIRCUS};

constexpr std::string_view ticketIsPlaced = "INSTALL_CIRCUS_TARGET_CITY";

}  // namespace

void CircusScenery::created() {
  for (const auto& block : main()._blocks)
    block->ownerSet.listen(*this, [this](Block& own, int64_t previous) { followOwner(own, previous); });
  main().showState.listen(*this, [this] { showLevels(); });
  // The local player's own ticket is left out, because SetCircusTicketState has already played its
  // sale when it was placed.
  main().after<P_GC_SHARED_STATUS>(*this, [this](const P_GC_SHARED_STATUS& p) {
    if (p.status.view() == ticketIsPlaced && !main().IsLocalPlayer(p.playerID)) sellTicket();
  });
  if (const auto hand = SkillCardHud::of(main()))
    hand->cancelled.listen(*this, [this](bool byCancelBar) {
      // The hand also reports picks that have nothing to do with the circus; these are recognised
      // by the state not being picking.
      if (state_ == picking) SetCircusTicketState(byCancelBar ? cancelled : placed, ticketType_);
    });
  goSelectCircusTicket_ = engine::assets::instantiate("Prefab/INGAME_POPUP_EVENT_SELECT_CITY_SUMMER",
                                                      stage()._uiPopupPanel.get());
  if (goSelectCircusTicket_) goSelectCircusTicket_->setActive(false);
}

engine::Ref<engine::Object> CircusScenery::ofBackground(std::string_view path) const {
  return stage()._goMapBG ? stage()._goMapBG->find(path) : nullptr;
}

// --- tickets -----------------------------------------------------------------------------------------------

void CircusScenery::SetCircusTicketState(State state, int32_t ticketType) {
  const auto ticketing = ofBackground("effect/eff_Circus_ticketing");
  // Without this effect on the background the whole call is dropped: the state stays as it was and
  // no message is sent.
  if (!ticketing) return;
  state_ = state;
  ticketType_ = ticketType;
  if (goSelectCircusTicket_) goSelectCircusTicket_->setActive(state == picking);
  if (state == cancelled) {
    ticketing->setActive(false);
    return SendOnceInTurn_CG_SHARED_STATUS(stage(), "CANCEL_SELECT_CIRCUS_TARGET_CITY");
  }
  // A new pick or placing ends the countdown of the ticket before it, which would otherwise clear
  // the new one too early. Cancelling returns above this line, since the countdown itself ends
  // with that call.
  clearing_.end();
  if (state == picking) ticketing->setActive(true);
  // Type 0 uses the clips state_1 while picking and state_2 once placed; type 1 uses state_3 and
  // state_4, as picking is 0 and placed is 1.
  playClips(ticketing->find("Circus_ticketing"),
            "state_" + std::to_string((ticketType != 0 ? 3 : 1) + state));
  if (state != placed) return;
  sellTicket();
  clearing_ = start(CancelCircusTicketState());
  SendOnceInTurn_CG_SHARED_STATUS(stage(), ticketIsPlaced);
}

// Leaves a placed ticket on show for three seconds. The type -1 goes unused for a clip, because a
// cancelled ticket only has its effect hidden.
engine::Routine CircusScenery::CancelCircusTicketState() {
  co_await engine::seconds(3);
  SetCircusTicketState(cancelled, -1);
}

void CircusScenery::sellTicket() const {
  playClips(ofBackground("background/parts_tiket_in"), "ingame_circus_tiket_build",
            {"ingame_circus_tiket_idle"});
}

// --- levels ------------------------------------------------------------------------------------------------

void CircusScenery::followOwner(const Block& block, int64_t previous) const {
  // A city that passes between team mates leaves the sum of their side unchanged. If either owner
  // is missing, as with a city just bought or given up, it counts as a change.
  const bool staysOnItsSide = main().GetPlayer(previous) && main().GetPlayer(block.Owner()) &&
                              main().IsSameTeam(previous, block.Owner());
  if (block.BlockType() != Block::BT_DEAL || staysOnItsSide) return;
  RefreshCircusLevel(previous, false);
  RefreshCircusLevel(block.Owner(), true);
}

void CircusScenery::RefreshCircusLevel(int64_t playerId, bool hasMore) const {
  const Player* player = main().GetPlayer(playerId);
  // A city without an owner before or after the change ends up here, and there is no tent to
  // refresh for that side.
  if (!player) return;
  constexpr int32_t highest = 5;
  const int32_t level =
      CircusLevel(main(), main().GetOwnedBlockCount(playerId, ingame_main::OWNED::CITIES, true));
  const std::string clip = "ingame_object_circus_level" + std::to_string(level);
  for (const auto& block : main()._blocks) {
    const auto tent = partOfBlock(stage(), block->Id(), "block_ani/INGAME_OBJECT_CIRCUS");
    if (!tent || block->BlockType() != GetCircusType(*player)) continue;
    playClips(tent, clip + "_in", {clip});
    // The effect for the highest level belongs to a gain; the side that has just lost a city gets
    // only the clips.
    if (!hasMore || level != highest) continue;
    const bool isRed = block->BlockType() == Block::BT_CIRCUS_ODD;
    util::DelayDeactiveByEffectAlive(
        tent->find(isRed ? "P_ALL/eff_Circus_maxLv_R" : "P_ALL/eff_Circus_maxLv_B"), {}, true);
  }
}

// Only the two kinds of circus block get these facts; the cards of other blocks stay as they are.
void CircusScenery::fillBlockInfo(const BlockCardOpens& opens) {
  const Block::Type type = opens.block.BlockType();
  if (type != Block::BT_CIRCUS && type != Block::BT_CIRCUS_ODD) return;
  opens.facts.circusLevel = CircusLevel(main(), type);
  opens.facts.circusToll = GetCircusToll(main(), type);
}

// Goes by the type of the tent's block and not by a player, and starts the resting clip directly,
// without the growing one that a change of owner plays first.
void CircusScenery::showLevels() const {
  for (const auto& block : main()._blocks)
    if (const auto tent = partOfBlock(stage(), block->Id(), "block_ani/INGAME_OBJECT_CIRCUS"))
      playClips(tent, "ingame_object_circus_level" + std::to_string(CircusLevel(main(), block->BlockType())));
}
