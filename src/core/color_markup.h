// Texts that bring their colour along.
#pragma once

#include <string>
#include <string_view>

#include "engine/math.h"

namespace ExtensionDefine {

std::string ToColor(std::string_view value, const engine::Color& color);        // <color=#FF0000FF>…</color>
std::string ToWidgetColor(std::string_view value, const engine::Color& color);  // [FF0000FF]…[-]

}  // namespace ExtensionDefine
