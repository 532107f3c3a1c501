// Asking for a rating in the store: at the first chance, then again after some days, and in the end no more.
#include "app/account_saved.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "items/owned/mailbox.h"
#include "lobby/start_up/popup_chain.h"
#include "net/messages/lobby.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

using engine::Routine;
using widget::Button;

namespace {

constexpr auto& days = Define::APP_REVIEW_DAYS;

const AccountSaved<int32_t> timesAsked{"{account}_APP_REVIEW_REMAIN_DAY_INDEX"};
const AccountSaved<int32_t> visits{"{account}_LOBBY_ENTER_COUNT"};  // only older versions have counted them
const AccountSaved<int64_t> nextTime{"{account}_APP_REVIEW_REMAIN_TIME", -1};

// When the player may be asked next; none if the stored value is no time.
std::optional<int64_t> nextChance() {
  if (!nextTime.exists()) return now();
  return nextTime < 0 ? std::nullopt : std::optional(nextTime.get());
}

bool IsAppReview() {
  constexpr int32_t lastVisit = 19;
  if (global().privilegeInfo.app_review || visits > lastVisit) return false;
  if (timesAsked < 0 || timesAsked >= std::ssize(days)) return false;
  if (global().GetMyLevel() < tables().GetUiDefineValue(UIDefine::APP_REVIEW_MIN_LEVEL)) return false;
  const auto chance = nextChance();
  return chance && now() >= *chance;
}

void UpdateAppReviewTime() {
  const int32_t asked = timesAsked + 1;
  const int64_t pause = asked < std::ssize(days) ? days[asked] * TimeManager::DAY_SEC : 0;
  nextTime.set(*nextChance() + pause);
  timesAsked.set(asked);
}

engine::Task<bool> RatingInductionAsync(LobbySceneMessage&) {
  if (util::IsAppleReview() || !IsAppReview()) co_return false;
  UpdateAppReviewTime();
  co_return offer({.popupType = PopupType::APP_REVIEW});
}
const StartUpStep step{StartUpOrder::RATING_INDUCTION, RatingInductionAsync};

const net::OnMessage rewarded{[](const P_GC_USE_APP_REVIEW& reply) {
  NetworkProcess::ReceivePrivilege(reply.privilegeInfo);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}};

void openPage(int32_t type) { util::OpenURL(tables().GetUrl(type)); }

// Players who enjoy the game are led to the store, the others to the community.
class POPUP_lobby_popup_app_review : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto close = [this] { Close(); };
    InitBack(close, "review/review_no");
    commentNo_->clicked.set(close);
    yes_->clicked.set([this] { start(ChangeState(REVIEW)); });
    no_->clicked.set([this] { start(ChangeState(COMMENT)); });
    review_->clicked.set([this] {
      if (!std::exchange(isPressed_, true)) start(CoShowPopupResult());
    });
    comment_->clicked.set([this] {
      openPage(Define::eURL_TYPE::COMMUNITY);
      Close();
    });
    SetState(REQ);
  }

 private:
  enum State { REQ, REVIEW, COMMENT };

  void SetState(State state) {
    constexpr const char* strDesc[] = {"review_play_notice", "review_score_notice",
                                       "review_complaint_notice"};
    goRequest_->setActive(state == REQ);
    goReview_->setActive(state == REVIEW);
    goComment_->setActive(state == COMMENT);
    lblDesc_->setText(text::of(strDesc[state]));
  }

  Routine ChangeState(State state) {
    const InputHold hold;
    co_await util::WaitAnimation(engine::Ref(object()), "common_popup_out");
    SetState(state);
    co_await util::WaitAnimation(engine::Ref(object()), "common_popup_in");
  }

  Routine CoShowPopupResult() {
    net::send(P_CG_USE_APP_REVIEW());
    co_await engine::nextFrame();
    openPage(Define::eURL_TYPE::MARKET_REVIEW);
    co_await engine::seconds(1);
    open({.message = text::of("s2327"), .okAction = [this] { Close(); }});
  }

  bool isPressed_ = false;
  Bound<engine::Object> goRequest_{this, "request"}, goReview_{this, "review"}, goComment_{this, "comment"};
  Bound<widget::Label> lblDesc_{this, "desc/Label"};
  Bound<Button> yes_{this, "request/btn_yes"}, no_{this, "request/btn_no"}, review_{this, "review/review"};
  Bound<Button> comment_{this, "comment/comment"}, commentNo_{this, "comment/comment_no"};
};
const Popup<POPUP_lobby_popup_app_review> registered{"POPUP_lobby_popup_app_review"};

}  // namespace
