// A player takes one of six cracks, and keeps it to run on a later turn.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/core/map_model.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_hacking.h"
#include "text/text_of.h"

namespace {

constexpr const char* choosingAlert = "INGAME_STATUS_ALERT_DICEFUNK_SELECT";

struct HeldCrack {                   // of the player at this device
  int32_t DiceFunkCrackingId = -1;   // below 0: none
  std::optional<int32_t> announced;  // until the piece has come over its start
};
struct CrackArrives {};  // a moment

void take(ingame_main& main) {
  HeldCrack& held = main.state<HeldCrack>();
  const auto taken = std::exchange(held.announced, std::nullopt);
  if (taken && std::exchange(held.DiceFunkCrackingId, *taken) != *taken && *taken >= 0)
    main.moment(CrackArrives{});
}

engine::Routine Deferred_GC_SET_CRACKING_DATA(ingame_main& main, P_GC_SET_CRACKING_DATA p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  main.state<HeldCrack>().announced = p.crackingId;
  const BoardBlock* const place = p.byPassStart ? main.GetBlock(p.currentBlockID) : nullptr;
  if (place)
    place->AddBlockAction(p.playerID, [&main] { take(main); });
  else
    take(main);
}
const MatchHandler setCrack{Deferred_GC_SET_CRACKING_DATA};

// The connection is lost, and the walk over the start is not told again.
void follow(ingame_main& main) {
  main.at<MatchForgotten>(main, [&main](MatchForgotten) { take(main); });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_DICE_FUNK}, {follow}};

// An offer names a crack by the number of its texts; a held one has an id that is one less.
ThemeOption cardOf(int64_t number, int32_t value) {
  constexpr int64_t chips = 6;
  return {.value = value,
          .title = text::of(text::format("cracking_title_{0}", number)),
          .text = text::of(text::format("cracking_desc_{0}", number)),
          .icon = text::format("dice_funk/chip_{0}", std::clamp<int64_t>(number, 1, chips))};
}

class Cracking : public MatchTheme {
 public:
  void created() override;

 private:
  void offer(const P_GC_SELECT_CRACKING_DATA& p) const;
  void addButton();
  std::vector<ThemeOption> held() const;
  std::string tellHeld() const;

  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> panel_;
};
const Theme<Cracking> registered{MAP_ABILITY_TYPE::MAT_DICE_FUNK};

void Cracking::created() {
  main().showState.listen(*this, &Cracking::addButton);
  main().after<P_GC_SELECT_CRACKING_DATA>(*this, &Cracking::offer);
  main().before<P_GC_SET_CRACKING_DATA>(
      *this, [this](const P_GC_SET_CRACKING_DATA&) { endAlerts(stage(), choosingAlert); });
  main().at<CrackArrives>(*this, [this](CrackArrives) {
    if (!button_) return;
    button_->flash();
    button_->say(tellHeld());
    SoundManager::PlayEffect("FX_Ingame_GiftGet");
  });
}

void Cracking::offer(const P_GC_SELECT_CRACKING_DATA& p) const {
  Choice choice{.popupType = INGAME_POPUP_TYPE::DICE_FUNK_CRACKING_SELECT,
                .title = text::of("cracking_choose"),
                .hint = text::of("cracking_choose_hint"),
                .atTimeOut = Choice::AtTimeOut::selected,
                .needsConfirming = true,
                .alert = choosingAlert,
                .send = NetworkProcess::Send_CG_SELECT_CRACKING_DATA};
  for (int32_t slot = 0; slot < std::ssize(p.crackingId); ++slot)
    choice.options.push_back(cardOf(p.crackingId[slot], slot));
  TimedChoice::of(main(), "INGAME_POPUP_SELECT_CRACKING_CYBERPUNK").offer(p.playerID, std::move(choice));
}

void Cracking::addButton() {
  if (!main().IsLocalPlayer(main().ViewerID())) return;
  button_ = ThemeButton::add(stage(), main().ViewerID(), "dice_funk/chip_1");
  if (!button_) return;
  panel_ = ThemePanel::add(stage(), button_,
                           {.look = "INGAME_POPUP_USE_CRACKING",
                            .title = text::of("cracking_use"),
                            .items = [this] { return held(); },
                            .refusalToOpen = [this] { return panel_->hasUsableItem() ? "" : tellHeld(); },
                            .closesAt = PanelContents::ClosesAt::anyTurn,
                            .use = {.worksDuringCard = true, .send = [](int32_t, Aim) {
                                      NetworkProcess::Send_CG_USE_CRACKING_DATA();
                                    }}});
  button_->isOn = [this] {
    return main().state<HeldCrack>().DiceFunkCrackingId >= 0 && !main().Viewer()->Bankruptcy;
  };
}

std::vector<ThemeOption> Cracking::held() const {
  const int32_t id = main().state<HeldCrack>().DiceFunkCrackingId;
  if (id < 0) return {};
  return {cardOf(int64_t{id} + 1, id)};
}

std::string Cracking::tellHeld() const {
  const std::vector<ThemeOption> crack = held();
  return crack.empty() ? text::of("cracking_none") : text::of("cracking_held", crack.front().text);
}

}  // namespace
