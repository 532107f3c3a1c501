#include "match/hud/ingame_hud.h"

#include <array>

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/template_parts.h"
#include "widgets/panel.h"

using engine::Color;
using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const TemplateClass<UIIngameHud> registered{"UIIngameHud", "HUD_01"};
const TemplateUseOf<UIIngameHud> opposite{"HUD_03"};

struct PanelColor {
  const char* name;  // as its pictures end
  Color nickName;
};
constexpr PanelColor red{"red", {1, 0.31f, 0.31f}}, blue{"blue", {0.31f, 0.57f, 1}},
    green{"green", {0.59f, 0.82f, 0.25f}}, yellow{"yellow", {1, 0.8f, 0.2f}}, pink{"pink", {1, 0.55f, 0.67f}},
    skyBlue{"skyblue", {0.45f, 0.83f, 1}};

const PanelColor& colorOf(int32_t colorIndex, bool isTeam) {
  static constexpr std::array single{red, blue, green, yellow}, team{red, pink, blue, skyBlue};
  return (isTeam ? team : single).at(std::clamp(colorIndex, 0, 3));
}

int32_t playType() { return GameGlobal::Instance().RoomInfo.playType; }

bool costsNothing() {
  return PlayTypeHelper::IsPlayTypeFree(playType()) && !PlayTypeHelper::IsPlayTypeFriendlyMatch(playType());
}

}  // namespace

// --- set-up ------------------------------------------------------------------------------------------------

std::string UIIngameHud::templatePath(int32_t hudIndex) {
  return "Prefab/INGAME_UI_ROOT/HUD_0" + std::to_string(hudIndex + 1);
}

std::string UIIngameHud::moneyText(int64_t money) { return StringManager::GetStringFromMoney(money, true); }

void UIIngameHud::Init(ingame_main& main, Player& player, int32_t hudIndex, int32_t colorIndex) {
  _main = &main;
  _player = &player;
  _hudIndex = hudIndex;
  NickName->setText(player.NickName());
  if (StringManager::Instance().IsExistMismatchedLanguage(player.NickName())) NickName->setUseArial(true);
  paint(colorIndex);
  showCharacter();
  LimitTimeProgressBarWhite->object().setActive(false);
  ShowMoney(player.PlayMoney);
  ShowVey();
  RefreshBuyoutHUD();
  RefreshOwnedBlockCount();
  RefreshMapAbilityGrade();
  RefreshMarks();
  for (const auto& bright : object().allInChildren<ColorKeeperMaker>(true)) bright->MakeColorKeeper();
  ChangeDark(true);
}

void UIIngameHud::paint(int32_t colorIndex) {
  const PanelColor& color = colorOf(colorIndex, PlayTypeHelper::IsPlayTypeTeam(playType()));
  const std::string name = color.name;
  NickName->setColor(color.nickName);
  NameBG->setName("ingame_frame_user_info_" + name);
  HudBG->setName("ingame_frame_hud_moneyinfo_" + name);
  ChatacterBG->setName("ingame_frame_character_" + name);
  _limitTimeSprite->setName("ingame_hud_gauge_count_" + name);
}

void UIIngameHud::showCharacter() {
  const USER_ITEM_CHARACTER& character = _player->EquipInfo().character;
  const ITEM_CHARACTER* row = DataManager::get()._itemCharacterMap.find(character.iteminfo_char_ID);
  if (!row) row = DataManager::get()._itemCharacterMap.find(1);  // as the piece on the board
  if (!row) return;
  HudPortrait->setPath("Sprite" + row->portraitName.str());
  const bool mirrored = _hudIndex == 1 || _hudIndex == 2;  // they look at the board from the other side
  if (mirrored && DataManager::get().IsCharPortraitRevere(row->itemInfoID))
    HudPortrait->object().setScale({-1, 1, 1});

  for (size_t i = 0; i < IocnGrade.size(); ++i)
    IocnGrade[i]->setActive(static_cast<int32_t>(i) == character.grade + 1);
  constexpr std::array frames{"bg_char_6star", "bg_char_6star_gold", "bg_char_6star_platinum",
                              "bg_char_6star_diamond"};
  const int32_t top = character.grade - 9;
  SpGradeBox->setName(top >= 0 && top < std::ssize(frames) ? frames.at(top) : "bg_char");
}

Ref<Object> UIIngameHud::counter(std::string_view path) const {
  const std::string side = _hudIndex == 1 || _hudIndex == 2 ? "left" : "right";
  return object().find("ITEM/" + side + "_move/" + std::string(path));
}

// --- turns -------------------------------------------------------------------------------------------------

void UIIngameHud::OnGetTurn() {
  ChangeDark(false);
  HudUserInfoLine->setActive(true);
  if (const auto frame = object().find("hud_active_0" + std::to_string(_hudIndex + 1)))
    frame->setActive(true);
  stop("ProcessLimitTime");
  start(ProcessLimitTime(), "ProcessLimitTime");
}

void UIIngameHud::OnLostTurn() {
  ChangeDark(true);
  HudUserInfoLine->setActive(false);
  if (const auto frame = object().find("hud_active_0" + std::to_string(_hudIndex + 1)))
    frame->setActive(false);
  stop("ProcessLimitTime");
  stop("BlinkProgressBar");
  LimitTimeProgressBar->setValue(1);
  LimitTimeProgressBarWhite->setValue(1);
  LimitTimeProgressBarWhite->object().setActive(false);
}

void UIIngameHud::ChangeDark(bool isDark) {
  if (std::exchange(_isDark, isDark) == isDark) return;
  const float factor = isDark ? 0.5f : 2;
  for (const auto& widget : object().allInChildren<widget::Widget>(true)) {
    if (widget->object().get<ColorKeeper>()) continue;
    const Color color = widget->color();
    widget->setColor({color.r * factor, color.g * factor, color.b * factor, color.a});
  }
}

bool UIIngameHud::isPaused() const { return _main->_isPausedTurn || _main->_isPausedTurnBySkill; }

// What happens to a turn that takes too long, the server decides.
Routine UIIngameHud::ProcessLimitTime() {
  const auto limit = static_cast<float>(_main->MapLogicInfo().playerTurnLimiTime);
  if (limit <= 0) co_return;
  constexpr float step = 0.1f, warning = 8;
  for (float left = limit; left >= 0;) {
    if (!isPaused()) left -= step;
    LimitTimeProgressBar->setValue(std::max(0.0f, left / limit));
    LimitTimeProgressBarWhite->setValue(std::max(0.0f, left / limit));
    if (left < warning && !LimitTimeProgressBarWhite->object().active())
      start(BlinkProgressBar(), "BlinkProgressBar");
    co_await engine::seconds(step);
  }
}

Routine UIIngameHud::BlinkProgressBar() {
  LimitTimeProgressBarWhite->object().setActive(true);
  constexpr float blinks = 2;  // a second
  const auto& clock = engine::World::current().time;
  for (double since = clock.now; LimitTimeProgressBarWhite->object().active();) {
    const double phase = std::fmod((clock.now - since) * blinks, 1);
    _limitTimeSpriteWhite->setAlpha(isPaused() ? 0 : static_cast<float>(std::abs(1 - 2 * phase)));
    co_await engine::nextFrame();
  }
}

// --- counters ----------------------------------------------------------------------------------------------

void UIIngameHud::RefreshBuyoutHUD() {
  const auto label = counter("BuyoutInfo/label");
  if (label) label->getOrAdd<widget::Label>().setText(std::to_string(_player->GetBuyoutCount()));
}

void UIIngameHud::RefreshOwnedBlockCount() {
  const auto label = counter("own_building/label");
  if (label)
    label->getOrAdd<widget::Label>().setText(
        std::to_string(_main->GetOwnedBlockCount(_player->PlayerID(), ingame_main::OWNED::ALL, false)));
}

// Only two maps have one.
void UIIngameHud::RefreshMapAbilityGrade() {
  const int32_t ability = _main->MapLogicInfo().mapAbilityID;
  const bool isNavy = ability == MAP_ABILITY_TYPE::MAT_NAVY;
  const auto place = counter(isNavy ? "TollBonusInfo" : "mystery_info");
  if (!place) return;
  place->setActive(isNavy || ability == MAP_ABILITY_TYPE::MAT_MYSTERY_MANSION);
  if (const auto label = util::GetComponent<widget::Label>(*place, "label"))
    label->setText(std::to_string(_player->MapAbilityGrade));
}

void UIIngameHud::RefreshMarks() {
  if (ExitPlayer) ExitPlayer->setActive(_player->IsExitPlayer);
  Bankruptcy->setActive(_player->Bankruptcy && !_player->IsExitPlayer);
}

// --- money -------------------------------------------------------------------------------------------------

void UIIngameHud::ShowVey() {
  VeyFree->setActive(costsNothing());
  VeyText->object().setActive(!costsNothing());
  VeyText->setText(moneyText(_player->VeyMoney));
}

Routine UIIngameHud::DirectionMoneyInOut(int64_t before, int64_t after, bool isVey) {
  if (moneyText(before) == moneyText(after)) co_return;
  const Ref<Object> panel =
      isVey ? (after < before ? OutChangeLoan : InChangeLoan) : (after < before ? OutChange : InChange);
  const Ref<Object> group = panel ? panel->find("group") : nullptr;
  const Ref<widget::Label> label = group ? group->inChildren<widget::Label>(true) : nullptr;
  if (!label) co_return;
  panel->setActive(true);
  label->setText(moneyText(before));
  co_await util::WaitAnimation(group, "ingame_hud_money_in");
  util::WaitAnimation(group, "ingame_hud_money_move");
  if (isOwn()) SoundManager::PlayEffectLoopSound("FX_Money_Up");
  co_await util::ChangeNumberLabel(label, before, after, 1.5);
  if (isOwn()) SoundManager::StopEffectLoopSound("FX_Money_Up");
  co_await util::WaitAnimation(group, "ingame_hud_money_out");
  if (panel) panel->setActive(false);
}

Routine UIIngameHud::CountMoney(int64_t before, int64_t after, float time) {
  if (isOwn()) SoundManager::PlayEffectLoopSound("FX_Money_Up");
  co_await util::ChangeNumberLabel(MoneyText, before, after, time);
  if (isOwn()) SoundManager::StopEffectLoopSound("FX_Money_Up");
}

Routine UIIngameHud::MoveMyHud(bool bUp) {
  if (costsNothing()) co_return;
  constexpr int abovePopups = 300;
  if (bUp) {
    object().getOrAdd<widget::Panel>().setDepth(abovePopups);
    MoveVeyText->setText(moneyText(_player->VeyMoney));
    co_await PlayAtItsEdge("_move_vey_in");
    co_return;
  }
  if (const auto panel = object().get<widget::Panel>()) panel->destroyNow();
  co_await PlayAtItsEdge("_move_vey_out");
}

engine::Pending UIIngameHud::PlayAtItsEdge(std::string_view clip) {
  const std::string edge = _hudIndex < 2 ? "bottom" : "top";
  return util::WaitAnimation(object(), "ingame_hud_" + edge + std::string(clip));
}

Routine UIIngameHud::ShowMovingVey(int64_t startMoney) {
  MoveVeyText->setText(moneyText(startMoney + _player->VeyMoney));
  co_await PlayAtItsEdge("_move_vey_in");
  start(util::ChangeNumberLabel(MoveVeyText, startMoney + _player->VeyMoney, _player->VeyMoney, 0.5));
}

// --- who leads ---------------------------------------------------------------------------------------------

void UIIngameHud::RefreshRank(int32_t rank, bool isLate) {
  if (_rank == -1 || _rank == rank) {
    _rank = rank;
    RankText->setText(std::to_string(rank));
    _hasBeenFirst |= rank == 1;
    return;
  }
  stop("changeRank");
  start(changeRank(rank, isLate), "changeRank");
}

Routine UIIngameHud::changeRank(int32_t rank, bool isLate) {
  const bool better = rank < std::exchange(_rank, rank), first = better && rank == 1;
  const char* out = "ingame_hud_rank_ficker_out";
  const char* in = first ? "ingame_hud_rank_1st_pop_in" : "ingame_hud_rank_pop_in";
  if (isLate) {
    out = better ? "ingame_hud_rank_down_out" : "ingame_hud_rank_rotation_out";
    in = first    ? "ingame_hud_rank_1st_stamp_in"
         : better ? "ingame_hud_rank_stamp_in"
                  : "ingame_hud_rank_up_smoke_in";
  }
  co_await util::WaitAnimation(_rankBadge, out);
  RankText->setText(std::to_string(rank));
  co_await util::WaitAnimation(_rankBadge, in);
  if (_rank != 1) co_return;
  _firstAgain->setActive(_hasBeenFirst);
  _firstEver->setActive(!std::exchange(_hasBeenFirst, true));
  co_await util::DelayDeactive(_firstAlert, 2);
}
