#include "items/cards/tournament_card.h"

#include "engine/broker.h"
#include "ui/template_class.h"
#include "ui/ui_events.h"

using Cell = ITEM_skillcard_tournament_list;

namespace {
const TemplateClass<Cell> registered{"ITEM_skillcard_tournament_list", "SKILLCARD_SMALL_LIST"};
}

void Cell::InitializeTournament(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex) {
  Initialize(Type::SKILL_TOURNAMENT, std::move(skillCard), slotIndex);
  _equipSlotIndex = slotIndex;
  ClearDropPossibleType();
  RegisterDropPossibleType(Type::SKILL_TOURNAMENT);
}

void Cell::InvokeSwapCallback(Cell* origin) {
  if (const Swap swap = onSwapCallback_; origin && swap) swap(*this, *origin);
}

void Cell::onDragStart() {
  ITEM_skillcard_small_list::onDragStart();
  publish(EVENT_TOURNAMENT_EQUIP_ITEM_DRAG{true});
}

void Cell::onDragEnd() {
  ITEM_skillcard_small_list::onDragEnd();
  publish(EVENT_TOURNAMENT_EQUIP_ITEM_DRAG{false});
}

// While the copy is being dragged, the place still shows its card.
void Cell::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  items::setAlpha(object(), 0.5f);
  object().setPosition(object().position() + engine::Vec3{0, 30, 0});
  if (const auto origin = original.get<Cell>()) origin->SetHighlight(true);
}

void Cell::OnFinishMoveSpring() {
  ITEM_skillcard_small_list::OnFinishMoveSpring();
  SetHighlight(false);
}

void Cell::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  const auto origin = OriginItem() ? OriginItem()->object().get<Cell>() : nullptr;
  ITEM_skillcard_small_list::ProcessOnDragDropRelease(targetItem);
  if (auto* target = dynamic_cast<Cell*>(targetItem)) target->InvokeSwapCallback(origin.get());
}
