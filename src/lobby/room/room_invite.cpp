#include "lobby/room/room_invite.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/member_order.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "lobby/room/room_kind.h"
#include "match/entry/match_making.h"
#include "rules/ladder_grades.h"
#include "rules/play_type_helper.h"
#include "session/disconnect.h"
#include "ui/awaited_motions.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/touch_blocker.h"

namespace {

const TemplateClass<GUIRoomInvite> panel{"GUIRoomInvite", "ROOM_INVITE"};
const TemplateClass<ITEM_room_invite_friends_list> row{"ITEM_room_invite_friends_list",
                                                       "ROOM_INVITE_FRIENDS_LIST"};

engine::Routine loadGuildMembers(std::function<void(bool hasCome)> then) {
  const bool hasCome = co_await guild().SendGuildUserInfoList();
  then(hasCome);
}

int32_t levelOf(const UserInfo& user) { return tables().ExpToUserLevel(user.exp); }

}  // namespace

// --- a row

void ITEM_room_invite_friends_list::Show(const Invitee& one) {
  const UserInfo& user = one.user;
  guiRoomInvite_ = object().inParents<GUIRoomInvite>();
  util::showNameOf(*lblName_, user.userkey(), user.nickname);
  lblLevel_->setText(std::to_string(levelOf(user)));
  lblGuildName_->setText(util::guildNameOf(user));
  goOn_->setActive(FriendManager::IsLogOn(user));
  goOff_->setActive(!FriendManager::IsLogOn(user));
  auto& picture = userPic_->getOrAdd<ITEM_UserPic>();
  picture.Initialize();
  picture.Refresh(user);
  for (engine::Object* button : {&*goBtnInvite_, &*inviteOffline_})
    items::onTap(*button, *this, [this] { guiRoomInvite_->invite(item()); });
  update();
}

void ITEM_room_invite_friends_list::update() {
  if (!guiRoomInvite_) return;
  const int64_t left = guiRoomInvite_->coolDown(item().user.userkey());
  goBtnInvite_->setActive(left < 1);
  goBtnWait_->setActive(left >= 1);
  if (left >= 1) lblWaitTime_->setText(text::of("s_time_S", left));
}

// --- the panel

void GUIRoomInvite::Initialize(PlayKind playType) {
  playType_ = playType;
  items::onTap(*close_, *this, [this] { Hide(); });
  engine::Object& backdrop = util::AddLockBack(object());
  items::setAlpha(backdrop, 0.7F);
  items::onTap(backdrop, *this, [this] { Hide(); });
  tabs_.opened = [this](STATE tab) { load(tab); };
  tabs_.whyNot = [this](STATE tab) {
    return tab == STATE::FRIEND && isGuildRoom() ? Refusal::toast("GUILD_TAB_ERROR1") : Refusal();
  };
  EmptyMark::of(*goNoneFriend_).isKnown = [] { return FriendManager::instance().knowsFriends; };
  EmptyMark::of(*goNoneGuild_).isKnown = [self = engine::Ref<GUIRoomInvite>(this)] {
    return self && self->loaded_.contains(STATE::GUILD);
  };
  engine::changesOf([] {
    return std::pair(FriendManager::instance().GetFriendCount(), guild()._lstGuildUserInfo.size());
  }).listen(*this, [this] {
    if (isOpen_) loaded(tabs_.current(), false);  // an answer has come late
  });
  object().setActive(false);
}

bool GUIRoomInvite::isGuildRoom() const { return roomTypeOf(playType_) == RoomType::GUILD_TEAM; }

void GUIRoomInvite::Show() {
  if (std::exchange(isOpen_, true)) return;
  stop("vanish");
  object().setActive(true);
  util::WaitAnimation(object(), "common_popup_in");
  backButtonEvent_ = BackButtonController::Keep(*this, [this] { Hide(); });
  tabs_.open(isGuildRoom() ? STATE::GUILD : STATE::FRIEND);
}

void GUIRoomInvite::Hide() {
  if (!std::exchange(isOpen_, false)) return;
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  start(vanish(), "vanish");
}

engine::Routine GUIRoomInvite::vanish() {
  co_await util::WaitAnimation(object(), "common_popup_out");
  object().setActive(false);
}

// Each list is asked for until it has come once in a visit to the room.
void GUIRoomInvite::load(STATE tab) {
  goTitleFriend_->setActive(tab == STATE::FRIEND);
  goTitleGuild_->setActive(tab == STATE::GUILD);
  items::hide(goNoneFriend_, goNoneGuild_);
  const auto finish = [self = engine::Ref<GUIRoomInvite>(this), tab](bool hasCome) {
    if (self) self->loaded(tab, hasCome);
  };
  if (loaded_.contains(tab))
    finish(true);
  else if (tab == STATE::FRIEND)
    FriendManager::instance().LoadFriend(finish, true, true);
  else if (GuildManager::IsGuildJoin())
    engine::startFree(loadGuildMembers(finish));
  else
    finish(true);
}

void GUIRoomInvite::loaded(STATE tab, bool hasCome) {
  if (connection()._showDisconnectPopup || !global().isIn(GameGlobal::SCENE::SCENE_ROOM)) return;
  if (hasCome) loaded_.insert(tab);
  if (!isOpen_ || !tabs_.isOpen(tab)) return;
  if (tab == STATE::FRIEND)
    RefreshFriend();
  else
    RefreshGuild();
}

void GUIRoomInvite::RefreshFriend() {
  std::vector<Invitee> shown;
  for (const UserInfo& one : FriendManager::instance()._lstFriend)
    if (!global().IsRoomUser(one.userkey())) shown.push_back({one});
  friends_.set(std::move(shown));
}

void GUIRoomInvite::RefreshGuild() {
  std::vector<Invitee> shown;
  for (const GuildUserInfo& one : membersByPresence())
    if (one.participate_guild_game && !global().IsRoomUser(one.account_seq))
      shown.push_back({asUserInfo(one), true});
  members_.set(std::move(shown));
}

// --- inviting

int64_t GUIRoomInvite::coolDown(int64_t account) const {
  const auto last = dicLastInviteTime_.find(account);
  if (last == dicLastInviteTime_.end()) return 0;
  return last->second + tables().GetUiDefineValue(UIDefine::INVITE_DELAY) - now();
}

Refusal GUIRoomInvite::whyNotInvite(const Invitee& one) const {
  const GuildUserInfo* member =
      one.isMember ? GuildManager::instance().GetGuildUserInfo(one.user.userkey()) : nullptr;
  if (member && !member->participate_guild_game) return Refusal::toast("CHECK_GUILDMATCH_PARTICITATION");
  if (!PlayTypeHelper::IsGuildMatch(playType_)) return {};
  if (levelOf(one.user) < tables().GetUiDefineValue(UIDefine::LIMIT_GUILD_MATCH_LEVEL))
    return Refusal::toast("LACK_GUILD_MATCH_LEVEL");
  return one.isMember ? ladder::whyNoGuildMatch(one.user.LadderPlayCnt) : Refusal();
}

void GUIRoomInvite::invite(Invitee one) {
  if (!isOpen_ || refused(whyNotInvite(one))) return;
  const int64_t account = one.user.userkey();
  const bool isHere = global().IsRoomUser(account);
  PopupManager::ShowToast(text::of(isHere ? "ROOM_ALREADY_USER" : "ROOM_INVITE", one.user.nickname));
  Hide();
  if (isHere) return;
  NetworkProcess::Send_CG_INVITE_GUEST(account, global().RoomMapList);
  dicLastInviteTime_[account] = now();
}
