#include "modes/minigames/stairs/stairs_screen.h"

#include "app/application.h"
#include "core/localised_sprites.h"
#include "items/icons/reward_slots.h"
#include "net/messages/errors.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "net/messages/packet_ids.h"
#include "net/messages/story.h"
#include "ui/hud_switch.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

const TemplateClass<GUIminigameTapTap> registered{"GUIminigameTapTap", "MINIGAME_TAPTAP_UI_ROOT"};

struct MinigameTapTapSceneMessage : SceneMessageEx {};
const Scene<MinigameTapTapSceneMessage> scene{
    SCENE::SCENE_MINIGAME_TAPTAP,
    "GUIminigameTapTap",
    "Prefab/MINIGAME_TAPTAP_UI_ROOT",
    {.entry = true, .tutorials = true, .backTo = [] { return SCENE::SCENE_MINIGAME; }}};

}  // namespace

void GUIminigameTapTap::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] { OnButton_btn_back(); }, "AnchorTopLeft/Minigame_title/btn_back");
  on<P_GC_MINIGAME_START>(*this, [this](const P_GC_MINIGAME_START&) { game.begun(); });
  on<P_GC_MINIGAME_REWARD>(
      *this, [this](const P_GC_MINIGAME_REWARD& told) { game.rewarded(items::rewardOf(told.userMailInfo)); });
  on<P_GC_USE_TUTORIAL>(*this, [this](const P_GC_USE_TUTORIAL&) { game.taught(); });
  // What the server doesn't let begin, or doesn't count, brings nothing; the player has been told why.
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
    if (game.isRefused() || error.errorCode == PACKET_ERROR_CODE::ERROR_MINIGAME_END) game.ExitGame();
  });
  ClearGameData();
  SetTab(TABS::LOAD);
}

void GUIminigameTapTap::Release() {
  game.leave();
  ClearGameData();
  showHud()(true);
  UIRootEx::Release();
}

void GUIminigameTapTap::SetTab(TABS tab) {
  currentTab_ = tab;
  const bool plays = tab == TABS::GAME;
  load_->setActive(!plays);
  game_->setActive(plays);
  goTopUI_->setActive(plays);
  goBottomUI_->setActive(plays);
  if (plays) return game.Initialize();
  showHud()(false);
  picture_->setPath(localisedPicture("/loading_tip/loading_tip_minigame"));
  start(load(), "load");
}

engine::Routine GUIminigameTapTap::load() {
  board_.setPlace(*blocks_, *pools_);
  const auto characters = start(climbers_.CreateCharacters(), "CreateCharacters");
  co_await board_.Load();
  co_await characters;
  SetTab(TABS::GAME);
}

void GUIminigameTapTap::OnButton_btn_back() {
  if (currentTab_ == TABS::GAME && !IsGuideTutorialInProcess()) game.OnButton_btn_stop();
}
