// The playroom's view: the toys on their blocks, and the toy box on the player's panel.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/skill_restriction_type.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "items/icons/item_parts.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/toy/toy_model.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/effect_script.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/pieces/alert_control.h"
#include "net/messages/map_toys.h"
#include "net/messages/match_turn.h"
#include "text/display_names.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

using enum SKILL_USE_RESTRICTIONS_TYPE::Type;
constexpr std::string_view counter = "INGAME_ALERT_TOY";

// Null when the table has no such toy; the callers check for it.
const TOY_ABILITY_DATA* rowOf(int32_t toyId) {
  return data::firstWhere(tables().ToyAbilityData,
                          [toyId](const TOY_ABILITY_DATA& row) { return row.abId == toyId; });
}

std::string pictureOf(const TOY_INFO& toy) {
  const std::string name = util::GetToySpriteName(util::ToyIdToType(toy._id), toy._teamType);
  return name.empty() ? "theme/toy_box" : "toy/" + name;
}

// What its card says while it cannot be used.
std::string stateText(const TOY_INFO& toy, const TOY_ABILITY_DATA& row, int32_t restriction) {
  // The first case that fits wins, so the toy's special texts have to stand before the general one
  // at the end. An empty result means that the card has nothing to explain.
  const bool isMess = util::ToyIdToType(toy._id) == Define::ToyType::MESS;
  if (restriction == SUT_TOY_COOLTIME) return text::of("toy_use_condition_3", toy._remainTurn);
  if (restriction == SUT_TOY_EXIST) return text::of("toy_use_condition_2");
  // The mess shows its progress instead of the plain text for level zero: a value of 3 where the
  // row asks for 10 puts 3 and 10 into the text.
  if (restriction == SUT_TOY_LEVEL_ZERO && isMess)
    return text::of("toy_mess_condition_comp", toy._reinforceValue, row.reinforceValue);
  // Level zero is explained even when the server has named no restriction.
  if (restriction == SUT_TOY_LEVEL_ZERO || (restriction == 0 && toy.Level() == 0))
    return text::of("toy_use_condition_1");
  if (restriction == SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL && isMess)
    return text::of("toy_mess_used");
  return restrictionText(restriction, *row.installRestriction);
}

// Draws what ToyModel holds and never changes it, as model() hands it out const. The board half
// moves the figures on messages and turns; the toy box half builds its options from the slots
// whenever the panel asks for them.
class ToyPresenter : public MatchTheme {
 public:
  void created() override;

 private:
  const ToyModel& model() const { return main().state<ToyModel>(); }
  void putUp();

  Place figureOn(int32_t blockId) const { return partOfBlock(stage(), blockId, "block_ani/eff_toy_ingame"); }
  Place setUp(const TOY_INFO& toy) const;
  void takeDown(int32_t blockId) const;
  void showTurns(const TOY_INFO& toy) const;
  void CoInstallToy(const P_GC_INSTALL_TOY& p) const;
  Routine CoUnInstallToy(P_GC_UNINSTALL_TOY p) const;
  Routine CoShowPopup(P_GC_SHOW_POPUP p);

  void addToyBox();
  PanelUse useOfToys() const;
  ThemeOption optionOf(size_t slot) const;
  void dressCards() const;
  Routine showLevelChanges();

  engine::Ref<ThemeToast> toast_;
  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> popup_;
  std::deque<ToyLevelChanges> toyLevelChangeAlerts_;  // the first is being shown
  bool isShowDetail_ = false;
};
const Theme<ToyPresenter> registered{MAP_ABILITY_TYPE::MAT_TOY, MAP_ABILITY_TYPE::MAT_TOY_EX};

void ToyPresenter::created() {
  main().showState.listen(*this, &ToyPresenter::putUp);
  main().after<P_GC_INSTALL_TOY>(*this, &ToyPresenter::CoInstallToy);
  main().after<P_GC_UNINSTALL_TOY>(*this, &ToyPresenter::CoUnInstallToy);
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Toy, *this, &ToyPresenter::CoShowPopup);
  // A toy whose time is over stays until the server takes it away. Who was away then is never told.
  main().before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) {
    // A toy with one turn left drops out of the model when its owner's turn comes, but its figure
    // stands on so that CoUnInstallToy can play its exit. If that message never came, this sweep
    // at the next change of turn hides the figure.
    for (const auto& block : main()._blocks)
      if (!model()._installInfos.contains(block->Id())) takeDown(block->Id());
  });
  main().after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) {
    // The model counts the turns down without raising a moment, so the counters are written anew
    // after each change of turn.
    for (const auto& [block, toy] : model()._installInfos) showTurns(toy);
  });
  main().after<P_GC_EFFECT_SCRIPT>(*this, [this](const P_GC_EFFECT_SCRIPT& p) {
    // The script's number 0 is the id of the block whose toy is at work.
    if (p._effectType == Define::EFFECT_SCRIPT_TYPE::EFFECT_ACTIVE_TOY)
      playClips(figureOn(numberOf(p, 0)), "eff_skill_toy_active", {"eff_skill_toy_idle"});
  });
}

// Toys that are already in the model go straight to their idle clip; the entrance clip belongs to
// CoInstallToy alone.
void ToyPresenter::putUp() {
  toast_ = ThemeToast::add(stage(), "theme/toy_box");
  for (const auto& [block, toy] : model()._installInfos) playClips(setUp(toy), "eff_skill_toy_idle");
  addToyBox();
}

// --- on the board

Place ToyPresenter::setUp(const TOY_INFO& toy) const {
  const Place figure = keptOnBlock(stage(), toy._installBlockId, "eff_toy_ingame", "Prefab/");
  if (!figure) return {};
  // takeDown only switches a figure off, so one that is used again has to be switched on here and
  // given the picture of the new toy.
  figure->setActive(true);
  figure->find("pivot/toy")->get<engine::SpriteRenderer>()->setPicture(pictureOf(toy));
  showTurns(toy);
  return figure;
}

void ToyPresenter::takeDown(int32_t blockId) const {
  const Place figure = figureOn(blockId);
  // The sweep calls this for every block without a toy in the model, so a block whose figure is
  // missing or already hidden must pass without effect.
  if (!figure || !figure->active()) return;
  figure->setActive(false);
  if (const auto alerts = stage().GetBlockAlert(blockId)) alerts->OffAttachAlert(counter);
}

void ToyPresenter::showTurns(const TOY_INFO& toy) const {
  const auto alerts = stage().GetBlockAlert(toy._installBlockId);
  if (!alerts) return;
  // A toy without turns to count shows no counter, and one left from an earlier toy on the block
  // is removed.
  if (toy._remainTurn < 1) return alerts->OffAttachAlert(counter);
  // The last three digits of the toy's id choose the cause: 2003 gives START_TOY_IDX_FOR_CAUSE +
  // 3.
  writePart(alerts->OnAttachAlert(counter, Define::START_TOY_IDX_FOR_CAUSE + toy._id % 1000), "point",
            std::to_string(toy._remainTurn));
}

void ToyPresenter::CoInstallToy(const P_GC_INSTALL_TOY& p) const {
  // The toll marker is brought up to date first, so that it happens even if no figure can be set
  // up.
  if (const auto marker = stage().GetBlockMultiplyTollAlert(p.toyInfo._installBlockId))
    marker->UpdateBlockMultipleToll();
  const Place figure = setUp(p.toyInfo);
  if (!figure) return;
  playClips(figure, "eff_skill_toy_in", {"eff_skill_toy_idle"});
  SoundManager::PlayEffect("FX_Ingame_Build");
}

Routine ToyPresenter::CoUnInstallToy(P_GC_UNINSTALL_TOY p) const {
  // The counter goes at once, while the figure stays until its clip has ended.
  if (const auto alerts = stage().GetBlockAlert(p.toyInfo._installBlockId)) alerts->OffAttachAlert(counter);
  const Place figure = figureOn(p.toyInfo._installBlockId);
  // If the figure is already hidden there is no exit to play.
  if (!figure || !figure->active()) co_return;
  co_await util::WaitAnimation(figure, p.isCleanup ? "eff_skill_toy_cleanup" : "eff_skill_toy_out");
  figure->setActive(false);
}

Routine ToyPresenter::CoShowPopup(P_GC_SHOW_POPUP p) {
  // An arg1 of -1 stands for having no toy; otherwise it is the toy's id. An arg2 of 0 adds a
  // second sentence to the toy's description.
  if (p.arg1 == -1) co_return toast_->Show({.text = text::of("toy_popup_nothing")});
  const TOY_ABILITY_DATA* row = rowOf(p.arg1);
  if (!row) co_return engine::logError("there is no toy " + std::to_string(p.arg1));
  toast_->Show({.text = text::of(row->activeDesc.str()) + (p.arg2 != 0 ? "" : ' ' + text::of("s1699"))});
}

// --- the toy box

void ToyPresenter::addToyBox() {
  button_ = ThemeButton::addForViewer(stage(), "theme/toy_box", "INGAME_BTN_TOY");
  // Without a button neither the panel nor the listeners below come into being, so dressCards and
  // showLevelChanges can rely on button_ and popup_.
  if (!button_) return;
  const auto toys = [this] {
    std::vector<ThemeOption> options;
    for (size_t slot = 0; slot < model()._infos.size(); ++slot) options.push_back(optionOf(slot));
    return options;
  };
  popup_ = ThemePanel::add(
      stage(), button_,
      {.look = "INGAME_POPUP_TOY",
       .title = text::of("toy_box_title"),
       .items = toys,
       .preselected = [] { return 0; },
       .refusalToOpen = [this] { return model()._infos.empty() ? text::of("toy_popup_nothing") : ""; },
       .status = panelStatuses("", "CLOSE_TOY"),
       .use = useOfToys()});
  // The stars and state texts are not part of a ThemeOption, so they are put on the cards each
  // time the panel has filled them.
  popup_->filled.listen(*this, &ToyPresenter::dressCards);
  items::onTap(*popup_->object().findDeep("btn_detail"), *this, [this] {
    // optionOf reads this flag, so the panel must refresh for the other text to appear.
    isShowDetail_ = !isShowDetail_;
    popup_->refresh();
  });
  main().at<ToyLevelChanges>(*this, [this](const ToyLevelChanges& changes) {
    toyLevelChangeAlerts_.push_back(changes);
    // A size of 1 means that the queue was empty and no routine is running. A change that comes
    // during an animation makes it 2 and is played by the running loop; starting another would
    // show both on the same button.
    if (toyLevelChangeAlerts_.size() == 1) start(showLevelChanges());
  });
}

PanelUse ToyPresenter::useOfToys() const {
  const auto refusal = [this] {
    return isMyMoment(main()) ? restrictionText(model().UseEnable) : text::of("toy_not_available");
  };
  const auto script = [this](size_t slot) {
    // A slot beyond the list or a toy without a row gives an empty script.
    const auto* row = slot < model()._infos.size() ? rowOf(model()._infos[slot]._id) : nullptr;
    return row ? *row->installScript : std::vector<SKILL_SCRIPT>();
  };
  const auto pick = [this] {
    PickOptions freeCities = PickOptions::ofMapAbility(SkillCardHud::EType::Toy);
    // Blocks that already hold a toy, whichever side set it up, are barred from the choice.
    for (const auto& [block, toy] : model()._installInfos) freeCities.rules.barredCities.push_back(block);
    return freeCities;
  };
  const auto send = [](int32_t slot, Aim aim) {
    NetworkProcess::Send_CG_USE_TOY_ABILITY(slot, aim.blockId, aim.playerId);
  };
  return {.refusal = refusal, .script = script, .pick = pick, .endsWithPopups = true, .send = send};
}

ThemeOption ToyPresenter::optionOf(size_t slot) const {
  // The slot must lie within _infos. It also indexes UseRestrictions, which is why the model keeps
  // _infos no longer than that array.
  const TOY_INFO& toy = model()._infos[slot];
  ThemeOption option{.value = static_cast<int32_t>(slot), .icon = pictureOf(toy)};
  const TOY_ABILITY_DATA* row = rowOf(toy._id);
  option.refusal = row ? restrictionText(model().UseRestrictions[slot], *row->installRestriction)
                       : text::of("toy_not_available");
  if (!row) return option;
  // Level zero is given as the reason only when no other restriction has already filled the
  // refusal.
  if (option.refusal.empty() && toy.Level() == 0) option.refusal = text::of("toy_level_zero");
  option.title = text::of(row->name.str());
  option.text = isShowDetail_ ? text::of(row->installDesc.str()) + '\n' + text::of(row->reinforceDesc.str())
                              : text::of(row->activeDesc.str());
  return option;
}

void ToyPresenter::dressCards() const {
  for (size_t slot = 0; slot < model()._infos.size(); ++slot) {
    const TOY_INFO& toy = model()._infos[slot];
    const Place card = popup_->cards().card(static_cast<int>(slot));
    const int32_t own = model().UseRestrictions[slot];
    const TOY_ABILITY_DATA* row = rowOf(toy._id);
    // The slot's own restriction goes before the general one. With 0 for the slot and
    // SUT_ALEADY_USE_SKILL in general, the mess says that it has been used.
    const std::string state =
        row ? stateText(toy, *row, own != 0 ? own : model().UseEnable) : text::of("toy_not_available");
    showPart(card, "state", !state.empty());
    writePart(card, "Label_cooltime", state);
    // The stars and the state text take turns: a card shows its level only when it has nothing to
    // explain.
    showPart(card, "group_star", state.empty());
    // Each star is set both ways because cards are reused: level 3 shows stars 1 to 3 and hides 4
    // and 5.
    for (int32_t star = 1; star <= 5; ++star)
      showPart(card, "img_star_" + std::to_string(star), star <= toy.Level());
  }
}

Routine ToyPresenter::showLevelChanges() {
  const Place shown = button_->object().find("main");
  // An entry is removed only after its animation, so the queue is never empty while this routine
  // waits and the listener does not start a second one.
  for (; !toyLevelChangeAlerts_.empty(); toyLevelChangeAlerts_.pop_front()) {
    // The reference stays valid across the wait, since push_back on a deque does not move its
    // elements.
    const ToyLevelChanges& changes = toyLevelChangeAlerts_.front();
    showThemeIcon(*shown, pictureOf(changes.toy));
    shown->setActive(true);
    co_await util::WaitAnimation(shown, changes.isUp ? "ingame_btn_toy_up" : "ingame_btn_toy_down");
    shown->setActive(false);
  }
}

}  // namespace
