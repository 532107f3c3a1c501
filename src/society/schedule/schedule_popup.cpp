// The schedule: the lobby's timed contents, by the clock that the player chooses.
#include "app/schedules.h"
#include "core/build_setting.h"
#include "items/icons/item_parts.h"
#include "society/schedule/schedule_rows.h"
#include "ui/empty_mark.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/switch_knob.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/scroll_view.h"
#include "widgets/toggle.h"

namespace {

// A content with as many lines as it needs.
class ITEM_schedule : public engine::Component {
 public:
  void Show(const ScheduleRow& row) {
    constexpr int head = 66, height = 36;
    title_->setText(row.title);
    icon_->set(row.icon);
    for (size_t i = 0; i < row.lines.size(); ++i) {
      if (lines_.size() <= i) lines_.emplace_back(sample_->instantiate(&object()));
      engine::Object& line = *lines_[i];
      line.setActive(true);
      line.setPosition({0, -float(head + height / 2 + height * int(i))});
      util::GetComponent<widget::Label>(line, "caption")->setText(row.lines[i].caption);
      util::GetComponent<widget::Label>(line, "value")->setText(row.lines[i].value);
    }
    for (size_t i = row.lines.size(); i < lines_.size(); ++i) lines_[i]->setActive(false);
    sample_->setActive(false);
    frame_->setHeight(head + height * int(row.lines.size()) + 14);
  }

 private:
  Bound<widget::Label> title_{this, "title/lb_title"};
  Bound<widget::Sprite> icon_{this, "title/ico"}, frame_{this, "bg"};
  items::Part sample_{this, "line"};
  std::vector<engine::Ref<engine::Object>> lines_;
};
const TemplateClass<ITEM_schedule> row{"ITEM_schedule", "ITEM_SCHEDULE"};

class POPUP_common_popup_schedule : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "btn_close");
    utc_->setValue(showsUTC(), false);
    utc_->changed.set(
        [this] {
          showUTC(utc_->value());
          Refresh();
        },
        this);
    EmptyMark::of(*emptyGo_).isKnown = [] { return schedules()._scheduleTournamentTimeInfo.has_value(); };
    listen(engine::changesOf(scheduleRows), [this] { Refresh(); });
    Refresh();
  }

 private:
  void Refresh() {
    if (BuildSetting::_isQA && isLeagueTournamentHidden())  // testers would miss it
      PopupManager::ShowToast("The league tournament is hidden: it would begin in the first ladder round.");
    slideKnob(*knob_, showsUTC());
    restart(show(scheduleRows()), "Refresh");
  }

  // New rows take time to make: the first two, which are in view, come at once, the others one in each frame.
  engine::Routine show(std::vector<ScheduleRow> shown) {
    constexpr size_t inView = 2;
    emptyGo_->setActive(shown.empty());
    const auto layOut = [this] {
      table_->reposition();
      if (std::exchange(isLaidOut_, true))
        scrollView_->restrictWithinBounds(true);
      else
        scrollView_->resetPosition();
    };
    for (size_t i = 0; i < shown.size(); ++i) {
      if (rows_.size() <= i) {
        if (i >= inView) {
          layOut();
          co_await engine::nextFrame();
        }
        rows_.emplace_back(widget::addTemplate(table_->object(), "Prefab/ITEM_SCHEDULE"));
      }
      if (!rows_[i]) co_return;
      rows_[i]->setActive(true);
      rows_[i]->getOrAdd<ITEM_schedule>().Show(shown[i]);
    }
    for (size_t i = shown.size(); i < rows_.size(); ++i) rows_[i]->setActive(false);
    layOut();
  }

  Bound<widget::Table> table_{this, "Anchor/ScrollView/Table"};
  Bound<widget::ScrollView> scrollView_{this, "Anchor/ScrollView"};
  Bound<widget::Toggle> utc_{this, "Anchor/utc"};
  items::Part knob_{this, "Anchor/utc/btn"}, emptyGo_{this, "Anchor/empty"};
  std::vector<engine::Ref<engine::Object>> rows_;
  bool isLaidOut_ = false;
};
const Popup<POPUP_common_popup_schedule> registered{"POPUP_common_popup_schedule"};

}  // namespace
