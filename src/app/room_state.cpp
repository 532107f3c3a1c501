#include "app/room_state.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/room_events.h"
#include "app/tournament_state.h"
#include "rules/match_settings.h"
#include "rules/play_type_helper.h"

void RoomState::chooseMatch(PlayKind playType, int32_t mapId) {
  playType_ = playType;
  mapId_ = mapId;
}

void RoomState::SetRoomInfo(ROOM_INFO room) {
  room_ = std::move(room);
  seats_.clear();
  for (int32_t slot = 0; slot < room_.maxUserCount; ++slot) seats_.push_back(std::make_shared<GameUser>());
  if (const auto controller = global().currentSceneMsg)
    roomEvents()._isPrevMatchPlayedForLimitInAppPackage = !controller->IsPlayingTutorial();
}

void RoomState::RoomSetting(PlayKind playtype, int32_t mapID, int32_t nowUser, int32_t state) {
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
  if (index < 0 || index >= std::ssize(seats_)) return;
  // A seat keeps nothing of who sat there before.
  if (seats_[index]->_userInfo->accountSeq != accountSeq) seats_[index] = std::make_shared<GameUser>();
  GameUser& user = *seats_[index];
  if (accountSeq != global().account_Seq) {
    user._userInfo->accountSeq = accountSeq;
    return;
  }
  user._userInfo.share(global().ownRecords().OwnerInfo);
  user._equipInfo.share(global().ownRecords().EquipInfo);
  *user._noteInfo = global().OwnAbilityNoteInfo;  // not shared: a match sends another one
  user._trialInfo.share(global().ownRecords().UserTrialInfo);
  user._boostData = {};
  fillBoosts(user._boostData);
}

void RoomState::seatAll(std::span<const int64_t> accounts) {
  for (size_t slot = 0; slot < accounts.size(); ++slot)
    UserAccountSetting(static_cast<int32_t>(slot), accounts[slot]);
  room_.nowUserCount =
      static_cast<int32_t>(std::ranges::count_if(accounts, [](int64_t account) { return account > 0; }));
}

void RoomState::beginMatch(ROOM_INFO room, Seats players) {
  SetRoomInfo(std::move(room));
  seats_ = std::move(players);
}

void RoomState::changeGalaxy(int32_t id) { room_.galaxyData.galaxyID = id; }

namespace {

void sitDown() {
  MatchEntry& entry = gameState<MatchEntry>();
  entry.begin(MatchEntry::Stage::inRoom);
  entry.isSeated = true;
}

}  // namespace

void RoomState::hostRoom(std::vector<int32_t> maps) {
  waiting_ = {.isHost = true, .maps = std::move(maps)};
  sitDown();
  RoomSetting(playType_, mapId_, 1, Define::ROOM_STATE::ROOM_STATE_WAIT);
  UserAccountSetting(0, global().OwnerInfo.accountSeq);
}

void RoomState::joinRoom() {
  waiting_.isHost = false;
  sitDown();
  RoomSetting(playType_, mapId_, 1, Define::ROOM_STATE::ROOM_STATE_WAIT);
}

void RoomState::noteInvitation(const JOIN_ROOM& room, int32_t slot) {
  waiting_.invitation = room;
  waiting_.ownSlot = slot;
}

void RoomState::ClearRoom() {
  room_.state = room_.playType = room_.nowUserCount = room_.maxUserCount = 0;
  seats_.clear();
}

void RoomState::ClearMatchRoom() {
  ClearRoom();
  waiting_ = {};
  // Who is invited goes to another room, and who returns to a match waits on its scene for its start.
  if (matchEntry().stage != MatchEntry::Stage::invited && !matchEntry().isContinueGame)
    gameState<MatchEntry>().end();
  roomEvents().cleared();
  closeMatchPopup();
}

void RoomState::OutMatchRoom() {
  ClearMatchRoom();
  if (global().isIn(SCENE::SCENE_ROOM)) {
    SceneFlow::closePopups();  // the change would wait for them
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
  if (!on) autoMatchCount_ = 0;
}

void RoomState::countAutoMatch(bool goesOn) { autoMatchCount_ = goesOn ? autoMatchCount_ + 1 : 1; }
