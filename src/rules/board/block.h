// One block of the board on which the rules are played: what it costs, whose it is, how far it is
// built.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

struct BUFF_INFO;

class Block {
 public:
  // The numbers of the board files. The client's own BoardBlock knows further ones, for the themes.
  enum Type : int32_t {
    BT_NONE,
    BT_START,
    BT_DEAL,
    BT_RESORT,
    BT_PRISON,
    BT_MINI_BATTLE,
    BT_GOOD_CROSS,
    BT_BAD_CROSS,
    BT_TAX,
    BT_REWARD,
    BT_GET_ACQUIRING,
    BT_GET_BLOCK,
    BT_LOTTO,
    BT_GO_TAX,
    BT_DONATE_BLOCK,
    BT_TORNADO,
    BT_GOLD_COW
  };

  Block();
  Block(Block&&) noexcept;
  ~Block();

  int32_t _type = BT_NONE;
  int32_t _nextId = -1, _prevId = -1, _byId = -1;
  Block *_next = nullptr, *_prev = nullptr, *_by = nullptr;
  int32_t _group = -1;  // colour of a city

  Block* Next() const { return _next; }
  Block* NextAtFirst() const { return _by ? _by : _next; }  // a walk that begins at a fork turns off there
  int32_t GetId() const { return id_; }
  int32_t SetId(int32_t id);  // the first id counts; returns the one it keeps
  int32_t GetBlockType() const { return _type; }
  // A crossing announces what it does, and does it only after the answer.
  bool isCrossing() const { return _type >= BT_GET_ACQUIRING && _type <= BT_TORNADO; }
  int32_t GetGroup() const { return _group; }

  int64_t GetOwner() const { return owner_; }  // -1: nobody
  void SetOwner(int64_t id);                   // taking a free block also sets its grade to 0
  void Clear();
  void Abandon();                                     // clears the block, but its building stays as a ghost
  int32_t GhostGrade() const { return ghostGrade_; }  // 0: there is none

  int32_t GetGrade() const { return grade_; }  // -1: none
  // Sets at most the highest grade. False if `g` was above it, or if the block then costs nothing.
  bool SetGrade(int32_t g);
  bool Upgrade();
  int32_t highestGrade() const { return maxGrade_; }
  void SetPrices(const std::array<int64_t, 4>& tolls);  // of grades 0 to 3
  int64_t CurrentToll() const;
  int64_t plainToll() const;    // of its grade, without buffs
  int64_t highestToll() const;  // of the highest grade, without buffs
  double GetMultiplyValue() const;

  void AddBuff(const BUFF_INFO& info);
  void RemoveBuff(int32_t buffType);  // the first of the type
  const BUFF_INFO* GetBuff(int32_t buffType) const;
  const std::vector<BUFF_INFO>& Buffs() const { return attachedBuffInfoList_; }
  // Takes a turn off the buffs that this player has caused, and removes those without any left. Buffs with a
  // negative number of turns stay. The rules of the board don't do this by themselves.
  void UpdateBuff(int64_t triggerPlayerId);

 private:
  int32_t id_ = -1;
  int64_t owner_ = -1;
  int32_t maxGrade_ = 4;
  int32_t grade_ = -1, ghostGrade_ = 0;
  std::array<int64_t, 4> tolls_{};
  std::vector<BUFF_INFO> attachedBuffInfoList_;
};
