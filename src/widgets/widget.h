// A rectangle in UI units on its object: the base of everything that panels draw. A plain one draws nothing
// and serves as touch blocker, placeholder and measure.
#pragma once

#include <array>

#include "engine/draw.h"
#include "engine/object.h"
#include "widgets/handlers.h"

namespace widget {

class Panel;

// The point of the widget that stands at its object's place.
enum class Pivot { topLeft, top, topRight, left, center, right, bottomLeft, bottom, bottomRight };
constexpr const char* valueNames(Pivot) {
  return "topLeft top topRight left center right bottomLeft bottom bottomRight";
}
engine::Vec2 pivotOffset(Pivot pivot);  // from the lower left corner, in parts of the size

// What a widget draws, in its own space: quads of four corners, from the lower left one clockwise.
struct Corner {
  engine::Vec2 place, uv;
  engine::Color color;
};
bool samePaint(const engine::Paint& a, const engine::Paint& b);
struct Geometry {
  struct Run {  // quads in a row with the same paint
    engine::Paint paint;
    size_t end;  // in corners
  };
  std::vector<Corner> corners;
  std::vector<Run> runs;
  float pixels = 0;  // of a unit, when the corners stand on whole pixels at that size: for sharp letters

  void clear() {
    corners.clear();
    runs.clear();
    pixels = 0;
  }
  void quad(const engine::Paint& paint, const std::array<Corner, 4>& quad);
  void quad(const engine::Paint& paint, engine::Rect place, engine::Rect uv, engine::Color color);
};

class Widget : public engine::Component {
 public:
  ~Widget() override;

  // --- size and place; a size is current as soon as it is read
  int width() const { return settled().width_; }
  int height() const { return settled().height_; }
  void setWidth(int width) { setSize(width, height()); }
  void setHeight(int height) { setSize(width(), height); }
  void setSize(int width, int height);
  // Moves the object and sets the size, so that the widget fills the rectangle in the parent's space.
  void setRect(engine::Rect rect);
  Pivot pivot() const { return pivot_; }
  void setPivot(Pivot pivot);  // what is seen stays where it is
  engine::Rect rect() const;   // in the object's own space
  // The corners in the world: lower left, upper left, upper right, lower right.
  std::array<engine::Vec3, 4> worldCorners() const;
  virtual void useNativeSize() {}  // of the picture it shows

  // --- look
  int depth() const { return depth_; }  // compares within one panel only
  void setDepth(int depth);
  engine::Color color() const { return color_; }
  void setColor(engine::Color color);
  float alpha() const { return color_.a; }  // fades all widgets below as well
  void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }

  // --- panel
  engine::Ref<Panel> panel() const;  // the nearest at or above this object
  // Grows from back to front among all that one camera draws; 0 when the widget is not shown.
  uint64_t drawRank() const;
  bool visible() const;  // enabled, not faded out, its panel shown and at least a part inside the clip

  // --- touch area
  void setColliderFollows(bool on);
  void fitCollider();  // makes the collider on this object as large as the widget

  // --- handlers
  Handlers<Widget&> postFill;           // the geometry was rebuilt; for a label, after its layout
  Handlers<Widget&> dimensionsChanged;  // after width or height changed

  // Redraws in this frame; setters do it by themselves.
  void markChanged();

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void enabled() override;
  void disabled() override;
  void moved() override;
  void rehung() override;

 protected:
  // Writes what is drawn. Alpha from above is added later.
  virtual void fill(Geometry&) {}
  // Brings a size up to date that follows from the content.
  virtual void settle() {}
  void needsSettling() {
    unsettled_ = true;
    markChanged();
  }
  void takeSize(int width, int height);  // for settle()

 private:
  friend class Panel;
  friend class Ui;
  const Widget& settled() const;
  void bringUpToDate();

  int width_ = 100, height_ = 100, depth_ = 0;
  Pivot pivot_ = Pivot::center;
  engine::Color color_;
  bool colliderFollows_ = false;

  bool unsettled_ = false;  // the content has changed, and the size may have to follow
  bool settling_ = false;
  bool stale_ = true;     // the geometry is out of date
  bool resized_ = false;  // the handlers have not been told yet
  bool listed_ = false;   // to be brought up to date in this frame
  Geometry geometry_;
  Panel* home_ = nullptr;  // the panel that draws it, while it is drawn
  int place_ = 0;          // in that panel, from back to front
  float outerAlpha_ = 1;   // of all that is above
  int sortedDepth_ = 0;    // this and the next one: as the panel last sorted by them
  float sortedAlpha_ = 1;
};

}  // namespace widget
