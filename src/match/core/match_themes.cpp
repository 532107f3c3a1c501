#include "match/core/match_themes.h"

int32_t GetPirateSwordNumber(int32_t blockId) {
  return blockId < 7 ? 3 : blockId < 13 ? 4 : blockId < 19 ? 1 : 2;
}
