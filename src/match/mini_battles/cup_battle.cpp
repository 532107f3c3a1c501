// The prize lies under one of two cups, and everybody picks one.
#include "match/mini_battles/mini_battle_popup.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/grid.h"

using engine::Routine;

namespace {

std::string sideOf(int32_t cup) { return cup == 1 ? "right" : "left"; }
std::string cupAt(int32_t cup) { return "art_1_panel/pivot_" + sideOf(cup) + "/select_cup"; }
std::string pickersOf(int32_t cup) {
  return cup == 1 ? "art_1_panel/portrait_select_02" : "art_1_panel/portrait_select_01";
}

class popup_mini_battle_trickery : public popup_mini_battle {
 public:
  void Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) override;
  Routine Show() override;
  Routine SelectIndex(int32_t select) override;
  Routine ProcessResult(P_GC_MINI_BATTLE_RESULT result) override;

 private:
  bool mayChoose() const override { return !isOnlooker(); }
  void layOut(const std::string& holder) const;

  std::map<int64_t, std::string> cards_;  // the name of a player's card, the same in all three rows of cards
};
const TemplateClass<popup_mini_battle_trickery> registered{"popup_mini_battle_trickery",
                                                           "INGAME_POPUP_MINIBATTLE_GOLDCOW"};

void popup_mini_battle_trickery::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  popup_mini_battle::Init(stage, message);
  RegisterCoinEvent({part(cupAt(0) + "/cup/select_outline"), part(cupAt(1) + "/cup/select_outline")});
  const std::string all = "art_1_panel/participant";
  for (const auto& player : main()._players) {
    if (player->Bankruptcy) continue;
    const std::string card = "/grid/player_" + std::to_string(cards_.size() + 1);
    cards_[player->PlayerID()] = card;
    for (const std::string& row : {all, pickersOf(0), pickersOf(1)})
      SetPlayerPortrait(*player, part(row + card + "/pivot/player_portrait"),
                        part(row + card + "/pivot/Label"));
    show(all + card, true);
  }
  layOut(all);
  write("art_2_panel/reward_txt/num",
        strings().Format("new_minibattle_str_2", {std::to_string(mapReward())}));
}

void popup_mini_battle_trickery::layOut(const std::string& holder) const {
  if (const auto grid = util::GetComponent<widget::Grid>(object(), holder + "/grid")) grid->reposition();
}

Routine popup_mini_battle_trickery::Show() {
  co_await play("minibattle_goldcow_in");
  show("art_1_panel/select_cup_alert", mayChoose());
  enableChoices(mayChoose());
  startClock();
}

// A choice that the server has made for the player is sent back as well.
Routine popup_mini_battle_trickery::SelectIndex(int32_t select) {
  if (isOnlooker()) co_return;
  select_ = select;
  endChoosing();
  play(cupAt(select), "cup_select_" + sideOf(select));
  play(cupAt(1 - select), "cup_unselect_" + sideOf(1 - select));
  show("art_1_panel/waiting_player_alert", true);
  show("art_1_panel/select_cup_alert", false);
  main().OnMiniBattleSelect(select);
}

Routine popup_mini_battle_trickery::ProcessResult(P_GC_MINI_BATTLE_RESULT result) {
  for (const char* gone :
       {"art_1_panel/waiting_player_alert", "art_1_panel/select_cup_alert", "art_1_panel/participant"})
    show(gone, false);
  const int32_t prize = result.selectResult == 1 ? 1 : 0;
  for (const auto& entry : result.resultList) {
    const auto card = cards_.find(entry._playerId);
    if (card == cards_.end()) continue;
    show(pickersOf(entry._select), true);
    show(pickersOf(entry._select) + card->second, true);
    if (entry._select == result.selectResult) show(cupAt(prize) + "/success", true);
  }
  for (const int32_t cup : {0, 1}) layOut(pickersOf(cup));
  play(cupAt(prize), "cup_success_" + sideOf(prize));
  co_await play(cupAt(1 - prize), "cup_fail_" + sideOf(1 - prize));
  co_await Close();
}

}  // namespace
