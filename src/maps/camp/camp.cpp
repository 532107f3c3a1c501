// The camp: each side cooks over its own fire, and a finished dish is eaten for its effect.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "maps/camp/camp_cook_board.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/betting_popups.h"
#include "match/team_colors.h"
#include "net/messages/map_camp.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "widgets/sprite.h"

using Place = MatchStage::Place;
using enum MAP_ABILITY_TYPE::Type;

namespace {

const std::string folder = "Map_Block/map_instance/camp/";

std::string textOrNothing(const std::string& key) { return key.empty() ? "" : text::of(key); }

std::string iconOf(const auto& row) { return "ingame/" + row.sprite_name.str(); }

struct Grade {
  std::string word, desc;  // keys
  std::vector<SKILL_SCRIPT> script = {};
};

Grade gradeOf(const CAMP_COOK_DATA& dish, int32_t status) {
  switch (status) {
    case CampModel::RARE:
      return {"campingfood_rare", dish.rare_desc.str(), *dish.rare_script};
    case CampModel::GOOD:
      return {"campingfood_good", dish.good_desc.str(), *dish.good_script};
    case CampModel::PERFECT:
      return {"campingfood_perfect", dish.perfect_desc.str(), *dish.perfect_script};
    default:
      return {"", dish.desc.str()};
  }
}

// A food as its card shows it before it is cooked.
ThemeOption rawCardOf(const CAMP_COOK_DATA& dish) {
  return {.value = dish.id,
          .title = text::of(dish.name.str()),
          .text = text::of(dish.desc.str()),
          .icon = iconOf(dish),
          .note = text::of("campingfood_not_turn", cookingTurns(dish))};
}

class Camp : public MatchTheme {
 public:
  void created() override;

 private:
  const CampModel& model() const { return CampModel::of(main()); }
  void putUpFires() const;
  void addButton();
  std::vector<ThemeOption> foodCards() const;
  void dressCard(engine::Object& card, const CampModel::COOK_DATA& food) const;
  void EatFood(int32_t food_id, Aim aim);
  void SetCompleteCook(DishGraded graded) const;
  void SetSeasoning(SeasoningCounted counted) const;

  void UpdateArrivedBlock(const P_GC_CAMP_ARRIVED_BLOCK& p) const;
  Choice fireChoice() const;
  Choice foodChoice() const;

  void NotifyEatFood(const P_GC_CAMP_NOTIFY_EAT_FOOD& p);
  void ShowToastMessageDesc(const std::string& title, const std::string& message) const {
    toast_->Show({.text = message, .title = title});
  }

  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> panel_;
  engine::Ref<ThemeToast> toast_;
};
const Theme<Camp> registered{MAT_CAMP, MAT_CAMP_EX};
const ThemeTrait<HudLook> hud{{MAT_CAMP, MAT_CAMP_EX}, {.hasToast = true}};

void Camp::created() {
  main().showState.listen(*this, [this] {
    toast_ = ThemeToast::add(stage(), "theme/camp_fire");
    putUpFires();
    if (!main().IsWatcher()) addButton();
  });
  main().at<DishGraded>(*this, &Camp::SetCompleteCook);
  main().at<SeasoningCounted>(*this, &Camp::SetSeasoning);
  main().after<P_GC_CAMP_ARRIVED_BLOCK>(*this, &Camp::UpdateArrivedBlock);
  main().after<P_GC_CAMP_NOTIFY_EAT_FOOD>(*this, &Camp::NotifyEatFood);
  main().after<P_GC_SHOW_STRINGKEY_POPUP>(*this, [this](const P_GC_SHOW_STRINGKEY_POPUP& p) {
    if (themeTrait<HudLook>(p._popupType).hasToast)
      ShowToastMessageDesc(textOrNothing(p._titleIndex.str()), textOrNothing(p._descIndex.str()));
  });
}

void Camp::putUpFires() const {
  const Place board = engine::assets::instantiate("Prefab/CampCookBoard", stage()._goMapBlock.get());
  board->find("team_red")->add<CampTeamInfo>().Init(stage(), CampModel::own);
  board->find("team_blue")->add<CampTeamInfo>().Init(stage(), CampModel::other);
}

// --- the button and its dishes

void Camp::addButton() {
  button_ = ThemeButton::add(stage(), main().ViewerID(), "ingame/camp_chicken", folder + "INGAME_BTN_CAMP");
  if (!button_) return;
  const auto refusal = [this] {
    return textOrNothing(model().is_used_eat_food ? "map_59_toast_unavailable_eat"
                         : !isMyMoment(main())    ? "map_59_toast_unavailable"
                                                  : "");
  };
  const auto refusalToOpen = [this] {
    const bool isBusy = main().CurTurnPhase.get() == ingame_main::TURN_PHASE::SKILL_PHASE;
    return textOrNothing(isBusy ? "map_59_toast_unavailable" : "");
  };
  const auto script = [this](int32_t food_id) {
    return gradeOf(*model().rowOf(food_id), model().GetCookData(food_id)->food_status).script;
  };
  panel_ =
      ThemePanel::add(stage(), button_,
                      {.look = folder + "INGAME_POPUP_CAMP",
                       .title = text::of("camp_menu"),
                       .items = [this] { return foodCards(); },
                       .refusalToOpen = refusalToOpen,
                       .use = {.refusal = refusal,
                               .script = script,
                               .pick = [] { return PickOptions::ofMapAbility(SkillCardHud::EType::Camp); },
                               .endsWithPopups = true,
                               .send = [this](int32_t food_id, Aim aim) { EatFood(food_id, aim); }}});
  panel_->filled.listen(*this, [this] {
    for (int i = 0; const Place card = panel_->cards().card(i); ++i) dressCard(*card, model().CookDatas[i]);
  });
  button_->isOn = [this] { return model().CheckHaveFood(); };
  button_->tapped = [this, toggle = button_->tapped] {
    if (!main().IsAutoPlay) toggle();
  };
}

std::vector<ThemeOption> Camp::foodCards() const {
  std::vector<ThemeOption> cards;
  for (const CampModel::COOK_DATA& food : model().CookDatas) {
    const CAMP_COOK_DATA& dish = *model().rowOf(food.food_id);
    ThemeOption& card = cards.emplace_back(rawCardOf(dish));
    card.text = text::of(gradeOf(dish, food.food_status).desc);
    if (food.is_complete_food)
      card.title = text::of(dish.cook_name.str());
    else
      card.refusal = text::of("camp_not_cooked");
  }
  return cards;
}

void Camp::dressCard(engine::Object& card, const CampModel::COOK_DATA& food) const {
  const std::string grade = gradeOf(*model().rowOf(food.food_id), food.food_status).word;
  showPart(card, "grade", !grade.empty());
  writePart(card, "Label_menu_level", textOrNothing(grade));

  const CAMP_ADDITIVE_DATA* seasoning = model().seasoningOf(food);
  showPart(card, "group_menu_2", food.food_status == CampModel::PERFECT);
  showPart(card, "sauce", seasoning);
  for (const char* part : {"icon_sauce", "img_sauce"})
    card.findDeep(part)->get<widget::Sprite>()->set(seasoning ? iconOf(*seasoning) : "");
  if (!seasoning) return;
  writePart(card, "Label_sauce_condition", text::of(seasoning->desc.str()));
  writePart(card, "Label_sauce_count", std::to_string(food.have_seasoning_count));
  for (int32_t i = 0; const Place cell = card.findDeep("Sprite_stap_" + std::to_string(i + 1)); ++i) {
    cell->setActive(i < seasoning->value);
    cell->get<widget::Sprite>()->setName(i < food.mission_seasoning_count ? "sauce_gauge_on"
                                                                          : "sauce_gauge_off");
  }
}

void Camp::EatFood(int32_t food_id, Aim aim) {
  NetworkProcess::Send_CG_CAMP_EAT_COOK(food_id, aim.blockId, aim.playerId);
  main().moment(DishServed{food_id});
}

void Camp::SetCompleteCook(DishGraded graded) const {
  if (!button_) return;
  if (graded.status == CampModel::PERFECT)
    playClips(button_->object().find("eff_perfect_active"), "ingame_btn_camp_food_perfect");
  if (CampModel::isEdible(graded.status)) button_->flash();
}

void Camp::SetSeasoning(SeasoningCounted counted) const {
  const CAMP_ADDITIVE_DATA* seasoning = model().seasoningOf(*model().GetCookData(counted.food_id));
  if (!button_ || !seasoning) return;
  const Place gain = button_->object().find("sauce_gain");
  gain->find("icon_sauce")->get<widget::Sprite>()->set(iconOf(*seasoning));
  playClips(gain, "ingame_btn_camp_sauce_get");
}

// --- the two blocks

void Camp::UpdateArrivedBlock(const P_GC_CAMP_ARRIVED_BLOCK& p) const {
  if (!main().IsLocalPlayer(p.playerID)) return;
  if (p.block_type == BoardBlock::BT_CAMP_FIRE)
    TimedChoice::of(main(), folder + "INGAME_POPUP_CAMP_FIRE").offer(p.playerID, fireChoice());
  else if (p.block_type == BoardBlock::BT_CAMP_CHANGE_COOK)
    TimedChoice::of(main(), folder + "INGAME_POPUP_CAMP_FOOD").offer(p.playerID, foodChoice());
}

Choice Camp::fireChoice() const {
  constexpr int32_t MACT_CAMP_PERSONAL_LOW_HIGH_HEAT_VALUE = 170, MACT_CAMP_TEAM_LOW_HIGH_HEAT_VALUE = 171;
  const std::string fires[] = {"strong", "weak", "off"};  // the server is told the place in this list
  std::array<int64_t, 3> heat{};
  if (const MAP_ABILITY_INFO* row = tables().GetMapAbilityInfo(
          mapAbilityOf(main()),
          IsTeamMatch() ? MACT_CAMP_TEAM_LOW_HIGH_HEAT_VALUE : MACT_CAMP_PERSONAL_LOW_HIGH_HEAT_VALUE))
    for (const SKILL_SCRIPT& command : *row->scriptList) {
      if (command.name != "fire_control") continue;
      for (size_t i = 0; i < std::min(command.args.size(), heat.size()); ++i)
        heat[i] = data::integer(command.args[i]).value_or(0);
    }

  Choice choice{.popupType = INGAME_POPUP_TYPE::CAMP_FIRE,
                .title = text::of("camp_fire_title"),
                .hint = text::of("camp_fire_hint"),
                .atTimeOut = Choice::AtTimeOut::nothing,
                .send = NetworkProcess::Send_CG_CAMP_SELECT_FIRE};
  for (int32_t i = 0; i < std::ssize(fires); ++i)
    choice.options.push_back({.value = i,
                              .title = text::of("camp_fire_" + fires[i]),
                              .text = text::of("cookgauge", heat[i]),
                              .icon = "camp/fire_" + fires[i]});
  return choice;
}

Choice Camp::foodChoice() const {
  Choice choice{.popupType = INGAME_POPUP_TYPE::CAMP_FOOD_BOX,
                .title = text::of("camp_food_title"),
                .hint = text::of("camp_food_hint"),
                .atTimeOut = Choice::AtTimeOut::nothing,
                .needsConfirming = true,
                .mayDecline = true,
                .send = NetworkProcess::Send_CG_CAMP_CHANGE_FOOD};
  for (const CampModel::COOK_DATA& food : model().CookDatas) {
    ThemeOption& card = choice.options.emplace_back(rawCardOf(*model().rowOf(food.food_id)));
    if (food.is_complete_food) card.refusal = text::of("camp_cooked_already", card.title);
  }
  return choice;
}

// --- the toast

void Camp::NotifyEatFood(const P_GC_CAMP_NOTIFY_EAT_FOOD& p) {
  const CAMP_COOK_DATA* dish = model().rowOf(p.food_id);
  if (!dish) return;
  const std::string name = text::of(dish->cook_name.str());
  if (p.food_status == CampModel::OVERCOOK)
    ShowToastMessageDesc(name, text::of(dish->over_cook_desc.str()));
  else if (const Grade grade = gradeOf(*dish, p.food_status); !grade.word.empty())
    ShowToastMessageDesc(text::of(grade.word) + ' ' + name, text::of(grade.desc));
}

}  // namespace
