#include "lobby/match_setting/guild_icon.h"

#include "app/guild_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "text/string_manager.h"
#include "ui/template_class.h"
#include "widgets/collider.h"
#include "widgets/texture.h"

namespace {
const TemplateClass<ITEM_guild_instance_icon> registered{"ITEM_guild_instance_icon",
                                                         "ITEM_GUILD_INSTANCE_ICON"};
}

void ITEM_guild_instance_icon::Initialize(const USER_GUILD_SHOP& userGuildShopInfo) {
  items::onTap(object(), *this, [this] { OnButton_guild_instance_icon(); });
  if (const auto* row = data::firstWhere(
          tables()._guildShopInfoBuffList,
          [&](const GUILD_SHOP_INFO_BUFF& one) { return one.id == userGuildShopInfo.productID; })) {
    if (const auto icon = object().get<widget::Texture>()) {
      icon->setPath(StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, row->displayResource));
      object().getOrAdd<widget::Collider>();
      icon->fitCollider();
    }
    info_->setText(GetGuildBuffDesc(*row));
  }
  SetUI();
}

void ITEM_guild_instance_icon::SetUI() { goCover_->setActive(!GuildManager::IsGuildJoin()); }

void ITEM_guild_instance_icon::SetAlertShopIcon(bool isActive) {
  goInfoAlert_->setActive(isActive && !goInfoAlert_->active());
}

void ITEM_guild_instance_icon::OnButton_guild_instance_icon() {
  if (GuildManager::IsGuildJoin() && clickCb_) clickCb_(*this);
}
