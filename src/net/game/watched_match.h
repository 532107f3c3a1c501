// Whether the relay may tell a match now. To somebody who watches none, it would begin one that isn't there.
#pragma once

namespace net {

inline constinit bool (*isMatchWatched)() = [] { return true; };

}  // namespace net
