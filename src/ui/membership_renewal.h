// What happens to open windows when the month's membership ends and the next one begins.
#pragma once

#include <functional>

namespace engine {
class Component;
}

namespace util {

// Closes a window whose contents hold for this month only. `isTold`: the player is told why.
void closeWhenMembershipRenews(engine::Component& window, std::function<void()> close, bool isTold = true);

}  // namespace util
