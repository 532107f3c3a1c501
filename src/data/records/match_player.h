// A player inside a match, and how the match ended for them.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/jackpot_records.h"
#include "data/records/match_extras.h"

// Serves both _buffInfo and _tameInfo of USER_PLAY_INFO, so a change to its fields moves the bytes
// of both.
struct USER_BUFF_INFO {
  int32_t _buffType = 0;
  double _buffValue = 0;
  int64_t _buffTriggerPlayerId = 0;
  int32_t _remainTurnCount = 0;
  int32_t _causeType = 0;
  int32_t _causeID = 0;
  double _additionalData = 0;
  double _additionalData2 = 0;
  void fields(auto&& f) {
    // The three doubles stand between whole numbers, and the bytes follow this list. Keep its
    // order when members are regrouped.
    FIELDS(_buffType, _buffValue, _buffTriggerPlayerId, _remainTurnCount, _causeType, _causeID,
           _additionalData, _additionalData2);
  }
};

// The counts of eight goods slots, each with the one it replaced. Change them through Set, which
// keeps the two arrays in step.
struct USER_GOODS_ACTIVE_COUNT_INFO {
  std::array<int32_t, 8> _curGoodsActiveCount{};
  // -1 tells a slot that was not set yet from one whose old count was 0. Decoding leaves this
  // array as it was in the object, so after a decode it need not belong to the current counts.
  std::array<int32_t, 8> _prevGoodsActiveCount{-1, -1, -1, -1, -1, -1, -1, -1};  // not sent
  void fields(auto&& f) { FIELDS(_curGoodsActiveCount); }
  // Does not check the slot, which must be 0 to 7. Set and GetPrveActiveCount accept other
  // numbers.
  int32_t operator[](int slot) const { return _curGoodsActiveCount[slot]; }
  // Keeps the count that it replaces. A slot that does not exist is left alone.
  void Set(int slot, int32_t count);
  // Gives 0 for a slot outside 0 to 7, and -1 for one that Set has not touched since the object
  // was made.
  int32_t GetPrveActiveCount(int slot) const;
};

// Encoded inside USER_PLAY_INFO as its last part, so a field added at the end here leaves the
// places of the others there unchanged.
struct USER_ITEM_ADDITIONAL_VALUE {
  int64_t _gt_energy_crystals_value = 0;
  int32_t _abilityStackRate = 0;
  int32_t _gt_big_red_button_value = 0;
  void fields(auto&& f) { FIELDS(_gt_energy_crystals_value, _abilityStackRate, _gt_big_red_button_value); }
};

// Flags and counters that start at false and 0. They hold no logic; the code that runs the match
// has to fill them.
struct USER_INGAME_MISSION_INFO {
  bool useSkillCard = false;
  bool succeedBuyout = false;
  bool succeedBetting = false;
  bool succeedColorMonopoly = false;
  bool succeedPrisonBreak = false;
  bool takeDonate = false;
  bool ownGoldCow = false;
  bool succeedMinigame = false;
  int32_t diceAbilityTriggeredCount = 0;
  int32_t goodsAbilityTriggeredCount = 0;
  int32_t passStart = 0;
  int32_t turnCount = 0;
  int32_t activeMicroCtrl = 0;
  // This array and arriveAtBlockCount have the same length, as do the Type and Count arrays of the
  // landmarks. Resize them in pairs.
  std::array<int32_t, 10> arriveAtBlockType{};
  std::array<int32_t, 10> arriveAtBlockCount{};
  int32_t arriveAtGoodBlockCount = 0;
  int32_t arriveAtBadBlockCount = 0;
  int32_t getEmptyCityCount = 0;
  int32_t getResortCount = 0;
  int32_t chocoBetting = 0;
  int32_t candyBetting = 0;
  bool firstPassStart = false;
  int32_t increaseBlockToll_By_BT_WINTER = 0;
  int32_t increaseBlockTollCount_By_BT_WINTER = 0;
  int32_t getEnemyBlockCount_By_BT_WINTER = 0;
  int32_t increaseMonopolyBlockTollCount_By_BT_WINTER = 0;
  int32_t getEnemyMonopolyBlockCount_By_BT_WINTER = 0;
  int32_t myMonopolyBlockTollValue = 0;
  int32_t summonEnemyMyMonopolyBlock = 0;
  int32_t ownMonopolyBlockCount = 0;
  int32_t firstMonopoly = 0;
  std::array<int32_t, 4> power4{};
  int32_t bouquetStealCount = 0;
  int32_t bouquetGiveCount = 0;
  std::array<int32_t, 8> toys{};
  std::array<int32_t, 8> starwars{};
  std::array<int32_t, 8> camp{};
  // This and the next five arrays take 768 bytes of the encoded record, 6 * 32 * 4, whether or not
  // their places are used.
  std::array<int32_t, 32> landmarkBuildType{};
  std::array<int32_t, 32> landmarkBuildCount{};
  std::array<int32_t, 32> landmarkChargeActiveRateType{};
  std::array<int32_t, 32> landmarkChargeActiveRateCount{};
  std::array<int32_t, 32> landmarkActiveType{};
  std::array<int32_t, 32> landmarkActiveCount{};
  std::array<int32_t, 8> target{};
  std::array<int32_t, 2> dive{};
  std::array<int32_t, 4> drX{};
  // This list, not the declarations, decides what is sent and in which order. A counter that is
  // missing here stays 0 after decoding.
  void fields(auto&& f) {
    FIELDS(useSkillCard, succeedBuyout, succeedBetting, succeedColorMonopoly, succeedPrisonBreak, takeDonate,
           ownGoldCow, succeedMinigame, diceAbilityTriggeredCount, goodsAbilityTriggeredCount, passStart,
           turnCount, activeMicroCtrl, arriveAtBlockType, arriveAtBlockCount, arriveAtGoodBlockCount,
           arriveAtBadBlockCount, getEmptyCityCount, getResortCount, chocoBetting, candyBetting,
           firstPassStart, increaseBlockToll_By_BT_WINTER, increaseBlockTollCount_By_BT_WINTER,
           getEnemyBlockCount_By_BT_WINTER, increaseMonopolyBlockTollCount_By_BT_WINTER,
           getEnemyMonopolyBlockCount_By_BT_WINTER, myMonopolyBlockTollValue, summonEnemyMyMonopolyBlock,
           ownMonopolyBlockCount, firstMonopoly, power4, bouquetStealCount, bouquetGiveCount, toys, starwars,
           camp, landmarkBuildType, landmarkBuildCount, landmarkChargeActiveRateType,
           landmarkChargeActiveRateCount, landmarkActiveType, landmarkActiveCount, target, dive, drX);
  }
};

// One player's outcome of a match. ITEM_BASE, USER_GAMBLER_INFO and USER_JACKPOT_INFO are encoded
// in place, so a new field in one of them moves everything that follows it here.
struct BATTLE_RESULT_PLAYER_INFO {
  int64_t _playerId = 0;
  bool _isWin = false;
  int64_t _originalVey = 0;
  int64_t _currentVey = 0;
  int32_t _percentVey = 0;
  int32_t _exp = 0;
  int64_t _guildPoint = 0;
  int64_t _ladderpoint = 0;
  int64_t _bettingVey = 0;
  bool _isDisconnect = false;
  int32_t _gainDropRewardValue = 0;
  // Three places, as in USER_PLAY_INFO, which has a _gainDropRewardValue beside them too.
  std::array<ITEM_BASE, 3> _gainDropItem;
  int32_t _guildExp_PlayCount = 0;
  int64_t _guildExpValue = 0;
  USER_GAMBLER_INFO _gamblerInfo;
  int32_t _useSecondDice = 0;
  int32_t _useMicroControl = 0;
  bool _userMatchingRewarded = false;
  int32_t _duelistPoint = 0;
  int32_t _nationalWarPoint = 0;
  // Eight places, as many as a player has goods slots in USER_PLAY_INFO; _goodsUseCount has the
  // same length.
  std::array<int64_t, 8> _goodsSeqs{};
  std::array<int64_t, 8> _goodsUseCount{};
  int32_t _useSecondDiceBoostBonusCount = 0;
  int32_t _useSecondDiceBoostBonusTotal = 0;
  int64_t _breakThroughVey = 0;
  // Sent beside the amount and not derived from it, so whoever fills the record sets both.
  bool _isBreakThroughVey = false;
  int32_t _useHiddenSkill = 0;
  int32_t _merit = 0;
  int64_t _guildRaidPoint = 0;
  bool _useSupportSkillcard = false;
  bool _useSupportGoods = false;
  int64_t _supportGoodsOwnerAccountSeq = 0;
  int64_t _supportSkillOwnerAccountSeq = 0;
  // Stands apart from _guildRaidPoint, with the support fields in between. Moving the two together
  // would change the bytes.
  int64_t _guildRaidPointBefore = 0;
  int32_t _overLimitIndex = 0;
  int32_t _selectTeamCharId = 0;
  int32_t _lpBurningRate = 0;
  int32_t _lpBurningState = 0;
  USER_JACKPOT_INFO _jackpotInfo;
  int64_t _jackpotAccumedVey = 0;
  int64_t _damageVey = 0;
  double _lpLandMarkBonus = 0;
  void fields(auto&& f) {
    FIELDS(_playerId, _isWin, _originalVey, _currentVey, _percentVey, _exp, _guildPoint, _ladderpoint,
           _bettingVey, _isDisconnect, _gainDropRewardValue, _gainDropItem, _guildExp_PlayCount,
           _guildExpValue, _gamblerInfo, _useSecondDice, _useMicroControl, _userMatchingRewarded,
           _duelistPoint, _nationalWarPoint, _goodsSeqs, _goodsUseCount, _useSecondDiceBoostBonusCount,
           _useSecondDiceBoostBonusTotal, _breakThroughVey, _isBreakThroughVey, _useHiddenSkill, _merit,
           _guildRaidPoint, _useSupportSkillcard, _useSupportGoods, _supportGoodsOwnerAccountSeq,
           _supportSkillOwnerAccountSeq, _guildRaidPointBefore, _overLimitIndex, _selectTeamCharId,
           _lpBurningRate, _lpBurningState, _jackpotInfo, _jackpotAccumedVey, _damageVey, _lpLandMarkBonus);
  }
};

// Packed into 20 bytes, 8 + 4 + 8. In memory the struct is usually larger because the 64-bit
// amount is aligned, so it cannot simply be copied from the bytes.
struct MINI_BATTLE_RESULT_PLAYER_INFO {
  int64_t _playerId = 0;
  int32_t _select = 0;
  int64_t _amount = 0;
  void fields(auto&& f) { FIELDS(_playerId, _select, _amount); }
};

// Has no list of fields, so the codec cannot walk it as it does the other records here.
struct GAME_RESULT {
  int64_t win = 0;
  int64_t lose = 0;
  int64_t rankPoint = 0;
  int64_t gameMoney = 0;
};

// The state of one player while a match runs. Several arrays describe the same eight goods slots:
// whether they have run, their active counts, their order and their remaining turns. A change in
// the number of slots has to reach each of them, and USER_GOODS_ACTIVE_COUNT_INFO as well.
struct USER_PLAY_INFO {
  // Starts at -1 because 0 is a real index.
  int32_t _slotIndex = -1;
  int32_t _orderNum = -1;
  int32_t _state = 0;     // Define::PLAYER_STATE
  int32_t _teamType = 0;  // Define::TEAM_TYPE
  int32_t _currentBlockId = 0;
  int32_t _remoteBettingBlockId = -1;
  int64_t _walletVey = 0;
  int64_t _veyMoney = 0;
  int64_t _playMoney = 0;
  int32_t _prisonRemainedCount = 0;
  int32_t _doubleDiceCount = 0;
  int32_t _skillCount = 0;
  int32_t _buyoutCount = 0;
  int32_t _loanCount = 0;
  bool _isBankrup = false;
  int32_t _bankruptCauseType = -1;
  int32_t _bankruptCauseID = -1;
  bool _isExit = false;
  std::array<USER_BUFF_INFO, 3> _buffInfo;
  std::array<USER_BUFF_INFO, 3> _tameInfo;
  int32_t _abilityBuffType = -1;
  int32_t _abilityBuffTurnCount = 0;
  int32_t _abilityBuffValue = 0;
  int32_t _curMapAbilityGrade = -1;
  std::array<bool, 8> _curGoodsHaveRun{};
  // Adds only the eight current counts to the bytes; the previous ones stay behind.
  USER_GOODS_ACTIVE_COUNT_INFO _curGoodsActiveCount;
  // Starts in plain order, with each place holding its own number. Zeros would make all eight
  // places name slot 0.
  std::array<int32_t, 8> _curGoodsSlots{0, 1, 2, 3, 4, 5, 6, 7};
  bool _usedCharSkill = false;
  int32_t _gainDropRewardValue = 0;
  std::array<ITEM_BASE, 3> _gainDropItem;
  int32_t _countOfPassStartBlock = 0;
  int64_t _recentlyLoseMoney = 0;
  int32_t _startBlockType = 0;
  std::array<int32_t, 8> _curGoodsRemainTurnByImprint{};
  int32_t _breakThroughVeyValue = 0;
  int32_t _overLimitBreakThroughVeyValue = 0;
  bool _isGuildRaidBoss = false;
  bool _isInfinityMoney = false;
  bool _isInfinityVey = false;
  bool _usedSupportSkill = false;
  int32_t _infinityProbChange = 0;
  int32_t _blackProbChange = 0;
  int32_t _imprintControlLevelSkill = 0;
  int32_t _imprintControlLevelGoods = 0;
  // An entry with goodsId below 1 is free, so the default leaves all 32 free. With item 101 in the
  // first entry, another 101 replaces it and 102 goes into the second.
  std::array<USER_GOODS_ACTIVE_RATE_DECREASE_INFO, 32> _goodsActiveRateDecrease;
  int32_t _selectTeamCharIndex = -1;
  int32_t _goodsActiveRate = 0;
  // Each -1 is written out because {-1} would set only the first place and leave the other four at
  // 0.
  std::array<int32_t, 5> _recentArriveCitys{-1, -1, -1, -1, -1};
  USER_ITEM_ADDITIONAL_VALUE _itemAdditionalValue;
  void fields(auto&& f) {
    // The nested records and arrays are encoded where their names stand, each at its full length.
    // Both sides need the same list, since the bytes carry no names.
    FIELDS(_slotIndex, _orderNum, _state, _teamType, _currentBlockId, _remoteBettingBlockId, _walletVey,
           _veyMoney, _playMoney, _prisonRemainedCount, _doubleDiceCount, _skillCount, _buyoutCount,
           _loanCount, _isBankrup, _bankruptCauseType, _bankruptCauseID, _isExit, _buffInfo, _tameInfo,
           _abilityBuffType, _abilityBuffTurnCount, _abilityBuffValue, _curMapAbilityGrade, _curGoodsHaveRun,
           _curGoodsActiveCount, _curGoodsSlots, _usedCharSkill, _gainDropRewardValue, _gainDropItem,
           _countOfPassStartBlock, _recentlyLoseMoney, _startBlockType, _curGoodsRemainTurnByImprint,
           _breakThroughVeyValue, _overLimitBreakThroughVeyValue, _isGuildRaidBoss, _isInfinityMoney,
           _isInfinityVey, _usedSupportSkill, _infinityProbChange, _blackProbChange,
           _imprintControlLevelSkill, _imprintControlLevelGoods, _goodsActiveRateDecrease,
           _selectTeamCharIndex, _goodsActiveRate, _recentArriveCitys, _itemAdditionalValue);
  }
  // The two parts are stored and sent apart and joined only here: 300 and 50 give 350.
  int32_t BreakThroughVeyValue() const { return _breakThroughVeyValue + _overLimitBreakThroughVeyValue; }
  // Takes the entry of the same goods item or the first free one.
  void AddGoodsActiveRateDecrease(const USER_GOODS_ACTIVE_RATE_DECREASE_INFO& info);
};
