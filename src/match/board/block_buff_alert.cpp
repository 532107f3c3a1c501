#include "match/board/block_buff_alert.h"

#include "data/records/effect_types.h"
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

constexpr std::string_view turnCount = "INGAME_ALERT_SKILL_TURNCOUNT_",
                           tollLimit = "INGAME_ALERT_SKILL_TOLL_LIMIT",
                           noTakeOver = "INGAME_ALERT_SKILL_CANNOT_TAKE_OVER";

// Buffs that raise the toll. Of several the one that lasts longest is told.
constexpr int32_t tollBuffs[] = {4,   19,  502, 503, 504, 507, 508, 510, 511, 512, 518,
                                 521, 522, 525, 530, 531, 532, 533, 534, 540, 544, 548,
                                 552, 554, 558, 569, 574, 605, 614, 616, 620, 621, 5015};

// Buffs with an alert of their own. The first such buff on a block is told before all others.
struct OwnAlert {
  int32_t buffType;
  std::string_view alert;  // what follows `turnCount`
};
constexpr OwnAlert ownAlerts[] = {{5, "ACQUISITION_BLOCK"},
                                  {6, "LIMIT_UPGRADE_BLOCK"},
                                  {10, "MY_BLOCK"},
                                  {11, "DESTROY_BLOCK"},
                                  {12, "BLOCK_CHANGE"},
                                  {13, "BLOCK_CHANGE"},
                                  {549, "BLOCK_CHANGE"},
                                  {15, "COW_CHANGE"},
                                  {21, "PANDA_BLOCK"},
                                  {23, "WALL_BLOCK"},
                                  {611, "WALL_BLOCK"},
                                  {29, "REMOTELYCONQUEST"},
                                  {505, "CHARM_WALL_BLOCK"},
                                  {559, "CHARM_WALL_BLOCK"},
                                  {506, "CHARM_CURSE"},
                                  {526, "CHARM_CURSE"},
                                  {523, "SUMMON_ENEMY"},
                                  {541, "SUMMON_ENEMY"},
                                  {546, "SUMMON_ENEMY"},
                                  {560, "SUMMON_ENEMY"},
                                  {550, "CROW_BLOCK"},
                                  {561, "SWEET_TRAP"},
                                  {563, "STEAL_BLOCK"},
                                  {564, "DEVIL_DOLL"},
                                  {566, "PANDA_UPDATE_BLOCK"},
                                  {567, "SPELL_POWER_BLOCK"},
                                  {568, "STEAL_BLOCK"},
                                  {572, "STEAL_BLOCK"},
                                  {588, "STEAL_BLOCK"},
                                  {591, "STEAL_BLOCK"},
                                  {570, "SPY_INFILTRATION"},
                                  {582, "SPY_INFILTRATION"},
                                  {571, "STATUE_OF_MERMAID"},
                                  {576, "MASICSHOW"},
                                  {577, "MASICSHOW"},
                                  {578, "CANNOT_TAKE_OVER"},
                                  {586, "SIGNAL"},
                                  {587, "SIGNAL"},
                                  {589, "MY_BLOCK"},
                                  {594, "APPLE_BOMB"},
                                  {610, "BLOCK_CHANGE"},
                                  {612, "MECHPANDA"},
                                  {613, "MECHPANDA"},
                                  {618, "MECHPANDA"},
                                  {619, "MECHPANDA"},
                                  {622, "MECHPANDA"},
                                  {626, "MECHPANDA"}};

std::string alertName(const ingame_main& main, const BUFF_INFO& buff, std::string_view usual) {
  const std::string counted(turnCount);
  const bool isOurs = main.IsWatcher() || main.IsOnMySide(buff.triggerPlayerId);
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_WALL:
    case BUFF_TYPE::BFT_WEDDING_WALL:
      if (buff.additionalData > 0) return std::string(noTakeOver);
      break;
    case BUFF_TYPE::BFT_DEFENSE_STEAL_ON_CITY:
      if (buff.remainTurnCount < 0) return std::string(noTakeOver);
      break;
    case BUFF_TYPE::BFT_MAGIC_DOOR:
      if (buff.additionalData < 0) return counted + "CAN_TAKE_OVER";
      break;
    case BUFF_TYPE::BFT_STEAL_CITY:
      if (!isOurs) return counted + "ENEMY_BLOCK";
      break;
    default:
      break;
  }
  return counted + std::string(usual);
}

// What has to be said about the turns of a block's buffs.
struct Notice {
  std::string alert;
  int32_t count = 0;  // below 0: without a number
  const BUFF_INFO* buff = nullptr;
};

bool lowersToll(const BUFF_INFO& buff) {
  return buff.buffType == BUFF_TYPE::BFT_INCRESE_TOLL_BY_LOSE_MINIBATTLE ||
         buff.buffType == BUFF_TYPE::BFT_BLOCK_TOLL_MULTIPLY_DECREASE ||
         (buff.buffType == BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL && buff.value <= 0);
}

bool raisesToll(const BUFF_INFO& buff) {
  return (buff.buffType == BUFF_TYPE::BFT_MULTIPLY_BLOCK_TOLL && buff.value > 0) ||
         std::ranges::find(tollBuffs, buff.buffType) != std::end(tollBuffs);
}

bool isOfSchoolClub(const BUFF_INFO& buff) {
  constexpr int32_t firstClub = 970000;  // the cause of a club's buff is this and the club's id
  return buff.causeType >= firstClub && tables().GetSchoolClubData(buff.causeType - firstClub);
}

Notice noticeOf(const ingame_main& main, const BoardBlock& block) {
  const auto& buffs = block.GetBuffControl()._attachedBuffInfoList;
  for (const BUFF_INFO& buff : buffs) {
    const auto own = std::ranges::find(ownAlerts, buff.buffType, &OwnAlert::buffType);
    if (own == std::end(ownAlerts)) continue;
    const bool countsUses = buff.buffType == BUFF_TYPE::BFT_BUNCH_OF_BANANAS;
    return {alertName(main, buff, own->alert), countsUses ? buff.activeCount : buff.remainTurnCount, &buff};
  }

  Notice notice;
  const BUFF_INFO* limit = nullptr;
  for (const BUFF_INFO& buff : buffs) {
    if (buff.buffType == BUFF_TYPE::BFT_GR4_TOLL_100_LIMIT) limit = &buff;
    if (!(lowersToll(buff) || raisesToll(buff)) || buff.remainTurnCount < notice.count) continue;
    if (buff.buffType != BUFF_TYPE::BFT_BLOCK_TOLL_MULTIPLY_DECREASE || isOfSchoolClub(buff))
      notice.alert = std::string(turnCount) + (lowersToll(buff) ? "TOLL_DECREASE" : "TOLL_INCREASE");
    notice.count = buff.remainTurnCount;
    notice.buff = &buff;
  }
  if (!notice.buff && limit && block.GetMultiplyValue() >= limit->additionalData)
    return {std::string(tollLimit), -1, limit};
  return notice;
}

bool isNotice(std::string_view alert) {
  return alert.starts_with(turnCount) || alert == tollLimit || alert == noTakeOver;
}

void showNumber(const Ref<Object>& alert, int32_t number) {
  for (const char* part : {"turns", "text_num"}) showPart(alert, part, number > 0);
  if (number > 0) writePart(alert, "text_num", std::to_string(number));
}

constexpr std::array<int32_t, 2> statues{BUFF_TYPE::BFT_STATUES, BUFF_TYPE::BFT_STATUES_FORCE},
    trainers{BUFF_TYPE::BFT_SPARTA_TRAINOR, BUFF_TYPE::BFT_SPARTA_TRAINOR_FORCE};

}  // namespace

void BlockBuffAlert::Init(MatchStage& stage, BoardBlock& block) {
  stage_ = stage;
  block_ = &block;
  blockBuff_control& buffs = block.GetBuffControl();
  buffs.changed.listen(*this, &BlockBuffAlert::Refresh);
  buffs.ended.listen(*this, &BlockBuffAlert::ended);
  buffs.ownerChanged.listen(*this, [this] { object().get<buffEffect_control>()->ClearBuffEffect(0); });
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
  if (const auto marker = stage_->GetBlockMultiplyTollAlert(block_->Id()))
    marker->Show(marker->IsEnableActive());
}

void BlockBuffAlert::ended(const BUFF_INFO& buff, blockBuff_control::End) {
  if (buff.buffEffectType == BET_BLOCK_OVERWRITE && !isCovered(*block_))
    object().get<buffEffect_control>()->ClearBuffEffect(1);
  takeOff(*stage_, block_->Id(), buff.buffType, false);
}

// --- alerts

void BlockBuffAlert::ShowBuffAlert() {
  const auto& buffs = block_->GetBuffControl();
  const auto alerts = object().get<alert_control>();
  if (buffs.GetBuffByType(BUFF_TYPE::BFT_GR4_RADIO_TRANSCEIVER) ||
      buffs.GetBuffByType(BUFF_TYPE::BFT_GR4_RADIO_TRANSCEIVER_REINFORCE))
    return HideBuffAlert(false);

  const ingame_main& main = stage_->main();
  const Notice notice = noticeOf(main, *block_);
  const bool isSecret = notice.buff && notice.buff->buffType == BUFF_TYPE::BFT_SECRET_BOMB &&
                        !main.IsOnMySide(notice.buff->triggerPlayerId);
  if (isSecret) return;

  if (notice.count != 0) {
    constexpr int32_t heartPortal = 246;  // a skill
    const bool standsHigher = notice.buff->buffType == BUFF_TYPE::BFT_BUNCH_OF_BANANAS ||
                              notice.buff->buffType == BUFF_TYPE::BFT_WEDDING_WALL ||
                              (notice.buff->buffType == BUFF_TYPE::BFT_DEFENSE_STEAL_ON_CITY &&
                               notice.buff->causeType == heartPortal);
    const auto alert =
        notice.alert.empty() ? nullptr : alerts->OnShowAlert(notice.alert, 0, standsHigher ? 0.1f : 0);
    showNumber(alert, notice.count);
    if (alert) ApplyTeamColorForUI(*alert, stage_->GetColorIndex(notice.buff->triggerPlayerId));
  } else if (const auto shown = alerts->CurAlert(); shown && isNotice(shown->name())) {
    alerts->OffCurrentAlert();
  }
  if (const BUFF_INFO* bubble = buffs.GetBuffByType(BUFF_TYPE::BFT_AQUA_BUBBLE))
    showNumber(alerts->OnShowAlert("INGAME_ALERT_TURNCOUNT_BUBBLE", 2), bubble->remainTurnCount);
  ShowSignBuffAlerts(main, block_->Id(), object());
  stage_->main().moment(SignsCounted{block_->Id()});
  showAttached(statues, true);
  showAttached(trainers, false);
}

// --- statues and trainers: their counters stand beside the others

const BUFF_INFO* BlockBuffAlert::firstOf(Kinds kinds) const {
  const auto& buffs = block_->GetBuffControl()._attachedBuffInfoList;
  const auto first = std::ranges::find_first_of(buffs, kinds, {}, &BUFF_INFO::buffType);
  return first == buffs.end() ? nullptr : &*first;
}

BlockBuffAlert::Place BlockBuffAlert::attachAlert(Kinds kinds) {
  const auto alerts = object().get<alert_control>();
  const BUFF_INFO* buff = firstOf(kinds);
  for (const int32_t type : kinds)
    if (!buff || buff->buffType != type) alerts->OffAttachAlert(type);
  return buff ? alerts->OnAttachAlert("INGAME_ALERT_SKILL_TURNCOUNT_STATUES", buff->buffType) : nullptr;
}

void BlockBuffAlert::showAttached(Kinds kinds, bool isRed) {
  const BUFF_INFO* buff = firstOf(kinds);
  if (buff && buff->remainTurnCount < 1) return HideAttachBuffAlert(buff->buffType);
  const Place alert = attachAlert(kinds);
  if (!alert) return;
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
  for (const char* other : {"limit_num", "active"}) showPart(dice, other, false);
  const BUFF_INFO& buff = *firstOf(kinds);
  writePart(dice, "Label", std::to_string(wholeNumber(kinds == statues ? buff.additionalData : buff.value)));
  start(util::DelayDeactive(dice->find(part), 2));
}

void BlockBuffAlert::Show_ST_STATUES_DiceNum() { showDiceNum(statues, "limit_num"); }
void BlockBuffAlert::Hide_ST_STATUES_DiceNum() { showDiceNum(statues, {}); }
void BlockBuffAlert::Active_ST_STATUES() { showDiceNum(statues, "active"); }
void BlockBuffAlert::Show_ST_SPARTA_TRAINING_DiceNum() { showDiceNum(trainers, "limit_num"); }
void BlockBuffAlert::Hide_ST_SPARTA_TRAINING_DiceNum() { showDiceNum(trainers, {}); }

Routine BlockBuffAlert::Active_ST_SPARTA_TRAINING(bool isTarget) {
  showDiceNum(trainers, "active");
  const Place coach = firstOf(trainers) ? standingOn(*stage_, block_->Id(), trainers.front()) : nullptr;
  constexpr std::string_view eye = "Coach_03", body = "Coach_04";
  for (const std::string_view part : {eye, body}) showPart(coach, part, isTarget);
  co_await util::WaitAnimation(coach, "eff_skill_coach_trigger");
  showPart(coach, eye, isTarget);
  showPart(coach, body, false);
  if (firstOf(trainers)) playClips(coach, "eff_skill_coach_idle");
}

Routine BlockBuffAlert::later(float delaySecond) {
  co_await engine::seconds(delaySecond);
  ShowBuffAlert();
}

void BlockBuffAlert::ShowBuffAlert(float delaySecond) { start(later(delaySecond), "ShowBuffAlert"); }

void BlockBuffAlert::HideAttachBuffAlert(int32_t causeType) {
  object().get<alert_control>()->OffAttachAlert(causeType);
}

void BlockBuffAlert::HideBuffAlert(bool immediately) {
  const auto alerts = object().get<alert_control>();
  alerts->start(alerts->OffAllAlertCo(immediately), "OffAllAlertCo");
}
