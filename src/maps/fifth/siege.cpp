/*
 * Stores who holds the castles, the crown and the cannons, and answers questions about them. One
 * handler takes each camp message and passes it by type to the functions that write the shared
 * Siege state. The questions read that state, and fall back on the map's start rows for abilities
 * that have not changed.
 */
#include "maps/fifth/siege.h"

#include "data/records/define_types.h"
#include "data/records/match_player.h"
#include "maps/shared/ability_rows.h"
#include "match/board/board_sides.h"
#include "match/core/ingame_main.h"
#include "net/messages/map_camp.h"

using Kind = Define::MAP5TH_INFO_TYPE;
using State = Define::MAP5TH_INFO_STATE;

// The side follows from the block where the player started. An unknown player, or one with another
// start, belongs to nobody.
Siege::Side sideOfPlayer(const ingame_main& main, int64_t playerID) {
  const Player* player = main.GetPlayer(playerID);
  const int32_t home = player ? player->PlayInfo()._startBlockType : BoardBlock::BT_NONE;
  if (home == redStart) return Siege::red;
  return home == blueStart ? Siege::blue : Siege::nobody;
}

int64_t campOwner(const ingame_main& main, int32_t blockId) {
  const auto& owners = main.state<Siege>().dicCampBlockOwner;
  return owners.contains(blockId) ? owners.at(blockId) : -1;
}

int32_t GetCampAbilityId(const ingame_main& main, int32_t blockId) {
  constexpr int32_t pitchesCamp = 41;
  // A changed ability wins over the start rows, which still tell the old one.
  if (const auto& changed = main.state<Siege>().dicCampBlockData; changed.contains(blockId))
    return changed.at(blockId);
  int32_t ability = -1;
  for (const MAP_ABILITY_INFO* row : abilityRows(main, MACT_START_GAME)) {
    if (wholeArgument(*row, 0) != pitchesCamp) continue;
    // A row names its castle by CampId, and only the first block with that id answers to it. If
    // several rows fit the block, the last one decides.
    const auto first = std::ranges::find(main._blocks, wholeArgument(*row, 1), &BoardBlock::CampId);
    if (first != main._blocks.end() && (*first)->Id() == blockId) ability = wholeArgument(*row, 2);
  }
  return ability;
}

// Counts by the owner's side, not by campColors, so castles without an owner do not count for red
// or blue.
int32_t campCount(const ingame_main& main, Siege::Side side) {
  return static_cast<int32_t>(std::ranges::count_if(main._blocks, [&](const auto& block) {
    return block->BlockType() == BoardBlock::BT_CAMP &&
           sideOfPlayer(main, campOwner(main, block->Id())) == side;
  }));
}

namespace {

void changeCannon(ingame_main& main, const P_GC_CAMP_STATE& p) {
  Siege& siege = main.state<Siege>();
  if (p.infoState == State::CANON_SHOOT) {
    // In a shot, infoBlockId is the cannon and infoAdditionalValue the block it hits. The colour
    // comes from the base where the cannon stands, the owner from the message.
    const int32_t target = main.ExpectBlock(p.infoAdditionalValue).Id();
    const bool isBlue = sideOfBase(main.ExpectBlock(p.infoBlockId)) == blueStart;
    siege.dicCampBlockOwner[target] = p.infoPlayerId;
    siege.campColors[target] = isBlue ? Siege::blue : Siege::red;
  }
  if (p.infoState == State::CANON_ACTIVE) siege.emptyCannons.erase(p.infoBlockId);
  // A shot empties the cannon just as switching it off does, and it stays so until CANON_ACTIVE.
  if (p.infoState == State::CANON_DEACTIVE || p.infoState == State::CANON_SHOOT)
    siege.emptyCannons.insert(p.infoBlockId);
}

// A castle or the crown has got another owner or another ability.
void changeHolding(ingame_main& main, const P_GC_CAMP_STATE& p) {
  Siege& siege = main.state<Siege>();
  if (p.infoState != State::CAMP_OWN && p.infoState != State::CAMP_CHANGE_ABILITY) return;
  // Both states carry the ability in infoAdditionalValue, so it is stored before the owner is
  // looked at.
  siege.dicCampBlockData[p.infoBlockId] = p.infoAdditionalValue;
  if (p.infoState != State::CAMP_OWN) return;
  siege.dicCampBlockOwner[p.infoBlockId] = p.infoPlayerId;
  if (!main.GetPlayer(p.infoPlayerId))
    siege.crowns.erase(p.infoBlockId);
  else if (p.infoType == Kind::CAMP)
    siege.campColors[p.infoBlockId] =
        sideOfPlayer(main, p.infoPlayerId) == Siege::red ? Siege::red : Siege::blue;
}

void changeCrown(ingame_main& main, const P_GC_CAMP_STATE& p) {
  Siege& siege = main.state<Siege>();
  if (p.infoState == State::CENTRAL_DEACTIVE) siege.crowns.erase(p.infoBlockId);
  if (p.infoState != State::CENTRAL_WAIT && p.infoState != State::CENTRAL_ACTIVE) return;
  siege.dicCampBlockOwner[p.infoBlockId] = main.ExpectPlayer(p.infoPlayerId).PlayerID();
  Siege::Crown& crown = siege.crowns[p.infoBlockId];
  // A waiting crown changes the tower alone. If red holds both and blue takes over, the tower
  // turns blue at once and the ground stays red until CENTRAL_ACTIVE.
  crown.tower = sideOfPlayer(main, p.infoPlayerId);
  if (p.infoState == State::CENTRAL_ACTIVE) crown.ground = crown.tower;
}

engine::Routine Deferred_GC_CAMP_STATE(ingame_main& main, P_GC_CAMP_STATE p) {
  // Looks the block up before any state is written, since its id becomes a key of the maps below.
  main.ExpectBlock(p.infoBlockId);
  if (p.infoType == Kind::CANON) changeCannon(main, p);
  if (p.infoType == Kind::CAMP || p.infoType == Kind::CENTRAL) changeHolding(main, p);
  if (p.infoType == Kind::CENTRAL) changeCrown(main, p);
  co_return;
}
const MatchHandler campState{Deferred_GC_CAMP_STATE};

}  // namespace
