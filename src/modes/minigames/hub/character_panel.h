// Before a mini-game: three places for its players, the best score, and how often one can still play.
#pragma once

#include "app/input_hold.h"
#include "items/characters/small_character.h"
#include "modes/minigames/hub/players.h"
#include "ui/kit.h"

// The list of characters that slides in beside the places. Both games share it.
class MiniGameCharacterList : public engine::Component {
 public:
  using CharacterPtr = minigames::CharacterPtr;

  std::function<int32_t(const Character&)> placeOf;  // from 0; -1: in none
  std::function<void(const CharacterPtr&)> chosen;
  std::function<void()> closing;

  void Initialize();  // closed, with its list made anew
  void close();       // at once
  void show();
  void hide();
  void refresh() { rows_.refresh(); }
  const std::vector<CharacterPtr>& all() const { return rows_.all(); }

 private:
  struct Row : ListRow<CharacterPtr> {
    void Show(const CharacterPtr& character) override;
    items::Part place{this, "PI_Character"}, _goDontHave{this, "dont_have"},
        _goPlayerNumber{this, "player_num"}, _goRemainTime{this, "remain_time"};
    Bound<widget::Label> _lblPlayerNumber{this, "player_num/num"},
        _lblRemainTime{this, "remain_time/remain_time"};
  };
  engine::Routine slide(bool isIn);
  void fill();

  Rows<Row> rows_{this, "ScrollView", "row"};
  items::Part background_{this, "background"}, notice_{this, "info"}, onlyOwned_{this, "check"},
      checker_{this, "check/check"};
  bool isOpen_ = false;
};

class GUIminigameSelect : public engine::Component {
 public:
  void Initialize(int32_t game, MiniGameCharacterList& list);  // of Define::MINIGAME_TYPE
  void ClearSelectCharacter();
  void RefreshBestScore();
  void update() override { CheckPlayCount(); }

 private:
  using CharacterPtr = minigames::CharacterPtr;
  struct Place {
    Place(engine::Component* panel, const std::string& path)
        : _goHp{panel, path + "/PI_ITEM/start_item"},
          _goNoneCharacter{panel, path + "/PI_ITEM/none_character"},
          cell{panel, path + "/PI_ITEM/CHARACTER_SMALL_LIST"},
          _goSelectingEffect{panel, path + "/eff_select_character"},
          _lblHp{panel, path + "/PI_ITEM/start_item/cell/label_01"} {}
    items::Part _goHp, _goNoneCharacter, cell, _goSelectingEffect;
    Bound<widget::Label> _lblHp;
    CharacterPtr character;
  };

  void SetData(Place& place, CharacterPtr character);
  void OnTouchSelect(Place& place);
  void take(const CharacterPtr& character);
  int32_t placeOf(const Character& character) const;
  void UpdateIcon();
  void CheckPlayCount();
  void OnButton_btn_all_select();
  void OnButton_btn_start();
  void offerAdvert();

  std::array<Place, 3> places_{{{this, "character/character_select/1st"},
                                {this, "character/character_select/2nd"},
                                {this, "character/character_select/3rd"}}};
  items::Part start_{this, "btn_start"}, rewards_{this, "btn_reward"},
      allSelect_{this, "character/all_select"}, goRemainTime_{this, "btn_start/remain_time"},
      goButtonEffect_{this, "btn_start/eff_start"}, goNoneScore_{this, "best/none_score"},
      goLeadIcon_{this, "character/character_select/lead_icon"};
  Bound<widget::Label> lblRemainTime_{this, "btn_start/remain_time/label"},
      lblPlayCount_{this, "btn_start/play_count/cell/label"}, lblBest_{this, "best/num"};
  engine::Ref<MiniGameCharacterList> list_;
  Place* currentSelect_ = nullptr;
  int32_t game_ = 0;
};
