#include "rules/board/block.h"

#include "data/records/rows_map.h"
#include "rules/board/buff_turns.h"
#include "rules/board/rounding.h"
#include "rules/board/toll_multiplier.h"

Block::Block() = default;
Block::Block(Block&&) noexcept = default;
Block::~Block() = default;

int32_t Block::SetId(int32_t id) {
  if (id_ == -1) id_ = id;
  return id_;
}

void Block::SetOwner(int64_t id) {
  if (owner_ == -1) grade_ = 0;
  owner_ = id;
  ghostGrade_ = 0;
}

void Block::Abandon() {
  ghostGrade_ = grade_;
  Clear();
}

void Block::Clear() {
  std::erase_if(attachedBuffInfoList_, endsWithOwner);
  owner_ = -1;
  grade_ = -1;
}

bool Block::SetGrade(int32_t g) {
  const bool fits = g <= maxGrade_;
  grade_ = std::min(g, maxGrade_);
  return fits && g >= 0 && CurrentToll() > 0;
}

bool Block::Upgrade() {
  if (grade_ < 0 || grade_ >= maxGrade_ || grade_ + 1 >= std::ssize(tolls_) || tolls_[grade_ + 1] == 0)
    return false;
  ++grade_;
  return true;
}

void Block::SetPrices(const std::array<int64_t, 4>& tolls) {
  tolls_ = tolls;
  for (int32_t grade = 0; grade < std::ssize(tolls_); ++grade)
    if (tolls_[grade] > 0) maxGrade_ = grade;
}

int64_t Block::plainToll() const { return grade_ < 0 || grade_ >= std::ssize(tolls_) ? 0 : tolls_[grade_]; }

int64_t Block::CurrentToll() const {
  return util::GetMoneyFromDoubleType(static_cast<double>(plainToll()) * GetMultiplyValue());
}

int64_t Block::highestToll() const { return std::ranges::max(tolls_); }

double Block::GetMultiplyValue() const { return tollMultiplier(attachedBuffInfoList_); }

void Block::AddBuff(const BUFF_INFO& info) { attachedBuffInfoList_.push_back(info); }

void Block::RemoveBuff(int32_t buffType) {
  const BUFF_INFO* first = GetBuff(buffType);
  if (first)
    attachedBuffInfoList_.erase(attachedBuffInfoList_.begin() + (first - attachedBuffInfoList_.data()));
}

const BUFF_INFO* Block::GetBuff(int32_t buffType) const {
  const auto first = std::ranges::find(attachedBuffInfoList_, buffType, &BUFF_INFO::buffType);
  return first == attachedBuffInfoList_.end() ? nullptr : &*first;
}

void Block::UpdateBuff(int64_t triggerPlayerId) {
  passTurnOf(triggerPlayerId, attachedBuffInfoList_);
  std::erase_if(attachedBuffInfoList_, [](const BUFF_INFO& buff) { return buff.remainTurnCount == 0; });
}
