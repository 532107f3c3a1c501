#include "match/core/board_block.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"
#include "rules/board/toll_multiplier.h"

void BoardBlock::Init(ingame_main& main, int32_t id, const BlockPlan& plan) {
  main_ = &main;
  id_ = id;
  type_ = originType_ = plan.type;
  tolls_ = plan.tolls;
  group_ = plan.group;
  campId_ = plan.campId;
  linkToward_ = plan.linkToward;
  activeMats_ = plan.activeMats;
  if (isProperty(*this)) maxGrade_ = static_cast<int32_t>(std::ranges::find(tolls_, 0) - tolls_.begin());
}

void BoardBlock::SetLink(BoardBlock* next, BoardBlock* prev, BoardBlock* by) {
  next_ = next;
  prev_ = prev;
  by_ = by;
}

const BoardBlock* BoardBlock::NextAtFirst() const {
  const bool isOpen = by_ && by_->type_ != BT_MAT && by_->type_ != BT_MAT_TOWER;
  return isOpen && !isCanon(*this) ? by_ : next_;
}

bool BoardBlock::IsEmpty() const {
  const Player* owner = main_->GetPlayer(owner_);
  return !owner || owner->Bankruptcy || IsGhost;
}

bool BoardBlock::IsEnemyBlock(int64_t playerId) const {
  return !IsEmpty() && !main_->IsSameTeam(owner_, playerId);
}

int64_t BoardBlock::GetToll(int32_t grade) const {
  // A grade above the highest costs what the highest does.
  const int32_t highest = std::max(maxGrade_, 1);
  return tolls_[std::clamp(grade, 1, highest) - 1];
}

double BoardBlock::GetMultiplyValue() const {
  const double percent = main_->GetBlockEnhanceAbilityValue(
      owner_, id_, Define::BLOCK_ENHANCE_ABILITY_TYPE::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE);
  return tollMultiplier(buffControl_._attachedBuffInfoList, percent, _ingameMapAbilityMaxTollValue);
}

void BoardBlock::SetOwner(int64_t owner) { ownerSet(*this, std::exchange(owner_, owner)); }

void BoardBlock::Reserve(int64_t owner, int32_t grade) {
  SetOwner(owner);
  SetGrade(grade, false);
  isReserved_ = true;
}

engine::Pending BoardBlock::SetOwnerAndGrade(int64_t owner, int32_t grade, bool isDowngrade,
                                             int32_t causeType) {
  const bool hadOwner = !std::exchange(isReserved_, false) && owner_ != -1;
  const bool wasEmpty = hadOwner && IsEmpty();
  IsGhost = false;
  SetOwner(owner);
  grade_ = grade;
  if (type_ == BT_DEAL) return msgGetBuilding(*this, owner, isDowngrade, causeType);
  if (type_ != BT_RESORT) return {};
  return hadOwner ? msgUpgradeResort(*this, owner, wasEmpty) : msgGetResort(*this, owner);
}

engine::Pending BoardBlock::ClearOwner() {
  engine::Pending shown = msgClearOwner(*this);
  IsGhost = isReserved_ = false;
  SetOwner(-1);
  grade_ = 0;
  return shown;
}

engine::Pending BoardBlock::Abandon() {
  IsGhost = true;
  engine::Pending shown = msgAbandoned(*this);
  buffControl_.ClearBuffByOwnerChange();
  SetOwner(-1);
  return shown;
}

engine::Pending BoardBlock::SetGrade(int32_t grade, bool upgrade) {
  grade = std::min(grade, maxGrade_);
  if (grade == grade_) return {};
  grade_ = grade;
  return upgrade ? msgUpgradeBuilding(*this, owner_) : engine::Pending();
}

void BoardBlock::ChangeBlockType(Type type) {
  type_ = type;
  main_->markType(*this);
  typeChanged(*this);
}

void BoardBlock::AddBlockAction(int64_t playerId, BlockAction action) const {
  actions_[playerId].push_back(std::move(action));
}

void BoardBlock::CastBlockAction(int64_t playerId) {
  const auto found = actions_.find(playerId);
  if (found == actions_.end()) return;
  const auto actions = std::exchange(found->second, {});  // one of them may add the next
  for (const BlockAction& action : actions) engine::guarded("block action", action);
}

bool BoardBlock::hasBuff(std::initializer_list<int32_t> types) const {
  return std::ranges::any_of(types, [&](int32_t type) { return buffControl_.GetBuffByType(type); });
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
  return std::ranges::any_of(buffControl_._attachedBuffInfoList, [](const BUFF_INFO& buff) {
    return (buff.buffType == BUFF_TYPE::BFT_WALL || buff.buffType == BUFF_TYPE::BFT_MAGIC_DOOR) &&
           buff.additionalData > 0;
  });
}

bool BoardBlock::IsDefenseBuyoutCity() const {
  return hasBuff({BUFF_TYPE::BFT_LIMIT_ACQUISITION_BLOCK, BUFF_TYPE::BFT_LM_DEFENSE_BUYOUT_ON_CITY}) ||
         IsDefenseBuyoutStealCity();
}
