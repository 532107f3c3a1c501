#include "app/patch_version.h"

#include "core/deployment.h"

TEST(VersionReplies, AreDecipheredWithTheDeploymentsKey) {
  const std::string secret = "EXIPmlK7+WkTa7W19bxie0BNBC9gX4D5TjmwtCJ4pao=";
  deployment().values = {{"version_key", "phrase"}, {"version_iv", "0123456789abcdef"}};
  const std::string plain = R"({"client_version":"10.0"})";
  for (const std::string& reply : {secret, plain}) EXPECT_EQ(util::plainVersionReply(reply), plain);
  for (const std::string& bad : {std::string("no base 64!"), secret.substr(4), std::string()})
    EXPECT_FALSE(util::decode_data(bad)) << bad;
}
