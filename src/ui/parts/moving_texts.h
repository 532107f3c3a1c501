// Texts that are larger than their room: they slide, run past, or are scrolled.
#pragma once

#include <deque>

#include "widgets/label.h"
#include "widgets/progress_bar.h"

// On a clipping panel: a centred label that is wider slides from end to end.
struct PingPongLabel : engine::Component {
  void enabled() override;
  void disabled() override { stopAll(); }
  void fields(engine::FieldVisitor& f) override;

 private:
  engine::Routine slide(engine::Ref<widget::Panel> panel);

  engine::Ref<widget::Label> label_;
  float speed_ = 20, pingPongDelay_ = 0.3f, padding_ = 4;
};

// On a clipping panel: a centred label that is wider runs past without end, followed by a copy.
struct ScrollText : engine::Component {
  int _speed = 30;
  bool _changePosWhenNeedScrollFalse = true, _resetPosWhenSetText = false;
  engine::Ref<engine::Object> _scrollText;  // none: "scroll_text"

  void SetText(std::string_view text);
  const std::string& GetText() const { return text_; }

  void created() override { Initialize(); }
  void started() override { CheckScroll(); }
  void update() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  bool Initialize();  // false while it has no label
  void CheckScroll();

  engine::Ref<engine::Object> scrollText2_;
  engine::Ref<widget::Label> textLabel_[2];
  float clipPanelWidth_ = 0;
  bool needScroll_ = false, isReverse_ = false;
  engine::Vec3 originPos_;
  std::string text_;
};

// On a label: a text that does not fit runs past in its place.
struct ScrollLabel : engine::Component {
  bool _removeNewLine = false;

  void Reset();
  const std::string& GetText() const { return runningText_; }  // the last one that ran

  void enabled() override;
  void fields(engine::FieldVisitor& f) override { f("_removeNewLine", _removeNewLine); }

 private:
  void followLabel();
  engine::Routine findPanel();
  void makeScroller();

  engine::Ref<widget::Label> lblOrigin_;
  engine::Ref<ScrollText> scrollText_;
  engine::Ref<widget::Panel> parentPanel_;
  std::string runningText_;
};

// A history of paragraphs in one label, the newest on top.
class UITextListEx : public widget::Receiver {
 public:
  enum class Style { Text, Chat };
  engine::Ref<widget::Label> textLabel;  // none: the first one below
  engine::Ref<widget::ProgressBar> scrollBar;
  Style style = Style::Text;
  int paragraphHistory = 50;

  void Add(std::string text);
  void Clear();
  int TextListCount() const { return int(paragraphs_.size()); }
  std::string GetAllText() const;

  float scrollValue() const { return scroll_; }  // 0: the newest lines, 1: the oldest
  void setScrollValue(float value);
  bool isValid() const { return textLabel.alive(); }
  float lineHeight() const;
  int scrollHeight() const;  // lines that do not fit

  void started() override;
  void update() override;
  void onScroll(float steps) override;
  void onDrag(engine::Vec2 pixels) override;
  void fields(engine::FieldVisitor& f) override;

 private:
  struct Paragraph {
    std::string text;
    std::vector<std::string> lines;  // empty: not wrapped yet
  };
  int maxLines() const { return int(textLabel->height() / lineHeight()); }
  void Rebuild();
  void UpdateVisibleText();

  float momentum_ = 1;
  std::deque<Paragraph> paragraphs_;
  float scroll_ = 0;
  int lineCount_ = 0, lastWidth_ = 0, lastHeight_ = 0;
};
constexpr const char* valueNames(UITextListEx::Style) { return "Text Chat"; }
