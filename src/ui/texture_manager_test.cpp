#include "ui/texture_manager.h"

#include "testing/playing.h"

namespace {

TEST_F(Playing, WebPicturesAreFetchedOnceAndTheNewestRequestWins) {
  servers().replace("/pictures/*", [](const servers::WebRequest& request) {
    const int width = request.path.back() - '0';
    const auto png = engine::Picture{width, 1, std::vector<uint32_t>(width)}.encodePng();
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  servers().delay("/pictures/1", 1);
  auto& manager = TextureManager::instance();
  const auto show = [&](widget::Texture& widget, const char* name) {
    manager.start(manager.CoSetDownloadOrCashingTexture(widget, servers().address() + "/pictures/" + name));
  };
  auto &a = engine::Object::create("a").add<widget::Texture>(),
       &b = engine::Object::create("b").add<widget::Texture>();
  show(a, "1"), show(b, "1"), show(a, "2"), pass(2);
  ASSERT_TRUE(a.texture() && b.texture());
  EXPECT_EQ(a.texture()->width(), 2);
  TextureManager::ReleaseCachingTexture();
  show(a, "1"), pass(2);
  EXPECT_EQ(a.texture()->width(), 1);
  EXPECT_EQ(servers().heard("/pictures/1").size(), 1u);
}

}  // namespace
