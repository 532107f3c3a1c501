#include "ui/ignore_time.h"

#include "core/time_manager.h"
#include "text/format.h"
#include "ui/find.h"
#include "ui/pavlek_localize.h"
#include "widgets/make.h"

void IgnoreTime::ShowTime(engine::Object& shown, const Note& note) {
  if (const auto old = shown.find(note.name)) old->destroyNow();
  if (!OnOff) return;
  const auto original = util::Find(shown, note.path);
  if (!original) return;
  engine::Object& copy = widget::addCopy(shown, *original);
  if (const auto text = copy.get<PavlekLocalize>()) text->destroyNow();
  copy.setName(note.name);
  copy.setActive(true);
  copy.setPosition({note.place.x, note.place.y - (note.isEndTime ? static_cast<float>(note.height) : 0), 0});

  auto& label = copy.getOrAdd<widget::Label>();
  label.setOverflow(widget::Overflow::shrink);
  label.setSize(note.width, note.height);
  label.setSpacing({});
  label.setDepth(note.depth);
  label.setEffect(widget::TextEffect::outline);
  label.setGradient(false);
  const auto refresh = [&label, start = note.startTime, end = note.endTime, isEnd = note.isEndTime] {
    UpdateIgnoreTimeLabel(label, start, end, isEnd);
  };
  OnChangeStartEnd.listen(label, refresh);
  refresh();
}

void IgnoreTime::UpdateIgnoreTimeLabel(widget::Label& label, int64_t startTime, int64_t endTime,
                                       bool isEndTime) {
  const int64_t time = isEndTime ? endTime : startTime;
  const CalendarTime date = TimeManager::ToCalendarTime(time);
  label.setText((isEndTime ? "E : " : "S : ") +
                (time == -1 ? "- "
                            : text::format("{0:0000}/{1:00}/{2:00} {3:00}:{4:00}:{5:00}", date.year,
                                           date.month, date.day, date.hour, date.minute, date.second)));
  constexpr engine::Color ends{1, 235 / 255.0f, 4 / 255.0f}, begun{0, 1, 0}, notYet{1, 0, 0};
  label.setColor(isEndTime ? ends : startTime < now() ? begun : notYet);
}
