#include "match/effects/shared_status.h"

#include "core/game_state.h"
#include "data/records/received_json.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/block_attacher.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/trails.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "match/core/status_patience.h"
#include "match/core/story_match.h"
#include "match/core/turn_dice.h"
#include "match/effects/board_moments.h"
#include "match/effects/player_marks.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "net/messages/match_talk.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Routine;

namespace {

const engine::ComponentClass<SharedStatus> registered{"SharedStatus"};
const MatchView<SharedStatus> view{ViewOrder::sharedStatus};

// While an opponent is busy with something, an alert says so.
struct Occupation {
  std::string_view status, alert;
  bool isOver = false;
  bool toldToAll = false;   // also for the player who is busy
  bool inTurnOnly = false;  // others send it too while they wait, so it counts only from who has the turn
};
constexpr Occupation occupations[] = {
    {"USING_RPG_SCROLL", "INGAME_STATUS_ALERT_USE_SCROLL"},
    {"CLOSE_RPG_SCROLL", "INGAME_STATUS_ALERT_USE_SCROLL", true, true},
    {"USING_SCHOOL_BADGE", "INGAME_STATUS_ALERT_USE_SCHOOL_BADGE"},
    {"CLOSE_SCHOOL_BADGE", "INGAME_STATUS_ALERT_USE_SCHOOL_BADGE", true},
    {"SELECTED_PIRATE_KNIFE", "INGAME_STATUS_ALERT_SKILL_TARGET_CITY", true},
    {"USING_POTION_RECIPE", "INGAME_STATUS_ALERT_USE_POTION_RECIPE"},
    {"CLOSE_POTION_RECIPE", "INGAME_STATUS_ALERT_USE_POTION_RECIPE", true},
    {.status = "USING_WESTERN_SPECIAL_BLOCK", .alert = "INGAME_STATUS_ALERT_USE_WESTERN", .inTurnOnly = true},
    {"CLOSE_WESTERN_SPECIAL_BLOCK", "INGAME_STATUS_ALERT_USE_WESTERN", true},
};

void showOccupation(const Occupation& one, int64_t playerID, const ingame_main& main, alert_control& alerts) {
  if (main.IsLocalPlayer(playerID) && !one.toldToAll) return;
  if (one.inTurnOnly && playerID != main._currentTurnUserId) return;
  if (one.isOver)
    alerts.Off(one.alert);
  else
    alerts.OnShowAlert(one.alert);
}

bool holds(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

bool isAnyOf(std::string_view status, std::initializer_list<std::string_view> keywords) {
  return std::ranges::find(keywords, status) != keywords.end();
}

// The equipment and a theme hear these themselves.
bool isHeardElsewhere(std::string_view status) {
  return status.ends_with("_LOAN_POWER") || status.ends_with("_ITEM_SHIELD") ||
         holds(status, "INGAME_STATUS_ALERT_SELECT_SUGAR_HIGH_OVER");
}

// What follows the prefix; null when it cannot be read.
boost::json::value valueAfter(std::string_view status, std::string_view prefix) {
  return data::readJson(status.substr(status.find(prefix) + prefix.size()), data::smallJson);
}

std::optional<int64_t> numberIn(const boost::json::value* value) {
  return value && value->is_int64() ? std::optional(value->get_int64()) : std::nullopt;
}

// -1 for all that is no id.
int32_t idIn(const boost::json::value* value) {
  const int64_t id = numberIn(value).value_or(-1);
  return std::in_range<int32_t>(id) ? static_cast<int32_t>(id) : -1;
}

// "CAUSETYPE_254": the piece has slipped out of somebody's hands.
bool tellsOfEscape(std::string_view status) {
  const size_t second = status.find('_') + 1;
  return holds(status, "CAUSETYPE") && status.substr(second, status.find('_', second) - second) ==
                                           std::to_string(SKILL_TYPE::ST_DONT_STAND_FRONT_OF_ME);
}

const LastingLook& pumpLook() { return *lookOfBuff(BUFF_TYPE::BFT_SUCTION_PIPE); }

}  // namespace

void SharedStatus::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().after<P_GC_SHARED_STATUS>(*this, &SharedStatus::tell);
}

Routine SharedStatus::tell(P_GC_SHARED_STATUS p) {
  const std::string status = p.status.str();
  if (isAnyOf(status, {"STORYMODE_PAUSE_ON", "STORYMODE_PAUSE_OFF"})) {
    // From an opponent, this would take away the dice and the cards.
    if (stage_->main().IsLocalPlayer(p.playerID) || gameState<StoryMatch>().isPlaying)
      pauseStory(status.ends_with("ON"));
    co_return;
  }
  const auto alerts = stage_->GetCharAlert(p.playerID);
  if (isHeardElsewhere(status) || !alerts) co_return;
  if (const auto one = std::ranges::find(occupations, status, &Occupation::status);
      one != std::end(occupations))
    co_return showOccupation(*one, p.playerID, stage_->main(), *alerts);
  if (holds(status, "TRICKSTAR_TARGET_")) co_return markTargets(status, p.playerID);
  if (holds(status, "ENERGY_CRYSTALS_") || holds(status, "GT_BIG_RED_BUTTON_"))
    co_return;  // the model reads these
  // Any client can write a status. What clients say of themselves is small, and stands over their piece.
  if (status.starts_with("INGAME_STATUS_ALERT_") && isAlertName(status)) showAlert(p, status);
  if (holds(status, "OFF_SELECT_CITY_COLOR_GROUP")) co_return unmarkColor(p.currentBlockID);
  if (stage_->main().notes<StatusPatience>().isLeft(p.playerID)) co_await showAtLength(p);
}

void SharedStatus::showAlert(const P_GC_SHARED_STATUS& p, const std::string& status) const {
  // Who is choosing a player sees it without being told.
  if (!stage_->main().IsLocalPlayer(p.playerID) || !holds(status, "INGAME_STATUS_ALERT_SKILL_TARGET_PLAYER"))
    stage_->GetCharAlert(p.playerID)->OnShowAlert(status, 2.0f);
}

Routine SharedStatus::showAtLength(P_GC_SHARED_STATUS p) {
  const std::string status = p.status.str();
  if (holds(status, "BFT_INSPIRATION_PASS_")) {
    co_await gatherInspiration(status, p.currentBlockID);
  } else if (holds(status, "EFFECT_SUCTION_PIPE_ACTIVE_")) {
    co_await pump(status);
  } else if (status == "INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER") {
    co_await engine::seconds(2);
  } else if (status == "INGAME_STATUS_ALERT_RPG_DOUBLE_OVER") {
    co_await lockUpBriefly(p.playerID);
  } else if (tellsOfEscape(status)) {
    if (const auto effects = stage_->GetCharEffect(p.playerID))
      co_await effects->StartBuffEffect("eff_skill_Capture2_Fail", 0, {.aniStr = "eff_skill_Capture2_Fail"});
  } else if (holds(status, "ON_SELECT_CITY_COLOR_GROUP") && IsRaidMatch()) {  // a boss does that
    co_await markColor(p.playerID, p.currentBlockID);
  }
}

void SharedStatus::pauseStory(bool isPaused) const {
  const ingame_main& main = stage_->main();
  if (isPaused)
    stage_->_diceControl->ButtonEnable(false);
  else if (mayStillRoll(main))
    stage_->_diceControl->ShowButtonForCount();
  const auto hand = SkillCardHud::of(main);
  if (hand->_uiMsgCharSkill) hand->_uiMsgCharSkill->object().setActive(!isPaused);
  hand->SetMySkillCardView(!isPaused);
}

Routine SharedStatus::gatherInspiration(std::string status, int32_t goal) const {
  const boost::json::value passed = valueAfter(status, "BFT_INSPIRATION_PASS_");
  const auto to = stage_->GetRegion(goal);
  if (!passed.is_array() || passed.get_array().empty() || !to) co_return;
  engine::Pending last;
  std::set<int32_t> begun;
  for (const boost::json::value& block : passed.get_array())
    if (const auto from = stage_->GetRegion(idIn(&block)); from && begun.insert(idIn(&block)).second)
      last = Trails::of(*stage_).StartTrailEffect(from->worldPosition(), to->worldPosition(),
                                                  "Effect/Prefab/eff_inspiration_trail");
  co_await last;
  if (const auto growth = keptOnBlock(*stage_, goal, "eff_inspiration_upgrade", "Effect/Prefab/"))
    util::DelayDeactiveByEffectAlive(growth, {}, true);
}

void SharedStatus::markTargets(std::string_view status, int64_t playerID) const {
  const boost::json::value targets = valueAfter(status, "TRICKSTAR_TARGET_");
  if (!targets.is_array()) return;
  TrickStarOrder order;
  std::vector<int32_t> blocks;
  for (const boost::json::value& target : targets.get_array()) {
    const boost::json::array* pair = target.if_array();
    if (!pair || pair->size() < 2) return;
    blocks.push_back(idIn(&pair->front()));
    order._trickStartEffectOrder.emplace_back(numberIn(&(*pair)[1]).value_or(0), blocks.size());
  }
  stage_->main().notes<TrickStarOrder>() = std::move(order);
  object().get<PlayerMarks>()->SetTrickStarTargets(playerID, blocks);
}

Routine SharedStatus::suckAt(int32_t blockId) const {
  const auto pump = keptOnBlock(*stage_, blockId, pumpLook().objectName());
  if (!pump) co_return;
  pump->setActive(true);
  co_await util::WaitAnimation(pump, "eff_goods_energy_pump_active");
  playClips(pump, pumpLook().idle);
  const bool wasPutUp =
      stage_->main().ExpectBlock(blockId).GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_SUCTION_PIPE);
  if (pump && !wasPutUp) pump->setActive(false);
}

// Pumps suck at some blocks, and what they have taken comes out at another one.
Routine SharedStatus::pump(std::string status) {
  const boost::json::value told = valueAfter(status, "EFFECT_SUCTION_PIPE_ACTIVE_");
  const boost::json::object* pipe = told.if_object();
  if (!pipe) co_return;
  std::vector<engine::Pending> pumping;
  if (const auto* blocks = pipe->if_contains("suctionBlocks"); blocks && blocks->is_array())
    for (const boost::json::value& block : blocks->get_array())
      if (const auto* fields = block.if_object())
        pumping.push_back(start(suckAt(idIn(fields->if_contains("blockId")))));
  co_await engine::whenAll(std::move(pumping));
  const auto outlet =
      keptOnBlock(*stage_, idIn(pipe->if_contains("releaseBlockId")), "eff_goods_energy_pump_block");
  if (!outlet) co_return;
  outlet->setActive(false);
  co_await util::DelayDeactiveByEffectAlive(outlet, {}, true);
}

// Too many doubles: bars come down where the piece stands, and go again.
Routine SharedStatus::lockUpBriefly(int64_t playerID) {
  const ingame_main& main = stage_->main();
  bool isShown = false;
  co_await main.moment(DoublesOverdone{playerID, isShown});
  if (isShown) co_return;
  constexpr int32_t doublePrison = 2;
  const auto place = partOfBlock(*stage_, main.ExpectPlayer(playerID).CurrentBlockId(), "block_ani");
  if (!place || main.MapLogicInfo().prisonType != doublePrison) co_return;
  const auto cage = childFrom(*place, "double_prison", "Prefab/Map_Block/map_instance/rpg/BLOCK_PRISON");
  if (!cage) co_return;
  cage->setPosition({});
  cage->setActive(true);
  const auto front = util::GetComponent<engine::ClipPlayer>(*cage, "root/INGAME_OBJECT_PRISON_FRONT"),
             back = util::GetComponent<engine::ClipPlayer>(*cage, "root/INGAME_OBJECT_PRISON_BACK");
  for (const char* clip : {"ingame_object_prison_lock", "ingame_object_prison_unlock"})
    co_await util::WaitAnimations({{front, clip}, {back, clip}}, true);
  if (cage) cage->setActive(false);
}

Routine SharedStatus::markColor(int64_t playerID, int32_t blockId) {
  const BoardBlock* block = stage_->main().GetBlock(blockId);
  if (!block || block->Group() == -1) co_return;
  stage_->GetCharAlert(playerID)->OnShowAlert("INGAME_STATUS_ALERT_COLOR");
  co_await engine::seconds(0.5);
  for (const int32_t id : stage_->main().GetColorGroup(block->Group()))
    BlockBuffEffectAttacher::on(*stage_, id).StartSelectCityColorGroupBuffEffect();
  co_await engine::seconds(1);
  if (const auto alerts = stage_->GetCharAlert(playerID)) alerts->Off("INGAME_STATUS_ALERT_COLOR");
}

void SharedStatus::unmarkColor(int32_t blockId) const {
  const BoardBlock* block = stage_->main().GetBlock(blockId);
  if (!block || block->Group() == -1) return;
  for (const int32_t id : stage_->main().GetColorGroup(block->Group()))
    BlockBuffEffectAttacher::on(*stage_, id)
        .ClearBuffEffect(BUFF_TYPE::BFT_GUILD_RAID_SELECT_CITY_COLOR_GROUP);
}
