#include "ui/word_line.h"

#include "engine/text_parts.h"

namespace {

const engine::ComponentClass<PavlekWordLine> registered{"PavlekWordLine"};

}  // namespace

void PavlekWordLine::created() {
  label_ = object().get<widget::Label>();
  if (!label_) return;
  label_->setOverflow(widget::Overflow::resizeHeight);
  label_->setMultiLine(true);
  width_ = label_->width();
  label_->textChanged.add([this](const std::string&) { Refresh(); }, this);
  Refresh();
}

void PavlekWordLine::Refresh() {
  std::string lines;
  for (const std::string_view source : engine::filledParts(label_->text(), "\n")) {
    std::string line;
    for (const std::string_view word : engine::filledParts(source, " ")) {
      const std::string longer = line.empty() ? std::string(word) : line + " " + std::string(word);
      const engine::Vec2 size = label_->printedSize(longer);
      const bool fits = size.x <= static_cast<float>(width_) && size.y <= label_->printedSize(line).y;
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
  label_->setTextSilently(lines);
}
