// Badges among friends: those that a friend has sent are taken, spare ones are given away.
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "collection/badges/badge_args.h"
#include "collection/badges/badge_rows.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "items/owned/badges.h"
#include "items/owned/mailbox.h"
#include "items/player_display.h"
#include "items/wallet_checks.h"
#include "missions/mail/mail_requests.h"
#include "net/messages/badges.h"
#include "net/messages/mail.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/search_box.h"
#include "widgets/text_input.h"

namespace {

constexpr int64_t nobody = -1;

// Friends are found by their name, and by their number too.
std::function<bool(const UserInfo&)> finds(const std::string& word) {
  return [matches = UISearchController::matcher(word)](const UserInfo& user) {
    return matches(user.nickname) || matches(std::to_string(user.userkey()));
  };
}

// --- the lists

std::vector<const USER_MAIL_BADGE_INFO*> giftsFrom(int64_t friendKey) {
  std::vector<const USER_MAIL_BADGE_INFO*> gifts;
  for (const USER_MAIL_BADGE_INFO& mail : mailbox()._lstMailBadge)
    if (mail.from_account_seq == friendKey) gifts.push_back(&mail);
  return gifts;
}

// The player's friends, and those who have sent a gift before they parted.
std::vector<UserInfo> friendsAndSenders() {
  const FriendManager& known = FriendManager::instance();
  std::vector<UserInfo> all = known._lstFriend;
  for (const USER_MAIL_BADGE_INFO& mail : mailbox()._lstMailBadge) {
    if (std::ranges::count(all, mail.from_account_seq, &UserInfo::_userkey64) > 0) continue;
    const UserInfo* const seen = known.GetUserPic(mail.from_account_seq);
    UserInfo& sender = all.emplace_back(seen ? *seen : UserInfo());
    sender._userkey64 = mail.from_account_seq;
    sender.nickname = mail.from_nickname;
  }
  return all;
}

struct BadgeToMove {
  int32_t id = 0;
  int64_t count = 0;  // how many copies the friend has sent; 0 for a badge of the player
};

class Badge_Gift_Friends_List : public ListRow<UserInfo> {
 public:
  void Show(const UserInfo& user) override {
    ITEM_UserPic& picture = ITEM_UserPic::at(*prefabInstanceGo_);
    picture.ShowUserInfoPopupFlag(false);
    picture.Refresh(user);
    levelLabel_->setText(std::to_string(tables().ExpToUserLevel(user.exp)));
    util::showNameOf(*nickNameLabel_, user.userkey(), user.nickname);
    guildNameLabel_->object().setActive(user.guildseq > 0);
    guildNameLabel_->setText(user.guildname);
    giftIcon_->setName(giftsFrom(user.userkey()).empty() ? "icon_gift_give" : "icon_gift_take");
  }
  void SetSelect(bool isSelect) { frameOnGo_->setActive(isSelect); }

 private:
  items::Part frameOnGo_{this, "frame_on"}, prefabInstanceGo_{this, "PI_IMG"};
  Bound<widget::Label> levelLabel_{this, "Lv_num"}, guildNameLabel_{this, "guild_name"},
      nickNameLabel_{this, "name"};
  Bound<widget::Sprite> giftIcon_{this, "gifticon"};
};
const TemplateClass<Badge_Gift_Friends_List> friendRow{"Badge_Gift_Friends_List", "BADGE_GIFT_FRIENDS_LIST"};

class Item_Badge_Gift : public ListRow<BadgeToMove> {
 public:
  void Show(const BadgeToMove& badge) override {
    if (const BADGE_INFO* row = badgeRow(badge.id)) {
      iconTexture_->setPath(pictureOf(*row));
      nameML_->setText(text::of(row->Name()));
    }
    numML_->object().setActive(badge.count > 0);
    numML_->setText("x" + std::to_string(badge.count));
  }
  void SetSelect(bool isSelect) { checkGo_->setActive(isSelect); }

 private:
  Bound<widget::Texture> iconTexture_{this, "item/img"};
  Bound<widget::Label> numML_{this, "item/num"}, nameML_{this, "item/name"};
  items::Part checkGo_{this, "item/check"};
};
const TemplateClass<Item_Badge_Gift> badgeCell{"Item_Badge_Gift", "ITEM_BADGE_GIFT"};

// --- the popup

class POPUP_common_popup_badge_gift_friends : public PopupWith<BadgeGiftArg> {
 public:
  void OnInitialized() override;

 private:
  engine::Routine load();
  void Refresh();
  void showAll();  // what is chosen stays
  void showFriends();
  void Refresh_Badge();
  void OnClick_FriendList(const UserInfo& user);
  void OnClick_Badge(const BadgeToMove& badge);
  engine::Routine OnClick_Give();
  engine::Routine OnClick_Take();
  engine::Routine search(std::string word);

  bool IsSelectFriend() const { return selectedFriendUserKey_ != nobody; }
  bool isReceiving() const { return !received().empty(); }
  std::vector<BadgeToMove> received() const;  // what the chosen friend has sent, by badge
  std::vector<BadgeToMove> giftable() const;
  std::string friendName() const {
    const UserInfo* user = FriendManager::instance().GetFriend(selectedFriendUserKey_);
    return user ? user->nickname : std::string();
  }
  // The next gift among the chosen badges, last those whose refusal has ended the connection before. It passes over
  // gifts that would exceed what the player can hold, and then sets `isFull`.
  const USER_MAIL_BADGE_INFO* nextToTake(bool& isFull, const std::set<int64_t>& askedFor = {}) const;

  int64_t selectedFriendUserKey_ = nobody;
  std::vector<int32_t> chosen_;  // badges, in the order of the taps
  std::string word_;
  bool isLoaded_ = false, isMoving_ = false;

  Rows<Badge_Gift_Friends_List> friendGridReuse_{this, "Friend/ScrollViewFriend",
                                                 "Prefab/GUI/Badge/BADGE_GIFT_FRIENDS_LIST"};
  Rows<Item_Badge_Gift> badgeGridReuse_{this, "Badge/ScrollViewBadge", "Prefab/GUI/Badge/ITEM_BADGE_GIFT"};
  items::Part badgeGo_{this, "Badge"}, noneBadgeGo_{this, "Badge/noneBadge"},
      selectFriendGo_{this, "Badge/selectFriend"}, friendGo_{this, "Friend"}, giveBtnGo_{this, "btn_give"},
      giveBtnDisableGo_{this, "btn_give/disable"}, takeBtnGo_{this, "btn_take"},
      takeBtnDisableGo_{this, "btn_take/disable"}, noneFriendGo_{this, "noneFriend"},
      clear_{this, "Friend/Input/btn_close"};
  Bound<widget::TextInput> inputGo_{this, "Friend/Input"};
};
const Popup<POPUP_common_popup_badge_gift_friends> popup{"POPUP_common_popup_badge_gift_friends"};
using Gifts = POPUP_common_popup_badge_gift_friends;

void Gifts::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Accept(); });
  items::hide(badgeGo_, noneBadgeGo_, friendGo_, selectFriendGo_, giveBtnGo_, takeBtnGo_, noneFriendGo_,
              clear_);
  items::onTap(*giveBtnGo_, *this, [this] { start(OnClick_Give()); });
  items::onTap(*takeBtnGo_, *this, [this] { start(OnClick_Take()); });
  items::onTap(*clear_, *this, [this] { inputGo_->setValue(""); });
  inputGo_->changed.set(
      [this] {
        clear_->setActive(!inputGo_->value().empty());
        restart(search(inputGo_->value()), "search");
      },
      this);
  friendGridReuse_.tapped = [this](const UserInfo& user) { OnClick_FriendList(user); };
  friendGridReuse_.decorate = [this](Badge_Gift_Friends_List& row) {
    row.SetSelect(row.item().userkey() == selectedFriendUserKey_);
  };
  badgeGridReuse_.tapped = [this](const BadgeToMove& badge) { OnClick_Badge(badge); };
  badgeGridReuse_.decorate = [this](Item_Badge_Gift& cell) {
    cell.SetSelect(std::ranges::count(chosen_, cell.item().id) > 0);
  };
  // Gifts come by mail, and maybe late.
  const auto showGifts = [this] {
    if (isLoaded_ && !isMoving_) showAll();
  };
  listen(mailbox().changed, showGifts);
  listen(engine::changesOf([] { return FriendManager::instance().GetFriendCount(); }), showGifts);
  EmptyMark::of(*noneFriendGo_).isKnown = [] { return FriendManager::instance().knowsFriends; };
  on<P_GC_BADGE_GIFT_LIST>(*this, [showGifts](const auto&) { showGifts(); });
  start(load());
}

// Loads the friends; from then on the popup can be used. Their gifts are asked for last, and are shown when they come.
engine::Routine Gifts::load() {
  co_await FriendManager::instance().SendGetFriendRequestList({}, true);
  const auto isLoaded = std::make_shared<bool>(false);
  FriendManager::instance().LoadFriend([isLoaded](bool) { *isLoaded = true; }, true, true);
  co_await engine::until([isLoaded] { return *isLoaded; });
  isLoaded_ = true;
  showAll();
  NetworkProcess::Send_CG_USER_MAIL_LIST();  // nobody tells of gifts
  NetworkProcess::Send_CG_BADGE_GIFT_LIST();
}

void Gifts::Refresh() {
  chosen_.clear();
  showAll();
}

void Gifts::showAll() {
  const bool hasFriends = !friendsAndSenders().empty();
  noneFriendGo_->setActive(!hasFriends);
  friendGo_->setActive(hasFriends);
  showFriends();
  if (hasFriends)
    Refresh_Badge();
  else
    items::hide(badgeGo_, giveBtnGo_, takeBtnGo_);
}

void Gifts::showFriends() {
  std::vector<UserInfo> shown = friendsAndSenders();
  if (std::ranges::count(shown, selectedFriendUserKey_, &UserInfo::_userkey64) == 0)
    selectedFriendUserKey_ = nobody;  // no friend, and the last gift has been taken
  if (!word_.empty()) std::erase_if(shown, std::not_fn(finds(word_)));
  std::ranges::stable_sort(shown, std::greater(), [](const UserInfo& user) {
    return std::pair(!giftsFrom(user.userkey()).empty(), user.lastConnectTime());
  });
  friendGridReuse_.update(std::move(shown));
}

engine::Routine Gifts::search(std::string word) {
  co_await engine::seconds(0.2);
  word_ = std::move(word);
  selectedFriendUserKey_ = nobody;
  Refresh();
}

// --- the badges

std::vector<BadgeToMove> Gifts::received() const {
  std::vector<BadgeToMove> sums;
  for (const USER_MAIL_BADGE_INFO* mail : giftsFrom(selectedFriendUserKey_)) {
    const auto known = std::ranges::find(sums, mail->iteminfo_ID, &BadgeToMove::id);
    if (known == sums.end())
      sums.push_back({mail->iteminfo_ID, mail->itemValue});
    else
      known->count += mail->itemValue;
  }
  return sums;
}

std::vector<BadgeToMove> Gifts::giftable() const {
  std::vector<BadgeToMove> spare;
  if (!badges().CanGive()) return spare;
  for (const auto& [id, badge] : badges().all())
    if (badge.CanGift()) spare.push_back({id});
  return spare;
}

void Gifts::Refresh_Badge() {
  const bool takes = isReceiving();
  std::vector<BadgeToMove> shown = takes ? received() : giftable();
  const bool isEmpty = IsSelectFriend() && shown.empty();
  badgeGo_->setActive(true);
  selectFriendGo_->setActive(!IsSelectFriend());
  noneBadgeGo_->setActive(isEmpty);
  if (!IsSelectFriend()) shown.clear();
  const bool isUsable = !shown.empty();
  // A gift that has come meanwhile is listed in place of the player's own badges, so those can't stay chosen.
  std::erase_if(chosen_, [&](int32_t id) { return !std::ranges::count(shown, id, &BadgeToMove::id); });
  giveBtnGo_->setActive(isUsable && !takes);
  takeBtnGo_->setActive(isUsable && takes);
  giveBtnDisableGo_->setActive(chosen_.empty());
  takeBtnDisableGo_->setActive(chosen_.empty());
  badgeGridReuse_.update(std::move(shown));
}

void Gifts::OnClick_FriendList(const UserInfo& user) {
  if (isMoving_) return;
  selectedFriendUserKey_ = user.userkey() == selectedFriendUserKey_ ? nobody : user.userkey();
  chosen_.clear();
  for (const BadgeToMove& badge : received()) chosen_.push_back(badge.id);  // a gift is taken whole
  friendGridReuse_.refresh();
  badgeGridReuse_.scrollTo(0);
  Refresh_Badge();
}

void Gifts::OnClick_Badge(const BadgeToMove& badge) {
  if (isMoving_) return;
  if (std::erase(chosen_, badge.id) == 0) chosen_.push_back(badge.id);
  Refresh_Badge();
}

// --- giving

engine::Routine Gifts::OnClick_Give() {
  if (!IsSelectFriend() || chosen_.empty() || isMoving_) co_return;
  const std::string name = friendName();
  if (!co_await confirm(text::of("popup_badge_gift_desc", name))) co_return;
  isMoving_ = true;
  const auto given =
      co_await reply<P_GC_BADGE_GIFT>(NetworkProcess::Send_CG_BADGE_GIFT(selectedFriendUserKey_, chosen_));
  isMoving_ = false;
  if (!given) co_return;
  PopupManager::ShowToastID("alert_badge_gift_desc", {name});
  Refresh();
}

// --- taking, mail by mail

const USER_MAIL_BADGE_INFO* Gifts::nextToTake(bool& isFull, const std::set<int64_t>& askedFor) const {
  auto gifts = giftsFrom(selectedFriendUserKey_);
  std::erase_if(gifts, [&](const USER_MAIL_BADGE_INFO* one) { return askedFor.contains(one->seq); });
  for (const bool isRisky : {false, true})
    for (const int32_t badge : chosen_) {
      const auto mail = std::ranges::find_if(gifts, [=](const USER_MAIL_BADGE_INFO* one) {
        return one->iteminfo_ID == badge && hasEndedConnection(one->seq) == isRisky;
      });
      if (mail == gifts.end()) continue;
      if (util::CanReceiveItem((*mail)->itemType, (*mail)->itemValue, false, badge)) return *mail;
      isFull = true;
    }
  return nullptr;
}

engine::Routine Gifts::OnClick_Take() {
  bool isFull = false;
  if (chosen_.empty() || isMoving_) co_return;
  mailbox().RefreshMail();
  if (!nextToTake(isFull)) {
    if (isFull) PopupManager::ShowToastID("ERROR_BADGE_EXCEEDED");
    co_return Refresh();
  }
  std::string sender;
  std::vector<int32_t> groups;
  std::set<int64_t> askedFor;  // one that is refused stays
  isMoving_ = true;
  while (const USER_MAIL_BADGE_INFO* mail = nextToTake(isFull, askedFor)) {
    const std::string from = mail->from_nickname;
    const int64_t seq = mail->seq;
    if (hasEndedConnection(seq) && !groups.empty()) break;  // it can be taken by itself
    const auto taken = co_await reply<P_GC_RECEIVE_MAIL_BADGE>(NetworkProcess::Send_CG_RECIVE_MAIL(*mail));
    if (!net::isConnected() || (!taken && hasEndedConnection(seq))) break;
    askedFor.insert(seq);
    if (!taken || taken->mailSeq != seq) continue;
    sender = from;
    if (const int32_t group = taken->updated_badge.Group(); !std::ranges::count(groups, group))
      groups.push_back(group);
    if (isReceiving()) Refresh_Badge();
  }
  isMoving_ = false;
  Refresh();
  if (groups.empty()) co_return;
  PopupManager::ShowToastID("receive_badge_gift_alert", {sender});
  for (const int32_t group : groups) arg().OnRefreshGroupBtnNew(group);
}

}  // namespace
