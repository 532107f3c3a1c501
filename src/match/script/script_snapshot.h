// What the server would tell a client that comes back now, made from what the client knows.
#pragma once

#include <memory>

class ingame_main;
struct P_GC_CONTINUE_DATA_INFO;

std::unique_ptr<P_GC_CONTINUE_DATA_INFO> snapshotOf(ingame_main& main);
