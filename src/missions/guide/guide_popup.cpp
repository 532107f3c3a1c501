// The event guide: what runs now for this player on the left, a page for the chosen entry on the right.
#include "app/device_checks.h"
#include "app/web_data_manager.h"
#include "commerce/adverts/spot_ads.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/letter_case.h"
#include "engine/log.h"
#include "items/icons/item_parts.h"
#include "missions/guide/connect_reward.h"
#include "missions/guide/entries.h"
#include "missions/shared/guide_page.h"
#include "net/messages/attendance.h"
#include "rules/alert_marks.h"
#include "rules/stamp_rules.h"
#include "session/keep_alive.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/panel_depths.h"
#include "ui/popup_types.h"
#include "ui/prefab_instance.h"
#include "ui/replies.h"
#include "ui/texture_manager.h"
#include "widgets/make.h"

namespace {

using guide::Entry;
using Kind = Define::USER_GUIDE_POPUP;
constexpr int32_t none = -1;
constexpr float overSubtitle = 14;

// --- a row

class LOBBY_POPUP_BANNER_GUIDE_LIST : public ListRow<Entry> {
 public:
  void Show(const Entry& entry) override {
    enum Look : int32_t { normal, special };
    if (entry.displayType == normal || entry.displayType == special) {
      const bool isSpecial = entry.displayType == special;
      goNormal_->setActive(!isSpecial);
      goSpecial_->setActive(isSpecial);
      const std::string below = subtitle(entry);
      widget::Label& title = isSpecial ? *lblSpecialTitle_ : *lblNormalTitle_;
      title.setText(text::of(entry.topText));
      title.object().setPosition({title.object().position().x, below.empty() ? 0.f : overSubtitle, 0});
      (isSpecial ? lblSpecialSubTitle_ : lblNormalSubTitle_)->setText(below);
    }
    SetNew();
  }
  void SetSelect(bool isSelect) { goSelect_->setActive(isSelect); }
  void SetNew() {
    const bool canBeTaken = guide::hasSomethingToTake(item());
    goToTake_->setActive(canBeTaken);
    goNew_->setActive(!canBeTaken && guide::isUnseen(item()));
  }

 private:
  static std::string subtitle(const Entry& entry) {
    if (std::string own = GuidePage::of(entry.naviType).event.subtitle(); !own.empty()) return own;
    if (entry.bottomText == " ") return {};
    if (!entry.bottomText.empty()) return text::of(entry.bottomText);
    if (entry.endDate < 0) return {};  // it has no end
    const auto end = TimeManager::ToLocalTime(entry.endDate);
    return text::of("s_banner_guide_1", end.month, end.day);
  }

  Bound<engine::Object> goNormal_{this, "normal"}, goSpecial_{this, "special"}, goSelect_{this, "bg_select"},
      goNew_{this, "new"}, goToTake_{this, "to_take"};
  Bound<widget::Label> lblNormalTitle_{this, "normal/title"},
      lblNormalSubTitle_{this, "normal/sub_title/lbl_sub title"}, lblSpecialTitle_{this, "special/title"},
      lblSpecialSubTitle_{this, "special/sub_title/lbl_sub title"};
};
const TemplateClass<LOBBY_POPUP_BANNER_GUIDE_LIST> row{"LOBBY_POPUP_BANNER_GUIDE_LIST",
                                                       "LOBBY_POPUP_BANNER_GUIDE_LIST"};

// --- the popup; its argument is the kind of entry to open at

class POPUP_lobby_popup_banner_guide : public POPUP_Base {
 public:
  bool takes(const std::any& arg) const override {
    return !arg.has_value() || arg.type() == typeid(int32_t) || arg.type() == typeid(Kind::Type);
  }
  void OnInitialized() override;

 private:
  void listenToMessages();
  void RefreshList();
  void MakeGridList();
  void closeEntry();
  void askForConnectReward();
  engine::Routine refreshAt(int64_t time);
  engine::Routine refreshSoon();
  std::optional<size_t> lastOf(int32_t naviType) const;
  std::optional<size_t> placeOf(const Entry& entry) const;

  void showAsked(size_t index);  // scrolls there first
  void SetInfo(size_t index);
  static void markGroupSeen(int32_t bannerGroup);
  void hideBanner();
  void showBanner(const Entry& entry);
  void showPage(const Entry& entry);
  engine::Routine showWhenKnown(Entry entry);
  void openPage(const Entry& entry, int32_t kind);
  engine::Object& placeOf(const std::string& page);
  void leavePage();

  void OnButton_btn_DirectMove();
  void openUrl(const Entry& entry);
  void OnButton_btn_close();

  Rows<LOBBY_POPUP_BANNER_GUIDE_LIST> gridReuse_{this, "left/ScrollView",
                                                 "Prefab/GUI/Lobby/LOBBY_POPUP_BANNER_GUIDE_LIST"};
  Bound<engine::Object> goBtnDirectMove_{this, "right/selecte_item/btn_link"},
      goLoading_{this, "right/loading"}, goEmpty_{this, "right/empty"}, right_{this, "right"},
      plain_{this, "right/plain"};
  Bound<widget::Texture> texBanner_{this, "right/selecte_item/img"};
  Bound<widget::Label> plainTitle_{this, "right/plain/title"};

  int32_t selectUserGuidePopupType_ = none;
  size_t selectedIndex_ = 0;
  engine::Ref<GuidePage> page_;  // shown now
  engine::Ref<engine::Object> place_;
  bool hasSelection_ = false, isConnectRewardKnown_ = false, isReceiveConnectReward_ = false;
  engine::RoutineHandle refresh_, marks_, waiting_;
};
const Popup<POPUP_lobby_popup_banner_guide> popup{"POPUP_lobby_popup_banner_guide"};
using Guide = POPUP_lobby_popup_banner_guide;

void Guide::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Guide::OnButton_btn_close);
  if (const std::any& arg = _PopupInfo.arg; arg.type() == typeid(int32_t))
    selectUserGuidePopupType_ = std::any_cast<int32_t>(arg);
  else if (arg.type() == typeid(Kind::Type))
    selectUserGuidePopupType_ = std::any_cast<Kind::Type>(arg);
  items::onTap(*goBtnDirectMove_, *this, [this] { OnButton_btn_DirectMove(); });
  gridReuse_.tapped = [this](const Entry& entry) {
    const auto index = placeOf(entry);
    if (index && (*index != selectedIndex_ || !hasSelection_)) SetInfo(*index);
  };
  gridReuse_.decorate = [this](LOBBY_POPUP_BANNER_GUIDE_LIST& row) {
    row.SetSelect(hasSelection_ && row.index() == int(selectedIndex_));
  };
  listenToMessages();
  RefreshList();
}

void Guide::listenToMessages() {
  const auto told = [] {
    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t, bool>> entries;
    for (const auto& entry : WebDataManager::instance()._lstUserGuidePopup) {
      const GuideEvent& event = GuidePage::of(entry.naviType).event;
      const int64_t season = event.runs ? event.runs().start : 0;  // it may be told later than the entry
      entries.emplace_back(entry.id, entry.startDate, entry.endDate, season, event.isDone());
    }
    return entries;
  };
  listen(engine::changesOf(told), &Guide::RefreshList);
  listen(marksChanged(), [this] {
    if (!marks_.running()) marks_ = start(refreshSoon());
  });
  on<P_GC_USER_CONNECT_KEEP_REWARD>(
      *this, [this](const P_GC_USER_CONNECT_KEEP_REWARD&) { isReceiveConnectReward_ = true; });
  on<P_GC_USER_CONNECT_KEEP_REWARD_INFO>(
      *this, [this](const P_GC_USER_CONNECT_KEEP_REWARD_INFO&) { isConnectRewardKnown_ = true; });
}

// --- the list

void Guide::MakeGridList() {
  guide::Entries made = guide::entries();
  refresh_.end();
  if (made.nextChange) refresh_ = start(refreshAt(*made.nextChange));
  hasSelection_ = false;
  gridReuse_.update(std::move(made.list));
}

// Marks and some texts follow what is told. A long list changes marks once for each of its entries.
engine::Routine Guide::refreshSoon() {
  co_await engine::nextFrame();
  gridReuse_.refresh();
}

engine::Routine Guide::refreshAt(int64_t time) {
  constexpr int64_t untilOthersAreKnown = 5;  // the entry may go on in the next week
  co_await serverTime(time + untilOthersAreKnown);
  RefreshList();
}

void Guide::closeEntry() {
  leavePage();
  hideBanner();
  goBtnDirectMove_->setActive(false);  // until an entry is chosen
  goEmpty_->setActive(gridReuse_.empty());
}

void Guide::askForConnectReward() {
  const auto& told = WebDataManager::instance()._lstUserGuidePopup;
  if (std::ranges::none_of(told, [](const auto& entry) { return entry.naviType == Kind::CONNECT_REWARD; }) ||
      util::IsCheckAttendanceTime())
    return;
  isConnectRewardKnown_ = false;
  NetworkProcess::Send_CG_USER_CONNECT_KEEP_REWARD_INFO();
}

std::optional<size_t> Guide::lastOf(int32_t naviType) const {
  for (size_t i = gridReuse_.size(); i-- > 0;)
    if (gridReuse_[i].naviType == naviType) return i;
  return {};
}

std::optional<size_t> Guide::placeOf(const Entry& entry) const {
  return gridReuse_.find([&](const Entry& one) {
    return one.id == entry.id && one.naviType == entry.naviType && one.picture == entry.picture;
  });
}

// Missions may begin anew, and their page counts down to the end that it was opened with.
static bool haveMissionsNewTimes(const Entry& before, const Entry& entry) {
  const bool hasMissions =
      entry.naviType == Kind::MISSION_REWARD || entry.naviType == Kind::ITEM_MISSION_REWARD;
  return hasMissions && (entry.startDate != before.startDate || entry.endDate != before.endDate);
}

// The player goes on with the page that is open, unless its entry has gone.
void Guide::RefreshList() {
  const auto shown = hasSelection_ ? std::optional<Entry>(gridReuse_[selectedIndex_]) : std::nullopt;
  MakeGridList();
  askForConnectReward();
  if (const auto place = shown ? placeOf(*shown) : std::nullopt) {
    const bool mayHaveNewBanners = shown->bannerGroup >= 0;
    if (mayHaveNewBanners || haveMissionsNewTimes(*shown, gridReuse_[*place])) return SetInfo(*place);
    selectedIndex_ = *place;
    hasSelection_ = true;
    return gridReuse_.refresh();
  }
  closeEntry();
  if (gridReuse_.empty()) return;
  if (selectUserGuidePopupType_ == none) return SetInfo(0);
  if (const auto asked = lastOf(selectUserGuidePopupType_))
    showAsked(*asked);
  else if (shown)
    showAsked(0);
}

void Guide::showAsked(size_t index) {
  gridReuse_.scrollTo(index);
  SetInfo(index);
}

// --- the chosen entry

void Guide::SetInfo(size_t index) {
  leavePage();
  selectedIndex_ = index;
  hasSelection_ = true;
  const Entry entry = gridReuse_[index];
  showBanner(entry);
  goBtnDirectMove_->setActive(entry.naviType >= 0);
  guide::markSeen(entry);
  markGroupSeen(entry.bannerGroup);
  marksChanged()();
  showPage(entry);
}

void Guide::markGroupSeen(int32_t bannerGroup) {
  if (bannerGroup < 0) return;
  const auto* group = WebDataManager::instance().GetUserGuidePopupGroupList(bannerGroup);
  if (!group) return;
  for (const USER_GUIDE_POPUP& entry : *group) guide::markSeen(entry);
}

void Guide::hideBanner() {
  TextureManager::instance().forget(*texBanner_);
  texBanner_->object().setActive(false);
  goLoading_->setActive(false);
  plain_->setActive(false);
}

void Guide::showBanner(const Entry& entry) {
  hideBanner();
  const MISC_DISPLAY_IMAGE_INFO* image = nullptr;
  if (!entry.picture)
    image = WebDataManager::instance().GetDisplayImageInfo(WebDataManager::ImageType::UserGuidePopup,
                                                           entry.bannerID);
  plain_->setActive(true);  // what lies behind a picture, and stands in for it
  plainTitle_->setText(text::of(entry.topText));
  texBanner_->object().setActive(entry.picture || image);
  if (entry.picture) texBanner_->setPath(std::string(StringManager::SpriteLocal()) + *entry.picture);
  if (image) TextureManager::instance().SetMallImage(*image, texBanner_, goLoading_);
}

void Guide::showPage(const Entry& entry) {
  if (entry.bannerGroup >= 0) return openPage(entry, GuidePage::group);
  if (entry.naviType == Kind::URL_DIRECT_LINK) {
    open({.popupType = PopupType::OKCANCEL,
          .message = text::of("popup_web_confirm"),
          .okAction = [this, entry] { openUrl(entry); }});
    return;
  }
  if (!GuidePage::of(entry.naviType).make) return;
  goBtnDirectMove_->setActive(false);
  if (entry.naviType == Kind::CONNECT_REWARD)
    waiting_ = start(showWhenKnown(entry));
  else
    openPage(entry, entry.naviType);
}

// The rewards for staying have to be asked for before their page can show them.
engine::Routine Guide::showWhenKnown(Entry entry) {
  co_await engine::until([this] { return isConnectRewardKnown_; });
  openPage(entry, entry.naviType);
}

void Guide::openPage(const Entry& entry, int32_t kind) {
  const GuidePage::Kind& page = GuidePage::of(kind);
  hideBanner();
  place_ = &placeOf("Prefab/GUI/Lobby/" + page.templateName);
  place_->setActive(true);
  PrefabInstance& piece = *place_->get<PrefabInstance>();
  piece.Initialize();
  if (!piece.Instance()) return;
  util::NormalizePanelDepths(*place_);  // its lists lie over the window
  page_ = &page.make(*piece.Instance());
  page_->Show(entry);
}

// The template has places for the oldest pages, and the others get theirs.
engine::Object& Guide::placeOf(const std::string& page) {
  constexpr int overTheWindow = 100;
  for (size_t i = 0; i < right_->childCount(); ++i)
    if (const auto piece = right_->child(i).get<PrefabInstance>();
        piece && engine::sameButForCase(piece->_prefab, page))
      return right_->child(i);
  engine::Object& place = widget::addChild(*right_, page);
  PrefabInstance& piece = place.getOrAdd<PrefabInstance>();
  piece._prefab = page;
  piece._addDepth = overTheWindow;
  return place;
}

void Guide::leavePage() {
  waiting_.end();
  if (const auto page = std::exchange(page_, nullptr)) page->stopAll();
  if (const auto place = std::exchange(place_, nullptr)) place->setActive(false);
}

// --- the way out

void Guide::OnButton_btn_DirectMove() {
  if (!hasSelection_ || selectedIndex_ >= gridReuse_.size()) return;
  const Entry entry = gridReuse_[selectedIndex_];
  if (entry.naviType == Kind::URL_LINK || entry.naviType == Kind::URL_DIRECT_LINK) return openUrl(entry);
  const ITEM_GET_PLACE_INFO* place = tables()._itemGetPlaceInfoMap.find(entry.naviType);
  if (place == nullptr)
    return MLog::LogCritical("Invalide ITEM_GET_PLACE_INFO key:" + std::to_string(entry.naviType));
  if (DirectMoveManager::ProcessCanMove(DirectMoveManager::Move(place->type)))
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, place->ID, "");
}

void Guide::openUrl(const Entry& entry) {
  const std::string_view address = guide::urlOf(entry);
  if (address.empty())
    return engine::logError("The event guide's entry " + std::to_string(entry.id) + " has no web page");
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  util::OpenURL(std::string(address));
}

void Guide::OnButton_btn_close() {
  Close();
  if (isReceiveConnectReward_) spotAds().CheckSpotAds(SpotAdsCtrl::GET_CONNECT_REWARD, 1);
}

}  // namespace
