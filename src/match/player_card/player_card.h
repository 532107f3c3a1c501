// All about one player of the match; opened by a tap on their panel.
#pragma once

#include <set>

#include "match/player_card/card_sections.h"
#include "match/popups/match_popup.h"

class popup_player_info_new : public popup_base {
 public:
  void Init(ingame_popup_manager& popups) override;
  void Show(const Player& gPlayer);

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
  void hearBuffsOf(const Player& player);
  void UpdateBuff();
  void SetBoostInfo();
  void CloseAllTooltip();
  void ProcessEvent(const engine::Object& pressed);

  void OnButton_RequestFriend();
  void OnButton_RequestAutoPlay();
  void Onbutton_btn_blockEmoticon();
  void Onbutton_btn_skill_info();

  engine::Ref<const Player> curPlayer_;
  std::vector<engine::Ref<const Player>> heard_;
  std::set<int64_t> requestFriendList_;
  bool hasBuffs_ = false;

  using Part = items::Part;
  std::array<Part, BT_TYPE_END> goBtn_{Part{this, "btn_add_friends"},  Part{this, "btn_add_ing_friends"},
                                       Part{this, "btn_my_friends"},   Part{this, "btn_npc"},
                                       Part{this, "btn_auto_game"},    Part{this, "btn_auto_game_ing"},
                                       Part{this, "btn_auto_game_off"}};
  Part charImageObj_{this, "character"}, dice_{this, "dice"}, goods_{this, "goods"}, boost_{this, "boost"},
      pet_{this, "pet"};
  Part lock_{this, "lock"}, skill_{this, "character/hidden_card"},
      goAutoPlaySetting_{this, "btn_auto_game_setting"}, goHardcoreMode_{this, "hardcore", mayBeMissing};
  Part coop_{this, "title/cooperation_ico"},
      go_coop_buff_info_{this, "title/cooperation_ico/guild_cooperation_alert"};
  Part flag_{this, "title/national_flag"}, pin_{this, "title/pin_button"}, wins_{this, "title/number_wins"};
  Part petButtonRoot_{this, "btn_pet_on_off"}, petButtonObj_{this, "btn_pet_on_off/btn_pet"},
      characterButtonObj_{this, "btn_pet_on_off/btn_character"}, buffInfo_{this, "buff_info"};
  Bound<widget::Toggle> tgBlockEmoticon_{this, "btn_emoticon_off"};
  Bound<widget::Label> name_{this, "title/lb_name"}, guild_{this, "title/guild_name"};
  Bound<widget::Sprite> bar_{this, "title/bar/background"};
  Bound<widget::Texture> flagPicture_{this, "title/national_flag/flag"},
      pinPicture_{this, "title/pin_button/icon_pin_button"};
  Bound<widget::Grid> buffGrid_{this, "buff_info/grid"};
  BoundList<engine::Object> buffRows_{this, "buff_info/grid/buff_{01..03}"};
};
