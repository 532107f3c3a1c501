// The headquarters' side menu: the guild's week, and its raid with the player's teams and the items to lend.
#include "app/guild_manager.h"
#include "guild/shared/raid_loadout.h"
#include "net/messages/guild_raid.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/row_setup.h"

namespace {

using items::Part;

class POPUP_guild_popup_widget : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  // Which panel lies open over the menu. It decides whether going back closes the popup or a
  // panel, and what closePanel has to settle first.
  enum class Panel { none, teams, lending };

  void openPanel(Panel panel);
  engine::Routine closePanel();
  engine::Routine reloadLentItems();
  // Passes true while no item is registered for lending. It reads the manager's state just once,
  // so it has to be called again after that state changes, as reloadLentItems does.
  void showWhetherLent() const {
    util::SetActiveNew(*raidSupportItem_, !guild().IsRaidSupportItemRegistered());
  }

  Part guildRanking_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_ranking"},
      guildReward_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_reward"},
      guildSchedule_{this, "AnchorLeft/Panel/menu_01/menu/btn_guild_day"},
      raidRanking_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_ranking"},
      raidReward_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_reward"},
      raidPreset_{this, "AnchorLeft/Panel/menu_02/menu/btn_preset_setting"},
      raidSupportItem_{this, "AnchorLeft/Panel/menu_02/menu/btn_raid_support_item"};
  Part preset_{this, "AnchorLeft/Panel/preset_setting"}, support_{this, "AnchorLeft/Panel/support_item"},
      leftList_{this, "AnchorLeft/list_left"}, rightList_{this, "AnchorRight/list_right"};
  Part dim_{this, "AnchorLeft/Panel/bg_black"}, presetFrame_{this, "AnchorLeft/Panel/preset_frame"};
  engine::Ref<GUIGuildRaidItemSetting> guiGuildRaidItemSetting_;
  Panel panel_ = Panel::none;
};
const Popup<POPUP_guild_popup_widget> popup{"POPUP_guild_popup_widget"};

void POPUP_guild_popup_widget::OnInitialized() {
  POPUP_Base::OnInitialized();
  // With a panel open, going back closes that panel and leaves the popup. It runs as a routine
  // because closePanel may have to wait for the player's answer.
  InitBack(
      [this] {
        if (panel_ == Panel::none) return Close();
        start(closePanel(), "closePanel");
      },
      "AnchorLeft/Panel/btn_menu");
  guiGuildRaidItemSetting_ = object().getOrAdd<GUIGuildRaidItemSetting>();
  guiGuildRaidItemSetting_->Init({*preset_, *support_, *leftList_, *rightList_},
                                 GUIGuildRaidItemSetting::Use::lending);
  // Leaving the teams from inside the setting takes the same way as the back button and the dimmed
  // background, so changed teams are sent in each case.
  guiGuildRaidItemSetting_->leaveTeams = [this] { start(closePanel(), "closePanel"); };
  const std::pair<const Part*, PopupType::Type> entries[] = {
      {&guildRanking_, PopupType::GUILD_RANKING},
      {&guildReward_, PopupType::GUILD_RANKING_REWARD_VIEW},
      {&guildSchedule_, PopupType::GUILD_POPUP_HOTTIME},
      {&raidRanking_, PopupType::GUILD_RAID_RANKING},
      {&raidReward_, PopupType::GUILD_RAID_RANKING_REWARD}};
  // entries lives only during this call, so the handler keeps its own copy of popupType.
  for (const auto& [button, popupType] : entries)
    items::onTap(**button, *this, [popupType] { PopupManager::ShowPopupEx({.popupType = popupType}); });
  items::onTap(*raidPreset_, *this, [this] { openPanel(Panel::teams); });
  items::onTap(*raidSupportItem_, *this, [this] { openPanel(Panel::lending); });
  items::onTap(*dim_, *this, [this] { start(closePanel(), "closePanel"); });
  showWhetherLent();

  // This reply starts a fresh load of the lent items, while the one for the equipment below only
  // needs the setting drawn again.
  on<P_GC_GUILD_RAID_SUPPORT_ITEM>(*this, [this](const auto&) { start(reloadLentItems()); });
  on<P_GC_GUILD_RAID_EQUIP_INFO>(*this, [this](const auto&) { guiGuildRaidItemSetting_->SetInfo(); });
}

// The load has to finish first: both the mark on the button and the setting are drawn from what it
// brings.
engine::Routine POPUP_guild_popup_widget::reloadLentItems() {
  co_await raid::loadLentItems();
  showWhetherLent();
  guiGuildRaidItemSetting_->SetInfo();
}

void POPUP_guild_popup_widget::openPanel(Panel panel) {
  // Clears what the setting showed before, so that nothing of one panel stays under the other.
  guiGuildRaidItemSetting_->Close();
  panel_ = panel;
  dim_->setActive(true);
  // The frame belongs to the teams alone, so opening the lending panel has to hide it.
  presetFrame_->setActive(panel == Panel::teams);
  if (panel == Panel::teams)
    guiGuildRaidItemSetting_->ShowPreset(1);
  else
    start(guiGuildRaidItemSetting_->ShowSupport());
}

// If a list is open, closes only that. Changed teams are sent here; items to lend have a button of their own.
engine::Routine POPUP_guild_popup_widget::closePanel() {
  if (guiGuildRaidItemSetting_->UpdateCloseList()) co_return;
  if (panel_ == Panel::teams) {
    // A true result ends the closing here: the panel stays open and nothing is sent.
    if (co_await guiGuildRaidItemSetting_->offerToFillTeams()) co_return;
    // Must come before Close below, while the setting still shows the teams.
    guiGuildRaidItemSetting_->SendRaidEquip();
  } else if (!co_await guiGuildRaidItemSetting_->confirmUnsentSupport()) {
    co_return;
  }
  // Reached only when nothing above has stopped the closing. Each earlier exit leaves panel_ as it
  // was, so the next attempt to go back comes here again and does not close the popup.
  panel_ = Panel::none;
  guiGuildRaidItemSetting_->Close();
  items::hide(dim_, presetFrame_);
}

}  // namespace
