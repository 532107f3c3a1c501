// The lobby's main entries: the way to play, the row of shop, bag, guild and ranking, and the shop's banner.
#pragma once

#include "lobby/hub/hub_parts.h"

class GUILobbyRightMenu : public engine::Component {
 public:
  void Initialize();
  void Refresh();
  void RefreshNewIcons();
  void RefreshGameStartGuide();  // points a first-level player to the way to play

  void created() override;
  void disabled() override;

 private:
  engine::Routine everySecond();
  engine::Routine showGuide();
  void showWayToPlay();
  void showBanner();
  void showDispatch();
  void rechargeKeys();

  Bound<engine::Object> _goGameStart{this, "AnchorBottomRight/btn_game_start"};
  Bound<engine::Object> _goNationalWarEffect{this, "AnchorBottomRight/btn_national_war_start"};
  Bound<engine::Object> _goLpBurningEffect{this, "AnchorBottomRight/btn_lp_burning"};
  Bound<engine::Object> _goBtnGuild{this, "AnchorBottomRight/bottom_menu/btn_guild"};
  Bound<engine::Object> _goSkillCardHottime{this,
                                            "AnchorBottomRight/bottom_menu/btn_inventory/skillcard_event"};
  Bound<engine::Object> corner_{this, "AnchorBottomRight"};
  Bound<engine::Object> _bannerLarge{this, "AnchorTopRight/sale_event/event_1set/btn_banner_mall"};
  Bound<engine::Object> _goBannerDefault{this,
                                         "AnchorTopRight/sale_event/event_1set/btn_banner_mall_default"};
  engine::Ref<engine::Object> _tutorialTouchEffect;
  std::string bannerUrl_;
  double askForKeysFrom_ = 0;
};
