// The icon of a guild item that the player holds, with a bubble that says what it does. Its template is
// "ITEM_GUILD_INSTANCE_ICON".
#pragma once

#include "data/records/guild_records.h"
#include "items/icons/item_parts.h"
#include "widgets/label.h"

class ITEM_guild_instance_icon : public engine::Component {
 public:
  void Initialize(const USER_GUILD_SHOP& userGuildShopInfo);
  void SetUI();
  void SetAlertShopIcon(bool isActive);  // closes the bubble; with `isActive` opens it if it was closed
  void SetClickCb(std::function<void(ITEM_guild_instance_icon&)> clickCb) { clickCb_ = std::move(clickCb); }

 private:
  void OnButton_guild_instance_icon();

  items::Part goInfoAlert_{this, "info_alert"}, goCover_{this, "cover"};  // covered without a guild
  Bound<widget::Label> info_{this, "info_alert/Label"};
  std::function<void(ITEM_guild_instance_icon&)> clickCb_;
};
