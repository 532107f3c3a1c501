/*
 * Fills a label from its key, and stops doing so once code has written a text. Templates create
 * the component through the registered filler; created() or the first SetText() initializes it,
 * and each later enabled() fills the label again, so a changed key shows up then. isSet_ marks a
 * text written by code, which only a forced OnLocalize() replaces.
 */
#include "ui/pavlek_localize.h"

#include "core/resource_manager.h"
#include "core/saved.h"
#include "engine/element.h"
#include "engine/log.h"
#include "text/string_manager.h"

namespace {

const engine::ComponentClass<PavlekLocalize> registered{"PavlekLocalize"};

const engine::Fill texts{engine::putKeyedText, [](engine::Object& object, std::string_view key) {
                           object.getOrAdd<PavlekLocalize>().key = key;
                         }};

}  // namespace

void PavlekLocalize::created() {
  if (!initialized_) Initialize();
}

void PavlekLocalize::enabled() {
  if (!initialized_) return;
  // Code may have written straight into the label.
  if (lbl_ && !filled_.empty() && lbl_->text() != filled_) isSet_ = true;
  OnLocalize(false);
}

void PavlekLocalize::Initialize() {
  initialized_ = true;
  lbl_ = object().get<widget::Label>();
  if (!lbl_) engine::logWarning("GetComponent return null. " + object().path());
  // A template leaves the key in the label. Anything else was written while it had never been shown.
  if (lbl_ && !lbl_->text().empty() && lbl_->text() != key) isSet_ = true;
  OnLocalize(false);
}

void PavlekLocalize::OnLocalize(bool force) {
  if ((isSet_ && !force) || key.empty() || !lbl_) return;
  lbl_->setFont(lbl_->useArial() ? ResourceManager::GetFontArialUnicodeMS()
                                 : ResourceManager::GetFont(false));
  strings().FillLabel(*lbl_, key);
  // Read back from the label, so that enabled() compares the text as the label holds it.
  filled_ = lbl_->text();
}

void PavlekLocalize::OnKey() {
  const engine::Ref<widget::Label> label = object().get<widget::Label>();
  if (key.empty() || !label) return;
  label->setFont(ResourceManager::GetFont(false));
  label->setText(key);
}

void PavlekLocalize::Set(text::Values args) { SetTextKeyArg(key, args); }

void PavlekLocalize::SetTextKeyArg(std::string_view textKey, text::Values args) {
  SetText(strings().GetSpecialString2(textKey, args));
}

void PavlekLocalize::SetText(std::string_view text) {
  // Marked before Initialize(), whose OnLocalize(false) would otherwise fill in the key's text
  // first.
  isSet_ = true;
  if (!initialized_) Initialize();
  if (lbl_) lbl_->setText(text);
}

void PavlekLocalize::UpdateDebug() {
  if (!lbl_) return;
  if (DeviceSaved<bool>("IsDebugPavlekLocalize")) {
    // Kept only once: a second call while it is green would store the green as the label's own
    // colour.
    if (!cachedColor_) cachedColor_ = lbl_->color();
    lbl_->setColor({0, 1, 0, 1});
  } else if (cachedColor_) {
    lbl_->setColor(*std::exchange(cachedColor_, {}));
  }
}
