#include "servers/content_server.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/build_setting.h"
#include "core/file_util_ex.h"
#include "engine/assets.h"
#include "engine/zip.h"

namespace servers {

ContentServer::ContentServer(Servers& servers) {
  // The version numbers are made from the files' bytes, so that a client fetches what a build has changed.
  const auto versionOf = [this](const char* name) {
    return 1 + engine::crc32Of(file(name).value_or("")) % 99'999;
  };
  const std::string address = servers.address();
  boost::json::object block{{"state", 0},
                            {"patch_version", versionOf("android/patch_result.assetbundle")},
                            {"bytes_version", versionOf("Data.zip")},
                            {"additional_version", 0},
                            {"mw_url", address + "/middleware"}};
  for (const std::string service :
       {"login", "friend", "guild", "report", "mission", "billing", "promotion", "misc"})
    block[service + "_url"] = address + '/' + service;
  reply = {{"client_version", BuildSetting::versionText()},
           {"fullpatch_version", 0},
           {"bundle_url", address + "/patch/live/"},
           {"live", block}};
}

std::optional<std::string> ContentServer::file(const std::string& name) const {
  if (const auto found = replaced.find(name); found != replaced.end()) return found->second;
  std::ifstream in(std::filesystem::path(engine::assets::folder()) / "../published" / name, std::ios::binary);
  if (!in) return {};
  return (std::ostringstream() << in.rdbuf()).str();
}

namespace {

WebReply version(const WebRequest& request) { return json(request.servers.state<ContentServer>().reply); }
const WebAnswer liveVersion("/version/aos", version);
const WebAnswer qaVersion("/qa/pavlek/version", version);

const WebAnswer nobodyPasses("/CheckByPassIP", [](const WebRequest&) { return WebReply{.body = "0"}; });
const WebAnswer crashReport("/report/ExceptionReport", [](const WebRequest&) { return success(); });

const WebAnswer content("/patch/*", [](const WebRequest& request) -> WebReply {
  const std::string& path = request.path;
  const std::string name = path.substr(path.rfind('/') + 1);
  const bool isArchive = path.find("/bytes/Data_") != path.npos;
  if (!isPlainFileName(name) || path.find("/android/0/") != path.npos) return {.status = 404};
  auto bytes = request.servers.state<ContentServer>().file(isArchive ? "Data.zip" : "android/" + name);
  if (!bytes) return {.status = 404};
  return {.body = std::move(*bytes), .contentType = "application/zip"};
});

}  // namespace
}  // namespace servers
