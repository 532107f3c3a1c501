// The seam between the match and its themes (docs/themes.md). A theme is a folder of src/maps that registers
// itself; the match names none.
//
//   class Wedding : public MatchTheme { ... };
//   const Theme<Wedding> registered{MAT_WEDDING, MAT_WEDDING_EX};
//   const Theme<GoldCowTheme> registered{[](const ingame_main& main) { return hasItsBlock(main); }};
#pragma once

#include <optional>

#include "engine/object.h"

class MatchStage;
class ingame_main;
struct BUFF_INFO;
struct BlockCardOpens;
struct MatchRestored;

enum class BuffMoment {
  added,
  removed,  // of the buff only its type and its cause are told
  resting,  // it is there when the match is shown anew: no animation, and nobody waits
};

// A view like the others: it comes after `boardLoaded`, sets itself up in created(), and is made again
// whenever the match is shown anew. What must last stands in main().state<T>(), which handlers write, or in
// main().notes<T>().
class MatchTheme : public engine::Component {
 public:
  // The match's start waits for it. After a snapshot nobody does.
  virtual engine::Routine open(bool isRestored);
  // In place of the common look; none: the common look.
  virtual std::optional<engine::Routine> showBuff(int32_t blockId, const BUFF_INFO& buff, BuffMoment moment);
  virtual void fillBlockInfo(const BlockCardOpens&) {}
  // These two may write to the match, as the snapshot does.
  virtual void reset(ingame_main&) {}  // the connection is lost: forget what the server will tell anew
  virtual void restore(ingame_main&, const MatchRestored&) {}

 protected:
  const ingame_main& main() const;
  MatchStage& stage() const;
};

// A match can have several, such as a map's own, the golden cow and a galaxy. The map's own is the last.
std::vector<engine::Ref<MatchTheme>> themesOf(const ingame_main& main);
std::optional<engine::Routine> themeShowsBuff(const ingame_main& main, int32_t blockId, const BUFF_INFO& buff,
                                              BuffMoment moment);

using ThemeTest = bool (*)(const ingame_main&);  // asked when the blocks are made and nobody sits yet
void registerTheme(const engine::ComponentType& type, std::vector<int32_t> mapAbilities, ThemeTest test);

template <std::derived_from<MatchTheme> T>
struct Theme {
  Theme(std::initializer_list<int32_t> mapAbilities) {
    registerTheme(engine::componentType<T>(), mapAbilities, nullptr);
  }
  explicit Theme(ThemeTest test) { registerTheme(engine::componentType<T>(), {}, test); }
};

// Moments.
struct ThemesOpen {};
struct MatchForgotten {};  // all that is known will be told anew
