// The three best guilds of the last raid season, with their three best members.
#include "app/schedules.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "net/web/web_network_mgr.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

struct BestRaidUserInfo {
  std::string _nickName;
  int64_t _raidRank = 0, _raidPoint = 0;
  void ParseJson(data::JsonNode node) {
    node.read("nickname", _nickName), node.read("rank", _raidRank), node.read("raidPoint", _raidPoint);
  }
};

struct BestRaidGuildInfo {
  int64_t _guildSeq = 0, _guildRank = 0, _guildRaidPoint = 0;
  std::string _guildName;
  int32_t _guildMcc = 0;
  std::vector<BestRaidUserInfo> _listUser;
  void ParseJson(data::JsonNode node) {
    node.read("guildSeq", _guildSeq), node.read("rank", _guildRank), node.read("raidPoint", _guildRaidPoint);
    node.read("guildname", _guildName), node.read("mcc", _guildMcc), node.read("userList", _listUser);
    if (_listUser.size() > 3) _listUser.resize(3);
  }
};

struct PacketReceiveGuildRaidBestList : BaseGuildReceivePacket {
  std::vector<BestRaidGuildInfo> _bestInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstUserInfo", _bestInfo);
    if (_bestInfo.size() > 3) _bestInfo.resize(3);
  }
};

struct PacketSendGuildRaidBestList : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildRaidBestList;
  explicit PacketSendGuildRaidBestList(int32_t season)
      : BaseGuildSendPacket(SendType::GuildRaidBestList), season(season) {}
  int32_t season;
  void fields(auto&& f) { FIELDS(season); }
};

class ITEM_guild_raid_best_guild_info : public ListRow<BestRaidGuildInfo> {
 public:
  void Show(const BestRaidGuildInfo& info) override {
    for (size_t i = 0; i < medals_.size(); ++i) (*medals_[i])->setActive(info._guildRank == int64_t(i) + 1);
    util::SetNationalFlag(flag_, info._guildMcc);
    name_->setText(info._guildName);
    point_->setText(StringManager::GetStringFromMoney(info._guildRaidPoint));
    for (size_t i = 0; i < nicks_.size(); ++i) {
      const auto member = std::ranges::find(info._listUser, int64_t(i) + 1, &BestRaidUserInfo::_raidRank);
      const bool isThere = member != info._listUser.end();
      nicks_[i]->setText(isThere && !member->_nickName.empty() ? member->_nickName : "-");
      points_[i]->setText(isThere && member->_raidPoint > 0 ? StringManager::GetStringFromMoney(member->_raidPoint)
                                                            : "-");
    }
  }

 private:
  Part first_{this, "first"}, second_{this, "second"}, third_{this, "third"};
  std::array<const Part*, 3> medals_{&first_, &second_, &third_};
  Bound<widget::Texture> flag_{this, "guild_info/national_flag/flag"};
  Label name_{this, "guild_info/lb_guild_name"}, point_{this, "guild_info/raid_point/lb_guild_Point"};
  BoundList<widget::Label> nicks_{this, "top_member_list/top_member_list_{1..3}/nick"},
      points_{this, "top_member_list/top_member_list_{1..3}/point"};
};
const TemplateClass<ITEM_guild_raid_best_guild_info> row{"ITEM_guild_raid_best_guild_info",
                                                         "GUILD_RAID_BEST_GUILD_INFO_LIST"};

class POPUP_guild_raid_best_guild_info : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    if (schedules().UserGuildRaidSchedule.season > 0) start(SendGuildRaidBestList());
  }

 private:
  engine::Routine SendGuildRaidBestList() {
    const auto reply = co_await web::send(
        PacketSendGuildRaidBestList{schedules().UserGuildRaidSchedule.season - 1}, web::locked);
    if (!reply) co_return;
    std::vector<BestRaidGuildInfo> guilds = reply->_bestInfo;
    std::ranges::stable_sort(guilds, {}, &BestRaidGuildInfo::_guildRank);
    guilds_.set(std::move(guilds));
  }

  Rows<ITEM_guild_raid_best_guild_info> guilds_{this, "reward/Scroll View", "Prefab/GUILD_RAID_BEST_GUILD_INFO_LIST"};
};
const Popup<POPUP_guild_raid_best_guild_info> popup{"POPUP_guild_raid_best_guild_info"};

}  // namespace
