// The guild's board: what has happened to it, and what its members write.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/converted.h"
#include "data/tables/ui_define.h"
#include "guild/guild_texts.h"
#include "guild/management/member_cell.h"
#include "guild/management/write_arg.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/text_input.h"

namespace {

std::string ago(int64_t time) {
  // A time slightly ahead of now() counts as just now: three seconds in the future would give -3,
  // which becomes 0. The argument has to be in the same unit as now().
  const int64_t seconds = std::max<int64_t>(0, now() - time);
  return text::of("guild_time_ago", strings().TimeToStrDayOrHourMin(seconds));
}

// Holds copies of the post and its author, so a row doesn't depend on the manager's lists, which
// can be reloaded while the board is open.
struct Post {
  GuildBoardInfo info;
  GuildUserInfo author;
};

class ITEM_guild_board_list : public ListRow<Post> {
 public:
  void Show(const Post& post) override {
    cell_.show(post.author);
    time_->setText(ago(post.info.dateTime));
    text_->setText(post.info.comment);
  }

 private:
  MemberCell cell_{this};
  Bound<widget::Label> time_{this, "lblConnectTime"}, text_{this, "text"};
};
const TemplateClass<ITEM_guild_board_list> boardRow{"ITEM_guild_board_list", "GUILD_POPUP_BOARD_LIST"};

class ITEM_guild_history_list : public ListRow<GuildHistoryInfo> {
 public:
  // Refresh has already taken out the events that have no message, so no blank rows arrive here.
  void Show(const GuildHistoryInfo& event) override {
    time_->setText(ago(event.dateTime));
    text_->setText(GetGuildHistoryMessage(event));
  }

 private:
  Bound<widget::Label> time_{this, "time_01"}, text_{this, "label_01"};
};
const TemplateClass<ITEM_guild_history_list> historyRow{"ITEM_guild_history_list", "ITEM_GUILD_HISTORY_LIST"};

// Shows history and posts side by side. load() asks for both once at the opening; Refresh() draws
// from the lists that the manager keeps, and is also what runs after the player has written
// something.
class POPUP_guild_popup_board : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "guild_board/btn_close");
    goBtnWrite_->clicked.set(
        [this] {
          // Refresh doesn't request the posts again; it draws what the manager's list holds by
          // then.
          open({.popupType = PopupType::GUILD_POPUP_WRITE, .arg = GuildWriting::BOARD, .okAction = [this] {
                  start(Refresh());
                }});
        },
        this);
    start(load());
  }

 private:
  // The two requests run one after the other, and the posts are asked for even if the history has
  // failed. One message covers a failure of either or both.
  engine::Routine load() {
    const bool hasHistory = co_await guild().SendGuildHistory(false);
    const bool hasPosts = co_await guild().SendGuildBoardList(false);
    // The board counts as seen once its posts have arrived; after a failure the mark is left as it
    // was.
    if (hasPosts) guild().markBoardSeen();
    if (!hasHistory || !hasPosts) PopupManager::ShowToastID("GUILD_BOARD_UNREAD");
    // Runs after failures, too, so that whatever the manager already holds is still shown.
    start(Refresh());
  }

  // Posts of those who have left the guild are dropped. The headquarters load the members again whenever one
  // comes in, and meanwhile there are none.
  engine::Routine Refresh() {
    // Authors are looked up among the members, so an empty member list has to be filled before the
    // posts can be matched.
    if (guild()._lstGuildUserInfo.empty()) co_await guild().SendGuildUserInfoList(false);
    // If the members still can't be had, no author would be found and this would wipe every post.
    // Skipping it keeps them in the manager for a later refresh, although the loop below shows
    // none this time.
    if (!guild()._lstGuildUserInfo.empty())
      std::erase_if(guild()._lstGuildBoardInfo,
                    [](const GuildBoardInfo& post) { return !guild().GetGuildUserInfo(post.userKey); });
    std::vector<Post> posts;
    for (const GuildBoardInfo& one : guild()._lstGuildBoardInfo)
      if (const GuildUserInfo* author = guild().GetGuildUserInfo(one.userKey))
        posts.push_back({one, *author});
    // Removes events without a text from the manager's own list, not from a copy, so they are gone
    // for other readers of that list as well.
    std::erase_if(guild()._lstGuildHistoryInfo,
                  [](const GuildHistoryInfo& event) { return GetGuildHistoryMessage(event).empty(); });
    history_.set(guild()._lstGuildHistoryInfo);
    board_.set(std::move(posts));
  }

  Rows<ITEM_guild_history_list> history_{this, "history_popup/list_box/ScrollView",
                                         "Prefab/GUI/Guild/ITEM_GUILD_HISTORY_LIST"};
  Rows<ITEM_guild_board_list> board_{this, "guild_board/list_box/ScrollView",
                                     "Prefab/GUI/Guild/GUILD_POPUP_BOARD_LIST"};
  Bound<widget::Button> goBtnWrite_{this, "guild_board/btn_write"};
};
const Popup<POPUP_guild_popup_board> board{"POPUP_guild_popup_board"};

// --- writing

class POPUP_guild_popup_write : public PopupWith<GuildWriting> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "pivot/btn_cancel");
    input_->characterLimit = UIDefine::GuildBoardMaxLen;
    ok_->clicked.set([this] { start(OnSubmit()); }, this);
    SetInfo();
  }

 private:
  void SetInfo() {
    // Indexed by the value of the argument, so the titles must stand in the order of GuildWriting;
    // a new kind of text needs an entry here and a case in send().
    constexpr const char* titles[] = {"GUILD_WRITE_TITLE_BOARD", "GUILD_WRITE_TITLE_NOTICE",
                                      "GUILD_WRITE_TITLE_ABOUT"};
    const auto& own = guild()._ownerGuildInfo;
    lblTitle_->setText(text::of(titles[static_cast<int>(arg())]));
    nick_->setText(global().OwnerInfo.nickName);
    // The player's name is shown just for a post on the board, not for the notice or the about
    // text.
    nick_->object().setActive(arg() == GuildWriting::BOARD);
    // Stays empty for a board post and when no guild is loaded. An empty notice is replaced by the
    // default text, which the player can then edit; an empty about text stays empty.
    std::string before;
    if (own && arg() == GuildWriting::NOTICE)
      before = own->notice.empty() ? text::of("GUILD_DEFAULT_NOTICE") : own->notice;
    if (own && arg() == GuildWriting::ABOUT) before = own->about;
    input_->setValue(before);
  }

  // Picks the request by the kind of text. The board is the default case, so any kind without a
  // case of its own would be posted there.
  GuildManager::Answer send(const std::string& written) {
    switch (arg()) {
      case GuildWriting::NOTICE:
        return guild().SendGuildNoticeWrite(written);
      case GuildWriting::ABOUT:
        return guild().SendGuildAboutWrite(written);
      default:
        return guild().SendGuildBoardWrite(written);
    }
  }

  // After a failure the text is still there for another try.
  engine::Routine OnSubmit() {
    // Trimming comes before the test for emptiness, so a text of spaces alone is refused. This
    // copy is what gets sent, whatever is typed while the answer is awaited.
    const std::string written = data::trimmed(input_->value());
    if (isSending_) co_return;
    if (written.empty()) co_return PopupManager::ShowToastID("GUILD_WRITE_EMPTY");
    // The filter gives back the word it objects to, and an empty result lets the text pass. The
    // toast names that word.
    if (const std::string word = strings().FilterChatting(written, false); !word.empty())
      co_return PopupManager::ShowToastID("ERROR_FILTER_STRING", {word});
    // Makes a second press return early while the answer is pending, so one text isn't sent twice.
    // It is cleared after success and failure alike, or the button would stay dead after a
    // refusal.
    isSending_ = true;
    const bool isWritten = co_await send(written);
    isSending_ = false;
    if (isWritten) Accept();
  }

  Bound<widget::Label> lblTitle_{this, "pivot/tit"}, nick_{this, "pivot/label"};
  Bound<widget::TextInput> input_{this, "pivot/Input"};
  Bound<widget::Button> ok_{this, "pivot/btn_ok"};
  bool isSending_ = false;
};
const Popup<POPUP_guild_popup_write> write{"POPUP_guild_popup_write"};

}  // namespace
