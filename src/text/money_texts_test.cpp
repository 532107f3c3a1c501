/*
 * Pins down how amounts are written in each language and for both kinds of font. Most tests pass a
 * writer to check, which sets the language for each row and calls the writer once for plain text
 * and once for a bitmap font. Short amounts and ordinals have other signatures and run loops of
 * their own. The cases gather around cut-off digits, empty groups and the ends of the number
 * range.
 */
#include "text/money_texts.h"

#include <gtest/gtest.h>

#include "text/short_amount.h"
#include "text/test_texts.h"

namespace {

using Language = ResourceManager::LANGUAGE_TYPE;
constexpr auto KR = Language::LT_KOREAN, EN = Language::LT_ENGLISH, JP = Language::LT_JAPANESE,
               CS = Language::LT_CHINESE, CT = Language::LT_TAIWAN;

struct Case {
  int32_t language;
  int64_t amount;
  // Without a fourth value a row expects the same text for both fonts. This relies on text being
  // declared first, because members are initialised in that order.
  std::string text, forBitmapFont = text;
};

// A function pointer carries no default arguments, so the font flag is passed explicitly in both
// calls.
void check(std::string (*write)(int64_t, bool), std::initializer_list<Case> cases) {
  const TestTexts none;
  for (const Case& one : cases) {
    // Each row sets its own language, so rows can be moved or removed freely.
    ResourceManager::SetLangType(one.language);
    EXPECT_EQ(write(one.amount, false), one.text) << one.amount;
    EXPECT_EQ(write(one.amount, true), one.forBitmapFont) << one.amount;
  }
}

// English skips an empty group, as in 1B 5K, while Korean stops at one: 10,000,000,500,000,000 has
// nothing in the group after 1경 and drops the rest. INT64_MIN makes sure the sign is removed
// without overflow.
TEST(MoneyTexts, TwoUnitsOfMoney) {
  // The simplified Chinese rows show the joined unit both alone, as 5万亿, and split by a following
  // group, as 5万 3000亿. Taiwan has a single word for the same trillion.
  check(&MoneyTexts::GetStringFromMoney, {{EN, 0, "0"},
                                          {EN, 999, "999"},
                                          {EN, 1500, "1K", "1D"},
                                          {EN, 1234567, "1M 234K", "1C 234D"},
                                          {EN, 1000005000, "1B 5K", "1B 5D"},
                                          {EN, -2500, "-2K", "-2D"},
                                          {EN, INT64_MIN, "-9AA 223Q", "-9F 223E"},
                                          {KR, 9999, "9999"},
                                          {KR, 12345, "1만", "1C"},
                                          {KR, 123456789, "1억 2345만", "1B 2345C"},
                                          {KR, 10000000500000000, "1경", "1D"},
                                          {CS, 5000000000000, "5万亿", "5CB"},
                                          {CS, 5300000000000, "5万 3000亿", "5C 3000B"},
                                          {CT, 5000000000000, "5兆", "5A"},
                                          {JP, 300000000, "3億", "3B"}});
}

// Amounts smaller than the first unit show a zero with that unit instead of their digits, and
// 2,500,000 is cut to 2M. With one unit, the Chinese 5.3 trillion keeps both words, since no
// second group follows.
TEST(MoneyTexts, OneUnitOfMoney) {
  check(&MoneyTexts::GetSimpleStringFromMoney, {{EN, 500, "0K", "0D"},
                                                {EN, 2500000, "2M", "2C"},
                                                {EN, -2500000, "-2M", "-2C"},
                                                {EN, 2000000000000000, "2Q", "2E"},
                                                {KR, 5000, "0만", "0C"},
                                                {CS, 5300000000000, "5万亿", "5CB"}});
}

TEST(MoneyTexts, AmountsForSmallSigns) {
  const TestTexts none;
  // The decimal disappears when it is zero or when the unit counts 100 or more. Thus 400 is 4
  // tenths of a thousand and reads 0.4, 9,960,000 rounds up to 10, and 128,400,000 loses its 4.
  // Korean 1,800,000 is 180 ten thousands. The unit is a letter in every row.
  for (const auto& [language, amount, written] :
       std::initializer_list<std::tuple<int32_t, int64_t, std::string>>{{EN, 720000, "720D"},
                                                                        {EN, 1800000, "1.8C"},
                                                                        {EN, 1849000, "1.8C"},
                                                                        {EN, 7000000, "7C"},
                                                                        {EN, 9960000, "10C"},
                                                                        {EN, 12800000, "12.8C"},
                                                                        {EN, 128400000, "128C"},
                                                                        {EN, 400, "0.4D"},
                                                                        {KR, 1800000, "180C"},
                                                                        {KR, 120000000, "1.2B"}}) {
    ResourceManager::SetLangType(language);
    EXPECT_EQ(text::shortAmount(amount), written);
  }
}

// Raid points have no space between their parts, and the digits below the smallest unit can be the
// second part, as in 5B1. A trillion turns into its letter, but 2Q stays the same in both fonts.
// Chinese trillions are not joined here and use 兆.
TEST(MoneyTexts, RaidPointsInTwoParts) {
  check(&MoneyTexts::GetStringFromRaidPoint, {{EN, 0, "0"},
                                              {EN, -5000, "-5000"},
                                              {EN, 999, "999"},
                                              {EN, 12345, "12K345", "12D345"},
                                              {EN, 5000000001, "5B1"},
                                              {EN, 1002003004, "1B2M", "1B2C"},
                                              {KR, 123456789, "1억2345만", "1B2345C"},
                                              {KR, 20000000000000000, "2경", "2D"},
                                              {EN, 2000000000000, "2T", "2A"},
                                              {EN, 2000000000000000, "2Q", "2Q"},
                                              {CS, 5000000000000, "5兆", "5A"}});
}

// The first row is one short of a trillion and so keeps all its digits; 1,234 trillion shows that
// the count in front of the unit has separators too.
TEST(MoneyTexts, JackpotsInTrillions) {
  check(&MoneyTexts::GetStringFromJackpotMoney, {{EN, 999999999999, "999,999,999,999"},
                                                 {EN, 1234000000000000, "1,234T", "1,234A"},
                                                 {EN, -5, "-5"},
                                                 {CS, 1234000000000000, "1,234万亿", "1,234CB"}});
}

TEST(MoneyTexts, Ordinals) {
  const TestTexts none;
  // The numbers 11 to 13 and 111 take "th" although they end in 1, 2 or 3, whereas 21 goes back to
  // "st".
  const std::pair<int64_t, const char*> cases[] = {
      {1, "1st"},   {2, "2nd"},   {3, "3rd"},   {4, "4th"},     {11, "11th"},
      {12, "12th"}, {13, "13th"}, {21, "21st"}, {111, "111th"}, {1002, "1,002nd"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(StringManager::GetOrdinalNumber(number), text);
  // The loop above runs in the language that TestTexts starts with, so the switch to Korean has to
  // come after it. Korean keeps the separators but has no ending.
  ResourceManager::SetLangType(KR);
  EXPECT_EQ(StringManager::GetOrdinalNumber(1002), "1,002");
}

}  // namespace
