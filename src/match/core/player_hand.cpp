#include "match/core/player.h"

using engine::Pending;

Pending PlayerHand::OnlyDrawSkillCard(int32_t skillId, bool isSelected) {
  return msgOnlyDrawSkillCard(player_, skillId, isSelected);
}

Pending PlayerHand::TakeSkillCard(const TakenSkillCard& card, bool isInfinitySkill, bool isSelected) {
  ++skillCount_;
  if (isInfinitySkill) return msgTakeSkillCardByInfinity(player_, card);
  return isSelected ? msgApplySelectSkillCard(player_, card) : msgTakeSkillCard(player_, card);
}

Pending PlayerHand::AddedSkillCard() {
  ++skillCount_;
  return msgAddedSkillCard(player_);
}

Pending PlayerHand::RemoveSkillCard(int32_t place) {
  skillCount_ = std::max(skillCount_ - 1, 0);
  return msgRemoveSkillCard(player_, place);
}

Pending PlayerHand::ReturnSkillCard(const std::vector<int32_t>& places) {
  skillCount_ = std::max(skillCount_ - static_cast<int32_t>(places.size()), 0);
  return msgReturnSkillCard(player_, places);
}

Pending PlayerHand::ChangeSkillCard(const std::vector<int32_t>& places) {
  return msgChangeSkillCard(player_, places);
}

Pending PlayerHand::SelectSkillCard(const std::vector<TakenSkillCard>& offered, int32_t causeType) {
  return msgSelectSkillCard(player_, offered, causeType);
}
