// What the player is asked before a purchase, and told after it.
#pragma once

#include <functional>
#include <string>

#include "data/records/kinds.h"
#include "ui/yes_no_dialog.h"

namespace util {

// Whether to buy a product. There are two wordings: one sentence, which most shops use, and the product's name
// above the question.
std::string buyQuestion(const std::string& product);
std::string purchaseQuestion(const std::string& product);
// Questions about a purchase end with its price, in real money or in what the game counts.
std::string withPrice(const std::string& question, const std::string& price);
std::string withPrice(const std::string& question, ItemKind itemType, int64_t amount, int32_t itemInfoID = 0);
std::string boughtText(const std::string& product);  // its name, and that it was bought
void tellPurchase(const std::string& product, std::function<void()> then = {});

// Closes all popups, and whatever else `close` closes, because what they offer has ended or has another price by
// now. The player is told that.
void leaveChangedOffers(const std::function<void()>& close = {});

// The published chances of what is in a package; none for a reward that is no package.
POPUP_common_popup_resize_yes_no::GACHA_INFO oddsOfContents(const REWARD_ITEM_INFO& package);

}  // namespace util
