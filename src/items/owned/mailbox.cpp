#include "items/owned/mailbox.h"

#include "core/time_manager.h"
#include "items/owned/popup_stores.h"
#include "net/game/ask_once.h"
#include "net/game/numbered_pages.h"
#include "net/messages/adverts.h"
#include "net/messages/attendance.h"
#include "net/messages/badges.h"
#include "net/messages/crafting.h"
#include "net/messages/expedition.h"
#include "net/messages/friends.h"
#include "net/messages/gacha.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "net/messages/hardcore.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mail.h"
#include "net/messages/mastery.h"
#include "net/messages/membership.h"
#include "net/messages/mini_games.h"
#include "net/messages/missions.h"
#include "net/messages/pets.h"
#include "net/messages/play_boxes.h"
#include "net/messages/rankings.h"
#include "net/messages/research.h"
#include "net/messages/shop.h"
#include "net/messages/team_tag.h"
#include "net/messages/tournament_betting.h"
#include "net/messages/world_run.h"
#include "rules/alert_marks.h"

namespace {

template <class List>
auto* bySeq(List& list, int64_t seq) {
  const auto found = std::ranges::find(list, seq, [](const auto& mail) { return mail.seq; });
  return found == list.end() ? nullptr : &*found;
}

template <class List>
auto* atIndex(const List& list, int32_t index) {
  return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

// The newest stands first.
template <class Mail>
void insert(std::vector<Mail>& list, Mail mail) {
  const auto seq = [](const Mail& one) { return one.seq; };
  if (!std::ranges::is_sorted(list, std::greater(), seq)) std::ranges::sort(list, std::greater(), seq);
  list.insert(std::ranges::lower_bound(list, mail.seq, std::greater(), seq), std::move(mail));
}

}  // namespace

void Mailbox::AddMail(const USER_MAIL_INFO& mailInfo) {
  if (mailInfo.seq <= 0) return;
  if (mailInfo.stringType == Define::MAIL_STRING_TYPE::STRING_BADGE) {
    if (bySeq(_lstMailBadge, mailInfo.seq)) return;
    insert(_lstMailBadge, USER_MAIL_BADGE_INFO(mailInfo));
  } else {
    if (bySeq(_lstMail, mailInfo.seq)) return;
    insert(_lstMail, mailInfo);
  }
  marksChanged()();
}

void Mailbox::AddMail(std::span<const USER_MAIL_INFO> mails) {
  for (const USER_MAIL_INFO& mail : mails) AddMail(mail);
}

void Mailbox::AddMail(const USER_MAIL_ETC_INFO& mailInfo) {
  if (mailInfo.seq < 1 || mailInfo.limitTime < now()) return;
  if (USER_MAIL_ETC_INFO* held = bySeq(_lstMailETC, mailInfo.seq))
    *held = mailInfo;
  else
    insert(_lstMailETC, mailInfo);
  marksChanged()();
}

void Mailbox::DelMail(int64_t seqMail) {
  if (seqMail <= 0) return;
  if (const USER_MAIL_INFO* gift = GetMailDefault(seqMail))
    _lstMail.erase(_lstMail.begin() + (gift - _lstMail.data()));
  else if (const USER_MAIL_BADGE_INFO* badge = bySeq(_lstMailBadge, seqMail))
    _lstMailBadge.erase(_lstMailBadge.begin() + (badge - _lstMailBadge.data()));
  else
    return;
  marksChanged()();
}

void Mailbox::SetMailSort() {
  const auto place = [now = now()](const USER_MAIL_INFO& mail) {
    if (mail.limitTime == -1) return std::pair(2, -mail.seq);
    return runsOutSoon(mail.limitTime, now) ? std::pair(0, mail.seq) : std::pair(1, -mail.seq);
  };
  std::ranges::sort(_lstMail, {}, place);
}

void Mailbox::RefreshMail() {
  const auto drop = [](auto& list) {
    return std::erase_if(list, [](const auto& mail) { return hasRunOut(mail.limitTime); });
  };
  if (drop(_lstMail) + drop(_lstMailBadge) + drop(_lstMailETC) == 0) return;
  marksChanged()();
  changed();
}

const USER_MAIL_INFO* Mailbox::GetMailDefault(int64_t seqMail) const { return bySeq(_lstMail, seqMail); }
const USER_MAIL_ETC_INFO* Mailbox::GetMailETC(int64_t seqMail) const { return bySeq(_lstMailETC, seqMail); }
const USER_MAIL_INFO* Mailbox::GetMailAll(int64_t seqMail) const {
  const USER_MAIL_INFO* gift = GetMailDefault(seqMail);
  return gift ? gift : bySeq(_lstMailBadge, seqMail);
}

const USER_MAIL_INFO* Mailbox::GetMailDefaultAtIndex(int32_t index) const { return atIndex(_lstMail, index); }
const USER_MAIL_ETC_INFO* Mailbox::GetMailETCAtIndex(int32_t index) const {
  return atIndex(_lstMailETC, index);
}

int32_t Mailbox::GetMailETCCount(bool isCheckReceived) const {
  return int32_t(std::ranges::count_if(
      _lstMailETC, [=](const USER_MAIL_ETC_INFO& mail) { return !isCheckReceived || !mail.isReceive; }));
}

int32_t Mailbox::GetMailAllCount() const {
  return int32_t(_lstMail.size() + _lstMailBadge.size() + _lstMailETC.size());
}

int64_t Mailbox::GetMaliAllLastSeq() const {
  int64_t last = _lstMailBadge.empty() ? 0 : _lstMailBadge[0].seq;
  for (const USER_MAIL_INFO& mail : _lstMail) last = std::max(last, mail.seq);
  return last;
}

namespace NetworkProcess {

net::Sent Send_CG_USER_MAIL_LIST() {
  mailbox().knowsGifts = false;
  if (mailbox().isTakingAll()) return {};
  return net::askOnce(
      P_CG_USER_MAIL_LIST{.lastSeq = std::min(mailbox().GetMaliAllLastSeq(), mailbox()._lastListedSeq)});
}

net::Sent Send_CG_USER_MAIL_ETC_LIST(int32_t reqPage) {
  if (mailbox().isTakingAll()) return {};
  return net::send(P_CG_USER_MAIL_ETC_LIST{.reqPageNum = reqPage});
}

}  // namespace NetworkProcess

namespace {

// The letters have a list of their own, so they do not count towards this one's end.
const net::OnMessage mailPage{[](const P_GC_USER_MAIL_LIST& page) {
  Mailbox& box = mailbox();
  const int64_t newest = std::ranges::max(page.mailList, {}, &USER_MAIL_INFO::seq).seq;
  const size_t before = box._lstMail.size() + box._lstMailBadge.size();
  box.AddMail(page.mailList);
  const size_t held = box._lstMail.size() + box._lstMailBadge.size();
  const bool hasAdvanced = held > before || newest > box._lastListedSeq;
  box._lastListedSeq = std::max(box._lastListedSeq, newest);
  if (hasAdvanced && int64_t(held) < page.maxCount) {
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  } else {
    box.knowsGifts = true;
    box.changed();
  }
}};

const net::OnMessage letterPage{[](const P_GC_USER_MAIL_ETC_LIST& page) {
  for (const USER_MAIL_ETC_INFO& letter : page.info) mailbox().AddMail(letter);
  if (net::turnPage(page)) {
    NetworkProcess::Send_CG_USER_MAIL_ETC_LIST(page.reqPageNum + 1);
  } else {
    mailbox().knowsLetters = true;
    mailbox().changed();
  }
}};

// --- replies whose reward is a mail that they don't name

template <class Reply>
net::OnMessage bringsMail() {
  return net::OnMessage([](const Reply&) { NetworkProcess::Send_CG_USER_MAIL_LIST(); });
}
const net::OnMessage mailed[] = {bringsMail<P_GC_LOTTERY_EVENT_REWARD>(),
                                 bringsMail<P_GC_ODD_RANK_REWARD>(),
                                 bringsMail<P_GC_USER_DAMAGE_LADDER_REWARD>(),
                                 bringsMail<P_GC_TOURNAMENT_ROUND_BETTING_REWARD>(),
                                 bringsMail<P_GC_TOURNAMENT_WINNER_BETTING_REWARD>(),
                                 bringsMail<P_GC_TOURNAMENT_WINLOSE_BETTING_REWARD>(),
                                 bringsMail<P_GC_TEAM_TAG_TOURNAMENT_REWARD>(),
                                 bringsMail<P_GC_JACKPOT_BUY>(),
                                 bringsMail<P_GC_JACKPOT_RECEIVE_HISTORY_REWARD>(),
                                 bringsMail<P_GC_BOX_GACHA_RUN>(),
                                 bringsMail<P_GC_RECIEVE_FREE_SELECT_GACHA>(),
                                 bringsMail<P_GC_WORLD_RUN_REWARD>(),
                                 bringsMail<P_GC_USE_ADVERTISING>(),
                                 bringsMail<P_GC_USE_COLLECT_ITEM>(),
                                 bringsMail<P_GC_GET_REWARD_RESEARCH>(),
                                 bringsMail<P_GC_SELL_CAPSULE>(),
                                 bringsMail<P_GC_BUY_EXPEDITION_SHOP>(),
                                 bringsMail<P_GC_GUILD_DISPATCH_REWARD>(),
                                 bringsMail<P_GC_USE_WEEK_STAMP>(),
                                 bringsMail<P_GC_USE_MONTH_STAMP_ATTEND_BONUS>(),
                                 bringsMail<P_GC_USE_MEMBERSHIP_STAMP>(),
                                 bringsMail<P_GC_USER_CONNECT_KEEP_REWARD>(),
                                 bringsMail<P_GC_BADGE_REWARD>(),
                                 bringsMail<P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP>(),
                                 bringsMail<P_GC_USER_LEVEL_UP>(),
                                 bringsMail<P_GC_USER_GAMBLER_LEVEL_UP>(),
                                 bringsMail<P_GC_BUY_ITEM_WALLET>()};  // a bonus

// --- replies whose reward is a mail

const net::OnMessage granted[] = {
    net::OnMessage([](const P_GC_USE_RANK_REWARD_LADDER& reply) {
      if (reply.success == 0) mailbox().AddMail(reply.userMailInfo);
    }),
    net::OnMessage([](const P_GC_HARDCORE_REWARD& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_HALL_OF_FAME_REWARD& reply) { mailbox().AddMail(reply.rewardMailInfo); }),
    net::OnMessage([](const P_GC_PET_LOBBY_REWARD& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_RECOMMEND_USER& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_REWARD_RECOMMEND_ACHIEVE& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_REWARD_GUILD_COOP& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_DONATE_GUILD_SHOP& reply) { mailbox().AddMail(reply.rewardMailInfo); }),
    net::OnMessage([](const P_GC_BUY_GUILD_SHOP& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_CHARGE_GUILD_EMBLEM& reply) { mailbox().AddMail(reply.rewardMailInfo); }),
    net::OnMessage([](const P_GC_DONATE_GUILD_COIN& reply) { mailbox().AddMail(reply.rewardMailInfo); }),
    net::OnMessage([](const P_GC_MASTERY_REWARD& reply) { mailbox().AddMail(reply.userMailInfo); }),
    net::OnMessage([](const P_GC_MINIGAME_RANKING_GET_REWARD& reply) { mailbox().AddMail(reply.mail); }),
    net::OnMessage([](const P_GC_GUILD_RAID_REWARD& reply) {
      mailbox().AddMail(reply.userMailInfoGuildRank);
      mailbox().AddMail(reply.userMailInfoDamageRank);
    }),
    net::OnMessage([](const P_GC_USE_RANK_REWARD_GUILD& reply) {
      mailbox().AddMail(reply.userMailInfo_rank);
      mailbox().AddMail(reply.userMailInfo_mvp);
    }),
    net::OnMessage([](const P_GC_REWARD_TIMEBOX& reply) {
      mailbox().AddMail(reply.rewardMailInfo);
      mailbox().AddMail(reply.bonusRewardMailInfo);
    }),
};

}  // namespace
