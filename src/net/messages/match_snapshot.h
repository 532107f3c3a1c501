// A running match as a whole, for who comes back or watches.
#pragma once

#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Lets a client ask for the state of a running match and receive it in one large message. The
// continue data gathers players, records, the receiver's skills and the board, with regions and
// their buffs in two counted lists at the end. The observer's data message reuses that layout
// under its own packet id, and two empty messages report the end of observing.
struct P_CG_CONTINUE_INGAME : net::Request<Packet_CG::CG_CONTINUE_INGAME> {};

// Builds on net::Question, while the continue request above builds on net::Request.
struct P_CG_DIRECT_OBSERVE_DATA_INFO : net::Question<Packet_CG::CG_DIRECT_OBSERVE_DATA_INFO> {};

struct P_GC_CONTINUE_DATA_INFO : net::MatchMessage<Packet_GC::GC_CONTINUE_DATA_INFO> {
  struct Region {
    int32_t id = 0;
    int64_t owner = 0;
    int32_t grade = 0;
    bool isGhost = false;
    int32_t dropItemID = 0;
    int32_t dropItemProbID = 0;
    void fields(auto&& f) { FIELDS(id, owner, grade, isGhost, dropItemID, dropItemProbID); }
  };
  // Buffs are flat rows beside the regions and not nested in them, so one id can appear in several
  // rows, one for each buff.
  struct RegionBuff {
    int32_t id = 0;
    int32_t buffType = 0;
    double buffValue = 0;
    int64_t triggerPlayerID = 0;
    int32_t turnCount = 0;
    bool isImmortal = false;
    double additional = 0;
    int32_t causeType = 0;
    void fields(auto&& f) {
      FIELDS(id, buffType, buffValue, triggerPlayerID, turnCount, isImmortal, additional, causeType);
    }
  };
  int64_t user = 0;
  std::array<USER_PLAY_INFO, 4> playInfo;
  std::array<USER_GAME_RECORD, 4> gameRecordInfo;
  int32_t remainedCycle = 0;
  int32_t miniBattleMultiplyValue = 0;
  int32_t recentlyUseMiniBattleMultiplyValue = 0;
  int64_t goldCowPlayerId = 0;
  int32_t goldCowStep = 0;
  int64_t totalBettingMoney = 0;
  int64_t chargedTax = 0;
  int32_t exp = 0;
  int32_t gamblerExp = 0;
  int64_t ladderpoint = 0;
  // This and the next four arrays have three slots each, so index 1 reads the second slot in all
  // of them; keep their sizes equal.
  std::array<int32_t, 3> mySkill{};
  std::array<bool, 3> mySkillIsRedraw{};
  std::array<int32_t, 3> mySkillReinforceLevel{};
  std::array<int32_t, 3> mySkillEnchant{};
  std::array<int32_t, 3> mySkillStartTurnEnchance{};
  int32_t currentStackBuffCount = 0;
  int32_t arriveRandomBlockBuffMultiplyValue = 0;
  // The three cowking arrays have two slots each and are likewise read by a common index.
  std::array<int32_t, 2> cowkingBlockId{};
  std::array<int64_t, 2> cowkingBlockOwner{};
  std::array<int32_t, 2> cowkingStep{};
  int32_t regionCount = 0;
  int32_t regionBuffCount = 0;
  std::vector<Region> regions;
  std::vector<RegionBuff> regionBuffs;
  void fields(auto&& f) {
    // Both counts are named here, before the vectors they belong to, so counted() is called once
    // they have been visited.
    FIELDS(user, playInfo, gameRecordInfo, remainedCycle, miniBattleMultiplyValue,
           recentlyUseMiniBattleMultiplyValue, goldCowPlayerId, goldCowStep, totalBettingMoney, chargedTax,
           exp, gamblerExp, ladderpoint, mySkill, mySkillIsRedraw, mySkillReinforceLevel, mySkillEnchant,
           mySkillStartTurnEnchance, currentStackBuffCount, arriveRandomBlockBuffMultiplyValue,
           cowkingBlockId, cowkingBlockOwner, cowkingStep, regionCount, regionBuffCount);
    // The lists follow in the order of their counts. With regionCount 2 and regionBuffCount 3, two
    // regions come first and then three buffs.
    f.names("regions").counted(regions, regionCount);
    f.names("regionBuffs").counted(regionBuffs, regionBuffCount);
  }
};

// Passes the continue message as the second argument and declares nothing itself, so a change to
// the members there concerns observers too.
struct P_GC_DIRECT_OBSERVE_DATA_INFO
    : net::Message<Packet_GC::GC_DIRECT_OBSERVE_DATA_INFO, P_GC_CONTINUE_DATA_INFO> {};

struct P_GC_EXIT_DIRECT_OBSERVE : net::MatchMessage<Packet_GC::GC_EXIT_DIRECT_OBSERVE> {};

struct P_GC_EXIT_TEAM_TAG_OBSERVE : net::MatchMessage<Packet_GC::GC_EXIT_TEAM_TAG_OBSERVE> {};
