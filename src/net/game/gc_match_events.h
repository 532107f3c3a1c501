// What the game server says during a match: its end, the snapshot for a reconnect, chat and the events of the
// board.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/rows_story.h"
#include "net/game/packet_base.h"

// Describes the messages of a running match as plain structs built on PACKET_GAME_BASE, which a
// visitor walks through their fields method. The visit goes through the base first and then
// through the members in the order listed, so that order is the layout writer and reader must
// share. Fixed arrays are visited whole, while lists of varying length go through f.counted, with
// a count visited earlier, or through f.list, which gets the list alone. Packets share no mutable
// state: most report one event or ask for one choice, and P_GC_CONTINUE_DATA_INFO gathers the
// state of a match in one piece.
struct P_GC_UPDATE_GOODS_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20618;
  int64_t targetPlayerID = 0;
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, goodsID, slotIdx, activeCount);
  }
};

struct P_GC_UPDATE_GOODS_LIST_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20676;
  int64_t targetPlayerID = 0;
  int32_t causeSkillID = 0;
  int32_t causeGoodsID = 0;
  // All eight entries are visited, even when fewer are in use, and no count says how many are.
  // directionType comes after the whole array.
  std::array<USER_GOODS_LIST_UPDATE_COUNT_INFO, 8> infos;
  int32_t directionType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, causeSkillID, causeGoodsID, infos, directionType);
  }
};

struct P_GC_ADDED_SKILLCARD_TO_DECK : PACKET_GAME_BASE {
  static constexpr int ID = 20677;
  // Starts at -1 where the ids in most other packets start at 0, so a packet nobody filled in can
  // be told from one that names card 0.
  int32_t skillID = -1;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillID);
  }
};

// Defines no fields method, so the inherited one runs and the base data is all that is visited.
// The arrival of this type is itself the message. The first member added here will need a fields
// method that calls the base one.
struct P_GC_SELECT_COLORFUL_BLOCK_ONOFF : PACKET_GAME_BASE {
  static constexpr int ID = 20619;
};

struct P_GC_SELECT_COLORFUL_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20620;
};

struct P_GC_SELECT_PAPER : PACKET_GAME_BASE {
  static constexpr int ID = 20621;
  std::array<int32_t, 2> selectPaper{};
  int32_t isCurtainCall = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectPaper, isCurtainCall);
  }
};

struct P_GC_ACTIVE_PAPER : PACKET_GAME_BASE {
  static constexpr int ID = 20622;
  int32_t activePaper = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activePaper);
  }
};

struct P_GC_SELECT_PAPER_CITY : PACKET_GAME_BASE {
  static constexpr int ID = 20623;
};

struct P_GC_SELECT_PAPER_CITY_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20624;
};

struct P_GC_CHANGE_DICE : PACKET_GAME_BASE {
  static constexpr int ID = 20625;
  bool isChangeSecondDice = false;
  int32_t enableSecond = 0;
  int32_t changeDiceId = 0;
  int32_t activeMicroDiceCtrl = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isChangeSecondDice, enableSecond, changeDiceId, activeMicroDiceCtrl);
  }
};

struct P_GC_REFRESH_MULTIPLE_VALUE : PACKET_GAME_BASE {
  static constexpr int ID = 20626;
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID);
  }
};

struct P_GC_DELAY_TIME : PACKET_GAME_BASE {
  static constexpr int ID = 20561;
  double time = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(time);
  }
};

struct P_GC_SHARED_STATUS : PACKET_GAME_BASE {
  static constexpr int ID = 20562;
  data::Text<513> status;
  int32_t loopType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(status, loopType);
  }
};

struct P_GC_EMOTICON : PACKET_GAME_BASE {
  static constexpr int ID = 20563;
  int32_t emotionType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(emotionType);
  }
};

struct P_GC_INGAME_CHAT : PACKET_GAME_BASE {
  static constexpr int ID = 20564;
  bool isSameTeam = false;
  data::Text<129> chat;
  int32_t loopType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isSameTeam, chat, loopType);
  }
};

struct P_GC_AUTO_PLAY : PACKET_GAME_BASE {
  static constexpr int ID = 20565;
  bool on = false;
  bool byApplicationPause = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(on, byApplicationPause);
  }
};

struct P_GC_TURN_END : PACKET_GAME_BASE {
  // P_GC_TURN_OVER is just as empty, so 20579 against 20581 is the whole difference between the
  // two. Handlers must be bound by number, not by shape.
  static constexpr int ID = 20579;
};

struct P_GC_EXIT_PLAY : PACKET_GAME_BASE {
  static constexpr int ID = 20580;
  int64_t userId = 0;
  // This and the next two members are single records for the player in userId. P_GC_GAME_END
  // carries the same three types as arrays of four, so a change to one of these records alters
  // both packets.
  BATTLE_RESULT_PLAYER_INFO playResult;
  USER_INGAME_MISSION_INFO playMissionInfo;
  USER_INGAME_QUEST_INFO playIngameQuestInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(userId, playResult, playMissionInfo, playIngameQuestInfo);
  }
};

struct P_GC_TURN_OVER : PACKET_GAME_BASE {
  static constexpr int ID = 20581;
};

struct P_GC_DRAW : PACKET_GAME_BASE {
  static constexpr int ID = 20582;
  std::array<int64_t, 4> drawPlayerIDList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(drawPlayerIDList);
  }
};

struct P_GC_DRAW_SELECT_CARD : PACKET_GAME_BASE {
  static constexpr int ID = 20583;
  int32_t selectCardIdx = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectCardIdx);
  }
};

struct P_GC_DRAW_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = 20584;
  std::array<int64_t, 4> drawPlayerIDList{};
  // Pairs with drawPlayerIDList by index: entry 2 here belongs to the player in entry 2 there. The
  // ids are visited first as a block, then the card numbers, not pair by pair.
  std::array<int32_t, 4> drawCardNumList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(drawPlayerIDList, drawCardNumList);
  }
};

struct P_GC_GAME_END : PACKET_GAME_BASE {
  static constexpr int ID = 20585;
  bool roomInitPlaySuccess = false;
  data::Text<61> loseGuildName;
  std::array<BATTLE_RESULT_PLAYER_INFO, 4> playResultInfoList;
  std::array<USER_INGAME_MISSION_INFO, 4> playMissionInfoList;
  std::array<USER_INGAME_QUEST_INFO, 4> playIngameQuestInfo;
  int32_t trialStage = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(roomInitPlaySuccess, loseGuildName, playResultInfoList, playMissionInfoList, playIngameQuestInfo,
           trialStage);
  }
};

struct P_GC_CONTINUE_DATA_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20586;
  // Visited member by member, not copied as a block. The members add up to 25 bytes (4 + 8 + 4 + 1
  // + 4 + 4), while alignment makes the object 32 bytes on common platforms, so a raw copy would
  // bring in padding and misplace what follows.
  struct Region {
    int32_t id = 0;
    int64_t owner = 0;
    int32_t grade = 0;
    bool isGhost = false;
    int32_t dropItemID = 0;
    int32_t dropItemProbID = 0;
    void fields(auto&& f) { FIELDS(id, owner, grade, isGhost, dropItemID, dropItemProbID); }
  };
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
  // This and the next four arrays describe three skill slots by index, and each array is visited
  // whole before the next. The reinforce level of slot 1 is therefore the eighth skill value:
  // three ids, three redraw flags, then the second level.
  std::array<int32_t, 3> mySkill{};
  std::array<bool, 3> mySkillIsRedraw{};
  std::array<int32_t, 3> mySkillReinforceLevel{};
  std::array<int32_t, 3> mySkillEnchant{};
  std::array<int32_t, 3> mySkillStartTurnEnchance{};
  int32_t currentStackBuffCount = 0;
  int32_t arriveRandomBlockBuffMultiplyValue = 0;
  // Two places described by three parallel arrays: index i gives the block, its owner and its
  // step. Filling one array in another order would mix up the two.
  std::array<int32_t, 2> cowkingBlockId{};
  std::array<int64_t, 2> cowkingBlockOwner{};
  std::array<int32_t, 2> cowkingStep{};
  // The counts are members apart from the vectors, and nothing in the struct keeps them in step.
  // Code that fills regions or regionBuffs has to set the matching count as well.
  int32_t regionCount = 0;
  int32_t regionBuffCount = 0;
  std::vector<Region> regions;
  std::vector<RegionBuff> regionBuffs;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(user, playInfo, gameRecordInfo, remainedCycle, miniBattleMultiplyValue,
           recentlyUseMiniBattleMultiplyValue, goldCowPlayerId, goldCowStep, totalBettingMoney, chargedTax,
           exp, gamblerExp, ladderpoint, mySkill, mySkillIsRedraw, mySkillReinforceLevel, mySkillEnchant,
           mySkillStartTurnEnchance, currentStackBuffCount, arriveRandomBlockBuffMultiplyValue,
           cowkingBlockId, cowkingBlockOwner, cowkingStep, regionCount, regionBuffCount);
    // Both counts have been visited above before either list starts, and the lists must follow in
    // this order. With regionCount 2 and regionBuffCount 1, two Region entries come first and then
    // one RegionBuff; swapping the calls would read region data as buffs.
    f.counted(regions, regionCount);
    f.counted(regionBuffs, regionBuffCount);
  }
};

struct P_GC_GHOST_CITY_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20587;
  // A list entry has no packet base, so its fields method visits its own members and nothing else.
  // It still needs one, as the entry is not a plain number.
  struct GhostCity {
    int32_t id = 0;
    int32_t grade = 0;
    void fields(auto&& f) { FIELDS(id, grade); }
  };
  int32_t cityCount = 0;
  std::vector<GhostCity> cityList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(cityCount);
    f.counted(cityList, cityCount);
  }
};

struct P_GC_DROP_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = 20588;
  struct DropItem {
    int32_t blockID = 0;
    int32_t probID = 0;
    int32_t itemID = 0;
    void fields(auto&& f) { FIELDS(blockID, probID, itemID); }
  };
  int32_t itemCount = 0;
  std::vector<DropItem> itemList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    // The count has to be visited before the list. When a packet is being read, f.counted needs
    // the number already filled in; after the list, it would still be the default 0 at that point.
    FIELDS(itemCount);
    f.counted(itemList, itemCount);
  }
};

struct P_GC_SELECT_REGION : PACKET_GAME_BASE {
  static constexpr int ID = 20590;
};

struct P_GC_SET_BOOST_BUFF : PACKET_GAME_BASE {
  int32_t blockID = 0;
  double buffValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID, buffValue);
  }
};

struct P_GC_SELECT_TELEPORT_CITY : PACKET_GAME_BASE {
  static constexpr int ID = 20591;
};

struct P_GC_CHANGE_BLOCK_TYPE : PACKET_GAME_BASE {
  static constexpr int ID = 20592;
  struct ChangeBlock {
    int32_t blockID = 0;
    int32_t blockType = 0;
    void fields(auto&& f) { FIELDS(blockID, blockType); }
  };
  int32_t changeCount = 0;
  std::vector<ChangeBlock> blockList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(changeCount);
    f.counted(blockList, changeCount);
  }
};

struct P_GC_CHANGE_RECENTLY_LOSE_MONEY : PACKET_GAME_BASE {
  static constexpr int ID = 20593;
  int64_t loseMoney = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(loseMoney);
  }
};

struct P_GC_ARRIVE_RANDOM_BLOCK_BUFF : PACKET_GAME_BASE {
  static constexpr int ID = 20594;
  int32_t randomBlockId = 0;
  int32_t currentBuffValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(randomBlockId, currentBuffValue);
  }
};

struct P_GC_SELECT_CHARM_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20595;
  // P_GC_REFRESH_SELECT_CHARM sends five ids in the same form under another name, so a refresh can
  // replace this selection entry for entry. Ids nobody set are 0.
  std::array<int32_t, 5> selectCharmList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectCharmList);
  }
};

struct P_GC_ATTACH_CHARM_TO_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20596;
  int32_t charmID = 0;
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(charmID, blockID);
  }
};

struct P_GC_SHOW_STRINGKEY_POPUP : PACKET_GAME_BASE {
  static constexpr int ID = 20597;
  // The struct around the plain enum keeps short names such as Normal and Delay from leaking into
  // the packet, while the values still convert to int32_t without a cast. The numbers travel
  // between programs, so existing ones must not be renumbered.
  struct EPopupType {
    enum Type : int32_t {
      Normal = 0,
      OnlyShowMe = 1,
      Delay = 2,
      OnlyShowMeIgnorePopup = 3,
      MatWinter = 4,
      CharAlert = 5,
      MatSurf = 6,
      TeamTagGoodsDecrease = 7
    };
  };
  int32_t _popupType = 0;      // an EPopupType
  data::Text<32> _titleIndex;  // this and the next are keys of the string tables
  data::Text<32> _descIndex;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_popupType, _titleIndex, _descIndex);
  }
};

struct P_GC_ACTIVE_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = 20598;
  struct ActiveData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  int32_t charmActiveCount = 0;
  std::vector<ActiveData> activeCharmList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(charmActiveCount);
    // Unlike the counted lists elsewhere, this call does not receive charmActiveCount. The count
    // is an ordinary value here, and the list's length does not come from it, so replacing the
    // call with f.counted would change how the packet is handled.
    f.list(activeCharmList);
  }
};

struct P_GC_ATTACHED_CHARM_BLOCK_LIST : PACKET_GAME_BASE {
  static constexpr int ID = 20599;
  struct AttachData {
    int32_t blockID = 0;
    int64_t charmOwnerID = 0;
    int32_t charmID = 0;
    void fields(auto&& f) { FIELDS(blockID, charmOwnerID, charmID); }
  };
  int32_t attachCount = 0;
  std::vector<AttachData> attachBlockList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(attachCount);
    f.counted(attachBlockList, attachCount);
  }
};

struct P_GC_CHARM_ACTIVE_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20600;
  struct CountData {
    int64_t playerID = 0;
    int32_t activeState = 0;
    int32_t activeCount = 0;
    void fields(auto&& f) { FIELDS(playerID, activeState, activeCount); }
  };
  // No count member goes with this vector; its length is left to f.list. Adding one to FIELDS
  // would put an extra value in front of the list and break the agreed layout.
  std::vector<CountData> countDataList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.list(countDataList);
  }
};

struct P_GC_DETACH_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = 20601;
  struct DetachData {
    int32_t charmID = 0;
    int32_t blockID = 0;
    void fields(auto&& f) { FIELDS(charmID, blockID); }
  };
  std::vector<DetachData> detachDataList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.list(detachDataList);
  }
};

struct P_GC_REFRESH_SELECT_CHARM : PACKET_GAME_BASE {
  static constexpr int ID = 20602;
  std::array<int32_t, 5> refreshCharmList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(refreshCharmList);
  }
};

struct P_GC_REMOVE_CHAR_BUFF_BY_PASS_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20603;
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockID);
  }
};

struct P_GC_ATTACHED_CHARM_STATE : PACKET_GAME_BASE {
  static constexpr int ID = 20604;
  // Holds bare integers, where the other lists hold structs with a fields method of their own. A
  // visitor's list therefore has to handle both kinds of element.
  std::vector<int32_t> activationCharmList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    f.list(activationCharmList);
  }
};

struct P_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20605;
  std::array<int64_t, 4> applyPlayerID{};
  std::array<int32_t, 4> applyCount{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(applyPlayerID, applyCount);
  }
};

struct P_GC_ACTIVE_CHAR_SPECIAL_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20606;
  int32_t goodsId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(goodsId);
  }
};

struct P_GC_SELECT_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = 20607;
  std::array<int32_t, 2> selectTarot{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectTarot);
  }
};

struct P_GC_ACTIVE_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = 20608;
  int32_t activeTarotID = 0;
  int32_t midasPoint = 0;
  int32_t rebelPoint = 0;
  int32_t maxPoint = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activeTarotID, midasPoint, rebelPoint, maxPoint);
  }
};

// MISSING P_GC_STORYMODE_QUEST ['STORYMODE_QUEST_ITEM_INFO']
// MISSING P_GC_STORYMODE_END ['STORYMODE_QUEST_ITEM_INFO']
struct P_GC_STORYMODE_QUEST : PACKET_GAME_BASE {
  static constexpr int ID = 20609;
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> _storyModeQuestInfoList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_storyModeQuestInfoList);
  }
};

struct P_GC_STORYMODE_END : PACKET_GAME_BASE {
  static constexpr int ID = 20610;
  // An int32_t and not a bool, so testing for nonzero and comparing with 1 are different checks: a
  // value of 2 passes the first and fails the second.
  int32_t success = 0;
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> storyModeQuestInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(success, storyModeQuestInfo);
  }
};

struct P_GC_SELECT_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20611;
  int32_t _ownerType = 0;
  int32_t _selectType = 0;
  int32_t _blockType = 0;
  // Has room for 26 blocks and no count beside it. Entries left alone go out as 0 because of the
  // braces, so a reader has to allow for zeros among the ids.
  std::array<int32_t, 26> _excludeBlockList{};
  int32_t _causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_ownerType, _selectType, _blockType, _excludeBlockList, _causeId);
  }
};

struct P_GC_SELECT_BLACK_HOLE_BLOCK : PACKET_GAME_BASE {};

struct P_GC_ON_BUFF_SLOT : PACKET_GAME_BASE {
  static constexpr int ID = 20612;
  int32_t _buffSlotDataId = 0;
  std::array<int32_t, 20> _blockList{};
  std::array<int64_t, 4> _playerList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_buffSlotDataId, _blockList, _playerList);
  }
};

struct P_GC_ON_CONCERT : PACKET_GAME_BASE {
  static constexpr int ID = 20613;
  std::array<int32_t, 2> _concertAbilityID{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_concertAbilityID);
  }
};

struct P_GC_SELECT_CONCERT_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20614;
  std::array<int32_t, 26> _excludeBlockList{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_excludeBlockList);
  }
};

struct P_GC_SELECT_QUEST : PACKET_GAME_BASE {
  static constexpr int ID = 20615;
  std::array<int32_t, 2> _selectQuestIndex{};
  // Belongs to _selectQuestIndex by position, giving a state for each of the two quests offered.
  // P_GC_SELECT_QUEST_NOTICE carries one such pair as single values and adds two counts.
  std::array<int32_t, 2> _selectQuestState{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectQuestIndex, _selectQuestState);
  }
};

struct P_GC_SELECT_QUEST_FIN : PACKET_GAME_BASE {
  static constexpr int ID = 20616;
};

struct P_GC_SELECT_QUEST_NOTICE : PACKET_GAME_BASE {
  static constexpr int ID = 20617;
  int32_t _selectQuestIndex = 0;
  int32_t _selectQuestState = 0;
  int32_t _curCount = 0;
  int32_t _pivotCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectQuestIndex, _selectQuestState, _curCount, _pivotCount);
  }
};

struct P_GC_SELECT_HIDDEN_TRACK : PACKET_GAME_BASE {
  int64_t _selectPlayerId = 0;
  int32_t _selectHiddenTypeID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectPlayerId, _selectHiddenTypeID);
  }
};

struct P_GC_ACTIVE_HIDDEN_TRACK : PACKET_GAME_BASE {
  int32_t _activeHiddenTypeID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_activeHiddenTypeID);
  }
};

struct P_GC_SELECT_SUGAR_HIGH : PACKET_GAME_BASE {
  static constexpr int ID = 20627;
  std::array<int32_t, 2> _sugarHighSelect{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_sugarHighSelect);
  }
};

struct P_GC_CANDY_TIME : PACKET_GAME_BASE {
  static constexpr int ID = 20628;
  std::array<int32_t, 30> _candyTimeBuffBlockId{};
  // Entry i is the value for the block in entry i of _candyTimeBuffBlockId. All 30 ids are visited
  // before the first value, so counted from 0 in one run, the block at 4 has its value at 34.
  std::array<int32_t, 30> _candyTimeBuffValue{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_candyTimeBuffBlockId, _candyTimeBuffValue);
  }
};

struct P_GC_CHANGE_OWNER_COW_KING : PACKET_GAME_BASE {
  static constexpr int ID = 20629;
  int32_t _blockID = 0;
  int32_t _stepCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_blockID, _stepCount);
  }
};

struct P_GC_ACTIVE_COW_KING : PACKET_GAME_BASE {
  static constexpr int ID = 20630;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_blockID);
  }
};

struct P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20631;
  bool isActiveUseDrawSkill = false;
  bool isActiveInfinity = false;
  std::array<int32_t, 3> _skillId{};
  // Goes with _skillId by index across three slots, the same number as mySkill has in
  // P_GC_CONTINUE_DATA_INFO. Applying an ability is reported by the next packet, for one skill and
  // one target player.
  std::array<int32_t, 3> _transcendId{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isActiveUseDrawSkill, isActiveInfinity, _skillId, _transcendId);
  }
};

struct P_GC_APPLY_SKILLCARD_TRANSCEND_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20632;
  int64_t _targetPlayerId = 0;
  int32_t _skillId = 0;
  int32_t _transcendId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_targetPlayerId, _skillId, _transcendId);
  }
};

struct P_GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20633;
  int32_t _skillId = 0;
  // This names a type of ability, where the two packets above carry a _transcendId. A handler
  // cannot compare the two directly.
  int32_t _transcendAbilityType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_skillId, _transcendAbilityType);
  }
};

struct P_GC_SELECT_AQUA_CRASH : PACKET_GAME_BASE {
  static constexpr int ID = 20634;
};

struct P_GC_SELECT_BLOCK_WHEN_START_TURN : PACKET_GAME_BASE {
  static constexpr int ID = 20635;
  std::array<int32_t, 26> _excludeBlockList{};
  int32_t _causeId = 0;
  // This and the next two members return in P_GC_REFRESH_MAP_4TH_BUFF with the same types and
  // order. That packet leaves out the excluded blocks and the cause, so a handler for it must keep
  // what it got from this one.
  std::array<int32_t, 5> _selectBuffIDList{};
  int32_t _refreshCoin = 0;
  int32_t _map4thCoin = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_excludeBlockList, _causeId, _selectBuffIDList, _refreshCoin, _map4thCoin);
  }
};

struct P_GC_REFRESH_MAP_4TH_BUFF : PACKET_GAME_BASE {
  static constexpr int ID = 20636;
  std::array<int32_t, 5> _selectBuffIDList{};
  int32_t _refreshCoin = 0;
  int32_t _map4thCoin = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectBuffIDList, _refreshCoin, _map4thCoin);
  }
};

struct P_GC_SELECT_FOUR_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = 20637;
  std::array<int32_t, 2> selectFourTarot{};
  int32_t _causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectFourTarot, _causeId);
  }
};

struct P_GC_ACTIVE_FOUR_TAROT : PACKET_GAME_BASE {
  static constexpr int ID = 20638;
  int32_t activeFourTarotID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activeFourTarotID);
  }
};

struct P_GC_UPDATE_USER_INGAME_QUEST : PACKET_GAME_BASE {
  static constexpr int ID = 20639;
  USER_INGAME_QUEST_INFO ingameUserQuest;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(ingameUserQuest);
  }
};

struct P_GC_LOG : PACKET_GAME_BASE {
  static constexpr int ID = 20640;
  data::Text<128> log;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(log);
  }
};

struct P_GC_GAME_MAP_GET_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = 20641;
  int32_t gameMapDataID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(gameMapDataID);
  }
};

struct P_GC_GAME_MAP_USE_ITEM : PACKET_GAME_BASE {
  // Same payload as P_GC_GAME_MAP_GET_ITEM, so getting and using an item differ by this number
  // alone.
  static constexpr int ID = 20642;
  int32_t gameMapDataID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(gameMapDataID);
  }
};

struct P_GC_ACTIVE_OTHER_SKILL : PACKET_GAME_BASE {
  static constexpr int ID = 20643;
  struct EOtherSkillState {
    // Values start at 1, as they do in EOtherSkillType, so the 0 of a default-created packet
    // matches no enumerator. The two enums can both be called Type because each sits in its own
    // struct.
    enum Type : int32_t { Active = 1, Deactive = 2 };
  };
  struct EOtherSkillType {
    enum Type : int32_t { Char = 1, Support = 2 };
  };
  int32_t otherSkillType = 0;
  // Both members are int32_t and both enums use 1 and 2, so a swapped pair would still look valid:
  // a type of 1 with a state of 2 means Char and Deactive, while the reverse means Support and
  // Active.
  int32_t othrSkillState = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(otherSkillType, othrSkillState);
  }
};

struct P_GC_CAMP_STATE : PACKET_GAME_BASE {
  static constexpr int ID = 20644;
  int32_t infoType = 0;
  int32_t infoState = 0;
  int32_t infoBlockId = 0;
  // Player ids are int64_t, unlike the block id beside it. Passing one through an int32_t would
  // lose any id above 2147483647.
  int64_t infoPlayerId = 0;
  int32_t infoAdditionalValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(infoType, infoState, infoBlockId, infoPlayerId, infoAdditionalValue);
  }
};
