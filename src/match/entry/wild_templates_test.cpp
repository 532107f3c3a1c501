// PAVLEK_WILD=20 opens all screens and popups with so many sets of templates, in place of one.
#include <gtest/gtest.h>

#include <pugixml.hpp>
#include <sstream>

#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "match/entry/test_wild.h"
#include "testing/log_watch.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

// Gives each child a 10% chance to go, and descends into those that stay. A dropped part takes its
// subtree along, so one three levels below the root survives with 0.9 * 0.9 * 0.9, about 73%. The
// node passed in is itself kept.
void dropParts(pugi::xml_node node, servers::Chance& chance) {
  constexpr int percent = 10;
  for (pugi::xml_node part = node.first_child(); part;) {
    // Fetched first, because a removed part can no longer be asked for its sibling.
    const pugi::xml_node next = part.next_sibling();
    if (chance.between(1, 100) <= percent)
      node.remove_child(part);
    else
      dropParts(part, chance);
    part = next;
  }
}

// The same text and seed lose the same parts. Text without any element gives dropParts() a null
// node, whose loop ends at once.
std::string withoutSomeParts(const std::string& text, uint64_t seed) {
  pugi::xml_document document;
  document.load_string(text.c_str());
  servers::Chance chance(seed);
  dropParts(document.document_element(), chance);
  std::ostringstream out;
  document.save(out);
  return out.str();
}

struct WildTemplates : testing::Test {
  // Leaves no spoiled templates mounted for the tests that follow.
  ~WildTemplates() override { engine::assets::mount({}, ""); }
  static void use(uint64_t round) {
    std::vector<engine::assets::MountedFile> files;
    const std::string folder = engine::assets::folder() + '/';
    for (const char* kind : {"xml", "webp", "png", "jpg", "json", "ogg", "wav", "bytes", "txt", "font"})
      for (const std::string& name : engine::assets::list("", kind)) {
        const std::string path = name + '.' + kind;
        // The file is read when it is asked for, so the reader holds copies of folder, path and
        // round. Files outside Prefab/ pass unchanged; a template lacks the same parts at each
        // reading within a round, thanks to its seed.
        files.push_back({path, [=]() -> std::optional<std::string> {
                           const auto bytes = engine::files::read(folder + path);
                           if (!bytes) return {};
                           const std::string text(bytes->begin(), bytes->end());
                           if (!path.starts_with("Prefab/")) return text;
                           return withoutSomeParts(text, round + std::hash<std::string>()(path));
                         }});
      }
    engine::assets::mount(std::move(files), "no built-in file");
  }
};

// A template may be newer than the program, and then lacks parts that its class looks for.
TEST_F(WildTemplates, EndNoScreen) {
  allowError("");
  const char* const asked = std::getenv("PAVLEK_WILD");
  for (uint64_t round = 1; round <= (asked ? std::stoull(asked) : 1); ++round) {
    // Drops the last round's mount before the client starts, so that it logs in with whole
    // templates and use() then lists the plain files.
    engine::assets::mount({}, "");
    WildClient client(false);
    use(round);
    for (int32_t scene = SCENE::SCENE_LOBBY; scene < SCENE::SCENE_NUM; ++scene) {
      if (scene == SCENE::SCENE_GAME || !engine::ComponentType::find(SceneFlow::GetSceneMessageName(scene)))
        continue;
      client.global.ChangeScene(scene, false, true, true);
      client.pass(2);
    }
    for (int32_t popup = 1; popup < PopupType::MAX; ++popup) {
      engine::guarded("opening", [&] { PopupManager::ShowPopupEx({.popupType = PopupType::Type(popup)}); });
      client.pass(0.2);
      // Each popup gets two frames of 0.1 seconds and is closed before the next, so that they do
      // not pile up.
      PopupManager::CloseAllPopup();
    }
  }
}

}  // namespace
