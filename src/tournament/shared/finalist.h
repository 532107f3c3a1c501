// One of the two players of a final: `frames/finalist`, by its place in the screen.
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/texture.h"

// The clip of a final's screen in which the player at this place has won.
constexpr std::string_view winnersClip(size_t place) {
  return place == 0 ? "LEAGUE_TOURNAMENT_FINAL_user1_win" : "LEAGUE_TOURNAMENT_FINAL_user2_win";
}

class Finalist {
 public:
  Finalist(engine::Component* owner, const std::string& place);

  struct Who {
    std::string name, guild;
    int64_t exp = 0;
    int32_t mcc = 0, pin = 0;
  };
  void Show(const Who& who) const;
  void ShowNobody() const;                       // apart from the character
  void SetCharacter(int32_t characterID) const;  // 0: none
  void forgetResult() const;

 private:
  Bound<engine::Object> info_, goNationalFlag_, goPinButton_, goWin_, goLose_, goChar_;
  Bound<widget::Texture> textureNationalFlag_, texturePinButton_;
  Bound<widget::Label> lblLevel_, lblName_, lblGuild_;
};
