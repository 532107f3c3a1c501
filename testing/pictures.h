// The pictures that tests take. They are drawn only when $PAVLEK_PICTURES names a folder (tools/pictures).
#pragma once

#include <string>
#include <string_view>

namespace pictures {

void take(std::string_view name);  // of the screen as it is now, as NAME.png; a second one as NAME_2.png
void writeSheets();                // all that were taken, side by side, as sheet_1.png and so on
// Makes sheets of those that differ between the folders "before" and "after".
void writeDifferences();
// Makes sheets of the pictures in the folders below this one. Pictures of the same name stand together.
void writeComparison(const std::string& folder);

}  // namespace pictures
