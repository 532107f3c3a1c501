// What else `assets::missing` lists: texts, parts of objects and their motions.
#pragma once

#include <string_view>

namespace engine {
class Object;
}

namespace engine::assets {

constexpr std::string_view missingText = "text ", missingPart = "part ";

// For a clip that was to be played and that the object lacks. Where it may lack one, ask ClipPlayer::has first.
void noteMissingMotion(const Object& object, std::string_view clip);

}  // namespace engine::assets
