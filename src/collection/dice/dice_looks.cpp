/*
 * Gathers what the dice screen shows about a kind of dice: its name, its dust picture and what
 * strengthens it. factsOf() finds the dice with its research notes and mastery, and infoOf()
 * passes these on for an owned dice.
 */
#include "collection/dice/dice_looks.h"

#include "engine/log.h"
#include "items/dice_rows/dice_holes.h"
#include "items/owned/inventory.h"
#include "items/owned/mastery_manager.h"
#include "items/owned/research_holdings.h"
#include "text/text_of.h"

namespace dice {

std::string nameOf(const ITEM_DICE& kind) { return text::of(kind.nameIndex.view()); }

std::string dustPictureOf(const ITEM_DICE& kind) {
  const ITEM_DICE_DUST* dust = dustKindOf(kind.itemInfoID);
  return dust ? items::pictureOf(*dust) : "";
}

DiceFacts factsOf(const ITEM_DICE& kind) {
  const auto owned = inventory().GetDice(kind.itemInfoID);
  DiceFacts facts{.userItemDice = owned ? *owned
                                        : items::diceToShow(kind.itemInfoID, inventory().GetDiceEnchantGrade(
                                                                                 kind.itemInfoID))};
  // The notes are looked up from the dice chosen above, so that has to be set first.
  facts.listResearchNote = research::notesOf(*facts.userItemDice);
  facts.masteryEquipInfo = masteries().GetUserMasteryEquipInfo(Define::MASTERY_TYPE::DICE, kind.itemInfoID);
  return facts;
}

DiceKindArg infoOf(const ITEM_DICE& kind) {
  // A kind the player lacks is described by its table row alone, without notes or mastery.
  if (!inventory().IsOwnDice(kind.itemInfoID)) return {.itemDiceInfo = &kind};
  const DiceFacts facts = factsOf(kind);
  return {.itemDiceInfo = &kind,
          .listResearchNote = facts.listResearchNote,
          .masteryEquipInfo = facts.masteryEquipInfo};
}

}  // namespace dice
