// Two offers that make a card of others. An edition makes it of up to three parts. A transformation turns one
// card into another once the server's gauge for it is full.
#pragma once

#include "core/game_state.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "net/messages/lobby_events.h"

class SkillCard;

struct SkillEdition {
  static constexpr size_t slotCount = Define::MAX_SKILLCARD_EDITON_ITEM_COUNT;

  // One card that an edition offers.
  struct EditionSkillInfo {
    std::string index;
    bool _isComplete = false;  // it is offered now, and the player can spare a card for every slot
    bool _isMakable = true;
    int32_t _editionSkillId = -1;
    std::array<int32_t, slotCount> _arrRepresentSkillId{};
    std::array<std::vector<int32_t>, slotCount> _listPartSkillInfo;  // the cards that fit into each slot

    bool takes(size_t slot, int32_t skillId) const {
      return std::ranges::count(_listPartSkillInfo[slot], skillId) > 0;
    }
  };

  TimeWindow window() const { return {_info->startTime, _info->startEnd}; }
  bool isRunning() const { return window().isOpen(TimeWindow::withEnd); }

  const SKILLCARD_EDITION_INFO* _info = nullptr;
  std::vector<int32_t> _listEnableRewardSeason, _listEnablePartSeason;
  std::vector<EditionSkillInfo> _listEditionSkillInfo;
};

class SkillEditions {
 public:
  SkillEditions() { LoadEditionSkillCardData(); }

  void LoadEditionSkillCardData();
  void load(std::string_view file);       // its JSON; one that is broken offers nothing
  void UpdateEditionSkillCardItemData();  // which cards can be made now
  void RefreshSkilEditionCount();         // as UpdateEditionSkillCardItemData, and writes a line to the log
  void RemoveEditionSkillCardItemData(std::string_view key);
  bool IsExistSkillEdition() const;

  std::vector<SkillEdition> _editionSkillCardInfoList;
};
inline SkillEditions& skillEditions() { return gameState<SkillEditions>(); }

struct SkillTransform {
  const TRANSFORM_SKILL_SCHEDULE_INFO* _info = nullptr;
  bool _isEnable = false;  // the player has a card of the right kind, and the book shows both cards
  std::optional<USER_TRANSFORM_SKILL_INFO> _userTransformInfo = {};
  int64_t _dummyTargetSeq = -1;  // any owned card of the right kind; the request for the gauge needs one
  int64_t _targetSeq = -1;       // an owned card of that kind that can be given up

  static constexpr int32_t fullGauge = 100;
  int32_t gauge() const { return _userTransformInfo ? _userTransformInfo->gauge : 0; }
  bool _isComplete() const { return _userTransformInfo && _userTransformInfo->rewarded > 0; }
  // The player has the card, and it has not turned yet.
  bool isWaiting() const { return _isEnable && !_isComplete(); }
  bool isReady() const { return isWaiting() && gauge() >= fullGauge; }
};

// Copies of a card that can be given up, the least developed first.
std::vector<std::shared_ptr<SkillCard>> spareCopies(int32_t skillId);

class SkillTransforms {
 public:
  SkillTransforms() { LoadTransformSkillData(); }

  void LoadTransformSkillData();
  void SetCompleteItemFromServer(std::span<const USER_TRANSFORM_SKILL_INFO> page);
  bool UpdateSkillTransformUserInfo(const USER_TRANSFORM_SKILL_INFO& userInfo);  // false for an unknown one
  void RefreshSkillTransformCount();
  // Those that are offered now, after a new look at the player's cards.
  std::vector<const SkillTransform*> GetCurrentTransformScheduleList();
  static bool IsExistSkillTransform();

  std::vector<SkillTransform> _listTransformSkill;
};
inline SkillTransforms& skillTransforms() { return gameState<SkillTransforms>(); }
