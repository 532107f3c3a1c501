/*
 * Draws the bouquet, its trail and count, the holder's name, the guide marks and the tip. It keeps
 * no copy of the bouquet but reads the model anew, and the model is ahead of the picture: a
 * routine first plays the old state out, helped by what its moment carries, and then draws the
 * present one. Initialize must come before the rest, as it makes the parts that are drawn on;
 * update does nothing until then.
 */
#include "maps/wedding/wedding_view.h"

#include "core/sound_manager.h"
#include "data/records/rows_theme_ability.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "engine/input.h"
#include "maps/shared/map_digits.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "match/buffs/trails.h"
#include "match/camera_control.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"
#include "widgets/measure.h"

using engine::Routine;

namespace {

const engine::ComponentClass<WeddingView> registered{"WeddingView"};

const WeddingSettings& settings() { return util::LoadSo<GlobalSo>().Wedding; }

// The picture of an ability: its group is the place among the pictures of its type, counted from 0. Without a
// row it is the picture of no bouquet.
std::string pictureOf(const std::vector<WeddingSettings::Bouquet>& pictures, int32_t abilityId) {
  const WEDDING_ABILITY_DATA* row = tables().WeddingAbilityDatas.find(abilityId);
  const int32_t type = row ? Bouquet::typeOf(abilityId) : Bouquet::None;
  int32_t before = row ? row->group : 0;
  // Group 1 of the good type passes over the first good picture and returns the second. When the
  // type has too few, the result is empty.
  for (const auto& picture : pictures) {
    if (picture.BouquetType != type) continue;
    if (before == 0) return picture.SpriteName;
    --before;
  }
  return {};
}

void draw(engine::Object& root, std::string_view part, const std::string& picture) {
  root.findDeep(part)->get<engine::SpriteRenderer>()->setPicture(picture);
}

}  // namespace

void WeddingView::Initialize(MatchStage& stage) {
  stage_ = stage;
  const auto effect = [&](const std::string& name, const std::string& folder) {
    const Place made = childFrom(*stage._particleEffectRoot, name, folder + name);
    made->setActive(false);
    return made;
  };
  slot_ = childFrom(*stage._goMapBG, "INGAME_BG_WEDDING_BOUQUET", "Prefab/INGAME_BG_WEDDING_BOUQUET");
  bouquet_ = effect("ingame_wedding_bouquet", "Prefab/");
  bouquetActivate_ = effect("ingame_wedding_bouquet_activate", "Prefab/");
  bouquetTrail_ = effect("eff_wedding_bouquet_trail", "Effect/Prefab/map/");
  ownerInfo_ = widget::addTemplate(*stage._uiRoot, "Prefab/INGAME_WEDDING_BOUQUET_OWNER");
  toolTip_ = widget::addTemplate(*stage._uiPopupPanel, "Prefab/INGAME_WEDDING_BOUQUET_INFO");
  HideToolTip();
  // During a pick IsToolTipTouchBlock is false, so touching the slot opens nothing.
  slot_->find("Touch")->get<MapInfoTouch>()->Init([this] {
    if (IsToolTipTouchBlock && !toolTip_->active() && !isTouchSpent_) OnToolTipClick();
  });
  showAsItIs();
}

const Bouquet& WeddingView::bouquet() const { return stage_->main().state<WeddingModel>().bouquet; }

// --- the bouquet as it is

void WeddingView::showAsItIs() {
  // A detached bouquet still has its AbilityId, so the attachment decides which picture is shown.
  SetIcon(bouquet().IsAttach() ? bouquet().AbilityId : -1);
  // Must come before the clip below: showPlace switches the bouquet on, and play does nothing for
  // one that is off.
  showPlace();
  showCount();
  play("ingame_wedding_bouquet_idle");
}

void WeddingView::SetIcon(int32_t abilityId) const {
  draw(*slot_, "bouquet", pictureOf(settings().BackgroundBouquetSpriteInfo, abilityId));
  const std::string picture = pictureOf(settings().ObjectBouquetSpriteInfo, abilityId);
  // With no bouquet and no picture for that, the object and the trail keep their last one, and
  // just the slot is redrawn.
  if (picture.empty() && abilityId == -1) return;
  draw(*bouquet_, "bouquet", picture);
  draw(*bouquetTrail_, "icon", picture);
}

void WeddingView::showCount() const { showTwoDigits(*slot_->find("count"), bouquet().ActiveCount); }

void WeddingView::showPlace() const {
  const Place region = stage_->GetRegion(bouquet().OwnerBlockId);
  // A carried bouquet has no block, so the object on the board goes off and the slot shows it with
  // the holder's colour.
  bouquet_->setActive(bool(region));
  if (region) bouquet_->setWorldPosition(region->worldPosition() + settings().BouquetPos);

  const Player* holder = stage_->main().GetPlayer(bouquet().OwnerPlayerId);
  writePart(ownerInfo_, "nick_name", holder ? holder->NickName() : "-");
  showPart(ownerInfo_, "color", holder);
  showPart(slot_, "color", holder);
  if (!holder) return;
  ApplyTeamColor(*slot_, stage_->GetColorIndex(holder->PlayerID()));
  ApplyTeamColorForUI(*ownerInfo_, stage_->GetColorIndex(holder->PlayerID()));
}

void WeddingView::showGuide(const std::vector<int32_t>& blocks) {
  // The list is emptied while the old marks go off, so a block in both lists is switched off and
  // then on again.
  for (const Place& mark : std::exchange(enabledEffects_, {})) mark->setActive(false);
  for (const int32_t block : blocks)
    if (const Place mark = keptOnBlock(*stage_, block, "eff_wedding_guide", "Prefab/")) {
      mark->setActive(true);
      enabledEffects_.push_back(mark);
    }
}

// --- what happens to the bouquet

engine::Pending WeddingView::play(std::string_view clip) const {
  if (!bouquet_->active()) return {};
  return util::WaitAnimation(bouquet_, clip);
}

engine::Pending WeddingView::SlotEffectAsync() const { return util::WaitAnimation(slot_, "slot_glow"); }

Routine WeddingView::CoBouquetTrail(int32_t fromBlock, int32_t toBlock) const {
  const Place from = stage_->GetRegion(fromBlock), to = stage_->GetRegion(toBlock);
  if (!from || !to) co_return;
  bouquetTrail_->setActive(true);
  co_await Trails::fly(bouquetTrail_, from->worldPosition(), to->worldPosition());
}

Routine WeddingView::CoSpawnBouquet(BouquetSpawns spawns) {
  // Both places are read before the first wait, since blockIn asks where the holder stands at that
  // moment and players may move on.
  const int32_t from = spawns.before.blockIn(stage_->main()), to = bouquet().OwnerBlockId;
  co_await SlotEffectAsync();
  SetIcon(bouquet().AbilityId);
  showCount();
  // From a block the bouquet goes out first and lands with a floor effect; from a holder on
  // another block it flies there and lands likewise; from nowhere, or from a holder on this very
  // block, it just appears.
  const bool isCarriedThere = spawns.before.IsAttachedPlayer() && from != to;
  if (spawns.before.IsAttachedBlock()) co_await play("ingame_wedding_bouquet_out");
  if (isCarriedThere) co_await CoBouquetTrail(from, to);
  if (spawns.before.IsAttachedBlock() || isCarriedThere)
    co_await playOnBlock(*stage_, to, "eff_bouquet_floor");
  // The object keeps its old place until now. It must be moved and switched on before the last
  // clip, which play skips for an inactive one.
  showPlace();
  SoundManager::PlayEffect("FX_Ingame_GiftStart");
  co_await play("ingame_wedding_bouquet_in");
}

Routine WeddingView::CoUpdateBouquet(BouquetChanges changes) {
  if (changes.before.AbilityId != bouquet().AbilityId) {
    // A bouquet that is being taken may still be seen on its block.
    const bool isOnBlock = bouquet().IsAttachedBlock();
    // The burst is started before the glow but waited for after it, so the two run side by side
    // and the icon changes before the bouquet comes back in.
    engine::Pending burst;
    if (isOnBlock) {
      play("ingame_wedding_bouquet_out");
      burst = playOnBlock(*stage_, bouquet().OwnerBlockId, "eff_bouquet_get");
    }
    co_await SlotEffectAsync();
    SetIcon(bouquet().AbilityId);
    co_await burst;
    if (isOnBlock) co_await play("ingame_wedding_bouquet_in");
  }
  showCount();
}

Routine WeddingView::CoMoveToBouquet(BouquetFlies flies) {
  const Player *from = stage_->main().GetPlayer(flies.from), *to = stage_->main().GetPlayer(flies.to);
  // If either player is unknown the flight is left out, but place and count are still brought up
  // to date.
  if (from && to) {
    co_await CoBouquetTrail(from->CurrentBlockId(), to->CurrentBlockId());
    playOnBlock(*stage_, to->CurrentBlockId(), "eff_bouquet_get");
    SoundManager::PlayEffect("FX_Ingame_GiftGet");
  }
  showPlace();
  showCount();
}

// Runs beside the queue, so a later message may have put the bouquet down again meanwhile.
Routine WeddingView::CoTakeBouquet(BouquetIsTaken taken) {
  play("ingame_wedding_bouquet_out");
  SoundManager::PlayEffect("FX_Ingame_GiftGet");
  co_await playOnBlock(*stage_, taken.blockId, "eff_bouquet_get");
  // A bouquet laid down meanwhile belongs to CoSpawnBouquet, which places it after its own clips.
  if (bouquet().IsAttachedBlock()) co_return;
  showPlace();
  showCount();
}

Routine WeddingView::emptySlot() const {
  co_await SlotEffectAsync();
  SetIcon(-1);
}

Routine WeddingView::CoRunBouquet(BouquetOpens opens) {
  // The moment's copy is used for type and holder, because Detach has already taken the holder
  // from the model's bouquet.
  const int32_t type = opens.before.BouquetType;
  const Place showers = slot_->find("flower_shower");
  start(emptySlot());
  for (const char* shower : {"good", "bad"}) showPart(showers, shower, false);
  const auto piece = stage_->GetIngameCharacter(opens.before.OwnerPlayerId);
  if (const Place mount = piece ? piece->object().findDeep("mark_mount") : nullptr) {
    // The picture is that of the ability that takes effect, while sound and clip go by the type of
    // the bouquet that was held.
    draw(*bouquetActivate_, "bouquet", pictureOf(settings().ObjectBouquetSpriteInfo, opens.abilityId));
    bouquetActivate_->setWorldPosition(mount->worldPosition() + engine::Vec3(0, 0, -5));
    SoundManager::PlayEffect(type == Bouquet::Good ? "FX_Upgrade_Success" : "FX_Upgrade_Fail");
    bouquetActivate_->setActive(true);
    co_await util::WaitAnimation(
        bouquetActivate_, type == Bouquet::Good ? "wedding_bouquet_good_inout" : "wedding_bouquet_bad_inout");
    bouquetActivate_->setActive(false);
  }
  showPart(showers, "good", type == Bouquet::Good);
  showPart(showers, "bad", type == Bouquet::Bad);
  co_await engine::seconds(settings().FlowerShowerTime);
}

// --- the holder's name and the tip

float WeddingView::zoom() const { return stage_->_cameraControl->zoom(); }

// The tip opens on the side that is away from the bouquet.
void WeddingView::ShowToolTip() {
  const WEDDING_ABILITY_DATA* row = tables().WeddingAbilityDatas.find(bouquet().AbilityId);
  // closeToolTipOnTouch shuts the tip in a near view, so it is not opened there.
  if (!row || isZoomedIn()) return;
  const bool isLeft =
      std::ranges::count(settings().CheckToolTipBlocks, bouquet().blockIn(stage_->main())) > 0;
  writePart(toolTip_, "label_title", text::of(row->name.str()));
  writePart(toolTip_, "label_info", text::of(row->description.str()));
  toolTip_->setPosition((isLeft ? settings().LeftOption : settings().RightOption).ToolTipPos);
  toolTip_->setActive(true);
  playClips(toolTip_, "common_popup_in");
  // The tap that opens the tip is spent, or update could take it for a tap beside the tip and
  // close it again.
  isTouchSpent_ = true;
}

void WeddingView::update() {
  if (!stage_) return;
  placeOwnerInfo();
  closeToolTipOnTouch();
}

void WeddingView::placeOwnerInfo() const {
  const Place pivot = slot_->find("nick_name_pivot");
  // The name is in the UI and its pivot on the slot, so position and scale are worked out again in
  // each update to follow the camera.
  ownerInfo_->setWorldPosition(widget::seenFrom(pivot->worldPosition(), *pivot, *ownerInfo_));
  ownerInfo_->setScale({zoom(), zoom(), 1});
}

// A look at the board from nearby closes it, too.
void WeddingView::closeToolTipOnTouch() {
  const auto touches = engine::Input::get().touches();
  // A touch stays spent until all fingers are up. The tap that opens the tip is spent, lifting the
  // finger clears that, and the next tap counts as new: it closes the tip and is spent in its
  // turn, so the slot under it does not open the tip again.
  if (touches.empty()) isTouchSpent_ = false;
  const bool isTouched = !touches.empty() && touches.front().phase == engine::TouchPhase::began;
  const bool isTappedAway = isTouched && !isTouchSpent_;
  if (!toolTip_->active() || (!isZoomedIn() && !isTappedAway)) return;
  HideToolTip();
  isTouchSpent_ = true;
}
