#include "modes/minigames/penalty/rank_popups.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "core/from_players.h"
#include "data/records/names.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "modes/minigames/penalty/ranking_panel.h"
#include "net/web/middleware.h"
#include "society/chat/news_strip.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/grid.h"

namespace {

template <class Number>
Number numberIn(std::string_view text) {  // 0 for what is no number
  return engine::toNumber<Number>(text).value_or(0);
}

// --- the announcement

// A photo is shown only of players whom this client has heard of otherwise. Any player could announce another, and
// all clients would ask for them.
void showPlayer(ITEM_UserPic& picture, const MINIGAME_RANKING& data) {
  const bool isRanked =
      std::ranges::count(miniGames().userMiniGameRanking.rankers_account_seq, data.accountID) > 0;
  if (isRanked || global().IsOwner(data.accountID) || FriendManager::instance().GetUserPic(data.accountID))
    return picture.Refresh(data.accountID, data.mcc, data.pin);
  UserInfo stranger;
  stranger.userkey(data.accountID);
  stranger.mcc = data.mcc;
  stranger.pin = data.pin;
  stranger.picture_reject_flag = true;
  stranger.iteminfo_char_ID = data.characterItemID;
  picture.Refresh(stranger);
}

class POPUP_minigame_penalty_rank_megaphone : public POPUP_Base {
 public:
  void Enqueue(PenaltyRankChange item) {
    if (queue_.add(std::move(item)) && playing_.done()) playing_ = start(PlayMegaPhone());
  }

 private:
  struct Card {
    Card(engine::Component* popup, const std::string& path)
        : name{popup, path + "/league_bset/lb_name"},
          rank{popup, path + "/league_bset/grade/grade_best/lb_rank"},
          guild{popup, path + "/league_bset/lb_guild"},
          score{popup, path + "/league_bset/lb_score"},
          picture{popup, path + "/league_bset/PI_IMG/ITEM_USER_PIC"} {}
    void Refresh(const MINIGAME_RANKING& data) const {
      name->setText(data.nickName);
      guild->setText(data.guildName);
      rank->setText(std::to_string(data.rank));
      score->setText(std::to_string(data.score));
      showPlayer(ITEM_UserPic::at(*picture), data);
    }
    Bound<widget::Label> name, rank, guild, score;
    items::Part picture;
  };

  engine::Routine PlayMegaPhone() {
    while (!queue_.empty()) {
      co_await takeNewsStrip(*this);
      pivot_->setActive(true);
      const auto& [up, down] = queue_.front();
      component_0_.Refresh(up);
      component_1_.Refresh(down);
      constexpr int requestsAMinute = 6;
      if (fromPlayers("changes of the penalty ranking", requestsAMinute)) OnRefreshMiniGameRanking()();
      co_await util::WaitAnimation(engine::Ref<engine::Object>(object()),
                                   up.accountID == down.accountID ? "MINIGAME_PENALTY_RANK_MEGAPHONE_1"
                                                                  : "MINIGAME_PENALTY_RANK_MEGAPHONE_2");
      queue_.pop();
      co_await engine::seconds(0.5);
    }
    newsStrip().leave(*this);
    Close();
  }

  Card component_0_{this, "Anchor/pivot/MINIGAME_POPUP_RANK_CHANGED_ITEM_2/MINIGAME_POPUP_RANK_CHANGED_ITEM"};
  Card component_1_{this, "Anchor/pivot/MINIGAME_POPUP_RANK_CHANGED_ITEM_1/MINIGAME_POPUP_RANK_CHANGED_ITEM"};
  items::Part pivot_{this, "Anchor/pivot"};
  NewsQueue<PenaltyRankChange> queue_;  // the first is on screen
  engine::RoutineHandle playing_;
};
const Popup<POPUP_minigame_penalty_rank_megaphone> announcement{"POPUP_minigame_penalty_rank_megaphone"};

// --- the reward

class POPUP_penalty_ranking_popup_reward_result : public PopupWith<PenaltyRankingRewardArg> {
 public:
  void OnInitialized() override;

 private:
  Bound<widget::Texture> rankTexture_{this, "rank/bg/img"};
  Bound<widget::Label> rankML_{this, "rank/num"}, scoreML_{this, "point/label"};
  Bound<widget::Grid> grid_{this, "Grid"};
  BoundList<engine::Object> rows_{this, "Grid/{1..3}"};
  BoundList<widget::Texture> pictures_{this, "Grid/{1..3}/ico"};
  BoundList<widget::Label> names_{this, "Grid/{1..3}/title/Label"},
      counts_{this, "Grid/{1..3}/item_count/label"};
};
using RewardResult = POPUP_penalty_ranking_popup_reward_result;
const Popup<RewardResult> result{"POPUP_penalty_ranking_popup_reward_result"};

void RewardResult::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); }, "btn_ok");
  const auto& [reached, reward] = arg();
  if (util::hasMedal(reward.my_rank)) util::SetRankIco(rankTexture_, reward.my_rank);
  rankML_->setText(std::to_string(reward.my_rank));
  scoreML_->setText(std::to_string(reached.score));
  for (size_t i = 0; i < rows_.size(); ++i) {
    const USER_MAIL_INFO& mail = reward.mail[i];
    rows_[i]->setActive(mail.seq > 0);
    if (mail.seq < 1) continue;
    pictures_[i]->setPath(StringManager::GetTextureNameFromItemType(mail.itemType, mail.iteminfo_ID));
    names_[i]->setText(strings().GetItemTypeString(mail.itemType, mail.iteminfo_ID));
    counts_[i]->setText(strings().GetCountStringFromItemType(mail.itemType, mail.itemValue));
  }
  grid_->reposition();
}

}  // namespace

MINIGAME_RANKING::MINIGAME_RANKING(size_t startIndex, const std::vector<std::string_view>& dataArray) {
  const auto part = [&](size_t index) { return dataArray.at(startIndex + index); };
  accountID = numberIn<int64_t>(part(0));
  mcc = numberIn<int32_t>(part(1));
  nickName = data::plainText(part(2));
  characterItemID = numberIn<int32_t>(part(3));
  guildName = data::plainText(part(4));
  score = numberIn<int64_t>(part(5));
}

void announceRankChange(PenaltyRankChange change) {
  using Popup = POPUP_minigame_penalty_rank_megaphone;
  GUIManager* gui = GUIManager::Instance();
  Popup* open = gui ? gui->GetPopupRoot<Popup>() : nullptr;
  if (!open || !open->isOpen()) {
    const auto shown = PopupManager::ShowPopupEx(
        {.popupType = PopupType::MINIGAME_PENALTY_RANK_MEGAPHONE, .isLock = false, .alwaysOnTop = true});
    open = shown ? shown->get<Popup>().get() : nullptr;
  }
  if (open) open->Enqueue(std::move(change));
}

// The rank of the one who has moved up stands before the two records. The second record is the player who was
// passed, one rank lower, or the same player again where nobody was passed. A missing guild is an empty part.
void announceRankChange(std::string_view megaphone) {
  constexpr std::string_view separator = middleware::megaphoneDelimiter;
  std::vector<std::string_view> parts;
  std::string_view rest = megaphone;
  for (size_t end = rest.find(separator); end != rest.npos; end = rest.find(separator)) {
    parts.push_back(rest.substr(0, end));
    rest.remove_prefix(end + separator.size());
  }
  parts.push_back(rest);
  constexpr size_t first = 3, second = first + MINIGAME_RANKING::INDEX_INTERVAL;
  if (parts.size() < second + MINIGAME_RANKING::INDEX_INTERVAL)
    return engine::logError("an announcement of the penalty ranking lacks a player");
  PenaltyRankChange change{{first, parts}, {second, parts}};
  auto& [up, down] = change;
  up.rank = numberIn<int64_t>(parts[2]);
  down.rank = up.accountID == down.accountID ? up.rank : up.rank + 1;
  announceRankChange(std::move(change));
}
