// The opening movie once more, from the settings: one popup covers the screen, the other plays.
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "ui/back_board.h"
#include "ui/gui_manager.h"
#include "ui/movies/movie_player.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "ui/texture_manager.h"
#include "widgets/label.h"

namespace {

void hideBackBoard(engine::Object& popup) {
  if (const auto board = backBoardOf(popup)) board->setActive(false);
}

class POPUP_common_popup_video : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    SeasonalTitle::SetSeasonalTexture(*uiTextureBG_);
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::OPTION_POPUP_VIDEO_TOP, .okAction = _PopupInfo.okAction});
    hideBackBoard(object());
  }

 private:
  Bound<widget::Texture> uiTextureBG_{this, "title_bg"};
};
const Popup<POPUP_common_popup_video> background{"POPUP_common_popup_video"};

class POPUP_common_popup_video_top : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_video_top::OnButton_btn_close, "Anchor - Center/Button");
    uiLabel_->object().setActive(false);
    musicBefore_ = SoundManager::GetSound(true).LastInfo();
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
    player_ = MobileMovieManager::Instance().MovieTexture();
    MovieStart();
  }

  void MovieStart() {
    const engine::Ref<POPUP_common_popup_video_top> self = this;
    const auto size = [this] { return engine::Vec2(goMovie_->width(), goMovie_->height()); };
    movieStart_ = start(IntroMovie::MovieStart(size, [self] {
      MLog::Log("OnFinishMovie");
      if (self && self->player_) self->MovieStart();
    }));
  }

  void endMovie() {
    const auto player = std::exchange(player_, {});
    if (!player) return;
    movieStart_.end();
    player->StopAndClearMovie();
    SoundManager::StopBGM();
    SoundManager::CheckPlayerPrefs();
    if (!musicBefore_.soundName.empty()) SoundManager::Play(musicBefore_);
  }

  engine::Routine ShowText() {
    uiLabel_->object().setActive(true);
    co_await engine::seconds(2);
    uiLabel_->object().setActive(false);
    leavesAtNextTap_ = false;
  }

  void OnButton_btn_close() {
    if (!std::exchange(leavesAtNextTap_, true)) {
      start(ShowText());
      return;
    }
    endMovie();
    if (POPUP_Base* behind = PopupManager::GetPopupRoot(PopupType::OPTION_POPUP_VIDEO)) behind->Close();
    Accept();
  }

  Bound<widget::Widget> goMovie_{this, "Anchor - Center/Movie"};
  Bound<widget::Label> uiLabel_{this, "Anchor - Center/Label"};
  bool leavesAtNextTap_ = false;
  engine::Ref<MovieTextureEx> player_;
  engine::RoutineHandle movieStart_;
  SoundInfo musicBefore_;
};
const Popup<POPUP_common_popup_video_top> top{"POPUP_common_popup_video_top"};

}  // namespace
