/*
 * Sends the server's texts and log lines one after another and checks which of them the local
 * player, number 1, gets to read.
 */
#include "match/talk/test_talk.h"

namespace {

TEST_F(TableTalk, TheServersTextsReachWhomTheyAreFor) {
  begin();
  int count = 0;
  for (const auto& [line, isShown] : std::vector<std::pair<std::string, bool>>{
           {"SHOW_STRINGKEY_POPUP playerID=2 _popupType=0 _titleIndex=Log _descIndex=news", true},
           {"SHOW_STRINGKEY_POPUP playerID=2 _popupType=1 _titleIndex=Log _descIndex=news", false},
           {"SHOW_STRINGKEY_POPUP playerID=1 _popupType=3 _titleIndex=Log _descIndex=news", true},
           {"SHOW_STRINGKEY_POPUP playerID=1 _popupType=5 _titleIndex=INGAME_UI_ROOT _descIndex=news", false},
           {"LOG log=news", true},
           {"LOG log=\"[gp] Player: 2 news\"", false},
           {"LOG log=\"[gp] Player: 1 news mqrs\"", true},
           {"LOG log=\"[gp] Player: 12 news\"", false},
           {"LOG log=\"[gp] Player: 12 news Player: 1\"", true},
           {"LOG log=\"Masquerade news\"", false}}) {
    // The number makes each text unique, so that a match cannot come from an earlier case.
    const std::string word = "news" + std::to_string(++count);  // a toast that has gone keeps its text
    play(std::string(line).replace(line.find("news"), 4, word));
    pass(0.3);
    EXPECT_EQ(reads(word), isShown) << line;
    // The toasts last two seconds; this lets one go before the next case begins.
    pass(3);
  }
}

}  // namespace
