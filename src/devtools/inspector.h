// The terminal looks into the running scene, changes it and puts components into it:
//
//   ./play --match computer --inspect
//   add MapTestController
//   MapTestController.mapID=11
//   MapTestController.ShowMapGuide
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace devtools {

// Takes "--inspect" out of the words; `startInspector` then does nothing without it.
void takeInspect(std::vector<std::string>& words);
bool isInspecting();
void startInspector();

std::string inspect(std::string_view line);  // does what the line says, and answers

}  // namespace devtools
