// The forms are chosen while a text is filled.
#include "text/word_forms.h"

#include <gtest/gtest.h>

#include "text/format.h"

// Some cases by rule: "300K" ends in a single letter after a digit, so K is spelt out and ends in
// a vowel. "Apple" drops its silent e and ends in l, which takes "로" like a vowel. In "카드
// (5장)![-]" the code, the sign, the bracket and the space are stripped in turn, leaving 드.
TEST(WordForms, ChoosesTheKoreanParticle) {
  const struct {
    const char *text, *name, *filled;
  } cases[] = {
      {"{0}을(를) 받았어요", "알", "알을 받았어요"},
      {"{0}을(를) 받았어요", "카드", "카드를 받았어요"},
      {"{0}이(가) {0}은(는) {0}과(와) {0}와(과)", "곰", "곰이 곰은 곰과 곰과"},
      {"{0}이(가) {0}은(는) {0}과(와) {0}와(과)", "여우", "여우가 여우는 여우와 여우와"},
      {"{0}(으)로", "부산", "부산으로"},
      {"{0}(으)로", "서울", "서울로"},
      {"{0}(으)로", "제주", "제주로"},
      // Signs, brackets and colour codes are silent.
      {"\"{0}\"은(는)", "곰", "\"곰\"은"},
      {"[ff0000]{0}[-]을(를)", "카드 (5장)!", "[ff0000]카드 (5장)![-]를"},
      {"{0}을(를)", "(곰)", "(곰)을"},
      // Digits and Latin letters as they are read.
      {"{0}이(가)", "여우3", "여우3이"},
      {"{0}이(가)", "곰2", "곰2가"},
      {"{0}(으)로", "7", "7로"},
      {"{0}(으)로", "10", "10으로"},
      {"{0}을(를)", "5M", "5M을"},
      {"{0}을(를)", "300K", "300K를"},
      {"{0}을(를)", "50%", "50%를"},
      {"{0}은(는)", "Kim", "Kim은"},
      {"{0}은(는)", "Anna", "Anna는"},
      {"{0}은(는)", "Jack", "Jack은"},
      {"{0}은(는)", "Mike", "Mike는"},
      {"{0}(으)로", "Apple", "Apple로"},
      // Nobody can tell.
      {"{0}을(를)", "", "을(를)"},
      {"{0}을(를)", "李", "李을(를)"},
      {"{0}을(를)", "{0}", "{0}을(를)"},
      // What players write stays as it is.
      {"{0}", "곰을(를)", "곰을(를)"},
  };
  // The name is printed on failure, since several cases share one text.
  for (const auto& [text, name, filled] : cases) EXPECT_EQ(text::format(text, name), filled) << name;
}

TEST(WordForms, ChoosesThePlural) {
  // Only a lone 1 is singular: in "21" and "1,001" another digit stands before the last 1, in
  // "0.1" a point, and in "1K" a letter follows. "Name(s)" has no number before it, so both forms
  // stay.
  const struct {
    const char *text, *number, *filled;
  } cases[] = {
      {"{0} turn(s) left", "1", "1 turn left"},
      {"{0} turn(s) left", "21", "21 turns left"},
      {"{0} more match(es)", "1", "1 more match"},
      {"{0} more match(es)", "0", "0 more matches"},
      {"[FFFFFF]{0}[-] city(ies)", "1", "[FFFFFF]1[-] city"},
      {"{0} city(ies)", "1,001", "1,001 cities"},
      {"{0} point(s)", "1K", "1K points"},
      {"{0} point(s)", "0.1", "0.1 points"},
      {"{0} point(s)", "{0}", "{0} point(s)"},
      {"Name(s): {0}", "1", "Name(s): 1"},
  };
  for (const auto& [text, number, filled] : cases) EXPECT_EQ(text::format(text, number), filled);
}
