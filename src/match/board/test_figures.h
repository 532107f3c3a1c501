// Maps bring figures of their own. Here they are stood in for by objects that only have the clips.
#pragma once

#include "engine/clip.h"
#include "match/board/stage_parts.h"
#include "match/script/test_script.h"

struct ThemeFigures : ScriptedMatch {
  using Clips = std::vector<std::string>;

  // Must run before playedIn, which reads both the figure and the prefix set here.
  void stand(int32_t blockId, const std::string& path, const std::string& clipPrefix, const Clips& clips) {
    const size_t slash = path.rfind('/');
    // "block_ani/DOLPHIN" stands below "block_ani"; a path without a slash stands directly in the
    // region.
    const auto parent = slash == path.npos ? stage().GetRegion(blockId)
                                           : partOfBlock(stage(), blockId, path.substr(0, slash));
    // Without a slash, npos + 1 wraps to 0 and the whole path becomes the name.
    figure = engine::Object::create(path.substr(slash + 1), parent.get()).add<engine::ClipPlayer>();
    prefix = clipPrefix;
    for (const std::string& clip : clips)
      figure->add(engine::Clip::parse("<clip name='c' length='0.3'/>"), prefix + clip);
  }

  // What the figure plays meanwhile, in its order.
  Clips playedIn(const std::string& steps) {
    Clips played;
    // The added wait keeps the script running while queued clips take their turn.
    send(steps + "\nwait 2");
    passUntil([&] {
      for (const auto& state : figure->states()) {
        const std::string clip = state->name.substr(prefix.size());
        // A clip seen again at the next look is listed once, so a direct repeat of the same clip
        // does not show.
        if (state->enabled && (played.empty() || played.back() != clip)) played.push_back(clip);
      }
      return script->isDone();
    });
    return played;
  }

  static std::string prison(int player, int turns) {
    return "ON_PRISON blockId=6 playerID=" + std::to_string(player) +
           " remainedCount=" + std::to_string(turns);
  }

  engine::Ref<engine::ClipPlayer> figure;
  std::string prefix;
};
