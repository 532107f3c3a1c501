/*
 * Plays through the banner pages in a running game: the mall's page on its own and the groups of
 * banners in the guide window. BannerPages places one mall page in that window and refills it on
 * each show, so leftovers from the product before would be noticed. BannerMovies adds a movie by
 * exchanging itemMovie for a function that points to the test's own server. Its tests must call
 * serveMovie before the page asks for the file.
 */
#include "app/web_data_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/test_rows.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/video_player.h"
#include "items/info/dice_info.h"
#include "items/owned/skill_card.h"
#include "items/pages/banner_mall_page.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "text/price_texts.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

using ITEM_TYPE = Define::ITEM_TYPE;
using enum Define::ITEM_TYPE::Type;

struct BannerPages : Playing {
  // Shows the page in a window, as the mall does.
  BANNER_MALL_TEMPLATE& show(int32_t product, ItemKind itemType, int32_t itemId) {
    // The page is made on the first call and reused after that, as its clearing can only be tested
    // on a page that was filled before.
    if (!place_) {
      open({.popupType = PopupType::USER_GUIDE_POPUP});
      pass(0.5);
      place_ = widget::addTemplate(the("LOBBY_POPUP_BANNER_GUIDE"), BANNER_MALL_TEMPLATE::templatePath);
      place_->setPosition({151, -32, 0});
      // A panel of its own at a high depth puts the page over the content of the window that it
      // borrows.
      place_->getOrAdd<widget::Panel>().setDepth(900);
    }
    auto& page = place_->getOrAdd<BANNER_MALL_TEMPLATE>();
    page.Initialize(product, itemType, itemId);
    pass(0.5);
    return page;
  }

 private:
  engine::Ref<engine::Object> place_;
};

TEST_F(BannerPages, APackageShowsItsItemItsRewardsAndItsPrice) {
  bool bought = false;
  BANNER_MALL_TEMPLATE& page = show(101, ITEM_TYPE_DICE, 2);
  // Set after Initialize on purpose: the page has to look the callback up when it is tapped.
  page.ClickCallback = [&] { bought = true; };
  // Package 101 has three rewards to list, hence center_list3; the count is also checked for its
  // thousands mark.
  EXPECT_TRUE(sees("center_list3") && shows("x20,000"));
  const auto price = page.object().find("Btn_Area/btn_purchase_iap/lbl_price")->get<widget::Label>();
  EXPECT_EQ(price->text(), GetPriceTierString(*tables().iapPackageMap.find(101)));
  EXPECT_FALSE(sees("btn_purchase_iap/bonus"));
  tap("btn_purchase_iap");
  EXPECT_TRUE(bought);
  const std::pair<ITEM_TYPE::Type, const char*> kinds[] = {{ITEM_TYPE_CHARACTER, "CHARACTER"},
                                                           {ITEM_TYPE_DICE, "DICE"},
                                                           {ITEM_TYPE_SKILLCARD, "SKILLCARD"},
                                                           {ITEM_TYPE_GOODS, "GOODS"}};
  for (const auto& shown : kinds) {
    // Only the kind changes between these calls, and the page is the same one, so the group shown
    // last must vanish when the next appears.
    const engine::Object& other = show(101, shown.first, 1).object();
    picture("banner_mall_" + std::to_string(shown.first));
    for (const auto& [type, group] : kinds)
      EXPECT_EQ(other.find(group)->activeInHierarchy(), type == shown.first)
          << group << " for " << shown.second;
  }
}

// A character's value is its grade.
TEST_F(BannerPages, APackagesCharacterIsPromisedOnce) {
  const IAP_PACKAGE_INFO& package = *tables().iapPackageMap.find(101);
  // The row in the table is edited in place, before show reads it.
  auto& rewards =
      edit(*tables()._itemPackageMap.find(package.rewardItemInfo.reward_iteminfoID)).rewardItemInfo;
  // The value 7 must not be taken for a count: the page has to promise "x1".
  rewards[0] = {ITEM_TYPE_CHARACTER, 1, 7};
  show(101, ITEM_TYPE_DICE, 2);
  picture("banner_mall_with_character");
  EXPECT_TRUE(shows("x1") && !shows("x7"));
}

TEST_F(BannerPages, EachKindOfItemHasItsDetails) {
  // Searches the table for a card that can transform rather than naming an id, so that its popup
  // is opened with a transform to show.
  const ITEM_SKILLCARD* changing = data::firstWhere(tables()._itemSkillCardMap, [](const auto& row) {
    return SkillCard::Create(row.id)->skillTransform() != nullptr;
  });
  ASSERT_TRUE(changing);
  const struct {
    ITEM_TYPE::Type type;
    int32_t id;
    PopupType::Type details;
  } kinds[] = {{ITEM_TYPE_CHARACTER, 1, PopupType::CHARACTER_BOOK_INFO},
               {ITEM_TYPE_DICE, 2, PopupType::DICE_POPUP_INFO},
               {ITEM_TYPE_SKILLCARD, changing->id, PopupType::SKILL_LARGE},
               {ITEM_TYPE_GOODS, 1, PopupType::GOODS_POPUP_INFO}};
  for (const auto& [type, id, details] : kinds) {
    show(101, type, id);
    // These items have no movie in this test, so the view button in the centre is the visible one.
    tap("btn_view_center");
    pass(1);
    picture("banner_details_" + std::to_string(type));
    EXPECT_TRUE(PopupManager::GetPopupRoot(details)) << type;
    back();
    pass(1);
    // Each popup must be gone before the next kind is shown, or the following check could be met
    // by a window left open.
    EXPECT_FALSE(PopupManager::GetPopupRoot(details)) << type;
  }
}

// The usual itemMovie is kept and put back by the destructor, since the exchange would otherwise
// outlast the test.
struct BannerMovies : BannerPages {
  BannerMovies() {
    // The function put into itemMovie captures nothing, so it reaches the server's address through
    // this static member.
    address = [this] { return servers().address(); };
    usual_ = std::exchange(itemMovie,
                           [](ItemKind, int32_t) { return MovieUrlInfo{address() + "/videos", "dice.mp4"}; });
  }
  ~BannerMovies() override { itemMovie = usual_; }
  void serveMovie() {
    const auto movie = engine::files::read(engine::assets::streamingFolder() + "/logo.mp4").value();
    // The bytes are read once and copied into the handler, which may answer after serveMovie has
    // returned.
    servers().replace("/videos/dice.mp4", [movie](const servers::WebRequest&) {
      return servers::WebReply{.body = {movie.begin(), movie.end()}};
    });
  }
  bool plays() { return sees("PlanVideoPlayer/videoPlayer"); }
  inline static std::function<std::string()> address;

 private:
  decltype(itemMovie) usual_;
};

TEST_F(BannerMovies, APackageShowsItsItemsMovieAboveItsRewards) {
  serveMovie();
  show(101, ITEM_TYPE_DICE, 2);
  // Loading takes an unknown number of frames, so the test waits for the player to be seen rather
  // than for a fixed time.
  waitUntil([this] { return plays(); });
  pass(0.5);
  picture("banner_mall_movie");
  EXPECT_TRUE(sees("btm_list"));
  // With a movie the rewards move to the slots at the bottom, and the centre list that the same
  // package uses without one must stay hidden.
  EXPECT_FALSE(sees("center_list3"));
}

TEST_F(BannerMovies, AGroupsMovieStopsWhileItsPicturesAreShown) {
  serveMovie();
  for (USER_GUIDE_POPUP& entry : WebDataManager::instance()._lstUserGuidePopup)
    if (entry.bannerGroup == 1) {
      entry.bannerID = -1;
      break;
    }
  // The entry was changed in the plain list; the groups are built from it again before the window
  // opens.
  WebDataManager::instance().InitUserGuidePopupGroup(WebDataManager::instance()._lstUserGuidePopup);
  open({.popupType = PopupType::USER_GUIDE_POPUP});
  scrollTo("left/ScrollView", "@guide_new_dice");
  tap("@guide_new_dice");
  waitUntil([this] { return plays(); });
  pass(0.5);
  picture("banner_group_movie");
  const auto movie = the("PlanVideoPlayer/videoPlayer").get<engine::VideoPlayer>();
  EXPECT_TRUE(movie->isPlaying());
  tap("btn_Right");
  pass(0.3);
  picture("banner_group_picture");
  // Hiding the player is not enough: the movie itself must have stopped as well.
  EXPECT_FALSE(plays() || movie->isPlaying());
  tap("btn_Right");
  // The next step comes round to the movie again, which has to start anew.
  waitUntil([this] { return plays(); });
}

TEST_F(BannerMovies, AnItemsMovieComesBeforeThePicturesOfItsGroup) {
  serveMovie();
  open({.popupType = PopupType::USER_GUIDE_POPUP});
  scrollTo("left/ScrollView", "@guide_new_dice");
  tap("@guide_new_dice");
  waitUntil([this] { return plays(); });
  tap("btn_Right");
  tap("btn_Left");
  pass(0.5);
  // One step right and one left end at the first picture, not back at the movie.
  EXPECT_EQ(textOf("lb_page"), "1/2");
  EXPECT_FALSE(plays());
}

TEST_F(BannerPages, AnUnknownProductShowsNothingOfTheOneBefore) {
  // The error is announced before the call that logs it. The dice shown first gives the unknown
  // product something to leave behind.
  expectError("the banner mall's package 999");
  show(101, ITEM_TYPE_DICE, 2);
  show(999, ITEM_TYPE_DICE, 2);
  EXPECT_FALSE(sees("center_list3") || sees("DICE") || sees("btn_purchase_iap"));
}

}  // namespace
