// Shows the charms: their offer, the blocks that carry one, and the button that wakes them. Any map may have
// them; only the ghost city and the castle have a look for them on the board.
#include "app/remembered.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "maps/ghost_city/charms.h"
#include "maps/ghost_city/ghost_city_scenery.h"
#include "maps/shared/charm_choice.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_panel.h"
#include "match/aiming/select_region.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/charm_rules.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/block_card_facts.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_offers.h"
#include "match/team_colors.h"
#include "net/messages/map_charms.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

constexpr int slot = 2;  // of a block's effects

// How a map presents its charms. One that sets no look of its own keeps these defaults, which
// still give the waking button an icon and a title.
struct CharmLook {
  std::string effects = {};  // how their names begin; empty: the board shows nothing
  std::string arrival = {};
  std::string icon = "ghost_city/talisman", title = "charm_wake_title";
  // Changes the background when charms wake; null leaves it alone.
  Routine (*haunting)(const MatchStage&) = nullptr;
};
// Icon and title are left out, as the defaults are already those of the talisman.
const ThemeTrait<CharmLook> talismans{{MAP_ABILITY_TYPE::MAT_GHOST_CITY},
                                      {.effects = "Effect/Prefab/map/eff_skill_Charm_",
                                       .arrival = "Effect/Prefab/map/eff_charm_start",
                                       .haunting = GhostCityChangeMapBG}};
const ThemeTrait<CharmLook> graves{{MAP_ABILITY_TYPE::MAT_CASTLE},
                                   {.effects = "Effect/Prefab/map/eff_skill_Grave_",
                                    .arrival = "Effect/Prefab/map/eff_Grave_start",
                                    .icon = "ghost_city/grave",
                                    .title = "grave_wake_title",
                                    .haunting = CastleChangeMapBG}};

// Null for a charm that the tables do not know.
const CHARM_DATA* rowOf(int32_t charmId) { return tables().GetCharmData(charmId); }

// The popup has room for one charm: the last one that the tables know.
void describe(popup_select_charm& popup, std::span<const int32_t> offered) {
  // Each known charm overwrites the one before. If none is known, the popup's text stays as it
  // was.
  for (const int32_t charmId : offered)
    if (const CHARM_DATA* row = rowOf(charmId))
      popup.describe(text::of(row->stringTitleIndex.str()), text::of(row->stringDescIndex.str()),
                     isSpecialCharm(*row));
}

// Draws from the record that the message handlers keep and changes it only in reset. Messages
// about charms reach it after those handlers, so the record is already up to date when it draws.
class CharmView : public MatchTheme {
 public:
  void created() override;
  // The server tells anew what lies on the blocks; how often they can be woken it says only after the next use.
  void reset(ingame_main& main) override { main.state<Charms>().attachCharmBlockMap.clear(); }
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  const Charms& charms() const { return main().state<Charms>(); }
  const CharmLook& look() const { return themeTrait<CharmLook>(main()); }
  Routine offer(P_GC_SELECT_CHARM_BLOCK p);
  void showWaiting(int64_t playerID);
  Routine showArrival(P_GC_ATTACH_CHARM_TO_BLOCK p);
  void showOnBlock(int32_t blockId) const;
  void play(int32_t blockId, const char* effect, buffEffect_control::How how) const;
  void showWaking(const P_GC_ACTIVE_CHARM& p);
  void CheckActiveCharm(const P_GC_ATTACHED_CHARM_STATE& p) const;
  void addButton();
  int32_t uses() const;
  void showCount() const;
  std::string refusal() const;

  // Tells who is choosing a block. It goes when the charm arrives or when the next turn begins.
  MatchStage::Place goWaitingSelectCharmBlockPopup_;
  // Empty for spectators and on maps that grant no wakings, so it is tested before each use.
  engine::Ref<ThemeButton> button_;
};
const Theme<CharmView> registered{[](const ingame_main&) { return true; }};

void CharmView::created() {
  // Charms may already lie on the board when it is first shown, as after a return to the match, so
  // the recorded ones are drawn here.
  main().showState.listen(*this, [this] {
    for (const auto& [blockId, charm] : charms().attachCharmBlockMap) showOnBlock(blockId);
    if (!main().IsWatcher() && main().MapLogicInfo().charmActiveCount > 0) addButton();
  });
  main().after<P_GC_SELECT_CHARM_BLOCK>(*this, &CharmView::offer);
  main().after<P_GC_REFRESH_SELECT_CHARM>(*this, [this](const P_GC_REFRESH_SELECT_CHARM& p) {
    // The popup may have closed before the new offer arrives. The cast then gives null and the
    // offer is ignored.
    const auto open = ingame_popup_manager::of(main()).GetActivePopup(INGAME_POPUP_TYPE::SELECT_CHARM);
    if (auto* popup = dynamic_cast<popup_select_charm*>(open.get())) describe(*popup, p.refreshCharmList);
  });
  main().after<P_GC_ATTACH_CHARM_TO_BLOCK>(*this, &CharmView::showArrival);
  main().after<P_GC_ATTACHED_CHARM_BLOCK_LIST>(*this, [this](const P_GC_ATTACHED_CHARM_BLOCK_LIST& p) {
    for (const auto& one : p.attachBlockList) showOnBlock(one.blockID);
  });
  main().after<P_GC_ACTIVE_CHARM>(*this, &CharmView::showWaking);
  main().after<P_GC_ATTACHED_CHARM_STATE>(*this, &CharmView::CheckActiveCharm);
  main().after<P_GC_CHARM_ACTIVE_COUNT>(*this, [this](const P_GC_CHARM_ACTIVE_COUNT&) { showCount(); });
  // The charm has already left the record, so the moment carries the block by itself.
  main().at<CharmWakes>(*this, [this](CharmWakes charm) { play(charm.blockId, "invoke", {}); });
  main().at<CharmLeaves>(*this, [this](CharmLeaves charm) {
    // The lasting mark was started without automatic clearing and has to be taken away before the
    // last effect plays in the same slot.
    stage().GetBlockEffect(charm.blockId)->ClearBuffEffect(slot);
    // The owner comes with the moment, because the record no longer has the charm to ask for its
    // colour.
    play(charm.blockId, "disappear", {.colorIndex = stage().GetColorIndex(charm.owner)});
  });
  // A player who lets the time pass lays no charm. Then the next turn ends the choice.
  main().at<TurnBegan>(*this, [this](const TurnBegan&) { items::hide(goWaitingSelectCharmBlockPopup_); });
  main().at<OpenChoicesEnd>(*this, [this](const OpenChoicesEnd&) {
    if (button_) showPart(button_->object(), "eff_active_btn", false);
  });
}

void CharmView::fillBlockInfo(const BlockCardOpens& opens) {
  const auto& attached = charms().attachCharmBlockMap;
  // A block without a charm leaves the facts as they are.
  if (const auto found = attached.find(opens.block.Id()); found != attached.end())
    opens.facts.charm = {found->second.charmId, found->second.owner,
                         isMap(main(), {MAP_ABILITY_TYPE::MAT_GHOST_CITY})};
}

// --- laying a charm

void CharmView::showWaiting(int64_t playerID) {
  showWaitingSign(goWaitingSelectCharmBlockPopup_, stage(),
                  text::of("charm_is_laying", nameInColor(stage(), playerID)));
  if (const auto alerts = stage().GetCharAlert(playerID)) {
    alerts->Off(choosingAlert);
    alerts->OnShowAlert(choosingAlert);
  }
}

// Asks the local player for a charm's block; for anyone else only the waiting sign appears. The
// message is held by value, since it is read again after the wait.
Routine CharmView::offer(P_GC_SELECT_CHARM_BLOCK p) {
  main().ExpectPlayer(p.playerID);
  if (!main().IsLocalPlayer(p.playerID)) co_return showWaiting(p.playerID);
  // The offer waits until both the automatic taking of a block and the crystal animation are over.
  co_await engine::until([this] {
    return main().notes<AutoGetBlock>()._isFinishAutoGetBlockByCharmBlock &&
           main().notes<MatchHolds>()._isFinishCrystalAnimation;
  });
  ingame_popup_manager& popups = ingame_popup_manager::of(main());
  // If the popup cannot be shown, the block can still be chosen below.
  if (auto* popup = popups.Show<popup_select_charm>(INGAME_POPUP_TYPE::SELECT_CHARM)) {
    popup->Show(
        {look().icon, stage().GetColorIndex(p.playerID), NetworkProcess::Send_CG_SELECT_REFRESH_CHARM});
    describe(*popup, p.selectCharmList);
  }
  // Collected after the wait, so that charms laid in the meantime count too. These blocks are
  // handed over as taken, since a second charm would replace the first in the record.
  SelectRegion::Blocks taken;
  for (const auto& [blockId, charm] : charms().attachCharmBlockMap) taken.push_back(blockId);
  object().get<SelectRegion>()->Show(p.ID, taken);
}

// Plays the arrival and then marks the block. The record has the charm from the start; only its
// picture waits.
Routine CharmView::showArrival(P_GC_ATTACH_CHARM_TO_BLOCK p) {
  // Sign and alert go before the check below, so that they do not stay when charm or block is
  // unknown.
  items::hide(goWaitingSelectCharmBlockPopup_);
  hideChoosingAlert(stage(), p.playerID);
  if (!rowOf(p.charmID) || !main().GetBlock(p.blockID)) co_return;
  // A map without an arrival effect skips this sound and the 2.8 seconds and marks the block at
  // once.
  if (!look().arrival.empty()) {
    const auto effect = childFrom(*stage()._particleEffectRoot, "eff_charm_start", look().arrival);
    buffEffect_control::color(*effect, stage().GetColorIndex(p.playerID), false);
    SoundManager::PlayEffect("FX_ghostcity_charmset");
    co_await util::DelayDeactive(effect, 2.8f);
  }
  SoundManager::PlayEffect("FX_ghostcity_charmset_2");
  // Looks the charm up again: if it was woken or detached during the wait, no mark is drawn.
  showOnBlock(p.blockID);
}

// Only the owner's side can tell a special charm from a normal one.
void CharmView::showOnBlock(int32_t blockId) const {
  // No charm on the block, or one that the tables do not know, draws nothing.
  const auto found = charms().attachCharmBlockMap.find(blockId);
  const CHARM_DATA* row =
      found == charms().attachCharmBlockMap.end() ? nullptr : rowOf(found->second.charmId);
  if (!row) return;
  const int64_t owner = found->second.owner;
  // The mark has to stay as long as the charm lies there, hence no automatic clearing. A special
  // charm of the other side looks "Normal" and so does not give itself away.
  play(blockId, isSpecialCharm(*row) && main().IsOnMySide(owner) ? "Special" : "Normal",
       {.bAutoClear = false,
        .colorIndex = stage().GetColorIndex(owner),
        .isDark = main().ExpectBlock(blockId).IsDark});
}

// The name is the look's beginning plus the effect: in the ghost city "Normal" becomes
// "Effect/Prefab/map/eff_skill_Charm_Normal". That is a whole path, so useFullPath is set for
// every caller. Without a look nothing plays, and the callers need not ask.
void CharmView::play(int32_t blockId, const char* effect, buffEffect_control::How how) const {
  how.useFullPath = true;
  if (!look().effects.empty())
    stage().GetBlockEffect(blockId)->StartBuffEffect(look().effects + effect, slot, std::move(how));
}

// --- waking the charms

void CharmView::showWaking(const P_GC_ACTIVE_CHARM& p) {
  if (look().haunting) start(look().haunting(stage()));
  SoundManager::PlayEffect("FX_ghostcity_active");
  if (!button_ || p.playerID != main().ViewerID()) return;
  // The handler has stored the new count already, so the button shows what is left.
  showCount();
  showPart(button_->object(), "eff_active_btn", false);
  SkillCardHud::of(main())->ProcessSkillCardActive();
}

// Lights the charms that could be woken now, and the button if there is at least one. With charms
// 3 and 5 of the local player on the board and only 3 in the message, the effect of 3 lights up,
// that of 5 goes dark, and the button glows.
void CharmView::CheckActiveCharm(const P_GC_ATTACHED_CHARM_STATE& p) const {
  bool isAnyReady = false;
  for (const auto& [blockId, charm] : charms().attachCharmBlockMap) {
    // Ready means named by the server, owned by the local player, and that player's turn by the
    // server's count.
    const bool isReady = std::ranges::count(p.activationCharmList, charm.charmId) > 0 &&
                         main().IsLocalPlayer(charm.owner) && charm.owner == main()._serverCurPlayerID;
    // Also called with false, to put out a charm that was ready before.
    if (!look().effects.empty())
      stage().GetBlockEffect(blockId)->ActiveChildBuffEffect(slot, look().effects + "Special", "eff_active",
                                                             isReady);
    // Stands outside the check of the look, so the button glows on maps that show nothing on the
    // board too.
    isAnyReady |= isReady;
  }
  if (button_) showPart(button_->object(), "eff_active_btn", isAnyReady);
}

void CharmView::addButton() {
  button_ = ThemeButton::add(stage(), main().ViewerID(), look().icon, "INGAME_BTN_CHARM");
  if (!button_) return;
  // The guide beside the button is for the first matches only, up to and including the limit.
  showPart(button_->object(), "guide",
           remembered::matchesWithCharmGuide <= UIDefine::MAX_SHOW_ACTIVE_CHARM_GUIDE);
  // Built on each call, so the note follows the count: with two wakings left it reads "x2".
  const auto card = [this]() -> std::vector<ThemeOption> {
    return {{.title = text::of("charm_wake_name"),
             .text = text::of("charm_wake_desc"),
             .icon = look().icon,
             .note = "x" + std::to_string(uses())}};
  };
  // The refusal and the card call back into this view, so it has to outlive the panel.
  ThemePanel::add(stage(), button_,
                  {.look = "SKILLCARD_CHARM",
                   .title = text::of(look().title),
                   .items = card,
                   .use = {.refusal = [this] { return refusal(); },
                           .send =
                               [](int32_t, Aim) {
                                 MatchServer::post(P_CG_ACTIVE_CHARM{._charmID = -1, ._blockID = -1});  // all
                               }}});
  showCount();
}

// All that the map grants, until the server has counted.
int32_t CharmView::uses() const {
  // Looked up by presence, not by value: a told 0 stays 0 and does not fall back to the map's
  // number.
  const auto told = charms().uses.find(main().ViewerID());
  return told != charms().uses.end() ? told->second : main().MapLogicInfo().charmActiveCount;
}

void CharmView::showCount() const {
  if (button_) button_->setCount(uses());
}

// Gives the first reason that applies, in this order; an empty text means that the charms may be
// woken.
std::string CharmView::refusal() const {
  const int64_t me = main().ViewerID();
  // True from the waking until the server has sent its count, so a quick second tap is refused
  // even with wakings left.
  if (handOf(main(), me).isCharmInUse)
    return restrictionText(SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL);
  if (uses() < 1) return text::of("toast_charm_count_zero_name");
  // The player must be on turn and still in the phase before skills.
  if (!isMyMoment(main()) || main().CurTurnPhase.get() != ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE)
    return text::of("Skill_1");
  // Charms of others do not count: with three on the board and none the player's own, the waking
  // is refused.
  if (std::ranges::none_of(charms().attachCharmBlockMap,
                           [me](const auto& on) { return on.second.owner == me; }))
    return text::of("charm_active_popup_nocharm");
  return "";
}

}  // namespace
