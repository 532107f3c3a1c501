// Dims the screen but for a hole over what is to be touched, and keeps touches off everything else. The hole
// closes in on its target, with `_isReplaySpotLight` again and again, and goes with it where it moves or grows.
//
//   light->Show(button, GUISpotLight::LIGHT_TYPE::SQUARE);   // as large as the button
//   light->Hide();
#pragma once

#include "core/named_constants.h"
#include "ui/bound.h"
#include "widgets/texture.h"

class GUISpotLight : public engine::Component {
 public:
  struct LIGHT_TYPE {
    NAMED_CONSTANTS(CIRCLE, SQUARE, TRANSPARENT)
  };
  static constexpr float itsOwn = -1;  // size of the target's widget

  // False, and logged: there is no such target, and the light stays as it was; or it has no size, and the light
  // goes out.
  bool Show(engine::Ref<engine::Object> target, int32_t lightType, float width = itsOwn,
            float height = itsOwn, float raise = 0);
  void Hide();
  bool isShown() const { return object().active(); }
  engine::Rect hole() const;  // in UI units from the screen's lower left corner

  float _alpha = 0.9F;  // how dark the rest is; `Hide` restores the usual value
  bool _isReplaySpotLight = false, _isTouchEffect = false, _isTouchEffectHand = true;

  void enabled() override;
  void update() override;

 private:
  void ChangeLightPointTexture(int32_t type);
  engine::Routine PlaySpotLight();
  bool coverScreen();
  engine::Vec2 measure() const;
  void Redraw();
  void layBlockers(engine::Vec2 size);
  bool isTargetSeen() const { return target_ && target_->activeInHierarchy(); }

  engine::Ref<engine::Object> target_;
  engine::Vec2 asked_, center_, full_;  // of the hole: its wanted size, its centre, its size when closed
  float raise_ = 0, closed_ = 1;        // 0 while the hole is as large as the screen
  int32_t lightType_ = LIGHT_TYPE::TRANSPARENT;

  Bound<engine::Object> pivot_{this, "Pivot"}, trnGoal_{this, "Pivot/Target"},
      goTouchEffect_{this, "Pivot/Target/TOUCH_EFFECT"},
      goTouchEffectHand_{this, "Pivot/Target/TOUCH_EFFECT/img_hand"}, goLock_{this, "Pivot/Target/Lock"},
      goBlocker_{this, "Blocker"};
  BoundList<widget::Widget> blockWidget_{this, "Pivot/Target/Lock/Block{0..3}"};
  Bound<widget::Texture> lightPoint_{this, "LightPoint"};
};
