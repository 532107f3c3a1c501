// Code and templates fit each other. Whatever is registered is covered here by being there.
#include <fstream>
#include <regex>

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/plain_text.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/text_parts.h"
#include "testing/game_sources.h"
#include "testing/playing.h"
#include "testing/sight.h"
#include "ui/chat_window.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/scroll_view.h"

namespace {

using engine::Object;
using testing::IsEmpty;

// Without the folders that know no template: what they `find` is something else.
const std::map<std::string, std::string>& sources() {
  static const auto some = [] {
    std::map<std::string, std::string> some = gameSources();
    std::erase_if(some, [](const auto& file) {
      const std::string& path = file.first;
      return path.starts_with("src/data/") || path.starts_with("src/net/") || path.starts_with("src/engine/");
    });
    return some;
  }();
  return some;
}

bool isOfTheGame(const engine::ComponentType& type) {
  const std::string quoted = '"' + type.name + '"';
  return std::ranges::any_of(sources(),
                             [&](const auto& file) { return file.second.find(quoted) != std::string::npos; });
}

TEST(TemplateClasses, HaveATemplateWithAllThatTheyBind) {
  engine::World world;
  std::set<std::string> drawn;
  for (const std::string& path : engine::assets::list("", "xml"))
    drawn.insert(data::lowerCase(engine::lastPart(path)));
  std::vector<std::string> missing;
  int checked = 0;
  for (const TemplateUse& use : templateUses()) {
    if (!isOfTheGame(*use.type)) continue;
    ++checked;
    if (!drawn.contains(data::lowerCase(use.templateName)))
      missing.push_back(use.type->name + ": there is no template " + use.templateName);
    for (const std::string& one : missingParts(use)) missing.push_back(use.type->name + ": " + one);
  }
  EXPECT_GT(checked, 400);
  EXPECT_THAT(missing, IsEmpty());
}

// The first text among the arguments of each call of one of these functions.
std::vector<std::string> textsGivenTo(std::initializer_list<std::string_view> calls, std::string_view code) {
  std::vector<std::string> texts;
  for (const std::string_view call : calls)
    for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
      if (code.substr(code.rfind('\n', at) + 1, 2) == "//") continue;
      size_t open = code.find('(', at + call.size() - 1) + 1;
      for (int depth = 0; depth >= 0 && open < code.size() && code[open] != '"'; ++open)
        depth += (code[open] == '(') - (code[open] == ')');
      if (open >= code.size() || code[open] != '"') continue;
      texts.emplace_back(code.substr(open + 1, code.find('"', open + 1) - open - 1));
    }
  return texts;
}

// A look-up by text runs only on its own path of the game, so all of them are read from the sources. Their
// paths begin anywhere and may go on at run time: each must be a piece of some template's. This also reads
// every template with the features' classes, which the content compiler does not know.
TEST(TemplateClasses, LookUpOnlyPathsThatSomeTemplateHas) {
  engine::World world;
  engine::assets::recordMissing(true);
  std::string paths;
  Object& hidden = Object::create("hidden");
  hidden.setActive(false);
  for (const char* folder :
       {"Prefab", "Effect", "Dice", "Character", "ExcludeAssetBundle", "ScriptableObject"})
    for (const std::string& path : engine::assets::list(folder, "xml")) {
      if (engine::assets::exists(path, "webp") || path.find("/anim/") != path.npos) continue;  // no templates
      const engine::Ref<Object> made = engine::assets::instantiate(path, &hidden);
      made->forEach([&](Object& object) {
        if (object.childCount() == 0) paths += object.path() + "/\n";
        if (const auto clips = object.get<engine::ClipPlayer>())
          for (const auto& clip : clips->states()) paths += '/' + clip->name + "/\n";
      });
      made->destroyNow();
    }
  EXPECT_THAT(sight::missingContent(), IsEmpty()) << "a template shows what nobody has drawn";
  engine::assets::recordMissing(false);
  for (const auto& [file, code] : sources())
    for (const std::string& name : textsGivenTo({"create(", "addChild(", "setName(", "childFrom("}, code))
      paths += '/' + name + "/\n";

  std::map<std::string, std::string> users;  // a file for each missing path
  std::vector<std::string> missing;
  int checked = 0;
  for (const auto& [file, code] : sources())
    for (const std::string& path :
         textsGivenTo({"->find(", ").find(", "findDeep(", "util::Find(", "FindChildRecursive(",
                       "GetComponent<", "GetOrAddComponent<"},
                      code)) {
      ++checked;
      if (paths.find(path.substr(0, path.find('{'))) == paths.npos && users.emplace(path, file).second)
        missing.push_back(path);
    }
  // Only parts and clips of templates are called so, however the code comes to look them up.
  static const std::regex effect("\"(eff(?:ect)?_\\w+)\"");
  for (const auto& [file, code] : sources())
    if (file.starts_with("src/match/") || file.starts_with("src/maps/"))
      for (std::sregex_iterator at(code.begin(), code.end(), effect), end; at != end; ++at)
        if (paths.find(at->str(1)) == paths.npos && users.emplace(at->str(1), file).second)
          missing.push_back(at->str(1));
  EXPECT_GT(checked, 300);
  std::ifstream list("testing/undrawn_parts.txt");
  for (std::string line; std::getline(list, line);)
    if (!line.starts_with('#') && std::erase(missing, line) == 0)
      ADD_FAILURE() << line << " is found now, or looked up no more: take it off testing/undrawn_parts.txt";
  for (const std::string& path : missing)
    ADD_FAILURE() << "No template has " << path << " (" << users[path] << ')';
}

struct OpenedTemplates : Playing {};

TEST_F(OpenedTemplates, EveryScreenOpensAndIsLeftAgain) {
  for (int32_t wanted = SCENE_LOBBY + 1; wanted < SCENE_NUM; ++wanted) {
    const engine::ComponentType* controller =
        engine::ComponentType::find(SceneFlow::GetSceneMessageName(wanted));
    if (controller == nullptr || !isOfTheGame(*controller)) continue;
    SCOPED_TRACE(controller->name);
    if (wanted == SCENE_ROOM) expectError("joinRoomInfo == null");  // nobody has invited the player
    if (wanted == SCENE_TOURNAMENT_REWARD) cup().winner.emplace();  // without one it is left at once
    global().ChangeScene(wanted);
    EXPECT_TRUE(passUntil([&] { return scene() == wanted; }, patience)) << "it does not open";
    follow(Where::current());  // it may send the player elsewhere
    picture(controller->name);
    PopupManager::CloseAllPopup();
    ChatWindow::current()->Show(false);
    frame();
    for (const auto& one : sight::reachable())
      EXPECT_THAT(one->path(), testing::Not(testing::HasSubstr("PivotUIRoot")))
          << "a tap on the chat gets there";
    ChatWindow::hide();
    go(SCENE_LOBBY);
  }
}

// Most want an argument, and may say so. What they look up until then has to be there.
TEST_F(OpenedTemplates, EveryPopupFindsItsPartsWhenItOpens) {
  std::set<std::string> withClass;
  for (const TemplateUse& use : templateUses())
    if (isOfTheGame(*use.type) && use.type->name.starts_with("POPUP_"))
      withClass.insert(data::lowerCase(use.templateName));
  allowFlaw("placeholder");
  int opened = 0;
  for (int32_t type = 0; type < PopupType::MAX; ++type) {
    const char* const path = popupTemplate(type).path;
    if (path == nullptr || !withClass.contains(data::lowerCase(engine::lastPart(path)))) continue;
    SCOPED_TRACE(path);
    ++opened;
    engine::guarded("opening", [&] { PopupManager::ShowPopupEx({.popupType = PopupType::Type(type)}); });
    follow(Where::current());
    for (const std::string& error : takeErrors())
      for (const char* lookUp :
           {"Binding Not Find", "Find fail", "there is no template", "there is no popup class", ".xml:"})
        EXPECT_THAT(error, testing::Not(testing::HasSubstr(lookUp)));
    PopupManager::CloseAllPopup();
    frame();
  }
  EXPECT_GT(opened, 150);
}

// An error on the way fails the test, as in every test.
TEST(Content, EveryPrefabComesToLife) {
  engine::World world;
  const auto prefabs = engine::assets::list("Prefab", "xml");
  EXPECT_FALSE(prefabs.empty());
  for (const std::string& path : prefabs) {
    const engine::Ref<Object> made = engine::assets::instantiate(path);
    ASSERT_TRUE(made) << path;
    world.frame(0.02);
    for (const auto& list : made->allInChildren<widget::ScrollView>(true))
      EXPECT_EQ(list->object().scale(), engine::Vec3(1, 1, 1))
          << path << ": it would leave its frame. Scale " << list->object().name() << "'s grid instead";
    made->destroyNow();
  }
}

}  // namespace
