// The members of the player's guild, and those of any other.
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/member_order.h"
#include "core/sound_manager.h"
#include "core/tomorrow.h"
#include "guild/management/member_cell.h"
#include "net/web/web_network_mgr.h"
#include "rules/guild_rewards.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"

namespace {

// --- the own guild

class ITEM_guild_member_list : public ListRow<GuildUserInfo> {
 public:
  void Show(const GuildUserInfo& member) override {
    cell_.show(member);
    goStamp_->setActive(hasCheckedInToday(member));
    lblDonation_->setText(
        text::of("guild_member_donation", StringManager::GetStringThousandMarking(member.donate_point)));
  }

 private:
  MemberCell cell_{this};
  Bound<widget::Label> lblDonation_{this, "lv_name/donate_point"};
  Bound<engine::Object> goStamp_{this, "stamp"};
};
const TemplateClass<ITEM_guild_member_list> ownRow{"ITEM_guild_member_list", "GUILD_MEMBER_LIST"};

class POPUP_agit_member_popup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (guild()._lstGuildUserInfo.empty())
      start(load());
    else
      show();
    listen(engine::changesOf(tomorrow), [this] { rows_.refresh(); });  // nobody has checked in yet
    SoundManager::SimplePlay("Sound/Voice_Lobby_GuildMate", false);
  }

 private:
  // The headquarters ask for the members again whenever one comes in; until then there are none.
  engine::Routine load() {
    co_await guild().SendGuildUserInfoList();
    show();
  }
  void show() {
    std::vector<GuildUserInfo> members = membersByPresence();
    if (const auto& own = guild()._ownerGuildInfo)
      mllTitle_->setText(text::of("guild_member_title", members.size(), own->user_count_max));
    rows_.set(std::move(members));
  }

  Bound<widget::Label> mllTitle_{this, "pivot/title_area/Label"};
  Rows<ITEM_guild_member_list> rows_{this, "pivot/ScrollView", "Prefab/GUI/Guild/GUILD_MEMBER_LIST"};
};
const Popup<POPUP_agit_member_popup> ownGuild{"POPUP_agit_member_popup"};

// --- any guild

struct PacketReceiveMembers : BaseGuildReceivePacket {
  std::vector<GuildUserInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstGuildUserInfo", lstItem);
  }
};

// GuildManager has a request of its own, whose reply replaces the members of the player's guild.
struct PacketSendMembers : BaseGuildSendPacket {
  using Reply = PacketReceiveMembers;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

class ITEM_guild_member_short_list : public ListRow<GuildUserInfo> {
 public:
  // When members were last online is shown only to their own guild.
  void Show(const GuildUserInfo& member) override { cell.show(member, false); }
  MemberCell cell{this};
};
const TemplateClass<ITEM_guild_member_short_list> shortRow{"ITEM_guild_member_short_list",
                                                           "ITEM_GUILD_MEMBER_SHORT_LIST"};

class POPUP_guild_popup_user_info : public PopupWith<GuildInfo> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    name_->setText(arg().guildname);
    rows_.decorate = [this](ITEM_guild_member_short_list& row) {
      row.cell.onTap([this](int64_t userKey) {
        PopupManager::CloseAndShowPopupEx(&object(),
                                          {.popupType = PopupType::USER_INFO, .arg = UserInfoArg{userKey}});
      });
    };
    start(load());
  }

 private:
  engine::Routine load() {
    const auto reply = co_await web::send(
        PacketSendMembers{SendType::GuildUserInfoList, global().account_Seq, arg().guild_seq}, web::locked);
    if (!reply) co_return;
    auto members = reply->lstItem;
    std::ranges::sort(members, {}, [](const GuildUserInfo& one) {
      return std::tuple(!guild().IsJoinThisWeekRankOtherGuild(one), -one.week_rankpoint, one.seq);
    });
    for (const GuildUserInfo& one : members) {
      FriendManager::instance().UpdateUserPic(util::MakeUserPicInfo(one));
      guild()._dicCachedGuildUserInfo[one.account_seq] = one;
    }
    rows_.set(std::move(members));
  }

  Bound<widget::Label> name_{this, "title/Label"};
  Rows<ITEM_guild_member_short_list> rows_{this, "member_point/ScrollView",
                                           "Prefab/GUI/Guild/ITEM_GUILD_MEMBER_SHORT_LIST"};
};
const Popup<POPUP_guild_popup_user_info> anyGuild{"POPUP_guild_popup_user_info"};

}  // namespace
