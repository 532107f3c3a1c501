#include "scenes/ingame_loading.h"

#include "engine/log.h"
#include "engine/object.h"

void IngameLoading::Show() { object().setActive(true); }
void IngameLoading::ShowNationalWar() { engine::notBuilt("IngameLoading.ShowNationalWar"); }
void IngameLoading::ShowRun() { engine::notBuilt("IngameLoading.ShowRun"); }
