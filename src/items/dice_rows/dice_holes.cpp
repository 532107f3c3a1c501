#include "items/dice_rows/dice_holes.h"

#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/dice_rows/dice_settings.h"
#include "rules/league_limit.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/tweens.h"

using Slot = ITEM_dice_hole_list;
using Strip = ITEM_dice_hole;

namespace {

const TemplateClass<Slot> slotClass{
    "ITEM_dice_hole_list", "ITEM_DICE_HOLE_LIST", {{"Play_ImprintingEffect", &Slot::Play_ImprintingEffect}}};
const TemplateClass<Strip> stripClass{"ITEM_dice_hole", "ITEM_DICE_HOLE"};

DiceSocket socketWith(int64_t seq, int32_t diceId) {
  if (const ITEM_DICE* row = tables()._itemDiceMap.find(diceId)) return {HOLE_STATE::EQUIPPED_DICE, row};
  return {seq == -1 ? HOLE_STATE::LOCK : HOLE_STATE::OPEN};
}

}  // namespace

std::string items::pictureOf(const ITEM_DICE& dice) {
  return StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, dice.prefabName.view(),
                                           Define::ITEM_TYPE::ITEM_TYPE_DICE, dice.itemInfoID);
}

std::string items::pictureOf(const ITEM_DICE_DUST& dust) {
  return StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::DICE_DUST, dust.prefabName.view());
}

std::string dice::carveAbilityOf(const ITEM_DICE& kind) {
  return strings().GetAbilityName(kind.holeAbilityType);
}

void dice::showCarving(widget::Label& ability, widget::Label& value, const ITEM_DICE& kind) {
  ability.setText(carveAbilityOf(kind));
  value.setText(text::of("item_ability_rise", kind.holeAbilityValue));
}

DiceSocket DiceSocket::of(const USER_ITEM_DICE& host, size_t hole) {
  return socketWith(host.hole.at(hole), host.dice_id.at(hole));
}

bool diceArePlain() { return IsPlayLimitTournament(LEAGUE_TOURNAMENT_LIMIT_MODE::LG_DICE); }

// --- one socket

void Slot::Initialize(int32_t eDiceHole, DiceSocket socket) {
  if (widget::Listener::of(object()).click.empty()) items::onTap(object(), *this, [this] { OnClick_Hole(); });
  hole_ = eDiceHole;
  socket_ = socket;
  Refresh();
}

void Slot::Refresh() {
  const GUIDiceSo& so = util::LoadSo<GUIDiceSo>();
  const bool isFirst = hole_ == DICE_HOLE::HOLE_1;
  hiddenTagGo_->setActive(isFirst);
  lockBgSprite_->setName(isFirst ? so._hiddenLockBgSpriteName : so._lockBgSpriteName);
  openBgSprite_->setName(isFirst ? so._hiddenOpenBgSpriteName : so._openBgSpriteName);
  plus_->setName(isFirst ? so._hiddenOpenIcoSpriteName : so._openIcoSpriteName);
  lockGo_->setActive(socket_.state == HOLE_STATE::LOCK);
  openGo_->setActive(socket_.state != HOLE_STATE::LOCK);
  plus_->object().setActive(socket_.state == HOLE_STATE::OPEN);
  equippedDiceTexture_->object().setActive(socket_.state == HOLE_STATE::EQUIPPED_DICE);
  RefreshTexture();
  selectGo_->setActive(false);
}

void Slot::RefreshTexture() {
  if (socket_.dice) equippedDiceTexture_->setPath(items::pictureOf(*socket_.dice));
}

void Slot::OnClick_Hole() {
  if (socket_.state == HOLE_STATE::LOCK) return;
  const engine::Ref<Slot> self = this;
  Select(true);
  OnSelect(self);
  if (self) OnClickHole(self);
}

void Slot::Select(bool on) {
  if (socket_.state == HOLE_STATE::LOCK) return;
  selectGo_->setActive(on);
  plus_->object().setActive(socket_.state == HOLE_STATE::OPEN);
  // A candidate's picture goes. That of the socket's own dice is back at the latest when another is selected.
  engine::Object& picture = equippedDiceTexture_->object();
  picture.setActive(IsEquipped() && (!on || picture.active()));
  RefreshTexture();
}

void Slot::SelectRightDice(const ITEM_DICE* candidate) {
  if (!candidate) return engine::logError("[SelectRightDice] itemDiceInfo null");
  equippedDiceTexture_->object().setActive(true);
  plus_->object().setActive(false);
  equippedDiceTexture_->setPath(items::pictureOf(*candidate));
}

void Slot::SetClickEvent(Callback onClick) {
  items::onTap(object(), *this, [this, onClick = std::move(onClick)] {
    if (onClick) onClick(*this);
  });
}

void Slot::SetActive_Tooltip(bool on) {
  stop("tooltip");
  tooltipGo_->setActive(false);
  if (on && object().activeInHierarchy()) start(showTooltip(), "tooltip");
}

engine::Routine Slot::showTooltip() {
  tooltipGo_->setActive(true);
  co_await engine::seconds(util::LoadSo<GUIDiceSo>().tooltipWaitForSeconds);
  tooltipGo_->setActive(false);
}

void Slot::PlayBlind() {
  constexpr float halfBlink = 0.5f, faintest = 0.25f;
  equippedDiceTexture_->setAlpha(1);
  widget::TweenAlpha::begin(equippedDiceTexture_->object(), halfBlink, faintest).style =
      widget::Tween::Style::backAndForth;
}

void Slot::StopBlind() {
  if (const auto blink = equippedDiceTexture_->object().get<widget::TweenAlpha>()) blink->setEnabled(false);
  equippedDiceTexture_->setAlpha(1);
}

bool Slot::blinks() const {
  const auto blink = equippedDiceTexture_->object().get<widget::TweenAlpha>();
  return blink && blink->isEnabled();
}

void Slot::PlayHoleAnimation(std::string_view name) {
  if (const auto player = object().get<engine::ClipPlayer>()) player->replay(name);
}

void Slot::StopHoleAnimation() {
  if (const auto player = object().get<engine::ClipPlayer>()) player->stop();
}

void Slot::Play_ImprintingEffect() {
  util::DelayDestroyByEffectAlive(object(), "Effect/Prefab/ui_effect/dice/ImprintingEffect");
}

// --- the strip

// Looked up at first use, because a strip may be filled before it was shown.
const std::vector<engine::Ref<Slot>>& Strip::holes() {
  if (!holes_.empty()) return holes_;
  for (size_t i = 0; i < std::min<size_t>(object().childCount(), DICE_HOLE::MAX_COUNT); ++i) {
    Slot& one = object().child(i).getOrAdd<Slot>();
    one.OnSelect.listen(*this, [this](const engine::Ref<Slot>& clicked) { onSelect(clicked); });
    holes_.emplace_back(&one);
  }
  return holes_;
}

Slot* Strip::slot(int32_t hole) {
  return hole >= 0 && hole < std::ssize(holes()) ? holes_[hole].get() : nullptr;
}

void Strip::Initialize(const USER_ITEM_DICE* owned, const ITEM_DICE* itemDiceInfo) {
  const bool counts = owned && !diceArePlain();
  show(itemDiceInfo, [&](size_t hole) { return counts ? DiceSocket::of(*owned, hole) : DiceSocket{}; });
}

void Strip::Initialize(const USER_ITEM_DICE* owned, const ITEM_DICE* itemDiceInfo,
                       std::span<const ENEMY_DICE_HOLE_INFO> enemy) {
  show(itemDiceInfo, [&](size_t hole) {
    return owned && hole < enemy.size() ? socketWith(enemy[hole].seq, enemy[hole].itemInfoID) : DiceSocket{};
  });
}

void Strip::show(const ITEM_DICE* host, const std::function<DiceSocket(size_t)>& socketAt) {
  for (int32_t hole = 0; hole < std::ssize(holes()); ++hole) {
    holes_[hole]->Initialize(hole, socketAt(hole));
    holes_[hole]->object().setActive(host && hole < host->holeCount);
  }
  if (const auto grid = object().get<widget::Grid>()) grid->reposition();
}

void Strip::onSelect(const engine::Ref<Slot>& clicked) {
  const bool stays = clicked->_eDiceHole() != SelectedDiceHole || clicked->blinks();
  SelectedDiceHole = clicked->_eDiceHole();
  for (const auto& one : holes())
    if (one.get() != clicked.get() || !stays) one->Select(false);
}

void Strip::Refresh() {
  for (const auto& one : holes()) one->Refresh();
}

void Strip::SetCollider(bool on) {
  for (const auto& one : holes()) one->SetCollider(on);
}

void Strip::SetClickEvent(const Slot::Callback& onClick) {
  for (const auto& one : holes()) one->SetClickEvent(onClick);
}

void Strip::CloseTooltip() {
  for (const auto& one : holes()) one->SetActive_Tooltip(false);
}

void Strip::StopAll_Blind() {
  for (const auto& one : holes()) one->StopBlind();
}

void Strip::StopAll_HoleAnimation() {
  for (const auto& one : holes()) one->StopHoleAnimation();
}

void Strip::OnClick_Hole(int32_t hole) {
  if (Slot* one = slot(hole)) one->OnClick_Hole();
}

void Strip::SelectRightDice(const ITEM_DICE* candidate) {
  if (Slot* one = slot(SelectedDiceHole)) one->SelectRightDice(candidate);
}

void Strip::Play_Blind(int32_t hole) {
  if (Slot* one = slot(hole)) one->PlayBlind();
}

void Strip::Play_HoleAnimation(int32_t hole, std::string_view animationName) {
  if (Slot* one = slot(hole)) one->PlayHoleAnimation(animationName);
}

void Strip::PlayEffect(std::string_view path, int32_t hole, std::function<void()> action) {
  const auto effect = slot(hole) ? widget::addTemplate(slot(hole)->object(), path) : nullptr;
  if (!effect) {
    if (action) action();  // lets the caller go on, who waits for the end
    return;
  }
  effect->setLayer(object().layer(), true);
  util::DelayDeactiveByEffectAlive(effect, [action = std::move(action)](engine::Object& over) {
    over.destroy();
    if (action) action();
  });
}

void showSockets(engine::Object& sockets, engine::Object& none, const USER_ITEM_DICE* dice) {
  const ITEM_DICE* row = dice ? tables()._itemDiceMap.find(dice->iteminfo_dice_ID) : nullptr;
  const bool hasSockets =
      row && ExtensionDefine::IsSatisfiedHoleGrade(*dice, *row) && ExtensionDefine::CanHole(*row);
  sockets.setActive(hasSockets);
  none.setActive(!hasSockets);
  if (!hasSockets) return;
  auto& strip = ITEM_dice_hole::at(sockets);
  strip.Initialize(dice, row);
  strip.SetCollider(false);
}
