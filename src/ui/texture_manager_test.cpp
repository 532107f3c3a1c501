#include "ui/texture_manager.h"

#include <filesystem>

#include "core/file_util_ex.h"
#include "data/records/web_mall.h"
#include "testing/playing.h"
#include "ui/web_pictures.h"

namespace {

servers::WebReply pictureOf(int width) {
  const auto png = engine::Picture{width, 1, std::vector<uint32_t>(width)}.encodePng();
  return {.body = {png.begin(), png.end()}};
}

struct WebPictures : Playing {};

TEST_F(WebPictures, AreFetchedOnceAndTheNewestRequestWins) {
  servers().replace("/pictures/*",
                    [](const servers::WebRequest& request) { return pictureOf(request.path.back() - '0'); });
  servers().delay("/pictures/1", 1);
  auto& manager = TextureManager::instance();
  const auto show = [&](widget::Texture& widget, const char* name) {
    manager.start(manager.CoSetDownloadOrCashingTexture(widget, servers().address() + "/pictures/" + name));
  };
  auto &a = engine::Object::create("a").add<widget::Texture>(),
       &b = engine::Object::create("b").add<widget::Texture>();
  show(a, "1");
  show(b, "1");
  show(a, "2");
  pass(2);
  ASSERT_TRUE(a.texture() && b.texture());
  EXPECT_EQ(a.texture()->width(), 2);
  TextureManager::ReleaseCachingTexture();
  show(a, "1");
  pass(2);
  EXPECT_EQ(a.texture()->width(), 1);
  EXPECT_EQ(servers().heard("/pictures/1").size(), 1u);
}

TEST_F(WebPictures, AProfilePictureGivesWayToTheNextOneAndFallsBackOnTheDefault) {
  servers().replace("/pictures/*", [](const servers::WebRequest& request) {
    if (request.path.ends_with("gone")) return servers::WebReply{.status = 404};
    return pictureOf(request.path.ends_with("wide") ? 1025 : 3);
  });
  auto& face = engine::Object::create("face").add<widget::Texture>();
  const auto show = [&](const char* name) {
    UiToolkitUtil::SetProfileImageFromURL(face, servers().address() + "/pictures/" + name);
  };
  const std::string standIn = "Sprite/defaultProfileIcon";
  show("ann");
  pass(2);
  EXPECT_EQ(face.texture()->width(), 3);
  show("bob");
  UiToolkitUtil::SetProfileImageFromURL(face, "");
  pass(2);
  EXPECT_EQ(face.path(), standIn);
  for (const char* unusable : {"gone", "wide"}) {
    show(unusable);
    pass(2);
    EXPECT_EQ(face.path(), standIn) << unusable;
  }
}

TEST_F(WebPictures, WhatAPlayerCallsAPictureIsTriedOnce) {
  auto& manager = TextureManager::instance();
  const std::string folder = servers().address() + "/pictures/";
  for (const auto& [name, status] : {std::pair("gone", 404), {"none", 200}}) {
    servers().replace("/pictures/*", [status](const servers::WebRequest&) {
      return servers::WebReply{.status = status, .body = "none"};
    });
    for (int i = 0; i < 5; ++i) {
      manager.start(manager.CoDownloadOrCashingTexture(folder + name, TextureManager::From::players));
      pass(0.5);
    }
    EXPECT_EQ(servers().heard(std::string("/pictures/") + name).size(), 1u);
  }

  // The same address may be a banner's.
  servers().replace("/pictures/*", [](const servers::WebRequest&) { return pictureOf(1025); });
  auto& banner = engine::Object::create("banner").add<widget::Texture>();
  manager.start(manager.CoSetDownloadOrCashingTexture(banner, folder + "none"));
  pass(1);
  ASSERT_TRUE(banner.texture());
  EXPECT_EQ(banner.texture()->width(), 1025);
}

TEST_F(WebPictures, ABannerIsKeptNoLargerThanAScreenShowsIt) {
  const auto png = engine::Picture{4096, 1500, std::vector<uint32_t>(4096 * 1500)}.encodePng();
  servers().replace("/pictures/*", [&](const servers::WebRequest&) {
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  auto& banner = engine::Object::create("banner").add<widget::Texture>();
  auto& manager = TextureManager::instance();
  manager.start(manager.CoSetDownloadOrCashingTexture(banner, servers().address() + "/pictures/1"));
  waitUntil([&] { return banner.texture() != nullptr; });
  EXPECT_LE(banner.texture()->width() * banner.texture()->height(), 2048 * 2048);
  EXPECT_NEAR(double(banner.texture()->width()) / banner.texture()->height(), 4096. / 1500, 0.01);
}

TEST_F(WebPictures, HundredsOfPlayersTakeALimitedRoom) {
  servers().replace("/pictures/*", [](const servers::WebRequest&) { return pictureOf(3); });
  auto& manager = TextureManager::instance();
  const auto address = [this](int i) { return servers().address() + "/pictures/" + std::to_string(i); };
  for (int i = 0; i < 300; ++i) {
    manager.start(manager.CoDownloadOrCashingTexture(address(i), TextureManager::From::players));
    pass(0.05);
  }
  pass(2);
  EXPECT_FALSE(manager.HasTexture(address(0), TextureManager::From::players));
  EXPECT_TRUE(manager.HasTexture(address(299), TextureManager::From::players));

  for (const char* name : {"old", "new"})
    FileUtilEx::Write(std::string(600, 'x'), std::string("room/") + name);
  std::filesystem::last_write_time(FileUtilEx::PathForDocumentsFile("room/old"),
                                   std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
  FileUtilEx::KeepNewest("room", 1000);
  EXPECT_EQ(FileUtilEx::List("room"), std::vector<std::string>{"new"});
}

TEST_F(WebPictures, AMallsBannerTakesItsStandInsPlaceWhenItHasCome) {
  TextureManager::s3Address() = servers().address() + "/images/";
  const std::string folder = "/images/" + std::string(TextureManager::GetServerString()) + "/en/";
  const std::string path = folder + "sale.png";
  servers().replace(folder + "*", [](const servers::WebRequest&) { return pictureOf(1); });
  servers().delay(path, 1);
  auto& banner = engine::Object::create("banner").add<widget::Texture>();
  auto &loading = engine::Object::create("loading"), &standIn = engine::Object::create("stand_in");
  for (engine::Object* sign : {&loading, &standIn}) sign->setActive(false);
  const auto show = [&](const char* picture, double seconds) {
    MISC_DISPLAY_IMAGE_INFO info;
    info.bannerImage = picture;
    TextureManager::instance().SetMallImage(info, banner, loading, standIn);
    pass(seconds);
  };
  show("sale.png", 0.5);
  EXPECT_TRUE(loading.active() && standIn.active() && !banner.texture());
  pass(1);
  EXPECT_TRUE(!loading.active() && !standIn.active() && banner.texture());

  servers().delay(folder + "slow.png", 1);
  servers().delay(folder + "slower.png", 2);
  show("slow.png", 0);
  show("slower.png", 1.5);
  EXPECT_TRUE(standIn.active() && !banner.texture()) << "the first is no longer wanted";
  TextureManager::instance().forget(banner);
  pass(2);
  EXPECT_TRUE(standIn.active() && !banner.texture()) << "nor is the second";

  servers().replace(folder + "*",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 404}; });
  show("gone.png", 1);
  EXPECT_TRUE(!loading.active() && standIn.active());
}

}  // namespace
