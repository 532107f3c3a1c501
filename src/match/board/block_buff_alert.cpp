/*
 * Turns the buff list of one block into the alerts that stand over it. A change of the buffs
 * arrives through the listeners set in Init and leads to Refresh. From there noticeOf picks one
 * buff and its wording, showNotice puts that up or takes it down, and the counters for bubble,
 * signs, statues and trainers follow beside it. No choice is remembered between two passes, since
 * the block's list is read anew. Init has to run first, because the stage and the block that it
 * sets are used without a check.
 */
#include "match/board/block_buff_alert.h"

#include "data/records/define.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/sign_counters.h"
#include "match/core/causes.h"
#include "match/core/whole_number.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/team_colors.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<BlockBuffAlert> registered{"BlockBuffAlert"};

using enum BUFF_TYPE::Type;

// The first is only a prefix, which alertName and noticeOf complete; the other three are whole
// names. The names matter after showing too, since isNotice tells by them what kind of alert
// stands over the block.
constexpr std::string_view turnCount = "INGAME_ALERT_SKILL_TURNCOUNT_",
                           tollLimit = "INGAME_ALERT_SKILL_TOLL_LIMIT",
                           noTakeOver = "INGAME_ALERT_SKILL_CANNOT_TAKE_OVER",
                           bubbleTurns = "INGAME_ALERT_TURNCOUNT_BUBBLE";

// Buffs that raise the toll. Of those that end, the one that lasts longest is told.
constexpr int32_t tollBuffs[] = {BFT_INCREASE_BLOCK_TOLL,
                                 BFT_INCREASE_TOLL_BY_GOODS,
                                 BFT_INCRESE_TOLL_BY_BUFF_BLOCK,
                                 BFT_INCRESE_TOLL_BY_PERSEVERANCE,
                                 BFT_INCRESE_TOLL_BY_CHARM_BLOCK,
                                 BFT_CHARM_BLOCK_GROUP,
                                 BFT_INCRESE_TOLL_BY_DICE_NUM,
                                 BFT_INCRESE_TOLL_BY_TAROT_BLOCK,
                                 BFT_INCRESE_TOLL_BY_BANKRUP,
                                 BFT_INCRESE_TOLL_BY_WIN_MINIBATTLE,
                                 BFT_INCRESE_TOLL_BY_BT_BUFF_SLOT,
                                 BFT_CONCERT,
                                 BFT_INCRESE_TOLL_BY_ARRIVE_BFT_CONCERT,
                                 BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN,
                                 BFT_INCREASE_TOLL_BY_TWO_SPA,
                                 BFT_INCREASE_TOLL_UNLIMIT,
                                 BFT_INCREASE_TOLL_FIX_DOUBLE_DICE_BUFF,
                                 BFT_INCREASE_TOLL_GTT_DOUBLE_TRAP,
                                 BFT_INCREASE_TOLL_BT_SPA_ABILITY,
                                 BFT_INCREASE_TOLL_UNLIMIT_COLOR_FUL,
                                 BFT_CANDYTIME_BUFF,
                                 BFT_INCREASE_BLOCK_TOLL_SKILL_TRANSCEND,
                                 BFT_INCREASE_TOLL_AQUA_BUBBLE,
                                 BFT_MA_INCREASE_TOLL_UNLIMIT,
                                 BFT_INCREASE_TOLL_BY_TRINITY_FORCE,
                                 BFT_BROADWAY_MAIN_ACTOR_BLOCK,
                                 BFT_INCREASE_BLOCK_TOLL_ICE,
                                 BFT_INCREASE_TOLL_PHANTOM,
                                 BFT_INCREASE_TOLL_UNLIMIT_WESTERN,
                                 BFT_INCREASE_TOLL_UNLIMIT_UPPER,
                                 BFT_CHANGE_TOLL_BY_DIVE_MAP,
                                 BFT_INCREASE_TOLL_UNLIMIT_BY_DIVE_TUBE,
                                 BFT_LM_INCREASE_BLOCK_TOLL};

// Buffs with an alert of their own. The first such buff on a block is told before all others.
struct OwnAlert {
  // The key by which noticeOf finds the row. One row for each type is enough, as the search stops
  // at the first match.
  int32_t buffType;
  std::string_view alert;  // what follows `turnCount`
};
// The order of the rows does not decide which buff is told: noticeOf walks the block's own list
// and looks up each buff here. Different buffs may share an ending, as BFT_WALL and
// BFT_WEDDING_WALL both lead to WALL_BLOCK. Where the wording depends on more than the type,
// alertName replaces the ending given here.
constexpr OwnAlert ownAlerts[] = {{BFT_LIMIT_ACQUISITION_BLOCK, "ACQUISITION_BLOCK"},
                                  {BFT_RECONSTRUCTION, "LIMIT_UPGRADE_BLOCK"},
                                  {BFT_RESERVED_GET, "MY_BLOCK"},
                                  {BFT_RESERVED_DESTORY, "DESTROY_BLOCK"},
                                  {BFT_MOVE_RANDOM_AT_ARRIVE, "BLOCK_CHANGE"},
                                  {BFT_MOVE_PRISON_AT_ARRIVE, "BLOCK_CHANGE"},
                                  {BFT_WATCH_YOUR_STEP, "BLOCK_CHANGE"},
                                  {BFT_OWNER_CHANGE, "COW_CHANGE"},
                                  {BFT_GROWTH_PANDA, "PANDA_BLOCK"},
                                  {BFT_WALL, "WALL_BLOCK"},
                                  {BFT_WEDDING_WALL, "WALL_BLOCK"},
                                  {BFT_RESERVED_GET_2, "REMOTELYCONQUEST"},
                                  {BFT_CHARM_WALL, "CHARM_WALL_BLOCK"},
                                  {BFT_GAMEMAP_WALL, "CHARM_WALL_BLOCK"},
                                  {BFT_PASS_BLOCK_CURSE_CHARM, "CHARM_CURSE"},
                                  {BFT_PASS_BLOCK_CURSE_CHARM_SKILL, "CHARM_CURSE"},
                                  {BFT_MINI_BLACK_HOLE, "SUMMON_ENEMY"},
                                  {BFT_PAPER_BLACK_HOLE, "SUMMON_ENEMY"},
                                  {BFT_MOVE_CITY_MAX_TOLL, "SUMMON_ENEMY"},
                                  {BFT_SETUP_TRAP_FOR_MOVE_MY_CITY_MAX_TOLL, "SUMMON_ENEMY"},
                                  {BFT_PASS_BLOCK_STEAL_BLOCK, "CROW_BLOCK"},
                                  {BFT_PAPER_BLACK_HOLE_OTHER, "SWEET_TRAP"},
                                  {BFT_DEFENSE_STEAL_ON_CITY, "STEAL_BLOCK"},
                                  {BFT_DEVIL_DOLL, "DEVIL_DOLL"},
                                  {BFT_GROWTH_PANDA_UPDATE, "PANDA_UPDATE_BLOCK"},
                                  {BFT_SPELL_POWER, "SPELL_POWER_BLOCK"},
                                  {BFT_SPELL_POWER_DEFENSE_STEAL, "STEAL_BLOCK"},
                                  {BFT_STATUE_OF_MERMAID_AND_IMMUNITY, "STEAL_BLOCK"},
                                  {BFT_BLOCK_DEBUF, "STEAL_BLOCK"},
                                  {BFT_DEF_BUYOUT_STEAL, "STEAL_BLOCK"},
                                  {BFT_SPY_INFILTRATION, "SPY_INFILTRATION"},
                                  {BFT_NAUGHTY_CAT, "SPY_INFILTRATION"},
                                  {BFT_STATUE_OF_MERMAID, "STATUE_OF_MERMAID"},
                                  {BFT_MAGIC_CAP, "MASICSHOW"},
                                  {BFT_MAGIC_CAP_MAX_TOLL, "MASICSHOW"},
                                  {BFT_MAGIC_DOOR, "CANNOT_TAKE_OVER"},
                                  {BFT_RADIO_TRANSCEIVER, "SIGNAL"},
                                  {BFT_RADIO_TRANSCEIVER_REINFORCE, "SIGNAL"},
                                  {BFT_STEAL_CITY, "MY_BLOCK"},
                                  {BFT_SECRET_BOMB, "APPLE_BOMB"},
                                  {BFT_BUNCH_OF_BANANAS, "BLOCK_CHANGE"},
                                  {BFT_MECHANIC_PANDA, "MECHPANDA"},
                                  {BFT_MECHANIC_PANDA_FORCE, "MECHPANDA"},
                                  {BFT_MYSTERIOUS_SPROUT, "MECHPANDA"},
                                  {BFT_MYSTERIOUS_SPROUT_FORCE, "MECHPANDA"},
                                  {BFT_DAMAGE_AMPLIFIER, "MECHPANDA"},
                                  {BFT_SUCTION_PIPE, "MECHPANDA"}};

// Gives the prefix plus `usual`, unless the state of the buff asks for another wording.
// BFT_MAGIC_DOOR with additionalData -1 becomes INGAME_ALERT_SKILL_TURNCOUNT_CAN_TAKE_OVER; with 0
// it keeps the ending CANNOT_TAKE_OVER from the table.
std::string alertName(const ingame_main& main, const BUFF_INFO& buff, std::string_view usual) {
  const std::string counted(turnCount);
  // Somebody who only watches gets the same wording as the side that the buff belongs to.
  const bool isOurs = main.IsWatcher() || main.IsOnMySide(buff.triggerPlayerId);
  switch (buff.buffType) {
    case BFT_WALL:
    case BFT_WEDDING_WALL:
      // This name does not begin with the counting prefix, so isNotice has to list it separately.
      // A further name of that sort must be added there as well, or showNotice would not take it
      // down again.
      if (buff.additionalData > 0) return std::string(noTakeOver);
      break;
    case BFT_DEFENSE_STEAL_ON_CITY:
      // A negative count gives no number to show, so the wording without a count takes over.
      if (buff.remainTurnCount < 0) return std::string(noTakeOver);
      break;
    case BFT_MAGIC_DOOR:
      if (buff.additionalData < 0) return counted + "CAN_TAKE_OVER";
      break;
    case BFT_STEAL_CITY:
      if (!isOurs) return counted + "ENEMY_BLOCK";
      break;
    default:
      break;
  }
  return counted + std::string(usual);
}

// What has to be said about the turns of a block's buffs.
struct Notice {
  // Stays empty when there is nothing to tell; showNotice then takes down what it showed before.
  std::string alert;
  // 0 also means that there is nothing to tell, so a notice that should stand without a number
  // needs a value such as -1.
  int32_t count = 0;  // below 0: without a number
  // Points into the block's buff list, so a notice has to be used up before that list changes. It
  // is set whenever the alert has a text.
  const BUFF_INFO* buff = nullptr;
};

// BFT_MULTIPLY_BLOCK_TOLL can go both ways and is told apart by its value. A value of 0 counts as
// lowering, which keeps this and raisesToll from both being true for one buff.
bool lowersToll(const BUFF_INFO& buff) {
  return buff.buffType == BFT_INCRESE_TOLL_BY_LOSE_MINIBATTLE ||
         buff.buffType == BFT_BLOCK_TOLL_MULTIPLY_DECREASE ||
         (buff.buffType == BFT_MULTIPLY_BLOCK_TOLL && buff.value <= 0);
}

bool raisesToll(const BUFF_INFO& buff) {
  return (buff.buffType == BFT_MULTIPLY_BLOCK_TOLL && buff.value > 0) ||
         std::ranges::find(tollBuffs, buff.buffType) != std::end(tollBuffs);
}

bool isOfSchoolClub(const BUFF_INFO& buff) {
  // The cause of a club's buff is this number and the club's id.
  constexpr int32_t firstClub = Define::START_SCHOOL_IDX_FOR_CAUSE;
  // The comparison comes first so that no negative id is looked up. A cause of firstClub + 3 asks
  // for club 3, and counts only if the table has such a club.
  return buff.causeType >= firstClub && tables().GetSchoolClubData(buff.causeType - firstClub);
}

// Works in three steps, each reached only if the one before found nothing: a buff with an alert of
// its own, then the toll buff with the most turns, then the limit on the toll. With none of them
// the notice comes back empty.
Notice noticeOf(const ingame_main& main, const BoardBlock& block) {
  const auto& buffs = block.GetBuffControl()._attachedBuffInfoList;
  for (const BUFF_INFO& buff : buffs) {
    const auto own = std::ranges::find(ownAlerts, buff.buffType, &OwnAlert::buffType);
    if (own == std::end(ownAlerts)) continue;
    // For this buff the number over the block is its activeCount; the others in the table show the
    // turns that remain.
    const bool countsUses = buff.buffType == BFT_BUNCH_OF_BANANAS;
    return {alertName(main, buff, own->alert), countsUses ? buff.activeCount : buff.remainTurnCount, &buff};
  }

  Notice notice;
  const BUFF_INFO* limit = nullptr;
  for (const BUFF_INFO& buff : buffs) {
    if (buff.buffType == BFT_GR4_TOLL_100_LIMIT) limit = &buff;
    // The count starts at 0, so buffs with a negative count are passed over from the beginning. Of
    // equal counts the later one wins: with turns of 2, 5, 5 and -1 the third buff is told.
    if (!(lowersToll(buff) || raisesToll(buff)) || buff.remainTurnCount < notice.count) continue;
    if (buff.buffType != BFT_BLOCK_TOLL_MULTIPLY_DECREASE || isOfSchoolClub(buff))
      notice.alert = std::string(turnCount) + (lowersToll(buff) ? "TOLL_DECREASE" : "TOLL_INCREASE");
    notice.count = buff.remainTurnCount;
    notice.buff = &buff;
  }
  // The limit is told only while no toll buff was chosen above, and only once the multiplier has
  // reached it: with additionalData 100, a multiplier of 100 shows it and 99 does not. The count
  // of -1 makes it stand without a number.
  if (!notice.buff && limit && block.GetMultiplyValue() >= limit->additionalData)
    return {std::string(tollLimit), -1, limit};
  return notice;
}

// Tells the alerts of showNotice from others that use the same alert control, such as the one
// block_control shows for a city at its top grade. Those must not be taken down when a buff ends.
bool isNotice(std::string_view alert) {
  return alert.starts_with(turnCount) || alert == tollLimit || alert == noTakeOver;
}

// For 0 and below both the number and its frame are hidden, so a buff without an end keeps its
// alert but shows no count.
void showNumber(const Ref<Object>& alert, int32_t number) {
  for (const char* part : {"turns", "text_num"}) showPart(alert, part, number > 0);
  if (number > 0) writePart(alert, "text_num", std::to_string(number));
}

bool standsHigher(const BUFF_INFO& buff) {
  return buff.buffType == BFT_BUNCH_OF_BANANAS || buff.buffType == BFT_WEDDING_WALL || guardsUnseen(buff);
}

void showNotice(const MatchStage& stage, alert_control& alerts, const Notice& notice) {
  if (notice.count == 0 || notice.alert.empty()) {
    // The current alert may come from elsewhere, so it goes only if it is one of the notices.
    if (const auto shown = alerts.CurAlert(); shown && isNotice(shown->name())) alerts.OffCurrentAlert();
    return;
  }
  // From here on notice.buff can be used without a check, since noticeOf never gives a text
  // without a buff.
  const auto alert = alerts.OnShowAlert(notice.alert, 0, standsHigher(*notice.buff) ? 0.1f : 0);
  if (!alert) return;
  showNumber(alert, notice.count);
  // The colour is that of the player named in the buff, who need not be the owner of the block.
  ApplyTeamColorForUI(*alert, stage.GetColorIndex(notice.buff->triggerPlayerId));
}

}  // namespace

// Only the address of the block is kept, so the block has to outlive this component.
void BlockBuffAlert::Init(MatchStage& stage, const BoardBlock& block) {
  stage_ = stage;
  block_ = &block;
  const blockBuff_control& buffs = block.GetBuffControl();
  buffs.changed.listen(*this, &BlockBuffAlert::Refresh);
  buffs.ended.listen(*this, &BlockBuffAlert::ended);
  buffs.ownerChanged.listen(*this, [this] { object().get<buffEffect_control>()->ClearBuffEffect(0); });
  // The toll marker has to follow buildings as well, which change without any change of the buffs.
  // The lambda takes any arguments because the three messages carry different ones.
  const auto refresh = [this](auto&&...) { showTollMarker(); };
  block.msgGetBuilding.listen(*this, refresh);
  block.msgGetResort.listen(*this, refresh);
  block.msgUpgradeResort.listen(*this, refresh);
}

void BlockBuffAlert::Refresh() {
  ShowBuffAlert();
  showTollMarker();
}

void BlockBuffAlert::showTollMarker() {
  // The marker itself decides whether it is to be seen. A block may have none, and is then left
  // alone.
  if (const auto marker = stage_->GetBlockMultiplyTollAlert(block_->Id()))
    marker->Show(marker->IsEnableActive());
}

void BlockBuffAlert::ended(const BUFF_INFO& buff, blockBuff_control::End why) {
  // Another buff may still cover the block, and then the effect has to stay.
  if (buff.buffEffectType == BUFF_EFFECT_TYPE::BET_BLOCK_OVERWRITE && !isCovered(*block_))
    object().get<buffEffect_control>()->ClearBuffEffect(1);
  const LastingLook* look = lookOfBuff(buff.buffType);
  // Such a look outlives the turns of its buff. When the buff ends for another reason than running
  // out, the look is taken off below.
  if (look && look->waitsForServer && why == blockBuff_control::End::expired) return;
  // ShowBuffAlert only puts the bubble's counter up, and isNotice does not know its name, so it
  // has to be switched off here.
  if (buff.buffType == BFT_AQUA_BUBBLE) object().get<alert_control>()->Off(bubbleTurns);
  takeOff(*stage_, block_->Id(), buff.buffType, false);
}

// --- alerts

void BlockBuffAlert::ShowBuffAlert() {
  const auto& buffs = block_->GetBuffControl();
  const auto alerts = object().get<alert_control>();
  // While one of these two buffs is on the block, all its alerts are hidden and none of the
  // counters below is brought up to date.
  if (buffs.GetBuffByType(BFT_GR4_RADIO_TRANSCEIVER) ||
      buffs.GetBuffByType(BFT_GR4_RADIO_TRANSCEIVER_REINFORCE))
    return HideBuffAlert(false);

  const ingame_main& main = stage_->main();
  const Notice notice = noticeOf(main, *block_);
  // An opponent's bomb must not be given away. This asks about the buff that noticeOf chose, so a
  // bomb that comes after another buff with an alert of its own does not count here.
  const bool isSecret = notice.buff && notice.buff->buffType == BFT_SECRET_BOMB &&
                        !main.IsOnMySide(notice.buff->triggerPlayerId);
  if (isSecret) return;

  showNotice(*stage_, *alerts, notice);
  if (const BUFF_INFO* bubble = buffs.GetBuffByType(BFT_AQUA_BUBBLE))
    showNumber(alerts->OnShowAlert(bubbleTurns, 2), bubble->remainTurnCount);
  ShowSignBuffAlerts(main, block_->Id(), object());
  stage_->main().moment(SignsCounted{block_->Id()});
  showAttached(statues, true);
  showAttached(trainers, false);
}

// --- statues and trainers: their counters stand beside the others

const BUFF_INFO* BlockBuffAlert::firstOf(Kinds kinds) const {
  // Goes by the order of the block's list, not by the order of `kinds`. The result points into
  // that list, or is null without such a buff.
  const auto& buffs = block_->GetBuffControl()._attachedBuffInfoList;
  const auto first = std::ranges::find_first_of(buffs, kinds, {}, &BUFF_INFO::buffType);
  return first == buffs.end() ? nullptr : &*first;
}

BlockBuffAlert::Place BlockBuffAlert::attachAlert(Kinds kinds) {
  const auto alerts = object().get<alert_control>();
  const BUFF_INFO* buff = firstOf(kinds);
  // All types but the one found are switched off, so that one group never shows two counters side
  // by side. Without a buff of the group this clears them all.
  for (const int32_t type : kinds)
    if (!buff || buff->buffType != type) alerts->OffAttachAlert(type);
  return buff ? alerts->OnAttachAlert("INGAME_ALERT_SKILL_TURNCOUNT_STATUES", buff->buffType) : nullptr;
}

void BlockBuffAlert::showAttached(Kinds kinds, bool isRed) {
  const BUFF_INFO* buff = firstOf(kinds);
  // Both a count that has run down to 0 and a negative one take the counter away, unlike
  // showNumber, which would only hide the number.
  if (buff && buff->remainTurnCount < 1) return HideAttachBuffAlert(buff->buffType);
  const Place alert = attachAlert(kinds);
  if (!alert) return;
  // The buff is there at this point, because attachAlert gives an alert only when firstOf has
  // found one.
  showNumber(alert, buff->remainTurnCount);
  showPart(alert, "img_arrow_red", isRed);
  showPart(alert, "img_arrow_blue", !isRed);
}

// Shows one part of the dice for two seconds; without a part the dice are hidden.
void BlockBuffAlert::showDiceNum(Kinds kinds, std::string_view part) {
  const Place alert = attachAlert(kinds), dice = alert ? alert->findDeep("dice_num") : nullptr;
  if (!dice) return;
  dice->setActive(!part.empty());
  if (part.empty()) return;
  // Both parts go off first, so that a change from one to the other within the two seconds does
  // not leave both visible.
  for (const char* other : {"limit_num", "active"}) showPart(dice, other, false);
  const BUFF_INFO& buff = *firstOf(kinds);
  // Statues carry the number in additionalData, trainers in value. A statue with additionalData 7
  // writes "7".
  writePart(dice, "Label", std::to_string(wholeNumber(kinds == statues ? buff.additionalData : buff.value)));
  start(util::DelayDeactive(dice->find(part), 2));
}

void BlockBuffAlert::Show_ST_STATUES_DiceNum() { showDiceNum(statues, "limit_num"); }
void BlockBuffAlert::Hide_ST_STATUES_DiceNum() { showDiceNum(statues, {}); }
void BlockBuffAlert::Active_ST_STATUES() { showDiceNum(statues, "active"); }
void BlockBuffAlert::Show_ST_SPARTA_TRAINING_DiceNum() { showDiceNum(trainers, "limit_num"); }
void BlockBuffAlert::Hide_ST_SPARTA_TRAINING_DiceNum() { showDiceNum(trainers, {}); }

// For the target both parts of the coach are shown during the trigger clip. Afterwards only the
// first of them stays.
Routine BlockBuffAlert::Active_ST_SPARTA_TRAINING(bool isTarget) {
  showDiceNum(trainers, "active");
  const Place coach = firstOf(trainers) ? standingOn(*stage_, block_->Id(), trainers.front()) : nullptr;
  constexpr std::string_view eye = "Coach_03", body = "Coach_04";
  for (const std::string_view part : {eye, body}) showPart(coach, part, isTarget);
  co_await util::WaitAnimation(coach, "eff_skill_coach_trigger");
  showPart(coach, eye, isTarget);
  showPart(coach, body, false);
  // The buff may have ended while the clip ran; the idle clips start again only if a trainer is
  // still on the block.
  if (firstOf(trainers)) playClips(coach, lookOfBuff(trainers.front())->idle);
}

Routine BlockBuffAlert::later(float delaySecond) {
  // The buffs are read after the wait, so what appears is the state at that time and not the one
  // at the call.
  co_await engine::seconds(delaySecond);
  ShowBuffAlert();
}

void BlockBuffAlert::ShowBuffAlert(float delaySecond) { start(later(delaySecond), "ShowBuffAlert"); }

void BlockBuffAlert::HideAttachBuffAlert(int32_t buffType) {
  object().get<alert_control>()->OffAttachAlert(buffType);
}

void BlockBuffAlert::HideBuffAlert(bool immediately) {
  const auto alerts = object().get<alert_control>();
  alerts->start(alerts->OffAllAlertCo(immediately), "OffAllAlertCo");
}

void tellMonopolyAbility(const MatchStage& stage, int64_t playerID) {
  tellTollAbility(stage, playerID, Define::ABILITY_TYPE::ABILITY_COLOR_MONOPOLY_TOLL_INCREASE,
                  "INGAME_ALERT_ITEM_STATUS_DEAL_TOLL_INCREASE", "item_alert040_2");
}
