// The two trays from which the player picks what to say: their own and their pet's. One is open at a time,
// and both rest for a moment after each use.
#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/match_requests.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/hud/pet_emoticon_panel.h"
#include "match/talk/emotion_balloons.h"
#include "net/messages/match_turn.h"
#include "ui/awaited_motions.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/sprite.h"

using enum EMOTION_TYPE::Type;

namespace {

class EmoticonTrays : public engine::Component {
 public:
  enum Which { own, pets };
  bool close(Which which);  // false: it was not open
  void created() override;

 private:
  struct Tray {
    engine::Ref<engine::Object> popup;
    bool isOpen = false;
  };

  void setUp();
  void offerMembersFaces() const;
  void bind(int32_t type);
  void toggle(Which which);
  engine::Routine putAway(Which which);
  void send(Which which, int32_t type);
  void tell(const std::string& stringKey) const;

  engine::Ref<MatchStage> stage_;
  std::array<Tray, 2> trays_;
  double restsUntil_ = 0;  // real time
};
const MatchView<EmoticonTrays> view{ViewOrder::emoticonTrays};

constexpr double rest = 3;  // seconds

bool closeTray(EmoticonTrays::Which which) {
  const auto trays = engine::World::current().findComponent<EmoticonTrays>();
  return trays && trays->close(which);
}
const BackKey ownTray{BackKeyOrder::emoticons, [] { return closeTray(EmoticonTrays::own); }};
const BackKey petsTray{BackKeyOrder::petEmotions, [] { return closeTray(EmoticonTrays::pets); }};

void EmoticonTrays::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.loaded.listen(*this, &EmoticonTrays::setUp);
  main.before<P_GC_GIVE_TURN>(*this, [this, &main](const P_GC_GIVE_TURN& p) {
    if (main.IsLocalPlayer(p.toId)) close(own);
  });
}

void EmoticonTrays::setUp() {
  const auto button = stage_->_uiRoot ? stage_->_uiRoot->findDeep("new_emoticon") : nullptr;
  if (!button) return;
  // A stage of the story has other buttons in that place.
  const bool isStory = gameState<StoryMatch>().isPlaying;
  button->setActive(!isStory && !stage_->main().IsWatcher());
  if (stage_->main().IsWatcher()) return;
  trays_[own].popup = util::Find(*button, "emo_popup");
  if (const auto opener = util::GetComponent<widget::Button>(*button, "btn_emoticon"))
    opener->clicked.set([this] { toggle(own); }, this);
  if (trays_[own].popup) {
    for (int32_t type = ET_HELLO; type <= ET_IMOTICON_END; ++type) bind(type);
    for (int32_t type = ET_MEMBERSHIP_IMOTICON_START; type <= ET_MEMBERSHIP_IMOTICON_END; ++type) bind(type);
    offerMembersFaces();
  }

  const auto pet = stage_->_uiRoot->inChildren<PetEmoticonPanel>(true);
  if (!pet) return;
  trays_[pets].popup = util::Find(pet->object(), "emo_popup");
  pet->toggled.listen(*this, [this] { toggle(pets); });
  pet->chosen.listen(*this, [this](int32_t type, bool isLearnt) {
    if (isLearnt) return send(pets, type);
    tell("emoji_ingame");
    restsUntil_ = engine::realTime() + rest;
  });
}

void EmoticonTrays::bind(int32_t type) {
  if (const auto face =
          util::GetComponent<widget::Button>(*trays_[own].popup, "emo_btn_" + std::to_string(type)))
    face->clicked.set([this, type] { send(own, type); }, this);
}

// Members get a third row of faces, for which the tray grows.
void EmoticonTrays::offerMembersFaces() const {
  if (!global().UserMembershipInfo.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::EMOTION)) return;
  engine::Object& popup = *trays_[own].popup;
  const auto low = util::GetComponent<widget::Sprite>(popup, "back"),
             high = util::GetComponent<widget::Sprite>(popup, "back_line3");
  if (!low || !high) return;
  low->object().setActive(false);
  high->object().setActive(true);
  popup.setPosition(popup.position() + engine::Vec3(0, static_cast<float>(high->height() - low->height())));
  int32_t type = ET_MEMBERSHIP_IMOTICON_START;
  for (const MEMBERSHIP_EMOTION& row : tables().GetMembershipEmotionList())
    if (const auto face = popup.find("emo_btn_" + std::to_string(type++))) {
      face->setActive(true);
      if (const auto picture = face->inChildren<widget::Sprite>(true))
        picture->setName(row.resourcePath.str());
    }
}

void EmoticonTrays::toggle(Which which) {
  if (engine::realTime() < restsUntil_) return tell("e_emotionguide");
  if (close(which) || !trays_[which].popup) return;
  close(which == own ? pets : own);
  trays_[which].isOpen = true;
  trays_[which].popup->setActive(true);
  util::WaitAnimation(trays_[which].popup, "ingame_ui_emo_popup_in");
}

bool EmoticonTrays::close(Which which) {
  if (!trays_[which].isOpen) return false;
  trays_[which].isOpen = false;
  start(putAway(which));
  return true;
}

engine::Routine EmoticonTrays::putAway(Which which) {
  co_await util::WaitAnimation(trays_[which].popup, "ingame_ui_emo_popup_out");
  if (trays_[which].popup) trays_[which].popup->setActive(trays_[which].isOpen);
}

void EmoticonTrays::send(Which which, int32_t type) {
  if (!close(which)) return;  // this is a second tap, while the tray closes
  if (stage_->main().server().isOnline()) NetworkProcess::Send_CG_EMOTICON(type);
  restsUntil_ = engine::realTime() + rest;
}

void EmoticonTrays::tell(const std::string& stringKey) const {
  object().get<EmotionBalloons>()->ShowEmotionBalloon(
      stage_->main().ViewerID(), stringKey, static_cast<int32_t>(restsUntil_ - engine::realTime() + 1));
}

}  // namespace
