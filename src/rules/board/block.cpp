#include "rules/board/block.h"

#include "data/records/rows_map.h"
#include "rules/board/toll_multiplier.h"
#include "rules/play_rules.h"

Block::Block() = default;
Block::Block(Block&&) noexcept = default;
Block::~Block() = default;

int32_t Block::SetId(int32_t id) {
  if (_id == -1) _id = id;
  return _id;
}

void Block::SetOwner(int64_t id) {
  if (_owner == -1) _grade = 0;
  _owner = id;
  _ghostGrade = 0;
}

void Block::Abandon() {
  _ghostGrade = _grade;
  Clear();
}

void Block::Clear() {
  _owner = -1;
  _grade = -1;
}

bool Block::SetGrade(int32_t g) {
  const bool fits = g <= _maxGrade;
  _grade = std::min(g, _maxGrade);
  return fits && g >= 0 && CurrentToll() > 0;
}

bool Block::Upgrade() {
  if (_grade < 0 || _grade >= _maxGrade || _tolls[_grade + 1] == 0) return false;
  ++_grade;
  return true;
}

void Block::SetPrices(const std::array<int64_t, 4>& tolls) {
  _tolls = tolls;
  for (int32_t grade = 0; grade < std::ssize(_tolls); ++grade)
    if (_tolls[grade] > 0) _maxGrade = grade;
}

int64_t Block::plainToll() const { return _grade < 0 || _grade >= std::ssize(_tolls) ? 0 : _tolls[_grade]; }

int64_t Block::CurrentToll() const {
  return util::GetMoneyFromDoubleType(static_cast<double>(plainToll()) * GetMultiplyValue());
}

int64_t Block::highestToll() const { return std::ranges::max(_tolls); }

double Block::GetMultiplyValue() const { return tollMultiplier(_attachedBuffInfoList); }

void Block::AddBuff(const BUFF_INFO& info) { _attachedBuffInfoList.push_back(info); }

void Block::RemoveBuff(int32_t buffType) {
  const BUFF_INFO* first = GetBuff(buffType);
  if (first)
    _attachedBuffInfoList.erase(_attachedBuffInfoList.begin() + (first - _attachedBuffInfoList.data()));
}

const BUFF_INFO* Block::GetBuff(int32_t buffType) const {
  const auto first = std::ranges::find(_attachedBuffInfoList, buffType, &BUFF_INFO::buffType);
  return first == _attachedBuffInfoList.end() ? nullptr : &*first;
}

void Block::UpdateBuff(int64_t triggerPlayerId) {
  std::erase_if(_attachedBuffInfoList, [&](BUFF_INFO& buff) {
    if (buff.remainTurnCount < 0) return false;
    if (buff.triggerPlayerId == triggerPlayerId) --buff.remainTurnCount;
    return buff.remainTurnCount <= 0;
  });
}
