// What the player is asked before a purchase, and told after it.
#pragma once

#include <functional>
#include <string>

namespace util {

std::string purchaseQuestion(const std::string& product);  // its name, and whether to buy it
void tellPurchase(const std::string& product, std::function<void()> then = {});

}  // namespace util
