#include "ui/parts/screen_shape.h"

#include "core/language.h"
#include "engine/random.h"
#include "widgets/events.h"
#include "widgets/grid.h"
#include "widgets/root.h"

using namespace engine;

namespace {
const ComponentClass<LeftAnchor> leftAnchor{"LeftAnchor"};
const ComponentClass<RightAnchor> rightAnchor{"RightAnchor"};
const ComponentClass<ScreenRateScaleController> rateScale{"ScreenRateScaleController"};
const ComponentClass<AnchorController> anchorController{"AnchorController"};
const ComponentClass<OrthographicCameraBounds> cameraBounds{"OrthographicCameraBounds"};
const ComponentClass<AspectHelper> aspect{"AspectHelper"};
const ComponentClass<AspectHelperGrid> aspectGrid{"AspectHelperGrid"};
const ComponentClass<FixObjectPostion> fixPosition{"FixObjectPostion"};
const ComponentClass<FixTextureSize> fixSize{"FixTextureSize"};
const ComponentClass<ActiveObjectByPlatform> byPlatform{"ActiveObjectByPlatform"};
const ComponentClass<BIControl> title{"BIControl"};

// How far a side edge lies outside of the layout.
float beyondLayout() { return screenRatio() > layoutRatio ? (screenRatio() * 720 - 1280) / 2 : 0; }

}  // namespace

Rect Extension::UpdateResolution(Rect percent) {
  const float x = Screen::width() / 100.f, y = Screen::height() / 100.f;
  return {percent.x * x, percent.y * y, percent.width * x, percent.height * y};
}

void LeftAnchor::created() { object().setPosition(object().position() - Vec3(beyondLayout(), 0)); }
void RightAnchor::created() { object().setPosition(object().position() + Vec3(beyondLayout(), 0)); }

void ScreenRateScaleController::RefreshScale() {
  const float wider = screenRatio() / layoutRatio;
  if (defaultScale <= 0 && wider <= 1) return;
  const float scale = (defaultScale > 0 ? defaultScale : 1) * std::max(wider, 1 / wider);
  object().setScale({scale, scale, scale});
}

void ScreenRateScaleController::update() {
  if (std::exchange(refresh_, false)) RefreshScale();
}

void AnchorController::update() {
  if (device::orientation() == ScreenOrientation) return;
  const auto anchor = object().get<widget::Anchor>();
  if (!anchor) return logErrorOnce(object().path() + " has no anchor");
  anchor->setEnabled(true);
  anchor->place();
}

float OrthographicCameraBounds::ExtentWidth() const {
  const Rect viewport = object().get<Camera>()->viewport;
  return ExtentHeight() * screenRatio() * viewport.width / viewport.height;
}

bool OrthographicCameraBounds::IsInCharacterBoundary(Vec3 position) const {
  return std::abs(position.x) <= ExtentWidth() && position.y >= Bottom() && position.y <= Top();
}

Vec3 OrthographicCameraBounds::GetRandomPositionInBoundary() const {
  return {random::range(Left(), Right()), random::range(Bottom(), Top())};
}

void AspectVariant::started() {
  if (!hasForms()) {
    save(false);
    save(true);
  }
  const bool over = _overAspect >= screenRatio();
  if (std::exchange(_isOver, over) == over)
    save(over);
  else
    apply(over);
}

void AspectHelper::fields(FieldVisitor& f) {
  AspectVariant::fields(f);
  f("_overPos", _overPos);
  f("_overScale", _overScale);
  f("_commonPos", _commonPos);
  f("_commonScale", _commonScale);
}

void AspectHelper::save(bool over) {
  (over ? _overPos : _commonPos) = object().position();
  (over ? _overScale : _commonScale) = object().scale();
}

void AspectHelper::apply(bool over) {
  object().setPosition(over ? _overPos : _commonPos);
  object().setScale(over ? _overScale : _commonScale);
}

void AspectHelperGrid::fields(FieldVisitor& f) {
  AspectVariant::fields(f);
  f("_overSize", _overSize);
  f("_commonSize", _commonSize);
}

void AspectHelperGrid::save(bool over) {
  if (const auto grid = object().get<widget::Grid>())
    (over ? _overSize : _commonSize) = {grid->cellWidth, grid->cellHeight};
}

void AspectHelperGrid::apply(bool over) {
  const auto grid = object().get<widget::Grid>();
  if (!grid) return;
  const Vec2 size = over ? _overSize : _commonSize;
  grid->cellWidth = size.x;
  grid->cellHeight = size.y;
  grid->reposition();
}

void FixObjectPostion::lateUpdate() {
  if (colliderOriginPos_ && widget::Events::get().activePresses() == 0 &&
      (object().worldPosition() - *colliderOriginPos_).length() >= 1e-5f)
    object().setWorldPosition(*colliderOriginPos_);
}

void FixTextureSize::fields(FieldVisitor& f) {
  f("_localSize", _localSize);
  f("_textureWidth", _textureWidth);
  f("_textureHeight", _textureHeight);
  f("_texture", _texture);
}

void FixTextureSize::update() {
  if (!_texture) return;
  if (object().scale() != _localSize) object().setScale(_localSize);
  _texture->setSize(_textureWidth, _textureHeight);
}

void ActiveObjectByPlatform::created() {
#ifdef __APPLE__
  constexpr bool ios = true;
#else
  constexpr bool ios = false;  // other desktops stand in for Android
#endif
  if (_goAndroid) _goAndroid->setActive(!ios);
  if (_goIOS) _goIOS->setActive(ios);
}

void BIControl::created() {
  if (!goBI_) return;
  goTitle_ = goBI_->find(Language::ofArt().title);
  for (const Language& language : Language::all())
    if (const Ref<Object> one = goBI_->find(language.title)) one->setActive(false);
}

void BIControl::ShowBI() {
  if (goTitle_) goTitle_->setActive(true);
}
