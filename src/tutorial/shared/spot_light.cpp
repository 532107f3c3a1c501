#include "tutorial/shared/spot_light.h"

#include "app/device_checks.h"
#include "core/mlog.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/world.h"
#include "ui/template_class.h"
#include "widgets/measure.h"

using engine::Vec2;

namespace {

const TemplateClass<GUISpotLight> registered{"GUISpotLight", "SpotLight"};

struct Look {
  const char* texture;
  float border;
};
constexpr Look looks[] = {{"Sprite/common_spotlight_circle_dim", 10},
                          {"Sprite/common_spotlight_square_dim", 30},
                          {"Sprite/common_spotlight_transparent", 0}};

}  // namespace

void GUISpotLight::enabled() {
  goBlocker_->setActive(false);
  goTouchEffect_->setActive(false);
  lightPoint_->setDrawType(widget::DrawType::innerSliced);
  coverScreen();
}

// Tells whether the screen has another shape than before: a window can be resized while the light is on.
bool GUISpotLight::coverScreen() {
  const Vec2 screen = util::GetUIResolution();
  const auto width = static_cast<int>(screen.x), height = static_cast<int>(screen.y);
  const bool hasChanged = width != lightPoint_->width() || height != lightPoint_->height();
  lightPoint_->setSize(width, height);
  pivot_->setPosition({-static_cast<float>(width / 2), -static_cast<float>(height / 2), 0});
  return hasChanged;
}

bool GUISpotLight::Show(engine::Ref<engine::Object> target, int32_t lightType, float width, float height,
                        float raise) {
  if (!target) {
    MLog::LogWarning("GUISpotLight - NULL target!");
    return false;
  }
  target_ = target;
  asked_ = {width, height};
  full_ = measure();
  if (full_.x <= 0 || full_.y <= 0) {
    MLog::LogWarning("GUISpotLight - " + target->name() + " has no UI widget");
    Hide();
    return false;
  }
  raise_ = raise;
  ChangeLightPointTexture(lightType);
  object().setActive(true);
  goTouchEffect_->setActive(false);  // until the hole has closed in on the new target
  restart(PlaySpotLight(), "PlaySpotLight");
  Redraw();
  return true;
}

Vec2 GUISpotLight::measure() const {
  const auto widget = target_->inChildren<widget::Widget>(true);
  Vec2 size =
      widget ? Vec2(static_cast<float>(widget->width()), static_cast<float>(widget->height())) : Vec2();
  if (asked_.x != itsOwn) size.x = asked_.x;
  if (asked_.y != itsOwn) size.y = asked_.y;
  return size;
}

void GUISpotLight::Hide() {
  _alpha = tables().GetUiDefineFloatValue(UIDefine::SPOTLIGHT_ALPHA_TUTORIAL);
  target_ = nullptr;
  stop("PlaySpotLight");
  object().setActive(false);
}

void GUISpotLight::ChangeLightPointTexture(int32_t type) {
  if (type == lightType_) return;
  lightType_ = type;
  const Look& look = looks[std::clamp(type, 0, 2)];
  lightPoint_->setPath(look.texture);
  if (look.border > 0) lightPoint_->setBorder({look.border, look.border, look.border, look.border});
}

engine::Routine GUISpotLight::PlaySpotLight() {
  constexpr float closingTime = 0.25F, pause = 2.5F;
  goBlocker_->setActive(true);
  do {
    layBlockers(full_);
    for (float past = 0; past < closingTime; past += engine::World::current().time.frame) {
      closed_ = past / closingTime;
      co_await engine::nextFrame();
    }
    closed_ = 1;
    goBlocker_->setActive(false);  // stays off: a touch counts also while the hole closes in again
    goTouchEffect_->setActive(_isTouchEffect);
    goTouchEffectHand_->setActive(_isTouchEffectHand);
    co_await engine::seconds(pause);
  } while (_isReplaySpotLight);
}

void GUISpotLight::update() { Redraw(); }

engine::Rect GUISpotLight::hole() const {
  return {center_.x - full_.x / 2, center_.y - full_.y / 2, full_.x, full_.y};
}

void GUISpotLight::Redraw() {
  // While the target is not to be seen, the screen takes touches everywhere: else nobody could go on.
  goLock_->setActive(isTargetSeen());
  if (!isTargetSeen()) return lightPoint_->setAlpha(0);
  const auto widget = target_->inChildren<widget::Widget>(true);
  engine::Vec3 place = target_->worldPosition();
  if (widget) {
    const auto corners = widget->worldCorners();
    place = (corners[0] + corners[2]) * 0.5F;
  }
  const Vec2 center = widget::uiPosition(place, *target_) + Vec2(0, raise_);
  const Vec2 full = measure();
  const bool hasMoved = coverScreen() || center.x != center_.x || center.y != center_.y ||
                        full.x != full_.x || full.y != full_.y;
  center_ = center;
  full_ = full;
  trnGoal_->setPosition({center_.x, center_.y, 0});
  const Vec2 whole(static_cast<float>(lightPoint_->width() - 1),
                   static_cast<float>(lightPoint_->height() - 1));
  lightPoint_->setInner(center_, whole + (full_ - whole) * closed_);
  lightPoint_->setColor({0, 0, 0, _alpha});
  if (hasMoved) layBlockers(full_);
}

// Lays a blocker from each edge of the hole to that of the screen.
void GUISpotLight::layBlockers(Vec2 size) {
  constexpr int tall = 2000, overlap = 100;
  const float halfWidth = size.x / 2, halfHeight = size.y / 2;
  const auto lay = [this](size_t index, engine::Vec3 place, float width, float height) {
    blockWidget_[index]->object().setPosition(place);
    blockWidget_[index]->setSize(std::max(static_cast<int>(width), 0), std::max(static_cast<int>(height), 0));
  };
  const auto screenWidth = static_cast<float>(lightPoint_->width());
  const auto screenHeight = static_cast<float>(lightPoint_->height());
  lay(0, {-halfWidth, 0, 0}, center_.x - halfWidth, tall);
  lay(1, {halfWidth, 0, 0}, screenWidth - halfWidth - center_.x, tall);
  lay(2, {0, -halfHeight, 0}, size.x + overlap, center_.y - halfHeight);
  lay(3, {0, halfHeight, 0}, size.x + overlap, screenHeight - halfHeight - center_.y);
}
