#pragma once

namespace engine {

int transfersUnderWay();  // that were started and whose end nobody has been told yet

}  // namespace engine
