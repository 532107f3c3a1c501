// Tells, in a popup that closes by itself, that the player's place in the odd ranking has changed.
#include "app/application.h"
#include "app/game_global.h"
#include "app/rank_requests.h"
#include "app/remembered.h"
#include "core/saved.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "net/game/handler_order.h"
#include "net/game/wire.h"
#include "net/messages/mini_games.h"
#include "society/rankings/odd_rewards.h"
#include "society/rankings/odd_season.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_model.h"
#include "ui/awaited_motions.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "widgets/label.h"
#include "widgets/texture.h"

namespace {

using Label = Bound<widget::Label>;
constexpr int32_t unknown = -1;

Saved<int32_t> toldRank() { return remembered::toldOddRank.of(global().OwnerInfo.accountSeq); }

int32_t rankOfMe(const std::vector<UserInfo>& users) {
  const std::optional<size_t> place = ownPlaceIn(users);
  return place ? static_cast<int32_t>(*place) + 1 : unknown;
}

// It lies above all popups, so it waits until the player has closed the others.
engine::Routine showOnceFree(OddRankingArg list) {
  co_await engine::seconds(1.5);  // the lobby may open another popup first
  co_await util::WaitPopupAsync();
  PopupManager::ShowPopupEx({.popupType = PopupType::ODDRANKING_POPUP_MEGAPHONE,
                             .arg = std::move(list),
                             .isLock = false,
                             .alwaysOnTop = true});
}

void announce(const web::Outcome<PacketReceiveGetOddRankListPacket>& reply) {
  if (!reply) return;
  const std::vector<UserInfo>& users = reply->seasonRankInfo.lstUserInfo;
  const int32_t rank = rankOfMe(users);
  if (std::ssize(users) < oddSeason().OddRankingSchedule.cutLineCount || rank == unknown ||
      rank == toldRank().get())
    return;
  if (SceneMessageEx* scene = SceneMessageEx::current())
    scene->restart(showOnceFree({users}), "oddRankChange");
}

const net::OnMessage season{
    [](const P_GC_REFRESH_ODD_RANK_SCHEDULE& told) {
      const int32_t group = oddSeason().UserOddRankingInfo.group;
      if (group >= 0 && oddSeason().points().isOpen(TimeWindow::withoutEnd))
        web::send(PacketSendGetOddRankListPacket{.season = told.info.season, .group = group}, web::unlocked,
                  announce);
    },
    net::afterOthers};

class ITEM_oddranking_popup_megaphone_list : public engine::Component {
 public:
  void Init(const UserInfo* user, int32_t rank) {
    if (!user) return;
    name_->setText(user->nickname);
    guild_->setText(util::guildNameOf(*user));
    score_->setText(std::to_string(user->score));
    rank_->setText(std::to_string(rank));
    icon_->setPath(oddRanking::iconOf(oddRanking::rewardOf(rank)));
  }

 private:
  Label name_{this, "list_info/lb_name"}, guild_{this, "list_info/lb_guild"},
      score_{this, "list_info/lb_score"}, rank_{this, "list_info/grade/grade_best/lb_rank"};
  Bound<widget::Texture> icon_{this, "list_info/reward/img"};
};
const engine::ComponentClass<ITEM_oddranking_popup_megaphone_list> row{
    "ITEM_oddranking_popup_megaphone_list"};

class POPUP_oddranking_popup_megaphone : public PopupWith<OddRankingArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    goGood_->setActive(false);
    goBad_->setActive(false);
    const std::vector<UserInfo>& users = arg().users;
    const int32_t before = toldRank().get(), own = rankOfMe(users);
    if (before == unknown) remembered::oddRankGroupNote.set(0);
    const auto at = [&](int32_t rank) {
      return rank >= 1 && rank <= std::ssize(users) ? &users[rank - 1] : nullptr;
    };
    const int32_t from = before == unknown ? own : before;
    first_->getOrAdd<ITEM_oddranking_popup_megaphone_list>().Init(at(from), from);
    second_->getOrAdd<ITEM_oddranking_popup_megaphone_list>().Init(at(own), own);
    if (const TimeWindow points = oddSeason().points(); points.isOpen(TimeWindow::withoutEnd))
      lblRemainTime_->setText(items::timeLeftText(points.untilEnd()));
    start(play(before, own));
    start(giveWay());
  }

 private:
  static const char* clipOf(int32_t before, int32_t rank) {
    if (before == unknown) return "oddranking_changed_select";
    return rank < before ? "oddranking_changed_up" : "oddranking_changed_down";
  }

  engine::Routine play(int32_t before, int32_t rank) {
    co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), clipOf(before, rank));
    if (!isOpen()) co_return;  // it has given way, and comes again
    toldRank().set(rank);
    if (before != unknown) (rank % 2 == 1 ? goGood_ : goBad_)->setActive(true);
    co_await engine::seconds(2);
    Close();
  }

  // It would lie over the next window, and below the tutor.
  engine::Routine giveWay() {
    co_await engine::until([] { return GUIManager::openPopups() > 0 || IsGuideTutorialInProcess(); });
    Close();
  }

  Label lblRemainTime_{this, "Anchor/pivot/title_bg/lb_count"};
  Bound<engine::Object> goGood_{this, "Anchor/pivot/ODDRANKING_CHANGED_ITEM_2/good"},
      goBad_{this, "Anchor/pivot/ODDRANKING_CHANGED_ITEM_2/bad"},
      first_{this, "Anchor/pivot/ODDRANKING_CHANGED_ITEM_1/ODDRANKING_CHANGED_ITEM"},
      second_{this, "Anchor/pivot/ODDRANKING_CHANGED_ITEM_2/ODDRANKING_CHANGED_ITEM"};
};
const Popup<POPUP_oddranking_popup_megaphone> megaphone{"POPUP_oddranking_popup_megaphone"};

}  // namespace
