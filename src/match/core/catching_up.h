// Whoever comes back to a match sees what they have missed faster, until its newest turn is shown.
#pragma once

constexpr float catchingUp = 5;  // the time scale meanwhile
