// All about one player of the match; opened by a tap on their panel.
#pragma once

#include <set>

#include "match/player_card/card_sections.h"
#include "match/popups/match_popup.h"

class popup_player_info_new : public popup_base {
 public:
  void Init(ingame_popup_manager& popups) override;
  void Show(Player& gPlayer);

 private:
  enum BTN_TYPE {
    BT_ADD_FRIEND,
    BT_ADD_ING_FRIEND,
    BT_MY_FRIEND,
    BT_NPC,
    BT_AUTO_GAME,
    BT_AUTO_GAME_ING,
    BT_AUTO_GAME_OFF,
    BT_TYPE_END
  };

  engine::Pending OnClosing() override;
  std::array<CardSection*, 5> sections() const;
  bool isOwn() const;
  void showHeader();
  BTN_TYPE offeredButton() const;
  void showButton(BTN_TYPE shown);
  void showPet(bool on);
  void hearBuffsOf(Player& player);
  void UpdateBuff();
  void SetBoostInfo();
  void CloseAllTooltip();
  void ProcessEvent(const engine::Object& pressed);

  void OnButton_RequestFriend();
  void OnButton_RequestAutoPlay();
  void Onbutton_btn_blockEmoticon();
  void Onbutton_btn_skill_info();

  engine::Ref<Player> _curPlayer;
  std::vector<engine::Ref<Player>> _heard;
  std::set<int64_t> _requestFriendList;
  bool buffState = false;

  using Part = items::Part;
  std::array<Part, BT_TYPE_END> _goBtn{Part{this, "btn_add_friends"},  Part{this, "btn_add_ing_friends"},
                                       Part{this, "btn_my_friends"},   Part{this, "btn_npc"},
                                       Part{this, "btn_auto_game"},    Part{this, "btn_auto_game_ing"},
                                       Part{this, "btn_auto_game_off"}};
  Part _charImageObj{this, "character"}, _dice{this, "dice"}, _goods{this, "goods"}, _boost{this, "boost"},
      _pet{this, "pet"};
  Part _lock{this, "lock"}, _skill{this, "character/hidden_card"},
      _goAutoPlaySetting{this, "btn_auto_game_setting"}, _goHardcoreMode{this, "hardcore", mayBeMissing};
  Part _coop{this, "title/cooperation_ico"},
      _go_coop_buff_info{this, "title/cooperation_ico/guild_cooperation_alert"};
  Part _flag{this, "title/national_flag"}, _pin{this, "title/pin_button"}, _wins{this, "title/number_wins"};
  Part _petButtonRoot{this, "btn_pet_on_off"}, _petButtonObj{this, "btn_pet_on_off/btn_pet"},
      _characterButtonObj{this, "btn_pet_on_off/btn_character"}, _buffInfo{this, "buff_info"};
  Bound<widget::Toggle> _tgBlockEmoticon{this, "btn_emoticon_off"};
  Bound<widget::Label> _name{this, "title/lb_name"}, _guild{this, "title/guild_name"};
  Bound<widget::Sprite> barSprite{this, "title/bar/background"};
  Bound<widget::Texture> _flagPicture{this, "title/national_flag/flag"},
      _pinPicture{this, "title/pin_button/icon_pin_button"};
  Bound<widget::Grid> grid{this, "buff_info/grid"};
  BoundList<engine::Object> _buffRows{this, "buff_info/grid/buff_{01..03}"};
};
