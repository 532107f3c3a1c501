/*
 * Runs one player's panel: its light and clock during a turn, its counters and marks, the rank,
 * its moves in front of popups, and what a tap on it does. SetupPlayerHUD has to come first, since
 * it stores the stage, the player and the index that the other methods read; name and frame go to
 * HudIdentity, cash and Vey to HudPurses, both on the same object. What takes time runs as a
 * routine: the clock, its blinking and the change of rank are started under a name so that they
 * can be stopped, while moves wait for one another. A flag for the choice of a skill's target
 * decides whether a tap picks this player or opens their card.
 */
#include "match/hud/ingame_hud.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_story.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "items/war_restrict_button.h"
#include "match/aiming/target_picker.h"
#include "match/board/match_stage.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/emotion.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_clock.h"
#include "match/effects/block_highlight.h"
#include "match/hud/hud_identity.h"
#include "match/hud/hud_look.h"
#include "match/hud/hud_purses.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "match/player_card/player_card.h"
#include "match/popups/ingame_popup_manager.h"
#include "platform/front/player_helpers.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/item_models.h"
#include "ui/parts/label_layout.h"
#include "ui/popup_manager.h"
#include "ui/template_parts.h"
#include "widgets/listener.h"
#include "widgets/panel.h"

using engine::Color;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {

const TemplateClass<UIIngameHud> registered{"UIIngameHud", "HUD_01"};
const TemplateUseOf<UIIngameHud> second{"HUD_02"}, third{"HUD_03"}, fourth{"HUD_04"};

}  // namespace

// --- set-up

std::string UIIngameHud::templatePath(int32_t hudIndex) {
  // The index counts from 0 and the templates from 1, so index 2 loads HUD_03. The four templates
  // registered above cover 0 to 3.
  return "Prefab/INGAME_UI_ROOT/HUD_0" + std::to_string(hudIndex + 1);
}

const ingame_main& UIIngameHud::main() const { return stage_->main(); }
HudIdentity& UIIngameHud::identity() const { return object().getOrAdd<HudIdentity>(); }
HudPurses& UIIngameHud::purses() const { return object().getOrAdd<HudPurses>(); }

void UIIngameHud::SetupPlayerHUD(MatchStage& stage, const Player& player, int32_t hudIndex) {
  stage_ = stage;
  player_ = &player;
  hudIndex_ = hudIndex;
  // The way home for CoMoveMyHud. It has to be taken while the panel stands in its own place, or
  // the panel would return to the wrong spot.
  hudOriginPos_ = object().position();
  const int64_t id = player.PlayerID();
  identity().Init(player, hudIndex, stage.GetColorIndex(id), main().IsLocalPlayer(id));
  // Only the first panel sounds its counting, so several counts at once are not heard on top of
  // each other.
  purses().Init(player, hudIndex == 0);
  for (const auto& part : {&moneyBg_, &room_})
    widget::Listener::of(**part).click.set([this](Object&) { Onclick_PlayerHUD(); }, this);

  setUpCounters();
  RefreshMarks();
  setUpHonours();
  if (const auto restrictions = object().find("main/buff_Resrict"))
    restrictions->getOrAdd<GUIWarRestrictButton>().UpdateState(player_->WarRestricts());

  // The order matters: the makers run first, so that widgets with a ColorKeeper can be left out of
  // the list below. ChangeDark comes last, as it reaches only what is in that list.
  for (const auto& bright : object().allInChildren<ColorKeeperMaker>(true)) bright->MakeColorKeeper();
  for (const auto& widget : object().allInChildren<widget::Widget>(true))
    if (!widget->object().get<ColorKeeper>()) listHudWidgets_.emplace_back(widget);
  ChangeDark(true);
}

void UIIngameHud::setUpCounters() {
  ranking_->setActive(!IsRaidMatch());
  if (const auto goodsSwitch = object().find("goods_switch")) {
    if (const auto depth = goodsSwitch->get<AddDepthHelper>()) depth->Apply();
    goodsSwitch->setActive(false);
  }
  whiteTimeBar_->object().setActive(false);
  RefreshSkillCount();
  if (const auto charms = counter("own_building/charm_tolls_num"))
    charms->setActive(themeTrait<HudLook>(main()).countsCharms);
  RefreshBuyoutHUD();
  RefreshOwnedBlockCount();
  stage_->tollsShown.listen(*this, [this](bool areShown) {
    areTollsShown_ = areShown;
    // In a raid, or while the panel waits to be chosen for a skill, only the flag is kept.
    // MovePlayerHUDForSkill reads it to decide whether the count of blocks has to slide in or out.
    if (IsRaidMatch() || hudBtnWaitingSkillSelect_) return;
    ShowOwnedBlockCount(areShown);
    IncreaseTollByCharmBlockCountUI();
  });
  RefreshMapAbilityGrade();
}

// What the ladder and the character's grade have earned: around the portrait, and at the feet of the piece.
void UIIngameHud::setUpHonours() {
  const USER_GAME_RECORD& record = player_->GameRecordInfo();
  identity().InitializeRankerFrame(record);

  const auto piece = stage_->GetIngameCharacter(player_->PlayerID());
  // The frame around the portrait is set by now. The effects below need a piece on the board and a
  // player who is still in the match.
  if (!piece || player_->IsExitPlayer) return;
  const USER_ITEM_CHARACTER& character = player_->EquipInfo().character;
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(character.iteminfo_char_ID);
  // A character without a row in the table is treated like one that is not solid and gets its
  // effects at "main".
  const auto body = piece->object().findDeep(row && util::isSolid(*row) ? pieceBody : "main");
  if (!body) return;
  const HONOR_REWARD* honor = tables().GetHonorReward(record.ladder_grade);
  if (honor && !honor->groundEffectName.view().empty())
    engine::assets::instantiate(honor->groundEffectName.str(), body.get());
  const CHARACTER_TAIL_EFFECT* tail = tables().GetCharacterTailEffect(character.grade);
  if (tail && !tail->tailEffectName.view().empty())
    engine::assets::instantiate("Effect/" + tail->tailEffectName.str(), body.get());
}

// --- turns

Ref<Object> UIIngameHud::HudActiveEffect() const {
  return object().find("hud_active_0" + std::to_string(hudIndex_ + 1));
}

// Used for both the start and the end of a turn. Stopping the routines and filling the bars each
// time keeps the clock of an earlier turn from running on into the next.
void UIIngameHud::showTurn(bool on) {
  ChangeDark(!on);
  turnLine_->setActive(on);
  if (const auto frame = HudActiveEffect()) frame->setActive(on);
  stop("ProcessLimitTime");
  stop("BlinkProgressBar");
  timeBar_->setValue(1);
  whiteTimeBar_->setValue(1);
  whiteTimeBar_->object().setActive(false);
}

void UIIngameHud::OnGetTurn() {
  showTurn(true);
  // Started under the name that showTurn stops, after showTurn has cleared away the previous
  // clock.
  start(ProcessLimitTime(), "ProcessLimitTime");
}

void UIIngameHud::OnLostTurn() { showTurn(false); }

// The first half of a change whose second half is EndChange. The frame that marks the turn is
// hidden in between, and the cover stays up until EndChange takes it away.
engine::Pending UIIngameHud::BeginChange() {
  if (const auto frame = HudActiveEffect()) frame->setActive(false);
  teamChange_->setActive(true);
  return util::WaitAnimation(object().get<engine::ClipPlayer>(), "ingame_hud_change_in");
}

Routine UIIngameHud::EndChange() {
  const auto clips = object().get<engine::ClipPlayer>();
  co_await util::WaitAnimation(clips, "ingame_hud_change_out");
  if (clips) clips->sample("ingame_hud_change_out", 1);  // another clip may have cut it short
  teamChange_->setActive(false);
  // Asks anew whose turn it is, because that may have changed while the clips played.
  if (const auto frame = HudActiveEffect())
    frame->setActive(main()._currentTurnUserId == player_->PlayerID());
}

void UIIngameHud::ChangeDark(bool isDark) {
  // The factor is multiplied onto the colour that a widget has now. Without this guard, a second
  // call with the same state would change it twice.
  if (isDark_ == isDark) return;
  isDark_ = isDark;
  const float factor = darkFactor(isDark);
  for (const auto& widget : listHudWidgets_) {
    // A widget of the list may have been destroyed since set-up.
    if (!widget) continue;
    const Color color = widget->color();
    widget->setColor({color.r * factor, color.g * factor, color.b * factor, color.a});
  }
}

bool UIIngameHud::isPaused() const {
  return player_->_isPausedTurn || main()._isPausedTurn || isClockHeld(main());
}

// Only shows the time. When it is over, the dice control of who has the turn throws for them.
Routine UIIngameHud::ProcessLimitTime() {
  const auto limit = static_cast<float>(turnSeconds(main()));
  // A limit of 0 stands for a turn without a clock, and it would also be the divisor below.
  if (limit == 0) co_return;
  constexpr float step = 0.1f, warning = 8;
  float left = limit;
  size_t complaints = 0;
  while (left >= 0) {
    // A pause only skips the reckoning. The routine keeps looking every tenth of a second and goes
    // on with the same time left.
    if (!isPaused()) {
      left -= step;
      timeBar_->setValue(std::max(0.0f, left / limit));
      whiteTimeBar_->setValue(std::max(0.0f, left / limit));
      showImpatience(limit - left, complaints);
      // The bar's visibility doubles as the sign that blinking has begun: BlinkProgressBar
      // switches it on, so the next steps do not start it again, and showTurn switches it off.
      if (left < warning && !whiteTimeBar_->object().active()) start(BlinkProgressBar(), "BlinkProgressBar");
    }
    co_await engine::seconds(step);
  }
}

// In the story the player is told to go on. Elsewhere, while the player waits for somebody, a balloon at that
// one's panel says that time goes by.
void UIIngameHud::showImpatience(float elapsed, size_t& complaints) const {
  constexpr float storyNudge = 10;  // seconds
  const int64_t id = player_->PlayerID();
  if (gameState<StoryMatch>().isPlaying) {
    if (elapsed >= storyNudge)
      tellStory(main(), STORY_INGAME_SCRIPT_TYPE::INPUT_DELAY, {storyActor(main(), id)});
    return;
  }
  if (main().IsOwnerTurn()) return;
  const auto& times = main().MapLogicInfo().timeOverBalloonTime;
  // The caller keeps the number of balloons already sent, so each is sent once a turn. With times
  // of 10 and 20 seconds, the first goes out just after 10 and the second just after 20; if
  // several are due together, the loop sends them all.
  while (complaints < times.size() && elapsed > static_cast<float>(times[complaints])) {
    main().moment(Emotion{id, EMOTION_TYPE::ET_TIME_OVER_1 + static_cast<int32_t>(complaints), true});
    ++complaints;
  }
}

Routine UIIngameHud::BlinkProgressBar() {
  whiteTimeBar_->object().setActive(true);
  constexpr float blinks = 2;  // a second
  const auto& clock = engine::World::current().time;
  const double since = clock.now;
  while (whiteTimeBar_->object().active()) {
    // The phase runs from 0 to 1 twice a second and the alpha follows it as a triangle: 1 at the
    // start, 0 after a quarter of a second, 1 again after half a second. During a pause the bar is
    // invisible, but the routine lives on.
    const double phase = std::fmod((clock.now - since) * blinks, 1);
    whiteTimeSprite_->setAlpha(isPaused() ? 0 : static_cast<float>(std::abs(1 - 2 * phase)));
    co_await engine::nextFrame();
  }
}

// --- counters and marks

Ref<Object> UIIngameHud::counter(std::string_view path) const {
  // The counters stand on the inner side: a panel on the right has them in "left_move", one on the
  // left in "right_move".
  const std::string side = isPanelOnRight(hudIndex_) ? "left" : "right";
  return object().find("ITEM/" + side + "_move/" + std::string(path));
}

void UIIngameHud::showCounter(std::string_view name, bool on, int32_t count) {
  const auto place = counter(name);
  // A template without this counter is passed over, so callers need not know which panel has
  // which.
  if (!place) return;
  place->setActive(on);
  if (const auto label = util::GetComponent<widget::Label>(*place, "label"))
    label->setText(std::to_string(count));
}

void UIIngameHud::RefreshBuyoutHUD() {
  showCounter("BuyoutInfo", !player_->PlayInfo()._isGuildRaidBoss, player_->GetBuyoutCount());
}

void UIIngameHud::RefreshSkillCount() {
  // The number of cards is told only of players who are not at this device. A raid's boss, and
  // whoever has left or is bankrupt, shows none.
  const bool isHandHidden = !main().IsLocalPlayer(player_->PlayerID());
  const bool hasHand =
      !player_->PlayInfo()._isGuildRaidBoss && !player_->IsExitPlayer && !player_->Bankruptcy;
  showCounter("SkillInfo", isHandHidden && hasHand, player_->SkillCount());
}

void UIIngameHud::RefreshCoinHUD(int32_t coins) { showCounter("CoinInfo", coins >= 1, coins); }

void UIIngameHud::RefreshOwnedBlockCount() {
  showCounter("own_building", true,
              main().GetOwnedBlockCount(player_->PlayerID(), ingame_main::OWNED::ALL, false));
}

void UIIngameHud::ShowOwnedBlockCount(bool bShow) {
  const auto count = counter("own_building");
  if (!count) return;
  const std::string clip = bShow ? "ingame_hud_select_building_in" : "ingame_hud_select_item_in";
  // The clip for observers is used only on the first panel, and only while this device watches the
  // match.
  util::WaitAnimation(count->parent(), hudIndex_ == 0 && main().IsWatcher() ? clip + "_observer" : clip);
}

void UIIngameHud::IncreaseTollByCharmBlockCountUI() {
  if (const auto label = counter("own_building/charm_tolls_num/label"))
    label->get<widget::Label>()->setText(
        areTollsShown_ ? std::to_string(player_->IncreaseTollByCharmBlockCount) : "");
}

void UIIngameHud::RefreshMapAbilityGrade() {
  // Goes through both names so that the one the theme does not use is hidden. A theme that names
  // no counter hides both, and a grade below 0 is written as 0.
  for (const char* name : {"TollBonusInfo", "mystery_info"})
    showCounter(name, themeTrait<HudLook>(main()).gradeCounter == name,
                std::max(player_->MapAbilityGrade, 0));
}

void UIIngameHud::RefreshMarks() {
  // Having left outranks bankruptcy, so the two marks do not show together. The first panel does
  // not get the mark for having left, and so may still show bankruptcy.
  const bool isGone = player_->IsExitPlayer && hudIndex_ != 0;
  goneMark_->setActive(isGone);
  bankruptMark_->setActive(player_->Bankruptcy && !isGone);
  // Whether a hand is counted depends on the same two states.
  RefreshSkillCount();
}

void UIIngameHud::ShowGuildRaidBossLevel(int32_t level, bool hasJustGrown) {
  constexpr std::array effects{"eff_Hud_Down_in100", "eff_Hud_Down_in10", "eff_Hud_Down_in1"};
  const auto frame = HudActiveEffect();
  if (frame && hasJustGrown) frame->setActive(true);  // else it would look like the boss's turn
  for (size_t i = 0; i < effects.size(); ++i) {
    // Levels 1 to 3 pick the entries 0 to 2: level 2 shows "eff_Hud_Down_in10". With any other
    // level all icons and effects go out.
    const bool isIt = level == static_cast<int32_t>(i) + 1;
    levelUpIcons_[i]->setActive(isIt);
    Ref<Object> effect = frame ? frame->find(effects[i]) : nullptr;
    // An effect is loaded only when its level is first needed and the frame does not hold it yet.
    if (frame && isIt && !effect)
      effect =
          engine::assets::instantiate(std::string("Effect/Prefab/rank_edition/") + effects[i], frame.get());
    if (effect) effect->setActive(isIt);
  }
}

void UIIngameHud::UpdateLatency(int64_t latency) {
  if (ping_) ping_->setName(util::GetPingSpriteName(latency));
}

// --- moves

engine::Pending UIIngameHud::PlayAtItsEdge(std::string_view clip) {
  // The edge goes into the middle of the name: "_move_vey_in" becomes "ingame_hud_top_move_vey_in"
  // for a panel at the top.
  const std::string edge = isPanelAtTop(hudIndex_) ? "top" : "bottom";
  return util::WaitAnimation(object(), "ingame_hud_" + edge + std::string(clip));
}

engine::Pending UIIngameHud::MoveMyHud(bool bUp, Ref<Object> place, bool tellsVey, float moveTime) {
  // Each move gets the pending of the one before and waits for it, so a call to go back does not
  // cut short the way out.
  lastMove_ = start(CoMoveMyHud(lastMove_, bUp, std::move(place), tellsVey, moveTime));
  return lastMove_;
}

Routine UIIngameHud::CoMoveMyHud(engine::Pending before, bool bUp, Ref<Object> place, bool tellsVey,
                                 float moveTime) {
  constexpr int abovePopups = 300;
  if (!before.done()) co_await before;
  if (!bUp) {
    // The panel component lifts this HUD above the popups. It goes before the way back begins, and
    // ClickPlayerHUDForPopup takes its absence as leave to open a card.
    if (const auto panel = object().get<widget::Panel>()) panel->destroyNow();
    if (purses().isMovingVeyShown()) co_await PlayAtItsEdge("_move_vey_out");
    co_await MovePlayerHUD(hudOriginPos_, {1, 1, 1}, moveTime);
    co_return;
  }
  object().getOrAdd<widget::Panel>().setDepth(abovePopups);
  purses().ShowMovingVey(player_->VeyMoney);
  if (place) {  // the place moves with its popup until the popup has come in
    const auto popup = place->inParents<engine::ClipPlayer>();
    co_await engine::until(
        [&] { return !popup || !place->activeInHierarchy() || !popup->playing("common_popup_in"); });
  }
  // Asked again, because the place may have gone with its popup during the wait.
  if (place) {
    const Vec3 here = object().position();
    // Lets the engine turn the world position into a local one: the object is put there, its local
    // position is read, and it is set back at once, before a frame can show it. The move then runs
    // between two local positions.
    object().setWorldPosition(place->worldPosition());
    const Vec3 there = object().position();
    object().setPosition(here);
    co_await MovePlayerHUD(there, place->scale(), moveTime);
  }
  if (tellsVey) co_await PlayAtItsEdge("_move_vey_in");
}

Routine UIIngameHud::MovePlayerHUD(Vec3 targetPos, Vec3 targetScale, float moveTime) {
  // Keeps its own z, so that the move does not change its depth. Scale and position take the same
  // time, and only the position is awaited.
  targetPos.z = object().position().z;
  engine::Tween::scale(object(), targetScale, moveTime).ease(engine::Ease::linear).start();
  co_await util::MoveLocalPosition(object(), targetPos, moveTime);
}

// --- taps

Routine UIIngameHud::MovePlayerHUDForSkill(bool active) {
  constexpr int nameSlot = 1;
  // Set before the clip is awaited, so a tap during the opening already counts as a choice, and a
  // call to close can be noticed afterwards.
  hudBtnWaitingSkillSelect_ = active;
  const int64_t id = player_->PlayerID();
  const auto alerts = stage_->GetCharAlert(id);
  if (active) {
    const auto alert = alerts ? alerts->OnShowAlert("INGAME_ALERT_CHARACTER_NAME", nameSlot) : nullptr;
    if (const auto name = alert ? util::GetComponent<widget::Label>(*alert, "txt_name") : nullptr) {
      name->setText(player_->NickName());
      name->setColor(HudIdentity::nickNameColor(stage_->GetColorIndex(id)));
    }
  } else {
    if (alerts) alerts->OffCurrentAlert(nameSlot, false);
    if (!IsRaidMatch() && !areTollsShown_) ShowOwnedBlockCount(false);
    selectTarget_->setActive(false);
    touchEffect_->setActive(false);
  }
  co_await util::WaitAnimation(object(), active ? "ingame_hud_select_open" : "ingame_hud_select_close");
  // Ends a closing here, and also an opening that was called off while its clip played. Otherwise
  // the target mark would light up on a panel that can no longer be chosen.
  if (!hudBtnWaitingSkillSelect_) co_return;
  if (!IsRaidMatch() && !areTollsShown_) ShowOwnedBlockCount(true);
  selectTarget_->setActive(true);
  touchEffect_->setActive(!global().isIngameTutorial);
}

void UIIngameHud::Onclick_PlayerHUD() {
  if (hudBtnWaitingSkillSelect_) {
    start(ClickPlayerHUDForSkill());
    return;
  }
  // While the hand of cards is busy, a tap opens nothing.
  if (!SkillCardHud::of(main())->busy) ClickPlayerHUDForPopup();
}

Routine UIIngameHud::ClickPlayerHUDForSkill() {
  // One choice is enough, so the invitation to tap goes out on all panels and not just on this
  // one.
  for (const auto& place : stage_->_hudMainUI)
    if (const auto hud = place ? place->get<UIIngameHud>() : nullptr) hud->touchEffect_->setActive(false);
  const auto picker = stage_->object().get<TargetPicker>();
  picker->SetSkillTargetPlayerId(player_->PlayerID());
  co_await util::WaitAnimation(object(), "ingame_hud_select_hud_click");
  // The picker gets its answer before the clip and is closed after it. By then it may have gone,
  // hence the second look.
  if (picker) picker->closePlayerChoice();
}

void UIIngameHud::ClickPlayerHUDForPopup() {
  if (player_->IsExitPlayer) return PopupManager::ShowToastID("s2351");
  // The panel stands in front of a popup, which waits for its answer.
  if (object().get<widget::Panel>()) return;
  // In a raid the players have a card of their own, but the boss gets the ordinary one.
  const bool isRaider = IsRaidMatch() && !player_->PlayInfo()._isGuildRaidBoss;
  if (auto* card = ingame_popup_manager::of(main()).Show<popup_player_info_new>(
          isRaider ? INGAME_POPUP_TYPE::GUILD_RAID_PLAYER_INFO : INGAME_POPUP_TYPE::PLAYER_INFO))
    card->Show(*player_);
}

// --- who leads

void UIIngameHud::RefreshRank(int32_t rank, bool isLate) {
  if (rank_ == rank) return;
  // A rank of -1 means that none has been shown yet. Whoever starts at 1 counts as having been
  // first, so regaining the lead later is told as a return.
  if (rank_ == -1) {  // the first one is shown without an alert
    rank_ = rank;
    hasBeenFirst_ = rank == 1;
    rankText_->setText(std::to_string(rank));
    return;
  }
  // A change still under way can be dropped: changeRank stores its rank before it first waits, so
  // the comparison above is already with the newest one, and the new routine writes the number
  // itself.
  stop("changeRank");
  firstAlert_->setActive(false);  // the lead may be lost again while its alert is shown
  start(changeRank(rank, isLate), "changeRank");
}

namespace {

struct RankClips {
  const char *out, *in;  // of the old number and of the new one
};
RankClips rankClips(int32_t rank, bool isBetter, bool isLate) {
  // Only a rise to 1 gets the clips for the first place. A late rise from 3 to 1, for example,
  // plays "ingame_hud_rank_down_out" and then "ingame_hud_rank_1st_stamp_in".
  const bool isFirst = isBetter && rank == 1;
  if (!isLate)
    return {"ingame_hud_rank_ficker_out", isFirst ? "ingame_hud_rank_1st_pop_in" : "ingame_hud_rank_pop_in"};
  if (!isBetter) return {"ingame_hud_rank_rotation_out", "ingame_hud_rank_up_smoke_in"};
  return {"ingame_hud_rank_down_out", isFirst ? "ingame_hud_rank_1st_stamp_in" : "ingame_hud_rank_stamp_in"};
}

}  // namespace

Routine UIIngameHud::changeRank(int32_t rank, bool isLate) {
  // A smaller number is the better rank. This has to be compared before rank_ is overwritten.
  const bool isBetter = rank < rank_;
  rank_ = rank;
  const auto [out, in] = rankClips(rank, isBetter, isLate);
  co_await util::WaitAnimation(rankBadge_, out);
  rankText_->setText(std::to_string(rank));
  co_await util::WaitAnimation(rankBadge_, in);
  if (rank_ != 1 || !rankBadge_->active()) co_return;  // while all have the same, nobody leads
  // Both marks are chosen before the flag is set, or the very first lead would be told as a
  // return.
  firstAgain_->setActive(hasBeenFirst_);
  firstEver_->setActive(!hasBeenFirst_);
  hasBeenFirst_ = true;
  co_await util::DelayDeactive(firstAlert_, 2);
}
