// What the player didn't ask for and is told only once. A dialog takes the place of the one that is open, so news
// wait for each other and for any other dialog, and come back when one has taken their place. During a match and
// while a mini game runs they wait, too.
#pragma once

#include "engine/object.h"
#include "ui/popup_info.h"

void tellNews(PopupInfo news);  // a dialog or any other popup; dropped once it isn't wanted any more

// For what can't wait. A message whose place it takes is told again afterwards.
engine::Ref<engine::Object> tellAtOnce(PopupInfo urgent);

bool mustDialogsWait();  // another one would give way, or there is no room
