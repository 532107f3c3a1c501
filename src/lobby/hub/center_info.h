// The middle of the lobby: the scene, the player's character in it, and their Vey.
#pragma once

#include "items/characters/large_portrait.h"
#include "lobby/hub/hub_parts.h"

class GUILobbyCenterInfo : public engine::Component {
 public:
  bool Refresh();  // false: the player's character is missing, so the connection was closed
  void OnButton_btn_vey_mall();
  void ShowRizoduvBid(bool isBidding) { goRizoduvBid_->setActive(isBidding); }
  static void OpenMissionBettingPopup(int64_t endTime);

  void created() override;
  void lateUpdate() override;

 private:
  void showCharacter();
  void showVey();
  void showBackground();
  void OnButton_btn_character_img();
  engine::Routine CoWaitCharacterClickSound(float seconds);

  Bound<engine::Object> goPivotCharacter_{this, "character_info/pivot"};
  Bound<engine::Object> stage_{this, "character_info"};
  Bound<widget::Label> lblVey_{this, "vey_info/my_vey/num_label"};
  Bound<engine::Object> goBtnRizOduv_{this, "vey_info/my_vey"};
  Bound<engine::Object> goBtnRizOduvFreeCharge_{this, "vey_info/btn_rizoduv_free"};
  Bound<engine::Object> goRizOduvLabel_{this, "vey_info/my_vey/ico/btn_link"};
  Bound<engine::Object> goBtnMissionBetting_{this, "vey_info/my_vey/rizoduv_bid"};
  Bound<engine::Object> goMissionBettingFx_{this, "vey_info/my_vey/ico/eff_rizoduv_betting"};
  Bound<engine::Object> goRizoduvBid_{this, "vey_info/my_vey/auction"};
  Bound<engine::Object> defaultBgObj_{this, "Img_scene_bg"};
  Bound<widget::Texture> bgRenderer_{this, "Img_scene_bg_2"};
  Bound<engine::Object> illustPivotObj_{this, "lobby_illust_bg_info/pivot"};
  Bound<widget::Texture> illustTexture_{this, "lobby_illust_bg_info/pivot/img_lobby"};
  Bound<engine::Object> fxBg_{this, "eff_bg"};
  Bound<engine::Object> fxBg2_{this, "eff_bg2"};
  GUICharacterLargePrefab::Portrait guiCharacterLargePrefab_;
  bool isPlayingCharacterSound_ = false;
  int fittedHeight_ = 0;
};

// Stands on the lobby's root, where a clip calls it to change the scene behind the character.
class LobbyBackgroundEvent : public engine::Component {
 public:
  void OnEventChangeBackground();

 private:
  Bound<widget::Texture> srCharacterBg1_{this, "Anchor/Img_scene_bg"};
  Bound<widget::Texture> srCharacterBg2_{this, "Anchor/Img_scene_bg_2"};
};
