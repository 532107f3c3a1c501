// The golden cow on its block: it comes with its first carrier, wears their colour and grows by steps.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/match_player.h"
#include "engine/random.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/gold_cow.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/team_colors.h"
#include "net/messages/map_items.h"
#include "text/format.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

Routine Deferred_GC_ON_GOLD_COW(ingame_main& main, P_GC_ON_GOLD_COW p) {
  if (p.playerID != -1) main.ExpectPlayer(p.playerID);
  main.state<GoldCow>().CurGoldCowStep = p.goldCowStep;
  giveGoldCow(main, p.playerID);
  co_return;
}
const MatchHandler onGoldCow{Deferred_GC_ON_GOLD_COW};

class GoldCowTheme : public MatchTheme {
 public:
  void created() override;

 private:
  const GoldCow& cow() const { return main().state<GoldCow>(); }
  bool isCake() const { return themeTrait<GoldCowLook>(main()).isCake; }
  void pass(GoldCowPasses passes);
  void showLoss();
  void wearColorOf(int64_t carrier) const;
  void showAsItIs();
  Routine ShowGoldCow(bool isShow);
  Routine UpdateGoldCow();
  void PlayGoldCowLevelAnimation() const;
  void rest();
  Routine IdleGoldCow();

  engine::Ref<engine::Object> goGoldCow_, goGoldCowLevel_;
};
const Theme<GoldCowTheme> registered{
    [](const ingame_main& main) { return main.GetBlock(BoardBlock::BT_GOLD_COW) != nullptr; }};

void GoldCowTheme::created() {
  const int32_t id = main().GetBlock(BoardBlock::BT_GOLD_COW)->Id();
  goGoldCow_ =
      keptOnBlock(stage(), id, isCake() ? "INGAME_OBJECT_GOLD_Cake" : "INGAME_OBJECT_GOLD_COW", "Prefab/");
  goGoldCowLevel_ = keptOnBlock(stage(), id, "gold_cow_level", "Prefab/");
  if (!goGoldCow_ || !goGoldCowLevel_) return;
  main().at<GoldCowPasses>(*this, &GoldCowTheme::pass);
  main().after<P_GC_ON_GOLD_COW>(*this, [this](const P_GC_ON_GOLD_COW& p) {
    tellTollAbility(stage(), p.playerID, Define::ABILITY_TYPE::ABILITY_GOLDENCOW_TOLL_INCREASE,
                    "INGAME_ALERT_ITEM_STATUS_DEAL_TOLL_INCREASE", "item_alert041_2");
  });
  main().showState.listen(*this, &GoldCowTheme::showAsItIs);
}

void GoldCowTheme::showAsItIs() {
  const bool isCarried = cow().GoldCowPlayerID != -1;
  goGoldCow_->setActive(isCarried);
  goGoldCowLevel_->setActive(isCarried);
  if (!isCarried) return;
  wearColorOf(cow().GoldCowPlayerID);
  PlayGoldCowLevelAnimation();
  rest();
}

void GoldCowTheme::pass(GoldCowPasses passes) {
  const auto [from, to] = passes;
  const bool isTaken = from != -1 && to != -1 && from != to;
  if (to != -1) {
    SoundManager::PlayEffect(isTaken ? "Voice_Ingame_Goldencow_Takeover" : "Voice_Ingame_Goldencow_Get");
    wearColorOf(to);
  }
  if (isTaken && main().IsLocalPlayer(from) && !main().IsSameTeam(from, to)) showLoss();
  start(from == -1 || to == -1 ? ShowGoldCow(to != -1) : UpdateGoldCow());
}

void GoldCowTheme::showLoss() {
  const auto alert = stage()._uiRoot->findDeep("gold_cow_lose_alert");
  start(util::DelayDeactiveByAnimation(alert, "ingame_alert_gold_cow_lose"));
  if (isCake()) writePart(alert, "text_lose", text::of("toast_gold_cake_Robbery"));
}

void GoldCowTheme::wearColorOf(int64_t carrier) const {
  ApplyTeamColor(*goGoldCow_, stage().GetColorIndex(carrier));
  if (!isCake()) return;
  const bool isRed = main().ExpectPlayer(carrier).PlayInfo()._startBlockType == redStart;
  showPart(goGoldCow_, "glod_cake_red", isRed);
  showPart(goGoldCow_, "glod_cake_blue", !isRed);
}

Routine GoldCowTheme::ShowGoldCow(bool isShow) {
  const std::string clips = isCake() ? "ingame_gold_cake_" : "ingame_gold_cow_";
  stop("IdleGoldCow");
  if (isShow) {
    goGoldCow_->setActive(true);
    co_await util::WaitAnimation(goGoldCow_, clips + "input");
    if (cow().GoldCowPlayerID == -1) co_return;  // the cow has left its carrier meanwhile
    goGoldCowLevel_->setActive(true);
    PlayGoldCowLevelAnimation();
    co_return rest();
  }
  playClips(goGoldCowLevel_, "ingame_gold_cow_level_ouput");
  co_await util::WaitAnimation(goGoldCow_, clips + "output");
  if (cow().GoldCowPlayerID != -1) co_return;
  goGoldCowLevel_->setActive(false);
  goGoldCow_->setActive(false);
}

Routine GoldCowTheme::UpdateGoldCow() {
  stop("IdleGoldCow");
  if (!isCake()) co_await util::WaitAnimation(goGoldCow_, "ingame_gold_cow_upgrade");
  if (cow().GoldCowPlayerID == -1) co_return;
  PlayGoldCowLevelAnimation();
  rest();
}

void GoldCowTheme::PlayGoldCowLevelAnimation() const {
  constexpr int32_t steps = 5, firstAura = 3;
  const int32_t step = cow().CurGoldCowStep;
  for (int32_t i = 1; i <= steps; ++i)
    showPart(goGoldCowLevel_, text::format("gold_cow_level_0{0}", i), i == step);
  if (step < 1) return;
  playClips(goGoldCowLevel_, "ingame_gold_cow_level_up");
  if (isCake()) return playClips(goGoldCow_, text::format("ingame_gold_cake_{0}", std::min(step, steps)));
  showPart(goGoldCow_, "eff_gold_cow_burf_1", step == firstAura);
  showPart(goGoldCow_, "eff_gold_cow_burf_2", step > firstAura);
}

void GoldCowTheme::rest() {
  stop("IdleGoldCow");
  if (!isCake()) start(IdleGoldCow(), "IdleGoldCow");
}

Routine GoldCowTheme::IdleGoldCow() {
  constexpr int poses = 3;
  co_await util::WaitAnimation(goGoldCow_, "ingame_gold_cow_pose_01");
  int pose = 1;
  while (true) {
    const bool skipsOne = engine::random::range(0, 2) == 1;
    const int next = (pose + (skipsOne ? 1 : 0)) % poses + 1;
    co_await util::WaitAnimation(goGoldCow_,
                                 text::format("ingame_gold_cow_pose_switch_{0}to{1}", pose, next));
    playClips(goGoldCow_, text::format("ingame_gold_cow_pose_0{0}", next));
    pose = next;
    co_await engine::seconds(5);
  }
}

}  // namespace
