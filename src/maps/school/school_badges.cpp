// At school players earn badges, and spend them on one of three favours a turn.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/lacking.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "maps/shared/told.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/block_filters.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "net/messages/map_school.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

struct SchoolBadges {
  std::map<int64_t, int32_t> ofPlayer;
};

Routine Deferred_GC_USE_SCHOOL_BADGE(ingame_main& main, P_GC_USE_SCHOOL_BADGE p) {
  for (size_t i = 0; i < p.PlayerId.size(); ++i)
    if (main.GetPlayer(p.PlayerId[i])) main.state<SchoolBadges>().ofPlayer[p.PlayerId[i]] = p.EnableCount[i];
  co_return;
}
const MatchHandler counts{Deferred_GC_USE_SCHOOL_BADGE};

// Why a count has changed. The favours are condition types of the map's abilities.
enum Change : int32_t { gained = 1, lost = 2, firstFavour = 86, lastFavour = 88 };

const MAP_ABILITY_INFO* rowOf(int32_t favour) {
  if (favour < firstFavour || favour > lastFavour) return nullptr;
  return tables().GetMapAbilityInfo(MAP_ABILITY_TYPE::MAT_SCHOOL, favour);
}

ThemeOption cardOf(const MAP_ABILITY_INFO& row) {
  return {.value = row.conditionType,
          .title = text::of(row.nameIndex.str()),
          .text = text::of(row.descIndex.str()),
          .icon = text::format("school/favour_{0}", row.conditionType - firstFavour + 1),
          .note = std::to_string(row.conditionValue1)};
}

class School : public MatchTheme {
 public:
  void created() override;

 private:
  void addButton(int64_t playerID);
  void putHandAway();
  PanelContents panelOf(int64_t playerID) const;
  std::vector<ThemeOption> favoursOf(int64_t playerID) const;
  void UpdateBadgeCount(int64_t playerID, int32_t count, int32_t state);
  void tellFavour(int64_t playerID, int32_t favour);
  Routine summon(P_GC_RUN_SCHOOL_BADGE p) const;
  int32_t badgesOf(int64_t playerID) const { return toldOf(main().state<SchoolBadges>().ofPlayer, playerID); }

  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
  engine::Ref<ThemePanel> panel_;
  engine::Pending favourShown_;
  bool isHandAway_ = false;
  BoardHold board_;
};
const Theme<School> registered{MAP_ABILITY_TYPE::MAT_SCHOOL};

void School::created() {
  main().showState.listen(*this, [this] {
    for (const auto& player : main()._players) addButton(player->PlayerID());
  });
  main().before<P_GC_USE_SCHOOL_BADGE>(*this, [this](const P_GC_USE_SCHOOL_BADGE& p) {
    for (size_t i = 0; i < p.PlayerId.size(); ++i) {
      UpdateBadgeCount(p.PlayerId[i], p.EnableCount[i], p.state[i]);
      tellFavour(p.PlayerId[i], p.state[i]);
    }
  });
  main().after<P_GC_RUN_SCHOOL_BADGE>(*this, &School::summon);
  const auto closePanel = [this](const auto&) {
    if (panel_) panel_->close();
  };
  main().before<P_GC_PREDICTION_SCHOOL_CLUB>(*this, closePanel);
  main().before<P_GC_SELECT_SCHOOL_CLUB_RESULT>(
      *this, [this, closePanel](const P_GC_SELECT_SCHOOL_CLUB_RESULT& p) {
        if (main().IsLocalPlayer(p.playerID) || main().IsLocalPlayer(p.predictionPlayerId)) closePanel(p);
      });
  main().OnIngameEvent.listen(*this, [this](int32_t event) {
    if (event == Define::INGAME_EVENT::THROW_DICE && panel_ && main().IsOwnerTurn()) putHandAway();
  });
  main().played.listen(*this, [this](const PACKET_GAME_BASE&) {
    if (!std::exchange(isHandAway_, false)) return;
    board_ = {};
    SkillCardHud::of(main())->HudVisible(true);
  });
}

// The hand is put away for as long as the player's own dice roll.
void School::putHandAway() {
  panel_->close();
  SkillCardHud::of(main())->HudVisible(false);
  board_ = BoardHold(main());
  isHandAway_ = true;
}

void School::addButton(int64_t playerID) {
  const auto button = ThemeButton::add(stage(), playerID, "school/badge", "INGAME_BTN_SCHOOL_BADGE");
  buttons_[playerID] = button;
  if (!button) return;
  button->setCount(badgesOf(playerID));
  button->isOn = [] { return false; };
  if (!main().IsLocalPlayer(playerID)) return;
  panel_ = ThemePanel::add(stage(), button, panelOf(playerID));
  // The others are told whenever the panel opens, also when its player only reads it out of turn.
  if (panel_)
    panel_->filled.listen(*this, [this] { SendOnceInTurn_CG_SHARED_STATUS(stage(), "USING_SCHOOL_BADGE"); });
}

PanelContents School::panelOf(int64_t playerID) const {
  PickOptions pick = picks::ofBadge();
  pick.isOver = [this] { return !isMyMoment(main()); };
  return {.look = "INGAME_POPUP_BADGE_SCHOOL",
          .title = text::of("school_badge_title"),
          .items = [this, playerID] { return favoursOf(playerID); },
          .hint = [this, playerID] { return text::of("school_badge_owned", badgesOf(playerID)); },
          .refusalToOpen =
              [this] {
                const bool isLate = isCardOrRollUnderWay(main()) || panel_->isUsedThisTurn();
                return isLate ? text::of("cannot_use_badge_alert_desc") : "";
              },
          .closesAt = PanelContents::ClosesAt::ownTurn,
          .status =
              [](PanelStep step) {
                return step == PanelStep::closed || step == PanelStep::aims ? "CLOSE_SCHOOL_BADGE" : "";
              },
          .use = {.isOncePerTurn = true,
                  .script = [](int32_t favour) { return *rowOf(favour)->scriptList; },
                  .pick = [pick] { return pick; },
                  .send = [](int32_t favour,
                             Aim aim) { NetworkProcess::Send_CG_USE_SCHOOL_BADGE(aim.playerId, favour); }}};
}

std::vector<ThemeOption> School::favoursOf(int64_t playerID) const {
  const bool hasCity =
      main().IsExistBlock([playerID](const BoardBlock& block) { return isCityOf(block, playerID); });
  std::vector<ThemeOption> favours;
  for (int32_t favour = firstFavour; favour <= lastFavour; ++favour) {
    const MAP_ABILITY_INFO* row = rowOf(favour);
    if (!row) continue;
    ThemeOption& card = favours.emplace_back(cardOf(*row));
    if (badgesOf(playerID) < row->conditionValue1) {
      card.refusal = text::of("lack_of_badge_alert_desc");
      card.note = lacking(card.note);
    } else if (favour != firstFavour && !hasCity) {
      card.refusal = text::of("cowking_error_1_desc");
    }
  }
  return favours;
}

void School::UpdateBadgeCount(int64_t playerID, int32_t count, int32_t state) {
  const auto found = buttons_.find(playerID);
  if (found == buttons_.end() || !found->second) return;
  ThemeButton& button = *found->second;
  button.setCount(count);
  if (state == gained) button.flash();
  if (state == lost && badgesOf(playerID) > 0) button.play("badge_lost");
}

// Who has just chosen the favour has seen it.
void School::tellFavour(int64_t playerID, int32_t favour) {
  const auto button = buttons_.find(playerID);
  const bool isNews = main().IsWatcher() || (main().IsLocalPlayer(playerID) && !main().IsOwnerTurn());
  const MAP_ABILITY_INFO* row = isNews ? rowOf(favour) : nullptr;
  if (!row || button == buttons_.end() || !button->second) return;
  ThemeOption card = cardOf(*row);
  card.note.clear();
  favourShown_ = start(TimedChoice::of(main(), "INGAME_POPUP_BADGE_SCHOOL_WATCHER")
                           .reveal(text::of("school_badge_title"), std::move(card)));
}

// The class president appears in the background, and then the block that the favour is for.
Routine School::summon(P_GC_RUN_SCHOOL_BADGE p) const {
  const auto president = stage()._goMapBG->find("effect/Summon_Leader");
  if (!president) co_return;
  co_await favourShown_;
  SoundManager::PlayEffect("FX_Skill_Character");
  president->setActive(true);
  co_await util::DelayDeactiveByAnimation(president, "WorldMap_School_Summon");
  if (stage().GetRegion(p.blockId)) co_await playOnBlock(stage(), p.blockId, "eff_Summon_block");
}

}  // namespace
