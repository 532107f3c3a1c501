#include "collection/shared/character_cell.h"

using Cell = ITEM_character_small_list;

Cell& showStill(Cell& cell, const std::shared_ptr<Character>& character) {
  cell.ShowEffect = false;
  if (character->characterInfo)
    cell.Initialize(Cell::Type::CHARACTER_SMALL_ALL, character, -1, false);
  else
    cell.Initialize(Cell::Type::CHARACTER_SMALL_ALL, 1, character->grade(), -1);
  cell.SetState(Cell::State::NORMAL);
  cell.SetBanLock(nullptr, false);
  cell.SetRaidBanLock(nullptr, false);
  cell.interactable = false;
  return cell;
}
