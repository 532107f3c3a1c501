#include "match/effects/shared_status.h"

#include <boost/json/parse.hpp>

#include "data/records/json_node.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/effects/player_marks.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "net/messages/match_talk.h"

using engine::Routine;

namespace {

const engine::ComponentClass<SharedStatus> registered{"SharedStatus"};
const MatchView<SharedStatus> matchView{1100};

// What an opponent is busy with is seen until it is over.
struct Occupation {
  std::string_view status, alert;
  bool isOver = false;
  bool toldToAll = false;  // also to whose status it is
};
constexpr Occupation occupations[] = {
    {"USING_RPG_SCROLL", "INGAME_STATUS_ALERT_USE_SCROLL"},
    {"CLOSE_RPG_SCROLL", "INGAME_STATUS_ALERT_USE_SCROLL", true, true},
    {"USING_SCHOOL_BADGE", "INGAME_STATUS_ALERT_USE_SCHOOL_BADGE"},
    {"CLOSE_SCHOOL_BADGE", "INGAME_STATUS_ALERT_USE_SCHOOL_BADGE", true},
    {"SELECTED_PIRATE_KNIFE", "INGAME_STATUS_ALERT_SKILL_TARGET_CITY", true},
    {"USING_POTION_RECIPE", "INGAME_STATUS_ALERT_USE_POTION_RECIPE"},
    {"CLOSE_POTION_RECIPE", "INGAME_STATUS_ALERT_USE_POTION_RECIPE", true},
    {"USING_WESTERN_SPECIAL_BLOCK", "INGAME_STATUS_ALERT_USE_WESTERN"},
    {"CLOSE_WESTERN_SPECIAL_BLOCK", "INGAME_STATUS_ALERT_USE_WESTERN", true},
};

// Of things that only some maps, cards or kinds of match have.
constexpr std::string_view ofOthers[] = {
    "SELECT_SUGAR_HIGH_OVER", "ACTIVE_LOAN_POWER",       "ITEM_SHIELD",
    "STORYMODE_PAUSE",        "SELECT_MAGIC_",           "SELECT_ICE_TARGET",
    "CIRCUS_TARGET_CITY",     "BFT_INSPIRATION_PASS_",   "POTION_STATE_DISABLE",
    "RPG_DOUBLE_OVER",        "SELECT_CITY_COLOR_GROUP", "EFFECT_SUCTION_PIPE_ACTIVE_"};

bool holds(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

constexpr std::string_view targets = "TRICKSTAR_TARGET_";

// The marked blocks in their order; none when the list cannot be read.
std::optional<std::vector<int32_t>> readTargets(std::string_view status) {
  boost::system::error_code error;
  const boost::json::value list =
      boost::json::parse(status.substr(status.find(targets) + targets.size()), error);
  if (error || !list.is_array()) return {};
  std::vector<int32_t> blocks;
  for (const data::JsonNode target : data::JsonNode(list).elements())
    if (target.isArray())
      if (const auto pair = target.elements(); !pair.empty()) blocks.push_back(pair.front().toInt());
  return blocks;
}

// "CAUSETYPE_254": the piece has slipped out of somebody's hands.
bool tellsOfEscape(std::string_view status) { return status.starts_with("CAUSETYPE_254"); }

}  // namespace

void SharedStatus::created() {
  _stage = object().get<MatchStage>();
  _stage->main().after<P_GC_SHARED_STATUS>(*this, &SharedStatus::tell);
}

Routine SharedStatus::tell(P_GC_SHARED_STATUS p) {
  const std::string status = p.status.str();
  const auto alerts = _stage->GetCharAlert(p.playerID);
  if (!alerts || holds(status, "ENERGY_CRYSTALS_") || holds(status, "GT_BIG_RED_BUTTON_")) co_return;
  const bool isMine = p.playerID == _stage->main().CurrentMyPlayerID;
  for (const Occupation& one : occupations) {
    if (status != one.status) continue;
    if (isMine && !one.toldToAll) co_return;
    if (one.isOver)
      alerts->Off(one.alert);
    else
      alerts->OnShowAlert(one.alert);
    co_return;
  }
  if (holds(status, targets)) {
    if (const auto blocks = readTargets(status))
      object().get<PlayerMarks>()->SetTrickStarTargets(p.playerID, *blocks);
    co_return;
  }
  if (std::ranges::any_of(ofOthers, [&](std::string_view part) { return holds(status, part); })) {
    engine::notBuilt("shared status of a theme");
    co_return;
  }

  // Who chooses somebody sees that without being told.
  if (isMine && holds(status, "INGAME_STATUS_ALERT_SKILL_TARGET_PLAYER")) co_return;
  alerts->OnShowAlert(status, 2.0f);
  if (status == "INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER") co_await engine::seconds(2);
  if (const auto effects = _stage->GetCharEffect(p.playerID); effects && tellsOfEscape(status))
    co_await effects->StartBuffEffect("eff_skill_Capture2_Fail", 0, {.aniStr = "eff_skill_Capture2_Fail"});
}
