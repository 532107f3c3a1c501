// Who has won the tournament.
#include "app/game_global.h"
#include "app/remembered.h"
#include "app/tournament_state.h"
#include "core/mlog.h"
#include "items/characters/large_portrait.h"
#include "items/icons/user_widgets.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/way_back.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Phase = Define::TOURNAMENT_STATE;

class GUItournamentReward : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    InitBack({}, "AnchorTopLeft/title/btn_back");
    on<P_GC_TOURNAMENT_GET_CHARACTER_INFO>(*this, &GUItournamentReward::ShowCharacter);
    NetworkProcess::Send_CG_TOURNAMENT_GETCHARACTER_INFO();
    SetData();
  }

 private:
  void SetData() {
    if (!cup().info || !cup().winner) {
      PopupManager::ShowToastID("Tournament_79");
      return global().PrevScene();
    }
    const P_GC_TOURNAMENT_WINNER& winner = *cup().winner;
    tournament_->setText(text::of(cup().info->sName.str()));
    name_->setText(winner.nickName.str());
    guild_->setText(winner.guildName.str());
    ITEM_UserPic::at(*picture_).Refresh(winner.accountSeq, winner.mcc, winner.pin);
    forgetNotes(cup().info->tournamentID);
  }

  // The tournament is over: whether the player was told of their place, and reminded, is no longer needed.
  static void forgetNotes(int64_t id) {
    remembered::cupPlaceTold.of(id).forget();
    remembered::cupReminder.of(id).forget();
  }

  void ShowCharacter(const P_GC_TOURNAMENT_GET_CHARACTER_INFO& finalists) {
    if (!cup().winner) return;
    const int32_t id = finalists.leftAccountSeq == cup().winner->accountSeq ? finalists.leftCharacterID
                                                                            : finalists.rightCharacterID;
    MLog::Log("characterID : " + std::to_string(id));
    const auto portrait = GUICharacterLargePrefab::Create(id, *character_, -1);
    if (!portrait) return;
    portrait->PlayAnimation();
    portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::NORMAL);
  }

  Bound<widget::Label> tournament_{this, "player_01/win/Label"}, name_{this, "player_01/text_player_name"},
      guild_{this, "player_01/guild_name/label"};
  Bound<engine::Object> picture_{this, "player_01/profile/PI_profile"},
      character_{this, "player_01/char_pivot"};
};
const TemplateClass<GUItournamentReward> screen{"GUItournamentReward", "TOURNAMENT_REWARD_UI_ROOT"};

struct TournamentRewardSceneMessage : SceneMessageEx {
  void Initialize() override {
    leaveWhenCancelled<P_GC_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
  }
};
const Scene<TournamentRewardSceneMessage> scene{
    SCENE::SCENE_TOURNAMENT_REWARD,
    "GUItournamentReward",
    "Prefab/GUI/Tournament/TOURNAMENT_REWARD_UI_ROOT",
    {.asksTime = true,
     .backTo = backDuring(cup, SCENE::SCENE_TOURNAMENT_REWARD, Phase::TST_RESULTING, Phase::TST_RESULTING)}};

}  // namespace
