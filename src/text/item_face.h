// What the static tables say of an item of any type: its names and its picture.
#pragma once

#include <cstdint>
#include <string>

#include "data/records/kinds.h"

struct ITEM_CHARACTER_TICKET;

struct ItemFace {
  std::string name = {};      // key of the string tables, or parts joined by "##"; empty: it has none
  std::string mailName = {};  // the name in mails and lists of rewards; empty: as `name`
  std::string picture = {};   // path below "Sprite"
  std::string standIn = {};   // the picture to take when that one does not exist
};

// The ticket, if it is for one certain character; null for one that draws a character, and for an unknown one.
const ITEM_CHARACTER_TICKET* ticketForOneCharacter(int32_t ticketId);

// So much of an item, without its name: Vey in words, all else in digits.
std::string amountText(ItemKind itemType, int64_t amount);

// `itemType` is a Define::ITEM_TYPE. An unknown item bears the name of its type if there is one.
// `count` matters only for a character, and is its grade.
ItemFace itemFace(ItemKind itemType, int32_t itemInfoID, int64_t count = 0);
