// The mini-games' hub: the stairs, the penalty kick and the expeditions; then the players of the game chosen.
#include "app/application.h"
#include "app/claimed_in_time.h"
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/mini_game_requests.h"
#include "app/visited_contents.h"
#include "commerce/adverts/spot_ads.h"
#include "data/records/define.h"
#include "modes/expedition/expedition_manager.h"
#include "modes/minigames/hub/character_panel.h"
#include "modes/minigames/penalty/rank_popups.h"
#include "modes/minigames/penalty/ranking_panel.h"
#include "net/messages/mini_games.h"
#include "rules/alert_marks.h"
#include "ui/direct_move_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/hud_switch.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/told_once.h"

namespace {

using Game = Define::MINIGAME_TYPE;
using Move = UIDefine::DIRECT_MOVE_TYPE;

bool hasExpeditionEnded() { return expedition().GetState() == EExpeditionState::Complete; }
bool hasRankingReward() { return miniGames().userMiniGameRankingExistsReward.HaveReward(); }
const TimedRecord rankingReward =
    claimedInTime<hasRankingReward, [] { NetworkProcess::Send_CG_MINIGAME_RANKING_GET_REWARD(); }>();

const ToldOnce rankingRewarded{[](const P_GC_MINIGAME_RANKING_GET_REWARD& told) -> std::optional<PopupInfo> {
  const USER_MINIGAME_RANKING_GET_REWARD reward{told.my_rank, told.mail};
  if (!reward.HaveReward()) return {};
  return PopupInfo{.popupType = PopupType::PENALTY_RANKING_POPUP_REWARD_RESULT,
                   .arg = PenaltyRankingRewardArg{miniGames().userMiniGameRankingExistsReward, reward}};
}};

class GUIminigameNew : public UIRootEx {
 public:
  enum class SELECT_PHASE { SELECT_GAME, SELECT_CHARACTER };

  void Initialize() override;
  void OnButton_btn_select_taptap() { choose(Game::tabtab); }
  void OnButton_btn_select_penalty() { choose(Game::penalty_kick); }
  void OnButton_btn_select_expedition() { global().ChangeScene(SCENE::SCENE_EXPEDITION); }

 private:
  void bindButtons();
  void choose(int32_t game);
  void SetPhase(SELECT_PHASE phase);
  void OnButton_btn_back();
  void Refresh_MiniGameRankingReward() { goRankingAlert_->setActive(hasRankingReward()); }
  int32_t guide() const;
  MiniGameCharacterList& list() { return characterList_->getOrAdd<MiniGameCharacterList>(); }
  GUIminigameSelect& panel() {
    return (selectMiniGameType_ == Game::tabtab ? stairsPanel_ : penaltyPanel_)
        ->getOrAdd<GUIminigameSelect>();
  }

  using Part = items::Part;
  Part goSelectGame_{this, "Anchor/select_game"}, stairsPanel_{this, "Anchor/select_character_tabtab"},
      penaltyPanel_{this, "Anchor/select_character_penaltykick"},
      characterList_{this, "AnchorTopLeft_wide/character_popup"};
  Part stairs_{this, "Anchor/select_game/grid/taptap/btn"},
      penalty_{this, "Anchor/select_game/grid/soccer/btn"},
      expedition_{this, "Anchor/select_game/grid/expedition/btn"};
  Part goRankingAlert_{this, "Anchor/select_game/grid/soccer/btn/reward_alert"},
      goExpeditionAlert_{this, "Anchor/select_game/grid/expedition/btn/reward_alert"};
  Part selectInfo_{this, "AnchorBottom/info_select"}, stairsInfo_{this, "AnchorBottom/info_taptap"},
      penaltyInfo_{this, "AnchorBottom/info_panalty"}, screenGuide_{this, "AnchorTopLeft/btn_guide"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
  SELECT_PHASE selectPhase_ = SELECT_PHASE::SELECT_GAME;
  int32_t selectMiniGameType_ = Game::tabtab;
};
const TemplateClass<GUIminigameNew> registered{"GUIminigameNew", "MINIGAME_UI_ROOT_NEW"};

void GUIminigameNew::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] { OnButton_btn_back(); });
  bindButtons();
  on<P_GC_MINIGAME_RANKING_GET_REWARD>(
      *this, [this](const P_GC_MINIGAME_RANKING_GET_REWARD&) { Refresh_MiniGameRankingReward(); });
  guideCtrl_->Init([this] { return guide(); }, object(), screenGuide_.get());
  on<P_GC_MINIGAME_SCORE>(*this, [this](const P_GC_MINIGAME_SCORE&) {
    if (selectPhase_ == SELECT_PHASE::SELECT_CHARACTER) panel().RefreshBestScore();
  });
  if (!miniGames().areScoresKnown) NetworkProcess::Send_CG_MINIGAME_SCORE();
  goExpeditionAlert_->setActive(hasExpeditionEnded());
  showHud()(true);
  list().close();  // the hub may have been left while it was open
  SetPhase(SELECT_PHASE::SELECT_GAME);
  const int32_t from = journey().leftScene;
  if (from == SCENE::SCENE_MINIGAME_TAPTAP) spotAds().CheckSpotAds(SpotAdsCtrl::PLAY_TAPTAP, 1);
  if (from == SCENE::SCENE_MINIGAME_PENALTY) spotAds().CheckSpotAds(SpotAdsCtrl::PENALTY, 1);
}

void GUIminigameNew::bindButtons() {
  const auto opens = [this](std::string_view path, PopupType::Type popup) {
    if (const auto button = object().find(path))
      items::onTap(*button, *this, [this, popup] { open({.popupType = popup}); });
  };
  items::onTap(*stairs_, *this, [this] { OnButton_btn_select_taptap(); });
  items::onTap(*penalty_, *this, [this] { OnButton_btn_select_penalty(); });
  items::onTap(*expedition_, *this, [this] { OnButton_btn_select_expedition(); });
  opens("Anchor/select_game/grid/taptap/btn/btn_guide", PopupType::MINIGAME_GUIDE_TAPTAP);
  opens("Anchor/select_game/grid/soccer/btn/btn_guide", PopupType::MINIGAME_GUIDE_PENALTY);
  opens("Anchor/select_game/grid/expedition/btn/btn_guide", PopupType::EXPEDITION_GUIDE);
  opens("AnchorBottom/info_select/ico/btn_reward", PopupType::MINIGAME_SCORE_REWARD);
  if (const auto cards = object().find("AnchorBottom/info_select/btn_inven"))
    items::onTap(*cards, *this, [] {
      DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT, Move::SKILLCARD_ENCHANT);
    });
}

void GUIminigameNew::choose(int32_t game) {
  selectMiniGameType_ = game;
  panel().Initialize(game, list());
  SetPhase(SELECT_PHASE::SELECT_CHARACTER);
}

void GUIminigameNew::SetPhase(SELECT_PHASE phase) {
  selectPhase_ = phase;
  const bool isGameChosen = phase == SELECT_PHASE::SELECT_CHARACTER;
  const bool isStairs = selectMiniGameType_ == Game::tabtab;
  goSelectGame_->setActive(!isGameChosen);
  selectInfo_->setActive(!isGameChosen);
  items::hide(stairsPanel_, penaltyPanel_, stairsInfo_, penaltyInfo_);
  if (!isGameChosen) {
    Refresh_MiniGameRankingReward();
  } else {
    (isStairs ? stairsPanel_ : penaltyPanel_)->setActive(true);
    (isStairs ? stairsInfo_ : penaltyInfo_)->setActive(true);
    if (!isStairs) {
      penaltyInfo_->getOrAdd<MiniGamePenaltyKickRankingController>().Initialize();
      if (hasRankingReward()) NetworkProcess::Send_CG_MINIGAME_RANKING_GET_REWARD();
    }
  }
  guideCtrl_->Show();
}

int32_t GUIminigameNew::guide() const {
  if (selectPhase_ == SELECT_PHASE::SELECT_GAME) return EContent::MiniGameMain;
  return selectMiniGameType_ == Game::tabtab ? EContent::MiniGameTabtab : EContent::MinigamePenaltykick;
}

void GUIminigameNew::OnButton_btn_back() {
  if (IsGuideTutorialInProcess()) return;
  if (selectPhase_ == SELECT_PHASE::SELECT_GAME) return global().ChangeScene(SCENE::SCENE_LOBBY);
  list().hide();
  SetPhase(SELECT_PHASE::SELECT_GAME);
}

struct MinigameSceneMessage : SceneMessageEx {
  void Initialize() override {
    SceneMessageEx::Initialize();
    constexpr auto own = UIDefine::UIInstantNewIconType::MINIGAME;
    if (visitedContents().HasVisitInstantNewIconContents(own)) return;
    if (!isMarked(Mark::miniGame)) return;
    visitedContents().VisitInstantNewIcon(own);
    marksChanged()();
  }
};
const Scene<MinigameSceneMessage> scene{SCENE::SCENE_MINIGAME,
                                        "GUIminigameNew",
                                        "Prefab/MINIGAME_UI_ROOT_NEW",
                                        {.entry = true, .tutorials = true}};

const Shortcut shortcuts[] = {
    {Move::MINIGAME_TABTAB, {.arrive = [] { onScreen(&GUIminigameNew::OnButton_btn_select_taptap); }}},
    {Move::MINIGAME_PENALTYKICK, {.arrive = [] { onScreen(&GUIminigameNew::OnButton_btn_select_penalty); }}},
    {Move::MINIGAME_EXPEDITION,
     {.arrive = [] { onScreen(&GUIminigameNew::OnButton_btn_select_expedition); }}},
};

}  // namespace
