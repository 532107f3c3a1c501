/*
 * Draws a loadout into its fixed places and reports what the player does with them. show() redraws
 * each group from a ShownLoadout and gives its places callbacks, which turn a tap into a
 * LoadoutSlot for tapped, and a drag into two of them for swapped. The owner has to set swapped
 * before show(), because the cells are made draggable there. select() marks one place after
 * ClearSelect() has removed the former mark.
 */
#include "items/loadouts/loadout_panels.h"

#include "app/game_global.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/cards/tournament_card.h"
#include "items/characters/small_character.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/loadout_dice.h"
#include "items/owned/inventory.h"
#include "text/character_portrait.h"
#include "text/text_of.h"

using Panels = LoadoutPanels;
using CardCell = ITEM_skillcard_tournament_list;
using Drag = GUIRuvDragDropItem::Type;
using Kind = TournamentItem;

// A seq of 0 is an open slot without an item, so it passes as well; a negative one means closed.
bool isOwnGoodsSlotOpen(int32_t slot) { return global().EquipInfo.goodsList.goodsList.at(slot).seq >= 0; }
int64_t emptyGoodsSlot(int32_t slot) { return isOwnGoodsSlotOpen(slot) ? 0 : -1; }

void Panels::show(const ShownLoadout& loadout) {
  showCharacter(loadout.character);
  showTeam(loadout);
  showDice(loadout);
  showCards(loadout);
  showGoods(loadout);
}

void Panels::showCharacter(const LoadoutItem& item) {
  const auto character = item.character();
  goOn_->setActive(character != nullptr);
  goOff_->setActive(!character);
  const auto tap = [this] { tapped({Kind::Character}); };
  // Set before the early return, since the empty place must be tappable to be filled. The cell of
  // a shown character uses the same callback.
  items::onTap(*goOff_, *this, tap);
  if (!character) return;
  auto& cell = ITEM_character_small_list::at(*portrait_);
  cell.InitializeItem(character);
  cell.SetState(ITEM_character_small_list::State::NORMAL);
  // The character may be locked because of this very loadout.
  cell.SetExpeditionLock(nullptr, false);
  cell.SetBanLock(nullptr, false);
  cell.SetRaidBanLock(nullptr, false);
  cell.SetClickCb([tap](auto&) { tap(); });
}

// Empty places for helpers are shown only if there is a character to be helped.
void Panels::showTeam(const ShownLoadout& loadout) {
  const bool canHelp = loadout.character.character() != nullptr;
  // Built anew with each show and read later, when a place is tapped. It covers the places that
  // the loadout has, so it may be shorter than team_.
  isTeamPlaceFilled_.clear();
  for (size_t i = 0; i < team_.size(); ++i) {
    engine::Object* const place = team_[i].get();
    if (!place) continue;
    const auto helper = i < loadout.team.size() ? loadout.team[i].character() : nullptr;
    // Places beyond the loadout's team are hidden. A helper who is there stays visible even
    // without a main character.
    place->setActive(i < loadout.team.size() && (helper || canHelp));
    if (i < loadout.team.size()) isTeamPlaceFilled_.push_back(helper != nullptr);
    // The index is worked out at the tap and not here, where the places further right have not
    // been entered yet.
    items::onTap(*place, *this,
                 [this, i] { tapped({Kind::TeamCharacter, SortedIndex(static_cast<int32_t>(i))}); });
    if (const auto picture = place->find("open/img_char")) {
      picture->setActive(helper != nullptr);
      if (helper) picture->get<widget::Texture>()->setPath(portraitOf(*helper->characterInfo));
    }
    if (const auto plus = place->find("open/img")) plus->setActive(!helper);
  }
}

// The places fill up from the left.
int32_t Panels::SortedIndex(int32_t index) const {
  // Searches the places before the tapped one. If just the first is filled, a tap on index 2 finds
  // index 1 free and gives 1, while a tap on index 1 finds nothing free before it and gives 1 too.
  // The min keeps the search inside the vector when the loadout has fewer places than the layout.
  const auto end = isTeamPlaceFilled_.begin() + std::min<size_t>(index, isTeamPlaceFilled_.size());
  const auto free = std::find(isTeamPlaceFilled_.begin(), end, false);
  return free == end ? index : static_cast<int32_t>(free - isTeamPlaceFilled_.begin());
}

void Panels::showDice(const LoadoutItem& item, int32_t index, bool isRivals) {
  // An empty place gets a default record, so that its cell is still initialized and can be tapped.
  const USER_ITEM_DICE dice = item.dice().value_or(USER_ITEM_DICE());
  auto& cell = ITEM_dice_small::at(index == 0 ? *dice_ : *secondDice_);
  const auto tap = [this, index](const USER_ITEM_DICE&, bool) { tapped({Kind::Dice, index}); };
  cell.Init(dice, index != 0, tap, isRivals);
  cell.SetSelect(false);
  (index == 0 ? uiLabelMainDice_ : uiLabelSecondDice_)->setText(items::loadoutDiceName(dice));
}

void Panels::showDice(const ShownLoadout& loadout) {
  const LoadoutItem& item = loadout.dice;
  const auto dice = item.dice();
  showDice(item, 0, loadout.isRivals);
  // The layout may lack the second dice and its label, and the call below uses both.
  if (secondDice_) {
    showDice(loadout.secondDice, 1, loadout.isRivals);
    // Warns when a second dice is set that the enchant value of the main one does not allow.
    // Without a main dice, 0 is checked.
    ITEM_dice_small::at(*secondDice_)
        .SetWarning(loadout.secondDice.dice() &&
                    !util::IsEnableHiddenDiceEquip(dice ? dice->enchant_value : 0));
  }
  // A dice without a seq that is not foreign counts as lent, and its sockets are shown as if there
  // were no dice.
  const bool isLent = item.seq < 1 && !item.foreign;
  showSockets(*holes_, *holeEmptyGo_, dice && !isLent ? &*dice : nullptr);
}

engine::Object& Panels::cardPlace(size_t slot) const {
  // Slots count on from the first deck into the second: with three places in the first, slot 5 is
  // addDeck_[2].
  return slot < startDeck_.size() ? *startDeck_[slot] : *addDeck_[slot - startDeck_.size()];
}

void Panels::showCards(const ShownLoadout& loadout) {
  for (int32_t slot = 0; slot < std::ssize(loadout.cards); ++slot) {
    auto& cell = CardCell::at(cardPlace(slot));
    cell.InitializeTournament(loadout.cards[slot].card(), slot);
    cell.SetHighlight(false);
    cell.SetClickCb([this, slot](auto&) { tapped({Kind::SkillCard, slot}); });
    cell.interactable = static_cast<bool>(swapped);
    // Both cells carry their own slot, so the callback needs none captured and serves whichever
    // two cells are swapped.
    cell.SetSwapItemCallback([this](CardCell& target, CardCell& origin) {
      swapped({Kind::SkillCard, target._equipSlotIndex}, {Kind::SkillCard, origin._equipSlotIndex});
    });
  }
}

void Panels::showGoods(const ShownLoadout& loadout) {
  // Remembered for the lines between paired slots, which can be drawn only when all the slots have
  // been seen.
  std::array<bool, 8> isWorn{};
  for (int32_t slot = 0; slot < std::ssize(loadout.goods); ++slot) {
    auto& cell = ITEM_goods_small_list::at(*goods_[slot]);
    const auto piece = loadout.goods[slot].goods();
    isWorn[slot] = piece != nullptr;
    if (piece) {
      cell.OnInitialized(piece);
      cell.SetEquip(false);
    } else {
      cell.OnInitialized_Empty();
      if (loadout.isRivals) cell.OnInitialized_InGameEmpty();  // without the plus
      if (loadout.isLocked[slot]) cell.SetEmpty(false);
    }
    // A piece hides the lock: a locked slot looks locked only while it is empty.
    cell.SetLockSlot(!piece && loadout.isLocked[slot]);
    cell.SetSelect(false, false);
    // The swap callback below reads this index from the cells, so it has to match the place.
    cell._slotIndex = slot;
    cell._clickCb = [this, slot](auto&) { tapped({Kind::Goods, slot}); };
    if (!swapped) continue;
    auto& drag = cell.object().getOrAdd<ITEM_goods_small_list_dragdrop>();
    drag.Initialize(Drag::GOODS_TOURNAMENT, slot);
    // show() runs again on the same cells and gets the same component back, so the former drop
    // types are cleared before one is registered.
    drag.ClearDropPossibleType();
    drag.RegisterDropPossibleType(Drag::GOODS_TOURNAMENT);
    drag.SetSwapItemCallback([this](ITEM_goods_small_list& target, ITEM_goods_small_list& origin) {
      swapped({Kind::Goods, target._slotIndex}, {Kind::Goods, origin._slotIndex});
    });
  }
  for (int32_t slot = 0; slot < mainGoodsSlots; ++slot) {
    // A main slot and its sub slot are mainGoodsSlots apart: with four main slots, slot 1 pairs
    // with slot 5. The line is lit only if both hold a piece.
    const bool isPair = isWorn[slot] && isWorn[slot + mainGoodsSlots];
    linked_[slot]->setActive(isPair);
    unlinked_[slot]->setActive(!isPair);
  }
}

void Panels::select(LoadoutSlot slot) {
  // Has to come first: it also shows the lead icon again, which is hidden right after for as long
  // as something is selected. Kinds that are not named in the chain below are taken for a team
  // place, so their index must lie within team_.
  ClearSelect();
  goLeadIcon_->setActive(false);
  if (slot.kind == Kind::Character)
    goSelect_->setActive(true);
  else if (slot.kind == Kind::Dice)
    ITEM_dice_small::at(*dice_).SetSelect(true);
  else if (slot.kind == Kind::SkillCard)
    CardCell::at(cardPlace(slot.index)).SetHighlight(true);
  else if (slot.kind == Kind::Goods)
    ITEM_goods_small_list::at(*goods_[slot.index]).SetSelect(true, true);
  else if (const auto mark = team_[slot.index] ? team_[slot.index]->find("select") : nullptr)
    mark->setActive(true);
}

void Panels::ClearSelect() {
  goSelect_->setActive(false);
  goLeadIcon_->setActive(true);
  ITEM_dice_small::at(*dice_).SetSelect(false);
  for (size_t slot = 0; slot < startDeck_.size() + addDeck_.size(); ++slot)
    CardCell::at(cardPlace(slot)).SetHighlight(false);
  for (const auto& place : goods_) ITEM_goods_small_list::at(*place).SetSelect(false, false);
  for (const auto& place : team_)
    if (const auto mark = place ? place->find("select") : nullptr) mark->setActive(false);
}
