// What the tabs that improve a card have in common.
#pragma once

#include "collection/cards/gui_skill.h"
#include "ui/yes_no_dialog.h"

namespace cards {

using Question = POPUP_common_popup_resize_yes_no;

// The card that is worked on. It can't be dragged; a tap does `onTap`, or else shows what the card can do.
ITEM_skillcard_large_list_new& showTarget(engine::Object& place, Card card, std::function<void()> onTap = {});

void makeDropArea(engine::Object& area, GUIRuvDragDropItem::Type type);
// The card that was dropped on that area; none for one that is on an expedition, which the player is told.
Card droppedOn(const engine::Object& area, const GUIRuvDragDropItem& source,
               const GUIRuvDragDropItem* target);

PopupInfo question(std::string message, std::any arg);

bool hasBenefit(int32_t benefitsType);
// Asks, and offers to pay with the membership's points. Answers whether the points are to pay; nothing when
// the player declines.
engine::Task<std::optional<bool>> askWithPoints(UIRootEx& asker, std::string message,
                                                Question::MEMBERSHIP_BENEFITS benefits);

// Tells the player that this card was made and is now theirs.
engine::Ref<engine::Object> announceCard(UIRootEx& screen, int32_t skillId);

}  // namespace cards
