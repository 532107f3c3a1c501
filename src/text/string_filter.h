// Finds banned words in what players write, whatever blanks, signs and digits stand between their letters.
#pragma once

#include <set>
#include <string>
#include <string_view>

class StringFilter {
 public:
  // Lists of one word or sign a line. A missing one is empty.
  void LoadBanList(std::string_view filterPath, bool isChat);
  void LoadSpecialCharacter(std::string_view filterPath);

  // Turns full-width letters into ordinary ones. Then either puts "#" for each letter of a banned word, or
  // leaves the text alone and returns the longest banned word; of equal ones, the first. One with
  // digits between its letters is only returned when there is no other.
  std::string FilteringEntireChat(std::string& chat, bool isChat, bool replace) const;

 private:
  struct BanList {
    std::set<std::u32string, std::less<>> words;
    size_t longest = 0;
  };

  BanList chatWords_, nicknameWords_;
  std::set<char32_t> specialCharList_;
};
