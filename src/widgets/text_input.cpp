#include "widgets/text_input.h"

#include "engine/composition.h"
#include "engine/world.h"
#include "widgets/characters.h"
#include "widgets/font.h"
#include "widgets/texture.h"

namespace widget {

using namespace engine;

namespace {

const ComponentClass<TextInput> registered{"TextInput"};
constexpr float blinkTime = 0.5f;

size_t next(std::string_view text, size_t at) {
  return at < text.size() ? at + characterLength(text.substr(at)) : text.size();
}
// The last place between two characters that is not behind `at`.
size_t placeAt(std::string_view text, size_t at) {
  size_t place = 0;
  while (place < text.size() && next(text, place) <= at) place = next(text, place);
  return place;
}
size_t previous(std::string_view text, size_t at) { return at > 0 ? placeAt(text, at - 1) : 0; }

// Limits count code points, as the servers do.
int length(std::string_view text) {
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

std::string withComposed(std::string text, size_t caret) {
  return text.insert(caret, Composition::get().text());
}

TexturePtr whitePixel() {
  static const TexturePtr pixel = engine::Texture::make({1, 1, {~0u}});
  return pixel;
}

}  // namespace

void TextInput::fields(FieldVisitor& f) {
  f("value", value_);
  f("label", label);
  f("placeholder", placeholder);
  f("limit", characterLimit);
  f("validation", validation);
  changed.fields("change", f);
  submitted.fields("submit", f);
}

void TextInput::fieldsChanged() {
  caret_ = value_.size();
  show();
}

bool TextInput::allows(std::string_view character, std::string_view before) const {
  const char first = character[0];
  if (static_cast<unsigned char>(first) < 0x20 || first == 0x7F) return false;
  const bool digit = first >= '0' && first <= '9';
  switch (validation) {
    case Validation::none:
      return true;
    case Validation::digits:
      return digit;
    case Validation::names:
      if (first == ' ') return !before.empty() && before.back() != ' ';
      return digit || (first >= 'a' && first <= 'z') || (first >= 'A' && first <= 'Z') ||
             character.size() > 1;
  }
  return true;
}

std::string TextInput::admitted(std::string before, std::string_view text, int room) const {
  for (size_t at = 0; at < text.size();) {
    const std::string_view character = text.substr(at, characterLength(text.substr(at)));
    at += character.size();
    if (codePoint(character) == 0xFFFD || !allows(character, before)) continue;
    room -= length(character);
    if (room < 0) break;
    before += character;
  }
  return before;
}

void TextInput::insert(std::string_view text) {
  const std::string before = isWholeMarked_ ? "" : value_.substr(0, caret_);
  const std::string tail = isWholeMarked_ ? "" : value_.substr(caret_);
  const int room = characterLimit > 0 ? characterLimit - length(before + tail) : text.size();
  const std::string head = admitted(before, text, room);
  if (head != before) change(head + tail, head.size());
}

void TextInput::erase(bool before) {
  if (isWholeMarked_) return change("", 0);
  const size_t from = before ? previous(value_, caret_) : caret_;
  const size_t to = before ? caret_ : next(value_, caret_);
  change(value_.substr(0, from) + value_.substr(to), from);
}

void TextInput::move(int characters) {
  size_t caret = caret_;
  for (; characters > 0; --characters) caret = next(value_, caret);
  for (; characters < 0; ++characters) caret = previous(value_, caret);
  setCaret(caret);
}

void TextInput::setCaret(size_t caret) {
  caret_ = placeAt(value_, caret);
  isWholeMarked_ = false;
  typedAt_ = engine::realTime();
  showCaret();
}

void TextInput::setValue(std::string_view value) {
  const std::string all = admitted({}, value, characterLimit > 0 ? characterLimit : value.size());
  change(all, all.size());
}

void TextInput::change(std::string value, size_t caret) {
  caret_ = caret;
  isWholeMarked_ = false;
  typedAt_ = engine::realTime();
  const bool differs = value != value_;
  value_ = std::move(value);
  show();
  if (differs) changed(object());
}

void TextInput::show() {
  if (!label) label = object().inChildren<Label>(true);
  if (!label) return;
  if (label->style().markup) {  // brackets that are typed are seen
    TextStyle plain = label->style();
    plain.markup = false;
    label->setStyle(plain);
  }
  if (selected_)
    label->setText(withComposed(value_, caret_));
  else
    label->setText(value_.empty() ? placeholder : value_);
  showCaret();
}

void TextInput::showCaret() {
  if (caretMark_) caretMark_->setEnabled(selected_);
  if (!selected_ || !label) return;
  if (!caretMark_) {
    Object& mark = Object::create("caret", &label->object());
    widget::Texture& line = mark.add<widget::Texture>();
    line.setTexture(whitePixel());
    line.setDepth(label->depth() + 1);
    caretMark_ = line;
  }
  const int fontSize = label->finalFontSize();
  const float shrunk = label->fontSize() > 0 ? float(fontSize) / label->fontSize() : 1;
  const Vec2 end = label->endOfText();
  const size_t from = isWholeMarked_ ? 0 : caret_;
  const float behind = label->printedSize(std::string_view(value_).substr(from)).x * shrunk;
  const int width = isWholeMarked_ ? static_cast<int>(behind) : 2;
  caretMark_->setSize(width, fontSize);
  caretMark_->setColor(label->color());
  caretMark_->setAlpha(isWholeMarked_ ? 0.3f : 1);
  caretMark_->object().setPosition({end.x - behind + width / 2.f, end.y + fontSize / 2.f, 0});
}

void TextInput::setSelected(bool on) {
  if (on == selected_) return;
  if (on)
    Events::get().select(&object());
  else if (Events::get().selection().get() == &object())
    Events::get().select(nullptr);
  if (on != selected_) onSelect(on);
}

void TextInput::onSelect(bool on) {
  if (on == selected_) return;
  selected_ = on;
  if (!on) insert(Composition::get().take());
  caret_ = value_.size();
  isWholeMarked_ = on && validation == Validation::digits && !value_.empty();
  Input::get().askForText(on);
  show();
}

void TextInput::update() {
  if (!selected_) return;
  Input& input = Input::get();
  const std::string typed = input.typed();
  for (size_t from = 0; from < typed.size();) {
    const size_t key = std::min(typed.find_first_of("\b\x7F", from), typed.size());
    if (key > from) insert(std::string_view(typed).substr(from, key - from));
    if (key < typed.size()) erase(typed[key] == '\b');
    from = key + 1;
  }
  if (input.pressed(Key::left)) move(-1);
  if (input.pressed(Key::right)) move(1);
  if (input.pressed(Key::home)) setCaret(0);
  if (input.pressed(Key::end)) setCaret(value_.size());
  if (input.pressed(Key::enter)) {
    const Because why(Cause::player);
    setSelected(false);
    submitted(object());
  }
  if (selected_ && label && label->text() != withComposed(value_, caret_)) show();
  if (!caretMark_) return;
  const double since = engine::realTime() - typedAt_;
  caretMark_->setEnabled(selected_ && (isWholeMarked_ || std::fmod(since, 2 * blinkTime) < blinkTime));
}

}  // namespace widget
