// A tie is broken by cards: each of those who are level picks one, and the highest number wins.
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "match/board/match_stage.h"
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
  int32_t slotOf(int64_t playerID);

  Ref<MatchStage> _stage;
  std::vector<Ref<Object>> selectCard;
  bool _isPlayer = false;     // somebody at this device draws
  bool _isSelectEnd = false;  // and has a card
  std::map<int64_t, int32_t> _selectIdxDic;

  Bound<widget::Label> _hint{this, "text_select"};
  Bound<Object> _timeCount{this, "time_count"};
};
const TemplateClass<popup_draw> registered{"popup_draw", "INGAME_POPUP_DRAW"};

void popup_draw::Init(MatchStage& stage, const P_GC_DRAW& pDraw) {
  _stage = stage;
  const auto& drawing = pDraw.drawPlayerIDList;
  const auto count = std::ssize(drawing) - std::ranges::count(drawing, -1);
  _isPlayer = std::ranges::any_of(drawing, [&](int64_t id) { return stage.main().IsLocalPlayer(id); });
  _hint->setText(StringManager::Instance().GetString(_isPlayer ? "s2322" : "s2323"));
  for (int32_t slot = 0; slot < count; ++slot) {
    const auto place =
        object().findDeep((count == 3 ? "draw_card_3p_" : "draw_card_") + std::to_string(slot));
    const auto card = place ? widget::addTemplate(*place, "Prefab/INGAME_POPUP_DRAW_CARD") : nullptr;
    selectCard.push_back(card);
    if (card && _isPlayer)
      widget::Listener::of(*card).click.add([this, slot](Object&) { SelectCard(slot); }, this);
    playClips(card, "ingame_popup_draw_card_on_sellect");
  }
}

Routine popup_draw::Show() {
  ingame_popup_manager::of(_stage->main()).ActiveBaseUI(false);
  object().setActive(true);
  co_await util::WaitAnimation(object(), "common_popup_in");
  if (_isPlayer && !_isSelectEnd) start(CheckTime(), "CheckTime");
}

// --- picking -----------------------------------------------------------------------------------------------

Routine popup_draw::CheckTime() {
  const auto clock = widget::addTemplate(*_timeCount, "Prefab/INGAME_POPUP_TIME_COUNT");
  for (int32_t left = _stage->main().MapLogicInfo().normalPopupTime; left >= 0; --left) {
    writePart(clock, "time_num", std::to_string(left));
    if (left > 0) co_await engine::seconds(1);
  }
  _stage->main().OnSelectDrawCardIdx(-1);  // the server picks
}

// Nothing changes until the server agrees: somebody else may have been quicker.
void popup_draw::SelectCard(int32_t slot) {
  if (!_isSelectEnd) _stage->main().OnSelectDrawCardIdx(slot);
}

void popup_draw::endPicking() {
  stop("CheckTime");
  _timeCount->setActive(false);
  _isSelectEnd = true;
}

void popup_draw::ProcessSelectIndex(int64_t playerID, int32_t idx) {
  const Player* player = _stage->main().GetPlayer(playerID);
  if (!player || idx < 0 || idx >= std::ssize(selectCard))
    return engine::logError("The draw has no card " + std::to_string(idx) + " for player " +
                            std::to_string(playerID));
  if (!_selectIdxDic.emplace(playerID, idx).second) return;  // the first pick counts
  if (_stage->main().IsLocalPlayer(playerID)) {
    endPicking();
    _hint->setText(StringManager::Instance().GetString("s2323"));
  }
  showPicker(selectCard[idx], *player);
  playClips(selectCard[idx], "ingame_popup_draw_card_sellect");
}

void popup_draw::showPicker(const Ref<Object>& card, const Player& player) const {
  if (!card) return;
  writePart(card, "text_player_name", player.NickName());
  if (const auto plate = util::GetComponent<widget::Sprite>(*card, "HUD/name_bar/img_name_bar"))
    plate->setName("ingame_img_player_name_" + colorNameOf(*_stage, player.PlayerID()));
  if (const auto hud = util::Find(*card, "HUD")) showPortrait(*hud, *_stage, player);
}

// --- the result --------------------------------------------------------------------------------------------

// Somebody whose pick was never told gets the first card that is left; -1: there is none.
int32_t popup_draw::slotOf(int64_t playerID) {
  for (int32_t slot = 0; !_selectIdxDic.contains(playerID); ++slot) {
    if (slot == std::ssize(selectCard) || !_stage->main().GetPlayer(playerID)) return -1;
    if (std::ranges::none_of(_selectIdxDic, [slot](const auto& pick) { return pick.second == slot; }))
      ProcessSelectIndex(playerID, slot);
  }
  return _selectIdxDic[playerID];
}

Routine popup_draw::ProcessResult(P_GC_DRAW_RESULT pDrawResult) {
  endPicking();
  Ref<Object> winner = selectCard.empty() ? nullptr : selectCard.front();
  int32_t best = 0;
  for (size_t i = 0; i < pDrawResult.drawCardNumList.size(); ++i) {
    const int32_t number = pDrawResult.drawCardNumList[i];
    const int32_t slot = number == -1 ? -1 : slotOf(pDrawResult.drawPlayerIDList[i]);
    if (slot == -1) continue;
    writePart(selectCard[slot], "text_num", std::to_string(number));
    playClips(selectCard[slot], "ingame_popup_draw_card_result");
    if (number > best) best = number, winner = selectCard[slot];
  }
  _hint->setText(StringManager::Instance().GetString("match_draw_highest"));
  co_await engine::seconds(lengthOf(winner, {"ingame_popup_draw_card_result"}));
  co_await util::WaitAnimation(winner, "ingame_popup_draw_card_result_win");
  co_await Close();
}

Routine popup_draw::Close() {
  endPicking();
  ingame_popup_manager& popups = ingame_popup_manager::of(_stage->main());
  popups.ActiveBaseUI(true);
  if (popups.CurPopupType() == INGAME_POPUP_TYPE::DRAW) popups.ResetCurPopup();
  co_await util::WaitAnimation(object(), "common_popup_out");
  object().setActive(false);
  object().destroy();
}

// --- the messages ------------------------------------------------------------------------------------------

class TieDraw : public engine::Component {
 public:
  void created() override;

 private:
  Routine open(P_GC_DRAW p);
  engine::Pending closeUndecided();

  Ref<MatchStage> _stage;
  Ref<popup_draw> _curDrawPopup;
};
const MatchView<TieDraw> view{1250};

void TieDraw::created() {
  _stage = object().get<MatchStage>();
  ingame_main& main = _stage->main();
  main.after<P_GC_DRAW>(*this, &TieDraw::open);
  main.after<P_GC_DRAW_SELECT_CARD>(*this, [this](const P_GC_DRAW_SELECT_CARD& p) {
    if (_curDrawPopup) _curDrawPopup->ProcessSelectIndex(p.playerID, p.selectCardIdx);
  });
  main.after<P_GC_DRAW_RESULT>(*this, [this](const P_GC_DRAW_RESULT& p) -> engine::Pending {
    const auto popup = std::exchange(_curDrawPopup, nullptr);
    return popup ? start(popup->ProcessResult(p)) : engine::Pending();
  });
  main.before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { return closeUndecided(); });
}

engine::Pending TieDraw::closeUndecided() {
  const auto popup = std::exchange(_curDrawPopup, nullptr);
  return popup ? start(popup->Close()) : engine::Pending();
}

Routine TieDraw::open(P_GC_DRAW p) {
  co_await closeUndecided();
  const Ref<Object> shown = ingame_popup_manager::of(_stage->main()).ShowFresh(INGAME_POPUP_TYPE::DRAW);
  if (!shown) co_return;
  _curDrawPopup = shown->getOrAdd<popup_draw>();
  _curDrawPopup->Init(*_stage, p);
  co_await _curDrawPopup->Show();
}

}  // namespace
