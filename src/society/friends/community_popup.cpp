#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/player_status.h"
#include "commerce/adverts/spot_ads.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "core/unicode.h"
#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/wallet_checks.h"
#include "rules/alert_marks.h"
#include "session/disconnected.h"
#include "society/friends/community_arg.h"
#include "society/friends/community_row.h"
#include "society/friends/friendship.h"
#include "society/friends/recommender_panel.h"
#include "society/friends/recommender_popup.h"
#include "ui/direct_move_manager.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "widgets/progress_bar.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace {

using STATE = CommunityArg::STATE;
using State = CommunityEntry::State;
using Recommender = CommunityEntry::Recommender;
using List = Rows<ITEM_common_popup_community_list>;

constexpr const char* rowTemplate = "Prefab/COMMON_POPUP_COMMUNITY_LIST";

FriendManager& known() { return FriendManager::instance(); }

std::vector<CommunityEntry> entries(const std::vector<UserInfo>& users, State state) {
  std::vector<CommunityEntry> all;
  for (const UserInfo& user : users) all.push_back({user, state});
  return all;
}

// If not, the player is told.
bool hasRoomForGp() {
  return util::CanReceiveItem(Define::ITEM_TYPE::ITEM_TYPE_SOCIAL, setting(GLOBAL_DATA::DEFAULT_SEND_SPOINT),
                              true);
}

// Names match whatever their case and the blanks around them.
std::u32string comparable(std::string_view name) {
  std::u32string all = lowered(name);
  const auto isSpace = [](char32_t letter) { return isBlank(letter); };
  all.erase(std::ranges::find_if_not(all.rbegin(), all.rend(), isSpace).base(), all.end());
  all.erase(all.begin(), std::ranges::find_if_not(all, isSpace));
  return all;
}

class POPUP_common_popup_community : public PopupWith<CommunityArg> {
 public:
  void OnInitialized() override;

 private:
  void bindButtons();
  void hearReplies();
  void load();

  // --- the lists
  void OnFinishLoadFriend();
  void showTab(STATE tab);
  void RefreshAdmin() { friends_.update(entries(known()._lstFriend, State::FRIEND)); }
  void RefreshRequested() {
    requests_.update(entries(known()._lstRequestedFriend, State::WAIT_FOR_ACCEPT_ME));
  }
  void RefreshRecommendedList() {
    recommended_.update(entries(known()._lstRecommendedFriend, State::RECOMMEND));
  }
  void RefreshSearch();
  void showFound();  // without the toast about a player who does not want to be found
  void showCounts();
  void refreshAll();
  void dress(ITEM_common_popup_community_list& row);
  Recommender recommenderOf(const UserInfo& user) const;

  // --- searching
  void OnButton_btn_search();
  void refuseSearch(const char* key) { open({.message = text::of(key)}); }
  void searchForNumber(const std::string& word);
  void searchForName(const std::string& word);
  void found(const std::vector<UserInfo>& users);
  auto whenFound() {
    return [self = engine::Ref<engine::Component>(this), this](const auto& reply) {
      if (!util::Disconnected(self) && reply) found(reply->lstUserInfo);
    };
  }

  // --- gift points
  engine::Routine sendGp(int64_t friendKey);
  engine::Routine receiveGp(int64_t friendKey);
  engine::Routine sendAndReceiveAll();
  // False when that was not possible. The row shines, or after a refusal the list is loaded anew.
  engine::Task<bool> sendTo(int64_t friendKey);
  engine::Task<bool> receiveFrom(int64_t friendKey);
  void shine(int64_t friendKey);
  void reload();

  void remove(const CommunityEntry& entry);
  void showRecommender();
  void showLists(bool on);
  void OnButton_btn_close();

  Tabs<STATE> tabs_{this,
                    {{STATE::ADMIN, "tab1", "menu/admin"},
                     {STATE::RECOMMENDED, "tab2", "menu/recommend"},
                     {STATE::REQUESTED, "tab3", "menu/requested"},
                     {STATE::SEARCH, "tab4", "menu/search"}}};
  List friends_{this, "menu/admin/ScrollView", rowTemplate, "menu/admin/empty_freind"};
  List recommended_{this, "menu/recommend/ScrollView", rowTemplate};
  List requests_{this, "menu/requested/ScrollView", rowTemplate, "menu/requested/accept_friend/none"};
  List found_{this, "menu/search/ScrollView", rowTemplate};
  List* const lists_[4] = {&friends_, &recommended_, &requests_, &found_};

  Bound<widget::Label> friendCount_{this, "menu/admin/friends_count/count/count_label"},
      gauge_{this, "gp_gauge/gauge/Label"}, drawCount_{this, "gp_gauge/get_count/Label"};
  Bound<widget::ProgressBar> progress_{this, "gp_gauge/gauge"};
  items::Part gpGauge_{this, "gp_gauge"}, draws_{this, "gp_gauge/get_count"},
      recommender_{this, "menu/recommender"}, noFriends_{this, "menu/admin/empty_freind"},
      noRequests_{this, "menu/requested/accept_friend/none"}, noSuggestions_{this, "menu/recommend/empty"};
  Bound<widget::Button> getPrize_{this, "gp_gauge/btn_get"}, allSend_{this, "btn_allsend"},
      showRecommender_{this, "btn_recommender"}, search_{this, "menu/search/invite_friend/search/btn_search"};
  Bound<widget::TextInput> input_{this, "menu/search/invite_friend/search/Input"};
  Bound<widget::Toggle> byNickname_{this, "menu/search/invite_friend/ToggleNickName"};
  const items::Part views_[4]{{this, "menu/admin/ScrollView"},
                              {this, "menu/recommend/ScrollView"},
                              {this, "menu/requested/ScrollView"},
                              {this, "menu/search/ScrollView"}};
  engine::Ref<RecommenderPanel> panel_;
  bool knowsSuggestions_ = false;
  bool isRunning_ = false;  // gift points are sent to all and received from all, one after another
};

const Popup<POPUP_common_popup_community> registered{"POPUP_common_popup_community"};

const MarkSource goalReached{Mark::friends, [] { return lobbyState().IsLobbyRecommendNew; }};

const Shortcut toFriends{
    DirectMoveManager::Move::FRIEND, {.arrive = [] {
      PopupManager::ShowPopupEx({.popupType = PopupType::COMMUNITY, .arg = CommunityArg{STATE::ADMIN}});
    }}};
const Shortcut toReward{DirectMoveManager::Move::GP_REWARD, {.arrive = [] {
                          PopupManager::ShowPopupEx({.popupType = PopupType::COMMUNITY,
                                                     .arg = CommunityArg{.OpenRewardPopup = true}});
                        }}};

void POPUP_common_popup_community::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_community::OnButton_btn_close);
  SoundManager::PlayEffect("Voice_Lobby_Community");
  known()._searchResultItemInfo.reset();
  if (std::exchange(lobbyState().IsLobbyRecommendNew, false)) marksChanged()();
  gpGauge_->setActive(!util::IsAppleReview());
  allSend_->object().setActive(false);
  for (List* list : lists_) list->decorate = [this](ITEM_common_popup_community_list& row) { dress(row); };
  tabs_.opened = [this](STATE tab) { showTab(tab); };
  bindButtons();
  hearReplies();
  showCounts();
  load();
  if (arg().OpenRewardPopup) openChild({.popupType = PopupType::COMMUNITY_GIFTPOINT_REWARD});
}

void POPUP_common_popup_community::bindButtons() {
  panel_ = recommender_->getOrAdd<RecommenderPanel>();
  panel_->InitRecommendInfo([this] { showLists(true); });
  showRecommender_->clicked.set(*this, &POPUP_common_popup_community::showRecommender);
  getPrize_->clicked.set([this] { openChild({.popupType = PopupType::COMMUNITY_GIFTPOINT_REWARD}); }, this);
  allSend_->clicked.set(
      [this] {
        if (!isRunning_) start(sendAndReceiveAll());
      },
      this);
  input_->placeholder = text::of("friends_search_hint");
  input_->setValue("");
  search_->clicked.set(*this, &POPUP_common_popup_community::OnButton_btn_search);
  input_->submitted.set(*this, &POPUP_common_popup_community::OnButton_btn_search);
}

void POPUP_common_popup_community::hearReplies() {
  on<P_GC_USER_RECOMMEND_INFO>(*this, [this](const P_GC_USER_RECOMMEND_INFO& told) {
    panel_->SetUserRecommendInfo(told);
    if (arg().State == STATE::RECOMMENDER) showRecommender();
    if (tabs_.isOpen(STATE::SEARCH)) showFound();
  });
  on<P_GC_REWARD_RECOMMEND_ACHIEVE>(*this, [this](const P_GC_REWARD_RECOMMEND_ACHIEVE& reply) {
    panel_->OnFinishReceivedRecommendReward(reply.achieved);
    PopupManager::ShowToastID("RECOMMEND_REWARD_MAILED");
    NetworkProcess::Send_CG_USER_RECOMMEND_INFO();
  });
  on<P_GC_RECOMMEND_USER>(*this,
                          [](const P_GC_RECOMMEND_USER&) { NetworkProcess::Send_CG_USER_RECOMMEND_INFO(); });
  listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
         [this](const EVENT_BASE_HUD_UPDATE&) { showCounts(); });
  listen(engine::changesOf(util::GetRemainedGpRewardDrawCount), [this] { showCounts(); });
  listen(friendship().changed, [this] { refreshAll(); });
  listen(engine::changesOf(
             [] { return std::pair(known().GetFriendCount(), known()._lstRequestedFriend.size()); }),
         [this] { refreshAll(); });
  EmptyMark::of(*noFriends_).isKnown = [] { return known().knowsFriends; };
  EmptyMark::of(*noRequests_).isKnown = [] { return known().knowsRequests; };
  EmptyMark::of(*noSuggestions_).isKnown = [self = engine::Ref<POPUP_common_popup_community>(this)] {
    return self && self->knowsSuggestions_;
  };
}

// First who asks to be a friend, then the friends.
void POPUP_common_popup_community::load() {
  const engine::Ref<engine::Component> self(this);
  const auto askedAll = [self, this](bool) {
    if (util::Disconnected(self)) return;
    if (!known()._lstRequestedFriend.empty()) SoundManager::PlayEffect("Voice_Lobby_FriendInvite");
    marksChanged()();
    known().LoadFriend(
        [self, this](bool) {
          if (!util::Disconnected(self)) OnFinishLoadFriend();
        },
        true, true);
  };
  known().SendGetFriendRequestList(askedAll, true);
}

void POPUP_common_popup_community::OnFinishLoadFriend() {
  showCounts();
  tabs_.open(arg().State == STATE::RECOMMENDED ? STATE::RECOMMENDED : STATE::ADMIN);
  NetworkProcess::Send_CG_USER_RECOMMEND_INFO();
}

// --- the lists

void POPUP_common_popup_community::showTab(STATE tab) {
  allSend_->object().setActive(tab == STATE::ADMIN && !util::IsAppleReview());
  if (tab == STATE::ADMIN) {
    RefreshAdmin();
    showCounts();
  }
  if (tab == STATE::REQUESTED) RefreshRequested();
  if (tab == STATE::SEARCH) RefreshSearch();
  if (tab != STATE::RECOMMENDED) return;
  const auto show = [self = engine::Ref<engine::Component>(this), this](bool success) {
    if (!success || util::Disconnected(self)) return;
    knowsSuggestions_ = true;
    RefreshRecommendedList();
  };
  known().SendGetFriendRecommendList(show, true);
}

void POPUP_common_popup_community::RefreshSearch() {
  showFound();
  const auto& result = known()._searchResultItemInfo;
  if (result && !result->friend_search_flag) PopupManager::ShowToastID("FRIEND_SEARCH_REJECTED");
}

void POPUP_common_popup_community::showFound() {
  const auto& result = known()._searchResultItemInfo;
  if (!result || !result->friend_search_flag) return found_.set({});
  found_.set({{*result, State::SEARCH_RESULT, recommenderOf(*result)}});
}

Recommender POPUP_common_popup_community::recommenderOf(const UserInfo& user) const {
  const RECOMMEND_INFO& terms = *tables()._recommend_info;
  if (global().GetMyLevel() > terms.limit_level ||
      tables().ExpToUserLevel(user.exp) < terms.recommend_limit_level)
    return Recommender::impossible;
  if (!panel_ || !panel_->user_recommend_info) return Recommender::hidden;
  return panel_->user_recommend_info->recommendee_account_Seq < 1 ? Recommender::possible
                                                                  : Recommender::impossible;
}

void POPUP_common_popup_community::refreshAll() {
  RefreshAdmin();
  RefreshRequested();
  RefreshRecommendedList();
  if (tabs_.isOpen(STATE::SEARCH)) showFound();
  showCounts();
}

void POPUP_common_popup_community::showCounts() {
  tabs_.mark(STATE::REQUESTED, !known()._lstRequestedFriend.empty());
  const std::string count = known().knowsFriends ? std::to_string(known().GetFriendCount()) : "-";
  friendCount_->setText(text::format("{0}/{1}", count, setting(GLOBAL_DATA::MAX_FRIEND_COUNT)));
  const int64_t points = global().WalletInfo.social_value, most = setting(GLOBAL_DATA::MAX_WALLET_SPOINT);
  gauge_->setText(text::format("[F0CC3E]{0:N0}[-]/{1:N0}", points, most));
  progress_->setValue(most > 0 ? std::min(1.0F, float(points) / float(most)) : 0);
  const int64_t price = tables().GetGiftPointMallSellValue();
  drawCount_->setText(std::to_string(price > 0 ? points / price : 0));
  draws_->setActive(points >= price && util::GetRemainedGpRewardDrawCount() > 0);
}

void POPUP_common_popup_community::dress(ITEM_common_popup_community_list& row) {
  const CommunityEntry& entry = row.item();
  const UserInfo& user = entry.user;
  row.add->clicked.set(
      [entry] {
        if (refused(friends::whyNotAdd(entry.user.userkey()))) return;
        if (entry.state == State::WAIT_FOR_ACCEPT_ME)
          friends::accept(entry.user);
        else
          friends::request(entry.user);
      },
      this);
  row.remove->clicked.set([this, entry] { remove(entry); }, this);
  for (const auto* button : {&row.sendGp, &row.sendBeforeReceiving})
    (*button)->clicked.set(
        [this, key = user.userkey()] {
          if (!isRunning_) start(sendGp(key));
        },
        this);
  row.receiveGp->clicked.set(
      [this, key = user.userkey()] {
        if (!isRunning_) start(receiveGp(key));
      },
      this);
  row.recommend->clicked.set(
      [this, user] {
        open({.popupType = PopupType::RECOMMENDER_REWARD_CONFIRM,
              .arg = RecommenderArg{user.nickname, user.userkey()}});
      },
      this);
  row.recommendInactive->clicked.set([] { PopupManager::ShowToastID("s2601"); }, this);
}

void POPUP_common_popup_community::remove(const CommunityEntry& entry) {
  if (entry.state == State::WAIT_FOR_ACCEPT_ME) return friends::deny(entry.user);
  open({.popupType = PopupType::OKCANCEL,
        .message = text::of("COMMUNITY_DELETE_FRIEND_CONFIRM", entry.user.nickname),
        .okAction = [user = entry.user] { friends::part(user); }});
}

// --- searching

void POPUP_common_popup_community::OnButton_btn_search() {
  const std::string word = input_->value();
  known()._searchResultItemInfo.reset();
  if (byNickname_->value())
    searchForName(word);
  else
    searchForNumber(word);
  RefreshSearch();
}

void POPUP_common_popup_community::searchForNumber(const std::string& word) {
  const auto key = data::integer(word);
  if (!key) return refuseSearch("r_account_error_1");
  if (global().IsOwner(*key)) return refuseSearch("r_account_error_2");
  WebNetworkMgr::SendGetUsersInfo(whenFound(), std::to_string(*key), web::locked);
}

void POPUP_common_popup_community::searchForName(const std::string& word) {
  const std::u32string name = comparable(word);
  if (name.size() < 2) return refuseSearch("r_account_error_1");
  if (name == comparable(global().OwnerInfo.nickName.str())) return refuseSearch("r_account_error_2");
  WebNetworkMgr::SendGetUsersInfoByNickName(whenFound(), word);
}

void POPUP_common_popup_community::found(const std::vector<UserInfo>& users) {
  if (users.empty())
    refuseSearch("r_account_error_1");
  else
    known()._searchResultItemInfo = users.front();
  RefreshSearch();
}

// --- gift points

// The friend may have sent something meanwhile; the list shows that too.
engine::Routine POPUP_common_popup_community::sendGp(int64_t friendKey) {
  const UserInfo* user = known().GetFriend(friendKey);
  if (!user || !friends::canSendGp(*user)) co_return;
  const auto told = co_await WebNetworkMgr::SendGetUsersInfo({}, std::to_string(friendKey), web::locked);
  if (told && !told->lstUserInfo.empty())
    for (UserInfo& one : known()._lstFriend)
      if (one.userkey() == friendKey) one.received = told->lstUserInfo[0].received;
  if (!co_await sendTo(friendKey)) reload();
}

engine::Routine POPUP_common_popup_community::receiveGp(int64_t friendKey) {
  if (hasRoomForGp() && !co_await receiveFrom(friendKey)) reload();
}

engine::Task<bool> POPUP_common_popup_community::sendTo(int64_t friendKey) {
  spotAds().CheckSpotAds(SpotAdsCtrl::SEND_GP, 1);
  const auto sent = NetworkProcess::Send_CG_SEND_FRIEND_SPOINT(friendKey);
  if (!co_await reply<P_GC_SEND_FRIEND_SPOINT>(sent)) co_return false;
  shine(friendKey);
  co_return true;
}

engine::Task<bool> POPUP_common_popup_community::receiveFrom(int64_t friendKey) {
  spotAds().CheckSpotAds(SpotAdsCtrl::GET_GP, 1);
  const auto sent = NetworkProcess::Send_CG_RECEIVE_FRIEND_SPOINT(friendKey);
  if (!co_await reply<P_GC_RECEIVE_FRIEND_SPOINT>(sent)) co_return false;
  shine(friendKey);
  co_return true;
}

// Whose gift is refused may be listed again each time, and mustn't stand in the way of the others.
engine::Routine POPUP_common_popup_community::sendAndReceiveAll() {
  isRunning_ = true;
  struct Running {
    bool& flag;
    ~Running() { flag = false; }
  } const running{isRunning_};
  const engine::Answer<bool> loaded;
  known().LoadFriend([loaded](bool) { loaded.complete(true); }, true, true);
  co_await loaded;
  RefreshAdmin();

  std::vector<int64_t> keys;  // a copy: the answers change the list, and nobody may come twice
  for (const UserInfo& user : known()._lstFriend) keys.push_back(user.userkey());
  const auto canNow = [](int64_t key, bool (*rule)(const UserInfo&)) {
    const UserInfo* const user = known().GetFriend(key);
    return user && rule(*user);
  };
  bool isNothingToDo = true, isAnyRefused = false;
  for (const int64_t key : keys) {
    if (!canNow(key, friends::canSendGp)) continue;
    isNothingToDo = false;
    if (co_await sendTo(key)) continue;
    if (!net::isConnected()) co_return;
    isAnyRefused = true;
  }
  for (const int64_t key : keys) {
    if (!canNow(key, friends::canReceiveGp)) continue;
    isNothingToDo = false;
    if (!hasRoomForGp()) break;
    if (co_await receiveFrom(key)) continue;
    if (!net::isConnected()) break;
    isAnyRefused = true;
  }
  if (isAnyRefused) reload();
  if (isNothingToDo) PopupManager::ShowToastID("COMMUNITY_SEND_RECEIVE_GP_ALL_FAIL");
}

void POPUP_common_popup_community::shine(int64_t friendKey) {
  RefreshAdmin();
  showCounts();
  const auto place =
      friends_.find([&](const CommunityEntry& entry) { return entry.user.userkey() == friendKey; });
  if (const auto row = place ? friends_.row(*place) : nullptr) row->playGift();
}

void POPUP_common_popup_community::reload() {
  const auto show = [self = engine::Ref<engine::Component>(this), this](bool) {
    if (!util::Disconnected(self)) {
      RefreshAdmin();
      showCounts();
    }
  };
  known().LoadFriend(show, true, false);
}

// --- recommendations, and leaving

void POPUP_common_popup_community::showRecommender() {
  if (panel_->ShowUserRecommendInfo()) showLists(false);
}

void POPUP_common_popup_community::showLists(bool on) {
  for (const items::Part& view : views_) view->setActive(on);
}

// The lobby marks its button by these lists, so they are loaded once more.
void POPUP_common_popup_community::OnButton_btn_close() {
  known().SendGetFriendRequestList([](bool) { marksChanged()(); }, false);
  known().LoadFriend({}, true, false);
  Close();
}

}  // namespace
