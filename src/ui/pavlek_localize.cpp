#include "ui/pavlek_localize.h"

#include "core/resource_manager.h"
#include "core/stored_setting_keys.h"
#include "engine/element.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "text/string_manager.h"

namespace {

const engine::ComponentClass<PavlekLocalize> registered{"PavlekLocalize"};

const bool connected = [] {
  engine::setKeyedTexts(
      [](engine::Object& object, std::string_view key) { object.getOrAdd<PavlekLocalize>().key = key; });
  return true;
}();

}  // namespace

void PavlekLocalize::created() {
  if (!_initialized) Initialize();
}

void PavlekLocalize::enabled() {
  if (!_initialized) return;
  // Code may have written straight into the label.
  if (_lbl && !_filled.empty() && _lbl->text() != _filled) _isSet = true;
  OnLocalize(false);
}

void PavlekLocalize::Initialize() {
  _initialized = true;
  _lbl = object().get<widget::Label>();
  if (!_lbl) engine::logWarning("GetComponent return null. " + object().path());
  // A template leaves the key in the label. Anything else was written while it had never been shown.
  if (_lbl && !_lbl->text().empty() && _lbl->text() != key) _isSet = true;
  OnLocalize(false);
}

void PavlekLocalize::OnLocalize(bool force) {
  if ((_isSet && !force) || key.empty() || !_lbl) return;
  _lbl->setFont(_lbl->useArial() ? ResourceManager::GetFontArialUnicodeMS()
                                 : ResourceManager::GetFont(false));
  StringManager::Instance().FillLabel(*_lbl, key);
  _filled = _lbl->text();
}

void PavlekLocalize::OnKey() {
  const engine::Ref<widget::Label> label = object().get<widget::Label>();
  if (key.empty() || !label) return;
  label->setFont(ResourceManager::GetFont(false));
  label->setText(key);
}

void PavlekLocalize::Set(text::Values args) { SetTextKeyArg(key, args); }

void PavlekLocalize::SetTextKeyArg(std::string_view textKey, text::Values args) {
  SetText(StringManager::Instance().GetSpecialString2(textKey, args));
}

void PavlekLocalize::SetText(std::string_view text) {
  _isSet = true;
  if (!_initialized) Initialize();
  if (_lbl) _lbl->setText(text);
}

void PavlekLocalize::UpdateDebug() {
  if (!_lbl) return;
  if (engine::settings::getInt(StoredSettingKeys::DEBUG_PAVLEK_LOCALIZE_KEY) == 1) {
    if (!_cachedColor) _cachedColor = _lbl->color();
    _lbl->setColor({0, 1, 0, 1});
  } else if (_cachedColor) {
    _lbl->setColor(*std::exchange(_cachedColor, {}));
  }
}
