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

Pending PlayerHand::RemoveSkillCard(int32_t skillIdx) {
  skillCount_ = std::max(skillCount_ - 1, 0);
  return msgRemoveSkillCard(player_, skillIdx);
}

Pending PlayerHand::ReturnSkillCard(const std::vector<int32_t>& list) {
  skillCount_ = std::max(skillCount_ - static_cast<int32_t>(list.size()), 0);
  return msgReturnSkillCard(player_, list);
}

Pending PlayerHand::ChangeSkillCard(const P_GC_CHANGE_SKILLCARD& change) {
  return msgChangeSkillCard(player_, change);
}

Pending PlayerHand::SelectSkillCard(const std::vector<TakenSkillCard>& offered, int32_t causeType) {
  return msgSelectSkillCard(player_, offered, causeType);
}
