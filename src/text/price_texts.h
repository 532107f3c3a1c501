// Prices in real money, in the player's currency; "" and 0 for an unknown tier.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct IAP_PACKAGE_INFO;

std::string GetPriceTierString(int32_t tier);
std::string GetPriceTierString(int32_t tier, int32_t multiple);  // the price of `multiple` pieces
// Products for less than a dollar have prices of their own.
std::string GetPriceTierString(int32_t displayPrice, std::string_view googleProductID);
std::string GetPriceTierString(const IAP_PACKAGE_INFO& package);
float GetPriceTier(int32_t tier);
int32_t GetPriceTier_MyCardPoint(int32_t tier);  // 0 in other stores
