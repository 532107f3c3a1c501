// How an upgrade has gone, stamped over the item with light and sound.
//
//   co_await collection::showOutcome(pivot, Outcome::great);  // a tap or the back key cuts it short
#pragma once

#include "engine/object.h"

namespace collection {

enum class Outcome { success, great, excellent, failure };
Outcome outcomeOf(int32_t enchantType);  // of a reply: a Define::CHARACTER_ENCHANT_TYPE, for equipment too

// The stamp below `place`, made at the first call and playing from its start; it stays until it is hidden.
// Without a `title` it says "Success!", "Great!", "Excellent!" or "Failed".
engine::Object& stampOutcome(engine::Object& place, Outcome outcome, std::string_view title = {});
void hideOutcome(engine::Object& place);

// The stamp for a second and a half, over the screen that takes no other touch meanwhile. Answers whether it
// was skipped.
engine::Task<bool> showOutcome(engine::Ref<engine::Object> place, Outcome outcome, std::string title = {});

}  // namespace collection
