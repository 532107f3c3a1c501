// The wild west's view: the weapons on the blocks and on the player's panel, the two choices, and what is
// told of the marks.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "engine/sprite_renderer.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/shared/timed_choice.h"
#include "maps/western/target_board.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "match/core/effect_script.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "net/messages/map_western.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

constexpr const char* weaponObject = "INGAME_WESTERN_WEAPON_OBJECT";

std::string pictureOf(std::string_view name) { return "western/" + std::string(name); }
std::string pictureOfMark(int32_t type) { return pictureOf("part_") + nameOfMark(type); }

ThemeOption optionOf(const WESTERN_WEAPON_DATA& weapon) {
  const std::string ammo = weapon.bulletCount < 0 ? text::of("s1118") : std::to_string(weapon.bulletCount);
  return {.value = weapon.id,
          .title = text::of(weapon.name.str()),
          .text = text::of(weapon.desc.str()) + '\n' + text::of("western_weapon_ammo", ammo),
          .icon = pictureOf(weapon.SpritePath.view())};
}

ThemeOption optionOf(int32_t type, const WESTERN_MARK_DATA& mark) {
  return {.value = type,
          .title = text::of(mark.name.str()),
          .text = text::of(mark.desc.str()),
          .icon = pictureOfMark(type),
          .note = text::of("western_mark_level", mark.level)};
}

struct TakenInArmory {
  int32_t weaponId = 0;  // the last one; 0: none yet
};

class Western : public MatchTheme {
 public:
  void created() override { main().showState.listen(*this, &Western::putUp); }

 private:
  const WesternModel& model() const { return main().state<WesternModel>(); }
  WesternRows rows() const { return WesternRows(main()); }
  void putUp();

  Place layDown(int32_t blockId) const;
  void pickUp(const WeaponIsPickedUp& found);
  Routine showShot(P_GC_EFFECT_SCRIPT p);

  void addWeaponButton();
  void drawWeapon();
  void showWeapon() const;
  std::vector<ThemeOption> weapons() const;
  std::vector<ThemeOption> marks() const;

  void offerSpecialBlock(const P_GC_WESTERN_SPECIAL_BLOCK& p);
  Choice armory() const;
  Choice markChoice() const;

  engine::Ref<UIWesternMark> target_;
  engine::Ref<ThemeToast> toast_;
  engine::Ref<ThemeButton> button_;
  // On the player's panel; a weapon from a block is shown there when the piece has come to it.
  int32_t shownWeapon_ = 0;
};
const Theme<Western> registered{MAP_ABILITY_TYPE::MAT_WESTERN, MAP_ABILITY_TYPE::MAT_WESTERN_EX};

void Western::putUp() {
  toast_ = ThemeToast::add(stage(), "theme/cowboy_hat");
  target_ = childFrom(*stage()._goMapBG, "INGAME_WESTERN_TARGET_MARKS", "Prefab/INGAME_WESTERN_TARGET_MARKS")
                ->add<UIWesternMark>();
  target_->Initialize(stage());
  const auto info = ThemePanel::add(stage(), {},
                                    {.look = "INGAME_POPUP_WESTERN_MARK_INFO",
                                     .title = text::of("western_marks_title"),
                                     .items = [this] { return marks(); }});
  target_->object().find("Touch")->get<MapInfoTouch>()->Init([this, info] {
    if (areHandsFree(main())) info->open();
  });
  for (const auto& [block, weapon] : model().SpawnWeapons) playClips(layDown(block), "weapon_idle");
  addWeaponButton();

  main().at<WeaponAppears>(*this, [this](const WeaponAppears& appears) {
    playClips(layDown(appears.blockId), "weapon_produce", {"weapon_idle"});
  });
  main().at<WesternInfoChanged>(*this, [this](const WesternInfoChanged& changed) {
    target_->showMarks();
    if (changed.isWeaponNew) drawWeapon();
    showWeapon();
  });
  main().at<TurnBegan>(*this, [this](const TurnBegan&) { target_->showTurn(); });
  main().at<WeaponIsPickedUp>(*this, &Western::pickUp);
  main().after<P_GC_EFFECT_SCRIPT>(*this, &Western::showShot);
  main().after<P_GC_WESTERN_SPECIAL_BLOCK>(*this, &Western::offerSpecialBlock);
}

// --- on the board

Place Western::layDown(int32_t blockId) const {
  const WESTERN_WEAPON_DATA* row = rows().weapon(model().SpawnWeapons.at(blockId));
  const Place weapon = row ? keptOnBlock(stage(), blockId, weaponObject, "Prefab/") : nullptr;
  if (!weapon) return {};
  weapon->setActive(true);
  weapon->setPosition(util::LoadSo<GlobalSo>().Western.WeaponPos);
  weapon->findDeep("weapon")->get<engine::SpriteRenderer>()->setPicture(pictureOf(row->SpritePath.view()));
  return weapon;
}

void Western::pickUp(const WeaponIsPickedUp& found) {
  if (main().IsLocalPlayer(found.playerID)) {
    drawWeapon();
    showWeapon();
  }
  const Place weapon = partOfBlock(stage(), found.blockId, std::string("block_ani/") + weaponObject);
  if (!weapon || !weapon->active()) return;
  weapon->setActive(false);
  playOnBlock(stage(), found.blockId, "eff_weapon_get");
}

Routine Western::showShot(P_GC_EFFECT_SCRIPT p) {
  using enum Define::EFFECT_SCRIPT_TYPE::Type;
  if (p._effectType == EFFECT_WESTERN_COUNTER_ATTACK) co_await target_->counterAttack(p.playerID);
  if (p._effectType != EFFECT_WESTERN_SHOT) co_return;
  const int32_t hitMarkId = numberOf(p, 1);
  co_await target_->shoot(p.playerID, numberOf(p, 0), hitMarkId > 0);
  const WESTERN_MARK_DATA* mark = hitMarkId == -1 ? nullptr : rows().realMark(hitMarkId);
  if (!mark) co_return;
  toast_->enqueue({.text = text::of(mark->desc.str()), .title = text::of(mark->name.str())});
  co_await engine::seconds(0.5);
}

// --- what the player has

void Western::addWeaponButton() {
  if (main().IsWatcher()) return;
  button_ = ThemeButton::add(stage(), main().ViewerID(), "theme/cowboy_hat");
  if (!button_) return;
  button_->isOn = [this] { return model()._isEquipWeaponEnable; };
  const auto panel = ThemePanel::add(stage(), button_,
                                     {.look = "INGAME_POPUP_WESTERN_WEAPON",
                                      .title = text::of("western_weapons_title"),
                                      .items = [this] { return weapons(); }});
  panel->cards().leaveRoomForButtons(true);  // where the seventh weapon lies
  const auto all = rows().weaponsBeside(0);
  if (rows().weapon(model().EquipWeaponId))
    shownWeapon_ = model().EquipWeaponId;
  else if (!all.empty())
    shownWeapon_ = all[0]->id;
  showWeapon();
}

void Western::drawWeapon() {
  if (!button_ || !rows().weapon(model().EquipWeaponId)) return;
  shownWeapon_ = model().EquipWeaponId;
  button_->flash();
  SoundManager::PlayEffect("FX_Goods_Equip");
}

void Western::showWeapon() const {
  if (!button_) return;
  if (const WESTERN_WEAPON_DATA* row = rows().weapon(shownWeapon_))
    button_->setIcon(pictureOf(row->IconPath.view()));
  button_->setCount(model().Bullet < 1 ? "∞" : std::to_string(model().Bullet));
}

std::vector<ThemeOption> Western::weapons() const {
  const WESTERN_WEAPON_DATA* own = rows().weapon(shownWeapon_);
  std::vector<ThemeOption> options;
  for (const WESTERN_WEAPON_DATA* weapon : rows().weaponsBeside(model().EquipWeaponId)) {
    options.push_back(optionOf(*weapon));
    if (own && own->type == weapon->type) options.back().note = text::of("western_in_hand");
  }
  return options;
}

// In the player's own turn a disabled mark is shown as such. Its row has no name of its own, so the card
// bears the name of the mark, without the level that follows the last underscore.
std::vector<ThemeOption> Western::marks() const {
  std::vector<ThemeOption> options;
  for (const auto& [type, info] : model().Marks(rows())) {
    const WESTERN_MARK_DATA* base = rows().mark(info.markId);
    const WESTERN_MARK_DATA* shown = main().IsOwnerTurn() ? rows().mark(info.GetCurrentId()) : base;
    ThemeOption& option = options.emplace_back(optionOf(type, *shown));
    if (shown->type == Define::WESTERN_MARK_TYPES::DISABLE) {
      option.title = text::of(base->name.view().substr(0, base->name.view().rfind('_')));
      option.refusal = option.text;
      option.note.clear();
    }
    if (info.remainCount > 0) {
      option.refusal = text::of("western_mark_rests");
      option.note = option.refusal;
    }
  }
  return options;
}

// --- the armoury and the shooting range

// The servers hear that somebody is choosing from the devices of those who wait.
void Western::offerSpecialBlock(const P_GC_WESTERN_SPECIAL_BLOCK& p) {
  if (!main().IsLocalPlayer(p.playerID))
    SendOnceInTurn_CG_SHARED_STATUS(stage(), "USING_WESTERN_SPECIAL_BLOCK");
  const bool isArmory = p.blockType == BoardBlock::BT_WESTERN_ARMORY;
  if (!isArmory && p.blockType != BoardBlock::BT_WESTERN_MARK) return;
  Choice choice = isArmory ? armory() : markChoice();
  choice.alert = "INGAME_STATUS_ALERT_USE_WESTERN";
  // When the time is over, the armory hands out again what it did last, and the selected mark is taken, or the head.
  choice.send = [this, blockType = p.blockType, isArmory](int32_t id) {
    int32_t& lastWeapon = main().notes<TakenInArmory>().weaponId;
    if (id == Choice::nothing) id = isArmory ? lastWeapon : Define::WESTERN_MARK_TYPES::HEAD;
    if (isArmory) lastWeapon = id;
    NetworkProcess::Send_CG_WESTERN_SPECIAL_BLOCK(blockType, id);
    SendOnceInTurn_CG_SHARED_STATUS(stage(), "CLOSE_WESTERN_SPECIAL_BLOCK");
  };
  TimedChoice::of(main(), isArmory ? "INGAME_POPUP_WESTERN_ARMORY" : "INGAME_POPUP_WESTERN_MARK")
      .offer(p.playerID, std::move(choice));
}

Choice Western::armory() const {
  Choice choice{.popupType = INGAME_POPUP_TYPE::WESTERN_ARMORY,
                .title = text::of("block_western_armory"),
                .hint = text::of("western_choose_weapon"),
                .atTimeOut = Choice::AtTimeOut::nothing};
  for (const WESTERN_WEAPON_DATA* weapon : rows().weaponsBeside(model().EquipWeaponId))
    if (weapon->type != Define::WESTERN_WEAPON_TYPES::PISTOL) choice.options.push_back(optionOf(*weapon));
  return choice;
}

Choice Western::markChoice() const {
  Choice choice{.popupType = INGAME_POPUP_TYPE::WESTERN_MARK,
                .title = text::of("block_western_mark"),
                .hint = text::of("western_choose_mark"),
                .atTimeOut = Choice::AtTimeOut::selected,
                .needsConfirming = true,
                .preselected = 0};
  for (const auto& [type, info] : model().Marks(rows()))
    choice.options.push_back(optionOf(type, *rows().mark(info.markId)));
  return choice;
}

}  // namespace
