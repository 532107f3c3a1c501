// What the lobby's panels do alike.
#pragma once

#include "app/scene_kind.h"
#include "lobby/lobby_feeds.h"
#include "ui/kit.h"

namespace hub {

void onTap(engine::Object& thing, std::function<void()> tapped);
void show(engine::Object& parent, std::string_view path, bool on);
void write(engine::Object& parent, std::string_view path, std::string_view text);
std::string timeUntil(int64_t end);  // in days while more than one is left
void showLevelLock(engine::Object& button, SceneKind scene, int32_t content);

// The registered buttons of a place, below its object. `refreshButtons` answers those that are shown,
// in their template's order.
void bindButtons(LobbyPlace place, engine::Object& parent);
std::vector<engine::Ref<engine::Object>> refreshButtons(LobbyPlace place, engine::Object& parent);

// Counts down to `end` in the button's "lb_time", and has the lobby refreshed once there is none any more.
void countOffersDown(engine::Object& button, std::optional<int64_t> (*end)());

// A burst of stars, once no popup hides it.
engine::Routine celebrate(engine::Ref<engine::Object> effect);

}  // namespace hub
