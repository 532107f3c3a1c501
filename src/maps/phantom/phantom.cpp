// The phantoms' map: the tombstone's button, the abilities behind it, and what everybody sees of one.
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/phantom/phantom_board.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/shared/told.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/map_phantom.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using engine::Routine;

namespace {

// The row's own description is used only if it exists and there is a restriction whose value can
// be put into it. Otherwise the general text for the restriction is taken; this also keeps front()
// from being called on an empty list.
std::string textOfRestriction(const PHANTOM_ABILITY_DATA& row, int32_t restriction) {
  if (row.useRestriction->empty() || row.restrictionDescription.view().empty())
    return restrictionText(restriction, *row.useRestriction);
  return strings().GetSpecialString(row.restrictionDescription.str(), row.useRestriction->front().value);
}

class Phantom : public MatchTheme {
 public:
  void created() override;

 private:
  const PhantomModel& model() const { return main().state<PhantomModel>(); }
  // PhantomModel turns the player into a key and the side is looked up by it, so the panel, the
  // button and the counts all read the same anger.
  PhantomModel::Side sideOf(int64_t playerID) const {
    return toldOf(model().sides, PhantomModel::sideOf(main(), playerID));
  }
  void CreatePhantom();
  PanelContents panelOf(int64_t playerID) const;
  std::vector<ThemeOption> abilitiesOf(const PhantomModel::Side& side) const;
  Routine showUse(PhantomAbilityUsed used);
  Routine showAnger(P_GC_UPDATE_PHANTOM);
  void showAngerCounts();

  engine::Ref<PhantomMapView> board_;
  engine::Ref<ThemeToast> toast_;
  // By player id, and only for local players; the others get no button.
  std::map<int64_t, engine::Ref<ThemeButton>> buttons_;
};
const Theme<Phantom> registered{MAP_ABILITY_TYPE::MAT_PHANTOM, MAP_ABILITY_TYPE::MAT_PHANTOM_EX};

void Phantom::created() {
  main().showState.listen(*this, &Phantom::CreatePhantom);
  // Shows the label again with the state it already has, so the city's toll is redrawn without
  // turning a hidden label on.
  main().at<CityHaunted>(*this, [this](const CityHaunted& city) {
    if (const auto label = stage().GetBlockMultiplyTollAlert(city.blockId))
      label->Show(label->IsEnableActive());
  });
  main().at<PhantomAbilityUsed>(*this, &Phantom::showUse);
  main().after<P_GC_UPDATE_PHANTOM>(*this, &Phantom::showAnger);
}

void Phantom::CreatePhantom() {
  // Board and toast are made here, before the other hooks use them without a check.
  board_ = object().add<PhantomMapView>();
  board_->Initialize(stage());
  toast_ = ThemeToast::add(stage(), "phantom/stone_icon");
  toast_->object().setPosition({0, -270, 0});  // below the tombstones
  for (const auto& player : main()._players) {
    const int64_t id = player->PlayerID();
    // Other players give no button and are skipped, so neither a panel nor a count is made for
    // them.
    const auto button =
        main().IsLocalPlayer(id) ? ThemeButton::add(stage(), id, "phantom/stone_icon") : nullptr;
    if (!button) continue;
    buttons_[id] = button;
    // The own turn may end without a throw and leave the panel open; then the next player's throw closes it.
    if (const auto panel = ThemePanel::add(stage(), button, panelOf(id)))
      main().OnIngamePopupClose.listen(*panel, [panel](int32_t) { panel->close(); });
  }
  showAngerCounts();
}

// The panel is built once but opened many times. So everything that can change, such as the items,
// the preselected one and the refusals, is handed over as a function that asks the model at that
// moment.
PanelContents Phantom::panelOf(int64_t playerID) const {
  // An empty text means that nothing is in the way: it is the player's moment and no phantom was
  // used yet.
  const auto notNow = [this] {
    return isMyMoment(main()) && !model().IsUsedPhantom ? "" : text::of("map46_toast_notavailable");
  };
  // Gives a position in the list, not an id. With costs of 3, 5 and 8 and an anger of 6 the answer
  // is 1, the second ability. If none can be paid it stays none.
  const auto lastAffordable = [this, playerID] {
    int last = OptionCards::none;
    for (int i = 0; const auto* ability : PhantomModel::Abilities(main())) {
      if (ability->cost <= sideOf(playerID).anger) last = i;
      ++i;
    }
    return last;
  };
  return {
      .look = "INGAME_POPUP_PHANTOM",
      .title = text::of("phantom_title"),
      .items = [this, playerID] { return abilitiesOf(sideOf(playerID)); },
      .preselected = lastAffordable,
      .refusalToOpen = notNow,
      .status = panelStatuses("USING_PHANTOM_VIEW", "CLOSE_PHANTOM_VIEW"),
      .use = {.refusal =
                  [=] {
                    // A lack of anger is named only when the moment itself is right; otherwise the
                    // refusal of the moment goes first. If both are fine, notNow() gives the empty
                    // text and the use is allowed.
                    const bool isCalm = notNow().empty() && lastAffordable() == OptionCards::none;
                    return isCalm ? text::of("map_46_popup_desc_angrylack") : notNow();
                  },
              .script = [](int32_t id) { return *tables()._phantomAbilities.find(id)->scriptList; },
              .pick = [] { return PickOptions::ofMapAbility(SkillCardHud::EType::Phantom); },
              .send = [](int32_t id,
                         Aim aim) { NetworkProcess::Send_CG_USE_PHANTOM(id, aim.blockId, aim.playerId); }}};
}

std::vector<ThemeOption> Phantom::abilitiesOf(const PhantomModel::Side& side) const {
  std::vector<ThemeOption> all;
  // Ids run on from season to season, and the offset is taken off for the number in the title:
  // with an offset of 10, id 13 is shown as "3.".
  const int32_t offset = PhantomModel::SeasonOffset(main());
  for (const PHANTOM_ABILITY_DATA* row : PhantomModel::Abilities(main())) {
    const bool isAffordable = side.anger >= row->cost;
    const std::string color(isAffordable ? Define::PHANTOM_SATISFY_COLOR : Define::PHANTOM_UNSATISFY_COLOR);
    // Starts with the lack of anger, if there is one, and is overwritten by a restriction.
    std::string refusal = isAffordable ? "" : text::of("map_46_popup_desc_angrylack");
    const auto told = side.Restrictions.find(row->abilityId);
    // A code of 0 counts as no restriction, just like a missing entry. Any other one replaces the
    // text about anger, since more anger would not lift it.
    if (told != side.Restrictions.end() && told->second != 0) refusal = textOfRestriction(*row, told->second);
    // The icon is chosen by the place in the list, counted before this entry is added: places 0
    // and 1 get ghost 1, 2 and 3 ghost 2, and from place 6 on it stays ghost 4.
    all.push_back({.value = row->abilityId,
                   .title = text::format("{0}. {1}", row->abilityId - offset, text::of(row->name.str())),
                   .text = text::of(row->description.str()),
                   .icon = text::format("phantom/ghost_{0}", std::min<size_t>(all.size() / 2, 3) + 1),
                   .note = text::format("[{0}]{1}", color, row->cost),
                   .refusal = refusal,
                   .hint = text::of("phantom_price", row->cost, side.anger)});
  }
  return all;
}

// The toast is only queued; what is waited for is the effect on the side of the player who used
// the ability.
Routine Phantom::showUse(PhantomAbilityUsed used) {
  toast_->enqueue({.text = text::of(used.ability.description.str()),
                   .title = text::of(used.ability.name.str()),
                   .stay = 1});
  co_await board_->PlayFxAsync(PhantomModel::sideOf(main(), used.playerID));
}

// Board and buttons are brought up to date before the wait, so the new anger is seen while a popup
// is still to be decided.
Routine Phantom::showAnger(P_GC_UPDATE_PHANTOM) {
  board_->showAnger(true);
  showAngerCounts();
  co_await ingame_popup_manager::of(main()).decided();
}

void Phantom::showAngerCounts() {
  // Reads the model for each button, so it must run after the sides were updated; with no local
  // player it does nothing.
  for (const auto& [id, button] : buttons_) button->setCount(sideOf(id).anger);
}

}  // namespace
