// The waiting room: the host fills its seats by invitation, and once all are taken it counts down by itself.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/late_taps.h"
#include "app/match_entry.h"
#include "app/room_events.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/room/room_invite.h"
#include "lobby/room/room_kind.h"
#include "lobby/room/room_seat.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "match/entry/room_notices.h"
#include "net/messages/friends.h"
#include "net/messages/lobby.h"
#include "rules/play_type_helper.h"
#include "rules/tournament_rules.h"
#include "session/disconnect.h"
#include "text/map_picture.h"
#include "ui/board_sounds.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/texture.h"

namespace {

using Seats = BoundList<engine::Object>;

// There is no going back while this change of scene is still being made.
engine::Routine leaveNextFrame() {
  co_await engine::nextFrame();
  global().PrevScene();
}

// Null while nobody sits there.
const GameUser* userAt(size_t slot) {
  const auto& users = global().Users;
  return slot < users.size() && users[slot]->_userInfo->accountSeq > 0 ? users[slot].get() : nullptr;
}

class GUIroom : public UIRootEx {
 public:
  void Initialize() override;
  void OnReceiveFriendInfo();
  void OnReceiveUserInfo();
  void OnMatchFormed();
  void OnMatchStarted();

 private:
  GUIRoomInvite& invitations() const { return guiRoomInvite_->getOrAdd<GUIRoomInvite>(); }
  bool join();
  void showInfo();
  void Show();
  void showTeamVsOther(RoomType type);
  void openSeats(const Seats& seats, size_t count);
  void showSeats();
  void inviteGuildGuest();
  void OnInviteClick(int32_t slot);
  void OnButton_btn_back();
  bool CanStart() const;
  void StartCount();
  void StopCount() { stop("CoCount"); }
  engine::Routine CoCount(int seconds);
  engine::Routine warnOfOwnMatch();

  int32_t playType_ = 0;
  bool isStartCounted_ = false;
  bool isLeft_ = false;  // the last seat may still be taken before the server's notice
  std::vector<engine::Ref<ITEM_room_user_list>> open_;  // by slot; the host's is the first
  std::vector<int64_t> seated_;                         // the accounts that these seats show

  Bound<engine::Object> guiRoomInvite_{this, "Anchor/popup_invite"};
  Bound<engine::Object> guiRoomTeamVsOther_{this, "Anchor/LEVEL"},
      guiRoomFreeIndividual_{this, "Anchor/SINGLE"};
  Bound<engine::Object> guiRoomFreeTeam_{this, "Anchor/TEAM"};
  Seats duoSeats_{this, "Anchor/LEVEL/User{1..2}"}, singleSeats_{this, "Anchor/SINGLE/User{1..4}"};
  Seats teamSeats_{this, "Anchor/TEAM/User{1..4}"};
  Bound<engine::Object> goRibbonGrade_{this, "Anchor/LEVEL/User_level/ribbon"};
  Bound<engine::Object> goRibbonFree_{this, "Anchor/LEVEL/User_level/ribbon_practice"};
  Bound<engine::Object> goRibbonGuild_{this, "Anchor/LEVEL/User_level/ribbon_guild"};
  Bound<engine::Object> opponents_{this, "Anchor/LEVEL/User_level/waiting_txt"};
  Bound<engine::Object> guildOpponents_{this, "Anchor/LEVEL/User_level/waiting_txt_guild"};

  Bound<engine::Object> goIndividual_{this, "Anchor/room_info/option/indivisual"};
  Bound<engine::Object> goTeam_{this, "Anchor/room_info/option/team"};
  Bound<engine::Object> goStartCount_{this, "Anchor/room_info/room_alarm/alarm_num"};
  Bound<widget::Label> lblStartCount_{this, "Anchor/room_info/room_alarm/alarm_num/count"};
  Bound<engine::Object> goWaitingTxt_{this, "Anchor/room_info/room_alarm/text"};
  Bound<engine::Object> goWaitingTxtGuild_{this, "Anchor/room_info/room_alarm/text_guild"};
  Bound<widget::Texture> texMap_{this, "Anchor/room_info/map/img_map"};
  Bound<widget::Label> lblMap_{this, "Anchor/room_info/map/Label_map"},
      lblDrawn_{this, "Anchor/room_info/map/drawn"};
};
const TemplateClass<GUIroom> screen{"GUIroom", "ROOM_UI_ROOT"};

void GUIroom::Initialize() {
  UIRootEx::Initialize();
  MLog::Log(text::format("guiroom:Initialize:{0} : {1}", global().currentGradeType, global().RoomInfo.mapID));
  const bool isIn = global().isHost || join();
  playType_ = global().isHost || !isIn ? global().RoomInfo.playType : global().joinRoomInfo->pt;
  showInfo();
  invitations().Initialize(playType_);
  SoundManager::SimplePlay("Sound/Voice_Room_Waiting2", false);
  InitBack([this] { OnButton_btn_back(); });
  listen(roomEvents().cleared, &GUIroom::StopCount);
  if (isIn) {
    start(warnOfOwnMatch(), "warnOfOwnMatch");
    return Show();
  }
  global().ClearMatchRoom();
  start(leaveNextFrame());
}

bool GUIroom::join() {
  const auto accepted = std::exchange(gameState<MatchEntry>().agreed.invitation, {});
  if (accepted) noteInvitation(*accepted);  // others may have come since
  return static_cast<bool>(NetworkProcess::Send_CG_JOIN_HOST());
}

void GUIroom::showInfo() {
  const ROOM_INFO& room = global().RoomInfo;
  const bool isGuild = PlayTypeHelper::IsGuildMatch(room.playType);
  const bool isTeam = PlayTypeHelper::IsPlayTypeTeam(room.playType);
  goWaitingTxt_->setActive(!isGuild);
  goWaitingTxtGuild_->setActive(isGuild);
  goIndividual_->setActive(!isTeam);
  goTeam_->setActive(isTeam);
  if (const MAP_BASE_INFO* map = tables().GetMapBaseInfo(room.mapID)) {
    texMap_->setPath(roomPicture(*map));
    lblMap_->setText(text::of(map->name.view()));
  }
  const auto& invitation = global().joinRoomInfo;
  lblDrawn_->setText(global().isHost || !invitation ? drawnMapText(room.playType, global().RoomMapList)
                                                    : drawnMapText(room.playType, invitation->mapPreset));
}

// --- the seats

void GUIroom::Show() {
  switch (const RoomType type = roomTypeOf(playType_)) {
    case RoomType::FREE_INDIVIDUAL:
      guiRoomFreeIndividual_->setActive(true);
      openSeats(singleSeats_, PlayTypeHelper::GetPlayTypeCategory(playType_)->maxUserCount);
      break;
    case RoomType::FREE_TEAM:
      guiRoomFreeTeam_->setActive(true);
      openSeats(teamSeats_, teamSeats_.size());
      break;
    case RoomType::NONE:
      return MLog::LogError("Invalid play type : " + std::to_string(playType_));
    default:
      showTeamVsOther(type);
  }
  if (!global().isHost) return;  // a guest learns the seats from the server
  showSeats();
  inviteGuildGuest();
}

// The host and one partner; the other team comes from the search.
void GUIroom::showTeamVsOther(RoomType type) {
  const bool isGuild = type == RoomType::GUILD_TEAM;
  guiRoomTeamVsOther_->setActive(true);
  goRibbonFree_->setActive(type == RoomType::FREE_DUO);
  goRibbonGrade_->setActive(type == RoomType::RANK_TEAM);
  goRibbonGuild_->setActive(isGuild);
  opponents_->setActive(!isGuild);
  guildOpponents_->setActive(isGuild);
  openSeats(duoSeats_, duoSeats_.size());
}

void GUIroom::openSeats(const Seats& seats, size_t count) {
  for (size_t slot = 0; slot < seats.size(); ++slot) {
    auto& seat = seats[slot]->getOrAdd<ITEM_room_user_list>();
    std::function<void()> invite;
    if (global().isHost && slot > 0) invite = [this, slot] { OnInviteClick(static_cast<int32_t>(slot)); };
    seat.Initialize(std::move(invite));
    if (slot < count)
      open_.emplace_back(seat);
    else
      seat.SetLock();
  }
}

void GUIroom::showSeats() {
  seated_.assign(open_.size(), 0);
  for (size_t slot = 0; slot < open_.size(); ++slot) {
    const GameUser* user = userAt(slot);
    if (user) seated_[slot] = user->_userInfo->accountSeq;
    open_[slot]->SetGameUser(user, slot == 0);
  }
}

// Once the count runs, the seats belong to the match, whose start brings the players' records. But a search that a friend
// has left would find strangers in their place.
void GUIroom::OnReceiveFriendInfo() {
  if (!isStartCounted_) return showSeats();
  const bool hasFriendLeft = std::ranges::any_of(
      seated_, [](int64_t account) { return account > 0 && !global().IsRoomUser(account); });
  if (matchEntry().stage != MatchEntry::Stage::searching || isLeft_ || !hasFriendLeft) return;
  OnButton_btn_back();
  tellNews({.message = text::of("room_search_left")});
}

void GUIroom::OnReceiveUserInfo() {
  if (isStartCounted_) return;
  invitations().Hide();
  showSeats();
  if (CanStart()) StartCount();
}

// The host starts the match once all seats are taken, which this guest may not have heard of yet.
void GUIroom::OnMatchFormed() {
  if (!global().isHost) StartCount();
}

// The match brings the records of all players, also those that had not come before.
void GUIroom::OnMatchStarted() {
  for (size_t slot = 0; slot < seated_.size(); ++slot)
    for (const auto& user : global().Users)
      if (seated_[slot] > 0 && user->_userInfo->accountSeq == seated_[slot])
        open_[slot]->SetGameUser(user.get(), slot == 0);
}

void GUIroom::OnInviteClick(int32_t slot) {
  if (isStartCounted_) return;
  global().inviteTo(slot);
  invitations().Show();
}

// The member whom the host has picked in the guild's hall.
void GUIroom::inviteGuildGuest() {
  const int64_t guest = gameState<AgitData>().guestAcountSeq;
  const GuildUserInfo* member = guest > 0 ? guild().GetGuildUserInfo(guest) : nullptr;
  if (!member || global().IsRoomUser(guest)) return;
  PopupManager::ShowToast(text::of("ROOM_INVITE", member->nickname));
  global().inviteTo(1);
  NetworkProcess::Send_CG_INVITE_GUEST(guest, global().RoomMapList);
}

// The server's notice leads back to the lobby.
void GUIroom::OnButton_btn_back() {
  isLeft_ = true;
  global().SetAutoMatch(false);
  NetworkProcess::Send_CG_LEAVE_MATCH();
}

// --- the start

bool GUIroom::CanStart() const {
  if (isLeft_ || hasMatchComeNear()) return false;
  for (size_t slot = 0; slot < open_.size(); ++slot)
    if (const GameUser* user = userAt(slot); !user || user->_userInfo->gameDBNo == -1) return false;
  return !open_.empty();
}

void GUIroom::StartCount() {
  if (std::exchange(isStartCounted_, true)) return;
  const ROOM_INFO& room = global().RoomInfo;
  if (global().isHost)
    NetworkProcess::Send_CG_AUTO_MATCH(room.playType, room.mapID, -1, -1, global().RoomMapList);
  start(CoCount(5), "CoCount");
}

engine::Routine GUIroom::CoCount(int seconds) {
  const MatchEntrance entrance;
  goWaitingTxt_->setActive(false);
  goWaitingTxtGuild_->setActive(false);
  goStartCount_->setActive(true);
  for (; seconds > 0; --seconds) {
    lblStartCount_->setText(std::to_string(seconds));
    SoundManager::SimplePlay(voiceCalling(std::to_string(seconds)), false);
    co_await engine::seconds(1);
  }
  if (matchEntry().isInGameReady())
    enterStartedMatch();
  else if (!isLeft_ && !connection()._showDisconnectPopup)
    open({.popupType = PopupType::COMMON_MATCH});
}

// The others may come so late that a contest's match has come near.
engine::Routine GUIroom::warnOfOwnMatch() {
  for (; !isStartCounted_ && !isLeft_; co_await engine::seconds(0.5)) {
    if (!hasMatchComeNear()) {
      if (CanStart()) StartCount();
    } else if (!mustDialogsWait()) {
      unlessOwnMatchIsNear(
          *this, [] {},
          [this] {
            if (util::isOwnMatchNear()) OnButton_btn_back();
          });
      engine::startFree(letTapsPass(), "letTapsPass");
    }
  }
}

// --- the scene

class RoomSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_FRIENDS_INFO>(*this, [this](const P_GC_FRIENDS_INFO&) { tell(&GUIroom::OnReceiveFriendInfo); });
    on<P_GC_USER_INFO>(*this, [this](const P_GC_USER_INFO& member) {
      MLog::Log("recevPacket : " + std::to_string(member.userInfo.accountSeq));
      tell(&GUIroom::OnReceiveUserInfo);
    });
    on<P_GC_AUTO_MATCH>(*this, [this](const P_GC_AUTO_MATCH&) { tell(&GUIroom::OnMatchFormed); });
    on<P_GC_GAME_START>(*this, [this](const P_GC_GAME_START&) { tell(&GUIroom::OnMatchStarted); });
    SceneMessageEx::Initialize();
  }

 private:
  void tell(void (GUIroom::*method)()) const {
    auto* room = dynamic_cast<GUIroom*>(_CurrentRoot.get());
    if (!room) return MLog::LogError("guiRoom == null");
    (room->*method)();
  }
};
const Scene<RoomSceneMessage> scene{SCENE::SCENE_ROOM,
                                    "GUIroom",
                                    "Prefab/ROOM_UI_ROOT",
                                    {.backTo = [] { return SCENE::SCENE_LOBBY; }, .madeAnew = true}};

}  // namespace
