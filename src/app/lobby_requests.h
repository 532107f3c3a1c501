// What the web services tell of the lobby's malls, banners, hints and odds, and its surveys.
#pragma once

#include "data/records/banners.h"
#include "data/records/kinds.h"
#include "data/records/mall_records.h"
#include "data/records/rows_collection.h"
#include "data/records/web_mall.h"
#include "data/records/web_survey.h"
#include "net/web/web_network_mgr.h"

struct PacketReceiveMiscDisplayImageList : BaseMiscReceivePacket {
  std::vector<MISC_DISPLAY_IMAGE_INFO> imageInfoList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveMiscAllMallList : BaseMiscReceivePacket {
  std::vector<MALL_INFO> mallList;
  std::vector<LOBBY_MALL_INFO> lobbyMallInfoList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveGetWebDataProductBonus : BaseMiscReceivePacket {
  std::vector<PRODUCT_BONUS_INFO> bonusList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveGetUserProductBonusList : BaseMiscReceivePacket {
  std::vector<USER_BONUS_INFO> bonusList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveSkillMixHottime : BaseMiscReceivePacket {
  std::vector<SKILLCARD_MIX_HOTTIME_INFO> skillMixHottimeList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveSkillcardPopularityInMyCardPack : BaseMiscReceivePacket {
  std::vector<MISC_MYCARD_PACK_RANK_INFO> lst;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveMiscItemGetInfo : BaseMiscReceivePacket {
  std::vector<ITEM_GET_INFO> itemGetInfoList;
  void JsonToPacket(data::JsonNode root) override;
};

struct PacketReceiveMiscUserGuidePopup : BaseMiscReceivePacket {
  std::vector<USER_GUIDE_POPUP> userGuidePopupList;
  void JsonToPacket(data::JsonNode root) override;
};

// The tables of odds differ from item to item, so their popups read the reply themselves.
struct PacketReceiveMiscGetItemProbabilityInfo : BaseMiscReceivePacket {
  data::JsonNode JsonRoot() const { return parsed_; }
  const boost::json::value& parsed() const { return parsed_; }
  void RawTextToPacket(std::string_view text) override;

 private:
  boost::json::value parsed_;
};
struct PacketReceiveMiscGetTicketItemProbabilityInfo : PacketReceiveMiscGetItemProbabilityInfo {};

struct PacketReceiveGetSurvey : BaseFriendReceivePacket {
  SurveyInfo _surveyInfo;
  void JsonToPacket(data::JsonNode root) override;
};
struct PacketReceiveSurveyResponse : BaseFriendReceivePacket {};

namespace WebNetworkMgr {

web::Sent<PacketReceiveMiscDisplayImageList> SendMiscPostDisplayImageList(
    web::Finished<PacketReceiveMiscDisplayImageList> finishCb);
web::Sent<PacketReceiveMiscAllMallList> SendMiscGetAllMallList(
    web::Finished<PacketReceiveMiscAllMallList> finishCb);
web::Sent<PacketReceiveGetWebDataProductBonus> SendGetWebDataProductBonus(
    web::Finished<PacketReceiveGetWebDataProductBonus> finishCb);
web::Sent<PacketReceiveGetUserProductBonusList> SendGetUserProductBonusList(
    web::Finished<PacketReceiveGetUserProductBonusList> finishCb);
web::Sent<PacketReceiveSkillMixHottime> SendMiscSkillCardMixHottimeList(
    web::Finished<PacketReceiveSkillMixHottime> finishCb, bool isLock);
web::Sent<PacketReceiveSkillcardPopularityInMyCardPack> SendMiscMyCardPackRank(
    web::Finished<PacketReceiveSkillcardPopularityInMyCardPack> finishCb, int32_t typeID, bool isLock);
web::Sent<PacketReceiveMiscItemGetInfo> SendMiscPostItemGetInfoList(
    web::Finished<PacketReceiveMiscItemGetInfo> finishCb);
web::Sent<PacketReceiveMiscUserGuidePopup> SendMiscPostUserGuidePopupList(
    web::Finished<PacketReceiveMiscUserGuidePopup> finishCb);
web::Sent<PacketReceiveMiscGetItemProbabilityInfo> SendMiscGetItemProbabilityInfo(
    web::Finished<PacketReceiveMiscGetItemProbabilityInfo> finishCb, ItemKind itemType, int32_t itemTypeID,
    int64_t itemCount, bool isLock);
web::Sent<PacketReceiveMiscGetTicketItemProbabilityInfo> SendMiscGetTicketItemProbabilityInfo(
    web::Finished<PacketReceiveMiscGetTicketItemProbabilityInfo> finishCb, ItemKind itemType,
    int32_t itemTypeID, int64_t itemCount, bool isLock);
web::Sent<PacketReceiveGetSurvey> SendGetSurvey(web::Finished<PacketReceiveGetSurvey> finishCb,
                                                int64_t userKey, int32_t stampUserType, bool isLock);
web::Sent<PacketReceiveSurveyResponse> SendSurveyResponse(web::Finished<PacketReceiveSurveyResponse> finishCb,
                                                          int64_t userKey, int32_t id,
                                                          const std::string& responseJson, bool isLock);

}  // namespace WebNetworkMgr
