#include "match/core/board_block.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"
#include "rules/board/toll_multiplier.h"

void BoardBlock::Init(ingame_main& main, int32_t id, const BlockPlan& plan) {
  _main = &main;
  _id = id;
  _type = _originType = plan.type;
  _tolls = plan.tolls;
  _group = plan.group;
  _campId = plan.campId;
  _linkToward = plan.linkToward;
  _activeMats = plan.activeMats;
  _maxGrade = 6;
  if (_type == BT_DEAL || _type == BT_RESORT)
    _maxGrade = static_cast<int32_t>(std::ranges::find(_tolls, 0) - _tolls.begin());
}

void BoardBlock::SetLink(BoardBlock* next, BoardBlock* prev, BoardBlock* by) {
  _next = next, _prev = prev, _by = by;
}

BoardBlock* BoardBlock::NextAtFirst() const {
  return _by && _by->_type != BT_MAT && _by->_type != BT_MAT_TOWER ? _by : _next;
}

bool BoardBlock::IsEmpty() const {
  const Player* owner = _main->GetPlayer(_owner);
  return !owner || owner->Bankruptcy || IsGhost;
}

bool BoardBlock::IsEnemyBlock(int64_t playerId) const {
  return !IsEmpty() && !_main->IsSameTeam(_owner, playerId);
}

int64_t BoardBlock::GetToll(int32_t grade) const {
  // A grade above the highest costs what the highest does.
  const int32_t highest = std::max(_maxGrade, 1);
  return _tolls[std::clamp(grade, 1, highest) - 1];
}

double BoardBlock::GetMultiplyValue() const {
  const double percent = _main->GetBlockEnhanceAbilityValue(
      _owner, _id, Define::BLOCK_ENHANCE_ABILITY_TYPE::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE);
  return tollMultiplier(_buffControl._attachedBuffInfoList, percent, _ingameMapAbilityMaxTollValue);
}

void BoardBlock::SetOwner(int64_t owner) { ownerSet(*this, std::exchange(_owner, owner)); }

void BoardBlock::Reserve(int64_t owner, int32_t grade) {
  SetOwner(owner);
  SetGrade(grade, false);
  _isReserved = true;
}

engine::Pending BoardBlock::SetOwnerAndGrade(int64_t owner, int32_t grade, bool isDowngrade,
                                             int32_t causeType) {
  const bool hadOwner = !std::exchange(_isReserved, false) && _owner != -1;
  const bool wasEmpty = hadOwner && IsEmpty();
  IsGhost = false;
  SetOwner(owner);
  _grade = grade;
  if (_type == BT_DEAL) return msgGetBuilding(*this, owner, isDowngrade, causeType);
  if (_type != BT_RESORT) return {};
  return hadOwner ? msgUpgradeResort(*this, owner, wasEmpty) : msgGetResort(*this, owner);
}

engine::Pending BoardBlock::ClearOwner() {
  engine::Pending shown = msgClearOwner(*this);
  IsGhost = _isReserved = false;
  SetOwner(-1);
  _grade = 0;
  return shown;
}

engine::Pending BoardBlock::Abandon() {
  IsGhost = true;
  engine::Pending shown = msgAbandoned(*this);
  _buffControl.ClearBuffByOwnerChange();
  SetOwner(-1);
  return shown;
}

engine::Pending BoardBlock::SetGrade(int32_t grade, bool upgrade) {
  grade = std::min(grade, _maxGrade);
  if (grade == _grade) return {};
  _grade = grade;
  return upgrade ? msgUpgradeBuilding(*this, _owner) : engine::Pending();
}

void BoardBlock::ChangeBlockType(Type type) {
  _type = type;
  _main->markType(*this);
  typeChanged(*this);
}

void BoardBlock::AddBlockAction(int64_t playerId, BlockAction action) {
  _events[playerId].push_back(std::move(action));
}

void BoardBlock::CastBlockAction(int64_t playerId) {
  const auto found = _events.find(playerId);
  if (found == _events.end()) return;
  const auto actions = std::exchange(found->second, {});  // one of them may add the next
  for (const BlockAction& action : actions) engine::guarded("block action", action);
}

bool BoardBlock::hasBuff(std::initializer_list<int32_t> types) const {
  return std::ranges::any_of(types, [&](int32_t type) { return _buffControl.GetBuffByType(type); });
}

bool BoardBlock::IsDefenseStealCity() const {
  return hasBuff({BUFF_TYPE::BFT_DEFENSE_STEAL_ON_CITY, BUFF_TYPE::BFT_STATUE_OF_MERMAID_AND_IMMUNITY,
                  BUFF_TYPE::BFT_LM_DEFENSE_STEAL_ON_CITY}) ||
         IsDefenseBuyoutStealCity();
}

bool BoardBlock::IsDefenseBuyoutStealCity() const {
  if (hasBuff({BUFF_TYPE::BFT_CONCERT, BUFF_TYPE::BFT_SPELL_POWER_DEFENSE_STEAL,
               BUFF_TYPE::BFT_RADIO_TRANSCEIVER_REINFORCE, BUFF_TYPE::BFT_BLOCK_DEBUF,
               BUFF_TYPE::BFT_DEF_BUYOUT_STEAL, BUFF_TYPE::BFT_GR4_RADIO_TRANSCEIVER_REINFORCE,
               BUFF_TYPE::BFT_GUILD_RAID_INCREASE_TOLL_23CITY, BUFF_TYPE::BFT_STATUES_FORCE,
               BUFF_TYPE::BFT_LM_DEFENSE_STEAL_BUYOUT_ON_CITY}))
    return true;
  return std::ranges::any_of(_buffControl._attachedBuffInfoList, [](const BUFF_INFO& buff) {
    return (buff.buffType == BUFF_TYPE::BFT_WALL || buff.buffType == BUFF_TYPE::BFT_MAGIC_DOOR) &&
           buff.additionalData > 0;
  });
}

bool BoardBlock::IsDefenseBuyoutCity() const {
  return hasBuff({BUFF_TYPE::BFT_LIMIT_ACQUISITION_BLOCK, BUFF_TYPE::BFT_LM_DEFENSE_BUYOUT_ON_CITY}) ||
         IsDefenseBuyoutStealCity();
}
