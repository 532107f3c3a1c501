// The arcade: its blocks hand out items. A player holds one at a time. The other players see only that they
// do, and spectators see which.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/settings/mode_settings.h"
#include "data/tables/data_manager.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/map_model.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_facts.h"
#include "net/messages/map_items.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/texture.h"

using engine::Routine;

namespace {

// What the match remembers of each player's item; an id of -1 means none.
struct FoundItem {
  int32_t _gameMapItemID = -1;
  // Set when the player is given a turn and cleared by the use of an item. One found after that
  // use has to wait for the next turn.
  bool CanUseGameMapItem = false;
};
// A player not met before gets a fresh entry here, which reads as holding nothing.
FoundItem& foundBy(const ingame_main& main, int64_t playerID) {
  return main.notes<std::map<int64_t, FoundItem>>()[playerID];
}

Routine Deferred_GC_GAME_MAP_GET_ITEM(ingame_main& main, P_GC_GAME_MAP_GET_ITEM p) {
  // Only the id changes. The right to use it stays as the last turn or use left it.
  foundBy(main, p.playerID)._gameMapItemID = p.gameMapDataID;
  co_return;
}
const MatchHandler getItem{Deferred_GC_GAME_MAP_GET_ITEM};

Routine Deferred_GC_GAME_MAP_USE_ITEM(ingame_main& main, P_GC_GAME_MAP_USE_ITEM p) {
  // Clears the item and the right to use it together.
  foundBy(main, p.playerID) = {};
  co_return;
}
const MatchHandler useItem{Deferred_GC_GAME_MAP_USE_ITEM};

void follow(ingame_main& main) {
  main.before<P_GC_GIVE_TURN>(
      main, [&main](const P_GC_GIVE_TURN& p) { foundBy(main, p.toId).CanUseGameMapItem = true; });
}
// This keeps the record itself, apart from the view below, which only reads it.
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_GAME}, {follow}};

// Null for an id without a row, such as the -1 of a player with no item.
const GAME_MAP_INFO* itemOf(int32_t id) {
  return data::firstWhere(tables()._gameMapInfos, [id](const GAME_MAP_INFO& row) { return row.id == id; });
}

std::string pictureOf(std::string_view name) { return "Sprite/ingame_block_item/" + std::string(name); }

// Shows the recorded items: a button for each player, a panel for the local one, and an alert when
// an item is found or used. The handlers above have changed the record by the time the view
// reacts, so showItem can draw from it.
class GameItems : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  void join(const Player& player);
  PanelContents panelOf(const Player& player) const;
  void showItem(int64_t playerID);
  Routine showGain(P_GC_GAME_MAP_GET_ITEM p);
  Routine Play_GameMapItem(int32_t gameMapItemID, std::string aniName) const;

  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
  // Stays empty for a spectator without a local player, so it is tested before use.
  engine::Ref<ThemePanel> panel_;
};
const Theme<GameItems> registered{MAP_ABILITY_TYPE::MAT_GAME};

void GameItems::created() {
  // The buttons are drawn from the record, so items held before the board was shown appear as
  // well.
  main().showState.listen(*this, [this] {
    for (const auto& player : main()._players) join(*player);
  });
  main().after<P_GC_GAME_MAP_GET_ITEM>(*this, &GameItems::showGain);
  // The record is already empty here, so showItem hides the button, and the alert has to take the
  // item's id from the message.
  main().after<P_GC_GAME_MAP_USE_ITEM>(*this, [this](const P_GC_GAME_MAP_USE_ITEM& p) {
    showItem(p.playerID);
    return Play_GameMapItem(p.gameMapDataID, "ani_game_item_use");
  });
}

// Sets the explanation of the two arcade block types and leaves other blocks' facts untouched.
void GameItems::fillBlockInfo(const BlockCardOpens& opens) {
  const GameMapSo& settings = util::LoadSo<GameMapSo>();
  if (opens.block.BlockType() == BoardBlock::BT_GOOD_GAME)
    opens.facts.explanation = settings.BT_GOOD_GAME_BLOCK_INFO_STRING_KEY;
  if (opens.block.BlockType() == BoardBlock::BT_BAD_GAME)
    opens.facts.explanation = settings.BT_BAD_GAME_BLOCK_INFO_STRING_KEY;
}

void GameItems::join(const Player& player) {
  const int64_t id = player.PlayerID();
  const auto button = ThemeButton::add(stage(), id, "common/ico_gift");
  // The button can be missing; the empty reference is stored all the same, and showItem tests it.
  buttons_[id] = button;
  if (!button) return;
  if (main().IsLocalPlayer(id)) panel_ = ThemePanel::add(stage(), button, panelOf(player));
  // A spectator sees the button but cannot use it.
  if (main().IsWatcher()) button->isOn = [] { return false; };
  showItem(id);
}

// Describes the panel by functions that read the record when they are called, so it need not be
// rebuilt when the item changes. They hold the player by reference, who must therefore outlive the
// panel.
PanelContents GameItems::panelOf(const Player& player) const {
  const auto items = [this, &player]() -> std::vector<ThemeOption> {
    const FoundItem& found = foundBy(main(), player.PlayerID());
    const GAME_MAP_INFO* item = itemOf(found._gameMapItemID);
    if (!item) return {};
    // Without the right from a turn the refusal is that of a skill already used. With it, the
    // map's current restriction is weighed against the item's own list.
    const int32_t restriction = found.CanUseGameMapItem ? main().state<MapItemRestrictions>().restriction
                                                        : SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL;
    return {{.value = item->id,
             .title = text::of(item->titleStringKey.str()),
             .text = text::of(item->descStringKey.str()),
             .icon = pictureOf(item->resourcesPath.view()),
             .refusal = restrictionText(restriction, *item->useRestrictionList)}};
  };
  // `script` needs an id that has a row, as the value of an option made above has. `send` leaves
  // the item out and passes only the block and player aimed at, which is enough as a player holds
  // one item.
  return {
      .look = "INGAME_BLOCKITEM_INFO",
      .title = text::of("game_item_title"),
      .items = items,
      .status =
          [this](PanelStep step) {
            // The hint to try the item comes only on opening, and only if it can be used right
            // then.
            const bool isTold = step == PanelStep::opened && panel_->hasUsableItem();
            return isTold ? "INGAME_STATUS_ALERT_ITEM_TRY" : "";
          },
      .use = {.worksDuringCard = true,
              .script = [](int32_t id) { return *itemOf(id)->script; },
              .pick = [] { return picks::ofItem(SkillCardHud::EType::GameMapItem); },
              .send = [](int32_t,
                         Aim aim) { NetworkProcess::Send_CG_GAME_MAP_USE_ITEM(aim.blockId, aim.playerId); }}};
}

void GameItems::showItem(int64_t playerID) {
  const int32_t itemID = foundBy(main(), playerID)._gameMapItemID;
  if (!buttons_[playerID]) return;
  ThemeButton& button = *buttons_[playerID];
  button.show(itemID != -1);
  const GAME_MAP_INFO* item = itemOf(itemID);
  // For the other players the button keeps its gift picture, which tells that there is an item but
  // not which. An item without a picture of its own for the button uses its general one.
  if (item && (main().IsLocalPlayer(playerID) || main().IsWatcher()))
    button.setIcon(pictureOf(
        (item->buttonResourcesPath.view().empty() ? item->resourcesPath : item->buttonResourcesPath).view()));
}

// The viewer's panel is closed first, since it may show the former item, and the button changes
// only after the alert. For anyone else it changes at once. The message is held by value because
// it is read after the wait.
Routine GameItems::showGain(P_GC_GAME_MAP_GET_ITEM p) {
  if (p.playerID == main().ViewerID()) {
    if (panel_) panel_->close();
    co_await Play_GameMapItem(p.gameMapDataID, "ani_game_item_get");
  }
  showItem(p.playerID);
}

// Gain and use share one alert and differ in the motion named by aniName. An unknown item is
// logged and shows nothing. The alert is switched off at the end, not destroyed.
Routine GameItems::Play_GameMapItem(int32_t gameMapItemID, std::string aniName) const {
  const GAME_MAP_INFO* item = itemOf(gameMapItemID);
  if (!item) co_return engine::logError("the map has no item " + std::to_string(gameMapItemID));
  const auto alert =
      childFrom(*stage()._uiPopupPanel, "INGAME_ALERT_BLOCKITEM", "Prefab/INGAME_ALERT_BLOCKITEM");
  alert->setActive(true);
  alert->find("Use_info/ICON")->get<widget::Texture>()->setPath(pictureOf(item->resourcesPath.view()));
  writePart(alert, "text_01", text::of(item->alertTitleStringKey.str()));
  writePart(alert, "text_02", text::of(item->alertDescStringKey.str()));
  SoundManager::PlayEffect("FX_Ingame_GiftGet");
  co_await util::WaitAnimation(alert, aniName);
  alert->setActive(false);
}

}  // namespace
