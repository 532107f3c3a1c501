// The clockwork map: its messages on the board, and the button behind which a player's weapons lie.
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/clockwork/clockwork_alert.h"
#include "maps/clockwork/clockwork_board.h"
#include "maps/clockwork/clockwork_model.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/told.h"
#include "match/board/match_stage.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_dice.h"
#include "match/popups/block_card_facts.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"

using engine::Routine;

namespace {

struct Gain {
  int32_t team, ability;
  bool operator==(const Gain&) const = default;
};

class Clockwork : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  const ClockworkModel& model() const { return main().state<ClockworkModel>(); }
  const CLOCKWORK_ABILITY_DATA* abilityOf(int32_t id) const;  // of the map's season
  void Create8th();
  PanelContents panelOf(int64_t playerID) const;
  std::vector<ThemeOption> weaponsOf(int64_t playerID) const;
  void showWeaponCounts();
  std::vector<Gain> gainsOf(const P_GC_UPDATE_MAT_ABILITY& p) const;
  Routine showGains(P_GC_UPDATE_MAT_ABILITY p);
  Routine ShowClockWorkUseAbility(P_GC_SHOW_POPUP p);

  engine::Ref<ClockworkBoard> board_;
  engine::Ref<ClockworkAlert> alert_;
  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
  std::vector<engine::Ref<ThemePanel>> panels_;
};
const Theme<Clockwork> registered{MAP_ABILITY_TYPE::MAT_8TH, MAP_ABILITY_TYPE::MAT_8TH_EX};

void Clockwork::created() {
  board_ = object().add<ClockworkBoard>();
  alert_ = object().add<ClockworkAlert>();
  main().showState.listen(*this, &Clockwork::Create8th);
  main().after<P_GC_UPDATE_MAT_INFO>(*board_, &ClockworkBoard::CoChangeMatColor);
  main().after<P_GC_UPDATE_MAT_ABILITY>(*this, &Clockwork::showGains);
  main().after<P_GC_EFFECT_SCRIPT>(*this, [this](const P_GC_EFFECT_SCRIPT& p) {
    if (p._effectType == Define::EFFECT_SCRIPT_TYPE::EFFECT_MAT_TURN_END_BUFF && main().GetPlayer(p.playerID))
      board_->glowMatsOf(p.playerID);
  });
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Map8th, *this, &Clockwork::ShowClockWorkUseAbility);
}

void Clockwork::fillBlockInfo(const BlockCardOpens& opens) {
  opens.facts.clockworkAbility = model()._clockworkAbility;
  if (opens.block.BlockType() == BoardBlock::BT_MAT_TOWER && model()._clockworkAbility.empty())
    alert_->ShowClockWorkMessage(text::of("8th_effect_popup_no_have"));
}

const CLOCKWORK_ABILITY_DATA* Clockwork::abilityOf(int32_t id) const {
  const int32_t season = mapAbilityOf(main()) == MAP_ABILITY_TYPE::MAT_8TH ? 1 : 2;
  return themeAbilitySeason(id) == season ? tables()._clockworkAbilities.find(id) : nullptr;
}

// --- the weapons

void Clockwork::Create8th() {
  board_->Init(stage());
  alert_->Init(stage());
  // The cancel button's usual place is on the mats, which can be aimed at.
  if (const auto cancel = stage()._uiRoot->findDeep("btn_SkillCancel")) cancel->setPosition({365, -181, 0});
  for (const auto& player : main()._players) {
    const int64_t id = player->PlayerID();
    if (!main().IsLocalPlayer(id) && !main().IsWatcher()) continue;
    const auto button = ThemeButton::add(stage(), id, "ingame/icon_sword_wand_8th");
    if (!button) continue;
    if (main().IsWatcher()) {
      button->isOn = [] { return false; };
      continue;
    }
    buttons_[id] = button;
    panels_.push_back(ThemePanel::add(stage(), button, panelOf(id)));
  }
  showWeaponCounts();
}

PanelContents Clockwork::panelOf(int64_t playerID) const {
  return {
      .look = "INGAME_POPUP_CLOCKWORK",
      .title = text::of("8th_effect_popup_title"),
      .items = [this, playerID] { return weaponsOf(playerID); },
      .hint = [] { return text::of("8th_effect_popup_desc_1"); },
      .refusalToOpen =
          [this] { return model()._clockworkAbility.empty() ? text::of("8th_effect_popup_no_have") : ""; },
      .closesAt = PanelContents::ClosesAt::anyTurn,
      .use = {.refusal = [this] { return mayStillRoll(main()) ? "" : text::of("8th_effect_popup_desc_5"); },
              .worksDuringCard = true,
              .script = [this](int32_t id) { return *abilityOf(id)->scriptList; },
              .pick = [] { return PickOptions::ofMapAbility(SkillCardHud::EType::ClockWork); },
              .endsWithPopups = true,
              .send =
                  [this](int32_t id, Aim aim) {
                    NetworkProcess::Send_CG_USE_CLOCKWORK_ABILITY(id, aim.blockId, aim.playerId);
                    board_->ActiveMatTowerAbility(ClockworkModel::kindOf(id), "ingame_8th_block_active");
                  }}};
}

// Where the player has no weapon yet, the one that is in play is shown.
std::vector<ThemeOption> Clockwork::weaponsOf(int64_t playerID) const {
  std::vector<ThemeOption> weapons;
  for (size_t i = 0; i < model()._clockworkAbility.size(); ++i) {
    const auto [ownId, count] = toldOf(model()._ownClockWorkAbility, playerID)[i];
    const CLOCKWORK_ABILITY_DATA* row = abilityOf(ownId >= 1 ? ownId : model()._clockworkAbility[i]);
    const int32_t kind = row ? ClockworkModel::kindOf(row->abilityId) : 0;
    if (!row || kind >= Define::CLOCKWORK_ABILITY_TYPE::MAX) continue;
    weapons.push_back({.value = row->abilityId,
                       .title = text::of(row->name.str()),
                       .text = text::of(row->description.str()),
                       .icon = ClockworkModel::icons[kind],
                       .note = std::to_string(count),
                       .refusal = count < 1 ? text::of("do_not_gain_ability")
                                            : restrictionText(model().UseState[kind], *row->useRestriction)});
  }
  return weapons;
}

void Clockwork::showWeaponCounts() {
  for (const auto& [id, button] : buttons_) {
    int64_t held = 0;
    for (const auto& slot : toldOf(model()._ownClockWorkAbility, id)) held += std::max(slot.count, 0);
    button->setCount(held > 0 ? std::to_string(held) : "");
  }
}

// Team by team, and each weapon once, however many of the team's players have found it.
std::vector<Gain> Clockwork::gainsOf(const P_GC_UPDATE_MAT_ABILITY& p) const {
  using Ability = Define::CLOCKWORK_ABILITY_TYPE;
  std::vector<Gain> gains;
  for (const MAT_ABILITY_DATA& player : p.matAbilityData)
    for (const int slot : {Ability::DAGGER, Ability::WAND}) {  // the others are not for everybody to know
      const Gain gain{board_->teamIndexOf(player.playerId), player.abilityIds[slot]};
      if (player.isGain[slot] && gain.team >= 0 && std::ranges::count(gains, gain) == 0)
        gains.push_back(gain);
    }
  if (!gains.empty())
    std::ranges::stable_partition(gains,
                                  [first = gains[0].team](const Gain& gain) { return gain.team == first; });
  return gains;
}

Routine Clockwork::showGains(P_GC_UPDATE_MAT_ABILITY p) {
  showWeaponCounts();
  const std::vector<Gain> gains = gainsOf(p);
  if (gains.empty()) co_return;
  for (const auto& panel : panels_)
    if (panel) panel->close();
  for (const auto& [team, ability] : gains) {
    co_await board_->coActiveMatTowerAbility(ability);
    co_await alert_->CoShowClockWorkGetAbility(team, ability, "8th_toast_get_weapon");
  }
}

Routine Clockwork::ShowClockWorkUseAbility(P_GC_SHOW_POPUP p) {
  return alert_->CoShowClockWorkGetAbility(board_->teamIndexOf(p.playerID), p.arg1, "8th_toast_use_weapon");
}

}  // namespace
