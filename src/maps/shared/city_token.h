// A theme whose players have a few things to put on a city, such as freezes or tickets: the button with their
// count, the pick of the city, and the sign that the others see meanwhile.
#pragma once

#include "maps/shared/theme_button.h"
#include "maps/shared/theme_picks.h"
#include "match/core/ingame_main.h"
#include "match/core/theme.h"

// What the server has told whoever plays at this device. Each theme derives its own, for main.state<T>().
struct CityTokens {
  struct Stock {
    bool enableUse = false;
    int32_t enableCount = 0;
  };
  std::map<int64_t, Stock> told;
};

template <class Tokens, class Message>
engine::Routine storeCityTokens(ingame_main& main, Message p) {
  if (main.IsLocalPlayer(p.playerID)) main.state<Tokens>().told[p.playerID] = {p.enableUse, p.enableCount};
  co_return;
}

class CityTokenTheme : public MatchTheme {
 protected:
  struct Rules {
    const CityTokens* tokens;
    int32_t countAtStart;  // shown until the server tells
    BlockPick pick;
    std::string waiting;                  // the key of the others' sign
    std::string cannotTitle, cannotText;  // the keys of the toast when none of those left can be used
    void (*send)(int32_t blockId);
  };
  void setUp(Rules rules);  // in created()
  virtual std::string iconOf(const Player& player) const = 0;
  virtual void pickBegins(const Player& player) = 0;
  virtual void pickEnds(bool isUsed) = 0;  // false: no city was chosen
  void tellPickIsOver() const;             // to the others, whose sign goes

 private:
  void addButtons();
  void addButton(const Player& player);
  void showCounts() const;
  CityTokens::Stock stockOf(int64_t playerID) const;
  bool isUsable(int64_t playerID) const;
  engine::Routine use(int64_t playerID);
  void refuse(int64_t playerID) const;
  void refuseBusy(int64_t playerID) const;
  std::string overStatus() const { return "CANCEL_" + rules_.pick.status; }

  Rules rules_{};
  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
  engine::Ref<engine::Object> sign_;
};
