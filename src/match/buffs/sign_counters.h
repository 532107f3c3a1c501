// The numbers on a block that collects signs, or hearts.
#pragma once

#include "engine/object.h"
#include "engine/sprite_renderer.h"

class ingame_main;
struct BUFF_INFO;

// A count as a picture: one of its sprite's poses.
struct SIGN_BUFF {
  engine::Ref<engine::SpriteRenderer> numberSprite;
  engine::Ref<engine::Object> onOffGo;

  static SIGN_BUFF at(const engine::Object& counter, std::string_view part);
  void SetSpriteByIndex(double index) const;  // a number without a picture changes nothing
  void SetActive(bool isActive) const;
};

struct IngameAlertSignBuffCountSpriteCtrl : engine::Component {
  static constexpr const char* PREFAB_NAME = "INGAME_ALERT_SIGN_BUFF_COUNT_SPRITE";
  void UpdateSignBuffAlert(const ingame_main& main, const BUFF_INFO& info) const;
  void show(double count, bool isMax) const;
};

struct IngameAlertHeartSignBuffCountSpriteCtrl : engine::Component {
  static constexpr const char* PREFAB_NAME = "INGAME_ALERT_HEART_SIGN_BUFF_COUNT_SPRITE";
  void UpdateSignBuffAlert(const ingame_main& main, const BUFF_INFO& info);  // hearts rise when it changes

 private:
  double heartStack_ = -1;
  engine::Ref<engine::Object> effectGo_;
};

// A moment: the numbers of this block have just been shown.
struct SignsCounted {
  int32_t blockId;
};

// Shows both numbers on the object of a block, as its buffs are now.
void ShowSignBuffAlerts(const ingame_main& main, int32_t blockId, engine::Object& region);
engine::Pending celebrateSign(engine::Object& region);  // plays on the number of signs, if that is shown
