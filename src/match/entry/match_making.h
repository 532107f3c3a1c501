// What the player asks the game server for on the way into a match (app/match_entry.h): a search, a friend to invite or
// to join, and to be let go. The server forms the room (GC_AUTO_MATCH) and starts it (GC_GAME_START), or says why not
// (GC_MATCHING_NOTICE).
#pragma once

#include <map>
#include <span>

#include "core/game_state.h"
#include "data/records/kinds.h"
#include "engine/event.h"
#include "net/game/wire.h"

struct USER_ITEM_GOODS;
struct USER_ITEM_SKILL;

struct MatchMaking {
  // --- what is taken along, by slot
  struct StartItem {
    bool isOwned = false;
    int64_t value = -1;  // the serial number of an owned one, else the id of one to buy
  };
  std::map<int32_t, StartItem> _curInstanceDic;
  struct GuildItem {
    enum Kind : int32_t { toBuy = 1, owned = 2 };
    int32_t kind = 0;
    int64_t value = -1;
  };
  std::map<int32_t, GuildItem> _curGuildShopItemDic;

  // With SEND_PACKET, which nothing here sets, a search that ends asks the server where others play and doesn't
  // tell why it has ended.
  enum class BEGINNER_MATCH_GUIDE_STATE { NONE, SEND_PACKET, WAIT_PACKET, RECEIVE_PACKET };
  BEGINNER_MATCH_GUIDE_STATE _BeginnerMatchGuideState = BEGINNER_MATCH_GUIDE_STATE::NONE;

  bool isDuelistPassStartGame = false;  // the lobby then celebrates a new level of the pass

  engine::Event<> cancelAsked;  // heard by the popup of the search
  engine::Event<> leaveAsked;   // the room is left; tournaments ask where the player stands then
};
inline MatchMaking& matchMaking() { return gameState<MatchMaking>(); }

namespace NetworkProcess {

// These three send nothing while the player's level is too low for matches.
net::Sent Send_CG_AUTO_MATCH(PlayKind playType, int32_t mapID, int32_t rankLadderGroup = -1,
                             int32_t rankLadderGroupIndex = -1, std::span<const int32_t> mapPresetList = {},
                             int32_t autoMatchCount = 0, bool hardcoreMode = false);
net::Sent Send_CG_SINGLE_MATCH(PlayKind playType, int32_t firstNpc, int32_t secondNpc, int32_t mapID);
net::Sent Send_CG_JOIN_HOST();  // of the last invitation

net::Sent Send_CG_INVITE_GUEST(int64_t accountSeq, std::span<const int32_t> mapPreset = {});
net::Sent Send_CG_LEAVE_MATCH();          // the overlay stays until the server's notice
net::Sent Send_CG_MATCH_CHANNEL_STATS();  // behind the waiting overlay
net::Sent Send_CG_GUILD_RAID_MATCH(int32_t bossId, int32_t presetId, const USER_ITEM_GOODS* supportGoods,
                                   const USER_ITEM_SKILL* supportSkill, int64_t supportGoodsOwner,
                                   int64_t supportSkillOwner);

// Cancels the search as its button does, because a tournament needs the player.
inline void CancelMatch() { matchMaking().cancelAsked(); }

}  // namespace NetworkProcess

// Asks for a match against the computer, without the waiting room.
net::Sent askForPracticeMatch();
