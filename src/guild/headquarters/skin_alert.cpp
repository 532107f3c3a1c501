// Tells of a new look of the headquarters, and once of the headquarters themselves. It goes by itself.
#include "core/single_routines.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/reward_toasts.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"

namespace {

class POPUP_guild_toast_skin_alert : public PopupWith<GuildSkinAlert> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    util::StartSingleRoutine(*this, "Co_AniFinishProcess", Co_AniFinishProcess());
  }

 private:
  engine::Routine Co_AniFinishProcess();
  void show();

  items::Part pivot_{this, "pivot"};
  items::Part _goFirst{this, "pivot/skin_mission/Table/msg_guild_open"},
      _goCreate{this, "pivot/skin_mission/Table/msg_guild_create"},
      _goSkinOpen{this, "pivot/skin_mission/Table/msg_guild_skin_open"},
      _goSkinChange{this, "pivot/skin_mission/Table/msg_guild_skin_change"};
  items::Part _effFirst{this, "pivot/skin_mission/eff/eff_first"},
      _effSkinOpen{this, "pivot/skin_mission/eff/eff_open"},
      _effSkinChange{this, "pivot/skin_mission/eff/eff_change"};
  Bound<widget::Texture> _texSkin{this, "pivot/skin_mission/Table/GUILD_AGIT_SKIN_ICON/skin_icon"};
  items::Part _goLock{this, "pivot/skin_mission/Table/GUILD_AGIT_SKIN_ICON/lock"};
  Bound<widget::Label> opened_{this, "pivot/skin_mission/Table/msg_guild_skin_open/title"},
      changed_{this, "pivot/skin_mission/Table/msg_guild_skin_change/title"};
};
const Popup<POPUP_guild_toast_skin_alert> registered{"POPUP_guild_toast_skin_alert"};

void POPUP_guild_toast_skin_alert::show() {
  const auto [type, skinID] = arg();
  _goFirst->setActive(type == GuildSkinAlert::firstVisit);
  _goCreate->setActive(type == GuildSkinAlert::firstVisitAfterCreation);
  _goSkinOpen->setActive(type == GuildSkinAlert::newSkin);
  _goSkinChange->setActive(type == GuildSkinAlert::changedSkin);
  _goLock->setActive(type == GuildSkinAlert::newSkin);
  _effFirst->setActive(type == GuildSkinAlert::firstVisit || type == GuildSkinAlert::firstVisitAfterCreation);
  _effSkinOpen->setActive(type == GuildSkinAlert::newSkin);
  _effSkinChange->setActive(type == GuildSkinAlert::changedSkin);
  if (type != GuildSkinAlert::newSkin && type != GuildSkinAlert::changedSkin) return;
  const GUILD_SKIN_INFO* const skin = DataManager::get()._dicGuildSkinInfo.find(skinID);
  if (!skin) return;
  const std::string name = text::of(skin->skinName);
  opened_->setText(text::of("guild_skin_opened", name)),
      changed_->setText(text::of("guild_skin_changed", name));
  _texSkin->setPath(skin->icon.view());
}

engine::Routine POPUP_guild_toast_skin_alert::Co_AniFinishProcess() {
  show();
  co_await util::WaitAnimation(pivot_.get(), "common_popup_in");
  if (arg()._type == GuildSkinAlert::newSkin) {
    co_await util::WaitAnimation(pivot_.get(), "lobby_guild_agit_unlock");
    _goLock->setActive(false);
  }
  co_await engine::seconds(3);
  co_await util::WaitAnimation(pivot_.get(), "common_popup_out");
  Close();
}

}  // namespace
