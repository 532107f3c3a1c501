#include "match/core/theme.h"

#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_facts.h"
#include "match/rejoin/snapshot.h"

using engine::Routine;

namespace {

struct Registered {
  const engine::ComponentType* type;
  std::vector<int32_t> mapAbilities;
  ThemeTest test;
};

std::vector<Registered>& registry() {
  static std::vector<Registered> themes;
  return themes;
}

class MatchThemes : public engine::Component {
 public:
  std::vector<engine::Ref<MatchTheme>> themes;

  void created() override {
    ingame_main& main = *object().get<ingame_main>();
    main.preparing.listen(*this, [this, &main] {  // so that it is the last to hear of the board
      main.boardLoaded.listen(*this, [this, &main](engine::Object&) { addThemes(main); });
    });
    main.at<ThemesOpen>(*this, [this](ThemesOpen) { return open(false); });
    main.at<BlockCardOpens>(*this, [this](const BlockCardOpens& opens) {
      for (const auto& theme : themes) theme->fillBlockInfo(opens);
    });
    main.at<MatchForgotten>(*this, [this, &main](MatchForgotten) {
      for (const auto& theme : themes) theme->reset(main);
    });
    main.at<MatchRestored>(*this, [this, &main](const MatchRestored& restored) {
      for (const auto& theme : themes) theme->restore(main, restored);
      start(open(true));
    });
  }

 private:
  void addThemes(ingame_main& main) {
    // Names settle ties, so that the order never depends on the linker.
    std::ranges::sort(registry(), {},
                      [](const Registered& one) { return std::pair(!one.test, one.type->name); });
    for (const auto& [type, mapAbilities, test] : registry())
      if (test ? test(main) : std::ranges::count(mapAbilities, mapAbilityOf(main)) != 0)
        themes.emplace_back(static_cast<MatchTheme&>(object().add(*type)));
  }

  Routine open(bool isRestored) {
    for (const auto& theme : themes) co_await theme->open(isRestored);
  }
};
const MatchView<MatchThemes> view{ViewOrder::themes};

}  // namespace

Routine MatchTheme::open(bool) { co_return; }

std::optional<Routine> MatchTheme::showBuff(int32_t, const BUFF_INFO&, BuffMoment) { return {}; }

const ingame_main& MatchTheme::main() const { return *object().get<ingame_main>(); }

MatchStage& MatchTheme::stage() const { return *object().get<MatchStage>(); }

std::vector<engine::Ref<MatchTheme>> themesOf(const ingame_main& main) {
  const auto host = main.object().get<MatchThemes>();
  return host ? host->themes : std::vector<engine::Ref<MatchTheme>>();
}

std::optional<Routine> themeShowsBuff(const ingame_main& main, int32_t blockId, const BUFF_INFO& buff,
                                      BuffMoment moment) {
  for (const auto& theme : themesOf(main))
    if (auto shown = theme->showBuff(blockId, buff, moment)) return shown;
  return {};
}

void registerTheme(const engine::ComponentType& type, std::vector<int32_t> mapAbilities, ThemeTest test) {
  registry().push_back({&type, std::move(mapAbilities), test});
}
