// The story during its match: the goals, the lines that are said, and the result.
#pragma once

// After two seconds. In any other scene the stage ends here.
void showStoryResult(bool isWin);
