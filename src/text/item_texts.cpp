/*
 * Builds the words for an item in two steps. First itemFace gives a name key, then the static
 * GetDisplayString splits it at "##", fills in the item's own name, edition and count, and looks
 * the other parts up in the string tables. The list form of GetItemCountString and the product
 * functions prepare a key and a number and end in that same function. Being static, it reaches the
 * tables through StringManager::Instance() and not through `this`.
 */
#include "text/item_texts.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "text/grade_texts.h"
#include "text/item_count.h"
#include "text/item_face.h"
#include "text/string_manager.h"

using ITEM_TYPE = Define::ITEM_TYPE;

// `itemValue` goes on as the count, which for a character is its grade, so the key can differ with
// it.
std::string ItemTexts::GetItemTypeNameIndex(ItemKind itemType, bool isMail, int32_t itemInfoID,
                                            int64_t itemValue) const {
  ItemFace face = itemFace(itemType, itemInfoID, itemValue);
  return isMail && !face.mailName.empty() ? face.mailName : face.name;
}

std::string ItemTexts::GetItemTypeOriginalName(ItemKind itemType, int32_t itemInfoID) const {
  const std::string key = GetItemTypeNameIndex(itemType, false, itemInfoID);
  return key.empty() ? key : GetString(key);
}

// Goes through the parts of the key, with -1 to leave out COUNT; GetItemTypeOriginalName looks the
// key up whole.
std::string ItemTexts::GetItemTypeString(ItemKind itemType, int32_t itemInfoID) const {
  const std::string key = GetItemTypeNameIndex(itemType, false, itemInfoID);
  return key.empty() ? key : GetDisplayString(key, itemType, itemInfoID, -1);
}

namespace {

// A ticket for one certain character is called like that character.
std::string ownName(const StringManager& strings, int32_t itemType, int32_t itemInfoID) {
  // Takes the list name, since a mail key may itself hold NAME. In the tests ticket 8, for
  // character 1, becomes "Fox", while ticket 9, for character 0, stays "Pick a Card".
  if (itemType == ITEM_TYPE::ITEM_TYPE_CHARACTER_TICKET)
    if (const auto* ticket = ticketForOneCharacter(itemInfoID))
      return strings.GetItemTypeOriginalName(ITEM_TYPE::ITEM_TYPE_CHARACTER, ticket->itemCharacterID);
  return strings.GetItemTypeOriginalName(itemType, itemInfoID);
}

std::string edition(int32_t itemType, int32_t itemInfoID) {
  if (itemType != ITEM_TYPE::ITEM_TYPE_SKILLCARD) return {};
  const auto* card = tables().GetItemInfo<ITEM_SKILLCARD>(itemInfoID);
  return card ? util::editionText(itemType, card->edition) : "";
}

// A character's value is its grade, so countOf must turn it into a count first: grade 3 shows as
// 1.
std::string number(int32_t itemType, int64_t count) {
  return amountText(itemType, text::countOf(itemType, count));
}

}  // namespace

std::string ItemTexts::GetDisplayString(std::string_view index, ItemKind itemType, int32_t itemInfoID,
                                        int64_t count) {
  const StringManager& strings = StringManager::Instance();
  const std::string key =
      index.empty() ? strings.GetItemTypeNameIndex(itemType, true, itemInfoID, count) : std::string(index);
  std::string text;
  // Empty parts are skipped, so a key may begin with "##". For skill card 50 and a count of 2,
  // "##EDITION##NAME##COUNT" gives "2nd " + "Storm" + " x2". Nothing is put between the parts, so
  // the texts must bring their own spaces.
  for (const std::string_view part : engine::filledParts(key, "##")) {
    if (part == "NAME")
      text += ownName(strings, itemType, itemInfoID);
    else if (part == "EDITION")
      text += edition(itemType, itemInfoID);
    else if (part != "COUNT")
      text += strings.GetString(part);
    else if (count != -1)
      text += text::format(MoneyTexts::GetFormatString(itemType), number(itemType, count));
  }
  return text;
}

std::string ItemTexts::GetDisplayString(std::string_view index, const REWARD_ITEM_INFO& reward) {
  return GetDisplayString(index, reward.reward_ItemType, reward.reward_iteminfoID,
                          reward.reward_iteminfo_value);
}

std::string ItemTexts::GetItemCountString(const REWARD_ITEM_INFO& info, bool isMailType) const {
  return GetItemCountString(info.reward_ItemType, info.reward_iteminfo_value, info.reward_iteminfoID,
                            isMailType);
}

std::string ItemTexts::GetItemCountString(ItemKind type, int64_t value, int32_t itemInfoID,
                                          bool isMailType) const {
  std::string key = GetItemTypeNameIndex(type, isMailType, itemInfoID, value);
  // An item without a name gets the key "##COUNT" and so " x1". The key can't be empty after this,
  // so GetDisplayString won't take the mail name instead.
  if (key.find("##COUNT") == key.npos) key += "##COUNT";
  // In the tests ticket 5 has probability_value 7, and the first row of that table makes it 250.
  // If the ticket or its rows are unknown, `value` stays the number of tickets.
  if (type == ITEM_TYPE::ITEM_TYPE_DICE_DUST_TICKET) {
    if (const auto* ticket = tables()._itemDiceDustTicketMap.find(itemInfoID))
      if (const auto dust = tables()._diceDustValueProbabilityMap.find(ticket->probability_value);
          !dust.empty())
        value = dust.front().value;  // the dust in it, not the number of tickets
  }
  return GetDisplayString(key, type, itemInfoID, value);
}

// An int as the last argument chooses this overload, a bool the one above. `value` is a real
// number here and not a grade, so it must not go through countOf.
std::string ItemTexts::GetItemCountString(ItemKind type, int64_t value, int32_t itemInfoID, int32_t) const {
  if (type != ITEM_TYPE::ITEM_TYPE_CHARACTER) return {};
  return GetItemTypeOriginalName(type, itemInfoID) +
         text::format(MoneyTexts::GetFormatString(type), text::format("{0:N0}", value));
}

std::string ItemTexts::GetCountStringFromItemType(ItemKind type, int64_t value) const {
  // Types with the format " {0}" are amounts and take no "x": 1500 is "1,500" for gold but
  // "x1,500" for dice.
  const bool isAmount = MoneyTexts::GetFormatString(type) == " {0}" || type == ITEM_TYPE::ITEM_TYPE_TIMEBOX;
  return (isAmount ? "" : "x") + number(type, value);
}

namespace {

const auto* productOf(const auto& rows, int32_t productID) {
  return data::firstWhere(rows, [&](const auto& row) { return row.productID == productID; });
}

std::string productName(const auto* row) {
  return row ? ItemTexts::GetDisplayString(row->nameIndex, row->rewardItemInfo) : "";
}

}  // namespace

std::string ItemTexts::GetProductName(int32_t productID) {
  return productName(tables().GetShopInfo(productID));
}

std::string ItemTexts::GetTopazName(int32_t productID) {
  return productName(productOf(tables()._topazMallMap.find(0), productID));
}

std::string ItemTexts::GetRecommendName(int32_t productID) {
  return productName(productOf(tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofShop), productID));
}

// The row holds its reward in separate fields, so productName does not fit. With an empty
// nameIndex the item's own mail name is taken.
std::string ItemTexts::GetWalletName(int32_t productID) {
  const WALLET_MALL_INFO* row = productOf(tables()._walletMallMap.find(0), productID);
  return row ? GetDisplayString(row->nameIndex, row->rewardItemType, -1, row->rewardItemValue) : "";
}
