#include "start/ingame_loading.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "core/localised_sprites.h"
#include "core/mlog.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/object.h"
#include "items/characters/large_portrait.h"
#include "items/dice_rows/dice_holes.h"
#include "items/player_display.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "start/loading_tips.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/texture.h"

namespace {

using TipType = LOADING_TIP_INFO_TYPE;
using engine::Object;
using widget::Label;
using widget::Texture;

// A place for one of last week's best three players or guilds.
class RankItem : public engine::Component {
 public:
  void SetUserRankInfo(const UserInfo& user, int32_t type) {
    show(type, user.nickname, util::guildNameOf(user), user.rankpoint);
    util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_},
                                     user.mcc, user.pin);
  }
  void SetGuildRankInfo(const GuildInfo& guild) {
    show(TipType::GUILD_RANK, guild.guildname, "", guild.week_rankpoint);
    util::SetNationalFlag(texNationalFlag_, guild.mcc);
  }

 private:
  void show(int32_t type, std::string_view name, std::string_view guild, int64_t points) {
    goGradeSeason_->setActive(type == TipType::SEASON_RANK);
    goGradeAsset_->setActive(type == TipType::ASSET_RANK);
    goGradeGuild_->setActive(type == TipType::GUILD_RANK);
    lblName_->setText(name);
    lblGuildName_->setText(guild);
    lblPoint_->setText(StringManager::GetStringFromMoney(points));
  }

  Bound<Object> goNationalFlag_{this, "national_flag"}, goPinButton_{this, "pin_button"};
  Bound<Texture> texNationalFlag_{this, "national_flag/flag"}, texPinButton_{this, "pin_button/pin_icon"};
  Bound<Label> lblName_{this, "name"}, lblGuildName_{this, "guild_name"}, lblPoint_{this, "label_point"};
  Bound<Object> goGradeSeason_{this, "grade/grade_season"}, goGradeAsset_{this, "grade/grade_asset"};
  Bound<Object> goGradeGuild_{this, "grade/grade_guild"};
};
const TemplateClass<RankItem> rankRow{"IngameLoading.RankItem", "LOADING_RANK_ROW"};

// A place for one of the ladder's best three players, with the items they play.
class RankerPanel : public engine::Component {
 public:
  void Show(const LadderRanker& ranker) {
    constexpr int figureDepth = 7;
    title_->setText(text::of("b1275") + " " + std::to_string(ranker.ladderSeason));
    name_->setText(ranker.nickName);
    guild_->setText(ranker.guildName);
    gold_->setActive(ranker.rank == 1);
    silver_->setActive(ranker.rank == 2);
    bronze_->setActive(ranker.rank == 3);
    GUICharacterLargePrefab::Create(ranker.character, *figure_, figureDepth);
    if (const auto* dice = tables().GetItemInfo<ITEM_DICE>(ranker.diceList[0]))
      dice_->setPath(items::pictureOf(*dice));
  }

 private:
  Bound<Label> title_{this, "Title_Season"}, name_{this, "ranker_info/name"},
      guild_{this, "ranker_info/guild_name"};
  Bound<Object> gold_{this, "ranker_info/grade/gold"}, silver_{this, "ranker_info/grade/sliver"};
  Bound<Object> bronze_{this, "ranker_info/grade/bronze"}, figure_{this, "Character/char_point"};
  Bound<Texture> dice_{this, "Character/dice_info"};
};

class NationalWarPanel : public engine::Component {
 public:
  void Show() {
    const InterleagueManager& war = InterleagueManager::instance();
    const bool isTeam = war.isBattle(), isSingle = war.isNationalWar() && !isTeam;
    for (const Side& side : sides_) {
      side.single->setActive(isSingle);
      side.team->setActive(isTeam);
      side.mine->setActive(false);
      side.wins->setText("");
    }
    for (const auto& group : war._warMatchGroups) {
      if (group.group_id != war_group::A && group.group_id != war_group::B) {
        MLog::LogError("[nationalwar] group eof");
        continue;
      }
      const Side& side = sides_[group.group_id];
      side.representative->setText(group.nickName);
      side.mine->setActive(group.group_id == war._myNationGroup);
      if (war._myNationGroup != war_group::eof)
        side.wins->setText(std::to_string(war.recordOf(group.group_id).win_count));
    }
    if (isTeam) title_->setText(text::of("war_fb_title_loading"));
  }

 private:
  struct Side {
    Side(engine::Component* panel, const std::string& place, std::string_view count)
        : single(panel, place + "char"),
          team(panel, place + "team"),
          mine(panel, place + "me_tag"),
          representative(panel, place + "lb_nick_2"),
          wins(panel, count) {}
    Bound<Object> single, team, mine;
    Bound<Label> representative, wins;
  };
  // The template's names for the two counts are swapped: "right" stands at the left.
  Side sides_[2]{{this, "match/left/", "match_info/center/txt_count_right"},
                 {this, "match/right/", "match_info/center/txt_count_left"}};
  Bound<Label> title_{this, "title/lb_title"};
};

engine::Ref<engine::Object> showLoadingScreen(engine::Ref<engine::Object> shown) {
  const bool isWar = global()._nextScene == SCENE::SCENE_GAME &&
                     PlayTypeHelper::IsPlayNationalWar(global().currentGradeType);
  if (!shown)
    shown = engine::assets::instantiate(isWar ? "Prefab/GUI/NationalWar/NATIONAL_WAR_LOADING"
                                              : "Prefab/COMMON_LOADING");
  if (!shown) {
    engine::logError("there is no loading screen");
    return {};
  }
  shown->keepAcrossScenes();
  auto& loading = shown->getOrAdd<IngameLoading>();
  if (isWar)
    loading.ShowNationalWar();
  else if (global()._nextScene == SCENE::SCENE_RUN || global().isIn(SCENE::SCENE_RUN))
    loading.ShowRun();
  else
    loading.Show();
  return shown;
}
const TemplateClass<IngameLoading> registered{"IngameLoading", "COMMON_LOADING"};
const engine::Fill shows{SceneFlow::showLoadingScreen, showLoadingScreen};

}  // namespace

void IngameLoading::Show() {
  showEmpty();
  if (const LoadingTipInfo* tip = GetLoadingTip())
    SetLoadingTip(*tip);
  else
    MLog::LogError("tip == null");
  if (global()._nextScene == SCENE::SCENE_GAME) countPlayOnThisMap();
}

void IngameLoading::ShowNationalWar() {
  const auto& tips = tables()._loadingTipInfoList;
  const LoadingTipInfo* tip = firstLoadingTip(TipType::NATIONAL_WAR_INFO);
  if (!tip && !tips.empty()) tip = &tips[0];
  if (tip) lblTip_->setText(text::of(tip->tip_stringIndex.view()));
  if (war_) war_->getOrAdd<NationalWarPanel>().Show();
}

void IngameLoading::ShowRun() {
  showEmpty();
  const LoadingTipInfo* tip = firstLoadingTip(TipType::RUN);
  if (!tip)
    return showPicture(util::GetRandomNum(0, 1) ? "/loading_tip/WORLD_LOADING_ENTER"
                                                : "/loading_tip/WORLD_LOADING_EXIT");
  showPicture(tip->textureName.view());
  lblTip_->setText(text::of(tip->tip_stringIndex.view()));
}

void IngameLoading::showEmpty() {
  object().setActive(true);
  goPanelNormal_->setActive(true);
  for (Object* part :
       {&*goPanelStory_, &*goRankInfo_, &*goInterleagueNation_, &*goInterleaguePlayer_, &*ranker_})
    part->setActive(false);
  if (const auto last = std::exchange(tipTemplate_, {})) last->destroy();
  lblTip_->setText("");
}

void IngameLoading::showPicture(std::string_view name) {
  texBg_->object().setActive(true);
  if (!name.empty()) texBg_->setPath(localisedPicture(name));
}

void IngameLoading::SetLoadingTip(const LoadingTipInfo& tip) {
  if (!tip.prefabPath.view().empty())
    tipTemplate_ = widget::addTemplate(*pivotPrefab_, tip.prefabPath.view());
  if (tipTemplate_)
    texBg_->object().setActive(false);
  else
    showPicture(tip.textureName.view());
  lblTip_->setText(text::of(tip.tip_stringIndex.view()));
  goInterleagueNation_->setActive(tip.type == TipType::INTERLEAGUE_NATION);
  goInterleaguePlayer_->setActive(tip.type == TipType::INTERLEAGUE_PLAYER);
  switch (tip.type) {
    case TipType::NORMAL:
    case TipType::RUN:
      return;
    case TipType::SEASON_RANK:
    case TipType::ASSET_RANK:
    case TipType::GUILD_RANK:
      return showBestThree(tip.type);
    case TipType::RANKER:
      return SetSeasonRankerInfo();
    default:
      MLog::LogCritical("Invalid loadingtipinfo type : " + std::to_string(tip.type));
  }
}

void IngameLoading::showBestThree(int32_t type) {
  goRankInfo_->setActive(true);
  goTitleSeasonRank_->setActive(type == TipType::SEASON_RANK);
  goTitleAssetRank_->setActive(type == TipType::ASSET_RANK);
  goTitleGuildRank_->setActive(type == TipType::GUILD_RANK);
  const FriendManager& friends = FriendManager::instance();
  const auto& users =
      type == TipType::SEASON_RANK ? friends._lstLastWeekRanker : friends._lstLastWeekRankerAsset;
  const auto& guilds = GuildManager::instance()._lstLastWeekRanker;
  for (size_t i = 0; i < items_.size(); ++i) {
    items_[i]->setActive(i < (type == TipType::GUILD_RANK ? guilds.size() : users.size()));
    if (!items_[i]->active()) continue;
    auto& row = items_[i]->getOrAdd<RankItem>();
    if (type == TipType::GUILD_RANK)
      row.SetGuildRankInfo(guilds[i]);
    else
      row.SetUserRankInfo(users[i], type);
  }
}

void IngameLoading::SetSeasonRankerInfo() {
  const std::vector<LadderRanker> best = bestLadderRankers();
  if (best.empty()) return;
  ranker_->setActive(true);
  ranker_->getOrAdd<RankerPanel>().Show(best[util::GetRandomNum(0, static_cast<int32_t>(best.size()) - 1)]);
}
