// One participant of a running match: whose it is, the money, the place on the board. The server decides
// every change; each is told to those who show it, after it was made, and ends when it has been shown.
#pragma once

#include "data/records/define.h"
#include "engine/event.h"
#include "engine/ref.h"
#include "match/core/player_abilities.h"
#include "match/core/player_hand.h"
#include "match/core/player_numbers.h"
#include "match/core/player_records.h"
#include "match/core/player_transcends.h"
#include "match/core/tame_buffs.h"

class Player;
class ingame_main;
struct BUFF_INFO;
struct GameUser;
struct USER_EQUIP_INFO;
struct USER_GAME_RECORD;
struct USER_GUILD_INFO;
struct USER_INFO;
class GuildRaidSupportGoods;
struct GuildRaidSupportSkill;
struct USER_NOTE_INFO;
struct USER_PLAY_INFO;

// What the server's count of turns in prison means for who hears it.
enum class PrisonNews : uint8_t { lockedUp, staysIn, letOutEarly, hasSatItOut };

// Money that changes hands, with what each side has before and after. Null is the bank, which has the amount.
struct MoneyMove {
  enum class Kind : uint8_t {
    plain,
    toll,
    tax,
    halfTax,  // the bank keeps the other half
    reward,   // the taxes that were collected
    prisonBreak
  };

  const Player* from = nullptr;
  const Player* to = nullptr;
  int64_t fromBefore = 0, fromAfter = 0, toBefore = 0, toAfter = 0;
  Kind kind = Kind::plain;
  double discount = 0;  // on a toll
};

class Player : public engine::Referable,
               public PlayerAbilities,
               public PlayerHand,
               public PlayerNumbers,
               public PlayerRecords,
               public PlayerTranscends {
 public:
  Player(ingame_main& main, std::shared_ptr<GameUser> user);
  ~Player() override;

  int64_t PlayerID() const;  // the account, which names the player everywhere in a match
  std::string NickName() const;
  const USER_INFO& UserInfo() const;
  USER_INFO& UserInfo();
  const USER_EQUIP_INFO& EquipInfo() const;
  USER_EQUIP_INFO& EquipInfo();
  const USER_PLAY_INFO& PlayInfo() const;  // kept up to date, but for what has a member of its own below
  USER_PLAY_INFO& PlayInfo();
  const USER_GAME_RECORD& GameRecordInfo() const;
  const USER_GUILD_INFO& GuildInfo() const;
  const USER_NOTE_INFO& ResearchNoteInfo() const;
  // Lent for a guild's raid; without an id for none.
  const GuildRaidSupportSkill& SupportSkill() const;
  const GuildRaidSupportGoods& SupportGoods() const;
  GuildRaidSupportGoods& SupportGoods();
  int32_t EquippedDecoration(int32_t decoType) const;  // its id; 0: none of this Define::DECO_TYPE

  // Takes over what the server knows, at the start and again after a lost connection.
  void SetPlayerInfo(const USER_PLAY_INFO& playInfo);

  int32_t SlotIndex = -1;
  int32_t OrderNum = -1;  // place in the order of turns, from 1
  int32_t WarGroupId = -1;
  int32_t TeamType = Define::TEAM_TYPE::TEAM_NONE;
  int64_t PlayMoney = 0;  // the match's own money
  int64_t VeyMoney = 0;   // brought along; covers what the match money cannot
  int64_t WalletVey = 0;  // outside of the match
  bool Bankruptcy = false;
  int32_t BankruptCause = 0;
  int32_t BankruptCauseID = 0;
  bool IsExitPlayer = false;   // changed with SetExitPlayer
  int32_t ThrowedDice = 0;     // the steps of the last throw: all dice, and what was added or taken off
  bool _isPausedTurn = false;  // the dice are thrown: the turn's clock stands until the server lets it go on
  bool DoubleDiceAtFirstTurn = false;
  bool IsImprintDeferredChangeBlock = false;  // an imprint holds a change of owner back
  bool IsBlockEmoticon = false;               // the viewer does not want to see this player's
  bool IsInfinityMoney() const;               // only shown so; the amounts change as everybody's
  bool IsInfinityVey() const;

  // --- from the player's profile, once that has come
  int32_t Rank = -1;
  int64_t Rankpoint = 0;
  int32_t CountryCode() const { return countryCode_; }
  void SetCountryCode(int32_t code);

  int32_t CurrentBlockId() const { return curBlock_; }
  void OverwriteCurrentBlock(int32_t blockId);
  int32_t FakeCurrentBlock() const { return fakeCurBlock_; }  // to which the piece is shown walking
  void OverwriteFakeCurrentBlock(int32_t blockId) { fakeCurBlock_ = blockId; }
  int32_t GetBuyoutCount() const { return buyoutCount_; }
  void SetBuyoutCount(int32_t count);
  int32_t PrisonRemainedCount() const { return prisonRemainedCount_; }  // turns in prison; 0: free
  const BUFF_INFO& GetBuffInfo() const { return *buffInfo_; }           // its buffType is 0 without a buff
  // The new buff takes the place of the last one. The cause is -1 when nothing new has come.
  engine::Pending SetBuff(const BUFF_INFO& buff, int32_t causeType);
  void DecreaseBuffRemainCount();
  TameBuffs TameBuff;
  void SetExitPlayer(bool isExit);
  int32_t AbilityBuffType = 0, AbilityBuffTurnCount = 0, AbilityBuffValue = 0;
  int32_t AbilityBuffEnchantID = -1;  // the enchantment that has given it; -1: not known
  // The smallest that the buffs leave of a toll in any city of the player's side; 1 at most.
  double MinMultiplyBlockValue() const;
  int32_t SkinCharacterId() const;  // the character that is shown in place of the own one; -1: none
  bool HasBlackCardEffect() const;  // the piece leaves a trace on the blocks
  bool IsEquipSkinCharacter() const { return SkinCharacterId() > 0; }

  // --- what raises the player's abilities; item types are Define::ITEM_TYPE
  int32_t GetBoostDataValue(int32_t itemType) const;
  int32_t GetBoostDataOpenAbilityValue(int32_t itemType, int32_t abilityType) const;
  int32_t GetImprintValue(int32_t abilityType) const;  // 1 or 0
  int64_t GetTrialStatValue(int32_t statCategory) const;
  bool IsExistSkillImprint() const;  // on something that is equipped
  bool IsExistGoodsImprint() const;

  // Turns and moves. Nobody waits for the first three.
  engine::Pending GetTurn();
  engine::Pending LostTurn();
  engine::Pending PauseTurn(bool isPaused);
  engine::Pending MoveForward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType);
  engine::Pending MoveBackward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType);
  engine::Pending SetPrisonRemainedCount(int32_t turns);
  void ReadyForPlay();

  // Money. `before` is what the server says the amount was; payments of one player are negative amounts.
  engine::Pending PayToll(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount,
                          double discountValue);
  engine::Pending MoveMoney(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount);
  engine::Pending UpdateVeyMoveMoney(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount);
  engine::Pending UpdateMoneyMoveVey(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount);
  engine::Pending UpdateMoveVeyToVey(Player& to, int64_t amount);
  engine::Pending GetReward(int64_t before, int64_t amount, bool isVey);
  engine::Pending GetMoneyFromBank(int64_t before, int64_t amount);
  engine::Pending GetMoneyFromVey(int64_t before, int64_t amount);  // a loan
  engine::Pending SendMoneyToMoneyBox(int64_t before, int64_t amount);
  engine::Pending SendMoneyToMoneyBox_MAT_4TH(int64_t before, int64_t amount);
  engine::Pending PayPrisonBreakCharge(int64_t before, int64_t amount);
  engine::Pending UpdateVey(int64_t amount);

  // Whoever shows a player may listen.
  engine::Event<const Player&, int32_t, int32_t> msgMoveForward;  // step, causeType
  engine::Event<const Player&, int32_t, int32_t> msgMoveBackward;
  engine::Event<const Player&> msgGetTurn;
  engine::Event<const Player&> msgLostTurn;
  engine::Event<const Player&, bool> msgPauseTurn;  // whether it is paused
  engine::Event<MoneyMove> msgMoveMoney;            // told by who pays, or gets something from the bank
  // Changes of money and Vey, and whether Vey is shown first.
  engine::Event<const Player&, int64_t, int64_t, bool> msgUpdateMoney;
  engine::Event<const Player&, int64_t> msgUpdateVey;  // change
  engine::Event<const Player&> msgReadyForPlay;
  engine::Event<const Player&, PrisonNews> msgOnPrison;
  engine::Event<const Player&, int32_t> buffChanged;  // causeType, as SetBuff has it
  // The enchantment that it comes from; -1: it is gone.
  engine::Event<const Player&, int32_t> abilityBuffChanged;
  engine::Event<const Player&> mapAbilityGradeChanged;
  engine::Event<const Player&> buyoutCountChanged;
  engine::Event<const Player&> wentBankrupt;
  engine::Event<const Player&> exitChanged;
  engine::Event<const Player&, int32_t> countryChanged;  // the code to show
  engine::Event<const Player&, int32_t> leavesBlock;     // its id

 private:
  int64_t AddPlayMoney(int64_t before, int64_t amount);  // returns the plain sum, which may be negative
  engine::Pending getFromBank(int64_t before, int64_t after, MoneyMove::Kind kind = MoneyMove::Kind::plain);
  engine::Pending payToBank(int64_t before, int64_t amount, MoneyMove::Kind kind);

  ingame_main& main_;
  std::shared_ptr<GameUser> user_;
  std::unique_ptr<BUFF_INFO> buffInfo_;
  int32_t curBlock_ = -1;
  int32_t fakeCurBlock_ = -1;
  int32_t buyoutCount_ = 0;
  int32_t countryCode_ = 0;
  int32_t prisonRemainedCount_ = 0;
  int32_t prisonCheckCount_ = 0;  // of these turns, those that have not begun yet
};
