#include "tournament/shared/finalist.h"

#include "data/tables/data_manager.h"
#include "items/characters/large_portrait.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"

Finalist::Finalist(engine::Component* owner, const std::string& place)
    : info_{owner, place + "/info"},
      goNationalFlag_{owner, place + "/info/national_flag"},
      goPinButton_{owner, place + "/info/pin_button"},
      goWin_{owner, place + "/info/win"},
      goLose_{owner, place + "/info/lose"},
      goChar_{owner, place + "/char/char"},
      textureNationalFlag_{owner, place + "/info/national_flag/flag"},
      texturePinButton_{owner, place + "/info/pin_button/pin_icon"},
      lblLevel_{owner, place + "/info/level/lv_num"},
      lblName_{owner, place + "/info/lb_name"},
      lblGuild_{owner, place + "/info/lb_guilname"} {}

void Finalist::forgetResult() const { items::hide(goWin_, goLose_); }

void Finalist::ShowNobody() const { info_->setActive(false); }

void Finalist::Show(const Who& who) const {
  info_->setActive(true);
  util::SetNationalFlagOrPinButton({goNationalFlag_, textureNationalFlag_}, {goPinButton_, texturePinButton_},
                                   who.mcc, who.pin);
  lblLevel_->setText(std::to_string(tables().ExpToUserLevel(who.exp)));
  lblName_->setText(who.name);
  lblGuild_->setText(who.guild);
}

void Finalist::SetCharacter(int32_t characterID) const {
  goChar_->setActive(characterID > 0);
  if (characterID > 0) GUICharacterLargePrefab::Create(characterID, *goChar_, -1);
}
