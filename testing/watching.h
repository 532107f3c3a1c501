// With $PAVLEK_WINDOW=1 and a display, a test is also drawn in a window, as players have it.
#pragma once

namespace watching {

void afterFrame();

}  // namespace watching
