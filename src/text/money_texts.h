// Amounts in the units of the player's language: 12M 345K, 12억 3456만.
#pragma once

#include <cstdint>
#include <string>

#include "data/records/kinds.h"

class MoneyTexts {
 public:
  // Texts for bitmap fonts bear the letters A to F, which those fonts draw as the unit signs.
  static std::string GetStringFromMoney(int64_t money, bool forBMFont = false);        // two units at most
  static std::string GetSimpleStringFromMoney(int64_t money, bool forBMFont = false);  // one unit
  static std::string GetStringFromRaidPoint(int64_t raidPoint, bool fromBMFont = false);
  static std::string GetStringFromJackpotMoney(int64_t money, bool forBMFont = false);

  static std::string GetStringThousandMarking(int64_t longValue);
  static std::string GetOrdinalNumber(int64_t num);  // "1,002nd"; without an ending in East Asian languages

  // Money and points, which are written as amounts; other items are counted in pieces.
  static bool IsAmount(ItemKind itemType);
  // How counts of an item type are written: " {0}" or " x{0}"; behind its name: "{0} {1}" or "{0} x{1}".
  static std::string GetFormatString(ItemKind type);
  static std::string GetFormatString2(ItemKind type);
};
