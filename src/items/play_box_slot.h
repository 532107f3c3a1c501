// One play box with its gauge, an empty place for one, or the jackpot's gauge. It stands in the lobby's popup
// and beside the result of a match.
#pragma once

#include "items/icons/item_parts.h"
#include "items/owned/play_boxes.h"

class ITEM_PlayBox : public engine::Component {
 public:
  enum class EState { NotOpenable, Openable, Gauging, Empty, Jackpot };

  static ITEM_PlayBox& addTo(engine::Object& grid);
  // Puts these in place of all that the grid has.
  static void fill(engine::Object& grid, std::span<const OwnedPlayBoxes::Slot> slots);

  void Initialize(OwnedPlayBoxes::Slot slot);
  void Initialize(int32_t preJackpotPoint, int32_t curJackpotPoint);
  void update() override;

 private:
  void enter(EState state);
  void SetBoxUI(bool isEmpty);
  void showIcon(int32_t index);
  void showGauge(double part, bool isFull, bool isRising);
  void showKeys();
  void UpdateRemainTime();
  void riseGauge();
  void showJackpot(int32_t points, bool isRising = false);
  engine::Routine moveJackpot(int32_t points);
  void OnClick_Box();
  static void OnButton_btn_empty();
  const PlayBox& box() const { return *slot_.current; }
  double partOf(double gauge) const;

  using Part = items::Part;
  Bound<widget::Label> name_{this, "title/title_box"}, remain_{this, "count/lb_count"},
      lacking_{this, "key_warning/lb_count"};
  Bound<widget::ProgressBar> bar_{this, "graph_bg"};
  Part gauge_{this, "graph_bg/foreground"}, fullGauge_{this, "graph_bg/gage_full"},
      risingEffect_{this, "graph_bg/eff_playbox_graph"}, fullEffect_{this, "FX_Gauge_Full"};
  Part count_{this, "count"}, keyWarning_{this, "key_warning"}, item_{this, "item"},
      empty_{this, "empty_slot"}, emptyButton_{this, "empty_slot/bg"};
  std::array<Part, 4> boxParts_{{{this, "bg"}, {this, "title"}, {this, "graph_bg"}, {this, "item"}}};
  std::array<Part, 5> icons_{{{this, "item/box_01"},
                              {this, "item/box_02"},
                              {this, "item/box_03"},
                              {this, "item/box_event"},
                              {this, "item/jackpot"}}};

  OwnedPlayBoxes::Slot slot_;
  EState state_ = EState::Empty;
  float accumulateTime_ = 0;  // of the gauge's rise, 0 to 1
  int64_t shownRemain_ = -1;
  std::optional<int32_t> shownLack_;
  engine::RoutineHandle moving_;
};

namespace items {
// Calls `over` when the event's box runs out, unless it is opened before.
engine::Routine watchEventBox(std::function<void()> over);
std::string playBoxName(const ITEM_PLAYBOX_INFO& box);  // empty when its rewards are unknown
}  // namespace items
