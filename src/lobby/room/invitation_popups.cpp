// Somebody invites the player into a room. Accepting leads to the popup before a match, and from there into
// the room; the host learns nothing of a "no".
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/lobby_state.h"
#include "app/match_entry.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/room/room_kind.h"
#include "rules/play_type_helper.h"
#include "text/map_picture.h"
#include "text/string_manager.h"
#include "ui/chat_window.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

std::optional<UserInfo> findHost(int64_t account) {
  if (const UserInfo* known = FriendManager::instance().GetFriend(account)) return *known;
  const GuildUserInfo* member = guild().GetGuildUserInfo(account);
  return member ? std::optional(asUserInfo(*member)) : std::nullopt;
}

class Invitation : public PopupWith<P_GC_SUGGEST_GUEST> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto host = findHost(arg().hostID);
    if (!host || !isFor(arg().pt)) {
      engine::log(text::format("The invitation of {0} to play type {1} is dropped", arg().hostID, arg().pt));
      return Close();
    }
    show(*host);
    onBeforeStores<P_GC_SUGGEST_GUEST>(*this, [this](const P_GC_SUGGEST_GUEST& next) {
      if (isTakenBack(arg(), next)) Close();
    });
    start(CoWaitAndClose());
  }

 protected:
  virtual bool isFor(int32_t playType) const = 0;
  virtual void show(const UserInfo& host) = 0;

  static void showHost(const UserInfo& host, engine::Object& place, widget::Label& label,
                       std::string_view sentence) {
    auto& picture = place.getOrAdd<ITEM_UserPic>();
    picture.Initialize();
    picture.Refresh(host);
    util::showNameOf(label, host.userkey(), sentence);
  }

  void OnButton_btn_acceptance() {
    if (isOpen()) unlessOwnMatchIsNear(*this, [this] { accept(); });
  }

 private:
  void accept() {
    if (!isOpen()) return;
    const P_GC_SUGGEST_GUEST offer = arg();
    Close();
    GUIManager::Instance()->DestroyAllPopup();  // what was prepared for an earlier invitation ends that one
    gameState<MatchEntry>().accept(offer);
    ChatWindow::hide();
    openMatchSetting(offer.pt, offer.mapID);
  }

  static void openMatchSetting(int32_t playType, int32_t mapId) {
    using enum SELECT_PLAY_TYPE::Type;
    const GameSettingArg asGuest{
        ._selectPlayType = PlayTypeHelper::IsGuildMatch(playType) ? INVITE_GUILD : INVITE,
        ._isGuest = true,
        ._invitePlayType = playType,
        ._inviteMapId = mapId};
    PopupManager::ShowWaitPopupEx({.popupType = PopupType::POPUP_GAME_SETTING, .arg = asGuest});
  }

  engine::Routine CoWaitAndClose() {
    co_await engine::seconds(UIDefine::InviteRoomPopupShowDuration);
    Close();
  }
};

class POPUP_common_popup_invite : public Invitation {
  bool isFor(int32_t playType) const override { return roomTypeOf(playType) != RoomType::NONE; }

  void show(const UserInfo& host) override {
    InitBack({}, "Anchor/btn_off");
    items::onTap(*accept_, *this, [this] { OnButton_btn_acceptance(); });
    showHost(host, *userPic_, *lblName_, text::of("ROOM_INVITE_CONFIRM", host.nickname));
    // A ranked match has no title of its own, but the guest should know that something is at stake.
    const std::string kind = strings().GetStringPlayTypeTitle(arg().pt);
    lblGradeName_->setText(kind.empty() ? text::of("s1762") : kind);
    lblMapName_->setText(strings().GetStringMap(arg().mapID));
    lblDrawn_->setText(drawnMapText(arg().pt, arg().mapPresetID));
    if (const MAP_BASE_INFO* map = tables().GetMapBaseInfo(arg().mapID)) texMap_->setPath(mapPicture(*map));
    NetworkProcess::Send_CG_UPDATE_USER_GUILD_INFO();
  }

  Bound<engine::Object> userPic_{this, "Anchor/friend_info/PI_IMG"}, accept_{this, "Anchor/btn_on"};
  Bound<widget::Label> lblName_{this, "Anchor/friend_info/label"}, lblMapName_{this, "Anchor/map/Label"};
  Bound<widget::Label> lblGradeName_{this, "Anchor/channel/Label"}, lblDrawn_{this, "Anchor/map/drawn"};
  Bound<widget::Texture> texMap_{this, "Anchor/map/img"};
};
const Popup<POPUP_common_popup_invite> invitation{"POPUP_common_popup_invite"};

// The short form for guild matches: a GUEST_INVITE that names this class as its `scriptName`.
class POPUP_common_popup_guild_invite : public Invitation {
  bool isFor(int32_t playType) const override { return PlayTypeHelper::IsGuildMatch(playType); }

  void show(const UserInfo& host) override {
    window_->setActive(false);
    banner_->setActive(true);
    InitBack({}, "AnchorTop/message_invite/btn_off");
    Set_CbClickBackBoard([] {});
    items::onTap(*accept_, *this, [this] { OnButton_btn_acceptance(); });
    showHost(host, *userPic_, *lblName_,
             text::of("ROOM_INVITE_GUILD_CONFIRM", host.nickname, strings().GetStringPlayType(arg().pt),
                      strings().GetStringMap(arg().mapID)));
  }

  Bound<engine::Object> window_{this, "Anchor"}, banner_{this, "AnchorTop/message_invite"};
  Bound<engine::Object> userPic_{this, "AnchorTop/message_invite/PI_IMG"};
  Bound<engine::Object> accept_{this, "AnchorTop/message_invite/btn_on"};
  Bound<widget::Label> lblName_{this, "AnchorTop/message_invite/label"};
};
const TemplateClass<POPUP_common_popup_guild_invite> guildInvitation{"POPUP_common_popup_guild_invite",
                                                                     "COMMON_POPUP_INVITE"};

}  // namespace
