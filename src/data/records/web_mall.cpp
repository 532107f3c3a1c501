#include "data/records/web_mall.h"

#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/received_json.h"
#include "data/records/rows_mall.h"

void MALL_INFO::ParseJson(data::JsonNode node) {
  READ(node, seq, mallType, mallIndex, displayOrder, productID, buyLimit, startDate, endDate, userType,
       itemType);
  itemId = node["itemId"].toInt();
}

int MALL_INFO::BytesMallIndex() const {
  if (mallType == Define::MALL_TYPE::MALL_TYPE_RECOMMEND) return RECOMMEND_MALL_INFO::ofShop;
  if (mallType == Define::MALL_TYPE::MALL_TYPE_PET_SHOP) return RECOMMEND_MALL_INFO::ofPetShop;
  return mallIndex;
}

USER_MALL_INFO MALL_INFO::userInfo(const std::vector<USER_MALL_INFO>& purchases) const {
  const auto found = std::ranges::find(purchases, seq, &USER_MALL_INFO::mallSeq);
  return found == purchases.end() ? USER_MALL_INFO() : *found;
}

std::vector<int32_t> mileageRewardedIds(const USER_MALL_INFO& purchase) {
  std::vector<int32_t> ids;
  for (int32_t id : purchase.rewardedIDs)
    if (id > 0 && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
  return ids;
}

void LOBBY_MALL_INFO::ParseJson(data::JsonNode node) { READ(node, type, mallInfoSeq, stringIndex); }

void EVENT_SHOP_BUY_INFO::ParseJson(data::JsonNode node) { READ(node, productID, buyCount); }

void SKILLCARD_MIX_HOTTIME_INFO::ParseJson(data::JsonNode node) {
  READ(node, startDate, endDate);
  node.read("id", hottimeID);
  node.read("mileagePoint", bonusValue);
}

void PromotionCharacterInfo::ParseJson(data::JsonNode node) {
  READ(node, start_datetime, end_datetime, ko, en, jp, cn, tw, display_price, re_display_price, string_index1,
       display_order, iteminfo_id, product_id_google, re_product_id_google, product_id_apple,
       re_product_id_apple, product_id_one_market, re_product_id_one_market);
  node.read("popup_img_display_rsc", grade_info);
  node.read("item_img_display_rsc", character_img_name);
  node.read("item_img_name_rsc", string_index2);
}

bool PromotionCharacterInfo::HasLangType(int language) const {
  const bool offered[] = {ko, en, jp, cn, tw};
  return language >= 0 && language < std::ssize(offered) && offered[language];
}

void MISC_DISPLAY_IMAGE_INFO::ParseJson(data::JsonNode node) {
  node.read("info_type", infoType);
  node.read("product_id", productId);
  node.read("banner_image", bannerImage);
  bannerUpdateTime = 0;
  constexpr std::string_view separator = "___";
  const size_t nameEnd = bannerImage.find(separator);
  if (nameEnd == bannerImage.npos) return;
  const std::string_view time = std::string_view(bannerImage).substr(nameEnd + separator.size());
  bannerUpdateTime = data::integer(time.substr(0, time.find(separator))).value_or(0);
}

void MISC_MYCARD_PACK_RANK_INFO::ParseJson(data::JsonNode node) { READ(node, id, popularity); }

void PopupOffer::read(data::JsonNode node) {
  READ(node, id, inapp_code_google, inapp_code_apple, inapp_code_one_market);
  data::each(node["rewardItem"], [this](data::JsonNode item) {
    REWARD_ITEM_INFO& reward = rewardList.emplace_back();
    item.read("rewardItemType", reward.reward_ItemType);
    item.read("rewardItemInfo", reward.reward_iteminfoID);
    item.read("rewardItemInfoValue", reward.reward_iteminfo_value);
    reward.nameIndex = data::Text<32>::cut(item.textAt("mailNameStringIndex"));
    reward.messageIndex = data::Text<32>::cut(item.textAt("mailMsgStringIndex"));
  });
  READ(node, priceTier, beforePriceTier, probOpenID_ko, probOpenID_en, probOpenID_ja, probOpenID_zh,
       probOpenID_zt);
}

void URGENCY_POPUP_STORE::ParseJson(data::JsonNode node) {
  read(node);
  StartDate = data::clockDate(node["startDate"].toText());
  EndDate = data::clockDate(node["endDate"].toText());
  READ(node, bannerID, newbieSpot);
}

void SMART_POPUP_STORE::ParseJson(data::JsonNode node) {
  read(node);
  READ(node, targetItemType, targetUseCount, bannerTitle, bannerDesc, nameIndex, messageIndex, limitSecond);
  node.read("startDate", StartDate);
  node.read("endDate", EndDate);
  node.read("bannerPrefeb", bannerPrefab);
  const auto ids = node["targetItemInfoIDs"].elements();
  for (size_t i = 0; i < std::min(ids.size(), targetItemInfoIDs.size()); ++i)
    targetItemInfoIDs[i] = ids[i].toInt();
}

void ESCALATION_MALL_BUY_INFO::ParseJson(data::JsonNode node) {
  READ(node, group, buyCount);
  node.read("account_seq", accountSeq);
  node.read("group_seq", groupSeq);
  node.read("productID", productId);
}

void ESCALATION_MALL_INFO::ParseJson(data::JsonNode node) {
  READ(node, group, group_seq);
  node.read("malltype", mallType);
  node.read("mallindex", mallIndex);
  node.read("displayorder", displayOrder);
  node.read("productid", productID);
  node.read("buylimit", buyLimit);
  isUse = node["isuse"].toBool() && node["isuse"].toText() != "0";
  READ(node, comment);
  node.read("startdate", startDate);
  node.read("enddate", endDate);
  node.read("userstoretype", UserStoreType);
}

ESCALATION_MALL_BUY_INFO ESCALATION_MALL_INFO::userInfo(
    const std::vector<ESCALATION_MALL_BUY_INFO>& purchases) const {
  for (const auto& purchase : purchases)
    if (purchase.group == group && purchase.groupSeq == group_seq) return purchase;
  ESCALATION_MALL_BUY_INFO none;
  none.group = group;
  none.groupSeq = group_seq;
  none.productId = productID;
  return none;
}
