// A theme's trait: which buffs of blocks have to be shown to their end before the next message is played.
#pragma once

struct P_GC_ADD_BUFF_TO_BLOCK;

struct BuffWaits {
  bool (*holdsMessages)(const P_GC_ADD_BUFF_TO_BLOCK&) = nullptr;
};
