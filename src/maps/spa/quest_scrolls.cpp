// The hot spring hands out scrolls. A player keeps one, meets its quest and may then use what it promises.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_items.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

// Refused is never stored: such a notice only brings a toast. The states above taken stand for a
// quest that has been met, which cardOf relies on when it compares with >.
enum QuestState : int32_t { refused = -2, used = -1, taken = 1, cleared = 2, usable = 3, hindered = 99 };

// The defaults describe a player without a scroll, since used is neither cleared nor held.
struct Scroll {
  int32_t questId = -1, state = used, curCount = 0, pivotCount = 0;
  bool isCleared() const { return state == cleared || state == usable || state == hindered; }
  bool isHeld() const { return state == taken || isCleared(); }
};
struct Scrolls {
  std::map<int64_t, Scroll> byPlayer;
};

// Replaces the whole record, so no count of an earlier scroll lingers. A refusal leaves the scroll
// that is held as it was.
Routine Deferred_GC_SELECT_QUEST_NOTICE(ingame_main& main, P_GC_SELECT_QUEST_NOTICE p) {
  if (p._selectQuestState != refused && main.GetPlayer(p.playerID))
    main.notes<Scrolls>().byPlayer[p.playerID] = {p._selectQuestIndex, p._selectQuestState, p._curCount,
                                                  p._pivotCount};
  co_return;
}
const MatchHandler notice{Deferred_GC_SELECT_QUEST_NOTICE};

// Gives null for an id without a row, after logging it. offer leans on this to learn whether there
// is a second scroll to swap for.
const MAP_QUEST_DATA* rowOf(int32_t questId) {
  const MAP_QUEST_DATA* row = tables().GetMapQuestData(questId);
  if (!row) engine::logErrorOnce("there is no quest scroll " + std::to_string(questId));
  return row;
}

// The best of its kind is red.
bool isRed(int32_t questId) {
  // If the highest level of the group is 3, levels 1 and 2 are blue and 3 is red. An unknown id
  // comes out blue too.
  const MAP_QUEST_DATA* row = rowOf(questId);
  return row && row->_groupLevel >= tables().GetMapQuestGroupMaxLevelData(row->_group);
}
const char* iconOf(int32_t questId) { return isRed(questId) ? "spa/scroll_red" : "spa/scroll_blue"; }

// The state is passed in because a scroll on offer isn't in the notes yet. An id without a row
// still gives a card, with no title or text.
ThemeOption cardOf(int32_t questId, int32_t state) {
  const MAP_QUEST_DATA* row = rowOf(questId);
  return {.value = questId,
          .title = row ? text::of(row->titileStringKey.str()) : "",
          .text = row ? text::of(row->descStringKey.str()) : "",
          .icon = iconOf(questId),
          .note = state > taken ? text::of("quest_scroll_cleared") : ""};
}

// Shows the scrolls that the notes hold: the offer, a button for each player, the local player's
// panel and the scene of a scroll being used. The notes are written by the handler above; shown_
// only remembers what was last drawn, so that showButton can notice a change.
class QuestScrolls : public MatchTheme {
 public:
  void created() override;

 private:
  // Looking up a player who has no entry adds a default one, so this gives a valid reference for
  // any id. It stays valid as others are added, since a std::map doesn't move its entries.
  Scroll& scrollOf(int64_t playerID) const { return main().notes<Scrolls>().byPlayer[playerID]; }
  TimedChoice& choice() const { return TimedChoice::of(main(), "INGAME_quest_scroll"); }
  Choice pageOf(int32_t questId, int32_t state) const;
  void offer(const P_GC_SELECT_QUEST& p);
  void addButton(int64_t playerID);
  PanelContents panelOf(int64_t playerID);
  std::string refusalOf(const Scroll& scroll) const;
  void showButton(int64_t playerID);
  Routine showNotice(P_GC_SELECT_QUEST_NOTICE p);
  Routine ActiveScroll(int32_t questId);

  // The state here is the one last drawn, with hindered counted as cleared. NeedRefreshEffect asks
  // the next showButton for a flash, which uses it up.
  struct Shown {
    engine::Ref<ThemeButton> button;
    engine::Ref<ThemePanel> panel;
    int32_t state = used;
    bool NeedRefreshEffect = false;
  };
  std::map<int64_t, Shown> shown_;
  MatchStage::Place goUseQuestScroll_;
};
const Theme<QuestScrolls> registered{[](const ingame_main& main) {
  return main.GetBlock(BoardBlock::BT_SPA) || isMap(main, {MAP_ABILITY_TYPE::MAT_SPA});
}};

void QuestScrolls::created() {
  // Until the buttons are added here, showButton finds none for a player and returns without
  // drawing.
  main().showState.listen(*this, [this] {
    for (const auto& player : main()._players) addButton(player->PlayerID());
  });
  main().after<P_GC_SELECT_QUEST>(*this, &QuestScrolls::offer);
  // Every page has a single card, so the first card tells which scroll was kept, also after a
  // swap.
  main().after<P_GC_SELECT_QUEST_FIN>(*this, [this](const P_GC_SELECT_QUEST_FIN& p) {
    const ThemeOption* kept = choice().cards().at(0);
    start(choice().announce(kept ? kept->value : Choice::nothing));
    // The flash isn't played here but by the next showButton for this player.
    shown_[p.playerID].NeedRefreshEffect = true;
  });
  main().after<P_GC_SELECT_QUEST_NOTICE>(*this, &QuestScrolls::showNotice);
  // Once the dice are thrown, a usable or hindered scroll falls back to cleared, so that refusalOf
  // answers that it has to wait for the player's turn.
  main().before<P_GC_THROW_DICE>(*this, [this](const P_GC_THROW_DICE& p) {
    if (!main().IsLocalPlayer(p.playerID)) return;
    if (Scroll& scroll = scrollOf(p.playerID); scroll.isCleared()) scroll.state = cleared;
    showButton(p.playerID);
  });
}

// --- taking a scroll

Choice QuestScrolls::pageOf(int32_t questId, int32_t state) const {
  // Both pages of an offer are built here, so a swap changes nothing but the card. The card is
  // selected from the start, which gives the time-out something to take.
  return {
      .popupType = INGAME_POPUP_TYPE::SELECT_QUEST,
      .title = text::of("quest_scroll_title"),
      .hint = text::of(scrollOf(main().ViewerID()).isHeld() ? "quest_scroll_replaces" : "quest_scroll_hint"),
      .options = {cardOf(questId, state)},
      .seconds = main().MapLogicInfo().charmSelectTime,
      .atTimeOut = Choice::AtTimeOut::selected,
      .needsConfirming = true,
      .preselected = 0,
      .staysUntilAnnounced = true,
      .send = NetworkProcess::Send_CG_SELECT_QUEST};
}

// The first of the two scrolls is shown at once, the second only if the player asks for the swap.
// The waiting text and icon belong to the first page alone.
void QuestScrolls::offer(const P_GC_SELECT_QUEST& p) {
  main().ExpectPlayer(p.playerID);
  Choice first = pageOf(p._selectQuestIndex[0], p._selectQuestState[0]);
  first.waiting = text::of("quest_scroll_is_choosing", nameInColor(stage(), p.playerID));
  first.waitingIcon = "spa/scroll_empty";
  first.extraText = text::of("quest_scroll_change");
  // An index of -1 has no row, so no swap is offered. The message is captured by value because the
  // tap comes long after this call has returned.
  if (rowOf(p._selectQuestIndex[1]))
    first.extra = [this, p] { choice().turnPage(pageOf(p._selectQuestIndex[1], p._selectQuestState[1])); };
  choice().offer(p.playerID, std::move(first));
}

// --- keeping the scroll

void QuestScrolls::addButton(int64_t playerID) {
  // Only the local player's button gets a panel; the others' buttons just show whether a scroll is
  // held.
  Shown& shown = shown_[playerID];
  shown.button = ThemeButton::add(stage(), playerID, "spa/scroll_empty", "INGAME_BTN_SCROLL");
  if (!shown.button) return;
  const bool isMine = main().IsLocalPlayer(playerID);
  if (isMine) shown.panel = ThemePanel::add(stage(), shown.button, panelOf(playerID));
  // The tapped already there is copied into the new one, which puts a check in front of it. In
  // auto play the panel of a held scroll can't be toggled; without a scroll the tap goes through,
  // and refusalToOpen gives the reason.
  if (shown.panel)
    shown.button->tapped = [this, playerID, toggle = shown.button->tapped] {
      if (!main().IsAutoPlay || !scrollOf(playerID).isHeld()) toggle();
    };
  shown.button->isOn = [this, playerID, isMine] { return isMine && scrollOf(playerID).isCleared(); };
  showButton(playerID);
}

// The others see only its colour.
void QuestScrolls::showButton(int64_t playerID) {
  Shown& shown = shown_[playerID];
  if (!shown.button) return;
  const Scroll& scroll = scrollOf(playerID);
  const bool isMine = main().IsLocalPlayer(playerID);
  // The exchange stores the new state and yields the old one for the comparisons below. As
  // hindered counts as cleared, going from one to the other doesn't shut the panel.
  const int32_t before = std::exchange(shown.state, scroll.state == hindered ? cleared : scroll.state);
  if (shown.panel && before != shown.state) shown.panel->close();
  shown.button->show(isMine || scroll.isHeld());
  shown.button->setIcon(scroll.isHeld() ? iconOf(scroll.questId) : "spa/scroll_empty");
  // The owner sees progress such as 1/3 while the quest is under way; a cleared scroll has no
  // count.
  shown.button->setCount(
      isMine && scroll.state == taken ? text::format("{0}/{1}", scroll.curCount, scroll.pivotCount) : "");
  // The exchange stands first so that a requested flash is used up even when the quest was cleared
  // in the same step. Otherwise the button would flash again at the next redraw.
  if (std::exchange(shown.NeedRefreshEffect, false) || (isMine && before == taken && scroll.isCleared()))
    shown.button->flash();
}

// An empty text means that the scroll may be used now.
std::string QuestScrolls::refusalOf(const Scroll& scroll) const {
  if (!scroll.isHeld()) return text::of("need_take_quest");
  if (scroll.state == taken) return text::of("NEED_COMPLETE_QUEST");
  if (scroll.state == cleared) return text::of("USE_MY_TURN");
  // Only usable and hindered get this far. A hindered scroll gives its own reason if its row has
  // one, otherwise the general refusal, as does a scroll without a row.
  const MAP_QUEST_DATA* row = rowOf(scroll.questId);
  if (row && scroll.state == hindered && !row->scriptErrorStringKey.view().empty())
    return text::of(row->scriptErrorStringKey.str());
  return row && scroll.state == usable ? "" : text::of("theme_not_now");
}

PanelContents QuestScrolls::panelOf(int64_t playerID) {
  // The panel is made once, in addButton, so its closures look the scroll up by player each time
  // instead of holding a copy that later notices would leave behind.
  const auto items = [this, playerID]() -> std::vector<ThemeOption> {
    const Scroll& scroll = scrollOf(playerID);
    if (!scroll.isHeld()) return {};
    ThemeOption card = cardOf(scroll.questId, scroll.state);
    // cardOf leaves the note empty for a taken scroll, which makes room for the progress.
    if (scroll.state == taken) card.note = text::format("{0}/{1}", scroll.curCount, scroll.pivotCount);
    return {card};
  };
  return {.look = "INGAME_quest_scroll_select",
          .title = text::of("quest_scroll_title"),
          .items = items,
          .refusalToOpen =
              [this, playerID] { return scrollOf(playerID).isHeld() ? "" : text::of("need_take_quest"); },
          .use = {.refusal = [this, playerID] { return refusalOf(scrollOf(playerID)); },
                  .script = [](int32_t questId) { return *rowOf(questId)->_questScript; },
                  .pick = [this] { return picks::ofQuestScroll(main()); },
                  .send =
                      [](int32_t questId, Aim aim) {
                        NetworkProcess::Send_CG_USE_QUEST(questId, aim.blockId, aim.playerId);
                      }}};
}

// --- using the scroll

Routine QuestScrolls::showNotice(P_GC_SELECT_QUEST_NOTICE p) {
  // A refusal has changed nothing in the notes, so the button needs no redrawing.
  if (p._selectQuestState == refused)
    co_return MatchToasts::of(main()).ShowCommonToastPopup("hotspring_roll_use_error_title",
                                                           "hotspring_roll_use_error_desc", 2);
  // The button comes before the awaited scene: the notes already say used, so it shows the empty
  // icon while the scene plays.
  showButton(p.playerID);
  if (p._selectQuestState == used) co_await ActiveScroll(p._selectQuestIndex);
}

Routine QuestScrolls::ActiveScroll(int32_t questId) {
  const MAP_QUEST_DATA* row = rowOf(questId);
  if (!row) co_return;
  // The scene is created at the first use and kept, so its texts and icon are written anew for
  // each scroll.
  if (!goUseQuestScroll_)
    goUseQuestScroll_ = ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_quest_scroll_use");
  goUseQuestScroll_->setActive(true);
  writePart(goUseQuestScroll_, "lb_title", text::of(row->titileStringKey.str()));
  writePart(goUseQuestScroll_, "lb_reward", text::of(row->descStringKey.str()));
  showThemeIcon(*goUseQuestScroll_, iconOf(questId));
  SoundManager::PlayEffect("FX_Ingame_GiftGet");
  co_await util::DelayDeactiveByAnimation(goUseQuestScroll_,
                                          isRed(questId) ? "monkey_dance_red" : "monkey_dance");
}

}  // namespace
