#include "tournament/shared/contest_button.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "engine/clip.h"
#include "text/string_manager.h"

ContestButton::ContestButton(const std::string& faces)
    : goButtonlst_(this, "Root/" + faces), times_(this, "Root/" + faces + "/time_label") {}

void ContestButton::enabled() { restart(countDown(), "countDown"); }

void ContestButton::ActiveAnimation() {
  if (const auto clips = object().get<engine::ClipPlayer>()) clips->replay("tournament_lobby_button");
}

void ContestButton::showFace(int32_t face) {
  face_ = face;
  for (size_t i = 0; i < goButtonlst_.size(); ++i)
    goButtonlst_[i]->setActive(static_cast<int32_t>(i) == face);
  showTime();
}

int32_t ContestButton::faceOf(int32_t state) {
  using enum Define::TOURNAMENT_LOBBY_STATE::Type;
  return state >= TOURNAMENT_REGIST && state <= TOURNAMENT_REWARD ? state - TOURNAMENT_REGIST : -1;
}

void ContestButton::showTime() {
  if (face_ < 0 || face_ >= static_cast<int32_t>(times_.size())) return;
  const int64_t left = std::max<int64_t>(end() - now(), 0);
  times_[face_]->setText(strings().TimeToStr(left, true));
}

engine::Routine ContestButton::countDown() {
  for (;; co_await engine::seconds(0.5)) {
    look();
    showTime();
  }
}
