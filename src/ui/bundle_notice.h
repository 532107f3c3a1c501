#pragma once

#include "app/bundle_change.h"

void ShowBundleChangePopup();  // once, when there is something to tell and nothing holds it back
void releaseBundleNotice();    // from now on; shows what has waited
