// The question whether to go on with a lesson, which the back key opens and closes.
#pragma once

#include <functional>

#include "engine/object.h"

// Binds the buttons of the template "Prefab/TUTORIAL_POPUP_CONTINUE", which is hidden until it is asked.
void bindContinueQuestion(engine::Object& question, engine::Component& owner, std::function<void()> leave);
