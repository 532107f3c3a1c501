// The four guardians: the ability on offer, the yellow dragon's choice, and the banner that tells of either.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/guardians/guardian_altar.h"
#include "maps/guardians/guardian_model.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/turn_dice.h"
#include "net/messages/map_guardians.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/sprite.h"

using engine::Routine;
using Model = GuardianModel;
using text::format;

namespace {

// What the yellow dragon can do.
enum Function : int32_t { robbery, swap, changeAbility, functions };
constexpr const char* functionIcons[] = {"guardians/robbery", "effects/swap", "guardians/change_ability"};

const GUARDIAN_ABILITY_DATA* abilityOf(int32_t id) { return tables().GuardianAbilityDatas.find(id); }

std::string iconOf(int32_t guardianType, bool isRare = false) {
  if (!Model::isGuardian(guardianType)) return {};
  return "guardians/" + GuardianAltar::nameOf(guardianType) + (isRare ? "_square" : "");
}

std::string filled(const std::string& key, const auto&... values) {
  return strings().GetSpecialString(key, values...);
}

// The two tiers of an ability have one name here.
std::string ConvertGuardianAbName(const GUARDIAN_ABILITY_DATA& row) {
  const int32_t tier = themeAbilitySeason(row.abilityId), guardian = Model::guardianOf(row.abilityId),
                number = themeAbilityStep(row.abilityId);
  const bool isListed =
      (tier == 1 || tier == 2) && Model::isGuardian(guardian) && (number == 1 || number == 2);
  return text::of(isListed ? format("4g_effect_name_toast_{0}", (guardian - 1) * 2 + number)
                           : row.name.str());
}

class Guardians : public MatchTheme {
 public:
  void created() override;

 private:
  const Model& model() const { return main().state<Model>(); }
  void Create4Guardian();
  PanelContents panelOf(int64_t playerID) const;
  std::vector<ThemeOption> abilitiesOf(int64_t playerID) const;

  TimedChoice& dragon() const { return TimedChoice::of(main(), "INGAME_POPUP_YELLOW_DRAGON"); }
  void offerFunctions(const P_GC_SELECT_BT_YELLOW_DRAGON& p);
  Choice guardiansFor(int64_t playerID, int32_t function) const;

  Routine ActiveYellowDragon(P_GC_SHOW_POPUP p);
  Routine ActiveGuardianAbility(P_GC_SHOW_POPUP p);
  Routine showBanner(std::string icon, std::string title, std::string text) const;
};
const Theme<Guardians> registered{MAP_ABILITY_TYPE::MAT_4GUARDIAN, MAP_ABILITY_TYPE::MAT_4GUARDIAN_EX};

void Guardians::created() {
  using Kind = P_GC_SHOW_POPUP::EPopup;
  object().add<GuardianAltar>();
  main().showState.listen(*this, &Guardians::Create4Guardian);
  main().after<P_GC_SELECT_BT_YELLOW_DRAGON>(*this, &Guardians::offerFunctions);
  onServerPopup(main(), Kind::GuardianYellowDragon, *this, &Guardians::ActiveYellowDragon);
  onServerPopup(main(), Kind::GaurdianUseAbility, *this, &Guardians::ActiveGuardianAbility);
}

// --- the ability on offer

void Guardians::Create4Guardian() {
  for (const auto& player : main()._players) {
    const int64_t id = player->PlayerID();
    if (!main().IsLocalPlayer(id)) continue;
    const auto button = ThemeButton::add(stage(), id, "guardians/change_ability");
    if (button) ThemePanel::add(stage(), button, panelOf(id));
  }
}

PanelContents Guardians::panelOf(int64_t playerID) const {
  return {
      .look = "INGAME_POPUP_GUARDIAN",
      .title = text::of("guardian_ab_title"),
      .items = [this, playerID] { return abilitiesOf(playerID); },
      .hint = [] { return text::of("4g_effect_title_1"); },
      .refusalToOpen =
          [this, playerID] { return abilitiesOf(playerID).empty() ? text::of("guardian_ab_none") : ""; },
      .closesAt = PanelContents::ClosesAt::anyTurn,
      .use = {.refusal = [this] { return mayStillRoll(main()) ? "" : text::of("8th_effect_popup_desc_5"); },
              .worksDuringCard = true,
              .script = [](int32_t id) { return *abilityOf(id)->scriptList; },
              .pick = [] { return PickOptions::ofMapAbility(SkillCardHud::EType::ClockWork); },
              .endsWithPopups = true,
              .send =
                  [](int32_t id, Aim aim) {
                    NetworkProcess::Send_CG_USE_GUARDIAN_ABILITY(id, aim.blockId, aim.playerId);
                  }}};
}

// The current one and the next; none until the server has named both.
std::vector<ThemeOption> Guardians::abilitiesOf(int64_t playerID) const {
  static constexpr const char* colors[] = {"C1251B", "6740AF", "40AF74", "4067AF"};
  std::vector<ThemeOption> both;
  if (model().currentAbilityId < 1 || model().nextAbilityId < 1) return both;
  for (const int32_t id : {model().currentAbilityId, model().nextAbilityId}) {
    const GUARDIAN_ABILITY_DATA* row = abilityOf(id);
    if (!row) {
      engine::logErrorOnce(format("guardian infoid {0} none", id));
      break;
    }
    const int32_t guardian = Model::guardianOf(id);
    const int32_t points = model().GetUserGuardianPoint(main(), playerID, guardian);
    both.push_back(
        {.value = id,
         .title = text::of(row->name.str()),
         .text = text::of(row->description.str()),
         .icon = iconOf(guardian, row->rare != 0),
         .note = Model::isGuardian(guardian)
                     ? format("[{0}]{1}[-][765113]/{2}[-]", colors[guardian - 1], points, row->cost)
                     : "",
         .refusal = !both.empty()        ? text::of("4g_effect_next")
                    : points < row->cost ? text::of("4g_effect_title_2")
                                         : restrictionText(main().state<MapItemRestrictions>().restriction,
                                                           *row->useRestriction)});
  }
  return both;
}

// --- the yellow dragon

// When the time is over, what is marked is sent, with or without a guardian.
void Guardians::offerFunctions(const P_GC_SELECT_BT_YELLOW_DRAGON& p) {
  const int64_t playerID = p.playerID;
  if (!main().GetPlayer(playerID)) return;
  std::vector<ThemeOption> options;
  for (int32_t function = robbery; function < functions; ++function)
    options.push_back({.value = function,
                       .title = text::of(format("oryu_effect_name_{0}", function + 1)),
                       .text = text::of(format("oryu_effect_desc_{0}", function + 1)),
                       .icon = functionIcons[function]});
  dragon().offer(
      playerID,
      {.popupType = INGAME_POPUP_TYPE::YELLOW_DRAGON_SELECT,
       .title = text::of("oryu_popup"),
       .hint = text::of("oryu_popup_hint"),
       .options = std::move(options),
       .atTimeOut = Choice::AtTimeOut::selected,
       .needsConfirming = true,
       .preselected = robbery,
       .alert = "INGAME_STATUS_ALERT_SELECT_BT_YELLOW_DRAGON",
       .send = [](int32_t function) { NetworkProcess::Send_CG_SELECT_BT_YELLOW_DRAGON(function, 0); },
       .leadsOn =
           [this, playerID](int32_t function) {
             if (function != changeAbility) dragon().turnPage(guardiansFor(playerID, function));
             return function != changeAbility;
           }});
}

Choice Guardians::guardiansFor(int64_t playerID, int32_t function) const {
  std::vector<ThemeOption> options;
  for (int32_t type = 1; type <= Model::guardians; ++type) {
    const std::string name = util::ConvertToGuardianTypeString(type);
    const int32_t points = model().GetUserGuardianPoint(main(), playerID, type);
    options.push_back({.value = type,
                       .title = name,
                       .text = text::of("4g_points_held", points),
                       .icon = iconOf(type),
                       .hint = function == swap ? filled("change_guardian_power", name, points)
                                                : filled("steal_guardian_power", name)});
  }
  return {.popupType = INGAME_POPUP_TYPE::YELLOW_DRAGON_SELECT,
          .title = text::of(format("select_guardian_popup_{0}", function)),
          .hint = text::of("yellow_dragon_select_desc"),
          .options = std::move(options),
          .atTimeOut = Choice::AtTimeOut::selected,
          .needsConfirming = true,
          .send = [function](int32_t type) {
            NetworkProcess::Send_CG_SELECT_BT_YELLOW_DRAGON(function, type == Choice::nothing ? 0 : type);
          }};
}

// --- the banner

Routine Guardians::ActiveYellowDragon(P_GC_SHOW_POPUP p) {
  dragon().dismiss();
  const std::string name = util::ConvertToGuardianTypeString(p.arg2);
  if (p.arg1 == robbery) {
    co_await showBanner(functionIcons[robbery], filled("steal_power_toast_title", name),
                        format("{0} (+{1})", filled("steal_guardian_power", name), p.arg3));
  } else if (p.arg1 == swap) {
    co_await showBanner(functionIcons[swap], filled("change_power_toast_title", name),
                        filled("change_guardian_power_value", name, p.arg3, p.arg4));
  } else if (p.arg1 == changeAbility) {
    const auto *before = abilityOf(p.arg2), *after = abilityOf(p.arg3);
    std::string change;
    if (before && after)
      change =
          filled("change_guardian_effect", ConvertGuardianAbName(*before), ConvertGuardianAbName(*after));
    co_await showBanner(functionIcons[changeAbility], text::of("change_effect_toast_title"), change);
  } else {
    engine::logError(format("the yellow dragon has no function {0}", p.arg1));
  }
}

Routine Guardians::ActiveGuardianAbility(P_GC_SHOW_POPUP p) {
  if (const GUARDIAN_ABILITY_DATA* row = abilityOf(p.arg1))
    co_await showBanner(iconOf(Model::guardianOf(p.arg1)), text::of(row->name.str()),
                        text::of(row->description.str()));
}

Routine Guardians::showBanner(std::string icon, std::string title, std::string text) const {
  const auto banner = overBoard(stage(), "INGAME_POPUP_RESULT_DRAGON");
  banner->findDeep("emblem")->get<widget::Sprite>()->set(icon);
  writePart(banner, "text_title", title);
  writePart(banner, "text_sub", text);
  banner->setActive(true);
  playClips(banner->find("main"), "ingame_alert_in");
  SoundManager::PlayEffect("FX_Skill_Character");
  co_await util::DelayDeactive(banner, 1.5f);
}

}  // namespace
