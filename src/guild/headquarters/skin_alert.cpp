// Tells of a new look of the headquarters, and once of the headquarters themselves. It closes by itself.
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/reward_toasts.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/toast_rows.h"

namespace {

// Runs by itself from start to end: `OnInitialized` starts one routine that fills the parts, finds
// a place among the toasts, plays the motions and closes the popup.
class POPUP_guild_toast_skin_alert : public PopupWith<GuildSkinAlert> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    restart(Co_AniFinishProcess(), "Co_AniFinishProcess");
  }

 private:
  engine::Routine Co_AniFinishProcess();
  void show();

  items::Part pivot_{this, "pivot"};
  Bound<widget::Anchor> anchor_{this, "pivot"};
  Bound<widget::Widget> plate_{this, "pivot/bg"};
  // The type of the alert picks one of these messages.
  items::Part goFirst_{this, "pivot/skin_mission/Table/msg_guild_open"},
      goCreate_{this, "pivot/skin_mission/Table/msg_guild_create"},
      goSkinOpen_{this, "pivot/skin_mission/Table/msg_guild_skin_open"},
      goSkinChange_{this, "pivot/skin_mission/Table/msg_guild_skin_change"};
  // There is no effect of its own for a created guild; it shares the one for the first visit.
  items::Part effFirst_{this, "pivot/skin_mission/eff/eff_first"},
      effSkinOpen_{this, "pivot/skin_mission/eff/eff_open"},
      effSkinChange_{this, "pivot/skin_mission/eff/eff_change"};
  Bound<widget::Texture> texSkin_{this, "pivot/skin_mission/Table/GUILD_AGIT_SKIN_ICON/skin_icon"};
  items::Part goLock_{this, "pivot/skin_mission/Table/GUILD_AGIT_SKIN_ICON/lock"};
  Bound<widget::Label> opened_{this, "pivot/skin_mission/Table/msg_guild_skin_open/title"},
      changed_{this, "pivot/skin_mission/Table/msg_guild_skin_change/title"};
};
const Popup<POPUP_guild_toast_skin_alert> registered{"POPUP_guild_toast_skin_alert"};

void POPUP_guild_toast_skin_alert::show() {
  const auto [type, skinID] = arg();
  goFirst_->setActive(type == GuildSkinAlert::firstVisit);
  goCreate_->setActive(type == GuildSkinAlert::firstVisitAfterCreation);
  goSkinOpen_->setActive(type == GuildSkinAlert::newSkin);
  goSkinChange_->setActive(type == GuildSkinAlert::changedSkin);
  // A new skin starts out locked, so that the unlocking motion has a lock to open.
  // `Co_AniFinishProcess` hides it afterwards.
  goLock_->setActive(type == GuildSkinAlert::newSkin);
  effFirst_->setActive(type == GuildSkinAlert::firstVisit || type == GuildSkinAlert::firstVisitAfterCreation);
  effSkinOpen_->setActive(type == GuildSkinAlert::newSkin);
  effSkinChange_->setActive(type == GuildSkinAlert::changedSkin);
  // The alerts for a first visit name no skin, so there is nothing to look up.
  if (type != GuildSkinAlert::newSkin && type != GuildSkinAlert::changedSkin) return;
  const GUILD_SKIN_INFO* const skin = tables()._dicGuildSkinInfo.find(skinID);
  // With an unknown id the titles and the icon stay as they were, and the popup still runs to its
  // end.
  if (!skin) return;
  const std::string name = text::of(skin->skinName);
  // Both titles are filled, though only the one in the active message is seen.
  opened_->setText(text::of("guild_skin_opened", name));
  changed_->setText(text::of("guild_skin_changed", name));
  texSkin_->setPath(skin->icon.view());
}

engine::Routine POPUP_guild_toast_skin_alert::Co_AniFinishProcess() {
  // Done before the first wait, so that the popup already comes in with the right message.
  show();
  placeAmongToasts(*anchor_, *plate_);
  co_await util::WaitAnimation(pivot_.get(), "common_popup_in");
  // Each motion is awaited, so the unlocking begins only when the popup has come in.
  if (arg()._type == GuildSkinAlert::newSkin) {
    co_await util::WaitAnimation(pivot_.get(), "lobby_guild_agit_unlock");
    goLock_->setActive(false);
  }
  // Counted from the end of the motions, so the alert for a new skin stays open longer by its
  // unlocking.
  co_await engine::seconds(3);
  co_await util::WaitAnimation(pivot_.get(), "common_popup_out");
  // Comes last, since the motion out needs the popup to be there.
  Close();
}

}  // namespace
