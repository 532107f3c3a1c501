// The recipes of the crafting screen, and how much of their parts the player owns.
//
//   for (const CompleteGroup& group : completeItems().groups()) ...
//   completeItems().Dirty();   // an open screen draws anew
//
// A recipe that stands alone is on the tab EVENT or ALWAYS; the steps of a chain, which are made in their
// order, are on CONTINUE. The collections and the cards' transformations keep their own state.
#pragma once

#include "core/game_state.h"
#include "data/records/mission_records.h"
#include "data/records/rows_collection.h"
#include "data/tables/ui_define.h"

struct SkillTransform;
struct TRANSFORM_SKILL_MATERIAL_INFO;

using CompleteTab = UIDefine::CompleteTab::Type;

// What the player owns of the ten parts that a recipe asks for.
class OwnedParts {
 public:
  static constexpr size_t count = 10;

  void UpdatePartsData();
  int64_t GetPartsCount(size_t part) const;
  bool IsComplete() const { return isComplete_; }  // there is enough of each
  const std::vector<USE_MAKE_ITEM_PARTS>& operator[](size_t part) const { return owned_.at(part); }
  const std::array<MAKE_ITEM_PARTS_INFO, count>& wanted() const { return *wanted_; }

 protected:
  explicit OwnedParts(const std::array<MAKE_ITEM_PARTS_INFO, count>& wanted) : wanted_(&wanted) {}

 private:
  const std::array<MAKE_ITEM_PARTS_INFO, count>* wanted_;
  std::array<std::vector<USE_MAKE_ITEM_PARTS>, count> owned_;
  bool isComplete_ = false;
};

struct CompleteInfo : OwnedParts {
  explicit CompleteInfo(const COMPLETE_ITEM_INFO& row)
      : OwnedParts(row.partsInfo), _complete_item_info(&row) {}

  bool isRunning() const;
  bool isOver() const;
  bool canBeClaimed() const { return IsComplete() && !_isClear; }

  const COMPLETE_ITEM_INFO* _complete_item_info;
  int32_t _success_count = 0;
  bool _isClear = false;  // made as often as it may be
};

struct CompleteGroup {
  enum GroupType : int32_t { NORMAL_LIMIT, SKILL_LIMIT, UNLIMITED, TRANSFORM, MAX_GROUP_TYPE };
  using Id = std::pair<int32_t, int64_t>;  // the type of the recipe's group, and the number within that type

  CompleteTab tab() const { return _groupType == UNLIMITED ? CompleteTab::ALWAYS : CompleteTab::EVENT; }
  Id id() const { return {_groupType, _groupId}; }

  int32_t _groupType = 0;
  int64_t _groupId = 0, _startTime = 0, _endTime = 0;  // taken from the group's first recipe
  std::vector<std::shared_ptr<CompleteInfo>> _listCompleteInfo = {};
};

// A step of a chain.
struct MakeItemData : OwnedParts {
  explicit MakeItemData(const MAKE_ITEM_DETAIL_INFO& row)
      : OwnedParts(row.partsInfo), _makeItemDetailInfo(&row) {}
  const MAKE_ITEM_DETAIL_INFO* _makeItemDetailInfo;
};

struct MakeItemGroup {
  MakeItemData* step(int32_t orderIndex);
  size_t stepsMade() const;  // 0 if no step has the present order index
  bool isRunning() const;

  const MAKE_ITEM_INFO* _makeItemInfo = nullptr;
  std::vector<MakeItemData> _makeItemDetailList = {};  // by rising index, never empty
  int32_t _currentSuccessCount = 0;
  int32_t _orderIndex = 0;            // of the step made last; 0: none
  int32_t _nextOrderIndex = 0;        // of the step to be made; 0: the server has not said which
  int32_t _detailInfoViewIndex = -1;  // of the step that the screen shows
};

class CompleteItemManager {
 public:
  using Chain = std::shared_ptr<MakeItemGroup>;

  CompleteItemManager();
  void Init();        // at each visit to the lobby, before the server's records are asked for anew
  void RefreshAll();  // counts everything again if the player's items have changed

  // --- recipes
  const std::vector<CompleteGroup>& groups() const { return groups_; }
  std::shared_ptr<CompleteInfo> GetCompleteInfo(std::string_view key) const;
  bool IsConsumeCompleteInfo(std::string_view key) const;
  void SuccessCompleteData(std::string_view key);
  void SetCompleteItemFromServer(const USER_MISSION_COMPLETE_ITEM_INFO& record);
  void RefreshCompleteItemCount();
  bool IsExistComplete(CompleteTab tab) const;
  int32_t GetCompleteCount(CompleteTab tab) const;  // how many kinds of groups it has

  // --- chains
  const std::vector<Chain>& limitedChains() const { return makeItemLimitList_; }
  const std::vector<Chain>& endlessChains() const { return makeItemNoLimitList_; }
  bool IsExistMakeItem() const { return !makeItemLimitList_.empty() || !makeItemNoLimitList_.empty(); }
  Chain GetMakeItemGroup(std::string_view key) const;
  bool IsConsumeMakeItemDetail(std::string_view key) const;
  void SetMakeItemFromServer(const USER_MAKE_ITEM_INFO& record);
  void SuccessMakeItemGroup(const USER_MAKE_ITEM_INFO& record);
  void RefreshMakeItemCount();  // of the limited ones; the others are counted when they are shown

  // --- whether something can be had
  bool IsExistReward() const;  // leaves out groups that the player has looked at
  bool IsExistReward(CompleteTab tab) const;
  bool IsNewReward(CompleteTab tab) const;  // leaves out groups that the player has looked at
  // Whether the recipe runs and its parts are there, also if it was made as often as it may be.
  bool CanGetReward(std::string_view key, CompleteTab tab) const;
  void AddSelectGroup(CompleteGroup::Id group);  // the player has looked at it; only those of ALWAYS count
  bool IsCheckGroup(CompleteGroup::Id group) const { return std::ranges::count(seenGroups_, group) > 0; }

  // --- recipes that the player has seen while they could be made. The device remembers them, but no screen
  // asks for them yet.
  void AddConfirmList(std::string_view key);
  void RemoveConfirmList(std::string_view key);
  void UpdateConfirm(CompleteTab shown);

  // --- how far the server's records have come
  struct Received {
    int64_t lastSeq = -1;
    std::set<int64_t> seqs;  // a page may come twice
    int32_t count() const { return int32_t(seqs.size()); }
    void add(int64_t seq) { seqs.insert(lastSeq = seq); }
  };
  Received completeRecords, makeRecords;

  bool _is_dirty = false;  // an open screen has to draw anew
  void Dirty() { _is_dirty = true; }

 private:
  void load(const auto& rows, CompleteGroup::GroupType type);
  std::vector<std::shared_ptr<CompleteInfo>> everyRecipe(std::string_view key) const;
  static void UpdateSuccessMakeItemGroup(std::vector<Chain>& chains, const USER_MAKE_ITEM_INFO& record);
  void saveSeen();

  std::vector<CompleteGroup> groups_;
  std::vector<Chain> makeItemLimitList_, makeItemNoLimitList_;
  std::vector<CompleteGroup::Id> seenGroups_;
  std::vector<std::string> seenRecipes_;
};
inline CompleteItemManager& completeItems() { return gameState<CompleteItemManager>(); }

// The stones that fill the gauge of a card's transformation.
const TRANSFORM_SKILL_MATERIAL_INFO* transformPrice();  // of one filling; none when no table tells it
int64_t ownedTransformStones();
bool hasTransformStones();                         // enough to fill a gauge once more
bool canValuate(const SkillTransform& transform);  // there are stones enough, and the card
bool canGoOn(const SkillTransform& transform);     // there is something to do for it
