// Where master and admins run their guild: its members and their grades, who may join, invitations, and what
// is written about it.
#include "app/guild_manager.h"
#include "data/records/converted.h"
#include "data/tables/ui_define.h"
#include "guild/guild_texts.h"
#include "guild/management/member_cell.h"
#include "guild/management/write_arg.h"
#include "guild/shared/guild_news.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/guild_rights.h"
#include "net/messages/guild.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/grid.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace {

using Grade = GuildManager::Grade;

// The type changes nothing about the data; it decides which buttons Show offers. Members of the
// guild are the default, so search results have to be marked INVITE.
struct ManagedMember {
  enum class TYPE { MANAGE, INVITE };  // INVITE: found outside of the guild
  GuildUserInfo info;
  TYPE type = TYPE::MANAGE;
};

class ITEM_guild_manage_list : public ListRow<ManagedMember> {
 public:
  void Show(const ManagedMember& member) override;

  using Button = Bound<widget::Button>;
  // Public because the popup, not the row, attaches the actions in wire().
  Button add{this, "btns/btn_add"}, banish{this, "btns/btn_del"}, noBanish{this, "btns/btn_del_disable"},
      deleteAdmin{this, "btns/btn_admin_out"}, addAdmin{this, "btns/btn_admin"},
      changeMaster{this, "btns/btn_master"};

 private:
  MemberCell cell_{this};
  Bound<widget::Grid> gridBtn_{this, "btns"};
};
const TemplateClass<ITEM_guild_manage_list> row{"ITEM_guild_manage_list", "ITEM_GUILD_MANAGE_LIST"};

// Only plain members can be banished: the master has to take an admin's rights first.
void ITEM_guild_manage_list::Show(const ManagedMember& member) {
  cell_.show(member.info);
  const bool isMember = member.type == ManagedMember::TYPE::MANAGE;
  const int32_t grade = member.info.grade;
  // The player's own rights matter just for rows of the guild's members. A search result gets the
  // add button alone, whatever grade it carries.
  const bool leads = isMember && leadsGuild();
  const bool isMaster = isMember && isGuildMaster();
  const bool isUser = grade == Grade::GUILD_USER_USER, isAdmin = grade == Grade::GUILD_USER_ADMIN;
  const auto show = [](const Button& button, bool on) { button->object().setActive(on); };
  show(add, !isMember);
  // Master and admins alike can banish a plain member, while changing grades is left to the
  // master. An admin therefore sees no buttons on another admin's row.
  show(banish, leads && isUser);
  show(addAdmin, isMaster && isUser);
  show(deleteAdmin, isMaster && isAdmin);
  // Stands in for the banish button on an admin's row; a press merely explains why the admin can't
  // be removed yet.
  show(noBanish, isMaster && isAdmin);
  show(changeMaster, isMaster && isAdmin);
  // Comes after all the switching, so that the layout is made from the final set of visible
  // buttons.
  gridBtn_->reposition();
}

// Two tabs share one popup: the members with their grades and the join switch, and the invitations
// with the guild's texts. What is shown comes from the GuildManager, so actions send a request and
// then redraw from it.
class POPUP_guild_popup_manage : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  enum class State { MANAGE, INVITE };
  enum class About { notice, about };
  using Change = GuildManager::Answer (*)(const GuildUserInfo& member);

  void wire(ITEM_guild_manage_list& row);
  void RefreshManageInfo();
  void RefreshInvite();
  engine::Routine showMembers();
  engine::Routine reload();
  // These routines take the member by value: they wait for answers, and a reload in the meantime
  // can replace the list that a reference would point into.
  engine::Routine BanishUser(GuildUserInfo member);
  engine::Routine InviteUser(GuildUserInfo member);
  // Shared by the three grade buttons, which differ in question and request. The request is a
  // plain function pointer, so its lambda can't capture anything and gets the member as a
  // parameter.
  engine::Routine change(GuildUserInfo member, const char* question, Change send);
  engine::Routine OnButton_btn_toggle_join(bool flag);
  engine::Routine OnButton_btn_search();
  engine::Routine RefreshNoticeAbout();
  void OnButton_btn_write();
  void showJoin();

  Tabs<State> tabs_{this, {{State::MANAGE, "pivot/tab1"}, {State::INVITE, "pivot/tab2"}}};
  Tabs<About> texts_{
      this, {{About::notice, "pivot/tab2/on/btn_tab_notice"}, {About::about, "pivot/tab2/on/btn_tab_about"}}};
  Rows<ITEM_guild_manage_list> members_{this, "pivot/tab1/on/ScrollView",
                                        "Prefab/GUI/Guild/ITEM_GUILD_MANAGE_LIST"};
  Rows<ITEM_guild_manage_list> found_{this, "pivot/tab2/on/invite/pivotItem",
                                      "Prefab/GUI/Guild/ITEM_GUILD_MANAGE_LIST"};
  Bound<widget::Label> count_{this, "pivot/tab1/on/count"}, text_{this, "pivot/tab2/on/text"};
  Bound<widget::Texture> flag_{this, "pivot/tab1/on/national_flag/flag"};
  Bound<widget::Toggle> joinAllowed_{this, "pivot/tab1/on/join_on"},
      joinRefused_{this, "pivot/tab1/on/join_off"};
  Bound<widget::Button> rename_{this, "pivot/tab2/on/btn_change_guildname"},
      modify_{this, "pivot/tab2/on/btn_modify"}, search_{this, "pivot/tab2/on/invite/btn_search"};
  Bound<widget::TextInput> input_{this, "pivot/tab2/on/invite/Input"};
  Bound<widget::Toggle> byNickname_{this, "pivot/tab2/on/invite/ToggleNickName"};
  bool isAsked_ = false;  // the members were asked for since the popup has opened
};
const Popup<POPUP_guild_popup_manage> registered{"POPUP_guild_popup_manage"};

void POPUP_guild_popup_manage::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack({}, "pivot/btn_close");
  // Rows of both lists get the same actions, as Show has already settled which buttons can be
  // seen.
  members_.decorate = found_.decorate = [this](ITEM_guild_manage_list& row) { wire(row); };
  // Runs whenever a tab opens, which makes it the place where the content of each tab is
  // refreshed.
  tabs_.opened = [this](State state) {
    if (state == State::MANAGE)
      start(showMembers());
    else
      RefreshInvite();
  };
  // Reads the text from the guild at the moment of opening. RefreshNoticeAbout relies on this when
  // it opens the current tab again.
  texts_.opened = [this](About which) {
    const auto& own = guild()._ownerGuildInfo;
    if (!own) return text_->setText("");
    text_->setText(which == About::notice ? own->notice : own->about);
  };
  joinAllowed_->changed.set([this] { start(OnButton_btn_toggle_join(true)); }, this);
  joinRefused_->changed.set([this] { start(OnButton_btn_toggle_join(false)); }, this);
  search_->clicked.set([this] { start(OnButton_btn_search()); }, this);
  input_->submitted.set([this] { start(OnButton_btn_search()); }, this);
  modify_->clicked.set([this] { OnButton_btn_write(); }, this);
  rename_->clicked.set([this] { open({.popupType = PopupType::GUILD_POPUP_CHANGE_NAME}); }, this);
  rename_->object().setActive(isGuildMaster());
  input_->placeholder = text::of("guild_search_hint");
  input_->characterLimit = UIDefine::GuildUserNameMax;
  input_->setValue("");
  // Closes the popup when the player no longer leads the guild. This popup raises the signal
  // itself at the end of reload(), so handing over the leadership goes through this check, too.
  listen(guildChanged(), [this] {
    if (!leadsGuild()) Close();
  });
  // Comes last, because opening the tab runs the callback set above and starts to fill the list,
  // whose rows need their decoration.
  tabs_.open(State::MANAGE);
}

void POPUP_guild_popup_manage::wire(ITEM_guild_manage_list& row) {
  const auto does = [this](const Bound<widget::Button>& button, auto routine) {
    button->clicked.set([this, routine] { start(routine()); }, this);
  };
  // A copy, so that a press acts on the member the row showed when it was wired, even if the list
  // has changed since.
  const GuildUserInfo member = row.item().info;
  does(row.add, [this, member] { return InviteUser(member); });
  does(row.banish, [this, member] { return BanishUser(member); });
  does(row.addAdmin, [this, member] {
    return change(member, "GUILD_MANAGE_GRADE_ADMIN", [](const GuildUserInfo& one) {
      return guild().SendGuildUpdateUserGrade(one, Grade::GUILD_USER_ADMIN);
    });
  });
  does(row.deleteAdmin, [this, member] {
    return change(member, "GUILD_MANAGE_GRADE_NORMAL", [](const GuildUserInfo& one) {
      return guild().SendGuildUpdateUserGrade(one, Grade::GUILD_USER_USER);
    });
  });
  does(row.changeMaster, [this, member] {
    return change(member, "GUILD_MANAGE_GRADE_MASTER",
                  [](const GuildUserInfo& one) { return guild().SendGuildChangeMaster(one); });
  });
  row.noBanish->clicked.set([] { PopupManager::ShowToastID("GUILD_MANAGE_ADMIN_DELETE"); }, this);
}

// --- the members

// Those who are known are shown at once. They are asked for at the opening, and when the headquarters are just
// loading them: meanwhile there are none.
engine::Routine POPUP_guild_popup_manage::showMembers() {
  RefreshManageInfo();
  // The exchange sets the flag on every visit and returns its old value. The first visit gets
  // false and goes on to ask; later ones get true and stop here, unless the member list is empty.
  if (std::exchange(isAsked_, true) && !guild()._lstGuildUserInfo.empty()) co_return;
  co_await guild().SendGuildUserInfoList();
  RefreshManageInfo();
}

// The player's own rights may have changed, too.
engine::Routine POPUP_guild_popup_manage::reload() {
  // The results aren't checked: after a failure the view is redrawn from what the manager has. The
  // signal goes out last, so listeners see the guild, the player's grade and the members as they
  // are after all three requests.
  co_await guild().SendOwnerGuildInfo();
  co_await guild().SendOwnerInfo();
  co_await guild().SendGuildUserInfoList();
  rename_->object().setActive(isGuildMaster());
  RefreshManageInfo();
  guildChanged()();
}

void POPUP_guild_popup_manage::RefreshManageInfo() {
  std::vector<ManagedMember> members;
  for (const GuildUserInfo& one : guild()._lstGuildUserInfo) members.push_back({one});
  members_.update(std::move(members));
  const auto& own = guild()._ownerGuildInfo;
  // Without a guild the member rows are still updated, but count, flag and join switch keep what
  // they showed.
  if (!own) return;
  // The current number is that of the loaded list, so it agrees with the rows on display; the
  // maximum comes from the guild.
  count_->setText(memberCountText(std::ssize(guild()._lstGuildUserInfo), own->user_count_max));
  util::SetNationalFlag(flag_, own->mcc);
  showJoin();
}

engine::Routine POPUP_guild_popup_manage::change(GuildUserInfo member, const char* question, Change send) {
  if (!co_await confirm(text::of(question, member.nickname))) co_return;
  if (co_await send(member)) PopupManager::ShowToastID("GUILD_MANAGE_GRADE_SUCCESS");
  co_await reload();  // after a refusal, too: the member may have left
}

engine::Routine POPUP_guild_popup_manage::BanishUser(GuildUserInfo member) {
  if (!co_await confirm(text::of("GUILD_MANAGE_DELETE", member.nickname))) co_return;
  // The outcome isn't looked at here. The reload that follows shows whether the member is gone,
  // and it is needed after a refusal as well.
  co_await reply<P_GC_BANISH_GUILD>(
      NetworkProcess::Send_CG_BANISH_GUILD(member.account_seq, member.nickname));
  co_await reload();
}

// Sets the two toggles to opposite values, so exactly one is on. Without a guild the refusing one
// is.
void POPUP_guild_popup_manage::showJoin() {
  const bool isAllowed = guild()._ownerGuildInfo && guild()._ownerGuildInfo->join_flag;
  joinAllowed_->setValue(isAllowed, false);
  joinRefused_->setValue(!isAllowed, false);
}

// The switch shows what the guild has, so a failure puts it back.
engine::Routine POPUP_guild_popup_manage::OnButton_btn_toggle_join(bool flag) {
  // The toggles may report a choice that the guild already has. That sends no request and just
  // sets both of them again.
  if (!guild()._ownerGuildInfo || guild()._ownerGuildInfo->join_flag == flag) co_return showJoin();
  const bool isChanged = co_await guild().SendGuildUpdateJoinFlag(flag);
  // The guild is tested once more, since it may be gone after the wait. Its flag changes on
  // success alone, so showJoin() returns to the old choice after a failure.
  if (isChanged && guild()._ownerGuildInfo) guild()._ownerGuildInfo->join_flag = flag;
  showJoin();
}

// --- invitations, and what is written about the guild

void POPUP_guild_popup_manage::RefreshInvite() { texts_.open(About::notice); }

engine::Routine POPUP_guild_popup_manage::InviteUser(GuildUserInfo member) {
  // Someone who already has a guild gets a message instead of the question, and no request is
  // sent.
  if (member.guild_seq > 0) {
    open({.message = text::of("GUILD_MANAGE_INVITE_FAIL_ALREADY_HAS_GUILD")});
    co_return;
  }
  // The order matters: the invitation is sent after the player agrees, and the toast appears when
  // the request has succeeded, too.
  if (co_await confirm(text::of("GUILD_MANAGE_INVITE_MSG", member.nickname)) &&
      co_await guild().SendGuildInvite(member.account_seq))
    PopupManager::ShowToastID("GUILD_MANAGE_INVITE_MSG2", {member.nickname});
}

engine::Routine POPUP_guild_popup_manage::OnButton_btn_search() {
  const std::string typed = data::trimmed(input_->value());
  if (typed.empty()) co_return;
  // The toggle decides whether the typed text is searched as a nickname or through the other
  // request.
  const bool isAnswered = byNickname_->value() ? co_await guild().SendGuildUserSearchInfoByNick(typed)
                                               : co_await guild().SendGuildUserSearchInfo(typed);
  if (!isAnswered) co_return;  // the text is still there for another try
  input_->setValue("");
  const auto& found = guild()._searchResultInviteGuildUserInfo;
  // A player can be found and still not be shown, if their friend_search_flag is off.
  const bool isShown = found && found->friend_search_flag;
  // The list is replaced in every case, so an earlier result doesn't stay beside the message for a
  // new search. It holds one row for a player who may be shown and none otherwise.
  found_.set(isShown ? std::vector{ManagedMember{*found, ManagedMember::TYPE::INVITE}}
                     : std::vector<ManagedMember>());
  if (!found)
    open({.message = text::of("r_account_error_1")});
  else if (!isShown)
    PopupManager::ShowToastID("FRIEND_SEARCH_REJECTED");
}

void POPUP_guild_popup_manage::OnButton_btn_write() {
  // The tab that is open decides which text is edited, so notice and about share one button.
  open({.popupType = PopupType::GUILD_POPUP_WRITE,
        .arg = texts_.isOpen(About::notice) ? GuildWriting::NOTICE : GuildWriting::ABOUT,
        .okAction = [this] { start(RefreshNoticeAbout()); }});
}

engine::Routine POPUP_guild_popup_manage::RefreshNoticeAbout() {
  // The texts are read from the guild's record, so it is loaded again before the open tab is
  // opened once more to show the new text.
  co_await guild().SendOwnerGuildInfo();
  guildChanged()();
  texts_.open(texts_.current());
}

}  // namespace
