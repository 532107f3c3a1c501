#include "society/friends/community_row.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "items/player_display.h"
#include "society/friends/friendship.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_common_popup_community_list> registered{"ITEM_common_popup_community_list",
                                                                 "COMMON_POPUP_COMMUNITY_LIST"};

using State = CommunityEntry::State;
using Recommender = CommunityEntry::Recommender;

void show(const Bound<widget::Button>& button, bool on) { button->object().setActive(on); }

}  // namespace

void ITEM_common_popup_community_list::Show(const CommunityEntry& entry) {
  const UserInfo& user = entry.user;
  const bool isFriend = entry.state == State::FRIEND, asksMe = entry.state == State::WAIT_FOR_ACCEPT_ME;
  ITEM_UserPic::at(*itemUserPic_).Refresh(user);
  SetName(user);

  engine::Object& guild = lblGuildName_->object();
  if (!guildPlace_) guildPlace_ = guild.position();
  guild.setPosition(isFriend ? *guildPlace_ : goLastConnectedTime_->position());
  goLastConnectedTime_->setActive(isFriend);
  const int64_t elapsed = std::max<int64_t>(0, now() - user.lastConnectTime());
  lblLastConnectedTime_->setText(
      FriendManager::IsLogOn(user)
          ? text::of("friends_online")
          : text::of("COMMUNITY_LAST_CONNECTED_TIME", strings().TimeToStrHourBefore(elapsed)));

  show(add, !isFriend);
  show(remove, isFriend || asksMe);
  addLabel_->setText(text::of(asksMe ? "COMMUNITY_ACCEPT" : "COMMUNITY_ADD"));
  removeLabel_->setText(text::of(asksMe ? "COMMUNITY_DENY" : "COMMUNITY_REMOVE"));
  show(recommend, entry.recommender == Recommender::possible);
  show(recommendInactive, entry.recommender == Recommender::impossible);
  for (const auto* button : {&sendGp, &sendBeforeReceiving, &receiveGp}) show(*button, false);
  goEff_use_gift_->setActive(false);
  stop("CoGift");
  stop("CoGpTimer");
  if (isFriend) restart(CoGpTimer(), "CoGpTimer");
  gridBtn_->reposition();
}

void ITEM_common_popup_community_list::SetName(const UserInfo& user) {
  lblLevel_->setText(std::to_string(tables().ExpToUserLevel(user.exp)));
  util::showNameOf(*lblNickName_, user.userkey(), user.nickname);
  lblGuildName_->object().setActive(user.guildseq > 0);
  lblGuildName_->setText(user.guildname);
}

engine::Routine ITEM_common_popup_community_list::CoGpTimer() {
  for (;; co_await engine::seconds(1)) showGpButtons();
}

void ITEM_common_popup_community_list::showGpButtons() {
  const UserInfo& user = item().user;
  const int64_t left = friends::secondsUntilGp(user);
  const bool canSend = friends::canSendGp(user), canReceive = friends::canReceiveGp(user);
  const bool waits = !util::IsAppleReview() && left > 0 && !user.received;
  show(sendGp, waits || (canSend && !user.received));
  show(sendBeforeReceiving, canSend && user.received);
  show(receiveGp, canReceive);
  goSendGpRemainedTime_->setActive(waits);
  sendLabel_->setActive(!waits);
  lblGpTime_->setText(strings().TimeToStrHMS(left));
  gridBtn_->reposition();
}

void ITEM_common_popup_community_list::playGift() {
  const auto shine = [](items::Part& effect) -> engine::Routine {
    effect->setActive(true);
    co_await engine::seconds(1.1);
    effect->setActive(false);
  };
  restart(shine(goEff_use_gift_), "CoGift");
}
