// The wedding's view: plays what happens to the bouquet, and offers the gifts.
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/wedding/wedding_view.h"
#include "match/aiming/select_region.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/effect_script.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"

using engine::Routine;
using Event = Define::INGAME_EVENT;

namespace {

const WEDDING_ABILITY_DATA* rowOf(int32_t abilityId) {
  return DataManager::get().WeddingAbilityDatas.find(abilityId);
}

std::string pictureOfGift(int32_t abilityId) {
  const auto& gifts = util::LoadSo<GlobalSo>().Wedding.SubAbilities;
  const auto found = std::ranges::find(gifts, abilityId, &WeddingSettings::Ability::AbilityId);
  return found == gifts.end() ? "" : found->SpriteName;
}

class WeddingPresenter : public MatchTheme {
 public:
  void created() override;
  void reset() override;

 private:
  WeddingModel& model() const { return main().state<WeddingModel>(); }
  void putUp();
  void addGifts();
  std::vector<ThemeOption> gifts() const;

  void hear(int32_t event);
  void UpdateGuideEffect(int64_t playerId);
  void AllClearGuideEffect() { UpdateGuideEffect(-1); }
  void OnToolTip();
  void ShowSelectRegion();
  Routine runBouquet(P_GC_EFFECT_SCRIPT p);
  Routine CoShowPopup(P_GC_SHOW_POPUP p);

  engine::Ref<WeddingView> view_;
  engine::Ref<ThemeToast> toast_;
  std::vector<int32_t> guideEffects_;
  bool isPicking_ = false;
};
const Theme<WeddingPresenter> registered{MAP_ABILITY_TYPE::MAT_WEDDING, MAP_ABILITY_TYPE::MAT_WEDDING_EX};

void WeddingPresenter::created() {
  main().showState.listen(*this, &WeddingPresenter::putUp);
  main().after<P_GC_SKILL_STATE>(*this, [this](const P_GC_SKILL_STATE& p) {
    if (main().IsLocalPlayer(p.playerID)) model().hear(p);
  });
}

void WeddingPresenter::putUp() {
  toast_ = ThemeToast::add(stage(), "theme/bell");
  view_ = stage()._goMapBG->add<WeddingView>();
  view_->Initialize(stage());
  view_->OnToolTipClick = [this] { OnToolTip(); };
  addGifts();

  main().at<BouquetSpawns>(*view_, &WeddingView::CoSpawnBouquet);
  main().at<BouquetFlies>(*view_, &WeddingView::CoMoveToBouquet);
  main().at<BouquetIsTaken>(*view_, &WeddingView::CoTakeBouquet);
  main().at<BouquetChanges>(*this, [this](const BouquetChanges& changes) {
    const Bouquet& now = model().bouquet;
    if (changes.before.AbilityId != -1 && changes.before.AbilityId != now.AbilityId)
      UpdateGuideEffect(now.OwnerPlayerId);
    return view_->CoUpdateBouquet(changes);
  });
  stage().OnPassRegion.listen(*this, [this](int32_t blockId, int64_t) {
    if (model().takeAt(blockId)) start(view_->CoTakeBouquet({blockId}));
  });
  main().at<TurnBegan>(*this, [this](const TurnBegan& turn) {
    view_->HideToolTip();
    if (isPicking_) SkillCardHud::of(main())->OnClick_Cancel();  // a turn may pass without a throw
    UpdateGuideEffect(turn.playerID);
  });
  main().after<P_GC_EFFECT_SCRIPT>(*this, &WeddingPresenter::runBouquet);
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Wedding, *this, &WeddingPresenter::CoShowPopup);
  main().OnIngamePopupClose.listen(*this, [this](int32_t) { view_->HideToolTip(); });
  main().OnIngameEvent.listen(*this, &WeddingPresenter::hear);
  main().before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) {
    if (isPicking_) SkillCardHud::of(main())->OnClick_Cancel();
  });
  SkillCardHud::of(main())->cancelled.listen(*this, [this](bool) {
    if (!std::exchange(isPicking_, false)) return;
    object().get<SelectRegion>()->Close();
    view_->showGuide(guideEffects_);
  });
}

// The walk that would have shown an announced take is not told again.
void WeddingPresenter::reset() {
  model().takeAt(model().bouquet.OwnerBlockId);
  model()._snapshot.reset();
  if (view_) view_->showAsItIs();
}

// --- the bouquet -------------------------------------------------------------------------------------------

void WeddingPresenter::hear(int32_t event) {
  if (event == Event::GC_SELECT_BLOCK) ShowSelectRegion();
  if (event != Event::THROW_DICE) return;
  AllClearGuideEffect();
  if (isPicking_) SkillCardHud::of(main())->OnClick_Cancel();
  view_->IsToolTipTouchBlock = true;
  if (!model().bouquet.IsAttachedPlayer()) return;
  --model().bouquet.ActiveCount;
  view_->showCount();
}

void WeddingPresenter::UpdateGuideEffect(int64_t playerId) {
  guideEffects_ = main().IsLocalPlayer(playerId) ? model().guideBlocks(main()) : std::vector<int32_t>();
  view_->showGuide(guideEffects_);
}

void WeddingPresenter::OnToolTip() {
  if (main()._currentTurnUserId == -1) return;
  if (model().bouquet.IsAttach()) return view_->ShowToolTip();
  toast_->showIfFree({.text = text::of("wedding_no_bouquet")});
}

Routine WeddingPresenter::runBouquet(P_GC_EFFECT_SCRIPT p) {
  if (p._effectType != Define::EFFECT_SCRIPT_TYPE::EFFECT_USE_WEDDING_ABILITY) co_return;
  if (rowOf(numberOf(p, 0))) co_await view_->CoRunBouquet(numberOf(p, 0));
  model().bouquet.Detach();
  view_->showAsItIs();
  AllClearGuideEffect();
}

// --- the gifts ---------------------------------------------------------------------------------------------

void WeddingPresenter::addGifts() {
  const auto button = ThemeButton::addForViewer(stage(), "common/ico_gift");
  if (!button) return;
  ThemePanel::add(
      stage(), button,
      {.title = text::of("wedding_gifts"),
       .items = [this] { return gifts(); },
       .refusal = [this] { return model().UsedSubAbility ? text::of("wedding_not_available_gift") : ""; },
       .refusalToOpen =
           [this] {
             return isMyMoment(main()) && !model().UsedSubAbility ? ""
                                                                  : text::of("wedding_not_available_gift");
           },
       .openStatus = "CLOSE_WEDDING",
       .closeStatus = "CLOSE_WEDDING",
       .pick = PickOptions::ofMapAbility(SkillCardHud::EType::Wedding),
       .send = [](int32_t gift, Aim) { NetworkProcess::Send_CG_USE_WEDDING_GIFT(gift); }});
}

std::vector<ThemeOption> WeddingPresenter::gifts() const {
  std::vector<ThemeOption> options;
  for (const int32_t id : WeddingModel::giftsOf(main())) {
    const WEDDING_ABILITY_DATA& row = *rowOf(id);
    const int32_t restriction = model().SubAbilityRestriction[id];
    options.push_back({.value = id,
                       .title = text::of(row.name.str()),
                       .text = text::of(row.description.str()),
                       .icon = pictureOfGift(id),
                       .refusal = model().SubAbilityInfo[id] >= 1 ? ""
                                  : restriction == 0              ? text::of("return_present_desc_2")
                                                     : restrictionText(restriction, *row.useRestriction)});
  }
  return options;
}

// The server asks where a gift goes; the board is lit already.
void WeddingPresenter::ShowSelectRegion() {
  SkillCardHud& hand = *SkillCardHud::of(main());
  hand.busy = SkillCardHud::EType::Wedding;
  hand.SetActiveHudMySkillCancel(true, SkillCardHud::EType::Wedding);
  hand.RollButtonLock(true);
  isPicking_ = true;
  view_->IsToolTipTouchBlock = false;
  view_->showGuide({});
}

Routine WeddingPresenter::CoShowPopup(P_GC_SHOW_POPUP p) {
  constexpr int32_t noGift = -1, changed = 92, lost = 93;
  ThemeToast::Note note;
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
    const std::string color = name.substr(0, name.find(']') + 1);
    note.text = text::of("wedding_return_present_desc", name, color + text::of(gift->name.str()) + "[-]");
    note.stay += 0.5f;
  }
  co_await toast_->showIfFree(std::move(note));
}

}  // namespace
