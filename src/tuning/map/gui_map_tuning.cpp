#include "tuning/map/gui_map_tuning.h"

#include "app/game_global.h"
#include "app/remembered.h"
#include "core/sound_manager.h"
#include "data/records/codec.h"
#include "data/records/rows_guide.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "match/board_markers.h"
#include "match/core/board_block.h"
#include "missions/board/mission_manager.h"
#include "net/messages/map_tuning.h"
#include "rules/landmark_texts.h"
#include "tuning/map/landmark_look.h"
#include "tuning/map/tuning_state.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/hud_purses.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"
#include "widgets/root.h"

using engine::Object;
using engine::Ref;

namespace {

const TemplateClass<GUIMapTuning> screen{"GUIMapTuning", "MAPTUNING_UI_ROOT"};

constexpr const char *mountPath = "block_ani/char_mount", *infoIn = "landmark_info_in",
                     *infoOut = "landmark_info_out";
constexpr float unit = 0.01F;  // of the interface, on the board
constexpr float lift = 0.3F;   // of a city that can take the landmark, in units of the board

engine::ClipPlayer* clipsOf(const Object& object) { return object.get<engine::ClipPlayer>().get(); }

}  // namespace

Ref<GUIMapTuning> GUIMapTuning::current() {
  GUIManager* const gui = global().isIn(SCENE::SCENE_MAP_TUNING) ? GUIManager::Instance() : nullptr;
  return gui ? dynamic_cast<GUIMapTuning*>(gui->GetSceneRootOnly(SCENE::SCENE_MAP_TUNING)) : nullptr;
}

// --- set-up

void GUIMapTuning::Initialize() {
  UIRootEx::Initialize();
  InitBack([] { global().ChangeScene(SCENE::SCENE_LOBBY); });
  fitBoard();
  wire();
  numberBlocks();
  items::hide(direction_, skip_);

  if (const auto guide = guide_->get<GuideCtrl>()) {
    guide->Init([] { return EContent::MapTuning; }, object(), guideButton_.get());
    guide->Show();
  }
  showSeason();
}

void GUIMapTuning::showSeason() {
  remembered::tuningSeasonSeen.set(tuning::season().mapAbilityID);
  SetLobbyNormalState();
}

void GUIMapTuning::Release() {
  showPurses()(Purses::usual);
  UIRootEx::Release();
}

void GUIMapTuning::wire() {
  items::onTap(*gacha_, *this, [this] {
    open({.popupType = PopupType::MAP_TUNING_LANDMARK_GACHA, .cancelAction = [this] { showGachaMark(); }});
  });
  items::onTap(*landmark_, *this, [this] {
    open({.popupType = PopupType::MAP_TUNING_LANDMARK_INVENTORY,
          .cancelAction = [this] { showLandmarkMark(); }});
  });
  items::onTap(*mission_, *this, [this] {
    if (!missionManager().GetPeriodWeeksMainMission())
      return PopupManager::ShowToastID("duelist_pass_stop_alert_desc");
    open({.popupType = PopupType::MAP_TUNING_MISSION});
  });
  items::onTap(*guidePage_, *this, [this] { open({.popupType = PopupType::MAP_TUNING_GUIDE}); });
  items::onTap(*openInfo_, *this, [this] { turnInfo(infoIn); });
  items::onTap(*closeInfo_, *this, [this] { turnInfo(infoOut); });
  items::onTap(*skipArea_, *this, [this] { skip_->setActive(true); });
  items::onTap(*skip_, *this, [this] { SkipLandmarkGachaDirection(); });

  // The same season may be told again while a landmark is being placed.
  listen(engine::changesOf([] { return tuning::season().startTime; }), &GUIMapTuning::showSeason);
  on<P_GC_ENHANCED_LANDMARK_EQUIP>(*this, [this](const P_GC_ENHANCED_LANDMARK_EQUIP& reply) {
    for (const auto* block : {&reply.equipLandMark, &reply.unequipLandMark})
      if (block->blockId > 0) RefreshBlockEnhanceInfo(block->blockId);
    SetLobbyNormalState();
  });
  on<P_GC_BLOCK_ENHANCE_UPGRADE>(*this, [this](const P_GC_BLOCK_ENHANCE_UPGRADE& reply) {
    RefreshBlockEnhanceInfo(reply.info.blockId);
    showMapLevel();
  });
  on<P_GC_BLOCK_ENHANCE_CLEAR>(*this, [this](const P_GC_BLOCK_ENHANCE_CLEAR& reply) {
    RefreshBlockEnhanceInfo(reply.blockId);
    showMapLevel();
  });
  on<P_GC_ENHANCED_LANDMARK_BREAKTHROUGH>(*this, [this](const P_GC_ENHANCED_LANDMARK_BREAKTHROUGH& reply) {
    if (reply.blockEnhanceInfo.blockId > 0) RefreshBlockEnhanceInfo(reply.blockEnhanceInfo.blockId);
  });
  // They may come late, and a season's end takes them all away.
  listen(
      engine::changesOf([] { return data::contentOf(std::views::values(tuning::blocks()._dicEnhanceInfo)); }),
      &GUIMapTuning::showCities);
}

// The whole board stays in view, also on a wide screen.
void GUIMapTuning::fitBoard() {
  constexpr float usualHeight = 720, usualScale = 90, least = 0.8F, most = 1.1F;
  const Ref<widget::Root> root = widget::Root::of(object());
  if (!root || root->size().y == fittedHeight_) return;
  fittedHeight_ = root->size().y;
  const float scale = usualScale * std::clamp(fittedHeight_ / usualHeight, least, most);
  for (const char* part : {"Anchor/map/scene", "Anchor/map/MapData"})
    if (const auto shown = util::Find(object(), part)) shown->setScale({scale, scale, 1});
  for (const auto& [id, city] : cities_) city.placeMarks();
}

// The board's picture has depths of its own.
void GUIMapTuning::City::placeMarks() const {
  const auto mount = block->find(mountPath);
  if (!mount) return;
  const engine::Vec3 over = mount->worldPosition();
  for (const auto& mark : {icon, line})
    if (mark) mark->setWorldPosition({over.x, over.y, 0});
}

// All blocks are counted from the start on; only cities can be enhanced.
void GUIMapTuning::numberBlocks() {
  cities_.clear();
  Ref<Object> start;
  for (const auto& link : blocks_->allInChildren<BaseBlockLink>(true))
    if (link->blockType == BoardBlock::BT_START) start = link->object();
  if (!start) return engine::logError("the tuning board has no start");
  int32_t number = 0;
  const auto next = [](const Ref<Object>& block) { return block->get<BaseBlockLink>()->Next(); };
  for (Ref<Object> block = next(start); block && block != start; block = next(block)) {
    ++number;
    if (block->get<BaseBlockLink>()->blockType == BoardBlock::BT_DEAL) registerCity(number, *block);
  }
}

void GUIMapTuning::registerCity(int32_t id, Object& block) {
  cities_[id] = {.block = block, .place = block.position()};
  const auto ani = block.find("block_ani");
  if (!ani) return;
  Ref<Object> touch = ani->find("sprite");
  if (!touch) touch = addTouch(*ani);
  if (touch) items::onTap(*touch, *this, [this, id] { tapBlock(id); });
}

Ref<Object> GUIMapTuning::addTouch(Object& block) const {
  const auto touch = engine::assets::instantiate("Prefab/GUI/MapTuning/MAPTUNING_BLOCK_TOUCH", &block);
  if (!touch) return {};
  touch->setName("sprite");
  touch->setLayer(object().layer(), true);
  touch->setScale({unit, unit, 1});
  return touch;
}

// --- the board as it is

void GUIMapTuning::leavePlacing() {
  curState_ = EMapTuningState::Normal;
  landmarkEquipInfo_ = nullptr;
  items::hide(notice_, panel_);
  for (const auto& [id, city] : cities_) {
    items::hide(city.line);
    city.block->setPosition(city.place);
  }
  for (auto* entry : {&landmarkEquipBackButtonItem_, &landmarkGachaDirectionBackButtonItem_})
    BackButtonController::Remove(std::exchange(*entry, {}));
}

void GUIMapTuning::SetLobbyNormalState() {
  leavePlacing();
  showPurses()(Purses::blockPieces);
  for (const auto* part : {&bottom_, &backButton_, &title_}) items::show(*part, true);
  showCities();
  showLandmarkMark();
  showGachaMark();
  restart(UpdateMissionNewIcon(), "UpdateMissionNewIcon");
}

void GUIMapTuning::showCities() {
  for (auto& [id, city] : cities_) UpdateBlockEnhanceInfo(id, city);
  showMapLevel();
}

void GUIMapTuning::RefreshBlockEnhanceInfo(int32_t blockId) {
  const auto city = cities_.find(blockId);
  if (city == cities_.end())
    return PopupManager::ShowToast(text::format("Block {0} enhance info not found", blockId));
  UpdateBlockEnhanceInfo(blockId, city->second);
}

void GUIMapTuning::UpdateBlockEnhanceInfo(int32_t id, City& city) {
  const auto mount = city.block->find(mountPath);
  if (!mount) return;
  showIdleEffect(*mount, 0);
  if (!city.icon)
    city.icon = engine::assets::instantiate("Prefab/GUI/MapTuning/MAPTUNING_BLOCK_ENHANCE_BUFFICON",
                                            enhanceInfo_.get());
  if (!city.icon) return;
  Object& icon = *city.icon;
  city.placeMarks();
  const USER_BLOCK_ENHANCE_INFO* own = tuning::GetBlockEnhanceInfo(id);
  const auto* ability = own ? tables().GetBlockEnhanceAbilityInfo(own->blockAbilityId) : nullptr;
  icon.setActive(ability != nullptr);
  if (!ability) return;

  const bool hasLandmark = own->landmarkId > 0;
  if (const auto landmark = util::Find(icon, "landmark")) landmark->setActive(hasLandmark);
  if (const auto buff = util::Find(icon, "buff_Info")) buff->setActive(!hasLandmark);
  if (hasLandmark) return showLandmark(icon, *mount, own->landmarkId);
  if (const auto picture = util::GetComponent<widget::Texture>(icon, "buff_Info/buff"))
    picture->setPath(tuning::pictureOf(*ability));
  if (const auto level = util::GetComponent<widget::Label>(icon, "buff_Info/Label_Lv"))
    level->setText(text::format("Lv. {0}", own->level));
}

void GUIMapTuning::showLandmark(Object& icon, Object& mount, int32_t landmarkId) const {
  const ITEM_LANDMARK* row = tables().ItemLandmarks.find(landmarkId);
  if (!row) return;
  if (const auto sprite = util::GetComponent<widget::Sprite>(icon, "landmark"))
    tuning::showPicture(*sprite, *row);
  showIdleEffect(mount, row->grade);
}

// Shows the effect of a landmark's grade; 0 shows none.
void GUIMapTuning::showIdleEffect(Object& mount, int32_t grade) const {
  constexpr std::pair<int32_t, const char*> effects[] = {{tuning::uncommon, "eff_landmark_ildle_normal"},
                                                         {tuning::rare, "eff_landmark_ildle_special"}};
  for (const auto& [ofGrade, name] : effects) {
    Ref<Object> effect = mount.find(name);
    if (!effect && ofGrade == grade) {
      effect = engine::assets::instantiate("Effect/Prefab/ingame/" + std::string(name), &mount);
      if (!effect) continue;
      effect->setName(name);
      effect->setLayer(engine::layerByName("MapTuning"), true);
      effect->setPosition({0, 0, -80});
    }
    if (effect) effect->setActive(ofGrade == grade);
  }
}

void GUIMapTuning::showMapLevel() {
  int32_t sum = 0;
  for (const auto& [id, city] : cities_)
    if (const auto* own = tuning::GetBlockEnhanceInfo(id)) sum += std::max(own->level, 0);
  mapLevel_->setText(text::format("Lv. {0}", sum));
}

void GUIMapTuning::showLandmarkMark() {
  landmarkNew_->setActive(tuning::isNews(tuning::seenLandmarks, tuning::ownedLandmarkTypes()));
}
void GUIMapTuning::showGachaMark() {
  gachaNew_->setActive(tuning::isNews(tuning::seenOffers, tuning::brickOffers()));
}

engine::Routine GUIMapTuning::UpdateMissionNewIcon() {
  for (;; co_await engine::seconds(1))
    missionNew_->setActive(
        missionManager().GetRewardPossiblePeriodWeeksMissionCount(MissionManager::allDays) > 0);
}

// --- placing a landmark

void GUIMapTuning::SetLandmarkEquipState(const ITEM_LANDMARK& itemLandmark,
                                         const USER_ITEM_LANDMARK& userItemLandmark) {
  leavePlacing();
  curState_ = EMapTuningState::EquipLandmark;
  landmarkEquipInfo_ = &itemLandmark;
  items::show(notice_, true);
  items::show(panel_, true);
  items::onTap(*cancel_, *this, [this] { SetLobbyNormalState(); });
  tuning::showCard(*card_, itemLandmark, userItemLandmark);
  if (auto* clips = clipsOf(*info_)) {
    clips->stop();
    if (const auto state = clips->state(infoIn)) clips->sample(infoIn, state->length());
  }
  ability_->setText(tuning::abilityText(itemLandmark, userItemLandmark.level));
  condition_->setText(landmarkCondition(itemLandmark));
  landmarkEquipBackButtonItem_ = BackButtonController::AddComponentEvent(
      info_->getOrAdd<engine::ClipPlayer>(), [this] { SetLobbyNormalState(); }, panel_.get());
  showPurses()(Purses::noneAndNoTools);
  items::hide(bottom_, backButton_, title_);
  raiseFinishedCities();
}

void GUIMapTuning::raiseFinishedCities() {
  for (auto& [id, city] : cities_) {
    const auto* own = tuning::GetBlockEnhanceInfo(id);
    if (!own || !tuning::isAtMaxLevel(*own)) continue;
    city.block->setPosition(city.place + engine::Vec3{0, lift, 0});
    if (!city.line) city.line = engine::assets::instantiate("Prefab/INGAME_BLOCK_LINE", enhanceInfo_.get());
    if (city.line) city.line->setActive(true);
    city.placeMarks();
  }
}

void GUIMapTuning::turnInfo(const char* clip) {
  if (auto* clips = clipsOf(*info_); clips && !clips->playing()) clips->play(clip);
}

void GUIMapTuning::tapBlock(int32_t id) {
  if (curState_ == EMapTuningState::Normal) {
    open({.popupType = PopupType::MAP_TUNING_BLOCK, .arg = EnhanceArg{id, cities_.at(id).block}});
    return;
  }
  const auto* own = tuning::GetBlockEnhanceInfo(id);
  if (landmarkEquipInfo_ && own && tuning::isAtMaxLevel(*own))
    NetworkProcess::Send_CG_ENHANCED_LANDMARK_EQUIP(id, landmarkEquipInfo_->itemInfoID);
}

// --- the draw

engine::Routine GUIMapTuning::CoLandmarkGachaDirection(bool isExistRare) {
  // However it ends, the music goes on and the board is seen again.
  struct Stage {
    Ref<GUIMapTuning> screen;
    ~Stage() {
      SoundManager::ResumeBGM();
      if (!screen) return;
      BackButtonController::Remove(std::exchange(screen->landmarkGachaDirectionBackButtonItem_, {}));
      items::hide(screen->direction_);
    }
  };
  items::show(direction_, true);
  items::hide(skip_);
  landmarkGachaDirectionBackButtonItem_ = BackButtonController::AddComponentEvent(
      directionClips_->getOrAdd<engine::ClipPlayer>(), [this] { SkipLandmarkGachaDirection(); },
      direction_.get());
  SoundManager::PauseBGM();
  const Stage stage{this};
  co_await util::WaitAnimation(Ref<Object>(directionClips_),
                               isExistRare ? "Landmark_Gacha_scene_ani_02" : "Landmark_Gacha_scene_ani_01");
}

void GUIMapTuning::SkipLandmarkGachaDirection() {
  if (auto* clips = clipsOf(*directionClips_)) clips->stop();
}

namespace {

struct MapTuningSceneMessage : SceneMessageEx {};
const Scene<MapTuningSceneMessage> scene{SCENE::SCENE_MAP_TUNING,
                                         "GUIMapTuning",
                                         "Prefab/GUI/MapTuning/MAPTUNING_UI_ROOT",
                                         {.asksTime = true, .entry = true, .madeAnew = true}};

}  // namespace
