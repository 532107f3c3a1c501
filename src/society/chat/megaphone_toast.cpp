// Somebody has reached something rare. The toast waits while other news or a popup with such news is shown,
// and tells the player's own only once they have closed its result.
#include "app/game_global.h"
#include "core/from_players.h"
#include "core/mlog.h"
#include "data/records/converted.h"
#include "data/records/names.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "platform/sdk/json.h"
#include "society/chat/chat_connection.h"
#include "society/chat/megaphones.h"
#include "society/chat/news_strip.h"
#include "society/chat/news_toast.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/token_texts.h"
#include "ui/awaited_motions.h"
#include "ui/current_gui.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/toast_rows.h"

namespace {

using Item = Define::ITEM_TYPE;

struct ECATEGORY {
  enum Type : int32_t { CONTENTS, ENCHANT, TRANSCEND, ACQUIRE, WORLD_RUN };
};

struct MEGAPHONE_JSON {
  explicit MEGAPHONE_JSON(const std::string& message) {
    const Tessly::Json root = Tessly::Json::parse(message);
    const auto number = [&](const char* key) { return data::integer(root[key].text()).value_or(0); };
    arg1 = number("arg1");
    arg2 = number("arg2");
    nickName = root["nick_name"].text();
  }
  bool isOwn() const { return nickName == global().OwnerInfo.nickName.view(); }

  int64_t arg1 = 0;  // which row of the table tells it
  int64_t arg2 = 0;  // what it is about: an item, or how far somebody came
  std::string nickName;
};

bool isAnyOpen(std::initializer_list<PopupType::Type> popupTypes) {
  const GUIManager* const gui = currentGui();
  return gui && std::ranges::any_of(popupTypes, [gui](PopupType::Type type) { return gui->findPopup(type); });
}

bool isOtherToastOpen() {
  return isAnyOpen({PopupType::TOAST_TENTEN, PopupType::TOAST_LOTTERY, PopupType::TOAST_RIZODUV_WINNER,
                    PopupType::NATIONAL_WAR_NOTICE, PopupType::MINIGAME_PENALTY_RANK_MEGAPHONE});
}

bool isResultOpen() {
  return isAnyOpen({PopupType::SKILLCARD_ENCHANT_COMPLETE, PopupType::GOODS_POPUP_TRANSCEND,
                    PopupType::SKILL_POPUP_TRANSCEND});
}

std::string collectionText(const MEGAPHONE_INFO& row, int64_t id) {
  const COLLECT_ITEM_INFO* const entry = tables()._collectItemInfoList.find(static_cast<int32_t>(id));
  if (!entry) return {};
  return text::of(row.stringKey_Real.str(), util::GetCollectionDesc(entry->titleKey.str(), entry->collectType,
                                                                    entry->rewardInfo.reward_iteminfoID));
}

std::string landmarkText(const MEGAPHONE_INFO& row, int32_t id) {
  const ITEM_LANDMARK* const landmark = tables().ItemLandmarks.find(id);
  if (landmark) return text::of(row.stringKey_Real.str(), text::of(landmark->nameIndex.str()));
  MLog::LogError("landmark type none: " + std::to_string(id));
  return {};
}

std::string transcendText(const MEGAPHONE_INFO& row, const std::string& item) {
  if (row.type == Item::ITEM_TYPE_SKILLCARD)
    return text::of(row.stringKey.str(), item, strings().GetSkillCardTranscendAbilityNameByType(row.id));
  if (row.type == Item::ITEM_TYPE_GOODS)
    return text::of(row.stringKey.str(), item, strings().GetGoodsTranscendAbilityName(row.id));
  return {};
}

std::string GetString(const MEGAPHONE_INFO& row, const MEGAPHONE_JSON& data) {
  constexpr int32_t collection = 2, landmark = 15;
  const auto id = static_cast<int32_t>(data.arg2);
  if (row.category == ECATEGORY::CONTENTS && row.type == collection) return collectionText(row, data.arg2);
  if (row.stringKey == "-1") return text::of(row.stringKey_Real.str());
  const std::string key = row.stringKey.str();
  const auto item = [&] { return strings().GetItemTypeString(row.type, id); };
  switch (row.category) {
    case ECATEGORY::CONTENTS:
      return row.type == landmark ? landmarkText(row, id) : text::of(key);
    case ECATEGORY::ENCHANT: {
      const auto* ability = tables().GetSkillEnchantAbility(row.id);
      return ability ? text::of(key, item(), text::of(ability->titleStringIndex.str())) : "";
    }
    case ECATEGORY::TRANSCEND:
      return transcendText(row, item());
    case ECATEGORY::ACQUIRE:
      return util::GetMegaphoneDesc(key, row.type, row.id, row.grade);
    case ECATEGORY::WORLD_RUN:
      return text::of(key, data.arg2);
    default:
      return {};
  }
}

class POPUP_common_popup_toast_megaphone final : public POPUP_Base {
 public:
  void Enqueue(MEGAPHONE_JSON news) {
    if (messageQueue_.add(std::move(news)) && playing_.done()) playing_ = start(PlayMegaPhone());
  }

 private:
  engine::Routine PlayMegaPhone() {
    while (!messageQueue_.empty()) {
      if (isResultOpen()) putOwnLast();
      if (!canShow(messageQueue_.front())) {
        co_await engine::nextFrame();
        continue;
      }
      const MEGAPHONE_JSON data = messageQueue_.front();
      messageQueue_.pop();
      const MEGAPHONE_INFO* const row = rowOf(data);
      if (!row) {  // without a row it would show the last news again
        MLog::LogWarning("MegaPhone Error");
        continue;
      }
      newsStrip().take(*this);
      goAniPivot_->setActive(true);
      placeAmongToasts(*anchor_, *plate_);
      Refresh(*row, data);
      co_await util::WaitAnimation(goAniPivot_, "common_popup_toast_megaphone");
      goAniPivot_->setActive(false);
      newsStrip().leave(*this);
    }
    Close();
  }

  // The player's own news wait while the popup with the result is open, and others need not wait behind them.
  void putOwnLast() {
    std::ranges::stable_partition(messageQueue_, [](const MEGAPHONE_JSON& news) { return !news.isOwn(); });
  }
  bool canShow(const MEGAPHONE_JSON& news) const {
    return newsStrip().isFreeFor(*this) && !isOtherToastOpen() && !(news.isOwn() && isResultOpen());
  }

  static const MEGAPHONE_INFO* rowOf(const MEGAPHONE_JSON& news) {
    return data::firstWhere(tables()._megaphoneInfoList,
                            [&](const MEGAPHONE_INFO& row) { return row.index == news.arg1; });
  }

  void Refresh(const MEGAPHONE_INFO& row, const MEGAPHONE_JSON& data) const {
    const REWARD_ITEM_INFO& reward = row.rewardItemInfo;
    const bool hasReward = reward.reward_ItemType != -1;
    if (hasReward) {
      ITEM_alltype_icon::at(*itemGo_).Initialize(reward);
      items::setTouchable(*itemGo_, false);
    }
    countML_->setText(strings().GetString("mp_reward_count", text::countOf(reward)));
    achievement_->setText(GetString(row, data));
    achiever_->setText(text::of("mp_nickname_string", data::plainText(data.nickName)));
    for (const items::Part* part : {&itemGo_, &frameGo_, &lightGo_, &eff_reward_iconGo_, &countGo_})
      (*part)->setActive(hasReward);
    giftBoxGo_->setActive(!hasReward);
  }

  NewsQueue<MEGAPHONE_JSON> messageQueue_;
  engine::RoutineHandle playing_;
  items::Part goAniPivot_{this, "AnchorTop/pivot"};
  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
  Bound<widget::Label> achievement_{this, "AnchorTop/pivot/bg/lb_item"},
      achiever_{this, "AnchorTop/pivot/bg/lb_name"}, countML_{this, "AnchorTop/pivot/icon/count/label"};
  items::Part itemGo_{this, "AnchorTop/pivot/icon/item"}, frameGo_{this, "AnchorTop/pivot/icon/frame"},
      lightGo_{this, "AnchorTop/pivot/icon/light"},
      eff_reward_iconGo_{this, "AnchorTop/pivot/icon/eff_reward_icon"},
      countGo_{this, "AnchorTop/pivot/icon/count"}, giftBoxGo_{this, "AnchorTop/pivot/icon/giftbox"};
};
const Popup<POPUP_common_popup_toast_megaphone> registered{"POPUP_common_popup_toast_megaphone"};

}  // namespace

void announceAchievement(const std::string& json) {
  if (json.empty() || isBeforeLobby() || global().isInMatch()) return;
  if (const auto toast = newsToast<POPUP_common_popup_toast_megaphone>(PopupType::TOAST_MEGAPHONE))
    toast->Enqueue(MEGAPHONE_JSON(json));
}
