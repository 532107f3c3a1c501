// What the lobby's panels do alike.
#pragma once

#include "lobby/lobby_feeds.h"
#include "ui/kit.h"

namespace hub {

void onTap(engine::Object& thing, std::function<void()> tapped);
void show(engine::Object& parent, std::string_view path, bool on);
void write(engine::Object& parent, std::string_view path, std::string_view text);
void showLevelLock(engine::Object& button, int32_t scene, int32_t content);

// The registered buttons of a place, below its object. A refresh answers those that are shown, in order.
void bindButtons(LobbyPlace place, engine::Object& parent);
std::vector<engine::Ref<engine::Object>> refreshButtons(LobbyPlace place, engine::Object& parent);

// Counts down to the first offer's end in the button's "lb_time", and then has the lobby refreshed.
void countOffersDown(engine::Object& button, int64_t shownEnd, int64_t firstEnd);

// A burst of stars, once no popup hides it.
engine::Routine celebrate(engine::Ref<engine::Object> effect);

}  // namespace hub
