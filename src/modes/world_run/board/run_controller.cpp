/*
 * Carries the scene from loading through one stage after another. created() loads the tables and
 * started() launches Initialize, which builds ring, background and character through Load,
 * uncovers the board and ends in BeginStage. NextStage keeps these objects, refits them to the new
 * map under a cover and ends in BeginStage too. Both take the map and the character's block from
 * ownRun(), which must therefore hold the new stage before they run. Without a map the player gets
 * a message whose button leads to the lobby.
 */
#include "modes/world_run/board/run_controller.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/input_hold.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "match/board/map_music.h"
#include "match/camera_control.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_event_ctrl.h"
#include "modes/world_run/board/run_packet_controller.h"
#include "modes/world_run/board/run_scene.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"
#include "ui/gui_manager.h"
#include "ui/news.h"
#include "ui/scene_message_ex.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {

const engine::ComponentClass<RunController> registered{"RunController"};

// Set in created(), before started() begins to load, so whatever the loading calls can already
// reach the controller through current().
Ref<RunController> running;

// As the boards of matches lie: a diamond, with the start in front and the way leading to the left.
std::vector<Vec3> ringPlaces() {
  // Each of the four ways takes a quarter of the blocks and their steps cancel out, so the ring
  // closes. The start lies at (0, -2.833), the left corner at (-4.92, -0.1), the back one at (0,
  // 2.633) and the right one at (4.92, -0.1), however many blocks a side has.
  constexpr int side = USER_WORLD_RUN_INFO_RX::blockCount / 4;
  constexpr float stepX = 4.92f / side, stepY = 2.733f / side, middle = -0.1f;
  constexpr Vec3 ways[] = {{-stepX, stepY}, {stepX, stepY}, {stepX, -stepY}, {-stepX, -stepY}};
  std::vector<Vec3> places;
  Vec3 place{0, middle - side * stepY};
  for (const Vec3& way : ways)
    for (int i = 0; i < side; ++i) {
      // Stored before the step is taken, so a corner counts once, as the first place of the next
      // side.
      places.push_back(place);
      place = place + way;
    }
  return places;
}

void tellTheEnd(std::string_view textKey) {
  tellNews({.message = strings().GetString(textKey),
            .okAction = RunController::toLobby,
            .isImmediately = true,
            ._askerIsThere = [] { return global().isIn(GameGlobal::SCENE::SCENE_RUN); }});
}

void tellNoMap() {
  engine::logError("the world run has no map " + std::to_string(ownRun().mapID));
  tellTheEnd("ERROR_WORLD_RUN");
}

}  // namespace

RunController* RunController::current() { return running.get(); }

void RunController::toLobby() {
  if (GUIManager* gui = GUIManager::Instance()) {
    gui->ClearAllPopup();
    gui->ClearAlwaysOnTop();
  }
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

void RunController::created() {
  running = *this;
  DataManager::get().LoadData();
}

void RunController::started() { start(Initialize(), "Initialize"); }

// --- the beginning

Routine RunController::Initialize() {
  SaveMyRank();
  InitializeRx();
  if (!Load()) {
    global().HideLoadingPopup();  // or the player would be left behind it
    co_return tellNoMap();
  }
  SetCamera();
  PlayMusic();
  // CreateCharacter leaves CurrentBlock at 0, so the character still has to be put on the block
  // that the run has reached.
  if (_characterRunCtrl) _characterRunCtrl->Teleport(ownRun().currentcharacterBlockIndex);
  events.stageSetUp();
  SetCharacterArrow();
  SetActiveMissionItemByHaveItems(false);
  ShowBlockRewardItem();
  global().HideLoadingPopup();
  {
    // Lives to the end of this block: input is held during the fade and free again for the
    // tutorial.
    const InputHold hold;
    co_await FadeIn();
  }
  if (SceneMessageEx* scene = SceneMessageEx::current()) {
    scene->ProcessTutorialLocal("tutorial_worldrun");
    co_await engine::until([] { return !IsGuideTutorialInProcess(); });
  }
  BeginStage();
  hasBegun_ = true;
}

void RunController::BeginStage() {
  // Not awaited: the missing items appear while the lines below already run.
  start(PlayNoHaveMissionItemAsync(), "PlayNoHaveMissionItemAsync");
  PlayHalfHalf();
  if (_characterRunCtrl) _characterRunCtrl->PlayAsync("in_turn", true);
  events.stageBegins(ownRun().missionID);
}

// The rows are loaded before the map is looked up. On false nothing has been built yet, so
// Initialize can stop there.
bool RunController::Load() {
  DataManager::get().LoadWorldRun();
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  if (!map) return false;

  const auto steps = engine::assets::instantiate("Prefab/Run/RUN_EVENT_CONTROLLER", &object());
  // Without the template a bare RunEventCtrl is put on this object, so the later calls still have
  // one to talk to.
  _runEventCtrl = steps ? steps->getOrAdd<RunEventCtrl>() : object().add<RunEventCtrl>();
  _runEventCtrl->Initialize(*this);
  // DirectionMove sets stepsLeft_ before it plays a step's clip, so the clip's event finds the
  // count that belongs to this step.
  _runEventCtrl->OnAttachCharacterToNextRegion.listen(*this, [this] { playStep(stepsLeft_); });

  mapParentGo_ = Object::create("Map");
  characterParentGo_ = Object::create("Character");
  const auto ring = engine::assets::instantiate("Prefab/Run/Map/WorldMap_Run", mapParentGo_.get());
  _worldMapRunCtrl =
      (ring ? *ring : Object::create("WorldMap_Run", mapParentGo_.get())).getOrAdd<WorldMapRunCtrl>();
  _worldMapRunCtrl->Initialize(*_runEventCtrl, ringPlaces());
  _worldMapRunCtrl->Create(*map);
  LoadBackground(*map);

  // Comes after the ring, because CreateCharacter takes place and scale from the current block's
  // mount.
  if (const auto character = CreateCharacter()) {
    _characterRunCtrl = character->getOrAdd<CharacterRunCtrl>();
    _characterRunCtrl->Initialize(*_runEventCtrl, *_worldMapRunCtrl, *characterParentGo_);
  }
  showRunScreen(object());
  showRunQaLog(hud.effects);
  return true;
}

void RunController::LoadBackground(const MAP_RUN_INFO& map) {
  // Each stage comes through here again, so the old background goes first. Without a base row the
  // field becomes null and the next call has nothing to destroy.
  if (mapBGGo_) mapBGGo_->destroyNow();
  const MAP_BASE_INFO* base = tables().GetMapBaseInfo(map.mapBGID);
  mapBGGo_ =
      base ? engine::assets::instantiate("Prefab/" + base->bgPrefabPath.str(), mapParentGo_.get()) : nullptr;
  if (mapBGGo_) mapBGGo_->setWorldPosition({0, 0, 3});
}

void RunController::PlayMusic() const {
  if (const MAP_SKIN_INFO* skin = MapSkinInfo()) fadeToMapTrack(*skin, "_1");
}

void RunController::SetCamera() {
  _cameraCtrl = object().getOrAdd<camera_control>();
  _cameraCtrl->Init();
  if (const MAP_LOGIC_INFO* logic = MapLogicInfo()) _cameraCtrl->SetCameraSize(*logic);
}

Ref<engine::Camera> RunController::MainCamera() const {
  return _cameraCtrl ? _cameraCtrl->MainCamera() : nullptr;
}

Ref<engine::Camera> RunController::UICamera() { return engine::Camera::ofLayer(engine::layerByName("UI")); }

const MAP_LOGIC_INFO* RunController::MapLogicInfo() {
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  return map ? tables().GetMapLogicInfo(map->mapBGID) : nullptr;
}

const MAP_SKIN_INFO* RunController::MapSkinInfo() {
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  return map ? tables().GetMapSkinBGMInfo(map->mapBGID) : nullptr;
}

void RunController::SaveMyRank() { worldRun().preRank = worldRun().userWorldRunRankInfo.MyRank(); }

// The season may end while somebody runs.
void RunController::InitializeRx() {
  // Only the first value below 0 counts, so the end is told once; exactly 0 does not end the run
  // yet.
  WorldRunManager::GetRemainTimeObservable(WorldRunManager::EState::Game)
      .where([](int64_t left) { return left < 0; })
      .first()
      .listen(*this, [](int64_t) { tellTheEnd("worldrun_game_end"); });
}

// --- from stage to stage

Routine RunController::NextStage() {
  // A second call during a change returns at once; otherwise two routines would rebuild the same
  // board and share coverGo_.
  if (isChangingStage_) co_return;
  isChangingStage_ = true;
  SaveMyRank();
  {
    const InputHold hold;
    co_await FadeOut();
    eState = EState::Idle;
    // Without a map the old ring and background stay behind the message, and the calls below cope
    // with the null rows from MapSkinInfo and MapLogicInfo.
    if (const MAP_RUN_INFO* map = ownRun().GetMapInfo()) {
      _worldMapRunCtrl->ReCreate(*map);
      LoadBackground(*map);
    } else {
      tellNoMap();
    }
    PlayMusic();
    SetCamera();
    if (_characterRunCtrl) _characterRunCtrl->Teleport(ownRun().currentcharacterBlockIndex);
    events.stageSetUp();
    SetCharacterArrow();
    ShowBlockRewardItem();
    co_await FadeIn();
  }
  isChangingStage_ = false;
  BeginStage();
}

// The cover stays until the next stage can be seen.
Routine RunController::FadeOut() {
  if (!hud.center) co_return;
  coverGo_ = engine::assets::instantiate("Prefab/Run/Effect/eff_run_bg_change1", hud.center.get());
  co_await util::WaitParticleEffectAlive(coverGo_);
}

Routine RunController::FadeIn() {
  if (!hud.center) co_return;
  const auto opening = engine::assets::instantiate("Prefab/Run/Effect/eff_run_bg_change2", hud.center.get());
  // The cover goes only after the opening effect exists, so the board is not bare between them. At
  // the first stage there was no FadeOut and the cover is null.
  if (const auto cover = std::exchange(coverGo_, nullptr)) cover->destroyNow();
  co_await util::WaitParticleEffectAlive(opening);
  if (opening) opening->destroy();
}
