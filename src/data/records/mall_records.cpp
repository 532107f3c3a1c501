/*
 * Fills the mall records from JSON nodes. READ takes the keys that are spelled like the members,
 * and node.read names the key where the two differ.
 */
#include "data/records/mall_records.h"

#include "data/records/converted.h"
#include "data/records/listed_numbers.h"

void USER_MALL_INFO::ParseJson(data::JsonNode node) {
  READ(node, seq, mallSeq, buyCount, limitTime);
  // The ids come as one text with commas between them, and the record has room for 20.
  rewardedIDs = data::numbersBetweenCommas<20>(node["reward_id_list"].toText());
}

void MONTHLY_LIMITED_PACKAGE::ParseJson(data::JsonNode node) {
  READ(node, month, startDateTime, endDateTime);
  node.read("low_product_id", lowProductID);
  node.read("mid_product_id", midProductID);
  node.read("high_product_id", highProductID);
}

void PRODUCT_BONUS_INFO::ParseJson(data::JsonNode node) {
  READ(node, seq, startDateTime, endDateTime);
  node.read("product_type", productType);
  // The key says mall_index, the member productIndex; renaming either to match the other breaks
  // the reading.
  node.read("mall_index", productIndex);
  node.read("product_id", productID);
  node.read("buy_count", buyCount);
  node.read("limit_count", limitCount);
  for (size_t i = 0; i < bonusReward.size(); ++i) {
    // The keys count from 1 and the array from 0: bonusReward[0] is read from itemType_1,
    // bonusReward[2] from itemType_3.
    const std::string number = std::to_string(i + 1);
    REWARD_ITEM_INFO& reward = bonusReward[i];
    node.read("itemType_" + number, reward.reward_ItemType);
    node.read("itemInfoID_" + number, reward.reward_iteminfoID);
    node.read("itemValue_" + number, reward.reward_iteminfo_value);
    reward.nameIndex = data::Text<32>::cut(node.textAt("senderName_" + number));
    reward.messageIndex = data::Text<32>::cut(node.textAt("msgIndex_" + number));
  }
}

void USER_BONUS_INFO::ParseJson(data::JsonNode node) {
  node.read("product_bonus_seq", productBonusSeq);
  node.read("cnt", count);
  READ(node, endDateTime);
}
