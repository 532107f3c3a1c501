// Items by their names and counts, for lists of rewards, mails and shops. An item type is a
// Define::ITEM_TYPE.
//
// A name key is a key of the string tables, or several parts joined by "##", where NAME, COUNT and EDITION
// stand for the item's own and every other part is a key.
#pragma once

#include "data/records/kinds.h"
#include "text/string_tables.h"

struct REWARD_ITEM_INFO;

class ItemTexts : public virtual StringTables {
 public:
  // An unknown item bears the name of its type, or "" if that has none. A few types give the text itself,
  // which is found as its own key.
  std::string GetItemTypeNameIndex(ItemKind itemType, bool isMail, int32_t itemInfoID,
                                   int64_t itemValue = -1) const;
  std::string GetItemTypeOriginalName(ItemKind itemType, int32_t itemInfoID) const;
  std::string GetItemTypeString(ItemKind itemType, int32_t itemInfoID) const;

  // Puts the parts of a name key together; an empty key stands for the item's own in mails. A count of -1 is
  // left out.
  static std::string GetDisplayString(std::string_view index, ItemKind itemType, int32_t itemInfoID,
                                      int64_t count);
  static std::string GetDisplayString(std::string_view index, const REWARD_ITEM_INFO& reward);

  // Name and count: "Gold 1,500", "Red Dice x2".
  std::string GetItemCountString(const REWARD_ITEM_INFO& info, bool isMailType) const;
  std::string GetItemCountString(ItemKind type, int64_t value, int32_t itemInfoID, bool isMailType) const;
  // So many of a character, without its grade in the name: "Fox x3". "" for anything else.
  std::string GetItemCountString(ItemKind type, int64_t value, int32_t itemInfoID, int32_t grade) const;
  std::string GetCountStringFromItemType(ItemKind type, int64_t value) const;  // the count alone

  // Products by what they give; "" for an unknown one.
  static std::string GetProductName(int32_t productID);
  static std::string GetTopazName(int32_t productID);
  static std::string GetRecommendName(int32_t productID);
  static std::string GetWalletName(int32_t productID);
};
