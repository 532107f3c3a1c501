/*
 * The tabs that improve a card share these helpers for showing it, taking a dropped card, asking
 * questions and announcing a new card. makeDropArea gives an area the component that droppedOn
 * later expects as its target.
 */
#include "collection/cards/upgrade_parts.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/info/reward_alerts.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace cards {

ITEM_skillcard_large_list_new& showTarget(engine::Object& place, Card card, std::function<void()> onTap) {
  auto& view = ITEM_skillcard_large_list_new::at(place);
  view.Initialize(std::move(card));
  view.interactable = view.UsePressToDrag = false;
  // The handler is replaced only when an action is given, so an empty function is never stored and
  // called.
  if (onTap) view._clickCb = [onTap](auto&) { onTap(); };
  return view;
}

void makeDropArea(engine::Object& area, GUIRuvDragDropItem::Type type) {
  auto& target = area.getOrAdd<GUIRuvDragDropItem>();
  target.Initialize(type, 0);
  target.interactable = false;
}

Card droppedOn(const engine::Object& area, const GUIRuvDragDropItem& source,
               const GUIRuvDragDropItem* target) {
  // The target must sit on this very area; otherwise cardOf isn't called and the result is null.
  const Card card = target && &target->object() == &area ? cardOf(source) : nullptr;
  return card && !refused(whyNotPick(*card, false)) ? card : nullptr;
}

PopupInfo question(std::string message, std::any arg) {
  return {.popupType = PopupType::OKCANCEL, .message = std::move(message), .arg = std::move(arg)};
}

bool hasBenefit(int32_t benefitsType) {
  return global().UserMembershipInfo.GetBenefits(benefitsType) != nullptr;
}

engine::Task<std::optional<bool>> askWithPoints(UIRootEx& asker, std::string message,
                                                Question::MEMBERSHIP_BENEFITS benefits) {
  // The callback is copied along with the popup's argument, so flag and coroutine share the bool
  // by pointer. It must be set before question() copies `benefits`.
  const auto usesPoints = std::make_shared<bool>(false);
  benefits.useMembershipOk = [usesPoints](bool ticked) { *usesPoints = ticked; };
  if (!co_await asker.confirm(question(message, benefits))) co_return std::nullopt;
  co_return *usesPoints;
}

engine::Ref<engine::Object> announceCard(UIRootEx& screen, int32_t skillId) {
  using Alert = POPUP_complete_popup_reward_alert;
  const auto popup =
      screen.open({.popupType = PopupType::COMPLETE_REWARD_INFO,
                   .arg = RewardAlertArg{{Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, skillId, 1, {}, {}}}});
  // If no popup opened, the label is left alone and the caller gets the empty reference.
  if (const auto alert = popup ? popup->get<Alert>() : nullptr)
    alert->SelectGuildLabel(Alert::Guide::EditionCard, true);
  return popup;
}

}  // namespace cards
