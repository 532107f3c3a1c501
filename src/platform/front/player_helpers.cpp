/*
 * Answers small questions about the player and opens web pages for help, coupons and item movies.
 * GetMovieUrl picks a finder by the kind of item; the finder looks up the table rows and hands a
 * folder and a name to movie(), which adds the language. OpenWebMovie takes that result and keeps
 * isMovieOpen set until the page reports that it was closed, so a request made in between is only
 * logged. An item without a movie yields an empty MovieUrlInfo, which opens nothing.
 */
#include "platform/front/player_helpers.h"

#include "app/application.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/lesson_states.h"
#include "app/web_pages.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "core/resource_manager.h"
#include "data/records/define_types.h"
#include "data/records/first_map.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/info/dice_info.h"
#include "net/messages/matching.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/tessly_helper.h"
#include "text/format.h"

namespace {

bool isMovieOpen = false;
// A flag left set would make OpenWebMovie refuse every later movie, so its reset is registered
// with ProgramState.
const ProgramState forgotten{[] { isMovieOpen = false; }};

const engine::Fill movies{itemMovie, util::GetMovieUrl};

// `name` is that of the file, without its language and extension.
MovieUrlInfo movie(std::string folder, const std::string& name) {
  if (folder.empty()) return {};
  if (!folder.ends_with('/')) folder += '/';
  const std::string language(ResourceManager::GetLanguage(ResourceManager::LangType()));
  return {folder + language, name + "_" + language + ".mp4"};
}

MovieUrlInfo characterMovie(int32_t id) {
  if (!tables().GetItemInfo<ITEM_CHARACTER>(id)) return {};
  const CharacterBookInfo* best = nullptr;
  // A character can have several rows. The one with the highest min_grade decides, and of equal
  // ones the first, even if its folder is empty and so gives no movie.
  for (const CharacterBookInfo& row : tables()._characterBookInfoList)
    if (row.iteminfo_id == id && (!best || row.min_grade > best->min_grade)) best = &row;
  return best ? movie(best->web_desc_param.str(), text::format("char_{0}", id)) : MovieUrlInfo();
}

MovieUrlInfo diceMovie(int32_t id) {
  const auto* dice = tables().GetItemInfo<ITEM_DICE>(id);
  return dice ? movie(dice->web_desc_param.str(), text::format("dice_{0}", id)) : MovieUrlInfo();
}

MovieUrlInfo skillCardMovie(int32_t id) {
  // The movie belongs to the equip group and season, not to the single card: season 3 and group 12
  // give "skill_s3_12". The book row keeps its season as text, so the number is turned into text
  // to compare them.
  if (const auto* card = tables().GetItemInfo<ITEM_SKILLCARD>(id))
    for (const SkillCardBookInfo& row : tables()._skillCardBookInfoList)
      if (row.equip_group == card->equip_group && row.season.view() == std::to_string(card->season))
        return movie(row.web_desc_param.str(), text::format("skill_s{0}_{1}", card->season, row.equip_group));
  return {};
}

MovieUrlInfo goodsMovie(int32_t id) {
  // Goods of one type share a movie, named after the type and not after the item's id.
  if (const auto* goods = tables().GetItemInfo<ITEM_GOODS>(id))
    for (const GoodsBookInfo& row : tables()._goodsBookInfoList)
      if (row.type == goods->type)
        return movie(row.web_desc_param.str(), text::format("goods_{0}", row.type));
  return {};
}

}  // namespace

std::string util::NickName() { return global().OwnerInfo.nickName.str(); }

bool util::IsClearIngameTutorial() {
  if (const int32_t* state = lessonState("tutorial_ingame"))
    return *state == Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS;
  // Without a stored state the tutorial counts as cleared, so callers do not wait for a lesson
  // that cannot be found.
  MLog::LogError("Fail Start InGameTutorial");
  return true;
}

bool util::CanWinningBoastToast() {
  if (IsGuideTutorialInProcess()) return false;
  // The comparison relies on the order of the SCENE values: scenes up to and including character
  // creation show no toast.
  return !global().isIngameTutorial && !engine::World::current().find("COMMON_LOADING") &&
         global().currentScene > SCENE::SCENE_CHARCREATE;
}

std::string util::GetPingSpriteName(int64_t latency) {
  // Bands 1, 2 and 3 give "04", "03" and "02"; another value, such as 0 or 4, gives "01".
  const int32_t band = tables().GetPingLatencyIndex(latency);
  // "04" is for the fastest band, "01" for one that is slower than all.
  return "lobby_ico_ping_0" + std::to_string(band >= 1 && band <= 3 ? 5 - band : 1);
}

int32_t util::GetRecommendMatchingGuideMapID(const P_GC_MATCH_CHANNEL_STATS& stats, PlayKind playType) {
  const MATCH_CHANNEL_STATS* busiest = nullptr;
  // Channels of other play kinds are skipped. On a tie the first one stays, and without a match
  // the answer is firstMap.
  for (const MATCH_CHANNEL_STATS& one : stats.matchChannelStats)
    if (one.playType == playType && (!busiest || one.count > busiest->count)) busiest = &one;
  return busiest ? busiest->mapID : firstMap;
}

void util::ShowCustomerCenterPopup() {
  OpenURL(text::format(tables().GetUrl(Define::eURL_TYPE::CUSTOMER_CENTER), encryptedAccount()));
}

void util::ShowCouponPage() {
  const auto& platform = Brevant::TesslyInfoSettings::Instance();
  OpenURL(text::format("{0}/coupon/event?gcode={1}&uid={2}&mcc={3}&lan={4}", platform.Server.sys,
                       platform.gameCode, encryptedAccount(), platform.Account.mcc,
                       TesslyHelper::TesslyLanguage()));
}

MovieUrlInfo util::GetMovieUrl(ItemKind itemType, int32_t id) {
  switch (itemType) {
    case Define::ITEM_TYPE::ITEM_TYPE_CHARACTER:
      return characterMovie(id);
    case Define::ITEM_TYPE::ITEM_TYPE_DICE:
      return diceMovie(id);
    case Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD:
      return skillCardMovie(id);
    case Define::ITEM_TYPE::ITEM_TYPE_GOODS:
      return goodsMovie(id);
    default:
      return {};
  }
}

void util::OpenWebMovie(const MovieUrlInfo& urlInfo) {
  const std::string url = urlInfo.Url();
  if (isMovieOpen) return MLog::Log("[" + url + "] alrease show");
  if (!urlInfo.IsVaild()) return;
  // Set before the page is shown, so that a callback that runs at once can clear it. Set
  // afterwards, it would stay on.
  isMovieOpen = true;
  const bool tellsWhenClosed = showWebPage(url, [url](const Tessly::Result& result) {
    isMovieOpen = false;
    MLog::Log("[" + url + "] closeSkillMovie");
    if (!result.Success || !result.ErrorMessage.empty())
      MLog::Log("[" + url + "] ErrorMessage = " + result.ErrorMessage);
  });
  // Where no closing will be reported, the callback cannot clear the flag, so it is cleared here;
  // otherwise no second movie could open.
  if (!tellsWhenClosed) isMovieOpen = false;
}
