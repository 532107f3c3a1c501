// Where a player without a guild finds one, or founds one.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/remembered.h"
#include "core/list_ex.h"
#include "data/records/define.h"
#include "data/tables/ui_define.h"
#include "guild/founding/founding_window.h"
#include "guild/founding/guild_panel.h"
#include "guild/founding/guild_row.h"
#include "guild/shared/guild_events.h"
#include "guild/shared/guild_search.h"
#include "items/reward_toasts.h"
#include "net/messages/guild.h"
#include "session/disconnected.h"
#include "ui/empty_mark.h"
#include "ui/guide_ctrl.h"
#include "ui/kit.h"
#include "ui/present_screen.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/wait_lock.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace {

constexpr const char* rowTemplate = "Prefab/GUI/Guild/ITEM_GUILD_LIST";
constexpr int32_t invitations = Define::GUILD_USER_EVENT::GUILD_USER_INVATE;

class GUIguild_create : public UIRootEx {
 public:
  void Initialize() override;
  void CloseCreatePopup() { founding().Close(); }

 private:
  enum class State { RECOMMEND = 1, INVITE, SEARCH };

  void showTab(State state);
  engine::Routine loadRecommended();
  void showRecommended();
  void RefreshInviteAlert() { goInviteAlert_->setActive(guildEvents().GetEventCount(invitations) > 0); }
  void invitationsChanged();
  void showInvitations();
  engine::Routine showInviting(USER_GUILD_EVENT_INFO invitation);
  engine::Routine search();
  void showFound(const std::optional<GuildInfo>& found);
  void select(Rows<ITEM_guild_list>& list, int64_t guildSeq);

  GUIguild_createRight& details() { return right_->getOrAdd<GUIguild_createRight>(); }
  GUIguild_create_popup_create& founding() { return window_->getOrAdd<GUIguild_create_popup_create>(); }

  Tabs<State> tabs_{this,
                    {{State::RECOMMEND, "Anchor/Left/tab/btn_tab_recommend"},
                     {State::INVITE, "Anchor/Left/tab/btn_tab_invite"},
                     {State::SEARCH, "Anchor/Left/tab/btn_tab_search"}}};
  Rows<ITEM_guild_list> recommended_{this, "Anchor/Left/tab/btn_tab_recommend/on/recommend/ScrollView",
                                     rowTemplate},
      inviting_{this, "Anchor/Left/tab/btn_tab_invite/on/invite/ScrollView", rowTemplate};
  items::Part refresh_{this, "Anchor/Left/tab/btn_tab_recommend/on/recommend/title/btn_refresh"},
      refuseAll_{this, "Anchor/Left/tab/btn_tab_invite/on/invite/title/btn_allX"},
      inviteTitle_{this, "Anchor/Left/tab/btn_tab_invite/on/invite/title"},
      noneInvite_{this, "Anchor/Left/tab/btn_tab_invite/on/invite/empty"},
      found_{this, "Anchor/Left/tab/btn_tab_search/on/search/pivotItem"},
      goInviteAlert_{this, "Anchor/Left/tab/btn_tab_invite/ico_new"}, right_{this, "Anchor/right"},
      window_{this, "Anchor/pop_create"};
  Bound<widget::Label> noneRecommended_{this, "Anchor/Left/tab/btn_tab_recommend/on/recommend/empty/label"};
  Bound<widget::Toggle> byGuild_{this, "Anchor/Left/tab/btn_tab_search/on/search/search/ToggleGuildName"};
  Bound<widget::TextInput> input_{this, "Anchor/Left/tab/btn_tab_search/on/search/search/Input"};
  Bound<widget::Button> search_{this, "Anchor/Left/tab/btn_tab_search/on/search/search/btn_search"};
  Bound<GuideCtrl> guide_{this, "Anchor/Guide"};
  items::Part guideButton_{this, "AnchorTopLeft/btn_guide"};
  bool isListed_ = false;  // the invitations have come
};
const TemplateClass<GUIguild_create> screen{"GUIguild_create", "GUILD_CREATE_UI_ROOT"};

void GUIguild_create::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  window_->setActive(false);
  details().Initialize([this] { founding().Initialize(); });
  guide_->Init([] { return int32_t(EContent::GuildCreate); }, object(), &*guideButton_);

  tabs_.opened = [this](State state) { showTab(state); };
  recommended_.tapped = [this](const GuildChoice& choice) {
    select(recommended_, choice.guild.guild_seq);
    details().Refresh(choice.guild);
  };
  inviting_.tapped = [this](const GuildChoice& choice) {
    start(showInviting(*choice.invitation), "showInviting");
  };
  inviting_.decorate = [this](ITEM_guild_list& row) {
    items::onTap(*row.refuse, *this, [this, from = row.item().guild.guild_seq] {
      guildEvents().drop(from, invitations);
      invitationsChanged();
    });
  };
  items::onTap(*refresh_, *this, [this] {
    if (!guild()._lstGuildRecommend.empty()) return showRecommended();
    start(loadRecommended(), "loadRecommended");
  });
  items::onTap(*refuseAll_, *this, [this] {
    NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(-1);
    guildEvents()._lstGuildEventInfo.clear();
    invitationsChanged();
  });
  input_->placeholder = text::of("guild_find_hint");
  input_->setValue("");
  const auto ask = [this] { start(search(), "search"); };
  search_->clicked.set(ask, this);
  input_->submitted.set(ask, this);
  isListed_ = false;
  EmptyMark::of(*noneInvite_).isKnown = [self = engine::Ref<GUIguild_create>(this)] {
    return self && self->isListed_;
  };
  listen(guildEvents().OnFinish_GC_USER_GUILD_EVENT_LIST, [this] {
    isListed_ = true;
    invitationsChanged();
  });

  RefreshInviteAlert();
  tabs_.open(State::RECOMMEND);
  util::ShowGuildSkinAlert();
  guide_->Show();
}

void GUIguild_create::showTab(State state) {
  details().isForInvited = state == State::INVITE;
  details().Refresh({});
  if (state == State::RECOMMEND) start(loadRecommended(), "loadRecommended");
  if (state == State::INVITE) {
    inviting_.set({});
    showInvitations();
  }
  if (state == State::SEARCH) found_->setActive(false);
}

void GUIguild_create::select(Rows<ITEM_guild_list>& list, int64_t guildSeq) {
  std::vector<GuildChoice> choices = list.all();
  for (GuildChoice& one : choices) one.isSelected = one.guild.guild_seq == guildSeq;
  list.update(std::move(choices));
}

// --- recommended

engine::Routine GUIguild_create::loadRecommended() {
  recommended_.set({});
  noneRecommended_->setText(text::of("loading"));
  const bool isLoaded = co_await guild().SendGuildRecommendList();
  noneRecommended_->setText(text::of(isLoaded ? "guild_none_recommended" : "guild_list_unread"));
  if (tabs_.isOpen(State::RECOMMEND)) showRecommended();
}

void GUIguild_create::showRecommended() {
  auto& all = guild()._lstGuildRecommend;
  ListEx::Shuffle(all);
  std::vector<GuildChoice> shown(std::min<size_t>(all.size(), UIDefine::GuildDisplayMax));
  for (size_t i = 0; i < shown.size(); ++i) shown[i].guild = all[i];
  recommended_.set(std::move(shown));
  details().Refresh({});
}

// --- invitations

void GUIguild_create::invitationsChanged() {
  RefreshInviteAlert();
  if (tabs_.isOpen(State::INVITE)) showInvitations();
}

// There may be many pages of them, so what the player has chosen meanwhile stays.
void GUIguild_create::showInvitations() {
  int64_t chosen = 0;
  for (const GuildChoice& one : inviting_.all())
    if (one.isSelected) chosen = one.invitation->seq;
  std::vector<GuildChoice> shown;
  for (const USER_GUILD_EVENT_INFO& event : guildEvents().GetEventList(invitations)) {
    if (shown.size() >= UIDefine::GuildDisplayMax) break;
    GuildChoice& choice = shown.emplace_back();
    choice.guild.guild_seq = event.guildSeq;
    choice.guild.guildname = event.guildName.str();
    choice.guild.mcc = event.mcc;
    choice.invitation = event;
    choice.isSelected = event.seq == chosen;
  }
  inviteTitle_->setActive(!shown.empty());
  if (std::ranges::none_of(shown, &GuildChoice::isSelected)) details().Refresh({});
  inviting_.update(std::move(shown));
}

engine::Routine GUIguild_create::showInviting(USER_GUILD_EVENT_INFO invitation) {
  select(inviting_, invitation.guildSeq);
  details().Refresh({});
  std::optional<GuildInfo> info = co_await guild().SendGuildInfo(invitation.guildSeq);
  if (!tabs_.isOpen(State::INVITE) || connection()._showDisconnectPopup) co_return;
  if (!info) co_return PopupManager::ShowToastID("ERROR_INVALID_GUILDKEY");
  info->inviteeventSeq = invitation.seq;
  details().Refresh(std::move(info));
}

// --- searching

engine::Routine GUIguild_create::search() {
  if (!co_await searchGuild(input_->value(), byGuild_->value())) co_return;
  if (!tabs_.isOpen(State::SEARCH) || connection()._showDisconnectPopup) co_return;
  const auto& found = guild()._searchResultGuildInfo;
  found_->setActive(found.has_value());
  details().Refresh(found);
  if (found) items::placed<ITEM_guild_list>(*found_, rowTemplate).Show({.guild = *found, .isSelected = true});
}

// --- the scene

// Without the guild's record the headquarters could show nothing, so the lobby is opened. It loads the record
// again.
void enterGuild() {
  guild().SendGetGuildSkinMissionReward(false);  // replaces what is known of an earlier guild
  global().ChangeScene(guild()._ownerGuildInfo ? SCENE::SCENE_GUILD_AGIT : SCENE::SCENE_LOBBY);
}

// The guild service may hear of a founder or new member some seconds after the game server.
engine::Task<bool> loadNewGuild() {
  const WaitLock lock;
  for (int triesLeft = 3; triesLeft > 0; --triesLeft) {
    if (co_await guild().SendOwnerGuildInfo()) co_return true;
    co_await engine::seconds(2);
  }
  co_return false;
}

engine::Routine joined(P_GC_JOIN_GUILD reply) {
  PopupManager::ShowToastID("GUILD_JOIN_COMPLETE", {reply.guildName});
  co_await loadNewGuild();
  if (connection()._showDisconnectPopup) co_return;
  // To a new member, the skin that the guild wears is no news.
  if (const auto& own = guild()._ownerGuildInfo) remembered::guildLookAnnounced.set(own->equip_skin_id);
  enterGuild();
}

// The guild exists by now, so whatever fails here must not keep its founder outside.
engine::Routine founded(P_GC_CREATE_GUILD reply) {
  if (auto* const shown = presentScreen<GUIguild_create>()) shown->CloseCreatePopup();
  if (co_await loadNewGuild()) {
    co_await guild().SendGuildNoticeWrite(text::of("guild_notice_default"));
    if (connection()._showDisconnectPopup) co_return;
    co_await guild().SendGuildAboutWrite(text::of("guild_notice_touch_2"));
    if (connection()._showDisconnectPopup) co_return;
    co_await guild().SendOwnerGuildInfo();
  }
  if (connection()._showDisconnectPopup) co_return;
  PopupManager::ShowToastID("GUILD_CREATE_COMPLETE", {reply.guildName});
  enterGuild();
}

struct GuildCreateSceneMessage : SceneMessageEx {
  void Initialize() override {
    on<P_GC_JOIN_GUILD>(*this, joined);
    on<P_GC_CREATE_GUILD>(*this, founded);
    guildEvents()._lstGuildEventInfo.clear();
    SceneMessageEx::Initialize();
    guild().SendGuildSchedule(false);
    NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(0);
    Entry();
  }
};
const Scene<GuildCreateSceneMessage> scene{SCENE::SCENE_GUILD_CREATE, "GUIguild_create",
                                           "Prefab/GUILD_CREATE_UI_ROOT"};

}  // namespace
