#include "ui/search_box.h"

#include "core/initial_consonants.h"
#include "core/language.h"
#include "core/pattern.h"
#include "core/unicode.h"
#include "widgets/listener.h"

namespace {

const engine::ComponentClass<UISearchController> registered{"UISearchController"};

bool contains(std::string_view name, std::string_view word) {
  const std::u32string all = letters(name), part = letters(word);
  return part.empty() || !std::ranges::search(all, part, {}, toLower, toLower).empty();
}

std::string withoutSpaces(std::string_view text) {
  std::string plain(text);
  std::erase(plain, ' ');
  return plain;
}

}  // namespace

std::function<bool(std::string_view)> UISearchController::matcher(std::string_view word) {
  if (!Language::current().hasConsonantKeys)
    return [word = std::string(word)](std::string_view name) { return contains(name, word); };
  if (const std::string pattern = util::GetPattern(word); !pattern.empty())
    return [made = std::make_shared<Pattern>(pattern)](std::string_view name) {
      return made->isFoundIn(withoutSpaces(name));
    };
  return [word = withoutSpaces(word)](std::string_view name) { return contains(withoutSpaces(name), word); };
}

void UISearchController::fields(engine::FieldVisitor& f) {
  f("Input", Input);
  f("Text", Text);
  f("DefaultTextObj", DefaultTextObj);
  f("CloseObj", CloseObj);
  f("Animation", Animation);
  f("SearchIntervalTime", SearchIntervalTime);
}

void UISearchController::Initialize() {
  if (!Input || !Text) return;
  if (CloseObj)
    widget::Listener::of(*CloseObj).click.set([this](engine::Object&) { CloseWithAnimation(); }, this);
  Input->changed.set([this] { ChangeSearch(Input->value()); }, this);
  empty();
  Input->object().setActive(false);
  initialized_ = true;
  visible_ = false;
}

void UISearchController::empty() {
  Input->setValue("");
  Text->setText("");
  Input->setSelected(false);
  stop("report");
}

void UISearchController::showHint() const {
  if (DefaultTextObj) DefaultTextObj->setActive(!IsSearching());
}

void UISearchController::Show() {
  if (!initialized_) return;
  stop("close");
  Input->object().setActive(true);
  Input->setValue("");
  Input->setSelected(true);
  visible_ = true;
  if (Animation) Animation->play("ani_skill_search_in");
  showHint();
}

void UISearchController::ChangeSearch(std::string text) {
  showHint();
  stop("report");
  if (activeAndEnabled()) start(report(std::move(text)), "report");
}

engine::Routine UISearchController::report(std::string text) {
  co_await engine::seconds(SearchIntervalTime);
  if (OnSearch) OnSearch(text);
}

void UISearchController::CloseImmediately() {
  if (!initialized_) return;
  stop("close");
  empty();
  Input->object().setActive(false);
  visible_ = false;
  if (OnClose) OnClose();
}

void UISearchController::CloseWithAnimation() {
  if (!initialized_ || !Input->object().active()) return;
  restart(close(), "close");
}

engine::Routine UISearchController::close() {
  empty();
  if (OnSearch) OnSearch("");
  if (Animation) co_await Animation->run("ani_skill_search_out");
  CloseImmediately();
}
