// What is told about a match once its scene is gone, because popups and toasts go with that.
#pragma once

#include <functional>

void tellAfterMatch(std::function<void()> tell);  // not without a connection, whose loss is told then
