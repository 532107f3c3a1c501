// The brewery: each side gathers what grows along the four sides of the board, and brews one of its four
// recipes a turn.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "maps/shared/lacking.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/causes.h"
#include "match/core/held_cards.h"
#include "match/core/map_model.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_magic.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

constexpr int32_t lines = 4;  // of the board; each has its material

// The stock and the recipes of the side that plays at this device.
struct Brewery {
  std::array<int32_t, 4> recipes{101, 102, 103, 104};
  std::map<int32_t, int32_t> stock;  // by material
  int32_t DisableTurnCount = 0;

  int32_t countOf(int32_t itemId) const { return stock.contains(itemId) ? stock.at(itemId) : 0; }
  bool CheckMaterial(int32_t abilityId) const {
    const POTION_SHOP_RECIPE* recipe = tables().GetPotionShopRecipe(abilityId);
    return recipe && std::ranges::all_of(*recipe->dataList, [this](const POTION_SHOP_RECIPE_DATA& need) {
             return countOf(need.id) >= need.count;
           });
  }
  bool canBrew() const {
    return DisableTurnCount < 1 &&
           std::ranges::any_of(recipes, [this](int32_t id) { return CheckMaterial(id); });
  }
};

Routine Deferred_GC_UPDATE_POTION(ingame_main& main, P_GC_UPDATE_POTION p) {
  if (main.GetMapPlayerGroupId(main.ViewerID()) != p.playerGroupId) co_return;
  Brewery& own = main.state<Brewery>();
  for (size_t i = 0; i < p.itemId.size(); ++i) {
    if (tables().GetPotionShopItemInfoByItemId(p.itemId[i])) own.stock[p.itemId[i]] = p.itemCount[i];
    if (tables().GetPotionShopRecipe(p.abilityId[i])) own.recipes[i] = p.abilityId[i];
  }
}
const MatchHandler updatePotion{Deferred_GC_UPDATE_POTION};

void follow(ingame_main& main) {
  main.before<P_GC_SHARED_STATUS>(main, [&main](const P_GC_SHARED_STATUS& p) {
    constexpr std::string_view banned = "POTION_STATE_DISABLE";
    if (main.IsLocalPlayer(p.playerID) && p.status.view().find(banned) != banned.npos)
      main.state<Brewery>().DisableTurnCount = p.loopType;
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_POTION_SHOP}, {follow}};

std::string FindPotionSprite(std::string_view name) { return "potion_shop/" + std::string(name); }

const MAP_ABILITY_INFO* abilityOf(int32_t abilityId) {
  return tables().GetMapAbilityInfo(MAP_ABILITY_TYPE::MAT_POTION_SHOP, abilityId);
}

// Hidden without a material.
void showMaterial(const engine::Ref<engine::Object>& slot, const POTION_SHOP_ITEM_INFO* material,
                  const std::string& count) {
  slot->setActive(material);
  if (!material) return;
  showThemeIcon(*slot, FindPotionSprite(material->resource.view()));
  writePart(slot, "Label", count);
}

class PotionShop : public MatchTheme {
 public:
  void created() override;
  void update() override;
  void reset(ingame_main& main) override {
    main.state<Brewery>().DisableTurnCount = 0;  // the next status tells it again
  }
  std::optional<Routine> showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment) override;

 private:
  void addButton();
  void RefreshButtonIcon() const;
  PanelContents recipeBook() const;
  std::vector<ThemeOption> recipes() const;
  void showIngredients() const;
  void showStock() const;
  Routine showPotion(P_GC_UPDATE_POTION p) const;
  Routine showFind(BuffArrival buff) const;
  const Brewery& brewery() const { return main().state<Brewery>(); }

  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> panel_;
  int marked_ = OptionCards::none;
};
const Theme<PotionShop> registered{MAP_ABILITY_TYPE::MAT_POTION_SHOP};

void PotionShop::created() {
  main().showState.listen(*this, &PotionShop::addButton);
  main().after<P_GC_UPDATE_POTION>(*this, &PotionShop::showPotion);
  main().after<P_GC_SHARED_STATUS>(*this, [this](const P_GC_SHARED_STATUS&) { RefreshButtonIcon(); });
}

void PotionShop::update() {
  if (panel_ && std::exchange(marked_, panel_->cards().selected()) != panel_->cards().selected()) showStock();
}

// --- the button and its recipes

void PotionShop::addButton() {
  if (!main().IsLocalPlayer(main().ViewerID())) return;
  button_ = ThemeButton::add(stage(), main().ViewerID(), "");
  panel_ = button_ ? ThemePanel::add(stage(), button_, recipeBook()) : nullptr;
  if (!panel_) return;
  button_->isOn = [this] { return brewery().canBrew() && !panel_->isOpen(); };
  panel_->filled.listen(*this, [this] {
    showIngredients();
    showStock();
  });
  RefreshButtonIcon();
}

void PotionShop::RefreshButtonIcon() const {
  if (!button_) return;
  const int32_t banned = brewery().DisableTurnCount;
  button_->setIcon(banned > 0            ? "potion_shop/ban"
                   : brewery().canBrew() ? "theme/potion"
                                         : "potion_shop/cauldron");
  button_->setCount(banned > 0 ? std::to_string(banned) : "");
}

PanelContents PotionShop::recipeBook() const {
  return {
      .look = "INGAME_POPUP_POTION_SHOP_DETAIL",
      .title = text::of("potion_shop_title"),
      .items = [this] { return recipes(); },
      .refusalToOpen =
          [this] { return isCardOrRollUnderWay(main()) ? text::of("witchs_house_potion_2time") : ""; },
      .closesAt = PanelContents::ClosesAt::ownTurn,
      .status = panelStatuses("USING_POTION_RECIPE", "CLOSE_POTION_RECIPE"),
      .use = {.refusal =
                  [this] {
                    if (brewery().DisableTurnCount > 0) return text::of("witchs_house_potion_cantbutton");
                    const bool hasBrewed = main().IsOwnerTurn() && panel_ && panel_->isUsedThisTurn();
                    return hasBrewed ? text::of("witchs_house_potion_2time") : "";
                  },
              .send = [](int32_t abilityId, Aim) { NetworkProcess::Send_P_CG_UPDATE_POTION(abilityId); }}};
}

std::vector<ThemeOption> PotionShop::recipes() const {
  std::vector<ThemeOption> cards;
  for (size_t slot = 0; slot < brewery().recipes.size(); ++slot) {
    const int32_t id = brewery().recipes[slot];
    const POTION_SHOP_RECIPE* recipe = tables().GetPotionShopRecipe(id);
    if (!recipe) continue;
    const MAP_ABILITY_INFO* ability = abilityOf(id);
    const bool isPossible =
        brewery().CheckMaterial(id) && main().state<MapItemRestrictions>().list[slot] == 0;
    cards.push_back({.value = id,
                     .title = ability ? text::of(ability->nameIndex.str()) : "",
                     .text = ability ? text::of(ability->descIndex.str()) : "",
                     .icon = FindPotionSprite(recipe->resource.view()),
                     .refusal = isPossible ? "" : text::of("witchs_house_potion_cant")});
  }
  return cards;
}

void PotionShop::showIngredients() const {
  const OptionCards& cards = panel_->cards();
  for (int card = 0; cards.at(card); ++card) {
    const auto& needs = *tables().GetPotionShopRecipe(cards.at(card)->value)->dataList;
    const int shown = std::min<int>(lines, std::ssize(needs));
    for (int i = 0; i < lines; ++i) {
      const auto slot = cards.card(card)->findDeep(text::format("Material_{0}", i + 1));
      slot->setActive(i < shown);
      if (i >= shown) continue;
      const bool lacks = brewery().countOf(needs[i].id) < needs[i].count;
      const std::string count = std::to_string(needs[i].count);
      showMaterial(slot, tables().GetPotionShopItemInfoByItemId(needs[i].id), lacks ? lacking(count) : count);
      slot->setPosition({28.0f * static_cast<float>(2 * i + 1 - shown), slot->position().y, 0});
    }
  }
}

// What the marked recipe takes is lit.
void PotionShop::showStock() const {
  const ThemeOption* marked = panel_->cards().at(panel_->cards().selected());
  const auto* recipe = marked ? tables().GetPotionShopRecipe(marked->value) : nullptr;
  for (int32_t line = 1; line <= lines; ++line) {
    const POTION_SHOP_ITEM_INFO* material = tables().GetPotionShopItemInfoByLine(line);
    const auto slot = panel_->object().findDeep(text::format("item_{0}", line));
    showMaterial(slot, material, material ? std::to_string(brewery().countOf(material->id)) : "");
    showPart(slot, "lit",
             material && recipe &&
                 std::ranges::count(*recipe->dataList, material->id, &POTION_SHOP_RECIPE_DATA::id));
  }
}

// --- on the board

Routine PotionShop::showPotion(P_GC_UPDATE_POTION p) const {
  RefreshButtonIcon();
  const POTION_SHOP_RECIPE* recipe = tables().GetPotionShopRecipe(p.currentAbilityId);
  const auto steam = recipe ? stage()._goMapBG->findDeep("eff_potion_" + recipe->ColorString()) : nullptr;
  const auto bottle = stage()._goMapBG->find("potion");
  if (!steam || !bottle) co_return;
  bottle->get<engine::SpriteRenderer>()->setPicture(FindPotionSprite(recipe->EffectSpriteName()));
  bottle->setActive(true);
  playClips(bottle, "potion_rises");
  SoundManager::PlayEffect("FX_Upgrade_Success");
  const engine::Pending steamed = util::DelayDeactiveByEffectAlive(steam);
  co_await engine::seconds(0.4);
  if (const MAP_ABILITY_INFO* ability = abilityOf(p.currentAbilityId))
    MatchToasts::of(main()).ShowCommonToastPopup(ability->nameIndex.str(), ability->descIndex.str(), 2);
  co_await steamed;
  bottle->setActive(false);
}

std::optional<Routine> PotionShop::showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment) {
  constexpr int32_t byHarvest = cause::mapRule(113);
  if (moment != BuffMoment::added || buff.causeType != byHarvest) return {};
  return showFind({stage(), blockId, buff, 0});
}

// Only the player who has found the material sees it.
Routine PotionShop::showFind(BuffArrival buff) const {
  if (buff.info.buffType != BUFF_TYPE::BFT_INCREASE_TOLL_DONT_REMOVE ||
      !main().IsLocalPlayer(buff.info.triggerPlayerId))
    co_return;
  co_await main().whenOwnersSettled();
  const auto line =
      static_cast<int32_t>(buff.blockId / std::max<int64_t>(1, std::ssize(main()._blocks) / lines) + 1);
  const POTION_SHOP_ITEM_INFO* material = tables().GetPotionShopItemInfoByLine(line);
  const std::string name = "eff_witchs_PotionMaterial_get", folder = "Effect/Prefab/map/";
  if (const auto find = material ? keptOnBlock(stage(), buff.blockId, name, folder) : nullptr) {
    find->find("icon")->get<engine::SpriteRenderer>()->setPicture(
        FindPotionSprite(material->resource.view()));
    playOnBlock(stage(), buff.blockId, name, folder);
  }
  playEffect(buff, {"Effect/Prefab/ingame/eff_witchs_tollup"});
}

}  // namespace
