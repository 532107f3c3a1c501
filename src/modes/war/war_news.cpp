#include "modes/war/war_news.h"

#include "app/game_global.h"
#include "items/owned/mailbox.h"
#include "modes/war/war_texts.h"
#include "net/game/wire.h"
#include "net/messages/national_war.h"
#include "society/chat/news_strip.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/toast_rows.h"

namespace {

engine::Routine reload() {
  if (!co_await InterleagueManager::SendWarInfo(web::unlocked) && !global().isInMatch())
    co_await war::tellAfterError("do_not_recieve_nw_data");
}

const net::OnMessage newState{[](const P_GC_NTF_WAR_STATE& notice) {
  InterleagueManager::instance().UpdateWarState(notice.season_id, notice.state);
  if (notice.state == war_state::open) NetworkProcess::Send_CG_USER_MAIL_LIST();  // with the reward
  if (!global().isInMatch()) engine::startFree(reload(), "war info");
}};

// Whoever is at the war's screen sees it there, behind its clip.
const LastingNews result{"WAR", []() -> std::optional<LastingNews::Item> {
                           const InterleagueManager& war = war::season();
                           if (war.GetWarCurrentState() != war_state::open ||
                               war.recordedIn != war_state::open || !war::hasUnseenResult() ||
                               global().isIn(SCENE::SCENE_NATIONAL_WAR))
                             return {};
                           return {{.id = std::to_string(war._warSeasonInfo.season_id),
                                    .popup = {.popupType = PopupType::WAR_RESULT}}};
                         }};

// These are received and dropped: no screen shows the league of nations.
const net::OnMessage recordUpdated{[](const P_GC_INTERLEAGUE_RECORD_UPDATED&) {}};
const net::OnMessage leagueOfNations{[](const P_GC_INTERLEAGUE_INFO&) {}};
const net::OnMessage newRanking{[](const P_GC_INTERLEAGUE_NEW_NATION_RANKING&) {}};
const net::OnMessage nationSelected{[](const P_GC_INTERLEAGUE_NATION_SELECT&) {}};
const net::OnMessage nationChanged{[](const P_GC_INTERLEAGUE_NATION_CHANGE&) {}};

// Side A is red and always on the left.
class POPUP_national_war_popup_megaphone : public POPUP_Base {
 public:
  void Show(bool isFinal) {
    showing_.end();
    showing_ = start(play(isFinal));
  }

 private:
  engine::Routine play(bool isFinal) {
    co_await takeNewsStrip(*this);
    const bool isSeen = anim_->active();  // then it only changes
    if (isSeen || newsStrip().isDue()) co_await show(isFinal);
    newsStrip().leave(*this);
    Close();
  }

  engine::Routine show(bool isFinal) {
    anim_->setActive(true);
    placeAmongToasts(*anchor_, *plate_);
    const int32_t red = war::season().recordOf(war_group::A).win_count,
                  blue = war::season().recordOf(war_group::B).win_count;
    lblLeftCount_->setText(std::to_string(red));
    lblRightCount_->setText(std::to_string(blue));
    lblTitle_->setText(text::of(war::isBattle() ? "war_fb_name" : "war_standing"));
    normal_->setActive(!isFinal);
    result_->setActive(isFinal);
    const int32_t leading = war::leadingSide();
    const char* leader = leading == war_group::A ? "R" : leading == war_group::B ? "B" : "TIE";
    co_await util::WaitAnimation(*anim_, std::string("national_war_popup_megaphone_") +
                                             (isFinal ? "finalresult_" : "results_") + leader);
  }

  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
  Bound<engine::Object> anim_{this, "AnchorTop/pivot"}, normal_{this, "AnchorTop/pivot/normal"},
      result_{this, "AnchorTop/pivot/result"};
  Bound<widget::Label> lblTitle_{this, "AnchorTop/pivot/normal/title"};
  Bound<widget::Label> lblLeftCount_{this, "AnchorTop/pivot/normal/count_left"},
      lblRightCount_{this, "AnchorTop/pivot/normal/count_right"};
  engine::RoutineHandle showing_;
};
const Popup<POPUP_national_war_popup_megaphone> registered{"POPUP_national_war_popup_megaphone"};

struct Shown {
  engine::Ref<POPUP_national_war_popup_megaphone> banner;
};

}  // namespace

void showWarBanner(bool isFinal) {
  auto& banner = gameState<Shown>().banner;
  if (!banner || !banner->isOpen()) {
    const auto made = PopupManager::ShowPopupEx(
        {.popupType = PopupType::NATIONAL_WAR_NOTICE, .isLock = false, .alwaysOnTop = true});
    banner = made ? made->get<POPUP_national_war_popup_megaphone>() : nullptr;
  }
  if (banner) banner->Show(isFinal);
}
