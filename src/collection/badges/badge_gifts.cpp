// Badges among friends: those that a friend has sent are taken, spare ones are given away.
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "collection/badges/badge_args.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "items/owned/badges.h"
#include "items/owned/mailbox.h"
#include "items/wallet_checks.h"
#include "missions/mail/mail_requests.h"
#include "net/messages/badges.h"
#include "net/messages/mail.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/search_box.h"
#include "widgets/text_input.h"

namespace {

constexpr int64_t nobody = -1;

// By name, and everybody by their number.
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

struct BadgeToMove {
  int32_t id = 0;
  int64_t count = 0;  // that the friend has sent; 0 for one's own
};

class Badge_Gift_Friends_List : public ListRow<UserInfo> {
 public:
  void Show(const UserInfo& user) override {
    auto& picture = items::placed<ITEM_UserPic>(*_prefabInstanceGo, "Prefab/ITEM_USER_PIC");
    picture.Initialize();
    picture.ShowUserInfoPopupFlag(false);
    picture.Refresh(user);
    _levelLabel->setText(std::to_string(DataManager::get().ExpToUserLevel(user.exp)));
    _nickNameLabel->setUseArial(!GameGlobal::Instance().IsOwner(user.userkey()));
    _nickNameLabel->setText(user.nickname);
    _guildNameLabel->object().setActive(user.guildseq > 0);
    _guildNameLabel->setText(user.guildname);
    _giftIcon->setName(giftsFrom(user.userkey()).empty() ? "icon_gift_give" : "icon_gift_take");
  }
  void SetSelect(bool isSelect) { _frameOnGo->setActive(isSelect); }

 private:
  items::Part _frameOnGo{this, "frame_on"}, _prefabInstanceGo{this, "PI_IMG"};
  Bound<widget::Label> _levelLabel{this, "Lv_num"}, _guildNameLabel{this, "guild_name"},
      _nickNameLabel{this, "name"};
  Bound<widget::Sprite> _giftIcon{this, "gifticon"};
};
const TemplateClass<Badge_Gift_Friends_List> friendRow{"Badge_Gift_Friends_List", "BADGE_GIFT_FRIENDS_LIST"};

class Item_Badge_Gift : public ListRow<BadgeToMove> {
 public:
  void Show(const BadgeToMove& badge) override {
    if (const BADGE_INFO* row = badgeRow(badge.id)) {
      _iconTexture->setPath(pictureOf(*row));
      _nameML->setText(text::of(row->Name()));
    }
    _numML->object().setActive(badge.count > 0);
    _numML->setText("x" + std::to_string(badge.count));
  }
  void SetSelect(bool isSelect) { _checkGo->setActive(isSelect); }

 private:
  Bound<widget::Texture> _iconTexture{this, "item/img"};
  Bound<widget::Label> _numML{this, "item/num"}, _nameML{this, "item/name"};
  items::Part _checkGo{this, "item/check"};
};
const TemplateClass<Item_Badge_Gift> badgeCell{"Item_Badge_Gift", "ITEM_BADGE_GIFT"};

// --- the popup

class POPUP_common_popup_badge_gift_friends : public PopupWith<BadgeGiftArg> {
 public:
  void OnInitialized() override;

 private:
  engine::Routine load();
  void Refresh();
  void showFriends();
  void Refresh_Badge();
  void OnClick_FriendList(const UserInfo& user);
  void OnClick_Badge(const BadgeToMove& badge);
  engine::Routine OnClick_Give();
  engine::Routine OnClick_Take();
  engine::Routine search(std::string word);

  bool IsSelectFriend() const { return _selectedFriendUserKey != nobody; }
  bool isReceiving() const { return !received().empty(); }
  std::vector<BadgeToMove> received() const;  // what the chosen friend has sent, by badge
  std::vector<BadgeToMove> giftable() const;
  std::string friendName() const {
    const UserInfo* user = FriendManager::instance().GetFriend(_selectedFriendUserKey);
    return user ? user->nickname : std::string();
  }
  const USER_MAIL_BADGE_INFO* nextToTake(bool& isFull) const;

  int64_t _selectedFriendUserKey = nobody;
  std::vector<int32_t> chosen_;  // badges, in the order of the taps
  std::string word_;
  bool isMoving_ = false;

  Rows<Badge_Gift_Friends_List> _friendGridReuse{this, "Friend/ScrollViewFriend",
                                                 "Prefab/GUI/Badge/BADGE_GIFT_FRIENDS_LIST"};
  Rows<Item_Badge_Gift> _badgeGridReuse{this, "Badge/ScrollViewBadge", "Prefab/GUI/Badge/ITEM_BADGE_GIFT"};
  items::Part _badgeGo{this, "Badge"}, _noneBadgeGo{this, "Badge/noneBadge"},
      _selectFriendGo{this, "Badge/selectFriend"}, _friendGo{this, "Friend"}, _giveBtnGo{this, "btn_give"},
      _giveBtnDisableGo{this, "btn_give/disable"}, _takeBtnGo{this, "btn_take"},
      _takeBtnDisableGo{this, "btn_take/disable"}, _noneFriendGo{this, "noneFriend"},
      clear_{this, "Friend/Input/btn_close"};
  Bound<widget::TextInput> _inputGo{this, "Friend/Input"};
};
const Popup<POPUP_common_popup_badge_gift_friends> popup{"POPUP_common_popup_badge_gift_friends"};
using Gifts = POPUP_common_popup_badge_gift_friends;

void Gifts::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Accept(); });
  items::hide(_badgeGo, _noneBadgeGo, _friendGo, _selectFriendGo, _giveBtnGo, _takeBtnGo, _noneFriendGo,
              clear_);
  items::onTap(*_giveBtnGo, *this, [this] { start(OnClick_Give()); });
  items::onTap(*_takeBtnGo, *this, [this] { start(OnClick_Take()); });
  items::onTap(*clear_, *this, [this] { _inputGo->setValue(""); });
  _inputGo->changed.set(
      [this] {
        clear_->setActive(!_inputGo->value().empty());
        stop("search"), start(search(_inputGo->value()), "search");
      },
      this);
  _friendGridReuse.tapped = [this](const UserInfo& user) { OnClick_FriendList(user); };
  _friendGridReuse.decorate = [this](Badge_Gift_Friends_List& row) {
    row.SetSelect(row.item().userkey() == _selectedFriendUserKey);
  };
  _badgeGridReuse.tapped = [this](const BadgeToMove& badge) { OnClick_Badge(badge); };
  _badgeGridReuse.decorate = [this](Item_Badge_Gift& cell) {
    cell.SetSelect(std::ranges::count(chosen_, cell.item().id) > 0);
  };
  start(load());
}

// Who are friends now, and what they have sent; the popup can be used once that is known.
engine::Routine Gifts::load() {
  co_await FriendManager::instance().SendGetFriendRequestList({}, true);
  const auto isLoaded = std::make_shared<bool>(false);
  FriendManager::instance().LoadFriend([isLoaded] { *isLoaded = true; }, true, true);
  co_await engine::until([isLoaded] { return *isLoaded; });
  _friendGo->setActive(true);
  const net::Sent sent = NetworkProcess::Send_CG_BADGE_GIFT_LIST();
  if (!sent) co_return;  // the season is over
  co_await reply<P_GC_BADGE_GIFT_LIST>(sent);
  Refresh();
}

void Gifts::Refresh() {
  chosen_.clear();
  const bool hasFriends = !FriendManager::instance()._lstFriend.empty();
  _noneFriendGo->setActive(!hasFriends), _inputGo->object().setActive(hasFriends);
  if (!hasFriends) return;
  showFriends();
  Refresh_Badge();
}

void Gifts::showFriends() {
  std::vector<UserInfo> shown = FriendManager::instance()._lstFriend;
  if (!word_.empty()) std::erase_if(shown, std::not_fn(finds(word_)));
  std::ranges::stable_sort(shown, std::greater(), [](const UserInfo& user) {
    return std::pair(!giftsFrom(user.userkey()).empty(), user.lastConnectTime());
  });
  _friendGridReuse.update(std::move(shown));
}

engine::Routine Gifts::search(std::string word) {
  co_await engine::seconds(0.2);
  word_ = std::move(word);
  _selectedFriendUserKey = nobody;
  Refresh();
}

// --- the badges

std::vector<BadgeToMove> Gifts::received() const {
  std::vector<BadgeToMove> sums;
  for (const USER_MAIL_BADGE_INFO* mail : giftsFrom(_selectedFriendUserKey)) {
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
  for (const BADGE::USER_BADGE& badge : badges().all())
    if (badge.CanGift()) spare.push_back({badge.id});
  return spare;
}

void Gifts::Refresh_Badge() {
  const bool takes = isReceiving();
  std::vector<BadgeToMove> shown = takes ? received() : giftable();
  const bool isEmpty = IsSelectFriend() && shown.empty();
  _badgeGo->setActive(true);
  _selectFriendGo->setActive(!IsSelectFriend()), _noneBadgeGo->setActive(isEmpty);
  if (!IsSelectFriend()) shown.clear();
  const bool isUsable = !shown.empty();
  // A gift that has come meanwhile is shown in place of the player's own badges.
  std::erase_if(chosen_, [&](int32_t id) { return !std::ranges::count(shown, id, &BadgeToMove::id); });
  _giveBtnGo->setActive(isUsable && !takes), _takeBtnGo->setActive(isUsable && takes);
  _giveBtnDisableGo->setActive(chosen_.empty()), _takeBtnDisableGo->setActive(chosen_.empty());
  _badgeGridReuse.update(std::move(shown));
}

void Gifts::OnClick_FriendList(const UserInfo& user) {
  if (isMoving_) return;
  _selectedFriendUserKey = user.userkey() == _selectedFriendUserKey ? nobody : user.userkey();
  chosen_.clear();
  for (const BadgeToMove& badge : received()) chosen_.push_back(badge.id);  // a gift is taken whole
  _friendGridReuse.refresh();
  _badgeGridReuse.scrollTo(0);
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
      co_await reply<P_GC_BADGE_GIFT>(NetworkProcess::Send_CG_BADGE_GIFT(_selectedFriendUserKey, chosen_));
  isMoving_ = false;
  if (!given) co_return;
  PopupManager::ShowToastID("alert_badge_gift_desc", {name});
  Refresh();
}

// --- taking, mail by mail

const USER_MAIL_BADGE_INFO* Gifts::nextToTake(bool& isFull) const {
  const auto gifts = giftsFrom(_selectedFriendUserKey);
  for (const int32_t badge : chosen_) {
    const auto mail =
        std::ranges::find(gifts, badge, [](const USER_MAIL_BADGE_INFO* one) { return one->iteminfo_ID; });
    if (mail == gifts.end()) continue;
    if (util::CanReceiveItem((*mail)->itemType, (*mail)->itemValue, false, badge)) return *mail;
    isFull = true;
  }
  return nullptr;
}

engine::Routine Gifts::OnClick_Take() {
  bool isFull = false;
  if (chosen_.empty() || isMoving_) co_return;
  if (!nextToTake(isFull)) {
    if (isFull) PopupManager::ShowToastID("ERROR_BADGE_EXCEEDED");
    co_return;
  }
  std::string sender;
  std::vector<int32_t> groups;
  isMoving_ = true;
  while (const USER_MAIL_BADGE_INFO* mail = nextToTake(isFull)) {
    const std::string from = mail->from_nickname;
    const auto taken = co_await reply<P_GC_RECEIVE_MAIL_BADGE>(NetworkProcess::Send_CG_RECIVE_MAIL(*mail));
    if (!taken) break;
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
