// The room that the player sits in, with a seat for everybody, and what the next match is to be.
#pragma once

#include "app/game_user.h"
#include "data/records/room_records.h"

// A match on this device alone: the rules server here stands in for the game server.
struct LocalMatch {
  std::array<std::string, 2> names;  // by seat
};

class RoomState {
 public:
  ROOM_INFO RoomInfo;                            // changed with SetRoomInfo
  std::vector<std::shared_ptr<GameUser>> Users;  // by slot; empty without a room. A match keeps its own hold
  std::optional<JOIN_ROOM> joinRoomInfo;         // the room of somebody's invitation
  bool isHost = false;
  bool isInGameReady = false;
  int32_t roomInviteIndex = -1;
  int32_t myRoomIndex = -1;
  int32_t currentGradeType = 0;  // Define::PLAY_TYPE of the next or present match
  int32_t curMapID = 0;
  int32_t AutoMatchCount = 0;
  int32_t _isTrialMode = -1;  // above 0: a trial against the computer
  std::vector<int32_t> RoomMapList;
  std::optional<LocalMatch> localMatch;  // the next match is one; the match takes it away

  // --- left behind by a match, for the screens after it
  struct QuickMatch {
    bool Use = false;  // another match of this kind follows
    int32_t PlayType = 0, MapId = 0;
  } _QuickMatch;
  int64_t battleLoseMoney = 0;
  bool _isReceiveWaitReward = false;                  // the server has sent a reward for waiting
  std::map<int32_t, int64_t> _dicCheckIngameSpotAds;  // for the spot adverts, by SpotAdsCtrl::EState

  // Takes the room over and puts new seats into it.
  void SetRoomInfo(ROOM_INFO room);
  void RoomSetting(int32_t playtype, int32_t mapID, int32_t nowUser, int32_t state);
  // Sets who sits there. The player's own seat shares the player's own records.
  void UserAccountSetting(int32_t index, int64_t accountSeq);
  void ClearRoom();
  void ClearMatchRoom();
  // Leaves the room, and the scene that belongs to it.
  void OutMatchRoom();

  bool IsRoomUser(int64_t seq) const;
  bool CheckEquipItem(int64_t seq) const;  // equipped character, dice or skill card

  bool IsAutoMatch() const;
  void SetAutoMatch(bool on);
};
