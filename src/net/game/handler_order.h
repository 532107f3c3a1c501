// The order in which the handlers of one message run (wire.h), where one of them needs it.
//
//   const net::OnMessage begun{[](const P_GC_GAME_START&) { ... }, net::afterOthers};
#pragma once

namespace net {

inline constexpr int afterOthers = 1;  // for a handler that uses what the others have changed

}  // namespace net
