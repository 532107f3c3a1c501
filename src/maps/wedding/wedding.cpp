// The wedding's view: plays what happens to the bouquet, and offers the gifts.
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/shared/told.h"
#include "maps/wedding/wedding_view.h"
#include "match/aiming/select_region.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"

using engine::Routine;
using EType = SkillCardHud::EType;
using Event = Define::INGAME_EVENT;

namespace {

const WEDDING_ABILITY_DATA* rowOf(int32_t abilityId) { return tables().WeddingAbilityDatas.find(abilityId); }

std::string pictureOfGift(int32_t abilityId) {
  const auto& gifts = util::LoadSo<GlobalSo>().Wedding.SubAbilities;
  const auto found = std::ranges::find(gifts, abilityId, &WeddingSettings::Ability::AbilityId);
  return found == gifts.end() ? "" : found->SpriteName;
}

// Stands between the model and the view: it reads WeddingModel through a const reference and
// changes none of it. Marks, tip and count are redrawn from the model when a moment or an event
// comes in. The one piece of match state kept here is guideEffects_, so that a cancelled pick can
// bring the marks back.
class WeddingPresenter : public MatchTheme {
 public:
  void created() override { main().showState.listen(*this, &WeddingPresenter::putUp); }

 private:
  const WeddingModel& model() const { return main().state<WeddingModel>(); }
  void putUp();

  void listenToBouquet();
  Routine changeBouquet(BouquetChanges changes);
  Routine openBouquet(BouquetOpens opens);
  void UpdateGuideEffect(int64_t playerId);
  void AllClearGuideEffect() { UpdateGuideEffect(-1); }
  void OnToolTip();

  void addGifts();
  std::vector<ThemeOption> gifts() const;
  Routine CoShowPopup(P_GC_SHOW_POPUP p);

  void listenToPick();
  void ShowSelectRegion();
  void HideSelectRegion() const;
  void cancelPick() const;

  engine::Ref<WeddingView> view_;
  engine::Ref<ThemeToast> toast_;
  std::vector<int32_t> guideEffects_;  // the marked blocks; the marks are hidden during a pick
};
const Theme<WeddingPresenter> registered{MAP_ABILITY_TYPE::MAT_WEDDING, MAP_ABILITY_TYPE::MAT_WEDDING_EX};

// The order matters: the listeners are bound to *view_, so the view must exist first, and
// Initialize must have given it its stage and parts before a moment asks it to draw.
void WeddingPresenter::putUp() {
  toast_ = ThemeToast::add(stage(), "theme/bell");
  view_ = stage()._goMapBG->add<WeddingView>();
  view_->Initialize(stage());
  view_->OnToolTipClick = [this] { OnToolTip(); };
  listenToBouquet();
  addGifts();
  listenToPick();
}

// --- the bouquet

void WeddingPresenter::listenToBouquet() {
  main().at<BouquetSpawns>(*view_, &WeddingView::CoSpawnBouquet);
  main().at<BouquetFlies>(*view_, &WeddingView::CoMoveToBouquet);
  main().at<BouquetIsTaken>(*view_, &WeddingView::CoTakeBouquet);
  main().at<BouquetChanges>(*this, &WeddingPresenter::changeBouquet);
  main().at<BouquetOpens>(*this, &WeddingPresenter::openBouquet);
  // Marks are put up just for the viewer's own turn; another player's turn gives an empty list,
  // which takes the old ones down.
  main().at<TurnBegan>(*this, [this](const TurnBegan& turn) {
    view_->HideToolTip();
    UpdateGuideEffect(turn.playerID);
  });
  // Written after the message, because the model corrects the count for missed throws before it.
  main().after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { view_->showCount(); });
  main().OnIngameEvent.listen(*this, [this](int32_t event) {
    if (event != Event::THROW_DICE) return;
    AllClearGuideEffect();
    view_->showCount();
  });
  main().OnIngamePopupClose.listen(*this, [this](int32_t) { view_->HideToolTip(); });
}

// The marks depend on good or bad, so a swapped ability makes them stale. If the holder is the
// viewer, they are worked out anew; if it is an opponent, or the bouquet lies on a block (-1),
// they go. A bouquet that had no ability before (-1) leaves them alone.
Routine WeddingPresenter::changeBouquet(BouquetChanges changes) {
  const Bouquet& now = model().bouquet;
  if (changes.before.AbilityId != -1 && changes.before.AbilityId != now.AbilityId)
    UpdateGuideEffect(now.OwnerPlayerId);
  co_await view_->CoUpdateBouquet(changes);
}

Routine WeddingPresenter::openBouquet(BouquetOpens opens) {
  // The model has let go of the bouquet already, so showAsItIs must wait for the opening to play,
  // or the holder's name would vanish before it. An ability without a row skips the play but not
  // the redrawing.
  if (rowOf(opens.abilityId)) co_await view_->CoRunBouquet(opens);
  view_->showAsItIs();
  AllClearGuideEffect();
}

void WeddingPresenter::UpdateGuideEffect(int64_t playerId) {
  // The list is stored as well as shown: ShowSelectRegion hides the marks without touching it.
  guideEffects_ = main().IsLocalPlayer(playerId) ? model().guideBlocks(main()) : std::vector<int32_t>();
  view_->showGuide(guideEffects_);
}

void WeddingPresenter::OnToolTip() {
  if (main()._currentTurnUserId == -1) return;
  if (model().bouquet.IsAttach()) return view_->ShowToolTip();
  toast_->showIfFree({.text = text::of("wedding_no_bouquet")});
}

// --- the gifts

void WeddingPresenter::addGifts() {
  // Registered before the button is tried, so that a viewer who gets no button still sees the
  // announcements.
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Wedding, *this, &WeddingPresenter::CoShowPopup);
  const auto button = ThemeButton::addForViewer(stage(), "common/ico_gift");
  if (!button) return;
  // UsedSubAbility is asked on opening and again on use, because a skill state may set it while
  // the panel is open. The aim is ignored on sending.
  ThemePanel::add(
      stage(), button,
      {.title = text::of("wedding_gifts"),
       .items = [this] { return gifts(); },
       .refusalToOpen =
           [this] {
             return isMyMoment(main()) && !model().UsedSubAbility ? ""
                                                                  : text::of("wedding_not_available_gift");
           },
       .status = panelStatuses("CLOSE_WEDDING", "CLOSE_WEDDING"),
       .use = {.refusal =
                   [this] { return model().UsedSubAbility ? text::of("wedding_not_available_gift") : ""; },
               .send = [](int32_t gift, Aim) { NetworkProcess::Send_CG_USE_WEDDING_GIFT(gift); }}});
}

std::vector<ThemeOption> WeddingPresenter::gifts() const {
  std::vector<ThemeOption> options;
  for (const int32_t id : WeddingModel::giftsOf(main())) {
    // The row needs no test, since giftsOf lists just the ids that the table has.
    const WEDDING_ABILITY_DATA& row = *rowOf(id);
    const int32_t restriction = toldOf(model().SubAbilityRestriction, id);
    // A told count of 1 or more settles it, whatever the restriction says. Below that, a
    // restriction of 0 has a text of its own, and the other codes go to restrictionText.
    options.push_back({.value = id,
                       .title = text::of(row.name.str()),
                       .text = text::of(row.description.str()),
                       .icon = pictureOfGift(id),
                       .refusal = toldOf(model().SubAbilityInfo, id) >= 1 ? ""
                                  : restriction == 0                      ? text::of("return_present_desc_2")
                                                     : restrictionText(restriction, *row.useRestriction)});
  }
  return options;
}

Routine WeddingPresenter::CoShowPopup(P_GC_SHOW_POPUP p) {
  constexpr int32_t noGift = -1, changed = 92, lost = 93;
  ThemeToast::Note note;
  // arg1 is either -1, for news of the bouquet with 92 or 93 in arg2, or the id of a gift. Other
  // codes in arg2 end here without a toast.
  if (p.arg1 == noGift) {
    if (p.arg2 != changed && p.arg2 != lost) co_return;
    note.title = text::of(p.arg2 == lost ? "bouquet_lost_title" : "boquet_change_title");
    note.text = text::of(p.arg2 == lost ? "bouquet_lost_desc" : "boquet_change_desc");
  } else {
    const WEDDING_ABILITY_DATA* gift = rowOf(p.arg1);
    note.icon = pictureOfGift(p.arg1);
    if (!main().GetPlayer(p.playerID) || !gift || note.icon.empty()) co_return;
    main().OnIngameEvent(Event::RUN_MAP_ABILITY);
    const std::string name = nameInColor(stage(), p.playerID);
    // In "[ff0000]Ann[-]" the first ']' is at 7, so 8 characters are kept. Without a ']' npos + 1
    // wraps to 0 and the prefix is empty.
    const std::string color = name.substr(0, name.find(']') + 1);  // "[rrggbb]"
    note.text = text::of("wedding_return_present_desc", name, color + text::of(gift->name.str()) + "[-]");
    note.stay += 0.5f;
  }
  co_await toast_->showIfFree(std::move(note));
}

// --- the block that a gift is for

void WeddingPresenter::listenToPick() {
  main().OnIngameEvent.listen(*this, [this](int32_t event) {
    if (event == Event::GC_SELECT_BLOCK) ShowSelectRegion();
    // A cancel redraws guideEffects_, and listenToBouquet empties and redraws it on the same
    // event, so no mark is left whichever runs first.
    if (event == Event::THROW_DICE) HideSelectRegion();
  });
  SkillCardHud::of(main())->cancelled.listen(*this, [this](std::optional<EType> dropped) {
    if (dropped != EType::Wedding) return;
    object().get<SelectRegion>()->Close();
    view_->showGuide(guideEffects_);
  });
}

// The server has asked for a block, and the board already lights those that fit.
void WeddingPresenter::ShowSelectRegion() {
  SkillCardHud& hand = *SkillCardHud::of(main());
  hand.busy = EType::Wedding;
  hand.SetActiveHudMySkillCancel(true, EType::Wedding);
  hand.RollButtonLock(true);
  // Despite the name, false is what keeps the tip shut: the touch handler set in Initialize opens
  // it only when this is true.
  view_->IsToolTipTouchBlock = false;
  view_->showGuide({});
}

void WeddingPresenter::HideSelectRegion() const {
  cancelPick();
  view_->IsToolTipTouchBlock = true;
}

void WeddingPresenter::cancelPick() const {
  const auto hand = SkillCardHud::of(main());
  // A throw also comes when no pick is on or another card is busy, and that one must not be
  // cancelled from here.
  if (hand->busy == EType::Wedding) hand->OnClick_Cancel();
}

}  // namespace
