// The opening movie once more, from the settings: one popup covers the screen, the other plays.
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "ui/gui_manager.h"
#include "ui/movies/movie_player.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "ui/texture_manager.h"
#include "widgets/label.h"

namespace {

void hideBackBoard(engine::Object& popup) {
  if (const auto board = popup.find("back_board")) board->setActive(false);
}

class POPUP_common_popup_video : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    SeasonalTitle::SetSeasonalTexture(*_uiTextureBG);
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::OPTION_POPUP_VIDEO_TOP, .okAction = _PopupInfo.okAction});
    hideBackBoard(object());
  }

 private:
  Bound<widget::Texture> _uiTextureBG{this, "title_bg"};
};
const Popup<POPUP_common_popup_video> background{"POPUP_common_popup_video"};

class POPUP_common_popup_video_top : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_video_top::OnButton_btn_close, "Anchor - Center/Button");
    _uiLabel->object().setActive(false);
    _musicBefore = SoundManager::GetSound(true).LastInfo();
    start(Start());
  }

  // However it is closed, the movie goes with it.
  void disabled() override {
    POPUP_Base::disabled();
    if (!engine::World::current().quitting()) endMovie();
  }

 private:
  engine::Routine Start() {
    co_await engine::nextFrame();
    hideBackBoard(object());
    IntroMovie::StopMovie(true);
    _player = MobileMovieManager::Instance().MovieTexture();
    MovieStart();
  }

  void MovieStart() {
    const engine::Ref<POPUP_common_popup_video_top> self = this;
    const auto size = [this] { return engine::Vec2(_goMovie->width(), _goMovie->height()); };
    _movieStart = start(IntroMovie::MovieStart(size, [self] {
      MLog::Log("OnFinishMovie");
      if (self && self->_player) self->MovieStart();
    }));
  }

  void endMovie() {
    const auto player = std::exchange(_player, {});
    if (!player) return;
    _movieStart.end();
    player->StopAndClearMovie();
    SoundManager::StopBGM();
    SoundManager::CheckPlayerPrefs();
    if (!_musicBefore.soundName.empty()) SoundManager::Play(_musicBefore);
  }

  engine::Routine ShowText() {
    _uiLabel->object().setActive(true);
    co_await engine::seconds(2);
    _uiLabel->object().setActive(false);
    bTouch = false;
  }

  void OnButton_btn_close() {
    if (!std::exchange(bTouch, true)) return void(start(ShowText()));
    endMovie();
    if (POPUP_Base* behind = PopupManager::GetPopupRoot(PopupType::OPTION_POPUP_VIDEO)) behind->Close();
    Accept();
  }

  Bound<widget::Widget> _goMovie{this, "Anchor - Center/Movie"};
  Bound<widget::Label> _uiLabel{this, "Anchor - Center/Label"};
  bool bTouch = false;  // the next tap leaves
  engine::Ref<MovieTextureEx> _player;
  engine::RoutineHandle _movieStart;
  SoundInfo _musicBefore;
};
const Popup<POPUP_common_popup_video_top> top{"POPUP_common_popup_video_top"};

}  // namespace
