// The platform's promotions, and the lists of image notices and banners, straight from their web service. The
// game shows those that Brevant::TesslyNotice has fetched.
#pragma once

#include "app/tessly_notice.h"
#include "net/web/web_network_mgr.h"

struct PacketReceivePromoReward : BasePromotionReceivePacket {};
struct PacketReceivePromoUpdate : BasePromotionReceivePacket {};

struct PacketReceiveImageNotice : BaseNuboReceivePacket {
  std::vector<Brevant::ImageNotice> lstItem;
  void JsonToPacket(data::JsonNode) override {}  // the "result" of this reply is no number
  void RawTextToPacket(std::string_view text) override;
};

struct PacketReceiveBanner : BaseNuboReceivePacket {
  std::vector<Brevant::Banner> lstItem;
  void JsonToPacket(data::JsonNode) override {}
  void RawTextToPacket(std::string_view text) override;
};

namespace WebNetworkMgr {

web::Sent<PacketReceivePromoReward> SendPromoReward(web::Finished<PacketReceivePromoReward> finishCb = {});
web::Sent<PacketReceivePromoUpdate> SendPromoUpdate(int32_t type, int32_t value, int32_t value2);
web::Sent<PacketReceiveImageNotice> SendImageNotice();
web::Sent<PacketReceiveBanner> SendBanner();

}  // namespace WebNetworkMgr

void SendPromoReward();  // what is due comes by mail
