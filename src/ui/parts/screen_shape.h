// Components that fit a layout to the device: its shape, its system, its language; and some that hold still.
#pragma once

#include "core/screen_ratio.h"
#include "engine/device.h"
#include "engine/draw.h"
#include "widgets/widget.h"

namespace Extension {
engine::Rect UpdateResolution(engine::Rect percent);  // of the screen, into pixels
}

// These follow the edges of screens that are wider than the layout.
struct LeftAnchor : engine::Component {
  void created() override;
};
struct RightAnchor : engine::Component {
  void created() override;
};

// A background that grows until it covers the screen.
struct ScreenRateScaleController : engine::Component {
  float defaultScale = 0;  // 0: only on wider screens

  void RefreshScale();
  void created() override { RefreshScale(); }
  void update() override;
  void fields(engine::FieldVisitor& f) override {
    f("_Refresh", refresh_);
    f("defaultScale", defaultScale);
  }

 private:
  bool refresh_ = false;
};

// Its anchor is placed anew while the device is turned.
struct AnchorController : engine::Component {
  engine::device::Orientation ScreenOrientation{};
  void started() override { ScreenOrientation = engine::device::orientation(); }
  void update() override;
};

// The part of its camera's view that things may stand in, counted from the middle.
struct OrthographicCameraBounds : engine::Component {
  float topPercent = 1, bottomPercent = 1;  // of the height that is kept from above and from below

  float ExtentHeight() const { return object().get<engine::Camera>()->size; }
  float ExtentWidth() const;
  float Left() const { return -ExtentWidth(); }
  float Right() const { return ExtentWidth(); }
  float Top() const { return ExtentHeight() * (2 * topPercent - 1); }
  float Bottom() const { return ExtentHeight() * (1 - 2 * bottomPercent); }
  float Width() const { return Right() - Left(); }
  float Height() const { return Top() - Bottom(); }
  engine::Vec3 Center() const { return {0, (Bottom() + Top()) / 2}; }
  bool IsInCharacterBoundary(engine::Vec3 position) const;
  engine::Vec3 GetRandomPositionInBoundary() const;

  void fields(engine::FieldVisitor& f) override {
    f("topPercent", topPercent);
    f("bottomPercent", bottomPercent);
  }
};

// The base of what has one form for common screens and one for those as narrow as a tablet.
struct AspectVariant : engine::Component {
  static constexpr float unset = std::numeric_limits<float>::max();
  float _overAspect = 1.3666667f;
  bool _isOver = false;  // which of them the template shows

  void started() override;
  void fields(engine::FieldVisitor& f) override {
    f("_overAspect", _overAspect);
    f("_isOver", _isOver);
  }

 protected:
  virtual bool hasForms() const = 0;
  virtual void save(bool over) = 0;
  virtual void apply(bool over) = 0;
};

struct AspectHelper : AspectVariant {
  engine::Vec3 _overPos{unset, unset}, _overScale{1, 1, 1}, _commonPos, _commonScale{1, 1, 1};
  void fields(engine::FieldVisitor& f) override;

 private:
  bool hasForms() const override { return _overPos.x != unset || _overPos.y != unset; }
  void save(bool over) override;
  void apply(bool over) override;
};

struct AspectHelperGrid : AspectVariant {
  engine::Vec2 _overSize{unset, unset}, _commonSize;  // of the cells
  void fields(engine::FieldVisitor& f) override;

 private:
  bool hasForms() const override { return _overSize != engine::Vec2{unset, unset}; }
  void save(bool over) override;
  void apply(bool over) override;
};

// Goes back to where it began, once no finger is down.
struct FixObjectPostion : engine::Component {
  void started() override { colliderOriginPos_ = object().worldPosition(); }
  void lateUpdate() override;

 private:
  std::optional<engine::Vec3> colliderOriginPos_;
};

struct FixTextureSize : engine::Component {
  engine::Vec3 _localSize{1, 1, 1};
  int _textureWidth = 0, _textureHeight = 0;
  engine::Ref<widget::Widget> _texture;

  void update() override;
  void fields(engine::FieldVisitor& f) override;
};

struct ActiveObjectByPlatform : engine::Component {
  engine::Ref<engine::Object> _goAndroid, _goIOS;
  void created() override;
  void fields(engine::FieldVisitor& f) override {
    f("_goAndroid", _goAndroid);
    f("_goIOS", _goIOS);
  }
};

// The game's title in the player's language; hidden until it is asked for.
struct BIControl : engine::Component {
  void ShowBI();
  void created() override;
  void fields(engine::FieldVisitor& f) override { f("_GoBI", goBI_); }

 private:
  engine::Ref<engine::Object> goBI_, goTitle_;
};
