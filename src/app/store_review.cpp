#include "app/store_review.h"

#include "app/game_global.h"

bool util::IsAppleReview() {
  const GameGlobal& global = GameGlobal::Instance();
  return global._versionServerType == VERSION_SERVER_TYPE::REVIEW && global.patch_review_hide;
}
