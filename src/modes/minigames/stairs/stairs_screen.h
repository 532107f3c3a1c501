// The screen of the stairs: a picture while the board is made, then the game.
#pragma once

#include "modes/minigames/stairs/game_tab.h"
#include "ui/ui_root_ex.h"

class GUIminigameTapTap : public UIRootEx {
 public:
  enum class TABS { LOAD, GAME };

  void Initialize() override;
  void Release() override;
  void update() override {
    if (currentTab_ == TABS::GAME) game.Update();
  }

 private:
  void SetTab(TABS tab);
  engine::Routine load();
  void OnButton_btn_back();
  void ClearGameData() {
    board_.Clear();
    game.Clear();
  }

  items::Part load_{this, "Anchor/load"}, game_{this, "Anchor/game"}, goTopUI_{this, "AnchorTop/ui_top"},
      goBottomUI_{this, "AnchorBottom/ui_bottom"}, blocks_{this, "Anchor/game/game_layer/block_pivot/blocks"},
      pools_{this, "pools"};
  Bound<widget::Texture> picture_{this, "Anchor/load/loading"};
  TABS currentTab_ = TABS::LOAD;
  stairs::Board board_;
  stairs::Climbers climbers_{*this};

 public:
  stairs::GameTab game{*this, board_, climbers_};
};
