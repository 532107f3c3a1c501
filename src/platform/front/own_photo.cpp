#include "items/player_display.h"
#include "platform/front/tessly_controller.h"

namespace {
const OwnPhoto registered{TesslyController::GetProfileImage};
}
