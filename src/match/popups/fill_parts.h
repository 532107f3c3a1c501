// Fills a card that has many parts, each of them named by its path. A missing part is logged.
#pragma once

#include "engine/object.h"

namespace fill {

void say(const engine::Object& parent, std::string_view path, const std::string& text);
void sayOrHide(const engine::Object& parent, std::string_view path, const std::string& text);  // "": hidden
void show(const engine::Object& parent, std::string_view path, bool on);
void picture(const engine::Object& parent, std::string_view path, const std::string& texture);

// One of a row of steps: passed, the present one, or not yet reached.
void showStep(const engine::Object& row, int32_t step, int32_t present, const std::string& text);

}  // namespace fill
