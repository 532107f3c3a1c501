// A tie is broken by cards: each of those who are level picks one, and the highest number wins.
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "match/aiming/select_prompts.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

class popup_draw : public engine::Component {
 public:
  void Init(MatchStage& stage, const P_GC_DRAW& pDraw);
  Routine Show();
  void ProcessSelectIndex(int64_t playerID, int32_t idx);
  Routine ProcessResult(P_GC_DRAW_RESULT pDrawResult);
  Routine Close();

 private:
  Routine CheckTime();
  void SelectCard(int32_t slot);
  void endPicking();
  void showPicker(const Ref<Object>& card, const Player& player) const;
  void giveCardThatIsLeft(int64_t playerID);

  Ref<MatchStage> stage_;
  std::vector<Ref<Object>> cards_;  // by slot
  bool isPlayer_ = false;           // somebody at this device draws
  bool isSelectEnd_ = false;        // and has a card
  std::map<int64_t, int32_t> selectIdxDic_;

  Bound<widget::Label> hint_{this, "text_select"};
  Bound<Object> timeCount_{this, "time_count"};
};
const TemplateClass<popup_draw> registered{"popup_draw", "INGAME_POPUP_DRAW"};

void popup_draw::Init(MatchStage& stage, const P_GC_DRAW& pDraw) {
  stage_ = stage;
  const auto& drawing = pDraw.drawPlayerIDList;
  const auto count = std::ssize(drawing) - std::ranges::count(drawing, -1);
  isPlayer_ = std::ranges::any_of(drawing, [&](int64_t id) { return stage.main().IsLocalPlayer(id); });
  hint_->setText(strings().GetString(isPlayer_ ? "s2322" : "s2323"));
  for (int32_t slot = 0; slot < count; ++slot) {
    const auto place =
        object().findDeep((count == 3 ? "draw_card_3p_" : "draw_card_") + std::to_string(slot));
    const auto card = place ? widget::addTemplate(*place, "Prefab/INGAME_POPUP_DRAW_CARD") : nullptr;
    cards_.push_back(card);
    if (card && isPlayer_)
      widget::Listener::of(*card).click.add([this, slot](Object&) { SelectCard(slot); }, this);
    playClips(card, "ingame_popup_draw_card_on_sellect");
  }
}

Routine popup_draw::Show() {
  ingame_popup_manager::of(stage_->main()).ActiveBaseUI(false);
  object().setActive(true);
  co_await util::WaitAnimation(object(), "common_popup_in");
  if (isPlayer_ && !isSelectEnd_) start(CheckTime(), "CheckTime");
}

// --- picking

Routine popup_draw::CheckTime() {
  co_await countDownAt(*timeCount_, stage_->main().MapLogicInfo().normalPopupTime);
  stage_->main().OnSelectDrawCardIdx(-1);  // the server picks
}

// Nothing changes until the server agrees: somebody else may have been quicker.
void popup_draw::SelectCard(int32_t slot) {
  if (!isSelectEnd_) stage_->main().OnSelectDrawCardIdx(slot);
}

void popup_draw::endPicking() {
  stop("CheckTime");
  timeCount_->setActive(false);
  isSelectEnd_ = true;
}

void popup_draw::ProcessSelectIndex(int64_t playerID, int32_t idx) {
  const Player* player = stage_->main().GetPlayer(playerID);
  if (!player || idx < 0 || idx >= std::ssize(cards_))
    return engine::logError("The draw has no card " + std::to_string(idx) + " for player " +
                            std::to_string(playerID));
  if (!selectIdxDic_.emplace(playerID, idx).second) return;  // the first pick counts
  if (stage_->main().IsLocalPlayer(playerID)) {
    endPicking();
    hint_->setText(strings().GetString("s2323"));
  }
  showPicker(cards_[idx], *player);
  playClips(cards_[idx], "ingame_popup_draw_card_sellect");
}

void popup_draw::showPicker(const Ref<Object>& card, const Player& player) const {
  if (!card) return;
  writePart(card, "text_player_name", player.NickName());
  if (const auto plate = util::GetComponent<widget::Sprite>(*card, "HUD/name_bar/img_name_bar"))
    plate->setName(namePlateOf(*stage_, player.PlayerID()));
  if (const auto hud = util::Find(*card, "HUD")) showPortrait(*hud, *stage_, player);
}

// --- the result

// For a player whose pick the server never told.
void popup_draw::giveCardThatIsLeft(int64_t playerID) {
  if (!stage_->main().GetPlayer(playerID)) return;
  for (int32_t slot = 0; slot < std::ssize(cards_); ++slot)
    if (std::ranges::none_of(selectIdxDic_, [slot](const auto& pick) { return pick.second == slot; }))
      return ProcessSelectIndex(playerID, slot);
}

Routine popup_draw::ProcessResult(P_GC_DRAW_RESULT pDrawResult) {
  endPicking();
  Ref<Object> winner = cards_.empty() ? nullptr : cards_.front();
  int32_t best = 0;
  for (size_t i = 0; i < pDrawResult.drawCardNumList.size(); ++i) {
    const int32_t number = pDrawResult.drawCardNumList[i];
    const int64_t playerID = pDrawResult.drawPlayerIDList[i];
    if (number == -1) continue;
    if (!selectIdxDic_.contains(playerID)) giveCardThatIsLeft(playerID);
    const auto pick = selectIdxDic_.find(playerID);
    if (pick == selectIdxDic_.end()) continue;
    const Ref<Object>& card = cards_[pick->second];
    writePart(card, "text_num", std::to_string(number));
    playClips(card, "ingame_popup_draw_card_result");
    if (number > best) {
      best = number;
      winner = card;
    }
  }
  hint_->setText(strings().GetString("match_draw_highest"));
  co_await engine::seconds(lengthOf(winner, {"ingame_popup_draw_card_result"}));
  co_await util::WaitAnimation(winner, "ingame_popup_draw_card_result_win");
  co_await Close();
}

Routine popup_draw::Close() {
  endPicking();
  ingame_popup_manager& popups = ingame_popup_manager::of(stage_->main());
  popups.ActiveBaseUI(true);
  popups.ResetCurPopup(INGAME_POPUP_TYPE::DRAW);
  co_await util::WaitAnimation(object(), "common_popup_out");
  object().setActive(false);
  object().destroy();
}

// --- the messages

class TieDraw : public engine::Component {
 public:
  void created() override;

 private:
  Routine open(P_GC_DRAW p);
  engine::Pending closeUndecided();

  Ref<MatchStage> stage_;
  Ref<popup_draw> curDrawPopup_;
};
const MatchView<TieDraw> view{ViewOrder::tieDraw};

void TieDraw::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.after<P_GC_DRAW>(*this, &TieDraw::open);
  main.after<P_GC_DRAW_SELECT_CARD>(*this, [this](const P_GC_DRAW_SELECT_CARD& p) {
    if (curDrawPopup_) curDrawPopup_->ProcessSelectIndex(p.playerID, p.selectCardIdx);
  });
  main.after<P_GC_DRAW_RESULT>(*this, [this](const P_GC_DRAW_RESULT& p) -> engine::Pending {
    const auto popup = std::exchange(curDrawPopup_, nullptr);
    return popup ? start(popup->ProcessResult(p)) : engine::Pending();
  });
  main.before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { return closeUndecided(); });
}

engine::Pending TieDraw::closeUndecided() {
  const auto popup = std::exchange(curDrawPopup_, nullptr);
  return popup ? start(popup->Close()) : engine::Pending();
}

Routine TieDraw::open(P_GC_DRAW p) {
  co_await closeUndecided();
  const Ref<Object> shown = ingame_popup_manager::of(stage_->main()).ShowFresh(INGAME_POPUP_TYPE::DRAW);
  if (!shown) co_return;
  curDrawPopup_ = shown->getOrAdd<popup_draw>();
  curDrawPopup_->Init(*stage_, p);
  co_await curDrawPopup_->Show();
}

}  // namespace
