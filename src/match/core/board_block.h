// One block of the board that a match is played on. What happens to it is told to those who show it.
#pragma once

#include <array>
#include <map>

#include "engine/event.h"
#include "match/core/block_buffs.h"

class ingame_main;
struct BlockPlan;

class BoardBlock {
 public:
  // clang-format off
  enum Type : int32_t {
    BT_NONE, BT_START, BT_DEAL, BT_RESORT, BT_PRISON, BT_MINI_BATTLE, BT_GOOD_CROSS, BT_BAD_CROSS,
    BT_TAX, BT_REWARD, BT_GET_ACQUIRING, BT_GET_BLOCK, BT_LOTTO, BT_GO_TAX, BT_DONATE_BLOCK,
    BT_TORNADO, BT_GOLD_COW, BT_GO_START, BT_GUN_SALUTE, BT_PANDORA_BOX, BT_GET_SKILL, BT_LEVEL_UP,
    BT_ROULETTE, BT_REGION_BUFF, BT_ROBBERY, BT_SELECT_TELEPORT, BT_BLIZZARD, BT_MOVE_RANDOM,
    BT_RANDOM, BT_BUFF_BLOCK, BT_MOVE_OWN_BLOCK, BT_CHARM, BT_TAROT, BT_GO_TAROT, BT_SECRET_BLOCK,
    BT_RESERVE_MOVE_BLOCK, BT_BLACK_HOLE, BT_CHANGE_BLACK_OR_RESERVE, BT_ENEMY_BLACK_HOLE,
    BT_BUFF_SLOT, BT_GO_SPECIAL_BLOCK, BT_CONCERT, BT_SPA, BT_COLORFUL, BT_PAPER, BT_SUGAR_HIGH,
    BT_COW_KING, BT_COW_KING_MOVE, BT_AQUA_CRASH, BT_SIGN, BT_GET_BLOCK_BY_COUNT, BT_WINTER,
    BT_GOOD_GAME, BT_BAD_GAME, BT_ALTAR, BT_MOVE_TO_ALTAR, BT_PHARAOH_CURSE, BT_SF, BT_START_ODD,
    BT_CENTRAL, BT_CAMP, BT_CANON_ODD, BT_CANON, BT_MUSICAL, BT_MAGIC_CIRCLE, BT_SURF, BT_CIRCUS,
    BT_CIRCUS_ODD, BT_PORTAL, BT_MAGIC_GIRL_MOVE_CITY, BT_MAGIC_GIRL_STEAL_CITY, BT_PIRATE_KNIFE,
    BT_CAULDRON, BT_MASQUERADE, BT_DEFENSE_STEAL_CITY_CLEANING, BT_BAD_GIFT, BT_REWARD_VEY,
    BT_MASQUERADE_EX, BT_GUILD_RAID_4, BT_MAGIC_STICK, BT_CRACKING, BT_CRACKING_2, BT_FAIRY_TALE_GOOD,
    BT_FAIRY_TALE_BAD, BT_FAIRY_TALE, BT_FAIRY_TALE_2, BT_SCALES_EQUITY, BT_MAT, BT_MAT_TOWER,
    BT_MAT_SHOE, BT_MAT_SPRING_KEY, BT_YELLOW_DRAGON, BT_FLOWER_SHOP, BT_BANQUET_HALL, BT_TOY_BOX,
    BT_WESTERN_ARMORY, BT_WESTERN_MARK, BT_STAR_WARS_GET_CITY, BT_CAMP_FIRE, BT_CAMP_CHANGE_COOK,
    BT_DIVING_BOARD, BT_REST_AREA,
  };
  // clang-format on

  struct ELinkToward {
    enum Type : int32_t { None, Top, Bottom, Right, Left, TopRight, LeftBottom };
  };

  BoardBlock() = default;
  BoardBlock(const BoardBlock&) = delete;

  void Init(ingame_main& main, int32_t id, const BlockPlan& plan);
  void SetLink(BoardBlock* next, BoardBlock* prev, BoardBlock* by);

  int32_t Id() const { return id_; }
  Type BlockType() const { return type_; }
  Type BlockOriginType() const { return originType_; }  // before any change of its type
  int32_t Group() const { return group_; }              // colour of a city, else -1
  int32_t Grade() const { return grade_; }
  int32_t MaxGrade() const { return maxGrade_; }
  int64_t Owner() const { return owner_; }  // -1: nobody
  int32_t CampId() const { return campId_; }
  int32_t MatLinkToward() const { return linkToward_; }
  const std::vector<int32_t>& ActiveMats() const { return activeMats_; }  // the blocks that a tower lays out

  const BoardBlock* Next() const { return next_; }
  const BoardBlock* Prev() const { return prev_; }
  const BoardBlock* By() const { return by_; }  // where a branch begins, or none
  // The first block of a move that starts here: the branch, if one begins and is open to walks. From a cannon
  // every move goes straight on.
  const BoardBlock* NextAtFirst() const;

  bool IsEmpty() const;  // free to take: a ghost, without an owner, or with one who is out
  bool IsEnemyBlock(int64_t playerId) const;
  int64_t GetToll(int32_t grade) const;  // as the table says
  double GetMultiplyValue() const;       // the factor that buffs and the owner's enhancement make of it
  bool IsDefenseStealCity() const;
  bool IsDefenseBuyoutStealCity() const;
  bool IsDefenseBuyoutCity() const;

  blockBuff_control& GetBuffControl() { return buffControl_; }
  const blockBuff_control& GetBuffControl() const { return buffControl_; }
  double BaseTollAdditiolValue = 0;            // in percent
  int64_t _ingameMapAbilityMaxTollValue = -1;  // how many times a toll may grow here; -1: as everywhere
  bool IsGhost = false;                        // what a player has lost; free to take
  mutable bool IsDark = false;                 // shown darkened; BlockHighlight sets it, ShowAnew clears it

  // The changes. Each of them is over when it has been shown.
  void SetOwner(int64_t owner);  // nothing is shown, but `ownerSet` is told
  void SetGroup(int32_t group) { group_ = group; }
  // Nobody else takes the free block while its new owner is still being announced.
  void Reserve(int64_t owner, int32_t grade);
  engine::Pending SetOwnerAndGrade(int64_t owner, int32_t grade, bool isDowngrade, int32_t causeType);
  engine::Pending ClearOwner();
  engine::Pending SetGrade(int32_t grade, bool upgrade);
  // The owner is out: the block is free again, but what stood there may be left as a ghost.
  engine::Pending Abandon();
  void ChangeBlockType(Type type);

  // Whoever shows a block may listen. The first four tell whose it is now.
  engine::Event<const BoardBlock&, int64_t, bool, int32_t> msgGetBuilding;  // isDowngrade, causeType
  engine::Event<const BoardBlock&, int64_t> msgUpgradeBuilding;
  engine::Event<const BoardBlock&, int64_t> msgGetResort;
  engine::Event<const BoardBlock&, int64_t, bool> msgUpgradeResort;  // whether it counted as empty
  engine::Event<const BoardBlock&> msgClearOwner;                    // still has its owner
  engine::Event<const BoardBlock&> msgAbandoned;                     // still has its owner
  engine::Event<const BoardBlock&> typeChanged;
  // With the previous owner, for whoever counts the players' blocks.
  engine::Event<const BoardBlock&, int64_t> ownerSet;

  // Kept until the player's piece comes over this block.
  using BlockAction = std::function<void()>;
  void AddBlockAction(int64_t playerId, BlockAction action) const;
  void CastBlockAction(int64_t playerId);
  void ClearBlockActions() { actions_.clear(); }

 private:
  bool hasBuff(std::initializer_list<int32_t> types) const;

  ingame_main* main_ = nullptr;
  int32_t id_ = -1;
  Type type_ = BT_NONE, originType_ = BT_NONE;
  std::array<int64_t, 6> tolls_{};
  int64_t owner_ = -1;
  int32_t grade_ = 0;
  bool isReserved_ = false;
  int32_t maxGrade_ = 6;
  int32_t group_ = -1, campId_ = -1, linkToward_ = ELinkToward::None;
  std::vector<int32_t> activeMats_;
  BoardBlock *next_ = nullptr, *prev_ = nullptr, *by_ = nullptr;
  blockBuff_control buffControl_;
  mutable std::map<int64_t, std::vector<BlockAction>> actions_;  // by player
};
