// The story during its match: the goals, the lines that are said, and the result.
#pragma once

// Shows the result after two seconds. Outside of a match it ends the stage instead.
void showStoryResult(bool isWin);
