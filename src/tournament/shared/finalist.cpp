#include "tournament/shared/finalist.h"

#include "data/tables/data_manager.h"
#include "items/characters/large_portrait.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"

Finalist::Finalist(engine::Component* owner, const std::string& place)
    : info_{owner, place + "/info"},
      _goNationalFlag{owner, place + "/info/national_flag"},
      _goPinButton{owner, place + "/info/pin_button"},
      _goWin{owner, place + "/info/win"},
      _goLose{owner, place + "/info/lose"},
      _goChar{owner, place + "/char/char"},
      _textureNationalFlag{owner, place + "/info/national_flag/flag"},
      _texturePinButton{owner, place + "/info/pin_button/pin_icon"},
      _lblLevel{owner, place + "/info/level/lv_num"},
      _lblName{owner, place + "/info/lb_name"},
      _lblGuild{owner, place + "/info/lb_guilname"} {}

void Finalist::forgetResult() const { items::hide(_goWin, _goLose); }

void Finalist::Show(const Who& who) const {
  info_->setActive(true);
  util::SetNationalFlagOrPinButton({_goNationalFlag, _textureNationalFlag}, {_goPinButton, _texturePinButton},
                                   who.mcc, who.pin);
  _lblLevel->setText(std::to_string(DataManager::get().ExpToUserLevel(who.exp)));
  _lblName->setText(who.name), _lblGuild->setText(who.guild);
}

void Finalist::SetCharacter(int32_t characterID) const {
  _goChar->setActive(characterID > 0);
  if (characterID > 0) GUICharacterLargePrefab::Create(characterID, *_goChar, -1);
}
