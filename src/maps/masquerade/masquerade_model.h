// Before the first turn the two sides take turns in picking from four conditions and four effects. One of
// each makes a mask, and a side has two. main.state<MasqueradeModel>()
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "net/messages/map_masquerade.h"

class ingame_main;

struct MasqueradeModel {
  enum class ETeam { None, First, Second };
  enum Kind { condition, ability };
  static constexpr Kind kinds[] = {condition, ability};

  struct Inventory {
    int32_t id = 0;
    bool isSelected = false;
    ETeam takenBy = ETeam::None;
  };
  struct Offer {
    std::array<Inventory, 4> cards;
    bool canSelect = false;  // in the current pick
  };
  struct Info {
    int64_t playerId = -1;
    std::array<int32_t, 2> ids{};  // by Kind; 0: not picked yet
  };
  using Team = std::array<Info, 2>;  // who plays alone fills both

  std::array<Offer, 2> offers;  // by Kind
  Team firstTeam, secondTeam;
  bool IsMyTemIsFirstTeam = false;
  int64_t currentPlayerId = -1, prevPlayerId = -1;
  bool isMyTurn = false;
  int32_t currentTurn = 0, maxTurn = 0;
  int64_t waitTime = 0;       // the deadline, in the server's milliseconds
  bool isAnnounced = false;   // the current pick begins with a toast and a new clock
  bool isFinishTurn = false;  // the picking is over
  bool isTimerGO = false;     // the clock is shown
  std::string toastKey;

  void DoStart(const P_GC_START_MASQUERADE& p, const ingame_main& main);
  static bool isMeantFor(const ingame_main& main, const P_GC_UPDATE_MASQUERADE& p);
  void UpdateMasquerade(const P_GC_UPDATE_MASQUERADE& p, const ingame_main& main);
  void SelectMasquerade(const P_GC_SELECT_MASQUERADE& p, const ingame_main& main);
  void StateMasquerade(const P_GC_STATE_MASQUERADE& p, const ingame_main& main);
  // For developers: 1 and 2 are the own masks, 3 and 4 the others'.
  void MQRS(int32_t index, int32_t conditionId, int32_t abilityId);

  ETeam teamOf(int64_t playerId) const;
  ETeam side(bool isMine) const { return isMine == IsMyTemIsFirstTeam ? ETeam::First : ETeam::Second; }
  const Team& team(ETeam which) const { return which == ETeam::First ? firstTeam : secondTeam; }
  bool isAtLastPicks() const { return currentTurn >= maxTurn - 1; }
  bool isOffered() const { return offers[condition].cards[0].id != 0; }
  bool isAllTaken() const;
  float secondsLeft() const;

  static std::string textOf(const ingame_main& main, Kind kind, int32_t id);  // empty without a row
  static std::string GetConditionAbilityStr(const ingame_main& main, const Info& info,
                                            const std::string& format);

 private:
  Team& slotsOf(ETeam which) { return which == ETeam::First ? firstTeam : secondTeam; }
  Inventory* cardOf(Kind kind, int32_t id);
  void setPicker(int64_t playerId, int32_t turn, const ingame_main& main);
  void UpdateToastKey();
  int64_t GetPrevPlayerId() const;
};

struct MaskRewritten {  // a moment
  int32_t slot, conditionId, abilityId;
};
