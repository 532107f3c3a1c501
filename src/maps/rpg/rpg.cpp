// The heroes' road: a creature roams the board, forwards by day and backwards by night, and players find
// scrolls, of which each holds one at most.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "maps/rpg/direction_creature.h"
#include "maps/rpg/rpg_scenery.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/causes.h"
#include "match/core/map_model.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_items.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

struct RpgScroll {  // of the player at this device
  std::optional<int32_t> held;
};

Routine Deferred_GC_ACQUIRE_RPG_SCROLL(ingame_main& main, P_GC_ACQUIRE_RPG_SCROLL p) {
  constexpr int32_t none = -1;
  if (main.IsLocalPlayer(p.playerID))
    main.state<RpgScroll>().held = p._acquireId == none ? std::nullopt : std::optional(p._acquireId);
  co_return;
}
const MatchHandler acquire{Deferred_GC_ACQUIRE_RPG_SCROLL};

struct ScrollIsUsed {};  // a moment
void follow(ingame_main& main) {
  main.at<ScrollIsUsed>(main, [&main](ScrollIsUsed) { main.state<RpgScroll>() = {}; });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_RPG}, {follow}};

class Rpg : public MatchTheme {
 public:
  void created() override;
  std::optional<Routine> showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment) override;

 private:
  void addButton();
  PanelContents sheet() const;
  void showFound(const P_GC_ACQUIRE_RPG_SCROLL& p);
  Routine showCreature(int32_t blockId, bool isNight, bool warps);
  Routine warpTo(int32_t blockId) const;
  const std::optional<int32_t>& scroll() const { return main().state<RpgScroll>().held; }

  engine::Ref<ThemeButton> button_;
  engine::Ref<direction_creature> director_;
  bool isNight_ = false;
};
const Theme<Rpg> registered{MAP_ABILITY_TYPE::MAT_RPG};

void Rpg::created() {
  main().showState.listen(*this, &Rpg::addButton);
  main().before<P_GC_ACQUIRE_RPG_SCROLL>(*this, &Rpg::showFound);
}

// --- the scroll

void Rpg::addButton() {
  if (!main().IsLocalPlayer(main().ViewerID())) return;
  button_ = ThemeButton::add(stage(), main().ViewerID(), "rpg/scroll");
  if (!button_ || !ThemePanel::add(stage(), button_, sheet())) return;
  button_->isOn = [this] { return scroll().has_value(); };
  button_->tapped = [this, toggleSheet = button_->tapped] {
    if (scroll()) return toggleSheet();
    MatchToasts::of(main()).WaitAndShowToast("have_not_rpg_scroll_title", "have_not_rpg_scroll", 2);
  };
}

PanelContents Rpg::sheet() const {
  return {.look = "INGAME_RPG_SCROLL",
          .title = text::of("rpg_scroll_title"),
          .items = [this]() -> std::vector<ThemeOption> {
            if (!scroll()) return {};
            return {{.value = *scroll(),
                     .title = text::of("rpg_scroll_name"),
                     .text = text::of(text::format("rpg_map_scroll_desc_{0}", *scroll())),
                     .icon = "rpg/scroll"}};
          },
          .closesAt = PanelContents::ClosesAt::ownTurn,
          .status =
              [](PanelStep step) {
                if (step == PanelStep::opened) return "USING_RPG_SCROLL";
                return step == PanelStep::closed || step == PanelStep::aims ? "CLOSE_RPG_SCROLL" : "";
              },
          .use = {.isOncePerTurn = true, .send = [this](int32_t id, Aim) {
                    NetworkProcess::Send_CG_USE_RPG_SCROLL(id);
                    main().moment(ScrollIsUsed{});
                  }}};
}

void Rpg::showFound(const P_GC_ACQUIRE_RPG_SCROLL& p) {
  const std::string finder = main().ExpectPlayer(p.playerID).NickName();
  const auto alert = overBoard(stage(), "INGAME_ALERT_RPG_SCROLL");
  writePart(alert, "Label", text::of("get_rpg_scroll_alert_desc", finder));
  restart(util::DelayDeactive(alert, 1.5), "found");
  playClips(alert, "appear");
  if (!button_ || !main().IsLocalPlayer(p.playerID) || scroll()) return;
  button_->flash();
  SoundManager::PlayEffect("FX_Ingame_GiftGet");
}

// --- the creature

// The creature belongs on the block that has its buff. The value of the buff is below 0 by day.
std::optional<Routine> Rpg::showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment) {
  constexpr int32_t byScroll = cause::rpg(2);
  if (buff.buffType != BUFF_TYPE::BFT_CREATURE || moment == BuffMoment::removed) return {};
  if (!director_)
    director_ = direction_creature::JoinCreature(
        stage(), "Prefab/Map_Block/map_instance/rpg/INGAME_CREATURE_01", blockId);
  if (!director_) return {};
  if (moment == BuffMoment::resting) director_->putOn(blockId);
  return showCreature(blockId, buff.value >= 0, buff.causeType == byScroll);
}

Routine Rpg::showCreature(int32_t blockId, bool isNight, bool warps) {
  const auto creature = director_->creature();
  if (std::exchange(isNight_, isNight) != isNight) {
    start(RpgChangeMapBG(stage(), isNight));
    co_await PlayCreatureAni(creature, isNight ? "change_DtoN" : "change_NtoD", false);
  }
  if (creature->CurrentBlock != blockId)
    co_await (warps     ? warpTo(blockId)
              : isNight ? director_->OnMoveBackward(blockId)
                        : director_->OnMoveForward(blockId));
  start(PlayCreatureAni(creature, isNight ? "idle_N" : "idle_D", false));
}

Routine Rpg::warpTo(int32_t blockId) const {
  SoundManager::PlayEffect("FX_Ingame_Warp");
  co_await PlayCreatureAni(director_->creature(), "warp_open", false);
  director_->putOn(blockId);
  co_await playOnBlock(stage(), blockId, "eff_portal_scroll", "Effect/Prefab/map/");
  co_await PlayCreatureAni(director_->creature(), "warp_close", false);
}

}  // namespace
