// One of the map's abilities has fired: its toast, and what changes with it on the maps that have phases.
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/living_blocks.h"
#include "maps/shared/map_phase.h"
#include "match/board/map_music.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/core/map_buff_texts.h"
#include "match/core/match_rules.h"
#include "match/core/players_on.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/talk/ingame_chat.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Fired = MapAbilityMoment;
using Place = MatchStage::Place;
using enum MAP_ABILITY_TYPE::Type;
using enum MAP_ABILITY_BUFF::Type;

namespace {

// Values of `conditionType` that `takeEffect` uses to pick a routine. They are compared with
// numbers in the data rows, so they must keep these values.
enum Condition : int32_t {
  MACT_BANKRUPT = 15,
  MACT_BANKRUPT_GET_EMPTY_BLOCK = 25,
  MACT_SPECIFIC_TURN = 29,
  MACT_BUFF_GIVE_TURN_SPECIFIC_TURN = 31,
  MACT_NEXT_MAP_PHASE_INCREASE_DEFAULT_TOLL = 50,
  MACT_CHANGE_PHASE_WINTER = 60,
  MACT_CHANGE_PHASE_GAMEMAP = 66,
  MACT_CHANGE_PHASE_DESERT = 70,
  MACT_CHANGE_PHASE_SF = 71
};

constexpr const char* hongkongSting = "Sound/BGM_Ingame_Hongkong_Blank";
constexpr const char* springSting = "Sound/BGM_Ingame_Hotspring_Blank";
constexpr const char* paperSting = "Sound/BGM_Ingame_Paper_Blank";

// The first range that holds the map wins, both ends included. A map and its _EX twin share one
// entry, which works only while no other map is numbered between the two. A map outside the table
// gets the treasure island prefab.
const char* toastOf(int32_t map) {
  static constexpr struct {
    int32_t first, last;
    const char* name;
  } toasts[] = {{MAT_4TH, MAT_4TH, "INGAME_POPUP_TOAST_4TH"},
                {MAT_WINTER, MAT_WINTER, "INGAME_POPUP_TOAST_WINTER"},
                {MAT_GAME, MAT_GAME, "INGAME_POPUP_TOAST_GAME"},
                {MAT_DESERT, MAT_DESERT, "INGAME_POPUP_TOAST_DESERT"},
                {MAT_SF, MAT_SF, "INGAME_POPUP_TOAST_SF"},
                {MAT_5TH, MAT_5TH, "INGAME_POPUP_TOAST_5TH"},
                {MAT_MAGIC_SCHOOL, MAT_MAGIC_SCHOOL, "INGAME_POPUP_TOAST_WIZARD"},
                {MAT_MAGIC_GIRL, MAT_MAGIC_GIRL, "INGAME_POPUP_TOAST_MAGIC_GIRL"},
                {MAT_PIRATE_ROULETTE, MAT_PIRATE_ROULETTE_EX, "INGAME_POPUP_TOAST_PIRATE_ROULETTE"},
                {MAT_POTION_SHOP, MAT_POTION_SHOP, "INGAME_POPUP_TOAST_DRUGSTORE_GENIUS"},
                {MAT_DICE_FUNK, MAT_DICE_FUNK, "INGAME_POPUP_TOAST_CYBERPUNK"},
                {MAT_MASQUERADE, MAT_MASQUERADE_EX, "INGAME_POPUP_TOAST_MASQUERADE"},
                {MAT_FAIRY_TALE, MAT_FAIRY_TALE, "INGAME_POPUP_TOAST_FAIRY_TALE"},
                {MAT_PHANTOM, MAT_PHANTOM_EX, "INGAME_POPUP_TOAST_PHANTOM"},
                {MAT_8TH, MAT_8TH_EX, "INGAME_POPUP_TOAST_8TH"},
                {MAT_4GUARDIAN, MAT_4GUARDIAN_EX, "INGAME_POPUP_TOAST_GUARDIAN"},
                {MAT_WEDDING, MAT_WEDDING_EX, "INGAME_POPUP_TOAST_WEDDING"},
                {MAT_TOY, MAT_TOY_EX, "INGAME_POPUP_TOAST_TOY"},
                {MAT_WESTERN, MAT_WESTERN_EX, "INGAME_POPUP_TOAST_WESTERN"},
                {MAT_STARWARS, MAT_STARWARS_EX, "INGAME_POPUP_TOAST_STARWARS"},
                {MAT_CAMP, MAT_CAMP_EX, "Map_Block/map_instance/camp/INGAME_POPUP_TOAST_CAMP"},
                {MAT_DIVE, MAT_DIVE_EX, "Map_Block/map_instance/dive/INGAME_POPUP_TOAST_DIVE"},
                {MAT_DRX, MAT_DRX_EX, "Map_Block/map_instance/drx/INGAME_POPUP_TOAST_DRX"}};
  for (const auto& toast : toasts)
    if (map >= toast.first && map <= toast.last) return toast.name;
  return "INGAME_ALERT_TREASURE_ISLAND";
}

// An empty `clip` means that the map has no late change of its own; `changeLate` tests for that.
struct Change {
  std::string clip = {}, idle = {};  // of the background
};

// How the background changes when somebody is out, or late in the match.
Change lateChangeOf(int32_t map, bool isByBankruptcy) {
  switch (map) {
    case MAT_HONGKONG:
      return {"ingame_hongkong_block_change", "ingame_hongkong_B_idle"};
    case MAT_IDOL:
      return {"ingame__IdolSoccer_block_change", "ingame__IdolSoccer_B_idle"};
    case MAT_SPA:
      return {"ingame_Hot_spring_block_change", "ingame_Hot_spring_A_idle"};
    case MAT_COLORFUL:
      // Only the clip depends on the cause here; the background settles on the same idle clip
      // either way.
      return {isByBankruptcy ? "ingame_Hot_spring_block_change" : "ingame__IdolSoccer_block_change",
              "ingame_Hot_spring_A_idle"};
    case MAT_PAPER:
      return {"ingame_paper_change", "ingame_paper_B_idle"};
    case MAT_SWEET_LIFE:
      return {"ingame_sweety_change", "ingame_sweety_B_idle"};
    default:
      return {};
  }
}

// Gives -1 where the row has no such argument or it is no integer, so callers need no check of
// their own.
int32_t numberOf(const MAP_ABILITY_INFO& row, size_t index) {
  return data::integer(argumentOf(row, index)).value_or(-1);
}

// A MAP_ABILITY_BUFF. Rows for a bankruptcy name another number before it.
int32_t buffTypeOf(const MAP_ABILITY_INFO& row) {
  // With condition 15 the type is read from argument 1, with any other from argument 0. That
  // includes 25, the other bankruptcy condition.
  return numberOf(row, row.conditionType == MACT_BANKRUPT ? 1 : 0);
}

// Changes the tolls of the match itself and touches no toast, so it works apart from
// `MapAbilityToast`, which handles the same message for display. `arg1` counts the map's rows from
// 1: with 3 rows, 1 to 3 pass and 0 or 4 end it here.
Routine Deferred_GC_SHOW_POPUP(ingame_main& main, P_GC_SHOW_POPUP p) {
  const auto rows = tables().GetMapAbilityInfoList(mapAbilityOf(main));
  if (p.popupType != P_GC_SHOW_POPUP::EPopup::Phase || p.arg1 < 1 || p.arg1 > std::ssize(rows)) co_return;
  const MAP_ABILITY_INFO& row = rows[p.arg1 - 1];
  // An `arg3` below 1 leaves the present multiplier as it is.
  if (row.conditionType == MACT_NEXT_MAP_PHASE_INCREASE_DEFAULT_TOLL && p.arg3 >= 1)
    main._multiplyBlockDefaultToll = p.arg3;
  if (buffTypeOf(row) == MABT_CANDY_TIME)
    for (auto& block : main._blocks)
      block->_ingameMapAbilityMaxTollValue = data::integer(argumentOf(row, 2)).value_or(-1);
}
const MatchHandler abilities{Deferred_GC_SHOW_POPUP};

void playMusic(const std::string& name) { SoundManager::Play({.soundName = name, .isBGM = true}); }
void queueMusic(const std::string& name) {
  SoundManager::Play({.soundName = name, .isBGM = true, .isNext = true});
}
void playVoice(const char* name) { SoundManager::Play({.soundName = name}); }

// One toast object serves the whole match and is hidden between abilities. Each Phase popup runs
// `show`: it fills the toast, lets `takeEffect` choose what changes by the row's condition, sees
// the toast off and ends with `followUp`. What must outlast a popup is kept in `MapPhase`.
// Routines that are started without being awaited take no `Fired`, because it refers to a row that
// is only sure to be there while `show` runs.
class MapAbilityToast : public MatchTheme {
 public:
  void created() override;

 private:
  Routine show(P_GC_SHOW_POPUP p);
  Routine takeEffect(Fired fired);  // what the ability changes while its toast is shown
  void fill(const MAP_ABILITY_INFO& row) const;
  void tell(const std::string& text) const { writePart(toast_, "text_sub", text); }
  void setShown(bool on);
  Routine leaveAfterTwoSeconds();
  Routine leaveOnceRead();  // over when it begins to leave
  Routine leave();
  void followUp(const Fired& fired) const;

  Routine changeLate(Fired fired);
  Routine unleashPower(Fired fired);
  Routine raiseAllTolls(Fired fired);
  Routine changeSeason(Fired fired);
  Routine changeRuler(Fired fired);
  void tellBuff(const Fired& fired);

  Routine changeBackground(Fired fired, Change change);
  Routine alertsOff() const;
  Routine ChangePhaseMagicGirl(Fired fired);
  Routine PlayDelaySound_MapSF() const;
  Routine swingCamera() const;
  std::string ownMusic(std::string_view suffix) const;
  int32_t map() const { return mapAbilityOf(main()); }
  bool isMasquerade() const { return isMap(main(), {MAT_MASQUERADE, MAT_MASQUERADE_EX}); }
  MapPhase& phase() const { return main().notes<MapPhase>(); }

  // The whole popup, and its child "main", which bears the texts and plays the clips for coming
  // and leaving.
  Place toast_, text_;
};
const Theme<MapAbilityToast> registered{
    [](const ingame_main& main) { return mapAbilityOf(main) != MAT_NONE; }};

void MapAbilityToast::created() {
  toast_ = ingame_popup_manager::of(main()).AddToPanel("Prefab/" + std::string(toastOf(map())));
  // Without a prefab nothing is registered below, so the other methods may use `toast_` unchecked.
  if (!toast_) return;
  text_ = toast_->find("main");
  toast_->setActive(false);
  MatchToasts::of(main())._goMapAbilityToastPopup = toast_;
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Phase, *this, &MapAbilityToast::show);
  // When the state of the match is shown afresh, the background goes straight to the clip it had
  // come to. An empty name means it has not changed yet.
  main().showState.listen(*this, [this] {
    if (!phase().backgroundIdle.empty()) playClips(stage()._goMapBG, phase().backgroundIdle);
  });
}

// The order matters to listeners: `MapAbilityFires` is awaited before the toast appears, and
// `MapAbilityTold` comes last. Both are skipped if the row number is out of range or the row has
// no text.
Routine MapAbilityToast::show(P_GC_SHOW_POPUP p) {
  MatchToasts& toasts = MatchToasts::of(main());
  showPart(stage()._uiPopupPanel, "INGAME_POPUP_EVENT_TOAST", false);
  if (toasts.isShowing()) co_await engine::seconds(MatchToasts::behindAnother);
  // `row` and `fired` refer into this list, so it has to live in this routine until the last await
  // is over.
  const auto rows = tables().GetMapAbilityInfoList(map());
  if (p.arg1 < 1 || p.arg1 > std::ssize(rows))
    co_return engine::logError("the map has no ability " + std::to_string(p.arg1));
  const MAP_ABILITY_INFO& row = rows[p.arg1 - 1];
  // A row with neither title nor description is not announced, and the background does not change
  // for it either.
  if (row.nameIndex.view().empty() && row.descIndex.view().empty())
    co_return MLog::Log("MapAbility string length 0");

  const Fired fired{row, p, buffTypeOf(row)};
  co_await main().moment(MapAbilityFires{fired});
  // On this map the background changes before the toast, whichever ability fired.
  if (map() == MAT_MAGIC_GIRL) co_await ChangePhaseMagicGirl(fired);
  fill(row);
  // On the masquerade maps the toast is filled but kept hidden; `unleashPower` shows it once the
  // background has changed.
  setShown(!isMasquerade());
  co_await takeEffect(fired);
  // Routines that have already hidden the toast, or waited for it to leave, skip the reading time
  // here.
  if (toast_->activeInHierarchy()) co_await leaveOnceRead();
  followUp(fired);
  co_await main().moment(MapAbilityTold{fired});
}

Routine MapAbilityToast::takeEffect(Fired fired) {
  switch (fired.row.conditionType) {
    case MACT_BANKRUPT:
    case MACT_BANKRUPT_GET_EMPTY_BLOCK:
    case MACT_BUFF_GIVE_TURN_SPECIFIC_TURN:
      co_await changeLate(fired);
      break;
    case MACT_SPECIFIC_TURN:
      // The toast goes at once, so `show` does not wait for it to be read.
      if (map() == MAT_DESERT || map() == MAT_SF) setShown(false);
      if (map() == MAT_SPA) co_await changeLate(fired);
      break;
    case MACT_UNLIMITED_POWER:
      co_await unleashPower(fired);
      break;
    case MACT_NEXT_MAP_PHASE_INCREASE_DEFAULT_TOLL:
      co_await raiseAllTolls(fired);
      break;
    case MACT_CHANGE_PHASE_WINTER:
    case MACT_CHANGE_PHASE_GAMEMAP:
    case MACT_CHANGE_PHASE_DESERT:
      co_await changeSeason(fired);
      break;
    case MACT_CHANGE_PHASE_SF:
      co_await changeRuler(fired);
      break;
    default:
      // Only conditions without a case of their own get here, with the toast already filled;
      // `tellBuff` may replace its description or hide it.
      tellBuff(fired);
  }
}

// --- the toast

void MapAbilityToast::fill(const MAP_ABILITY_INFO& row) const {
  std::string title = row.nameIndex.str(), description = row.descIndex.str();
  // The ruler comes from an earlier popup. If one with `arg3` 1 has set MIDAS, the next popup
  // finds it here and shows the blue part with the Midas texts instead of the row's. While there
  // is no ruler, the row's own texts stand.
  if (map() == MAT_SF && phase()._eForce != MapPhase::FORCE_NONE) {
    const bool isMidas = phase()._eForce == MapPhase::MIDAS;
    showPart(text_, "red", !isMidas);
    showPart(text_, "blue", isMidas);
    title = isMidas ? "midas_phase_alert_title" : "rebels_phase_alert_title";
    description = isMidas ? "midas_phase_alert_desc" : "rebels_phase_alert_desc";
  }
  showPart(text_, "season_1", map() == MAT_MASQUERADE);
  showPart(text_, "season_2", map() == MAT_MASQUERADE_EX);
  writePart(text_, "text_title", text::of(title));
  tell(text::of(description));
  showAbilityIcon(*text_, row);
}

void MapAbilityToast::setShown(bool on) {
  // A toast still on its way out would otherwise hide the new one when its clip ends.
  stop("leave");
  toast_->setActive(on);
  if (on) playClips(text_, "ingame_alert_in");
}

// The caller waits until the toast is gone, unlike with `leaveOnceRead`.
Routine MapAbilityToast::leaveAfterTwoSeconds() {
  co_await engine::seconds(2);
  co_await leave();
}

Routine MapAbilityToast::leaveOnceRead() {
  if (map() == MAT_MAGIC_SCHOOL)
    co_await util::WaitAnimation(toast_, "INGAME_POPUP_TOAST_WIZARD_Start");
  else
    co_await engine::seconds(2);
  // Started, not awaited: `followUp` and `MapAbilityTold` come while the toast is still leaving.
  // The name lets `setShown` stop it.
  start(leave(), "leave");
}

Routine MapAbilityToast::leave() {
  // The object is switched off only after the clip, which would otherwise be cut short.
  co_await util::WaitAnimation(text_, "ingame_alert_out");
  toast_->setActive(false);
}

void MapAbilityToast::tellBuff(const Fired& fired) {
  const MAP_ABILITY_INFO& row = fired.row;
  const std::string key = row.descIndex.str();
  // With a limit of 3, a player of grade 2 can still gain, and one of grade 3 is told that the
  // maximum is reached. The limit differs in team matches, see `limitOf`.
  const auto isBelowLimit = [&](const Player& player) { return player.MapAbilityGrade < limitOf(row); };
  // A text made for this buff takes precedence; the cases below are then skipped, with their
  // voices and effects.
  if (const auto text = mapBuffText(fired.buffType, row)) return tell(*text);
  switch (fired.buffType) {
    case MABT_NAVY_SUPPORT:
    case MABT_MYSTERY_SUPPORT: {
      const Player* player = main().GetPlayer(fired.p.playerID);
      // A player who is not found is treated like one at the limit.
      if (!player || !isBelowLimit(*player)) return tell(text::of("pirate_lucky_max"));
      if (fired.buffType == MABT_MYSTERY_SUPPORT) playVoice("Sound/Voice_Ingame_RedPower");
      return PlayMapAbilityBuffDirection(stage(), fired.buffType);
    }
    case MABT_PIRATE_COUNTER:
      // One opponent below the limit is enough to play the effect. The text for the maximum
      // appears only if there is none.
      for (const auto& other : opponentsOf(main(), fired.p.playerID))
        if (isBelowLimit(*other)) return PlayMapAbilityBuffDirection(stage(), fired.buffType);
      return tell(text::of("pirate_curse_max"));
    case MABT_MOVE_RANDOM:
      return playVoice("Sound/Voice_Ingame_WarpZone");
    case MABT_ROULETTE_BUFF:
    case MABT_REGION_BUFF:
    case MABT_MOVE_OWN:
    case MABT_TELEPORT_BLOCK_BUFF:
      // An `arg2` of 0 means the buff found nothing to act on: the description's key with "_error"
      // added gives the text, and no voice is played.
      if (fired.p.arg2 == 0) return tell(text::of(key + "_error"));
      if (fired.buffType == MABT_ROULETTE_BUFF) playVoice("Sound/Voice_Ingame_Rullet");
      if (fired.buffType == MABT_REGION_BUFF) playVoice("Sound/Voice_Ingame_Dolphin");
      return;
    case MABT_STACK_BUFF:
      return setShown(false);  // the crystal tells it
    default:
      return;
  }
}

void MapAbilityToast::followUp(const Fired& fired) const {
  if (fired.buffType != MABT_START_BLOCK_BUFF) return;
  if (const BoardBlock* home = startBlockOf(main(), fired.p.playerID))
    util::DelayDeactiveByEffectAlive(partOfBlock(stage(), home->Id(), "block_ani/eff_gun_salute"));
  if (map() == MAT_CHAMPION)
    util::DelayDeactiveByEffectAlive(childFrom(*stage()._particleEffectRoot, "eff_champion_prison_stage",
                                               "Effect/Prefab/ingame/eff_champion_prison_stage"),
                                     {}, true);
}

// --- phases

std::string MapAbilityToast::ownMusic(std::string_view suffix) const {
  return mapTrack(stage().MapSkin(), suffix);
}

Routine MapAbilityToast::changeBackground(Fired fired, Change change) {
  // Stored before the first await, so if the match is shown afresh during the change, the
  // background already takes its final clip. Listeners of `PhaseChanges` are awaited before the
  // clip starts and those of `PhaseChanged` before the idle clip.
  phase().backgroundIdle = change.idle;
  co_await main().moment(PhaseChanges{fired});
  co_await util::WaitAnimation(stage()._goMapBG, change.clip);
  co_await main().moment(PhaseChanged{fired});
  playClips(stage()._goMapBG, change.idle);
}

Routine MapAbilityToast::alertsOff() const {
  // Players are taken one after another; each one's alerts are off before the next begins, and a
  // player without an alert control is passed over.
  for (const auto& player : main()._players)
    if (const auto alerts = stage().GetCharAlert(player->PlayerID())) co_await alerts->OffAllAlertCo(false);
}

// Used for bankruptcies and for late turns. Both play a sting with the map's "_3" track queued
// behind it, then change the background if the map has clips for that.
Routine MapAbilityToast::changeLate(Fired fired) {
  const bool isByBankruptcy = fired.row.conditionType == MACT_BANKRUPT;
  // On this map only a bankruptcy changes the music.
  if (isByBankruptcy || map() != MAT_RUV_OF_WAR) {
    playMusic(map() == MAT_SPA || map() == MAT_COLORFUL ? springSting
              : map() == MAT_PAPER                      ? paperSting
                                                        : hongkongSting);
    queueMusic(ownMusic("_3"));
  }
  const Change change = lateChangeOf(map(), isByBankruptcy);
  if (change.clip.empty()) {
    // A map without clips of its own changes only its music on a late turn. After a bankruptcy it
    // uses the common clips, and neither `PhaseChanges` nor `PhaseChanged` is sent.
    if (!isByBankruptcy) co_return;
    phase().backgroundIdle = "ingame_block_B_idle";
    playClips(stage()._goMapBG, "ingame_block_change", {phase().backgroundIdle});
    co_return co_await util::WaitAnimation(
        partOfFirst(stage(), BoardBlock::BT_PRISON, "block_ani/Opera_Block"), "ingame_block_change_prison");
  }
  // Set before the change so that listeners of `PhaseChanges` already see it.
  if (map() == MAT_PAPER) phase()._isPaperCurtainCall = true;
  // Here the toast makes way for the background and comes in again afterwards; `show` then gives
  // it the usual time to be read.
  const bool stepsAside = map() == MAT_SWEET_LIFE && !isByBankruptcy;
  if (stepsAside) setShown(false);
  co_await changeBackground(fired, change);
  if (stepsAside) setShown(true);
}

Routine MapAbilityToast::unleashPower(Fired fired) {
  if (!isMasquerade() && map() != MAT_MAGIC_SCHOOL) co_return;
  playMusic(springSting);
  queueMusic(ownMusic(isMasquerade() ? "_2" : "_3"));
  // The school changes only its music, and its toast is already up. What follows is for the
  // masquerade, whose toast has been hidden until now.
  if (!isMasquerade()) co_return;
  const Change change{"ingame_map_AB_change", lateMasquerade};
  co_await changeBackground(fired, change);
  setShown(true);
}

// Display and music only; the multiplier itself is set by `Deferred_GC_SHOW_POPUP`.
Routine MapAbilityToast::raiseAllTolls(Fired fired) {
  // A popup without a phase number keeps the last one.
  if (fired.p.arg2 >= 1) phase().currentMapPhase = fired.p.arg2;
  if (map() == MAT_4TH) playMusic(ownMusic("_Blank"));
  queueMusic(ownMusic("_3"));
  if (map() == MAT_4TH) {
    // Not awaited, so the camera moves while the background changes.
    start(swingCamera());
    const Change change{"ingame_4th_change", "ingame_4th_B_idle"};
    co_await changeBackground(fired, change);
  }
  // Awaited, so `show` finds the toast inactive and does not add its own two seconds.
  co_await leave();
}

// The clip depends on the shape of the screen. Its name serves both as file name and as the key to
// play it by, and the camera zooms out only when it has ended.
Routine MapAbilityToast::swingCamera() const {
  const std::string clip = util::LoadSo<GlobalSo>().IsOverAspect() ? "anim_camera_4th_change_pad_aspect"
                                                                   : "anim_camera_4th_change_common_aspect";
  stage()._cameraControl->AddAnim("Effect/anim/" + clip, clip);
  co_await stage()._cameraControl->PlayAnim(clip);
  co_await stage()._cameraControl->ZoomOut(0.3f);
}

// The server tells a change of season twice: for the change itself, and with `arg3` for its toast.
Routine MapAbilityToast::changeSeason(Fired fired) {
  if (fired.p.arg2 < 1) co_return;
  // With `arg2` 1 and `arg3` 0 the season changes and the toast is hidden; with `arg2` 1 and
  // `arg3` 1 the toast stays two seconds and leaves, and nothing else changes.
  if (fired.p.arg3 >= 1) co_return co_await leaveAfterTwoSeconds();
  const int32_t condition = fired.row.conditionType;
  // The desert is the starting choice; the two other conditions replace it. Only winter stores the
  // phase number.
  int32_t itsMap = MAT_DESERT;
  Change change{"ingame_desert_change", "ingame_desert_B_idle"};
  if (condition == MACT_CHANGE_PHASE_WINTER) {
    itsMap = MAT_WINTER;
    change = {"ingame_winter2_change", "ingame_4th_B_idle"};
    phase().currentMapPhase = fired.p.arg2;
  } else if (condition == MACT_CHANGE_PHASE_GAMEMAP) {
    itsMap = MAT_GAME;
    change = {"ingame_Game_change", "ingame_Game_B_idle"};
  }
  setShown(false);
  co_await alertsOff();
  // The sting is for the map the condition belongs to; any other map just has its next track
  // queued.
  if (map() == itsMap) playMusic(ownMusic("_Blank"));
  queueMusic(ownMusic("_3"));
  co_await changeBackground(fired, change);
}

// Comes in two kinds of popup. With `arg2` 2 and `arg3` 2 the phase becomes 2, REBEL rules and the
// C clips play. With -1 in both, the toast alone is shown for two seconds, and `fill` has by then
// used the ruler stored earlier.
Routine MapAbilityToast::changeRuler(Fired fired) {
  const P_GC_SHOW_POPUP& p = fired.p;
  if (p.arg2 == -1 && p.arg3 == -1) co_return co_await leaveAfterTwoSeconds();
  if (p.arg2 < 1 || p.arg3 < 0) co_return;
  const bool isMidas = p.arg3 == MapPhase::MIDAS;
  phase().currentMapPhase = p.arg2;
  // Must be set before `PlayDelaySound_MapSF` starts, which picks its track by it. A number other
  // than MIDAS or REBEL is stored as no ruler, though the C clips still play.
  phase()._eForce = isMidas                     ? MapPhase::MIDAS
                    : p.arg3 == MapPhase::REBEL ? MapPhase::REBEL
                                                : MapPhase::FORCE_NONE;
  setShown(false);
  co_await alertsOff();
  start(PlayDelaySound_MapSF());
  const Change change = isMidas ? Change{"ingame_map_change_B", "ingame_map_B_idle"}
                                : Change{"ingame_map_change_C", "ingame_map_C_idle"};
  co_await changeBackground(fired, change);
}

Routine MapAbilityToast::PlayDelaySound_MapSF() const {
  // Runs beside the background change, so the music turns one second into it.
  co_await engine::seconds(1);
  if (map() == MAT_SF) playMusic("Sound/BGM_Ingame_Sf_2");
  queueMusic(phase()._eForce == MapPhase::MIDAS ? "Sound/BGM_Ingame_Sf_4" : "Sound/BGM_Ingame_Sf_3");
}

// Begins after three seconds, or up to 15 later while a popup covers the board.
Routine MapAbilityToast::ChangePhaseMagicGirl(Fired fired) {
  co_await engine::seconds(3);
  // Looked up once before the wait; if the panel does not hold it by then, only open popups count
  // as cover.
  const auto takeOver = stage()._uiPopupPanel->findDeep("INGAME_EFFECT_CHANGE_OWNERSHIP");
  const auto isCovered = [&] {
    const auto banner = takeOver ? takeOver->find("main") : nullptr;
    return ingame_popup_manager::of(main()).IsPopupOpen() || (banner && banner->activeInHierarchy());
  };
  // 150 checks of a tenth of a second make the 15 seconds. If nothing covers the board, the loop
  // ends without waiting.
  for (int tenths = 0; tenths < 150 && isCovered(); ++tenths) co_await engine::seconds(0.1);
  // The chat is hidden for the change and brought back after it; there may be none at all.
  const auto chat = ingame_chat::current();
  if (chat) chat->Active(false);
  const Change change{"ingame_Magic_girl_change", lateMagicGirls};
  co_await changeBackground(fired, change);
  if (chat) chat->Active(true);
}

}  // namespace
