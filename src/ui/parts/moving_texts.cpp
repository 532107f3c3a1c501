/*
 * Moves or cuts up texts that are too large for their room, in three ways: a label slides to and
 * fro inside its panel, a label and its copy run past in turn, or wrapped paragraphs are shown a
 * few lines at a time. ScrollLabel measures its own label and, when the text does not fit, builds
 * a window with a ScrollText in it and hands the text over. UITextListEx keeps wrapped lines per
 * paragraph, and its scroll value, a fraction of the hidden lines, picks the ones that go into the
 * label.
 */
#include "ui/parts/moving_texts.h"

#include <ranges>

#include "engine/world.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/text_layout.h"

using namespace engine;
using namespace widget;

namespace {

const ComponentClass<PingPongLabel> pingPong{"PingPongLabel"};
const ComponentClass<ScrollText> scrollText{"ScrollText"};
const ComponentClass<ScrollLabel> scrollLabel{"ScrollLabel"};
const ComponentClass<UITextListEx> textList{"UITextListEx"};

constexpr float gap = 20;  // between a running text and its copy

float xOf(const Label& label) { return label.object().position().x; }
void put(Label& label, float x) {
  const Vec3 place = label.object().position();
  label.object().setPosition({x, place.y, place.z});
}

// The first line begins further out than the others, or a long paragraph could look like what two people say.
std::vector<std::string> linesOf(const Label& label, std::string_view text) {
  constexpr std::string_view indent = "\u00A0\u00A0\u00A0\u00A0";
  const auto wrapped = [&](std::string_view part, float width) {
    return widget::layOutText(label.style(), part, {.width = width, .wantsText = true}).wrapped;
  };
  // Wraps twice: at the full width to find where the first line ends, then the remainder at the
  // width that the indent leaves. The result holds at least one line even for an empty text, which
  // Rebuild() relies on to tell wrapped paragraphs from new ones.
  const std::string whole = wrapped(text, label.width());
  const size_t end = whole.find('\n');
  std::vector<std::string> lines{whole.substr(0, end)};
  if (end == whole.npos) return lines;
  // `end` was counted in the wrapped text but cuts the source, so wrapping must leave the
  // characters of the first line as they are.
  text.remove_prefix(end);
  // A line break in the source goes alone and keeps the spaces after it; at a break made by
  // wrapping, the spaces go. The minimum covers a remainder of nothing but spaces, where the
  // search returns npos.
  text.remove_prefix(text.starts_with('\n') ? 1 : std::min(text.find_first_not_of(' '), text.size()));
  const float room = label.width() - widget::layOutText(label.style(), indent, {}).size.x;
  for (const auto line : std::views::split(wrapped(text, std::max(room, 1.f)), '\n'))
    lines.push_back(std::string(indent) + std::string(line.begin(), line.end()));
  return lines;
}

}  // namespace

void PingPongLabel::fields(FieldVisitor& f) {
  f("_Label", label_);
  f("_Speed", speed_);
  f("_PingPongDelay", pingPongDelay_);
  f("_Padding", padding_);
}

void PingPongLabel::enabled() {
  const Ref<Panel> panel = object().get<Panel>();
  if (!panel || !label_) return;
  const Rect clip = panel->clipRect();
  // Starts with the left end in view: a clip from -50 to 50 and a label of 140 give -50 + 70 + 4 =
  // 24. The routine below starts even if the text fits now, since it measures again in each round.
  if (label_->width() > clip.width) put(*label_, clip.x + label_->width() / 2.f + padding_);
  start(slide(panel));
}

Routine PingPongLabel::slide(Ref<Panel> panel) {
  for (bool toLeft = true; label_ && panel; co_await nextFrame()) {
    const Rect clip = panel->clipRect();
    if (label_->width() <= clip.width) continue;
    const float x = xOf(*label_), reach = label_->width() / 2.f + padding_;
    // Taken before the pause and applied after it, so the last step in the old direction is
    // finished when the wait is over. With the numbers above, the label turns at about -24 and 24,
    // plus that step.
    const float next = x + World::current().time.frame * (toLeft ? -speed_ : speed_);
    const bool isAtEnd = toLeft ? x + reach <= clip.right() : x - reach >= clip.x;
    if (isAtEnd) {
      toLeft = !toLeft;
      co_await seconds(pingPongDelay_);
    }
    // The label can be destroyed during the pause.
    if (label_) put(*label_, next);
  }
}

void ScrollText::fields(FieldVisitor& f) {
  f("_speed", _speed);
  f("_changePosWhenNeedScrollFalse", _changePosWhenNeedScrollFalse);
  f("_resetPosWhenSetText", _resetPosWhenSetText);
  f("_scrollText", _scrollText);
  f("_scrollText2", scrollText2_);  // so that a copied row makes no third label
}

bool ScrollText::Initialize() {
  // Safe to repeat: later calls end here while both labels live, and a call that failed is simply
  // tried again by the next one.
  if (textLabel_[0] && textLabel_[1]) return true;
  if (!_scrollText) _scrollText = object().findDeep("scroll_text");
  const Ref<Panel> panel = object().get<Panel>();
  if (!panel || !_scrollText || !_scrollText->get<Label>()) {
    logErrorOnce(object().path() + " needs a panel and a label \"scroll_text\"");
    return false;
  }
  clipPanelWidth_ = 0.9f * panel->clipSize().x;
  isReverse_ = _scrollText->rotation().y != 0;
  if (!scrollText2_) scrollText2_ = addCopy(object(), *_scrollText);
  scrollText2_->setWorldPosition(_scrollText->worldPosition());
  scrollText2_->setWorldRotation(_scrollText->worldRotation());
  scrollText2_->setActive(false);
  textLabel_[0] = _scrollText->get<Label>();
  textLabel_[1] = scrollText2_->get<Label>();
  originPos_ = _scrollText->position();
  return true;
}

void ScrollText::SetText(std::string_view text) {
  text_ = text;
  if (!Initialize()) return;
  for (const Ref<Label>& label : textLabel_) label->setText(text_);
  CheckScroll();
}

void ScrollText::CheckScroll() {
  if (!Initialize()) return;
  if (_resetPosWhenSetText) _scrollText->setPosition(originPos_);
  const float width = textLabel_[0]->width(), behind = isReverse_ ? -1 : 1;
  needScroll_ = clipPanelWidth_ < width;
  scrollText2_->setActive(needScroll_);
  if (needScroll_) {
    // The start of the text meets the start of the room, and the copy follows after the gap. With
    // a room of 90 and a text of 150, the first stands at 30 and the copy at 200; a reversed text
    // gets the same places with the sign turned.
    put(*textLabel_[0], behind * (width - clipPanelWidth_) / 2);
    put(*textLabel_[1], xOf(*textLabel_[0]) + behind * (width + gap));
  } else if (_changePosWhenNeedScrollFalse) {
    // Leaves the right edge of the text 10 short of the end of the room: a text of 50 in a room of
    // 90 stands at 10 and ends at 35, where the room ends at 45.
    put(*textLabel_[0], (clipPanelWidth_ - width) / 2 - 10);
  }
}

void ScrollText::update() {
  if (!needScroll_ || !textLabel_[0] || !textLabel_[1]) return;
  const float behind = isReverse_ ? -1 : 1;
  for (const int i : {0, 1}) {
    const int width = textLabel_[i]->width();
    const float x = xOf(*textLabel_[i]) - behind * World::current().time.frame * _speed;
    // True once the tail has left the room: for the 150 wide text, when x falls below -120. The
    // label then queues up behind the other one.
    const bool out = behind * x + width / 2 < -clipPanelWidth_ / 2;
    put(*textLabel_[i], out ? xOf(*textLabel_[1 - i]) + behind * (width + gap) : x);
  }
}

void ScrollLabel::enabled() {
  // Once per label, because the handler outlasts being disabled and a second one would run Reset()
  // twice for each text.
  if (!lblOrigin_) followLabel();
  stopAll();
  start(findPanel());
}

void ScrollLabel::followLabel() {
  lblOrigin_ = object().get<Label>();
  if (!lblOrigin_) return;
  lblOrigin_->setOverflow(Overflow::clamp);
  lblOrigin_->textChanged.add([this](const std::string&) { Reset(); }, this);
}

// A row is made first and hung into its list afterwards.
Routine ScrollLabel::findPanel() {
  for (int tries = 0; tries < 2; ++tries) {
    co_await nextFrame();
    parentPanel_ = object().inParents<Panel>();
    if (parentPanel_) co_return Reset();
  }
}

void ScrollLabel::Reset() {
  if (!parentPanel_ || !lblOrigin_) return;
  std::string text = lblOrigin_->text();
  if (_removeNewLine && text.find('\n') != text.npos) {
    std::ranges::replace(text, '\n', ' ');
    // Setting the text raises textChanged, which calls Reset() again with no line break left; that
    // inner call does the rest.
    return lblOrigin_->setText(text);
  }
  if (!scrollText_) scrollText_ = object().inChildren<ScrollText>(true);  // a copied row brings it along
  const bool fits = text.empty() || lblOrigin_->wrap(text).fits;
  if (!fits && !scrollText_) makeScroller();
  if (scrollText_) {
    // Each time: a dragged copy of its row stands on a higher panel.
    if (const auto window = scrollText_->object().get<Panel>()) window->setDepth(parentPanel_->depth() + 1);
    scrollText_->SetText(fits ? "" : text);
  }
  if (!fits) runningText_ = text;
  // Switches off the label alone and not its object, because the window with the running text
  // hangs below that object.
  lblOrigin_->setEnabled(fits);
}

// Puts the running text's window around the middle of the label, whatever its pivot, because the text counts
// from there.
void ScrollLabel::makeScroller() {
  const Rect room = lblOrigin_->rect();
  Object& window = addChild(object(), "SCROLL_TEXT_PANEL");
  window.setPosition(room.center());
  Panel& panel = window.add<Panel>();
  panel.setClipping(Clipping::soft);
  panel.setClipRegion({}, {room.width, room.height});

  Label& label = addChild(window, "scroll_text").add<Label>();
  label.setStyle(lblOrigin_->style());
  label.setOverflow(Overflow::resizeFreely);
  label.setColor(lblOrigin_->color());

  // Comes after the panel and the "scroll_text" label, since ScrollText looks for both when it is
  // created.
  scrollText_ = window.add<ScrollText>();
  scrollText_->_changePosWhenNeedScrollFalse = false;
  scrollText_->_resetPosWhenSetText = true;
}

void UITextListEx::fields(FieldVisitor& f) {
  f("_Momentum", momentum_);
  f("textLabel", textLabel);
  f("scrollBar", scrollBar);
  f("style", style);
  f("paragraphHistory", paragraphHistory);
}

void UITextListEx::started() {
  if (!textLabel) textLabel = object().inChildren<Label>();
  if (scrollBar)
    scrollBar->changed.add(
        [this] {
          // Stored directly and not through setScrollValue(), which would write the value back to
          // the bar.
          scroll_ = scrollBar->value();
          UpdateVisibleText();
        },
        this);
  if (!isValid()) return;
  textLabel->setOverflow(Overflow::clamp);
  textLabel->setPivot(style == Style::Chat ? Pivot::bottomLeft : Pivot::topLeft);
  setScrollValue(style == Style::Chat ? 1 : 0);
}

void UITextListEx::update() {
  if (!isValid() || (textLabel->width() == lastWidth_ && textLabel->height() == lastHeight_)) return;
  lastWidth_ = textLabel->width();
  lastHeight_ = textLabel->height();
  // Wrapped lines hold for one label size only. Emptying them makes Rebuild() wrap every paragraph
  // anew.
  for (Paragraph& paragraph : paragraphs_) paragraph.lines.clear();
  Rebuild();
}

void UITextListEx::Add(std::string text) {
  paragraphs_.push_front({std::move(text), {}});
  // The newest paragraph stays even with a history of 0 or less.
  if (TextListCount() > std::max(paragraphHistory, 1)) paragraphs_.pop_back();
  Rebuild();
}

void UITextListEx::Clear() {
  paragraphs_.clear();
  Rebuild();
}

std::string UITextListEx::GetAllText() const {
  std::string all;
  for (const Paragraph& paragraph : paragraphs_) all += paragraph.text + '\n';
  return all;
}

void UITextListEx::setScrollValue(float value) {
  value = clamp01(value);
  if (value == scroll_ || !isValid()) return;
  scroll_ = value;
  if (scrollBar) scrollBar->setValue(value);
  UpdateVisibleText();
}

float UITextListEx::lineHeight() const {
  // At least 1, because maxLines() and onDrag() divide by it.
  return isValid() ? std::max(textLabel->fontSize() + textLabel->style().spacing.y, 1.f) : 20;
}

int UITextListEx::scrollHeight() const { return isValid() ? std::max(lineCount_ - maxLines(), 0) : 0; }

void UITextListEx::onScroll(float steps) {
  constexpr float linesAStep = 3;
  // With 15 lines and room for 5, ten are hidden, so one step changes the value by 0.3, which is
  // three lines. When nothing is hidden, the division is skipped.
  if (const int hidden = scrollHeight()) setScrollValue(scroll_ - linesAStep * steps / hidden);
}

void UITextListEx::onDrag(Vec2 pixels) {
  if (const int hidden = scrollHeight())
    setScrollValue(scroll_ + pixels.y / lineHeight() * momentum_ / hidden);
}

void UITextListEx::Rebuild() {
  if (!isValid()) return;
  lineCount_ = 0;
  for (Paragraph& paragraph : paragraphs_) {
    if (paragraph.lines.empty()) paragraph.lines = linesOf(*textLabel, paragraph.text);
    lineCount_ += int(paragraph.lines.size());
  }
  // Only a ScrollBar has a size to set; another kind of bar, or none, gives null here. 15 lines
  // with 10 hidden make a third.
  if (auto* bar = dynamic_cast<ScrollBar*>(scrollBar.get()))
    bar->setSize(lineCount_ == 0 ? 1 : 1 - float(scrollHeight()) / lineCount_);
  UpdateVisibleText();
}

void UITextListEx::UpdateVisibleText() {
  if (!isValid()) return;
  const int first = int(std::nearbyint(scroll_ * scrollHeight())), end = first + maxLines();
  std::string text;
  int number = 0;
  for (const Paragraph& paragraph : paragraphs_)
    for (const std::string& line : paragraph.lines) {
      if (number >= first && number < end) text += (number > first ? "\n" : "") + line;
      ++number;
    }
  textLabel->setText(text);
}
