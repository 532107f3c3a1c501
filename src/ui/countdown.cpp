#include "ui/countdown.h"

#include "core/time_manager.h"
#include "text/string_manager.h"
#include "widgets/label.h"

namespace {

// Stands on the label while it counts.
struct Counting : engine::Component {
  engine::Ref<engine::Component> owner;
  int64_t end = 0, shown = -1;
  Countdown::Format format;
  std::function<void()> over;

  void show() {
    const int64_t left = std::max<int64_t>(0, end - now());
    if (std::exchange(shown, left) != left) object().get<widget::Label>()->setText(format(left));
  }
  void update() override {
    if (!owner) return setEnabled(false);
    show();
    if (shown > 0) return;
    setEnabled(false);
    if (const auto tell = std::exchange(over, {})) tell();
  }
};

}  // namespace

std::string Countdown::clock(int64_t left) { return strings().TimeToStrHMS(left); }
std::string Countdown::minutes(int64_t left) { return strings().TimeToStrMS(left); }
std::string Countdown::daysOrClock(int64_t left) { return strings().TimeToStr(left, false); }
std::string Countdown::colouredDaysOrClock(int64_t left) { return strings().TimeToStr(left, true); }

Countdown::Countdown(engine::Component* owner, std::string_view label, bool optional)
    : owner_(owner), label_(owner, label, optional) {}

void Countdown::until(int64_t end, Format format, std::function<void()> over) {
  on(*label_, *owner_, end, std::move(format), std::move(over));
}

void Countdown::on(widget::Label& label, engine::Component& owner, int64_t end, Format format,
                   std::function<void()> over) {
  auto& counting = label.object().getOrAdd<Counting>();
  counting.owner = owner;
  counting.end = end;
  counting.shown = -1;
  counting.format = std::move(format);
  counting.over = std::move(over);
  counting.setEnabled(true);
  counting.show();
}

void Countdown::stop() {
  if (const auto counting = label_->object().get<Counting>()) counting->setEnabled(false);
}
