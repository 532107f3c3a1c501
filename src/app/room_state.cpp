#include "app/room_state.h"

#include "app/flow_hooks.h"
#include "app/game_global.h"
#include "app/room_events.h"
#include "app/tournament_state.h"
#include "rules/match_settings.h"
#include "rules/play_type_helper.h"

void RoomState::SetRoomInfo(ROOM_INFO room) {
  RoomInfo = std::move(room);
  Users.clear();
  for (int32_t slot = 0; slot < RoomInfo.maxUserCount; ++slot) Users.push_back(std::make_shared<GameUser>());
  if (const auto controller = global().currentSceneMsg)
    roomEvents()._isPrevMatchPlayedForLimitInAppPackage = !controller->IsPlayingTutorial();
}

void RoomState::RoomSetting(int32_t playtype, int32_t mapID, int32_t nowUser, int32_t state) {
  const auto* category = PlayTypeHelper::GetPlayTypeCategory(playtype);
  ROOM_INFO room;
  room.playType = playtype;
  room.mapID = mapID;
  room.nowUserCount = nowUser;
  room.maxUserCount = category ? category->maxUserCount : -1;
  room.state = state;
  SetRoomInfo(std::move(room));
}

void RoomState::UserAccountSetting(int32_t index, int64_t accountSeq) {
  if (index < 0 || index >= std::ssize(Users)) return;
  GameUser& user = *Users[index];
  if (accountSeq != global().account_Seq) {
    user._userInfo->accountSeq = accountSeq;
    return;
  }
  user._userInfo.share(global().OwnerInfo);
  user._equipInfo.share(global().EquipInfo);
  *user._noteInfo = global().OwnAbilityNoteInfo;  // not shared: a match sends another one
  user._trialInfo.share(global().UserTrialInfo);
  user._boostData = {};
  if (flowHooks.fillBoosts) flowHooks.fillBoosts(user._boostData);
}

void RoomState::ClearRoom() {
  RoomInfo.state = RoomInfo.playType = RoomInfo.nowUserCount = RoomInfo.maxUserCount = 0;
  Users.clear();
}

void RoomState::ClearMatchRoom() {
  global().SetLockPacket(false);  // touches are locked from the forming of the room on
  ClearRoom();
  joinRoomInfo.reset();
  isHost = isInGameReady = false;
  RoomMapList.clear();
  roomEvents().cleared();
  if (flowHooks.closeMatchPopup) flowHooks.closeMatchPopup();
}

void RoomState::OutMatchRoom() {
  ClearMatchRoom();
  using SCENE = GameGlobal::SCENE;
  if (global().isIn(SCENE::SCENE_ROOM)) {
    if (flowHooks.closePopups) flowHooks.closePopups();  // the change would wait for them
    global().ChangeScene(SCENE::SCENE_LOBBY);
  }
  if (global().isIn(SCENE::SCENE_TOURNAMENT_ROOM))
    NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST();
  if (global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM))
    NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST();
}

bool RoomState::IsRoomUser(int64_t seq) const {
  return std::ranges::any_of(Users, [&](const auto& user) { return user->_userInfo->accountSeq == seq; });
}

bool RoomState::CheckEquipItem(int64_t seq) const {
  const USER_EQUIP_INFO& equip = global().EquipInfo;
  return equip.character.seq == seq || equip.dice.seq == seq ||
         std::ranges::count(equip.skillList.skillList, seq, &USER_ITEM_SKILL::seq) != 0;
}

bool RoomState::IsAutoMatch() const { return util::GetAutoMatchOption(); }

void RoomState::SetAutoMatch(bool on) {
  util::SetAutoMatchOption(on);
  if (!on) AutoMatchCount = 0;
}
