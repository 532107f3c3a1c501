#pragma once

namespace engine {

int transfersUnderWay();  // whose end nobody has been told yet, and work in the background

}  // namespace engine
