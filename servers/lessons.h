#pragma once

#include "servers/player.h"

namespace servers {

bool isLessonOver(Player& player, std::string_view lesson);  // heard, skipped, or it can't begin any more

}  // namespace servers
