// Tells the player what came on top of a purchase: a queued toast for each of the bonus's rewards.
#pragma once

struct PRODUCT_BONUS_INFO;

void showBonusToasts(const PRODUCT_BONUS_INFO& bonus);
