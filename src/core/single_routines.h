// Routines of which a host runs only one at a time: a count-down that begins anew whenever its data change.
//
//   util::StartSingleRoutine(*this, "CoCountDown", CoCountDown(end));
#pragma once

#include "engine/component.h"

namespace util {

// Ends the one that `host` last started under that kind.
engine::RoutineHandle StartSingleRoutine(engine::Component& host, std::string_view kind,
                                         engine::Routine routine);
void StopSingleRoutine(const engine::Component& host, std::string_view kind);
void ClearSingleRoutines();  // forgets them all; they run on

}  // namespace util
