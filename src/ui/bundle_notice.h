#pragma once

#include "app/bundle_change.h"

void ShowBundleChangePopup();  // once, when there is something to tell and nothing holds it back
void releaseBundleNotice();    // allows the notice from now on, and shows one that has waited
