#include "tournament/shared/phase_clock.h"

#include "core/time_manager.h"
#include "text/string_manager.h"

engine::Routine countPhaseDown(widget::Label& label, std::function<int64_t()> end) {
  for (; now() <= end(); co_await engine::seconds(0.5))
    label.setText(strings().TimeToStr(end() - now(), true));
  label.setText(strings().TimeToStr(0, true));
}

engine::Routine countPhaseDown(widget::Label& label, int64_t end) {
  return countPhaseDown(label, [end] { return end; });
}
