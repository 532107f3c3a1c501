// Draws the widgets below it, up to the next panel: by widget depth, then by their order in the tree. Panels
// lie over each other by depth. The triangles of what does not change are kept.
#pragma once

#include "engine/draw.h"
#include "widgets/widget.h"

namespace widget {

enum class Clipping { none, soft };
constexpr const char* valueNames(Clipping) { return "none soft"; }

class Panel : public engine::Drawable {
 public:
  ~Panel() override;

  int depth() const { return depth_; }
  void setDepth(int depth);
  float alpha() const { return alpha_; }
  void setAlpha(float alpha);
  float finalAlpha() const;  // with all that is above
  engine::Ref<Panel> parentPanel() const;
  bool shown() const;  // it and all panels above are enabled

  // --- clipping, in the panel's own space. Whoever scrolls moves the object by d and the offset by -d.
  Clipping clipping() const { return clipping_; }
  void setClipping(Clipping clipping);
  engine::Vec2 clipCenter() const { return clipCenter_; }
  engine::Vec2 clipSize() const { return clipSize_; }
  void setClipRegion(engine::Vec2 center, engine::Vec2 size);
  engine::Vec2 clipOffset() const { return clipOffset_; }
  void setClipOffset(engine::Vec2 offset);
  engine::Rect clipRect() const;   // the region with its offset
  engine::Vec2 viewSize() const;   // of the region; without clipping, of the screen
  engine::Rect worldClip() const;  // what is left of it by the panels above; without any, all of the world
  bool sees(engine::Vec3 world) const { return worldClip().contains(engine::Vec2(world)); }

  // --- drawing order among particles and other things, as last drawn: this panel's draw calls take the
  // queues from the first on, the next panel goes on behind them
  int firstQueue() const { return firstQueue_; }
  int queueCount() const { return queueCount_; }

  // Every shown widget of this panel, from back to front.
  std::vector<Widget*> widgets() const;

  engine::DrawOrder order() const override;
  void draw(engine::Canvas& canvas) override;
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void created() override;
  void destroyed() override;
  void enabled() override;
  void disabled() override;
  void moved() override;
  void rehung() override;

 private:
  friend class Widget;
  friend class Ui;
  struct Batch {
    engine::Paint paint;
    std::vector<engine::Vertex> vertices;
  };
  struct Chunk {  // some widgets in a row: the smallest part that is drawn anew
    std::vector<Batch> batches;
    size_t used = 0;
    bool stale = true;
  };
  static constexpr size_t chunkSize = 32;

  void touch(size_t place);  // the widget at that place has to be drawn anew
  void touchAll();           // all widgets have to be drawn anew, also those of panels below
  void regather();           // other widgets, another order or another alpha: collects the widgets again
  void release();
  void gather();
  void collect(engine::Object& object, float alpha);
  void build();
  void build(Chunk& chunk, size_t from, size_t to);
  bool clipped() const;

  int depth_ = 0;
  float alpha_ = 1;
  Clipping clipping_ = Clipping::none;
  engine::Vec2 clipCenter_, clipSize_{300, 200}, clipOffset_;

  std::vector<Widget*> widgets_;  // from back to front; null where one went away
  std::vector<Chunk> chunks_;
  bool gatherStale_ = true, chunksStale_ = true;
  Panel* outer_ = nullptr;  // the next panel above
  int rank_ = 0, firstQueue_ = engine::DrawOrder::usualQueue, queueCount_ = 0;
  int sortedDepth_ = 0;
  float sortedAlpha_ = 1;
};

}  // namespace widget
