#include "app/lobby_requests.h"

#include "app/own_keys.h"
#include "data/records/received_json.h"

namespace {

// Most requests carry nothing but the player's number.
template <class Answer>
struct UserRequest : BaseMiscSendPacket {
  using Reply = Answer;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

template <class Answer>
struct OddsRequest : BaseMiscSendPacket {
  using Reply = Answer;
  int32_t itemType, itemTypeID;
  int64_t itemCount;
  void fields(auto&& f) { FIELDS(itemType, itemTypeID, itemCount); }
};

struct PacketSendMiscDisplayImageList : BaseMiscSendPacket {
  using Reply = PacketReceiveMiscDisplayImageList;
};

struct PacketSendSkillcardPopularityInMyCardPack : BaseMiscSendPacket {
  using Reply = PacketReceiveSkillcardPopularityInMyCardPack;
  int32_t typeID;
  void fields(auto&& f) { FIELDS(typeID); }
};

struct PacketSendGetSurvey : BaseFriendSendPacket {
  using Reply = PacketReceiveGetSurvey;
  int64_t userKey;
  int32_t stampUserType;
  void fields(auto&& f) { FIELDS(userKey, stampUserType); }
};

struct PacketSendSurveyResponse : BaseFriendSendPacket {
  using Reply = PacketReceiveSurveyResponse;
  int64_t userKey;
  int32_t id;
  std::string responseJson;
  void fields(auto&& f) { FIELDS(userKey, id, responseJson); }
};

using PacketSendMiscAllMallList = UserRequest<PacketReceiveMiscAllMallList>;
using PackerSendGetWebDataProductBonus = UserRequest<PacketReceiveGetWebDataProductBonus>;
using PacketSendGetUserProductBonusList = UserRequest<PacketReceiveGetUserProductBonusList>;
using PacketSendSkillMixHottime = UserRequest<PacketReceiveSkillMixHottime>;
using PacketSendMiscItemGetInfo = UserRequest<PacketReceiveMiscItemGetInfo>;
using PacketSendMiscUserGuidePopup = UserRequest<PacketReceiveMiscUserGuidePopup>;
using PacketSendMiscGetItemProbabilityInfo = OddsRequest<PacketReceiveMiscGetItemProbabilityInfo>;
using PacketSendMiscGetTicketItemProbabilityInfo = OddsRequest<PacketReceiveMiscGetTicketItemProbabilityInfo>;

constexpr int64_t nobody = 0;  // asks for what is the same for all

template <class Request>
auto get(Request request, web::Finished<typename Request::Reply> finishCb) {
  request._isGetMethod = true;
  return web::send(std::move(request), web::unlocked, std::move(finishCb));
}

}  // namespace

void PacketReceiveMiscDisplayImageList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstDisplayImageInfo", imageInfoList);
}

void PacketReceiveMiscAllMallList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstMallInfo", mallList);
  root.read("lobbyMallInfo", lobbyMallInfoList);
}

void PacketReceiveGetWebDataProductBonus::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstInfo", bonusList);
}

void PacketReceiveGetUserProductBonusList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstUserProductBonus", bonusList);
}

void PacketReceiveSkillMixHottime::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstSkillMixHottime", skillMixHottimeList);
}

void PacketReceiveSkillcardPopularityInMyCardPack::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("skillcards", lst);
}

void PacketReceiveMiscItemGetInfo::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstItemGetInfo", itemGetInfoList);
}

void PacketReceiveMiscUserGuidePopup::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lstUserGuidePopup", userGuidePopupList);
}

void PacketReceiveMiscGetItemProbabilityInfo::RawTextToPacket(std::string_view text) {
  parsed_ = data::readJson(text, data::largeJson);
}

void PacketReceiveGetSurvey::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  _surveyInfo.ParseJson(root);
}

namespace WebNetworkMgr {

web::Sent<PacketReceiveMiscDisplayImageList> SendMiscPostDisplayImageList(
    web::Finished<PacketReceiveMiscDisplayImageList> finishCb) {
  return web::send(PacketSendMiscDisplayImageList{SendType::MiscDisplayImageInfo}, web::locked,
                   std::move(finishCb));
}

web::Sent<PacketReceiveMiscAllMallList> SendMiscGetAllMallList(
    web::Finished<PacketReceiveMiscAllMallList> finishCb) {
  return get(PacketSendMiscAllMallList{SendType::MiscMallInfoAll, ownKey()}, std::move(finishCb));
}

web::Sent<PacketReceiveGetWebDataProductBonus> SendGetWebDataProductBonus(
    web::Finished<PacketReceiveGetWebDataProductBonus> finishCb) {
  return get(PackerSendGetWebDataProductBonus{SendType::MiscProductBonus, ownKey()}, std::move(finishCb));
}

web::Sent<PacketReceiveGetUserProductBonusList> SendGetUserProductBonusList(
    web::Finished<PacketReceiveGetUserProductBonusList> finishCb) {
  return web::send(PacketSendGetUserProductBonusList{SendType::MiscGetUserProductBonusList, ownKey()},
                   web::locked, std::move(finishCb));
}

web::Sent<PacketReceiveSkillMixHottime> SendMiscSkillCardMixHottimeList(
    web::Finished<PacketReceiveSkillMixHottime> finishCb, bool isLock) {
  return web::send(PacketSendSkillMixHottime{SendType::MiscSkillMixHottime, ownKey()}, isLock,
                   std::move(finishCb));
}

web::Sent<PacketReceiveSkillcardPopularityInMyCardPack> SendMiscMyCardPackRank(
    web::Finished<PacketReceiveSkillcardPopularityInMyCardPack> finishCb, int32_t typeID, bool isLock) {
  return web::send(
      PacketSendSkillcardPopularityInMyCardPack{SendType::SkillcardPopularityInMyCardPack, typeID}, isLock,
      std::move(finishCb));
}

web::Sent<PacketReceiveMiscItemGetInfo> SendMiscPostItemGetInfoList(
    web::Finished<PacketReceiveMiscItemGetInfo> finishCb) {
  return web::send(PacketSendMiscItemGetInfo{SendType::MiscItemGetInfo, nobody}, web::locked,
                   std::move(finishCb));
}

web::Sent<PacketReceiveMiscUserGuidePopup> SendMiscPostUserGuidePopupList(
    web::Finished<PacketReceiveMiscUserGuidePopup> finishCb) {
  return web::send(PacketSendMiscUserGuidePopup{SendType::MiscUserGuidePopup, nobody}, web::locked,
                   std::move(finishCb));
}

web::Sent<PacketReceiveMiscGetItemProbabilityInfo> SendMiscGetItemProbabilityInfo(
    web::Finished<PacketReceiveMiscGetItemProbabilityInfo> finishCb, ItemKind itemType, int32_t itemTypeID,
    int64_t itemCount, bool isLock) {
  return web::send(PacketSendMiscGetItemProbabilityInfo{SendType::MiscGetItemProbabilityInfo, itemType,
                                                        itemTypeID, itemCount},
                   isLock, std::move(finishCb));
}

web::Sent<PacketReceiveMiscGetTicketItemProbabilityInfo> SendMiscGetTicketItemProbabilityInfo(
    web::Finished<PacketReceiveMiscGetTicketItemProbabilityInfo> finishCb, ItemKind itemType,
    int32_t itemTypeID, int64_t itemCount, bool isLock) {
  return web::send(PacketSendMiscGetTicketItemProbabilityInfo{SendType::MiscGetTicketItemProbabilityInfo,
                                                              itemType, itemTypeID, itemCount},
                   isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetSurvey> SendGetSurvey(web::Finished<PacketReceiveGetSurvey> finishCb,
                                                int64_t userKey, int32_t stampUserType, bool isLock) {
  return web::send(PacketSendGetSurvey{SendType::GetSurvey, userKey, stampUserType}, isLock,
                   std::move(finishCb));
}

web::Sent<PacketReceiveSurveyResponse> SendSurveyResponse(web::Finished<PacketReceiveSurveyResponse> finishCb,
                                                          int64_t userKey, int32_t id,
                                                          const std::string& responseJson, bool isLock) {
  return web::send(PacketSendSurveyResponse{SendType::SurveyResponse, userKey, id, responseJson}, isLock,
                   std::move(finishCb));
}

}  // namespace WebNetworkMgr
