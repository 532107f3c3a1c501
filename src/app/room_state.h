// The next match and the room that it forms in, with a seat for everybody. All may read them; what happens to the
// player changes them, by one function each.
#pragma once

#include "app/game_user.h"
#include "app/input_hold.h"
#include "data/records/kinds.h"
#include "data/records/room_records.h"
#include "engine/hook.h"

class RoomState {
 public:
  using Seats = std::vector<std::shared_ptr<GameUser>>;

  RoomState() = default;
  RoomState(const RoomState&) = delete;  // the references below would show the original's
  RoomState& operator=(const RoomState&) = delete;

  // --- the next match, or the present one
  const int32_t& currentGradeType = playType_;  // Define::PLAY_TYPE
  const int32_t& curMapID = mapId_;             // 0 while only the server knows it
  void chooseMatch(PlayKind playType, int32_t mapId = 0);

  // Matches that follow each other by themselves.
  bool IsAutoMatch() const;
  void SetAutoMatch(bool on);
  const int32_t& AutoMatchCount = autoMatchCount_;
  void countAutoMatch(bool goesOn);  // another one, or the first of a new series

  // --- the room
  const ROOM_INFO& RoomInfo = room_;
  const Seats& Users = seats_;  // by slot; empty without a room. A match keeps its own hold

  // Takes the room over and puts new seats into it.
  void SetRoomInfo(ROOM_INFO room);
  void RoomSetting(PlayKind playtype, int32_t mapID, int32_t nowUser, int32_t state);
  // Sets who sits there. The player's own seat shares the player's own records.
  void UserAccountSetting(int32_t index, int64_t accountSeq);
  void seatAll(std::span<const int64_t> accounts);  // by slot; the others are free
  void beginMatch(ROOM_INFO room, Seats players);
  void changeGalaxy(int32_t id);
  void ClearRoom();
  void ClearMatchRoom();
  // Leaves the room, and the scene that belongs to it.
  void OutMatchRoom();

  bool IsRoomUser(int64_t seq) const;
  bool CheckEquipItem(int64_t seq) const;  // equipped character, dice or skill card

  // --- the waiting room of the chosen match, where friends meet
  void hostRoom(std::vector<int32_t> maps);  // one of these is drawn
  void joinRoom();
  const bool& isHost = waiting_.isHost;
  const std::vector<int32_t>& RoomMapList = waiting_.maps;
  void inviteTo(int32_t slot) { waiting_.guestSlot = slot; }
  const int32_t& roomInviteIndex = waiting_.guestSlot;  // the seat that the next guest is offered
  void noteInvitation(const JOIN_ROOM& room, int32_t slot);
  const std::optional<JOIN_ROOM>& joinRoomInfo = waiting_.invitation;  // the last one
  const int32_t& myRoomIndex = waiting_.ownSlot;                       // the seat that it offers

  // From the forming of the match on the player touches nothing until it is seen, or its room is gone.
  void holdTouches() { waiting_.hold = InputHold(); }
  void freeTouches() { waiting_.hold.reset(); }

  // --- done by higher floors
  static inline engine::Hook<void(USER_BOOST_DATA& own)> fillBoosts;  // with the player's present ones
  static inline engine::Hook<void()> closeMatchPopup;                 // which shows the search for a match
  static inline engine::Hook<void()> endSearch;  // if there is one; at once, so that its popup may close
  // Calls `then` when the server has confirmed it; never if the match is about to begin.
  static inline engine::Hook<void(std::function<void()> then)> leaveSeat;

 private:
  friend ROOM_INFO& testRoom();  // app/test_room.h

  int32_t playType_ = 0, mapId_ = 0, autoMatchCount_ = 0;
  ROOM_INFO room_;
  Seats seats_;

  struct Waiting {
    bool isHost = false;
    std::vector<int32_t> maps;
    std::optional<JOIN_ROOM> invitation;
    int32_t guestSlot = -1, ownSlot = -1;
    std::optional<InputHold> hold;
  } waiting_;
};
