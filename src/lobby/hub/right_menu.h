// The lobby's main entries: the start button, the row of shop, bag, guild and ranking, and the shop's banner.
#pragma once

#include "lobby/hub/hub_parts.h"

class GUILobbyRightMenu : public engine::Component {
 public:
  void Initialize();
  void Refresh();
  void RefreshNewIcons();
  void RefreshGameStartGuide();  // points players of the first level to the start button

  void created() override;
  void disabled() override;

 private:
  engine::Routine everySecond();
  engine::Routine showGuide();
  void showStartButton();
  void showBanner();
  void showDispatch();

  Bound<engine::Object> goGameStart_{this, "AnchorBottomRight/btn_game_start"};
  Bound<engine::Object> goNationalWarEffect_{this, "AnchorBottomRight/btn_national_war_start"};
  Bound<engine::Object> goLpBurningEffect_{this, "AnchorBottomRight/btn_lp_burning"};
  Bound<engine::Object> goBtnGuild_{this, "AnchorBottomRight/bottom_menu/btn_guild"};
  Bound<engine::Object> goSkillCardHottime_{this,
                                            "AnchorBottomRight/bottom_menu/btn_inventory/skillcard_event"};
  Bound<engine::Object> corner_{this, "AnchorBottomRight"};
  Bound<engine::Object> bannerLarge_{this, "AnchorTopRight/sale_event/event_1set/btn_banner_mall"};
  Bound<engine::Object> goBannerDefault_{this,
                                         "AnchorTopRight/sale_event/event_1set/btn_banner_mall_default"};
  engine::Ref<engine::Object> tutorialTouchEffect_;
  std::string bannerUrl_;
};
