#include "ui/word_line.h"

#include "text/format.h"

namespace {

const engine::ComponentClass<PavlekWordLine> registered{"PavlekWordLine"};

}  // namespace

void PavlekWordLine::created() {
  _label = object().get<widget::Label>();
  if (!_label) return;
  _label->setOverflow(widget::Overflow::resizeHeight);
  _label->setMultiLine(true);
  _width = _label->width();
  _label->textChanged.add([this](const std::string&) { Refresh(); }, this);
  Refresh();
}

void PavlekWordLine::Refresh() {
  std::string lines;
  for (const std::string_view source : text::parts(_label->text(), "\n")) {
    std::string line;
    for (const std::string_view word : text::parts(source, " ")) {
      const std::string longer = line.empty() ? std::string(word) : line + " " + std::string(word);
      const engine::Vec2 size = _label->printedSize(longer);
      const bool fits = size.x <= static_cast<float>(_width) && size.y <= _label->printedSize(line).y;
      if (line.empty() || fits) {
        line = longer;
      } else {
        lines += line + '\n';
        line = word;
      }
    }
    if (!line.empty()) lines += line + '\n';
  }
  if (lines.empty()) return;
  lines.pop_back();
  _label->setTextSilently(lines);
}
