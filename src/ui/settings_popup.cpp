// The settings: sounds, the music outside of matches, and the language.
#include "app/game_global.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "core/stored_setting_keys.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "text/string_manager.h"
#include "ui/back_button.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"
#include "ui/ui_grid_reuse.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/toggle.h"

namespace {

using engine::Object;
using LANGUAGE = ResourceManager::LANGUAGE_TYPE;

class POPUP_common_popup_option : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void back();  // closes what lies uppermost
  void showNames();
  void placeKnob();

  // --- music: 0 is none, the others are rows of the table
  static int storedMusic() { return engine::settings::getInt(StoredSettingKeys::BGM_INDEX, 1); }
  static std::string musicName(int index);
  void openMusic();
  void fillMusic(int index, Object& row);
  void hear(int index);
  void closeMusic();
  UIGridReuse& music() const { return _gridReuseBgm->getOrAdd<UIGridReuse>(); }
  int _selectedBgmIndex = 1;

  // --- language
  engine::Ref<Object> languageButton(int32_t language) const;
  void openLanguage();
  void choose(int32_t language);
  void applyLanguage();
  int32_t KeepLang = ResourceManager::LangType();

  Bound<widget::Toggle> _tgSound{this, "option/leftgrid/option_SoundEffect/on_off_bt"};
  Bound<Object> _knob{this, "option/leftgrid/option_SoundEffect/on_off_bt/btn"};
  Bound<widget::Button> _btnMusic{this, "option/leftgrid/option_BGM/Button"};
  Bound<widget::Label> _lblMusic{this, "option/leftgrid/option_BGM/Button/label"};
  Bound<widget::Button> _btnLanguage{this, "option/leftgrid/option_language/Button"};
  Bound<widget::Label> _lblLanguage{this, "option/leftgrid/option_language/Button/label"};

  Bound<Object> _goPopupBgm{this, "POPUP_BGM"};
  Bound<Object> _gridReuseBgm{this, "POPUP_BGM/panel/Grid"};
  Bound<Object> _bgmRow{this, "POPUP_BGM/itemPrefab"};
  Bound<widget::Button> _btnBgmOk{this, "POPUP_BGM/btn_ok"};
  Bound<widget::Button> _btnBgmClose{this, "POPUP_BGM/btn_close"};

  Bound<Object> _goPOPUP_LANGUAGE{this, "POPUP_LANGUAGE"};
  Bound<widget::Button> _btnLanguageOk{this, "POPUP_LANGUAGE/btn_ok"};
  Bound<widget::Button> _btnLanguageClose{this, "POPUP_LANGUAGE/btn_close"};
};

const Popup<POPUP_common_popup_option> registered{"POPUP_common_popup_option"};

void POPUP_common_popup_option::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_option::back);
  for (Object* choice : {&*_goPopupBgm, &*_goPOPUP_LANGUAGE}) {
    choice->setActive(false);
    if (const auto shade = choice->find("shade")) widget::addWidgetCollider(*shade);
  }

  _tgSound->setValue(!SoundManager::MuteEffectSound(), false);
  placeKnob();
  _tgSound->changed.set([this] {
    engine::settings::setInt(StoredSettingKeys::SOUND_SET, _tgSound->value() ? 0 : 1);
    SoundManager::SetMuteEffectSound(!_tgSound->value());
    placeKnob();
  });

  _bgmRow->setActive(false);
  music().RowTemplate_ = &*_bgmRow;
  music().Initialize([this](int index, Object& row) { fillMusic(index, row); });
  _btnMusic->clicked.set([this] { openMusic(); });
  _btnBgmOk->clicked.set([this] {
    engine::settings::setInt(StoredSettingKeys::BGM_INDEX, _selectedBgmIndex);
    closeMusic();
  });
  _btnBgmClose->clicked.set([this] { closeMusic(); });

  for (int32_t language = 0; language < LANGUAGE::LT_MAX; ++language)
    if (const auto button = languageButton(language))
      button->getOrAdd<widget::Button>().clicked.set([this, language] { choose(language); });
  _btnLanguage->clicked.set([this] { openLanguage(); });
  _btnLanguageOk->clicked.set([this] { applyLanguage(); });
  _btnLanguageClose->clicked.set([this] { _goPOPUP_LANGUAGE->setActive(false); });
  showNames();
}

void POPUP_common_popup_option::back() {
  if (!_goPopupBgm->active() && !_goPOPUP_LANGUAGE->active()) return Close();
  if (_goPopupBgm->active()) closeMusic();
  _goPOPUP_LANGUAGE->setActive(false);
  BackButtonController::AddComponentEvent(*this, &POPUP_common_popup_option::back);
}

void POPUP_common_popup_option::showNames() {
  _lblMusic->setText(musicName(storedMusic()));
  if (const auto button = languageButton(ResourceManager::LangType()))
    if (const auto label = button->find("label")) _lblLanguage->setText(label->get<widget::Label>()->text());
}

void POPUP_common_popup_option::placeKnob() { _knob->setPosition({_tgSound->value() ? 19.f : -16.f, 0, 0}); }

// --- music

std::string POPUP_common_popup_option::musicName(int index) {
  const LOBBY_BGM_DATA* row = DataManager::get().LobbyBgms.find(index);
  if (index != 0 && row == nullptr) return {};
  return StringManager::Instance().GetString(index == 0 ? "BGM_Mute" : std::string(row->name));
}

void POPUP_common_popup_option::openMusic() {
  _selectedBgmIndex = storedMusic();
  _goPopupBgm->setActive(true);
  music().ResetPosition(static_cast<int>(DataManager::get().LobbyBgms.size()) + 1);
  music().MoveToLineImmediately(_selectedBgmIndex, UIGridReuse::CENTER);
}

void POPUP_common_popup_option::fillMusic(int index, Object& row) {
  if (const auto label = row.find("label")) label->getOrAdd<widget::Label>().setText(musicName(index));
  if (const auto mark = row.find("select")) mark->setActive(index == _selectedBgmIndex);
  row.getOrAdd<widget::Button>().clicked.set([this, index] { hear(index); });
}

void POPUP_common_popup_option::hear(int index) {
  if (std::exchange(_selectedBgmIndex, index) == index) return;
  SoundManager::StopBGM();
  SoundManager::SetMuteBGM(index < 1);
  if (const LOBBY_BGM_DATA* row = DataManager::get().LobbyBgms.find(index); index > 0 && row != nullptr)
    SoundManager::Play({.soundName = std::string(row->resourcePath), .isBGM = true});
  music().Refresh();
}

void POPUP_common_popup_option::closeMusic() {
  hear(storedMusic());
  _goPopupBgm->setActive(false);
  showNames();
}

// --- language

engine::Ref<Object> POPUP_common_popup_option::languageButton(int32_t language) const {
  return _goPOPUP_LANGUAGE->find("panel/Grid/btn_" + std::string(ResourceManager::GetLanguage(language)));
}

void POPUP_common_popup_option::openLanguage() {
  _goPOPUP_LANGUAGE->setActive(true);
  choose(ResourceManager::LangType());
}

void POPUP_common_popup_option::choose(int32_t chosen) {
  KeepLang = chosen;
  for (int32_t language = 0; language < LANGUAGE::LT_MAX; ++language)
    if (const auto button = languageButton(language))
      if (const auto mark = button->find("select")) mark->setActive(language == chosen);
}

// Everything is built anew, with the texts of the other language.
void POPUP_common_popup_option::applyLanguage() {
  _goPOPUP_LANGUAGE->setActive(false);
  if (KeepLang == ResourceManager::LangType()) return;
  ResourceManager::SetLangType(KeepLang);
  GameGlobal::Instance().ChangeScene("scene_clear");
}

}  // namespace
