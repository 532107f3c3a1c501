// The headquarters' side menu: the guild's week, and its raid with the player's teams and the items to lend.
#include "app/guild_manager.h"
#include "items/icons/item_parts.h"
#include "ui/kit.h"
#include "ui/not_open_yet.h"
#include "ui/row_setup.h"

namespace {

using items::Part;

class POPUP_guild_popup_widget : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  Part guildRanking_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_ranking"},
      guildReward_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_reward"},
      guildSchedule_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_day"},
      raidRanking_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_ranking"},
      raidReward_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_reward"},
      raidPreset_{this, "AnchorLeft/Panel/menu_02/menu/btn_preset_setting"},
      raidSupportItem_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_support_item"};
};
const Popup<POPUP_guild_popup_widget> popup{"POPUP_guild_popup_widget"};

void POPUP_guild_popup_widget::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "AnchorLeft/Panel/btn_menu");
  const std::pair<const Part*, int32_t> entries[] = {{&guildRanking_, PopupType::GUILD_RANKING},
                                                     {&guildReward_, PopupType::GUILD_RANKING_REWARD_VIEW},
                                                     {&guildSchedule_, PopupType::GUILD_POPUP_HOTTIME},
                                                     {&raidRanking_, PopupType::GUILD_RAID_RANKING},
                                                     {&raidReward_, PopupType::GUILD_RAID_RANKING_REWARD}};
  for (const auto& [button, popupType] : entries)
    items::onTap(**button, *this, [popupType] { PopupManager::ShowPopupEx({.popupType = popupType}); });
  for (const Part* button : {&raidPreset_, &raidSupportItem_})
    items::onTap(**button, *this, [] {
      engine::notBuilt("GUIGuildRaidItemSetting.ShowPreset, GUIGuildRaidItemSetting.ShowSupport");
      tellNotOpenYet();
    });
  util::SetActiveNew(*raidSupportItem_, !GuildManager::instance().IsRegistRaidSupportItem());
}

}  // namespace
