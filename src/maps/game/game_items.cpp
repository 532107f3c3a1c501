// The arcade: its blocks hand out items. A player holds one at a time, and the others see only that they do.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_items.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/texture.h"

using engine::Routine;

namespace {

Routine Deferred_GC_GAME_MAP_GET_ITEM(ingame_main& main, P_GC_GAME_MAP_GET_ITEM p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->SetGameMapItem(p.gameMapDataID);
  co_return;
}
const MatchHandler getItem{Deferred_GC_GAME_MAP_GET_ITEM};

Routine Deferred_GC_GAME_MAP_USE_ITEM(ingame_main& main, P_GC_GAME_MAP_USE_ITEM p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->ClearGameMapItem();
  co_return;
}
const MatchHandler useItem{Deferred_GC_GAME_MAP_USE_ITEM};

const GAME_MAP_INFO* itemOf(int32_t id) {
  return data::firstWhere(DataManager::get()._gameMapInfos,
                          [id](const GAME_MAP_INFO& row) { return row.id == id; });
}

std::string pictureOf(std::string_view name) { return "Sprite/ingame_block_item/" + std::string(name); }

class GameItems : public MatchTheme {
 public:
  void created() override;

 private:
  void join(Player& player);
  PanelContents panelOf(const Player& player) const;
  void showItem(int64_t playerID);
  Routine showGain(P_GC_GAME_MAP_GET_ITEM p);
  Routine Play_GameMapItem(int32_t gameMapItemID, std::string aniName) const;

  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
  engine::Ref<ThemePanel> panel_;
};
const Theme<GameItems> registered{MAP_ABILITY_TYPE::MAT_GAME};

void GameItems::created() {
  main().showState.listen(*this, [this] {
    for (const auto& player : main()._players) join(*player);
  });
  main().after<P_GC_GAME_MAP_GET_ITEM>(*this, &GameItems::showGain);
  main().after<P_GC_GAME_MAP_USE_ITEM>(*this, [this](const P_GC_GAME_MAP_USE_ITEM& p) {
    showItem(p.playerID);
    return Play_GameMapItem(p.gameMapDataID, "ani_game_item_use");
  });
}

void GameItems::join(Player& player) {
  const int64_t id = player.PlayerID();
  const auto button = buttons_[id] = ThemeButton::add(stage(), id, "common/ico_gift");
  if (!button) return;
  if (main().IsLocalPlayer(id)) panel_ = ThemePanel::add(stage(), button, panelOf(player));
  if (main().IsWatcher()) button->isOn = [] { return false; };
  showItem(id);
}

PanelContents GameItems::panelOf(const Player& player) const {
  const auto items = [this, &player]() -> std::vector<ThemeOption> {
    const GAME_MAP_INFO* item = itemOf(player.GameMapItemID());
    if (!item) return {};
    const int32_t restriction = player.CanUseGameMapItem ? main().state<MapItemRestrictions>().restriction
                                                         : SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL;
    return {{.value = item->id,
             .title = text::of(item->titleStringKey.str()),
             .text = text::of(item->descStringKey.str()),
             .icon = pictureOf(item->resourcesPath.view()),
             .refusal = restrictionText(restriction, *item->useRestrictionList)}};
  };
  return {
      .look = "INGAME_BLOCKITEM_INFO",
      .title = text::of("game_item_title"),
      .items = items,
      .openStatus = "INGAME_STATUS_ALERT_ITEM_TRY",
      .script = [](int32_t id) { return *itemOf(id)->script; },
      .pick = picks::ofItem(SkillCardHud::EType::GameMapItem),
      .send = [](int32_t, Aim aim) { NetworkProcess::Send_CG_GAME_MAP_USE_ITEM(aim.blockId, aim.playerId); }};
}

void GameItems::showItem(int64_t playerID) {
  const Player* player = main().GetPlayer(playerID);
  if (!player || !buttons_[playerID]) return;
  ThemeButton& button = *buttons_[playerID];
  button.show(player->HasGameMapItem());
  const GAME_MAP_INFO* item = itemOf(player->GameMapItemID());
  if (item && (main().IsLocalPlayer(playerID) || main().IsWatcher()))
    button.setIcon(pictureOf(
        (item->buttonResourcesPath.view().empty() ? item->resourcesPath : item->buttonResourcesPath).view()));
}

Routine GameItems::showGain(P_GC_GAME_MAP_GET_ITEM p) {
  if (p.playerID == main().ViewerID()) {
    if (panel_) panel_->close();
    co_await Play_GameMapItem(p.gameMapDataID, "ani_game_item_get");
  }
  showItem(p.playerID);
}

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
