#include "society/rankings/ranking_rows.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "items/player_display.h"
#include "rules/ladder_grades.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_lobby_popup_ranking_list> player{"ITEM_lobby_popup_ranking_list",
                                                          "LOBBY_POPUP_RANKING_LIST"};
const TemplateClass<ITEM_lobby_popup_ranking_reward_list> bracket{"ITEM_lobby_popup_ranking_reward_list",
                                                                  "LOBBY_POPUP_RANKING_REWARD_LIST"};
const TemplateClass<ITEM_team_tag_popup_ranking_list> teamPlayer{"ITEM_team_tag_popup_ranking_list",
                                                                 "TEAM_TAG_POPUP_RANKING_LIST"};
const TemplateClass<ITEM_team_tag_popup_ranking_reward_list> teamBracket{
    "ITEM_team_tag_popup_ranking_reward_list", "TEAM_TAG_POPUP_RANKING_REWARD_LIST"};

std::string placeText(int64_t rank) { return rank < 1 ? "" : std::to_string(rank); }

}  // namespace

std::string gradeText(int32_t grade, int32_t subGrade) {
  const std::string name = strings().GetLadderGradeString(grade);
  return subGrade > 0 ? name + ' ' + std::to_string(subGrade) : name;
}

std::string rankRangeText(int64_t min, int64_t max) {
  return min == max ? text::of("r_RankStringIndex2", min, max) : text::of("r_RankStringIndex", min, max);
}

std::string leastDamageText(int64_t score) {
  const int64_t damage = std::max<int64_t>(1, score * Define::RATIO_DAMAGE_LADDER_SCORE);
  return text::of("s1853", StringManager::GetStringFromMoney(damage));
}

RewardBracket bracketOf(const HARDCORE_REWARD_DATA& row, bool isMyInfo) {
  const bool isOpen = row.minRank > 0 && row.maxRank == -1;
  return {isOpen ? text::of("s1853", text::of("r_RankStringIndex2", row.minRank))
                 : rankRangeText(row.minRank, row.maxRank),
          row.rewards, isMyInfo};
}

void RankedPlayer::show(const UserInfo& user) {
  const bool isMe = global().IsOwner(user.userkey());
  ITEM_UserPic& picture = ITEM_UserPic::at(*picture_);
  picture.Refresh(user);
  if (user.userkey() < 0) picture.ShowUserInfoPopupFlag(false);  // a made-up player has no profile
  util::showNameOf(*name_, user.userkey(), user.nickname);
  guild_->object().setActive(user.guildseq > 0);
  util::showNameOf(*guild_, user.userkey(), util::guildNameOf(user));
  items::show(me_, isMe);

  // Without a guild the name stands between the two lines.
  engine::Object& name = name_->object();
  if (!nameAt_) nameAt_ = name.position();
  engine::Vec3 at = *nameAt_;
  if (user.guildseq <= 0) at.y = (at.y + guild_->object().position().y) / 2;
  name.setPosition(at);
}

void ITEM_lobby_popup_ranking_list::Show(const RankingEntry& entry) {
  using enum RankingEntry::Type;
  player_.show(entry.user);
  const bool isMoney = entry.type == ASSET || entry.type == DAMAGE;
  goIcoVey_->setActive(isMoney);
  goIcoLp_->setActive(entry.type == LADDER);
  goIcoHardcoreLp_->setActive(entry.type == HARDCORE);
  const int64_t points = entry.user.rankpoint;
  const bool hasScore = entry.type == ASSET ? points > 0 : points != -1;
  lblPoint_->object().setActive(hasScore);
  goNoScore_->setActive(!hasScore);
  lblPoint_->setText(isMoney ? StringManager::GetStringFromMoney(points) : text::format("{0:N0}", points));
  SetGradeInfo(entry);
}

void ITEM_lobby_popup_ranking_list::SetGradeInfo(const RankingEntry& entry) {
  using enum RankingEntry::Type;
  const int32_t rank = entry.user.rank;
  goGradeLadder_->setActive(entry.type == LADDER);
  goGradeAsset_->setActive(entry.type == ASSET);
  goGradeDamage_->setActive(entry.type == DAMAGE);
  goGradeHardcore_->setActive(entry.type == HARDCORE);
  switch (entry.type) {
    case LADDER:
      util::SetRank(*goGradeLadder_, rank);
      if (rank == -1) util::Find(*goGradeLadder_, "lb_rank")->setActive(false);
      break;
    case ASSET:
      assetFirst_->setText(placeText(rank));
      assetRank_->setText(placeText(rank));
      assetFirst_->object().setActive(rank == 1);
      assetRank_->object().setActive(rank > 1);
      util::SetRankIco(assetIcon_, rank, true);
      break;
    case HARDCORE:
      util::SetHardcoreRank(*goGradeHardcore_, rank,
                            ladder::hardcoreRankLimit(hardcore().UserHardcoreInfo.hardcoreSeason,
                                                      std::numeric_limits<int32_t>::max()));
      break;
    case DAMAGE:
      showDamageChange(entry);
  }
}

void ITEM_lobby_popup_ranking_list::showDamageChange(const RankingEntry& entry) {
  const int32_t rank = entry.user.rank;
  const std::optional<int32_t> before = entry.previousRank;
  damageFirst_->setText(placeText(rank));
  lblDamageRank_->setText(placeText(rank));
  damageFirst_->object().setActive(rank == 1);
  lblDamageRank_->object().setActive(rank > 1);
  util::SetRankIco(damageIcon_, rank);
  const bool hasMoved = before && *before != rank;
  lblDamageState_->object().setActive(!hasMoved);
  lblDamageState_->setText(before ? "-" : "NEW");
  damageArrow_->object().setActive(hasMoved);
  lblDamageChange_->object().setActive(hasMoved);
  if (!hasMoved) return;
  damageArrow_->setName(rank < *before ? "arrow_up" : "arrow_down");
  lblDamageChange_->setText(std::to_string(std::abs(rank - *before)));
}

void ITEM_lobby_popup_ranking_reward_list::Show(const RewardBracket& bracket) {
  lblLadderRank_->setText(bracket.text);
  goMy_->setActive(bracket.isMyInfo);
  rewards_.show(bracket.rewards);
}

void ITEM_team_tag_popup_ranking_list::Show(const UserInfo& user) {
  player_.show(user);
  lblPoint_->object().setActive(user.rankpoint != -1);
  lblPoint_->setText(text::format("{0:N0}", user.rankpoint));
  util::SetRank(*goGradeLadder_, user.rank);
}

void ITEM_team_tag_popup_ranking_reward_list::Show(const TeamTagBracket& bracket) {
  goMy_->setActive(bracket.isMy && bracket.info);
  lblPoint_->setText(bracket.info ? text::of("tag_point", bracket.info->_point)
                                  : text::of("non_my_reward_desc", 0));
  rewards_.show(bracket.info ? std::span<const REWARD_ITEM_INFO>(bracket.info->_rewardInfos)
                             : std::span<const REWARD_ITEM_INFO>());
}
