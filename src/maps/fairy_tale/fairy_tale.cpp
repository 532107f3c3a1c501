// The glade: a fairy walks a road of her own and opens its blocks, and each player has three wishes.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/settings/global_so.h"
#include "engine/broker.h"
#include "maps/fairy_tale/fairy_road.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board_markers.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/turn_dice.h"
#include "match/popups/block_info_popup.h"
#include "match/popups/fill_parts.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_fairy_tale.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/parts/animation_parts.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

constexpr float toastTime = 2;

const std::vector<FairyTaleSettings::Keys>& wishes() {
  return util::LoadSo<GlobalSo>().FairyTale.ActiveAbilityStringKeys;
}

std::string iconOfWish(int32_t id) { return "fairy_tale/wish_" + std::to_string(id); }

// Takes keys of texts, not the texts themselves.
void tell(engine::Object& board, const std::string& name, const std::string& explanation) {
  fill::say(board, "text_name", text::of(name));
  fill::say(board, "text_explanation", text::of(explanation));
}

// The card of a good block lists the levels of its ability.
void fillLevels(engine::Object& board, const FairyTaleBlock& block) {
  tell(board, block.GetAbilityBlockTitle(), block.GetAbilityData()->blockDesc.str());
  showThemeIcon(board, block.pictoName().empty() ? "theme/fairy" : "fairy_tale/" + block.pictoName());
  // The rows are named after their level, "1x", "2x" and so on; showStep gets the row's level
  // together with the block's own.
  for (int32_t level = 1; level <= FAIRY_TALE_BLOCK_ABILITY_DATA::MAX_LEVEL; ++level)
    fill::showStep(*board.find("Table/" + std::to_string(level) + 'x'), level, block.Level,
                   text::of(block.GetAbilityDescByLevel(level)));
}

// Fills the card of a block that is not good. What is neither bad nor the start is shown as still
// locked, with the "random" picture.
void fillPlain(engine::Object& board, const FairyTaleBlock& block) {
  std::string picture = "random";
  if (block.IsBad()) {
    tell(board, block.GetAbilityBlockTitle(), block.GetAbilityDescByLevel(1));
    picture = "fairy_tale_bad";
  } else if (block.IsStartBlock()) {
    tell(board, "fairy_home", "fairy_home_desc");
    picture = "fairy_tale_good";
  } else {
    tell(board, "fairytale_unlock_block_name", "fairytale_unlock_block_explanation");
  }
  fill::picture(board, "img_explanation", "Sprite/ingame_block_info/" + picture);
}

// Fades the messages at the centre of the match screen; playFinisher calls it in pairs, out and
// then in.
void fadeAlerts(UIFadeController::EFades fade) {
  engine::Broker::common().publish(MessageFade{UIFadeController::EMessages::IngameUIRootAnchorCenter, fade});
}

// Ties the road to the rest of the match: the wishes panel and its button, the toasts for wishes
// and blocks, the finisher and the cards of the road's blocks. It remembers the last card opened
// off the board with its block id, so that a change of that block can refill the card while it is
// open.
class FairyTale : public MatchTheme {
 public:
  void created() override;
  // Another kind of card is opening, so the remembered boards are dropped and later block changes
  // no longer write to them.
  void fillBlockInfo(const BlockCardOpens&) override { card_ = {}; }

 private:
  const FairyTaleModel& model() const { return FairyTaleModel::of(main()); }
  void addButton();
  std::string refusalOf(int32_t wish) const;
  std::vector<ThemeOption> wishCards() const;
  void OnClickActiveAbility(int32_t wish) const;
  Routine tellWish(P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE p);
  Routine tellBlock(P_GC_SHOW_POPUP p);
  Routine playFinisher();
  void fillCard(const FairyTaleBlock& block) const;

  engine::Ref<FairyRoad> road_;
  Place abilityToast_;
  Place card_;  // the boards of the open card, while that is about a block of the road
  int32_t cardBlockId_ = -1;
};
const Theme<FairyTale> registered{MAP_ABILITY_TYPE::MAT_FAIRY_TALE};

void FairyTale::created() {
  road_ = object().add<FairyRoad>();
  main().showState.listen(*this, &FairyTale::addButton);
  main().after<P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE>(*this, &FairyTale::tellWish);
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::FairyTale, *this, &FairyTale::tellBlock);
  main().at<OffBoardCardOpens>(*this, [this](const OffBoardCardOpens& opens) {
    card_ = opens.card.object().find("main");
    cardBlockId_ = opens.link.GetBlockID();
    const FairyTaleBlock* block = model().GetBlock(cardBlockId_);
    // Tells the opener whether the theme fills this card; for a block the road does not know it is
    // false and the card is left alone.
    opens.facts.isFilled = block;
    if (block) fillCard(*block);
  });
  main().at<FairyBlockChanges>(*this, [this](FairyBlockChanges change) {
    // The reference outlives the closing of the card, so being visible is checked as well as the
    // id.
    if (card_ && card_->activeInHierarchy() && change.id == cardBlockId_) fillCard(model().blocks[change.id]);
  });
}

// --- wishes

void FairyTale::addButton() {
  const auto button = ThemeButton::add(stage(), main().ViewerID(), "theme/fairy");
  if (!button) return;
  // A watcher gets neither button nor panel.
  if (main().IsWatcher()) return button->show(false);
  // An empty text means that the panel may open. That takes at least one wish without a refusal
  // and a moment that belongs to this player.
  const auto refusalToOpen = [this] {
    const bool anyIsLeft =
        std::ranges::any_of(wishes(), [this](auto& wish) { return refusalOf(wish.ID).empty(); });
    return anyIsLeft && isMyMoment(main()) ? "" : text::of("fairy_tale_2time");
  };
  // Picks the status to report for a step of the panel: "used" has its own, aiming reports
  // nothing, and a panel left in another way gets the "_view" form of closing.
  const auto status = [](PanelStep step) {
    if (step == PanelStep::opened) return "USING_FAIRY_TALE_view";
    if (step == PanelStep::aims) return "";
    return step == PanelStep::used ? "CLOSE_FAIRY_TALE" : "CLOSE_FAIRY_TALE_view";
  };
  // The cards come from a function and not from a list made here, so their refusals follow the
  // state at the time of the call.
  ThemePanel::add(stage(), button,
                  {.look = "INGAME_POPUP_FAIRY_TALE",
                   .title = text::of("fairy_wishes"),
                   .items = [this] { return wishCards(); },
                   .hint = [] { return text::of("fairy_wishes_hint"); },
                   .refusalToOpen = refusalToOpen,
                   .status = status,
                   .use = {.send = [this](int32_t wish, Aim) { OnClickActiveAbility(wish); }}});
}

// An empty result means that the wish can be made now. Otherwise a spent wish gets its own text,
// and the other reasons, such as the fairy's turn or a round in which the wish is not valid, share
// one.
std::string FairyTale::refusalOf(int32_t wish) const {
  const FairyTaleSpecialAbilityData& own = model().CurrentAbilityData;
  if (own.IsValid(wish, main()._remainedCycle) && !main().state<TurnDice>().isFairyTurn) return {};
  return text::of(own.isSpent(wish) ? "fairy_wish_spent" : "fairy_tale_2time");
}

std::vector<ThemeOption> FairyTale::wishCards() const {
  std::vector<ThemeOption> cards;
  for (const auto& wish : wishes())
    cards.push_back({.value = wish.ID,
                     .title = text::of(wish.TitleKey),
                     .text = text::of(wish.DescriptionKey),
                     .icon = iconOfWish(wish.ID),
                     .refusal = refusalOf(wish.ID)});
  return cards;
}

// Only one wish can be used in a round, which counts from the tap. The wish itself is spent when the server
// says so.
void FairyTale::OnClickActiveAbility(int32_t wish) const {
  NetworkProcess::Send_CG_USE_SPECIAL_ABILITY_FAIRY_TALE(wish);
  main().moment(WishMade{});
}

Routine FairyTale::tellWish(P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE p) {
  // The player who made the wish gets no toast about it.
  if (main().IsLocalPlayer(p.playerID)) co_return;
  const auto wish = std::ranges::find(wishes(), p.abilityId, &FairyTaleSettings::Keys::ID);
  // The id is looked up before the toast is touched, so an unknown wish is logged and shows
  // nothing.
  if (wish == wishes().end())
    co_return engine::logError("the fairy grants no wish " + std::to_string(p.abilityId));
  // The toast is made at the first wish and then used again, with its texts and icon written anew.
  if (!abilityToast_)
    abilityToast_ =
        ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_POPUP_TOAST_ABILITY_FAIRY_TALE");
  abilityToast_->setActive(true);
  writePart(abilityToast_, "text_title", text::of(wish->TitleKey));
  writePart(abilityToast_, "text_sub", text::of(wish->DescriptionKey));
  showThemeIcon(*abilityToast_, iconOfWish(wish->ID));
  SoundManager::PlayEffect("FX_Fairy_Chime");
  co_await MatchToasts::ShowMapAbilityToastPopup(abilityToast_);
}

// --- what the road does

Routine FairyTale::tellBlock(P_GC_SHOW_POPUP p) {
  // Here 0 asks for the finisher and is not a block id, so it has to be handled before the lookup.
  if (p.arg1 == 0) co_return co_await playFinisher();
  const FairyTaleBlock* block = model().GetBlock(p.arg1);
  if (!block) co_return engine::logError("no block of the fairy's road has the id " + std::to_string(p.arg1));
  // A good block is described at its present level, so level 3 gives the text of level 3; other
  // blocks use the text of level 1.
  co_await MatchToasts::of(main()).ShowCommonToast(
      block->GetAbilityBlockTitle(), block->GetAbilityDescByLevel(block->IsGood() ? block->Level : 1),
      toastTime);
}

// The steps mirror each other: she vanishes, the blocks get their effects and the alerts fade out;
// after the background clip the effects go, the alerts return and she comes back. Leaving out the
// second half would keep her marked as moving and the alerts faded.
Routine FairyTale::playFinisher() {
  co_await MatchToasts::of(main()).ShowCommonToast("fairy_tale_finisher", "finisher", toastTime);
  co_await road_->PlayStartWrapCo();
  road_->ShowFinisher();
  fadeAlerts(UIFadeController::EFades::FadeOut);
  SoundManager::PlayEffect("FX_Fairy_Finisher");
  // The length of this clip decides how long the effects stay on the blocks.
  co_await util::WaitAnimation(stage()._goMapBG->find("background/effect_fairy"), "WorldMap_fairyskill");
  road_->HideFinisher();
  fadeAlerts(UIFadeController::EFades::FadeIn);
  co_await road_->PlayFinishWrapCo();
}

// Shows one of the card's two boards and hides the other, since a change can turn a block from one
// kind into the other while its card is open. It needs card_: one caller sets it just before, the
// other tests it.
void FairyTale::fillCard(const FairyTaleBlock& block) const {
  const Place levels = card_->find("fairytale_block"), plain = card_->find("special_block");
  levels->setActive(block.IsGood());
  plain->setActive(!block.IsGood());
  if (block.IsGood())
    fillLevels(*levels, block);
  else
    fillPlain(*plain, block);
}

}  // namespace
