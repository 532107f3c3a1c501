#include "text/amount_in_words.h"

#include "data/records/item_base.h"
#include "text/string_manager.h"
#include "text/text_of.h"

std::string amountInWords(ItemKind itemType, int64_t amount, int32_t itemInfoID) {
  if (!MoneyTexts::IsAmount(itemType))
    return strings().GetItemCountString(itemType, amount, itemInfoID, true);
  return text::of("amount_in_words", strings().GetItemTypeOriginalName(itemType, itemInfoID),
                  strings().GetCountStringFromItemType(itemType, amount));
}

std::string amountInWords(const REWARD_ITEM_INFO& item) {
  return amountInWords(item.reward_ItemType, item.reward_iteminfo_value, item.reward_iteminfoID);
}
