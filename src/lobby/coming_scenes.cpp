// The rules of scenes whose controllers are still to come. Each line moves beside its controller.
#include "app/scene_flow.h"

namespace {

using SCENE = SceneFlow::SCENE;

int32_t miniGames() { return SCENE::SCENE_MINIGAME; }

const SceneRegistration rules[] = {
    {SCENE::SCENE_MINIGAME_PENALTY, {.backTo = miniGames}},
};

}  // namespace
