/*
 * Ties ownPhotoAddress to GetProfileImage, passing the function itself, not its result.
 */
#include "items/player_display.h"
#include "platform/front/tessly_controller.h"

namespace {
const engine::Fill photo{ownPhotoAddress, TesslyController::GetProfileImage};
}
