// Matches on this device: two people who share it.
#pragma once

#include "app/room_state.h"

enum class LocalMatchKind { two };
LocalMatch localMatch(LocalMatchKind kind);

void beginLocalMatch(const LocalMatch& match);
