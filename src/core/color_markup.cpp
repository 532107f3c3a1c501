/*
 * Wraps a text in one of two colour notations, both with the eight digits from GetHexStrFormColor.
 * The text is not escaped.
 */
#include "core/color_markup.h"

#include "core/color_texts.h"

std::string ExtensionDefine::ToColor(std::string_view value, const engine::Color& color) {
  return "<color=#" + util::GetHexStrFormColor(color) + ">" + std::string(value) + "</color>";
}

std::string ExtensionDefine::ToWidgetColor(std::string_view value, const engine::Color& color) {
  return "[" + util::GetHexStrFormColor(color) + "]" + std::string(value) + "[-]";
}
